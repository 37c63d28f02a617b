#pragma once
// What the prepared quest is about, in turn: the classes of its enemies, its rules, and what the party's bonuses add up
// to. A tap goes on to the next. It is there only while it has something to tell.
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/ui/list/list_view_indicator.h"

namespace engine {
class Label;
class Panel;
}
namespace game {
class ServantClassIconComponent;

class PartyEventPointIndicator : public ListViewIndicator {
public:
    enum class DispKind : int32_t { NONE, TREND, RESTRICTION, MARGE_UP_VAL };
    Ptr<Panel> infomationPanel;
    Ptr<GameObject> pointEventBase, pointEventTotalTitleBase;
    Ptr<Label> pointEventTotalTitle1Label, pointEventTotalTitle2Label, pointEventTotalDataLabel;
    Ptr<GameObject> trendInfoBase, levelInfoBase;
    Ptr<Label> levelInfoLabel;
    Ptr<GameObject> classInfoBase;
    WiredList<ServantClassIconComponent> classIconList;
    Ptr<GameObject> restrictionMessageBase;
    Ptr<Label> restrictionMessageLabel;

    void SetInfomation(const Ref<QuestRestrictionInfo>& questRestrictionInfo);
    void SetTotalDropItemList(const std::vector<Ref<EventMargeItemUpValInfo>>& margeItemInfo);
    void OnClick();
    void wake() override;
    void enable() override;
    COMPONENT(PartyEventPointIndicator)

private:
    struct View {
        DispKind kind = DispKind::NONE;
        size_t number = 0;
    };
    std::vector<View> views() const;
    void showView(const View& view);
    void SetTotalDropItem(const EventMargeItemUpValInfo* dropItemInfo);
    void SetRestrictionDisp(const RestrictionEntity* restriction);
    Task DispTotalDropItemCR();
    Task fade(float to);

    std::vector<Ref<EventMargeItemUpValInfo>> eventMargeItemUpValInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    bool isDispTrend = false, isClick = true;
    int32_t titleWidth = 0, baseMessageWidth = 0;
    int32_t round = 0; // counts what is told anew
};
}
