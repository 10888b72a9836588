#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/AdSource/AdSource.h"

namespace adsource {

/// What attribution keeps in the engine's settings.
class AdSourceData : public base::Ref {
public:
    static AdSourceData* getInstance();

    // ---- Records. Each that is read is new and autoreleased, and empty when nothing readable is stored.

    /// The last one of that kind.
    AdSource* getSource(AdSourceFromType kind) const;
    void saveAdSource(const AdSource* source);
    AdSource* getMaxPrioritySource() const;
    void saveMaxPrioritySource(const AdSource* source);

    // ---- What is never asked or sent again

    bool isSourceRequestFinished(AdSourceFromType kind) const;
    void setSourceReuestFinished(AdSourceFromType kind);
    static std::string _key_isSourceReuestFinished(AdSourceFromType kind);
    bool isIgnoreS2SRequestSent() const;
    void onIgnoreS2SRequestSent();

    // ---- The log. From 2,000 bytes on it takes nothing more.

    std::string getSourceLogString() const;
    void addAndSaveLog(const std::string& entry);
    /// Cut when it is longer than 500 bytes.
    void addAndSaveLog(const std::string& tag, const std::string& message);
    /// Whether nothing has been added since the last report was accepted.
    bool isLogSynched() const;
    void setLogSynched(bool isSynched);
};

}  // namespace adsource
