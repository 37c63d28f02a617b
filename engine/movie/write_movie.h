/*
 * Encodes drawn pictures as H.264 and, if there is a sound function, stereo AAC at 44100 Hz, and
 * interleaves both into one MP4. Each stream has an Encoder: its codec fields are filled in first,
 * then it is opened, then frames go through write. Both must be open before the file's head is
 * written, which describes them, and both must be emptied before the trailer. A failure found by
 * check is thrown as std::runtime_error.
 */
#pragma once
// Writes a movie file, for tests and for the sample builder; the game itself only reads them. Whoever includes this
// links the libraries of movie_module.
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace engine {
struct MovieSource {
    int32_t width = 0, height = 0, rate = 30, count = 0; // of pictures; the sides are even
    // Fills brightness and both colour differences of a picture, width * height and twice a quarter of that.
    std::function<void(int32_t number, std::span<uint8_t> y, std::span<uint8_t> u, std::span<uint8_t> v)> draw;
    std::function<float(double seconds)> sound; // from -1 to 1; without it the movie is silent
    double soundLength = 0;
};

namespace movie_writer {
// FFmpeg reports failures as negative numbers; others are passed through.
inline int check(int result, const char* what) {
    if (result < 0) throw std::runtime_error(std::string("writing a movie: ") + what);
    return result;
}
// Owns the codec context, packet and frame, while the stream belongs to the file. Settings go into
// codec between construction and open().
struct Encoder {
    Encoder(AVFormatContext* file, AVCodecID kind) : file(file) {
        auto found = avcodec_find_encoder(kind);
        codec = avcodec_alloc_context3(found);
        stream = avformat_new_stream(file, found);
        packet = av_packet_alloc();
        frame = av_frame_alloc();
        // MP4 keeps the decoder's setup in the file's head instead of in the packets. The flag has
        // an effect only if set before opening.
        if (file->oformat->flags & AVFMT_GLOBALHEADER) codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    }
    Encoder(const Encoder&) = delete;
    ~Encoder() {
        av_frame_free(&frame);
        av_packet_free(&packet);
        avcodec_free_context(&codec);
    }
    void open() {
        check(avcodec_open2(codec, nullptr, nullptr), "no such encoder");
        check(avcodec_parameters_from_context(stream->codecpar, codec), "form");
        // Only a wish: writing the head may choose other units, which is why write() converts the
        // timestamps.
        stream->time_base = codec->time_base;
    }
    // One frame may yield no packet or several, since the encoder holds pictures back. With isEnd
    // it hands out the rest and takes no more frames.
    void write(bool isEnd = false) {
        check(avcodec_send_frame(codec, isEnd ? nullptr : frame), "encoding");
        while (avcodec_receive_packet(codec, packet) == 0) {
            packet->stream_index = stream->index;
            // If the file counts in 1/15360 s, picture 3 at 30 a second becomes 1536.
            av_packet_rescale_ts(packet, codec->time_base, stream->time_base);
            check(av_interleaved_write_frame(file, packet), "the disk");
        }
    }
    AVFormatContext* file;
    AVCodecContext* codec;
    AVStream* stream;
    AVPacket* packet;
    AVFrame* frame;
};
}

// An MP4 file, whatever it is called.
inline void writeMovie(const std::string& path, const MovieSource& movie) {
    using namespace movie_writer;
    av_log_set_level(AV_LOG_ERROR);
    AVFormatContext* file = nullptr;
    check(avformat_alloc_output_context2(&file, nullptr, "mp4", path.c_str()), "form");
    // Closes the file also when something below throws. Being declared before the encoders, it is
    // destroyed after them.
    std::unique_ptr<AVFormatContext, void (*)(AVFormatContext*)> owner(file, [](auto f) {
        avio_closep(&f->pb);
        avformat_free_context(f);
    });
    check(avio_open(&file->pb, ("file:" + path).c_str(), AVIO_FLAG_WRITE), "the file");

    Encoder pictures(file, AV_CODEC_ID_H264);
    pictures.codec->width = movie.width;
    pictures.codec->height = movie.height;
    pictures.codec->pix_fmt = AV_PIX_FMT_YUV420P;
    pictures.codec->time_base = {1, movie.rate};
    pictures.codec->framerate = {movie.rate, 1};
    pictures.stream->avg_frame_rate = {movie.rate, 1};
    pictures.open();
    std::unique_ptr<Encoder> sound;
    if (movie.sound) {
        sound = std::make_unique<Encoder>(file, AV_CODEC_ID_AAC);
        sound->codec->sample_rate = 44100;
        sound->codec->sample_fmt = AV_SAMPLE_FMT_FLTP;
        sound->codec->time_base = {1, 44100};
        av_channel_layout_default(&sound->codec->ch_layout, 2);
        sound->open();
    }
    check(avformat_write_header(file, nullptr), "its head");

    int64_t soundDone = 0, soundCount = int64_t(movie.soundLength * 44100);
    auto writeSound = [&](double until) {
        // Whole encoder frames are written, so the sound may run a little over: 2 s are 88200
        // samples, which at 1024 a frame take 87 frames or 89088 samples.
        while (sound && soundDone < soundCount && double(soundDone) < until * 44100) {
            auto frame = sound->frame;
            frame->format = sound->codec->sample_fmt;
            frame->nb_samples = sound->codec->frame_size;
            frame->sample_rate = 44100;
            av_channel_layout_copy(&frame->ch_layout, &sound->codec->ch_layout);
            // A new buffer each time, as the encoder may still hold a reference to the previous
            // one.
            check(av_frame_get_buffer(frame, 0), "memory");
            for (int i = 0; i < frame->nb_samples; ++i) {
                auto value = movie.sound(double(soundDone + i) / 44100);
                // The sample format is planar: each side has an array of its own.
                for (int side = 0; side < 2; ++side) reinterpret_cast<float*>(frame->data[side])[i] = value;
            }
            frame->pts = soundDone;
            soundDone += frame->nb_samples;
            sound->write();
            av_frame_unref(frame);
        }
    };
    size_t size = size_t(movie.width) * size_t(movie.height);
    // Brightness, then the two colour planes at a quarter each: 64 x 48 needs 3072 + 768 + 768 =
    // 4608 bytes.
    std::vector<uint8_t> planes(size * 3 / 2);
    for (int32_t i = 0; i < movie.count; ++i) {
        writeSound(double(i) / movie.rate);
        std::span all(planes);
        movie.draw(i, all.first(size), all.subspan(size, size / 4), all.subspan(size * 5 / 4));
        auto frame = pictures.frame;
        frame->format = AV_PIX_FMT_YUV420P;
        frame->width = movie.width;
        frame->height = movie.height;
        check(av_frame_get_buffer(frame, 0), "memory");
        auto from = planes.data();
        for (int plane = 0; plane < 3; ++plane) {
            int width = plane ? movie.width / 2 : movie.width, height = plane ? movie.height / 2 : movie.height;
            // Row by row, because the frame's rows may be padded beyond the picture's width.
            for (int row = 0; row < height; ++row, from += width)
                std::copy_n(from, width, frame->data[plane] + row * frame->linesize[plane]);
        }
        frame->pts = i;
        pictures.write();
        av_frame_unref(frame);
    }
    // A time beyond any length, so all the sound that is left gets written.
    writeSound(1e9);
    pictures.write(true);
    if (sound) sound->write(true);
    check(av_write_trailer(file), "its end");
}
}
