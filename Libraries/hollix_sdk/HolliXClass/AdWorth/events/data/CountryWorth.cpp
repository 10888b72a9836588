// What `AdWorthEventDataUtils` knows of countries.

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"

namespace ad::event {

namespace {

// The codes have two letters and one space between them. getCountryWorth relies on that spacing,
// so a new code must keep it.
struct Countries {
    float factor;
    std::string_view codes;
};

// clang-format off
constexpr Countries countryWorth[] = {
    {1.35f, "JP"}, {1.2f, "US"}, {1.05f, "CH"}, {1.02f, "AU"}, {0.96f, "CA"}, {0.81f, "DE AT"}, {0.77f, "GB"},
    {0.75f, "HK"}, {0.72f, "NZ"}, {0.67f, "NO"}, {0.63f, "SG"}, {0.61f, "DK"}, {0.6f, "KR"}, {0.56f, "SE"},
    {0.54f, "FR"}, {0.47f, "BE"}, {0.46f, "TW ZA"}, {0.43f, "NL"}, {0.4f, "IL"}, {0.37f, "FI"}, {0.36f, "ES"},
    {0.34f, "CZ"}, {0.33f, "IT"}, {0.32f, "PL"}, {0.3f, "MO"}, {0.29f, "IE LU AE"}, {0.27f, "SK"}, {0.26f, "PR"},
    {0.25f, "MT PT"}, {0.23f, "MY"}, {0.22f, "KW"}, {0.21f, "GR"}, {0.19f, "HU"}, {0.18f, "ID RU"}, {0.17f, "PA TH SA"},
    {0.16f, "SI LV MX EE"}, {0.15f, "UY CY AR CL QA"}, {0.14f, "CR"}, {0.13f, "BR RO BG"}, {0.12f, "CO PH LT OM PE"},
    {0.11f, "BH"}, {0.1f, "TR NG"}, {0.09f, "PY"}, {0.08f, "IN GT KE GH VN"}, {0.07f, "MM GE EC"},
    {0.06f, "JO DO ET LK MA LB UA UZ SV MD"}, {0.05f, "KZ AM PK BY HN BD EG BO"}, {0.04f, "DZ AZ KH VE IQ KG"},
    {0.03f, "TN"},
};
// clang-format on

}  // namespace

// The comparison is exact, so a code in lower case finds nothing. The first row that has the code
// decides.
float AdWorthEventDataUtils::getCountryWorth(Text code) {
    // The inner loop moves on by 3, two letters and the space: in "DE AT" it looks at places 0 and
    // 3.
    for (const auto& [factor, codes] : countryWorth)
        for (size_t place = 0; place < codes.size(); place += 3)
            if (codes.substr(place, 2) == code) return factor;
    // AWECCostRecovery takes this 0 as no known cost and doesn't hold.
    return 0;
}

}  // namespace ad::event
