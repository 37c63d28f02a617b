#pragma once
// Brings the pictures of files to OpenGL without a long frame, and keeps them within a budget.
//
// Another thread reads and decodes, multiplies by alpha and halves them, and hands them over. What the last two
// pictures showed stays. Of the others there may be as much as the budget allows: what was not seen for longest is
// given back, and whoever lost his texture asks again when he is drawn.
#include "engine/view/picture.h"
#include <deque>
#include <functional>
#include <memory>
#include <unordered_map>

namespace engine {
class TextureStream {
public:
    static constexpr size_t Budget = 16u << 20; // bytes that nobody sees
    static TextureStream& get();
    TextureStream();
    ~TextureStream();

    struct Fetched {
        uint32_t id = 0; // OpenGL's name; 0: it is damaged, or there is no window
        int32_t levels = 1;
        bool isDamaged = false;
    };
    using Take = std::function<void(const Fetched&)>;
    uint32_t fetch(PictureFile file, size_t bytes, Take take); // as a texture; gives a number for drop()
    void drop(uint32_t number);
    bool isEmpty() const { return takers_.empty(); }
    void awaitSmall(); // for a moment: so a window that opens, or a list's next row, is seen whole at once

    using Forget = std::function<void()>;
    void keep(const void* owner, size_t bytes, Forget forget); // which is asked to give its texture back one day
    void beginPicture();                                       // those of the last two stay
    void see(const void* owner);                               // it is drawn now, or soon
    void release(const void* owner);                           // it gave the texture back itself
    size_t bytes() const { return bytes_; }

private:
    struct Asked {
        uint32_t number;
        PictureFile file;
        size_t bytes;
    };
    struct Kept {
        size_t bytes;
        uint64_t seen;
        Forget forget;
    };
    class Decoder;
    void decodeNext();
    void takeDecoded();
    void arrived(const Asked& asked, Fetched texture, uint32_t window);
    void giveBack();

    std::unordered_map<uint32_t, Take> takers_;
    std::deque<Asked> waiting_;
    std::unordered_map<const void*, Kept> kept_;
    size_t bytes_ = 0;
    uint64_t drawn_ = 0, drawnBefore_ = 0; // the frames of the last two pictures
    uint32_t last_ = 0;
    size_t decoding_ = 0, decodingSmall_ = 0; // bytes, and how many small ones are among them
    std::unique_ptr<Decoder> decoder_;
};
}
