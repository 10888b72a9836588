// Asks the service what to do, and turns its answer into the run's progress.

#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/Transfer.h"

namespace HXHotUpdate {

const std::map<HotUpdateTiming, std::string> kHotUpdateTimingMap = {{HotUpdateTiming::Normal, "Normal"},
                                                                    {HotUpdateTiming::OnStart, "OnStart"}};

namespace {

constexpr size_t LongestQuote = 1024;

int32_t toInt32(const json::Value& number) {
    return int32_t(number.asInt64());
}

AssetCommitState& addEntry(PatchUpdateInfo& patch, const json::Value& object, AssetOperations operation) {
    AssetCommitState& entry = *patch.add_commitlist();
    // It is put right behind a folder's name: without the "/" it would name another folder.
    const std::string& path = object["config_path"].asText();
    entry.set_assetrelativepath(path.empty() || path.starts_with('/') ? path : "/" + path);
    entry.set_operation(operation);
    return entry;
}

void addAsset(PatchUpdateInfo& patch, const json::Value& object, AssetOperations operation) {
    AssetCommitState& entry = addEntry(patch, object, operation);
    entry.set_assetid(object["file_assetId"].asText());
    entry.set_md5(object["md5"].asText());
}

void removeAsset(PatchUpdateInfo& patch, const json::Value& object) {
    addEntry(patch, object, Remove);
}

void addDownloadInfo(PatchUpdateInfo& patch, const json::Value& object, bool isZip) {
    AssetDownloadState& entry = *patch.add_downloadlist();
    entry.set_md5(object["md5"].asText());
    entry.set_downloadurl(object["url"].asText());
    entry.set_iszip(isZip);
    entry.set_expiretime(uint64_t(toInt32(object["expiretime"])));
    entry.set_fileid(object["file_id"].asText());
}

void _processKeyValueUpdate(DownloadState& progress, const json::Value& object) {
    KVInfo& set = *progress.add_kvinfos();
    set.set_id(object["id"].asText());
    for (const json::Value& given : object["key_value"].asList()) {
        LocalKeyValuePairs& pair = *set.add_pairs();
        pair.set_key(given["key"].asText());
        pair.set_value(given["value"].asText());
        pair.set_type(given["type"].asText());
    }
}

}  // namespace

void HotUpdateController::_fetchHotUpdateInstructions(HotUpdateTiming timing) {
    HXUtils::HttpRequestConfig config("/hot-update/" + kHotUpdateTimingMap.at(timing));
    config.body = _progress->requestbody();
    _progress->set_stage(FetchingList);
    const HttpResult result = requestWithRetry(_host, config);
    if (result.status == 0) return _setErrorState(result.error);
    if (result.status != 200)
        return _setErrorState("请求失败: " + std::to_string(result.status) +
                              " body: " + result.body.substr(0, LongestQuote));
    _processInstructions(result.body);
    if (_progress->stage() != Error) _progress->set_stage(FetchListComplete);
}

void HotUpdateController::_processInstructions(const std::string& text) {
    std::string error;
    const json::Value reply = json::parse(text, &error);
    if (!error.empty()) return _setErrorState(error.substr(0, LongestQuote));
    for (const json::Value& patch : reply["patch"].asList()) _processPatch(patch);
    for (const json::Value& set : reply["key_value"].asList()) _processKeyValueUpdate(*_progress, set);
    if (const json::Value& prompt = reply["ask_upgrade_config"]; !prompt.asObject().empty()) {
        _notifyObserversOnAskUpgradeTrigger(
            {prompt["is_force"].asBool(), prompt["url"].asText(), prompt["title"].asText(), prompt["msg"].asText()});
    }
}

void HotUpdateController::_processPatch(const json::Value& object) {
    PatchUpdateInfo& patch = *_progress->add_patches();
    const int32_t version = toInt32(object["to_version"]);
    patch.set_fromversion(uint64_t(toInt32(object["from_version"])));
    patch.set_toversion(uint64_t(version));
    patch.set_patchname(object["patch_name"].asText());
    patch.set_patchfoldername(versionFolder(_root, patch.patchname(), version));
    if (patch.patchname().empty()) return _setErrorState("补丁名为空");

    for (const json::Value& entry : object["add"].asList()) addAsset(patch, entry, Add);
    for (const json::Value& entry : object["delete"].asList()) removeAsset(patch, entry);
    for (const json::Value& entry : object["file_download_list"].asList()) addDownloadInfo(patch, entry, false);
    for (const json::Value& entry : object["zip_download_list"].asList()) addDownloadInfo(patch, entry, true);
}

}  // namespace HXHotUpdate
