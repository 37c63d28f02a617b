/*
 * Reads and writes values by their head byte, which tells the kind and, for small things, the
 * length or the number too. A Reader eats its view from the front. read() builds values by
 * recursion, while packed() only steps over one and gives back its bytes. Bytes are taken through
 * take(), which refuses to go past the end. write() goes the other way and picks the shortest head
 * for whole numbers and lengths.
 */
#include "engine/core/message_pack.h"
#include <bit>
#include <unordered_set>

namespace engine::messagePack {
namespace {
// Bounds the recursion of read(), and so the stack that hostile nesting can use. packed() counts
// instead of recursing and needs no limit.
constexpr int32_t DeepestLevel = 200;

class Reader {
public:
    explicit Reader(std::string_view bytes, bool isOuter = false) : rest_(bytes), isOuter_(isOuter) {}

    Value read(int32_t level = 0) {
        if (level > DeepestLevel) throw std::runtime_error("MessagePack data are nested too deeply");
        // The ranges are tested in rising order, so each test needs only its upper end. 0x82 is a
        // dictionary of 2 pairs, 0x93 a list of 3, 0xa5 a text of 5 bytes.
        uint8_t head = uint8_t(take(1)[0]);
        if (head < 0x80) return int64_t(head);
        if (head < 0x90) return map(head & 0x0f, level);
        if (head < 0xa0) return array(head & 0x0f, level);
        if (head < 0xc0) return text(head & 0x1f);
        // The byte is the number itself with its sign: 0xff is -1, 0xe0 is -32.
        if (head >= 0xe0) return int64_t(int8_t(head));
        switch (head) {
        case 0xc0: return {};
        case 0xc2: return false;
        case 0xc3: return true;
        case 0xc4:
        case 0xd9: return text(number<uint8_t>());
        case 0xc5:
        case 0xda: return text(number<uint16_t>());
        case 0xc6:
        case 0xdb: return text(number<uint32_t>());
        case 0xca: return double(std::bit_cast<float>(number<uint32_t>()));
        case 0xcb: return std::bit_cast<double>(number<uint64_t>());
        case 0xcc: return int64_t(number<uint8_t>());
        case 0xcd: return int64_t(number<uint16_t>());
        case 0xce: return int64_t(number<uint32_t>());
        // From 2^63 on the number wraps to a negative one with the same bits.
        case 0xcf: return int64_t(number<uint64_t>());
        // Made signed at its own width first, so that the sign spreads: 0x80 becomes -128, not
        // 128.
        case 0xd0: return int64_t(int8_t(number<uint8_t>()));
        case 0xd1: return int64_t(int16_t(number<uint16_t>()));
        case 0xd2: return int64_t(int32_t(number<uint32_t>()));
        case 0xd3: return int64_t(number<uint64_t>());
        case 0xdc: return array(number<uint16_t>(), level);
        case 0xdd: return array(number<uint32_t>(), level);
        case 0xde: return map(number<uint16_t>(), level);
        case 0xdf: return map(number<uint32_t>(), level);
        default: throw std::runtime_error("MessagePack data of an unknown kind");
        }
    }

    std::string_view packed() { // a value as it stands, with all that lies in it
        auto from = rest_;
        // left counts the values still to step over, and a list or dictionary adds what it holds.
        // For 92 01 02 it goes from 1 to 3 at the head, then to 2, 1 and 0.
        for (uint64_t left = 1; left; --left) {
            uint8_t head = uint8_t(take(1)[0]);
            if (head < 0x80 || head >= 0xe0) continue;
            // A dictionary adds two values for each pair. For numbers further down, the two low
            // bits of the head give the width: 0xca & 3 is 2, and 1 << 2 is 4 bytes.
            if (head < 0xa0)
                left += (head & 0x0fu) * (head < 0x90 ? 2 : 1);
            else if (head < 0xc0)
                take(head & 0x1f);
            else if (head >= 0xca && head <= 0xd3) // a number of 1, 2, 4 or 8 bytes
                take(size_t(1) << (head & 3));
            else
                left += longer(head);
        }
        // What was there before less what is left is the length eaten. The result is a view into
        // the caller's bytes, which must outlive it.
        return from.substr(0, from.size() - rest_.size());
    }

private:
    // Sees only the heads that packed() has not dealt with. Dictionaries count double, for key and
    // value, in 64 bits so that doubling cannot overflow.
    uint64_t longer(uint8_t head) { // takes a text; tells how many values a list or dictionary has
        switch (head) {
        case 0xc0:
        case 0xc2:
        case 0xc3: return 0;
        case 0xc4:
        case 0xd9: return take(number<uint8_t>()), 0;
        case 0xc5:
        case 0xda: return take(number<uint16_t>()), 0;
        case 0xc6:
        case 0xdb: return take(number<uint32_t>()), 0;
        case 0xdc: return number<uint16_t>();
        case 0xdd: return number<uint32_t>();
        case 0xde: return uint64_t(number<uint16_t>()) * 2;
        case 0xdf: return uint64_t(number<uint32_t>()) * 2;
        default: throw std::runtime_error("MessagePack data of an unknown kind");
        }
    }
    std::string_view take(size_t length) {
        // Must come before remove_prefix(), which may not remove more than there is.
        if (length > rest_.size()) throw std::runtime_error("MessagePack data are cut short");
        auto taken = rest_.substr(0, length);
        rest_.remove_prefix(length);
        return taken;
    }
    template<class N> N number() { // the highest byte first
        N n = 0;
        // 01 2c gives 1 << 8 | 0x2c, which is 300. Without the cast to uint8_t a byte from 0x80 up
        // could spread its sign over the higher bits.
        for (char byte : take(sizeof(N))) n = N(uint64_t(n) << 8 | uint8_t(byte));
        return n;
    }
    Value text(size_t length) { return take(length); }
    Value array(uint32_t count, int32_t level) {
        std::vector<Value> items; // grows with what is there: the count may be a lie
        for (uint32_t i = 0; i < count; ++i) items.push_back(read(level + 1));
        return Value::array(std::move(items));
    }
    Value map(uint32_t count, int32_t level) {
        // Lists pass through read() as usual, so a dictionary inside a list is an outer one as
        // well; what lies in its values stays packed.
        if (isOuter_) return outerMap(count, level);
        std::vector<Value::Member> members;
        for (uint32_t i = 0; i < count; ++i) {
            // A statement of its own: as arguments of one call, key and value could be read in
            // either order.
            auto key = read(level + 1);
            members.emplace_back(key.text(), read(level + 1));
        }
        return Value::dictionary(std::move(members));
    }
    Value outerMap(uint32_t count, int32_t level) {
        std::vector<Value::Member> members;
        std::unordered_set<std::string> known;
        for (uint32_t i = 0; i < count; ++i) {
            auto key = read(level + 1);
            // Stepped over before the key is judged, so that the reader stands at the next key
            // even when this pair is left out.
            auto value = packed();
            if (!key.isText()) continue;
            if (!known.insert(key.asText()).second) throw std::runtime_error("MessagePack data have a key twice");
            members.emplace_back(key.asText(), value);
        }
        return Value::dictionary(std::move(members));
    }
    std::string_view rest_;
    bool isOuter_;
};

template<class N> void put(std::string& out, uint8_t head, N number) {
    out += char(head);
    // For 32 bits the shifts are 24, 16, 8 and 0, which puts the highest byte first, as number()
    // expects.
    for (int32_t shift = int32_t(sizeof(N)) * 8 - 8; shift >= 0; shift -= 8) out += char(uint64_t(number) >> shift);
}
// The head of something with a length: in one byte when it is short, else with 8, 16 or 32 bits behind it.
void putLength(std::string& out, size_t length, uint8_t shortHead, size_t shortest, uint8_t head8, uint8_t head16) {
    // A text of 5 bytes gets the head 0xa0 | 5, which is 0xa5. Lists and dictionaries have no form
    // with 8 bits and pass 0 as head8. The head for 32 bits follows directly on the one for 16.
    if (length < shortest)
        out += char(shortHead | length);
    else if (head8 && length < 0x100)
        put(out, head8, uint8_t(length));
    else if (length < 0x10000)
        put(out, head16, uint16_t(length));
    else
        put(out, uint8_t(head16 + 1), uint32_t(length));
}
void putNumber(std::string& out, int64_t n) {
    // These fit into the head byte: -1 is written as 0xff, which read() takes back as a signed
    // byte.
    if (n >= -32 && n < 0x80) {
        out += char(n);
    } else if (n >= 0) {
        // Unsigned heads reach twice as far: 200 takes two bytes as cc c8, where a signed form
        // would need three.
        if (n < 0x100)
            put(out, 0xcc, uint8_t(n));
        else if (n < 0x10000)
            put(out, 0xcd, uint16_t(n));
        else if (n < 0x100000000)
            put(out, 0xce, uint32_t(n));
        else
            put(out, 0xcf, uint64_t(n));
    } else {
        // The cast keeps the low bits, which hold the sign as well: -100 becomes 0x9c.
        if (n >= INT8_MIN)
            put(out, 0xd0, uint8_t(n));
        else if (n >= INT16_MIN)
            put(out, 0xd1, uint16_t(n));
        else if (n >= INT32_MIN)
            put(out, 0xd2, uint32_t(n));
        else
            put(out, 0xd3, uint64_t(n));
    }
}
void putText(std::string& out, std::string_view text) {
    putLength(out, text.size(), 0xa0, 32, 0xd9, 0xda);
    out += text;
}
}

Value read(std::string_view bytes) { return Reader(bytes).read(); }
Value readOuter(std::string_view bytes) { return Reader(bytes, true).read(); }
std::string_view take(std::string_view& bytes) {
    // The Reader works on its own view, so bytes stay as they were when this throws.
    auto value = Reader(bytes).packed();
    bytes.remove_prefix(value.size());
    return value;
}

void write(std::string& out, const Value& value) {
    switch (value.kind()) {
    case Value::Null: out += char(0xc0); break;
    case Value::Bool: out += char(value.asBool() ? 0xc3 : 0xc2); break;
    case Value::Int: putNumber(out, value.asInt()); break;
    case Value::Double: put(out, 0xcb, std::bit_cast<uint64_t>(value.asDouble())); break;
    case Value::Text: putText(out, value.asText()); break;
    case Value::Array:
        // The 0 stands for the missing 8-bit form: 15 items still fit into the head byte, 16 take
        // the head with 16 bits.
        putLength(out, value.items().size(), 0x90, 16, 0, 0xdc);
        for (auto& item : value.items()) write(out, item);
        break;
    case Value::Dictionary:
        putLength(out, value.members().size(), 0x80, 16, 0, 0xde);
        for (auto& [key, member] : value.members()) {
            putText(out, key);
            write(out, member);
        }
        break;
    }
}
}
