#pragma once
// A panel of an event's own that shows numbers. Whoever shows it hands it values; it takes those that its template
// lists, at the moments that it lists.
#include "game/common/base_mono_behaviour.h"
#include "game/quest/battle_outcome.h"
#include <variant>

namespace game {
struct EventUiValueEntity;

using ConquestInfos = List<Ref<EventConquestInfo>>;
using EventUiValue = std::variant<int32_t, int64_t, ConquestInfos>; // an event's id, a count, what was conquered

class EventInfoUIBase : public BaseMonoBehaviour {
public:
    enum class ValueType : int32_t { Nothing, EventId, ConquestInfos, TotalBoxGacha };
    enum class SetType : int32_t { Always, Init, BoxGachaReset };
    enum class PlayType : int32_t { None, OnEventActionPlay };
    enum class AnimType : int32_t { None, CountUp };
    using Values = std::vector<Ref<EventUiValueEntity>>;
    struct Data {
        SetType setType = SetType::Always;
        ValueType valType = ValueType::Nothing;
    };

    std::string datas;                  // "EventId:Init,TotalBoxGacha:Always": which values it takes, and when
    PlayType playType = PlayType::None; // what it answers with its animation
    AnimType animType = AnimType::None;

    std::vector<Data> acceptedData() const;
    virtual void Setup(const Values&) {}
    virtual void SetValue(ValueType type, const EventUiValue& value, SetType setType);
    virtual void PlayAnim(PlayType, Callback callback) { callback(); } // the callback runs at its end
    virtual void ReleaseAsset() {}
    virtual void SetEventId(int32_t) {}
    virtual void SetConquestInfos(const ConquestInfos&) {}
    virtual void SetTotalBoxGacha(int64_t) {}
    COMPONENT(EventInfoUIBase)
};
}
