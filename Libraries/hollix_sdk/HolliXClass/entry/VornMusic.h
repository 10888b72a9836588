#pragma once

namespace hollix {

/// The game's music, as the SDK sees it around ads.
class VornMusicDelegate {
public:
    virtual ~VornMusicDelegate() = default;

    virtual void pauseGameMusic() = 0;
    virtual void resumeGameMusic() = 0;
    /// True keeps ads silent, and the game's music as it is after them.
    virtual bool isGameMuted() = 0;
};

/// Keeps the game's music out of the way of ads and other programs, and ads silent where they would disturb. It belongs
/// to the main thread.
class VornMusic {
public:
    static VornMusic* getInstance();

    /// Not owned. Without one, only the ads are switched.
    void setDelegate(VornMusicDelegate* delegate) { _delegate = delegate; }
    VornMusicDelegate* getDelegate() const { return _delegate; }

    void onGameLaunch();
    /// Another program may have begun or ended its music meanwhile.
    void onAppBecomeActive();
    void onAdShowStart() { _delegatePauseGameMusic(); }
    void onAdShowClosed() { _setupGameMusicStatus(); }

    /// Whether no other program played music when that was last looked at.
    bool isCanPlayGameMusic() const { return !_otherAppMusicPlaying; }

private:
    VornMusic() { _init(); }
    void _init();
    bool _isGameMuted() const { return _delegate && _delegate->isGameMuted(); }
    void _delegatePauseGameMusic();
    void _delegateResumeGameMusic();
    void _setupGameMusicStatus();
    void _setAdMuted(bool muted);
    void _check3rdAppMusicStatus();

    VornMusicDelegate* _delegate = nullptr;
    bool _otherAppMusicPlaying = false;
};

}  // namespace hollix
