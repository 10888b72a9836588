/*
 * Turns bytes into Base64 and back, and packs and unpacks them with zlib. Both Base64 directions
 * share one alphabet, in which a letter's position is its six bits. Packing works in one call on a
 * buffer sized beforehand, while unpacking goes chunk by chunk under a limit. Failures come back
 * as an empty optional.
 */
#include "base/Packing.h"

#include <cstdint>

#include <zlib.h>

namespace base {

namespace {

constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

/// zlib tells the wrapper by what is added to the bits of its window. Without one it takes either.
int windowBits(std::optional<Wrapper> wrapper) {
    // 16 asks for gzip, 0 for zlib's own wrapper, and 32 lets unpacking detect which of the two it
    // has.
    return MAX_WBITS + (!wrapper ? 32 : wrapper == Wrapper::Gzip ? 16 : 0);
}

void feed(z_stream& stream, std::string_view bytes) {
    // zlib only reads the input, though its pointer isn't const.
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
}

}  // namespace

std::string toBase64(std::string_view bytes) {
    std::string text;
    // Rounds up to whole groups: 4 bytes need (4 + 2) / 3 * 4 = 8 letters.
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        const size_t count = std::min<size_t>(3, bytes.size() - i);
        uint32_t group = 0;
        for (size_t k = 0; k < 3; ++k) group = group << 8 | (k < count ? uint8_t(bytes[i + k]) : 0);
        // `count` bytes fill `count` + 1 letters and "=" fills the rest: the single byte 65
        // becomes "QQ==".
        for (size_t k = 0; k < 4; ++k) text += k <= count ? Alphabet[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    size_t padding = 0;
    while (padding < 2 && !text.empty() && text.back() == '=') {
        text.remove_suffix(1);
        ++padding;
    }
    std::string bytes;
    bytes.reserve(text.size() * 3 / 4);
    uint32_t group = 0;
    int filled = 0;
    for (const char letter : text) {
        const size_t value = Alphabet.find(letter);
        if (value == Alphabet.npos) return std::nullopt;
        group = group << 6 | uint32_t(value);
        filled += 6;
        // A byte is ready once eight bits have gathered. For "QQ" the group is 16 * 64 + 16 = 1040
        // with 12 bits; shifted right by 4 that is 65, and the four bits left over are dropped.
        if (filled >= 8) {
            filled -= 8;
            bytes += char(group >> filled);
        }
    }
    return bytes;
}

std::optional<std::string> deflate(std::string_view bytes, Wrapper wrapper, int level) {
    z_stream stream{};
    constexpr int usualMemory = 8;
    if (deflateInit2(&stream, level, Z_DEFLATED, windowBits(wrapper), usualMemory, Z_DEFAULT_STRATEGY) != Z_OK)
        return std::nullopt;
    feed(stream, bytes);

    // `deflateBound` gives the largest size the result can have, so a single call with `Z_FINISH`
    // is enough. It needs the initialised stream.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    const int state = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (state != Z_STREAM_END) return std::nullopt;
    return packed;
}

std::optional<std::string> inflate(std::string_view packed, size_t limit, std::optional<Wrapper> only) {
    z_stream stream{};
    if (inflateInit2(&stream, windowBits(only)) != Z_OK) return std::nullopt;
    feed(stream, packed);

    std::string bytes;
    char chunk[16384];
    int state = Z_OK;
    // The limit is checked between chunks, so `bytes` can pass it by at most one chunk before the
    // loop ends.
    while (state == Z_OK && bytes.size() <= limit) {
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        // This is zlib's function, found through the type of `stream`; the one defined here takes
        // other arguments.
        state = inflate(&stream, Z_NO_FLUSH);
        bytes.append(chunk, sizeof chunk - stream.avail_out);
    }
    inflateEnd(&stream);
    // Input that breaks off never reaches `Z_STREAM_END`: zlib reports an error once it can't go
    // on, and the partial result is thrown away.
    if (state != Z_STREAM_END || bytes.size() > limit) return std::nullopt;
    return bytes;
}

}  // namespace base
