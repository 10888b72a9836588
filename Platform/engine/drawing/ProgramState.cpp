#include "engine/drawing/ProgramState.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/drawing/GlState.h"

namespace engine {

ProgramState* ProgramState::create(Program* program) {
    if (!program) return nullptr;
    auto* state = new ProgramState;
    state->_program = program;
    state->autorelease();
    return state;
}

ProgramState* ProgramState::clone() const {
    ProgramState* copy = create(_program.get());
    copy->_entries = _entries;
    return copy;
}

ProgramState::Entry* ProgramState::needEntry(std::string_view name) {
    const auto found = std::ranges::find(_entries, name, &Entry::name);
    if (found != _entries.end()) return &*found;
    const int* location = _program->findUniform(name);
    if (!location) return nullptr;
    return &_entries.emplace_back(Entry{std::string(name), location, 0, Automatic::None});
}

void ProgramState::setUniform(std::string_view name, Uniform value) {
    if (Entry* entry = needEntry(name)) {
        entry->value = std::move(value);
        entry->automatic = Automatic::None;
    }
}

void ProgramState::setAutomaticBinding(std::string_view uniform, std::string_view what) {
    static constexpr std::pair<std::string_view, Automatic> Names[] = {
        {"MODEL_VIEW_MATRIX", Automatic::ModelView},
        {"PROJECTION_MATRIX", Automatic::Projection},
        {"MODEL_VIEW_PROJECTION_MATRIX", Automatic::ModelViewProjection},
        {"TIME", Automatic::Time},
    };
    const auto known = std::ranges::find(Names, what, &std::pair<std::string_view, Automatic>::first);
    if (known == std::end(Names)) return;
    if (Entry* entry = needEntry(uniform)) entry->automatic = known->second;
}

void ProgramState::apply(const Mat4& modelView) const {
    _program->use(modelView);
    int unit = 1;
    for (const Entry& entry : _entries) {
        switch (entry.automatic) {
            case Automatic::ModelView:
                Program::setUniform(*entry.location, modelView);
                continue;
            case Automatic::Projection:
                Program::setUniform(*entry.location, gl::getProjection());
                continue;
            case Automatic::ModelViewProjection:
                Program::setUniform(*entry.location, gl::getProjection() * modelView);
                continue;
            case Automatic::Time: {
                static const double start = base::clock::monotonicSeconds();
                Program::setUniform(*entry.location, float(base::clock::monotonicSeconds() - start));
                continue;
            }
            case Automatic::None:
                break;
        }
        if (const auto* texture = std::get_if<RefPtr<Texture>>(&entry.value)) {
            const int own = entry.name == "u_texture0" ? 0 : unit++;
            gl::bindTexture(*texture ? (*texture)->getName() : 0, own);
            Program::setUniform(*entry.location, own);
        } else {
            std::visit(
                [&](const auto& value) {
                    if constexpr (requires { Program::setUniform(0, value); })
                        Program::setUniform(*entry.location, value);
                },
                entry.value);
        }
    }
}

}  // namespace engine
