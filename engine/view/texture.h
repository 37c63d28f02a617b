#pragma once
// Pictures that widgets and materials show.
//
// A texture knows its size at once. Its pixels are decoded on another thread when it is first drawn, so a program that
// draws nothing decodes nothing; until they arrive, whatever shows it is left out of the picture. Texture places count
// from the lower left corner.
#include "engine/core/asset.h"
#include "engine/view/picture.h"

namespace engine {
class Texture : public Asset {
public:
    enum class Wrap : int32_t { Clamp, Repeat };
    enum class Filter : int32_t { Smooth, Point };

    ~Texture() override;
    static Ptr<Texture> load(std::string_view path); // a built-in picture, "System/tips_back01"; nothing when missing
    static Ptr<Texture> fromFile(std::string file, std::string name = {}); // PNG or JPEG; nothing for anything else
    static Ptr<Texture> fromFile(PictureSize size, PictureFile file, std::string name = {}); // which stays elsewhere
    static Ptr<Texture> fromPixels(Pixels pixels, std::string name = {});
    static Texture& white(); // one pixel

    int32_t width() const { return width_; }
    int32_t height() const { return height_; }
    Wrap wrap() const { return wrap_; }
    void wrap(Wrap w);
    Filter filter() const { return filter_; }
    void filter(Filter f);

    Pixels pixels(); // decoded now if need be; a render texture's are read back
    void pixels(Pixels changed);

    virtual uint32_t handle();                    // for drawing: OpenGL's name, 0 while the pixels are on their way
    uint32_t version() const { return version_; } // grows when the picture changes
    static bool areAllLoaded();                   // nothing that was asked for is still being decoded

    ASSET(Texture)

protected:
    Texture(int32_t width, int32_t height);
    void changed() { ++version_; }
    void applySettings();
    virtual void forgetHandle() { id_ = 0; } // it went with its window
    bool hasHandle();                        // in the present window
    int32_t width_, height_;
    uint32_t id_ = 0, window_ = 0;
    int32_t levels_ = 1; // the picture itself and its halved copies, which keep it calm where it is drawn small

private:
    void upload(const Pixels& pixels);
    void arrived(bool isDamaged);
    size_t bytes() const;
    PictureFile file_;
    Pixels pixels_;
    Wrap wrap_ = Wrap::Clamp;
    Filter filter_ = Filter::Smooth;
    uint32_t version_ = 1, loading_ = 0;
    bool isBroken_ = false;
};

// A texture that cameras draw into. It is clear until something does.
class RenderTexture : public Texture {
public:
    ~RenderTexture() override;
    static Ptr<RenderTexture> create(int32_t width, int32_t height, bool hasDepth = true, std::string name = {});

    // A pool for pictures that are needed for a moment: take one, give it back.
    static Ptr<RenderTexture> temporary(int32_t width, int32_t height, bool hasDepth = true);
    static void release(RenderTexture* texture);

    bool hasDepth() const { return hasDepth_; }
    uint32_t handle() override;
    uint32_t framebuffer();                         // for drawing
    uint32_t depthHandle() const { return depth_; } // how far away each pixel is, for effects; 0 without depth

    ASSET(RenderTexture)

protected:
    void forgetHandle() override { id_ = framebuffer_ = depth_ = 0; }

private:
    friend class Texture;
    RenderTexture(int32_t width, int32_t height, bool hasDepth) : Texture(width, height), hasDepth_(hasDepth) {}
    uint32_t framebuffer_ = 0, depth_ = 0;
    bool hasDepth_, isFree_ = false;
};
}
