#pragma once

#include "drovik/loaders/LoaderOf.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/HollixIconLayer.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/HollixTableViewLayer.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/VornInterstitialAdLayer.h"

// Each makes the root of a view's scene.
using VornInterstitialAdLayerLoader = drovik::LoaderOf<VornInterstitialAdLayer, drovik::LayerLoader>;
using HollixTableViewLayerLoader = drovik::LoaderOf<HollixTableViewLayer, drovik::LayerLoader>;
using HollixTableViewCellLoader = drovik::LoaderOf<HollixTableViewCell>;
using HollixIconLayerLoader = drovik::LoaderOf<HollixIconLayer>;
