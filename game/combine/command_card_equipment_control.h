#pragma once
// Opens the places for command codes on a servant's cards, and puts codes there, replaces and removes them.
//
// There are two sets of rules. By the newer one (IsEventStart) a code comes off and is kept, and a place can be closed
// again; by the older one a replaced code is lost and taking one off costs an item, so the player is asked more.
#include "game/combine/command_card_control.h"

namespace game {
class CombineCommandCardEquipmentComponent;
class CommandCodeEffectComponent;

class CommandCardEquipmentControl : public CommandCardControl {
public:
    Wired<GameObject> commandCardInfoObj, commandCardNotEquippedInfoObj; // of a code, or in its place
    Wired<CombineCommandCardEquipmentComponent> commandCardEquipmentIcon;
    Wired<Label> overwriteWarningLabel, commandCardNotEquippedDetail;
    Wired<UICommonButton> lockButton, removeButton, replaceButton, cancelButton;
    // What the player sees of each deed: on the card, and where the code is shown large.
    Template<CommandCodeEffectComponent> lockEffect, unlockEffect, commandCodeFlashEffect, commandCodeAppearEffect,
        commandCodeDetachEffect, commandCardDetachEffect, commandCodeOverwriteEffect, commandCardOverwriteEffect,
        commandCodeReplaceEffect;
    Wired<GameObject> detachEffectPos; // where a code goes that is taken off

    static bool IsEventStart();
    void confirm(Shown tell) override;
    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    int32_t shows() const override { return 0; }
    Task showGrown(std::string reply) override;
    CombineFeed feed(int32_t) const override { return {}; }
    void openResult(int32_t, const CombineGrown&, Shown tell) override { tell(true); }
    bool isFinished(const UserServantEntity&) const override { return false; }

    void OnLockCommandCardEquipment() { begin(Action::LOCK); }
    void OnRemoveCommandCardEquipment() { begin(Action::REMOVE); }
    void OnReplaceCommandCardEquipment();
    void OnReplaceReset(); // back to the code that is there
    void OnClickEmptyEquip();
    void wake() override;
    COMPONENT(CommandCardEquipmentControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::COMMAND_CODE; }
    ListType baseList() const override { return ListType::COMMANDCARD_BASE; }
    const char* guidance() const override { return "COMBINE_COMMAND_CODE_BASE_SELECT_HEADER_MSG"; }
    const char* cardGuidance() const override { return "COMBINE_COMMAND_CODE_CARD_SELECT_MSG"; }
    const char* cardHeader() const override { return "COMBINE_COMMAND_CODE_CARD_SELECT_HEADER_MSG"; }
    void showCards() override;
    void showCard() override;
    bool isOpenedAgain() const override;
    bool touched() override;
    void forgetCard() override;
    void clear() override;

private:
    enum class Action { UNLOCK, ATTACH, REPLACE, LOCK, REMOVE };
    void begin(Action wanted);
    void showCode(const Ref<UserCommandCodeEntity>& attached, const Ref<UserCommandCodeEntity>& chosen);
    void ShowCommandCodeList();
    Task playEffect();
    CombineQuestion payment(const char* title, const char* message, std::string warning) const;
    int64_t place(int32_t index) const; // below 0 closed, 0 empty, else the code
    Ref<UserCommandCodeEntity> attachedCode() const;
    Ref<UserCommandCodeEntity> chosenCode() const;

    Action action{};             // about which the player is asked
    std::optional<Action> asked; // by a button of its own; the large one does what the card offers
    int64_t chosenId = 0;        // from the list, for the touched card
    int32_t chosenFor = -1;      // that card
    int32_t changedIndex = -1;   // the card of the last request, what was on it and what was to come
    Ref<UserCommandCodeEntity> codeBefore, codeAfter;
};
}
