#pragma once

#include <string>

#include "base/Ref.h"

/// One id of the device that stays the same from launch to launch. It belongs to the main thread.
class DeviceIdUtils : public base::Ref {
public:
    /// Empty while the phone has told none.
    static std::string getDeviceId();
    /// Takes a new advertising id, unless it is empty or all zeros.
    static void refreshWithIDFA(const std::string& id);
};
