#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

struct sf_private_tag;
struct _SDL_AudioStream;

namespace sound {

/// Frames a second, everywhere behind the decoder. A frame is a left and a right sample.
constexpr int Rate = 48000;

/// An encoded sound in memory (WAV, Ogg Vorbis or MP3), shared by all who play it.
struct Recording {
    std::shared_ptr<const std::string> owner;
    std::string_view bytes;

    Recording() = default;
    explicit Recording(std::string file) : owner(std::make_shared<std::string>(std::move(file))), bytes(*owner) {}
    Recording(std::shared_ptr<const std::string> owner, std::string_view part) : owner(std::move(owner)), bytes(part) {}
};

/// Reads a recording from front to back, decoding it as it goes, at the common rate.
class Reader {
public:
    /// Null when the recording can't be decoded.
    static std::unique_ptr<Reader> open(const Recording& recording, bool loop = false);
    ~Reader();

    /// Fills `stereo` with up to `frames` frames. Fewer mean that the end was reached, which a loop never does.
    size_t read(float* stereo, size_t frames);

    /// As `read` without the samples, for the time when nobody listens.
    size_t skip(size_t frames);

    /// Of one round, in frames.
    size_t length() const { return _length; }

private:
    Reader() = default;
    size_t readFile(float* stereo, size_t frames);
    size_t readConverted(float* stereo, size_t frames);

    Recording _recording;
    size_t _filePosition = 0;  ///< In bytes, for the decoder's file functions.
    sf_private_tag* _file = nullptr;
    _SDL_AudioStream* _converter = nullptr;
    int _channels = 0;
    bool _loop = false;
    size_t _length = 0;
    size_t _skipped = 0;

    friend struct MemoryFile;
};

}  // namespace sound
