/*
 * Reads the text table that goes with each sound bank into `_banks` and answers questions about
 * events, switches, states and game parameters from it. readBankInfo lists the banks and stores
 * their tables; needBank adds a single one on demand. The searches walk the stored banks and stop
 * at the first match, so they find nothing until tables are read. getEventsByBnk stands apart: it
 * reads one table afresh, leaves `_banks` alone and returns the messages of that read.
 */
#include "base/Log.h"
#include "engine/files/Files.h"
#include "local_storage/BigFile.h"
#include "sound/LibCsv.h"
#include "sound/QWTools.h"
#include "sound/VornWise.h"

using namespace qw::QWTools;

// ---- Reading

void VornWise::readBankInfo() {
    reserveBnks(listBanks());
}

std::vector<std::string> VornWise::listBanks() const {
    std::vector<std::string> banks;
    if (BigFile::getInstance()->isHunXiao()) banks = BigFile::getInstance()->getWiseBnkFiles();
    // An empty list from BigFile falls back to the folder in which `Init.bnk` is found.
    return banks.empty() ? getAllBanksName(getDirForEngineIO("Init.bnk")) : banks;
}

std::vector<std::string> VornWise::getAllBanksName(const std::string& folder) const {
    constexpr std::string_view ending = ".bnk";
    std::string_view inside = folder;
    if (inside.starts_with("assets")) inside.remove_prefix(6);
    // The slash goes only when `assets` went before it: `assets/sound` becomes `sound`, while an
    // absolute `/data/sound` stays whole.
    if (inside.size() < folder.size() && inside.starts_with('/')) inside.remove_prefix(1);

    std::vector<std::string> banks;
    for (const std::string& file : engine::Files::get().listFolder(inside)) {
        const std::string name = getLastPathComponent(file);
        const size_t end = name.rfind(ending);
        if (end != name.npos) banks.push_back(name.substr(0, end));
    }
    return banks;
}

std::string VornWise::getDirForEngineIO(const std::string& file) const {
    return removeLastPathComponent(engine::Files::get().getFullPath(file));
}

// Null only for `Init`, which is refused with a message. A bank without a `.txt` file still gets
// an info, parsed from empty text, so a result is no proof that there was a table.
std::shared_ptr<QWBankInfo> VornWise::readOneBank(const std::string& bank) {
    const std::string name = removeExtension(bank);
    if (name == "Init") {
        _errors.add("Warn:不读取Init.txt");
        return nullptr;
    }
    const auto table = engine::Files::get().readBytes(name + ".txt");
    if (!table) logOnce("The bank " + name + " has no table");
    return std::make_shared<QWBankInfo>(readBankTable(name, table.value_or(""), _errors, _warnings));
}

void VornWise::reserveBnks(const std::vector<std::string>& banks) {
    for (const std::string& bank : banks)
        if (auto info = readOneBank(bank)) _banks[info->name] = info;
}

// The file must exist on each call, even when its table is stored already. The pointer belongs to
// `_banks`, so it must not be deleted or kept beyond the entry.
QWBankInfo* VornWise::needBank(const std::string& path) {
    if (!engine::Files::get().isFile(path)) {
        _errors.add("Error : 找不到文件`" + path + "`!");
        logOnce("There is no bank " + path);
        return nullptr;
    }
    const std::string name = removeExtension(getLastPathComponent(path));
    const auto found = _banks.find(name);
    if (found != _banks.end()) return found->second.get();
    const auto info = readOneBank(name);
    if (info)
        _banks[name] = info;
    else
        _errors.add("Error : 解析失败`" + path + "`!");
    return info.get();
}

// Only logs and changes nothing. An owner event has to be among the events of the same bank; one
// that is found in another bank is still reported.
void VornWise::verifyOwnerEventsExist(const QWBankInfo& bank) const {
    const auto verify = [&](const auto& infos) {
        for (const auto& [name, info] : infos)
            for (const std::string& event : info.ownerEvents)
                if (!bank.events.contains(event))
                    base::log::warning("sound", "%s.txt: %s belongs to %s, which the bank lacks", bank.name.c_str(),
                                       name.c_str(), event.c_str());
    };
    verify(bank.switchGroups);
    verify(bank.stateGroups);
    verify(bank.gameParameters);
}

void VornWise::verifyBankInfo() const {
    for (const auto& [name, bank] : _banks) verifyOwnerEventsExist(*bank);
}

// ---- Searching

std::vector<std::string> VornWise::getAllBanks() const {
    std::vector<std::string> names;
    for (const auto& [name, bank] : _banks) names.push_back(name);
    return names;
}

// The pointer leads into the stored table, so changes made through it stay, and it lasts as long
// as the bank's info.
QWEventInfo* VornWise::findEvent(const std::string& event) {
    for (const auto& [name, bank] : _banks)
        if (const auto found = bank->events.find(event); found != bank->events.end()) return &found->second;
    return nullptr;
}

int VornWise::searchEventByID(uint32_t eventId, QWEventInfo*& event) {
    // Result codes, not counts. Unlike BankCache::getItemByBankID, a miss also clears the caller's
    // pointer.
    constexpr int found = 5, missing = 4;
    for (const auto& [bankName, bank] : _banks)
        for (auto& [name, info] : bank->events)
            if (info.id == eventId) {
                event = &info;
                return found;
            }
    event = nullptr;
    return missing;
}

namespace {

/// Answers the group of a switch or state, which is added if the table forgot it. Null when the bank has no such value.
const QWGroupInfo* findGroup(const QWBankInfo::ByName<QWMemberInfo>& members, QWBankInfo::ByName<QWGroupInfo>& groups,
                             const std::string& value) {
    const auto member = members.find(value);
    return member == members.end() ? nullptr : &groups[member->second.group];
}

void takeGroup(const QWGroupInfo& found, std::string& ownerEvent, std::string& text) {
    // Without an owner event the caller's `ownerEvent` keeps its old value, while `text` is
    // overwritten either way.
    if (!found.ownerEvents.empty()) ownerEvent = found.ownerEvents.front();
    text = found.text;
}

}  // namespace

bool VornWise::searchSwitch(const std::string& value, std::string& ownerEvent, std::string& group, std::string& text) {
    for (const auto& [name, bank] : _banks)
        if (const QWGroupInfo* found = findGroup(bank->switches, bank->switchGroups, value)) {
            // findGroup has found the value, so this `[]` reads an existing entry and adds none.
            group = bank->switches[value].group;
            takeGroup(*found, ownerEvent, text);
            return true;
        }
    return false;
}

bool VornWise::searchState(const std::string& value, std::string& ownerEvent, std::string& group, std::string& bankName,
                           std::string& text) {
    for (const auto& [name, bank] : _banks)
        if (const QWGroupInfo* found = findGroup(bank->states, bank->stateGroups, value)) {
            group = bank->states[value].group;
            bankName = name;
            takeGroup(*found, ownerEvent, text);
            return true;
        }
    return false;
}

bool VornWise::searchParameter(const std::string& name, std::string& ownerEvent) const {
    for (const auto& [bankName, bank] : _banks) {
        const auto found = bank->gameParameters.find(name);
        // A parameter without owner events doesn't end the search: if the first bank lists it bare
        // and the second names `Play_A` as its owner, the answer is `Play_A`.
        if (found == bank->gameParameters.end() || found->second.ownerEvents.empty()) continue;
        ownerEvent = found->second.ownerEvents.front();
        return true;
    }
    return false;
}

// Falls back to the event itself when there are no names or its entry is empty.
std::string VornWise::getNewName(const std::string& event) const {
    const std::string name = _names ? _names->getString(event, 1) : "";
    return name.empty() ? event : name;
}

QWDrovikInfo VornWise::getEventsByBnk(const std::string& path) {
    // Emptied first, so that the messages taken at the end come from this read alone.
    _errors.clear();
    _warnings.clear();
    QWDrovikInfo result;
    if (!engine::Files::get().isFile(path)) {
        _errors.add("Error : 找不到文件`" + path + "`!");
    } else if (const auto bank = readOneBank(getLastPathComponent(path))) {
        for (const auto& [name, event] : bank->events) {
            result.events.push_back({name, {}});
            for (const std::string& parameter : event.gameParameters)
                result.events.back().params.push_back({parameter});
        }
    } else {
        _errors.add("Error : 解析失败`" + path + "`!");
    }
    result.errors = _errors.take();
    result.warnings = _warnings.take();
    return result;
}
