#pragma once

#include <functional>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "drovik/loaders/SteadyCast.h"
#include "scene_format/PropertyType.h"

namespace drovik {

class VORNReader;

/// What one property of a scene file does to a node.
class PropertySetter {
public:
    using Type = VORNNodeProperty::PropertyType;

    /// `set` is a setter of the node's class, or a function that takes the node, the value and perhaps the reader.
    template <class Class, class Value>
    PropertySetter(Type type, std::string_view name, void (Class::*set)(Value)) : _type(type), _name(name) {
        keep<Class, Value>([set](Class& node, const std::decay_t<Value>& value, VORNReader&) { (node.*set)(value); });
    }
    template <class Function>
    PropertySetter(Type type, std::string_view name, Function set) : _type(type), _name(name) {
        take(set, &Function::operator());
    }

    Type getType() const { return _type; }
    std::string_view getName() const { return _name; }

    /// False when the node or the value is of another kind.
    template <class Value>
    bool apply(engine::Node& node, const Value& value, VORNReader& reader) const {
        return _value == typeid(Value) && _apply(node, &value, reader);
    }

private:
    template <class Function, class Class, class Value>
    void take(Function set, void (Function::*)(Class&, Value) const) {
        keep<Class, Value>([set](Class& node, const std::decay_t<Value>& value, VORNReader&) { set(node, value); });
    }
    template <class Function, class Class, class Value>
    void take(Function set, void (Function::*)(Class&, Value, VORNReader&) const) {
        keep<Class, Value>(set);
    }

    template <class Class, class Value, class Function>
    void keep(Function set) {
        using Plain = std::decay_t<Value>;
        _value = typeid(Plain);
        _apply = [set, cast = SteadyCast<Class>()](engine::Node& node, const void* value, VORNReader& reader) mutable {
            Class* wanted = cast(node);
            if (wanted) set(*wanted, *static_cast<const Plain*>(value), reader);
            return wanted != nullptr;
        };
    }

    Type _type;
    std::string_view _name;
    std::type_index _value = typeid(void);
    std::function<bool(engine::Node& node, const void* value, VORNReader& reader)> _apply;
};

/// The properties of a class, on top of those of another one.
class PropertyTable {
public:
    PropertyTable(const PropertyTable* base, std::vector<PropertySetter> setters);

    /// Names are compared exactly. Null when the class has none of this type and name.
    const PropertySetter* find(PropertySetter::Type type, std::string_view name) const;

private:
    /// By their type, those of the class itself before those of the one below.
    std::vector<std::vector<PropertySetter>> _byType;
};

}  // namespace drovik
