#pragma once

#include "JigsawGame/views/SceneTalk.h"

namespace ns_JigsawPlay {

/// The jigsaw's two sounds, which are functions of a scene that is never on stage. Silent without that scene.
class AudioService {
public:
    static AudioService* getInstance();

    /// Reads the scene, also anew.
    void initAudio();
    void playBoardComplete() { play("棋盘完成音效"); }
    void playNewBoardAppear() { play("新棋盘出现音效"); }

private:
    void play(const char* function);

    engine::RefPtr<QuiverLayer> _layer;
};

}  // namespace ns_JigsawPlay
