#pragma once

#include <string>

/// A node that timelines and scripts can write to. One with several labels passes each text on to all of them.
class TakesText {
public:
    virtual ~TakesText() = default;

    /// A text, or the key of one, that is shown in the player's language.
    virtual void setLocalizationString(const std::string& text) = 0;

    /// Puts the contents in the place of the first "#!1" to "#!4" of the text that was set last.
    virtual void updatePlaceHolderContent(const std::string& first, const std::string& second, const std::string& third,
                                          const std::string& fourth) = 0;

    /// Shown as it stands.
    virtual void setString(const std::string& text) = 0;
};
