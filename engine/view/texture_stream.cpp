/*
 * Turns picture files into OpenGL textures on a second thread and limits how much memory unseen
 * ones hold. A request waits in waiting_, smallest first, until decodeNext() hands it to the
 * Decoder; its thread reads and uploads the picture, then posts takeDecoded() to the world, and
 * arrived() calls the taker and lets the next ones go. Only the Decoder's own queues are shared
 * under its mutex. Apart from that, keep(), see() and release() maintain a table of owners, from
 * which giveBack() drops those unseen for longest.
 */
#include "engine/view/texture_stream.h"
#include "engine/core/world.h"
#include "engine/view/graphics.h"
#include <algorithm>
#include <bit>
#include <condition_variable>
#include <epoxy/gl.h>
#include <thread>

namespace engine {
static constexpr size_t Small = 512u << 10; // bytes of what is decoded within a millisecond: a face, a button
static constexpr size_t AtOnce = 8u << 20;  // bytes: so what is asked for and dropped again soon costs nothing

static void queue(auto& files, auto asked) { // the smaller one doesn't wait for the larger
    // Equal sizes keep the order in which they were asked for, since upper_bound goes past them.
    auto at = std::ranges::upper_bound(files, asked.bytes, {}, [](auto& other) { return other.bytes; });
    files.insert(at, std::move(asked));
}

// ---- on another thread
static void multiplyByAlpha(Pixels& pixels) {
    for (size_t i = 0; i < pixels.rgba.size(); i += 4) {
        uint32_t alpha = pixels.rgba[i + 3];
        // The 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255, which is 100. This
        // comes before halving, so the colour of clear pixels doesn't leak into the averages.
        for (size_t c = 0; c < 3; ++c) pixels.rgba[i + c] = uint8_t((pixels.rgba[i + c] * alpha + 127) / 255);
    }
}
static Pixels halved(const Pixels& from) {
    Pixels half{std::max(from.width / 2, 1), std::max(from.height / 2, 1), {}};
    half.rgba.resize(size_t(half.width) * size_t(half.height) * 4);
    // A side of one pixel has no neighbour, so its step is 0 and the same pixel is read twice
    // instead of one beyond the end. An odd last column or row is left out: 5 becomes 2.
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
            // Set under the lock, so that the thread can't miss it between its check and its wait.
            // What is still queued is dropped, but the join waits for the picture in hand.
            std::lock_guard lock(mutex_);
            isEnding_ = true;
        }
        wake_.notify_all();
        if (thread_.joinable()) thread_.join();
    }
    void decode(Asked asked) {
        std::lock_guard lock(mutex_);
        queue(files_, std::move(asked));
        if (!thread_.joinable()) thread_ = std::thread([this] { run(); });
        wake_.notify_one();
    }
    struct Decoded {
        Asked asked;
        Fetched texture;
        uint32_t window;
    };
    std::vector<Decoded> take(std::chrono::steady_clock::time_point deadline) { // waits for the first until then
        std::unique_lock lock(mutex_);
        came_.wait_until(lock, deadline, [this] { return !decoded_.empty(); });
        return std::exchange(decoded_, {});
    }

private:
    static std::vector<Pixels> read(const PictureFile& asked) { // with its halves; nothing when it is damaged
        auto file = asked();
        auto pixels = file ? readPicture(*file) : std::nullopt;
        if (!pixels || pixels->width <= 0 || pixels->height <= 0) return {};
        // As many levels as halve the shorter side down to 1, at most four: 5 by 300 gets three,
        // with short sides of 5, 2 and 1.
        auto count = size_t(std::min<int32_t>(4, std::bit_width(uint32_t(std::min(pixels->width, pixels->height)))));
        multiplyByAlpha(*pixels);
        std::vector<Pixels> levels{std::move(*pixels)};
        while (levels.size() < count) levels.push_back(halved(levels.back()));
        return levels;
    }
    static Decoded fetch(const Asked& asked) {
        auto levels = read(asked.file);
        Fetched texture{.levels = int32_t(levels.size()), .isDamaged = levels.empty()};
        auto window = texture.isDamaged ? 0 : graphics().callAside([&] {
            glGenTextures(1, &texture.id);
            glBindTexture(GL_TEXTURE_2D, texture.id);
            glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
            glTexStorage2D(GL_TEXTURE_2D, texture.levels, GL_RGBA8, levels[0].width, levels[0].height);
            for (int32_t i = 0; i < texture.levels; ++i) {
                auto& level = levels[size_t(i)];
                glTexSubImage2D(GL_TEXTURE_2D, i, 0, 0, level.width, level.height, GL_RGBA, GL_UNSIGNED_BYTE,
                                level.rgba.data());
            }
            glBindTexture(GL_TEXTURE_2D, 0);
        });
        return {asked, texture, window};
    }
    void run() {
        std::unique_lock lock(mutex_);
        while (!isEnding_) {
            if (files_.empty()) {
                wake_.wait(lock);
                continue;
            }
            auto asked = std::move(files_.front());
            files_.pop_front();
            // Unlocked while it decodes, so that decode() and take() don't hold up their caller
            // for a whole picture.
            lock.unlock();
            auto decoded = fetch(asked);
            lock.lock();
            decoded_.push_back(std::move(decoded));
            came_.notify_one();
            world().post([] { TextureStream::get().takeDecoded(); });
        }
    }
    std::mutex mutex_;
    std::condition_variable wake_, came_;
    std::deque<Asked> files_;
    std::vector<Decoded> decoded_;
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

uint32_t TextureStream::fetch(PictureFile file, size_t bytes, Take take) {
    takers_[++last_] = std::move(take);
    queue(waiting_, Asked{last_, std::move(file), bytes});
    world().post([] { get().decodeNext(); }); // or before this picture is drawn, when all that it shows is known
    return last_;
}
void TextureStream::drop(uint32_t number) {
    // One that is already with the decoder can't be called back; arrived() finds no taker for it
    // and deletes the texture.
    takers_.erase(number);
    std::erase_if(waiting_, [=](auto& asked) { return asked.number == number; });
}
void TextureStream::decodeNext() {
    constexpr size_t BesideLarge = AtOnce / Small; // small ones
    // The sum is checked before the next is added, so a picture larger than AtOnce can start too.
    // While it fills the limit, up to 16 small ones may still go past it.
    auto fits = [&](auto& next) { return decoding_ < AtOnce || (next.bytes <= Small && decodingSmall_ < BesideLarge); };
    while (!waiting_.empty() && fits(waiting_.front())) {
        decoding_ += waiting_.front().bytes;
        decodingSmall_ += waiting_.front().bytes <= Small;
        decoder_->decode(std::move(waiting_.front()));
        waiting_.pop_front();
    }
}
void TextureStream::takeDecoded() {
    for (auto& [asked, texture, window] : decoder_->take({})) arrived(asked, texture, window);
}
void TextureStream::awaitSmall() {
    decodeNext();
    // One deadline for all rounds. What misses it comes later through takeDecoded().
    auto deadline = std::chrono::steady_clock::now() + std::chrono::milliseconds(5);
    while (decodingSmall_) {
        auto decoded = decoder_->take(deadline);
        if (decoded.empty()) return;
        for (auto& [asked, texture, window] : decoded) arrived(asked, texture, window);
    }
}
void TextureStream::arrived(const Asked& asked, Fetched texture, uint32_t window) {
    decoding_ -= asked.bytes;
    decodingSmall_ -= asked.bytes <= Small;
    // A number from an earlier window could name something else in the present one, so it is
    // neither passed on nor deleted.
    if (texture.id && (!graphics().isOpen() || window != graphics().windowNumber())) texture.id = 0; // gone with it
    // Taken out before the call, so the taker may fetch or drop without disturbing the map.
    if (auto taker = takers_.extract(asked.number))
        taker.mapped()(texture);
    else if (texture.id)
        glDeleteTextures(1, &texture.id);
    decodeNext();
}

// ---- the budget
void TextureStream::keep(const void* owner, size_t bytes, Forget forget) {
    release(owner);
    kept_[owner] = {bytes, world().clock.frame, std::move(forget)};
    bytes_ += bytes;
    giveBack();
}
void TextureStream::beginPicture() {
    auto frame = world().clock.frame;
    // Several pictures within one frame count as one.
    if (frame != drawn_) drawnBefore_ = std::exchange(drawn_, frame);
}
void TextureStream::see(const void* owner) {
    if (auto kept = kept_.find(owner); kept != kept_.end()) kept->second.seen = world().clock.frame;
}
void TextureStream::release(const void* owner) {
    auto kept = kept_.find(owner);
    if (kept == kept_.end()) return;
    bytes_ -= kept->second.bytes;
    kept_.erase(kept);
}
void TextureStream::giveBack() {
    auto isSeen = [this](auto& each) { return each.second.seen >= drawnBefore_; };
    size_t unseen = 0;
    for (auto& each : kept_) unseen += isSeen(each) ? 0 : each.second.bytes;
    while (unseen > Budget) {
        auto oldest = std::ranges::min_element(kept_, {}, [](auto& each) { return each.second.seen; });
        unseen -= oldest->second.bytes;
        // Taken out of the table before it is called, so an owner who calls release() in it finds
        // nothing and no bytes are subtracted twice.
        auto forget = std::move(oldest->second.forget);
        release(oldest->first);
        forget();
    }
}
}
