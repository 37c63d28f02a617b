#pragma once
// The window in which a new player types the name of his master and chooses between two figures.
//
// The confirm button takes only names that others can see and read. Before the first login the choice is kept on this
// device, afterwards the server is asked; a name that it refuses is typed anew.
#include "game/ui/common/base_dialog.h"

namespace engine {
class Button;
class CenterOnChild;
class ScrollView;
class WrapContent;
}

namespace game {
class CommandSpellIconComponent;
class UILineInput;

class UserNameEntryComponent : public BaseMonoBehaviour {
public:
    Wired<UILineInput> entryNameInput;
    Wired<Button> confirmBtn;
    Wired<Sprite> confirmTxt;
    Ptr<Sprite> backSkinSprite;
    WiredList<GameObject> masterFigureBaseList;
    Wired<ScrollView> scrollView;
    Wired<WrapContent> loopCtr;
    Wired<CommandSpellIconComponent> cmdSpellIconFemale, cmdSpellIconMale;
    Wired<Label> mInfoLabelMain, mInfoLabelSub, mInfoLabelInput, mInfoLabelFlick;
    Wired<GameObject> mArrowRightRoot, mArrowLeftRoot;

    void open(Callback closed_act);
    void close();
    void onChangeInput();
    void onClickInput();
    void onClickArrow();
    int32_t getGendetType() const { return genderType_; }
    void OnCenterOnChildFinished();
    void update() override;
    static bool isAcceptable(const std::string& name);
    static std::string hint(const std::string& name, std::string_view usual); // why a name isn't, or the usual text
    COMPONENT(UserNameEntryComponent)

private:
    void setEntry();
    void setCmdSpellImg(int32_t gtype);
    void enableConfirm(bool isEnabled);
    std::string name() const;
    void openConfirm();
    void endConfirm(bool res);
    void requestUserNameChange();
    void callbackUserNameChange(const std::string& result);
    Ptr<CenterOnChild> centerChild_;
    std::vector<Ptr<GameObject>> masterFigureList_;
    int32_t genderType_ = 0, cellWidth_ = 1;
    Callback mClosedAct_;
};
}
