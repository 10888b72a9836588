#include "hollix_sdk/HolliXClass/tools/Codecs.h"

#include <algorithm>
#include <cstdio>
#include <random>

#include "base/Chance.h"
#include "base/Packing.h"

namespace hollix {

namespace {

constexpr size_t UnpackedLimit = 32u << 20;
constexpr size_t BlockSize = 10;

std::string pack(std::string_view text, base::Wrapper wrapper) {
    const auto packed = base::deflate(text, wrapper);
    if (!packed) std::puts("compress failed! no enough memory!");
    std::string code = base::toBase64(packed.value_or(""));
    std::ranges::replace(code, '+', '-');
    std::ranges::replace(code, '/', '_');
    return code;
}

std::string unpack(std::string code) {
    std::ranges::replace(code, '-', '+');
    std::ranges::replace(code, '_', '/');
    const auto packed = base::fromBase64(code);
    return packed ? base::inflate(*packed, UnpackedLimit).value_or("") : "";
}

std::string swapNeighbours(std::string text) {
    for (size_t i = 0; i + 1 < text.size(); i += 2) std::swap(text[i], text[i + 1]);
    return text;
}

}  // namespace

std::string compress(std::string_view text) {
    return pack(text, base::Wrapper::Zlib);
}

std::string decompress(std::string_view code) {
    return unpack(std::string(code));
}

std::string scramble(std::string_view text, std::string_view fillers) {
    std::minstd_rand chance(base::chance::bits());
    const std::string swapped = swapNeighbours(pack(text, base::Wrapper::Gzip));
    std::string code;
    for (size_t block = 0; block < swapped.size(); block += BlockSize)
        (code += fillers[chance() % fillers.size()]).append(swapped, block, BlockSize);
    return code;
}

std::string unscramble(std::string_view code) {
    std::string swapped;
    for (size_t filler = 0; filler < code.size(); filler += BlockSize + 1)
        swapped += code.substr(filler + 1, BlockSize);
    return unpack(swapNeighbours(std::move(swapped)));
}

}  // namespace hollix
