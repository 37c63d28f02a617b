#pragma once
// Raises one of a servant's command cards with items: the more it has, the dearer each of them gets.
#include "game/combine/command_card_control.h"

namespace game {
class UISliderWithButton;

// How many items to use: what the card has then, and what it costs.
class CommandCardExceedConfirmDialog : public QuestionDialog {
public:
    struct Wish {
        Ref<UserServantEntity> owner;
        int32_t cardIndex = 0, param = 0; // what the card has now
        int32_t itemId = 0;
    };
    Wired<CombineCommandCardComponent> previousCommandCard, afterCommandCard;
    Wired<Label> descriptionLabel, previousStatusLabel, afterStatusLabel, itemNameLabel, itemCountLabel;
    Wired<Label> requiredQpLabel, requiredQpText, userQpLabel, userQpText;
    Wired<UISliderWithButton> sliderWithButton;

    void Open(const Wish& wish, CallbackFunc callback);
    int32_t Count() const { return count; }
    static int32_t requiredQp(int32_t param, int32_t step, int32_t count); // of all steps together
    void OnSliderValueChange();
    COMPONENT(CommandCardExceedConfirmDialog)

private:
    void showCount();
    int32_t now = 0, value = 0, count = 1;
};

class CommandCardExceedControl : public CommandCardControl {
public:
    Wired<CommandCardExceedConfirmDialog> commandCardExceedConfirmDialog;

    std::vector<CombineQuestion> questions() const override { return {}; }
    void confirm(Shown tell) override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity& base) const override;
    COMPONENT(CommandCardExceedControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::COMMAND_CARD_EXCEED; }
    ListType baseList() const override { return ListType::COMMAND_CARD_EXCEED_BASE; }
    const char* guidance() const override { return "COMMAND_CARD_EXCEED_SELECT_BASE_HEADER_MSG"; }
    const char* cardGuidance() const override { return "COMMAND_CARD_EXCEED_SELECT_COMMAND_CARD_MSG"; }
    void showCards() override;
    void showCard() override;

private:
    int32_t param(int32_t index) const;
    int32_t raisedIndex = 0, raisedFrom = 0; // the card of the last request, and what it had before
    int32_t itemId = 0;                      // what raises cards now; 0: nothing does
};
}
