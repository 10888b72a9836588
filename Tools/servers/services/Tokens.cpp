// The maker's service for the cloud log's token. It refuses a request whose "validation" is wrong.
//   token_lifetime=3600    seconds; a token is to be renewed after five sixths of them

#include "servers/services/Tokens.h"

#include <random>

#include <openssl/pem.h>
#include <openssl/rsa.h>

#include "base/Md5.h"
#include "base/Packing.h"
#include "servers/Servers.h"
#include "servers/services/CloudLog.h"

namespace servers {

namespace {

constexpr size_t KeyBits = 1024, BlockSize = KeyBits / 8, TextPerBlock = BlockSize - RSA_PKCS1_PADDING_SIZE;
constexpr size_t LineLength = 76;

std::string describe(const Request& request) {
    return "token for " + json::parse(request.body)["user_id"].asText();
}

void install(Servers& servers) {
    const Tokens& tokens = servers.state<Tokens>();
    servers.setAppValue("VornGoolgLog", "token_url", servers.address(Tokens::Path));
    servers.setAppValue("VornGoolgLog", "key_file", Tokens::KeyFile);
    servers.setAppValue("VornGoolgLog", "digest_chars", tokens.digestChars());
    servers.changeContent(Tokens::KeyFile, [&](const std::string&) { return tokens.privateKey(); });
    servers.route(Tokens::Path, std::bind_front(&Tokens::answer, &tokens), describe);
}

const Service service("tokens", install);

}  // namespace

Tokens::Tokens(Servers& servers) : _servers(servers), _key(EVP_RSA_gen(KeyBits), EVP_PKEY_free) {
    std::random_device chance;
    for (int i = 0; i < 3; ++i) _digestChars += char('A' + chance() % 26);
}

Reply Tokens::answer(const Request& request) const {
    const json::Value asked = json::parse(request.body);
    const std::string digest = base::md5(_digestChars[0] + asked["user_id"].asText() + _digestChars[1] +
                                         asked["timestamp"].asText() + _digestChars[2]);
    if (asked["validation"].asText() != digest) return {.status = 403};

    const double lifetime = _servers.settings().number("token_lifetime", 3600);
    const json::Value token = json::Object{{"access_token", _servers.state<CloudLog>().newToken()},
                                           {"timestamp_get", request.time},
                                           {"timestamp_expire", request.time + lifetime * 5 / 6},
                                           {"expires_in", lifetime}};
    return {.body = seal(token.toText()), .type = "text/plain"};
}

std::string Tokens::seal(std::string_view text) const {
    const std::shared_ptr<EVP_PKEY_CTX> context(EVP_PKEY_CTX_new(_key.get(), nullptr), EVP_PKEY_CTX_free);
    EVP_PKEY_encrypt_init(context.get());
    std::string sealed;
    for (size_t start = 0; start < text.size(); start += TextPerBlock) {
        const std::string_view part = text.substr(start, TextPerBlock);
        uint8_t block[BlockSize]{};
        size_t size = sizeof block;
        EVP_PKEY_encrypt(context.get(), block, &size, reinterpret_cast<const uint8_t*>(part.data()), part.size());
        sealed.append(block, block + size);
    }
    const std::string letters = base::toBase64(sealed);
    std::string lines;
    for (size_t start = 0; start < letters.size(); start += LineLength)
        lines += letters.substr(start, LineLength) + "\n";
    return lines;
}

std::string Tokens::privateKey() const {
    const std::shared_ptr<BIO> memory(BIO_new(BIO_s_mem()), BIO_free);
    PEM_write_bio_PrivateKey(memory.get(), _key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory.get(), &text);
    return {text, size_t(size)};
}

}  // namespace servers
