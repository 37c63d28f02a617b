/*
 * Decodes the pictures and the sound of a movie file with FFmpeg and hands them out through a
 * table of two functions. Picture and sound streams each open the file with a Track of their own,
 * so either can seek without moving the other. Both count time from the start of the file's best
 * video stream, which keeps them together. Data is pulled: a read asks the Track for frames, which
 * feeds packets to the decoder until one comes out, and the frame is then converted to RGBA or to
 * 16-bit stereo.
 */
#include "engine/movie/movie_stream.h"
#include <algorithm>
#include <cmath>
extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {
namespace {
// FFmpeg's free functions take the address of a pointer and clear it; here that is the address of
// the deleter's own parameter.
template<auto free> struct Free {
    template<class T> void operator()(T* p) const { free(&p); }
};
struct FreeScaler {
    void operator()(SwsContext* p) const { sws_freeContext(p); }
};

// One of a file's streams, decoded frame by frame. Damaged pieces are left out.
class Track {
public:
    // Must succeed before anything else is called. A file without a video stream is refused even
    // when sound is wanted, because the origin of time comes from the pictures.
    bool open(const std::string& file, AVMediaType kind) {
        av_log_set_level(AV_LOG_QUIET);
        AVFormatContext* opened = nullptr;
        AVDictionary* options = nullptr; // no playlists, which would open other files and addresses
        av_dict_set(&options, "format_whitelist", "mov,matroska,webm,ogg,avi,mpeg,mpegts", 0);
        av_dict_set(&options, "protocol_whitelist", "file", 0);
        // With the prefix, a colon in the path can't be taken for the name of a protocol.
        int failure = avformat_open_input(&opened, ("file:" + file).c_str(), nullptr, &options);
        av_dict_free(&options);
        // Owned before the first return, so each later failure closes the file too. After a failed
        // opening the pointer is null.
        format_.reset(opened);
        if (failure || avformat_find_stream_info(opened, nullptr) < 0) return false;

        const AVCodec* decoder = nullptr;
        int pictures = av_find_best_stream(opened, AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0);
        int wanted = av_find_best_stream(opened, kind, -1, -1, &decoder, 0);
        if (pictures < 0 || wanted < 0 || !decoder) return false;
        // The demuxer may then skip what belongs to other streams; readPacket still sorts out
        // those that come anyway.
        for (auto& stream : std::span(opened->streams, opened->nb_streams)) stream->discard = AVDISCARD_ALL;
        stream_ = opened->streams[wanted];
        stream_->discard = AVDISCARD_DEFAULT;
        auto first = opened->streams[pictures];
        // Where the first picture isn't at 0, its time is subtracted everywhere: with a start of
        // 9000 in units of 1/90000 s, a sound stamped 0.1 s is at 0.
        origin_ = first->start_time == AV_NOPTS_VALUE ? 0 : double(first->start_time) * av_q2d(first->time_base);

        codec_.reset(avcodec_alloc_context3(decoder));
        if (avcodec_parameters_to_context(codec_.get(), stream_->codecpar) < 0) return false;
        codec_->pkt_timebase = stream_->time_base;
        // Larger pictures are refused by the decoder; at this limit the RGBA copy takes 64 MiB.
        codec_->max_pixels = 4096 * 4096;
        codec_->thread_count = kind == AVMEDIA_TYPE_VIDEO ? 4 : 1;
        return avcodec_open2(codec_.get(), decoder, nullptr) == 0;
    }
    // The next frame is this one or an earlier one.
    bool moveTo(double time) {
        isOver_ = false;
        // Drops frames from the old place, and lets a decoder that was already told of the end
        // take packets again.
        avcodec_flush_buffers(codec_.get());
        constexpr double Reordering = 0.3; // frames are stored some places away from where they are seen
        // In the stream's own units: time 10 with origin 0.1 and units of 1/1000 s gives about
        // 9800. The backward flag then picks a key frame at or before it, since decoding can't
        // begin between key frames.
        auto place = int64_t((std::max(time - Reordering, 0.0) + origin_) / av_q2d(stream_->time_base));
        return av_seek_frame(format_.get(), stream_->index, place, AVSEEK_FLAG_BACKWARD) >= 0;
    }
    // Asks for a frame first and sends a packet only when none is there, so the decoder has room
    // for it. A decoding error also leads to the next packet, which is how damaged pieces are
    // passed over. False means the end, and stays so until moveTo.
    bool next() {
        while (true) {
            int result = avcodec_receive_frame(codec_.get(), frame_.get());
            if (result == 0) return true;
            if (isOver_) return false;
            isOver_ = !readPacket();
            avcodec_send_packet(codec_.get(), isOver_ ? nullptr : packet_.get()); // the last frames come after the end
            av_packet_unref(packet_.get());
        }
    }
    const AVFrame& frame() const { return *frame_; }
    std::optional<double> time() const {
        if (frame_->best_effort_timestamp == AV_NOPTS_VALUE) return std::nullopt;
        return double(frame_->best_effort_timestamp) * av_q2d(stream_->time_base) - origin_;
    }
    double length() const {
        if (stream_->duration > 0) return double(stream_->duration) * av_q2d(stream_->time_base);
        // An unknown duration is a large negative number in FFmpeg and becomes 0 here.
        return std::max(0.0, double(format_->duration) / AV_TIME_BASE);
    }
    const AVStream& stream() const { return *stream_; }

private:
    // After true the packet holds data that the caller has to unref. A read error counts as the
    // end of the file.
    bool readPacket() {
        while (av_read_frame(format_.get(), packet_.get()) >= 0) {
            if (packet_->stream_index == stream_->index) return true;
            av_packet_unref(packet_.get());
        }
        return false;
    }
    std::unique_ptr<AVFormatContext, Free<avformat_close_input>> format_;
    std::unique_ptr<AVCodecContext, Free<avcodec_free_context>> codec_;
    std::unique_ptr<AVFrame, Free<av_frame_free>> frame_{av_frame_alloc()};
    std::unique_ptr<AVPacket, Free<av_packet_free>> packet_{av_packet_alloc()};
    AVStream* stream_ = nullptr;
    double origin_ = 0;
    bool isOver_ = false;
};

class Pictures : public PictureStream {
public:
    bool open(const std::string& file, int32_t start) {
        if (!track_.open(file, AVMEDIA_TYPE_VIDEO)) return false;
        auto rate = av_q2d(track_.stream().avg_frame_rate);
        // An unknown rate is 0/0, which isn't finite; then the 30 set below stays.
        if (std::isfinite(rate) && rate > 0) rate_ = rate;
        // Without a stored number it is estimated: 10 s at 29.97 a second are 299.7, so 300.
        auto count = track_.stream().nb_frames > 0 ? double(track_.stream().nb_frames) : track_.length() * rate_;
        count_ = int32_t(std::clamp(std::round(count), 0.0, 1e9));
        start_ = start / rate_;
        return start <= 0 || track_.moveTo(start_);
    }
    double rate() const override { return rate_; }
    int32_t count() const override { return count_; }

    // Late frames are decoded, as later ones build on them, but not converted. At 30 a second and
    // time 0.1, picture 2 ends at 0.1 and is late, while picture 3 is returned. The larger of time
    // and start_ also drops what a seek delivers before the wanted start.
    std::optional<MoviePicture> read(double time) override {
        bool isLate = false;
        while (track_.next()) {
            constexpr double Rounding = 0.002; // some files keep times in milliseconds
            auto start = track_.time().value_or(last_ + 1 / rate_);
            last_ = start;
            isLate = start + 1 / rate_ <= std::max(time, start_) + Rounding;
            if (isLate) {
                // Shares the frame's pixel buffers instead of copying them; the next late frame
                // replaces it.
                late_.reset(av_frame_clone(&track_.frame()));
                continue;
            }
            if (auto picture = convert(track_.frame())) return picture;
        }
        // last_ still belongs to late_ here. The next call finds no frame, so isLate stays false
        // and the last picture isn't returned twice.
        return isLate ? convert(*late_) : std::nullopt;
    }

private:
    std::optional<MoviePicture> convert(const AVFrame& frame) {
        // Rounded, because a time such as 117 / 30 may come back slightly below 117 when
        // multiplied by the rate.
        MoviePicture picture{int32_t(std::lround(std::clamp(last_ * rate_, 0.0, 1e9))), last_, last_ + 1 / rate_, {}};
        auto& pixels = picture.pixels;
        pixels.width = frame.width;
        pixels.height = frame.height;
        pixels.rgba.resize(size_t(frame.width) * size_t(frame.height) * 4);
        // The call reuses the old scaler or frees it when size or format has changed, so ownership
        // is released to it first.
        scaler_.reset(sws_getCachedContext(scaler_.release(), frame.width, frame.height, AVPixelFormat(frame.format),
                                           frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr,
                                           nullptr));
        if (!scaler_) return std::nullopt;
        // Files that don't name their colour matrix get the customary one for their height: BT.709
        // from 720 rows on, BT.601 below.
        bool isUnsaid = frame.colorspace == AVCOL_SPC_UNSPECIFIED;
        auto colours = sws_getCoefficients(!isUnsaid             ? int(frame.colorspace)
                                           : frame.height >= 720 ? SWS_CS_ITU709
                                                                 : SWS_CS_ITU601);
        // Output is full range. Brightness is unchanged at 0; contrast and saturation are 1.0 in
        // 16.16 fixed point.
        sws_setColorspaceDetails(scaler_.get(), colours, frame.color_range == AVCOL_RANGE_JPEG,
                                 sws_getCoefficients(SWS_CS_DEFAULT), 1, 0, 1 << 16, 1 << 16);
        // Writing starts at the last row and steps backwards: for 64 x 48 at byte 256 * 47 =
        // 12032, with a step of -256.
        auto rowLength = frame.width * 4; // the last row first
        uint8_t* rows[] = {pixels.rgba.data() + size_t(rowLength) * size_t(frame.height - 1)};
        int steps[] = {-rowLength};
        int done = sws_scale(scaler_.get(), frame.data, frame.linesize, 0, frame.height, rows, steps);
        return done == frame.height ? std::optional(std::move(picture)) : std::nullopt;
    }

    Track track_;
    std::unique_ptr<AVFrame, Free<av_frame_free>> late_; // seen only when nothing follows
    std::unique_ptr<SwsContext, FreeScaler> scaler_;
    double rate_ = 30, start_ = 0, last_ = -1.0 / 30;
    int32_t count_ = 0;
};

// Delivers interleaved stereo at the file's own sample rate. place_ is the frame the next read
// begins with; seeking is put off until samples are really wanted.
class Sound : public SoundStream {
public:
    bool open(const std::string& file, double start) {
        if (!track_.open(file, AVMEDIA_TYPE_AUDIO)) return false;
        rate_ = track_.stream().codecpar->sample_rate;
        if (rate_ <= 0) return false;
        length_ = int64_t(track_.length() * rate_);
        place_ = std::llround(std::max(start, 0.0) * rate_);
        // A freshly opened track already stands at the beginning, so only another start needs a
        // seek.
        isPlaced_ = place_ == 0;
        return true;
    }
    int32_t rate() const override { return rate_; }
    double length() const override { return double(length_) / rate_; }
    double time() const override { return double(place_) / rate_; }

    size_t read(int16_t* frames, size_t count) override {
        // Without a buffer the frames are skipped undecoded, at most up to the known length.
        // Several skips in a row cost one seek, made by the next real read.
        if (!frames) {
            count = size_t(std::clamp<int64_t>(length_ - place_, 0, int64_t(count)));
            place_ += int64_t(count);
            isPlaced_ = false;
            return count;
        }
        if (!isPlaced_) {
            ready_.clear();
            isFirst_ = true;
            isPlaced_ = track_.moveTo(time());
            if (!isPlaced_) return 0;
        }
        // Two values make a frame. Fewer frames than asked for come back when the track has ended.
        while (ready_.size() < count * 2 && decode()) {
        }
        count = std::min(count, ready_.size() / 2);
        std::copy_n(ready_.begin(), count * 2, frames);
        ready_.erase(ready_.begin(), ready_.begin() + ptrdiff_t(count * 2));
        place_ += int64_t(count);
        return count;
    }

private:
    // False only at the end. True may also mean that nothing was added, for instance when a frame
    // couldn't be converted.
    bool decode() {
        if (!track_.next()) return false;
        std::unique_ptr<AVFrame, Free<av_frame_free>> out(av_frame_alloc());
        out->format = AV_SAMPLE_FMT_S16;
        out->sample_rate = rate_;
        av_channel_layout_default(&out->ch_layout, 2);
        if (swr_convert_frame(converter_.get(), out.get(), &track_.frame()) != 0) {
            // Closing the converter makes the next call set it up anew from the frame's format. If
            // that fails as well, the frame is left out.
            swr_close(converter_.get()); // the sound's form has changed
            if (swr_convert_frame(converter_.get(), out.get(), &track_.frame()) != 0) return true;
        }
        auto samples = reinterpret_cast<const int16_t*>(out->data[0]);
        auto count = int64_t(out->nb_samples);
        if (isFirst_) { // it may begin before the place, or after it
            auto start = std::llround(track_.time().value_or(time()) * rate_);
            // With place_ 22050 and a frame of 1024 starting at 21504, the first 546 are cut and
            // 478 kept. If it starts 1000 after the place, 1000 silent frames go before it, at
            // most a second's worth.
            auto early = std::clamp<int64_t>(place_ - start, 0, count),
                 late = std::clamp<int64_t>(start - place_, 0, rate_);
            ready_.resize(size_t(late) * 2);
            samples += early * 2;
            count -= early;
            // A frame that lies wholly before the place leaves nothing, so the next one is aligned
            // instead.
            isFirst_ = count == 0;
        }
        ready_.insert(ready_.end(), samples, samples + count * 2);
        return true;
    }

    Track track_;
    std::unique_ptr<SwrContext, Free<swr_free>> converter_{swr_alloc()};
    std::vector<int16_t> ready_; // from the place on
    int32_t rate_ = 0;
    int64_t place_ = 0, length_ = 0; // frames
    bool isPlaced_ = false, isFirst_ = true;
};

template<class Base, class T, class Start> std::unique_ptr<Base> open(const std::string& file, Start start) {
    auto stream = std::make_unique<T>();
    return stream->open(file, start) ? std::move(stream) : nullptr;
}
}

// The C name is what dlsym looks for. The declaration comes first because a const at namespace
// scope would otherwise not be visible outside this library.
extern "C" __attribute__((visibility("default"))) const MovieStreams clientMovieStreams;
const MovieStreams clientMovieStreams = {open<PictureStream, Pictures, int32_t>, open<SoundStream, Sound, double>};
}
