/*
 * Paints one portrait icon by writing sprite names into its parts. The overloads for cards,
 * supports and collection entries work out a status and an image stage, then hand over to the Set
 * by id, which paints every part. Command codes and event bonuses paint the same parts by their
 * own routes. The painting ends by emptying the worn part, so equipment is added only after it,
 * and it copies the rarity picture already set. The two values and the status stay in the object,
 * because the label is repainted from them later, whenever the shared count changes.
 */
#include "game/ui/parts/servant_face_icon.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/mesh_sprites.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(ServantFaceIconComponent, backSprite, faceSprite, frameSprite, typeSprite, classSprite, limitCountSprite,
       limitCountIcon, raritySprite, rarity2Sprite, iconLabel, shiningIcon, noneEquipSprite, hideEquipSprite,
       equipLimitCountSprite, equipSprite)
CALLABLE(ServantFaceIconComponent, Clear, Blank, NoMount, NoMount_Support, HideEquip)
FIELDS(BattleServantFaceIconComponent, dropNumLabel, darkModeColor)

static void showName(const Ptr<Sprite>& sprite, const std::string& name) {
    if (sprite) sprite->spriteName(name);
}
// Takes a missing part, as a layout may leave one out, and touches the object only when its state
// really changes.
static void showObject(Component* part, bool on) {
    if (part && part->gameObject().isActive() != on) part->gameObject().isActive(on);
}

GameObject& ServantFaceIconComponent::build() {
    takeLook(gameObject(), "CommonUI/ServantFaceIcon");
    return gameObject();
}
// Pins the type band to a height of -64 and keeps its x, whatever height the layout gave it. An
// icon without a band needs nothing here.
void ServantFaceIconComponent::wake() {
    if (!typeSprite) return;
    auto& band = typeSprite->gameObject();
    band.localPosition({band.localPosition().x, -64, 0});
}

// ---- the parts
void ServantFaceIconComponent::showMark(const char* picture) {
    // A null picture means no mark, so a reused icon loses the one it had.
    if (!shiningIcon) return;
    if (picture)
        shiningIcon->Set(picture);
    else
        shiningIcon->Clear();
}
// The sprite takes the size of its new picture. An empty name has no picture to measure, so the
// size is then left alone.
void ServantFaceIconComponent::showRarity(const std::string& picture) {
    showName(raritySprite, picture);
    if (raritySprite && !picture.empty()) raritySprite->makePixelPerfect();
}
// The full mark needs a maximum above 0: 4 of 4 shows it and 3 of 4 doesn't. The call with 0 and 0
// hides it too, although 0 >= 0 holds.
void ServantFaceIconComponent::showLimit(int32_t limitCount, int32_t limitMax) {
    showObject(limitCountSprite, limitMax > 0 && limitCount >= limitMax);
    if (limitCountIcon) limitCountIcon->Set(limitCount, limitMax);
}
// A value that is clear is stored as null, so the later code need only test the pointer.
void ServantFaceIconComponent::setInfos(const Info& first, const Info& second) {
    info1 = first && !first->IsClear() ? first : nullptr;
    info2 = second && !second->IsClear() ? second : nullptr;
    // UpdateAlpha leaves an icon with fewer than two values alone, so a half-faded label would
    // stay that way if it weren't reset here.
    if (iconLabel) iconLabel->SetAlpha(1); // it may have been fading
    SetIconLabel(0);
}
// Call this after Set, which goes back to the first value at full alpha. Reading the shared count
// and alpha at once puts the icon in step with the others without waiting for the next change.
void ServantFaceIconComponent::takeTurns() {
    SwitchParameterDisplayManager::AddComponent(this);
    ParameterChange(SwitchParameterDisplayManager::Count());
    UpdateAlpha(SwitchParameterDisplayManager::Alpha());
}
void ServantFaceIconComponent::SetIconLabel(int32_t count) {
    if (!iconLabel) return;
    // Even counts show the first value, odd ones the second if there is one. A count of 3 gives
    // info2 when both are set, and info1 when it stands alone.
    auto& shown = info2 && count % 2 == 1 ? info2 : info1;
    if (!shown || collectionStatus == Status::DATA_LOST)
        iconLabel->Clear();
    else if (collectionStatus == Status::HIDE)
        iconLabel->Set(shown, true);
    else
        iconLabel->Set(shown);
}

// ---- the whole
void ServantFaceIconComponent::Set(int32_t svtId, int32_t limitCount, int32_t imageLimitCount, int32_t exceedCount,
                                   const Info& info1, const Info& info2, Status status, bool isNew,
                                   bool isTemporarySubscription) {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    if (!servant) return NoMount(); // newer than this master data
    // Only a negative stage is replaced. 0 is a stage of its own and goes through as it is.
    if (imageLimitCount < 0) imageLimitCount = ImageLimitCount::GetImageLimitCount(svtId, limitCount);
    int32_t rarity = 0;
    // Nothing below writes rarity, so the picture of it further down uses what this call leaves
    // there.
    int32_t frameType = table<ServantExceedMaster>().GetFrameType(rarity, svtId, limitCount, exceedCount);
    int32_t classId = servant->classId;
    collectionStatus = status;

    // A servant not yet owned and one whose data is lost get a background of their own in the
    // switch below. The others, hidden and secret ones included, keep the frame of their class.
    bool isLost = status == Status::DATA_LOST, isFramed = status != Status::NOT_GET && !isLost;
    if (isFramed) {
        AtlasManager::SetFaceBaseIcon(backSprite, frameType, classId);
        AtlasManager::SetServantType(typeSprite, servant->svtType(), frameType, classId);
    } else {
        showName(typeSprite, {});
    }
    showName(frameSprite, isFramed ? "listframes_shadow" : "");
    switch (status) {
    case Status::NOT_GET:
        showName(backSprite, "img_frames_nodata");
        showName(faceSprite, {});
        break;
    case Status::HIDE: AtlasManager::SetHideFace(faceSprite); break;
    // The face comes from a fixed servant and stage here, so the requested id doesn't show through
    // the picture.
    case Status::SECRET: AtlasManager::SetFaceImage(faceSprite, SECRET_SERVANT_ID, SECRET_LIMIT_COUNT); break;
    case Status::DATA_LOST:
        AtlasManager::SetDataLostFaceBaseIcon(backSprite);
        AtlasManager::SetDataLostFace(faceSprite);
        break;
    default: AtlasManager::SetFaceImage(faceSprite, svtId, imageLimitCount);
    }

    // A guest of status NPC shows class and rarity like a known servant, but the ascension below
    // asks isKnown alone. At stage 4 of 4 it therefore calls showLimit(4, 0), which shows nothing.
    bool isOpen = isKnown(status) || status == Status::NPC;
    if (isOpen && !servant->IsServantEquip())
        ChangeClassIcon(frameType, classId);
    else
        showName(classSprite, {});
    showLimit(limitCount, isKnown(status) ? servant->limitMax : 0);
    showRarity(isOpen ? Rarity::getIcon(rarity, exceedCount) : std::string());
    bool canBeMarked = status != Status::SECRET && !isLost;
    // The order decides when several apply: a servant that is both temporary and new gets the mark
    // for joining, not the one for new. Secret and lost entries get neither.
    showMark(!canBeMarked              ? nullptr
             : isTemporarySubscription ? "icon_eventjoin_01"
             : isNew                   ? "icon_common_new01"
                                       : nullptr);
    // Wipes what the icon wore before. Callers that want equipment shown must add it after Set, or
    // it is lost here.
    ClearEquip();
    setInfos(info1, info2);
}

// ---- cards
bool ServantFaceIconComponent::showServant(const Ref<UserServantEntity>& servant,
                                           const Ref<QuestRestrictionInfo>& restriction, const Info& info1,
                                           const Info& info2) {
    // The false result tells the caller that the icon is already cleared and that there is no
    // servant to read equipment for.
    if (!servant) {
        Clear();
        return false;
    }
    // Ownership decides which image setting is read, and also whether a quest may override it and
    // whether the marks for new and joined can appear.
    bool isOwn = servant->userId == userId();
    int32_t image = isOwn ? servant->getIconLimitCount(false) : servant->getFriendIconLimitCount(false);
    if (isOwn && restriction) {
        int32_t forced = restriction->ConvertOverwriteImageLimitCount(*servant);
        // A negative answer means no override. Stage 0 is a valid one, hence the test for >= 0.
        if (forced >= 0) image = forced;
    }
    Set(servant->svtId, servant->limitCount, image, servant->exceedCount, info1, info2, Status::GET,
        isOwn && servant->IsNew(), isOwn && servant->IsEventJoin());
    return true;
}
void ServantFaceIconComponent::Set(const Ref<UserServantEntity>& servant, const List<int64_t>& equipIdList,
                                   const Ref<QuestRestrictionInfo>& questRestrictionInfo, const Info& info1,
                                   const Info& info2) {
    if (!showServant(servant, questRestrictionInfo, info1, info2)) return;
    // An empty list shows no place for equipment at all. A list that starts with 0 goes on to
    // SetEquip, which shows a servant's place as free. Only the first id is used.
    if (equipIdList.isEmpty())
        ClearEquip();
    else
        SetEquip(servant->svtId, equipIdList[0]);
}
void ServantFaceIconComponent::Set(const Ref<UserServantEntity>& servant, const List<int64_t>& equipIdList,
                                   const Info& info1, const Info& info2) {
    Set(servant, equipIdList, Ref<QuestRestrictionInfo>(), info1, info2);
}
void ServantFaceIconComponent::Set(const Ref<UserServantEntity>& servant, const Info& info1, const Info& info2) {
    showServant(servant, nullptr, info1, info2);
}
void ServantFaceIconComponent::Set(int64_t userSvtId, const Info& info1, const Info& info2) {
    // An id of 0 or below skips the lookup and ends as a missing servant, which clears the icon.
    Set(userSvtId > 0 ? table<UserServantMaster>().getEntityFromId(userSvtId) : nullptr, info1, info2);
}
void ServantFaceIconComponent::NotHaveServantSet(const Ref<ServantLeaderInfo>& servant, const Info& info1,
                                                 const Info& info2) {
    if (!servant) return Clear();
    Set(servant->svtId, servant->limitCount, servant->getIconLimitCount(), servant->exceedCount, info1, info2,
        Status::GET, false, false);
    ClearEquip();
}
void ServantFaceIconComponent::Set(const Ref<ServantLeaderInfo>& support, const Info& info1, const Info& info2,
                                   bool isNewIconDisp) {
    if (!support) return NoMount();
    // Hidden is tested first, so a support that is both hidden and an NPC gets the hidden face.
    auto status = support->IsHideSupport() ? Status::HIDE : support->IsNpc() ? Status::NPC : Status::GET;
    // Without a servant the icon becomes a free place, but the code below still runs, so equipment
    // can appear on it alone.
    if (support->svtId == 0)
        NoMount();
    else
        Set(support->svtId, support->limitCount, support->getIconLimitCount(), support->exceedCount, info1, info2,
            status, isNewIconDisp && OtherUserNewManager::IsNew(support->userId), false);
    // Only an NPC can have its equipment covered. This has to follow Set, which switches the cover
    // off again.
    if (support->IsNpc() && support->IsHideEquip())
        HideEquip();
    else
        SetEquip(support->svtId, support->equipTarget1);
}
void ServantFaceIconComponent::Set(const Ref<EquipTargetInfo>& equip, const Info& info1, const Info& info2) {
    if (!equip) return Clear();
    // Image stage 0 is given outright, so the negative case that derives one from the ascension
    // isn't used.
    Set(equip->svtId, equip->limitCount, 0, 0, info1, info2, Status::GET, false, false);
    ClearEquip(equip->svtId);
}

// ---- the collection
void ServantFaceIconComponent::Set(const Ref<UserServantCollectionEntity>& entry, const Info& info1,
                                   const Info& info2) {
    if (!entry) return Clear();
    auto servant = table<ServantMaster>().getEntityFromId(entry->svtId);
    auto status = Status(entry->status);
    // Only an entry that was found is changed. The new status still counts as known, so class,
    // rarity and ascension are shown as for an owned servant.
    if (entry->IsFinded() && servant && servant->IsEnemyCollectionDetail()) status = Status::ENEMY_COLLECTION_DETAIL;
    int32_t image = ImageLimitCount::GetCardImageLimitCount(entry->svtId, entry->maxLimitCount, true, false);
    Set(entry->svtId, entry->maxLimitCount, image, 0, info1, info2, status, entry->IsNew(), false);
}
void ServantFaceIconComponent::SetDataLost(const Ref<UserServantCollectionEntity>& entry, const Info& info1,
                                           const Info& info2) {
    // Only found entries can appear as lost; the rest are painted by their own status. A lost one
    // shows no class, rarity, ascension, mark or value.
    if (!entry || !entry->IsFinded()) return Set(entry, info1, info2);
    int32_t image = ImageLimitCount::GetCardImageLimitCount(entry->svtId, entry->maxLimitCount, true, false);
    Set(entry->svtId, entry->maxLimitCount, image, 0, info1, info2, Status::DATA_LOST, entry->IsNew(), false);
}
void ServantFaceIconComponent::Set(const Ref<UserServantCollectionEntity>& entry,
                                   const Ref<ServantCostumeEntity>& costume, const Info& info1, const Info& info2,
                                   bool isSecret) {
    if (!entry || !costume) return NoMount();
    auto status = Status(entry->status);
    // The costume's own state outranks that of the servant: with this flag set, a costume not yet
    // obtained looks unowned even if the servant is owned. Secret is applied last and so beats
    // both.
    if (costume->checkFlag(CostumeListType::Flag::NOT_RELEASE_COSTUME_HIDE) && !entry->IsCostumeGet(costume->id))
        status = Status::NOT_GET;
    if (isSecret) status = Status::SECRET;
    // The costume's id takes the place of the image stage, while the ascension remains the
    // servant's.
    Set(entry->svtId, entry->maxLimitCount, costume->id, 0, info1, info2, status, false, false);
}

// ---- command codes
void ServantFaceIconComponent::Set(const Ref<UserCommandCodeEntity>& code, const Info& info1, const Info& info2) {
    // The test for null comes first, so a missing code is never read and the next overload clears
    // the icon. A code of another player is never marked new.
    Set(code, code && code->userId == userId() && code->IsNew(), info1, info2);
}
void ServantFaceIconComponent::Set(const Ref<UserCommandCodeEntity>& code, bool isNew, const Info& info1,
                                   const Info& info2) {
    code ? SetCommandCode(code->commandCodeId, info1, info2, Status::GET, isNew) : Clear();
}
void ServantFaceIconComponent::Set(const Ref<UserCommandCodeCollectionEntity>& entry, const Info& info1,
                                   const Info& info2) {
    entry ? SetCommandCode(entry->commandCodeId, info1, info2, Status(entry->status), entry->IsNew()) : Clear();
}
void ServantFaceIconComponent::SetCommandCode(int32_t commandCodeId, const Info& info1, const Info& info2,
                                              Status status, bool isNew) {
    auto row = table<CommandCodeMaster>().getEntityFromId(commandCodeId);
    if (!row) return NoMount();
    collectionStatus = status;
    if (status == Status::NOT_GET) {
        showName(backSprite, "img_frames_nodata");
        showName(faceSprite, {});
    } else if (status == Status::FIND || status == Status::GET) {
        AtlasManager::SetCommandCodeBaseIcon(backSprite, row->rarity);
        AtlasManager::SetCommandCodeImage(faceSprite, commandCodeId);
    }
    if (isOneOf(status, {Status::NOT_GET, Status::FIND, Status::GET})) {
        showName(frameSprite, {});
        showName(typeSprite, {});
    }
    // Codes have no class or ascension here. An icon that showed a servant before would otherwise
    // keep both.
    showName(classSprite, {});
    showLimit(0, 0);
    showRarity(status == Status::NOT_GET ? std::string() : Rarity::getIcon(row->rarity));
    showMark(isNew && status != Status::SECRET ? "icon_common_new01" : nullptr);
    ClearEquip();
    setInfos(info1, info2);
}

// The band is that of equipment and the class is 0, whatever iconId is. No values are passed in:
// the last line repaints the first one the icon already holds.
void ServantFaceIconComponent::SetEventBonus(int32_t iconId, int32_t rarity) {
    int32_t frameType = table<ServantExceedMaster>().GetFrameType(rarity, 0);
    AtlasManager::SetFaceBaseIcon(backSprite, frameType, 0);
    AtlasManager::SetFaceImage(faceSprite, iconId, 0);
    showName(frameSprite, "listframes_shadow");
    AtlasManager::SetServantType(typeSprite, SvtType::Type::SERVANT_EQUIP, frameType, 0);
    showName(classSprite, {});
    showLimit(0, 0);
    showRarity(Rarity::getIcon(rarity));
    ClearEquip();
    SetIconLabel(0);
}

// ---- nothing
void ServantFaceIconComponent::Clear() {
    // An icon that takes turns is still told of new counts after this. Without its values it has
    // nothing to bring back.
    info1 = info2 = nullptr;
    for (auto& sprite : {backSprite, faceSprite, frameSprite, typeSprite, classSprite, raritySprite})
        showName(sprite, {});
    showLimit(0, 0);
    if (iconLabel) iconLabel->Clear();
    showMark(nullptr);
    ClearEquip();
}
void ServantFaceIconComponent::Blank() {
    Clear();
    showName(frameSprite, "img_commonbg_02");
}
// The background is written after Clear, which empties that same sprite. Blank and NoMount_Support
// keep to this order too.
void ServantFaceIconComponent::NoMount() {
    Clear();
    showName(backSprite, "img_frames_nodata");
}
void ServantFaceIconComponent::NoMount_Support() {
    Clear();
    showName(backSprite, "img_frames_nodata3");
}
// Clear only empties the name of the face. This also takes the atlas away from the sprite, so the
// icon no longer refers to it.
void ServantFaceIconComponent::ClearFaceAtlas() {
    if (!faceSprite) return;
    faceSprite->atlas(nullptr);
    faceSprite->spriteName({});
}

// ---- what is worn
void ServantFaceIconComponent::showEquip(const Sprite* place, bool hasRarity) {
    // At most one of the two pictures is on: the one given as place, or neither for null. The
    // caller must have checked equipSprite, which is used below without a test.
    for (auto& each : {noneEquipSprite, hideEquipSprite}) showObject(each, each && each.get() == place);
    equipSprite->spriteName({});
    showObject(equipLimitCountSprite, false);
    if (!rarity2Sprite) return;
    // The rarity is shown once, either in its usual spot or beside the worn item. If raritySprite
    // holds a name and hasRarity is true, the second sprite takes that name and the first is
    // hidden. With an empty name the first stays on. So showRarity must have run before.
    rarity2Sprite->spriteName(hasRarity && raritySprite ? raritySprite->spriteName() : std::string());
    if (!rarity2Sprite->spriteName().empty()) rarity2Sprite->makePixelPerfect();
    showObject(raritySprite, rarity2Sprite->spriteName().empty());
}
void ServantFaceIconComponent::ClearEquip() {
    if (equipSprite) showEquip(nullptr, false);
}
void ServantFaceIconComponent::HideEquip() {
    if (equipSprite) showEquip(hideEquipSprite, false);
}
// Only a real servant gets the picture of a free place; an unknown id or a piece of equipment gets
// none. The type band makes way for that place, and as Set writes the band, this must come later.
void ServantFaceIconComponent::ClearEquip(int32_t baseSvtId) {
    if (!equipSprite) return;
    auto base = table<ServantMaster>().getEntityFromId(baseSvtId);
    bool canWear = base && base->IsServant();
    showEquip(canWear ? noneEquipSprite.get() : nullptr, canWear);
    if (canWear) showName(typeSprite, {});
}
void ServantFaceIconComponent::SetEquip(int32_t baseSvtId, int64_t userSvtId) {
    // An id of 0 or below and a card that isn't found both end as nothing worn.
    auto equip = userSvtId > 0 ? table<UserServantMaster>().getEntityFromId(userSvtId) : nullptr;
    equip ? SetEquip(baseSvtId, equip->svtId, equip->limitCount) : ClearEquip(baseSvtId);
}
void ServantFaceIconComponent::SetEquip(int32_t baseSvtId, const Ref<EquipTargetInfo>& equipTarget) {
    equipTarget ? SetEquip(baseSvtId, equipTarget->svtId, equipTarget->limitCount) : ClearEquip(baseSvtId);
}
void ServantFaceIconComponent::SetEquip(int32_t baseSvtId, int32_t svtId, int32_t limitCount) {
    // The base servant matters only in this case, to decide whether a free place is shown. With an
    // item to show it isn't looked at, so callers without a servant can pass 0.
    if (svtId < 1) return ClearEquip(baseSvtId);
    if (!equipSprite) return;
    // This empties equipSprite and hides its ascension mark, so it has to come before the two are
    // filled.
    showEquip(nullptr, true);
    AtlasManager::SetEquipFace(equipSprite, svtId);
    auto equip = table<ServantMaster>().getEntityFromId(svtId);
    showObject(equipLimitCountSprite, equip && equip->limitMax > 0 && limitCount >= equip->limitMax);
    showName(typeSprite, {});
}
void ServantFaceIconComponent::SetEquipDangling(const Ref<EquipTargetInfo>& info) {
    // Empties the icon first, rarity included, so that no rarity of an earlier servant is copied
    // beside the item.
    NoMount();
    if (info && info->svtId != 0) SetEquip(0, info);
}
void ServantFaceIconComponent::SetEquip(const Ref<UserServantEntity>& equip) {
    // Changes only the worn part when there is a card, but clears the whole icon when there is
    // none.
    equip ? SetEquip(0, equip->svtId, equip->limitCount) : Clear();
}
bool ServantFaceIconComponent::IsUseEquip() const {
    // Also true for a place that is shown as free, not just for an item that is worn.
    return equipSprite &&
           (!equipSprite->spriteName().empty() || (noneEquipSprite && noneEquipSprite->gameObject().isActive()));
}

// ---- small changes
const std::string& ServantFaceIconComponent::GetFaceSpriteName() const { return faceSprite->spriteName(); }
void ServantFaceIconComponent::FaceSpriteDisp(bool flag) {
    showObject(faceSprite, flag);
    showObject(iconLabel, flag);
}
void ServantFaceIconComponent::SetDispRaritySprite(bool flag) {
    // Switches the sprite itself, not its object. showEquip turns the object on and off, so the
    // two settings don't overwrite each other.
    if (raritySprite) raritySprite->isEnabled(flag);
}
void ServantFaceIconComponent::SetDispLimitCountIcon(bool flag) { showObject(limitCountIcon, flag); }
void ServantFaceIconComponent::AdjustIconLabelPos(float offsetX, float offsetY) {
    auto& label = iconLabel->gameObject();
    // Only the first move stores the starting point, while the offsets add up: 5 and 5 again put
    // the label 10 away, and the reset still goes back to the start.
    if (!iconLabelInitPos) iconLabelInitPos = label.localPosition();
    label.localPosition(label.localPosition() + Vec3(offsetX, offsetY, 0));
}
void ServantFaceIconComponent::ResetIconLabelPos() {
    // Taking the stored position out makes a second reset do nothing, and lets the next move store
    // a fresh start.
    if (auto at = std::exchange(iconLabelInitPos, {})) iconLabel->gameObject().localPosition(*at);
}
void ServantFaceIconComponent::ChangeClassIcon(int32_t frameType, int32_t classId) {
    if (classSprite) AtlasManager::SetClass(classSprite, classId, frameType);
}
bool ServantFaceIconComponent::ParameterChange(int32_t count) {
    SetIconLabel(count);
    return true;
}
bool ServantFaceIconComponent::UpdateAlpha(float alpha) {
    // Fading is for icons that switch between two values. A single value stays at the full alpha
    // that setInfos gave it.
    if (iconLabel && info1 && info2) iconLabel->SetAlpha(alpha);
    return true;
}

// ---- drops
void BattleServantFaceIconComponent::showCount(int32_t dropNum) {
    // The count appears from 2 upwards: 2 gives "×2", while 1 and 0 give an empty text.
    if (dropNumLabel) dropNumLabel->text(dropNum < 2 ? "" : "×" + std::to_string(dropNum));
}
void BattleServantFaceIconComponent::SetSvtDrop(int32_t svtId, int32_t limitCnt, int32_t dropNum) {
    // The -1 asks for the usual image of the ascension stage.
    Set(svtId, limitCnt, -1, 0, nullptr, nullptr, Status::GET, false, false);
    showCount(dropNum);
}
// Only the width of the first argument tells this apart from the overload above, and the last two
// numbers change places: here the drop count comes before the stage.
void BattleServantFaceIconComponent::SetSvtDrop(int64_t userSvtId, int32_t dropNum, int32_t limit) {
    auto servant = table<UserServantMaster>().getEntityFromId(userSvtId);
    servant ? SetSvtDrop(servant->svtId, limit, dropNum) : Clear();
}
void BattleServantFaceIconComponent::SetCommandCodeDrop(int64_t userCommandCodeId, int32_t dropNum) {
    // The lookup's result is passed on unchecked, as Set clears the icon for a missing code.
    Set(table<UserCommandCodeMaster>().getEntityFromId(userCommandCodeId));
    showCount(dropNum);
}
void BattleServantFaceIconComponent::SetActiveDarkMode(bool isActive) {
    // White is the neutral tint, so switching the mode off restores the pictures. What is worn,
    // the values and the marks aren't tinted.
    auto colour = isActive ? darkModeColor : Colour(1);
    for (auto& sprite : {backSprite, faceSprite, frameSprite, typeSprite, classSprite, raritySprite}) {
        if (sprite) sprite->colour(colour);
    }
    if (dropNumLabel) dropNumLabel->colour(colour);
}
}
