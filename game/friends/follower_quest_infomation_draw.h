#pragma once
// The strip that tells what a quest expects of the party: the level, the classes that are good there, and its rules.
// With more than one thing to tell they take turns; a tap shows the next one at once.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Panel;
}
namespace game {
class QuestRestrictionInfo;
class ServantClassIconComponent;

class FollowerQuestInfomationDraw : public Component {
public:
    Wired<Panel> infomationPanel;
    Wired<GameObject> trendInfoBase, levelInfoBase, levelInfoTrans, classInfoBase, restrictionMessageBase;
    Wired<Label> levelInfoLabel, restrictionMessageLabel;
    WiredList<ServantClassIconComponent> classIconList{7};
    int32_t classRoom = 5; // for so many; more are smaller

    void SetInfomation(const Ref<QuestRestrictionInfo>& info); // nothing: the strip goes away
    void OnClick();
    void wake() override;
    COMPONENT(FollowerQuestInfomationDraw)

private:
    bool showTrend(const QuestRestrictionInfo* info);
    void showPage(size_t page);
    Task takeTurns();
    Task fade(float alpha);
    std::vector<std::optional<std::string>> pages; // the rules; none stands for level and classes
    int32_t ruleWidth = 0;
    uint32_t turns = 0;
    bool isTapped = false;
};
}
