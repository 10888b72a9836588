#pragma once

#include <map>
#include <string>

#include "deruvo/model/SubscribeModel.h"

namespace Vellora {

struct PropChangedEvent {
    std::string propName;
    int oldCount = 0;
    int newCount = 0;
    int delta = 0;
};

class IPropModel : public SubscribeModel {
public:
    using Handler = Subscribers<PropChangedEvent>::Handler;

    virtual int getPropCount(const std::string& name) const = 0;
    virtual void addProp(const std::string& name, int amount) = 0;
    /// Takes one; false when there is none.
    virtual bool useProp(const std::string& name) = 0;
    /// Sets a stored count, without telling of it.
    virtual void restorePropCount(const std::string& name, int count) = 0;
    virtual void subscribePropChanged(const void* owner, Handler handler) = 0;
};

/// How many boosters the player has: "wand", "broom" and "magnet", or any other name.
class PropModel : public IPropModel {
public:
    int getPropCount(const std::string& name) const override;
    void addProp(const std::string& name, int amount) override;
    bool useProp(const std::string& name) override;
    void restorePropCount(const std::string& name, int count) override;
    void subscribePropChanged(const void* owner, Handler handler) override;

private:
    void _notifyPropChanged(const std::string& name, int newCount, int delta) const;

    std::map<std::string, int> _counts{{"wand", 0}, {"broom", 0}, {"magnet", 0}};
    Subscribers<PropChangedEvent> _subscribers{*this};
};

}  // namespace Vellora
