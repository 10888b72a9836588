#pragma once

/// Stand-in: the report that tells whether players come back.
class HollixRetained {
public:
    static HollixRetained* getInstance() {
        static HollixRetained instance;
        return &instance;
    }

    void init() {}
    void applicationOnPause() {}
    void applicationOnResume() {}

    void setGroup1_10(int group) {}
    void setLevelType(int type) {}
    void setIntSpare(int index, int value) {}

    void resetSendDay() {}
    void handSendRequest() {}
};
