#pragma once
// Leads from a panel to the list of cards over it, and back with whom the player has chosen; and shows him all about a
// card that he holds.
#include "game/combine/combine_root_component.h"
#include "game/combine/combine_servant_list_menu.h"

namespace game {
class CombineSelection : public BaseMonoBehaviour {
public:
    using Type = CombineServantListViewItem::Type;
    using MenuState = CombineRootComponent::MenuState;
    Wired<CombineServantListMenu> servantList;

    void ShowServantList(Type type); // for the panel that is shown
    // Those chosen before stay so; `decided` hears the new ones.
    void ShowMaterialSvtList(Type type, const List<int64_t>& chosen,
                             std::function<void(const List<int64_t>& materials)> decided);
    void Back(); // closes the list; nothing was chosen
    // All about the card. Afterwards the panel or the list shows it as it is then.
    void SelectShowServant(const Ref<UserServantEntity>& card);
    void Quit();
    void wake() override;
    COMPONENT(CombineSelection)

private:
    void show(MenuState level, CombineServantListMenu::Wish wish);
    void leave(std::function<void()> behindFade);
    void EndShowServant(bool isIndividualityChanged, int32_t questId);
    Ptr<CombineRootComponent> root;
    std::function<void(const List<int64_t>&)> materialsDecided;
    bool isLeaving = false;
};
}
