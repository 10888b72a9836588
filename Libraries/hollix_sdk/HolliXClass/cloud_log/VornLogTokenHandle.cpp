#include "hollix_sdk/HolliXClass/cloud_log/VornLogTokenHandle.h"

#include "base/Log.h"
#include "base/Md5.h"
#include "base/Packing.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/cloud_log/Rsa.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventLogger.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "net/HttpClient.h"

namespace vornlog {

namespace {

constexpr char TokenTag[] = "event log", Section[] = "VornGoolgLog";

/// Whole seconds, of which four can be added.
int64_t secondsOf(const json::Value& number) {
    return std::clamp(number.asInt64(), INT64_MIN / 4, INT64_MAX / 4);
}

}  // namespace

void VornLogTokenHandle::initInSingleThread() {
    const HollixAppConfig& config = *HollixAppConfig::getInstance();
    _userId = HollixUserData::getRandomUUID();
    _url = config.getLoggingTokenUrl();
    _privateKey = engine::Files::get().readText(config.getConfigStringValue(Section, "key_file"));
    _digestChars = config.getConfigStringValue(Section, "digest_chars");

    if (_url.empty()) return base::log::error(TokenTag, "url不可以为空! 请检查app.txt");
    if (_url.find('#') != _url.npos) base::log::error(TokenTag, "url有误,注释和代码不可以写在同一行");
    if (_privateKey.empty() || _digestChars.size() != 3) {
        _url.clear();
        return base::log::error(TokenTag, "No token is asked for without a key_file and three digest_chars.");
    }
    engine::Scheduler::get().runOnMainThread(updateToken);
}

void VornLogTokenHandle::updateToken() {
    const int64_t now = HollixTool::getCurTimeSec();
    if (_expiration < now) _token.clear();
    if (_expiration < now || _prepareTime <= now) _sendRequest();
}

std::string VornLogTokenHandle::getToken() {
    updateToken();
    return _token;
}

void VornLogTokenHandle::renew() {
    _prepareTime = 0;
    updateToken();
}

// ---- The request

void VornLogTokenHandle::_sendRequest() {
    if (_isRequesting || _url.empty() || !HollixPlatform::isNetworkAvailable()) return;
    _isRequesting = true;
    net::HttpClient::send({.url = _url,
                           .method = net::HttpRequest::Method::Post,
                           .headers = {"Content-Type: text/plain"},
                           .body = _makePostData(),
                           .callback = _onRequestComleted,
                           .tag = "vornlogtoken"});
}

std::string VornLogTokenHandle::_makePostData() {
    const std::string now = std::to_string(HollixTool::getCurTimeSec());
    return json::Value(json::Object{{"timestamp", now}, {"user_id", _userId}, {"validation", _makeDataMD5(now)}})
        .toText();
}

std::string VornLogTokenHandle::_makeDataMD5(Text timestamp) {
    return base::md5(_digestChars[0] + _userId + _digestChars[1] + timestamp + _digestChars[2]);
}

// ---- The answer

void VornLogTokenHandle::_onRequestComleted(const net::HttpResponse& response) {
    if (response.status == 200) takeToken(response.body);
    _isRequesting = false;
}

void VornLogTokenHandle::takeToken(Text sealed) {
    const json::Value answer = json::parse(_decryptData(sealed));
    const json::Value &token = answer["access_token"], &due = answer["timestamp_expire"],
                      &issued = answer["timestamp_get"], &lifetime = answer["expires_in"];
    if (token.asText().empty() || !due.isNumber() || !issued.isNumber() || !lifetime.isNumber())
        return base::log::warning(TokenTag, "The token service's answer can't be read.");

    const bool wasWaitedFor = std::exchange(_token, token.asText()).empty();
    const int64_t now = HollixTool::getCurTimeSec();
    // What seems to be over already comes to a clock that runs ahead, and counts from now.
    const int64_t start = secondsOf(issued) + secondsOf(lifetime) < now ? now : secondsOf(issued);
    _prepareTime = start + secondsOf(due) - secondsOf(issued);
    _expiration = start + secondsOf(lifetime);
    if (wasWaitedFor && _expiration >= now) VornEventLogger::getInstance()->forcedFlush();
}

std::string VornLogTokenHandle::_decryptData(std::string base64) {
    std::erase_if(base64, [](char c) { return c == '\r' || c == '\n'; });
    return _rsaDecrypt(base::fromBase64(base64).value_or(""), _privateKey);
}

}  // namespace vornlog
