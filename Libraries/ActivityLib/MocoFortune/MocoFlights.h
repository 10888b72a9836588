#pragma once

#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/MocoFortune/MocoConf.h"

namespace actlib {

/// What flies over the slot machine's page. It only shows; places are in the world. Each continuation comes once, also
/// without the scene.
class MocoFlights {
public:
    struct Way {
        engine::Vec2 from, via, to;
    };

    /// Both outlive it, and all that flies ends with the page.
    void init(const MocoConf* conf, engine::Node* page) {
        _conf = conf;
        _page = page;
    }

    void flyBone(engine::Vec2 from, engine::Vec2 to, Continuation landed) const;
    void flyFreeSpins(engine::Vec2 from, engine::Vec2 to) const;
    void flyTokens(int count, const Way& way, Continuation landed) const;
    void showCoins(int count, engine::Vec2 place, Continuation done) const;
    void showItem(const std::string& name, const std::string& count, engine::Vec2 place) const;

private:
    /// The scene of a key of "resources", which goes when it tells `end`. Null when it is missing.
    Page* add(std::string_view key, engine::Vec2 place, int z, const std::string& end,
              Continuation ended = nullptr) const;

    const MocoConf* _conf = nullptr;
    engine::Node* _page = nullptr;
};

}  // namespace actlib
