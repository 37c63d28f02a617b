#pragma once
// What the archive can tell again, as lists of records: the story by parts and chapters, events, interludes between the
// chapters, and quests that are played again and again.
//
// All of it follows from the master data and from what the player has done. A record's tap goes to the archive's page,
// which tells it or opens the next list. An event shows all that it told once the archive is open for it; before that,
// only what the player has seen himself.
#include "game/quest/map_control.h"
#include "game/room/material_event_log_list_view_manager.h"

namespace game {
class MaterialReplay;
class MyRoomStateMaterial;
struct EventEntity;
struct QuestScriptEntity;

class MaterialRecords {
public:
    using Info = MaterialEventLogListViewItem::Info;
    using Records = MaterialEventLogListViewItem::Records;
    using Quests = MapControl::Nodes<MapControl::QuestInfo>;
    static constexpr int64_t SCRIPT_TO_QUESTID = 100; // stories of a quest that a script's number leaves room for

    explicit MaterialRecords(MyRoomStateMaterial& page) : page(page) {}
    Task Init(); // over several frames when there is much; once it is over, again only after Clear()
    void Clear();

    std::vector<std::vector<Records>> mMapItemInfs; // the story: its parts, with a list for each chapter
    std::vector<Records> mEventItemInfs, mMainInterludeItemInfs, mFreeItemInfs;

    // ---- for whoever makes records of quests
    struct Telling { // whether the player may see a quest's story here, and under which name
        bool isListed = false, isReleased = false; // released: the master data opened it, whatever he played
        int32_t phases = 0;
        std::string title; // none: the usual one
        Ref<QuestScriptEntity> script;
    };
    static Telling CheckOpenQuestScriptRelease(MapControl::QuestInfo& quest, int32_t eventId = 0,
                                               bool isMainInterlude = false);
    static bool IsExistScriptFile(const Info& record);
    static bool IsExistBranchBattleEndScriptFile(const Info& record);
    static Ref<Info> recordOf(MapControl::QuestInfo& quest);
    void add(Records& records, const Ref<Info>& record) const; // with its other endings; without a story, nothing
    std::function<void(Info&)> playsQuest(bool isNamed) const; // named: its start shows the record's title
    std::function<void(Info&)> does(void (MaterialReplay::*play)(Info&)) const;

private:
    struct Sources;
    struct Folders;
    void InitMainStory(const Sources& sources);
    Records chapter(MapControl::WarInfo& war, const Sources& sources) const;
    void addEvent(EventEntity& event, const Sources& sources);
    void addEventQuests(EventEntity& event, const Sources& sources, Folders& folders) const;
    void addShopStories(const EventEntity& event, const Sources& sources, Folders& folders) const;
    void addOpening(const EventEntity& event, const Ref<MapControl::WarInfo>& war, Folders& folders) const;
    void addFreeQuests(const Sources& sources);
    void addBranchScenario(Records& records, const Ref<Info>& record) const;
    bool BranchScenarioItemCheck(Records& records, const Info& record, WinResult winResult) const;
    MyRoomStateMaterial& page;
    bool isMade = false;
};
}
