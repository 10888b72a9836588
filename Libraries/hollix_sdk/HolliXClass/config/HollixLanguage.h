#pragma once

#include <string>

/// The words of a request for consent, in the device's language; in English until the first `getInstance`.
class HollixLanguage {
public:
    static HollixLanguage* getInstance();

    /// Looks at the device's language anew.
    void init();

    static std::string _privacyDes;     ///< The sentence.
    static std::string _privacyLink;    ///< What leads to the privacy policy.
    static std::string _privacyButton;  ///< What accepts it.

private:
    HollixLanguage() { init(); }
};
