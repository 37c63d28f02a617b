/*
 * A scene root around a single CharaGraphListMenu: starting, the back button and quitting are all
 * handed on to that menu, so the scene keeps no state of its own.
 */
#pragma once
// The scene with all that the player owns.
#include "game/cards/cards_root_component.h"
#include "game/cards/chara_graph_list_menu.h"

namespace game {
class ServantListRootComponent : public CardsRootComponent {
public:
    Wired<CharaGraphListMenu> charaGraphListMenu;
    void Init() override;
    COMPONENT(ServantListRootComponent)

protected:
    TitleInfoControl::TitleKind titleKind() const override { return TitleInfoControl::TitleKind::FORM_SVT_LIST; }
    void OnClickBack() override { charaGraphListMenu->OnClickBack(); }
    void Quit() override { charaGraphListMenu->Init(); }
};
}
