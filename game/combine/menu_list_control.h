#pragma once
// The menu of the strengthening scene: an entry for each way in which cards grow. An entry tells how many of the
// player's servants could take it now, and which campaigns make it cheaper or stronger.
//
//     entry1 CombineMenuEntry type=SVT_COMBINE      in the layout
#include "game/combine/combine_campaigns.h"
#include "game/combine/combine_root_component.h"
#include <span>

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
namespace game {
class NoticeNumberComponent;
class UICommonButton;
struct CombineEnableData;

// The ways to grow, in the order in which the player finds them.
struct CombineKind {
    CombineRootComponent::State state;
    const char *textCode, *imageName; // the key of its explanation; _TITLE behind it: its name, _ABOUT: a few words
    bool isThere() const;             // some are open for a time only
    static std::span<const CombineKind> all();
};

// A line that tells of campaigns, one after the other, with the time that is left.
class EventNoticeControl : public BaseMonoBehaviour {
public:
    Wired<Label> eventDetailLabel, eventRemainLabel;

    void SetCombineEventData(CombineCampaigns::List campaigns);
    void ChangeEventInfo(); // the next one
    void SetAlpha(float alpha);
    bool IsMultiple() const { return eventInfoList.size() > 1; }
    static void showRest(Label& label, int64_t endAt);
    COMPONENT(EventNoticeControl)

private:
    void show();
    CombineCampaigns::List eventInfoList;
    size_t eventInfoIndex = 0;
};

class CombineMenuEntry : public BaseMonoBehaviour {
public:
    CombineRootComponent::State type{};
    Wired<Sprite> icon;
    Wired<Label> word, about;
    Wired<EventNoticeControl> eventNotice;
    Ptr<NoticeNumberComponent> noticeNum;
    Ptr<Label> restTimeLabel; // of what is open for a time only

    void setNoticeNum(int32_t count);
    void OnClickEntry();
    void wake() override;
    COMPONENT(CombineMenuEntry)
};

class MenuListControl : public BaseMonoBehaviour {
public:
    static constexpr float ALPHA_ANIMATION_SPD = 0.5f, ALPHA_ANIMATION_INTERVAL = 3; // seconds of each campaign
    Wired<ScrollView> menuListScrollView;
    Wired<Grid> menuListGrid;

    void SetMenuEventNotice(); // the campaigns that run now
    void CheckCombineEnable(); // which entries there are, and how many servants could take each
    void resetScrollView();
    CombineMenuEntry* entry(CombineRootComponent::State kind) const;
    void update() override;
    COMPONENT(MenuListControl)

private:
    std::vector<CombineMenuEntry*> entries() const;
    float alphaAnimNow = 0, alphaAnimTgt = 1;
    double alphaAnimTimeOld = 0;
    int64_t privilegeEnd = 0;
};
}
