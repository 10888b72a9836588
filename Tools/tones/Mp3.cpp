#include <sndfile.h>

#include "Encode.h"
#include "sound/Recording.h"

namespace tones {

bool writeMp3(const Stereo& stereo, const std::string& path) {
    SF_INFO info{.samplerate = sound::Rate, .channels = 2, .format = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) return false;
    const auto frames = sf_count_t(stereo.size() / 2);
    const bool whole = sf_writef_float(file, stereo.data(), frames) == frames;
    return sf_close(file) == 0 && whole;
}

}  // namespace tones
