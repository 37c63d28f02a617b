#pragma once
// What an event's race ended with, told by the effects of a story: the names, ranks and times that the story was
// started with go to whatever an effect shows them on. What the story doesn't know stays empty.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/effect/common_effect_component.h"

namespace game {
enum class RaceResultParamIndex : int32_t { EVENT_ID, TERM_ID, GROUP_ID, RANK, TIME }; // places in the list

class EffectSubComponent : public BaseMonoBehaviour { // shows one thing of it
public:
    using Values = std::vector<int64_t>;
    virtual void RecvParam(const Ref<Record>&) {}
    COMPONENT(EffectSubComponent)
};

class RaceResultEffectComponent : public CommonEffectComponent {
public:
    WiredList<GameObject> parameterRecvComponentList{0};
    void SetParam(const Ref<Record>& param) override;
    const Ref<Record>& GetParam() const { return param; }
    COMPONENT(RaceResultEffectComponent)

private:
    Ref<Record> param;
};

// ---- a text
class TextEffectSubComponent : public EffectSubComponent {
public:
    Ptr<Label> label;
    void RecvParam(const Ref<Record>& param) override;
    COMPONENT(TextEffectSubComponent)

protected:
    virtual std::string text(const Values& values) const = 0; // the list may be too short
};
class TermNameEffectSubComponent : public TextEffectSubComponent {
    std::string text(const Values& values) const override;
    COMPONENT(TermNameEffectSubComponent)
};
class PointGroupNameEffectSubComponent : public TextEffectSubComponent {
    std::string text(const Values& values) const override;
    COMPONENT(PointGroupNameEffectSubComponent)
};
class LapTimeEffectSubComponent : public TextEffectSubComponent {
    std::string text(const Values& values) const override;
    COMPONENT(LapTimeEffectSubComponent)
};

// ---- one of several objects, the others are hidden
class ObjectSwitchEffectSubComponent : public EffectSubComponent {
public:
    int32_t parameterIndex = 3; // whose value counts, from 1 on
    WiredList<GameObject> switchObjectList{0};
    void RecvParam(const Ref<Record>& param) override;
    COMPONENT(ObjectSwitchEffectSubComponent)

protected:
    virtual int64_t position(const Values& values) const; // below 0: none
};
class RankObjectSwitchEffectSubComponent : public ObjectSwitchEffectSubComponent { // by the group's rank
    COMPONENT(RankObjectSwitchEffectSubComponent)
};
class TermObjectSwitchEffectSubComponent : public ObjectSwitchEffectSubComponent { // by the term's place in its event
    int64_t position(const Values& values) const override;
    COMPONENT(TermObjectSwitchEffectSubComponent)
};

// The groups in the order in which they came in, as the race's story knows them.
class RaceResultPointGroupEffectSubComponent : public EffectSubComponent {
public:
    static constexpr const char *GROUP_IMAGE_NAME = "event_ranking_group_",
                                *GROUP_NAME_IMAGE_NAME = "event_ranking_group_name_";
    WiredList<Label> nameLabelList{0}, timeLabelList{0};
    WiredList<Sprite> nameSpriteList{0}, iconSpriteList{0};
    void RecvParam(const Ref<Record>& param) override;
    COMPONENT(RaceResultPointGroupEffectSubComponent)
};
}
