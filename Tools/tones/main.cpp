// Renders recipes of sounds and tunes: tones FOLDER TEXT...
// Later texts may use the instruments and phrases of earlier ones. The recordings go into the folder.

#include <cstdio>

#include "Encode.h"
#include "Score.h"
#include "Synth.h"
#include "base/SafeFile.h"
#include "sound/Wave.h"

namespace {

/// In the format that the ending names.
bool write(const tones::Piece& piece, const std::string& path) {
    const tones::Stereo stereo = tones::render(piece);
    if (path.ends_with(".mp3")) return tones::writeMp3(stereo, path);
    return base::replaceFile(path, path.ends_with(".ogg") ? tones::toVorbis(stereo, piece.quality)
                                                          : sound::toWave(tones::toMono(stereo), 1));
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::fprintf(stderr, "tones FOLDER TEXT...\n");
        return 2;
    }
    tones::Score score;
    for (int i = 2; i < count; ++i) {
        const auto text = base::readFile(arguments[i]);
        const std::string error = text ? score.read(*text) : "can't be read";
        if (!error.empty()) {
            std::fprintf(stderr, "%s: %s\n", arguments[i], error.c_str());
            return 1;
        }
    }
    for (const tones::Piece& piece : score.pieces) {
        const std::string path = std::string(arguments[1]) + "/" + piece.file;
        if (!write(piece, path)) {
            std::fprintf(stderr, "%s can't be written\n", path.c_str());
            return 1;
        }
    }
    return 0;
}
