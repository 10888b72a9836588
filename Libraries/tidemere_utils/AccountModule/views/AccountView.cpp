/*
 * Shows the load, information and conflict pages and turns the names their scenes report into
 * removals or calls to the listener. The pages belong to the node tree and are held by weak
 * pointers, so one that goes with its scene leaves a null behind. A page is added, given its
 * callbacks and variables, and then started with "初始化". The callbacks capture this view, so the
 * destructor takes them off whatever pages are left.
 */
#include "tidemere_utils/AccountModule/views/AccountView.h"

#include "engine/actions/Instants.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "tidemere_utils/ModuleLog.h"
#include "tidemere_utils/Scenes.h"

using vornutils::QuiverNotifyData;
using vornutils::QUQuiverLayer;

namespace {

using Page = engine::WeakPtr<QUQuiverLayer>;

// The pointer is emptied first, so anything that looks at it during the removal already finds no
// page. The callback is cleared in case something else keeps the layer alive.
void removeNow(Page& page) {
    if (QUQuiverLayer* layer = std::exchange(page, nullptr).get()) {
        layer->registerOnNotify(nullptr);
        layer->removeFromParent();
    }
}

/// For a page that asks for it itself.
void removeSoon(Page& page) {
    if (QUQuiverLayer* layer = std::exchange(page, nullptr).get()) {
        layer->registerOnNotify(nullptr);
        // Leaves the removal to an action, so that the layer is not taken out of the tree in the
        // middle of its own notification.
        layer->runAction(engine::RemoveSelf::create());
    }
}

}  // namespace

AccountView::~AccountView() {
    for (Page* page : {&_conflictPage, &_infoPage, &_loadPage}) removeNow(*page);
}

engine::Node* AccountView::_parent(bool mayBeOffStage) const {
    engine::Node* parent = _scvParent.get();
    // Falls back to the running scene when the node is gone, or when it is off stage and the page
    // may not wait there.
    return parent && (mayBeOffStage || parent->isRunning()) ? parent : engine::Director::get().getRunningScene();
}

// ---- The load page

void AccountView::showLoadPage() {
    removeNow(_loadPage);
    _loadPage = tidemere::addScene("K3Q_账户模块_界面_加载中.drovik", _parent(false));
    if (!_loadPage) return;
    _loadPage->registerOnNotify([this](const QuiverNotifyData& told) {
        // hideLoadPage only starts the closing animation; the page goes when the scene reports
        // that it has played.
        if (told.name == "隐藏加载动画播放完毕了") removeSoon(_loadPage);
    });
    _loadPage->runBehaviacWhitFunName("初始化");
}

void AccountView::hideLoadPage() {
    if (_loadPage) _loadPage->runBehaviacWhitFunName("隐藏加载动画");
}

// ---- The information page

void AccountView::showInfoPage(const std::string& text, const std::string& code) {
    removeNow(_infoPage);
    _infoPage = tidemere::addScene("K3Q_账户模块_弹窗_存档提示.drovik", _parent(false));
    if (!_infoPage) return;
    _infoPage->registerOnNotify([this](const QuiverNotifyData& told) {
        if (told.name == "点击确认按钮" || told.name == "点击关闭按钮") removeSoon(_infoPage);
    });
    // Both hint variables get the same code, so the caller needn't know which one the scene shows.
    // A finished upload passes "成功" and "1".
    vornutils::setVariables(_infoPage->getQuiverVornManager(),
                            {{"P-存档状态", text}, {"P-成功提示文本", code}, {"P-失败提示文本", code}});
    _infoPage->runBehaviacWhitFunName("初始化");
}

// ---- The conflict page

void AccountView::showConflictPage(int remoteLevel, int localLevel, const std::string& remoteDate,
                                   bool isRemoteBigger) {
    closeConflictPage();
    // Unlike the other two pages, this one stays with a living parent that is off stage.
    _conflictPage = tidemere::addScene("K3Q_账户模块_账户接口.drovik", _parent(true));
    if (!_conflictPage) return;
    tidemere::accountLog.info("[{}] 显示存档选择界面，云端等级：{}，本地等级：{}，远程存档更大：{}", remoteLevel,
                              localLevel, isRemoteBigger ? "是" : "否");
    // Captures the values by copy, since the request for the button group may come after this
    // method has returned.
    const auto tellSaves = [=](drovik::QuiverVornManager* scene) {
        vornutils::setVariables(scene, {{"P-本地等级数值", std::to_string(localLevel)},
                                        {"P-远端等级数值", std::to_string(remoteLevel)},
                                        {"P-远端存档时间", remoteDate}});
    };
    _conflictPage->registerOnNotify([this](const QuiverNotifyData& told) { _onConflictNotify(told.name); });
    _conflictPage->registerOnUpdateSubQuiverVarsNotify([=](const drovik::UpdateSubQuiverVarsNotifyData& request) {
        // The button group is a scene of its own with its own variables, so it is told the levels
        // and the date as well. Its type is "1" for cloud 12 against local 9, and "2" for 9
        // against 9.
        if (request.displayName != "按钮组") return;
        vornutils::setVariables(request.subManager, {{"P-按钮类型", isRemoteBigger ? "1" : "2"}});
        tellSaves(request.subManager);
    });
    tellSaves(_conflictPage->getQuiverVornManager());
    _conflictPage->runBehaviacWhitFunName("初始化");
}

void AccountView::closeConflictPage() {
    removeNow(_conflictPage);
}

void AccountView::_onConflictNotify(const std::string& name) {
    if (!_listener) return;
    // Selecting only notes the side in the model. The transfer starts with "选择存档".
    if (name == "远端存档选中") _listener->onRemoteArchiveSelected();
    if (name == "本地存档选中") _listener->onLocalArchiveSelected();
    if (name == "选择存档") _listener->onArchiveChoiceConfirmed();
    // Picking the save with less progress is not passed to the listener; it only starts another
    // behaviour of the page.
    if (name == "选择远程更少的存档") _conflictPage->runBehaviacWhitFunName("选择远程更少");
    if (name == "选择本地更少的存档") _conflictPage->runBehaviacWhitFunName("选择本地更少");
}
