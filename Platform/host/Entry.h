#pragma once

#include <tuple>

#include "host/JavaValues.h"
#include "host/Table.h"

/// Makes a plain function an entry that the phone's side calls, on a thread of its own choice:
///
///     void onAnswer(bool success, const std::string& message, const host::Bytes& data) { ... }
///     HOST_ENTRY(Java_common_CallNative_nativeAnswer, onAnswer, 3);
///
/// The number counts the parameters. Their types and the result's are those of `host::Value`; null arrives as empty.
/// Java finds the exported name. The desktop's host and tests go through the same door with
/// `host::entries().ask("common/CallNative", "nativeAnswer", true, "done", host::Bytes())`.
///
/// It stands outside of all namespaces, in a folder that is linked `WHOLE`.
#define HOST_ENTRY(symbol, function, count)                                                          \
    extern "C" JNIEXPORT host::entry::Result<function> JNICALL symbol(                               \
        JNIEnv* environment, jclass HOST_EACH_##count(HOST_PARAMETER, function)) {                   \
        return host::entry::enter(function, environment HOST_EACH_##count(HOST_ARGUMENT, function)); \
    }                                                                                                \
    static const bool symbol##_isKnown = host::entry::makeKnown(#symbol, function)

#define HOST_PARAMETER(function, index) , host::entry::Parameter<function, index> argument##index
#define HOST_ARGUMENT(function, index) , argument##index
#define HOST_EACH_0(each, function)
#define HOST_EACH_1(each, function) each(function, 0)
#define HOST_EACH_2(each, function) HOST_EACH_1(each, function) each(function, 1)
#define HOST_EACH_3(each, function) HOST_EACH_2(each, function) each(function, 2)
#define HOST_EACH_4(each, function) HOST_EACH_3(each, function) each(function, 3)
#define HOST_EACH_5(each, function) HOST_EACH_4(each, function) each(function, 4)
#define HOST_EACH_6(each, function) HOST_EACH_5(each, function) each(function, 5)
#define HOST_EACH_7(each, function) HOST_EACH_6(each, function) each(function, 6)
#define HOST_EACH_8(each, function) HOST_EACH_7(each, function) each(function, 7)
#define HOST_EACH_9(each, function) HOST_EACH_8(each, function) each(function, 8)

namespace host::entry {

/// The type in which Java hands over a value of this one.
template <class T>
using InJava = std::conditional_t<std::same_as<T, bool>, jboolean, std::conditional_t<std::is_class_v<T>, jobject, T>>;

template <class Answered, class... Parameters>
std::tuple<InJava<Crossing<Parameters>>...> parametersOf(Answered (*)(Parameters...));
template <class Answered, class... Parameters>
InJava<Answered> resultOf(Answered (*)(Parameters...));

template <auto Function, size_t Index>
using Parameter = std::tuple_element_t<Index, decltype(parametersOf(Function))>;
template <auto Function>
using Result = decltype(resultOf(Function));

template <class T>
T take(JNIEnv* environment, InJava<T> value) {
    if constexpr (std::is_class_v<T>)
        return fromJavaObject<T>(environment, value);
    else
        return T(value);
}

template <class Answered, class... Parameters>
InJava<Answered> enter(Answered (*function)(Parameters...), JNIEnv* environment,
                       InJava<Crossing<Parameters>>... arguments) {
    if constexpr (std::is_class_v<Answered>)
        return toJavaValue(environment, toValue(function(take<Crossing<Parameters>>(environment, arguments)...))).l;
    else
        return function(take<Crossing<Parameters>>(environment, arguments)...);
}

/// The class and the method that an exported name stands for. Neither may hold an underscore of its own.
std::pair<std::string, std::string> namesOf(std::string_view symbol);

template <class Function>
bool makeKnown(std::string_view symbol, Function function) {
    const auto [className, name] = namesOf(symbol);
    entries().answer(className, name, function);
    return true;
}

}  // namespace host::entry
