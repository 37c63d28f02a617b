#pragma once
// The numbers of one function's effect, as the master data writes them beside each use of the function:
// "[1000,3,-1,200,ShowState:1,AddIndividualty:300/301]". What a number without a name means depends on the function's
// kind and is decided by DataVals; here the text is taken apart, once for each row.
#include "engine/core/list.h"
#include <optional>

namespace game {
using namespace engine;
class DataVals;

// The numbers of a value string by name; those without a name by their place: "0", "1". The last of a name counts.
using ValueTable = Dict<std::string, int32_t>;

class ValueString : public Record {
public:
    struct Item {
        int32_t position = 0; // among all items, from 0
        bool isNamed = false;
        std::string name;
        int32_t param = -1;            // the name as a DataVals::TYPE; -1 when it is none
        std::optional<int32_t> number; // nothing: the value is a text, or there is none
        std::string text;
        List<int32_t> ids; // the text as a list of ids: 300/301
    };
    // Another function that this one uses, with its own numbers.
    struct Dependent {
        int32_t funcId = 0;
        Ref<ValueString> vals;
    };

    explicit ValueString(std::string text);
    const std::string& text() const { return text_; }
    const std::vector<Item>& items() const { return items_; } // all brackets ignored
    const std::vector<Dependent>& dependents() const { return dependents_; }
    Ref<ValueString> withoutDependents() { return rest_ ? rest_ : Ref<ValueString>(this); }
    ValueTable table() const;

    // The bracketed value of ",key:[…]"; empty when the text has none. With `isRemove` the entry is taken out.
    static std::string cutValue(std::string& text, std::string_view key, char open, char close, bool isRemove);

private:
    void cutDependents();
    std::string text_;
    std::vector<Item> items_;
    std::vector<Dependent> dependents_;
    Ref<ValueString> rest_;
};

// A row's value strings, read when they are first asked for. The row must not change its texts after that; a copy of
// the row may.
class ValueStrings {
public:
    ValueStrings() = default;
    ValueStrings(const ValueStrings&) {}
    ValueStrings& operator=(const ValueStrings&) {
        strings_ = {};
        tables_.clear();
        return *this;
    }
    // A new DataVals for each text, since each use of an effect changes its own. An absent list counts as one empty
    // text.
    List<Ref<DataVals>> makeDataVals(const List<std::string>& texts) const;
    const std::vector<std::optional<ValueTable>>& tables(const List<std::string>& texts) const;

private:
    const List<Ref<ValueString>>& strings(const List<std::string>& texts) const;
    mutable List<Ref<ValueString>> strings_;
    mutable std::vector<std::optional<ValueTable>> tables_;
};

// Value strings that hold numbers only. Another item in them is a failure; an absent list gives one row of five zeros.
List<List<int32_t>> plainNumbers(const List<std::string>& texts);
}
