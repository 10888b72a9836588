#include "sound/QWBankInfo.h"

#include <array>
#include <sstream>

#include "sound/QWTools.h"

namespace {

enum Section { None, Events, SwitchGroups, Switches, StateGroups, States, GameParameters, Count };

struct QWTitleType {
    Section section;
    std::string_view first, second;
};

constexpr std::array<QWTitleType, 6> titles = {{
    {Events, "Event", "ID"},
    {SwitchGroups, "Switch", "Group"},
    {Switches, "Switch", "ID"},
    {StateGroups, "State", "Group"},
    {States, "State", "ID"},
    {GameParameters, "Game", "Parameter"},
}};

using Rows = std::vector<std::string>;
using Names = std::map<std::string, std::set<std::string>>;

Section sectionOf(const std::string& heading) {
    std::istringstream words(heading);
    std::string first, second;
    words >> first >> second;
    for (const QWTitleType& title : titles)
        if (title.first == first && title.second == second) return title.section;
    return None;
}

std::array<Rows, Count> readSections(std::string_view table) {
    std::array<Rows, Count> sections;
    Section section = None;
    while (!table.empty()) {
        std::string line(table.substr(0, table.find('\n')));
        table.remove_prefix(std::min(table.size(), line.size() + 1));
        if (line.ends_with('\r')) line.pop_back();
        if (line.empty())
            section = None;
        else if (section == None)
            section = sectionOf(line);
        else
            sections[section].push_back(std::move(line));
    }
    return sections;
}

/// A number, a name and, for switches and states, their group.
QWMemberInfo readMember(const std::string& row) {
    QWMemberInfo member;
    std::istringstream(row) >> member.id >> member.name >> member.group;
    return member;
}

/// Columns parted by tabs: number, name, path, owner events. Empty ones are dropped.
QWParamInfo readOwned(std::string row) {
    std::vector<std::string> fields;
    qw::QWTools::splitString(row, '\t', fields);
    fields.resize(4);
    QWParamInfo owned{.id = uint32_t(std::strtoul(fields[0].c_str(), nullptr, 10)), .name = fields[1]};
    qw::QWTools::splitString(fields[3], ',', owned.ownerEvents);
    return owned;
}

/// Reads groups and what they hold. `kind` and `repeated` are the words of the messages.
void readGroups(const Rows& groupRows, const Rows& memberRows, const std::string& kind, const std::string& repeated,
                QWBankInfo::ByName<QWGroupInfo>& groups, QWBankInfo::ByName<QWMemberInfo>& members, LogLines& errors,
                LogLines& warnings) {
    Names membersOf;
    for (const std::string& row : memberRows) {
        QWMemberInfo member = readMember(row);
        membersOf[member.group].insert(member.name);
        if (members.contains(member.name))
            warnings.add(repeated + member.name + "(" + kind + ")命名重复,建议更改");
        else
            members.emplace(member.name, member);
    }
    for (const std::string& row : groupRows) {
        QWParamInfo owned = readOwned(row);
        const auto found = membersOf.find(owned.name);
        if (found == membersOf.end()) errors.add("没有找到" + owned.name + "(" + kind + "Group)的" + kind + "集");
        groups[owned.name] = {.members = found == membersOf.end() ? std::set<std::string>() : found->second,
                              .id = owned.id,
                              .name = owned.name,
                              .ownerEvents = std::move(owned.ownerEvents)};
    }
}

template <class Info>
Names namesByOwner(const QWBankInfo::ByName<Info>& infos) {
    Names names;
    for (const auto& [name, info] : infos)
        for (const std::string& event : info.ownerEvents) names[event].insert(name);
    return names;
}

}  // namespace

QWBankInfo readBankTable(const std::string& bank, std::string_view table, LogLines& errors, LogLines& warnings) {
    const std::array<Rows, Count> sections = readSections(table);
    QWBankInfo info{.name = bank, .fileName = bank + ".bnk"};
    readGroups(sections[SwitchGroups], sections[Switches], "Switch", bank + ".txt中,", info.switchGroups, info.switches,
               errors, warnings);
    readGroups(sections[StateGroups], sections[States], "State", "Warn: " + bank + ".txt中,", info.stateGroups,
               info.states, errors, warnings);
    for (const std::string& row : sections[GameParameters]) {
        QWParamInfo parameter = readOwned(row);
        info.gameParameters[parameter.name] = parameter;
    }

    Names switchGroups = namesByOwner(info.switchGroups), stateGroups = namesByOwner(info.stateGroups),
          parameters = namesByOwner(info.gameParameters);
    for (const std::string& row : sections[Events]) {
        const QWMemberInfo event = readMember(row);
        info.events[event.name] = {.switchGroups = switchGroups[event.name],
                                   .stateGroups = stateGroups[event.name],
                                   .gameParameters = parameters[event.name],
                                   .name = event.name,
                                   .id = event.id,
                                   .bank = bank};
    }
    return info;
}
