#pragma once

#include "engine/values/Containers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdChecker.h"
#include "json/Value.h"

namespace ad {

/// The conditions of one page, made from its "ctrl".
class AdCheckChain : public engine::Ref {
public:
    static AdCheckChain* create();

    /// "level" and "d", where they are given.
    void initForBannerPage(const json::Value& ctrl);
    void initForVideoPage(const json::Value& ctrl) { initForBannerPage(ctrl); }
    /// Also the gaps "msg" and "msg_adAnyBlockGap", or the global ones.
    void initForIntersitialPage(const json::Value& ctrl);
    void addChecker(AdChecker* checker);

    /// Whether all hold now.
    bool check();

private:
    void _initLevelChecker(const json::Value& ctrl);
    void _initDayChecker(const json::Value& ctrl);

    engine::Vector<AdChecker> _checkers;
};

}  // namespace ad
