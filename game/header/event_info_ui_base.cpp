/*
 * Parses a template's list of wanted values and lets a value through to its setter only when the
 * list names its kind together with the right moment. SetValue parses the list anew on each call,
 * so a change of `datas` counts at once. The setters are virtual and empty in the base, so a panel
 * overrides just those whose values it shows.
 */
#include "game/header/event_info_ui_base.h"
#include <sstream>

namespace game {
FIELDS(EventInfoUIBase, datas, playType, animType)

std::vector<EventInfoUIBase::Data> EventInfoUIBase::acceptedData() const {
    static constexpr std::pair<const char*, ValueType> kinds[] = {{"EventId", ValueType::EventId},
                                                                  {"ConquestInfos", ValueType::ConquestInfos},
                                                                  {"TotalBoxGacha", ValueType::TotalBoxGacha}};
    static constexpr std::pair<const char*, SetType> moments[] = {
        {"Always", SetType::Always}, {"Init", SetType::Init}, {"BoxGachaReset", SetType::BoxGachaReset}};
    std::vector<Data> accepted;
    std::istringstream words(datas);
    for (std::string word; std::getline(words, word, ',');) {
        // Without a colon the whole word is the name, and the moment stays Always. An unknown name
        // yields Nothing, which no setter below answers to.
        auto colon = std::min(word.find(':'), word.size());
        Data data;
        for (auto& [name, kind] : kinds) {
            if (word.compare(0, colon, name) == 0) data.valType = kind;
        }
        for (auto& [name, moment] : moments) {
            if (colon < word.size() && word.compare(colon + 1, std::string::npos, name) == 0) data.setType = moment;
        }
        accepted.push_back(data);
    }
    return accepted;
}

void EventInfoUIBase::SetValue(ValueType type, const EventUiValue& value, SetType setType) {
    bool isWanted = std::ranges::any_of(acceptedData(), [&](auto& data) {
        return data.valType == type && (data.setType == SetType::Always || data.setType == setType);
    });
    if (!isWanted) return;
    // std::get throws when the variant holds another type, so a TotalBoxGacha must arrive as
    // int64_t, not as a plain int.
    if (type == ValueType::EventId) SetEventId(std::get<int32_t>(value));
    if (type == ValueType::ConquestInfos) SetConquestInfos(std::get<ConquestInfos>(value));
    if (type == ValueType::TotalBoxGacha) SetTotalBoxGacha(std::get<int64_t>(value));
}
}
