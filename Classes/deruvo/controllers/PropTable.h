#pragma once

#include <algorithm>
#include <array>
#include <string>
#include <string_view>

namespace Vellora {

/// A booster under all its names.
struct PropRow {
    int type;               ///< For the board and the game view.
    std::string_view id;    ///< Of its button.
    std::string_view name;  ///< In the models and the configuration.
    std::string_view scene;
    std::string_view clicked;  ///< What its button reports.
};

inline constexpr std::array<PropRow, 3> propTable{{
    {1, "1001", "wand", "魔法棒", "魔法棒道具按钮被点击"},
    {2, "1002", "broom", "扫帚", "扫帚道具按钮被点击"},
    {3, "1003", "magnet", "磁铁", "磁铁道具按钮被点击"},
}};

/// The first row in which one column has this value, or null.
template <class Column, class Value>
const PropRow* findProp(Column PropRow::*column, const Value& value) {
    const auto found =
        std::find_if(propTable.begin(), propTable.end(), [&](const auto& row) { return row.*column == value; });
    return found == propTable.end() ? nullptr : &*found;
}

}  // namespace Vellora
