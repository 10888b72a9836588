#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace HXUtils {

struct HttpRequestConfig {
    struct IgnoringCase {
        bool operator()(const std::string& a, const std::string& b) const;
    };

    explicit HttpRequestConfig(std::string path) : url(std::move(path)) {}

    std::string url;
    std::string body;
    std::multimap<std::string, std::string, IgnoringCase> headers = {{"Accept-Encoding", "gzip, deflate"},
                                                                     {"Connection", "keep-alive"},
                                                                     {"Accept", "*/*"},
                                                                     {"User-Agent", "HollixSDK/1.0"}};
    int32_t retryCount = 3;
    int32_t retryDelaySeconds = 2;  ///< Doubles after each failure.
    int32_t timeoutSeconds = 15;
};

}  // namespace HXUtils

/// The hot update's requests. They block, verify certificates, follow no redirect, and break off at the closing.
namespace HXHotUpdate {

class AssetDownloadState;

struct HttpResult {
    int status = 0;  ///< 0 when no whole response came; then `error` tells why.
    std::string body;
    std::string error = "Unknown";
};

/// The service's answer is trusted, so only "https://" will do, and "http://" on this machine.
bool isTrustedHost(const std::string& host);

/// Posts until the status is 200, with a pause after each failure. Answers the last result.
HttpResult requestWithRetry(const std::string& host, const HXUtils::HttpRequestConfig& config);

/// A 206 is appended to the file and a 200 starts it anew; after a 416 it is fetched whole. What has come stays.
bool downloadFileUsingHttpLib(const std::string& address, const std::string& file, const std::string& range);

/// Fetches what the folder lacks of the entry's file, checks it, and sets the entry's stage.
bool downloadFile(AssetDownloadState& entry, const std::string& folder);

}  // namespace HXHotUpdate
