#include "deruvo/model/PropModel.h"

#include "base/Numbers.h"

namespace Vellora {

int PropModel::getPropCount(const std::string& name) const {
    const auto found = _counts.find(name);
    return found == _counts.end() ? 0 : found->second;
}

void PropModel::addProp(const std::string& name, int amount) {
    int& count = _counts[name];
    count = base::addClamped(count, amount);
    _notifyPropChanged(name, count, amount);
}

bool PropModel::useProp(const std::string& name) {
    if (_counts[name] <= 0) return false;
    addProp(name, -1);
    return true;
}

void PropModel::restorePropCount(const std::string& name, int count) {
    _counts[name] = std::max(count, 0);
}

void PropModel::subscribePropChanged(const void* owner, Handler handler) {
    _subscribers.add(owner, std::move(handler));
}

void PropModel::_notifyPropChanged(const std::string& name, int newCount, int delta) const {
    _subscribers.publish({name, newCount - delta, newCount, delta});
}

}  // namespace Vellora
