#pragma once

namespace vornAnalytics {

/// Stand-in: the hub that every analytics event goes through.
class VornGoogleAnalytics {
public:
    static VornGoogleAnalytics* getInstance() {
        static VornGoogleAnalytics instance;
        return &instance;
    }

    void onAppPause() {}
    void onAppResume() {}
};

}  // namespace vornAnalytics
