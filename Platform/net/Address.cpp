/*
 * Encodes raw addresses, checks their beginning and shortens them for the log, all by plain
 * searches in the text rather than a full parse.
 */
#include "net/Address.h"

#include <cctype>
#include <cstring>

#include <strings.h>

#include "base/Texts.h"

namespace net {

namespace {

/// Where the host begins; 0 without one of our two schemes.
size_t hostBegin(std::string_view address) {
    for (const std::string_view scheme : {"http://", "https://"}) {
        // The size comes first, because a `string_view` needn't end in a zero and the comparison
        // could run past it.
        if (address.size() >= scheme.size() && strncasecmp(address.data(), scheme.data(), scheme.size()) == 0)
            return scheme.size();
    }
    return 0;
}

std::string encode(std::string_view text, bool (*stays)(unsigned char byte)) {
    std::string encoded;
    for (const unsigned char byte : text) {
        if (byte > ' ' && byte < 127 && stays(byte))
            encoded += char(byte);
        else
            encoded += base::format("%%%02X", byte);
    }
    return encoded;
}

}  // namespace

// A "%" stays, so what is already encoded isn't encoded twice.
std::string encodeAddress(std::string_view address) {
    return encode(address, [](unsigned char) { return true; });
}

std::string encodeValue(std::string_view value) {
    // `strchr` would also find the closing zero, but `encode` has ruled that byte out before it
    // asks.
    return encode(value, [](unsigned char byte) { return std::isalnum(byte) || std::strchr("-._~", byte); });
}

bool isWebAddress(std::string_view address) {
    const size_t begin = hostBegin(address);
    return begin > 0 && begin < address.size() && address.find_first_of("/?#:", begin) != begin;
}

std::string addressForLog(std::string_view address) {
    const size_t begin = hostBegin(address);
    if (begin == 0) return "(no address)";
    std::string text = encodeAddress(address.substr(0, address.find_first_of("?#")));
    const size_t user = text.rfind('@', text.find('/', begin));
    if (user != text.npos) text.erase(begin, user + 1 - begin);
    return text;
}

}  // namespace net
