#include "game/combine/menu_list_control.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/combine/check_combine_enalble_control.h"
#include "game/combine/special_ascension.h"
#include "game/common/ui/notice_number_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/net/network_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
using State = CombineRootComponent::State;
using Target = EventInfoData::Target;
FIELDS(EventNoticeControl, eventDetailLabel, eventRemainLabel)
FIELDS(CombineMenuEntry, type, icon, word, about, eventNotice, noticeNum, restTimeLabel)
CALLABLE(CombineMenuEntry, OnClickEntry)
FIELDS(MenuListControl, menuListScrollView, menuListGrid)

// ---- the ways to grow
std::span<const CombineKind> CombineKind::all() {
    static constexpr CombineKind kinds[] = {
        {State::SVT_COMBINE, "COMBINE_HELP_COMBINE", "img_combine_1"},
        {State::SKILL_COMBINE, "COMBINE_HELP_COMBINE_SKILL", "img_combine_2"},
        {State::SVTEQ_COMBINE, "COMBINE_HELP_COMBINE_SVT_EQ", "img_combine_5"},
        {State::LIMIT_UP, "COMBINE_HELP_COMBINE_LIMIT", "img_combine_4"},
        {State::SPECIAL_ASCENSION, "COMBINE_HELP_COMBINE_SPECIAL_ASCENSION", "img_combine_10"},
        {State::FRIENDSHIP, "COMBINE_HELP_COMBINE_FRIENDSHIP_EXCEED", "img_combine_9"},
        {State::COMMAND_CODE, "COMBINE_HELP_COMBINE_CMD_CODE", "img_combine_8"},
        {State::COMMAND_CARD_EXCEED, "COMBINE_HELP_COMBINE_CMD_CARD_EXCEED", "img_combine_11"},
        {State::NP_COMBINE, "COMBINE_HELP_COMBINE_NP", "img_combine_3"},
        {State::LV_EXCEED, "COMBINE_HELP_COMBINE_LV_EXCEED", "img_combine_7"},
        {State::SVT_COSTUME, "COMBINE_HELP_COMBINE_COSTUME", "img_combine_6"}};
    return kinds;
}
bool CombineKind::isThere() const {
    if (state == State::SPECIAL_ASCENSION) return IsEnableSpecialAscension();
    return state != State::FRIENDSHIP || BalanceConfig::DisableFriendshipExceed < 1;
}

// ---- campaigns
void EventNoticeControl::SetCombineEventData(CombineCampaigns::List campaigns) {
    eventInfoList = std::move(campaigns);
    eventInfoIndex = 0;
    gameObject().isActive(!eventInfoList.empty());
    show();
}
void EventNoticeControl::ChangeEventInfo() {
    if (IsMultiple()) eventInfoIndex = (eventInfoIndex + 1) % eventInfoList.size();
    show();
}
void EventNoticeControl::show() {
    if (eventInfoList.empty()) return;
    auto& event = *eventInfoList[eventInfoIndex]->eventEntity;
    eventDetailLabel->text(event.getEventName());
    showRest(*eventRemainLabel, event.endedAt);
}
void EventNoticeControl::showRest(Label& label, int64_t endAt) {
    constexpr int64_t Hour = 3600, Day = 24 * Hour;
    auto rest = endAt - NetworkManager::getTime();
    label.text(rest < 1       ? text("EVENT_TIMEOVER_TXT")
               : rest >= Day  ? LocalizationManager::Format("EVENT_DAY_TXT", rest / Day)
               : rest >= Hour ? LocalizationManager::Format("EVENT_TIME_TXT", rest / Hour)
                              : LocalizationManager::Format("EVENT_MIN_TXT", rest / 60));
    label.effectColour(rest < Hour ? Colour(0.72f, 0.1f, 0.16f, 1) : Colour(0, 0, 0, 1)); // the last hour stands out
}
void EventNoticeControl::SetAlpha(float alpha) {
    if (!IsMultiple()) return;
    eventDetailLabel->alpha(alpha);
    eventRemainLabel->alpha(alpha);
}

// ---- an entry
void CombineMenuEntry::wake() {
    for (auto& kind : CombineKind::all()) {
        if (kind.state != type) continue;
        icon->spriteName(kind.imageName);
        word->text(text(kind.textCode + std::string("_TITLE")));
        about->text(text(kind.textCode + std::string("_ABOUT")));
    }
}
void CombineMenuEntry::setNoticeNum(int32_t count) {
    if (noticeNum) noticeNum->SetNumber(count);
}
void CombineMenuEntry::OnClickEntry() { gameObject().getAbove<CombineRootComponent>()->TapMenu(type); }

// ---- the menu
std::vector<CombineMenuEntry*> MenuListControl::entries() const { return gameObject().allBelow<CombineMenuEntry>(); }
CombineMenuEntry* MenuListControl::entry(State kind) const {
    for (auto found : entries())
        if (found->type == kind) return found;
    return nullptr;
}
static std::vector<Target> targetsOf(State kind) {
    switch (kind) {
    case State::SVT_COMBINE:
        return {Target::COMBINE_QP, Target::COMBINE_EXP, Target::LARGE_SUCCESS, Target::SUPER_SUCCESS,
                Target::EXCHANGE_SVT_COMBINE_EXP};
    case State::SVTEQ_COMBINE:
        return {Target::SVTEQUIP_COMBINE_QP, Target::SVTEQUIP_COMBINE_EXP, Target::SVTEQUIP_LARGE_SUCCESS,
                Target::SVTEQUIP_SUPER_SUCCESS};
    case State::SKILL_COMBINE: return {Target::SKILL_QP};
    case State::LIMIT_UP: return {Target::LIMIT_QP};
    case State::NP_COMBINE: return {Target::TREASURE_DEVICE_QP};
    default: return {};
    }
}
void MenuListControl::SetMenuEventNotice() {
    auto running = CombineCampaigns::running();
    for (auto entry : entries()) {
        auto targets = targetsOf(entry->type);
        CombineCampaigns::List meant;
        for (auto& campaign : running)
            if (std::ranges::find(targets, campaign->type) != targets.end()) meant.push_back(campaign);
        entry->eventNotice->SetCombineEventData(meant);
    }
}
void MenuListControl::CheckCombineEnable() {
    auto counts = CheckCombineEnalbleControl().count();
    for (auto& kind : CombineKind::all())
        if (auto meant = entry(kind.state)) meant->gameObject().isActive(kind.isThere());
    for (auto entry : entries()) {
        switch (entry->type) {
        case State::SKILL_COMBINE: entry->setNoticeNum(counts.skillUpEnableNum); break;
        case State::LIMIT_UP: entry->setNoticeNum(counts.limitUpEnableNum); break;
        case State::FRIENDSHIP: entry->setNoticeNum(counts.friendshipExceedEnableNum); break;
        case State::NP_COMBINE: entry->setNoticeNum(counts.npUpEnableNum); break;
        case State::LV_EXCEED: entry->setNoticeNum(counts.lvExceedEnableNum); break;
        case State::SVT_COSTUME: entry->setNoticeNum(counts.costumeCombineEnableNum); break;
        case State::SPECIAL_ASCENSION: privilegeEnd = specialAscensionEnd(); break;
        default: entry->setNoticeNum(0);
        }
    }
    menuListGrid->repositionNow = true;
}
void MenuListControl::resetScrollView() { menuListScrollView->resetPosition(); }

// Campaigns that share a line take turns: one fades out, the next one in.
void MenuListControl::update() {
    auto now = world().clock.realTime;
    if (now - alphaAnimTimeOld >= ALPHA_ANIMATION_INTERVAL) {
        alphaAnimTgt = 0;
        alphaAnimTimeOld = now;
    }
    alphaAnimNow += (alphaAnimTgt - alphaAnimNow) * ALPHA_ANIMATION_SPD;
    bool isGone = alphaAnimTgt <= 0 && alphaAnimNow <= 0.01f;
    if (isGone) {
        alphaAnimTgt = 1;
        alphaAnimTimeOld = now;
    }
    for (auto entry : entries()) {
        if (isGone) entry->eventNotice->ChangeEventInfo();
        entry->eventNotice->SetAlpha(alphaAnimNow);
        if (isGone && entry->restTimeLabel) EventNoticeControl::showRest(*entry->restTimeLabel, privilegeEnd);
    }
}
}
