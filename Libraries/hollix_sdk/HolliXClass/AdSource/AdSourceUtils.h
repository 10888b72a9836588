#pragma once

namespace adsource {

/// Stand-in: finds out where the install came from.
class AdSourceUtils {
public:
    static AdSourceUtils* getInstance() {
        static AdSourceUtils instance;
        return &instance;
    }

    void requestAllSource() {}
};

}  // namespace adsource
