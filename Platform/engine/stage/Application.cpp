/*
 * Carries the life cycle of the application to its hooks and answers questions about language and
 * platform. Launching runs the start hooks in order, and the background flag makes sure that
 * entering and leaving the background take turns. The language methods build on each other: the
 * locale gives a code, and the code gives a number.
 */
#include "engine/stage/Application.h"

#include <cstdlib>

#include "engine/events/EventDispatcher.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"
#include "host/Java.h"

namespace engine {

namespace {

Application* theOne = nullptr;

/// Such as "de_DE" or "zh_TW". On a phone, no variable has it.
std::string findLocale() {
    if (host::java()) return host::call<std::string>(host::NativeUtils, "getLocale");
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        // The first variable that is set and not empty wins, so LC_ALL goes before LANG.
        if (value && *value) return value;
    }
    return "";
}

}  // namespace

Application::Application() {
    theOne = this;
}

Application::~Application() {
    // An older application that ends late must not clear a newer one that has taken its place.
    if (theOne == this) theOne = nullptr;
}

Application* Application::get() {
    return theOne;
}

bool Application::launch() {
    initGLContextAttrs();
    if (!applicationDidFinishLaunching()) return false;
    applicationDidBecomeActive();
    return true;
}

void Application::enterBackground() {
    // Does nothing when already in the background, so the hook runs once per stay.
    if (std::exchange(_background, true)) return;
    EventDispatcher::get().cancelAllTouches();
    applicationDidEnterBackground();
    // Comes last so that settings changed in the hook above are written too.
    Settings::get().flushAndWait();
}

void Application::enterForeground() {
    if (!std::exchange(_background, false)) return;
    applicationWillEnterForeground();
    applicationDidBecomeActive();
}

std::string Application::getCurrentLanguageCode() {
    const std::string locale = findLocale();
    // "de_DE.UTF-8" becomes "de". A locale such as "C" or an empty one does not have two letters
    // and ends as "en" below.
    const std::string language = locale.substr(0, locale.find_first_of("_.@"));
    if (language == "zh") {
        const bool traditional = locale.find("TW") != std::string::npos || locale.find("HK") != std::string::npos;
        return traditional ? "zh-Hant" : "zh-Hans";
    }
    return language.size() == 2 ? language : "en";
}

int Application::getCurrentLanguage() {
    // The position in this list is the number returned, so the order must stay and new codes
    // belong at the end.
    static constexpr std::string_view codes[] = {"en", "zh", "fr", "it", "de", "es", "nl", "ru", "ko",
                                                 "ja", "hu", "pt", "ar", "nb", "pl", "tr", "uk", "ro",
                                                 "bg", "th", "hi", "ms", "in", "vi", "tl"};
    // Cutting to two letters brings "zh-Hans" and "zh-Hant" back to "zh", number 1. Unlisted
    // languages give 0, the same as English.
    const auto found = std::ranges::find(codes, getCurrentLanguageCode().substr(0, 2));
    return found == std::end(codes) ? 0 : int(found - codes);
}

bool Application::openURL(const std::string& url) {
    return host::call<bool>(host::NativeUtils, "openURL", url);
}

void Application::showMessageBox(const std::string& text, const std::string& title) {
    host::call(host::NativeUtils, "showMessageBox", title, text);
}

}  // namespace engine
