#include "favorites/FavoritesDetailPage.h"

#include "favorites/FavoritesBar.h"
#include "favorites/FavoritesCtlRuntime.h"
#include "favorites/FavoritesDelegate.h"
#include "map/Feedback.h"

using actlib::guarded;

void FavoritesDetailPage::init(FavoritesCtlRuntime* runtime) {
    _runtime = runtime;
    runtime->detailPage = this;
}

void FavoritesDetailPage::showAt(engine::Node* parent) {
    const auto hear = guarded(this, [this](const auto& told) { onNotifyDevelopment(told); });
    _layer = actlib::openPage("favorites_详情界面.drovik", hear, parent);
    if (!_layer) return closed();
    _layer->setAttachment(this);
    _layer->runBehaviacWhitFunName("初始化");
    if (_runtime->delegate && _frame) _initScrollViewGrid();
}

void FavoritesDetailPage::_initScrollViewGrid() {
    constructListItems();
    vornutils::QUTableView* list = _bars.showIn(_frame);
    const int level = _runtime->delegate->getMaxLvId();
    list->setBounceable(false);
    list->scrollToCellIndex(level / 50 - (level > 99 ? 1 : 0), -1, false);
    list->setBounceable(true);
}

void FavoritesDetailPage::constructListItems() {
    const int cards = int(_runtime->conf.getFavorites().size());
    for (int first = 0; first + 1 < cards; first += 2) {
        FavoritesBar* bar = FavoritesBar::create(_runtime);
        bar->initWith(first);
        _bars.add({_frame->getContentSize().width, bar->getContentSize().height}, bar);
        bar->setPositionY(0);
    }
}

void FavoritesDetailPage::onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    if (told.name == "获取展示框") _frame = told.node;
    if (told.name != "点击关闭" || std::exchange(_closing, true)) return;
    feedback::click();
    const auto leave = [this] {
        _layer->removeFromParent();
        closed();
    };
    actlib::after(0, _layer, guarded(this, leave));
}
