// Which picture a setter shows: the name's rule, the atlases that are asked for it, and what stands in for it.
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/command_card_rank_param.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/system/banner_add.h"

namespace game {
namespace {
// Guards the setters' first access to a sprite, so a null one ends in throwMissing before anything
// is changed.
Sprite& needed(Sprite* sprite) {
    if (!sprite) throwMissing("sprite");
    return *sprite;
}
bool set(Sprite* sprite, Atlas* atlas, const std::string& name) {
    needed(sprite).atlas(atlas);
    sprite->spriteName(name);
    return true;
}
// Takes only the name away; the sprite keeps its atlas. The result is the caller's: true where
// showing nothing was wanted, false where a picture was missing.
bool clear(Sprite* sprite, bool result) {
    needed(sprite).spriteName("");
    return result;
}
// Touches the sprite only when the picture is there, so setters can try one atlas after another
// with ||. A null sprite is therefore noticed only once a picture has been found.
bool setIfFound(Sprite* sprite, Atlas* atlas, const std::string& name) {
    return atlas && !name.empty() && atlas->has(name) && set(sprite, atlas, name);
}
// A shelf without the sprite gives a null atlas, which setIfFound answers with false. That covers
// shelves that aren't loaded too, as their index is empty.
bool setFrom(const AtlasShelf& shelf, Sprite* sprite, const std::string& name) {
    return setIfFound(sprite, shelf.holding(name), name);
}
bool setBuiltIn(const AtlasShelf& shelf, Sprite* sprite, const std::string& name, const char* standIn) {
    auto atlas = shelf.builtIn();
    if (setIfFound(sprite, atlas, name)) return true;
    set(sprite, atlas, standIn);
    return false;
}
// Where downloaded atlases lack a picture, its stand-in is shown; before they are loaded, the built-in one is asked.
bool setIcon(const AtlasShelf& shelf, Sprite* sprite, const std::string& name, const char* standIn) {
    if (name.empty()) return clear(sprite, true);
    if (!shelf.isLoaded()) return setBuiltIn(shelf, sprite, name, standIn);
    if (setFrom(shelf, sprite, name)) return true;
    set(sprite, shelf.builtIn(), standIn);
    return false;
}
// The built-in atlas is asked in any case.
bool setPicture(const AtlasShelf& shelf, Sprite* sprite, const std::string& name, const char* standIn) {
    if (name.empty()) return clear(sprite, true);
    return setFrom(shelf, sprite, name) || setBuiltIn(shelf, sprite, name, standIn);
}
// Ids below 1 mean no picture: their empty name makes setIcon and setPicture clear the sprite and
// return true.
std::string named(std::string_view form, int32_t id) { return id < 1 ? std::string() : formatText(form, id); }
// The row can be null when the table has none for the id, so callers test it before they read it.
template<class Table, class... Id> auto rowOf(Id... id) { return table<Table>().getEntityFromId(id...); }
}

// ---- icons by id
bool AtlasManager::SetItem(Sprite* sprite, int32_t itemImageId) {
    // Id 15 asks for "15" and id 0 clears the sprite. An id whose picture is missing shows "0" and
    // returns false.
    return setIcon(shelf(AtlasKind::Items), sprite, named("{0}", itemImageId), "0");
}
bool AtlasManager::SetEquipItem(Sprite* sprite, int32_t equipItemImageId) {
    // The number is padded to five digits: 7 becomes "masterequip00007". These pictures share the
    // shelf of the items.
    auto name = named("masterequip{0:D5}", equipItemImageId);
    return setIcon(shelf(AtlasKind::Items), sprite, name, "masterequip00001");
}
bool AtlasManager::SetSkillIcon(Sprite* sprite, int32_t skillId) {
    auto skill = rowOf<SkillMaster>(skillId);
    return SetSkillIconSpecifyIconId(sprite, skill ? skill->iconId : 0);
}
bool AtlasManager::SetSkillIconSpecifyIconId(Sprite* sprite, int32_t iconId) {
    return setIcon(shelf(AtlasKind::SkillIcons), sprite, named("skill_{0:D5}", iconId), "skill_00000");
}
bool AtlasManager::SetHideSkillIcon(Sprite* sprite) { return SetSkillIconSpecifyIconId(sprite, 1); }
bool AtlasManager::SetEnemy(Sprite* sprite, int32_t enemyImageId) {
    return setIcon(shelf(AtlasKind::Enemies), sprite, named("{0}", enemyImageId), "0");
}
bool AtlasManager::SetSBuffIcon(Sprite* sprite, int32_t buffId) {
    constexpr int32_t UnknownBuff = 300;
    auto buff = rowOf<BuffMaster>(buffId);
    return SetSBuffIconByIconId(sprite, buff ? buff->iconId : UnknownBuff);
}
bool AtlasManager::SetSBuffIconByIconId(Sprite* sprite, int32_t buffIconId) {
    // Padded to three digits, so 7 becomes "bufficon_007".
    return setIcon(shelf(AtlasKind::BuffIcons), sprite, named("bufficon_{0:000}", buffIconId), "bufficon_300");
}
bool AtlasManager::SetEquipFace(Sprite* sprite, int32_t svtId) {
    // The last 0 belongs to the name and isn't a format: id 12 gives "f_120", the form that
    // GetFaceSpriteName makes for an image limit count of 0.
    return setPicture(shelf(AtlasKind::EquipFaces), sprite, named("f_{0}0", svtId), FACE_EQUIP_DEFAULT_ICON);
}
bool AtlasManager::SetCommandCodeImage(Sprite* sprite, int32_t commandCodeId) {
    return setPicture(shelf(AtlasKind::CommandCodes), sprite, named("c_{0}", commandCodeId), COMMAND_CODE_DEFAULT_ICON);
}
// Uses the same names as SetCommandCodeImage; only the shelf decides which size is shown.
bool AtlasManager::SetCommandCodeMiniImage(Sprite* sprite, int32_t commandCodeId) {
    return setPicture(shelf(AtlasKind::SmallCommandCodes), sprite, named("c_{0}", commandCodeId),
                      COMMAND_CODE_DEFAULT_ICON);
}

// ---- faces
std::string AtlasManager::GetFaceSpriteName(int32_t svtId, int32_t imageLimitCount) {
    // The empty name leads setPicture to clear the sprite and return true, so no default face
    // appears for a missing id.
    if (svtId < 1) return {};
    if (imageLimitCount > 10) table<ServantLimitAddMaster>().getCostumeId(svtId, imageLimitCount);
    // Both numbers are joined without a separator: id 100 with count 2 gives "f_1002".
    return formatText("f_{0}{1}", svtId, imageLimitCount);
}
bool AtlasManager::IsUseFaceBattle() {
    // Asks isEmpty and not isLoaded, because a shelf also counts as loaded when there was nothing
    // to load. As soon as the Faces shelf has an atlas, it wins.
    return shelf(AtlasKind::Faces).isEmpty() && !shelf(AtlasKind::BattleFaces).isEmpty();
}
// Takes the image limit count as it is given and may use the battle faces, while both SetFace
// methods ask the Faces shelf alone.
bool AtlasManager::SetFaceImage(Sprite* sprite, int32_t svtId, int32_t imageLimitCount) {
    auto kind = IsUseFaceBattle() ? AtlasKind::BattleFaces : AtlasKind::Faces;
    return setPicture(shelf(kind), sprite, GetFaceSpriteName(svtId, imageLimitCount), FACE_DEFAULT_ICON);
}
bool AtlasManager::SetFace(Sprite* sprite, int32_t svtId, int32_t limitCount) {
    // ImageLimitCount isn't asked about ids below 1. The 0 put in its place has no effect, as
    // GetFaceSpriteName gives such ids an empty name.
    int32_t image = svtId < 1 ? 0 : ImageLimitCount::GetImageLimitCount(svtId, limitCount);
    return setPicture(shelf(AtlasKind::Faces), sprite, GetFaceSpriteName(svtId, image), FACE_DEFAULT_ICON);
}
bool AtlasManager::SetFace(Sprite* sprite, int32_t svtId) {
    return setPicture(shelf(AtlasKind::Faces), sprite, GetFaceSpriteName(svtId, 0), FACE_DEFAULT_ICON);
}
bool AtlasManager::SetNoMountFace(Sprite* sprite) {
    // Goes straight to the built-in atlas, whereas the hidden, lost and not open faces below are
    // first sought among the downloaded ones.
    return set(sprite, shelf(AtlasKind::Faces).builtIn(), FACE_NO_MOUNT_ICON);
}
bool AtlasManager::SetHideFace(Sprite* sprite) {
    return setPicture(shelf(AtlasKind::Faces), sprite, FACE_HIDE_ICON, FACE_DEFAULT_ICON);
}
bool AtlasManager::SetDataLostFace(Sprite* sprite) {
    return setPicture(shelf(AtlasKind::Faces), sprite, FACE_DATA_LOST_ICON, FACE_DEFAULT_ICON);
}
bool AtlasManager::SetNotOpenFace(Sprite* sprite) {
    return setPicture(shelf(AtlasKind::Faces), sprite, FACE_NOT_OPEN_ICON, FACE_DEFAULT_ICON);
}

// ---- classes and grades
bool AtlasManager::SetClassIcon(Sprite* sprite, int32_t iconImageId, int32_t frameType) {
    return SetClassChart(sprite, formatText("class{0}_{1}", frameType, iconImageId));
}
bool AtlasManager::SetClassTextIcon(Sprite* sprite, int32_t iconImageId, int32_t frameType) {
    auto name = formatText("class{0}_txt_{1}", frameType, iconImageId);
    return setIcon(shelf(AtlasKind::ClassIcons), sprite, name, "class1_txt_12");
}
void AtlasManager::SetClass(Sprite* sprite, int32_t classId, int32_t frameType) {
    if (auto row = rowOf<ServantClassMaster>(classId))
        SetClassIcon(sprite, row->iconImageId, frameType);
    else
        clear(sprite, false);
}
bool AtlasManager::SetClassChart(Sprite* sprite, const std::string& spriteName) {
    return setIcon(shelf(AtlasKind::ClassIcons), sprite, spriteName, "class1_12");
}
bool AtlasManager::SetGradeIcon(Sprite* sprite, const std::string& spriteName) {
    return SetGradeIcon(sprite, spriteName, common());
}
bool AtlasManager::SetGradeIcon(Sprite* sprite, const std::string& spriteName, Atlas* baseAtlas) {
    if (spriteName.empty()) return clear(sprite, true);
    // The caller's atlas goes before the downloaded class icons. The built-in class icons aren't
    // asked, and a grade that isn't found is cleared instead of replaced by another picture.
    return setIfFound(sprite, baseAtlas, spriteName) || setFrom(shelf(AtlasKind::ClassIcons), sprite, spriteName) ||
           clear(sprite, false);
}
bool AtlasManager::SetGradeBase(Sprite* sprite, const std::string& spriteName, Atlas* baseAtlas) {
    if (spriteName.empty()) return clear(sprite, true);
    // What the base atlas lacks is sought among the banners; SetBanner then clears the sprite if
    // they lack it too.
    return setIfFound(sprite, baseAtlas, spriteName) || SetBanner(sprite, spriteName);
}

// ---- by a name that the caller has
bool AtlasManager::SetMark(Sprite* sprite, const std::string& markName) {
    if (markName.empty()) return clear(sprite, true);
    auto& marks = shelf(AtlasKind::Marks);
    return setFrom(marks, sprite, markName) || setIfFound(sprite, marks.builtIn(), markName) || clear(sprite, false);
}
void AtlasManager::SetCharaGraphaOption(Sprite* sprite, const std::string& optionName) {
    auto& options = shelf(AtlasKind::CardArtOptions);
    // Until the shelf is loaded the sprite keeps what it shows, so the setter has to be called
    // again after the load.
    if (options.isLoaded()) set(sprite, options.holding(optionName), optionName);
}
bool AtlasManager::SetBanner(Sprite* sprite, const std::string& bannerName) {
    if (bannerName.empty()) return clear(sprite, true);
    return setFrom(shelf(AtlasKind::Banners), sprite, bannerName) || clear(sprite, false);
}
bool AtlasManager::SetBanner(Sprite* sprite, const Ref<EventEntity>& eventEntity) {
    // The second at which the event starts already counts as started. Before it, the notice banner
    // is shown, which has its own id and prefix.
    bool isStarted = serverTime() >= eventEntity->getEventStartedAt();
    return SetBanner(sprite, isStarted ? BANNER_SPNAME_PREFIX + std::to_string(eventEntity->getEventBannerID())
                                       : BANNER_NOTICE_SPNAME_PREFIX + std::to_string(eventEntity->noticeBannerId));
}
bool AtlasManager::SetBannerIcon(Sprite* sprite, const Ref<EventEntity>& eventEntity) {
    return SetBanner(sprite, BANNER_ICON_SPNAME_PREFIX + std::to_string(eventEntity->iconId));
}

// The two ids do different work: bannerId finds the event, which may change the name, and
// pictureId only goes into the name. Picture 5 without an event row gives "shop_event_menu_5".
static std::string shopBannerName(int32_t bannerId, int32_t pictureId) {
    auto name = "shop_event_menu_" + std::to_string(pictureId);
    auto event = rowOf<EventMaster>(bannerId);
    return event ? event->getPurchaseShopBannerName(name) : name;
}
bool AtlasManager::SetShopBanner(Sprite* sprite, int32_t bannerId) {
    auto& changes = table<BannerAddMaster>();
    auto other = changes.getOverwriteBannerId(bannerId, int32_t(BannerAddEntity::DispType::EVENT_SHOP_BANNER));
    // -1 means that no other banner takes its place. If 25 replaces 10, the name is made from 25,
    // but the event is still looked up by 10.
    return SetShopBanner(sprite, shopBannerName(bannerId, other == -1 ? bannerId : other));
}
bool AtlasManager::SetShopBanner(Sprite* sprite, const std::string& bannerName) {
    // A null sprite is accepted here and must be caught first, because clear would end in
    // throwMissing.
    if (!sprite) return true;
    if (bannerName.empty()) return clear(sprite, true);
    return setFrom(shelf(AtlasKind::ShopBanners), sprite, bannerName) || clear(sprite, false);
}
bool AtlasManager::IsExistShopBanner(int32_t bannerId) {
    auto name = shopBannerName(bannerId, bannerId);
    // An empty name counts as existing, in line with SetShopBanner, which returns true for it.
    return name.empty() || shelf(AtlasKind::ShopBanners).holding(name);
}
bool AtlasManager::SetEventUI(Sprite* sprite, const std::string& spriteName) {
    auto& pictures = shelf(AtlasKind::EventUI);
    // Before the load nothing can be missing yet, so the sprite is cleared with true. False is
    // kept for pictures that a loaded shelf doesn't have.
    if (spriteName.empty() || !pictures.isLoaded()) return clear(sprite, true);
    return setFrom(pictures, sprite, spriteName) || clear(sprite, false);
}
bool AtlasManager::SetEventSprite(Sprite* sprite, const std::string& spriteName) {
    // A missing picture leaves the sprite as it was and returns false, so the caller decides what
    // to do with the old one. The setters for bonds and My Room work the same way.
    return setFrom(shelf(AtlasKind::Event), sprite, spriteName);
}
bool AtlasManager::SetEventRewardSprite(Sprite* sprite, const std::string& spriteName) {
    // Clears on a miss, unlike SetEventSprite, and returns false for an empty name too, unlike
    // SetBanner.
    return setFrom(shelf(AtlasKind::EventRewards), sprite, spriteName) || clear(sprite, false);
}
bool AtlasManager::SetBondAtlasImage(Sprite* sprite, const std::string& spriteName) {
    return setFrom(shelf(AtlasKind::Bond), sprite, spriteName);
}
bool AtlasManager::SetMyRoomSoundImage(Sprite* sprite, int32_t logoId) {
    // Padded to three digits: 7 gives "soundlogo_007". Ids below 1 aren't sorted out here as they
    // are in named.
    return SetMyRoomSoundImage(sprite, formatText("soundlogo_{0:D3}", logoId));
}
bool AtlasManager::SetMyRoomSoundImage(Sprite* sprite, const std::string& spriteName) {
    return setFrom(shelf(AtlasKind::MyRoomSound), sprite, spriteName);
}
bool AtlasManager::SetMyRoomImage(Sprite* sprite, const std::string& spriteName) {
    return setFrom(shelf(AtlasKind::MyRoom), sprite, spriteName);
}

// Group 0 is the board that always hangs there, and group 5 has its own pictures in the same atlas.
void AtlasManager::SetMissionBoardSprite(Sprite* sprite, Atlas* baseAtlas, const std::string& baseSpriteName,
                                         int32_t bannerGroup) {
    if (bannerGroup == 0) {
        set(sprite, baseAtlas, baseSpriteName);
    } else if (bannerGroup == 5) {
        set(sprite, baseAtlas, "mission_board_05");
    } else {
        // The group isn't padded: 3 gives "mission_board_3", a form apart from the
        // "mission_board_05" of the base atlas.
        auto name = "mission_board_" + std::to_string(bannerGroup);
        set(sprite, shelf(AtlasKind::Notification).holding(name), name);
    }
}
void AtlasManager::SetMissionBoardNoticeSprite(Sprite* sprite, Atlas* baseAtlas, bool isMissionClear, bool,
                                               int32_t bannerGroup) {
    auto own = (isMissionClear ? "mission_boardnoticeclear_" : "mission_boardnotice_") + std::to_string(bannerGroup);
    // Group 5 does ask the downloaded atlases here, unlike on the board itself, and comes to the
    // base atlas only when they lack its notice. Group 0 goes there directly.
    if (bannerGroup != 0 && setFrom(shelf(AtlasKind::Notification), sprite, own)) return;
    set(sprite, baseAtlas,
        bannerGroup == 5 ? "mission_board_06"
        : isMissionClear ? "mission_board_03"
                         : "mission_board_02");
}

// ---- strengthened command cards
bool AtlasManager::SetCommandCardIconImage(Sprite* sprite, int32_t commandCardValue, CARD_ICON_TYPE iconType,
                                           bool IsBright) {
    auto row = table<CommandCardRankParamMaster>().GetRankParamEntity(commandCardValue);
    // A card value without a row leaves the sprite untouched.
    if (!row) return false;
    // Stays for the icon types that aren't named below.
    const char* size = "_s";
    if (iconType == CARD_ICON_TYPE::M) size = "_m";
    // Only a large icon of rank 1 has a bright form. With IsBright, rank 1 ends in
    // "level_1_bright" and rank 2 in "level_2_l".
    if (iconType == CARD_ICON_TYPE::L) size = row->rank == 1 && IsBright ? "_bright" : "_l";
    if (iconType == CARD_ICON_TYPE::THICK) size = "_thick";
    return SetCommandCardImage(sprite, "icon_commandcard_level_" + std::to_string(row->rank) + size);
}
bool AtlasManager::SetCommandCardImage(Sprite* sprite, const std::string& spriteName) {
    auto& levels = shelf(AtlasKind::CardLevels);
    if (setFrom(levels, sprite, spriteName)) return true;
    auto atlas = levels.builtIn();
    if (!atlas) return false;
    // The atlas is changed before the name is looked up, so on a miss the sprite is left with the
    // built-in atlas and its old name.
    needed(sprite).atlas(atlas);
    return setIfFound(sprite, atlas, spriteName);
}

// ---- frames
using Frames = List<const char*>;
// Sets only the atlas, while the frame setters below set only the name. The name is looked for in
// whatever atlas the sprite has by then.
void AtlasManager::SetCommon(Sprite* sprite) { needed(sprite).atlas(common()); }
void AtlasManager::SetFaceFrameIcon(Sprite* sprite) { needed(sprite).spriteName("img_common_frame01"); }
void AtlasManager::SetDataLostFaceBaseIcon(Sprite* sprite) { needed(sprite).spriteName(DATA_LOST_FRAME_ICON); }
void AtlasManager::SetFaceBaseIcon(Sprite* sprite, int32_t frameType, int32_t classId) {
    // Indexed by frameType, which must be 0 to 5. Frame type 4 has an empty name and so no
    // background.
    static const Frames baseFrameList{"listframes00_bg", "listframes1_bg", "listframes2_bg", "listframes3_bg", "",
                                      "listframes00_bg"};
    static const Dict<int32_t, Frames> baseFrameTable{
        {20, {"listframes20_bg", "listframes20_bg", "listframes20_bg", "listframes20_bg", "", "listframes00_bg"}}};
    // Classes with a frame id of 20 have a list of their own; the others, also those with frame id
    // 0, take the general one.
    auto own = baseFrameTable.find(GetFrameId(classId));
    needed(sprite).spriteName((own ? *own : baseFrameList)[frameType]);
}
void AtlasManager::SetCommandCodeBaseIcon(Sprite* sprite, int32_t rarity) {
    // Rarity 0 to 5 is the index: 0, 1 and 2 share the first frame, 3 has the second, 4 and 5
    // share the third.
    static const Frames commandCodeBaseFrameList{"listcframes1_bg", "listcframes1_bg", "listcframes1_bg",
                                                 "listcframes2_bg", "listcframes3_bg", "listcframes3_bg"};
    needed(sprite).spriteName(commandCodeBaseFrameList[rarity]);
}
void AtlasManager::SetFormationBase(Sprite* sprite, int32_t frameType) {
    // Frame type 0 to 7 is the index. Type 4 looks like 0, and the last three are whole pictures
    // that have no frame in SetFormationFrame.
    static const Frames formationBaseList{"formation_framebg_0", "formation_framebg_1", "formation_framebg_2",
                                          "formation_framebg_3", "formation_framebg_0", "formation_blank_01",
                                          "formation_support",   "formation_limit"};
    needed(sprite).spriteName(formationBaseList[frameType]);
}
void AtlasManager::SetFormationFrame(Sprite* sprite, int32_t frameType) {
    static const Frames formationFrameList{"formation_frame_0",
                                           "formation_frame_1",
                                           "formation_frame_2",
                                           "formation_frame_3",
                                           "formation_frame_0",
                                           "",
                                           "",
                                           ""};
    needed(sprite).spriteName(formationFrameList[frameType]);
}
void AtlasManager::SetFormationFrameForSupportSelect(Sprite* sprite, int32_t frameType) {
    // As long as the list of SetFormationFrame and indexed alike, but type 4 gives the blank
    // picture here instead of repeating type 0.
    static const Frames formationFrameForSupportSelectList{"formation_frame_support0",
                                                           "formation_frame_support1",
                                                           "formation_frame_support2",
                                                           "formation_frame_support3",
                                                           "formation_blank_01",
                                                           "",
                                                           "",
                                                           ""};
    needed(sprite).spriteName(formationFrameForSupportSelectList[frameType]);
}
void AtlasManager::SetServantType(Sprite* sprite, SvtType::Type type, int32_t frameType, int32_t classId) {
    // The general list ends at frame type 7 and the one for frame id 20 at 9, so 8 and 9 may only
    // come with a class that has that frame id.
    static const Frames baseTypeFrameList{"listframes0", "listframes1", "listframes2", "listframes3",
                                          "listframes4", "listframes5", "listframes0", "listframes0"};
    static const Dict<int32_t, Frames> baseTypeFrameTable{
        {20,
         {"listframes20", "listframes20", "listframes20", "listframes20", "listframes4", "listframes5", "listframes20",
          "listframes20", "listframes20", "formation_limit"}}};
    // The first test that holds decides, so the order counts for a type that would pass more than
    // one.
    const char* kind = SvtType::IsServant(type)           ? "_txt_servant"
                       : SvtType::IsServantEquip(type)    ? "_txt_zozizirizoda"
                       : SvtType::IsStatusUp(type)        ? "_txt_statusup"
                       : SvtType::IsCombineMaterial(type) ? "_txt_expup"
                                                          : nullptr;
    if (!kind) {
        clear(sprite, false);
        return;
    }
    auto own = baseTypeFrameTable.find(GetFrameId(classId));
    // Frame and kind make one name: a servant with frame type 2 gets "listframes2_txt_servant", or
    // "listframes20_txt_servant" if its class has frame id 20.
    needed(sprite).spriteName(std::string((own ? *own : baseTypeFrameList)[frameType]) + kind);
}
// Replaces the whole table from class id to frame id, so classes that the new one lacks fall back
// to 0.
void AtlasManager::SetClassTable(Dict<int32_t, int32_t> table) { classFrameIdList = std::move(table); }
int32_t AtlasManager::GetFrameId(int32_t classId) {
    // Class ids below 1 and classes that aren't in the table give 0, for which the frame tables
    // have no list of their own.
    auto frame = classId > 0 ? classFrameIdList.find(classId) : nullptr;
    return frame ? *frame : 0;
}
}
