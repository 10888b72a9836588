#include "hollix_sdk/HolliXClass/progress_sync/HXUtils.h"

#include "base/Packing.h"

namespace HXUtils {

namespace {

constexpr int Level = 9;
constexpr size_t UnpackedLimit = 64u << 20;

bool replace(std::string& text, std::optional<std::string> result) {
    if (result) text = std::move(*result);
    return result.has_value();
}

}  // namespace

bool compressStringInplace(std::string& text) {
    return replace(text, base::deflate(text, base::Wrapper::Zlib, Level));
}

bool decompressStringInplace(std::string& text) {
    return text.empty() || replace(text, base::inflate(text, UnpackedLimit, base::Wrapper::Zlib));
}

}  // namespace HXUtils
