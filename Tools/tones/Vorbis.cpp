/*
 * Turns interleaved stereo samples into an Ogg Vorbis file held in memory. Samples pass through
 * the analysis state into blocks, blocks become packets, and packets fill pages whose bytes pile
 * up in one string. Headers go in first, and an empty write must come last, before the bytes are
 * taken.
 */
#include <algorithm>

#include <vorbis/vorbisenc.h>

#include "Encode.h"
#include "sound/Recording.h"

namespace tones {

namespace {

void takePage(const ogg_page& page, std::string& bytes) {
    bytes.append(reinterpret_cast<const char*>(page.header), size_t(page.header_len));
    bytes.append(reinterpret_cast<const char*>(page.body), size_t(page.body_len));
}

class Encoder {
public:
    explicit Encoder(double quality) {
        vorbis_info_init(&_info);
        vorbis_encode_init_vbr(&_info, 2, sound::Rate, float(quality));
        vorbis_analysis_init(&_state, &_info);
        vorbis_block_init(&_state, &_block);
        vorbis_comment_init(&_comment);
        ogg_stream_init(&_stream, 1);

        ogg_packet headers[3];
        vorbis_analysis_headerout(&_state, &_comment, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers) ogg_stream_packetin(&_stream, &header);
        // Flushing forces out even part-filled pages, so that audio starts on a fresh page, as the
        // format demands.
        for (ogg_page page; ogg_stream_flush(&_stream, &page);) takePage(page, _bytes);
    }

    // The info goes last because the analysis state points to it and still reads it while being
    // cleared.
    ~Encoder() {
        ogg_stream_clear(&_stream);
        vorbis_block_clear(&_block);
        vorbis_dsp_clear(&_state);
        vorbis_comment_clear(&_comment);
        vorbis_info_clear(&_info);
    }

    /// No frames end the file.
    void write(const float* stereo, size_t frames) {
        float** channels = vorbis_analysis_buffer(&_state, int(frames));
        // Splits the interleaved samples: index 5 lands in channel 1 at frame 2.
        for (size_t i = 0; i < 2 * frames; ++i) channels[i % 2][i / 2] = stereo[i];
        vorbis_analysis_wrote(&_state, int(frames));
        while (vorbis_analysis_blockout(&_state, &_block) == 1) {
            vorbis_analysis(&_block, nullptr);
            vorbis_bitrate_addblock(&_block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&_state, &packet);) {
                ogg_stream_packetin(&_stream, &packet);
                for (ogg_page page; ogg_stream_pageout(&_stream, &page);) takePage(page, _bytes);
            }
        }
    }

    std::string take() { return std::move(_bytes); }

private:
    vorbis_info _info;
    vorbis_dsp_state _state;
    vorbis_block _block;
    vorbis_comment _comment;
    ogg_stream_state _stream;
    std::string _bytes;
};

}  // namespace

std::string toVorbis(const Stereo& stereo, double quality) {
    Encoder encoder(quality);
    const size_t frames = stereo.size() / 2;
    // 2500 frames go in as 1024, 1024 and 452; with no frames the loop is skipped.
    for (size_t at = 0; at < frames; at += 1024) encoder.write(&stereo[2 * at], std::min<size_t>(1024, frames - at));
    // Marks the end, which drains the remaining blocks and the last page.
    encoder.write(nullptr, 0);
    return encoder.take();
}

}  // namespace tones
