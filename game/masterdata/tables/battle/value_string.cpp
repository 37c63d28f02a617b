/*
 * Takes value strings apart and keeps the result for a row. A ValueString splits its text into
 * items when it is built, then cuts out the functions it depends on, each of which becomes a
 * ValueString of its own. ValueStrings does this for a row's list at the first request and builds
 * DataVals or tables from the kept result. plainNumbers keeps nothing and reads its texts on each
 * call.
 */
#include "game/masterdata/tables/battle/value_string.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/data_vals.h"

namespace game {
using script::readNumber;
using script::split;

static std::string withoutBrackets(std::string text) {
    std::erase_if(text, [](char c) { return c == '[' || c == ']'; });
    return text;
}

ValueString::ValueString(std::string text) : text_(std::move(text)) {
    for (auto& part : split(withoutBrackets(text_), ',')) {
        Item item{.position = int32_t(items_.size()), .number = readNumber(part)};
        if (!item.number) {
            // A part that is no number is either name:value or something else. The latter stays as
            // an item without name or number, so that the positions after it still hold.
            auto pair = split(part, ':');
            if (pair.size() > 1) {
                item.isNamed = true;
                item.name = pair[0];
                item.param = DataVals::FindName(item.name);
                item.text = pair[1];
                item.number = readNumber(item.text);
            }
            // A named text such as 300/301 becomes the ids 300 and 301; a piece that is no number
            // becomes 0.
            if (!item.text.empty() && !item.number)
                for (auto& id : split(item.text, '/')) item.ids.add(readNumber(id).value_or(0));
        }
        items_.push_back(std::move(item));
    }
    cutDependents();
}

// Dependents are numbered from 1, and the first number without both an id and values ends the
// search, so a gap hides those after it.
void ValueString::cutDependents() {
    std::string rest = text_;
    for (int32_t i = 1; i <= DataVals::MAX_DEPEND_FUNC; ++i) {
        auto id = cutValue(rest, DataVals::ConcatenateTypeValue(DataVals::TYPE::DependFuncId, i), '[', ']', true);
        auto vals = cutValue(rest, DataVals::ConcatenateTypeValue(DataVals::TYPE::DependFuncVals, i), '[', ']', true);
        if (id.empty() || vals.empty()) break;
        if (auto funcId = readNumber(withoutBrackets(id))) dependents_.push_back({*funcId, make<ValueString>(vals)});
    }
    // Built only if something was cut. Without this test each object would build another from the
    // same text without end.
    if (rest != text_) rest_ = make<ValueString>(rest);
}

std::string ValueString::cutValue(std::string& text, std::string_view key, char open, char close, bool isRemove) {
    auto start = text.find("," + std::string(key) + ":");
    // The comma keeps the key from matching the tail of a longer name. It also means that an entry
    // at the very start of the text is not found.
    if (start == text.npos) return {};
    auto from = text.find(open, start), to = text.find(close, start);
    // The value ends at the first closing bracket, so it can't hold brackets of its own.
    if (from == text.npos || to == text.npos || to < from) return {};
    auto value = text.substr(from, to + 1 - from);
    if (isRemove) {
        auto entry = text.substr(start, to + 1 - start);
        // Takes out each identical copy too. Cutting A from "[1,A:[7],B:2]" returns "[7]" and
        // leaves "[1,B:2]".
        for (; start != text.npos; start = text.find(entry, start)) text.erase(start, entry.size());
    }
    return value;
}

ValueTable ValueString::table() const {
    ValueTable table;
    // Positions count the named items as well: "[1000,A:5,3]" gives "0" = 1000, "A" = 5 and "2" =
    // 3.
    for (auto& item : items_)
        if (item.number) table.set(item.isNamed ? item.name : std::to_string(item.position), *item.number);
    return table;
}

const List<Ref<ValueString>>& ValueStrings::strings(const List<std::string>& texts) const {
    if (!strings_) {
        // A list that is present though empty marks the texts as read. Later calls return it
        // whatever `texts` they pass.
        strings_ = List<Ref<ValueString>>(std::vector<Ref<ValueString>>());
        if (texts)
            for (auto& text : texts) strings_.add(make<ValueString>(text));
    }
    return strings_;
}

List<Ref<DataVals>> ValueStrings::makeDataVals(const List<std::string>& texts) const {
    List<Ref<DataVals>> all;
    all.own();
    if (!texts) all.add(make<DataVals>(std::string()));
    for (auto& string : strings(texts)) all.add(make<DataVals>(string));
    return all;
}

const std::vector<std::optional<ValueTable>>& ValueStrings::tables(const List<std::string>& texts) const {
    if (tables_.empty()) {
        for (auto& string : strings(texts)) tables_.push_back(string->table());
        // One entry without a table keeps the result from being empty, which would also have it
        // built again on each call.
        if (tables_.empty()) tables_.emplace_back();
    }
    return tables_;
}

List<List<int32_t>> plainNumbers(const List<std::string>& texts) {
    if (!texts) return {List<int32_t>::sized(5)};
    List<List<int32_t>> all;
    all.own();
    for (auto& text : texts) {
        List<int32_t> numbers;
        for (auto& part : split(withoutBrackets(text), ',')) {
            auto number = readNumber(part);
            if (!number) throw std::invalid_argument("a value string of plain numbers holds \"" + part + "\"");
            numbers.add(*number);
        }
        all.add(numbers);
    }
    return all;
}
}
