#pragma once

#include "engine/pictures/Image.h"

/// New pictures made of the pixels of others.
namespace pkr {

/// Turned by a quarter, clockwise and counter-clockwise.
engine::Image rotate90(const engine::Image& image);
engine::Image rotate270(const engine::Image& image);

/// With straight alpha: a colour c becomes c × 256 / (alpha + 1).
engine::Image unpremultiplyAlpha(const engine::Image& image);

/// Smaller or larger: each pixel is the average of those that it covers. Sides are rounded down.
engine::Image scaleImgByData(const engine::Image& image, float factor);

}  // namespace pkr
