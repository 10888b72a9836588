#pragma once

#include <list>

#include "hollix_sdk/HolliXClass/HollixAd/HollixAd.h"

namespace house_ads {

/// What a controller with one catalogue does to fill it.
class SinglePlacement {
public:
    /// Takes the place of an earlier catalogue, and asks for its list when the device's id is known.
    void init(const std::string& placementId);
    /// The phone has told its id. Before `init` that means nothing here.
    void firstRequestAd(const std::string& deviceId);

protected:
    /// Null before `init`.
    HollixAd* getModel() { return _catalogues.empty() ? nullptr : &_catalogues.back(); }

private:
    std::list<HollixAd> _catalogues;  ///< Answers may still come for the earlier ones.
};

}  // namespace house_ads
