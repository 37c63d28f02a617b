#include "engine/view/picture.h"
#include <cstring>
#include <memory>
#include <png.h>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libswscale/swscale.h>
}

namespace engine {
static constexpr int32_t LargestSide = 8192;

static bool isPng(std::string_view file) { return file.starts_with("\x89PNG\r\n\x1a\n") && file.size() > 24; }
static bool isJpeg(std::string_view file) { return file.starts_with("\xff\xd8\xff"); }

std::optional<PictureSize> pictureSize(std::string_view file) {
    auto byte = [&](size_t i) { return i < file.size() ? int32_t(uint8_t(file[i])) : 0; };
    auto two = [&](size_t i) { return byte(i) << 8 | byte(i + 1); };
    PictureSize size{};
    if (isPng(file)) {
        size = {two(16) << 16 | two(18), two(20) << 16 | two(22)};
    } else if (isJpeg(file)) {
        for (size_t at = 2; at + 9 < file.size() && byte(at) == 0xFF; at += 2 + size_t(two(at + 2))) {
            int32_t kind = byte(at + 1);
            bool isFrame = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
            if (!isFrame) continue;
            size = {two(at + 7), two(at + 5)};
            break;
        }
    }
    if (size.width <= 0 || size.height <= 0 || size.width > LargestSide || size.height > LargestSide) return {};
    return size;
}

static std::optional<Pixels> readPng(std::string_view file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return {};
    image.format = PNG_FORMAT_RGBA;
    Pixels out{int32_t(image.width), int32_t(image.height), {}};
    out.rgba.resize(PNG_IMAGE_SIZE(image));
    if (!png_image_finish_read(&image, nullptr, out.rgba.data(), -out.width * 4, nullptr)) return {};
    return out;
}

static std::optional<Pixels> readJpeg(std::string_view file) {
    auto codec = avcodec_find_decoder(AV_CODEC_ID_MJPEG);
    if (!codec) return {};
    auto freeContext = [](AVCodecContext* c) { avcodec_free_context(&c); };
    auto freePacket = [](AVPacket* p) { av_packet_free(&p); };
    auto freeFrame = [](AVFrame* f) { av_frame_free(&f); };
    std::unique_ptr<AVCodecContext, decltype(freeContext)> context(avcodec_alloc_context3(codec), freeContext);
    std::unique_ptr<AVPacket, decltype(freePacket)> packet(av_packet_alloc(), freePacket);
    std::unique_ptr<AVFrame, decltype(freeFrame)> frame(av_frame_alloc(), freeFrame);
    context->thread_count = 1;
    if (avcodec_open2(context.get(), codec, nullptr) || av_new_packet(packet.get(), int(file.size()))) return {};
    std::memcpy(packet->data, file.data(), file.size());
    if (avcodec_send_packet(context.get(), packet.get())) return {};
    avcodec_send_packet(context.get(), nullptr);
    if (avcodec_receive_frame(context.get(), frame.get())) return {};
    if (frame->width > LargestSide || frame->height > LargestSide) return {};
    auto scaler = sws_getContext(frame->width, frame->height, AVPixelFormat(frame->format), frame->width, frame->height,
                                 AV_PIX_FMT_RGBA, SWS_POINT, nullptr, nullptr, nullptr);
    if (!scaler) return {};
    Pixels out{frame->width, frame->height, {}};
    out.rgba.resize(size_t(out.width) * size_t(out.height) * 4);
    uint8_t* rows[] = {out.rgba.data() + size_t(out.height - 1) * size_t(out.width) * 4};
    int strides[] = {-out.width * 4};
    sws_scale(scaler, frame->data, frame->linesize, 0, frame->height, rows, strides);
    sws_freeContext(scaler);
    return out;
}

std::optional<Pixels> readPicture(std::string_view file) {
    if (!pictureSize(file)) return {};
    return isPng(file) ? readPng(file) : readJpeg(file);
}

std::string writePicture(const Pixels& pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(pixels.width);
    image.height = uint32_t(pixels.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string out(size, 0);
    if (!png_image_write_to_memory(&image, out.data(), &size, 0, pixels.rgba.data(), -pixels.width * 4, nullptr))
        return {};
    out.resize(size);
    return out;
}
}
