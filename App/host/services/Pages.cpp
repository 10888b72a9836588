// Store, mail, links, sharing, updates and the system's own pages. A card shows what would open, and nothing opens.

#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "host/Phone.h"

namespace desktop {

namespace {

// Answers the game's requests for pages outside it with cards that tell what would have opened.
// Cards with a fixed text are registered through page(); those that need the arguments of the call
// are put together in their own handlers. showStore() serves the store requests as well as the
// "Update" button of showUpdate(), which comes back after each such press while the update is
// forced.
void showStore(const std::string& package) {
    Phone::get().show({"Store", "The store would open at " + package + "."});
}

/// There is no way past a forced update but to leave the game.
void showUpdate(const std::string& package, bool isForced) {
    // Captures by value, because the button is pressed after showUpdate() has returned.
    const auto choose = [=](int button) {
        const bool isWanted = button == 1;
        if (isWanted) showStore(package);
        // Pressing "Update" installs nothing here, so the forced card is shown again after the
        // store's. Only another button leads out, by ending the Director on the main thread. When
        // the update isn't forced, "Later" does nothing.
        if (isForced && isWanted) showUpdate(package, true);
        if (isForced && !isWanted) engine::Scheduler::get().runOnMainThread([] { engine::Director::get().end(); });
    };
    if (isForced)
        Phone::get().show({"Update required", "To play on, install " + package + ".", {"Quit", "Update"}, choose});
    else
        Phone::get().show(
            {"Update available", "There is a new version of " + package + ".", {"Later", "Update"}, choose});
}

void install(Phone& phone) {
    const auto answer = [&](const char* method, auto function) { phone.answer(Platform, method, function); };
    // Each handler owns a copy of its card, so it can be shown again at every call.
    const auto page = [&](const char* method, Card card) { answer(method, [&phone, card] { phone.show(card); }); };

    answer("showMarket", showStore);
    answer("showMarketForHollix", showStore);
    answer("showSelfMarket", [] { showStore(host::packageName()); });
    page("showEvaluate", {"Rate this game", "The store would ask for your stars now."});
    answer("showUpdateGameDialog", showUpdate);
    // The same card as above, but here the game passes only the package, and the update is always
    // forced.
    answer("forceUpdateGame", [](const std::string& package) { showUpdate(package, true); });

    answer("sendMail", [&](std::string address, std::string subject, std::string body) {
        // The blank line before the body is added only when there is a body, so a mail without one
        // ends with its subject.
        phone.show({"Mail", "To: " + address + "\nSubject: " + subject + (body.empty() ? "" : "\n\n" + body)});
    });
    // The game is told that the link was opened, although only a card appears.
    phone.answer(host::NativeUtils, "openURL", [&](std::string address) {
        phone.show({"Link", "The browser would open " + address});
        return true;
    });
    phone.answer(host::NativeUtils, "shareText", [&](std::string text) { phone.show({"Share", text}); });

    page("showPrivacySettings", {"Privacy", "The privacy settings would open."});
    page("jumpToAppSettings", {"Settings", "The system's settings for this game would open."});
    page("showAutoStartPermissionDialog", {"Start by itself", "The game may have to start by itself to notify you."});
    page("openAutoStartSettings", {"Settings", "The system's settings for starting by itself would open."});
    answer("isPrivacySettingsButtonEnabled", [] { return false; });
    answer("isAutoStartPermissionNeeded", [] { return false; });
    // Answers with no text at all, which is not the same as an empty one.
    answer("getAutoStartGuideText", [] { return std::optional<std::string>(); });
}

const Service service("pages", install);

}  // namespace

}  // namespace desktop
