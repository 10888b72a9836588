#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "sound/Engine.h"
#include "sound/JsonData.h"
#include "sound/LogLines.h"
#include "sound/QWBankInfo.h"
#include "sound/QWReturn.h"

namespace engine {
class Node;
class Scheduler;
}  // namespace engine
namespace qw {
class LibCsv;
}

/// Read when the facade is made.
struct VornWiseParams {
    bool useCsv = false;  ///< Events are renamed by the table at `csvPath`.
    std::string csvPath;
    bool isReadBankInfo = true;             ///< Read the tables of all banks at once.
    std::vector<std::string> reserveBanks;  ///< Read these tables, too.
};

using QWCurveType = sound::Curve;

/// Through which the game plays sounds by the names of their events, and keeps the player's three switches.
///
/// Without a working sound engine it is silent: the switches still work, and posts answer the playing ID 0. Everything
/// runs on the main thread, the callbacks included.
class VornWise {
public:
    using Callback = std::function<void()>;

    // ---- Life

    static void setUp(const VornWiseParams& params);

    /// The facade, made on first use. With a callback it is made on another thread: the answer is null until then, and
    /// the callback comes once it is ready. It isn't called when the facade is there or on its way already.
    static VornWise* getInstance(std::function<void(bool)> ready = nullptr);
    /// The facade if there is one.
    static VornWise* getCurrent();
    static bool isInitFinish() { return getCurrent() != nullptr; }
    ~VornWise();

    /// Once a frame.
    void update(float dt);
    void applicationDidEnterBackground();
    void applicationWillEnterForeground();
    void applicationWillTerminate();
    /// Brings only the sound engine up or down.
    bool initWwise();
    void terminateWwise();
    /// Ends everything, this object too. The next `getInstance` starts anew.
    QWReturn clearAndReset();
    /// Keeps the first 63 characters. 8, or 9 while the sound engine is down.
    int setApplicationName(const std::string& name);

    // ---- The player's switches. They act at once and are as left after a restart.

    enum class Switch { Music, Effects, Vibration };
    /// Hears each change, and each switch once when both the listener and the facade are there.
    static void setSwitchListener(std::function<void(Switch, bool on)> listener);

    void setBGMEnable(bool on) { turn(Switch::Music, on); }
    void setSFXEnable(bool on) { turn(Switch::Effects, on); }
    void setVibrateEnable(bool on) { turn(Switch::Vibration, on); }
    bool isBGMEnable() const { return isOn(Switch::Music); }
    bool isSFXEnable() const { return isOn(Switch::Effects); }
    bool isVibrateEnable() const { return isOn(Switch::Vibration); }
    void switchBGMStatus() { setBGMEnable(!isBGMEnable()); }
    void switchSFXStatus() { setSFXEnable(!isSFXEnable()); }
    void switchVibrateStatus() { setVibrateEnable(!isVibrateEnable()); }
    /// Remember a switch as it is, and go back to that.
    void stashBGMStatus() { stash(Switch::Music); }
    void stashSFXStatus() { stash(Switch::Effects); }
    void stashVibrateStatus() { stash(Switch::Vibration); }
    void applyStashedBGMStatus() { applyStashed(Switch::Music); }
    void applyStashedSFXStatus() { applyStashed(Switch::Effects); }
    void applyStashedVibrateStatus() { applyStashed(Switch::Vibration); }

    // ---- For those who may come while the facade still starts on another thread

    /// The facade begins with what they choose.
    static bool isEnabled(Switch which);
    static void setEnabled(Switch which, bool on);
    /// Posts with force, or not at all while there is no facade.
    static void post(const std::string& event);

    // ---- Playing. An event that still plays is only posted again with force. `ended` comes once, when it is over.

    QWReturn postEvent(const std::string& event, bool isForce, const Callback& ended = nullptr);
    QWReturn postEvent(uint32_t eventId, sound::Object object, bool isForce, const Callback& ended);
    /// The event of the bank in a file. These forms hand out the messages.
    QWReturn postEventByBnk(const std::string& path, const std::string& event);
    QWReturn postEventByBnk(const std::string& path, const std::string& event, const std::vector<QWDrovikParam>& params,
                            bool isForce);
    QWReturn postEventBySwitch(const std::string& event, const std::string& group, const std::string& value,
                               bool isForce, const Callback& ended);
    QWReturn postEventByState(const std::string& event, const std::string& group, const std::string& value,
                              bool isForce, const Callback& ended);
    /// Post the event to which a switch or state belongs. False when no table holds it.
    bool postEventBySwitch(const std::string& value, bool isForce, const Callback& ended);
    bool postEventByState(const std::string& value, bool isForce, const Callback& ended);
    /// On a node's place, which it follows. Once for each event and node at a time. Always true.
    bool post3DEvent(const std::string& event, engine::Node* node, const Callback& ended);

    void stop(const std::string& event);
    void stop(const QWReturn& posted, int milliseconds = 0, QWCurveType curve = QWCurveType::Linear);
    void stopAllEvent(float seconds);
    void pauseAllEvent(float seconds);
    void resumeAllEvent(float seconds);

    // ---- Parameters, switches, states and volumes

    /// Stands for no particular instance; real ones are never called so.
    static constexpr uint32_t NoPlayingId = 14;

    QWReturn setParameter(const std::string& name, float value);
    /// On one instance. With `post`, and with an event named, the event to which the parameter belongs is posted first.
    QWReturn setParameter(const std::string& event, uint32_t playingId, const std::string& name, float value, bool post,
                          bool isForce);
    /// On all instances of an event.
    QWReturn setParameterByEvent(const std::string& event, const std::string& name, float value);
    bool setSwitch(const std::string& group, const std::string& value, sound::Object object);
    bool setState(const std::string& group, const std::string& value);
    /// In percent; more than 100 is louder.
    void setVolume(int volume);
    /// For later posts of this event.
    QWReturn setEventVolume(const std::string& path, const std::string& event, int volume);

    // ---- Bank tables

    void readBankInfo();
    /// Null for "Init", which has none.
    std::shared_ptr<QWBankInfo> readOneBank(const std::string& bank);
    void reserveBnks(const std::vector<std::string>& banks);
    std::vector<std::string> getAllBanksName(const std::string& folder) const;
    std::string getDirForEngineIO(const std::string& file) const;
    std::vector<std::string> getAllBanks() const;
    /// Names in the log what a group or parameter belongs to and the bank lacks.
    void verifyOwnerEventsExist(const QWBankInfo& bank) const;
    void verifyBankInfo() const;
    /// 5 when found, else 4 and null.
    int searchEventByID(uint32_t eventId, QWEventInfo*& event);
    bool searchSwitch(const std::string& value, std::string& ownerEvent, std::string& group, std::string& text);
    bool searchState(const std::string& value, std::string& ownerEvent, std::string& group, std::string& bank,
                     std::string& text);
    bool searchParameter(const std::string& name, std::string& ownerEvent) const;
    /// The name to post in place of this one.
    std::string getNewName(const std::string& event) const;
    QWDrovikInfo getEventsByBnk(const std::string& path);

    // ---- Banks in memory. They are loaded when an event needs them, and stay.

    /// 13 for an empty name, else 0. With a callback the bank is loaded later, and the callback tells when it is there.
    int retainBank(const std::string& bank, const Callback& loaded);
    int releaseBank(const std::string& bank, const Callback& released);
    /// Whether a post waits for its bank without holding up the frame. Off at first.
    void setAsyncBankLoading(bool async) { _isAsyncBankLoading = async; }

    // ---- Places of positioned events: points from the window's centre

    static void engineWorldPosToAkWorldPos(const glm::vec3& world, glm::vec3& position);
    static void AkWorldPosToAkSoundPos(const glm::vec3& position, sound::Place& place);

    class BankCache;
    class EmitterCache;
    class EventCache;
    class VolumeCache;

private:
    VornWise();
    bool init();
    bool initInEngineThread();
    static void initAsync(std::function<void(bool)> ready);

    /// Runs work on the main thread, from any other; drops it once the facade is ending.
    static void later(std::function<void()> work);

    static qw::JsonData readSettings();
    void turn(Switch which, bool on);
    bool isOn(Switch which) const;
    void stash(Switch which);
    void applyStashed(Switch which);
    void tell(Switch which, bool on);

    QWEventInfo* findEvent(const std::string& event);
    /// The table of the bank in a file, read if it has to be. Null, with a message, when there is no such bank.
    QWBankInfo* needBank(const std::string& path);
    std::vector<std::string> listBanks() const;
    uint32_t postNow(uint32_t eventId, sound::Object object, const Callback& ended);
    void actOnAllEvents(sound::Engine::Action action, float seconds);
    void addUnknownEvent(const std::string& event);
    /// Into the game's log, the first time.
    void logOnce(const std::string& message);
    void handOutLogs(QWReturn& result);

    static inline VornWiseParams _params;
    static inline std::atomic<VornWise*> _instance = nullptr;
    static inline bool _isStarting = false;
    /// Where other threads hand their work. Null while the facade is down or ending.
    static inline std::atomic<engine::Scheduler*> _scheduler = nullptr;
    static inline std::function<void(Switch, bool)> _switchListener;

    std::map<std::string, std::shared_ptr<QWBankInfo>, std::less<>> _banks;
    std::unique_ptr<EmitterCache> _emitterCache;
    std::unique_ptr<EventCache> _eventCache;
    std::unique_ptr<BankCache> _bankCache;
    std::unique_ptr<VolumeCache> _volumeCache;
    qw::JsonData _settings;
    std::array<std::optional<bool>, 3> _told;  ///< What the listener heard last of each switch.
    LogLines _errors, _warnings;
    std::set<std::string> _logged;
    std::shared_ptr<qw::LibCsv> _names;
    std::string _applicationName;
    bool _isAsyncBankLoading = false;
};
