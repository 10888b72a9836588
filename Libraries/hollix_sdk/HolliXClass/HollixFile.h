#pragma once

#include <string>

/// What the SDK keeps from one start to the next.
class HollixFile {
public:
    static HollixFile* getInstance() {
        static HollixFile file;
        return &file;
    }

    /// Empty until the phone has told it.
    std::string getDeviceId() const { return ""; }
    /// The version that was installed first.
    int getFirstVersionCode() const { return 0; }
};
