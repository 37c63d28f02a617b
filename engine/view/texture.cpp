/*
 * Holds pictures and render targets and makes their OpenGL objects only when drawing asks for
 * them. handle() uploads pixels kept in memory at once; a picture from a file is fetched through
 * TextureStream, and handle() returns 0 until arrived() has run. The stream can later delete the
 * OpenGL texture again through the function given to keep(), and the next handle() fetches it
 * anew. Each handle belongs to one window, so hasHandle() has to be asked before id_ is used.
 * Render targets are made in framebuffer() and reused through a pool.
 */
#include "engine/view/texture.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/view/graphics.h"
#include "engine/view/texture_stream.h"
#include <epoxy/gl.h>

namespace engine {
ASSET_TYPE(Texture, Asset)
ASSET_TYPE(RenderTexture, Texture)

static const bool loadable = [] {
    // Runs before main() as the initial value of a constant, so asset loading knows textures from
    // the start.
    Asset::loadWith(Texture::type_, [](std::string_view name) { return Texture::load(name).get(); });
    return true;
}();

bool Texture::areAllLoaded() { return TextureStream::get().isEmpty(); }

// ---- textures
Texture::Texture(int32_t width, int32_t height) : width_(width), height_(height) {}
// The fetch callback points at the texture, so a fetch under way is dropped before the texture
// dies or gets other pixels. The clock is released only if one was pending, which pairs with the
// hold in handle().
static void forget(Texture& texture, uint32_t& loading) {
    TextureStream::get().release(&texture);
    if (!loading) return;
    TextureStream::get().drop(std::exchange(loading, 0));
    world().clock.release();
}
Texture::~Texture() {
    forget(*this, loading_);
    if (hasHandle() && graphics().isOpen()) glDeleteTextures(1, &id_);
}

Ptr<Texture> Texture::load(std::string_view path) {
    for (auto asset : Asset::all()) {
        // A texture already loaded under this name is shared. An asset of another type with the
        // same name doesn't end the search.
        if (asset->name() == path) {
            if (auto known = dynamic_cast<Texture*>(asset)) return known;
        }
    }
    for (auto ending : {".png", ".jpg"}) {
        auto file = readContent("resources/" + std::string(path) + ending);
        // The first file with content decides: a .png is taken before a .jpg, and if its size
        // can't be read the result is empty.
        if (!file.empty()) return fromFile(std::move(file), std::string(path));
    }
    return {};
}
Ptr<Texture> Texture::fromFile(std::string file, std::string name) {
    // Only the size is needed now; decoding waits for handle() or pixels(). The shared pointer
    // hands out the same bytes at each call without copying them.
    auto size = pictureSize(file);
    if (!size) return {};
    return fromFile(
        *size, [kept = std::make_shared<const std::string>(std::move(file))] { return kept; }, std::move(name));
}
Ptr<Texture> Texture::fromFile(PictureSize size, PictureFile file, std::string name) {
    auto texture = new Texture(size.width, size.height);
    texture->file_ = std::move(file);
    texture->name(std::move(name));
    return texture;
}
Ptr<Texture> Texture::fromPixels(Pixels pixels, std::string name) {
    // upload() reads four bytes for each pixel, so the buffer is brought to that length; bytes
    // that were missing are 0, and a negative side counts as none.
    pixels.rgba.resize(size_t(std::max(pixels.width, 0)) * size_t(std::max(pixels.height, 0)) * 4);
    auto texture = new Texture(pixels.width, pixels.height);
    texture->pixels_ = std::move(pixels);
    texture->name(std::move(name));
    return texture;
}
Texture& Texture::white() {
    static Ptr<Texture> white;
    if (!white) white = fromPixels({1, 1, {255, 255, 255, 255}}, "white");
    return *white;
}

Pixels Texture::pixels() {
    // A render target is read back from the graphics card, other textures come from memory or
    // their file. If nothing can be decoded, the result is transparent and has the expected size.
    if (auto target = dynamic_cast<RenderTexture*>(this)) return graphics().read(target);
    if (!pixels_.rgba.empty()) return pixels_;
    auto file = file_ ? file_() : nullptr;
    auto decoded = file ? readPicture(*file) : std::nullopt;
    return decoded ? std::move(*decoded) : Pixels{width_, height_, std::vector<uint8_t>(size_t(width_ * height_) * 4)};
}
void Texture::pixels(Pixels changed) {
    changed.rgba.resize(size_t(changed.width) * size_t(changed.height) * 4);
    // Has to be worked out before file_ and the sides are overwritten. A texture from a file may
    // have halved copies, which a new first level would leave outdated, so it doesn't count as the
    // same.
    bool isSameSize = !file_ && changed.width == width_ && changed.height == height_;
    forget(*this, loading_);
    file_ = nullptr;
    width_ = changed.width;
    height_ = changed.height;
    pixels_ = std::move(changed);
    if (hasHandle() && isSameSize) { // a movie's next frame
        upload(pixels_);
    } else if (id_) {
        // Storage from glTexStorage2D can't change its size, so the old texture goes and the next
        // handle() makes another.
        glDeleteTextures(1, &id_);
        id_ = 0;
    }
    this->changed();
}
void Texture::wrap(Wrap w) {
    if (wrap_ == w) return;
    wrap_ = w;
    if (hasHandle()) applySettings();
    changed();
}
void Texture::filter(Filter f) {
    if (filter_ == f) return;
    filter_ = f;
    if (hasHandle()) applySettings();
    changed();
}

// Four bytes a pixel, and a third more for the smaller levels: 256 x 256 gives 349525.
size_t Texture::bytes() const { return size_t(width_) * size_t(height_) * 16 / 3; } // with its halved copies
bool Texture::hasHandle() {
    auto& g = graphics();
    // When the window's number differs from the one noted last, the handle is forgotten and not
    // deleted, since it belonged to the earlier window. The call thus may change id_.
    if (std::exchange(window_, g.windowNumber()) != g.windowNumber()) forgetHandle();
    return id_;
}
uint32_t Texture::handle() {
    if (hasHandle()) TextureStream::get().see(this);
    // A damaged picture is not fetched again, so it doesn't fail anew with each frame.
    if (id_ || isBroken_) return id_;
    if (!pixels_.rgba.empty()) {
        upload(pixels_);
    } else if (!loading_ && file_) {
        world().clock.hold(); // a stepped clock waits for it
        loading_ = TextureStream::get().fetch(file_, bytes(), [this](auto& fetched) {
            id_ = fetched.id;
            levels_ = fetched.levels;
            arrived(fetched.isDamaged);
        });
    }
    return id_;
}
void Texture::arrived(bool isDamaged) {
    loading_ = 0;
    world().clock.release();
    changed();
    isBroken_ = isDamaged;
    if (isBroken_) log::warn("the picture " + name() + " is damaged");
    if (!id_) return; // its window has gone, and the next one asks again
    applySettings();
    // The function frees the OpenGL texture but leaves file_, from which handle() can fetch it
    // again. It asks hasHandle() first, as the window may have changed since.
    TextureStream::get().keep(this, bytes(), [this] {
        if (hasHandle()) glDeleteTextures(1, &id_);
        id_ = 0;
    });
}
void Texture::applySettings() {
    glBindTexture(GL_TEXTURE_2D, id_);
    auto filter = filter_ == Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    auto wrap = wrap_ == Wrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    // Smaller levels are used only if they exist and smoothing is wanted; levels_ must therefore
    // be right before this runs.
    bool isHalved = levels_ > 1 && filter_ == Filter::Smooth;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isHalved ? GL_LINEAR_MIPMAP_NEAREST : filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}
void Texture::upload(const Pixels& pixels) { // colours are multiplied by alpha once, here
    if (!graphics().isOpen() || pixels.width <= 0 || pixels.height <= 0) return;
    // Kept between calls, so a movie's frames don't allocate each time.
    static std::vector<uint8_t> ready;
    ready.resize(pixels.rgba.size());
    for (size_t i = 0; i < ready.size(); i += 4) {
        uint32_t alpha = pixels.rgba[i + 3];
        // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100, and full
        // alpha leaves a colour as it is.
        for (size_t c = 0; c < 3; ++c) ready[i + c] = uint8_t((pixels.rgba[i + c] * alpha + 127) / 255);
        ready[i + 3] = uint8_t(alpha);
    }
    auto alone = graphics().drawAlone();
    if (id_) {
        // The existing storage is reused, so the pixels must have the size it was made with;
        // pixels() sees to that.
        glBindTexture(GL_TEXTURE_2D, id_);
    } else {
        levels_ = 1; // it may change soon, as a movie's does
        glGenTextures(1, &id_);
        applySettings();
        glTexStorage2D(GL_TEXTURE_2D, levels_, GL_RGBA8, pixels.width, pixels.height);
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, ready.data());
}

// ---- textures to draw into
static std::vector<Ptr<RenderTexture>>& pool() {
    static std::vector<Ptr<RenderTexture>> free;
    return free;
}
static void deleteTarget(uint32_t framebuffer, uint32_t depth) {
    if (framebuffer) glDeleteFramebuffers(1, &framebuffer);
    if (depth) glDeleteTextures(1, &depth);
}
Ptr<RenderTexture> RenderTexture::create(int32_t width, int32_t height, bool hasDepth, std::string name) {
    // OpenGL refuses storage without width or height, so each side is at least 1.
    auto texture = new RenderTexture(std::max(width, 1), std::max(height, 1), hasDepth);
    texture->name(std::move(name));
    return texture;
}
Ptr<RenderTexture> RenderTexture::temporary(int32_t width, int32_t height, bool hasDepth) {
    for (auto& free : pool()) {
        if (!free || free->width_ != width || free->height_ != height || free->hasDepth_ != hasDepth) continue;
        // A copy, since the reference points into the pool and erasing would leave it without its
        // texture. What was drawn earlier may still be in it: only framebuffer() clears, and only
        // when it makes the target.
        auto texture = free;
        std::erase(pool(), texture);
        TextureStream::get().release(texture.get());
        texture->isFree_ = false;
        return texture;
    }
    return create(width, height, hasDepth, "temporary");
}
void RenderTexture::release(RenderTexture* texture) {
    // Giving a texture back twice must not put it into the pool twice, or two users would get the
    // same one.
    if (!texture || texture->isFree_) return;
    texture->isFree_ = true;
    pool().push_back(texture);
    // Four bytes of colour a pixel and four more for depth with stencil: 64 x 64 with depth counts
    // as 32768.
    auto bytes = size_t(texture->width_) * size_t(texture->height_) * (texture->hasDepth_ ? 8 : 4);
    TextureStream::get().keep(texture, bytes, [texture] { // it is made anew when somebody needs one like it
        if (!texture->hasHandle()) return;
        deleteTarget(texture->framebuffer_, texture->depth_);
        glDeleteTextures(1, &texture->id_);
        texture->forgetHandle();
    });
    // The pool keeps eight; a ninth pushes out the one that has waited longest.
    if (pool().size() > 8) {
        destroy(pool().front());
        pool().erase(pool().begin());
    }
}
RenderTexture::~RenderTexture() {
    // The colour texture is left to the base destructor, which runs next.
    if (hasHandle() && graphics().isOpen()) deleteTarget(framebuffer_, depth_);
}
uint32_t RenderTexture::framebuffer() {
    if (hasHandle() || !graphics().isOpen()) return framebuffer_;
    auto alone = graphics().drawAlone();
    glGenTextures(1, &id_);
    applySettings();
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width_, height_);
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id_, 0);
    if (hasDepth_) {
        glGenTextures(1, &depth_);
        glBindTexture(GL_TEXTURE_2D, depth_);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH24_STENCIL8, width_, height_);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_TEXTURE_2D, depth_, 0);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width_, height_);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
    }
    // New storage has undefined contents, so a target starts out transparent.
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    return framebuffer_;
}
uint32_t RenderTexture::handle() {
    // The colour texture is made together with the framebuffer, so a target that was never drawn
    // into still has a handle while the window is open.
    framebuffer();
    return id_;
}
}
