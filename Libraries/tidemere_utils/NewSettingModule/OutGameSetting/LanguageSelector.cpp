// The list of languages in the settings popup.

#include <climits>

#include "drovik/widgets/ScrollViewSmooth.h"
#include "tidemere_utils/ModuleLog.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingSystem.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingView.h"
#include "vorn_utils/QCore/scripts/SceneScripts.h"
#include "vorn_utils/QCore/tables/UpperFade.h"

using drovik::ScrollViewSmooth;
using engine::Vec2;

namespace {

constexpr char ButtonScene[] = "K3Q_新设置模块_弹窗_语言设置_语言按钮.drovik";
// Gap is added to the height of an anchor; UsualItemHeight stands for the whole step when there
// are no anchors.
constexpr float Gap = 25, UsualItemHeight = 80;

// Language codes, matched exactly, and the names that the scenes are given for them. Both Chinese
// codes share one name, so a name can't be turned back into its code.
constexpr std::pair<std::string_view, const char*> Names[] = {
    {"ar", "阿拉伯语"},  {"de", "德语"},      {"es", "西班牙语"}, {"en", "英语"},
    {"zh-Hans", "中文"}, {"zh-Hant", "中文"}, {"fr", "法语"},     {"it", "意大利语"},
    {"ja", "日语"},      {"ko", "韩语"},      {"pt", "葡萄牙语"}, {"ru", "俄语"},
};

/// It shows its top.
ScrollViewSmooth* makeList(engine::Size frame, float contentHeight) {
    // The offset lines up the top of the content with the top of the frame: a frame 300 high with
    // content of 960 gives -660, and with content of 160 gives 140.
    ScrollViewSmooth* list = ScrollViewSmooth::create(frame);
    list->setDirection(ScrollViewSmooth::Direction::Vertical);
    list->setContentSize({frame.width, contentHeight});
    list->setContentOffset({0, frame.height - contentHeight});
    return list;
}

}  // namespace

std::string OutGameSettingView::getLanguageValue(const std::string& code) {
    const auto found = std::ranges::find(Names, code, [](const auto& entry) { return entry.first; });
    return found == std::end(Names) ? "" : found->second;
}

// ---- Building it

void OutGameSettingView::_initLanguageSelector() {
    // Reached from _bind() once the scene has named its display area and anchors. A later call
    // finds the list built and only refreshes it, so no button is added twice.
    if (!_displayArea || _languageNames.empty()) return;
    if (_languageScrollView) return _showLanguageSelector();

    _languageScrollView = makeList(_displayArea->getContentSize(), _itemHeight() * float(_languageNames.size()));
    // Added before the buttons are placed, because _placeOf() converts the anchors' positions into
    // this list's container.
    _displayArea->addChild(_languageScrollView, INT_MAX, "languages");
    vornutils::fadeUpperEdge(*_languageScrollView);
    for (const auto& [code, name] : _languageNames) {
        auto* button = vornutils::QUQuiverLayer::createQuiverLayer(ButtonScene);
        // The button isn't in _languageItems yet, so the size is its own index: 0 for the first.
        button->setPosition(_placeOf(_languageItems.size()));
        // Holds this view and the button itself; hide() takes the callback away again.
        button->registerOnNotify([this, button](const vornutils::QuiverNotifyData& told) {
            if (told.name == "选择了语言") _onLanguageTapped(*button);
        });
        // The code becomes the button's name, from which _showLanguageSelector() and
        // _onLanguageTapped() read it back.
        _languageScrollView->addChild(button, 0, code);
        _languageItems.push_back(button);
    }
    _system->onLanguageSelected(_selectedLanguage);
    _showLanguageSelector();
}

// The step from one button to the next: an anchor 60 high gives 60 + 25 = 85. The first anchor
// speaks for all.
float OutGameSettingView::_itemHeight() const {
    return _languageAnchors.empty() ? UsualItemHeight : _languageAnchors.front()->getContentSize().height + Gap;
}

/// Beyond the last anchor the column goes on downwards.
Vec2 OutGameSettingView::_placeOf(size_t item) const {
    const engine::Node* container = _languageScrollView->getContainer();
    const auto below = [&](Vec2 place, size_t items) { return place - Vec2(0, _itemHeight() * float(items)); };
    // Without anchors the buttons are centred in rows from the top: in content 960 high with steps
    // of 80, the first lies at 920 and the second at 840.
    if (_languageAnchors.empty()) {
        const engine::Size size = container->getContentSize();
        return below({size.width / 2, size.height - _itemHeight() / 2}, item);
    }
    // With 12 anchors and steps of 85, item 3 takes its own anchor, while item 13 takes the last,
    // index 11, and goes 2 * 85 = 170 below it.
    const size_t nearest = std::min(item, _languageAnchors.size() - 1);
    return below(_languageAnchors[nearest]->getPositionIn(container), item - nearest);
}

void OutGameSettingView::_showLanguageSelector() {
    if (!_displayArea || !_languageScrollView) return;
    _displayArea->setVisible(true);
    for (vornutils::QUQuiverLayer* button : _languageItems) {
        const std::string code = button->getName(), name = getLanguageValue(code);
        tidemere::settingsLog.info("[{}] languageName: {}", name);
        button->setCoderDataVar("P-多语言", name);
        button->setCoderDataVar("P-是否为当前语言", code == _selectedLanguage ? "是" : "否");
        button->runBehaviacWhitFunName("初始化");
    }
}

// ---- Choosing

void OutGameSettingView::_onLanguageTapped(const engine::Node& button) {
    if (button.getName() == _selectedLanguage) return;
    // Must change before the two calls below: _tellLanguage() sends it on, and
    // _showLanguageSelector() moves the "是" mark to it.
    _selectedLanguage = button.getName();
    _tellLanguage();
    vornutils::runFunction(_languageManager.get(), "关闭语言选择栏");
    _showLanguageSelector();
}

// Runs after a tap and also when the scene asks for its language settings, so the delegate may be
// told the same code more than once.
void OutGameSettingView::_tellLanguage() {
    _system->onLanguageSelected(_selectedLanguage);
    vornutils::setVariables(_languageManager.get(), {{"P-当前语言", getLanguageValue(_selectedLanguage)}});
    vornutils::runFunction(_languageManager.get(), "更新当前语言");
}
