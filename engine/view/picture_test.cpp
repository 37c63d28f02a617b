/*
 * Writes small pictures in memory and reads them back, to pin down the row order and what becomes
 * of damaged files. PNG comes from writePicture(), JPEG from the helper here, since the engine
 * writes none.
 */
#include "engine/view/picture.h"
#include <cstdio>
#include <gtest/gtest.h>
#include <jpeglib.h>

using namespace engine;

// Takes rows from the top down, three bytes a pixel. The library allocates the output with malloc,
// hence the free() after the copy.
static std::string writeJpeg(int32_t width, int32_t height, std::vector<uint8_t> rgb) {
    jpeg_compress_struct writer{};
    jpeg_error_mgr manager;
    writer.err = jpeg_std_error(&manager);
    jpeg_create_compress(&writer);
    uint8_t* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&writer, &bytes, &size);
    writer.image_width = uint32_t(width);
    writer.image_height = uint32_t(height);
    writer.input_components = 3;
    writer.in_color_space = JCS_RGB;
    jpeg_set_defaults(&writer);
    jpeg_start_compress(&writer, true);
    for (int32_t y = 0; y < height; ++y) {
        auto row = &rgb[size_t(y * width * 3)];
        jpeg_write_scanlines(&writer, &row, 1);
    }
    jpeg_finish_compress(&writer);
    std::string out(reinterpret_cast<char*>(bytes), size);
    jpeg_destroy_compress(&writer);
    std::free(bytes);
    return out;
}

TEST(Pictures, ReadPngAndJpegFromTheLowerLeftCorner) {
    Pixels two{1, 2, {10, 20, 30, 40, 200, 100, 50, 255}};
    auto png = writePicture(two);
    auto again = readPicture(png);
    ASSERT_TRUE(again);
    EXPECT_EQ(again->rgba, two.rgba);

    std::vector<uint8_t> rgb(16 * 8 * 3, 0);
    // Of 384 bytes the first 192 are the upper four rows of 16 pixels.
    for (size_t i = 0; i < rgb.size() / 2; i += 3) rgb[i] = 250; // the upper half is red
    auto jpeg = writeJpeg(16, 8, rgb);
    auto size = pictureSize(jpeg);
    ASSERT_TRUE(size);
    EXPECT_EQ(size->width, 16);
    auto photo = readPicture(jpeg);
    ASSERT_TRUE(photo);
    // JPEG loses a little, so these are bounds: the red of the lower left pixel, then that of the
    // upper right one.
    EXPECT_LT(photo->rgba[0], 20);
    EXPECT_GT(photo->rgba[photo->rgba.size() - 4], 230);
}

TEST(Pictures, DamagedFilesAreNothing) {
    Pixels pixels{40, 40, std::vector<uint8_t>(40 * 40 * 4, 77)};
    for (auto whole : {writePicture(pixels), writeJpeg(40, 40, std::vector<uint8_t>(40 * 40 * 3, 77))}) {
        // The results don't matter here, as a cut file may still decode; reading must only come
        // back.
        for (size_t length = 0; length < whole.size(); length += 7) readPicture(whole.substr(0, length));
        auto broken = whole;
        for (size_t i = 20; i < broken.size(); i += 11) broken[i] = char(broken[i] ^ 0x5A);
        readPicture(broken);
    }
    EXPECT_FALSE(readPicture("no picture at all"));
    auto huge = writePicture({1, 1, {0, 0, 0, 0}});
    // Byte 16 is the highest of the width, which becomes 0x7F000001.
    huge[16] = 0x7F; // says that it is two thousand million pixels wide
    EXPECT_FALSE(readPicture(huge));
}
