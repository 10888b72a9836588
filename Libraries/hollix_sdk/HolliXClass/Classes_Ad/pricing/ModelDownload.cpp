// How `StrategyConfigUtils` fetches, checks and unpacks the archive of new models. Its address reaches no log.

#include <cstdio>

#include "base/Log.h"
#include "base/Md5.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "local_storage/Zip.h"
#include "net/Downloader.h"

using engine::Files;

namespace ad {
namespace {

constexpr char Tag[] = "ad models";
constexpr char ArchiveName[] = "rc_config.zip", DownloadPrefix[] = "rc_config_";
constexpr char StagingFolder[] = ".unpacking/";
constexpr uint64_t MostUnpacked = 64u << 20;

bool move(const std::string& from, const std::string& to) {
    if (std::rename(from.c_str(), to.c_str()) == 0) return true;
    base::log::error(Tag, "%s can't take its place", HollixTool::getFileNameForPath(to).c_str());
    return false;
}

}  // namespace

std::string StrategyConfigUtils::getDownloadFolder() {
    return Files::get().getInsyncPath() + Folder;
}

bool StrategyConfigUtils::isDownLoadConfigExisting(Text md5) {
    const std::string archive = getDownloadFolder() + ArchiveName;
    return _verifyFile(archive, md5) && _unzipFile(archive);
}

void StrategyConfigUtils::startDownloadRCConfigFile(Text url, Text md5, std::function<void(bool)> done) {
    if (url.empty() || md5.empty()) {
        if (done) done(false);
        return;
    }
    _downloadCallback = std::move(done);
    _downloader = std::make_unique<net::Downloader>(
        net::DownloaderHints{.countOfMaxProcessingTasks = 6, .timeoutInSeconds = 60, .isAddressSecret = true});
    _downloader->onFileTaskSuccess = std::bind_front(&StrategyConfigUtils::_downloadSucceed, this);
    _downloader->onTaskError = std::bind_front(&StrategyConfigUtils::_downloadFailed, this);
    _downloadFiles(url, md5);
}

void StrategyConfigUtils::_downloadFiles(Text url, Text md5) {
    const Files& files = Files::get();
    const std::string folder = getDownloadFolder();
    files.makeFolder(folder);
    // Each download has a name of its own, so what a killed game has left would stay for ever.
    for (const std::string& name : files.listFolder(folder))
        if (name.starts_with(DownloadPrefix)) files.remove(folder + name);
    const std::string name = DownloadPrefix + std::to_string(HollixTool::getCurTimeSec()) + ".zip";
    _downloader->createDownloadFileTask(url, folder + name, md5);
}

void StrategyConfigUtils::_downloadSucceed(const net::DownloadTask& task) {
    const std::string archive = getDownloadFolder() + ArchiveName;
    const bool isGenuine = _verifyFile(task.storagePath, task.identifier);
    if (!isGenuine) base::log::error(Tag, "The archive has another digest than was announced");
    const bool isInPlace = isGenuine && move(task.storagePath, archive);
    if (!isInPlace) Files::get().remove(task.storagePath);
    finishDownload(isInPlace && _unzipFile(archive));
}

void StrategyConfigUtils::_downloadFailed(const net::DownloadTask& task, int error, int internalError, Text message) {
    base::log::warning(Tag, "The archive didn't come (%d, %d)", error, internalError);
    Files::get().remove(task.storagePath);
    finishDownload(false);
}

void StrategyConfigUtils::finishDownload(bool success) {
    if (const auto done = std::exchange(_downloadCallback, nullptr)) done(success);
}

bool StrategyConfigUtils::_verifyFile(Text path, Text md5) {
    return base::md5OfFile(path) == md5;
}

/// All entries are unpacked beside the files in use before the first takes its place. A kill among the renames leaves
/// whole files and the old version number, so the next launch finds the archive and does it again.
bool StrategyConfigUtils::_unzipFile(Text archivePath) {
    const Files& files = Files::get();
    const std::string folder = archivePath.substr(0, archivePath.rfind('/') + 1), staging = folder + StagingFolder;
    files.remove(staging);
    bool isWhole = unzip::file(archivePath, staging, {.limit = MostUnpacked, .isFlat = true}) == unzip::Outcome::Done;
    for (const std::string& name : files.listFolder(staging)) isWhole = isWhole && move(staging + name, folder + name);
    files.remove(staging);
    return isWhole && base::syncFolder(folder);
}

}  // namespace ad
