/*
 * Holds one servant's bond before and after the battle and draws the way between. setServantData
 * comes first: it decides whether the place is used, resets the marks and picks the gauge that the
 * later calls draw on. setNextServantData then sets the goal, changeGauge draws a share of the
 * way, and LayoutFriendshipValue finally splits the gain into two labels. On an unused place these
 * later calls change nothing.
 */
#include "game/stage/results/battle_result_bonds_icon_component.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(BattleResultBondsIconComponent, root, rootNot, faceIcon, gaugeSelector, atlabel, bonuslabel, maxSprite,
       levelUpObject, nosupportFontSize, supportLabelWidth, nosupportLabelWidth, friendshipLabelSpace)

void BattleResultBondsIconComponent::setServantData(const Collection& before, const Ref<UserServantEntity>& servant,
                                                    int32_t imageLimitCount, int32_t baseExp, bool hasNoFollower) {
    auto row = servant ? table<ServantMaster>().getEntityFromId(servant->svtId) : nullptr;
    // Both the old collection row and the servant's master row are needed; if either is null, the
    // place is shown as free.
    isUse = before && row;
    isHeroine = isMax = false;
    root->isActive(isUse);
    rootNot->isActive(!isUse);
    levelUpObject->isActive(false);
    bonuslabel->gameObject().isActive(false);
    if (!isUse) return;
    servant_ = servant;
    baseFriendshipExp = baseExp;
    maxLimitCount = before->maxLimitCount;
    faceIcon->Set(servant->svtId, servant->limitCount, imageLimitCount, servant->exceedCount, {}, {},
                  CollectionStatus::Kind::GET, servant->IsNew(), servant->IsEventJoin());
    before_ = {row->friendshipId, before->friendship, before->friendshipRank, row->maxFriendshipRank,
               before->friendshipExceedCount};
    // Until newer values arrive the goal equals the start, so isChangeRank stays false if
    // setNextServantData gets null.
    nextFriendship = before_.friendship;
    nextFriendShipRank = before_.friendshipRank;
    gaugeComponent = &gaugeSelector->GetGauge(before_.exceedCount);
    gaugeComponent->SetGaugeData(before_);
    friendshipLabelArea = hasNoFollower ? nosupportLabelWidth : supportLabelWidth;
    for (auto label : {atlabel.get(), bonuslabel.get()}) {
        if (hasNoFollower) label->fontSize(nosupportFontSize);
    }
}
bool BattleResultBondsIconComponent::setNextServantData(const Collection& now) {
    if (!isUse || !now) return false;
    nextFriendship = now->friendship;
    nextFriendShipRank = now->friendshipRank;
    gaugeComponent->SetNextGaugeData(nextFriendship, nextFriendShipRank);
    return gaugeComponent->IsChange();
}
void BattleResultBondsIconComponent::squeeze(Label& label) const {
    float width = label.printedSize().x;
    // Only the width shrinks: 180 units in an area of 135 give a scale of 0.75, while 100 units
    // keep 1.
    label.gameObject().localScale({width > friendshipLabelArea ? friendshipLabelArea / width : 1, 1, 1});
}
void BattleResultBondsIconComponent::changeGauge(float val) {
    if (!isUse) return;
    auto step = gaugeComponent->ChangeGauge(val);
    isMax = step.max;
    maxSprite->isActive(isMax);
    atlabel->gameObject().isActive(!isMax);
    atlabel->text(isHeroine ? "ーーー" : formatText("＋ {0:N0}", step.gained));
    squeeze(*atlabel);
    if (!step.isLevelUp) return;
    // Stays visible until the next setServantData; the hop starts anew for each level-up the gauge
    // reports.
    levelUpObject->isActive(true);
    if (auto hop = levelUpObject->get<PositionTween>()) {
        hop->reset();
        hop->play();
    }
}
void BattleResultBondsIconComponent::LayoutFriendshipValue() {
    // From 1000 to 1300 with a base of 250 the bonus is 50. Below 1 nothing is split, and the
    // whole gain written by changeGauge remains.
    int32_t bonus = nextFriendship - before_.friendship - baseFriendshipExp;
    if (!isUse || isMax || isHeroine || bonus < 1) return;
    atlabel->text(formatText("＋ {0:N0}", baseFriendshipExp));
    bonuslabel->text(formatText("(＋{0:N0})", bonus));
    bonuslabel->gameObject().isActive(true);
    float base = atlabel->printedSize().x, more = bonuslabel->printedSize().x;
    float scale = std::min(friendshipLabelArea / (base + friendshipLabelSpace + more), 1.0f);
    float whole = (base + more) * scale + friendshipLabelSpace;
    auto place = [scale](Label& label, float x) {
        auto& object = label.gameObject();
        object.localScale({scale, 1, 1});
        object.localPosition({x, object.localPosition().y, 0});
    };
    // Each x is taken as the label's centre. Widths 80 and 40 with a gap of 8 at scale 1 make
    // whole 128: the centres lie at -24 and 44, and the pair runs from -64 to 64.
    place(*atlabel, (base * scale - whole) / 2);
    place(*bonuslabel, (whole - more * scale) / 2);
}
}
