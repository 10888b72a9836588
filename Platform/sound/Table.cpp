/*
 * Writes the contents of a bank as tab-separated text. `writeTable` lists the events in their own
 * order and gathers on the way which groups, values and parameters their deeds follow; the
 * sections for these come after, sorted by group or parameter name and without duplicates. Each
 * section has a title line and ends with an empty line, and one without groups is left out, except
 * for the events.
 */
#include "sound/Table.h"

#include <map>
#include <set>

#include "sound/Id.h"

namespace sound {

namespace {

/// Something that events follow: its values, and the names of these events.
struct Followed {
    std::set<std::string> values, events;
};
using Group = std::map<std::string, Followed>;

std::string idText(std::string_view name) {
    return std::to_string(idOf(name));
}

/// The third column names a place and is never empty, since readers drop empty columns.
void writeGroups(std::string& table, std::string_view title, std::string_view bank, const Group& groups) {
    if (groups.empty()) return;
    table.append(title).append("\tID\tName\tPath\tEvents\n");
    for (const auto& [name, group] : groups) {
        std::string events;
        for (const std::string& event : group.events) events += (events.empty() ? "" : ",") + event;
        // The leading tab leaves the title's column empty. For a bank Main and a group Ground
        // followed by A and B, the path is /Main/Ground and the last column A,B.
        table.append("\t" + idText(name) + "\t" + name + "\t/").append(bank).append("/" + name + "\t" + events + "\n");
    }
    table += "\n";
}

void writeValues(std::string& table, std::string_view title, const Group& groups) {
    if (groups.empty()) return;
    table.append(title).append("\tID\tName\tGroup\n");
    for (const auto& [name, group] : groups)
        for (const std::string& value : group.values) table += "\t" + idText(value) + "\t" + value + "\t" + name + "\n";
    table += "\n";
}

}  // namespace

std::string writeTable(std::string_view bank, const Events& events) {
    Group switches, states, parameters;
    const auto follow = [](Group& groups, const std::string& name, const std::string& value, const Event& event) {
        // Without a name the deed sets no such condition.
        if (name.empty()) return;
        // Parameters come with no value and take part through their events alone.
        if (!value.empty()) groups[name].values.insert(value);
        groups[name].events.insert(event.name);
    };

    std::string table = "Event\tID\tName\n";
    for (const Event& event : events.list) {
        table += "\t" + idText(event.name) + "\t" + event.name + "\n";
        for (const Deed& deed : event.deeds) {
            follow(switches, deed.whenSwitch.group, deed.whenSwitch.value, event);
            follow(states, deed.whenState.group, deed.whenState.value, event);
            follow(parameters, deed.parameter, "", event);
        }
    }
    table += "\n";
    writeGroups(table, "Switch Group", bank, switches);
    writeValues(table, "Switch", switches);
    writeGroups(table, "State Group", bank, states);
    writeValues(table, "State", states);
    writeGroups(table, "Game Parameter", bank, parameters);
    return table;
}

}  // namespace sound
