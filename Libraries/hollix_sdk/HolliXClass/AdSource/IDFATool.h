#pragma once

#include <string>

/// Stand-in: the phone's advertising id.
class IDFATool {
public:
    static IDFATool* getInstance() {
        static IDFATool instance;
        return &instance;
    }

    std::string getIDFAForUnity() const { return ""; }
};
