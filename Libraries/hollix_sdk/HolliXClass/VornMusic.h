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

/// Keeps the game's music out of the way of ads and other programs.
class VornMusic {
public:
    static VornMusic* getInstance() {
        static VornMusic music;
        return &music;
    }

    /// Not owned.
    void setDelegate(VornMusicDelegate* delegate) { _delegate = delegate; }

private:
    VornMusicDelegate* _delegate = nullptr;
};

}  // namespace hollix
