/*
 * Runs a loading screen: startLoadRes plays the loading timeline, then either requests all listed
 * files in one go or, with an empty list, works through the queued steps one at a time. Both ways
 * end in finishCallBack, and the steps are left alone when there are files. Leaving the screen is
 * up to the owner, through goOut.
 */
#include "component_framework/LoadingLayer.h"

#include "component_framework/AudioCtrl.h"
#include "component_framework/PackagedFiles.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"

namespace ririr {

namespace {

constexpr char LoadingTimeline[] = "动画_加载中", OutTimeline[] = "动画_加载中_out";
constexpr float Soon = 0.01f, OutTime = 0.2f;

}  // namespace

LoadingLayer* LoadingLayer::creatLoadingUI(const std::string& file) {
    drovik::NodeLoaderLibrary* library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    vornutils::registerLoader<LoadingLayerLoader>(*library, "LoadingLayer");
    registerCoreLoaders(*library);
    return dynamic_cast<LoadingLayer*>(loadByDrovikFile(file, library));
}

void LoadingLayer::startLoadRes(Progress progress) {
    _progress = std::move(progress);
    // The timeline starts before the loading, since files that count at once can reach
    // finishCallBack inside loadingRes, and a goOut from there must not have its timeline
    // replaced.
    playAnimation(LoadingTimeline);
    loadingRes();
}

void LoadingLayer::goOut() {
    playAnimation(OutTimeline);
    runAction(engine::Sequence::create(engine::Delay::create(OutTime), engine::RemoveSelf::create()));
}

// ---- Files

void LoadingLayer::loadingRes() {
    if (_files.empty()) return scheduleOnce([this](float) { handleCfs(); }, "SCH_HandleCfs", Soon);
    const engine::RefPtr<LoadingLayer> alive(this);
    const int start = ++_start;
    // Both counters are set before the loop, because a file of another kind calls back while load
    // is still running.
    _loaded = 0;
    _total = int(_files.size());
    const auto files = _files;
    for (const std::string& file : files) {
        load(file, [self = engine::WeakPtr<LoadingLayer>(this), start, file] {
            if (self && self->_start == start) self->loadResCallback(file);
        });
    }
}

void LoadingLayer::load(const std::string& file, const std::function<void()>& done) {
    // Looks anywhere in the path, and the first match wins: "a.mp3.png" is taken for a sound.
    const auto has = [&](const char* ending) { return file.find(ending) != file.npos; };
    auto& textures = engine::TextureCache::get();
    if (has(".mp3")) {
        AudioCtrl::getInstance()->preload(file, [done](const std::string&) { done(); });
    } else if (has(".plist")) {
        textures.addImageAsync(getImagePath(file), [done, file](engine::Texture* texture) {
            if (texture) engine::SpriteFrameCache::get().addSheet(file, texture);
            done();
        });
    } else if (has(".png") || has(".jpg") || has(".webp")) {
        textures.addImageAsync(getImagePath(file), [done](engine::Texture*) { done(); });
    } else {
        done();
    }
}

void LoadingLayer::loadResCallback(const std::string& file) {
    const engine::RefPtr<LoadingLayer> alive(this);
    ++_loaded;
    // Two files give 1 of 2, then 2 of 2, and only then finishCallBack.
    if (const auto progress = _progress) progress(_loaded, _total, file);
    if (_loaded < _total) return;
    if (const auto finish = finishCallBack) finish();
}

// ---- Steps

void LoadingLayer::handleCfs() {
    const engine::RefPtr<LoadingLayer> alive(this);
    if (_steps.empty()) {
        if (const auto finish = finishCallBack) finish();
        return;
    }
    const Step step = std::move(_steps.front());
    // Taken out before it runs, so the next handleCfs finds the following step.
    _steps.pop_front();
    if (!step) return;
    step([self = engine::WeakPtr<LoadingLayer>(this)] {
        // Going through the scheduler keeps steps that finish at once from nesting inside each
        // other.
        if (self) self->scheduleOnce([layer = self.get()](float) { layer->handleCfs(); }, "SCH_GoNextCF", Soon);
    });
}

}  // namespace ririr
