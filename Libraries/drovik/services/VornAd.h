#pragma once

#include <functional>
#include <memory>
#include <string>

namespace vornprotocol {

/// What shows the ads of scenes. This one has none: it never calls back.
class VornAdImpl {
public:
    using Callback = std::function<void()>;

    /// An interstitial; `closed` is called once, when it is over.
    virtual void show(std::string placement, const Callback& closed) {}
    virtual bool hasVideo(std::string placement) { return false; }
    /// A rewarded video. Exactly one of the two is called, when it is over.
    virtual void showVideo(std::string placement, const Callback& first, const Callback& second) {}
    /// Forgets the callbacks of what is still being shown.
    virtual void cancelShowCallback() {}
    virtual ~VornAdImpl() = default;
};

/// Through which scripts of scenes ask for ads. The game installs who shows them.
class VornAd {
public:
    using Callback = VornAdImpl::Callback;

    static VornAd* getInstance();

    /// With null, a video ends at once with its second callback, and nothing else is ever called.
    void setVornAdImpl(const std::shared_ptr<VornAdImpl>& impl) {
        _impl = impl;
        _installed = impl != nullptr;
    }
    /// False while nobody can show an ad, and so nobody calls back.
    bool isInstalled() const { return _installed; }

    void show(const std::string& placement, const Callback& closed);
    bool hasVideo(const std::string& placement);
    void showVideo(const std::string& placement, const Callback& first, const Callback& second);
    void cancelShowCallback();

private:
    std::shared_ptr<VornAdImpl> _impl = std::make_shared<VornAdImpl>();
    bool _installed = false;
};

}  // namespace vornprotocol
