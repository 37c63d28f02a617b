#pragma once
// What the present box asks and tells: what "receive all" takes and what came lately, what didn't fit, what event
// points have reached, and which presents are shown.
#include "game/cards/list_sort_menu.h"
#include "game/common/kinds/scene_list.h"
#include "game/ui/common/question_dialog.h"
#include "game/ui/common/text_label_scroll_dialog.h"

namespace engine {
class Grid;
class ScrollView;
}
namespace game {
struct EventPointReward;
// A text to scroll, with a line about it.
class UserPresentDialog : public TextLabelScrollDialog {
public:
    Wired<Label> subtitle;
    Wired<GameObject> decideButton, closeButton;
    void OpenRecieve(const std::string& message, Callback closeAction, Callback decideAction);
    void OpenHistory(const std::string& message, Callback closeAction);
    COMPONENT(UserPresentDialog)

private:
    void show(const std::string& key, const std::string& message, bool isQuestion, Callback close, Callback decide);
};

// Some presents found no room: leads to where room can be made.
class UserPresentBoxErrorDialog : public QuestionDialog {
public:
    enum class JUMP_TYPE : int32_t { SERVANT, EQUIP, COMMAND_CODE };
    Wired<UICommonButton> shopButton, combineButton, warehouseButton;

    // `callback` hears whether the player leaves for another screen.
    void Open(const std::string& message, JUMP_TYPE type, CallbackFunc callback);
    void OnClickShopButton() { ChangeScene(SceneList::Type::Shop); }
    void OnClickCombineButton() { ChangeScene(SceneList::Type::Combine); }
    void OnClickWarehouseButton() { ChangeScene(SceneList::Type::Warehouse); }
    COMPONENT(UserPresentBoxErrorDialog)

private:
    void ChangeScene(SceneList::Type scene);
    JUMP_TYPE jumpType = JUMP_TYPE::SERVANT;
};

// What event points that came with presents have reached: names on the left, what they are on the right.
class UserPresentBoxEventPointRewardDialog : public QuestionDialog {
public:
    static constexpr float BASE_MESSAGE_WIDTH = 650, MESSAGE_GAP = 10; // of both columns; half of what lies between
    Wired<ScrollView> scrView;
    Wired<Label> itemLabel, numLabel;
    void Open(const EventPointReward& evpReward, CallbackFunc callback);
    COMPONENT(UserPresentBoxEventPointRewardDialog)
};

// The kinds of presents that are shown.
class PresentBoxFilterSelectMenu : public ListSortMenu {
public:
    Wired<Grid> buttonGrid;
    Template<UICommonButton> templateButton;

    void Open(const Ref<ListViewSort>& sort, CallbackFunc callback);
    void OnClickAllSelect() { setAll(true); }
    void OnClickInitialize() { setAll(false); }
    COMPONENT(PresentBoxFilterSelectMenu)

protected:
    bool isChanged() const override;

private:
    void setAll(bool isOn);
    void showButtons();
    std::vector<Ptr<UICommonButton>> buttons;
};
}
