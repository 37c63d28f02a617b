#pragma once
// The player's own card: his figure, name, message and level, what he owns, and how long he has been here. He can
// change what others see of him. It is a page of his room, and a window that the hub opens
// (CommonUI::OpenMasterProfile).
#include "game/room/my_room_page.h"
#include "game/ui/common/deck_name_input_menu.h"

namespace engine {
class ProgressBar;
class TextInput;
}
namespace game {
class CommandSpellIconComponent;
class CommandSpellWindowComponent;
class ExUITexture;
class ItemIconComponent;
class UIMasterFigureTextureOld;
struct UserGameEntity;

class UserNameInputMenu : public DeckNameInputMenu {
public:
    Wired<Label> nameText; // the present one
    void OpenChangeNameWindow(const std::string& name, CallbackFunc callback);
    COMPONENT(UserNameInputMenu)

protected:
    Words words() const override { return {"CHANGE_NAME_TITLE", "CHANGE_TITLE", "", ""}; }
};
class UserMessageInputDlg : public DeckNameInputMenu {
public:
    void Open(const std::string& message, CallbackFunc callback);
    void update() override;
    COMPONENT(UserMessageInputDlg)

protected:
    Words words() const override { return {"MESSAGE_CHANGE_TITLE", "MESSAGE_CHANGE_EXPLANATION", "", ""}; }
    bool mayBeEmpty() const override { return true; } // which takes the message away

private:
    bool isFirstSelected = false; // since it opened: he writes a new one, not on at the end of the old one
};

// Month and day, without the year. Other days than the calendar has are told, and typed anew.
class InputUserBirthDayWindow : public QuestionDialog {
public:
    Wired<Label> noticeLb;
    Wired<TextInput> birthMonthInput, birthDayInput;
    struct Day {
        int32_t month = 0, day = 0; // 0: the player has thought better of it
    };
    void OpenInputBirthDayWindow(std::function<void(Day)> callback); // also when it is still open, for another try
    void OnChangeInput();
    void wake() override;
    COMPONENT(InputUserBirthDayWindow)

private:
    std::optional<Day> typed() const;
    void hear(bool isDecide, std::function<void(Day)> callback);
};

class MstHaveItemInfoComponent : public BaseMonoBehaviour { // how much the player has of one thing
public:
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> itemNameLabel, itemNumTxt;
    int32_t imageId = 0; // an ImageItem::Id
    void setItemInfo(const UserGameEntity& player);
    COMPONENT(MstHaveItemInfoComponent)
};

class MstProfileComponent : public BaseMonoBehaviour {
public:
    Wired<UIMasterFigureTextureOld> masterFigure;
    Wired<Label> userNameTxt, genderTypeLb, messageLabel, birthDayLb, friendCodeLb, loginLb;
    Wired<Label> userLevelLb, userMaxLvLb, userExpLb;
    Wired<Sprite> profileBg, nameLine; // of gold for those who have seen the festival
    Wired<GameObject> setBirthBtn;     // until he has told it
    Wired<ProgressBar> expBar;
    Wired<CommandSpellIconComponent> cmdSpellIcon;
    Wired<Label> recoverTimeLb;
    Wired<CommandSpellWindowComponent> cmdSpellWinComp;
    Wired<UserNameInputMenu> changeNameWindow;
    Wired<UserMessageInputDlg> userMessageInputDlg;
    Wired<InputUserBirthDayWindow> inputBirthDayWindow;

    void showMstProfile(); // and again after a change
    void hideMstProfile();
    void OpenExpInfo();
    void onClickCmdSpell();
    void OnClickNameChangeBtn();
    void onClickMessageChange();
    void genderChange();
    void showSetBirthDayDlg();
    void setCommandSpellInfo(); // each second
    COMPONENT(MstProfileComponent)

private:
    using Turn = std::shared_ptr<void>; // one change at a time: as long as somebody has it, the next one waits
    Turn begin();                       // nothing: it isn't over yet
    Task edit(Turn turn, bool isName);
    Task send(Turn turn, std::string name, int32_t gender, std::string message);
    Task setBirthDay(Turn turn);
    Ref<UserGameEntity> player;
    std::weak_ptr<void> editing;
};

class MasterProfilePage : public MyRoomPage { // in the room
public:
    Kind kind() const override {
        return {
            TitleKind::PROFILE, {}, {4, "MYROOM_MENU_NAME_3", "img_myroom_3", "MYROOM_HELP_MST_PROFILE_EXPLANATION"}};
    }
    Task enter() override;
    Task leave() override;
    COMPONENT(MasterProfilePage)
};

class MasterProfileWindow : public BaseMonoBehaviour { // over the hub, before the room's background
public:
    Wired<TitleInfoControl> titleInfo;
    Wired<ExUITexture> bgTexture;
    void ShowMstProfile(std::function<void(bool)> callback); // the player wants to go back
    void wake() override;
    COMPONENT(MasterProfileWindow)
};
}
