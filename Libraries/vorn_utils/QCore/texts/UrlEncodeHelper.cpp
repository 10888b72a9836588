#include "vorn_utils/QCore/texts/UrlEncodeHelper.h"

#include <cstdint>

namespace {

bool isLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}
bool isPlain(char c) {
    return isLetter(c) || (c >= '0' && c <= '9') || std::string_view("-_.~").find(c) != std::string_view::npos;
}

int fromHex(char c) {
    return isLetter(c) ? (c | 0x20) - 'a' + 10 : c - '0';
}

}  // namespace

char ToHex(unsigned char value) {
    return char(value < 10 ? '0' + value : 'A' + value - 10);
}

std::string UrlEncodeHelper::url_encode(std::string_view text) {
    std::string encoded;
    for (const char c : text) {
        if (isPlain(c)) {
            encoded += c;
        } else if (c == ' ') {
            encoded += '+';
        } else {
            const auto byte = uint8_t(c);
            encoded += {'%', ToHex(byte >> 4), ToHex(byte & 15)};
        }
    }
    return encoded;
}

std::string UrlEncodeHelper::url_decode(std::string_view text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size()) {
            decoded += char(fromHex(text[i + 1]) * 16 + fromHex(text[i + 2]));
            i += 2;
        } else {
            decoded += text[i] == '+' ? ' ' : text[i];
        }
    }
    return decoded;
}
