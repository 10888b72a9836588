// Who knows where this install came from. Each question is a line in the log, and is answered a second later.
//   referrer=utm_source=vungle             the store's; an organic install unless set
//   facebook=gems://fb.sample?pid=p1       Facebook's; "null" unless set
// The others are silent unless set:
//   broadcast=gclid=1                      the referrer of the install's broadcast
//   provider=CAMPAIGN,SUB_CHANNEL          Facebook's content provider
//   adjust=CHANNEL,SUB_CHANNEL,CREATIVE,PRICE    comes unasked, after each start
// The advertising id is that of Device.cpp, with its settings.

#include <sstream>

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "host/Phone.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

constexpr std::string_view Attribution = "com/facebook/appevents/b/AdSourceUtils";
constexpr double SecondsToAnswer = 1, SecondsToReport = 15;

struct Referrer {
    const char *question, *entry, *setting, *usual;
};

constexpr Referrer Referrers[] = {
    {"callGoogleReferrerApi", "receiveGoogleReferrerApi", "referrer", "utm_source=google-play&utm_medium=organic"},
    {"callFacebookApi", "receiveFacebookApi", "facebook", "null"},
    {"requestGoogleReferrerBroadcast", "receiveGoogleReferrerBroadcast", "broadcast", nullptr},
};

/// What stands between the commas of a setting; those that it lacks are empty.
std::array<std::string, 4> fieldsOf(Phone& phone, const char* setting) {
    std::array<std::string, 4> fields;
    std::istringstream text(phone.settings().text(setting));
    for (std::string& field : fields) std::getline(text, field, ',');
    return fields;
}

void hear(Phone& phone, const char* question, std::function<void()> answer) {
    phone.answer(Attribution, question, [=] {
        base::log::info("host", "%s", question);
        answer();
    });
}

void answerQuestions(Phone& phone) {
    for (const Referrer& each : Referrers) {
        hear(phone, each.question, [&] {
            if (!each.usual && !phone.settings().has(each.setting)) return;
            const std::string referrer = phone.settings().text(each.setting, each.usual ? each.usual : "");
            phone.tell(SecondsToAnswer, Attribution, each.entry, referrer);
        });
    }
    hear(phone, "callFacebookContentProvider", [&] {
        const auto fields = fieldsOf(phone, "provider");
        if (phone.settings().has("provider"))
            phone.tell(SecondsToAnswer, Attribution, "receiveFacebookContentProvider", fields[0], fields[1]);
    });
    hear(phone, "requestServerDate", [&] {
        phone.later(SecondsToAnswer, [&] {
            host::table()->ask(Platform, "setLongForKey", "ReturnServerLoginDate2", int(base::clock::wallSeconds()));
            phone.tell(0, Attribution, "nativeSendLog");
        });
    });
    hear(phone, "sendUserRetain", [] {});
}

/// The game finds it among the phone's preferences.
void offerAdvertisingId(Phone& phone) {
    const auto leave = [&phone](const std::string& id) {
        for (const char* key : {"preferences/adsource_idfa", "preferences/adsource_idfa_real"})
            phone.memory().set(key, id);
    };
    const std::string id =
        phone.settings().text("advertising_id", phone.memory().get<std::string>("device/advertising id"));
    const double delay = phone.settings().number("advertising_id_delay");
    leave(delay > 0 ? "" : id);
    if (id.empty()) return;
    phone.later(delay, [=] { leave(id); });
    phone.tell(delay, Attribution, "nativeCallS2S");
}

void install(Phone& phone) {
    answerQuestions(phone);
    offerAdvertisingId(phone);
    phone.tell(SecondsToReport, Attribution, "nativeSendLog");
    if (const auto fields = fieldsOf(phone, "adjust"); phone.settings().has("adjust")) {
        phone.tell(SecondsToAnswer, Attribution, "receiveAdjustAdSource", fields[0], fields[1], fields[2],
                   base::leadingNumber(fields[3]));
    }
}

const Service service("install source", install);

}  // namespace

}  // namespace desktop
