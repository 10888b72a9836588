#pragma once

namespace ad::event {

/// Stand-in: what the rules of revenue events go by.
class AdWorthEventDataUtils {
public:
    static AdWorthEventDataUtils* getInstance() {
        static AdWorthEventDataUtils instance;
        return &instance;
    }
};

}  // namespace ad::event
