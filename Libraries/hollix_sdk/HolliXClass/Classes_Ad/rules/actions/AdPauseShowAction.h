#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"
#include "json/Value.h"

namespace ad {

class AdPauseShowMethod {
public:
    virtual ~AdPauseShowMethod() = default;
    virtual bool isShowPaused(AdShowType showType, const std::string& page) const = 0;
    void initPauseShowTypes(const json::List& names);

protected:
    /// The two texts are for its messages.
    AdPauseShowMethod(const json::Value& config, const char* reader, const char* badShowType);

    const char* _badShowType;
    std::set<AdShowType> _pauseShowTypes;
};

/// A rest after each interstitial. It pauses no other format, whatever it lists.
class AdPauseShowTypeFixTimeMethod : public AdPauseShowMethod {
public:
    explicit AdPauseShowTypeFixTimeMethod(const json::Value& config);
    bool isShowPaused(AdShowType showType, const std::string& page) const override;

private:
    int64_t _durationMs;
};

/// Pauses every format, whatever it lists.
class AdPauseShowTypeNormalMethod : public AdPauseShowMethod {
public:
    explicit AdPauseShowTypeNormalMethod(const json::Value& config);
    bool isShowPaused(AdShowType showType, const std::string& page) const override { return true; }
};

/// "PauseShow". Given both methods, it takes the rest.
class AdPauseShowAction {
public:
    explicit AdPauseShowAction(const json::Value& config);
    bool isShowPaused(AdShowType showType, const std::string& page) const {
        return _method && _method->isShowPaused(showType, page);
    }

private:
    std::shared_ptr<AdPauseShowMethod> _method;
};

}  // namespace ad
