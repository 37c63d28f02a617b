#pragma once
// What conquered territories sent: an icon for each item, with how many came and how many the player has now.
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/parts/item_icon.h"

namespace game {
struct GiftEntity;

class EventConquestGetIconComponent : public ItemIconComponent {
public:
    Ptr<Label> possessionCounterLabel, possessionNameLabel;
    Ptr<Sprite> possessionLabelBG;
    int32_t possesionCouterLabelMaxWidth = 110;
    void setPossessionCounterLabel(int32_t posCount, int32_t getCount, bool isMax); // red when no more fit
    COMPONENT(EventConquestGetIconComponent)
};

class EventConquestGetDialog : public BaseDialog {
public:
    enum class State : int32_t { INIT, OPEN, INPUT, CLOSE };
    using ClickDelegate = std::function<void()>;
    using Gifts = List<Ref<GiftEntity>>;
    static constexpr float ICON_SCALE_SIZE = 0.85f, TYPE_SPRITE_POS_Y = -63;
    static constexpr int32_t NORMAL_FONT_SIZE = 30, SMALL_FONT_SIZE = 24;
    Template<EventConquestGetIconComponent> itemIcon;
    Wired<Label> titleLabel, itemGetDetailLabel;
    Wired<Grid> itemIconGrid;

    void Init();
    // The dialog stays until the caller closes it.
    void Open(const Gifts& rewards, const std::string& title, const std::string& detail, ClickDelegate closeCb);
    void Close(Callback callback = {});
    void OnClickClose();
    std::string closeBtnPath() const override { return "Window/CloseButton"; }
    COMPONENT(EventConquestGetDialog)

private:
    static int32_t heldOf(int32_t itemId);
    State state = State::INIT;
    ClickDelegate closeFunc;
};
}
