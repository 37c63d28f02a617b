/*
 * Fills reflected rows straight from protobuf wire bytes, without making protobuf messages. A
 * RecordPlan compares a row type with its record in the schema once and keeps a step for each
 * field number; fill() then only follows tags and steps for every record. Before it reads, it sets
 * the fields whose absence from the bytes has a meaning. Malformed bytes throw WireError, whereas
 * odd JSON in a column of records costs just that column.
 */
#include "game/masterdata/record_plan.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "game/masterdata/json_manager.h"
#include <algorithm>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/descriptor.pb.h>

namespace game {
using engine::reflect::Field;
using engine::reflect::fieldAt;
using engine::reflect::Kind;

// The pool is built by the first call and kept for good, since the descriptors handed out belong
// to it. If building throws, the next call tries again.
const google::protobuf::Descriptor& recordDescriptor(std::string_view name) {
    static const auto pool = [] {
        google::protobuf::FileDescriptorSet files;
        if (!files.ParseFromString(engine::readContent("mst_data.desc")) || !files.file_size())
            engine::throwMissing("schema of the master data");
        auto made = std::make_unique<google::protobuf::DescriptorPool>();
        // BuildFile needs the imports of a file in the pool already, so the set has to list them
        // first.
        for (auto& file : files.file()) made->BuildFile(file);
        return made;
    }();
    auto found = pool->FindMessageTypeByName("ProtoData." + std::string(name));
    if (!found) engine::throwMissing(("record message " + std::string(name)).c_str());
    return *found;
}

// Moves past one value without keeping it. Groups, wire types 3 and 4, have no case and so count
// as damage.
void WireReader::skip(uint32_t wireType) {
    switch (wireType) {
    case 0: number(); break;
    case 1: take(8); break;
    case 2: block(); break;
    case 5: take(4); break;
    default: throw WireError("unknown wire type");
    }
}

static constexpr uint8_t Varint = 0, Block = 2, Fixed32 = 5;

RecordPlan::RecordPlan(const engine::reflect::Type& row, const google::protobuf::Descriptor& record) {
    using Column = google::protobuf::FieldDescriptor;
    // A row nobody has touched, made to see which defaults its type sets.
    Ref<engine::Record> fresh(row.create());
    for (int32_t i = 0; i < record.field_count(); ++i) {
        auto& column = *record.field(i);
        auto field = row.find(column.json_name());
        if (!field) {
            // A column without a field is no error; it gets no step, and fill() skips it.
            leftOut_.push_back(column.json_name());
            continue;
        }
        bool isMany = column.is_repeated(), fits = false;
        auto kind = field->kind;
        switch (column.type()) {
        case Column::TYPE_INT32: fits = kind == (isMany ? Kind::Int32s : Kind::Int32); break;
        case Column::TYPE_INT64: fits = kind == (isMany ? Kind::Int64s : Kind::Int64); break;
        case Column::TYPE_BOOL: fits = kind == Kind::Bool; break;
        case Column::TYPE_FLOAT: fits = kind == Kind::Floats; break;
        case Column::TYPE_STRING:
            // A single text may also hold JSON, so fields for a value, a record or a list of
            // records fit too.
            fits = isMany ? kind == Kind::Texts
                          : kind == Kind::Text || kind == Kind::Any || kind == Kind::Object || kind == Kind::Objects;
            break;
        default: break;
        }
        // Thrown while the plan is made, before any record is read, so a mismatch can't pass for a
        // bad row and be left out.
        if (!fits)
            throw std::logic_error(std::string(row.name) + "." + column.name() + ": the record has another type");
        if (isMany || kind == Kind::Any) lists_.push_back(field);
        // Just the fields whose default isn't 0, such as a colour that starts as 0xffffff; the
        // others need no reset.
        if (kind == Kind::Int32 && fieldAt<int32_t>(*fresh, *field)) zeros_.push_back(field);
        auto number = size_t(column.number());
        // Steps are indexed by field number. Columns 1, 2 and 7 make eight slots, and those
        // without a column keep a null field.
        if (number >= steps_.size()) steps_.resize(number + 1);
        bool isText = column.type() == Column::TYPE_STRING;
        steps_[number] = {field,
                          isText                                ? Block
                          : column.type() == Column::TYPE_FLOAT ? Fixed32
                                                                : Varint,
                          isMany && !isText};
    }
}

static float asFloat(std::string_view bytes) {
    float number;
    // Copied because the bytes may lie at any address. The caller must bring four of them, in the
    // machine's own order; the wire has the lowest first.
    std::memcpy(&number, bytes.data(), sizeof number);
    return number;
}
// A column that holds the JSON text of a record or of a list of records. An odd one is left out: the others count.
static void fromJsonText(engine::Record& r, const Field& f, std::string_view text) {
    if (text.empty()) return;
    auto newRecord = [&](const Value& v) {
        Ref<Record> made(f.of().create());
        JsonManager::CreateByDictInside(*made, v);
        return made;
    };
    try {
        if (f.kind == Kind::Object) {
            // Assigned only once the record is complete, so a failure leaves the field as it was.
            // The list below does the same, and one bad item costs the whole list.
            fieldAt<Ref<Record>>(r, f) = newRecord(JsonManager::getDictionary(text));
            return;
        }
        std::vector<Ref<Record>> items;
        auto list = engine::json::parse(text);
        for (auto& item : list.items()) items.push_back(newRecord(item));
        fieldAt<List<Ref<Record>>>(r, f) = List<Ref<Record>>(std::move(items));
    } catch (const std::exception& failure) {
        engine::log::error(std::string(r.reflected().name) + "." + std::string(f.name) +
                           " can't be read: " + failure.what());
    }
}

// The elements of a number list: one by itself, or all of them in one block.
template<class E, class Read>
static void appendNumbers(Record& r, const Field& f, WireReader& in, bool isPacked, Read read) {
    // Adds to what is there, because protobuf allows one list to arrive in several pieces, packed
    // or not.
    auto& items = fieldAt<List<E>>(r, f).own();
    if (!isPacked) {
        items.push_back(read(in));
        return;
    }
    auto block = in.block();
    // The last byte of a varint has its top bit clear, so counting such bytes counts the numbers:
    // 05 AC 02 has two, for 5 and 300. For floats the count is merely a hint for the reserve.
    items.reserve(items.size() + size_t(std::ranges::count_if(block, [](char byte) { return byte >= 0; })));
    for (WireReader packed(block); !packed.isAtEnd();) items.push_back(read(packed));
}

void RecordPlan::fill(engine::Record& r, WireReader in) const {
    for (auto f : lists_) { // a repeated field is an empty list, never an absent one
        switch (f->kind) {
        case Kind::Int32s: fieldAt<List<int32_t>>(r, *f) = List<int32_t>::empty(); break;
        case Kind::Int64s: fieldAt<List<int64_t>>(r, *f) = List<int64_t>::empty(); break;
        case Kind::Floats: fieldAt<List<float>>(r, *f) = List<float>::empty(); break;
        case Kind::Any: fieldAt<Value>(r, *f) = JsonManager::getDictionary(""); break;
        default: fieldAt<List<std::string>>(r, *f) = List<std::string>::empty(); break;
        }
    }
    // Protobuf leaves a 0 out of the bytes, so a missing column means 0 here and not the default
    // of the row.
    for (auto f : zeros_) fieldAt<int32_t>(r, *f) = 0;
    while (!in.isAtEnd()) {
        auto tag = in.number();
        // The low three bits are the wire type, the rest is the field number: a tag of 18 is field
        // 2 with a block.
        auto wire = uint8_t(tag & 7);
        auto number = tag >> 3;
        // Protobuf numbers its fields from 1 to 2^29 - 1.
        if (!number || number > 0x1fffffff) throw WireError("bad field number");
        auto step = number < steps_.size() && steps_[number].field ? &steps_[number] : nullptr;
        bool isPacked = step && step->isNumberList && wire == Block;
        // A known column in an unexpected wire type is skipped like an unknown one. The exception
        // is a number list, which may come packed in a block or number by number.
        if (!step || (wire != step->wire && !isPacked)) {
            in.skip(wire);
            continue;
        }
        auto& f = *step->field;
        switch (f.kind) {
        // Negative numbers travel as 64-bit varints; the cast keeps the low 32 bits, which are the
        // same number.
        case Kind::Int32: fieldAt<int32_t>(r, f) = int32_t(in.number()); break;
        case Kind::Int64: fieldAt<int64_t>(r, f) = int64_t(in.number()); break;
        case Kind::Bool: fieldAt<bool>(r, f) = in.number() != 0; break;
        case Kind::Text: fieldAt<std::string>(r, f) = in.block(); break;
        case Kind::Any: {
            auto text = in.block();
            // An empty text, {} and [] all keep the value set at the start, so readers meet one
            // kind of nothing. Unlike in fromJsonText(), a parse failure is not caught here and
            // costs the whole row in readRow().
            if (!text.empty() && text != "{}" && text != "[]") fieldAt<Value>(r, f) = engine::json::parse(text);
            break;
        }
        case Kind::Object:
        case Kind::Objects: fromJsonText(r, f, in.block()); break;
        case Kind::Int32s:
            appendNumbers<int32_t>(r, f, in, isPacked, [](auto& from) { return int32_t(from.number()); });
            break;
        case Kind::Int64s:
            appendNumbers<int64_t>(r, f, in, isPacked, [](auto& from) { return int64_t(from.number()); });
            break;
        case Kind::Floats:
            appendNumbers<float>(r, f, in, isPacked, [](auto& from) { return asFloat(from.take(4)); });
            break;
        case Kind::Texts: fieldAt<List<std::string>>(r, f).own().emplace_back(in.block()); break;
        default: in.skip(wire);
        }
    }
}
}
