#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "sound/LogLines.h"

struct QWEventInfo {
    std::set<std::string> switchGroups, stateGroups, gameParameters;
    std::string name;
    uint32_t id = 0;
    int volumeGroup = 100;  ///< In percent.
    std::string bank;
};

/// Switches or states that exclude one another.
struct QWGroupInfo {
    std::string text;  ///< Always empty.
    std::set<std::string> members;
    uint32_t id = 0;
    std::string name;
    std::vector<std::string> ownerEvents;
};
using QWSwitchGroupInfo = QWGroupInfo;
using QWStateGroupInfo = QWGroupInfo;

struct QWMemberInfo {
    uint32_t id = 0;
    std::string name, group;
};
using QWSwitchInfo = QWMemberInfo;
using QWStateInfo = QWMemberInfo;

struct QWParamInfo {
    uint32_t id = 0;
    std::string name;
    std::vector<std::string> ownerEvents;
};

/// What the table beside a sound bank tells about it. Everything is walked in the order of the names, so that a name
/// held twice is found in the same place on every machine.
struct QWBankInfo {
    template <class Info>
    using ByName = std::map<std::string, Info, std::less<>>;

    std::string name, fileName;
    ByName<QWEventInfo> events;
    ByName<QWStateGroupInfo> stateGroups;
    ByName<QWSwitchGroupInfo> switchGroups;
    ByName<QWSwitchInfo> switches;
    ByName<QWStateInfo> states;
    ByName<QWParamInfo> gameParameters;
};

/// Reads a table. Sections begin with a heading and end with an empty line; unknown ones are passed over.
QWBankInfo readBankTable(const std::string& bank, std::string_view table, LogLines& errors, LogLines& warnings);
