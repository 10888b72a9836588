// The SDK's dialog, which answers with its button, and the engine's message box, which doesn't.

#include "host/Phone.h"

namespace desktop {

namespace {

void install(Phone& phone) {
    phone.answer(Platform, "showDialog", [&](std::string title, std::string text, host::Texts buttons) {
        if (buttons.empty()) return phone.show({title, text});
        const auto answer = [](int button) { host::entries().ask(CallNative, "nativeDialogCallBack", button); };
        phone.show({title, text, buttons, answer});
    });
    phone.answer(host::NativeUtils, "showMessageBox", [&](std::string title, std::string text) {
        phone.show({title, text});
    });
}

const Service service("dialogs", install);

}  // namespace

}  // namespace desktop
