#pragma once
// What the player does to a support deck as a whole: name, copy, empty it. One chain of questions at a time; the
// screen's root (beside it, on the same object) shows what came of it.
#include "game/friends/support_deck_dialogs.h"

namespace game {
class SupportDeckNameInputMenu;
class SupportSelectRootComponent;

class SupportDeckEditor : public BaseMonoBehaviour {
public:
    Wired<SupportSelectEditMenu> supportEditMenu;
    Wired<SupportSelectConfirmDeckMenu> confirmDeckMenu;
    Wired<SupportSelectCopyDeckSelectMenu> copyDeckSelectMenu;
    Wired<SupportSelectConfirmCopyMenu> copyConfirmMenu;
    Wired<SupportDeckNameInputMenu> deckNameInputMenu;

    Task edit(Ref<SupportServantData> deck, bool isEditing);
    Task changeName(Ref<SupportServantData> deck);
    void Init(); // closes whatever is open
    COMPONENT(SupportDeckEditor)

private:
    Task copyDeck(Ref<SupportServantData> deck); // until he has copied it, or gives up
    Task removeFrom(Ref<SupportServantData> deck, SupportSelectConfirmDeckMenu::DialogKind kind);
    SupportSelectRootComponent& root() const;
    bool isDone = false; // what the last of them was asked for
};
}
