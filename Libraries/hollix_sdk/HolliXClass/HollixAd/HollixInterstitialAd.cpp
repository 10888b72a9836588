#include "hollix_sdk/HolliXClass/HollixAd/HollixInterstitialAd.h"

json::Value HollixInterstitialAd::getValidAdResData() {
    int index = _curShowAdIndex;
    for (int attempts = 1;; ++attempts) {
        const json::Value data = getAdResData(index);
        if (!data.isNull() || attempts >= getAdMaxNum()) return data;
        index = moveOn(index);
    }
}

/// Answers the index after `from`, whose turn it is now, unless another thread has moved on meanwhile.
int HollixInterstitialAd::moveOn(int from) {
    const int next = from + 1 < getAdMaxNum() ? from + 1 : 0;
    _curShowAdIndex.compare_exchange_strong(from, next);
    return next;
}
