#pragma once

#include "hollix_sdk/HolliXClass/HollixAd/SinglePlacement.h"

/// The catalogue for a list of the maker's other games at the end of a game.
class HollixTableViewAdController : public house_ads::SinglePlacement {
public:
    static HollixTableViewAdController* getInstance() {
        static auto* controller = new HollixTableViewAdController;
        return controller;
    }

    HollixAd* getHollix() { return getModel(); }
};
