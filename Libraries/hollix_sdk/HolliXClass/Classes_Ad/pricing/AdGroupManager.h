#pragma once

namespace ad {

/// Stand-in: the folder of ad files of a player's group.
class AdGroupManager {
public:
    static AdGroupManager* getInstance() {
        static AdGroupManager instance;
        return &instance;
    }

    void addAdSearchPathByUserGroup(int group) {}
};

}  // namespace ad
