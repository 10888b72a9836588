#pragma once

#include <functional>
#include <string>

#include "engine/values/Ref.h"

namespace ririr {

/// One delayed call. It is lent from a pool by `addCallBack` and goes back by itself.
class CallBackNode : public engine::Ref {
public:
    /// What the log says when the call comes.
    CallBackNode* setDebugLog(const std::string& text);

    /// The call will not come. Does nothing once it came.
    void stopCallBack();

private:
    friend CallBackNode* addCallBack(std::function<void()> callback, float delay);

    void update();
    void putBack();

    std::function<void()> _callback;  ///< Empty while nobody uses this object.
    std::string _debugText;
};

/// Calls once after so many seconds, whatever is on stage. What the callback touches must live until then.
CallBackNode* addCallBack(std::function<void()> callback, float delay);

}  // namespace ririr
