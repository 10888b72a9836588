#pragma once

#include <cstdint>

/// Whether "app.txt" names a time server: "time" of its hosts, on port 123 unless it says otherwise.
bool hasNtpServer();

/// Asks it once, and waits up to 5 s besides the look-up of its name. `time` becomes seconds since 1970.
bool queryNtpTime(int64_t& time);
