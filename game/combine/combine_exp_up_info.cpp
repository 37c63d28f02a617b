/*
 * Shows, class by class, which strengthening cards exist and how many of each the player has.
 * nowKind says which of his stocks are counted and nowType which cards are listed; the buttons
 * change one of the two, call show() to rebuild all rows from the tables, and then tell the owner
 * through changeAction. ExpUpInfoSet sets both from outside and has to come first, since it also
 * brings that callback.
 */
#include "game/combine/combine_exp_up_info.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_servant.h"
#include <algorithm>
#include <map>

namespace game {
FIELDS(CombineExpUpClassInfo, classIconInfo, expUpIconList, numLabelList, maskSpriteList)
FIELDS(CombineExpUpInfo, expUpClassInfoList, typeButtonList, btnChange, btnChangeLabel)
CALLABLE(CombineExpUpInfo, OnClickLeft, OnClickCenter, OnClickRight, OnClickChangeButton)

void CombineExpUpClassInfo::Set(int32_t classId, const std::vector<MaterialData>& cards) {
    classIconInfo->Set(classId);
    // The three lists are read by the same index, so the layout must give them equal lengths.
    // Cards beyond the number of icons are not shown.
    for (size_t i = 0; i < expUpIconList.size(); ++i) {
        bool isShown = i < cards.size();
        expUpIconList[i].gameObject().isActive(isShown);
        numLabelList[i].text(isShown ? std::to_string(cards[i].num) : "");
        // The mask darkens cards of which the player has none; they stay in view with the number
        // 0.
        maskSpriteList[i].gameObject().isActive(isShown && cards[i].num == 0);
        if (isShown) expUpIconList[i].Set(cards[i].svtId, 0, 0, 0, {}, {}, CollectionStatus::Kind::GET, false, false);
    }
}

// The callback is only stored here, not called; the caller already knows these values and gets the
// answer of show() instead.
bool CombineExpUpInfo::ExpUpInfoSet(Kind kind, Type type, std::function<void(Kind, Type)> changed) {
    nowKind = kind;
    nowType = type;
    changeAction = std::move(changed);
    return show();
}
void CombineExpUpInfo::choose(Type type) {
    // The button of the type already shown does nothing, not even a sound.
    if (type == nowType) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    nowType = type;
    show();
    if (changeAction) changeAction(nowKind, nowType);
}
void CombineExpUpInfo::OnClickChangeButton() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The kinds go round: after the last one before SUM comes the first again.
    nowKind = Kind((int32_t(nowKind) + 1) % int32_t(Kind::SUM));
    show();
    if (changeAction) changeAction(nowKind, nowType);
}
bool CombineExpUpInfo::show() {
    auto isOfType = [this](const ServantEntity& card) {
        if (nowType == Type::EXP_UP) return card.IsExpUp() && SvtType::IsCombineMaterial(card.svtType());
        // A card that raises values is judged by its row for limit 0, and left out if it has none.
        // One with both attack and HP above 0 appears under both types.
        auto stage = card.IsStatusUp() ? table<ServantLimitMaster>().getEntityFromId(card.id, 0) : nullptr;
        return stage && (nowType == Type::ATK_UP ? stage->atkBase : stage->hpBase) > 0;
    };
    std::map<int32_t, int32_t> owned; // by servant
    auto addAll = [&](const auto& cards) {
        for (auto& card : cards) ++owned[card->svtId];
    };
    // Each test excludes one stock, so a kind that is neither of the two counts both. With two
    // copies in hand and three in the warehouse, the same servant then shows 5.
    if (nowKind != Kind::WARHOUSE) addAll(table<UserServantMaster>().getCombineMaterialList());
    if (nowKind != Kind::USER) addAll(table<UserServantStorageMaster>().getList());
    std::map<int32_t, std::vector<CombineExpUpClassInfo::MaterialData>> classes;
    for (auto& card : table<ServantMaster>().getEntitys()) {
        if (!isOfType(*card)) continue;
        auto have = owned.find(card->id);
        // The list comes from the master table and not from what is owned, so cards the player
        // lacks are listed too, with 0.
        classes[card->classId].push_back({card->id, have == owned.end() ? 0 : have->second});
    }
    // Where there are more classes than rows, the last row has what everybody can use.
    constexpr int32_t LastWithOwnRow = 7;
    std::vector<int32_t> order;
    for (auto& [classId, cards] : classes) order.push_back(classId);
    // The map gave the ids in ascending order, and the stable partition keeps it within both
    // groups. With eight rows and classes 1 to 7, 9, 11 and ALL_CLASS, the eighth row goes to
    // ALL_CLASS, and 9 and 11 are dropped below.
    std::ranges::stable_partition(order,
                                  [](auto id) { return id <= LastWithOwnRow || id == ServantEntity::ALL_CLASS; });
    size_t place = 0;
    for (auto classId : order) {
        if (place == expUpClassInfoList.size()) break;
        auto& cards = classes[classId];
        std::ranges::sort(cards, std::greater(), [](auto& card) { return card.svtId; }); // their ids go by rarity
        expUpClassInfoList[place].gameObject().isActive(true);
        expUpClassInfoList[place++].Set(classId, cards);
    }
    // Rows left over are switched off, because an earlier type may have filled more of them.
    for (; place < expUpClassInfoList.size(); ++place) expUpClassInfoList[place].gameObject().isActive(false);
    for (size_t i = 0; i < typeButtonList.size(); ++i)
        typeButtonList[i].get<Sprite>()->spriteName(int32_t(i) == int32_t(nowType) ? "btn_bg_03" : "btn_bg_04");
    btnChangeLabel->text(text("COMBINE_EXP_UP_" + std::to_string(int32_t(nowKind))));
    // False only if there is no card for experience at all; the other two types answer true even
    // with an empty list.
    return !classes.empty() || nowType != Type::EXP_UP;
}
}
