#pragma once

#include <map>
#include <string>
#include <vector>

#include "json/Value.h"

/// JSON files, and their lists and objects as plain C++ ones. What is of another kind reads as 0, "" or an empty list.
namespace ririr {

/// Null when the file is missing or is no JSON.
json::Value readJsonFile(const std::string& path);
json::Object readJsonFile2Object(const std::string& path);

std::vector<int> jsonToIntArray(const json::Value& value);
/// One inner list for each item, an empty one for what is no list.
std::vector<std::vector<int>> jsonToIntArray2(const json::Value& value);
std::vector<std::string> jsonToStrArray(const json::Value& value);
/// Items that are no lists are left out.
std::vector<std::vector<std::string>> jsonToStrArray2(const json::Value& value);

/// Members are named by the numbers in decimal. Reading takes the number at a name's start; of equal ones the later
/// name counts.
json::Value mapIIToJson(const std::map<int, int>& map);
std::map<int, int> jsonToMapII(const json::Value& value);

}  // namespace ririr
