#pragma once

#include <optional>
#include <string>

#include "JigsawGame/views/Callback.h"
#include "vorn_utils/QCore/scripts/ScenePopup.h"

/// What several of the jigsaw's views say to their scenes, and hear from them, in the same words. Null, for a scene
/// without scripts, is harmless.
namespace ns_JigsawPlay {

using QuiverLayer = vornutils::QUQuiverLayer;
using vornutils::ScenePopup;

/// Hears one notification and no other.
ScenePopup::OnNotify on(std::string notification, Callback callback);

/// In the next frame, unless the scene has gone by then.
void callSoon(const ScenePopup& scene, Callback callback);

/// A finished picture, shown large.
struct ShownPicture {
    std::string fullImage;
    int id = 0;
    std::string date;
    std::optional<engine::Vec2> home;  ///< Where in the world it comes from and goes to.
};

void setPictureVariables(drovik::QuiverVornManager* scene, const ShownPicture& picture);
void setPieceVariables(drovik::QuiverVornManager* scene, const std::string& image);

/// Whether this game tells which levels a picture stands for.
bool showsLevelRanges();
/// As "Level 1 - 5".
void setLevelRangeVariable(drovik::QuiverVornManager* scene, int start, int end);

/// Nothing for a node that isn't there or has no parent.
std::optional<engine::Vec2> findInWorld(const engine::Node* node);

}  // namespace ns_JigsawPlay
