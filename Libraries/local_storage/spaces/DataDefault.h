#pragma once

#include <string>

#include "engine/events/Listeners.h"
#include "local_storage/Json11Utils.h"
#include "local_storage/spaces/CommitListener.h"

namespace ririr {

/// Typed values by key that are saved as one text, in the engine's stored settings or in a file. Only changes are
/// written: on `flush`, on a chosen event, and at the end of this object.
class DataDefault : public Json11Utils, public CommitListener {
public:
    DataDefault() = default;
    ~DataDefault() override;

    /// Writes changes under the old key and reads what is stored under the new one. When nothing is, the values stay.
    virtual void setMainDataKey(const std::string& key, bool encrypt);
    /// False when nothing is stored, or nothing that can be read; the values then stay.
    bool readJsonData();

    /// Changes that could not be written are written by the next flush.
    void flush();
    virtual void setDataEncrypt(bool encrypt);
    /// What is stored stays until the next change is written.
    void clearData();

    /// Calls `toBackground` whenever the event is sent, after all others who hear it. The first event counts.
    void setBackEvent(const std::string& eventName);
    virtual void toBackground() { flush(); }

    void progressChanged(bool isReplaced) override;

protected:
    /// Where the text lies when it has a file of its own. A subclass with another place flushes in its own destructor.
    virtual std::string getFilePath() const;

    bool _savesToFile = false;  ///< Chosen by a subclass when it is made.
    bool _noStoredData = true;  ///< The last reading found nothing.
    std::string _mainDataKey = "dat";

private:
    std::string readText() const;
    bool writeText(const std::string& text) const;

    engine::RefPtr<engine::CustomListener> _backListener;
};

}  // namespace ririr
