/*
 * Fills and drives the servant detail window of a battle: attack, equipment skills, command cards
 * and codes, treasure device, running buffs and the speed at which the device is shown.
 * setConfData stores the servant and lets each part draw itself from him, while Open only picks
 * the tab used last, read from Preferences, and scrolls back to the top. Buff rows are destroyed
 * and built again at each filling, whereas command code rows are kept and used again. A new speed
 * goes into the servant's flags and is saved at once. Many parts are tested before use, as a
 * layout may lack them.
 */
#include "game/stage/windows/battle_servant_conf_conponent.h"
#include "engine/device/preferences.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_data.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/format_text.h"
#include "game/common/helpers/show_part.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/battle_command_component.h"
#include "game/stage/cards/card_markers.h"
#include "game/stage/panels/battle_servant_buff_icon_component.h"
#include "game/ui/parts/skill_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(BattleBuffListObjectComponent, buffIcon, nameLabel, confLabel, atTurnLabel, atCountLabel)
FIELDS(BattleViewBufflistComponent, listRoot, buffObject, nothingLabel, nameLabel, servantClassIconComponent, height)
FIELDS(BattleBuffConfWindowComponent, buffIcon, nameLabel, detailLabel)
FIELDS(BattleServantNPSpeedChangeComponent, npSpeedButtonArray, npSpeedButtonSpriteArray, npSpeedLabelArray,
       explanationLabel, supportServantLabel)
CALLABLE(BattleServantNPSpeedChangeComponent, OnClickFree, OnClickActual, OnClickTwice)
FIELDS(BattleServantConfConponent, atklabel, shortNameLabel, npdetail, nplevel, maxNp, commandCard, facetex,
       equipSkillSprite, equipSkillNameLabel, equipSkillConfLabel, havenotTdLabel, lockedTdLabel, NoCommandCodeLabel,
       NoEquipLabel, buffListView, npRoot, BattleServantAbilityObj, BattleServantStateObj, CommandCodeListParent,
       AbillityBtn, StateBtn, CommandCardList, CommandCodeInfoPrefab, npSpeedChange)
CALLABLE(BattleServantConfConponent, OnClickClose, OnClickServantAbility, OnClickServantState)

// ---- what lasts on him
void BattleBuffListObjectComponent::setData(In<BattleBuffData::ShowBuffData> buffData) {
    // An id without a row in the table gives empty texts, while the icon is set all the same.
    auto row = table<BuffMaster>().getEntityFromId(buffData->buffId);
    buffIcon->setIcon(buffData);
    nameLabel->text(row ? row->name : "");
    confLabel->text(row ? row->detail : "");
    // isHideParam holds back the turns and the count, but not the boost text, which depends on
    // isBoost and turn alone.
    bool isTold = !buffData->isHideParam;
    bool hasTurns = isTold && buffData->turn > 0;
    // Half the stored turns, rounded up: 1 and 2 are shown as 1, 3 and 4 as 2.
    atTurnLabel->text(hasTurns ? formatText(text("BATTLE_BUFF_TURN"), (buffData->turn + 1) / 2)
                      : buffData->isBoost && buffData->turn < 1 ? text("BATTLE_BUFF_BOOST")
                                                                : "");
    atCountLabel->text(isTold && buffData->count > 0 ? formatText(text("BATTLE_BUFF_COUNT"), buffData->count) : "");
}
void BattleViewBufflistComponent::setBuffList(const BattleBuffData::Icons& buffList) {
    // The old rows have to go and the list has to be emptied before the loop, which places each
    // new row by the size of objList.
    for (auto& row : objList) destroy(row.get());
    objList.clear();
    for (auto& buff : orEmpty(buffList)) {
        auto row = createObject(&buffObject.seed(*this), listRoot);
        // The size is still the number of rows before this one: with a height of 50 the third row
        // stands at -100.
        row->localPosition({0, -height * float(objList.size()), 0});
        row->isActive(true);
        row->get<BattleBuffListObjectComponent>()->setData(buff);
        objList.push_back(row);
    }
    // While setHide keeps the list off, an empty filling must not bring up the notice over the
    // other tab; setShow tests again when the list comes back.
    show(nothingLabel, objList.empty() && listRoot->isActive());
    if (nothingLabel) nothingLabel->text(text("BATTLE_NOBUFFLIST"));
}
void BattleViewBufflistComponent::setClassIcon(BattleServantData& data) {
    if (servantClassIconComponent) servantClassIconComponent->Set(data.getClassId(), data.frameType);
    if (nameLabel) nameLabel->text(data.getServantShortName());
}
void BattleViewBufflistComponent::setHide() {
    listRoot->isActive(false);
    show(nothingLabel, false);
}
void BattleViewBufflistComponent::setShow() {
    listRoot->isActive(true);
    show(nothingLabel, objList.empty());
    if (auto view = gameObject().getBelow<ScrollView>(true)) view->resetPosition();
}
void BattleBuffConfWindowComponent::setData(int32_t buffId) {
    // Keeps the id and looks it up in one step. Both ways of closing put it back to -1.
    auto row = table<BuffMaster>().getEntityFromId(buffId_ = buffId);
    buffIcon->setIcon(buffId);
    nameLabel->text(row ? row->name : "");
    detailLabel->text(row ? row->detail : "");
}
void BattleBuffConfWindowComponent::Close(EndCall call) {
    buffId_ = -1;
    BattleWindowComponent::Close(std::move(call));
}
void BattleBuffConfWindowComponent::setClose() {
    buffId_ = -1;
    BattleWindowComponent::setClose();
}

// ---- how fast his treasure device is shown
int32_t BattleServantNPSpeedChangeComponent::GetSelectedButtonIndex(int32_t commonFlag) {
    // Two bits of the flag choose the button, and TWICE counts only together with FIXED: 2 gives
    // button 1, 6 gives button 2, and 0 or 4 gives button 0.
    constexpr int32_t FIXED = 2, TWICE = 4;
    return !(commonFlag & FIXED) ? 0 : commonFlag & TWICE ? 2 : 1;
}
void BattleServantNPSpeedChangeComponent::SetData(In<BattleServantData> servant) {
    // Null, an enemy or a servant without deck data hides the whole row and ends here.
    bool isOwn = servant && servant->DeckSvt() && !servant->isEnemy;
    gameObject().isActive(isOwn);
    if (!isOwn) return;
    battleServantData = servant;
    isSupport = servant->followerType != Follower::Type::NONE;
    // In the order of the indexes that GetSelectedButtonIndex gives: free, actual, twice.
    const char* const words[] = {"SERVANT_STATUS_TD_SPEED_FREE", "SERVANT_STATUS_TD_SPEED_ACTUAL",
                                 "SERVANT_STATUS_TD_SPEED_TWICE"};
    for (size_t i = 0; i < 3; ++i) npSpeedLabelArray[i].text(text(words[i]));
    explanationLabel->text(text("SERVANT_STATUS_TD_SPEED_MESSAGE"));
    supportServantLabel->text(text("BATTLE_SUPPORT_SERVANT_NP_SPEED"));
    SetButton();
}
// A lent servant's speed is his owner's matter: the row is grey, and each tap warns.
void BattleServantNPSpeedChangeComponent::SetButton() {
    // On a lent servant the first button is the marked one, whatever his flags say.
    int32_t chosen = isSupport ? 0 : GetSelectedButtonIndex(battleServantData->svtCommonFlag);
    for (int32_t i = 0; i < 3; ++i) {
        auto grey = isSupport ? Colour(0.298f, 0.298f, 0.298f, 1) : Colour(1);
        npSpeedButtonSpriteArray[size_t(i)].spriteName(i == chosen ? "btn_bg_21" : "btn_bg_20");
        npSpeedButtonSpriteArray[size_t(i)].colour(grey);
        npSpeedLabelArray[size_t(i)].colour(grey);
        npSpeedLabelArray[size_t(i)].effectColour(i != chosen ? LocalizationManager::GetNormalEffectColor()
                                                  : isSupport ? Colour(0.298f, 0.0823f, 0.0823f, 1)
                                                              : LocalizationManager::GetSelectEffectColor());
    }
    show(supportServantLabel, isSupport);
}
void BattleServantNPSpeedChangeComponent::OnClickButton(int32_t index) {
    if (!battleServantData) return;
    if (isSupport) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    // A tap on the present choice neither sounds nor saves.
    if (index == GetSelectedButtonIndex(battleServantData->svtCommonFlag)) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The flag has to change first, since both the save and SetButton read svtCommonFlag
    // afterwards.
    battleServantData->SetServantNPSpeedCommonFlag(index);
    BattleData::SaveServantCommonFlag(battleServantData->servantCollectionId, battleServantData->svtCommonFlag);
    SetButton();
}

// ---- the window
void BattleServantConfConponent::Initialize() {
    if (commandCard) {
        commandCard->setDepth(200);
        commandCard->setTouchFlg(false);
    }
    // Depths rise by 20 from card to card, 20, 40, 60 and so on, so each card lies above the one
    // before it.
    for (size_t i = 0; i < CommandCardList.size(); ++i) CommandCardList[i].setDepth(20 + 20 * int32_t(i));
    if (havenotTdLabel) havenotTdLabel->text(text("BATTLE_HASNOT_TD"));
    if (lockedTdLabel) lockedTdLabel->text(text("BATTLE_LOCKED_TD"));
    setInitData(ACTIONTYPE::ALPHA, 0.15f, false);
}
void BattleServantConfConponent::setConfData(In<BattleServantData> inbsvtData, bool isShowBuffIcon) {
    // Stored before anything is drawn, because the methods called below read bsvtData and not the
    // parameter. Null is stored as well, and what was drawn before stays.
    bsvtData = inbsvtData;
    if (!bsvtData) return;
    shortNameLabel->text(bsvtData->getServantShortName());
    atklabel->text(formatText("{0:N0}", bsvtData->atk));
    buffListView->setClassIcon(*bsvtData);
    buffListView->setBuffList(bsvtData->BuffData()->getShowServantConf());
    setEquipList();
    SetCommandCard();
    SetCommandCodeSkillList();
    setTreasureDevice(isShowBuffIcon);
    if (npSpeedChange) npSpeedChange->SetData(bsvtData);
}
void BattleServantConfConponent::setTreasureDevice(bool isShowBuffIcon) {
    // The id asked for with true decides what is shown and gives the texts; the one asked for with
    // false goes onto the card further down.
    int32_t id = bsvtData->getTreasureDvcId(true), lv = bsvtData->getTreasureDvcLevel();
    // Three cases: without a device havenotTdLabel shows; with one whose servant has isAddNpGauge
    // false, npRoot and lockedTdLabel show together; otherwise npRoot shows alone.
    show(npRoot, id > 0);
    show(havenotTdLabel, id < 1);
    show(lockedTdLabel, id > 0 && !bsvtData->isAddNpGauge());
    if (commandCard) commandCard->gameObject().isActive(id > 0);
    // The picture is loaded only where there is no device, as the tests before the call stop it
    // otherwise. If the load gives false, facetex stays hidden.
    show(facetex,
         facetex && id < 1 &&
             ServantAssetLoadManager::loadCommandCard(facetex, bsvtData->getSvtId(), bsvtData->getDispLimitCount(),
                                                      bsvtData->getCommandDispLimitCount()));
    if (id < 1) return;
    auto level = table<TreasureDvcLvMaster>().getEntityFromId(id, lv);
    npdetail->text(level ? level->getDetalShort(lv) : "");
    // A gaugeCount of 3 reads Max 300%. Without a level row this text and the detail are emptied,
    // while the level number is still written.
    maxNp->text(level ? formatText("Max {0}%", level->gaugeCount * 100) : "");
    nplevel->text(std::to_string(lv));
    if (!commandCard) return;
    auto card = make<BattleCommandData>(bsvtData->getTreasureDvcCardId(false), bsvtData->getSvtId(),
                                        bsvtData->getCommandDispLimitCount(), bsvtData->getDispLimitCount());
    card->uniqueId = bsvtData->uniqueId;
    card->treasureDvc = bsvtData->getTreasureDvcId(false);
    commandCard->setData(card, bsvtData, {.isShowBuffIcon = isShowBuffIcon});
    commandCard->setTouchFlg(false);
}
void BattleServantConfConponent::setEquipList() {
    // The whole part hangs on this label: without it the icon, the name and the notice are left
    // alone too.
    if (!equipSkillConfLabel) return;
    std::string details, name;
    // Id of the first skill that has both a skill row and a level row. It gives the icon and the
    // name for the whole list, while details gathers the text of each such skill; 0 at the end
    // means there was none.
    int32_t first = 0;
    for (auto& equip : orEmpty(bsvtData->getEquipBattleUserServantList())) {
        if (!equip) continue;
        auto skills = equip->getBattleSkillIdList(), levels = equip->getSkillLevelList();
        for (size_t i = 0; i < skills.size(); ++i) {
            // A list of levels shorter than the skills counts as level 1 for the rest, so nothing
            // is read past its end.
            int32_t id = skills[i], lv = i < levels.size() ? levels[i] : 1;
            auto row = id > 0 ? table<SkillMaster>().getEntityFromId(id) : nullptr;
            auto level = row ? table<SkillLvMaster>().getEntityFromId(id, lv) : nullptr;
            if (!level) continue;
            if (first == 0) first = id, name = row->getName();
            // The link goes between two texts and not before the first. i counts within one piece
            // of equipment, so the flag passed to getDetail starts at false again with the next
            // piece.
            details += (details.empty() ? "" : text("EQUIP_DETAIL_LINK")) + level->getDetail(lv, i > 0);
        }
    }
    show(equipSkillSprite, first != 0);
    show(NoEquipLabel, first == 0);
    if (NoEquipLabel) NoEquipLabel->text(text("BATTLE_DIALOG_DETAIL_NOEQUIP"));
    if (equipSkillSprite && first) equipSkillSprite->Set(first);
    if (equipSkillNameLabel) equipSkillNameLabel->text(name);
    equipSkillConfLabel->text(details);
}
void BattleServantConfConponent::SetCommandCard() {
    auto codes = bsvtData->GetCommandCodeIdsEX();
    for (size_t i = 0; i < CommandCardList.size(); ++i) {
        auto& card = CommandCardList[i];
        // A card past the end of the list gets 0. Further down a code above 0 is shown, -1 shows
        // none and marks the card as locked, and 0 shows none without a lock.
        int32_t code = i < orEmpty(codes).size() ? codes[i] : 0;
        // The card is filled first, since getcommandData below reads the command back from it.
        card.setData(bsvtData, int32_t(i));
        card.setTouchFlg(false);
        auto& marks = card.markers();
        marks.SetCommandCodeMode(true);
        marks.SetCommandCodeView(code > 0 ? code : -1);
        marks.SetLockInfo(code == -1);
        auto& data = card.getcommandData();
        auto change = data ? data->GetCommandCardTypeChangeBuff() : nullptr;
        bool isOther = change && data->IsCommandCardTypeChanged();
        // The turns are passed even when the type has not really changed; only the first argument
        // tells the two apart. They are halved and rounded up as in the buff rows: 5 gives 3.
        marks.SetCommandCardTypeChange(isOther, change ? (change->turn + 1) / 2 : 0, change ? change->addOrder : 0);
        marks.HidePowerUpValueLabelActive(bool(change));
        marks.ResetCardBuffIconAlphaAnim();
        marks.UpdateSpecialCardBuffIconAlpha(0);
    }
}
void BattleServantConfConponent::SetCommandCodeSkillList() {
    constexpr float CODE_HEIGHT = 76; // as much as is seen at once
    if (!CommandCodeListParent) return;
    // All kept rows are hidden first, and the loop shows again those it needs. After a filling of
    // four and then one of two, the last two wait hidden.
    for (auto& row : codeRows) show(row, false);
    size_t used = 0;
    float y = 0;
    for (int32_t id : orEmpty(bsvtData->GetCommandCodeIds())) {
        auto code = id > 0 ? table<CommandCodeMaster>().getEntityFromId(id) : nullptr;
        if (!code) continue;
        List<int32_t> skills;
        List<std::string> titles, explanations;
        code->GetSkillInfo(skills, titles, explanations);
        for (size_t i = 0; i < orEmpty(skills).size(); ++i) {
            if (skills[i] < 1) continue;
            // Every kept row is taken already, so one more is created; codeRows only grows and is
            // never cut back here.
            if (used == codeRows.size()) {
                auto object = createObject(&CommandCodeInfoPrefab.seed(*this), CommandCodeListParent);
                codeRows.push_back(object->get<CommandCodeSkillInfo>());
            }
            auto& row = *codeRows[used++];
            row.gameObject().localPosition({0, y, 0});
            show(&row, true);
            row.Set(id, skills[i], titles[i], explanations[i], i == 0);
            // Moves down only after a row has been placed, so rows stand at 0, -76 and -152, with
            // no gap for a code or skill that was passed over.
            y -= CODE_HEIGHT;
        }
    }
    show(NoCommandCodeLabel, used == 0);
    if (NoCommandCodeLabel) NoCommandCodeLabel->text(text("BATTLE_DIALOG_DETAIL_NOCOMMANDCODE"));
}

// ---- opening, and the tabs
BattleServantConfConponent::TAB BattleServantConfConponent::lastTab() {
    // Only a stored 1 gives TAB(1), any other number TAB(0). The two click methods write 1 for
    // STATE and 0 for ABILLITY.
    return TAB(Preferences::plain().getInt(SAVEKEY_BATTLE_SERVANT_DETAIL_TAB) == 1);
}
void BattleServantConfConponent::Open(EndCall call) {
    // A layout without the ability part opens on the state tab, whatever was stored.
    choose(BattleServantAbilityObj ? lastTab() : TAB::STATE);
    BattleWindowComponent::Open(std::move(call));
    // The buff list goes back to its top in setShow; the list of codes has to be reset here.
    if (auto codes = CommandCodeListParent ? CommandCodeListParent->getAbove<ScrollView>() : nullptr)
        codes->resetPosition();
}
void BattleServantConfConponent::choose(TAB tab) {
    bool isState = tab == TAB::STATE;
    show(BattleServantAbilityObj, !isState);
    show(BattleServantStateObj, isState);
    // Called besides switching the panel, because these two also settle the notice for an empty
    // list, and setShow scrolls to the top.
    isState ? buffListView->setShow() : buffListView->setHide();
    if (AbillityBtn) AbillityBtn->spriteName(isState ? "tab" : "tab_on");
    if (StateBtn) StateBtn->spriteName(isState ? "tab_on" : "tab");
}
void BattleServantConfConponent::OnClickServantAbility() {
    // Tests the stored number and not what is on the screen, so storing and choose have to stay
    // together, here and in OnClickServantState.
    if (lastTab() == TAB::ABILLITY) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    Preferences::plain().setInt(SAVEKEY_BATTLE_SERVANT_DETAIL_TAB, 0);
    choose(TAB::ABILLITY);
}
void BattleServantConfConponent::OnClickServantState() {
    if (lastTab() == TAB::STATE) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    Preferences::plain().setInt(SAVEKEY_BATTLE_SERVANT_DETAIL_TAB, 1);
    choose(TAB::STATE);
}
void BattleServantConfConponent::OnClickClose() { Call(callback_close); }
}
