#pragma once

#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "bake/files/VornSpineBakeManage.h"
#include "bake/node/CommandBuff.h"
#include "bake/node/VornBakeNode.h"
#include "engine/pictures/TextureCache.h"
#include "engine/values/EngineConfig.h"

namespace tests {

using Mesh = std::vector<Vertex>;
using Meshes = std::vector<Mesh>;

/// Places in the gemling's draw order.
inline constexpr size_t Leaf = 4, Body = 5;

/// Black pixels with room for a hopping gemling.
struct BakeStage : DrawnStage {
    static inline const Vec2 Ground{150, 30};

    BakeStage() : DrawnStage({300, 400}) { useContent(); }
    ~BakeStage() override {
        VornSpineBakeManage::destoryInstance();
        EngineConfig::setCharacterVbCache(true);
    }

    static VornSpineBakeManage& manager() { return *VornSpineBakeManage::getInstance(); }

    /// With the gemling's texture; what its listener hears goes to `heard`.
    VornBakeNode* addBaked(const std::string& animation, bool loop = true, const std::string& file = "gemling.vb") {
        VornBakeNode* node = add(VornBakeNode::create(), "", Ground);
        node->setTexture(TextureCache::get().addImage("gemling.png"));
        node->setBakeDataFile(file);
        node->playAnimation(animation, loop, 1);
        node->setVBNListener([this](std::string name, VBN_STATE state) { heard.emplace_back(name, state); });
        return node;
    }

    /// What the baked nodes of the scene hand to the renderer now, a mesh for each slot.
    Meshes drawn() {
        struct Spy : Node {
            Meshes meshes;
            void draw(Renderer&, const Mat4&, uint32_t) override {
                CommandBuff& pool = *CommandBuff::getInstance();
                const auto* end = pool.nextFreeCommand();
                pool.reset();
                for (auto* command = pool.nextFreeCommand(); command != end; command = pool.nextFreeCommand())
                    meshes.emplace_back(command->triangles.verts,
                                        command->triangles.verts + command->triangles.vertCount);
            }
        };
        const auto spy = make<Spy>();
        CommandBuff::getInstance()->reset();
        add(spy.get());
        picture();
        spy->removeFromParent();
        return spy->meshes;
    }

    /// The largest step in x or y between vertices of the same place.
    static float distance(const Meshes& a, const Meshes& b) {
        if (!std::ranges::equal(a, b, {}, &Mesh::size, &Mesh::size)) return INFINITY;
        float most = 0;
        for (size_t slot = 0; slot < a.size(); ++slot) {
            for (size_t i = 0; i < a[slot].size(); ++i) {
                const Vec3 step = glm::abs(a[slot][i].position - b[slot][i].position);
                most = std::max({most, step.x, step.y});
            }
        }
        return most;
    }

    /// On average, in parts of 255.
    static double difference(const Image& a, const Image& b) {
        double sum = 0;
        for (size_t i = 0; i < a.getDataSize(); ++i) sum += std::abs(a.getData()[i] - b.getData()[i]);
        return sum / (3.0 * a.getWidth() * a.getHeight());
    }

    using Heard = std::vector<std::pair<std::string, VBN_STATE>>;
    Heard heard;
};

}  // namespace tests
