#pragma once
// A row's primary key: its key columns in decimal (texts as they are), joined by ":".
//
// Keys of up to four numbers stay numbers, so that looking a row up builds no text. The same key is equal however it
// was made: key(12, 3) is Key::fromText("12:3"). A row without a key has an empty Key.
#include <array>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace game {
class Key {
public:
    struct Part {
        int64_t number = 0;
        std::string_view text;
        bool isText = false;
        template<class N>
            requires std::is_integral_v<N> || std::is_enum_v<N>
        Part(N n) : number(int64_t(n)) {}
        Part(std::string_view t) : text(t), isText(true) {}
        Part(const std::string& t) : text(t), isText(true) {}
        Part(const char* t) : text(t), isText(true) {}
    };
    Key() = default;
    Key(std::initializer_list<Part> columns);
    static Key fromText(std::string_view text);

    explicit operator bool() const { return count_ != 0; }
    std::string text() const;
    size_t hash() const;
    bool operator==(const Key& o) const {
        return count_ == o.count_ && numbers_ == o.numbers_ && (count_ != IsText || text_ == o.text_);
    }

private:
    static constexpr uint8_t IsText = 255;
    uint8_t count_ = 0;
    std::array<int64_t, 4> numbers_{};
    std::string text_;
};
template<class... A> Key key(const A&... columns) { return Key({Key::Part(columns)...}); }
}
