#pragma once

#include <cstdint>
#include <map>

#include "base/Ref.h"

namespace adsource {

enum ADSOURCE_NET_TYPE : int32_t {
    ADSOURCE_NET_GOOGLE_REFERRER_API,
    ADSOURCE_NET_FACEBOOK_API,
    ADSOURCE_NET_S2S,
    ADSOURCE_NET_IGNORE_S2S,
    ADSOURCE_NET_SEND_LOG,
    ADSOURCE_NET_GOOGLE_S2S,
};

enum ADSOURCE_NET_STATE : int32_t {
    ADSOURCE_NET_STATE_IDLE,
    ADSOURCE_NET_STATE_DONE,
    ADSOURCE_NET_STATE_SENDING,
    ADSOURCE_NET_STATE_FAILED,
};

/// How each request of attribution stands in this launch, so that only one of a type is under way. All begin idle.
class AdSourceNetStates : public base::Ref {
public:
    static AdSourceNetStates* getInstance() {
        static auto* instance = new AdSourceNetStates;
        return instance;
    }

    bool isNetNeedSend(ADSOURCE_NET_TYPE type) const {
        return !_states.contains(type) || _states.at(type) != ADSOURCE_NET_STATE_SENDING;
    }
    void onNetStateChanged(ADSOURCE_NET_TYPE type, ADSOURCE_NET_STATE state) { _states[type] = state; }

private:
    AdSourceNetStates() { _init(); }
    void _init() {
        for (int type = 0; type <= ADSOURCE_NET_GOOGLE_S2S; ++type)
            _states[ADSOURCE_NET_TYPE(type)] = ADSOURCE_NET_STATE_IDLE;
    }

    std::map<ADSOURCE_NET_TYPE, ADSOURCE_NET_STATE> _states;
};

}  // namespace adsource
