/*
 * Queues mission news and shows it as banners, one busy banner at a time. RequestDisp() first
 * loads the notice atlas; then the news goes to the waiting list or, if a battle must not show it,
 * to a held-back list. StartDisp() makes the banners, and it is tried after news arrives, after a
 * pause and when a banner begins to leave. A piece of news keeps one share of the atlas until its
 * banner is removed, so loads and releases must stay paired.
 */
#include "game/mission/mission_notify_manager.h"
#include "engine/view/widget.h"
#include "game/assets/atlas_manager.h"
#include "game/common/tutorial_flag.h"
#include "game/common/ui/notice_number_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/mission/mission_notify_component.h"
#include "game/net/network_ui.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(MissionNotifyHold, longer)
REFLECT(MissionNotifyDispInfo, eventMissionId, missionProgressType, id, message, progressFrom, progressTo, condition,
        dispNo, banner_group)

// ---- may it be told now
bool MissionNotifyDispInfo::HasFlag(int32_t anyOf) const {
    // A condition missing from the table has no flags, so its news is shown.
    auto row = table<EventMissionConditionMaster>().getEntityFromId(eventMissionId, missionProgressType, id);
    return row && row->HasFlag(anyOf);
}
bool MissionNotifyDispInfo::IsBattle() {
    return MeridelSceneManager::checkNowScene(SceneList::Type::Battle) ||
           MeridelSceneManager::checkNowScene(SceneList::Type::BattleScript);
}
bool MissionNotifyDispInfo::IsDispPossible() const {
    using Flag = EventMissionConditionEntity::Flag;
    using Level = MissionProgressType::Type;
    if (!IsBattle()) return true;
    auto isQuiet = [this](Flag flag) { return HasFlag(int32_t(flag)); };
    switch (Level(missionProgressType)) {
    case Level::OPEN_CONDITION: return !isQuiet(Flag::NO_DISPLAY_NOTIFY_BATTLE_OPEN);
    case Level::START: return !isQuiet(Flag::NO_DISPLAY_NOTIFY_BATTLE_START);
    case Level::CLEAR:
        // News without a gain is shown whatever the flags say. From 9 to 10 of 10 either flag can
        // hold it back, from 3 to 5 only the one for progress.
        if (progressFrom >= progressTo) return true;
        if (progressTo >= condition && isQuiet(Flag::NO_DISPLAY_NOTIFY_BATTLE_CLEAR)) return false;
        return !isQuiet(Flag::NO_DISPLAY_NOTIFY_BATTLE_PROGRESS);
    default: return true;
    }
}

// ---- news
void MissionNotifyManager::RequestDisp(News news) {
    if (!news) return;
    // The load may end after a Reboot(). starts_ then differs from the captured value, so the news
    // is dropped and its share given back.
    AtlasManager::LoadNotification([this, news, start = starts_] {
        start == starts_ ? LoadNotificationEnd(news) : AtlasManager::ReleaseNotification();
    });
}
void MissionNotifyManager::LoadNotificationEnd(News news) {
    (news->IsDispPossible() ? mDispInfos : mNoDispInfos).push_back(std::move(news));
    if (mNoticeNumberComp) {
        mNoticeNumberComp->SetNumber(GetDispInfoCount());
        mNoticeNumberComp->SetDispForce(!IsPause());
    }
    StartDisp();
}

// ---- pauses
// What follows begins in a frame of its own: a pause may end while something fails.
void MissionNotifyManager::goOnLater() {
    world().post([] { Instance().goOn(); });
}
void MissionNotifyManager::EndPause() {
    // Pauses may overlap, and only the end of the last one goes on. The check for zero absorbs
    // ends that come after CancelPause().
    if (mPauseCount > 0 && --mPauseCount == 0) goOnLater();
}
bool MissionNotifyManager::IsPause() const { return mPauseCount > 0 || ScriptManager::IsTelling(); }
void MissionNotifyManager::Withdraw() {
    for (auto& banner : std::vector(mMissionNotifyComps)) { // one that leaves may bring the next
        if (!banner || !banner->IsBusy() || banner->IsPress()) continue;
        if (!banner->IsRead()) {
            // The banner's removal gives back one share, so news that returns to the queue needs
            // another. It goes in front before Leave(), which may already call for the next
            // banner.
            AtlasManager::LoadNotification([] {}); // each of the news has its share
            mDispInfos.insert(mDispInfos.begin(), banner->news);
        }
        banner->Leave();
    }
}
void MissionNotifyManager::CancelPause() {
    mPauseCount = 0;
    ++cancels_;
    goOnLater();
}
void MissionNotifyManager::goOn() {
    // A new pause may have begun since this call was posted.
    if (IsPause()) return;
    StartDisp();
    if (mNoticeNumberComp) mNoticeNumberComp->SetDisp(true);
}

// ---- banners
bool MissionNotifyManager::IsBusy() const {
    // A banner in FRAME_OUT is not busy, so its successor can start while it is still seen.
    return IsPause() ||
           std::ranges::any_of(mMissionNotifyComps, [](auto& banner) { return banner && banner->IsBusy(); });
}
bool MissionNotifyManager::IsPress() const {
    return std::ranges::any_of(mMissionNotifyComps, [](auto& banner) { return banner && banner->IsPress(); });
}
MissionNotifyComponent* MissionNotifyManager::StartDisp() {
    if (mNoticeNumberComp) mNoticeNumberComp->SetDisp(!IsPause());
    bool isGuided = !TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END); // the guide's words must not be covered
    auto player = UserGameMaster::getSelfUserGame();
    bool isNameless = player && player->name.empty(); // nor the question for his name
    // Before the title has been left nobody plays yet.
    bool isOutside =
        NetworkUi::current().isDuringStartup() || MeridelSceneManager::checkNowScene(SceneList::Type::Title);
    if (IsBusy() || isGuided || isNameless || isOutside) return nullptr;
    if (mDispInfos.empty()) { // what a battle held back, the newest first
        // Walking backwards keeps the remaining indices right after an erase. If A, B and C were
        // held back and may be shown now, they queue as C, B, A.
        for (size_t i = mNoDispInfos.size(); i-- > 0;) {
            if (!mNoDispInfos[i]->IsDispPossible()) continue;
            mDispInfos.push_back(mNoDispInfos[i]);
            mNoDispInfos.erase(mNoDispInfos.begin() + ptrdiff_t(i));
        }
    }
    auto ui = CommonUI::Instance();
    auto object = ui && !mDispInfos.empty() ? ui->CreateMissionNotify() : nullptr;
    if (!object) return nullptr; // the next attempt takes the same news
    auto& banner = object->ensure<MissionNotifyComponent>();
    auto news = mDispInfos.front();
    mDispInfos.erase(mDispInfos.begin());
    // Withdraw() takes the news from here if the banner has to go unread.
    banner.news = news;
    mMissionNotifyComps.emplace_back(&banner);
    banner.SetupAndPlay(
        *news,
        [this] {
            if (mNoticeNumberComp) mNoticeNumberComp->SetDisp(false);
        },
        [this] { return StartDisp(); }, [this](MissionNotifyComponent& gone) { FrameOutEndCallback(gone); });
    if (!mNoticeNumberComp) makeBadge(banner);
    if (mNoticeNumberComp) mNoticeNumberComp->SetNumber(GetDispInfoCount());
    return &banner;
}
void MissionNotifyManager::makeBadge(MissionNotifyComponent& banner) {
    // The badge hangs beside the banner and not below it, so it outlives the banner that brought
    // it.
    auto root = banner.gameObject().parent();
    auto badge = createObject(&banner.noticeNumberPrefab.seed(banner), root);
    if (!badge) return;
    badge->localPosition({NOTICE_NUMBER_X, NOTICE_NUMBER_Y, 0});
    badge->localScale(Vec3(NOTICE_NUMBER_SCALE));
    auto front = root->getBelow<Widget>()->depth();
    for (auto widget : badge->allBelow<Widget>()) widget->depth(widget->depth() + front);
    mNoticeNumberComp = &badge->ensure<NoticeNumberComponent>();
}
void MissionNotifyManager::remove(MissionNotifyComponent& banner) {
    std::erase_if(mMissionNotifyComps, [&](auto& one) { return one.get() == &banner; });
    destroy(&banner.gameObject());
    AtlasManager::ReleaseNotification();
}
void MissionNotifyManager::FrameOutEndCallback(MissionNotifyComponent& banner) { remove(banner); }

// The unnamed parameter holds the pause until the wait is over.
static Task endLater(std::shared_ptr<MissionNotifyPause>, float time) { co_await seconds(time); }
void MissionNotifyHold::disable() {
    // Without a live CommonUI the pause is let go at the end of this function.
    auto held = std::exchange(pause, nullptr);
    if (auto ui = CommonUI::Instance(); ui && ui->isLive()) ui->run(endLater(std::move(held), longer));
}

void MissionNotifyManager::Reboot() {
    // Raised so that loads still under way give back their share when they end.
    ++starts_;
    for (size_t i = mDispInfos.size(); i-- > 0;) AtlasManager::ReleaseNotification();
    mDispInfos.clear();
    while (!mMissionNotifyComps.empty()) {
        // remove() also erases the entry, so both branches shorten the list and release one share.
        auto banner = mMissionNotifyComps.back();
        if (banner) {
            remove(*banner);
        } else { // it went with its screen
            mMissionNotifyComps.pop_back();
            AtlasManager::ReleaseNotification();
        }
    }
    if (mNoticeNumberComp) destroy(&mNoticeNumberComp->gameObject());
    mNoticeNumberComp = nullptr;
    mPauseCount = 0;
    ++cancels_;
}
}
