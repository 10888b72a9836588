#pragma once

#include <cstdint>
#include <string>

#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/statistics/reports/RetentionDays.h"

/// Tells the maker who came back. The record is due once a day, and again whenever somebody says so; it needs the
/// server's date, which is fetched first. On a new day a second request tells how long the last one was played.
class HollixRetained : public RetentionDays {
    using Text = const std::string&;

public:
    static HollixRetained* getInstance();

    /// Once. It sends nothing, and listens to the host's messages from then on.
    void init();
    void initRetainedFromPlatformDataIOS();
    void applicationOnResume();
    void applicationOnPause();
    /// A return within two minutes is no new login. A session counts for the day of its end.
    void enterGame();
    void exitGame();

    // ---- Sending

    /// True while the record is due, despite the name.
    bool isIntervalSendDayFinished() { return getSendDay() < today(); }
    /// Sends it if it is due.
    void handSendRequest();
    /// With `markToday` it sets today's bit, and its acceptance closes the day.
    void sendRequest(bool markToday);
    /// Fetches the server's date, and then sends the record.
    void saveTimeForServer();
    void sendEverydayRequest();
    void resetSendDay() { _sendDay.set(0); }
    void setSendDay() { _sendDay.set(today()); }
    int getSendDay() { return _sendDay.get(); }

    // ---- A change of level type or spare makes the record due

    void setLevelType(int type);
    int getLevelType() { return _levelType.get(); }
    void setIntSpare(int index, int value);
    void setStringSpare(int index, Text text);

    // ---- What the record carries

    void setGroup1_10(int group) { _group1_10 = group; }
    int getGroup1_10() const { return _group1_10; }
    /// 0 until the server has told it.
    int64_t getServerLoginDate();
    void putServerLoginDate(int64_t date);
    bool isSendDeviceInfoFinished() { return _deviceInfoSent.get() != 0; }
    void setSendDeviceInfoFinished() { _deviceInfoSent.set(1); }
    bool isSendGoogleIdFinished() { return _googleIdSent.get() != 0; }
    void setSendGoogleIdFinished() { _googleIdSent.set(1); }
    static std::string getRandomUUID();
    static int _f2i_1000(float amount);

    // ---- The host's key store, whose long numbers have 32 bits

    static constexpr auto getIntForKey = HollixPlatform::getIntForKey;
    static constexpr auto setIntForKey = HollixPlatform::setIntForKey;
    static constexpr auto getStringForKey = HollixPlatform::getStringForKey;
    static constexpr auto setStringForKey = HollixPlatform::setStringForKey;
    static constexpr auto getBoolForKey = HollixPlatform::getBoolForKey;
    static constexpr auto setBoolForKey = HollixPlatform::setBoolForKey;
    static int getLongForKey(Text key, int missing) { return HollixPlatform::getLongForKey(key, missing); }
    static void setLongForKey(Text key, int64_t value) { HollixPlatform::setLongForKey(key, int(value)); }

private:
    /// A number of that store, read on first use.
    struct Stored {
        static constexpr int Unread = -1;

        const char* key;
        bool isLong = false;
        int value = Unread;

        int get();
        void set(int number);
    };

    json::List makeRecord(Text googleId);

    Stored _sendDay{"ReturnIntervalSendDay2", true}, _exitGameTime{"ReturnExitGameSec", true};
    Stored _deviceInfoSent{"c01_sdi"}, _googleIdSent{"c0_isgif"}, _levelType{"return_levelType"};
    int64_t _serverLoginDate = 0;
    int _group1_10 = 1, _totalMemory = -1;
    bool _serverTimeRequesting = false;
};
