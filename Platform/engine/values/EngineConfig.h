/*
 * Gives static access to settings that hold for the whole process. Some accessors read and write
 * `engine::switches` directly, the others a private static of this class. Setters only store:
 * nothing is told of a change, so a value has to be set before the code that asks for it runs.
 * There is no lock either, which is why all calls belong on one thread.
 */
#pragma once

#include <string>

#include "engine/values/Switches.h"

/// Process-wide settings of pictures, particles, sounds and scene files. The application's start changes some of them
/// once, before the first scene is read. Main thread only.
///
/// What the engine itself looks at lies in `engine::switches`; the rest is kept here for those who ask.
class EngineConfig {
public:
    // ---- Scene files and their timelines

    static bool getCCBAudioEnable() { return _audio; }  ///< Timelines play sounds.
    static void setCCBAudioEnable(bool on) { _audio = on; }
    static std::string getCcbEfxPrefix() { return _effectPrefix; }
    // Taken by value and moved in, so a caller that hands over a temporary pays for no copy. The
    // getter returns a copy, which a later change here doesn't touch.
    static void setCcbEfxPrefix(std::string prefix) { _effectPrefix = std::move(prefix); }
    static bool pushNotificationWhenCCBSoundPlayed() { return _soundNotification; }
    // Independent of the audio setting above: neither setter changes the other. This one starts
    // off, audio starts on.
    static void setPushNotificationWhenCCBSoundPlayed(bool on) { _soundNotification = on; }
    /// Pictures are looked up by their plain name, without sheet and root path.
    static bool getIgnoreCCBPath() { return _ignorePath; }
    static void setIgnoreCCBPath(bool on) { _ignorePath = on; }
    static bool getOpacityCCBEnable() { return _opacity; }
    static void setOpacityCCBEnable(bool on) { _opacity = on; }
    static bool getColorCCBEnable() { return _color; }
    static void setColorCCBEnable(bool on) { _color = on; }

    // ---- Pictures

    static std::string getDefaultEmptyPic() { return _emptyPicture; }  ///< Stands in for a missing picture.
    // Empty until the application sets it, so whoever asks must expect an empty name.
    static void setDefaultEmptyPic(std::string file) { _emptyPicture = std::move(file); }
    static bool getAutoAddSingleImage2Cache() { return engine::switches.addSinglePicturesToFrameCache; }
    // Written straight to the switches, with no second copy here. A change made there directly is
    // therefore seen by the getter too.
    static void setAutoAddSingleImage2Cache(bool on) { engine::switches.addSinglePicturesToFrameCache = on; }
    static bool isAddImageAsyncWith2Threads() { return engine::switches.loadPicturesOnTwoThreads; }
    static void setAddImageAsyncWith2Threads(bool on) { engine::switches.loadPicturesOnTwoThreads = on; }
    static bool isPictureReplaceWebp() { return _webp; }
    static void setPictureReplaceWebp(bool on) { _webp = on; }
    static bool isPictureReplaceAstc() { return _astc; }
    // Doesn't clear the WebP setting, nor does that one clear this. Both can be on at once, and
    // the order between them is up to the code that asks.
    static void setPictureReplaceAstc(bool on) { _astc = on; }
    static float getMergeScale() { return _mergeScale; }
    // Kept just as given, without a check of its range; 1 until set.
    static void setMergeScale(float scale) { _mergeScale = scale; }

    // ---- Particles

    static bool getParticleVisibleReset() { return engine::switches.restartParticlesWhenShown; }
    static void setParticleVisibleReset(bool on) { engine::switches.restartParticlesWhenShown = on; }
    static bool getParticleOpacity() { return engine::switches.particlesFollowOpacity; }
    static void setParticleOpacity(bool on) { engine::switches.particlesFollowOpacity = on; }
    static bool isParticleUpdateOptimize() { return engine::switches.skipHiddenParticles; }
    // Turns on `skipHiddenParticles`, so it changes behaviour and not just speed: a system that
    // was hidden goes on from where it stopped.
    static void setParticleUpdateOptimize(bool on) { engine::switches.skipHiddenParticles = on; }
    static bool isCCBParticleUseEmitrate() { return engine::switches.keepParticleEmissionRate; }
    // The switch behind it is not limited to particles from scene files, whatever the name here
    // suggests.
    static void setCCBParticleUseEmitrate(bool on) { engine::switches.keepParticleEmissionRate = on; }
    static bool isCCBParticleUseTexturePlist() { return _particleSheets; }
    static void setCCBParticleUseTexturePlist(bool on) { _particleSheets = on; }
    static bool isCCBParticlePositionTypeSettable() { return _particlePosition; }
    // On from the start, as is the group setting below, while the one for sheets above is off.
    static void setCCBParticlePositionTypeSettable(bool on) { _particlePosition = on; }
    static bool isParticlePositionTypeGroupWhenSetTexture() { return _particleGroup; }
    static void setParticlePositionTypeGroupWhenSetTexture(bool on) { _particleGroup = on; }

    // ---- Sounds, labels, lists, baked animations

    static bool isAndroidMp3ReplaceOgg() { return _mp3; }
    static void setAndroidMp3ReplaceOgg(bool on) { _mp3 = on; }
    static int minAudioCacheSupportAndroidSystemVersion() { return _audioCacheVersion; }
    // Only the number is kept. Comparing it with the running system is left to the caller.
    static void setMinAudioCacheSupportAndroidSystemVersion(int version) { _audioCacheVersion = version; }
    static bool isIgnoreScaleFactor4Label() { return _labelScale; }
    static void setIgnoreScaleFactor4Label(bool on) { _labelScale = on; }
    static bool isScrollViewContentOffsetForceLessThanZero() { return _scrollBelowZero; }
    static void setScrollViewContentOffsetForceLessThanZero(bool on) { _scrollBelowZero = on; }
    static bool isCharacterVbCache() { return _bakeCache; }
    static void setCharacterVbCache(bool on) { _bakeCache = on; }
    static bool isAdmobBannerMoveToUpByNumPixels() { return _bannerUp; }
    // Holds a yes or no; the distance itself is not stored here.
    static void setAdmobBannerMoveToUpByNumPixels(bool on) { _bannerUp = on; }

private:
    // Inline statics are defined in the header itself, and all files that include it share one
    // object. The values given here are what holds until a setter is called.
    static inline std::string _effectPrefix, _emptyPicture;
    static inline int _audioCacheVersion = 17;
    static inline float _mergeScale = 1;
    static inline bool _audio = true, _soundNotification = false, _ignorePath = false, _opacity = false, _color = false;
    static inline bool _webp = false, _astc = false;
    static inline bool _particleSheets = false, _particlePosition = true, _particleGroup = true;
    static inline bool _mp3 = false, _labelScale = false, _scrollBelowZero = false, _bakeCache = true,
                       _bannerUp = false;
};
