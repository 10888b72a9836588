/*
 * Passes script error reports to the log as warnings, through one static observer, because it must
 * outlive the trees that take it.
 */
#include "drovik/script/QuiverTreeDebugObserver.h"

#include "base/Log.h"

void logScriptErrors() {
    struct Observer : QuiverTreeDebugObserver {
        void errorReported(const std::string& report) override {
            base::log::write(base::log::Priority::Warning, "script", report);
        }
    };
    static Observer observer;
    QuiverTreeDebugObserver::current = &observer;
}
