#pragma once
// The pieces that an event's board game hands out, on the board where they are collected. A tap shows one large.
#include "game/event/event_reward_panel.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/common/busy_sign.h"

namespace engine {
class Atlas;
class Label;
class Sprite;
}
namespace game {
class UICommonButton;
struct EventBoardGameTokenEntity;

class EventBoardGameTokenItem : public BaseMonoBehaviour { // one piece; without a picture nobody has it
public:
    Wired<Sprite> tokenImage;
    Wired<Label> tokenNameLabel;
    Ptr<UICommonButton> button;
    void SetItem(Atlas* atlas, const Ref<EventBoardGameTokenEntity>& token, bool haved);
    COMPONENT(EventBoardGameTokenItem)
};

class EventBoardGameTokenInfoDialog : public BaseDialog {
public:
    Wired<EventBoardGameTokenItem> token;
    Wired<Label> nameLabel;
    Wired<Sprite> bgImage; // an event's own, in place of the frame
    Wired<GameObject> frame;
    void OpenInfo(Atlas* atlas, const Ref<EventBoardGameTokenEntity>& row);
    void OnClickClose();
    COMPONENT(EventBoardGameTokenInfoDialog)
};

class EventTokenPanel : public EventRewardPanel {
public:
    static constexpr int32_t maxListCount = 52;
    Template<EventBoardGameTokenItem> tokenPrefab;
    Wired<GameObject> parentObject;
    Wired<EventBoardGameTokenInfoDialog> tokenInfoDialog;
    Wired<Label> countLabel;
    Wired<Sprite> board;
    Vec2 arrangementPich{54, 58};

    Type kind() const override { return Type::EVENT_BOARD_GAME_TOKEN; }
    void Open(const EventRewardSceneEntity& row) override;
    void Quit() override;
    void takeRoomOfTabs(float height) override; // it lies in the middle of what it gets
    void destroyed() override { Quit(); }
    COMPONENT(EventTokenPanel)

private:
    void SetArrangement(Atlas* atlas);
    int32_t eventId = 0;
    bool isLoading = false;
    BusySign busy; // until the pieces lie there
};
}
