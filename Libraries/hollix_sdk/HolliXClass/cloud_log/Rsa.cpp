/*
 * Decrypts a text that was sealed block by block with an RSA key, using OpenSSL. The key is read
 * from PEM, one context is set up for it, and the opened blocks are joined in order.
 */
#include "hollix_sdk/HolliXClass/cloud_log/Rsa.h"

#include <cstdint>
#include <memory>
#include <vector>

#include <openssl/pem.h>
#include <openssl/rsa.h>

namespace vornlog {

namespace {

// Ties an OpenSSL object to its free function, so that each early return releases it. A null
// object is not freed.
template <class T, class Free>
auto own(T* object, Free free) {
    return std::unique_ptr<T, Free>(object, free);
}

}  // namespace

std::string _rsaDecrypt(std::string_view sealed, std::string_view privateKeyPem) {
    if (sealed.empty()) return "";
    char noPassword[] = "";  // Without one, a locked key would have the terminal asked.
    // The BIO reads the caller's memory in place, so privateKeyPem must stay alive while the key
    // is read.
    const auto pem = own(BIO_new_mem_buf(privateKeyPem.data(), int(privateKeyPem.size())), BIO_free);
    const auto key = own(PEM_read_bio_PrivateKey(pem.get(), nullptr, nullptr, noPassword), EVP_PKEY_free);
    if (!key) return "";
    const auto context = own(EVP_PKEY_CTX_new(key.get(), nullptr), EVP_PKEY_CTX_free);
    // OpenSSL reports failure as 0 or a negative number, hence the test for <= 0.
    if (EVP_PKEY_decrypt_init(context.get()) <= 0 ||
        EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0)
        return "";

    const auto blockSize = size_t(EVP_PKEY_get_size(key.get()));
    std::vector<uint8_t> plain(blockSize);
    std::string text;
    // With a 2048-bit key blockSize is 256, so 512 sealed bytes are opened from 0 and from 256.
    for (size_t start = 0; start < sealed.size(); start += blockSize) {
        const std::string_view block = sealed.substr(start, blockSize);
        const auto* bytes = reinterpret_cast<const uint8_t*>(block.data());
        // Goes in as the room in plain and comes back as the length of the opened text, so it is
        // set anew for each block.
        size_t size = blockSize;
        if (EVP_PKEY_decrypt(context.get(), plain.data(), &size, bytes, block.size()) <= 0) return "";
        text.append(plain.begin(), plain.begin() + ptrdiff_t(size));
    }
    return text;
}

}  // namespace vornlog
