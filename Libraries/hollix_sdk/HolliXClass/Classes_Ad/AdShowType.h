#pragma once

namespace ad {

/// The format of an ad. The numbers are stored and sent.
enum class AdShowType : int { Banner = 0, Interstitial = 1, Video = 2, Unknown = 999 };

}  // namespace ad
