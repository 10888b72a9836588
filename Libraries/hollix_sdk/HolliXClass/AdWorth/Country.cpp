// How `AdWorthUtils` finds the player's country.

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/Services.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"

namespace ad {

using namespace worth;

namespace {

constexpr char CountryOfAddress[] = "awu_2oi2_ci1";

// The address's country comes first, and the other two keys count only while it is empty. Of the
// three, `_getCountryFromIp1` writes just the first.
std::string storedCountry() {
    for (const char* key : {CountryOfAddress, "awu_2oi2_ci2", "awu_2oi2_ci3"})
        if (std::string country = settings().getText(key); !country.empty()) return country;
    return "";
}

}  // namespace

std::string AdWorthUtils::getUserCountry() {
    if (_country.empty()) _readCountry();
    return _country;
}

void AdWorthUtils::getCountry(const std::function<void(std::string)>& callback) {
    // An empty function must not get into the list, since calling it later would throw.
    if (!callback) return;
    if (!_country.empty()) return callback(_country);
    // It has to be in the list before the search, which may find the country at once and then
    // calls all who wait.
    _countryCallbacks.push_back(callback);
    _readCountry();
}

// The country of the install's source beats the stored one. The service is asked only when the
// source names none and the stored one brings no change, so a stored country that is already in
// use is checked anew.
void AdWorthUtils::_readCountry() {
    const std::string attributed = adsource::AdSourceUtils::getInstance()->getCountryCode();
    const std::string country = attributed.empty() ? storedCountry() : attributed;
    if (!country.empty() && country != _country)
        _onCountryReallyChanged(country);
    else if (attributed.empty())
        _getCountryFromIp1();
}

void AdWorthUtils::_getCountryFromIp1() {
    ask("ad_account", "/adsaccount/www/getCountry.php", [this](Text body) {
        // "DE\n" becomes "DE" and passes; an error page is too long and is dropped, which leaves
        // the country as it was.
        const std::string country = trimmed(body);
        if (country.empty() || country.size() > 3)
            return base::log::warning(LogTag, "the country that came is none: %zu bytes", body.size());
        // This must come before the refresh, which ignores its argument and reads the country back
        // from the settings.
        settings().set(CountryOfAddress, country);
        if (country != _country) refreshOnCountryChanged(country);
    });
}

void AdWorthUtils::_onCountryReallyChanged(Text country) {
    // Set before anyone is told, so that a callback that asks for the country again gets the new
    // one.
    _country = country;
    AdWorthLogSender::getInstance()->onAdWorthCountryGot(country);
    vornAnalytics::VornGoogleAnalytics::getInstance()->onAdWorthCountryGot(country);
    readEcpmFromServer();
    // The list is emptied before the calls. A callback may thus add another without disturbing
    // this loop, and each is called once.
    for (const auto& callback : std::exchange(_countryCallbacks, {})) callback(country);
}

}  // namespace ad
