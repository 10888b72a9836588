#include "hollix_sdk/HolliXClass/hot_update/Transfer.h"

#include <fstream>

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/tools/BlockingHttp.h"
#include "net/Address.h"

bool HXUtils::HttpRequestConfig::IgnoringCase::operator()(const std::string& a, const std::string& b) const {
    return strcasecmp(a.c_str(), b.c_str()) < 0;
}

namespace HXHotUpdate {

namespace {

constexpr size_t LargestAnswer = 8 << 20, LargestDownload = 128 << 20;
constexpr int DownloadTimeout = 15;

size_t sizeOf(const std::string& file) {
    std::error_code problem;
    const size_t size = std::filesystem::file_size(file, problem);
    return problem ? 0 : size;
}

HttpResult send(const std::string& host, httplib::Request request, int timeout, const hollix::Receiver& receive) try {
    closing::SocketWatch socket;
    const httplib::Result result =
        hollix::sendBlocking(host, std::move(request), {.connect = timeout, .read = timeout}, socket, receive);
    if (!result || closing::hasBegun()) return {.error = httplib::to_string(result.error())};
    return {.status = result->status, .error = ""};
} catch (const std::exception&) {
    return {.error = "Bad address"};
}

HttpResult post(const std::string& host, const HXUtils::HttpRequestConfig& config) {
    httplib::Request request;
    request.method = "POST";
    request.path = config.url;
    request.headers.insert(config.headers.begin(), config.headers.end());
    request.set_header("Content-Type", "application/json");
    request.body = config.body;

    std::string body;
    HttpResult result = send(host, request, config.timeoutSeconds,
                             [&](std::string_view piece) { return body.append(piece).size() <= LargestAnswer; });
    if (body.size() > LargestAnswer) return {.error = "The answer is too long"};
    result.body = std::move(body);
    return result;
}

/// Answers the status; 0 when the body didn't reach the file whole.
int get(const std::string& host, const std::string& path, const std::string& file, const std::string& range) {
    httplib::Request request;
    request.method = "GET";
    request.path = path;
    request.set_header("Accept-Encoding", "gzip, deflate");
    if (!range.empty()) request.set_header("Range", range);

    std::ofstream out;
    size_t size = 0;
    int refusal = 0;
    request.response_handler = [&](const httplib::Response& response) {
        if (closing::hasBegun()) return false;
        // A part of packed bytes can neither be unpacked nor join what has been: the file is to come whole.
        const bool isUseless = response.status == 206 && response.has_header("Content-Encoding");
        if (isUseless || (response.status != 200 && response.status != 206)) {
            refusal = isUseless ? 416 : response.status;
            return false;
        }
        out.open(file, std::ios::binary | (response.status == 200 ? std::ios::trunc : std::ios::app));
        if (!out) base::log::error(Tag, "Failed to open the file: %s", file.c_str());
        size = sizeOf(file);
        return out.good();
    };
    const HttpResult result = send(host, request, DownloadTimeout, [&](std::string_view piece) {
        return (size += piece.size()) <= LargestDownload && out.write(piece.data(), std::streamsize(piece.size()));
    });
    if (!out.is_open()) return refusal;
    out.close();
    if (!out) base::log::error(Tag, "Could not write %s", file.c_str());
    if (size > LargestDownload) {
        base::log::error(Tag, "The download is too large: %s", file.c_str());
        removeAll(file);
    }
    return out ? result.status : 0;
}

bool fetch(const AssetDownloadState& entry, const std::string& file) {
    if (_checkMD5(file, entry.md5())) return true;
    const std::string range = isFile(file) ? "bytes=" + std::to_string(sizeOf(file)) + "-" : "";
    if (!downloadFileUsingHttpLib(entry.downloadurl(), file, range)) return false;
    if (_checkMD5(file, entry.md5())) return true;
    base::log::error(Tag, "Other bytes than the MD5 says: %s", net::addressForLog(entry.downloadurl()).c_str());
    std::remove(file.c_str());
    return false;
}

}  // namespace

bool isTrustedHost(const std::string& host) {
    const size_t beforeDigits = host.find_last_not_of("0123456789");
    const bool hasPort = beforeDigits != host.npos && host[beforeDigits] == ':';
    const std::string name = host.substr(0, hasPort ? beforeDigits : host.npos);
    if (name == "http://127.0.0.1" || name == "http://localhost" || name == "http://[::1]") return true;
    // The client takes whatever else follows as part of a name, and speaks plain HTTP to that.
    const std::string_view secure = "https://";
    return name.starts_with(secure) && name != secure && !host.ends_with(':') &&
           name.find_first_of(":/?#", secure.size()) == name.npos;
}

HttpResult requestWithRetry(const std::string& host, const HXUtils::HttpRequestConfig& config) {
    HttpResult result;
    double pause = config.retryDelaySeconds;
    for (int attempt = 0; attempt < config.retryCount; ++attempt, pause *= 2) {
        result = post(host, config);
        if (result.status == 200 || !closing::pause(pause)) break;
    }
    return result;
}

bool downloadFileUsingHttpLib(const std::string& address, const std::string& file, const std::string& range) {
    const std::string encoded = net::encodeAddress(address);
    const size_t slash = net::isWebAddress(encoded) ? encoded.find('/', encoded.find("://") + 3) : encoded.npos;
    if (slash == encoded.npos) {
        base::log::error(Tag, "Not an address to download from: %s", net::addressForLog(encoded).c_str());
        return false;
    }
    const std::string host = encoded.substr(0, slash), path = encoded.substr(slash);
    int status = get(host, path, file, range);
    if (status == 416 && !range.empty() && removeAll(file)) status = get(host, path, file, "");
    if (status == 200 || status == 206) return true;
    if (!closing::hasBegun())
        base::log::error(Tag, "HTTP error: %s", status ? std::to_string(status).c_str() : "unknown");
    return false;
}

bool downloadFile(AssetDownloadState& entry, const std::string& folder) {
    entry.set_downloadstage(ASSET_DOWNLOADING);
    const std::string file = folder + "/" + entry.fileid();
    const bool isWhole = staysInside(entry.fileid()) && fetch(entry, file);
    entry.set_downloadstage(isWhole ? ASSET_DOWNLOADED : ASSET_DOWNLOAD_ERROR);
    if (isWhole) entry.set_downloadedsize(sizeOf(file));
    return isWhole;
}

}  // namespace HXHotUpdate
