/*
 * Turns JSON text into a tree of Json values and back, with RapidJSON doing the parsing and the
 * writing. readJson() gives the same text to the reader and to Builder: the reader calls Builder
 * for each thing it meets, and Builder counts lines up to the reader's place to stamp the value. A
 * list or an object waits on a stack until its end and then moves into the one around it. In an
 * object, names and items are two lists in step, so whatever adds or removes has to touch both.
 */
#include "content/samples/builder/json_source.h"
#include <fstream>
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace samples {
namespace {
// Builds the tree; `open_` holds the lists and objects around the present place.
class Builder {
public:
    // Keeps a reference, so the text has to outlive the builder. stream() must be called before
    // parsing, because each new value asks the stream for its place.
    explicit Builder(const std::string& text) : text_(text) {}
    void stream(rapidjson::StringStream& s) { stream_ = &s; }
    // Counts on from where the last call stopped, so a whole file is passed over only once.
    // Offsets have to come in rising order; for an earlier one the answer is the line already
    // reached.
    size_t lineAt(size_t offset) {
        for (; passed_ < std::min(offset, text_.size()); ++passed_) line_ += text_[passed_] == '\n';
        return line_;
    }
    Json take() { return std::move(root_); }

    bool Null() { return add(make(Json::Null)); }
    bool Bool(bool b) { return add(makeWhole(Json::Bool, b)); }
    bool Int(int32_t n) { return add(makeWhole(Json::Whole, n)); }
    bool Uint(uint32_t n) { return add(makeWhole(Json::Whole, n)); }
    bool Int64(int64_t n) { return add(makeWhole(Json::Whole, n)); }
    bool Uint64(uint64_t n) { return add(makeWhole(Json::Whole, int64_t(n))); }
    bool Double(double n) {
        auto value = make(Json::Fraction);
        value.fraction = n;
        return add(std::move(value));
    }
    // RapidJSON calls this only when told to hand over numbers as text, which the flags in
    // readJson() don't do.
    bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
    bool String(const char* text, rapidjson::SizeType length, bool) {
        auto value = make(Json::Text);
        value.text.assign(text, length);
        return add(std::move(value));
    }
    // The value follows in a call of its own and lands in `items` at the same index as this name.
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        auto name = make(Json::Text);
        name.text.assign(text, length);
        open_.back().names.push_back(std::move(name));
        return true;
    }
    bool StartObject() { return start(Json::Object); }
    bool StartArray() { return start(Json::List); }
    bool EndObject(rapidjson::SizeType) { return end(); }
    bool EndArray(rapidjson::SizeType) { return end(); }

private:
    Json make(Json::Kind kind) {
        Json value;
        value.kind = kind;
        // Lists and objects are made at their opening bracket, so that is the line they keep,
        // however long they are.
        value.line = lineAt(stream_->Tell());
        return value;
    }
    Json makeWhole(Json::Kind kind, int64_t n) {
        auto value = make(kind);
        value.whole = n;
        return value;
    }
    bool start(Json::Kind kind) {
        open_.push_back(make(kind));
        return true;
    }
    bool end() {
        // Off the stack before it is added, or it would be put into itself instead of into what
        // surrounds it.
        auto finished = std::move(open_.back());
        open_.pop_back();
        return add(std::move(finished));
    }
    bool add(Json value) {
        // With nothing open this is the outermost value.
        if (open_.empty())
            root_ = std::move(value);
        else
            open_.back().items.push_back(std::move(value));
        return true;
    }

    const std::string& text_;
    rapidjson::StringStream* stream_ = nullptr;
    size_t passed_ = 0, line_ = 1;
    std::vector<Json> open_;
    Json root_;
};

void writeTo(rapidjson::Writer<rapidjson::StringBuffer>& out, const Json& value) {
    switch (value.kind) {
    case Json::Null: out.Null(); break;
    case Json::Bool: out.Bool(value.whole != 0); break;
    case Json::Whole: out.Int64(value.whole); break;
    case Json::Fraction: out.Double(value.fraction); break;
    case Json::Text: out.String(value.text.c_str(), rapidjson::SizeType(value.text.size())); break;
    case Json::List:
        out.StartArray();
        for (auto& item : value.items) writeTo(out, item);
        out.EndArray();
        break;
    case Json::Object:
        out.StartObject();
        for (size_t i = 0; i < value.items.size(); ++i) {
            out.Key(value.names[i].text.c_str());
            writeTo(out, value.items[i]);
        }
        out.EndObject();
    }
}
}

// Looks from the front, one name after the other. A list has no names, so the answer there is null
// too.
const Json* Json::find(std::string_view name) const {
    auto place = std::ranges::find(names, name, &Json::text);
    return place == names.end() ? nullptr : &items[size_t(place - names.begin())];
}
// `otherwise` is for a missing name only; a text that is there gives its `whole`, which is 0
// unless somebody set it.
int64_t Json::number(std::string_view name, int64_t otherwise) const {
    auto value = find(name);
    return value ? value->whole : otherwise;
}
// 5 and [5] give the same, and a missing name gives an empty list.
std::vector<int64_t> Json::numbers(std::string_view name) const {
    auto value = find(name);
    if (!value) return {};
    if (value->kind != List) return {value->whole};
    std::vector<int64_t> all;
    for (auto& item : value->items) all.push_back(item.whole);
    return all;
}
// Values made by code have no place in a file; with the object's line, a mistake in them is shown
// at the row that got them.
static void stamp(Json& value, size_t line) {
    value.line = line;
    for (auto& item : value.items) stamp(item, line);
}
void Json::add(std::string name, Json value) {
    // What was written by hand wins, so defaults can be added without asking first.
    if (find(name)) return;
    stamp(value, line);
    names.push_back({.kind = Text, .line = line, .text = std::move(name)});
    items.push_back(std::move(value));
}
void Json::add(Members members) {
    for (auto& [name, value] : members) add(name, std::move(value));
}
Json Json::take(std::string_view name) {
    auto found = find(name);
    if (!found) return {};
    // The index has to be worked out before anything is erased, since `found` points into `items`.
    auto place = found - items.data();
    auto value = std::move(*found);
    items.erase(items.begin() + place);
    names.erase(names.begin() + place);
    return value;
}
Json whole(int64_t number) { return {.kind = Json::Whole, .whole = number}; }
Json quoted(std::string text) { return {.kind = Json::Text, .text = std::move(text)}; }
Json list(std::vector<Json> items) { return {.kind = Json::List, .items = std::move(items)}; }
Json object(Json::Members members, size_t line) {
    // The line is set before the members are added, because add() passes it on to them.
    Json made{.kind = Json::Object, .line = line};
    made.add(std::move(members));
    return made;
}

std::string Json::write() const {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    writeTo(writer, *this);
    return {buffer.GetString(), buffer.GetSize()};
}

std::string readFile(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error("cannot read " + file.string());
    return {std::istreambuf_iterator<char>(in), {}};
}

Json readJson(const std::filesystem::path& file) {
    auto text = readFile(file);
    // The stream points into `text` and doesn't copy it, so `text` has to stay unchanged until the
    // parsing is over.
    rapidjson::StringStream stream(text.c_str());
    Builder builder(text);
    builder.stream(stream);
    rapidjson::Reader reader;
    constexpr auto flags = rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag;
    // The builder has counted up to its last value, and the mistake lies no earlier, so it can
    // count on from there.
    if (auto result = reader.Parse<flags>(stream, builder); !result)
        throw SourceError(file, builder.lineAt(result.Offset()), rapidjson::GetParseError_En(result.Code()));
    return builder.take();
}
}
