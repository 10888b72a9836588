#include "engine/drawing/Material.h"

namespace engine {

namespace {

Material::Maker maker = nullptr;

}  // namespace

Material* Material::clone() const {
    auto* copy = new Material;
    copy->autorelease();
    copy->copyTechniques(*this);
    return copy;
}

void Material::copyTechniques(const Material& other) {
    _name = other._name;
    _techniques = other._techniques;
    for (Technique& technique : _techniques)
        for (Pass& pass : technique.passes)
            if (pass.state) pass.state = pass.state->clone();
}

ProgramState* Material::getFirstState() const {
    if (_techniques.empty() || _techniques[0].passes.empty()) return nullptr;
    return _techniques[0].passes[0].state.get();
}

void Material::setMaker(Maker newMaker) {
    maker = newMaker;
}

Material* Material::make(std::string_view file) {
    return maker ? maker(file) : nullptr;
}

}  // namespace engine
