#pragma once

#include "daily_sign_in/data/ActivityData.h"
#include "vorn_utils/QCore/ScenePopup.h"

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
    void hear(const vornutils::QuiverNotifyData& told);
    /// In a moment, so that the scene may ask for it.
    void close();

private:
    const char* _closingKey;
    vornutils::ScenePopup _scene;
};

}  // namespace dsi_activity
