#pragma once

#include <string>

#include "engine/nodes/Node.h"

namespace engine {

/// Stands for a video on the phone's own player. On the desktop it only remembers what it was told.
class MediaPlayer : public Node {
public:
    static MediaPlayer* create() { return engine::create<MediaPlayer>(); }

    const std::string& getFileName() const { return _fileName; }
    void setFileName(const std::string& name) { _fileName = name; }
    bool isKeepAspectRatioEnabled() const { return _keepAspectRatio; }
    void setKeepAspectRatioEnabled(bool keep) { _keepAspectRatio = keep; }
    bool isLooping() const { return _looping; }
    void setLooping(bool looping) { _looping = looping; }
    bool isFullScreenEnabled() const { return _fullScreen; }
    void setFullScreenEnabled(bool full) { _fullScreen = full; }

    void play() { _playing = true; }
    bool isPlaying() const { return _playing; }

private:
    std::string _fileName;
    bool _keepAspectRatio = false, _looping = false, _fullScreen = false, _playing = false;
};

}  // namespace engine
