#pragma once

#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/gateway/GatewayClient.h"

/// The client of the gateways for user records, items, purchases and attribution.
class GameToolNet : public hollix::GatewayClient {
public:
    static GameToolNet* getInstance();

    /// See Codecs.h: it keeps nothing secret. What is packed ends at its first zero byte; what fails is empty.
    static std::string encrypt(const std::string& text);
    static std::string decrypt(const std::string& code);
    static std::string gzip(const std::string& text);
    static std::vector<unsigned char> zip(const std::string& text);
    /// 8 MiB at most.
    static std::string UnGzip(const std::string& packed);

    /// Of letters and digits.
    static std::string randomString(int length);
    /// Both ends count.
    static int randomInt(int min, int max);
    static int randomIntEx(int min, int max) { return randomInt(min, max); }

private:
    GameToolNet();
};

/// Unpacks a gzip stream in one go and answers zlib's code: 1 when the whole of it has fitted.
int gzDecompress(const char* source, int length, char* destination, int capacity);
