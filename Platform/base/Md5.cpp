/*
 * Computes MD5 digests through OpenSSL, for a text at once or for a file block by block, with one
 * small wrapper that owns the state and writes the digits.
 */
#include "base/Md5.h"

#include <fstream>
#include <memory>

#include <openssl/evp.h>

#include "base/Texts.h"

namespace base {

namespace {

class Digest {
public:
    Digest() { EVP_DigestInit_ex(_state.get(), EVP_md5(), nullptr); }

    void add(std::string_view bytes) { EVP_DigestUpdate(_state.get(), bytes.data(), bytes.size()); }

    std::string finish() {
        unsigned char bytes[16]{};
        EVP_DigestFinal_ex(_state.get(), bytes, nullptr);
        std::string text;
        // Two digits keep the leading zero: 10 becomes "0a".
        for (const unsigned byte : bytes) text += format("%02x", byte);
        return text;
    }

private:
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> _state{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

}  // namespace

std::string md5(std::string_view bytes) {
    Digest digest;
    digest.add(bytes);
    return digest.finish();
}

std::optional<std::string> md5OfFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    Digest digest;
    std::string block(64 << 10, '\0');
    while (file) {
        file.read(block.data(), std::streamsize(block.size()));
        // The last block is usually short, and `gcount` tells how much of it was read.
        digest.add({block.data(), size_t(file.gcount())});
    }
    // A file that didn't open has failed without reaching its end. An empty one does reach it and
    // gets the digest of no bytes.
    if (file.bad() || !file.eof()) return std::nullopt;
    return digest.finish();
}

}  // namespace base
