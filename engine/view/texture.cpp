#include "engine/view/texture.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/view/graphics.h"
#include <bit>
#include <condition_variable>
#include <epoxy/gl.h>
#include <thread>

namespace engine {
ASSET_TYPE(Texture, Asset)
ASSET_TYPE(RenderTexture, Texture)

static const bool loadable = [] {
    Asset::loadWith(Texture::type_, [](std::string_view name) { return Texture::load(name).get(); });
    return true;
}();

// ---- decoding on another thread
namespace {
class Decoder {
public:
    Decoder() { world(); } // which must outlive it
    ~Decoder() {
        {
            std::lock_guard lock(mutex_);
            isEnding_ = true;
        }
        wake_.notify_all();
        if (thread_.joinable()) thread_.join();
    }
    void decode(uint32_t number, std::string file) {
        std::lock_guard lock(mutex_);
        waiting_.emplace_back(number, std::move(file));
        if (!thread_.joinable()) thread_ = std::thread([this] { run(); });
        wake_.notify_one();
    }
    std::unordered_map<uint32_t, std::function<void(const Pixels*)>> readers; // main thread only
    uint32_t last = 0;

private:
    void run() {
        std::unique_lock lock(mutex_);
        while (!isEnding_) {
            if (waiting_.empty()) {
                wake_.wait(lock);
                continue;
            }
            auto [number, file] = std::move(waiting_.front());
            waiting_.pop_front();
            lock.unlock();
            auto pixels = std::make_shared<std::optional<Pixels>>(readPicture(file));
            world().post([this, number, pixels] {
                auto reader = readers.extract(number);
                if (reader) reader.mapped()(*pixels ? &**pixels : nullptr);
            });
            lock.lock();
        }
    }
    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<std::pair<uint32_t, std::string>> waiting_;
    std::thread thread_;
    bool isEnding_ = false;
};
Decoder& decoder() {
    static Decoder d;
    return d;
}
}
bool Texture::areAllLoaded() { return decoder().readers.empty(); }

// ---- textures
Texture::Texture(int32_t width, int32_t height) : width_(width), height_(height) {}
Texture::~Texture() {
    if (loading_) {
        decoder().readers.erase(loading_);
        world().clock.release();
    }
    if (hasHandle() && graphics().isOpen()) glDeleteTextures(1, &id_);
}

Ptr<Texture> Texture::load(std::string_view path) {
    for (auto asset : Asset::all()) {
        if (asset->name() == path) {
            if (auto known = dynamic_cast<Texture*>(asset)) return known;
        }
    }
    for (auto ending : {".png", ".jpg"}) {
        auto file = readContent("resources/" + std::string(path) + ending);
        if (!file.empty()) return fromFile(std::move(file), std::string(path));
    }
    return {};
}
Ptr<Texture> Texture::fromFile(std::string file, std::string name) {
    auto size = pictureSize(file);
    if (!size) return {};
    auto texture = new Texture(size->width, size->height);
    texture->file_ = std::move(file);
    texture->name(std::move(name));
    return texture;
}
Ptr<Texture> Texture::fromPixels(Pixels pixels, std::string name) {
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
    if (auto target = dynamic_cast<RenderTexture*>(this)) return graphics().read(target);
    if (!pixels_.rgba.empty()) return pixels_;
    auto decoded = readPicture(file_);
    return decoded ? std::move(*decoded) : Pixels{width_, height_, std::vector<uint8_t>(size_t(width_ * height_) * 4)};
}
void Texture::pixels(Pixels changed) {
    changed.rgba.resize(size_t(changed.width) * size_t(changed.height) * 4);
    bool isSameSize = changed.width == width_ && changed.height == height_;
    width_ = changed.width;
    height_ = changed.height;
    pixels_ = std::move(changed);
    file_.clear();
    if (hasHandle() && isSameSize) { // a movie's next frame
        upload(pixels_);
    } else if (id_) {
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

bool Texture::hasHandle() {
    auto& g = graphics();
    if (std::exchange(window_, g.windowNumber()) != g.windowNumber()) forgetHandle();
    return id_;
}
uint32_t Texture::handle() {
    if (hasHandle() || isBroken_) return id_;
    if (!pixels_.rgba.empty()) {
        upload(pixels_);
    } else if (!loading_ && !file_.empty()) {
        auto& d = decoder();
        loading_ = ++d.last;
        d.readers[loading_] = [this](const Pixels* pixels) { arrived(pixels); };
        world().clock.hold(); // a stepped clock waits for it
        d.decode(loading_, file_);
    }
    return id_;
}
void Texture::arrived(const Pixels* pixels) {
    loading_ = 0;
    world().clock.release();
    changed();
    if (pixels) {
        if (!id_) upload(*pixels);
        return;
    }
    isBroken_ = true;
    log::warn("the picture " + name() + " is damaged");
}
void Texture::applySettings() {
    glBindTexture(GL_TEXTURE_2D, id_);
    auto filter = filter_ == Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    auto wrap = wrap_ == Wrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    bool isHalved = levels_ > 1 && filter_ == Filter::Smooth;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isHalved ? GL_LINEAR_MIPMAP_NEAREST : filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}
void Texture::upload(const Pixels& pixels) { // colours are multiplied by alpha once, here
    if (!graphics().isOpen() || pixels.width <= 0 || pixels.height <= 0) return;
    static std::vector<uint8_t> ready;
    ready.resize(pixels.rgba.size());
    for (size_t i = 0; i < ready.size(); i += 4) {
        uint32_t alpha = pixels.rgba[i + 3];
        for (size_t c = 0; c < 3; ++c) ready[i + c] = uint8_t((pixels.rgba[i + c] * alpha + 127) / 255);
        ready[i + 3] = uint8_t(alpha);
    }
    if (id_) {
        glBindTexture(GL_TEXTURE_2D, id_);
    } else {
        bool mayChange = file_.empty(); // a movie's pictures, for one
        levels_ = mayChange ? 1 : std::min<int32_t>(4, std::bit_width(uint32_t(std::min(pixels.width, pixels.height))));
        glGenTextures(1, &id_);
        applySettings();
        glTexStorage2D(GL_TEXTURE_2D, levels_, GL_RGBA8, pixels.width, pixels.height);
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, ready.data());
    if (levels_ > 1) glGenerateMipmap(GL_TEXTURE_2D);
}

// ---- textures to draw into
static std::vector<Ptr<RenderTexture>>& pool() {
    static std::vector<Ptr<RenderTexture>> free;
    return free;
}
Ptr<RenderTexture> RenderTexture::create(int32_t width, int32_t height, bool hasDepth, std::string name) {
    auto texture = new RenderTexture(std::max(width, 1), std::max(height, 1), hasDepth);
    texture->name(std::move(name));
    return texture;
}
Ptr<RenderTexture> RenderTexture::temporary(int32_t width, int32_t height, bool hasDepth) {
    for (auto& free : pool()) {
        if (!free || free->width_ != width || free->height_ != height || free->hasDepth_ != hasDepth) continue;
        auto texture = free;
        std::erase(pool(), texture);
        texture->isFree_ = false;
        return texture;
    }
    return create(width, height, hasDepth, "temporary");
}
void RenderTexture::release(RenderTexture* texture) {
    if (!texture || texture->isFree_) return;
    texture->isFree_ = true;
    pool().push_back(texture);
    if (pool().size() > 8) {
        destroy(pool().front());
        pool().erase(pool().begin());
    }
}
RenderTexture::~RenderTexture() {
    if (!hasHandle() || !graphics().isOpen()) return;
    if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
    if (depth_) glDeleteTextures(1, &depth_);
}
uint32_t RenderTexture::framebuffer() {
    if (hasHandle() || !graphics().isOpen()) return framebuffer_;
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
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    return framebuffer_;
}
uint32_t RenderTexture::handle() {
    framebuffer();
    return id_;
}
}
