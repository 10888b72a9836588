/*
 * Gives the activity base the streak's two views, a fresh icon and a page opened on demand, and
 * sets a startup page's activation variable to "0".
 */
#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/WinStreakTen/WinStreakDetailPage.h"
#include "ActivityLib/WinStreakTen/WinStreakEntry.h"

namespace actlib {

/// Makes the win streak's icon and page.
class WinStreakCtlRuntime : public ALBaseRuntime {
public:
    ALBaseEntry* createEntry() override { return makeEntry<WinStreakEntry>(); }
    void showDetailPage(Continuation done) override { open(new WinStreakDetailPage, std::move(done)); }
    void setQuiver4StartupPage(Page* page) override { page->setCoderDataVar("P-是否已激活", "0"); }
};

}  // namespace actlib
