// The album's entry on the map, and the card that flies into it.

#include "engine/stage/Director.h"
#include "reward_collection/view/RCCollectionView.h"

namespace rc {

namespace {

constexpr char EntryScene[] = "收集展示模块_收藏展示页入口.drovik";
constexpr char FlightScene[] = "收集展示模块_完成收藏飞行动画.drovik";
constexpr char TimeoutJob[] = "RC_FeedbackTimeout";
constexpr float LongestFlight = 5;

}  // namespace

void RCCollectionView::showEntry(engine::Node* parent) {
    // A flight that stayed behind on another map would never end.
    if (_entryParent != parent) _feedback.close();
    _entryParent = parent;
    if (!parent) return;
    _entry.open(EntryScene, parent, 0, [this](const Told& told) {
        if (told.name == "收藏展示按钮被点击" && _entryInteractionEnabled && _viewModel)
            _viewModel->onEntryButtonClicked();
    });
    _applyEntryTouchState();
    _syncEntryNewBadgeInitial();
}

void RCCollectionView::setEntryInteractionEnabled(bool enabled) {
    _entryInteractionEnabled = enabled;
    _applyEntryTouchState();
}

void RCCollectionView::_applyEntryTouchState() {
    if (auto* parent = dynamic_cast<engine::Layer*>(_entryParent.get()))
        parent->setTouchEnabled(_entryInteractionEnabled);
    if (engine::Layer* entry = _entry.getLayer()) {
        entry->setSwallowsTouches(false);  // it hears the whole window
        entry->setTouchEnabled(_entryInteractionEnabled);
    }
}

void RCCollectionView::showBadge(const char* function) {
    _entry.set({{"P-有无新收藏", _feedbackController.badgeShown ? "有" : "无"}});
    _entry.run(function);
}

void RCCollectionView::_handleEntryStateEvent(const RCVMEntryStateEvent& event) {
    using Controller = RCCollectionEntryFeedbackController;
    const auto action =
        _feedbackController.handleEntryStateEvent(event, int(_completedLevels.size()), bool(_entryParent));
    if (action == Controller::PlayFlight) _tryShowFeedbackLayerForNewCollection();
    if (action == Controller::RefreshBadge) _syncEntryNewBadgeInitial();
}

void RCCollectionView::_tryShowFeedbackLayerForNewCollection() {
    if (_feedback.isOpen()) return;
    const auto& director = engine::Director::get();
    const engine::Vec2 middle = director.getVisibleOrigin() + director.getVisibleSize().asPoint() / 2;
    _feedback.open(FlightScene, _entryParent.get(), 0, [this](const Told& told) { _onFeedbackNotify(told); }, nullptr,
                   {{"P-飞行物坐标X", std::to_string(middle.x)}, {"P-飞行物坐标Y", std::to_string(middle.y)}});
    _feedback.run("更新");
    if (_feedback.isOpen())
        _feedback.getLayer()->scheduleOnce([this](float) { _feedback.close(); }, TimeoutJob, LongestFlight);
}

void RCCollectionView::_onFeedbackNotify(const Told& told) {
    if (told.name != "完成关卡收藏获得飞行动画播放完毕") return;
    _feedback.close();
    if (!_entry.isOpen()) return;
    _feedbackController.markFeedbackCompleted();
    showBadge("收藏反馈");
}

}  // namespace rc
