/*
 * Gives the statistics one shared client for the gateways and the text helpers that go with it.
 * The table below ties every action to a gateway name and an address, and some rows add a check or
 * a way to unpack; the constructor hands it to the base class. The helpers are static and need no
 * instance: they pack, unpack, scramble and draw random characters.
 */
#include "hollix_sdk/HolliXClass/statistics/tools/GameToolNet.h"

#include <cstdio>

#define ZLIB_CONST
#include <zlib.h>

#include "base/Packing.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/tools/Codecs.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using hollix::statistics::isAccepted;

namespace {

// 8 × 1,048,576 = 8,388,608 bytes. UnGzip passes it on as the limit, so that a small packed body
// can't unfold without bound.
constexpr size_t LongestAnswer = 8u << 20;
constexpr std::string_view Alphabet = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

// The detour through c_str ends the text at its first zero byte, so "ab", a zero and "cd" come out
// as "ab". A body that can't be unpacked gives an empty text.
std::string unpack(const std::string& body) {
    return GameToolNet::UnGzip(body).c_str();
}

constexpr hollix::GatewayAction Actions[] = {
    {NET_ACT_STATISTICS, "statistics", "/statistics/www/wwwroot/gateway.php?act=109&data=", isAccepted, unpack},
    {NET_ACT_CONVERSION, "ad_tracking", "/adtrack/www/wwwroot/gateway.php?act=114"},
    {NET_ACT_CONVERSION_IGNORED, "ad_tracking", "/adtrack/www/wwwroot/gateway.php?act=112"},
    {NET_ACT_ATTRIBUTION_LOG, "retention", "/remain/www/wwwroot/gateway.php?act=307"},
    {NET_ACT_USER_RECORD, "statistics", "/statistics/www/wwwroot/gateway.php?act=113&data=", isAccepted, unpack},
    {NET_ACT_ITEM_CHANGES, "statistics", "/statistics/www/wwwroot/gateway.php?act=111&data=", nullptr, unpack},
    {NET_ACT_PURCHASES, "statistics", "/statistics/www/wwwroot/gateway.php?act=114&data=", nullptr, unpack},
    {NET_ACT_NETWORK_PROBE, "statistics", "/statistics/www/wwwroot/gateway.php?act=115&data=", nullptr, unpack},
};

}  // namespace

GameToolNet* GameToolNet::getInstance() {
    static auto* net = new GameToolNet;
    return net;
}

GameToolNet::GameToolNet() : GatewayClient(Actions, Progress::Silent) {}

std::string GameToolNet::encrypt(const std::string& text) {
    return hollix::scramble(text.c_str(), Alphabet);
}

std::string GameToolNet::decrypt(const std::string& code) {
    return hollix::unscramble(code);
}

std::string GameToolNet::gzip(const std::string& text) {
    const auto packed = base::deflate(text.c_str(), base::Wrapper::Gzip);
    // An empty result is a clear sign of failure, since even an empty text packs to a gzip header
    // and trailer.
    if (!packed) std::puts("no enough memory!");
    return packed.value_or("");
}

std::vector<unsigned char> GameToolNet::zip(const std::string& text) {
    const std::string packed = gzip(text);
    return {packed.begin(), packed.end()};
}

std::string GameToolNet::UnGzip(const std::string& packed) {
    return base::inflate(packed, LongestAnswer).value_or("");
}

std::string GameToolNet::randomString(int length) {
    std::string text;
    // 26 + 26 + 10 characters have the indices 0 to 61, and randomInt includes both ends. The 61
    // must follow the length of Alphabet. A length of 0 or less gives an empty text.
    for (int i = 0; i < length; ++i) text += Alphabet[size_t(randomInt(0, 61))];
    return text;
}

int GameToolNet::randomInt(int min, int max) {
    return HollixTool::randomInt(min, max);
}

int gzDecompress(const char* source, int length, char* destination, int capacity) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<const Bytef*>(source);
    // A negative length would turn into a huge unsigned one, so it counts as 0; the same goes for
    // the capacity below.
    stream.avail_in = uInt(std::max(length, 0));
    stream.next_out = reinterpret_cast<Bytef*>(destination);
    stream.avail_out = uInt(std::max(capacity, 0));
    // The added 16 makes zlib expect a gzip header and trailer instead of its own.
    if (const int code = inflateInit2(&stream, 16 + MAX_WBITS); code != Z_OK) return code;
    const int code = inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    return code;
}
