/*
 * Drives the player's strip in the hub by polling: a frame compares the record with the values
 * shown last and redraws what differs. A full redraw is asked for through one flag, which a new
 * record, a closed present box or the mission window sets and the next update clears. Sliding in
 * and out reports to the scene's graph when it ends, whether it was animated or not. Buttons first
 * check that the list beside the strip stands still, and the full-screen windows open and close
 * behind a black mask.
 */
#include "game/hub/scr_player_status.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "engine/scene/tween.h"
#include "engine/view/bars.h"
#include "engine/view/collider.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/master_figure_managers.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/common/ui/notice_number_component.h"
#include "game/figure/flat_figure.h"
#include "game/header/event_info_counters.h"
#include "game/header/title_info_control.h"
#include "game/hub/location_campaign.h"
#include "game/hub/master_mission_alert.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_bp.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/tables/system/mst_mission.h"
#include "game/present/gift_button_ctrl.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/windows/command_spell_window_component.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/command_spell_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_event_mission.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_present_box.h"

namespace game {
FIELDS(ScrPlayerStatus, mcFaceObjP, stoneCounter, masterIconBG, mApRecoverBtnSp, mRpRecoverBtnSp, masterIconGrade,
       mcLevelStrP, mcLevelMaxP, mcApStrP, mcApTimeP, stoneCountNumLb, stoneFragmentCountNumLb, mcExpSldP, mcApSldP,
       mcApSldP2, nextExpDialog, nextExpValLabel, rpRoot, commandSpellComp, commandSpellWindow, gift, missionNumber,
       masterMissionTween, masterMissionAlert, locationCampaign)
CALLABLE(ScrPlayerStatus, cbfStatus_Init, cbfSlide_In, cbfSlide_Out, OnClickApRecoverBtn, OnClickRpRecoverBtn,
         OnClickMasterFaceBtn, OnClickSpellBtn, OnClickOpenNextExp, OnClickCloseNextExp, OnClickMasterMissionBtn,
         FrameInOutEnd)
static constexpr float FADE_TIME = 0.2f;
static TerminalSceneComponent* hub() { return TerminalSceneComponent::Instance(); }
// Runs when the share of action points or the number of raid points changes, since the boards
// colour their costs by what the player can pay.
static void costsChanged() { // the boards beside it show them
    auto boards = hub() ? hub()->TerminalList()->GetQuestBoardListViewManager() : nullptr;
    if (boards) boards->RequestConsumeColorReset();
}

StateMachine* ScrPlayerStatus::graph() { return get<StateMachine>(); }
void ScrPlayerStatus::wake() {
    // The position laid out in the scene is where the strip slides in to. It must be read before
    // the forced move out below, or the place off screen would be kept instead.
    mFrameInPosX = gameObject().localPosition().x;
    masterMissionAlert->onChosen = [this](int32_t tab) { goToMissions(tab); };
    locationCampaign->onGifts = [this](bool isOpening) {
        gift->InvalidateGiftInfo();
        if (isOpening) gift->OnBtnTouched();
    };
    if (!ConstantMaster::isFlag20200805()) stoneCounter->isActive(false);
    FrameInOut(false, true);
}
void ScrPlayerStatus::destroyed() { // a present may have led away
    if (auto ui = CommonUI::Instance()) ui->CloseUsrPresentList();
}
void ScrPlayerStatus::start() {
    // With a graph the first reading is left to it, as it waits for the event sent at the end of
    // that step; without one it happens here.
    if (!graph()) cbfStatus_Init();
}
void ScrPlayerStatus::cbfStatus_Init() {
    // This only fetches the record and raises the flag, so the labels are filled by the next
    // update and not yet when the event goes out.
    mfInitUserData();
    auto grade = Grade::GetKind();
    masterIconGrade->Set(grade);
    AtlasManager::SetGradeIcon(masterIconBG, Grade::GetMainMstIconBgImage(grade));
    if (graph()) graph()->send("EV_PRAM_INIT_FIN");
}
// Without a graph a set value is dropped, and reading one gives 0.
void ScrPlayerStatus::mfSetFsmValueInt(const std::string& name, int32_t value) {
    if (graph()) graph()->set(name, value);
}
int32_t ScrPlayerStatus::mfGetFsmValueInt(const std::string& name) { return graph() ? graph()->get<int32_t>(name) : 0; }
void ScrPlayerStatus::mfInitUserData() {
    userGameEntity = UserGameMaster::getSelfUserGame();
    mtIsUpdate = true;
    if (nextExpDialog) nextExpDialog->Init();
}

// ---- what it shows
void ScrPlayerStatus::mfUpdatePrams() {
    // Drawing starts by spoiling the remembered values, so that the checks later in the same
    // update see a difference and draw everything again.
    mtIsUpdate = false;
    auto& player = *userGameEntity;
    auto equip = player.getActiveUserEquipId();
    // The face is costly to replace, so it is rebuilt only for another equipment or gender. The id
    // starts at -1, which makes the first real one count as a change.
    if (equip != miMasterUserEquipID || player.genderType != meMasterGender) {
        miMasterUserEquipID = equip;
        meMasterGender = player.genderType;
        resetFace();
    }
    CommandSpellRest = -1; // their look may have changed as well
    mcLevelStrP->text(std::to_string(player.lv));
    mcLevelMaxP->text("/" + std::to_string(BalanceConfig::UserLevelMax));
    // The maximum follows the level's drawn width, so the level's text must be set first: a width
    // of 30 puts it at x = 17.
    mcLevelMaxP->gameObject().localPosition(
        {MAX_LEVEL_BASE_POS_X + float(mcLevelStrP->width()), MAX_LEVEL_BASE_POS_Y, 0}); // behind the level
    int64_t exp = 0, lateExp = 0;
    float part = 0;
    player.getExpInfo(exp, lateExp, part);
    mcExpSldP->value(part);
    ApRecoverStrUpdateTimer = 0;
    ApRecoverStrAlpha = 1;
    isDispMax = true;
    // The share of action points is never below 0, so -1 forces both bars and the count to be
    // drawn.
    mfApParOld = -1;
    if (isBPEvent) rpRoot->SetupDispRaidPoint(userGameEntity);
    gift->InvalidateGiftInfo();
    showMissions();
}
void ScrPlayerStatus::resetFace() {
    constexpr int32_t Status = 0; // how large it is drawn
    if (mcMasterCurTexP) destroy(&mcMasterCurTexP->gameObject());
    // Ids below 1 mean that nothing is worn; they and an id the table doesn't know give outfit 0.
    auto equip = miMasterUserEquipID >= 1 ? table<UserEquipMaster>().getEntityFromId(miMasterUserEquipID) : nullptr;
    mcMasterCurTexP = MasterFaceManager::CreatePrefab(mcFaceObjP);
    auto outfit = equip ? equip->equipId : 0;
    if (mcMasterCurTexP) mcMasterCurTexP->SetCharacter(Status, meMasterGender, outfit, {});
    // The faces on the map get the same look, so that they match the strip. Without a hub or a map
    // only the strip's own face changes.
    auto map = hub() ? hub()->TerminalMap() : nullptr;
    if (!map) return;
    for (auto face : map->gameObject().allBelow<UIMasterFaceTexture>()) // where he stands
        face->SetCharacter(Status, meMasterGender, outfit, {});
}
void ScrPlayerStatus::update() {
    if (!userGameEntity) return;
    // The references are compared, not the contents: a reply that puts a new object in the table
    // is noticed here. If there is none for the moment, the old one stays in use.
    if (auto now = UserGameMaster::getSelfUserGame(); now && now != userGameEntity) { // a reply has brought another
        userGameEntity = now;
        mtIsUpdate = true;
    }
    if (mtIsUpdate) mfUpdatePrams();
    // The mission badge depends on the day, so it is counted again when the day has changed, even
    // if the record hasn't.
    if (masterMissionAlert->isOfYesterday()) showMissions();
    updateAp();
    if (isBPEvent) {
        // The marks and the boards' costs follow only a changed number, but the time below runs
        // down and is written in each frame. The old number starts at -1, so the first frame draws
        // them.
        if (auto rp = userGameEntity->getRp(); rp != oldRp) {
            oldRp = rp;
            rpRoot->UpdateRpStatus();
            costsChanged();
        }
        rpRoot->UpdateRpTimeStr();
    }
    if (auto spells = userGameEntity->getCommandSpell(); spells != CommandSpellRest) {
        CommandSpellRest = spells;
        commandSpellComp->SetData(userGameEntity);
    }
    updateStones();
}

void ScrPlayerStatus::updateAp() {
    auto now = userGameEntity->getAct(), max = userGameEntity->getActMax();
    // A maximum below 1 gives 0 and avoids a division by zero. With 150 of 100 points the share is
    // 1.5: the first bar is full, the second stands at 0.5, and the count gets the colour for
    // surplus points.
    float part = now < 1 || max < 1 ? 0 : float(now) / float(max);
    if (part != mfApParOld) {
        mfApParOld = part;
        mcApSldP->value(std::min(part, 1.0f));
        mcApSldP2->value(std::max(part - 1, 0.0f));
        auto count = std::to_string(now);
        mcApStrP->text((part > 1 ? AP_OVER_TXT_COLOR_STR + count + "[-]" : count) + "/" + std::to_string(max));
        costsChanged();
    }
    mcApTimeP->text(mfGetApRecoverTimeStr(*userGameEntity, isDispMax));
    // The label stops fading while the screen's mask is shown and goes on from the same point
    // afterwards.
    if (!CommonUI::Instance() || !CommonUI::Instance()->maskFadeIsDisp()) turnApTime();
}
// The two times take turns.
void ScrPlayerStatus::turnApTime() {
    float alpha = mcApTimeP->alpha();
    ApRecoverStrUpdateTimer += world().clock.delta;
    // Each call closes part of the gap to the wanted alpha, 1 or 0, so the label fades faster at
    // first and slower near the end.
    alpha += (ApRecoverStrAlpha - alpha) * TitleInfoControl::EVENT_ALPHA_ANIM_SPD_RATE;
    if (ApRecoverStrUpdateTimer >= TitleInfoControl::EVENT_ALPHA_ANIM_TIME_INTERVAL)
        ApRecoverStrUpdateTimer = ApRecoverStrAlpha = 0;
    // The text changes only when the label has faded out, for which 0.01 is near enough. The other
    // time is written by the next frame's updateAp(), so alpha is set to 0 to keep the old text
    // from showing until then.
    if (alpha <= 0.01f && ApRecoverStrAlpha <= 0) {
        ApRecoverStrAlpha = 1;
        isDispMax = !isDispMax;
        alpha = 0;
    }
    mcApTimeP->alpha(alpha);
}
std::string ScrPlayerStatus::mfGetApRecoverTimeStr(const UserGameEntity& player, bool isMax) {
    if (!player.IsNeedRecoverAct()) return "";
    using Texts = LocalizationManager;
    // The time is in seconds: 3725 until all are there gives 1 hour, 2 minutes and 5 seconds. The
    // time until the next point is told in minutes and seconds only.
    auto rest = isMax ? player.getActAllRecoverTime() : player.getActNextRecoverTime();
    auto hours = rest / 3600, minutes = rest / 60 % 60, seconds = rest % 60;
    if (isMax)
        return Texts::Get("USER_ACTION_POINT_MAX_TIME") +
               Texts::Format("USER_ACTION_POINT_MAX_TIME_FORMAT", hours, minutes, seconds);
    return Texts::Get("USER_ACTION_POINT_NEXT_TIME") +
           Texts::Format("USER_ACTION_POINT_NEXT_TIME_FORMAT", minutes, seconds);
}
std::string ScrPlayerStatus::mfGetCommandSpellRecoverTimeStr(const UserGameEntity& player) {
    int32_t count = 0;
    int64_t left = 0;
    player.getCmdSpellInfo(count, left);
    // 125 seconds left give "2:05".
    return count == BalanceConfig::CommandSpellMax ? "" : formatText("{0:D}:{1:D2}", left / 60, left % 60);
}
void ScrPlayerStatus::updateStones() {
    auto fragments = table<UserItemMaster>().getEntityFromIdNull(userId(), table<ItemMaster>().StoneFragments());
    auto show = [](Label& label, int64_t number) {
        auto text = LocalizationManager::GetNumberFormat(number);
        // Called in each frame, so a label that already shows the number is left alone and is
        // fitted to its width only after a change.
        if (label.text() == text) return;
        label.text(text);
        EventInfoCondenseLabel::condense(label, STONE_COUNT_MAX_WIDTH);
    };
    show(*stoneCountNumLb, userGameEntity->stone);
    // A player who never had fragments has no record of them, which counts as 0.
    show(*stoneFragmentCountNumLb, fragments ? fragments->num : 0);
}

// ---- coming and going
void ScrPlayerStatus::FrameIn(bool force) {
    // Whether an event uses raid points is asked at each slide in, and the part is shown or hidden
    // to match. The record may still be missing here; mfUpdatePrams() then makes the marks later.
    isBPEvent = table<EventMaster>().IsBPEnable();
    rpRoot->gameObject().isActive(isBPEvent);
    if (isBPEvent) rpRoot->SetupDispRaidPoint(userGameEntity);
    FrameInOut(true, force);
}
void ScrPlayerStatus::FrameInOut(bool isIn, bool force) {
    auto& o = gameObject();
    auto place = o.localPosition();
    float target = isIn ? mFrameInPosX : FRAME_OUT_POS_X;
    // A forced move, or one to where the strip already is, needs no animation. A tween still
    // running is switched off, or it would pull the strip away again, and the end is told at once
    // so that the graph doesn't wait.
    if (force || place.x == target) {
        if (auto tween = get<PositionTween>()) tween->isEnabled(false);
        o.localPosition({target, place.y, place.z});
        return FrameInOutEnd();
    }
    // A slide starts from the opposite end, not from where the strip happens to be, so it always
    // covers the full distance.
    o.localPosition({isIn ? FRAME_OUT_POS_X : mFrameInPosX, place.y, place.z});
    auto& tween = PositionTween::begin(o, TerminalPramsManager::GetIntpTime_AutoResume(MV_SPD_TIME),
                                       Vec3(target, place.y, place.z));
    tween.ease = Ease::OutQuad;
    tween.receiver = &o;
    tween.message = "FrameInOutEnd";
}
void ScrPlayerStatus::FrameInOutEnd() {
    if (graph()) graph()->send("GO_NEXT");
}

// ---- buttons
bool ScrPlayerStatus::IsTouchable() const { return !hub() || !hub()->TerminalList()->IsListSliding(); }
bool ScrPlayerStatus::IsLocationBusy() const { return locationCampaign->IsLocationBusy(); }
bool ScrPlayerStatus::IsBPActive() const { return rpRoot->gameObject().isActive(); }
void ScrPlayerStatus::enableButtons(bool isEnabled) {
    auto state = isEnabled ? UICommonButton::State::Normal : UICommonButton::State::Disabled;
    for (auto button : gameObject().allBelow<UICommonButton>()) button->SetState(state, true);
    for (auto collider : gameObject().allBelow<Collider>()) collider->isEnabled(isEnabled);
}
void ScrPlayerStatus::hideEventAction() {
    if (hub()) hub()->TerminalMap()->RemoveEventActionEffect();
}
// The action must not be empty, as it is called without a check when the box closes. Its answer is
// handed back to the gift button.
void ScrPlayerStatus::SetCloseGiftAct(std::function<bool(bool hasGetServant)> action) {
    gift->isTouchable = [this] { return IsTouchable(); };
    gift->OnGiftOpen = [this] { hideEventAction(); };
    gift->OnGiftClose = [this, action](bool hasGetServant) {
        // Presents can change points and stones, so the strip is drawn anew before long, whatever
        // the action answers.
        mtIsUpdate = true;
        return action(hasGetServant);
    };
}
void ScrPlayerStatus::recovered(int32_t result) {
    constexpr int32_t RECOVER = 2;
    // Only a real recovery is told on; the dialog closes with the other results too.
    if (result == RECOVER) Call(mRecoverAct);
    CommonUI::Instance()->CloseRecoverItemListDialog();
}
void ScrPlayerStatus::OnClickApRecoverBtn() {
    if (!IsTouchable() || !CommonUI::Instance()) return;
    TerminalPramsManager::PlaySE_Decide();
    CommonUI::Instance()->OpenApRecoverItemListDialog(
        0, whileAlive([this](AnyKind result) { recovered(result.value()); }), true);
}
void ScrPlayerStatus::OnClickRpRecoverBtn() {
    if (!IsTouchable() || !CommonUI::Instance()) return;
    TerminalPramsManager::PlaySE_Decide();
    CommonUI::Instance()->OpenRpRecoverItemListDialog(
        0, whileAlive([this](AnyKind result) { recovered(result.value()); }), true);
}
void ScrPlayerStatus::OnClickOpenNextExp() {
    if (!nextExpDialog || !userGameEntity) return;
    TerminalPramsManager::PlaySE_Decide();
    int64_t exp = 0, lateExp = 0;
    float part = 0;
    userGameEntity->getExpInfo(exp, lateExp, part);
    if (nextExpValLabel) nextExpValLabel->text(LocalizationManager::GetNumberFormat(lateExp));
    // Locked before the dialog opens and released when it has finished opening, so a tap during
    // the animation can't close it.
    isDisableCloseNextExpBtn = true;
    nextExpDialog->Open(whileAlive([this] { isDisableCloseNextExpBtn = false; }));
}
void ScrPlayerStatus::OnClickCloseNextExp() {
    // The lock is read and set in one step: the first tap closes the dialog, and further ones do
    // nothing until it has been opened again.
    if (!nextExpDialog || std::exchange(isDisableCloseNextExpBtn, true)) return;
    TerminalPramsManager::PlaySE_Decide();
    nextExpDialog->Close({});
}
bool ScrPlayerStatus::IsNextExpOpen() const { return nextExpDialog && nextExpDialog->gameObject().isActive(); }

// ---- windows that take the whole screen
void ScrPlayerStatus::behindTheDark(Callback open) {
    auto ui = CommonUI::Instance();
    if (!ui) return;
    // The window is opened, and the standing servant hidden, only when the screen is black, so the
    // change isn't seen. Sounds still playing are stopped at the same moment.
    ui->maskFadeout(MaskFade::Kind::BLACK, FADE_TIME, whileAlive([ui, open] {
                        SoundManager::stopSe(0);
                        open();
                        ui->maskFadein(FADE_TIME);
                        if (hub()) hub()->SetDispStandServant(false);
                    }));
}
void ScrPlayerStatus::OnClickMasterFaceBtn() {
    if (!IsTouchable()) return;
    TerminalPramsManager::PlaySE_Decide();
    hideEventAction();
    behindTheDark([this] {
        // Closing takes a second fade of its own. The record is read anew before the light
        // returns, and the servant that was hidden at the opening comes back.
        CommonUI::Instance()->OpenMasterProfile(whileAlive([this](bool) {
            auto ui = CommonUI::Instance();
            ui->maskFadeout(MaskFade::Kind::BLACK, FADE_TIME, whileAlive([this, ui] {
                                ui->CloseMasterProfile();
                                mfInitUserData(); // clothes may have changed
                                ui->maskFadein(FADE_TIME);
                                if (hub()) hub()->SetDispStandServant(true);
                            }));
        }));
    });
}
bool ScrPlayerStatus::IsCommandSpellActive() const {
    return commandSpellWindow->gameObject().isActive() && !commandSpellWindow->isClose();
}
void ScrPlayerStatus::OnClickSpellBtn() {
    // A window that is already up must not be set up a second time.
    if (!IsTouchable() || IsCommandSpellActive()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    constexpr float AlphaTime = 0.15f;
    auto& window = *commandSpellWindow;
    window.setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, AlphaTime, false);
    window.InitializeCommandSpell(nullptr, CommandSpellWindowComponent::MODE::NO_BATTLE);
    window.setCallBackPushClose(whileAlive([this] {
        // Taps on the close button count only while the window is fully open, so its sound and its
        // closing aren't started twice.
        if (!commandSpellWindow->isOpen()) return;
        SoundManager::playSystemSe(SystemSeKind::CANCEL);
        commandSpellWindow->Close();
    }));
    window.Open();
}
void ScrPlayerStatus::OnClickMasterMissionBtn() { goToMissions(-1); }
void ScrPlayerStatus::goToMissions(int32_t tab) {
    if (!IsTouchable() || !CommonUI::Instance()) return;
    TerminalPramsManager::PlaySE_Decide();
    hideEventAction();
    // The screen goes dark first, and the mission window is opened when the fade has ended; -1 as
    // tab means that none was chosen.
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, FADE_TIME,
                                      whileAlive([this, tab] { OpenMasterMission({}, tab); }));
}
void ScrPlayerStatus::OpenMasterMission(Callback callback, int32_t tab) {
    enum class Tab : int32_t {};
    auto ui = CommonUI::Instance();
    // Without the common UI the callback runs at once, so that a caller waiting for the window to
    // close still goes on.
    if (!ui) return Call(callback);
    SoundManager::stopSe(0);
    std::function<void(bool)> closed = whileAlive([ui, callback](bool) {
        // The window goes away behind the mask, and the callback waits until the screen is lit
        // again.
        ui->maskFadeout(MaskFade::Kind::BLACK, FADE_TIME, [ui, callback] {
            ui->CloseMasterMission();
            ui->maskFadein(FADE_TIME, callback);
            if (hub()) hub()->SetDispStandServant(true);
        });
    });
    ui->OpenMasterMission(closed, whileAlive([this] { mfSetIsUpdate(true); }), Tab(tab));
    if (hub()) hub()->SetDispStandServant(false);
}
void ScrPlayerStatus::showMissions() { // with a reward to fetch
    auto cleared = masterMissionAlert->Refresh();
    missionNumber->SetNumber(cleared);
    masterMissionTween->isEnabled(cleared > 0);
    // A tween that is switched off stays where it stopped, so the button is put back to its
    // resting place.
    if (cleared == 0) masterMissionTween->value(masterMissionTween->from);
}
int64_t ScrPlayerStatus::GetMstMissionStarts() {
    // Of several weekly sets open now the latest start wins: 1000 and 2000 give 2000. Sets that
    // are weekly but not open don't count.
    int64_t latest = 0;
    for (auto& set : orEmpty(table<MstMissionMaster>().GetEnableMissions())) {
        bool isWeekly = set->getMissionType() == int32_t(MissionType::Type::WEEKLY); // others may be as short
        if (isWeekly && set->isOpenNow()) latest = std::max(latest, set->startedAt);
    }
    return latest;
}
}
