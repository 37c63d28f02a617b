/*
 * Tells the size of PNG and JPEG bytes, decodes them to RGBA and writes PNG. pictureSize() looks
 * at the headers alone and is the gate: readPicture() decodes nothing that it turns down, then
 * picks the decoder by the signature. Both decoders put the bottom row first, as Pixels wants it,
 * and so does the writer read it.
 */
#include "engine/view/picture.h"
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <jpeglib.h>
#include <png.h>

namespace engine {
static constexpr int32_t LargestSide = 8192;

static bool isPng(std::string_view file) { return file.starts_with("\x89PNG\r\n\x1a\n") && file.size() > 24; }
static bool isJpeg(std::string_view file) { return file.starts_with("\xff\xd8\xff"); }

std::optional<PictureSize> pictureSize(std::string_view file) {
    auto byte = [&](size_t i) { return i < file.size() ? int32_t(uint8_t(file[i])) : 0; };
    auto two = [&](size_t i) { return byte(i) << 8 | byte(i + 1); };
    PictureSize size{};
    if (isPng(file)) {
        // Width and height are big-endian numbers of four bytes at 16 and 20. With the top bit set
        // they come out negative and fail the check below.
        size = {two(16) << 16 | two(18), two(20) << 16 | two(22)};
    } else if (isJpeg(file)) {
        // A segment's length counts its own two bytes but not the marker's: a segment at 2 of
        // length 16 is followed by one at 20. Even a length of 0 moves on by 2, so the loop ends.
        for (size_t at = 2; at + 9 < file.size() && byte(at) == 0xFF; at += 2 + size_t(two(at + 2))) {
            int32_t kind = byte(at + 1);
            // These three lie among the frame markers but carry tables or are reserved, not a
            // size.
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

// The library leaves a damaged file by a long jump, so nothing with a destructor may live between here and there.
struct JpegProblem {
    // Must stay the first member: error_exit gets a pointer to it and casts that to the whole
    // JpegProblem.
    jpeg_error_mgr manager;
    std::jmp_buf leave;
};
static bool readJpegRows(std::string_view file, Pixels& out, jpeg_decompress_struct& reader, JpegProblem& problem) {
    if (setjmp(problem.leave)) return false;
    jpeg_create_decompress(&reader);
    jpeg_mem_src(&reader, reinterpret_cast<const uint8_t*>(file.data()), file.size());
    jpeg_read_header(&reader, true);
    reader.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&reader);
    // The buffer was measured by pictureSize(); if the library finds another size, its rows would
    // not fit.
    if (int32_t(reader.output_width) != out.width || int32_t(reader.output_height) != out.height) return false;
    while (reader.output_scanline < reader.output_height) {
        auto row = &out.rgba[size_t(out.height - 1 - int32_t(reader.output_scanline)) * size_t(out.width) * 4];
        jpeg_read_scanlines(&reader, &row, 1);
    }
    jpeg_finish_decompress(&reader);
    return true;
}
static std::optional<Pixels> readJpeg(std::string_view file) {
    auto size = pictureSize(file);
    // Relies on readPicture() having found a size already.
    Pixels out{size->width, size->height, std::vector<uint8_t>(size_t(size->width) * size_t(size->height) * 4)};
    jpeg_decompress_struct reader{};
    JpegProblem problem;
    reader.err = jpeg_std_error(&problem.manager);
    problem.manager.error_exit = [](j_common_ptr info) {
        std::longjmp(reinterpret_cast<JpegProblem*>(info->err)->leave, 1);
    };
    problem.manager.output_message = [](j_common_ptr) {};
    bool isWhole = readJpegRows(file, out, reader, problem);
    jpeg_destroy_decompress(&reader);
    if (!isWhole) return {};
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
    // The negative stride says that the rows lie bottom first. `size` goes in as the upper bound
    // and comes back as the bytes used.
    if (!png_image_write_to_memory(&image, out.data(), &size, 0, pixels.rgba.data(), -pixels.width * 4, nullptr))
        return {};
    out.resize(size);
    return out;
}
}
