// What a phone would hand on to services of analytics and attribution. Here each is a line in the log.

#include "base/Log.h"
#include "base/Texts.h"
#include "host/Phone.h"

namespace desktop {

namespace {

using Text = std::string;

// Events that carry no arguments. install() registers each with an empty argument list, so its
// line in the log is the bare name.
constexpr const char* PlainEvents[] = {
    "EventUserAdWorthGet0005",
    "EventUserDay0Mins20",
    "EventUserDay0Mins40",
    "EventUserDay0Mins60",
    "EventUserDay1Mins120",
    "EventUserEvery10Mins",
    "EventUserDay1Login",
    "sendEventUserAdWorthTest11111",
    "sendEventUserAdWorthTest22222",
    "sendEventUserAdWorthTest33333",
    "sendEventUserAdWorthTest44444",
    "sendEventUserAdWorthTest55555",
};

// An empty text is written as a pair of quotes, so that it still takes its place in the line and
// the arguments after it don't seem to move up.
std::string toWord(const Text& text) {
    return text.empty() ? "\"\"" : text;
}
// Takes int and float arguments too, as both convert to double. %g keeps six significant digits
// and drops trailing zeros: 0.50 becomes "0.5", and 1234567 becomes "1.23457e+06".
std::string toWord(double number) {
    return base::format("%g", number);
}

// The fold starts with the method's name and adds a space and a word for each argument:
// "sendTiktokEvent" with "buy" and 0.5 gives "sendTiktokEvent buy 0.5". Without arguments the name
// alone remains.
template <class... Arguments>
void writeLine(const char* method, const Arguments&... arguments) {
    base::log::write(base::log::Priority::Info, "host", (std::string(method) + ... + (" " + toWord(arguments))));
}

// The argument types can't be deduced and must be spelled out in the order of the call. The
// handler keeps only the pointer to the name, so pass a literal or something else that lasts as
// long.
template <class... Arguments>
void logCallsOf(Phone& phone, const char* method) {
    phone.answer(Platform, method, [method](const Arguments&... arguments) { writeLine(method, arguments...); });
}

void install(Phone& phone) {
    for (const char* method : PlainEvents) logCallsOf<>(phone, method);
    logCallsOf<Text, Text>(phone, "SendGoogleAnalyticsEventLog");
    logCallsOf<Text>(phone, "SetGoogleAnalyticsUserID");
    logCallsOf<Text, Text, Text, float>(phone, "sendOnAdShowEvent");
    logCallsOf<float>(phone, "sendFacebookIAAEvent");
    logCallsOf<int, float>(phone, "EventUserAdWorthEventAllIn1");
    logCallsOf<Text, float, Text>(phone, "logFacebookCustomEvent");
    logCallsOf<Text, Text>(phone, "EventUserLogCustomerEvent");
    logCallsOf<Text, Text>(phone, "EventUserAdWorthLogCustomerEvent");
    logCallsOf<float>(phone, "EventUserAdWorthChanged");
    logCallsOf<Text, float>(phone, "sendTiktokEvent");
    logCallsOf<float, Text, Text, Text>(phone, "sendAdjustAdRevenue");

    // Tokens stay out of the log.
    phone.answer(Platform, "initTiktokSDK", [](Text, Text) { writeLine("initTiktokSDK"); });
    // The unnamed text is accepted but never reaches writeLine(). logCallsOf() would write every
    // argument, so an event with a token needs a handler of its own like this one.
    phone.answer(Platform, "sendAdjustAWEEvent", [](Text, float value) { writeLine("sendAdjustAWEEvent", value); });
}

const Service service("events", install);

}  // namespace

}  // namespace desktop
