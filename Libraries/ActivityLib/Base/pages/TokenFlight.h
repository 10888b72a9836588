#pragma once

#include "ActivityLib/Base/pages/Pages.h"

namespace actlib {

/// Tokens that appear beside an icon, ever faster, and fly into it. All that it has put there goes with it.
class TokenFlight : public engine::Ref {
public:
    static constexpr int EffectTag = 241758;

    struct Plan {
        std::string token;  ///< A scene with the timeline "in", and perhaps "collect" and "out".
        int count = 0;
        bool doubled = false;
        bool iconOnLeft = false;
    };

    /// `done` comes once, and is told whether tokens have landed.
    TokenFlight(Page* icon, Plan plan, std::function<void(bool flew)> done);
    ~TokenFlight() override;

private:
    void tick();
    void spawn();
    void announce(engine::Vec2 offset);
    void showNumbers(const char* scene, const char* timeline, engine::Vec2 offset, int before, int now);
    void arrive(vornutils::QCoreLayer* token);
    void finish(bool flew, const char* job, float delay);
    /// Beside the icon, in its parent.
    void place(engine::Node* effect, engine::Vec2 offset, int z);
    float side() const { return _plan.iconOnLeft ? 1.f : -1.f; }

    engine::RefPtr<Page> _icon;
    Plan _plan;
    std::function<void(bool)> _done;
    std::vector<engine::WeakPtr<engine::Node>> _effects;

    int _tokenCount = 0, _tokensLeft = 0, _tokensArrived = 0;
    int _ticksToNext = 0, _tickInterval = 10;
};

}  // namespace actlib
