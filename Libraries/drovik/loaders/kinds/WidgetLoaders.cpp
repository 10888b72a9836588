/*
 * Loads check boxes, sliders and video players from scene values. The tables form a chain, from
 * NodeLoader through the common widget rows to those of each control, so a row added to
 * WidgetLoader reaches check boxes and sliders alike; video players hang straight on NodeLoader.
 * Picture lists go through loadPictures, and event rows turn a target and a name into a listener
 * by way of the reader.
 */
#include "drovik/loaders/kinds/WidgetLoaders.h"

#include "drovik/reader/Handlers.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/MediaPlayer.h"
#include "engine/widgets/Slider.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::CheckBox, engine::MediaPlayer, engine::Slider, engine::TextureKind, engine::Widget;

namespace {

/// Gives a widget its pictures by their places in the list. Missing ones stay out.
template <class Node>
void loadPictures(Node& node, const std::vector<FramePath>& frames,
                  std::initializer_list<void (Node::*)(const std::string&, TextureKind)> loaders) {
    // List and loaders are walked in step, and the shorter one ends the loop. Two background
    // pictures set the normal and the selected one and leave the disabled one alone; a fourth
    // would be ignored. A place in the middle can't be left out, since later pictures would move
    // up.
    auto frame = frames.begin();
    for (const auto load : loaders) {
        if (frame == frames.end()) return;
        (node.*load)(frame->path, frame->isFrame ? TextureKind::Frame : TextureKind::File);
        ++frame;
    }
}

}  // namespace

const PropertyTable& WidgetLoader::getProperties() const {
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {{IntegerLabeled, "bright", [](Widget& widget, int bright) { widget.setBright(bright != 0); }}});
    return table;
}

const PropertyTable& AbstractCheckButtonLoader::getProperties() const {
    static const PropertyTable table(
        &WidgetLoader::getProperties(),
        {
            {Check, "isSelected", &CheckBox::setSelected},
            {FrameSet, "backgrounds",
             [](CheckBox& box, const std::vector<FramePath>& frames) {
                 loadPictures(box, frames,
                              {&CheckBox::loadTextureBackGround, &CheckBox::loadTextureBackGroundSelected,
                               &CheckBox::loadTextureBackGroundDisabled});
             }},
            {FrameSet, "frontCross",
             [](CheckBox& box, const std::vector<FramePath>& frames) {
                 loadPictures(box, frames,
                              {&CheckBox::loadTextureFrontCross, &CheckBox::loadTextureFrontCrossDisabled});
             }},
        });
    return table;
}

engine::Node* CheckBoxLoader::createNode(engine::Node*, VORNReader*) {
    return CheckBox::create();
}

const PropertyTable& CheckBoxLoader::getProperties() const {
    static const PropertyTable table(
        &AbstractCheckButtonLoader::getProperties(),
        {{Callbacks, "clickEvent", [](CheckBox& box, const CallbacksData& callback, VORNReader& reader) {
              // Without a target there is nothing to ask for the handler, so the box gets no
              // listener.
              if (!callback.target) return;
              box.addEventListener(resolveHandler(reader, callback.target.get(), callback.name,
                                                  &VORNSelectorResolver::onResolveVORNUICheckBoxSelector));
          }}});
    return table;
}

engine::Node* SliderLoader::createNode(engine::Node*, VORNReader*) {
    return Slider::create();
}

const PropertyTable& SliderLoader::getProperties() const {
    static const PropertyTable table(
        &WidgetLoader::getProperties(),
        {
            {FrameSet, "bar",
             [](Slider& slider, const std::vector<FramePath>& frames) {
                 loadPictures(slider, frames, {&Slider::loadBarTexture, &Slider::loadProgressBarTexture});
             }},
            {FrameSet, "ball",
             [](Slider& slider, const std::vector<FramePath>& frames) {
                 if (frames.empty()) return;
                 // Makes a list of three copies of the first picture, so the ball looks the same
                 // when normal, pressed and disabled. Further pictures in the scene file are not
                 // used.
                 loadPictures(slider, {3, frames.front()},
                              {&Slider::loadSlidBallTextureNormal, &Slider::loadSlidBallTexturePressed,
                               &Slider::loadSlidBallTextureDisabled});
             }},
            {Percent, "percent", &Slider::setPercent},
            {Callbacks, "valueEvent",
             [](Slider& slider, const CallbacksData& callback, VORNReader& reader) {
                 // As with the check box, no target means no listener.
                 if (!callback.target) return;
                 slider.addEventListener(resolveHandler(reader, callback.target.get(), callback.name,
                                                        &VORNSelectorResolver::onResolveVORNUISliderSelector));
             }},
        });
    return table;
}

// A value may arrive as Percent under a name that has no Percent row. It is then treated as a
// Check: 0 becomes false, and 50 or any other number true. "percent" itself has a row and goes the
// normal way.
void SliderLoader::onHandlePropTypePercent(const PropertyPlace& place, int percent) {
    if (getProperties().find(Percent, place.name))
        WidgetLoader::onHandlePropTypePercent(place, percent);
    else
        onHandlePropTypeCheck(place, percent != 0);
}

engine::Node* VideoPlayerLoader::createNode(engine::Node*, VORNReader*) {
    return MediaPlayer::create();
}

const PropertyTable& VideoPlayerLoader::getProperties() const {
    // The rows with empty setters accept their values and leave the player untouched.
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     {
                                         {VideoFile, "videoFile", &MediaPlayer::setFileName},
                                         {Check, "keepAspectRatio", &MediaPlayer::setKeepAspectRatioEnabled},
                                         {Check, "fullScreen", &MediaPlayer::setFullScreenEnabled},
                                         // Timelines play videos; these are their base values.
                                         {Check, "autoPlay", [](MediaPlayer&, bool) {}},
                                         {SkelFrame, "frame", [](MediaPlayer&, const SkelFrameData&) {}},
                                         {VideoConfig, "videoConfig", [](MediaPlayer&, const VideoConfigData&) {}},
                                     });
    return table;
}

}  // namespace drovik
