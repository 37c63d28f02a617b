/*
 * Fills the rows that show a card's numbers, picture and text from the item given to draw. The
 * servant's and the equipment's rows share the labels and showExp of ServantStatusNumbersDraw, and
 * taps on their buttons go on to list(). The portrait goes its own way: ModifyStatus sets isStart,
 * and until then ModifyPortrait and ModifyRandomLimitCountSetting load nothing. The text row fills
 * itself once and grows with its words.
 */
#include "game/status/main_rows.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/kinds/status_rank.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/status/status_gauges.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/userdata/random_limit_count_manager.h"

namespace game {
FIELDS(ServantStatusNumbersDraw, levelLabel, maxLevelLabel, costLabel, attackIconLabel, hpIconLabel, expBase,
       lateExpBase, lateExpLabel, expBar, limitCountGauge)
FIELDS(ServantStatusListViewItemDrawMain, servantTexture, reinforceWord, reinforceAttackIconLabel, reinforceHpIconLabel,
       tdStrengthStatusSprite, eventJoinSprite, skillStrengthStatusLabelList, markWord, friendshipGauge, expButton,
       friendshipButton)
FIELDS(ServantStatusListViewItemDrawEquipMain, servantFacceIcon, expButton)
FIELDS(ServantStatusListViewItemDrawFlavorText, messageLabel)
FIELDS(ServantStatusListViewItemDrawTerminal)

void ServantStatusNumbersDraw::showExp(bool isKnown, int32_t lateExp, float bar) {
    expBase->isActive(isKnown);
    // The labels keep their old values, as their base is hidden, and the other two arguments
    // aren't looked at.
    if (!isKnown) return;
    lateExpBase->isActive(lateExp > 0);
    lateExpLabel->text(LocalizationManager::GetNumberFormat(lateExp));
    expBar->value(bar);
}

// ---- a servant
void ServantStatusListViewItemDrawMain::wake() {
    onTap(*expButton, [this] { list().OnClickListViewExp(); });
    onTap(*friendshipButton, [this] { list().OnClickListViewFriendship(); });
}
void ServantStatusListViewItemDrawMain::draw(Item& item) {
    levelLabel->text(std::to_string(item.Level()));
    maxLevelLabel->text(std::to_string(item.MaxLevel()));
    costLabel->text(std::to_string(item.Cost()));
    if (item.Servant()->IsStatusUp()) { // what it gives
        // Multiplied by the step from BalanceConfig, while the other branch passes the plain value
        // and its adjustment apart.
        attackIconLabel->Set(IconKind::ADD_ATK, item.Atk() * BalanceConfig::StatusUpAdjustAtk);
        hpIconLabel->Set(IconKind::ADD_HP, item.Hp() * BalanceConfig::StatusUpAdjustHp);
    } else {
        attackIconLabel->Set(IconKind::ATK, item.Atk(), item.AdjustAtk());
        hpIconLabel->Set(IconKind::HP, item.Hp(), item.AdjustHp());
    }
    drawReinforcement(item);
    int32_t exp, lateExp;
    float bar;
    bool isKnown = item.GetExpInfo(exp, lateExp, bar);
    showExp(isKnown, lateExp, bar);
    limitCountGauge->Set(item.LimitCount(), item.Servant()->limitMax);

    Ref<TreasureDvcInfo> device;
    item.GetNpInfo(device);
    auto mark =
        device ? StrengthStatus::getTreasureDeviceIconName(StrengthStatus::Kind(device->strengthStatus)) : nullptr;
    // Set without a mark, too, so that a row drawn again doesn't keep the earlier one.
    if (tdStrengthStatusSprite) tdStrengthStatusSprite->spriteName(mark ? mark : "");
    drawSkillMarks(item);

    int32_t rank, max, late;
    float fraction;
    bool isFriend = item.GetFriendshipInfo(rank, max, late, fraction);
    friendshipGauge->gameObject().isActive(isFriend);
    // The numbers are used only after GetFriendshipInfo has said yes; otherwise the gauge is
    // hidden.
    if (isFriend) friendshipGauge->Set(rank, max, late, fraction);
    if (eventJoinSprite) eventJoinSprite->gameObject().isActive(item.IsEventJoin());
}
void ServantStatusListViewItemDrawMain::drawReinforcement(const Item& item) {
    int32_t hp, atk, secondHp, secondAtk;
    bool isKnown = item.GetAdjustMax(hp, atk, secondHp, secondAtk);
    reinforceWord->isActive(isKnown);
    if (!isKnown) {
        reinforceAttackIconLabel->Clear();
        reinforceHpIconLabel->Clear();
        return;
    }
    auto set = [](UIIconLabel& label, IconKind kind, int32_t value, int32_t first, int32_t second, int32_t step) {
        // Below the first limit the goal is that limit, from there on the second. With limits 100
        // and 200 and a step of 10, a value of 99 shows 990 and 1000, and one of 100 shows 1000
        // and 2000.
        label.Set(kind, value * step, (value < first ? first : second) * step);
    };
    set(*reinforceAttackIconLabel, IconKind::REINFORCEMENT_ATK, item.AdjustAtk(), atk, secondAtk,
        BalanceConfig::StatusUpAdjustAtk);
    set(*reinforceHpIconLabel, IconKind::REINFORCEMENT_HP, item.AdjustHp(), hp, secondHp,
        BalanceConfig::StatusUpAdjustHp);
}
// Strings the marks of all skills together, lit ones first within each skill: one with two icons
// and one lit, then one with a single unlit icon, give on, off, off. Labels left over are emptied,
// and marks beyond the last label are dropped.
void ServantStatusListViewItemDrawMain::drawSkillMarks(const Item& item) {
    using Marks = ServantSkillStrengthStatus;
    std::vector<const char*> marks;
    Item::Skills skills;
    item.GetSkillInfo(skills);
    if (skills) {
        for (auto& skill : skills) {
            if (!skill || skill->id <= 0) continue;
            int32_t lit = Marks::GetStrengthenedCnt(skill->strengthStatus, skill->skillRecord);
            for (int32_t i = 0; i < Marks::GetIconCnt(skill->skillRecord); ++i)
                marks.push_back(i < lit ? Marks::ICON_SKILL_ON : Marks::ICON_SKILL_OFF);
        }
    }
    for (size_t i = 0; i < skillStrengthStatusLabelList.size(); ++i)
        skillStrengthStatusLabelList[i].spriteName(i < marks.size() ? marks[i] : "");
    if (markWord) markWord->isActive(!marks.empty());
}
void ServantStatusListViewItemDrawMain::ModifyStatus(Item& item) {
    // Without a servant id isStart stays as it is, and nothing is loaded.
    if (item.SvtId() <= 0) return;
    isStart = true;
    ModifyPortrait(item);
}
void ServantStatusListViewItemDrawMain::ModifyPortrait(Item& item) {
    if (!isStart) return;
    auto stage = ImageLimitCount::GetLimitCountByImageLimitCostumeIn(item.ConvertOverwritePortraitLimitCount());
    ServantAssetLoadManager::loadStatusFace(servantTexture, item.SvtId(), stage);
}
void ServantStatusListViewItemDrawMain::ModifyRandomLimitCountSetting(Item& item) {
    // With random pictures off, the portrait in place stays.
    if (RandomLimitCountManager::EnableRandomLimitCount()) ModifyPortrait(item);
}

// ---- equipment
void ServantStatusListViewItemDrawEquipMain::wake() {
    onTap(*expButton, [this] { list().OnClickListViewExp(); });
}
void ServantStatusListViewItemDrawEquipMain::draw(Item& item) {
    // The bearer may be known from four sources. The first that is there fills the icon, so their
    // order decides when there are several.
    if (item.UserServant())
        servantFacceIcon->Set(item.UserServant());
    else if (item.UserServantCollection())
        servantFacceIcon->Set(item.UserServantCollection());
    else if (item.ServantLeaderData())
        servantFacceIcon->Set(item.ServantLeaderData(), nullptr, nullptr, false);
    else if (item.EquipTargetData())
        servantFacceIcon->Set(item.EquipTargetData());
    else
        servantFacceIcon->NoMount();
    levelLabel->text(std::to_string(item.Level()));
    maxLevelLabel->text(std::to_string(item.MaxLevel()));
    // Unlike the servant's row, this one adds EquipCost to the card's own cost.
    costLabel->text(std::to_string(item.Cost() + item.EquipCost()));
    attackIconLabel->Set(IconKind::ATK, item.Atk(), item.AdjustAtk());
    hpIconLabel->Set(IconKind::HP, item.Hp(), item.AdjustHp());
    int32_t exp, lateExp;
    float bar;
    bool isKnown = item.GetExpInfo(exp, lateExp, bar);
    showExp(isKnown, lateExp, bar);
    limitCountGauge->Set(item.LimitCount(), item.Servant()->limitMax);
}

void ServantStatusListViewItemDrawFlavorText::draw(Item& item) {
    // Once only: the sum at the end needs the label's height from the layout, and a second pass
    // would find the one set here. Later changes of the item don't show.
    if (!std::exchange(isFirst, false)) return;
    std::string words;
    // The first constant comment is taken; without one the words stay empty.
    for (auto& text : item.ServantCommentDataList()) {
        if (!text->IsConst()) continue;
        words = text->GetComment();
        break;
    }
    constexpr int32_t AnyHeight = 1000;
    int32_t given = messageLabel->height();
    messageLabel->height(AnyHeight);
    messageLabel->text(words);
    auto printed = int32_t(messageLabel->printedSize().y);
    messageLabel->height(printed);
    // Only the difference counts: a layout of 120 with a label of 40 and a text of 88 gives 168.
    height(layoutHeight() + printed - given);
}
}
