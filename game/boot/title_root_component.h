#pragma once
// The title screen: a tap logs the player in and leads to the hub, or back to where he was when the game ended. Beside
// it are the choice of a server, the clearing of downloaded and stored data, and the takeover of an account.
#include "game/common/per_player.h"
#include "game/common/scene_root_component.h"

namespace engine {
class Label;
class PopupList;
}
namespace game {
class UILineInput;

class TitleRootComponent : public SceneRootComponent {
public:
    Wired<GameObject> tapArea;
    Wired<Label> versionLabel;
    Wired<PopupList> serverList;
    Wired<GameObject> takeoverWindow;
    Wired<UILineInput> takeoverInput;

    void beginInitialize() override;
    using SceneRootComponent::beginStartUp;
    void beginStartUp() override;
    void update() override;
    void SetBoxCLient(bool isEnabled); // whether a tap is heard
    static void SetBoxclientBack();    // the publisher refused the player: he may tap again

    void OnClickTitle();
    void OnClickCacheClear();
    void OnClickDataDelete();
    void OnClickTakeover();
    void OnClickTakeoverDecide();
    void OnClickTakeoverCancel();
    void OnChangeServer();
    void callbackInputDecide(const std::string& reply); // of the takeover: the account, or "ng"
    COMPONENT(TitleRootComponent)

private:
    Task enter();
    void askToClear(const char* messageKey, std::function<void()> clear);
    void playOpeningMovie(std::function<void()> then);
    void showNotice();
    bool isWaitingForKit = false; // to let the player tap again once it knows him
    static inline bool& isNoticeShown = perPlayer<bool>();
};
}
