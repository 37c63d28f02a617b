#include "game/combine/combine_selection.h"
#include "game/combine/combine_menu_control.h"
#include "game/masterdata/data_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(CombineSelection, servantList)

void CombineSelection::wake() {
    root = get<CombineRootComponent>();
    servantList->onBase = [this](const Ref<UserServantEntity>& base) {
        leave([this, base] { root->panel()->SetBase(base); });
    };
    servantList->onMaterials = [this](const List<int64_t>& materials) {
        leave([this, materials] { materialsDecided(materials); });
    };
    servantList->onHold = [this](const Ref<UserServantEntity>& card) { SelectShowServant(card); };
}

// ---- lists
void CombineSelection::show(MenuState level, CombineServantListMenu::Wish wish) {
    if (root->menuState != MenuState::MENU_TOP) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    wish.base = root->panel()->Base();
    wish.events = root->SetupInfo();
    root->change([this, level, wish] {
        root->panel()->gameObject().isActive(false);
        root->menuState = level;
        servantList->Open(wish);
    });
}
void CombineSelection::ShowServantList(Type type) { show(MenuState::BASE_SELECT, {.type = type}); }
void CombineSelection::ShowMaterialSvtList(Type type, const List<int64_t>& chosen,
                                           std::function<void(const List<int64_t>&)> decided) {
    materialsDecided = std::move(decided);
    show(MenuState::MATERIAL_SELECT, {.type = type, .materials = chosen});
}
void CombineSelection::leave(std::function<void()> behindFade) {
    if (std::exchange(isLeaving, true)) return;
    servantList->StatusRequest(whileAlive([this, behindFade] {
        isLeaving = false;
        auto back = [this, behindFade] {
            servantList->Close();
            root->menuState = MenuState::MENU_TOP;
            root->panel()->gameObject().isActive(true);
            behindFade();
        };
        if (root->state != CombineRootComponent::State::INIT) root->change(back);
    }));
}
void CombineSelection::Back() {
    leave([this] { // the cards may have been locked meanwhile
        auto panel = root->panel();
        if (panel->Base()) panel->SetBase(panel->Base());
    });
}
void CombineSelection::Quit() {
    servantList->Close();
    isLeaving = false;
}

// ---- all about a card
void CombineSelection::SelectShowServant(const Ref<UserServantEntity>& card) {
    if (!card) return;
    using Kind = ServantStatusDialog::Kind;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto base = root->panel()->Base();
    bool isMaterial = root->menuState == MenuState::MATERIAL_SELECT ||
                      (root->menuState == MenuState::MENU_TOP && base && base->id != card->id);
    auto kind = !isMaterial                                       ? Kind::COMBINE
                : card->IsCombineMaterial() || card->IsStatusUp() ? Kind::COMBINE_MATERIAL_SELECTED
                                                                  : Kind::COMBINE_SERVANT_SELECTED;
    servantList->IsInput(false);
    CommonUI::Instance()->OpenServantStatusDialog(
        kind, card, whileAlive([this](bool, bool isChanged, int32_t questId) { EndShowServant(isChanged, questId); }));
}
void CombineSelection::EndShowServant(bool isIndividualityChanged, int32_t questId) {
    CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this, isIndividualityChanged, questId] {
        using Scenes = MeridelSceneManager;
        if (questId > 0 && Scenes::transitionScene(SceneList::Type::Terminal, Scenes::FadeType::BLACK)) return;
        if (questId > 0) CommonUI::Instance()->maskFadein(Scenes::DEFAULT_FADE_TIME);
        if (root->menuState == MenuState::MENU_TOP) return root->panel()->SetBase(root->panel()->Base());
        servantList->Modify(isIndividualityChanged);
        servantList->IsInput(true);
    }));
}
}
