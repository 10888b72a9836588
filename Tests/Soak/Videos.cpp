#include "Soak/Videos.h"

#include <memory>
#include <utility>

#include <gtest/gtest.h>

#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDelegate.h"
#include "deruvo/flow/GameDirector.h"
#include "engine/stage/Application.h"
#include "engine/stage/Steps.h"
#include "puzzle/LevelHost.h"
#include "sdk/hollixSDKObj.h"

const char* const Videos::Networks = R"(
* fill=1 delay=1
video-bid-a price=14 fill=0.5 fault=lost
video-bid-b price=12 fill=0.5 fault=twice
video-low    fault=stray
inter-high   fault=lost
inter-mid    fault=twice
inter-low    fault=stray)";

void Videos::watch() {
    const engine::Node* collect = engine::Steps::find("host_card/Collect");
    const bool canCollect = collect && engine::Steps::isShown(collect);
    _hasCollected |= std::exchange(_canCollect, canCollect) && !canCollect;

    if (Vellora::GameController* game = Vellora::GameDirector::create()->getController())
        game->setOnRequestRewardAd([this](const std::string& place, const Answer& done) { request(place, done); });
}

void Videos::request(const std::string& place, const Answer& done) {
    const bool mustCome = hollixSDKObj::getInstance()->isHaveVideo("PropVideo") && (_open == 0 || hasBeenBack());
    _returned.reset();
    ++_requests;
    ++_open;
    const auto isAnswered = std::make_shared<bool>(false);
    LevelHost::get().getGameDelegate()->onRequestRewardAd(place, [=, this](bool rewarded) {
        EXPECT_FALSE(std::exchange(*isAnswered, true)) << place << " has paid twice.";
        EXPECT_EQ(rewarded, std::exchange(_hasCollected, false)) << place;
        --_open;
        done(rewarded);
    });
    _wasRefused = *isAnswered;
    EXPECT_FALSE(mustCome && _wasRefused) << place << " has got no video.";
}

bool Videos::hasBeenBack() const {
    constexpr double DeadButtonSeconds = 3;
    return _returned && _returned->seconds() >= DeadButtonSeconds;
}

bool Videos::keepPlayer() {
    if (std::exchange(_wasRefused, false)) {
        engine::Application::get()->enterBackground();
        engine::Application::get()->enterForeground();
        _returned = base::clock::Moment::now();
    }
    if (_returned && !hasBeenBack()) return true;
    const engine::Node* collect = engine::Steps::find("host_card/Collect");
    return collect && !engine::Steps::isShown(collect) && _requests % 2 == 0;
}
