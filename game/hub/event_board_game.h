#pragma once
// The board game that some events play on their map: a ring of squares with quests, a piece, and dice.
//
// The server decides where the piece goes. The board shows the square that it showed last, walks the piece from there
// to the player's present one, and then shows which quests wait there. On two squares a quest begins by itself; some
// squares send the piece on after a battle.
#include "engine/view/button.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/quest/map_control.h"
#include <functional>

namespace game {
class AssetData;
class EventBoardGameDiceCounter;
class ScrTerminalMap;
class SrcSpotBasePrefab;
struct ItemEntity;
struct QuestReleaseEntity;
struct UserEventEntity;

class EventBoardGame : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    static constexpr int32_t AUTO_QUEST_SQUARE_INDEX_1 = 6,
                             AUTO_QUEST_SQUARE_INDEX_2 = 16; // their quests begin at once
    static constexpr int32_t AUTO_QUEST_SQUARE_INDEX_3 = 11; // where moves lead
    static constexpr float EVENT_BOARD_CAMERA_ACTION_TIME = 0.25f, EVENT_BOARD_CAMERA_ACTION_ZOOM_IN = 1;

    bool IsEventBoardGame() const;       // the shown war plays one
    bool IsDispEventBoardGameUI() const; // on the shown map
    int32_t GetEventBoardGameSpotId() const;

    // ---- with the map's loading, building and going
    void LoadEventMapObject();
    void SetupEventBoardGame(SrcSpotBasePrefab* boardSpot);
    void DestroyEventBoardGameObj();
    void ReleaseAssets();
    bool IsSkipCreateBoardGameGimmick(const MapControl::MapGimmickInfo& node) const; // it comes when the piece does
    bool IsOnAutoQuestSquare() const;                                                // of what the board shows
    bool IsEventBoardGameNextMapDisp(int32_t questId) const; // the map stays instead of the quest's list
    bool isEventBoardGameQuestListView = false;              // the player opened a list from the map

    // ---- squares
    struct Count {
        int32_t clear = 0, max = 0;
        bool isOpen() const { return clear < max; }
    };
    Count GetBoardGameSquareClearCountAndMaxCount(int32_t squareId) const;
    GameObject* GetEventBoardSquareObject(int32_t index) const;
    Vec3 GetEventBoardSquarePos(int32_t index) const;
    void SetEventBoardClearMarker(int32_t index, Count count);
    void SetBoardGameSquareHaveToken(int32_t squareId);
    bool IsEventBoardGameQuestAllClear() const;
    void UpdateEventBoardGameSpot();
    void SetEventBoardQuestArrivalPanel();

    // ---- the dice
    void SetupDiceButton();
    void SetEnabledDiceButton(bool isEnabled);
    void SetDiceButton();
    void ChangeBoardGameDiceButttonActive();
    void OnClickMonoplyBoard();
    void CheckAndWarningEventQuestBoardAllClear(Callback callback);
    void OpenDiceSelectDialog();
    void RequestDiceUse(const Ref<ItemEntity>& item, int32_t num);
    void EndRequestDiceUse(const std::string& result);
    void PlayBoardGameDiceEffect(int32_t diceType, int32_t diceNum);

    // ---- the piece
    void PlayBoardGamePieceEffect();
    void PlayBoardGamePieceEffectSub();
    void EndBoardGamePieceEffect();
    void PlayBoardGameStopPiecePanel();
    void PlayBoardGameQuestArrivalEffect(int32_t squareId, Callback callback, bool isAuto);
    void UpdateBoardGameSquare(int32_t squareId, Count count);
    void UpdateEventBoardGame(Callback callback); // back on the map
    void JumpEventBoardGamePiece(Callback callback);
    bool TryAutoQuest();
    void ReturnFromQuest();
    void PlayEventBoardGameArrivalEffectAuto();
    void ViewEventBoardGameQuestListAuto();
    void EventBoardCameraAction(Callback callback, bool isZoomUp, bool isForce);
    static std::string GetBoardGamePieceAnimationNameBySquareId(int32_t startSquareId, int32_t endSquareId);

    void wake() override;

    Wired<ScrTerminalMap> map;
    Wired<Sprite> diceButton;
    Ptr<Sprite> diceButtonArrow;
    COMPONENT(EventBoardGame)

private:
    int32_t eventId() const;
    Ref<UserEventEntity> progress() const; // nothing before the player's first move
    int32_t serverSquare(int32_t fallback) const;
    std::vector<Ref<QuestEntity>> questsOf(int32_t squareId) const;
    GameObject* make(const char* name, GameObject* parent) const; // a copy of what the map brought along
    void whenOver(GameObject* effect, Callback next);
    Callback endOf(GameObject* effect, Callback next); // for the effect to call
    Task awaitClip(Ptr<GameObject> effect, Callback next);
    void movePiece(Vec3 from, Vec3 to, float time, bool isJump, Callback arrived);
    void playPieceClip(int32_t from, int32_t to);
    void stopPieceClip();
    void landAfterJump(int32_t square, const Callback& callback);
    void loadVoices();
    void playArrivalVoice() const;
    std::string diceVoice(int32_t itemId) const; // empty: it is thrown silently
    void enableMapTouch(bool isEnabled);
    static void blockTouches(bool isBlocked);
    Task EventBoardCameraActionAuto_IE(Callback arrived);

    Ptr<GameObject> board, piece, arrivalPanel, stopPanel, buttonEffect;
    Ptr<EventBoardGameDiceCounter> diceCounter; // of the steps that are left
    void showCounter(bool isShown);
    Ptr<SrcSpotBasePrefab> boardSpot;
    Ref<AssetData> diceAssets;
    std::vector<Ref<QuestReleaseEntity>> releases; // which quests lie on which square
    Value diceVoices;
    List<int32_t> arrivalVoiceSvtIds;
    std::vector<std::string> heldVoices;
    Ref<ItemEntity> usedItem;
    int32_t squareCount = 0, currentSquareIndex = 0, endSquareIndex = 0;
    std::string pieceClip;
    bool isForceStopPieceEffect = false, isArrivalPanelWaiting = false, hasBegunQuest = false;
    Callback afterQuest; // of whoever waited for the board when a quest began by itself
};
}
