#pragma once
// Many small pictures, by name: in one texture, or each in a file of its own that is read when somebody sees it. Of
// thousands of faces a screen shows thirty.
//
// An atlas answers honestly whether it holds a name: callers try one atlas after another and fall back to a given name.
#include "engine/view/texture.h"
#include <unordered_map>

namespace engine {
struct SpritePicture {
    std::string name;
    int32_t x = 0, y = 0, width = 0, height = 0;                  // pixels in the texture, from its upper left corner
    int32_t left = 0, right = 0, top = 0, bottom = 0;             // borders that keep their size when it is stretched
    int32_t padLeft = 0, padRight = 0, padTop = 0, padBottom = 0; // clear pixels that were cut off around it
    mutable Ptr<Texture> own{};                                   // that it alone fills, once it was asked for
};

class Atlas : public Asset {
public:
    ~Atlas() override;
    // A built-in atlas: its texture and beside it, as "path.txt", its list; or a folder of pictures instead of the
    // texture. Nothing when there is none.
    static Ptr<Atlas> load(std::string_view path);
    // The list holds the pixels per unit, then a line for each picture: name, x, y, width and height in pixels, and
    // the borders left, right, top and bottom in units. Lines that say anything else are left out.
    static Ptr<Atlas> read(std::string_view list, Ptr<Texture> texture, std::string name);
    using Files = std::function<std::shared_ptr<const std::string>(std::string_view name)>; // for any thread
    static Ptr<Atlas> read(std::string_view list, Files files, std::string name);
    static Ptr<Atlas> create(Ptr<Texture> texture, std::string name);

    const SpritePicture* find(std::string_view name) const; // good until the atlas changes
    bool has(std::string_view name) const { return find(name); }
    void add(SpritePicture picture);
    std::vector<std::string> names() const;
    Texture* texture(const SpritePicture& picture) const; // where it lies
    void texture(Ptr<Texture> texture) { texture_ = texture; }
    float pixelsPerUnit() const { return pixelsPerUnit_; }
    void pixelsPerUnit(float n) { pixelsPerUnit_ = n; }

    // The loaded atlas that has the name: the interface's own, "Common", which is always loaded, then the newest.
    static Atlas* holding(std::string_view name);
    static uint32_t version(); // grows with every change of any atlas: what find() gave may be gone

    ASSET(Atlas)

private:
    Atlas();
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
    };
    std::unordered_map<std::string, SpritePicture, Hash, std::equal_to<>> pictures_;
    Ptr<Texture> texture_;
    Files files_; // instead of it
    float pixelsPerUnit_ = 1;
};
}
