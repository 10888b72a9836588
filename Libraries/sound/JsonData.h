#pragma once

#include <string>

#include "json/Value.h"

namespace qw {

/// Numbers by number, kept as one JSON text in the stored settings or in a file of the writable folder.
class JsonData {
public:
    void setup(std::string name, bool isFile);

    /// Stores at once.
    void set(int id, int value);
    /// What is no number reads as 0.
    int get(int id, int missing) const;

    void saveData() const;
    /// Answers what is wrong with the stored text, or "". What is no object leaves nothing.
    std::string loadData();
    /// What is in memory stays.
    void deleteData() const;
    void readMe() const {}

private:
    std::string filePath() const;

    std::string _name;
    bool _isFile = false;
    json::Object _data;
};

}  // namespace qw
