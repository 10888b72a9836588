#pragma once

#include <string>
#include <string_view>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

namespace ad::event {

inline constexpr char MissingKey[] = "【AWE】 配置文件缺少字段", RepeatedKey[] = "【AWE】key值重复！";

/// Logs a mistake in the rules, with the event at hand and the key in question. No line comes twice in a load.
void report(std::string_view message, std::string_view key = "");
/// A new load begins.
void forgetReports();

/// While it lives, what is reported concerns this event.
class AtEvent {
public:
    explicit AtEvent(int index) : _name("event " + std::to_string(index)), _place(_name) {}

private:
    const std::string _name;
    const mistakes::Place _place;
};

}  // namespace ad::event
