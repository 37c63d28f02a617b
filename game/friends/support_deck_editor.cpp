/*
 * Leads the player through questions about one support deck as a chain of coroutines: a menu opens
 * with a callback, and the code waits until that callback answers. edit() keeps showing its menu
 * and hands the choice to a step for copying, emptying or renaming. The steps share isDone: each
 * sets it, and the loop in edit() reads it, so a step the player backs out of leads to the menu
 * again. Emptying changes the deck object directly, whereas copying and renaming send a request
 * and reload the root once it succeeds.
 */
#include "game/friends/support_deck_editor.h"
#include "engine/core/answer.h"
#include "game/friends/support_select_root_component.h"
#include "game/friends/support_servant_data.h"
#include "game/masterdata/balance_config.h"
#include "game/net/reply.h"
#include "game/net/requests/follower_edit_name_request.h"
#include "game/net/requests/follower_setup_request.h"
#include "game/ui/common/deck_name_input_menu.h"

namespace game {
FIELDS(SupportDeckEditor, supportEditMenu, confirmDeckMenu, copyDeckSelectMenu, copyConfirmMenu, deckNameInputMenu)

SupportSelectRootComponent& SupportDeckEditor::root() const { return *get<SupportSelectRootComponent>(); }
void SupportDeckEditor::Init() {
    supportEditMenu->Init();
    confirmDeckMenu->Init();
    copyDeckSelectMenu->Init();
    copyConfirmMenu->Init();
    deckNameInputMenu->Init();
}
// Turns a window's Close callback into something to await, so that the next window opens only
// after this one has reported back.
template<class Window> static Answer<Told> closed(Window& window) {
    return answer<Told>([&](auto tell) { window.Close([tell]() mutable { tell(); }); });
}

// ---- the menu
Task SupportDeckEditor::edit(Ref<SupportServantData> deck, bool isEditing) {
    using Result = SupportSelectEditMenu::ResultKind;
    using Question = SupportSelectConfirmDeckMenu::DialogKind;
    for (isDone = false; !isDone;) {
        auto choice = co_await answer<Result>([&](auto tell) { supportEditMenu->Open(*deck, isEditing, tell); });
        switch (choice) {
        case Result::COPY:
            co_await closed(*supportEditMenu);
            co_await copyDeck(deck);
            break;
        // The removals ask on top of the edit menu, which stays open until the close after the
        // loop; copying and renaming close it first.
        case Result::REMOVE_ALL: co_await removeFrom(deck, Question::REMOVE_ALL); break;
        case Result::INIT_ALL: co_await removeFrom(deck, Question::INIT_ALL); break;
        case Result::REMOVE_EQUIP: co_await removeFrom(deck, Question::REMOVE_ALL_EQUIP); break;
        case Result::CHANGE_NAME:
            co_await closed(*supportEditMenu);
            co_await changeName(deck);
            break;
        case Result::CANCEL: isDone = true;
        }
    }
    // After a finished copy or rename the menu is closed already, so Close has to call back in
    // that case too, or edit() would never end.
    co_await closed(*supportEditMenu);
}
Task SupportDeckEditor::removeFrom(Ref<SupportServantData> deck, SupportSelectConfirmDeckMenu::DialogKind kind) {
    using Question = SupportSelectConfirmDeckMenu::DialogKind;
    isDone = co_await answer<bool>([&](auto tell) { confirmDeckMenu->Open(kind, *deck, tell); });
    co_await closed(*confirmDeckMenu);
    if (!isDone) co_return;
    // INIT_ALL resets the name and empties everything, REMOVE_ALL keeps the name, and
    // REMOVE_ALL_EQUIP takes only the equipment and leaves the servants.
    if (kind == Question::INIT_ALL) deck->ResetDeckName();
    for (int32_t place = 0; place < BalanceConfig::SupportDeckMemberMax; ++place) {
        if (kind != Question::REMOVE_ALL_EQUIP) deck->removeServantData(place);
        deck->removeEquipData(place);
    }
    root().setEditUI(true);
}

// ---- copies
Task SupportDeckEditor::copyDeck(Ref<SupportServantData> deck) {
    for (isDone = false; !isDone;) {
        auto target = co_await answer<int32_t>([&](auto tell) {
            copyDeckSelectMenu->Open(root().decks(), [tell](int32_t deckId) mutable { tell(deckId); });
        });
        // Giving up here leaves isDone false, which brings edit() back to its menu.
        if (target < 1) break;
        // Deck ids count from 1 and the list from 0: answer 3 means the entry at index 2.
        auto& onto = root().decks().at(size_t(target - 1));
        // Refusing the confirmation leads back to the choice of a target; success ends both loops.
        for (bool isWanted = true; isWanted && !isDone;) {
            isWanted = co_await answer<bool>([&](auto tell) { copyConfirmMenu->Open(*deck, *onto, tell); });
            if (!isWanted) break;
            isDone =
                bool(co_await replyTo<FollowerSetupRequest>(*deck, *onto)); // after a refusal the question still stands
        }
        co_await closed(*copyConfirmMenu);
    }
    co_await closed(*copyDeckSelectMenu);
    if (isDone) root().reload();
}

// ---- the name
Task SupportDeckEditor::changeName(Ref<SupportServantData> deck) {
    // An answer carries one value, so the two arguments of the callback travel together.
    struct Name {
        bool isDecided = false;
        std::string text;
    };
    auto name = co_await answer<Name>([&](auto tell) {
        deckNameInputMenu->Open(deck->deckName(), deck->getDefaultDeckName(),
                                [tell](bool isDecided, const std::string& text) mutable { tell({isDecided, text}); });
    });
    co_await closed(*deckNameInputMenu);
    // An empty name counts as a cancelled one. isDone is settled before the request, so edit()
    // ends even if the rename is refused; only the reload depends on the reply.
    isDone = name.isDecided && !name.text.empty();
    if (!isDone) co_return;
    if (co_await replyTo<FollowerEditNameRequest>(deck->deckId(), name.text)) root().reload();
}
}
