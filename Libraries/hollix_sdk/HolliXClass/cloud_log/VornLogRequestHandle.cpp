#include "hollix_sdk/HolliXClass/cloud_log/VornLogRequestHandle.h"

#include <rapidjson/writer.h>

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/analytics/WebPage.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventLogger.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventStorage.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornLogTokenHandle.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "keyvalue/Store.h"
#include "net/HttpClient.h"

namespace vornlog {

namespace {

constexpr char Tag[] = "event log", UploadsKey[] = "vorn_google_send_count";
constexpr int Accepted = 200, Malformed = 400, Unauthorized = 401;

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

void report(const char* name, const Texts& properties) {
    vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent(name, properties);
}

/// 0 when the cloud wasn't reached.
int statusOf(const net::HttpResponse& response) {
    if (response.status != Accepted || !hollix::isWebPage(response.body)) return response.status;
    base::log::warning(Tag, "A web page has answered in place of the cloud.");
    return 0;
}

void writeEntry(Writer& writer, const rapidjson::Value& document) {
    writer.StartObject();
    writer.Key("jsonPayload");
    document.Accept(writer);
    for (const char* key : {"timestamp", "insertId"}) {
        if (!document.IsObject() || !document.HasMember(key)) continue;
        writer.Key(key);
        document[key].Accept(writer);
    }
    writer.EndObject();
}

}  // namespace

void VornLogRequestHandle::initInSingleThread() {
    _projectId = HollixAppConfig::getInstance()->getLoggingProjectId();
    if (_projectId.empty()) base::log::error(Tag, "projectId不可以为空! 请检查app.txt");
    if (_projectId.find('#') != _projectId.npos) base::log::error(Tag, "projectId有误,注释和代码不可以写在同一行");
    _requestIdx = VornEventStorage::store().get<int32_t>(UploadsKey);
}

void VornLogRequestHandle::sendEvent(const VornEventQueue& queue) {
    if (_projectId.empty()) {
        VornEventLogger::getInstance()->saveEventsToFile();
        VornEventLogger::isFlushing = false;
        return;
    }
    _requestIdx = base::addClamped(_requestIdx, 1);
    VornEventStorage::store().set(UploadsKey, int64_t(_requestIdx));
    // The notice counts itself: when it is switched on, it joins the queue.
    report("VGL_SendToServer_Start",
           {{"size", std::to_string(queue.size() + 1)}, {"idx", std::to_string(_requestIdx)}});
    _send(queue.getNowEventList());
}

void VornLogRequestHandle::_send(EventList batch) {
    EventIds ids;
    for (const EventPtr& event : batch) ids.insert(event->id());

    net::HttpRequest request;
    request.url = HollixAppConfig::getInstance()->getHostAddress("cloud_log", "https://") + "/v2/entries:write";
    request.method = net::HttpRequest::Method::Post;
    request.headers = {"Authorization: Bearer " + VornLogTokenHandle::getToken(), "Content-Type: application/json"};
    request.callback = [ids = std::move(ids)](const net::HttpResponse& response) {
        _onRequestCompleted(&response, ids);
    };
    VornEventStorage::persist(batch, [batch, request = std::move(request), projectId = _projectId]() mutable {
        request.body = _makeEventListToSendData(batch, projectId);
        net::HttpClient::send(std::move(request));
    });
}

std::string VornLogRequestHandle::_makeEventListToSendData(const EventList& batch, const std::string& projectId) {
    const std::string resource =
        R"({"type":"generic_node","labels":{"project_id":)" + json::Value(projectId).toText() + "}}";
    rapidjson::StringBuffer text;
    Writer writer(text);
    writer.StartObject();
    writer.Key("resource");
    writer.RawValue(resource.data(), resource.size(), rapidjson::kObjectType);
    writer.Key("entries");
    writer.StartArray();
    for (const EventPtr& event : batch) writeEntry(writer, event->document());
    writer.EndArray();
    writer.Key("logName");
    writer.String(("projects/" + projectId + "/logs/events").c_str());
    writer.EndObject();
    return {text.GetString(), text.GetSize()};
}

void VornLogRequestHandle::_onRequestCompleted(const net::HttpResponse* response, const EventIds& ids) {
    const std::string upload = std::to_string(_requestIdx);
    if (response) {
        const int status = statusOf(*response);
        if (status == Unauthorized) VornLogTokenHandle::renew();
        VornEventLogger& logger = *VornEventLogger::getInstance();
        status == Accepted || status == Malformed ? logger.deleteEvents(ids) : logger.saveEventsToFile();
        report(status == Accepted ? "VGL_SendToServer_Succeed" : "VGL_SendToServer_Failed",
               {{"idx", upload}, {"code", std::to_string(status)}, {"size", std::to_string(ids.size())}});
    } else {
        report("VGL_SendToServer_NoResponse", {{"idx", upload}});
    }
    VornEventLogger::isFlushing = false;
}

}  // namespace vornlog
