#pragma once
// Brings the pictures of files to OpenGL without a long frame, and keeps them within a budget.
//
// Another thread decodes, multiplies by alpha and halves them, a few at a time; then they are handed over in strips,
// for some milliseconds of each frame. Once there are more than the budget allows, what was not seen for longest is
// given back. What the last two pictures showed always stays. Whoever lost his texture asks again when he is drawn.
#include "engine/view/picture.h"
#include <deque>
#include <functional>
#include <memory>
#include <unordered_map>

namespace engine {
class TextureStream {
public:
    static constexpr size_t Budget = 96u << 20;         // bytes
    static constexpr double SecondsOfEachFrame = 0.003; // of the main thread
    static TextureStream& get();
    TextureStream();
    ~TextureStream();

    struct Fetched {
        uint32_t id = 0; // OpenGL's name; 0: there is no window
        int32_t levels = 1;
        const Pixels* picture = nullptr; // nothing when the file is damaged
    };
    using Take = std::function<void(const Fetched&)>;
    uint32_t fetch(std::string file, Take take); // gives a number for drop()
    void drop(uint32_t number);
    bool isEmpty() const { return takers_.empty(); }

    using Forget = std::function<void()>;
    void keep(const void* owner, size_t bytes, Forget forget); // which is asked to give its texture back one day
    void see(const void* owner);                               // it is drawn now
    void release(const void* owner);                           // it gave the texture back itself
    size_t bytes() const { return bytes_; }

private:
    struct Halves { // the picture itself first
        std::vector<Pixels> levels;
    };
    struct Upload {
        uint32_t number, window;
        std::shared_ptr<const Halves> picture;
        Fetched texture;
        size_t level = 0;
        int32_t row = 0;
    };
    struct Kept {
        size_t bytes;
        uint64_t seen;
        Forget forget;
    };
    class Decoder;
    void decodeNext();
    void decoded(uint32_t number, std::shared_ptr<const Halves> picture);
    void step();
    bool uploadStrip(Upload& upload); // true: it is whole
    void tell(uint32_t number, const Fetched& texture);
    void giveBack();

    std::unordered_map<uint32_t, Take> takers_;
    std::deque<std::pair<uint32_t, std::string>> waiting_;
    std::deque<Upload> uploads_;
    std::unordered_map<const void*, Kept> kept_;
    size_t bytes_ = 0;
    uint64_t drawn_ = 0, drawnBefore_ = 0; // the frames of the last two pictures
    uint32_t last_ = 0;
    int32_t decoding_ = 0;
    bool isStepping_ = false;
    uint64_t frame_ = 0;
    double left_ = 0; // seconds of that frame
    std::unique_ptr<Decoder> decoder_;
};
}
