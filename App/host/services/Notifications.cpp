// Notifications come as cards at their time, a moment in milliseconds since 1970. They end with the program.
//   notifications=on, off   in place of the answer that the player gave, which is remembered

#include "base/Clock.h"
#include "host/Phone.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

/// All but the permission belongs to the host's thread.
class Notifications {
public:
    explicit Notifications(Phone& phone) : _phone(phone) {}

    void tellPermission() { _phone.tell(0, CallNative, "nativeNotificationPermissionResult", isAllowed()); }

    void askPermission() {
        // A permission already given, or one fixed by the setting, is reported without a card. A
        // remembered refusal doesn't count as settled: the next request asks again.
        if (isAllowed() || _phone.settings().has("notifications")) return tellPermission();
        _phone.show(
            {"Notifications", "May this game send you notifications?", {"Don't allow", "Allow"}, [this](int button) {
                 // Stored first, because tellPermission() reads the answer back through
                 // isAllowed().
                 _phone.memory().set(Permission, int64_t(button == 1));
                 tellPermission();
             }});
    }

    // A plan with the same id is replaced. Its timer isn't stopped but comes to nothing: if "a" is
    // scheduled twice, as numbers 1 and 2, the first timer calls trigger("a", 1), finds number 2
    // and returns.
    void schedule(const host::Record& record, const host::TextMap& extras) {
        const std::string id = record.text("id");
        _planned[id] = {record, extras, ++_newest};
        // From milliseconds to seconds from now: a triggerTime of 10000 at second 7 waits 3
        // seconds. A moment already past gives a negative wait, which is raised to 0, so the
        // notification comes at once.
        const double wait = double(record.number("triggerTime")) / 1000 - base::clock::wallSeconds();
        _phone.later(std::max(0.0, wait), [this, id, number = _newest] { trigger(id, number); });
    }

    // The timer runs on, but trigger() no longer finds the id. _newest isn't reset, so a new plan
    // under the same id can't be taken for the cancelled one.
    void cancel(const std::string& id) { _planned.erase(id); }
    void cancelAll() { _planned.clear(); }

    // An unknown id is answered too, with isFound false and the fields of an empty record.
    void tellOf(const std::string& id) const {
        const bool isFound = _planned.contains(id);
        const host::Record record = isFound ? _planned.at(id).record : host::Record();
        host::entries().ask(CallNative, "nativeQueryNotificationResult", isFound, id, record.text("title"),
                            record.text("body"), record.number("triggerTime"), record.number("repeatInterval"),
                            int(record.number("state")));
    }

    void tellOfAll() const {
        host::Records records;
        for (const auto& [id, planned] : _planned) records.push_back(planned.record);
        host::entries().ask(CallNative, "nativeQueryAllNotificationsResult", records);
    }

private:
    static constexpr auto Permission = "notifications/allowed";

    struct Planned {
        host::Record record;
        host::TextMap extras;
        int number;  ///< Tells it from an earlier one of the same id.
    };

    // The setting wins; the remembered answer is only what it falls back on.
    bool isAllowed() const { return _phone.settings().isOn("notifications", _phone.memory().get<bool>(Permission)); }

    void trigger(const std::string& id, int number) {
        if (!_planned.contains(id) || _planned.at(id).number != number) return;
        // Taken out of the map before anything is shown, so a notification without repetition is
        // no longer found by queries once it is due. A repeated one is put back by schedule()
        // below.
        Planned due = std::move(_planned.extract(id).mapped());
        // Holds copies, since the button is pressed after this method has returned.
        const auto choose = [id, extras = due.extras](int button) {
            if (button == 1) host::entries().ask(CallNative, "nativeOnNotificationClicked", id, extras);
        };
        // Without permission only the card is left out. The repetition goes on, so a permission
        // given later lets the next one appear.
        if (isAllowed()) _phone.show({due.record.text("title"), due.record.text("body"), {"Dismiss", "Open"}, choose});

        const int64_t interval = due.record.number("repeatInterval");
        if (interval <= 0) return;
        // Counts from now and not from the planned moment: with an interval of 60000, one planned
        // for 100000 that comes at 100250 is next due at 160250. Rounds missed meanwhile are not
        // made up for.
        due.record.numbers["triggerTime"] = base::clock::wallMilliseconds() + interval;
        schedule(due.record, due.extras);
    }

    Phone& _phone;
    std::map<std::string, Planned> _planned;
    int _newest = 0;
};

void install(Phone& phone) {
    // Never destroyed, because timers and open cards hold its address.
    static Notifications& all = *new Notifications(phone);
    const auto answer = [&](const char* method, auto function) { phone.answer(Platform, method, function); };

    answer("checkNotificationPermission", [] { all.tellPermission(); });
    answer("requestNotificationPermission", [] { all.askPermission(); });
    answer("scheduleNotification", [&](std::string id, std::string title, std::string body, int64_t time,
                                       int64_t interval, host::TextMap extras) {
        const host::Record record{{{"id", id}, {"title", title}, {"body", body}},
                                  {{"triggerTime", time}, {"repeatInterval", interval}, {"state", 0}}};
        // A wait of 0 hands the work to the host's thread, the only one that may touch the plans,
        // as no lock guards them. The handlers below do the same, and copy their arguments because
        // the call is over by then.
        phone.later(0, [=] { all.schedule(record, extras); });
    });
    answer("cancelNotification", [&](std::string id) { phone.later(0, [=] { all.cancel(id); }); });
    answer("cancelAllNotifications", [&] { phone.later(0, [] { all.cancelAll(); }); });
    answer("queryNotification", [&](std::string id) { phone.later(0, [=] { all.tellOf(id); }); });
    answer("queryAllNotifications", [&] { phone.later(0, [] { all.tellOfAll(); }); });
}

const Service service("notifications", install);

}  // namespace

}  // namespace desktop
