#pragma once

#include <string>

/// What the SDK asks of the phone.
class HollixPlatform {
public:
    static HollixPlatform* getInstance();

    void setMultipleTouchEnabled(bool enabled);
    /// Opens the player's own mail program with a letter that is begun.
    void sendMail(const std::string& recipient, const std::string& subject, const std::string& body);
    /// Opens the store's rating of this game.
    void showEvaluate();
    void showSelfMarket();
};
