#pragma once

#include "ActivityLib/Base/pages/Pages.h"

namespace actlib {

class ALBaseRuntime;

/// An event's main page. It holds itself from `new` until `closed`, and takes its layer with it.
class ALBaseDetailPage : public engine::Ref {
public:
    ~ALBaseDetailPage() override;

    /// There from `showAt` on, also when the scene is missing.
    engine::RefPtr<Page> layer;
    Continuation closeCallback;

    /// Makes this the runtime's page.
    virtual void init(ALBaseRuntime* runtime);
    /// Without its scene, the page is `closed` in the next frame and hears nothing else.
    virtual void showAt(engine::Node* parent);
    /// Before the scene's "初始化".
    virtual void initQuiverVars() = 0;
    /// A moment after it.
    virtual void doAfterDisplayed() = 0;

    /// Whether the opponents' scores are those of now.
    virtual void botsUpdated(bool updated) {}
    virtual void pageClicked(bool closing) {}
    virtual void doWhileTimeOut() {}
    virtual void onNotifyDevelopment(const QuiverNotifyData& told);

    /// Lets the scene play its "关闭", which ends in "点击关闭".
    void quit();
    /// Runs the callback and lets go of the page; only the first call does.
    virtual void closed();
    /// Lets go of the page without running the callback.
    void discard();

protected:
    bool hasScene() const { return layer && layer->getQuiverVornManager(); }
    /// True the first time only: for buttons that close the page.
    bool beginClosing() { return !std::exchange(_closing, true); }
    bool isClosing() const { return _closing; }
    /// A job or an action of the layer, which ends with the page.
    void later(std::string_view job, float seconds, Continuation work);
    void later(float seconds, Continuation work) { after(seconds, layer.get(), guarded(this, std::move(work))); }

    ALBaseRuntime* runtime = nullptr;

private:
    engine::WeakPtr<engine::Ref> _runtimeLives;
    bool _closing = false, _released = false;
};

}  // namespace actlib
