#pragma once

#include <optional>
#include <string_view>

namespace ad::event {

inline constexpr char MissingKey[] = "【AWE】 配置文件缺少字段", RepeatedKey[] = "【AWE】key值重复！";

/// Logs a mistake in the rules, with the event at hand and the key in question. No line comes twice in a load.
void report(std::string_view message, std::string_view key = "");
/// A new load begins.
void forgetReports();

/// While it lives, what is reported concerns this event.
class AtEvent {
public:
    explicit AtEvent(int index);
    ~AtEvent();
    AtEvent(const AtEvent&) = delete;
    AtEvent& operator=(const AtEvent&) = delete;

private:
    std::optional<int> _outer;
};

}  // namespace ad::event
