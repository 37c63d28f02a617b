#pragma once
// Tells something of the archive again, over the room: stories as they were told around their quests, with the short
// scenes between them, and what opens and closes a chapter. Whoever leaves a story is back in his list at once.
//
// Stories hide the scene below them, so nothing here may wait in a task.
#include "game/mission/mission_notify_manager.h"
#include "game/room/material_event_log_list_view_manager.h"

namespace game {
struct ServantChangeEntity;

class MaterialReplay : public BaseMonoBehaviour {
public:
    using Info = MaterialEventLogListViewItem::Info;
    Wired<GameObject> MaterialGachaBgRoot; // hides the room while somebody is summoned

    void PlayQuestTalk(Ref<Info> record, std::optional<std::string> questName = {}); // none: the quest's own
    void chapterStartAct(Info& record);
    void chapterStartActQuest(Info& record); // the chapter begins with a quest's story
    void PlayChapterEpilogue(Info& record);
    void playPrologue(Info&); // the first quest that everybody has played
    void PlayShop(const std::string& script);
    void PlayOpening(const std::string& movie); // a path in the asset storage
    // ---- a servant's own scenes
    void PlayEventJoin(int32_t svtId);
    void PlaySummon(int32_t svtId, int32_t svtVoiceId);
    void PlayLimitUp(int32_t svtId, int32_t stage, Ref<ServantChangeEntity> name);
    void PlayCostume(int32_t svtId, int32_t costumeId, const std::string& name);
    void PlayNameReveal(Ref<ServantChangeEntity> before, Ref<ServantChangeEntity> after);
    void PlayLevelUp(const Info& voice, int32_t friendship);
    bool ReturnFromBattleDemo(); // false: no story was waiting for it

    // ---- for whatever else takes the screen: `then` runs behind a black sheet, and the end belongs to the caller
    void ReadyTalk(Callback then, bool is_fade = true);
    void ReturnFromTalk();
    bool isPlaying() const { return holding != nullptr; }
    void quit(); // the room ends meanwhile
    COMPONENT(MaterialReplay)

private:
    // A story goes on when the room is left below it, as after a refusal. Then whatever it has covered shows again.
    template<class F> auto orUncovered(F f) {
        return [self = Ptr<MaterialReplay>(this), f = std::move(f)](auto&&... args) { self ? f(args...) : uncover(); };
    }
    static void uncover();
    // What belongs to a phase of a quest, in its order.
    enum class Step { TALK, DEMO, TALK_AFTER_DEMO, END_TALK, END_DEMO, END_TALK_AFTER_DEMO, LAST_DEMO, NEXT_PHASE };
    void play();
    void playNext();
    void playFestivalEnd();
    void CheckWarClear();
    void PlayBattleDemo(const std::string& demoInfo);
    std::function<void(bool)> goesOn(); // unless he leaves it
    std::function<void(bool)> ends();   // in any case
    std::function<void(const std::string&)> showsDemo();

    void showResult(Callback open);
    std::function<void(bool)> endsResult();

    static constexpr const char* GachaBgPath = "Bg/10500"; // behind who is summoned
    std::shared_ptr<void> holding;
    std::optional<MissionNotifyPause> pause;
    Ref<Info> mItemInfo_PlayQuestTalk; // the quest that is told
    int32_t phase = 0;
    Step step{};
};
}
