/*
 * Interface that turns a callback's name and its target into a function that can be called. An
 * implementer has to answer for menu items and controls; the other four lookups return an empty
 * function unless they are overridden. Callers must test a result before they call it, because
 * calling an empty std::function throws.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/values/Ref.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Slider.h"

namespace engine {
// Forward declarations are enough for types used through pointers. Slider and CheckBox need their
// headers because the aliases below name types nested in them.
class EditBox;
class Node;
}  // namespace engine

namespace drovik {

/// Turns the names of callbacks into functions that are bound to their target. An empty function means that there is
/// none of that name.
class VORNSelectorResolver {
public:
    using MenuItemHandler = std::function<void(engine::Ref* sender)>;
    using CallFuncHandler = std::function<void(engine::Node* sender)>;
    using ControlHandler = std::function<void(engine::Ref* sender, int event)>;
    using SliderHandler = engine::Slider::EventListener;
    using EditBoxHandler = std::function<void(engine::EditBox* sender)>;
    using CheckBoxHandler = engine::CheckBox::EventListener;

    virtual ~VORNSelectorResolver() = default;

    virtual MenuItemHandler onResolveVORNCCMenuItemSelector(engine::Ref* target, const std::string& name) = 0;
    virtual CallFuncHandler onResolveVORNCCCallFuncSelector(engine::Ref* target, const std::string& name) { return {}; }
    virtual ControlHandler onResolveVORNCCControlSelector(engine::Ref* target, const std::string& name) = 0;
    virtual SliderHandler onResolveVORNUISliderSelector(engine::Ref* target, const std::string& name) { return {}; }
    virtual EditBoxHandler onResolveVORNUIEditBoxSelector(engine::Ref* target, const std::string& name) { return {}; }
    virtual CheckBoxHandler onResolveVORNUICheckBoxSelector(engine::Ref* target, const std::string& name) { return {}; }
};

}  // namespace drovik
