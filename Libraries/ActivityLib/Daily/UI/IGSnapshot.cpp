#include "ActivityLib/Daily/UI/IGSnapshot.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyTaskData.h"
#include "ActivityLib/Daily/UI/LySnapshots.h"
#include "ActivityLib/Daily/UI/StarTrails.h"
#include "ActivityLib/Rewards/Subsidence.h"

namespace actlib {

using namespace engine;

namespace {

constexpr char Badge[] = "baoXiang_image";

/// Null unless the scene is there with all these members.
QCoreLayer* readWith(const std::string& file, std::initializer_list<const char*> members) {
    QCoreLayer* scene = readScene(file);
    const auto has = [scene](const char* member) { return scene->hasChileByName(member); };
    return scene && std::ranges::all_of(members, has) ? scene : nullptr;
}

/// One tap counts. Without work the button only stays ready.
void onTap(const QCoreLayer* scene, const char* name, const Continuation& work) {
    if (QCoreBtn* button = scene->getCoreBtn(name))
        button->clickCallback = [work](QCoreBtn* tapped, int) { work ? work() : tapped->ResetButton(); };
}

}  // namespace

// ---- The pictures

void IGSnapshot::initSnapshotsCnt(int state, int daysLeft, const std::vector<std::string>& names) {
    constexpr size_t MostPictures = 4;
    const std::string timeline = "init_" + std::to_string(state);
    playAnim(timeline);
    if (QCoreLayer* hint = getCoreLayer("tiShiTiao")) {
        hint->playAnim(timeline);
        if (state != Over) showNumber(hint, timeline + "_tianShu", daysLeft);
    }
    if (names.size() > MostPictures) return;
    const std::string slots = "chaTu_" + std::to_string(names.size()) + "_";
    for (int i = 1; i <= int(names.size()); ++i) pin(names[size_t(i - 1)], i, getByName(slots + std::to_string(i)));
}

void IGSnapshot::pin(const std::string& name, int number, Node* slot) {
    QCoreLayer* picture = slot ? readWith("IG_maoMi_shouJi_chaTu", {Badge}) : nullptr;
    if (!picture) return;
    picture->setCBSpriteName("chaTu", name);
    picture->setCBSpriteName("dingZi", "ui_MaoMi_chaTu_dingZi_" + std::to_string(number) + ".png");
    showMember(picture, Badge, false);
    if (QCoreBtn* button = picture->getCoreBtn("btnKong")) {
        button->clickCallback = [=, this](QCoreBtn*, int) {
            button->ResetButton();
            onClickPic(picture, name);
        };
    }
    const bool isNew = !dailyData().snapshotUnlockedAlready(name);
    picture->playAnim(isNew ? "weiJieSuo" : "jieSuo_init");
    if (isNew) {
        _newlyUnlocked.push_back(picture);
        dailyData().unlockSnapshot(name);
    }
    _pictures.push_back(picture);
    slot->addChild(picture);
}

void IGSnapshot::onEnter() {
    DailyLayer::onEnter();
    _clickable = false;
}

void IGSnapshot::doAfterShowed(bool withGuide) {
    _clickable = true;
    if (!withGuide || _newlyUnlocked.empty()) {
        for (QCoreLayer* picture : _newlyUnlocked) picture->playAnim("jieSuo");
        return;
    }
    setBusy(true);
    QCoreLayer* first = _newlyUnlocked.front();
    first->playAnim(
        "jieSuo", [this, first](float) { openBox(first); }, "SCH_OPEN_BOX_IN_GUIDE");
}

void IGSnapshot::setBusy(bool busy) {
    _clickable = !busy;
    busy ? _album->lock() : _album->unlock();
}

void IGSnapshot::onClickPic(QCoreLayer* picture, const std::string& name) {
    if (!_clickable) return;
    if (_guideParent) {
        vornutils::changeNodeParent(_pictures.front()->getParent(), std::exchange(_guideParent, nullptr));
        picture->playAnim("yinDao_out");
        _album->playAnim("yinDao_out");
    }
    QCoreLayer* big = readWith("lyMaoMi_shouJi_chaTu_zhanShi", {"btnX"});
    if (!big) return;
    setBusy(true);
    _album->addChild(big);
    big->setCBSpriteName("chaTu", name);
    big->playAnim("in");
    onTap(big, "btnX", [this, big] {
        big->playAnimAndRemoveSelf("out");
        setBusy(false);
    });
}

// ---- The guide

void IGSnapshot::beginGuideOnPic() {
    if (_pictures.empty() || _guideParent) return;
    Node* slot = _pictures.front()->getParent();
    _album->playAnim("yinDao_in");
    _guideParent = slot->getParent();
    vornutils::changeNodeParent(slot, _album);
    _pictures.front()->playAnim("yinDao_in");
}

void IGSnapshot::openBox(QCoreLayer* picture) {
    showMember(picture, Badge, false);
    QCoreLayer* box = readWith("lyMaoMi_shouJi_chaTu_baoXiang", {"baoXiang", "btn_tapToOpen", "btn_tapToContinue"});
    if (!box || !box->getCoreLayer("topStar") || !box->getCoreLayer("baoXiang_xingXing")) return setBusy(false);
    _album->addChild(box);
    showNumber(box->getCoreLayer("topStar"), "starNum", _starCount);
    onTap(box, "btn_tapToOpen", nullptr);
    onTap(box, "btn_tapToContinue", nullptr);

    Node* chest = box->getByName("baoXiang");
    const Vec2 end = chest->getPosition(), start = picture->getByName(Badge)->getPositionIn(chest->getParent());
    const Subsidence flight{{0.5f, 0.5f, 0.1f}, 0.5f, Curve::RateIn, 1.6f, chest->getScale()};
    chest->setPosition(start);
    chest->runAction(flight.between(start, end));
    const Continuation open = [this, box] {
        box->playAnim("daKai");
        onTap(box, "btn_tapToContinue", [this, box] { flyBoxStar(box); });
    };
    after(flight.seconds, box, [box, open] { onTap(box, "btn_tapToOpen", open); });
}

void IGSnapshot::flyBoxStar(QCoreLayer* box) {
    const Subsidence flight{{-0.3f, 0.1f, 0.8f}, 0.5f, Curve::RateInOut, 2, 0.5f, 0.4f};
    QCoreLayer *star = box->getCoreLayer("baoXiang_xingXing"), *counter = box->getCoreLayer("topStar");
    box->playAnim("out_1");
    addStarTrails(star, HomeTrails);
    star->runAction(flight.between(star->getPosition(), counter->getPositionIn(star->getParent())));
    after(flight.seconds, box, [=, this] {
        putOutStar(star);
        showNumber(counter, "starNum", _starCount + 1);
        counter->playAnim("feiDao");
    });
    const auto end = [this, box](float) {
        setBusy(false);
        box->removeFromParent();
    };
    after(flight.seconds + 0.8f, box, [box, end] { box->playAnim("out_2", end, "SCH_STAR_GOOUT"); });
}

}  // namespace actlib
