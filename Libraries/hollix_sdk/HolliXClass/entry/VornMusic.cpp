/*
 * Compares the platform's word on other programs' music with the answer remembered from the last
 * look. When they differ, the game's music is paused or resumed through the delegate, then the
 * ads' sound follows and the new answer is remembered. Ads that open and close use the same pause
 * and resume, without touching that memory.
 */
#include "hollix_sdk/HolliXClass/entry/VornMusic.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

namespace hollix {

VornMusic* VornMusic::getInstance() {
    static VornMusic music;
    return &music;
}

void VornMusic::_init() {
    _otherAppMusicPlaying = HollixPlatform::is3rdAppMusicPlaying();
}

void VornMusic::onGameLaunch() {
    ad::AdUtils::shared()->setMuteAd(_isGameMuted() || HollixPlatform::is3rdAppMusicPlaying());
}

void VornMusic::onAppBecomeActive() {
    if (HollixPlatform::is3rdAppMusicPlaying() != _otherAppMusicPlaying) _check3rdAppMusicStatus();
}

void VornMusic::_check3rdAppMusicStatus() {
    _setupGameMusicStatus();
    const bool isPlaying = HollixPlatform::is3rdAppMusicPlaying();
    if (isPlaying == _otherAppMusicPlaying) return;
    _setAdMuted(isPlaying);
    // Remembering comes last: done sooner, the test above would find no change and leave the ads
    // as they were.
    _init();
}

void VornMusic::_setupGameMusicStatus() {
    if (HollixPlatform::is3rdAppMusicPlaying())
        _delegatePauseGameMusic();
    else
        _delegateResumeGameMusic();
}

void VornMusic::_delegatePauseGameMusic() {
    if (_delegate) _delegate->pauseGameMusic();
}

void VornMusic::_delegateResumeGameMusic() {
    if (_delegate && !_isGameMuted()) _delegate->resumeGameMusic();
}

void VornMusic::_setAdMuted(bool muted) {
    // Silence is passed on at once, but sound returns to the ads only if the game itself isn't
    // muted.
    if (muted || !_isGameMuted()) ad::AdUtils::shared()->setMuteAd(muted);
}

}  // namespace hollix
