#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "component_framework/CoreLayer.h"

namespace ririr {

/// The screen of the launch: loads files without holding up the picture, tells how far it is, then calls its owner.
/// "LoadingLayer" in scene files.
///
///     auto* loading = LoadingLayer::creatLoadingUI("ui/loading");
///     scene->addChild(loading);
///     loading->setProLoadRes({"ui/gems.plist", "music.mp3"});
///     loading->finishCallBack = [=] { loading->goOut(); };
///     loading->startLoadRes([](int loaded, int total, const std::string& file) { … });
class LoadingLayer : public CoreLayer {
public:
    using Step = std::function<void(std::function<void()> goOn)>;
    using Progress = std::function<void(int loaded, int total, const std::string& file)>;

    static LoadingLayer* create() { return engine::create<LoadingLayer>(); }
    /// Null when there is no such scene, or when its root is no loading layer.
    static LoadingLayer* creatLoadingUI(const std::string& file);

    std::function<void()> finishCallBack;

    /// Sounds (".mp3"), sheets (".plist") and pictures. Others count as loaded at once, and missing ones too.
    virtual void setProLoadRes(const std::vector<std::string>& files) { _files = files; }
    /// Done one after the other when there are no files to load. Each calls `goOn` at its end.
    virtual void setProLoadCf(const std::vector<Step>& steps) { _steps = {steps.begin(), steps.end()}; }
    virtual void startLoadRes(Progress progress);

    /// Fades out and leaves its parent.
    void goOut();

    // ---- What `startLoadRes` is made of

    void loadingRes();
    void loadResCallback(const std::string& file);
    void handleCfs();

private:
    void load(const std::string& file, const std::function<void()>& done);

    Progress _progress;
    int _total = 0, _loaded = 0;
    int _start = 0;  ///< Counts starts: files of an earlier one no longer count.
    std::vector<std::string> _files;
    std::deque<Step> _steps;
};

using LoadingLayerLoader = drovik::LoaderOf<LoadingLayer>;

}  // namespace ririr
