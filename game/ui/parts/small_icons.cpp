/*
 * Fills small display parts from master data and ready-made values: sprites get their pictures,
 * labels their text and arrows their places. The build methods see to it that a part has something
 * to draw with, and the setters then work on what is wired, mostly passing over an optional widget
 * that is absent. The class icon's setters look up a servant or a frame first and meet in
 * SetImage, which hands the picture to AtlasManager. A row that the tables lack blanks a class
 * icon, adds no arrow, and leaves a command code part as it was.
 */
#include "game/ui/parts/small_icons.h"
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/battle_command.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/class_relation.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/skill_icon.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(ServantClassIconComponent, iconSprite, nameSprite, nameLabel)
FIELDS(ServantClassCompatibilityIconComponent, upIconSprite, downIconSprite)
FIELDS(LimitCountIconComponent, limitCountBase, limitCountSpriteList)
FIELDS(ServantNpCommandCardComponent, cardSprite)
FIELDS(SkillListTreasureDeviceComponent, skillLevelListLabel, treasureDeviceIconLabel, normalRange, treasureDeviceSpace)
FIELDS(CommandCodeSkillInfo, commandCodeIconBg, RaritySpr, CommandCodeIcon, SkillIconComp, NameBg, DetailObj, Line,
       CommandCodeName, SkillDetail, DetailObjHeight)
FIELDS(UserGradeComponent, usrGradeImg)

// ---- classes
GameObject& ServantClassIconComponent::build() {
    auto& o = gameObject();
    // When no object named iconSprite is found, a sprite that the layout wired is kept, else one
    // is ensured on this very object. The name sprite and the label get no such fallback, so the
    // setters have to test them.
    if (!o.find("iconSprite")) iconSprite = ownWidget(*this, iconSprite);
    return o;
}
// The overloads differ only in how many numbers they take: one is a class, two are a class and a
// rarity, three begin with a servant id. A default argument on one of them would make calls
// ambiguous.
void ServantClassIconComponent::Set(int32_t classId, int32_t rarity) {
    SetImage(classId, Rarity::getFrameTypeImage(rarity, classId));
}
void ServantClassIconComponent::Set(int32_t svtId, int32_t limitCount, int32_t exceedCount) {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    // An unknown servant blanks the icon, so that the previous servant's class does not stay on
    // show.
    if (!servant) return Clear();
    SetImage(servant->classId, table<ServantExceedMaster>().GetFrameType(svtId, limitCount, exceedCount));
}
void ServantClassIconComponent::SetWithClassOverWrite(int32_t svtId, int32_t limitCount, int32_t classId) {
    // The class is the caller's while the frame is still the servant's own, reckoned with an
    // exceed count of 0.
    SetImage(classId, table<ServantExceedMaster>().GetFrameType(svtId, limitCount, 0));
}
void ServantClassIconComponent::SetImage(int32_t classId, int32_t frameType) {
    // The picture goes by the row's iconImageId and not by the class id, so nothing can be drawn
    // without the row.
    auto row = table<ServantClassMaster>().getEntityFromId(classId);
    if (!row) return Clear();
    if (iconSprite) AtlasManager::SetClassIcon(iconSprite, row->iconImageId, frameType);
    if (nameSprite) AtlasManager::SetClassTextIcon(nameSprite, row->iconImageId, frameType);
    if (nameLabel) nameLabel->text(row->name);
}
void ServantClassIconComponent::SetColor(Colour col) {
    for (auto widget : std::initializer_list<Widget*>{iconSprite, nameSprite, nameLabel}) {
        if (widget) widget->colour(col);
    }
}
// Empties the widgets but leaves their objects active, so the next Set has nothing to switch on.
void ServantClassIconComponent::Clear() {
    if (iconSprite) iconSprite->spriteName({});
    if (nameSprite) nameSprite->spriteName({});
    if (nameLabel) nameLabel->text({});
}

GameObject& ServantClassCompatibilityIconComponent::build() {
    takeLook(gameObject(), "CommonUI/ClassCompatibilityIcon");
    return gameObject();
}
void ServantClassCompatibilityIconComponent::Clear() {
    for (auto arrow : {upIconSprite.get(), downIconSprite.get()}) {
        if (!arrow) continue;
        // The object goes off as well; show switches it on again, so an arrow that SetIcon does
        // not reach stays hidden.
        arrow->spriteName({});
        arrow->gameObject().isActive(false);
    }
}
void ServantClassCompatibilityIconComponent::show(Sprite& arrow, const char* picture, float x, bool isSmall) {
    auto& o = arrow.gameObject();
    o.isActive(true);
    arrow.spriteName(picture);
    // Has to follow the name, because the size is taken from the picture that is set.
    arrow.makePixelPerfect();
    if (auto tween = o.get<PositionTween>()) // it goes on moving, about the new place
        tween->from.x = tween->to.x = x;
    else
        o.localPosition({x, o.localPosition().y, o.localPosition().z});
    if (isSmall) o.localScale(Vec3(0.8f));
}
void ServantClassCompatibilityIconComponent::SetIcon(int32_t classId, const List<int32_t>& targetClassIds,
                                                     DispMode dispMode) {
    // Indexed by DispMode in the enum's order. NONE has no entry, so the return below must stay
    // ahead of the first indexing, and a new mode needs a value in each row. In EDIT two arrows
    // stand at -25 and -10, a single one at -18.
    static constexpr float up[] = {-25, -18, -18, -20}, down[] = {-10, -7, -7, -9}, center[] = {-18, -9, -9, -14};
    // Comes before the early return, so that a call with nothing to show still removes the old
    // arrows.
    Clear();
    if (dispMode == DispMode::NONE || !upIconSprite || !downIconSprite || targetClassIds.isEmpty()) return;
    // A large advantage over one of them is what shows, else the last small one.
    int32_t ours = ADVANTAGE_NONE, theirs = ADVANTAGE_NONE;
    auto& relations = table<ClassRelationMaster>();
    for (int32_t other : targetClassIds) {
        // The table is asked in both directions: our class against the other for the up arrow, the
        // other against ours for the down arrow. A pair that lacks either row counts for neither.
        auto attack = relations.getEntityFromId(classId, other), defence = relations.getEntityFromId(other, classId);
        if (!attack || !defence) continue;
        // Zero never replaces anything, and a large advantage is never replaced. Icon ids 2, 0, 1,
        // 2 from four targets leave 2, 2, 1 and 1 in turn.
        if (attack->advIconId && ours != ADVANTAGE_LARGE) ours = attack->advIconId;
        if (defence->advIconId && theirs != ADVANTAGE_LARGE) theirs = defence->advIconId;
    }
    auto mode = size_t(dispMode);
    bool isSmall = dispMode == DispMode::SUPPORT || dispMode == DispMode::SUPPORT_GROUP, areBoth = ours && theirs;
    // An id that is neither 0 nor ADVANTAGE_LARGE gets the second picture of its pair, here and
    // for the down arrow.
    if (ours)
        show(*upIconSprite, ours == ADVANTAGE_LARGE ? "img_arrow_1" : "img_arrow_2", areBoth ? up[mode] : center[mode],
             isSmall);
    if (theirs)
        show(*downIconSprite, theirs == ADVANTAGE_LARGE ? "img_arrow_3" : "img_arrow_4",
             areBoth ? down[mode] : center[mode], isSmall);
}

// ---- ascension
GameObject& LimitCountIconComponent::build() {
    auto& o = gameObject();
    if (!o.find("limitCountSpriteList1")) takeLook(o, "CommonUI/LimitCountIcon");
    // Tested after the look was taken, so that a child which came with it is seen. Without one
    // this object is its own base, and Set and Clear then switch the whole part on and off.
    if (!o.child("limitCountBase")) limitCountBase = &o;
    return o;
}
void LimitCountIconComponent::Set(int32_t limitCount, int32_t limitMax) {
    if (limitCountBase) limitCountBase->isActive(limitMax > 0);
    if (limitMax < 1) return;
    // limitMax decides only whether the part shows; the number of icons is that of the list. With
    // four sprites a limitCount of 2 lights indices 0 and 1, and one above 4 simply lights them
    // all.
    for (size_t i = 0; i < limitCountSpriteList.size(); ++i)
        limitCountSpriteList[i].spriteName(int32_t(i) < limitCount ? "icon_limit_on" : "icon_limit_off");
}
void LimitCountIconComponent::Set(const LimitCountIconComponent& other) {
    // The counts are not stored, so the visible result is copied instead: whether the base is
    // active, then picture by picture up to the shorter list.
    if (limitCountBase && other.limitCountBase) limitCountBase->isActive(other.limitCountBase->isActive());
    for (size_t i = 0; i < limitCountSpriteList.size() && i < other.limitCountSpriteList.size(); ++i)
        limitCountSpriteList[i].spriteName(other.limitCountSpriteList[i].spriteName());
}
void LimitCountIconComponent::Clear() {
    if (limitCountBase) limitCountBase->isActive(false);
}

// ---- treasure devices
GameObject& ServantNpCommandCardComponent::build() {
    if (!gameObject().find("cardSprite")) cardSprite = ownWidget(*this, cardSprite);
    return gameObject();
}
void ServantNpCommandCardComponent::Set(const Ref<TreasureDvcInfo>& tdInfo) {
    // A null info is allowed and becomes card id 0; SetHide relies on that.
    if (cardSprite) BattleCommand::setSprite(*cardSprite, tdInfo ? tdInfo->cardId : 0);
}
void ServantNpCommandCardComponent::Clear() {
    if (cardSprite) cardSprite->isEnabled(false);
}

void SkillListTreasureDeviceComponent::Set(const std::string& skillLevelListText, int32_t tdLv,
                                           int32_t tdStrengthStatus) {
    // Without skill levels the treasure device is cleared too, whatever its level. Both widgets
    // are used untested from here on, so the layout has to bring them.
    if (skillLevelListText.empty()) return Clear();
    skillLevelListLabel->text(skillLevelListText);
    treasureDeviceIconLabel->Set(IconKind::NP_ICON_LEVEL, tdLv, tdStrengthStatus);
    auto moveTo = [](GameObject& o, float x) { o.localPosition({x, o.localPosition().y, o.localPosition().z}); };
    moveTo(skillLevelListLabel->gameObject(), 0);
    auto parent = treasureDeviceIconLabel->gameObject().parent();
    // The icon label moves by way of its parent. If that were this object itself, the move would
    // shift the whole part, so it is left out.
    if (parent && parent != &gameObject())
        moveTo(*parent, float(int32_t(float(treasureDeviceSpace) + skillLevelListLabel->printedSize().x)));
}
void SkillListTreasureDeviceComponent::Clear() {
    skillLevelListLabel->text({});
    treasureDeviceIconLabel->Clear();
}

// ---- command codes
void CommandCodeSkillInfo::Set(int32_t commandCodeId, int32_t skillId, const std::string&,
                               const std::string& skillDetail, bool isFirst) {
    auto row = table<CommandCodeMaster>().getEntityFromId(commandCodeId);
    // Leaves before anything is blanked, so an unknown code keeps the earlier contents.
    if (!row) return;
    // Only the first skill fills these again. A part that is reused for a later skill would
    // otherwise go on showing the code's picture and name.
    if (commandCodeIconBg) commandCodeIconBg->spriteName({});
    if (CommandCodeIcon) CommandCodeIcon->ClearImage();
    if (NameBg) NameBg->isActive(false);
    if (CommandCodeName) CommandCodeName->text({});
    if (isFirst) {
        if (commandCodeIconBg) AtlasManager::SetCommandCodeBaseIcon(commandCodeIconBg, row->rarity);
        ServantAssetLoadManager::loadCommandCodeTexture(CommandCodeIcon, commandCodeId);
        if (NameBg) NameBg->isActive(true);
        if (RaritySpr) {
            RaritySpr->spriteName("rarity" + std::to_string(row->rarity) + "_0");
            RaritySpr->makePixelPerfect();
        }
        if (CommandCodeName) {
            CommandCodeName->text(row->name);
            // Measured after the text is set. A name 400 wide is squeezed to 320 / 400 = 0.8 in x
            // alone, and one of 200 gets 1, which also undoes an earlier squeeze.
            float width = CommandCodeName->printedSize().x, room = 320;
            CommandCodeName->gameObject().localScale({width > room ? room / width : 1, 1, 1});
        }
    } else if (DetailObj) {
        // A later skill has no code above it, so its detail takes DetailObjHeight as its y; x is
        // kept.
        DetailObj->localPosition({DetailObj->localPosition().x, DetailObjHeight, 0});
    }
    SkillIconComp->Clear();
    SkillIconComp->Set(skillId);
    SkillDetail->text(skillDetail); // which shrinks to its box by itself
}

// ---- the player's grade
GameObject& UserGradeComponent::build() {
    if (!gameObject().find("usrGradeImg")) usrGradeImg = ownWidget(*this, usrGradeImg);
    return gameObject();
}
void UserGradeComponent::Set(Grade::Kind gradeKind) {
    auto name = Grade::GetIconImage(gradeKind);
    // The name may be null, and a std::string must not be made from a null pointer.
    SetImage(name ? name : "");
}
void UserGradeComponent::SetImage(const std::string& spName) {
    if (usrGradeImg) AtlasManager::SetGradeIcon(usrGradeImg, spName);
}
void UserGradeComponent::SetImageLocal(const std::string& spName) {
    if (usrGradeImg) usrGradeImg->spriteName(spName);
}
void UserGradeComponent::SetGradeAlpha(float alpha) {
    if (usrGradeImg) usrGradeImg->alpha(alpha);
}
// Without a sprite the size is zero, so callers need no test of their own.
Vec2 UserGradeComponent::GetGradeLocalSize() const { return usrGradeImg ? usrGradeImg->size() : Vec2(); }
}
