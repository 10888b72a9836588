#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

const char* kDialogTitle = "Assertion failed!";

void HXASSERT(bool condition, const std::string& message, AssertLevel level) {
    if (condition || level != AssertDialog) return;
    // Of several dialogs only the last is heard, so each message is logged at once.
    base::log::error("assertion", "%s", message.c_str());
    HollixPlatform::showDialog(kDialogTitle, message, {"退出"}, [message](int button) {
        if (button != 0) return;
        engine::Scheduler::get().runOnMainThread([message] {
            base::log::error("sdk", "The game ends: %s", message.c_str());
            engine::Director::get().end();
        });
    });
}
