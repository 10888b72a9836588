#pragma once

#include <functional>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "behavior/Agent.h"
#include "behavior/Value.h"

namespace behavior {

/// The number under which a member's name is known: a CRC-32 of the name and its length, not inverted at the end.
uint32_t nameId(std::string_view name);

/// An action that trees can call.
struct Method {
    static constexpr size_t MaxArguments = 8;

    std::string name;
    std::vector<Type> arguments;
    Type result = Type::None;
    /// Gets as many values as there are arguments, each of its type.
    Value (*call)(Agent&, const Value* const* arguments) = nullptr;
};

/// A field of the agent that trees can read and write.
struct Property {
    std::string name;
    Type type = Type::None;
    Value (*read)(const Agent&) = nullptr;
    void (*write)(Agent&, const Value&) = nullptr;
};

/// Describes one class of agents: what trees may call, read and write on it.
class AgentType {
public:
    AgentType(std::string name, std::function<base::RefPtr<Agent>()> make)
        : _name(std::move(name)), _make(std::move(make)) {}

    /// A later member replaces an earlier one of its name.
    void add(Method method);
    void add(Property property);

    const std::string& name() const { return _name; }
    base::RefPtr<Agent> make() const { return _make(); }

    /// Null when there is none.
    const Method* findMethod(std::string_view name) const;
    const Property* findProperty(std::string_view name) const;

private:
    std::string _name;
    std::function<base::RefPtr<Agent>()> _make;
    std::unordered_map<uint32_t, Method> _methods;
    std::unordered_map<uint32_t, Property> _properties;
};

namespace detail {

template <class T>
constexpr Type typeFor() {
    if constexpr (std::is_void_v<T>) return Type::None;
    if constexpr (std::is_same_v<T, bool>) return Type::Bool;
    if constexpr (std::is_same_v<T, int32_t>) return Type::Int;
    if constexpr (std::is_same_v<T, float>) return Type::Float;
    if constexpr (std::is_same_v<T, std::string>) return Type::Text;
    if constexpr (std::is_same_v<T, Status>) return Type::Status;
}

template <auto Function, class Class, class Result, class... Args>
struct Caller {
    static std::vector<Type> arguments() { return {typeFor<std::decay_t<Args>>()...}; }
    static constexpr Type result = typeFor<Result>();

    static Value call(Agent& agent, const Value* const* arguments) {
        return call(static_cast<Class&>(agent), arguments, std::index_sequence_for<Args...>());
    }

private:
    template <size_t... Index>
    static Value call(Class& agent, [[maybe_unused]] const Value* const* arguments, std::index_sequence<Index...>) {
        if constexpr (std::is_void_v<Result>) {
            (agent.*Function)(std::get<std::decay_t<Args>>(*arguments[Index])...);
            return {};
        } else {
            return (agent.*Function)(std::get<std::decay_t<Args>>(*arguments[Index])...);
        }
    }
};

template <auto Function, class Class, class Result, class... Args>
Caller<Function, Class, Result, Args...> callerOf(Result (Class::*)(Args...));
template <auto Function, class Class, class Result, class... Args>
Caller<Function, Class, Result, Args...> callerOf(Result (Class::*)(Args...) const);

template <auto Field, class Class, class T>
Property propertyOf(std::string_view name, T Class::*) {
    return {std::string(name), typeFor<T>(),
            [](const Agent& agent) { return Value(static_cast<const Class&>(agent).*Field); },
            [](Agent& agent, const Value& value) { static_cast<Class&>(agent).*Field = std::get<T>(value); }};
}

}  // namespace detail

/// Makes a member function of an agent class an action: `type.add(method<&Guard::walk>("walk"))`.
template <auto Function>
Method method(std::string_view name) {
    using Caller = decltype(detail::callerOf<Function>(Function));
    return {std::string(name), Caller::arguments(), Caller::result, &Caller::call};
}

/// Makes a field of an agent class a property.
template <auto Field>
Property property(std::string_view name) {
    return detail::propertyOf<Field>(name, Field);
}

}  // namespace behavior
