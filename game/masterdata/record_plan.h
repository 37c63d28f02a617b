#pragma once
// How the records of the master data land in rows. One plan serves all rows of a table: field number to field, with the
// types checked once.
#include "engine/core/reflect.h"

namespace google::protobuf {
class Descriptor;
}

namespace game {
struct WireError : std::runtime_error {
    using runtime_error::runtime_error;
};

class WireReader;
class RecordPlan {
public:
    RecordPlan(const engine::reflect::Type& row, const google::protobuf::Descriptor& record);
    void fill(engine::Record& row, WireReader record) const;             // a damaged record throws WireError
    const std::vector<std::string>& leftOut() const { return leftOut_; } // columns that the row does not keep

private:
    struct Step {
        const engine::reflect::Field* field = nullptr;
        uint8_t wire = 0;
        bool isNumberList = false;
    };
    std::vector<Step> steps_;
    std::vector<const engine::reflect::Field*> lists_;
    std::vector<const engine::reflect::Field*> zeros_; // records leave a 0 out, where a new row may have another number
    std::vector<std::string> leftOut_;
};

// The record's description by its name; a failure when the schema has none.
const google::protobuf::Descriptor& recordDescriptor(std::string_view name);

// Reads numbers and blocks off serialized bytes; what is cut short throws WireError. The library's own stream would
// copy each block and bring its headers into every table; this one hands out views of the file.
class WireReader {
public:
    explicit WireReader(std::string_view bytes)
        : p_(reinterpret_cast<const uint8_t*>(bytes.data())),
          end_(p_ + bytes.size()) {}
    bool isAtEnd() const { return p_ == end_; }
    uint64_t number() {
        uint64_t n = 0;
        for (int32_t shift = 0; p_ < end_ && shift < 70; shift += 7) {
            uint8_t byte = *p_++;
            n |= uint64_t(byte & 127) << shift;
            if (byte < 128) return n;
        }
        throw WireError("a number is cut short");
    }
    std::string_view block() { return take(number()); }
    std::string_view take(uint64_t length) {
        if (length > uint64_t(end_ - p_)) throw WireError("a block is cut short");
        std::string_view bytes(reinterpret_cast<const char*>(p_), length);
        p_ += length;
        return bytes;
    }
    void skip(uint32_t wireType);

private:
    const uint8_t *p_, *end_;
};
}
