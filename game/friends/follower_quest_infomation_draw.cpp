/*
 * Collects what there is to tell about a quest as pages and shows them one after the other in the
 * same strip. SetInfomation() fills the pages and, with more than one, starts takeTurns(), which
 * fades a page in, holds it and fades it out in an endless loop. OnClick() only sets isTapped; the
 * running fade or wait sees it and gives way to the next page.
 */
#include "game/friends/follower_quest_infomation_draw.h"
#include "engine/core/world.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "game/common/common_function.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/quest/restriction.h"
#include "game/party/squeezed_text.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(FollowerQuestInfomationDraw, infomationPanel, trendInfoBase, levelInfoBase, levelInfoTrans, classInfoBase,
       restrictionMessageBase, levelInfoLabel, restrictionMessageLabel, classIconList, classRoom)
CALLABLE(FollowerQuestInfomationDraw, OnClick)

constexpr float FadeTime = 0.5f, HoldTime = 3;

// Read before any rule is written, as the room that showPage() squeezes each rule into.
void FollowerQuestInfomationDraw::wake() { ruleWidth = restrictionMessageLabel->width(); }
bool FollowerQuestInfomationDraw::showTrend(const QuestRestrictionInfo* info) {
    auto quest = info ? table<QuestMaster>().getEntityFromId(info->questId) : nullptr;
    auto phase = info ? table<QuestPhaseMaster>().getEntityFromId(info->questId, info->questPhase) : nullptr;
    auto level = quest ? quest->getRecommendLv() : "";
    levelInfoBase->isActive(!level.empty());
    levelInfoLabel->text(level);
    // From the label's own x to the end of its text, plus half a letter as margin. With x 40, text
    // 60 and font size 20 that is 110, so the group moves to -55 and sits in the middle.
    auto width = levelInfoLabel->gameObject().localPosition().x + levelInfoLabel->printedSize().x +
                 float(levelInfoLabel->fontSize() / 2);
    levelInfoTrans->localPosition({-width / 2, 0, 0});
    bool hasClasses = phase && !phase->classIds.isEmpty();
    classInfoBase->isActive(hasClasses);
    if (hasClasses) classInfoBase->localScale(CommonFunction::reduced(int32_t(phase->classIds.size()), classRoom));
    for (size_t i = 0; i < classIconList.size(); ++i) {
        // Icons beyond the last class get 0 and are cleared, so none is left from the quest
        // before.
        auto classId = hasClasses && i < phase->classIds.size() ? phase->classIds[i] : 0;
        if (classId > 0)
            classIconList[i].Set(classId);
        else
            classIconList[i].Clear();
    }
    return hasClasses || !level.empty();
}
void FollowerQuestInfomationDraw::SetInfomation(const Ref<QuestRestrictionInfo>& info) {
    // Has to come before the pages are cleared: takeTurns() indexes them and divides by their
    // number.
    stop(turns);
    pages.clear();
    if (showTrend(info.get())) pages.push_back(std::nullopt);
    if (info) {
        for (auto& rule : info->GetList()) pages.push_back(rule->getTitle());
    }
    gameObject().isActive(!pages.empty());
    if (auto collider = get<Collider>()) collider->isEnabled(pages.size() > 1);
    // A loop that was stopped in the middle of a fade leaves the panel half transparent.
    infomationPanel->alpha(1);
    trendInfoBase->isActive(false);
    restrictionMessageBase->isActive(false);
    if (pages.empty()) return;
    showPage(0);
    // takeTurns() takes this for a tap and shows the first page at full alpha instead of fading it
    // in.
    isTapped = pages.size() > 1; // the first is there at once, and stays as long as the others
    if (pages.size() > 1) turns = run(takeTurns());
}
void FollowerQuestInfomationDraw::showPage(size_t page) {
    auto& rule = pages[page];
    trendInfoBase->isActive(!rule);
    restrictionMessageBase->isActive(bool(rule));
    writeSqueezed(*restrictionMessageLabel, rule.value_or(""), ruleWidth);
}
Task FollowerQuestInfomationDraw::fade(float alpha) {
    for (float from = infomationPanel->alpha(), spent = 0; spent < FadeTime && !isTapped; co_await nextFrame()) {
        spent += float(world().clock.realDelta);
        // Fast at first, then slower: halfway through a fade from 1 to 0, rest is 0.5 and alpha
        // already 0.25. A tap ends the loop and leaves alpha where it is.
        auto rest = 1 - std::min(spent / FadeTime, 1.0f);
        infomationPanel->alpha(alpha + (from - alpha) * rest * rest);
    }
}
Task FollowerQuestInfomationDraw::takeTurns() {
    for (size_t page = 0;; page = (page + 1) % pages.size()) {
        showPage(page);
        // The tap is used up here, so it moves on by one page only. The page it brings skips its
        // fade.
        if (std::exchange(isTapped, false))
            infomationPanel->alpha(1);
        else
            co_await fade(1);
        // Counted from the end of the fade-in, so that each page is fully visible for the whole
        // HoldTime unless tapped.
        auto end = world().clock.realTime + HoldTime;
        co_await until([this, end] { return isTapped || world().clock.realTime >= end; });
        co_await fade(0);
    }
}
void FollowerQuestInfomationDraw::OnClick() {
    // A further tap before the loop has taken the first is dropped, without a sound.
    if (pages.size() < 2 || isTapped) return;
    isTapped = true;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
}
}
