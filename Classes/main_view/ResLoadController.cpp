#include "main_view/ResLoadController.h"

#include <map>
#include <memory>

#include "base/Log.h"
#include "config/VornABTest.h"
#include "engine/pictures/TextureCache.h"
#include "text/LocalizationMgr.h"

namespace {

using Files = ResLoadController::Files;

/// Bitmap fonts by the language that is drawn with them.
const std::map<std::string, Files> fontsOfLanguages = {
    {"ar", {"通用_字体_阿拉伯语_渐变字体.png", "通用_字体_阿拉伯语_描边字体.png", "通用_字体_阿拉伯语_纯白字体.png"}},
    {"ru", {"通用_字体_俄语_渐变字体.png", "通用_字体_俄语_描边字体.png", "通用_字体_俄语_纯白字体.png"}},
    {"ja", {"通用_字体_日语_渐变字体.png", "通用_字体_日语_描边字体.png", "通用_字体_日语_纯白字体.png"}},
    {"ko", {"通用_字体_韩语_渐变字体.png", "通用_字体_韩语_描边字体.png", "通用_字体_韩语_纯白字体.png"}},
    {"zh-Hans", {"通用_字体_繁体中文_纯白字体.png"}},
    {"zh-cn", {"通用_字体_繁体中文_纯白字体.png"}},
    {"zh-Hant", {"通用_字体_繁体中文_纯白字体.png"}},
    {"zh-tw", {"通用_字体_繁体中文_纯白字体.png"}},
};

void append(Files& files, const Files& more) {
    files.insert(files.end(), more.begin(), more.end());
}

}  // namespace

ResLoadController* ResLoadController::getInstance() {
    if (!_instance) _instance = new ResLoadController;
    return _instance;
}

void ResLoadController::destroyInstance() {
    delete std::exchange(_instance, nullptr);
}

void ResLoadController::_init() {
    _initEssentialResList();
    _initUnessentialResList();
}

void ResLoadController::_initEssentialResList() {
    Files& files = _essential->files;
    append(files, {"拼图式闯关_图集.webp", "Lirasto_图片资源.webp"});
    const auto fonts = fontsOfLanguages.find(LocalizationMgr::getInstance().getCurrentLanguageCode());
    if (fonts != fontsOfLanguages.end()) append(files, fonts->second);
    if (VornABTest::getInstance()->isEnableRewaedCollection()) append(files, {"Lirasto_收集模块_图片资源.webp"});
}

void ResLoadController::_initUnessentialResList() {
    Files& files = _unessential->files;
    append(files, {
                      "Lirasto_主游戏模块.webp",
                      "Lirasto_道具模块_使用扫帚.png",
                      "Lirasto_道具模块_道具栏_魔法棒按钮.png",
                      "Lirasto_通用模块_图片资源.webp",
                      "Lirasto_道具模块_图片资源.webp",
                      "Lirasto_道具模块_道具栏_扫帚按钮.png",
                      "Lirasto_道具模块_道具栏_磁铁按钮.png",
                      "Lirasto_棋盘模块_边框竖直线.png",
                      "Lirasto_棋盘模块_边框圆角.png",
                  });
    if (!VornABTest::getInstance()->isEnableDeruvo()) return;
    append(files, {
                      "Lirasto_图集资源.webp",
                      "拼图式闯关_拼图奖励物_未解锁.webp",
                      "通用_字体_繁体中文_描边字体.png",
                      "通用_字体_繁体中文_渐变字体.png",
                  });
}

void ResLoadController::load(const std::shared_ptr<Batch>& batch, const Callback& done) {
    if (batch->isLoaded) {
        if (done) done();
        return;
    }
    if (done) batch->waiters.push_back(done);
    if (std::exchange(batch->isLoading, true)) return;
    _startLoadResAsync(batch->files, [batch] {
        batch->isLoaded = true;
        for (const Callback& waiter : std::exchange(batch->waiters, {})) waiter();
    });
}

void ResLoadController::_startLoadResAsync(const Files& files, const Callback& done) {
    if (files.empty()) return done();
    const auto missing = std::make_shared<size_t>(files.size());
    for (const std::string& file : files) {
        engine::TextureCache::get().addImageAsync(file, [missing, done, file](engine::Texture* texture) {
            if (!texture) base::log::warning("shell", "ResLoadController: failed to load texture: %s", file.c_str());
            if (--*missing == 0) done();
        });
    }
}
