#include "drovik/services/VornAd.h"

namespace vornprotocol {

VornAd* VornAd::getInstance() {
    static auto* instance = new VornAd;
    return instance;
}

void VornAd::show(const std::string& placement, const Callback& closed) {
    if (const auto impl = _impl) impl->show(placement, closed);
}

bool VornAd::hasVideo(const std::string& placement) {
    const auto impl = _impl;
    return impl && impl->hasVideo(placement);
}

void VornAd::showVideo(const std::string& placement, const Callback& first, const Callback& second) {
    if (const auto impl = _impl)
        impl->showVideo(placement, first, second);
    else if (second)
        second();
}

void VornAd::cancelShowCallback() {
    if (const auto impl = _impl) impl->cancelShowCallback();
}

}  // namespace vornprotocol
