/*
 * Shows a quest's facts in one panel, a view at a time, fading between them. SetInfomation stores
 * the rules and classes, then SetTotalDropItemList stores the bonuses and raises round.
 * DispTotalDropItemCR, started by enable, notices the new round, asks views() for a fresh list and
 * cycles through it. SetInfomation therefore has to come first, or the cycle goes on with its old
 * list. A tap merely sets isClick, which the coroutine and fade look at from frame to frame.
 */
#include "game/party/party_event_point_indicator.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "game/common/helpers/show_part.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/small_icons.h"
#include <sstream>

namespace game {
FIELDS(PartyEventPointIndicator, infomationPanel, pointEventBase, pointEventTotalTitleBase, pointEventTotalTitle1Label,
       pointEventTotalTitle2Label, pointEventTotalDataLabel, trendInfoBase, levelInfoBase, levelInfoLabel,
       classInfoBase, classIconList, restrictionMessageBase, restrictionMessageLabel)
CALLABLE(PartyEventPointIndicator, OnClick)

static void write(Label* label, const std::string& text) {
    if (label) label->text(text);
}
// One line is measured whole, then its box is squeezed to the width of the layout.
static void squeeze(const Ptr<GameObject>& box, float width, float printed) {
    // A width of 300 with 400 printed gives 300 / 400 = 0.75; with 200 printed it gives 300 / 300
    // = 1, so short text is never stretched. A width of 0, as when the label is missing, keeps the
    // scale at 1 instead of dividing by zero.
    if (box) box->localScale({width > 0 ? width / std::max(width, printed) : 1, 1, 1});
}

void PartyEventPointIndicator::wake() {
    // The layout widths must be read before the labels are widened; read afterwards they would be
    // 1000 and long text would no longer be squeezed to its box.
    constexpr int32_t RoomToMeasure = 1000;
    if (pointEventTotalTitle1Label) titleWidth = pointEventTotalTitle1Label->width();
    if (restrictionMessageLabel) baseMessageWidth = restrictionMessageLabel->width();
    for (auto label : {pointEventTotalTitle1Label, pointEventTotalTitle2Label, restrictionMessageLabel}) {
        if (label) label->width(RoomToMeasure);
    }
}
void PartyEventPointIndicator::enable() { run(DispTotalDropItemCR()); }

void PartyEventPointIndicator::SetInfomation(const Ref<QuestRestrictionInfo>& questRestrictionInfo) {
    this->questRestrictionInfo = questRestrictionInfo;
    show(trendInfoBase, false);
    show(levelInfoBase, false);
    write(levelInfoLabel, "");
    auto phase = questRestrictionInfo ? table<QuestPhaseMaster>().getEntityFromId(questRestrictionInfo->questId,
                                                                                  questRestrictionInfo->questPhase)
                                      : nullptr;
    // Without rules or a phase row the list is empty, which also keeps the trend view out of
    // views().
    auto classes = phase ? orEmpty(phase->classIds) : List<int32_t>::empty();
    isDispTrend = !classes.isEmpty();
    show(classInfoBase, isDispTrend);
    // Ids 4, 0, 7 over five icons fill the first and third and clear the others; ids past the last
    // icon are dropped.
    for (size_t i = 0; i < classIconList.size(); ++i) {
        if (i < classes.size() && classes[i] > 0)
            classIconList[i].Set(classes[i]);
        else
            classIconList[i].Clear();
    }
}
void PartyEventPointIndicator::SetTotalDropItemList(const std::vector<Ref<EventMargeItemUpValInfo>>& margeItemInfo) {
    eventMargeItemUpValInfo = margeItemInfo;
    // Counts as a tap, so a running fade stops and the new round's first view appears without
    // fading in. With fewer than two views nothing resets it, and OnClick stays silent.
    isClick = true;
    gameObject().isActive(!views().empty());
    if (infomationPanel) infomationPanel->alpha(1);
    showView({isDispTrend ? DispKind::TREND : DispKind::NONE});
    ++round; // begins anew
}
void PartyEventPointIndicator::OnClick() {
    if (isClick) return;
    isClick = true;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
}

// ---- one after the other
std::vector<PartyEventPointIndicator::View> PartyEventPointIndicator::views() const {
    std::vector<View> all;
    // The order here is the order on screen, and number indexes the list of that kind. Classes,
    // two rules and one bonus give TREND, RESTRICTION 0, RESTRICTION 1, MARGE_UP_VAL 0.
    if (isDispTrend) all.push_back({DispKind::TREND});
    for (size_t i = 0; questRestrictionInfo && i < questRestrictionInfo->GetList().size(); ++i)
        all.push_back({DispKind::RESTRICTION, i});
    for (size_t i = 0; i < eventMargeItemUpValInfo.size(); ++i) all.push_back({DispKind::MARGE_UP_VAL, i});
    return all;
}
void PartyEventPointIndicator::showView(const View& view) {
    show(trendInfoBase, view.kind == DispKind::TREND);
    show(restrictionMessageBase, view.kind == DispKind::RESTRICTION);
    show(pointEventBase, view.kind == DispKind::MARGE_UP_VAL);
    // The kind is checked before number is used as an index; the setters of the kinds not shown
    // get null and empty their labels.
    SetRestrictionDisp(view.kind == DispKind::RESTRICTION ? questRestrictionInfo->GetList()[view.number].get()
                                                          : nullptr);
    SetTotalDropItem(view.kind == DispKind::MARGE_UP_VAL ? eventMargeItemUpValInfo[view.number].get() : nullptr);
}
Task PartyEventPointIndicator::fade(float to) {
    constexpr float Duration = 0.5f;
    float from = infomationPanel ? infomationPanel->alpha() : to;
    for (float passed = 0; passed < Duration && !isClick; passed += float(world().clock.delta)) {
        float left = 1 - passed / Duration;
        // Fast at first, then slower: from 0 to 1, at half the time left is 0.5 and alpha is 1 -
        // 0.25 = 0.75.
        if (infomationPanel) infomationPanel->alpha(to + (from - to) * left * left);
        co_await nextFrame();
    }
    // Lands on the exact end value, also when a tap cut the loop short.
    if (infomationPanel) infomationPanel->alpha(to);
}
Task PartyEventPointIndicator::DispTotalDropItemCR() {
    constexpr double Hold = 3;
    while (true) {
        auto now = round;
        auto all = views();
        // One view needs no cycle, so it stands until round changes. An empty list must stop here
        // too, as the modulo below would divide by zero.
        if (all.size() < 2) {
            if (!all.empty()) showView(all[0]);
            while (now == round) co_await nextFrame();
            continue;
        }
        for (size_t i = 0; now == round; i = (i + 1) % all.size()) {
            showView(all[i]);
            // Taking the tap back here makes it skip one view, not all that follow.
            if (std::exchange(isClick, false) && infomationPanel)
                infomationPanel->alpha(1);
            else
                co_await fade(1);
            // A tap ends the wait, makes fade(0) jump to its end and brings the next view up at
            // full alpha. Untouched, a view lasts about 0.5 + 3 + 0.5 = 4 seconds.
            auto until = world().clock.realTime + Hold;
            while (!isClick && now == round && world().clock.realTime < until) co_await nextFrame();
            if (now == round) co_await fade(0);
        }
    }
}

void PartyEventPointIndicator::SetTotalDropItem(const EventMargeItemUpValInfo* dropItemInfo) {
    std::vector<std::string> lines;
    if (dropItemInfo) {
        std::istringstream text(formatText(dropItemInfo->GetNameTotalString(), dropItemInfo->GetItemName(),
                                           dropItemInfo->GetServantName()));
        for (std::string line; std::getline(text, line);) {
            std::erase(line, '\r');
            lines.push_back(line);
        }
    }
    // A single line belongs in the second label, with the first left empty; a third line or more
    // is cut by the resize.
    if (lines.size() == 1) lines.insert(lines.begin(), "");
    lines.resize(2);
    write(pointEventTotalTitle1Label, lines[0]);
    write(pointEventTotalTitle2Label, lines[1]);
    // Both labels sit under one scale, so the wider line decides it.
    float printed = 0;
    for (auto label : {pointEventTotalTitle1Label, pointEventTotalTitle2Label}) {
        if (label) printed = std::max(printed, label->printedSize().x);
    }
    squeeze(pointEventTotalTitleBase, float(titleWidth), printed);
    auto value = dropItemInfo ? dropItemInfo->GetEventUpString() : "";
    write(pointEventTotalDataLabel,
          value.empty() ? "" : LocalizationManager::Format("PARTY_ORGANIZATION_EVENT_TOTAL_DATA", value));
}
void PartyEventPointIndicator::SetRestrictionDisp(const RestrictionEntity* restriction) {
    write(restrictionMessageLabel, restriction ? restriction->getTitle() : "");
    squeeze(restrictionMessageBase, float(baseMessageWidth),
            restrictionMessageLabel ? restrictionMessageLabel->printedSize().x : 0);
}
}
