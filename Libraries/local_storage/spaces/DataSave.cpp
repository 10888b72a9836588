#include "local_storage/spaces/DataSave.h"

#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "local_storage/Utils.h"
#include "local_storage/spaces/SpaceSettings.h"

namespace {

constexpr char DefaultSpace[] = "engine_data_default";
constexpr char AllSpacesKey[] = "__enginedata__all_space__";

}  // namespace

DataSaveSpace& DataSave::Shelf::defaultSpace() const {
    return *spaces.at(DefaultSpace);
}

DataSave* DataSave::getInstance() {
    static auto* only = new DataSave(engine::Files::get().getWritablePath());
    return only;
}

DataSave::DataSave(const std::string& hostFolder) : _hostFolder(hostFolder) {
    Utils::setHostDir(hostFolder);
    keyvalue::start(Utils::getRootDir(), base::log::Priority::Info);
    repairPayload();
    _initializeDefaultSpaces();
    _startCleanDropedData();

    _oldDataConverted = _local.defaultSpace().getBoolForKey(ConvertedKey);
    const DataSyncConfig config(engine::Files::get().readText("data_sync_config.json"));
    _insyncKeys = config.insyncKVList;
    tryConvertOldData(config, false);
    installHooks();
}

DataSave::~DataSave() {
    engine::Settings::get().setStore(nullptr);
    engine::Files::get().setFolders({});
    _worker.runBetweenJobs([] {});
    for (const Shelf* shelf : {&_sync, &_local}) {
        engine::Files::get().removeSearchPath(shelf->defaultSpace().getFilesFolder());
        for (const auto& [name, space] : shelf->spaces) space->close();
    }
}

void DataSave::_initializeDefaultSpaces() {
    for (Shelf* shelf : {&_local, &_sync}) {
        _tryInitSpace(*shelf, DefaultSpace, "");
        shelf->defaultSpace().addSearchPath(true);
    }
}

void DataSave::readNames(Shelf& shelf) {
    shelf.names = shelf.defaultSpace().getVectorForKey(AllSpacesKey, {DefaultSpace});
    for (const auto& [name, space] : shelf.spaces) addName(shelf, name);
}

void DataSave::addName(Shelf& shelf, const std::string& name) {
    if (std::count(shelf.names.begin(), shelf.names.end(), name)) return;
    shelf.names.push_back(name);
    shelf.defaultSpace().setVectorForKey(AllSpacesKey, shelf.names);
}

DataSaveSpace* DataSave::_tryInitSpace(Shelf& shelf, const std::string& name, const std::string& encryptionKey) {
    std::unique_ptr<DataSaveSpace>& space = shelf.spaces[name];
    if (!space) {
        space = std::make_unique<DataSaveSpace>(name, encryptionKey, shelf.isSynchronised, _worker);
        if (name == DefaultSpace) {
            readNames(shelf);
        } else {
            addName(shelf, name);
        }
    }
    return space.get();
}

DataSaveSpace* DataSave::SyncSpace(const std::string& name, const std::string& encryptionKey) {
    std::lock_guard guard(_mutex);
    return _tryInitSpace(_sync, name.empty() ? DefaultSpace : name, encryptionKey);
}

DataSaveSpace* DataSave::InsyncSpace(const std::string& name, const std::string& encryptionKey) {
    std::lock_guard guard(_mutex);
    return _tryInitSpace(_local, name.empty() ? DefaultSpace : name, encryptionKey);
}

std::string DataSave::getSyncDir() const {
    return Utils::getSyncDir();
}

void DataSave::installHooks() {
    const auto folderOf = [this](const Shelf& shelf) {
        return [this, folder = shelf.defaultSpace().getWritablePath()] {
            return _oldDataConverted ? folder : _hostFolder;
        };
    };
    engine::Files::get().setFolders({folderOf(_sync), folderOf(_local)});
    engine::Settings::get().setStore(std::make_shared<SpaceSettings>(_sync.defaultSpace(), _worker));
}
