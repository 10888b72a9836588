#pragma once

#include "daily_sign_in/data/ActivityData.h"
#include "vorn_utils/QCore/scripts/ScenePopup.h"

namespace dsi_activity {

/// Tells a scene what a trophy looks like.
void setTrophyLook(drovik::QuiverVornManager* scene, const TrophyData& trophy);

/// One trophy shown large, until the player confirms or the owner goes.
class TrophyPopup {
public:
    /// The key names the job that takes it away.
    explicit TrophyPopup(const char* closingKey) : _closingKey(closingKey) {}

    /// Nothing while one is shown.
    void open(const std::string& file, engine::Node* parent, const TrophyData& trophy);

private:
    void _onNotifyTrophyShowPopup(const vornutils::QuiverNotifyData& told);
    /// In a moment, as the scene itself asks for it.
    void _destroyTrophyShowPopup();

    const char* _closingKey;
    vornutils::ScenePopup _scene;
};

}  // namespace dsi_activity
