/*
 * Keeps bake files by key and builds their animations on first request. A load brings in the
 * index; getAnimateByName() then reads, parses and checks one record and keeps the outcome,
 * failures included. Baking adds finished models to an entry, and endBakeSaveToFile() writes the
 * entries that got some. In an asynchronous load only the reading runs on the queue, and the entry
 * is changed in the callback that follows.
 */
#include "bake/files/VornSpineBakeManage.h"

#include "bake/VornSpineBakeProto.pb.h"
#include "bake/files/Checks.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/values/EngineConfig.h"

using bake::BakeFile;

namespace {

constexpr std::string_view Queue = "bake";

VornSpineBakeManage* instance = nullptr;

/// Empty, with a log line, when there is no such file.
std::string findFile(const std::string& key, const std::string& directory) {
    const std::string name = directory + key + std::string(VornSpineBakeManage::Ending);
    std::string path = engine::Files::get().getFullPath(name);
    if (path.empty()) base::log::error("bake", "%s: there is no such file", name.c_str());
    return path;
}

BakeFile::Reading readingFor(bool tailRead) {
    if (!tailRead) return BakeFile::Reading::Whole;
    return EngineConfig::isCharacterVbCache() ? BakeFile::Reading::TailAndWhole : BakeFile::Reading::Tail;
}

}  // namespace

VornSpineBakeManage* VornSpineBakeManage::getInstance() {
    if (!instance) instance = new VornSpineBakeManage;
    return instance;
}

void VornSpineBakeManage::destoryInstance() {
    if (!instance) return;
    *instance->_isGone = true;
    // The flag is raised before the work is finished, so a load that hasn't started reading skips
    // it and a late callback doesn't touch the deleted manager.
    instance->_release();
    delete std::exchange(instance, nullptr);
}

// ---- Loading

bool VornSpineBakeManage::isLoaded(const std::string& key) const {
    const auto found = _files.find(key);
    // An entry alone isn't enough: releaseAimationFile() leaves one that holds only the index.
    return found != _files.end() && found->second.isLoaded;
}

void VornSpineBakeManage::loadAnimationFile(const std::string& key, const std::string& directory, bool tailRead) {
    if (isLoaded(key)) return;
    _directory = directory;
    const std::string path = findFile(key, directory);
    // A missing file is kept as an empty loaded entry, so it isn't searched for again and
    // hasFailed() reports it.
    keep(key, path.empty() ? BakeFile() : BakeFile::read(path, readingFor(tailRead)));
}

void VornSpineBakeManage::loadAnimationFileAsync(const std::string& key, const std::string& directory, bool tailRead) {
    if (isLoaded(key)) return;
    const std::string path = findFile(key, directory);
    if (path.empty()) return;
    const auto file = std::make_shared<BakeFile>();
    engine::Scheduler::get().runAsync(
        Queue,
        [file, path, reading = readingFor(tailRead), isGone = _isGone] {
            if (!*isGone) *file = BakeFile::read(path, reading);
        },
        [this, file, key, isGone = _isGone] {
            // Asked again because another load of this key may have ended meanwhile; the first one
            // stays.
            if (!*isGone && !isLoaded(key)) keep(key, std::move(*file));
        });
}

void VornSpineBakeManage::_release() {
    engine::Scheduler::get().finishWork(Queue);
}

void VornSpineBakeManage::keep(const std::string& key, BakeFile file) {
    if (!file.path.empty() && file.index.empty())
        base::log::error("bake", "%s: holds no animations", file.path.c_str());
    // Replaces the whole entry, so models built or baked under this key until now are dropped from
    // it.
    _files[key] = {.file = std::move(file), .isLoaded = true};
}

VornAnimationBakeModel* VornSpineBakeManage::getAnimateByName(const std::string& key, const std::string& name) {
    if (!isLoaded(key)) return nullptr;
    Entry& entry = _files[key];
    if (const auto built = entry.animations.find(name); built != entry.animations.end()) return built->second.get();
    if (!entry.file.index.contains(name)) return nullptr;
    // A failed build is stored as null, so the next call returns that without reading again.
    return (entry.animations[name] = build(entry.file, name)).get();
}

engine::RefPtr<VornAnimationBakeModel> VornSpineBakeManage::build(const BakeFile& file, const std::string& name) const {
    auto model = engine::make<VornAnimationBakeModel>("", name);
    // Stands for a record that couldn't be read as well, since either case skips the block below.
    std::string_view fault = "its record doesn't parse";
    const auto record = file.readRecord(file.index.at(name));
    if (VornBakeSpineIO::AnimationMessage message; record && message.ParseFromString(*record)) {
        VornBakeSpineIO::getInstance()->readAnimationBakeModel(message, *model, _directory);
        fault = bake::findFault(*model);
    }
    if (fault.empty()) return model;
    base::log::error("bake", "getAnimationByName: \"%s\" of %s: %s", name.c_str(), file.path.c_str(),
                     std::string(fault).c_str());
    return nullptr;
}

void VornSpineBakeManage::fetchAnimations(const std::string& key, std::vector<std::string>& names) const {
    const auto found = _files.find(key);
    if (found == _files.end()) return;
    for (const auto& [name, range] : found->second.file.index) names.push_back(name);
}

bool VornSpineBakeManage::hasFailed(const std::string& key, const std::string& name) const {
    if (!isLoaded(key)) return false;
    const Entry& entry = _files.at(key);
    const auto built = entry.animations.find(name);
    // A null model has failed. A name never asked for counts as failed only if the file gave no
    // index and nothing was baked.
    return built != entry.animations.end() ? !built->second : entry.file.index.empty() && !entry.isBaked;
}

void VornSpineBakeManage::releaseAimationFile(const std::string& key) {
    const auto found = _files.find(key);
    if (found == _files.end()) return;
    auto index = std::move(found->second.file.index);
    _files.erase(found);
    // A fresh entry with the index alone: fetchAnimations() still lists the names, while
    // isLoaded() is false and a load reads the file anew.
    _files[key].file.index = std::move(index);
}

// ---- Baking

void VornSpineBakeManage::setCurrentAnimationBakeModel(const std::string& name, VornAnimationBakeModel* model) {
    if (!model) return;
    if (!isLoaded(_currentBakeFile)) keep(_currentBakeFile, {});
    Entry& entry = _files[_currentBakeFile];
    // The first model for a name stays; only a missing or failed one is filled in.
    if (entry.animations[name]) return;
    entry.animations[name] = model;
    entry.isBaked = true;
}

bool VornSpineBakeManage::endBakeSaveToFile(const std::string& directory) {
    _directory = directory;
    bool saved = true;
    for (auto& [key, entry] : _files) {
        if (key.empty() || !entry.isBaked) continue;
        // Builds what the file already held, because writing replaces it and would otherwise keep
        // only the animations used so far.
        for (const auto& [name, range] : entry.file.index) getAnimateByName(key, name);
        saved &= VornBakeSpineIO::getInstance()->write(directory + "/" + key + std::string(Ending), entry.animations);
    }
    return saved;
}
