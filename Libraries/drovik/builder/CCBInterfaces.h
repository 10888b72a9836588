#pragma once

#include "drovik/reader/NodeLoaderListener.h"
#include "drovik/reader/VORNMemberVariableAssigner.h"
#include "drovik/reader/VORNSelectorResolver.h"
#include "drovik/timeline/VORNAnimationManagerDelegate.h"

/// How the root of a scene-builder file hears of its nodes, callbacks and timelines; the fourth is
/// `NodeLoaderListener`.
namespace drovik {

using CCBMemberVariableAssigner = VORNMemberVariableAssigner;
using CCBSelectorResolver = VORNSelectorResolver;
using CCBAnimationManagerDelegate = VORNAnimationManagerDelegate;

}  // namespace drovik
