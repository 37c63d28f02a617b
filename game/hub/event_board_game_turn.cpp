// A turn of the board game: the dice, the piece's way, and what waits where it arrives.
#include "engine/core/random.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/light.h"
#include "game/assets/asset_data.h"
#include "game/common/format_text.h"
#include "game/effect/common_effect_component.h"
#include "game/header/title_info_control.h"
#include "game/hub/event_board_game.h"
#include "game/hub/event_board_game_dice_counter.h"
#include "game/hub/event_board_game_dice_effect_action.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_gimmick_component.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event_board_game.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/item_use_request.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
// One key serves two tables: ConstantMaster has the zoom for it and ConstantStrMaster the
// position.
static constexpr const char* viewPlace = "EVENT_BOARD_GAME_MAP_POSITION"; // from where the whole board is seen

// An effect's own clip tells when it is over; one that doesn't is over with its clip, since the player can do nothing
// before that.
void EventBoardGame::whenOver(GameObject* effect, Callback next) {
    // An effect that is missing or has no such component isn't waited for: next runs at once,
    // inside this call.
    auto action = effect ? effect->getBelow<CommonEffectActionComponent>() : nullptr;
    action ? action->SetEndAction(endOf(effect, std::move(next))) : Call(next);
}
Callback EventBoardGame::endOf(GameObject* effect, Callback next) {
    // The effect and awaitClip get copies of this callback, so the flag is shared between them
    // through a pointer. Whichever reports first runs next, and the other then does nothing; a
    // flag held by value would let both run it.
    auto once = [next, isTold = std::make_shared<bool>(false)] {
        if (!std::exchange(*isTold, true)) Call(next);
    };
    run(awaitClip(effect, once));
    return once;
}
Task EventBoardGame::awaitClip(Ptr<GameObject> effect, Callback next) {
    auto isPlaying = [&] {
        // Looked up anew on each frame, because the effect may be gone by then; no effect or no
        // player counts as over. Two frames pass before the first check, so next can't run in the
        // frame in which endOf was called.
        auto player = effect ? effect->getBelow<ClipPlayer>() : nullptr;
        return player && player->isPlaying();
    };
    co_await nextFrame(); // it begins by itself
    do co_await nextFrame();
    while (isPlaying());
    next();
}

// This mask and enableMapTouch are two separate locks. A path that sets both, as
// OnClickMonoplyBoard does, has to undo both.
void EventBoardGame::blockTouches(bool isBlocked) {
    if (auto ui = CommonUI::Instance()) ui->SetFadeMaskCollider(isBlocked);
}
void EventBoardGame::enableMapTouch(bool isEnabled) { map->mapCamera->IsTouchEnable(isEnabled); }
void EventBoardGame::EventBoardCameraAction(Callback callback, bool isZoomUp, bool isForce) {
    constexpr float AtOnce = 0.001f; // the end is told only after some time
    auto& camera = *map->mapCamera;
    auto time = isForce ? AtOnce : EVENT_BOARD_CAMERA_ACTION_TIME;
    auto zoom = isZoomUp ? EVENT_BOARD_CAMERA_ACTION_ZOOM_IN : table<ConstantMaster>().GetRateValue(viewPlace, 1.8f);
    camera.Zoom().Stop(true);
    camera.Scrl().Stop(true);
    camera.Zoom().StartAutoZoom(zoom, time, Easing::TYPE::CUBIC_OUT, {});
    // Both motions take the same time, so the callback hangs on the move alone. The target is the
    // same position whether zooming in or out; just the zoom differs.
    camera.Scrl().StartAutoMove(table<ConstantStrMaster>().GetValueVector3(viewPlace), time, Easing::TYPE::CUBIC_OUT,
                                std::move(callback), true);
}

// ---- the dice
void EventBoardGame::OnClickMonoplyBoard() {
    if (!TerminalPramsManager::IsEventBoardGameDiceBtnActive)
        return SoundManager::playSystemSe(SeManager::SystemSeKind::WARNING);
    SoundManager::playSe("ar102");
    CheckAndWarningEventQuestBoardAllClear(whileAlive([this] {
        blockTouches(true);
        enableMapTouch(false);
        if (boardSpot) map->StandOn(*boardSpot);
        EventBoardCameraAction(whileAlive([this] { OpenDiceSelectDialog(); }), false, false);
    }));
}
void EventBoardGame::CheckAndWarningEventQuestBoardAllClear(Callback callback) {
    auto ui = CommonUI::Instance();
    if (!ui || !IsEventBoardGameQuestAllClear()) return Call(callback);
    enableMapTouch(false);
    ui->OpenConfirmDecideDlg(
        text("EVENT_BOARD_GAME_DICE_ALLCLEAR_WARNING_TITLE"), text("EVENT_BOARD_GAME_DICE_ALLCLEAR_WARNING_MESSAGE"),
        text("EVENT_BOARD_GAME_DICE_ALLCLEAR_WARNING_DECIDE"), text("EVENT_BOARD_GAME_DICE_ALLCLEAR_WARNING_CANCEL"),
        whileAlive([this, ui, callback](bool isDecided) {
            // Touch comes back before the callback runs, since OnClickMonoplyBoard's callback
            // turns it off again. In the other order the map would take touches under the dice
            // selection.
            enableMapTouch(true);
            if (isDecided) Call(callback);
            ui->CloseConfirmDialog();
        }));
}
void EventBoardGame::OpenDiceSelectDialog() {
    auto ui = CommonUI::Instance();
    if (!ui) return;
    // The first callback lifts the mask that OnClickMonoplyBoard set, so that the dialog can be
    // used. Choosing an item puts the mask back until the turn ends or the request fails, and
    // cancelling gives the map its touches back.
    ui->OpenEventItemSelectDialog(table<ItemMaster>().GetEntityList(ItemType::Type::DICE),
                                  text("EVENT_BOARD_GAME_DICE_SELECT"), "", whileAlive([this] {
                                      map->mapCamera->Zoom().Stop(true);
                                      map->mapCamera->Scrl().Stop(true);
                                      blockTouches(false);
                                  }),
                                  whileAlive([this](const Ref<ItemEntity>& item, int32_t num) {
                                      blockTouches(true);
                                      SetEnabledDiceButton(false);
                                      map->FrameOutUI(false);
                                      RequestDiceUse(item, num);
                                  }),
                                  whileAlive([this, ui] {
                                      enableMapTouch(true);
                                      TerminalPramsManager::SpotId = -1;
                                      ui->CloseEventItemListDialog();
                                  }));
}
void EventBoardGame::RequestDiceUse(const Ref<ItemEntity>& item, int32_t num) {
    usedItem = item;
    // Mission notices wait from here on. EndRequestDiceUse ends the pause on a refusal; otherwise
    // UpdateBoardGameSquare does so after the arrival.
    MissionNotifyManager::Instance().StartPause();
    auto request = NetworkManager::getRequest<ItemUseRequest>(
        whileAlive([this](const std::string& result) { EndRequestDiceUse(result); }));
    request->beginRequest(item->id, num, eventId());
}
void EventBoardGame::EndRequestDiceUse(const std::string& result) {
    if (auto ui = CommonUI::Instance()) ui->CloseEventItemListDialog();
    if (result == "ng") { // all as before the throw
        TerminalPramsManager::SpotId = -1;
        enableMapTouch(true);
        blockTouches(false);
        SetDiceButton();
        map->FrameInUI();
        return MissionNotifyManager::Instance().EndPause();
    }
    run(QuestTree::Instance().mfBaseTreeUpdateWithOpenCheck(
        map->mfGetWarEnt()->id, whileAlive([this, result] {
            map->terminalScene->mTitleInfo->UpdateEventItemInfo();
            map->terminalScene->mTitleInfo->UpdateEventMissionClearInfo();
            map->terminalScene->mTerminalList->UpdateList();
            // The type comes from the item and the number from the reply, both 1 if not given. The
            // number serves the dice, the counter and the forced-stop test; where the piece halts
            // is read from the server's square instead.
            PlayBoardGameDiceEffect(script::number(usedItem->script, "diceType", 1),
                                    script::number(JsonManager::getDictionary(result), "diceValue", 1));
        })));
}
void EventBoardGame::PlayBoardGameDiceEffect(int32_t diceType, int32_t diceNum) {
    constexpr int32_t PastTheStart = 22;
    // Square 1 comes again at 21 on a ring of 20, so 22 means going past it. From 18 a throw of 4
    // gives 22 and counts as past the start, while from 17 it gives 21, the start itself. It has
    // to be worked out here, because EndBoardGamePieceEffect overwrites the index that the throw
    // began from.
    isForceStopPieceEffect = TerminalPramsManager::EventBoardGameSquareIndex + diceNum >= PastTheStart &&
                             GetBoardGameSquareClearCountAndMaxCount(1).isOpen();
    auto seed = diceAssets ? diceAssets->GetObject<GameObject>("bit_diceroll_1") : nullptr;
    auto effect = createObject(seed, map->terminalScene->EffectPanel());
    if (!effect) return PlayBoardGamePieceEffect();
    if (!diceCounter) {
        auto counter =
            createObject(diceAssets->GetObject<GameObject>("DiceCounter"), map->terminalScene->EffectPanel());
        diceCounter = counter ? counter->get<EventBoardGameDiceCounter>() : nullptr;
    }
    if (diceCounter) diceCounter->Setup(diceNum);
    showCounter(false); // until the dice lie
    if (auto dice = effect->get<CommonEffectComponent>()) dice->SetUseAnimNum(diceNum);
    auto ambient = SceneLight::ambient(); // dice are seen in full light
    SceneLight::ambient(Colour(1));
    // The old light is captured by value and put back when the dice lie. Both the clip's end and
    // EndAnimation can call this, and endOf lets just the first through, so the walk starts once.
    auto lie = endOf(effect, whileAlive([this, ambient] {
                         SceneLight::ambient(ambient);
                         showCounter(true);
                         PlayBoardGamePieceEffect();
                     }));
    if (auto dice = effect->get<EventBoardGameDiceEffectAction>())
        dice->Setup(diceType, script::number(diceVoices, "svtId"), diceVoice(usedItem ? usedItem->id : 0), lie);
}
std::string EventBoardGame::diceVoice(int32_t itemId) const {
    // The cues of an item stand in one string, parted by slashes: a/b gives 0_a or 0_b at random.
    // No entry for the item gives an empty cue, at which PlayDiceVoice stays silent.
    auto cues = script::text(diceVoices, "item" + std::to_string(itemId));
    if (!cues || cues->empty()) return "";
    auto each = script::split(*cues, '/');
    return "0_" + each[size_t(randomRange(0, int32_t(each.size())))];
}

// ---- the piece's way
std::string EventBoardGame::GetBoardGamePieceAnimationNameBySquareId(int32_t start, int32_t end) {
    constexpr int32_t FirstHalf = 10;
    // Clip 1 is for steps that begin on 1 to 10 and clip 2 for the rest; the jumps to 11 have
    // their own, 3 from 6 and 4 from 16. A plain step from 6 to 7 keeps clip 1.
    int32_t clip = start >= 1 && start <= FirstHalf ? 1 : 2;
    if (end == AUTO_QUEST_SQUARE_INDEX_3 && start == AUTO_QUEST_SQUARE_INDEX_1) clip = 3;
    if (end == AUTO_QUEST_SQUARE_INDEX_3 && start == AUTO_QUEST_SQUARE_INDEX_2) clip = 4;
    return "MapGimmickEffect_QuistelPiece_" + std::to_string(clip);
}
void EventBoardGame::playPieceClip(int32_t from, int32_t to) {
    pieceClip = GetBoardGamePieceAnimationNameBySquareId(from, to);
    if (auto player = piece ? piece->getBelow<ClipPlayer>() : nullptr) player->play(pieceClip);
}
void EventBoardGame::stopPieceClip() {
    if (auto player = piece && !pieceClip.empty() ? piece->getBelow<ClipPlayer>() : nullptr) player->stop();
    pieceClip.clear();
}
void EventBoardGame::movePiece(Vec3 from, Vec3 to, float time, bool isJump, Callback arrived) {
    if (!piece) return Call(arrived);
    piece->position(from);
    auto& tween = PositionTween::begin(*piece, time, to, true);
    tween.ease = isJump ? Ease::InOutSine : Ease::InSine;
    // The walk and the jump pass lambdas that hold a bare this; the guard round them is put here
    // for both.
    tween.onFinished.set(whileAlive([arrived] { Call(arrived); }));
}
void EventBoardGame::showCounter(bool isShown) {
    if (diceCounter) diceCounter->gameObject().isActive(isShown);
}
void EventBoardGame::PlayBoardGamePieceEffect() {
    currentSquareIndex = TerminalPramsManager::EventBoardGameSquareIndex;
    // The walk stops on an exact match, so the end has to be a square that it can reach: with 20
    // squares, 25 becomes 20 and 0 becomes 1. The inner max keeps the upper bound from falling
    // below the lower one while squareCount is 0, which std::clamp requires.
    endSquareIndex = std::clamp(serverSquare(1), 1, std::max(squareCount, 1));
    if (stopPanel) stopPanel->isActive(GetBoardGameSquareClearCountAndMaxCount(1).isOpen());
    PlayBoardGamePieceEffectSub();
}
void EventBoardGame::PlayBoardGamePieceEffectSub() {
    constexpr float StepTime = 0.34f, Pause = 0.067f;
    if (!piece || squareCount < 1) return EndBoardGamePieceEffect();
    auto from = currentSquareIndex;
    // After the last square comes 1 again, so with 20 squares 20 leads to 1. The step is taken
    // before the end is compared, so a start equal to the end sends the piece once round the whole
    // ring.
    currentSquareIndex = from + 1 > squareCount ? 1 : from + 1;
    stopPieceClip();
    if (diceCounter) diceCounter->CountDown();
    movePiece(GetEventBoardSquarePos(from), GetEventBoardSquarePos(currentSquareIndex), StepTime, false, [this] {
        if (currentSquareIndex == endSquareIndex) return EndBoardGamePieceEffect();
        // Each further square is one more call of this method. Four squares take about 1.56
        // seconds: four steps of 0.34 and three pauses of 0.067.
        callLater("PlayBoardGamePieceEffectSub", Pause);
    });
    playPieceClip(from, currentSquareIndex);
}
void EventBoardGame::EndBoardGamePieceEffect() {
    constexpr float Pause = 0.3f;
    stopPieceClip();
    // From here the board counts as showing the server's square. TryAutoQuest compares release
    // rows with this index, so it must be set before PlayBoardGameStopPiecePanel runs.
    TerminalPramsManager::EventBoardGameSquareIndex = serverSquare(1);
    auto effect = make("MapGimmickEffect_StopPiece", piece);
    if (effect && effect->getBelow<CommonEffectActionComponent>())
        whenOver(effect, whileAlive([this] { PlayBoardGameStopPiecePanel(); }));
    else
        callLater("PlayBoardGameStopPiecePanel", Pause);
}
void EventBoardGame::PlayBoardGameStopPiecePanel() {
    if (TryAutoQuest()) return;
    showCounter(false);
    auto panel = isForceStopPieceEffect ? make("MapGimmickEffect_QuistelStopPiecePanel", piece) : nullptr;
    whenOver(panel, whileAlive([this] {
                 PlayBoardGameQuestArrivalEffect(TerminalPramsManager::EventBoardGameSquareIndex,
                                                 whileAlive([this] { map->FrameInUI(); }), false);
             }));
}

// ---- where it arrives
void EventBoardGame::PlayBoardGameQuestArrivalEffect(int32_t squareId, Callback callback, bool isAuto) {
    showCounter(false);
    auto count = GetBoardGameSquareClearCountAndMaxCount(squareId);
    SetBoardGameSquareHaveToken(squareId);
    // The callback goes first, so after a jump the finish of landAfterJump has stored the new
    // square before the marker, spot and button are refreshed.
    auto arrived = whileAlive([=, this] {
        Call(callback);
        UpdateBoardGameSquare(squareId, count);
    });
    if (!count.isOpen()) return arrived();
    TerminalPramsManager::QuestId = 0;
    SetEnabledDiceButton(false);
    playArrivalVoice();
    auto effect = make("MapGimmickEffect_QuistelQuestArrival", piece);
    if (!effect || !effect->getBelow<CommonEffectActionComponent>()) return arrived();
    auto comeNear = [this, arrived]() mutable {
        if (arrivalPanel) arrivalPanel->isActive(true);
        arrived();
    };
    whenOver(effect, whileAlive([=, this] {
                 if (isAuto)
                     run(EventBoardCameraActionAuto_IE(whileAlive(comeNear)));
                 else
                     EventBoardCameraAction(whileAlive(comeNear), true, false);
             }));
}
Task EventBoardGame::EventBoardCameraActionAuto_IE(Callback arrived) {
    constexpr float Pause = 0.5f;
    co_await seconds(Pause);
    EventBoardCameraAction(std::move(arrived), true, false);
}
void EventBoardGame::UpdateBoardGameSquare(int32_t squareId, Count count) {
    TerminalPramsManager::SpotId = -1; // he has yet to choose the place
    MissionNotifyManager::Instance().EndPause();
    SetEventBoardClearMarker(squareId, count);
    UpdateEventBoardGameSpot();
    map->ShowDueGimmicks();
    if (map->IsEnabledToUseEventItem())
        ChangeBoardGameDiceButttonActive();
    else
        SetEnabledDiceButton(false);
    enableMapTouch(true);
    // On the automatic way the mask stays until ViewEventBoardGameQuestListAuto has opened the
    // quest list, so that no tap comes in between.
    if (!TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto) blockTouches(false);
}
// One of the event's guests speaks too, as long as it only travels along.
void EventBoardGame::playArrivalVoice() const {
    auto speakers = orEmpty(arrivalVoiceSvtIds);
    if (speakers.isEmpty()) return;
    auto speaker = speakers[0];
    auto guest = speakers.size() > 1 ? speakers[1] : 0;
    bool isThere = false, isGuestOnly = true;
    for (auto& servant : table<UserServantMaster>().getOrganizationList()) {
        if (guest < 1 || servant->svtId != guest) continue;
        isThere = true;
        isGuestOnly = isGuestOnly && servant->IsEventJoin();
    }
    // The first id is the usual speaker and the second the guest. With the ids 10 and 20, 10
    // speaks unless 20 is among the player's servants and every entry of it is an event one; then
    // either may be drawn.
    if (isThere && isGuestOnly) speaker = speakers[size_t(randomRange(0, int32_t(speakers.size())))];
    SoundManager::playVoice("ChrVoice_" + std::to_string(speaker), "0_M040", SoundManager::DEFAULT_VOLUME, {});
}

// ---- back on the map
void EventBoardGame::UpdateEventBoardGame(Callback callback) {
    constexpr float Pause = 1;
    if (TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto) blockTouches(true);
    JumpEventBoardGamePiece(std::move(callback));
    if (isArrivalPanelWaiting) callLater("SetEventBoardQuestArrivalPanel", Pause);
    if (diceButton->gameObject().isActive() && TerminalPramsManager::IsPlayEventBoardGameDiceBtnActiveEffect &&
        !TerminalPramsManager::IsPlayScriptWithMap)
        callLater("ChangeBoardGameDiceButttonActive", Pause);
}
void EventBoardGame::JumpEventBoardGamePiece(Callback callback) {
    constexpr float JumpTime = 0.73f;
    auto from = TerminalPramsManager::EventBoardGameSquareIndex, to = serverSquare(1);
    auto cell = table<EventBoardGameCellMaster>().GetEntityFromEventIdAndCellId(eventId(), from);
    // The piece flies when the shown square differs from the server's and its cell is of type
    // MOVE. In the other cases no move is shown, and a quest may begin by itself.
    if (from == to || !cell || cell->GetCellType() != EventBoardGameCellType::MOVE) {
        if (TryAutoQuest()) return void(afterQuest = std::move(callback));
        if (IsOnAutoQuestSquare()) map->FrameInUI(); // it was to see the piece fly
        return Call(callback);
    }
    blockTouches(true);
    map->FrameOutUI(false);
    movePiece(GetEventBoardSquarePos(from), GetEventBoardSquarePos(to), JumpTime, true,
              [=, this] { landAfterJump(to, callback); });
    playPieceClip(from, to);
}
void EventBoardGame::landAfterJump(int32_t square, const Callback& callback) {
    if (TryAutoQuest()) return void(afterQuest = callback);
    auto finish = whileAlive([=, this] {
        blockTouches(false);
        map->FrameInUI();
        stopPieceClip();
        // Up to here the index still holds the square the piece left, which
        // IsEventBoardGameNextMapDisp needs to see that a jump is due.
        TerminalPramsManager::EventBoardGameSquareIndex = square;
        UpdateEventBoardGameSpot();
        Call(callback);
    });
    if (square == AUTO_QUEST_SQUARE_INDEX_3) return PlayBoardGameQuestArrivalEffect(square, finish, false);
    finish();
}
bool EventBoardGame::TryAutoQuest() {
    // Two squares are asked: the server must have the player on 6 or 16, and the rows are matched
    // with the square shown, so the quest waits until the piece is there. Without a row the 0
    // matches neither.
    auto there = serverSquare(0);
    if (there != AUTO_QUEST_SQUARE_INDEX_1 && there != AUTO_QUEST_SQUARE_INDEX_2) return false;
    for (auto& release : releases) {
        bool isHere = release->value == TerminalPramsManager::EventBoardGameSquareIndex;
        if (!isHere || !clsQuestCheck::Instance().CheckQuestPlayableNow(release->questId)) continue;
        if (auto quest = QuestTree::Instance().GetQuestInfo(release->questId);
            quest && clsQuestCheck::whyNotPlayable(quest, quest->GetEndTime()) != clsQuestCheck::Refusal::NONE)
            return false; // it waits like any other, and says what is missing when the player chooses it
        // SelectedQuest takes no argument, so the choice has to be in TerminalPramsManager before
        // the call.
        TerminalPramsManager::QuestId = release->questId;
        TerminalPramsManager::PhaseCnt = 0;
        hasBegunQuest = true;
        showCounter(false);
        map->terminalScene->mTerminalList->SelectedQuest();
        blockTouches(false);
        return true;
    }
    return false;
}
// The player thought better of it: he finds the place's quests, as if he had tapped it.
void EventBoardGame::ReturnFromQuest() {
    // Taking the flag down makes this work once for each quest begun by itself; coming back from
    // one the player chose does nothing here.
    if (!std::exchange(hasBegunQuest, false)) return;
    callOnce(afterQuest);
    UpdateEventBoardGameSpot();
    SetEventBoardQuestArrivalPanel();
    map->FrameInUI();
    if (boardSpot) map->smfSpotBtn_Click(&boardSpot->gameObject());
}

// ---- after a story over the map
void EventBoardGame::PlayEventBoardGameArrivalEffectAuto() {
    constexpr float Pause = 1;
    // UpdateBoardGameSquare runs right after this callback, well before the second is up, so the
    // list opens on a refreshed board.
    PlayBoardGameQuestArrivalEffect(TerminalPramsManager::EventBoardGameSquareIndex,
                                    whileAlive([this] { callLater("ViewEventBoardGameQuestListAuto", Pause); }), true);
}
void EventBoardGame::ViewEventBoardGameQuestListAuto() {
    if (boardSpot) map->smfSpotBtn_Click(&boardSpot->gameObject());
    blockTouches(false);
    TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto = false;
    MissionNotifyManager::Instance().CancelPause();
}
}
