#include "sdk/HollixDelegateImpl.h"

#include <utility>

HollixDelegateImpl* HollixDelegateImpl::getInstance() {
    if (!_instance) _instance = new HollixDelegateImpl;
    return _instance;
}

void HollixDelegateImpl::destoryInstance() {
    delete std::exchange(_instance, nullptr);
}
