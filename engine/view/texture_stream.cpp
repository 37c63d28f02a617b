#include "engine/view/texture_stream.h"
#include "engine/core/world.h"
#include "engine/view/graphics.h"
#include <algorithm>
#include <bit>
#include <chrono>
#include <condition_variable>
#include <epoxy/gl.h>
#include <thread>

namespace engine {
static constexpr int32_t AtOnce = 4; // pictures that are decoded or wait for their turn
static constexpr size_t StripBytes = 256u << 10;

// ---- on another thread
static void multiplyByAlpha(Pixels& pixels) {
    for (size_t i = 0; i < pixels.rgba.size(); i += 4) {
        uint32_t alpha = pixels.rgba[i + 3];
        for (size_t c = 0; c < 3; ++c) pixels.rgba[i + c] = uint8_t((pixels.rgba[i + c] * alpha + 127) / 255);
    }
}
static Pixels halved(const Pixels& from) {
    Pixels half{std::max(from.width / 2, 1), std::max(from.height / 2, 1), {}};
    half.rgba.resize(size_t(half.width) * size_t(half.height) * 4);
    auto right = size_t(from.width > 1 ? 4 : 0), up = size_t(from.height > 1 ? from.width * 4 : 0);
    auto out = half.rgba.data();
    for (int32_t y = 0; y < half.height; ++y) {
        auto in = from.rgba.data() + size_t(y) * 2 * size_t(from.width) * 4;
        for (int32_t x = 0; x < half.width; ++x, in += 4) {
            for (int32_t c = 0; c < 4; ++c, ++in, ++out)
                *out = uint8_t((in[0] + in[right] + in[up] + in[up + right] + 2) / 4);
        }
    }
    return half;
}

class TextureStream::Decoder {
public:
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
        files_.emplace_back(number, std::move(file));
        if (!thread_.joinable()) thread_ = std::thread([this] { run(); });
        wake_.notify_one();
    }

private:
    static std::shared_ptr<const Halves> read(std::string_view file) {
        auto pixels = readPicture(file);
        if (!pixels || pixels->width <= 0 || pixels->height <= 0) return nullptr;
        auto picture = std::make_shared<Halves>();
        auto count = std::min<int32_t>(4, std::bit_width(uint32_t(std::min(pixels->width, pixels->height))));
        multiplyByAlpha(*pixels);
        picture->levels.push_back(std::move(*pixels));
        while (int32_t(picture->levels.size()) < count) picture->levels.push_back(halved(picture->levels.back()));
        return picture;
    }
    void run() {
        std::unique_lock lock(mutex_);
        while (!isEnding_) {
            if (files_.empty()) {
                wake_.wait(lock);
                continue;
            }
            auto [number, file] = std::move(files_.front());
            files_.pop_front();
            lock.unlock();
            world().post([number, picture = read(file)] { TextureStream::get().decoded(number, picture); });
            lock.lock();
        }
    }
    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<std::pair<uint32_t, std::string>> files_;
    std::thread thread_;
    bool isEnding_ = false;
};

// ---- fetching
TextureStream& TextureStream::get() {
    static TextureStream one;
    return one;
}
TextureStream::TextureStream() {
    world(); // which must outlive the thread
    decoder_ = std::make_unique<Decoder>();
}
TextureStream::~TextureStream() = default;

uint32_t TextureStream::fetch(std::string file, Take take) {
    takers_[++last_] = std::move(take);
    waiting_.emplace_back(last_, std::move(file));
    decodeNext();
    return last_;
}
void TextureStream::drop(uint32_t number) {
    takers_.erase(number);
    std::erase_if(waiting_, [=](auto& file) { return file.first == number; });
}
void TextureStream::decodeNext() {
    while (decoding_ + int32_t(uploads_.size()) < AtOnce && !waiting_.empty()) {
        ++decoding_;
        decoder_->decode(waiting_.front().first, std::move(waiting_.front().second));
        waiting_.pop_front();
    }
}
void TextureStream::decoded(uint32_t number, std::shared_ptr<const Halves> picture) {
    --decoding_;
    if (!takers_.contains(number) || !picture || !graphics().isOpen()) {
        tell(number, {.picture = picture ? &picture->levels[0] : nullptr});
        return decodeNext();
    }
    auto first = &picture->levels[0];
    uploads_.push_back({number, graphics().windowNumber(), std::move(picture), {.picture = first}});
    step();
}
void TextureStream::tell(uint32_t number, const Fetched& texture) {
    auto taker = takers_.extract(number);
    if (taker)
        taker.mapped()(texture);
    else if (texture.id)
        glDeleteTextures(1, &texture.id);
}

// ---- handing over, a few strips in each frame
void TextureStream::step() {
    using Clock = std::chrono::steady_clock;
    auto start = Clock::now();
    auto spent = [&] { return std::chrono::duration<double>(Clock::now() - start).count(); };
    if (std::exchange(frame_, world().clock.frame) != world().clock.frame) left_ = SecondsOfEachFrame;
    while (!uploads_.empty() && spent() < left_) {
        auto& upload = uploads_.front();
        bool isLost = !graphics().isOpen() || upload.window != graphics().windowNumber();
        bool isWanted = !isLost && takers_.contains(upload.number);
        if (isWanted && !uploadStrip(upload)) continue;
        if (!isLost && !isWanted && upload.texture.id) glDeleteTextures(1, &upload.texture.id);
        auto done = std::move(upload);
        uploads_.pop_front();
        if (isWanted) tell(done.number, done.texture);
        if (isLost) tell(done.number, {.picture = done.texture.picture});
    }
    left_ -= spent();
    decodeNext();
    if (uploads_.empty() || isStepping_) return;
    isStepping_ = true;
    world().post([this] {
        isStepping_ = false;
        step();
    });
}
bool TextureStream::uploadStrip(Upload& upload) {
    auto& levels = upload.picture->levels;
    auto& level = levels[upload.level];
    auto& texture = upload.texture;
    if (texture.id) {
        glBindTexture(GL_TEXTURE_2D, texture.id);
    } else {
        glGenTextures(1, &texture.id);
        glBindTexture(GL_TEXTURE_2D, texture.id);
        texture.levels = int32_t(levels.size());
        glTexStorage2D(GL_TEXTURE_2D, texture.levels, GL_RGBA8, level.width, level.height);
    }
    auto rowBytes = size_t(level.width) * 4;
    auto rows = std::min(std::max(int32_t(StripBytes / rowBytes), 1), level.height - upload.row);
    glTexSubImage2D(GL_TEXTURE_2D, GLint(upload.level), 0, upload.row, level.width, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                    level.rgba.data() + size_t(upload.row) * rowBytes);
    upload.row += rows;
    if (upload.row < level.height) return false;
    upload.row = 0;
    return ++upload.level == levels.size();
}

// ---- the budget
void TextureStream::keep(const void* owner, size_t bytes, Forget forget) {
    release(owner);
    kept_[owner] = {bytes, world().clock.frame, std::move(forget)};
    bytes_ += bytes;
    giveBack();
}
void TextureStream::see(const void* owner) {
    auto kept = kept_.find(owner);
    if (kept == kept_.end()) return;
    auto frame = world().clock.frame;
    if (frame != drawn_) drawnBefore_ = std::exchange(drawn_, frame);
    kept->second.seen = frame;
}
void TextureStream::release(const void* owner) {
    auto kept = kept_.find(owner);
    if (kept == kept_.end()) return;
    bytes_ -= kept->second.bytes;
    kept_.erase(kept);
}
void TextureStream::giveBack() {
    while (bytes_ > Budget) {
        auto oldest = std::ranges::min_element(kept_, {}, [](auto& each) { return each.second.seen; });
        if (oldest->second.seen >= drawnBefore_) return; // the screen needs them all
        auto forget = std::move(oldest->second.forget);
        release(oldest->first);
        forget();
    }
}
}
