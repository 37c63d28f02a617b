// The board itself: what its squares show, its button, and its coming and going with the map.
#include "game/hub/event_board_game.h"
#include "engine/core/log.h"
#include "engine/view/collider.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/signed_in.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_parts.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event_board_game.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_quest.h"

namespace game {
// The delayed calls in this class name their method in a string, and those names stand in this
// list, so a rename has to reach both.
FIELDS(EventBoardGame, map, diceButton, diceButtonArrow)
CALLABLE(EventBoardGame, OnClickMonoplyBoard, PlayBoardGamePieceEffectSub, PlayBoardGameStopPiecePanel,
         PlayEventBoardGameArrivalEffectAuto, ViewEventBoardGameQuestListAuto, SetEventBoardQuestArrivalPanel,
         ChangeBoardGameDiceButttonActive)
static constexpr Colour White{1, 1, 1, 1}, Gray{0.5f, 0.5f, 0.5f, 1};

// ---- what is asked of it
int32_t EventBoardGame::eventId() const { return map->mfGetWarEnt() ? map->mfGetWarEnt()->eventId : 0; }
Ref<UserEventEntity> EventBoardGame::progress() const {
    return table<UserEventMaster>().getEntityFromIdNull(userId(), eventId());
}
// The fallback stands in for a missing row, while a stored 0 comes back as 0. Callers pass 1 where
// the piece has to stand somewhere, and 0 where a player without a row must not seem to be on a
// square.
int32_t EventBoardGame::serverSquare(int32_t fallback) const {
    auto row = progress();
    return row ? row->value : fallback;
}
bool EventBoardGame::IsEventBoardGame() const {
    return eventId() > 0 && table<EventDetailMaster>().HasFlag(eventId(), EventDetailEntity::Flag::EVENT_BOARD_GAME);
}
bool EventBoardGame::IsDispEventBoardGameUI() const {
    auto& row = map->mfGetMapEnt();
    return row && std::ranges::count(orEmpty(BalanceConfig::EventBoardGameMapIdList), row->id);
}
int32_t EventBoardGame::GetEventBoardGameSpotId() const {
    auto event = table<EventDetailMaster>().getEntityFromId(eventId());
    return event ? event->GetUseDiceSpotId() : 0;
}
bool EventBoardGame::IsOnAutoQuestSquare() const {
    auto square = TerminalPramsManager::EventBoardGameSquareIndex;
    return square == AUTO_QUEST_SQUARE_INDEX_1 || square == AUTO_QUEST_SQUARE_INDEX_2;
}
bool EventBoardGame::IsEventBoardGameNextMapDisp(int32_t questId) const {
    // The board still shows 6 or 16 while the server already says 11, so the piece has a jump to
    // make and the map must stay in view for it.
    if (IsOnAutoQuestSquare() && serverSquare(0) == AUTO_QUEST_SQUARE_INDEX_3) return true;
    auto quest = table<QuestMaster>().getEntityFromId(questId);
    if (!quest) return true;
    // From here on the map can stay for a main quest of the dice spot, unless the player opened
    // the list himself. It then stays while the next board's quest can't be played yet, or while a
    // story or the automatic arrival effect is pending over the map.
    if (quest->getQuestType() != int32_t(QuestEntity::enType::MAIN) || isEventBoardGameQuestListView) return false;
    if (QuestMaster::GetSpotId(questId) != GetEventBoardGameSpotId()) return false;
    return !clsQuestCheck::Instance().CheckQuestPlayableNow(BalanceConfig::EventBoardGameNextBoardQuestId) ||
           TerminalPramsManager::IsPlayScriptWithMap || TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto;
}
// What stands around the square where moves lead appears together with the piece.
bool EventBoardGame::IsSkipCreateBoardGameGimmick(const MapControl::MapGimmickInfo& node) const {
    if (!IsDispEventBoardGameUI() || !piece || !IsOnAutoQuestSquare()) return false;
    auto row = node.GetMine();
    constexpr auto Available = int32_t(SpotEntity::enSpotCondType::QUEST_AVAILABLE);
    int32_t questId = 0;
    // If both conditions wait for a quest, the second one's quest replaces the first and it alone
    // is looked up. With neither, questId stays 0 and the gimmick is created.
    if (row && row->dispCondType == Available) questId = row->dispTargetId;
    if (row && row->dispCondType2 == Available) questId = row->dispTargetId2;
    return questId && std::ranges::any_of(table<QuestReleaseMaster>().getListByQuestID(questId), [](auto& release) {
               return release->type == int32_t(CondType::Kind::EVENT_VALUE_EQUAL) &&
                      release->value == AUTO_QUEST_SQUARE_INDEX_3;
           });
}

// ---- coming and going
void EventBoardGame::wake() { diceButton->gameObject().isActive(false); }
GameObject* EventBoardGame::make(const char* name, GameObject* parent) const {
    return parent ? createOnMap(map->GetMapObject(name), parent) : nullptr;
}
void EventBoardGame::LoadEventMapObject() {
    if (!IsEventBoardGame() || !IsDispEventBoardGameUI()) return;
    SetupDiceButton();
    board = make("MapGimmickEffect_QuistelBoard", map->rootEventObjP);
    piece = make("MapGimmickEffect_QuistelPiece", map->rootEventObjP);
    arrivalPanel = make("MapGimmickEffect_QuistelQuestArrivalPanel", map->rootEventObjP);
    if (arrivalPanel) arrivalPanel->isActive(false);
    stopPanel = make("MapGimmickEffect_QuistelStopPanel", map->rootEventObjP);
    loadVoices();
    // DestroyEventBoardGameObj leaves diceAssets alone, so coming back to the map before
    // ReleaseAssets has run asks for nothing. The answer may come after a second request has gone
    // out, hence the check is repeated inside.
    if (!diceAssets)
        AssetManager::loadAssetStorage("Effect/Dice", whileAlive([this](const Ref<AssetData>& data) {
                                           if (diceAssets) return AssetManager::releaseAsset(data); // asked for twice
                                           diceAssets = data;
                                       }));
}
void EventBoardGame::SetupEventBoardGame(SrcSpotBasePrefab* spot) {
    // Kept before the checks below, so that UpdateEventBoardGameSpot has the spot even where no
    // piece was made.
    boardSpot = spot;
    if (!IsEventBoardGame() || !IsDispEventBoardGameUI() || !piece) return;
    squareCount = table<EventBoardGameCellMaster>().GetBoardSquareCount(eventId());
    auto& shown = TerminalPramsManager::EventBoardGameSquareIndex;
    auto there = serverSquare(1);
    // Below 1 nothing has been shown yet, so the board starts at the server's square without a
    // move. A stored 0 becomes 1, the lowest square there is.
    if (shown < 1) shown = std::max(there, 1);
    // With 6 shown and 11 on the server, the spot's quest count is held at 0 until landAfterJump
    // has the piece there and UpdateEventBoardGameSpot reads the real count back.
    if (boardSpot && shown != there && there == AUTO_QUEST_SQUARE_INDEX_3) boardSpot->mfSetQuestCount(0); // it jumps
    piece->position(GetEventBoardSquarePos(shown));
    auto& rows =
        table<QuestReleaseMaster>().getListByTargetAndCondType(eventId(), int32_t(CondType::Kind::EVENT_VALUE_EQUAL));
    // questsOf reads these rows, so they must be in place before the loop below counts markers and
    // tokens; without them the squares would look as if they had no quests.
    releases.assign(rows.begin(), rows.end());
    SetDiceButton();
    if (TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto) {
        constexpr float Pause = 0.25f;
        EventBoardCameraAction({}, false, true);
        callLater("PlayEventBoardGameArrivalEffectAuto", Pause);
    } else {
        SetEventBoardQuestArrivalPanel();
    }
    for (int32_t square = 1; square <= squareCount; ++square) {
        auto count = GetBoardGameSquareClearCountAndMaxCount(square);
        SetEventBoardClearMarker(square, count);
        SetBoardGameSquareHaveToken(square);
        if (square == 1 && stopPanel) stopPanel->isActive(count.isOpen());
    }
    if (IsOnAutoQuestSquare()) EventBoardCameraAction({}, false, false);
}
void EventBoardGame::DestroyEventBoardGameObj() {
    releases.clear();
    for (auto part : {&board, &piece, &arrivalPanel, &stopPanel, &buttonEffect}) {
        destroy(*part);
        *part = nullptr;
    }
    diceButton->gameObject().isActive(false);
    // The names leave heldVoices first, so each load is matched by one release even if this runs
    // twice.
    for (auto& voice : std::exchange(heldVoices, {})) SoundManager::releaseAudioAssetStorage(voice);
    diceVoices = {};
    boardSpot = nullptr;
}
void EventBoardGame::ReleaseAssets() {
    if (auto assets = std::exchange(diceAssets, nullptr)) AssetManager::releaseAsset(assets);
}
void EventBoardGame::loadVoices() {
    auto info = ConstantStrMaster::getValue("EVENT_BOARD_GAME_DICE_VOICE_INFO");
    if (!info || info->empty()) return;
    diceVoices = JsonManager::getDictionary(*info);
    arrivalVoiceSvtIds = table<ConstantStrMaster>().GetValueArray("EVENT_BOARD_GAME_QUEST_ARRIVAL_VOICE_SVT_ID_LIST");
    // The thrower's id goes into a copy, because playArrivalVoice takes arrivalVoiceSvtIds by
    // position and may draw from all of it. An id that is in both places is loaded twice and,
    // being held twice, released twice.
    auto servants = orEmpty(arrivalVoiceSvtIds).copy();
    servants.add(script::number(diceVoices, "svtId"));
    for (auto servant : servants) {
        if (servant < 1) continue;
        heldVoices.push_back("ChrVoice_" + std::to_string(servant));
        SoundManager::loadAudioAssetStorage(heldVoices.back(), [] {}, SoundManager::CueType::ALL);
    }
}

// ---- squares
GameObject* EventBoardGame::GetEventBoardSquareObject(int32_t index) const {
    return board ? board->find(formatText("square_{0:D2}", index)) : nullptr;
}
Vec3 EventBoardGame::GetEventBoardSquarePos(int32_t index) const {
    auto square = GetEventBoardSquareObject(index);
    return square ? square->position() : Vec3(0);
}
static bool isOnBoard(const QuestEntity& quest) { // those of the next board wait for another quest
    return std::ranges::all_of(table<QuestReleaseMaster>().getListByQuestID(quest.id), [](auto& release) {
        return int32_t(CondType::Kind::QUEST_CLEAR) != release->type || CondType::IsQuestClear(release->targetId);
    });
}
std::vector<Ref<QuestEntity>> EventBoardGame::questsOf(int32_t squareId) const {
    std::vector<Ref<QuestEntity>> quests;
    for (auto& release : releases) {
        auto quest = release->value == squareId ? table<QuestMaster>().getEntityFromId(release->questId) : nullptr;
        if (quest && !quest->HasFlag(QuestEntity::Flag::DISPLAY_LOOPMARK) && isOnBoard(*quest)) quests.push_back(quest);
    }
    return quests;
}
EventBoardGame::Count EventBoardGame::GetBoardGameSquareClearCountAndMaxCount(int32_t squareId) const {
    Count count;
    for (auto& quest : questsOf(squareId)) {
        ++count.max;
        // The bool counts as 0 or 1: of three quests with two clear this gives 2 of 3, which is
        // open. A square without quests gives 0 of 0, which isn't.
        count.clear += CondType::IsQuestClear(quest->id, -1, true); // not what a new round has set back
    }
    return count;
}
void EventBoardGame::SetEventBoardClearMarker(int32_t index, Count count) {
    auto square = GetEventBoardSquareObject(index);
    auto marker = square ? square->child("clear_marker") : nullptr;
    auto sprite = marker ? marker->get<Sprite>() : nullptr;
    // The sprite's number is that of the quests left: 1 clear of 3 shows clear_marker_02, and all
    // clear shows clear_marker_00. Capping clear at max keeps it from going below zero.
    if (sprite) sprite->spriteName(formatText("clear_marker_{0:D2}", count.max - std::min(count.max, count.clear)));
}
// One mark for each token that the square's quests give; a quest without any has one too.
void EventBoardGame::SetBoardGameSquareHaveToken(int32_t squareId) {
    auto square = GetEventBoardSquareObject(squareId);
    auto quests = questsOf(squareId);
    std::ranges::stable_sort(quests, std::greater(), [](auto& quest) { return quest->priority; });
    std::vector<bool> taken;
    for (auto& quest : quests) {
        size_t tokens = 0;
        for (auto& reward : table<EventBoardGameTokenRewardMaster>().getEntitys()) {
            if (reward->questId != quest->id) continue;
            for (auto& gift : table<GiftMaster>().GetGiftListById(reward->giftId))
                tokens += gift->checkGiftType(int32_t(Gift::Type::EVENT_BOARD_GAME_TOKEN));
            // The first reward row of a quest settles its tokens; further rows are not read.
            break;
        }
        // A cleared quest with two tokens adds two gray marks, and an open one without tokens adds
        // one white mark.
        taken.insert(taken.end(), std::max(tokens, size_t(1)), CondType::IsQuestClear(quest->id));
    }
    for (size_t i = 0; square && i < taken.size(); ++i) {
        auto mark = square->child(formatText("token_{0:D2}", i + 1));
        // The first missing mark ends the work, so token_01, token_02 and so on have to be
        // numbered without gaps.
        if (!mark) return;
        if (auto sprite = mark->get<Sprite>()) sprite->colour(taken[i] ? Gray : White);
    }
}
bool EventBoardGame::IsEventBoardGameQuestAllClear() const {
    constexpr int32_t Squares = 20;
    for (int32_t square = 1; square <= Squares; ++square) {
        auto count = GetBoardGameSquareClearCountAndMaxCount(square);
        bool isAuto = square == AUTO_QUEST_SQUARE_INDEX_1 || square == AUTO_QUEST_SQUARE_INDEX_2;
        // A square where a quest begins by itself is done with one clear quest, however many it
        // has, but not with none at all. The others need all of theirs, and one without quests
        // passes, as 0 is not below 0.
        if (isAuto ? count.clear < 1 : count.isOpen()) return false;
    }
    return true;
}
void EventBoardGame::UpdateEventBoardGameSpot() {
    auto node = boardSpot ? QuestTree::Instance().GetSpotInfo(boardSpot->mfGetSpotID()) : nullptr;
    if (!node) return;
    boardSpot->mfSetQuestCount(node->GetQuestcount());
    boardSpot->GetMapCtrl_SpotInfo()->IsNext(node->IsNext());
}
void EventBoardGame::SetEventBoardQuestArrivalPanel() {
    if (!arrivalPanel) return;
    // Without a spot the first call just notes that it is waiting. The next one goes ahead even if
    // the spot is still missing, which is what the delayed call from UpdateEventBoardGame is for.
    bool isReady = boardSpot || isArrivalPanelWaiting;
    isArrivalPanelWaiting = !isReady;
    // Shown just when event items can't be used, the opposite of what SetDiceButton asks, and a
    // story over the map hides it too.
    if (isReady) arrivalPanel->isActive(!map->IsEnabledToUseEventItem() && !TerminalPramsManager::IsPlayScriptWithMap);
}

// ---- the button
void EventBoardGame::SetupDiceButton() {
    AtlasManager::SetEventUI(diceButton, "game1_button");
    diceButton->makePixelPerfect();
    auto& place = BalanceConfig::EventBoardGameDiceButtonPostion;
    // Fewer than three values leave the button where the scene has it.
    if (place && place.size() > 2) diceButton->gameObject().localPosition({place[0], place[1], place[2]});
    if (diceButtonArrow) {
        AtlasManager::SetEventUI(diceButtonArrow, "arrow");
        diceButtonArrow->makePixelPerfect();
    }
    diceButton->gameObject().isActive(true);
}
// A gray one still takes taps, and answers them with a warning.
void EventBoardGame::SetEnabledDiceButton(bool isEnabled) {
    diceButton->colour(isEnabled ? White : Gray);
    if (diceButtonArrow) diceButtonArrow->gameObject().isActive(isEnabled);
    // OnClickMonoplyBoard goes by this flag, so the colour and what a tap does change together
    // here.
    TerminalPramsManager::IsEventBoardGameDiceBtnActive = isEnabled;
}
void EventBoardGame::SetDiceButton() {
    // While the activation effect is still due the button stays gray;
    // ChangeBoardGameDiceButttonActive lights it later together with the effect.
    SetEnabledDiceButton(map->IsEnabledToUseEventItem() && !TerminalPramsManager::IsPlayScriptWithMap &&
                         !TerminalPramsManager::IsPlayEventBoardGameDiceBtnActiveEffect);
}
void EventBoardGame::ChangeBoardGameDiceButttonActive() {
    // Without the map's assets the effect isn't tried, so the flag stays set for a later call,
    // though the button is lit all the same.
    if (TerminalPramsManager::IsPlayEventBoardGameDiceBtnActiveEffect && map->GetAssetData()) {
        buttonEffect = make("MapGimmickEffect_QuistelButtonActive", map->rootEventObjP);
        TerminalPramsManager::IsPlayEventBoardGameDiceBtnActiveEffect = false;
    }
    SetEnabledDiceButton(true);
}
}
