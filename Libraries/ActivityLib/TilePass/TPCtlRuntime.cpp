#include "ActivityLib/TilePass/TPCtlRuntime.h"

#include "ActivityLib/TilePass/TPCtlDetailPage.h"
#include "ActivityLib/TilePass/TPCtlEntry.h"
#include "base/Clock.h"

namespace actlib {

using engine::Scheduler;

namespace {

int64_t startOfMonth(int64_t time, int monthsLater) {
    const std::tm now = base::clock::toLocal(double(time));
    std::tm first{};
    first.tm_year = now.tm_year;
    first.tm_mon = now.tm_mon + monthsLater;
    first.tm_mday = 1;
    return int64_t(base::clock::fromLocal(first));
}

}  // namespace

int TPCtlRuntime::getSecsLeft() const {
    const int64_t now = getTimeNow();
    return userData->getTSActivated() < startOfMonth(now, 0) ? -1 : int(startOfMonth(now, 1) - now);
}

bool TPCtlRuntime::isMonthOver() {
    return roundIsValid() && serverTime() > 0 && getSecsLeft() < 0;
}

void TPCtlRuntime::doAfterInit() {
    ALBaseRuntime::doAfterInit();
    if (!roundIsValid()) return;
    if (!isMonthOver()) return watchMonth();
    userData->setWon(true);
    askFor(detailPagePending);
}

void TPCtlRuntime::watchMonth() {
    const std::string job = "SCH_TilePassTimeCheck_" + conf->getKey4UserData();
    const auto check = [this, job](float) {
        if (!isMonthOver()) return;
        userData->setWon(true);
        Scheduler::get().unschedule(this, job);
    };
    Scheduler::get().schedule(check, this, job, 1.0f);
}

bool TPCtlRuntime::startANewCycle() {
    const bool started = ALBaseRuntime::startANewCycle();
    if (active) startANewRound();
    return started;
}

bool TPCtlRuntime::startANewRound() {
    if (!ALBaseRuntime::startANewRound()) return false;
    watchMonth();
    return true;
}

void TPCtlRuntime::endRound(int64_t time) {
    ALBaseRuntime::endRound(time);
    endCycle(time);
}

ALBaseEntry* TPCtlRuntime::createEntry() {
    entry = engine::RefPtr<TPCtlEntry>::adopt(TPCtlEntry::create(this));
    return entry.get();
}

void TPCtlRuntime::showDetailPage(Continuation done) {
    open(TPCtlDetailPage::create(this), std::move(done));
}

}  // namespace actlib
