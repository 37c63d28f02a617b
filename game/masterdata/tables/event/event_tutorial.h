#pragma once
// Explanations that show once, at a moment of the game (OpenType): pages of pictures, or notices that point at the
// screen. The player's event row remembers which have been seen.
//
// Up to four numbers tell the moment: a quest, map, place, servant or good by the kind of moment, then phase, wave and
// turn; callers pass 0 for those that they don't have. Rows of an event below 0 belong to every event.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct RectData : Record {
    int32_t x = 0, y = 0, w = 0, h = 0;
    REFLECTED(RectData)
};
struct TextTuto : Record { // one notice
    List<Ref<RectData>> rects;
    List<int32_t> textPos;
    std::string text;
    List<int32_t> ptPos; // where the pointer stands
    REFLECTED(TextTuto)
};

struct EventTutorialMoment {
    int32_t qId = 0, bPhase = 0, bWave = 0, bTurn = 0;
};

struct EventTutorialEntity : DataEntityBase {
    int32_t num = 0, eventId = 0;
    int32_t flagType = 0; // marks it as seen
    int32_t openType = 0;
    List<std::string> targetIds; // moments as lists of numbers
    int32_t condType = 0;        // a CondType::Kind
    List<int32_t> condIds;       // one of them is enough
    int32_t condValue = 0;
    List<int32_t> imageIds;
    List<Ref<TextTuto>> textJson;

    Key getPrimarykey() const override { return key(eventId, flagType, num); }
    int32_t GetOpenType() const { return openType; }
    List<List<int32_t>> getTargets() const;
    bool isOpenCondition(const EventTutorialMoment& moment) const;   // enabled and not seen
    bool isEnableCondition(const EventTutorialMoment& moment) const; // seen or not
    void OpenTutorial(std::function<void()> callback) const;         // called when the player has seen it
    REFLECTED(EventTutorialEntity)
};

class EventTutorialMaster : public MasterTable<EventTutorialEntity> {
public:
    enum class OpenType : int32_t {
        ON_MAP = 1,
        ON_TERMINAL,
        ON_SPOT,
        ON_EVENT_SCENE,
        BATTLE_START,
        BATTLE_TURN,
        BATTLE_RESULT,
        BATTLE_RESULT_WIN,
        BATTLE_RESULT_LOSE,
        ON_EVENT_SHOP_HELP,
        SVT_GET,
        ON_EVENT_SCENE_HELP,
        ON_QUEST_SELECT,
        ON_EVENT_SHOP,
        ON_SUPPORT_SELECT,
        QUEST_START,
        SHOP_BUY_AFTER,
        ON_VORSA_GATE,
        ON_EVENT_POINT,
        EVENT_TAB1,
        EVENT_TAB2,
        EVENT_TAB3,
        EVENT_TAB1_HELP,
        EVENT_TAB2_HELP,
        EVENT_TAB3_HELP,
        BATTLE_GIMMICK,
        BATTLE_WAVE,
        EVENT_TAB1_EFFECT,
        EVENT_TAB2_EFFECT,
        EVENT_TAB3_EFFECT,
        COSTUME,
        OPEN_SORT_WINDOW,
        ON_EVENT_FOLDER_HELP,
        GACHA,
        SVT_COMBINE,
        SVT_LIMIT_UP,
        SVT_SKILL_COMBINE,
        SVT_EQUIP_COMBINE,
        SVT_NP_COMBINE,
        SVT_LVEXCEED,
        OPEN_CHOICE_WINDOW,
        OPEN_SMART_CHOICE_WINDOW,
        EVENT_TAB4,
        EVENT_TAB4_HELP,
        OPEN_QUEST_START,
        BATTLE_BREAK_GAUGE_CHARACTER,
        COMMAND_CODE,
        SUPPORT_SETTING,
        ON_FOLLOW,
        USER_SEARCH_SUCCESS,
        ON_FRIENDSHIP,
        ON_EVENT_POINT_EFFECT_VIEW,
        NO_COST_AT_DEFEAT,
        ON_SVT_LIST_EQUIP_SELECT,
        ON_SVT_STORAGE_EQUIP_SELECT,
        ON_SVT_SELL_EQUIP_SELECT,
        ON_SVT_EQUIP_COMBINE_BASE_SELECT,
        ON_SVT_COMBINE_LIMIT_SPECIAL,
        COMMAND_CARD_EXCEED,
        ON_TERMINAL_WITH_SVT_COMBINE_LIMIT_SPECIAL,
        MY_ROOM_SERVANTS_RECORDS_EPISODES_LIST
    };
    using Rows = std::vector<Ref<EventTutorialEntity>>;
    using Moment = EventTutorialMoment;

    // Shows what is due, one after the other, and then calls back. An event below 1 stands for all that are open.
    static void CheckTutorial(int32_t eventId, OpenType openKind, std::function<void()> callbackAfter,
                              const Moment& moment = {});
    // For who asks for help: all there is, whatever their conditions, and nothing counts as seen by that.
    static void ShowTutorialWithoutCheck(int32_t eventId, OpenType openKind, std::function<void()> callbackAfter);
    static void ShowTutorialWithoutCheck(int32_t eventId, OpenType openKind, std::function<void()> callbackAfter,
                                         const Moment& moment); // the first for the moment, and what is new
    static void TutorialChainWithoutCheckStart(Rows rows, std::function<void()> callbackAfter); // these very ones
    static List<int32_t> GetOpenEventIds();
    static bool IsTutorialDataExists(int32_t eventId, OpenType openKind, const Moment& moment = {},
                                     bool isChkEventId = false); // seen or not; if asked, only of this very event
    static bool IsTutorialAvailable(int32_t eventId, OpenType openKind, const Moment& moment = {});
    // Rows for a target as the master data write it; without a target all of the kind.
    static Rows GetEventTutorialEntity(int32_t eventId, OpenType openKind, const std::string& targetIds);
    static Rows GetAvailableEventTutorialEntitys(int32_t eventId, const std::vector<OpenType>& openKinds,
                                                 const Moment& moment = {}); // by the order of the kinds
};

// More conditions. Those of a group must all hold, and one group is enough; group 0 holds the tutorial's own.
struct EventTutorialCondEntity : DataEntityBase {
    int32_t eventId = 0, flagType = 0, num = 0, idx = 0, condGroup = 0;
    int32_t condType = 0; // a CondType::Kind
    List<int32_t> condIds;
    Key getPrimarykey() const override { return key(eventId, flagType, num, idx); }
    REFLECTED(EventTutorialCondEntity)
};
class EventTutorialCondMaster : public MasterTable<EventTutorialCondEntity> {
public:
    std::vector<Ref<EventTutorialCondEntity>> GetEventTutorialCondEntity(int32_t evId, int32_t flgType,
                                                                         int32_t number) const;
    bool isEnableCondition(int32_t eventId, int32_t condType, const List<int32_t>& condIds, int32_t condValue) const;
    bool isEnableExtCondition(const EventTutorialEntity& baseEntity) const;
};
}
