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

// The ways to grow, in the order in which the player finds them.
struct CombineKind {
    CombineRootComponent::State state;
    const char *textCode, *imageName; // the key of its explanation; _TITLE behind it: its name, _ABOUT: a few words
    bool isThere() const;             // some are open for a time only
    // That make it cheaper or better now, for one servant or for any.
    static CombineCampaigns::List campaigns(CombineRootComponent::State state, const UserServantEntity* base = nullptr,
                                            CombineCampaigns::List running = CombineCampaigns::running());
    static std::span<const CombineKind> all();
};

// A line that tells of campaigns, one after the other, with the time that is left. All such lines turn together.
class EventNoticeControl : public BaseMonoBehaviour {
public:
    static constexpr double ALPHA_ANIMATION_INTERVAL = 3, FADE = 0.25; // seconds of each campaign
    Wired<Label> eventDetailLabel, eventRemainLabel;
    Ptr<Sprite> eventDetailSprite; // takes the place of the name for an event with a picture of its own
    Ptr<Sprite> eventNoticeImg;    // the event's sign beside the words
    bool isFactor = false;         // tells how much instead of what it is called

    void SetCombineEventData(CombineCampaigns::List campaigns);
    void update() override;
    static void showRest(Label& label, int64_t endAt);
    COMPONENT(EventNoticeControl)

private:
    void show(size_t number);
    CombineCampaigns::List eventInfoList;
    int64_t shownTurn = -1;
};

class CombineMenuEntry : public BaseMonoBehaviour {
public:
    CombineRootComponent::State type{};
    Wired<Sprite> icon;
    Wired<GameObject> words; // what it is called and does
    Wired<Label> word, about;
    Wired<EventNoticeControl> eventNotice;
    Ptr<NoticeNumberComponent> noticeNum;
    Ptr<Label> restTimeLabel; // of what is open for a time only
    Ptr<Sprite> textImage;    // and its heading

    void setNoticeNum(int32_t count);
    void OnClickEntry();
    void wake() override;
    COMPONENT(CombineMenuEntry)
};

class MenuListControl : public BaseMonoBehaviour {
public:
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
    int64_t privilegeEnd = 0, shownAt = 0; // in server time
};
}
