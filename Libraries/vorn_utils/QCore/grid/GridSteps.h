#pragma once

#include "engine/values/Geometry.h"

/// Neighbours on a square grid whose rows are counted downwards.
namespace vornutils {

constexpr engine::Vec2 up(engine::Vec2 cell) {
    return {cell.x, cell.y - 1};
}
constexpr engine::Vec2 down(engine::Vec2 cell) {
    return {cell.x, cell.y + 1};
}
constexpr engine::Vec2 left(engine::Vec2 cell) {
    return {cell.x - 1, cell.y};
}
constexpr engine::Vec2 right(engine::Vec2 cell) {
    return {cell.x + 1, cell.y};
}
constexpr engine::Vec2 upLeft(engine::Vec2 cell) {
    return {cell.x - 1, cell.y - 1};
}
constexpr engine::Vec2 upRight(engine::Vec2 cell) {
    return {cell.x + 1, cell.y - 1};
}
constexpr engine::Vec2 downLeft(engine::Vec2 cell) {
    return {cell.x - 1, cell.y + 1};
}
constexpr engine::Vec2 downRight(engine::Vec2 cell) {
    return {cell.x + 1, cell.y + 1};
}

}  // namespace vornutils
