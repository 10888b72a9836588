#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Ref.h"

/// Hands out what the phone learns only after a while: its advertising id, and the referrer's level. A callback runs
/// inside the call when that is there. Otherwise it waits its turn, while the phone is asked once a second.
class IDFATool : public base::Ref {
public:
    static IDFATool* getInstance();

    /// After 30 s the asking stops. Who waits then is answered once a later call finds the id.
    void getIdfa(std::function<void(std::string id)> callback);
    /// For another 30 s, for those who still wait. The player's consent may have brought the id.
    void askAnew();
    /// "" while there is none.
    std::string getIDFAForUnity() const;

    /// After 10 s the answer is -1.
    void getReferrerMaxLevel(std::function<void(int level)> callback);
    /// Negative while there is none.
    int getReferrerMaxLevelSync() const;

private:
    template <class Answer>
    struct Poll {
        const char* job;
        int mostMisses;
        int misses = 0;  ///< In this launch.
        std::vector<std::function<void(Answer)>> waiters{};
    };

    void check();
    void checkReferrer();
    template <class Answer>
    void start(Poll<Answer>& poll, void (IDFATool::*look)());
    template <class Answer>
    void answer(Poll<Answer>& poll, const Answer& value);

    Poll<std::string> _id{"check", 30};
    Poll<int> _referrer{"checkReferrer", 10};
};

namespace adsource {

/// The keys under which the phone leaves the advertising id: for the maker's gateways, and for all others.
inline constexpr char GatewayIdKey[] = "adsource_idfa", RealIdKey[] = "adsource_idfa_real";

/// From the engine's settings, or else from the phone's own. "" while neither has it.
std::string readAdvertisingId(const char* key);

}  // namespace adsource
