/*
 * Fills the rows of a servant's status list that show skills, worn equipment and the treasure
 * device. The skill rows turn what the item hands out, either skill objects or parallel lists of
 * ids and texts, into plain lines through linesOf. The height is then cut to the lines in use, and
 * show writes them into the widgets the layout already has. The equipment row takes the same path
 * after its own numbers. The treasure device row blanks its labels first and fills them if a
 * device is found; its card picture is loaded separately, on the first call of ModifyCommandCard.
 */
#include "game/status/skill_rows.h"
#include "engine/scene/resources.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/battle_command.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/status/status_gauges.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/skill_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(ServantStatusSkillLines, skillBaseList, skillIconList, skillNameLabelList, skillExplanationLabelList,
       chargeLabelList)
FIELDS(ServantStatusSkillRowDraw, lines)
FIELDS(ServantStatusListViewItemDrawSkill)
FIELDS(ServantStatusListViewItemDrawClassSkill)
FIELDS(ServantStatusListViewItemDrawEquipSkill)
FIELDS(ServantStatusListViewItemDrawCommandCodeSkill)
FIELDS(ServantStatusListViewItemDrawEquip, equipButton, expButton, equipIcon, nameRangeLabel, lineSprite, lines)
FIELDS(ServantStatusListViewItemDrawNp, commandCardTexture, commandCardSprite, rubyLabel, nameLabel, npRankLabel,
       npTypeLabel, npLevelLabel, maxGuageLabel, deviceLabel, guageSpriteList)

static constexpr int32_t ExplanationSize = 22; // and smaller, until it fits

// ---- lines
ServantStatusSkillLines::Lines ServantStatusSkillLines::linesOf(const List<Ref<SkillInfo>>& skills) {
    // A missing skill becomes a default line with id 0, so the skills after it keep their places.
    // Empty lines at the end are then dropped: ids 5, none, 7, 0 leave three lines, the middle one
    // empty. A null list gives no lines.
    Lines lines;
    if (!skills) return lines;
    for (auto& skill : skills) {
        if (skill)
            lines.push_back({skill->id, skill->lv, skill->charge, skill->title, skill->explanation,
                             skill->strengthStatus, skill->skillRecord});
        else
            lines.emplace_back();
    }
    while (!lines.empty() && lines.back().id < 1) lines.pop_back();
    return lines;
}
// The three lists run in parallel, so titles and explanations must be at least as long as ids.
// Level 0 and charge -1 make show draw these lines in white, without a charge time and without
// strengthening marks.
ServantStatusSkillLines::Lines ServantStatusSkillLines::linesOf(const ServantStatusListViewItem::Ids& ids,
                                                                const ServantStatusListViewItem::Texts& titles,
                                                                const ServantStatusListViewItem::Texts& explanations) {
    Lines lines;
    if (!ids) return lines;
    // The trimming after this loop stops at one line, so a list holding nothing but empty ids
    // still yields its first title and explanation.
    for (size_t i = 0; i < ids.size(); ++i) lines.push_back({ids[i], 0, -1, titles[i], explanations[i]});
    while (lines.size() > 1 && lines.back().id < 1) lines.pop_back();
    return lines;
}
// Taken from the first two lines of the layout, upper minus lower, which is positive because y
// grows upwards. With fewer than two lines there is no distance to measure, and a height computed
// with 0 stays that of the layout.
int32_t ServantStatusSkillLines::pitch() const {
    if (skillBaseList.size() < 2) return 0;
    return int32_t(skillBaseList[0].localPosition().y - skillBaseList[1].localPosition().y);
}
// Lines beyond the widgets of the layout are dropped. The icon, name and explanation lists must be
// as long as skillBaseList, as one index serves them all; chargeLabelList may be shorter or empty.
void ServantStatusSkillLines::show(const Lines& lines, bool hidesEmpty) {
    const Colour grey{0.5f, 0.5f, 0.5f, 1}, white{1};
    // The same widgets are filled again on each draw, and the marks hang on the name labels.
    // Without removing the old ones they would pile up.
    for (auto& mark : marks) destroy(mark);
    marks.clear();
    for (size_t i = 0; i < skillBaseList.size(); ++i) {
        // With hidesEmpty an empty line in the middle vanishes but its place stays free, because
        // the lines below do not move up.
        bool isShown = i < lines.size() && !(hidesEmpty && lines[i].id < 1);
        skillBaseList[i].isActive(isShown);
        if (!isShown) continue;
        auto& line = lines[i];
        skillIconList[i].Set(line.id, line.lv);
        auto colour = line.lv < 0 ? grey : white;
        auto &name = skillNameLabelList[i], &explanation = skillExplanationLabelList[i];
        name.text(line.title);
        name.colour(colour);
        explanation.colour(colour);
        WrapControlText::textBBCodeAdjust(&explanation, line.explanation, ExplanationSize);
        if (i < chargeLabelList.size()) {
            // A charge time needs an acquired skill as well as a known charge. The label is
            // switched both ways, since an earlier draw may have left it hidden or visible.
            bool isTold = line.lv >= 0 && line.charge >= 0;
            chargeLabelList[i].gameObject().isActive(isTold);
            chargeLabelList[i].text(LocalizationManager::Format("BATTLE_SKILLCHARGETURN", line.charge));
        }
        // A record of 2 is the first that gives a mark, as GetIconCnt is the record minus one.
        // Skills not acquired yet get none whatever their record.
        if (line.lv < 0 || line.skillRecord < 2) continue;
        auto mark = engine::createObject(Resources::object(ServantSkillStrengthStatus::PATH), &name.gameObject());
        if (!mark) continue;
        marks.emplace_back(mark);
        // The offset of 24 equals the width of a mark, so several stand side by side without a
        // gap.
        mark->get<ServantSkillStrengthStatus>()->Set(name, line.strengthStatus, line.skillRecord, 24, 1, {24, 22});
    }
}

// ---- rows of lines
void ServantStatusSkillRowDraw::showLines(const ServantStatusSkillLines::Lines& all) {
    // The row loses one pitch for each unused line: with three lines in the layout, a pitch of 100
    // and one skill, it becomes 200 lower than the layout. The min keeps surplus skills from
    // making it higher than the layout.
    auto most = int32_t(lines->skillBaseList.size());
    height(layoutHeight() - lines->pitch() * (most - std::min(int32_t(all.size()), most)));
    lines->show(all, false);
}
void ServantStatusListViewItemDrawSkill::draw(ServantStatusListViewItem& item) {
    explain(item.Servant()->IsServantEquip() ? "SERVANT_STATUS_EXPLANATION_SKILL_PASSIVE"
                                             : "SERVANT_STATUS_EXPLANATION_SKILL_ACTIVE");
    ServantStatusListViewItem::Skills skills;
    item.GetSkillInfo(skills);
    if (!skills) return;
    for (auto& skill : skills) {
        // Has to come before linesOf, which copies the fields of each skill; a change made to the
        // skill afterwards would not reach the labels.
        if (skill && skill->id > 0) skill->OverwriteNextSkill(item.UserId(), item.SvtId());
    }
    showLines(ServantStatusSkillLines::linesOf(skills));
}
// Class skills and command codes both arrive through GetPassiveSkillInfo, so their two rows differ
// just in the explanation.
static ServantStatusSkillLines::Lines passiveLines(const ServantStatusListViewItem& item) {
    ServantStatusListViewItem::Ids ids;
    ServantStatusListViewItem::Texts titles, explanations;
    item.GetPassiveSkillInfo(ids, titles, explanations);
    return ServantStatusSkillLines::linesOf(ids, titles, explanations);
}
void ServantStatusListViewItemDrawClassSkill::draw(ServantStatusListViewItem& item) {
    explain("SERVANT_STATUS_EXPLANATION_SKILL_PASSIVE");
    showLines(passiveLines(item));
}
void ServantStatusListViewItemDrawCommandCodeSkill::draw(ServantStatusListViewItem& item) {
    explain("SERVANT_STATUS_EXPLANATION_SKILL_COMMAND_CODE");
    showLines(passiveLines(item));
}
void ServantStatusListViewItemDrawEquipSkill::draw(ServantStatusListViewItem& item) {
    explain("SERVANT_STATUS_EXPLANATION_SKILL_PASSIVE");
    ServantStatusListViewItem::Skills skills;
    item.GetSkillInfo(skills);
    // No null check is needed here: linesOf turns a null list into no lines, and the row shrinks
    // accordingly.
    showLines(ServantStatusSkillLines::linesOf(skills));
}

// ---- what is worn
void ServantStatusListViewItemDrawEquip::wake() {
    using Result = ServantStatusListViewManager::ResultKind;
    onTap(*equipButton, [this] { list().report(Result::EQUIP1); });
    // The long press is optional: a button without UITouchPress still answers to a tap.
    if (auto touch = equipButton->get<UITouchPress>())
        touch->onLongPress.set(whileAlive([this] { list().report(Result::EQUIP1_STATUS); }));
    onTap(*expButton, [this] { list().OnClickListViewEquipExp(); });
}
void ServantStatusListViewItemDrawEquip::draw(ServantStatusListViewItem& item) {
    explain("SERVANT_STATUS_EXPLANATION_EQUIP_ICON");
    // An owned servant takes its icon from its own equipment and a supporting one from the leader
    // data. An owned servant without equipment ends at NoMount even if leader data exists.
    auto support = item.ServantLeaderData();
    if (item.UserServant() && item.EquipTargetId1() > 0)
        equipIcon->Set(item.EquipTargetId1());
    else if (!item.UserServant() && support && support->IsEquip())
        equipIcon->Set(support->equipTarget1);
    else
        equipIcon->NoMount();
    auto equip = item.EquipServant();
    nameRangeLabel->Set(equip ? equip->getName() : "");
    levelLabel->text(std::to_string(item.EquipLevel()));
    maxLevelLabel->text(std::to_string(item.EquipMaxLevel()));
    costLabel->text(std::to_string(item.EquipCost()));
    attackIconLabel->Set(IconKind::ATK, item.EquipAtk());
    hpIconLabel->Set(IconKind::HP, item.EquipHp());
    int32_t exp, lateExp;
    float bar;
    bool isKnown = item.GetEquipExpInfo(exp, lateExp, bar);
    showExp(isKnown, lateExp, bar);
    // Without equipment both numbers are 0, which blanks all sprites of the gauge.
    limitCountGauge->Set(equip ? item.EquipLimitCount() : 0, equip ? equip->limitMax : 0);

    ServantStatusListViewItem::Skills skills;
    item.GetEquipSkillInfo(skills);
    auto all = ServantStatusSkillLines::linesOf(skills);
    auto most = int32_t(lines->skillBaseList.size());
    // The same reckoning as in showLines, which this row cannot call because it has another base
    // class. Empty lines in the middle count towards the height although show hides them: ids 5,
    // 0, 7 take the room of three.
    height(layoutHeight() - lines->pitch() * (most - std::min(int32_t(all.size()), most)));
    lines->show(all, true);
    if (lineSprite) lineSprite->gameObject().isActive(!all.empty());
    // With nothing worn and no change mode there is nothing to open, so the button does not take
    // touches.
    equipButton->SetColliderEnable(item.IsEquipChangeMode() || item.IsEquip(), true);
}

// ---- the treasure device
void ServantStatusListViewItemDrawNp::draw(ServantStatusListViewItem& item) {
    Ref<TreasureDvcInfo> info;
    item.GetNpInfo(info);
    // Everything is cleared first because the method returns early without a device, and because
    // the level is written from level 1 on. Otherwise texts of an earlier item would remain.
    for (auto label : {&rubyLabel, &nameLabel, &npRankLabel, &npTypeLabel, &npLevelLabel, &maxGuageLabel, &deviceLabel})
        (*label)->text({});
    for (size_t i = 0; i < guageSpriteList.size(); ++i) guageSpriteList[i].spriteName("img_npgage_bg");
    auto device = info && info->id > 0 ? table<TreasureDvcMaster>().getEntityFromId(info->id) : nullptr;
    if (!device) return;
    auto stage = ImageLimitCount::GetLimitCountByImageLimitCostumeIn(item.DispLimitCount());
    auto look = table<ServantLimitAddMaster>().getEntityFromId(item.SvtId(), stage);
    // All three conditions must hold for the other name and ruby; look is tested before it is
    // used, since a stage may have no entry.
    bool isRenamed = item.Servant()->IsNameTrue() && look && look->ExistOverwriteTDInfo();
    nameLabel->text(isRenamed ? look->GetOverwriteTDName() : device->name);
    rubyLabel->text(isRenamed ? look->GetOverwriteTDRuby() : device->ruby);
    npRankLabel->text(device->rank);
    npTypeLabel->text(device->typeText);
    if (info->lv >= 1) npLevelLabel->text(std::to_string(info->lv) + "/" + std::to_string(info->maxLv));
    maxGuageLabel->text(LocalizationManager::Format("SERVANT_STATUS_NP_GUAGE_MESSAGE", info->guageCount * 100));
    WrapControlText::textBBCodeAdjust(deviceLabel, info->explanation, ExplanationSize);
    // Each charged step replaces one background picture: a count of 2 sets img_npgage_100 and
    // img_npgage_200 and leaves the rest. The min keeps the index within the sprites there are.
    for (int32_t i = 0; i < std::min(info->guageCount, int32_t(guageSpriteList.size())); ++i)
        guageSpriteList[size_t(i)].spriteName("img_npgage_" + std::to_string(100 * (i + 1)));
    BattleCommand::setSprite(*commandCardSprite, info->cardId);
    // Until ModifyCommandCard has been called once from outside, drawing does not start loading
    // the picture.
    if (isStart) ModifyCommandCard(item); // the figure may have changed
}
void ServantStatusListViewItemDrawNp::ModifyCommandCard(ServantStatusListViewItem& item) {
    isStart = true;
    // The stage of the card comes from its own limit count, not from DispLimitCount, which decides
    // the names in draw.
    auto stage = ImageLimitCount::GetLimitCountByImageLimitCostumeIn(item.ConvertOverwriteCommandCardLimitCount());
    ServantAssetLoadManager::loadCommandCard(commandCardTexture, item.SvtId(), stage, stage);
}
}
