#pragma once
// Tells the player at the top of any screen that a mission went forward: one banner after the other, in the order of
// the replies that brought the news.
//
// Whoever shows something that must not be covered holds a pause: news wait meanwhile, and a banner that stands leaves.
//
//     MissionNotifyPause pause; // as a local variable of a task, or as a field; it ends with its holder
//
// Where begin and end lie in different screens, StartPause() and EndPause() count them, and the hub's list cancels
// whatever is left.
#include "engine/core/reflect.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/helpers/singleton_template.h"
#include "game/common/per_player.h"

namespace game {
class MissionNotifyComponent;
class NoticeNumberComponent;

struct MissionNotifyDispInfo : Record { // what a reply says about one condition of a mission
    int32_t eventMissionId = 0;
    int32_t missionProgressType = 0; // a MissionProgressType::Type; with `id` it names the condition
    int32_t id = 0;
    std::string message;
    int32_t progressFrom = 0, progressTo = 0;
    int32_t condition = 0; // the number wanted; 0: there is nothing to count
    int32_t dispNo = 0, banner_group = 0;

    bool HasFlag(int32_t anyOf) const;
    bool IsDispPossible() const; // some conditions keep quiet in battles; they are told afterwards
    static bool IsBattle();
    REFLECTED(MissionNotifyDispInfo)
};

class MissionNotifyManager : public SingletonTemplate<MissionNotifyManager> {
public:
    using News = Ref<MissionNotifyDispInfo>;
    static constexpr float NOTICE_NUMBER_X = 308, NOTICE_NUMBER_Y = 273, NOTICE_NUMBER_SCALE = 0.75f;

    void RequestDisp(News news);
    void StartPause() { ++mPauseCount; }
    void EndPause();
    void Withdraw();      // sends banners away; one that could hardly be read comes again
    void CancelPause();   // all pauses of all holders
    bool IsPause() const; // a story holds them back, too, whoever has cancelled its pause
    bool IsBusy() const;  // paused, or a banner comes or stands
    bool IsPress() const; // a finger is on a banner
    int32_t GetDispInfoCount() const { return int32_t(mDispInfos.size()); }
    MissionNotifyComponent* StartDisp(); // the next banner, if one may come now
    void Reboot();                       // only what a battle held back stays
    uint32_t cancels() const { return cancels_; }

private:
    void goOn();
    static void goOnLater();
    void LoadNotificationEnd(News news);
    void FrameOutEndCallback(MissionNotifyComponent& banner);
    void remove(MissionNotifyComponent& banner);
    void makeBadge(MissionNotifyComponent& banner);

    static inline std::vector<News>& mNoDispInfos = perPlayer<std::vector<News>>(); // held back by a battle
    std::vector<News> mDispInfos;                                                   // ready, the oldest first
    std::vector<Ptr<MissionNotifyComponent>> mMissionNotifyComps;
    Ptr<NoticeNumberComponent> mNoticeNumberComp; // how many wait
    int32_t mPauseCount = 0;
    uint32_t cancels_ = 0, starts_ = 0; // news whose pictures still load when all begins anew are dropped
};

class MissionNotifyPause {
public:
    MissionNotifyPause() : cancels_(MissionNotifyManager::Instance().cancels()) {
        MissionNotifyManager::Instance().StartPause();
        MissionNotifyManager::Instance().Withdraw();
    }
    ~MissionNotifyPause() { // unless somebody has cancelled it, and others hold pauses of their own by now
        auto& manager = MissionNotifyManager::Instance();
        if (cancels_ == manager.cancels()) manager.EndPause();
    }
    MissionNotifyPause(const MissionNotifyPause&) = delete;

private:
    uint32_t cancels_;
};

// The same for as long as an object is shown, and a moment longer, since windows follow one another. Every shared
// window has one: its title would be covered. So has the mask, behind which nobody would read them.
class MissionNotifyHold : public BaseMonoBehaviour {
public:
    float longer = 1.5f; // seconds
    void enable() override { pause = std::make_shared<MissionNotifyPause>(); }
    void disable() override;
    COMPONENT(MissionNotifyHold)

private:
    std::shared_ptr<MissionNotifyPause> pause;
};
}
