/*
 * Encodes in one pass: samples go into libvorbis in chunks, come out as packets, and libogg puts
 * these into pages that are appended to the returned string. The three headers come first, then
 * the sound, and an empty chunk marks the end and lets the encoder give out what it still holds.
 */
#pragma once
// Writes Ogg Vorbis, for the sample builder and for tests; the game itself only reads it.
#include <cstdint>
#include <map>
#include <span>
#include <stdexcept>
#include <string>
#include <vorbis/vorbisenc.h>

namespace engine {
// Stereo samples from -1 to 1, left and right in turn. Quality goes from 0 to 1. The same samples give the same bytes.
inline std::string writeOgg(std::span<const float> samples, int32_t rate,
                            const std::map<std::string, std::string>& tags, float quality = 0.4f) {
    std::string bytes;
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, rate, quality)) throw std::runtime_error("no Ogg at this rate");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    for (auto& [name, value] : tags) vorbis_comment_add_tag(&comment, name.c_str(), value.c_str());
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    // A fixed serial number rather than a random one, or the bytes would differ each time.
    ogg_stream_init(&stream, 1);

    // The argument is ogg_stream_pageout for pages that are due, or ogg_stream_flush, which also
    // gives out one that isn't full.
    auto writePages = [&](auto next) {
        for (ogg_page page; next(&stream, &page);) {
            bytes.append(reinterpret_cast<char*>(page.header), size_t(page.header_len));
            bytes.append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
        }
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (auto& header : headers) ogg_stream_packetin(&stream, &header);
    // The sound must begin on a page of its own.
    writePages(ogg_stream_flush);

    size_t frames = samples.size() / 2, done = 0;
    for (bool isMore = true; isMore;) {
        // 2500 frames go as 1024, 1024, 452 and 0. An odd sample at the end is left out.
        auto count = std::min<size_t>(1024, frames - done);
        auto channels = vorbis_analysis_buffer(&state, int(count));
        for (size_t i = 0; i < count; ++i) {
            channels[0][i] = samples[(done + i) * 2];
            channels[1][i] = samples[(done + i) * 2 + 1];
        }
        vorbis_analysis_wrote(&state, int(count)); // none: that was the end
        done += count;
        isMore = count > 0;
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) ogg_stream_packetin(&stream, &packet);
            writePages(ogg_stream_pageout);
        }
    }
    writePages(ogg_stream_flush);
    // The info goes last, since the state points to it.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return bytes;
}
}
