#pragma once
// Leads from a panel to the list of cards over it, and back with whom the player has chosen; and shows him all about a
// card that he holds.
#include "game/combine/combine_root_component.h"
#include "game/combine/combine_servant_list_menu.h"

namespace game {
class CheckMaterialSvtEquippedDialog;
class CombineCommandCodeListMenu;
class ServantCheckEquipDialog;
class ServantCostumeListMenu;
class SvtEqCombineListMenu;
struct UserCommandCodeEntity;

class CombineSelection : public BaseMonoBehaviour {
public:
    using Type = CombineServantListViewItem::Type;
    using MenuState = CombineRootComponent::MenuState;
    struct Over { // a list over a panel
        std::function<void()> open, close;
        std::function<void(std::function<void()> then)> finish; // sends what waits
        std::function<void(bool on)> input;
        std::function<void(bool isIndividualityChanged)> modify; // cards have changed
    };
    Wired<CombineServantListMenu> servantList;
    Wired<CombineCommandCodeListMenu> commandCodeList;
    Wired<ServantCostumeListMenu> costumeServantList;
    Wired<SvtEqCombineListMenu> equipList;
    Wired<ServantCheckEquipDialog> equipCheck; // the last question about equipment that somebody wears
    Wired<CheckMaterialSvtEquippedDialog> checkMaterialSvtEquipped; // over the list, and again after the result

    // Nothing happens where the panel isn't what is shown.
    template<class Menu, class Wish> void Show(MenuState level, Menu& menu, const Wish& wish) {
        show(level, {.open = [&menu, wish] { menu.Open(wish); },
                     .close = [&menu] { menu.Close(); },
                     .finish = [&menu](std::function<void()> then) { menu.StatusRequest(std::move(then)); },
                     .input = [&menu](bool on) { menu.IsInput(on); },
                     .modify = [&menu](bool isChanged) { menu.Modify(isChanged); }});
    }
    void Leave(std::function<void()> behindFade); // back to the panel
    void Back();                                  // the same; nothing was chosen

    void ShowServantList(Type type); // for the panel that is shown
    // Those chosen before stay so; `decided` hears the new ones.
    void ShowMaterialSvtList(Type type, const List<int64_t>& chosen,
                             std::function<void(const List<int64_t>& materials)> decided);
    // All about a card. Afterwards the panel or the list shows it as it is then.
    void SelectShowServant(const Ref<UserServantEntity>& card);
    void ShowCommandCodeStatus(const Ref<UserCommandCodeEntity>& code);
    void Quit();
    void wake() override;
    COMPONENT(CombineSelection)

private:
    void show(MenuState level, Over wanted);
    void EndShowServant(bool isIndividualityChanged, int32_t questId);
    Ptr<CombineRootComponent> root;
    Over list;
    std::function<void(const List<int64_t>&)> materialsDecided;
    bool isLeaving = false;
};
}
