#include "drovik/reader/VORNReader.h"

#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/DrovikProtobufCache.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "text/LocalizationMgr.h"
#include "text/batching/TexBatchService.h"

namespace drovik {
namespace {

constexpr const char *Extension = ".drovik", *BatchExtension = ".batchdrovik";

engine::Size windowSize() {
    return engine::Director::get().getWinSize();
}

/// Only the roots of scenes have a user object after a load.
void cleanUpNodeGraph(engine::Node& node) {
    node.setUserObject(nullptr);
    for (const auto& child : node.getChildren()) cleanUpNodeGraph(*child);
}

}  // namespace

VORNReader::VORNReader(NodeLoaderLibrary* library, VORNMemberVariableAssigner* assigner, VORNSelectorResolver* resolver,
                       NodeLoaderListener* listener)
    : _library(library), _assigner(assigner), _resolver(resolver), _listener(listener) {
    startAfresh();
}

VORNReader::VORNReader(VORNReader* parent)
    : VORNReader(parent->_library.get(), parent->_assigner, parent->_resolver, parent->_listener) {
    _openFiles = parent->_openFiles;
    _frames = parent->_frames;
    _frames.sheets.clear();
    _frames.areaId.clear();
    _animationManager->setVORNRootPath(_frames.rootPath);
}

VORNReader::~VORNReader() = default;

bool VORNReader::init() {
    _animationManager = engine::make<VORNAnimationManager>();
    _animationManager->setRootContainerSize(windowSize());
    return true;
}

/// Managers belong to one scene, so each load gets its own.
void VORNReader::startAfresh() {
    const engine::RefPtr<VORNAnimationManager> old = _animationManager;
    init();
    _scriptManager.reset();
    _animationManagers = std::make_shared<AnimationManagers>();
    _scriptManagers = std::make_shared<ScriptManagers>();
    _openFiles.clear();
    _hasLoaded = false;
    if (!old) return;
    _animationManager->setVORNFileName(old->getVORNFileName());
    _animationManager->setVORNRootPath(_frames.rootPath);
    _animationManager->setReaderPlist(_frames.sheets, _mergedSheets);
    _animationManager->setAreaId(old->getAreaId());
}

void VORNReader::takeScene(const DrovikInfo::VornFile* scene) {
    _scene = scene;
    _texts = {};
    if (scene) _texts = {scene->stringcache().data(), size_t(scene->stringcache_size())};
}

engine::Node* VORNReader::readNodeGraphFromFile(const std::string& path, engine::Ref* owner) {
    return readNodeGraphFromFile(path, owner, windowSize());
}

engine::Node* VORNReader::readNodeGraphFromFile(const std::string& path, engine::Ref* owner,
                                                const engine::Size& parentSize) {
    if (path.empty()) return nullptr;
    if (_hasLoaded) startAfresh();
    const std::string file = path.find('.') == path.npos ? path + Extension : path;
    if (file.ends_with(BatchExtension)) _isBatch = true;
    _animationManager->setVORNFileName(file);
    _openFiles = {engine::Files::get().getFullPath(file)};
    return readNodeGraphFromData(DrovikProtobufCache::getInstance()->addDrovikInfo(file), owner, parentSize);
}

engine::Node* VORNReader::readNodeGraphFromData(const DrovikInfo::VornFile* scene, engine::Ref* owner,
                                                const engine::Size& parentSize) {
    if (_hasLoaded) startAfresh();
    takeScene(scene);
    _owner = owner;
    _animationManager->setRootContainerSize(parentSize);
    _animationManager->setOwner(owner);

    const engine::RefPtr<VORNReader> alive(this);
    engine::Node* root =
        readFileWithCleanUp(true, std::make_shared<AnimationManagers>(), std::make_shared<ScriptManagers>(), {});
    if (!root) return nullptr;

    for (const auto& [node, manager] : *_animationManagers) node->setUserObject(manager.get());
    const int autoPlay = _animationManager->getAutoPlaySequenceId();
    if (autoPlay != -1) _animationManager->runAnimationsForSequenceIdTweenDuration(autoPlay, 0, {}, nullptr);
    return root;
}

engine::Scene* VORNReader::createSceneWithNodeGraphFromFile(const std::string& path, engine::Ref* owner) {
    return createSceneWithNodeGraphFromFile(path, owner, windowSize());
}

engine::Scene* VORNReader::createSceneWithNodeGraphFromFile(const std::string& path, engine::Ref* owner,
                                                            const engine::Size& parentSize) {
    engine::Scene* stage = engine::Scene::create();
    stage->addChild(readNodeGraphFromFile(path, owner, parentSize));
    return stage;
}

engine::Node* VORNReader::readFileWithCleanUp(bool cleanUp, std::shared_ptr<AnimationManagers> animationManagers,
                                              std::shared_ptr<ScriptManagers> scriptManagers,
                                              const std::function<void()>& scriptsRead) {
    if (!_scene) return nullptr;
    if (_scene->optlans_size())
        LocalizationMgrV2::getInstance().setOptLans({_scene->optlans().begin(), _scene->optlans().end()});
    readSequences();
    _animationManagers = std::move(animationManagers);
    if (_isBatch) readFrameNames();
    _scriptManagers = std::move(scriptManagers);
    readFileDrovik(_scene->quiver());
    if (scriptsRead) scriptsRead();

    engine::Node* root = readNodeGraph();
    if (!root) return nullptr;
    (*_animationManagers)[root] = _animationManager;
    if (cleanUp) cleanUpNodeGraph(*root);
    if (_hasScripts) _scriptManager->parseTreeMapAndStartUpdate();
    return root;
}

/// A scene without scripts gets a manager too when a scripted one is around it, which can then reach its nodes.
void VORNReader::readFileDrovik(const DrovikInfo::Quiver& scripts) {
    _hasScripts = scripts.isquivernode();
    if (!_hasScripts && _scriptManagers->empty()) return;
    _scriptManager = engine::make<QuiverVornManager>();
    _scriptManager->setVORNAnimationManager(_animationManager.get());
    if (!_hasScripts) return;

    QuiverVornManager::TreeMap trees;
    for (const auto& [name, trigger] : scripts.quivertrees()) trees[trigger.treetype()][trigger.treename()] = name;
    _scriptManager->setTreeMap(std::move(trees));

    QuiverVornManager::ParameterKeys parameters;
    for (const auto& [function, keys] : scripts.funcparamindexs()) {
        parameters[function]["boolKeys"] = {keys.boolkeys().begin(), keys.boolkeys().end()};
        parameters[function]["stringKeys"] = {keys.stringkeys().begin(), keys.stringkeys().end()};
    }
    _scriptManager->setParameterKeys(std::move(parameters));
}

bool VORNReader::readFrameNamesFromFile(const std::string& path) {
    if (path.find('.') == path.npos) return false;
    if (_hasLoaded) startAfresh();
    if (path.ends_with(BatchExtension)) _isBatch = true;
    _owner = nullptr;
    if (engine::Files::get().getFullPath(path).empty()) return false;
    takeScene(DrovikProtobufCache::getInstance()->addDrovikInfo(path));
    if (!_scene) return false;
    readSequences();
    readFrameNames();
    return true;
}

/// A single picture takes the place of a sheet of the same name.
void VORNReader::readFrameNames() {
    const DrovikInfo::BatchVorn& batch = _scene->batchvorn();
    for (const auto& [sheet, frames] : batch.frames())
        _frameNames[sheet] = {frames.texturename().begin(), frames.texturename().end()};
    for (const std::string& picture : batch.textures().texturename()) _frameNames[picture] = {picture};
}

void VORNReader::setVORNRootPath(const std::string& path) {
    _frames.rootPath = path;
    _animationManager->setVORNRootPath(path);
}

void VORNReader::setPlist(const std::set<std::string>& sheets, const std::set<std::string>& merged) {
    _frames.sheets = sheets;
    _mergedSheets = merged;
    _animationManager->setReaderPlist(sheets, merged);
}

void VORNReader::setBatchAreaId(const std::string& areaId) {
    if (areaId.empty()) return;
    _frames.areaId = areaId;
    if (_frames.sheets.empty()) {
        const auto merged = mtp::TexBatchService::getInstance().getMergeResult(areaId).plists;
        _frames.sheets = {merged.begin(), merged.end()};
    }
    _isBatch = true;
}

void VORNReader::addOwnerOutletNode(engine::Node* node) {
    if (node) _outletNodes.push_back(node);
}

// ---- Scenes inside scenes

engine::Node* VORNReader::readSubScene(const std::string& path, engine::Node* parent, const std::string& quiverKey) {
    const std::string base = deletePathExtension(_frames.rootPath + path);
    std::string file = base + Extension, fullPath = engine::Files::get().getFullPath(file);
    const bool isBatch = fullPath.empty();
    if (isBatch) {
        file = base + BatchExtension;
        fullPath = engine::Files::get().getFullPath(file);
    }
    if (fullPath.empty() || std::count(_openFiles.begin(), _openFiles.end(), fullPath)) return nullptr;

    const auto child = engine::make<VORNReader>(this);
    child->_openFiles.push_back(fullPath);
    child->_isBatch = isBatch;
    child->takeScene(DrovikProtobufCache::getInstance()->addDrovikInfo(fullPath));
    child->_owner = _owner;
    child->_animationManager->setRootContainerSize(_animationManager->getContainerSize(parent));
    child->_animationManager->setVORNFileName(file);
    child->_animationManager->setOwner(_owner.get());
    child->setBatchAreaId(_frames.areaId);

    engine::Node* root = child->readFileWithCleanUp(false, _animationManagers, _scriptManagers,
                                                    [&] { child->linkScripts(*this, quiverKey); });
    const int autoPlay = child->_animationManager->getAutoPlaySequenceId();
    if (root && autoPlay != -1)
        child->_animationManager->runAnimationsForSequenceIdTweenDuration(autoPlay, 0, {}, nullptr);
    return root;
}

/// Makes this scene's scripts known to those of all scenes around it, under the keys that lead here: "a::b".
void VORNReader::linkScripts(const VORNReader& parent, const std::string& quiverKey) {
    if (!_scriptManager || !parent._scriptManager) return;
    std::vector<RootVornManger> around;
    for (const RootVornManger& entry : parent._scriptManager->getRootList()) {
        if (!entry.manager) continue;
        const bool isParent = entry.manager->getRootNode() == parent._animationManager->getRootNode();
        around.push_back({isParent ? quiverKey : entry.path + "::" + quiverKey, entry.manager});
        entry.manager->onAssignVORNQuiverVornManagerQuiverPath(this, around.back().path, _scriptManager.get());
    }
    _scriptManager->setRootList(std::move(around));
}

// ---- Names of files

std::string VORNReader::lastPathComponent(const std::string& path) {
    return path.substr(path.rfind('/') + 1);
}

std::string VORNReader::deletePathExtension(const std::string& path) {
    return path.substr(0, path.rfind('.'));
}

std::string VORNReader::toLowerCase(std::string text) {
    for (char& sign : text)
        if (sign >= 'A' && sign <= 'Z') sign += 'a' - 'A';
    return text;
}

namespace {
std::unordered_map<std::string, std::shared_ptr<const std::string>>& bytesCache() {
    static auto* cache = new std::unordered_map<std::string, std::shared_ptr<const std::string>>;
    return *cache;
}
}  // namespace

std::shared_ptr<const std::string> VORNReader::getBytesFromVORNFileByName(const std::string& path) {
    std::shared_ptr<const std::string>& bytes = bytesCache()[path];
    if (!bytes) bytes = std::make_shared<const std::string>(engine::Files::get().readBytes(path).value_or(""));
    return bytes;
}

void VORNReader::releaseAllVORNFileCache() {
    bytesCache().clear();
}

}  // namespace drovik
