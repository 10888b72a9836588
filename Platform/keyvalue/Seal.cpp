/*
 * Encrypts and authenticates bytes with AES-256-GCM. A sealed text is a nonce of 12 bytes, the
 * hidden bytes and a tag of 16, so 100 bytes become 128. The context is covered by the tag but not
 * stored: `open` succeeds only with the key and context that `close` was given.
 */
#include "keyvalue/Seal.h"

#include <memory>

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

namespace keyvalue {

namespace {

constexpr size_t NonceSize = 12, TagSize = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* bytesOf(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

}  // namespace

Seal::Seal(std::string_view key) {
    // The hash brings a key of any length to the 32 bytes that the cipher takes.
    SHA256(bytesOf(key), key.size(), _key.data());
}

std::string Seal::close(std::string_view bytes, std::string_view context) const {
    std::string sealed(NonceSize + bytes.size() + TagSize, '\0');
    unsigned char* nonce = bytesOf(sealed);
    unsigned char* hidden = nonce + NonceSize;
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    // Each call needs a fresh nonce, since GCM must not use one twice with the same key. The
    // update without an output buffer feeds in the context, which has to come before the bytes.
    const bool done = cipher && RAND_bytes(nonce, NonceSize) == 1 &&
                      EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, _key.data(), nonce) == 1 &&
                      EVP_EncryptUpdate(cipher.get(), nullptr, &length, bytesOf(context), int(context.size())) == 1 &&
                      EVP_EncryptUpdate(cipher.get(), hidden, &length, bytesOf(bytes), int(bytes.size())) == 1 &&
                      EVP_EncryptFinal_ex(cipher.get(), hidden + bytes.size(), &length) == 1 &&
                      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, hidden + bytes.size()) == 1;
    // Empty can only mean failure, as even an empty text seals to 28 bytes.
    return done ? sealed : std::string();
}

std::optional<std::string> Seal::open(std::string_view sealed, std::string_view context) const {
    // Keeps the subtraction below from wrapping round.
    if (sealed.size() < NonceSize + TagSize) return std::nullopt;
    const std::string_view hidden = sealed.substr(NonceSize, sealed.size() - NonceSize - TagSize);
    std::string tag(sealed.substr(sealed.size() - TagSize));
    std::string bytes(hidden.size(), '\0');
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    // The last step compares the tag, so the tag must be set before it. Until then the decrypted
    // bytes are unproven, and they are handed out only when every step has succeeded.
    const bool done =
        cipher && EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, _key.data(), bytesOf(sealed)) == 1 &&
        EVP_DecryptUpdate(cipher.get(), nullptr, &length, bytesOf(context), int(context.size())) == 1 &&
        EVP_DecryptUpdate(cipher.get(), bytesOf(bytes), &length, bytesOf(hidden), int(hidden.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag.data()) == 1 &&
        EVP_DecryptFinal_ex(cipher.get(), bytesOf(bytes) + bytes.size(), &length) == 1;
    return done ? std::optional(std::move(bytes)) : std::nullopt;
}

}  // namespace keyvalue
