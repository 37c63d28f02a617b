/*
 * Pairs the player's own party with their bond rows from before and after the battle, then leads
 * through what the growth has brought. Each icon holds one servant's numbers, while this class
 * keeps the clock for the gauges, an index into the icons and the rewards still to be shown. Open
 * starts the clock, update fills the gauges by it, and finishUpdateValue stops it. Then
 * checkBondsUp looks for the next icon whose rank changed, showRisen lists what came with it, and
 * checkShow hands newcomers to the parent screen. setResultData must come first, since the later
 * steps read what it stored.
 */
#include "game/stage/results/battle_result_bonds_component.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/assets/summon_asset_manager.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/format_text.h"
#include "game/common/kinds/follower.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/quest/quest_check.h"
#include "game/sound/sound_manager.h"
#include "game/stage/results/battle_result_bonds_icon_component.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/results/battle_result_master_up_status_component.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(BattleResultBondsComponent, collects, upRoot, figureRoot, confRoot, confwindow, confSprite, lvComp, lineTemplate)
CALLABLE(BattleResultBondsComponent, finishUpdateValue, checkBondsUp, closeBondUp, checkShow, Close)

static constexpr float LINE = 22; // units for each step of the lines

void BattleResultBondsComponent::Init() {
    begin();
    confwindow->setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, 0.15f, false);
    upRoot->isActive(false);
}

// ---- whose bonds
void BattleResultBondsComponent::setResultData(const resultData& result,
                                               const List<Ref<BattleUserServantData>>& usrSvts) {
    rewardInfos = result.friendshipRewardInfos;
    getJoinSvtList = result.getJoinSvts;
    updateFlg = false;
    bool hasNoFollower = Follower::getType(result.followerType) == Follower::Type::NONE;
    // Without a follower six places are shown, otherwise five. Members past that count are
    // skipped, so collects[used] stays within its six icons.
    size_t count = hasNoFollower ? 6 : 5, used = 0;
    auto& owned = table<UserServantMaster>();
    for (auto& member : orEmpty(result.myDeck->svts)) {
        auto servant = member->userSvtId > 0 ? owned.getEntityFromId(member->userSvtId) : nullptr;
        if (!servant || used == count) continue; // a support isn't the player's own
        auto& icon = collects[used++];
        // Stays null if no old row matches: the place is still taken here, but its icon shows
        // itself as free.
        Ref<UserServantCollectionEntity> old;
        for (auto& row : orEmpty(result.oldUserSvtCollection)) {
            if (row->svtId == servant->svtId) old = row;
        }
        int32_t look = servant->getIconLimitCount(0);
        for (auto& row : orEmpty(usrSvts)) { // as he has fought
            if (row->id == servant->id) look = row->getIconLimitCount(0);
        }
        icon.setServantData(old, servant, look, result.friendshipExpBase, hasNoFollower);
        bool isHeroine = table<ServantMaster>().getEntityFromId(servant->svtId)->checkIsHeroineSvt();
        // setServantData clears this mark, so it can only be set afterwards. Her old row also
        // serves as the new one, which keeps her rank unchanged, so checkBondsUp passes her by.
        if (isHeroine) icon.setHeroine();
        auto now = table<UserServantCollectionMaster>().getEntityFromId(servant->userId, servant->svtId);
        // The call runs for each icon even when the flag is already true; a short-circuiting "or"
        // would leave later icons without their new values.
        updateFlg |= icon.setNextServantData(isHeroine ? old : now);
    }
    // Places are centred around 0. Five of them run from 178 * (0 - 2) = -356 to 356. With six,
    // closer goes from 4 down to -6, so the first stands at -375 - 4 = -379, the last at 375 + 6 =
    // 381, and neighbours are 152 apart.
    float gap = hasNoFollower ? SVT_GAP_6 : SVT_GAP_5;
    for (size_t i = 0; i < collects.size(); ++i) {
        auto& icon = collects[i];
        if (i >= used) icon.setServantData(nullptr, nullptr, 0, 0, hasNoFollower);
        icon.changeGauge(0);
        auto& object = icon.gameObject();
        object.isActive(i < count);
        float closer = hasNoFollower ? 4 - 2 * float(i) : 0;
        object.localPosition({gap * (float(i) - float(count - 1) / 2) - closer, object.localPosition().y, 0});
    }
}

// ---- the gauges
void BattleResultBondsComponent::Open() {
    bool hasAny = false;
    for (size_t i = 0; i < collects.size(); ++i) hasAny |= collects[i].IsUse();
    if (!hasAny) return tell("SKIP");
    gameObject().isActive(true);
    openBoundsFlg = false;
    colIndex = 0;
    countsSince_ = world().clock.time;
    window->Open();
    // The sound plays only if some gauge will move; its handle is kept so that finishUpdateValue
    // can stop it.
    if (updateFlg) MeterSePlayer = SoundManager::playSe("Battle", "ba24");
}
void BattleResultBondsComponent::update() {
    if (countsSince_ < 0) return;
    // The share of 1.8 seconds that has passed: 0.9 seconds after Open gives 0.5. From 1 on
    // finishUpdateValue takes over and sets exactly 1, so a long frame can't overfill a gauge.
    float part = float(world().clock.time - countsSince_) / COUNT_UP_TIME;
    if (part >= 1) return finishUpdateValue();
    for (size_t i = 0; i < collects.size(); ++i) collects[i].changeGauge(part);
}
void BattleResultBondsComponent::finishUpdateValue() {
    // Both update and the machine can call this. The first call resets the clock and a later one
    // stops here, so NEXT goes out once for each Open.
    if (countsSince_ < 0) return;
    countsSince_ = -1;
    for (size_t i = 0; i < collects.size(); ++i) {
        // The order matters: changeGauge(1) writes the whole gain and settles whether the gauge is
        // full; LayoutFriendshipValue relies on that and may overwrite the text.
        collects[i].changeGauge(1);
        collects[i].LayoutFriendshipValue();
    }
    if (auto sound = std::exchange(MeterSePlayer, nullptr)) sound->StopSe(0);
    tell("NEXT");
}

// ---- everybody whose rank has risen
void BattleResultBondsComponent::checkBondsUp() {
    while (colIndex < collects.size() && !collects[colIndex].isChangeRank()) ++colIndex;
    // The list has to be emptied too, since addConfObject takes a line's position from its size.
    for (auto& line : std::exchange(conflist, {})) destroy(line.get());
    // No risen servant is left: END_PROC if at least one was presented since Open, CLOSE if there
    // was none.
    if (colIndex == collects.size()) return tell(openBoundsFlg ? "END_PROC" : "CLOSE");
    auto& risen = collects[colIndex];
    upRoot->isActive(true);
    if (auto clips = upRoot->getBelow<ClipPlayer>()) {
        clips->stop();
        clips->play("bit_result_levelup01");
    }
    auto& servant = *risen.servant();
    stop("slide"); // whoever came before him may still have been on his way
    // He starts 500 units left of his resting place at x 0. The callback below begins the slide
    // under the same name that stop uses above.
    figureRoot->localPosition({-500, figureRoot->localPosition().y, 0});
    auto slideIn = whileAlive([this] { run(slideFigureIn(), "slide"); });
    standfigure = StandFigureManager::CreateRenderPrefab(
        figureRoot, servant.svtId, ImageLimitCount::GetImageLimitCount(servant.svtId, servant.limitCount),
        ServantScriptEntity::OffsetKind::BATTLE, Face::Type::NORMAL, 51, slideIn);
    openBoundsFlg = true;
    tell("OPEN");
    showRisen();
    CheckFormalJoin(risen);
}
// The pictures are awaited first, so that the half second of movement isn't spent on a figure not
// yet loaded.
Task BattleResultBondsComponent::slideFigureIn() {
    co_await fetchPictures({figureRoot});
    PositionTween::begin(*figureRoot, 0.5f, {0, figureRoot->localPosition().y, 0}).ease = Ease::OutQuad;
}
void BattleResultBondsComponent::showRisen() {
    auto& risen = collects[colIndex];
    int32_t svtId = risen.servant()->svtId, oldRank = risen.getPrevFriendShipRank();
    SoundManager::playSystemSe(SeManager::SystemSeKind::STATUS_OPEN);
    lvComp->setData(oldRank, risen.getNextFriendShipRank());
    showList.clear();
    showIndex = 0;
    for (auto& quest : orEmpty(clsQuestCheck::Instance().GetReleaseQuestEntityByServantFriendShip(
             svtId, oldRank, QuestEntity::TypeFlag::FRIENDSHIP)))
        addConfObject(formatText(text("RESULT_BOUNDS_OPENQUEST"), quest->getQuestName()));
    if (ServantCommentManager::IsOpenByServantFriendShip(svtId, oldRank))
        addConfObject(text("RESULT_BOUNDS_UPDATE_MATERIAL"));
    if (ServantVoiceMaster::isOpenByServantFriendShip(svtId, risen.getMaxLimitCount(), oldRank))
        addConfObject(text("RESULT_BOUNDS_GETVOICE"));
    for (auto& reward : orEmpty(rewardInfos)) {
        auto gift = reward->targetSvtId == svtId ? reward->getGiftEntity() : nullptr;
        if (!gift) continue;
        std::string name, count;
        gift->GetInfo(name, count);
        bool isQp = gift->isQp();
        // QP shows its amount alone, other gifts name and amount. Only type ITEM gets an icon; -1
        // makes addConfObject hide it.
        addConfObject(isQp ? count : name + " " + count,
                      Gift::Type::ITEM == reward->type ? gift->getIconImageId() : -1);
        if (reward->isShow()) showList.push_back(reward);
    }
    // The background grows by 44 for each line on top of 120: three lines give 252.
    confSprite->height(int32_t(float(conflist.size()) * 2 * LINE) + 120);
    confwindow->Open(whileAlive([this] {
        parentComp().setTouch(true);
        // Moves on only now, because showRisen still reads collects[colIndex]. Without this step
        // checkBondsUp would find the same servant again.
        ++colIndex;
        tell("END_OPEN");
    }));
}
void BattleResultBondsComponent::addConfObject(const std::string& text, int32_t iconImageId) {
    auto line = createObject(lineTemplate, confRoot);
    if (!line) return;
    // The size is read before this line is added, so lines stand at 0, -44, -88. One that couldn't
    // be created leaves no gap.
    line->localPosition({0, -2 * LINE * float(conflist.size()), 0});
    conflist.emplace_back(line);
    auto label = line->getBelow<Label>();
    auto icon = line->getBelow<Sprite>();
    if (label) label->text(text);
    if (!icon) return;
    icon->gameObject().isActive(iconImageId >= 0);
    if (iconImageId < 0) return;
    AtlasManager::SetItem(icon, iconImageId);
    parentComp().CreateRewardEffect(*icon, "bit_reward_shine02");
    if (label) label->gameObject().localPosition(label->gameObject().localPosition() + Vec3(36, 0, 0));
}
// A guest whom this quest made a companion for good.
void BattleResultBondsComponent::CheckFormalJoin(const BattleResultBondsIconComponent& risen) const {
    auto hub = CommonUI::Instance();
    for (auto& joined : orEmpty(getJoinSvtList)) {
        // Entries marked as new get no dialog here. The others need an owned servant with the
        // risen one's svtId and a row in EventServantMaster.
        auto servant = joined->isNew ? nullptr : table<UserServantMaster>().getEntityFromId(joined->userSvtId);
        auto guest = servant && servant->svtId == risen.servant()->svtId
                         ? table<EventServantMaster>().getEntity(servant->svtId)
                         : nullptr;
        if (hub && guest) hub->OpenNotificationDialog(text("SUMMON_EVENT_SERVANT_TITLE_GET"), guest->getMessage);
    }
}
void BattleResultBondsComponent::closeBondUp() {
    SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
    parentComp().setTouch(false);
    // The figure and the rank display stay until the window has closed; only then does the machine
    // hear END_PROC.
    confwindow->Close(whileAlive([this] {
        if (standfigure) destroy(&standfigure->gameObject());
        upRoot->isActive(false);
        tell("END_PROC");
    }));
}
// The screen belongs to whoever came.
void BattleResultBondsComponent::checkShow() {
    // Each call takes one reward. With two in showList, the first two calls present them with
    // touch, background and window off; the third turns these on again and passes 0, which makes
    // showServantRewardAction clean up and send NEXT.
    bool isShowing = showIndex < showList.size();
    parentComp().setTouch(!isShowing);
    parentComp().setBg(!isShowing);
    window->gameObject().isActive(!isShowing);
    if (!isShowing) return parentComp().showServantRewardAction(0, Gift::Type::SERVANT);
    auto& reward = *showList[showIndex++];
    parentComp().showServantRewardAction(reward.userSvtId, Gift::Type(reward.type));
}
void BattleResultBondsComponent::Close() { leave({}); }
}
