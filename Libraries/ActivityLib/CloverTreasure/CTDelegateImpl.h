#pragma once

#include "ActivityLib/CloverTreasure/CloverTreasureDelegate.h"

namespace actlib {

/// For a trail inside another event's page. It has no place on the map, and asks its host's delegate three things.
class CTDelegateImpl : public CloverTreasureDelegate {
public:
    explicit CTDelegateImpl(ALBaseDelegate* host = nullptr) : hostDelegate(host) {}

    /// Not owned.
    ALBaseDelegate* hostDelegate;

    void giveRewardSilently(const std::string& name, const std::string& count) override {
        if (hostDelegate) hostDelegate->giveRewardSilently(name, count);
    }
    engine::Size getDesignResolutionSize() override {
        return hostDelegate ? hostDelegate->getDesignResolutionSize() : engine::Size();
    }
    void behavStat(const std::string& event, int code, int value) override {
        if (hostDelegate) hostDelegate->behavStat(event, code, value);
    }

    bool addEntry(engine::Node*) override { return false; }
    void entryRemoved(engine::Node*) override {}
    bool canBeginNewCircle() override { return true; }
    void roundStarted() override {}
    void roundEnded() override {}
    int getMaxLvId() override { return 1; }
    engine::Node* getNd4Reward(const std::string&) override { return nullptr; }
    void giveReward2Coin(engine::Vec2, int, Continuation) override {}
    void giveReward(const std::string&, const std::string&) override {}
    void playMetaGame() override {}
    std::string getUserName() override { return ""; }
    int getUserPictureId() override { return -1; }
    int getUserPictureSize() override { return 1; }
    void fetchPictureIds(std::vector<int>&) override {}
    std::string getPictureName(int) override { return ""; }
    std::string getPicturesPlist(int) override { return ""; }
    void needUpdate(bool) override {}
};

}  // namespace actlib
