#pragma once

#include <string>

/// Opens the phone's sheet of apps to which a text can be sent.
class PlatformShareHelper {
public:
    /// A link that isn't empty follows the text. False when the phone has no way to do it.
    static bool shareWithSystemDialog(const std::string& text, const std::string& link);
};
