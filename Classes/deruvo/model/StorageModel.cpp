#include "deruvo/model/StorageModel.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "base/Numbers.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/data/Outside.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/IBoardModel.h"
#include "deruvo/model/ProfileModel.h"
#include "deruvo/model/PropModel.h"

namespace Vellora {

namespace {

constexpr int startCoins = 5000;
constexpr int startProps = 3;

/// Boosters by their names and their members in the file.
constexpr std::pair<const char*, const char*> storedProps[] = {
    {"wand", ".prop_wand"}, {"broom", ".prop_broom"}, {"magnet", ".prop_magnet"}};

std::string normalPath() {
    return Outside::get().getWritablePath() + "VQ_SaveData.json";
}

int defaultCount(const std::map<std::string, int>* counts, const std::string& name) {
    if (!counts) return startProps;
    const auto found = counts->find(name);
    return found != counts->end() && found->second >= 0 ? found->second : startProps;
}

int maxSlotCapacity() {
    return GlobalConfig::getMostSlotRows() * SlotsPerRow;
}

void setInt(rapidjson::Document& document, const std::string& key, int value) {
    const auto member = document.FindMember(key.c_str());
    if (member != document.MemberEnd()) {
        member->value.SetInt(value);
        return;
    }
    auto& allocator = document.GetAllocator();
    document.AddMember(rapidjson::Value(key.c_str(), allocator), rapidjson::Value(value), allocator);
}

/// Sets numbers of an object in a file, which is made when it is missing.
bool updateNumbers(const std::string& path, const StorageModel::Numbers& numbers) {
    rapidjson::Document document;
    if (!JsonHelpers::readFile(path, document)) document.SetObject();
    for (const auto& [key, number] : numbers) setInt(document, key, number);
    return JsonHelpers::replaceFile(path, JsonHelpers::toJsonString(document));
}

}  // namespace

StorageModel::StorageModel(IProfileModel* profile, ICoinModel* coins, IPropModel* props)
    : _profile(profile), _coins(coins), _props(props) {}

bool StorageModel::load(const std::string& profileKey, const PropCounts* defaultPropCounts, bool restoreBoard) {
    const std::string path = getSavePath();
    if (path.empty()) return false;
    rapidjson::Document current;
    const bool isRead = readNewest(path, current);

    // Who hears of new coins saves them. That must wait until everything is loaded.
    _isLoaded = false;
    bool needsSave = false;
    if (!_refused.empty()) {
        // The disk is full, and what the player has won since is only in memory.
    } else if (_isStoreLevelData1 && !isRead) {
        _initDefaults(defaultPropCounts);
        needsSave = true;
    } else if (_isStoreLevelData1) {
        loadProfile(current, profileKey);
        needsSave = _loadPropsFromDoc(current, profileKey, defaultPropCounts);
    } else {
        rapidjson::Document normal;
        const auto& source = JsonHelpers::readFile(normalPath(), normal) ? normal : current;
        loadProfile(source, profileKey);
        _loadPropsFromDoc(source, profileKey, defaultPropCounts);
    }
    if (restoreBoard && _board) loadBoard(current, profileKey);
    _isLoaded = true;

    if (needsSave) save(profileKey, false);
    return isRead || !_isStoreLevelData1;
}

bool StorageModel::readNewest(const std::string& path, rapidjson::Document& document) {
    finishSaves();
    const auto newer =
        std::ranges::find_if(_refused, [&](const Save& save) { return save.path == path && !save.text.empty(); });
    return newer == _refused.end() ? JsonHelpers::readFile(path, document) : JsonHelpers::parse(newer->text, document);
}

void StorageModel::_initDefaults(const PropCounts* defaultPropCounts) {
    _profile->setMaxUnlockedStage(1);
    _coins->setCoins(startCoins);
    for (const auto& [name, suffix] : storedProps)
        _props->restorePropCount(name, defaultCount(defaultPropCounts, name));
}

bool StorageModel::_loadPropsFromDoc(const rapidjson::Value& document, const std::string& profileKey,
                                     const PropCounts* defaultPropCounts) {
    bool usedDefault = false;
    for (const auto& [name, suffix] : storedProps) {
        const auto* stored = JsonHelpers::findInt(document, makeKey(profileKey, suffix).c_str());
        _props->restorePropCount(name, stored ? stored->GetInt() : defaultCount(defaultPropCounts, name));
        usedDefault |= !stored;
    }
    return usedDefault;
}

void StorageModel::loadProfile(const rapidjson::Value& document, const std::string& profileKey) {
    const auto key = [&](const char* suffix) { return makeKey(profileKey, suffix); };
    _profile->setMaxUnlockedStage(JsonHelpers::getIntOrDefault(document, key(".max_stage").c_str(), 1));
    _coins->setCoins(JsonHelpers::getIntOrDefault(document, key(".coins").c_str(), startCoins));
    if (const auto* levels = JsonHelpers::findText(document, key(".passed_levels").c_str())) {
        _passedLevelsText = levels->GetString();
        for (const int level : deserializeIntSet(_passedLevelsText)) _profile->addPassedLevel(level);
    }
    if (const auto* stages = JsonHelpers::findText(document, key(".paid_stages").c_str())) {
        _paidStagesText = stages->GetString();
        for (const int stage : deserializeIntSet(_paidStagesText)) _profile->addPaidStage(stage);
    }
}

void StorageModel::loadBoard(const rapidjson::Value& document, const std::string& profileKey) {
    const auto number = [&](const char* suffix, int fallback) {
        return JsonHelpers::getIntOrDefault(document, makeLevelKey(profileKey, suffix).c_str(), fallback);
    };
    int capacity = number(".slot_capacity", SlotsPerRow);
    capacity = std::max(capacity, std::min(number(".target_slot_capacity", capacity), maxSlotCapacity()));
    capacity = std::clamp(capacity, SlotsPerRow, std::max(SlotsPerRow, _board->getMaxSlotCapacity()));

    std::vector<int> gems;
    if (const auto* stored = JsonHelpers::findArray(document, makeLevelKey(profileKey, ".board_state").c_str()))
        for (const auto& gem : stored->GetArray())
            if (gem.IsInt()) gems.push_back(gem.GetInt());

    _currentBlockIndex = 1;
    if (!fitsLevel(gems, capacity)) return;
    _board->restoreBoardState(gems, capacity);
    _board->setTargetSlotCapacity(capacity);
    _currentBlockIndex = number(".current_block_index", 1);
}

bool StorageModel::fitsLevel(const std::vector<int>& gems, int slotCapacity) const {
    const auto wanted = _board->getCellColors();
    if (gems.empty() || gems.size() < wanted.size()) return false;

    std::map<int, int> surplus;
    for (const int color : gems) surplus[std::max(color, -1)]++;
    for (const int color : _board->getGridData()) surplus[color]--;
    for (const auto& [color, count] : surplus)
        if (color >= 0 && count != 0) return false;

    for (size_t i = wanted.size() + size_t(slotCapacity); i < gems.size(); ++i)
        if (gems[i] >= 0) return false;
    for (size_t i = 0; i < wanted.size(); ++i)
        if (wanted[i] >= 0 && gems[i] != wanted[i]) return true;
    return false;  // Solved: nothing would be left to move.
}

bool StorageModel::save(const std::string& profileKey, bool refreshSetTexts) {
    bool isWritten = false;
    _writer.runBetweenJobs([&, saves = prepareSaves(profileKey, refreshSetTexts)] { isWritten = run(saves); });
    return isWritten && _isLoaded;
}

void StorageModel::saveSoon(const std::string& profileKey, bool refreshSetTexts) {
    const Saves saves = prepareSaves(profileKey, refreshSetTexts);
    const std::string wholeFile = saves.empty() || saves.back().text.empty() ? "" : saves.back().path;
    const bool goesOn = !wholeFile.empty() && wholeFile == _lastWholeFile;
    _lastWholeFile = wholeFile;
    if (!goesOn) _savesInARow = std::make_shared<std::atomic<int>>(0);
    _writer.post([this, saves, newest = _savesInARow, number = ++*_savesInARow] {
        if (number == *newest) run(saves);
    });
}

void StorageModel::finishSaves() {
    _writer.runBetweenJobs([this] { writeRefused(); });
}

bool StorageModel::run(const Saves& saves) {
    for (const Save& save : saves) {
        // Numbers take the place of numbers, and a text that of all that waits for its file.
        std::erase_if(_refused, [&](const Save& older) {
            return older.path == save.path && (!save.text.empty() || older.text.empty());
        });
        _refused.push_back(save);
    }
    return writeRefused();
}

bool StorageModel::writeRefused() {
    for (const Save& save : std::exchange(_refused, {})) {
        // Behind a refused save, later ones of the same file wait.
        const bool waits = std::ranges::find(_refused, save.path, &Save::path) != _refused.end();
        if (waits || !save.write()) _refused.push_back(save);
    }
    return _refused.empty();
}

bool StorageModel::Save::write() const {
    return text.empty() ? updateNumbers(path, numbers) : JsonHelpers::replaceFile(path, text);
}

StorageModel::Saves StorageModel::prepareSaves(const std::string& profileKey, bool refreshSetTexts) {
    if (refreshSetTexts) {
        _passedLevelsText = serializeIntSet(_profile->getPassedLevels());
        _paidStagesText = serializeIntSet(_profile->getPaidStages());
    }
    if (!_isLoaded) return {};  // It would write defaults over the player's file.
    if (_isStoreLevelData1 && _currentLevelId == 1) return {};

    const Save shared{normalPath(), {}, getSharedNumbers(profileKey)};
    if (_board && _board->getCellCount() == 0) return {shared};
    const Save whole{getSavePath(), toText(profileKey), {}};
    return _isStoreLevelData1 ? Saves{whole} : Saves{shared, whole};
}

std::string StorageModel::toText(const std::string& profileKey) const {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
    const auto writeInt = [&](const std::string& key, int value) {
        writer.Key(key.c_str());
        writer.Int(value);
    };
    const auto writeText = [&](const std::string& key, const std::string& value) {
        writer.Key(key.c_str());
        writer.String(value.c_str());
    };

    writer.StartObject();
    if (_isStoreLevelData1) {
        writeInt(makeKey(profileKey, ".max_stage"), _profile->getMaxUnlockedStage());
        writeInt(makeKey(profileKey, ".coins"), _coins->getCoins());
        writeText(makeKey(profileKey, ".passed_levels"), _passedLevelsText);
        writeText(makeKey(profileKey, ".paid_stages"), _paidStagesText);
        for (const auto& [name, suffix] : storedProps)
            writeInt(makeKey(profileKey, suffix), _props->getPropCount(name));
    }
    if (_board) {
        const int capacity = _board->getVisuallyUnlockedSlotCount();
        const int target = std::min(std::max(_board->getTargetSlotCapacity(), capacity), maxSlotCapacity());
        writeInt(makeKey(profileKey, ".current_level"), _currentLevelId);
        writer.Key(makeLevelKey(profileKey, ".board_state").c_str());
        writer.StartArray();
        for (const int gem : _board->getGridData()) writer.Int(gem);
        writer.EndArray();
        writeInt(makeLevelKey(profileKey, ".slot_capacity"), capacity);
        writeInt(makeLevelKey(profileKey, ".target_slot_capacity"), target);
        writeInt(makeLevelKey(profileKey, ".current_block_index"), _currentBlockIndex);
    }
    writer.EndObject();
    return buffer.GetString();
}

StorageModel::Numbers StorageModel::getSharedNumbers(const std::string& profileKey) const {
    Numbers numbers{{makeKey(profileKey, ".coins"), _coins->getCoins()}};
    for (const auto& [name, suffix] : storedProps)
        numbers.emplace_back(makeKey(profileKey, suffix), _props->getPropCount(name));
    return numbers;
}

int StorageModel::findSavedLevelId() {
    rapidjson::Document saved;
    const bool isRead = readNewest(normalPath(), saved);
    return isRead ? JsonHelpers::getIntOrDefault(saved, makeKey("default", ".current_level").c_str(), 0) : 0;
}

std::string StorageModel::getSavePath() const {
    if (!_savePath.empty()) return _savePath;
    return _isStoreLevelData1 ? normalPath() : Outside::get().getWritablePath() + "VQ_SaveData2.json";
}

std::string StorageModel::makeKey(const std::string& profileKey, const std::string& suffix) {
    return "profile." + profileKey + suffix;
}

std::string StorageModel::makeLevelKey(const std::string& profileKey, const std::string& suffix) const {
    const std::string key = makeKey(profileKey, suffix) + "_" + std::to_string(_currentLevelId);
    return _groupId.empty() ? key : key + "_" + _groupId;
}

std::string StorageModel::serializeIntSet(const std::set<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

std::set<int> StorageModel::deserializeIntSet(const std::string& text) {
    std::set<int> numbers;
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(',', start), text.size());
        const int64_t number = base::leadingInteger(std::string_view(text).substr(start, end - start));
        if (number >= 1 && number <= std::numeric_limits<int>::max()) numbers.insert(int(number));
        start = end + 1;
    }
    return numbers;
}

}  // namespace Vellora
