/*
 * Decodes recordings from memory with libsndfile and gives them out as stereo floats at the common
 * rate. `open` lets the decoder read the bytes through `MemoryFile` and adds an SDL stream where
 * the file's own rate differs. `read` then takes frames straight from `readFile`, or through
 * `readConverted`, which feeds the stream from `readFile`.
 */
#include "sound/Recording.h"

#include <algorithm>
#include <array>
#include <cstring>

#include <SDL_audio.h>
#include <sndfile.h>

namespace sound {

/// Shows the decoder the recording's bytes as a file.
struct MemoryFile {
    static sf_count_t length(void* reader) { return sf_count_t(self(reader)._recording.bytes.size()); }
    static sf_count_t tell(void* reader) { return sf_count_t(self(reader)._filePosition); }
    static sf_count_t write(const void*, sf_count_t, void*) { return 0; }

    static sf_count_t seek(sf_count_t offset, int whence, void* reader) {
        const sf_count_t start = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? tell(reader) : length(reader);
        // Kept within the bytes, so that `substr` in `read` never gets a position past the end.
        self(reader)._filePosition = size_t(std::clamp<sf_count_t>(start + offset, 0, length(reader)));
        return tell(reader);
    }

    static sf_count_t read(void* target, sf_count_t count, void* reader) {
        Reader& file = self(reader);
        const std::string_view rest = file._recording.bytes.substr(file._filePosition);
        const size_t size = std::min(rest.size(), size_t(std::max<sf_count_t>(count, 0)));
        std::memcpy(target, rest.data(), size);
        file._filePosition += size;
        return sf_count_t(size);
    }

private:
    static Reader& self(void* reader) { return *static_cast<Reader*>(reader); }
};

std::unique_ptr<Reader> Reader::open(const Recording& recording, bool loop) {
    static SF_VIRTUAL_IO functions = {MemoryFile::length, MemoryFile::seek, MemoryFile::read, MemoryFile::write,
                                      MemoryFile::tell};
    if (recording.bytes.empty()) return nullptr;
    std::unique_ptr<Reader> reader(new Reader);
    // The copy shares the owner, which keeps its bytes while the reader lives.
    reader->_recording = recording;
    reader->_loop = loop;

    SF_INFO info{};
    // The decoder keeps the reader's address for its callbacks, so the reader must not move in
    // memory. On failure the destructor closes what was opened.
    reader->_file = sf_open_virtual(&functions, SFM_READ, &info, reader.get());
    if (!reader->_file || info.frames <= 0 || info.channels <= 0 || info.samplerate <= 0) return nullptr;
    reader->_channels = info.channels;
    // 44100 frames at 44100 Hz make 48000 here.
    reader->_length = std::max<size_t>(1, size_t(double(info.frames) * Rate / info.samplerate));
    if (info.samplerate != Rate) {
        // Two channels on both sides, since `readFile` has already made stereo of the file.
        reader->_converter = SDL_NewAudioStream(AUDIO_F32SYS, 2, info.samplerate, AUDIO_F32SYS, 2, Rate);
        if (!reader->_converter) return nullptr;
    }
    return reader;
}

Reader::~Reader() {
    if (_converter) SDL_FreeAudioStream(_converter);
    if (_file) sf_close(_file);
}

size_t Reader::read(float* stereo, size_t frames) {
    return _converter ? readConverted(stereo, frames) : readFile(stereo, frames);
}

// Only counts and decodes nothing: with 100 frames left, a request for 256 gives 100.
size_t Reader::skip(size_t frames) {
    if (_loop) return frames;
    frames = std::min(frames, _length - _skipped);
    _skipped += frames;
    return frames;
}

size_t Reader::readFile(float* stereo, size_t frames) {
    std::array<float, 4096> samples;
    const size_t most = samples.size() / size_t(_channels);  // The decoder knows at most 1024 channels.

    size_t done = 0;
    bool rewound = false;
    while (done < frames) {
        const auto count = sf_readf_float(_file, samples.data(), sf_count_t(std::min(frames - done, most)));
        if (count <= 0) {
            // A second end right after a rewind means that the file yields nothing, and the loop
            // would never finish.
            if (!_loop || rewound || sf_seek(_file, 0, SEEK_SET) != 0) break;
            rewound = true;
            continue;
        }
        rewound = false;
        for (sf_count_t i = 0; i < count; ++i, ++done) {
            // Mono goes to both sides; channels after the second are dropped.
            const float* frame = &samples[size_t(i) * size_t(_channels)];
            stereo[2 * done] = frame[0];
            stereo[2 * done + 1] = frame[_channels > 1 ? 1 : 0];
        }
    }
    return done;
}

size_t Reader::readConverted(float* stereo, size_t frames) {
    constexpr int frameSize = 2 * sizeof(float);
    std::array<float, 2048> samples;
    while (SDL_AudioStreamAvailable(_converter) < int(frames) * frameSize) {
        const size_t count = readFile(samples.data(), samples.size() / 2);
        if (count == 0) {
            // Lets out the last samples that the stream still holds back.
            SDL_AudioStreamFlush(_converter);
            break;
        }
        if (SDL_AudioStreamPut(_converter, samples.data(), int(count) * frameSize) != 0) break;
    }
    // SDL gives -1 on failure, which counts as no frames.
    return size_t(std::max(0, SDL_AudioStreamGet(_converter, stereo, int(frames) * frameSize))) / frameSize;
}

}  // namespace sound
