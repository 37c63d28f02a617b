/*
 * Runs one growth of a card as a single task, from the tap on the panel's button until the panel
 * can be used again. ShowExeNoticeDlg() and Begin() admit one task at a time. grow() then asks
 * through ask(), sends the panel's request, plays a show and a result for each portion of cards
 * used up, and lets welcome() greet whom an ascension brought. The panel's base servant ties the
 * steps together: ask() sets it again to learn the present price, grow() sets it from the tables
 * after the answer. Guards in grow() free the input and call end() however the task is left.
 */
#include "game/combine/combine_growth.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "game/combine/check_material_svt_equipped_dialog.h"
#include "game/combine/combine_effect_component.h"
#include "game/combine/combine_menu_control.h"
#include "game/combine/combine_selection.h"
#include "game/combine/set_rarity_dialog_control.h"
#include "game/common/kinds/gift.h"
#include "game/common/signed_in.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/servant/servant_profile.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/reply.h"
#include "game/net/request_base.h"
#include "game/quest/battle_outcome.h"
#include "game/reward/servant_reward_action.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
// One card in the answer to an ascension. welcome() looks it up by userSvtId and lets isNew choose
// between the summoning show and a mere message.
struct JoinedServant : Record {
    int64_t userSvtId = 0;
    Value isGetEffect; // whatever it says: who comes without it comes unannounced
    bool isNew = false;
    REFLECTED(JoinedServant)
};
struct AscensionReply : Record {
    List<Ref<JoinedServant>> getJoinSvts;
    REFLECTED(AscensionReply)
};
REFLECT(JoinedServant, userSvtId, isGetEffect, isNew)
REFLECT(AscensionReply, getJoinSvts)
FIELDS(CombineGrowth, exeCombineDlg, combineEffectInstance, summonEffectRoot)
CALLABLE(CombineGrowth, ShowExeNoticeDlg)

void CombineGrowth::wake() { root = get<CombineRootComponent>(); }
void CombineGrowth::ShowExeNoticeDlg() {
    auto panel = root->panel();
    if (isGrowing || !panel) return;
    if (panel->Base()) panel->SetBase(panel->Base()); // a campaign may have ended since it was shown
    if (!panel->IsExeCombine()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    Begin();
}
// Refuses while a growth runs, while the root changes panels or when the menu isn't at its top.
// isGrowing is set before the task starts, so a second tap finds it; end() takes it back.
void CombineGrowth::Begin() {
    auto panel = root->panel();
    if (isGrowing || root->IsChanging() || root->menuState != CombineRootComponent::MenuState::MENU_TOP) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    isGrowing = true;
    run(grow(panel), "grow");
}
// The mask and the back button go together: with the mask alone the player could still leave
// through the title bar.
void CombineGrowth::block(bool on) {
    root->SetMaskPanelActive(on);
    root->titleInfo->setBackBtnColliderEnable(!on);
}

// Who visits for an event takes what he has become along.
static CombineQuestion guestQuestion(const UserServantEntity& base, const std::string& title, bool isPaidInItems) {
    // May be null; the message then names the present time instead of the end of the visit.
    auto visit = base.getEventServant();
    return {.title = text("EVENT_JOIN_COMBINE_MSG_TITLE"),
            .message = LocalizationManager::Format(
                "EVENT_JOIN_COMBINE_MSG",
                visit ? visit->getEndTimeStr()
                      : LocalizationManager::GetDateTime(serverTime(), text("DISP_TIMESTR_FORMAT")),
                title, text(isPaidInItems ? "COMBINE_MATERIAL_ITEM" : "COMBINE_MATERIAL_SVT"), title),
            .isNotice = true,
            .yes = "COMMON_CONFIRM_EXECUTE",
            .no = "COMMON_CONFIRM_NO"};
}

// One page after the other. When a campaign ends while he thinks about it, he is asked again, for what it costs now.
Task CombineGrowth::ask(Ptr<CombineMenuControl> panel) {
    // Stays false on each early return below, and grow() takes that as a refusal.
    isAgreed = false;
    // A round ends with SetBase(), which works out the price anew, and another follows only if it
    // differs. With 500 agreed to and 500 still asked the loop is over; if it has become 1000, all
    // pages come again, or none when the panel can't be executed any more. The -1 lets the first
    // round in whatever the price, even for 0.
    for (int32_t price = -1; panel->Base() && panel->SpendQp() != price; panel->SetBase(panel->Base())) {
        if (price >= 0 && !panel->IsExeCombine()) co_return; // the panel says that he can't pay it
        price = panel->SpendQp();
        auto base = panel->Base();
        auto pages = panel->questions();
        // The guest's page goes behind the leading notices, before the first page that isn't one.
        // With notice, notice, question it becomes the third of four.
        if (panel->isGuestAsked() && base->IsEventJoin() && !base->IsNoPeriod())
            pages.insert(
                std::ranges::find(pages, false, &CombineQuestion::isNotice),
                guestQuestion(*base, pages.back().title, panel->type != CombineRootComponent::State::SVT_COMBINE));
        // With two pages the time is checked three times, at 0, 1 and 2, and the loop is left only
        // after the last check. So a yes to the last page doesn't count if the time ran out
        // meanwhile.
        for (size_t i = 0;; ++i) {
            if (!panel->isStillOpen()) { // before the first as after each
                co_await tellPlayer("", text("SPECIAL_ASCENSION_TIME_OVER2_TXT"), {.canMaskTouchClose = true});
                co_return;
            }
            if (i == pages.size()) break;
            bool isYes =
                co_await answer<bool>([&](auto tell) { exeCombineDlg->Open(pages[i], i + 1 == pages.size(), tell); });
            // Closed before the answer is looked at, so that a no doesn't leave the dialog open.
            co_await answer<Told>([&](auto tell) { exeCombineDlg->Close(tell); });
            if (!isYes) co_return;
        }
    }
    isAgreed = bool(panel->Base());
}
Task CombineGrowth::grow(Ptr<CombineMenuControl> panel) {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    // Calls end() when the task's locals are destroyed, be it by a co_return, an error or the last
    // line. It owns nothing; `this` is just a pointer to hang the deleter on. As the first local
    // it goes last, after `blocked` has freed the input.
    std::shared_ptr<void> over(this, [over = whileAlive([this, panel] { end(panel); })](void*) mutable { over(); });
    auto ui = CommonUI::Instance();
    auto before = panel->Base(); // the answer brings another row
    auto known = table<UserServantCollectionMaster>().getEntityFromId(before->userId, before->svtId);
    // What the collection knew before the growth, copied now because the request changes the
    // tables. The results compare with it.
    CombineGrown grown{before, known ? known->maxLv : 0, known ? known->maxLimitCount : 0};

    if (!co_await answer<bool>([&](auto tell) { panel->confirm(tell); })) co_return;
    co_await ask(panel);
    if (!isAgreed) co_return;
    std::vector<CombineFeed> feeds; // afterwards the player hasn't got them any more
    // Taken before the request, for the same reason as the codes below: afterwards the used up
    // cards can't be looked up. One feed makes one show; none means that the panel shows its
    // growth itself.
    for (int32_t show = 0, sum = panel->shows(); show < sum; ++show) feeds.push_back(panel->feed(show));
    using LastCopies = CheckMaterialSvtEquippedDialog;
    auto codesLost = feeds.empty() ? std::vector<int64_t>() // that come off with the last copy of somebody
                                   : LastCopies::codesOf(LastCopies::lastCarriers(feeds[0].materials));
    MissionNotifyPause pause;
    block(true);
    // Made right after block(true), so that each way out from here on, a failed request included,
    // gives the input back.
    std::shared_ptr<void> blocked(this, [free = whileAlive([this] { block(false); })](void*) mutable { free(); });
    auto reply = co_await answer<Reply>([&](auto tell) { panel->request(tell); });
    if (!reply) { // the player has been told why
        // SetBase() reads the row anew by its id, so the old row serves here as a key and the
        // panel shows what holds now.
        panel->SetBase(before);
        co_return;
    }
    grown.reply = reply.text();
    if (feeds.empty()) {
        co_await panel->showGrown(grown.reply);
        co_return;
    }

    for (size_t show = 0; show < feeds.size(); ++show) {
        // The screen may be dark already, for instance from the show before; fading again would be
        // needless.
        if (!ui->maskFadeIsDisp())
            co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
        SoundManager::stopBgm();
        // Asked for each show, since a panel may have another state of the servant to begin from
        // when several follow each other.
        auto growing = panel->growing(int32_t(show), before);
        co_await answer<Told>([&](auto tell) { combineEffectInstance->Play(growing, feeds[show], tell); });
        SoundManager::playBgm(BgmManager::GetMainBgmName());
        co_await answer<bool>([&](auto tell) { panel->openResult(int32_t(show), grown, tell); });
        ui->CloseCombineResult();
    }
    co_await welcome(grown.reply);
    if (panel->type == CombineRootComponent::State::LIMIT_UP)
        ServantProfileLimitCountManager::SetLimitCountExistProfile(before->svtId, grown.collectionLimitCnt);
    // The panel changes its servant behind the dark mask, and end() lifts the mask afterwards.
    if (!ui->maskFadeIsDisp())
        co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    auto after = panel->current(before->id);
    // The row is fetched again because `before` still holds the old values. No servant is set if
    // he is gone or can grow no more here; for a special ascension end() then goes back to the
    // menu.
    panel->SetBase(!after || panel->isFinished(*after) ? nullptr : after);
    root->selection->checkMaterialSvtEquipped->OpenCommandCodeRemoveResult(codesLost);
}
// An ascension may bring somebody: who is known already says a word, a newcomer is shown.
Task CombineGrowth::welcome(std::string reply) {
    // Only an answer that begins as a JSON object is read; with any other there is nobody to
    // welcome.
    auto joined = reply.starts_with('{') ? JsonManager::Deserialize<AscensionReply>(reply)->getJoinSvts
                                         : List<Ref<JoinedServant>>();
    List<Ref<QuestRewardInfo>> newcomers{};
    for (auto& each : orEmpty(joined)) {
        auto card = each->isGetEffect ? table<UserServantMaster>().getEntityFromId(each->userSvtId) : nullptr;
        if (!card) continue;
        // Newcomers are gathered and shown together in one go after the loop, while the messages
        // for those already known come one by one within it.
        if (each->isNew) {
            auto info = make<QuestRewardInfo>();
            info->type = int32_t(Gift::Type::SERVANT);
            info->objectId = card->svtId;
            info->num = 1;
            info->isNew = true;
            info->userSvtId = card->id;
            newcomers.add(info);
        } else if (auto visit = card->getEventServant()) {
            co_await tellPlayer(text("SUMMON_EVENT_SERVANT_TITLE_GET"), visit->getMessage);
        }
    }
    if (newcomers.isEmpty()) co_return;
    summonEffectRoot->isActive(true);
    co_await answer<Told>([&](auto tell) {
        using Show = ServantRewardAction;
        Show::playAll(summonEffectRoot.get(), newcomers, Show::FADE_IN | Show::FADE_OUT | Show::EVENT_SVT_GET, tell);
    });
    // end() does this too, for a show that breaks off before it gets here.
    summonEffectRoot->isActive(false);
}
// Runs once for each task, also after a refusal or an error, so it can't count on any step having
// been reached. The effects are switched off first, even when the scene was left; music, menu and
// mask are touched only while this object is shown.
void CombineGrowth::end(const Ptr<CombineMenuControl>& panel) {
    isGrowing = false;
    combineEffectInstance->gameObject().isActive(false);
    summonEffectRoot->isActive(false);
    if (!gameObject().isShown()) return; // the scene was left
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    bool isOver = panel->type == CombineRootComponent::State::SPECIAL_ASCENSION && !panel->Base(); // a single step
    if (isOver || !panel->isStillOpen()) return root->BackMenu();
    if (CommonUI::Instance()->maskFadeIsDisp())
        CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
}
}
