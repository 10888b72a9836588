#pragma once

#include <cstdint>
#include <string>

namespace net {
struct HttpResponse;
}

namespace vornlog {

/// Keeps the short-lived token that the cloud asks for, in memory only. The maker's service sends it sealed. A request
/// that fails is repeated by the next check, and not before. Main thread only.
class VornLogTokenHandle {
    using Text = const std::string&;

public:
    /// From any thread. The first check is posted.
    static void initInSingleThread();

    /// Forgets a token that has expired, and asks for a new one when that is due.
    static void updateToken();
    /// After that check; "" while there is none.
    static std::string getToken();
    /// The cloud has refused it. It stays until the new one is there.
    static void renew();

private:
    static void _sendRequest();
    static std::string _makePostData();
    static std::string _makeDataMD5(Text timestamp);
    static void _onRequestComleted(const net::HttpResponse& response);
    static void takeToken(Text sealed);
    /// "" when it can't be opened.
    static std::string _decryptData(std::string base64);

    static inline std::string _url, _userId, _privateKey, _digestChars;
    static inline std::string _token;
    static inline int64_t _expiration = 0, _prepareTime = 0;  ///< When it is forgotten; when it is renewed.
    static inline bool _isRequesting = false;
};

}  // namespace vornlog
