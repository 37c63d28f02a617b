/*
 * Draws a bond's points as a row of filling marks and moves them from an old total to a new one.
 * SetGaugeData fixes the starting point, SetNextGaugeData the goal, and ChangeGauge then draws a
 * point between the two, which leaves now_ as it was. The base works out points, rank and fill,
 * while the two derived kinds decide which ranks their marks stand for. GetGauge has to come
 * first, as it shows one kind and hides the other.
 */
#include "game/stage/results/friendship_gauge.h"
#include "game/assets/asset_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
FIELDS(FriendshipGaugeBase)
FIELDS(FriendshipGauge, gaugeIcons)
FIELDS(FriendshipGaugeEx, bigIcon, icons)
FIELDS(FriendshipGaugeSelector, friendshipGauge, friendshipGaugeEx)

// ---- from the old points to the new ones
void FriendshipGaugeBase::SetGaugeData(const Data& before) {
    // Both ends start equal, so IsChange is false until a goal is set, and the first step is
    // compared with the old rank and points.
    now_ = next_ = before;
    prevRank = before.friendshipRank;
    prevPoint = before.friendship;
    ChangeGaugeData(before.friendship);
}
void FriendshipGaugeBase::SetNextGaugeData(int32_t friendship, int32_t friendshipRank) {
    next_.friendship = friendship;
    next_.friendshipRank = friendshipRank;
}
FriendshipStep FriendshipGaugeBase::ChangeGauge(float val) {
    float way = float(next_.friendship) - float(now_.friendship);
    // Halfway from 100 to 201 is 150.5, which is floored to 150, so gained is 50.
    int32_t points = int32_t(std::floor(float(now_.friendship) + way * std::clamp(val, 0.0f, 1.0f)));
    int32_t rank = table<FriendshipMaster>().getFriendShipRank(now_.friendshipId, points, now_.friendshipRank);
    FriendshipStep step{.gained = points - now_.friendship, .max = rank == highestRank()};
    // Compared with the previous call, so a new rank is reported once; a step that passes two
    // ranks still gives one level-up.
    step.isLevelUp = std::exchange(prevRank, rank) != rank;
    step.isChange = std::exchange(prevPoint, points) != points;
    ChangeGaugeData(points);
    return step;
}
int32_t FriendshipGaugeBase::threshold(int32_t rank) const {
    auto row = rank < 0 ? nullptr : table<FriendshipMaster>().getEntityFromId(now_.friendshipId, rank);
    return row ? row->friendship : 0;
}
void FriendshipGaugeBase::fill(Sprite& icon, int32_t rank, int32_t friendship) const {
    int32_t from = threshold(rank - 1), to = threshold(rank);
    icon.form(Sprite::Form::Filled);
    // With thresholds 1000 and 3000, 1500 points fill a quarter. Equal thresholds never reach the
    // division, as one of the two comparisons holds before it.
    icon.fillAmount(friendship >= to ? 1 : friendship <= from ? 0 : float(friendship - from) / float(to - from));
}

// ---- the two kinds
void FriendshipGauge::ChangeGaugeData(int32_t friendship) {
    for (size_t rank = 0; rank < gaugeIcons.size(); ++rank) {
        auto& icon = gaugeIcons[rank];
        if (int32_t(rank) < now_.maxFriendShipRank) {
            fill(icon, int32_t(rank), friendship);
            continue;
        }
        // Marks past this servant's highest rank stay empty and their frame gets another sprite.
        icon.form(Sprite::Form::Filled);
        icon.fillAmount(0);
        if (auto frame = icon.gameObject().parent()->get<Sprite>()) frame->spriteName("img_bondsgage_point");
    }
}
static constexpr const char *EMBLEMS = "Bond/DownloadBond", *EMBLEM_ATLAS = "DownloadBondAtlas",
                            *EMBLEM = "img_bondsgage_11";
void FriendshipGaugeEx::start() {
    if (ConstantMaster::getValue("DISABLE_FRIENDSHIP_EXCEED") == 1 || !AssetManager::isExistAssetStorage(EMBLEMS))
        return;
    // Set before the load is answered, so that destroyed() releases whatever was asked for, and
    // nothing when start() returned early.
    isLoaded_ = true;
    AssetManager::loadAssetStorage(EMBLEMS, whileAlive([this](const Ref<AssetData>& entry) {
                                       auto atlas = entry ? entry->GetObject<Atlas>(EMBLEM_ATLAS) : nullptr;
                                       if (!atlas) return;
                                       bigIcon->atlas(atlas);
                                       bigIcon->spriteName(EMBLEM);
                                   }));
}
void FriendshipGaugeEx::destroyed() {
    if (isLoaded_) AssetManager::releaseAssetStorage(EMBLEMS);
}
void FriendshipGaugeEx::ChangeGaugeData(int32_t friendship) {
    for (size_t i = 0; i < icons.size(); ++i) {
        // With a usual maximum of 5 and 2 exceeded, the highest is 7: the first two marks show
        // ranks 5 and 6, and the others are hidden with their parents.
        int32_t rank = now_.maxFriendShipRank + int32_t(i);
        icons[i].gameObject().parent()->isActive(rank < highestRank());
        if (rank < highestRank()) fill(icons[i], rank, friendship);
    }
}
FriendshipGaugeBase& FriendshipGaugeSelector::GetGauge(int32_t friendshipExceedCount) {
    bool isRaised = friendshipExceedCount != 0;
    friendshipGauge->gameObject().isActive(!isRaised);
    friendshipGaugeEx->gameObject().isActive(isRaised);
    if (isRaised) return *friendshipGaugeEx;
    return *friendshipGauge;
}
}
