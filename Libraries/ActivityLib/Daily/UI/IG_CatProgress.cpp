#include "ActivityLib/Daily/UI/IG_CatProgress.h"

#include <algorithm>

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyHandler.h"
#include "engine/sprites/Sprite.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"
#include "vorn_utils/QCore/scenes/QCoreSpine.h"

namespace actlib {

using namespace engine;

namespace {

constexpr int SkeletonTag = 10;

ProgressTimer* barOf(Sprite* sprite) {
    return vornutils::createCCProgressTimeFromCCSprite(sprite, {{0, 0.5f}, {1, 0}, false, ProgressTimer::Type::Bar});
}

QCoreLayer* addScene(const std::string& file, Node* place) {
    QCoreLayer* scene = place && !file.empty() ? readScene(file) : nullptr;
    if (scene) place->addChild(scene);
    return scene;
}

}  // namespace

// ---- The scene

void IG_CatProgress::onNodeLoaded(Node*, drovik::NodeLoader*) {
    _tapButton = needButton("btn_kong", &IG_CatProgress::onPlay);
    _state = need<QCoreLayer>("zhuangTai");
    _cat = need<QCoreLayer>("jinDuTiao_maoMi");
    _start = need("jinDuTiao_maoMi_1");
    _end = need("jinDuTiao_maoMi_2");
    need<Sprite>("jinDuTiao_1");
    need<Sprite>("jinDuTiao_2");

    readReplacements();
    if (const std::vector<int>* days = dailyConfig().getAwardDays())
        for (const int day : *days) addTier(day);
    if (_tiers.empty()) miss("awardDays");
}

void IG_CatProgress::readReplacements() {
    for (const auto& [key, value] : dailyConfig().getReplaceArray("IG_CatProgress", dailyData().getTotalFinish() + 1)) {
        if (key == "DayBottom") _tierBaseFile = value;
        if (key == "DayNode") _tierAwardFile = value;
        if (key == "jiangLi") _picturePrefix = value;
        if (key.starts_with("maoMi")) std::tie(_skeletonNode, _skeletonFile) = std::tie(key, value);
    }
}

void IG_CatProgress::addTier(int day) {
    const size_t number = _tiers.size() + 1;
    const std::string place = "tianShu_" + std::to_string(number), picture = _picturePrefix + std::to_string(number);
    Tier& tier = _tiers.emplace_back();
    tier.day = day;
    tier.before = need("jinDuTiao_weiZhi_" + std::to_string(2 * number - 1));
    tier.behind = need("jinDuTiao_weiZhi_" + std::to_string(2 * number));
    if ((tier.award = addScene(_tierAwardFile, need(place + "_1")))) {
        tier.award->setCBSpriteName("jiangLi_2", picture + "_2.png");
        tier.award->setCBSpriteName("jiangLi_3", picture + "_3.png");
        tier.award->playAnim("init");
    }
    if ((tier.base = addScene(_tierBaseFile, need(place + "_2")))) {
        tier.base->setCBSpriteName("jiangLi_1", picture + "_1.png");
        tier.base->playAnim("init");
    }
}

// ---- A day's place

int IG_CatProgress::tierOf(int day) const {
    const auto found = std::ranges::find(_tiers, day, &Tier::day);
    return found == _tiers.end() ? -1 : int(found - _tiers.begin());
}

std::vector<Vec2> IG_CatProgress::placesOf(int day) const {
    const auto next = std::ranges::lower_bound(_tiers, day, {}, &Tier::day);
    if (next == _tiers.end() || day < _tiers.front().day) return {};
    if (next == _tiers.begin()) return {next->behind->getPosition()};
    if (next->day == day) return {next->before->getPosition(), next->behind->getPosition()};

    const Tier& last = *std::prev(next);
    const float part = float(day - last.day) / float(next->day - last.day);
    return {{last.behind->getPosition().lerp(next->before->getPosition(), part).x, _start->getPosition().y}};
}

std::vector<float> IG_CatProgress::calProgress(int day) const {
    if (_tiers.empty()) return {};
    const float first = _tiers.front().before->getPosition().x, length = _tiers.back().behind->getPosition().x - first;
    std::vector<float> percents;
    for (const Vec2 place : placesOf(day)) percents.push_back(length != 0 ? (place.x - first) / length * 100 : 100);
    if (percents.empty()) percents = {day < _tiers.front().day ? 0.f : 100.f};
    return percents;
}

std::vector<Vec2> IG_CatProgress::calCatPos(int day) const {
    if (_tiers.empty()) return {};
    std::vector<Vec2> places = placesOf(day);
    if (places.empty()) places = {_start->getPosition()};
    if (day >= _tiers.back().day) places.back() = _end->getPosition();
    return places;
}

// ---- What it shows

void IG_CatProgress::setDayAndState(int day, bool finished, bool blink) {
    _day = day;
    _finished = finished;
    _blinks = blink;
}

void IG_CatProgress::onEnter() {
    DailyLayer::onEnter();
    if (_isPlaying || !isWhole()) return;
    const auto passed = size_t(dailyData().getCntAwardUntilDay(_day));
    for (size_t tier = 0; tier < _tiers.size(); ++tier)
        for (Node* picture : {_tiers[tier].award.get(), _tiers[tier].base.get()})
            if (picture) picture->setVisible(tier >= passed);
    showFill();
    showCat();
    _state->playAnim(!_finished ? "init_1" : dailyData().getFirstFinish() ? "kong" : "init_2");
    if (_crown) _crown->removeFromParent();
    if (dailyConfig().hAwardEnabled() && dailyData().isHAwardBoxOpened()) showCrownInCat();
}

void IG_CatProgress::showFill() {
    if (!_fill) _fill = barOf(getSprite("jinDuTiao_1"));
    if (!_glow) _glow = barOf(getSprite("jinDuTiao_2"));
    for (ProgressTimer* bar : {_fill, _glow}) bar->setPercentage(calProgress(_day).back());
    const bool glows = _blinks && !_finished;
    glows ? scheduleUpdate() : unscheduleUpdate();
    if (!glows) _glow->setOpacity(0);
}

void IG_CatProgress::showCat() {
    _cat->setVisible(_day != 0);
    _cat->setPosition(calCatPos(_day).back());
    showNumber(_cat, "jinSe_maoMi_tianShu", _day);
    showNumber(_cat, "yinSe_maoMi_tianShu", _day + 1);
    const auto beckon = [this](float) {
        if (_blinks && !_finished) _cat->playAnim("yin_init");
    };
    _finished ? _cat->playAnim("jin") : _cat->playAnim("yin", beckon, "SCH_CAT_INIT");

    // A cat whose task is done doesn't sit beside the bar.
    Node* seat = getByName(_skeletonNode);
    if (seat) seat->removeChildByTag(SkeletonTag);
    if (!seat || !_catMode || _finished) return;
    auto* sitter = vornutils::QCoreSpine::createWithBinaryFile(_skeletonFile + ".skel", _skeletonFile + ".atlas");
    if (!sitter) return;
    sitter->setMovesHidden(false);
    seat->addChild(sitter, 1, SkeletonTag);
    sitter->setAnimation(0, "huXi", true);
}

void IG_CatProgress::update(float seconds) {
    constexpr double SweepSeconds = 1.5;
    if (!_glow) return;
    const double opacity = std::clamp(_glow->getOpacity() + seconds / SweepSeconds * 255 * _blinkDirection, 0., 255.);
    if (opacity == 0 || opacity == 255) _blinkDirection = opacity > 0 ? -1 : 1;
    _glow->setOpacity(uint8_t(opacity));
}

void IG_CatProgress::addCrown(const char* timeline) {
    _crown = addScene("IG_maoMi_jinDuTiao_maoMi_huangGuan", getHCrownNode());
    if (_crown) _crown->playAnim(timeline);
}

// ---- Coming and going

void IG_CatProgress::show(bool catMode) {
    playAnim(catMode ? "init_maoMi" : "init");
    _catMode = catMode;
    _isIn = true;
}

void IG_CatProgress::hide() {
    playAnim("hide");
    _catMode = !_finished;
    _isIn = false;
}

void IG_CatProgress::goIn() {
    if (!std::exchange(_isIn, true)) playAnim(_catMode ? "in_maoMi" : "in");
}

void IG_CatProgress::goOut() {
    if (std::exchange(_isIn, false)) playAnim(_catMode ? "out_maoMi" : "out");
}

void IG_CatProgress::closeProgress() {
    _canClick = false;
    if (!std::exchange(_isClosing, true)) playAnimAndRemoveSelf("out");
}

void IG_CatProgress::onPlay(QCoreBtn* button, int) {
    button->ResetButton();
    if (_canClick && !_isPlaying) DailyHandler::getInstance()->clickDailyBar();
}

void IG_CatProgress::onClickHint(QCoreBtn* button, int tag) {
    _tapButton->ResetButton();
    onPlay(button, tag);
}

}  // namespace actlib
