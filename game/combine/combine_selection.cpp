/*
 * Lays one list of cards at a time over the shown panel and carries the choice back. show() keeps
 * the list as a set of functions, so that leaving, quitting and the status dialog work alike for
 * different lists. A choice goes through Leave(): what the list has waiting is sent first, then
 * the list closes behind the fade and the panel gets the result. The root's menuState tells
 * whether a panel or a list is on top.
 */
#include "game/combine/combine_selection.h"
#include "game/cards/servant_check_equip_dialog.h"
#include "game/combine/check_material_svt_equipped_dialog.h"
#include "game/combine/combine_command_code_list_menu.h"
#include "game/combine/combine_menu_control.h"
#include "game/combine/servant_costume_list_menu.h"
#include "game/combine/svt_eq_combine_list_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(CombineSelection, servantList, commandCodeList, costumeServantList, equipList, equipCheck,
       checkMaterialSvtEquipped)

void CombineSelection::wake() {
    root = get<CombineRootComponent>();
    servantList->checkMaterialSvtEquipped = checkMaterialSvtEquipped.get();
    // Wired once; the panel is looked up only when the choice is made, so the same list serves
    // whichever panel is shown.
    servantList->onBase = costumeServantList->onBase = equipList->onBase = [this](const Ref<UserServantEntity>& base) {
        Leave([this, base] { root->panel()->SetBase(base); });
    };
    servantList->onMaterials = [this](const List<int64_t>& materials) {
        Leave([this, materials] { materialsDecided(materials); });
    };
    servantList->onHold = costumeServantList->onHold =
        equipList->onHold = [this](const Ref<UserServantEntity>& card) { SelectShowServant(card); };
}

// ---- lists
void CombineSelection::show(MenuState level, Over wanted) {
    if (root->menuState != MenuState::MENU_TOP) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The level and the list are set behind the fade, so a refused change leaves both as they
    // were.
    root->change([this, level, wanted] {
        root->panel()->gameObject().isActive(false);
        root->menuState = level;
        list = wanted;
        list.open();
    });
}
void CombineSelection::ShowServantList(Type type) {
    Show(MenuState::BASE_SELECT, *servantList,
         CombineServantListMenu::Wish{.type = type, .base = root->panel()->Base(), .events = root->SetupInfo()});
}
void CombineSelection::ShowMaterialSvtList(Type type, const List<int64_t>& chosen,
                                           std::function<void(const List<int64_t>&)> decided) {
    // Kept here because onMaterials was wired once in wake() and reads it when the player decides.
    materialsDecided = std::move(decided);
    Show(MenuState::MATERIAL_SELECT, *servantList,
         CombineServantListMenu::Wish{
             .type = type, .base = root->panel()->Base(), .materials = chosen, .events = root->SetupInfo()});
}
void CombineSelection::Leave(std::function<void()> behindFade) {
    // A second tap while the request runs is dropped. The flag falls when the answer comes, and
    // from then on change() itself refuses repeats.
    if (std::exchange(isLeaving, true)) return;
    list.finish(whileAlive([this, behindFade] {
        isLeaving = false;
        auto back = [this, behindFade] {
            list.close();
            root->menuState = MenuState::MENU_TOP;
            root->panel()->gameObject().isActive(true);
            behindFade();
        };
        if (root->state != CombineRootComponent::State::INIT) root->change(back);
    }));
}
void CombineSelection::Back() {
    Leave([this] { // the cards may have been locked meanwhile
        auto panel = root->panel();
        if (panel->Base()) panel->SetBase(panel->Base());
    });
}
void CombineSelection::Quit() {
    // Emptied as it is closed, so a second Quit() does nothing here. Leave() keeps the functions,
    // so this can also reach a list that is closed already.
    if (list.close) std::exchange(list, {}).close();
    isLeaving = false;
}

// ---- all about a card
void CombineSelection::SelectShowServant(const Ref<UserServantEntity>& card) {
    if (!card) return;
    using Kind = ServantStatusDialog::Kind;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto base = root->panel()->Base();
    auto servant = table<ServantMaster>().getEntityFromId(card->svtId);
    // On the panel itself, whoever isn't the base counts as material: with base 7, card 9 gives
    // true and card 7 false. In the list for choosing a base nobody does.
    bool isMaterial = root->menuState == MenuState::MATERIAL_SELECT ||
                      (root->menuState == MenuState::MENU_TOP && base && base->id != card->id);
    auto kind = !isMaterial                                       ? Kind::COMBINE
                : servant->IsKeepServantEquip()                   ? Kind::CONFIRM_DIALOG_EQUIP
                : card->IsCombineMaterial() || card->IsStatusUp() ? Kind::COMBINE_MATERIAL_SELECTED
                                                                  : Kind::COMBINE_SERVANT_SELECTED;
    // Overrides the choice above for a card that has no row among the player's servants.
    if (!table<UserServantMaster>().getEntityFromId(card->id)) kind = Kind::STORAGE;
    // Empty until a list has been opened, as when a card is held on the first panel.
    if (list.input) list.input(false);
    CommonUI::Instance()->OpenServantStatusDialog(
        kind, card, whileAlive([this](bool, bool isChanged, int32_t questId) { EndShowServant(isChanged, questId); }));
}
void CombineSelection::ShowCommandCodeStatus(const Ref<UserCommandCodeEntity>& code) {
    if (!code) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (list.input) list.input(false);
    CommonUI::Instance()->OpenServantStatusDialog(
        ServantStatusDialog::Kind::NORMAL, code,
        whileAlive([this](bool, bool isChanged, int32_t) { EndShowServant(isChanged, 0); }));
}
void CombineSelection::EndShowServant(bool isIndividualityChanged, int32_t questId) {
    CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this, isIndividualityChanged, questId] {
        using Scenes = MeridelSceneManager;
        // If the way to the quest is refused, the screen is uncovered and all goes on as after any
        // other closing.
        if (questId > 0 && Scenes::transitionScene(SceneList::Type::Terminal, Scenes::FadeType::BLACK)) return;
        if (questId > 0) CommonUI::Instance()->maskFadein(Scenes::DEFAULT_FADE_TIME);
        if (root->menuState == MenuState::MENU_TOP) return root->panel()->SetBase(root->panel()->Base());
        list.modify(isIndividualityChanged);
        list.input(true);
    }));
}
}
