#pragma once
// Somebody is found by his friend code: the player types it, sees who it is, and asks for friendship or follows him.
#include "game/ui/common/base_menu.h"

namespace engine {
class Label;
class TextInput;
}
namespace game {
class FriendIconComponent;
class UICommonButton;
struct FriendOperation;
struct OtherUserGameEntity;

class FriendSearchMenu : public BaseMenu {
public:
    static constexpr size_t CODE_LENGTH = 12;
    Wired<Label> myAddressLabel;
    Wired<TextInput> searchDataInput;
    Wired<UICommonButton> decideButton;
    std::function<void(const std::string& friendCode)> onSearch;

    void Open(); // with an empty code
    void OnChangeServerInput();
    void OnClickDecide();
    void OnClickCopy();
    void wake() override;
    COMPONENT(FriendSearchMenu)

private:
    std::string searched; // the code that was looked up last: what is typed behind it takes its place
};

class FriendSearchResultMenu : public BaseMenu {
public:
    Wired<Label> titleLabel, decideWord;
    Wired<UICommonButton> decideButton, followButton;
    Wired<FriendIconComponent> friendIcon;
    std::function<void(const FriendOperation& operation, const Ref<OtherUserGameEntity>& player)> onOperation;

    void Open(const Ref<OtherUserGameEntity>& player, int32_t classPos);
    void changeClass(int32_t classPos);
    void OnClickDecide();
    void OnClickFollow();
    void OnClickCancel();
    COMPONENT(FriendSearchResultMenu)

private:
    Ref<OtherUserGameEntity> otherUserGameEntity;
};
}
