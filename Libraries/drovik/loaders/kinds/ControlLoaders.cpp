/*
 * Creates menus, image menu items and localized buttons, and says which scene properties menu
 * items, controls and buttons take. A getProperties() here keeps one static PropertyTable that
 * starts from the base loader's table and adds its own setters. A setter is looked up by property
 * type and exact name, then casts the node and applies the value. One that ignores a null frame or
 * an empty handler still counts as applied, since the result tells only whether node and value
 * were of the right kind.
 */
#include "drovik/loaders/kinds/ControlLoaders.h"

#include "engine/widgets/Menu.h"
#include "text/LocalizationMgr.h"
#include "text/LocalizedControlButton.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::Control, engine::ControlButton, engine::MenuItem, engine::MenuItemImage;

engine::Node* MenuLoader::createNode(engine::Node*, VORNReader*) {
    engine::Menu* menu = engine::Menu::create();
    // The menu starts out empty, whatever size create() gave it.
    menu->setContentSize({0, 0});
    return menu;
}

const PropertyTable& MenuItemLoader::getProperties() const {
    // The table is built on the first call and shared by later ones, so setters must not depend on
    // one loader object. Naming NodeLoader in the call goes past virtual dispatch; a bare
    // getProperties() would come back here while the static is still being built.
    static const PropertyTable table(&NodeLoader::getProperties(), {
                                                                       {Block, "block",
                                                                        [](MenuItem& item, const BlockData& callback) {
                                                                            // An empty handler leaves the callback the item
                                                                            // already has in place.
                                                                            if (callback.handler)
                                                                                item.setCallback(callback.handler);
                                                                        }},
                                                                       {Check, "isEnabled", &MenuItem::setEnabled},
                                                                   });
    return table;
}

engine::Node* MenuItemImageLoader::createNode(engine::Node*, VORNReader*) {
    return MenuItemImage::create();
}

const PropertyTable& MenuItemImageLoader::getProperties() const {
    // Wraps one of the picture setters so that a null frame leaves the item's picture as it was.
    static const auto picture = [](std::string_view name, void (MenuItemImage::*set)(engine::SpriteFrame*)) {
        return PropertySetter(SpriteFrame, name, [set](MenuItemImage& item, engine::SpriteFrame* frame) {
            if (frame) (item.*set)(frame);
        });
    };
    static const PropertyTable table(&MenuItemLoader::getProperties(),
                                     {picture("normalSpriteFrame", &MenuItemImage::setNormalSpriteFrame),
                                      picture("selectedSpriteFrame", &MenuItemImage::setSelectedSpriteFrame),
                                      picture("disabledSpriteFrame", &MenuItemImage::setDisabledSpriteFrame)});
    return table;
}

const PropertyTable& ControlLoader::getProperties() const {
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     {
                                         {Check, "enabled", &Control::setEnabled},
                                         {Check, "selected", &Control::setSelected},
                                         {BlockControl, "ccControl",
                                          [](Control& control, const BlockControlData& callback) {
                                              control.addTarget(callback.target.get(), callback.handler,
                                                                callback.controlEvents);
                                          }},
                                     });
    return table;
}

engine::Node* ControlButtonLoader::createNode(engine::Node*, VORNReader*) {
    return LocalizedControlButton::create();
}

namespace {

/// The record of version 2 wins, in either order.
void setLocalization(LocalizedControlButton& button, const LocalizationModel& model) {
    button.setLocalizationModel(model);
    // If a localized version 2 came first, its text is already the title and only the model is
    // stored here. If this record comes first, setLocalizationV2() replaces the title later.
    if (model.isLocalized && !button.getLocalizationModelV2().isLocalized)
        button.setTitleForState(LocalizationMgr::getInstance().getString(model), engine::StateNormal);
}

void setLocalizationV2(LocalizedControlButton& button, const LocalizationModelV2& model) {
    button.setLocalizationModelV2(model);
    // A record that isn't localized leaves the title alone, so a text from the older record or
    // from "title|1" stays.
    if (model.isLocalized)
        button.setTitleForState(LocalizationMgrV2::getInstance().getString(model), engine::StateNormal);
}

// Callers of addForStates() spell Value out, so a text stays a const reference here and in the
// lambda instead of being copied.
template <class Value>
using StateSetter = void (ControlButton::*)(Value, int state);

/// "name|1" to "name|3": a value for the normal, the highlighted and the disabled state.
template <class Value>
void addForStates(std::vector<PropertySetter>& setters, PropertyType type, const std::array<const char*, 3>& names,
                  StateSetter<Value> set) {
    // Runs parallel to the names: "titleColor|2" is at index 1 and so gets StateHighlighted.
    // Reordering one list without the other would send values to the wrong state.
    constexpr int States[] = {engine::StateNormal, engine::StateHighlighted, engine::StateDisabled};
    for (size_t i = 0; i < names.size(); ++i) {
        setters.emplace_back(type, names[i], [set, state = States[i]](ControlButton& button, Value value) {
            // Sprite frames are the one pointer type used here; a null one leaves the background
            // of that state as it was.
            if constexpr (std::is_pointer_v<Value>)
                if (!value) return;
            (button.*set)(value, state);
        });
    }
}

// The localization setters want a LocalizedControlButton and report false on a plain
// ControlButton. "title|1" and the localizations write the same normal title, so between them the
// one applied last shows.
std::vector<PropertySetter> buttonSetters() {
    std::vector<PropertySetter> setters{
        {Check, "zoomOnTouchDown", &ControlButton::setZoomOnTouchDown},
        {Point, "labelAnchorPoint", &ControlButton::setLabelAnchorPoint},
        {Size, "preferedSize", [](ControlButton& button, engine::Size size) { button.setPreferredSize(size); }},
        {Float, "scaleRatio", &ControlButton::setScaleRatio},
        {Localization, "localization",
         [](LocalizedControlButton& button, const LocalizationModel& model) { setLocalization(button, model); }},
        {LocalizationV2, "localizationV2",
         [](LocalizedControlButton& button, const LocalizationModelV2& model) { setLocalizationV2(button, model); }},
    };
    using Text = const std::string&;
    addForStates<Text>(setters, String, {"title|1", "title|2", "title|3"}, &ControlButton::setTitleForState);
    addForStates<Text>(setters, FontTTF, {"titleTTF|1", "titleTTF|2", "titleTTF|3"},
                       &ControlButton::setTitleTTFForState);
    addForStates<float>(setters, FloatScale, {"titleTTFSize|1", "titleTTFSize|2", "titleTTFSize|3"},
                        &ControlButton::setTitleTTFSizeForState);
    addForStates<engine::Color3B>(setters, Color3, {"titleColor|1", "titleColor|2", "titleColor|3"},
                                  &ControlButton::setTitleColorForState);
    addForStates<engine::SpriteFrame*>(
        setters, SpriteFrame, {"backgroundSpriteFrame|1", "backgroundSpriteFrame|2", "backgroundSpriteFrame|3"},
        &ControlButton::setBackgroundSpriteFrameForState);
    return setters;
}

}  // namespace

const PropertyTable& ControlButtonLoader::getProperties() const {
    static const PropertyTable table(&ControlLoader::getProperties(), buttonSetters());
    return table;
}

}  // namespace drovik
