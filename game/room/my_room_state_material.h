#pragma once
// The archive, a page of the player's room: he goes through lists to what the game has told him, and has it told again.
// Servants and costumes that he has met have pages of their own behind its first list.
//
// Each list that is open knows its rows and where it was scrolled to, so the way back finds it as it was left.
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/room/material_records.h"
#include "game/room/material_replay.h"
#include "game/room/material_servant_records.h"
#include "game/room/my_room_page.h"

namespace game {
struct SceneJumpInfo;

class MyRoomStateMaterial : public MyRoomPage {
public:
    enum class STATE : int32_t {
        TOP,
        SERVANT,
        MAP,     // the story's parts
        MAP_SUB, // the chapters of one
        STORY,   // servants
        EVENT,
        FREE,
        QUEST, // what can be told
        EVENT_SUB,
        MAIN_INTERLUDE,
        MAIN_INTERLUDE_SUB
    };
    using Info = MaterialEventLogListViewItem::Info;
    using Records = MaterialEventLogListViewItem::Records;
    Wired<GameObject> listBody; // slides
    Wired<MaterialEventLogListViewManager> listViewManager;
    MaterialReplay& replay() const { return *get<MaterialReplay>(); }

    Kind kind() const override;
    Task enter() override;
    bool goBack() override;
    void returned() override;
    bool resume() override { return replay().ReturnFromBattleDemo(); }
    void quit() override;
    void forget() override { records.Clear(); }

    STATE GetState() const { return lists.empty() ? STATE::TOP : lists.back().state; }
    STATE GetOldState() const { return lists.size() < 2 ? STATE::TOP : lists[lists.size() - 2].state; }
    const Records& GetQuestItemInfo() const { return lists.back().rows; } // what the list shows
    void materialSvtVoicePlay(const Info& record);                        // he says it, alone in the room
    void openRecords(const Records& records) { SetState({STATE::QUEST, records}); }
    COMPONENT(MyRoomStateMaterial)

private:
    struct ListPage {
        STATE state;
        Records rows;
        int32_t part = 0;                                 // of the story, for its title
        int32_t topRow = 0, svtId = 0;                    // of the servant whose records they are
        std::optional<std::pair<Vec3, Vec2>> scroll = {}; // where it was left
    };
    void SetState(ListPage next); // opens a further list
    Task change(std::function<void()> turn);
    void show(const ListPage& list);
    void showTitle() const;
    ListPage top();
    ListPage storyParts();
    ListPage chapters(size_t part);
    ListPage events(STATE state);
    ListPage freeQuests();
    void followJump(const SceneJumpInfo& jump);
    ListPage servants();
    void showServant(int32_t svtId);
    void openServant(int32_t svtId);
    Task svtVoicePlayAct(VoiceList lines, std::string assetName, int32_t friendship);
    MaterialRecords records{*this};
    MaterialServantRecords ofServants{*this, records};
    std::vector<ListPage> lists; // the open ones, the first at the bottom
};
}
