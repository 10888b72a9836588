#pragma once

#include <limits>
#include <string>

#include "ActivityLib/Base/Continuation.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

namespace vornutils {
class QCoreLayer;
}

/// What the screens of all events do alike.
namespace actlib {

class EventFile;

using Page = vornutils::QUQuiverLayer;
using vornutils::QuiverNotifyData;

/// Reads a scripted scene, gives it its handler and adds it to the parent, or else to the running scene. The caller
/// sets its variables and runs its first function. Null, with a line in the log, for a scene that is missing or broken.
Page* openPage(const std::string& file, Page::NotifyCallback handler, engine::Node* parent = nullptr,
               drovik::NodeLoaderLibrary* library = nullptr);
/// A page whose "点击关闭" leads, once, to `done` and its removal after so many seconds. All else goes to the handler.
/// Without its scene `done` comes at once, and the answer is null.
Page* openClosable(const std::string& file, float closingTime, Continuation done = nullptr,
                   Page::NotifyCallback handler = nullptr);
/// As `openPage` for a part of a page, such as a tip or a flying reward.
Page* addPart(const std::string& file, engine::Node* parent, Page::NotifyCallback handler = nullptr,
              drovik::NodeLoaderLibrary* library = nullptr);
/// A part that goes once its scene tells `end`. The place is in the parent's space.
Page* addFlier(const std::string& file, engine::Node* parent, engine::Vec2 place, int z, const std::string& end,
               Continuation ended = nullptr);
/// An event's icon, named as the event. Never null. `shown` comes when it is on stage for the first time.
Page* loadIcon(const EventFile& file, Page::NotifyCallback handler, Continuation shown);
/// Whether an inner scene is missing somewhere below. Scripts that talk to it end there.
bool hasLostScene(engine::Node* page);
/// Whether something that `openPage` made is on stage.
bool isAnyPageOpen();

/// Reads a scene with all its scripts, a ".vornanim" or a ".bnk" now, so that no later frame waits for the disk.
void readAhead(const std::string& file);

/// A scene without scripts, whose root is a "QCoreLayer". When there is none: null, and a line in the log.
vornutils::QCoreLayer* readScene(const std::string& file);
/// Hands on what was read from the file, and tells the log when that is nothing.
vornutils::QCoreLayer* expectScene(vornutils::QCoreLayer* scene, const std::string& file);

/// Adds a scene whose root is a "QCoreLayer", plays a timeline and takes it away. Null when there is no such scene.
vornutils::QCoreLayer* playEffectScene(const std::string& file, const std::string& timeline, engine::Node* parent);

/// An action of the node, so it waits while the node is off stage and ends with it.
void after(float seconds, engine::Node* node, Continuation work);

void playSound(const std::string& event);
void vibrateClick();
/// When something that flew has landed.
void vibrateLanding();

/// If the node is a label.
void showText(engine::Node* label, const std::string& text);
/// As "3/12".
void showFraction(engine::Node* label, int part, int whole);
/// For `showCountdown`: reads "START".
constexpr int NotStarted = std::numeric_limits<int>::min();
/// Lets a label count down while the owner lives; below 0 it reads "Finished". Other nodes are left alone.
void showCountdown(engine::Node* label, engine::Ref* owner, std::function<int()> secondsLeft);

inline const char* yesOrNo(bool yes) {
    return yes ? "Yes" : "No";
}
inline const char* oneOrZero(bool one) {
    return one ? "1" : "0";
}

}  // namespace actlib
