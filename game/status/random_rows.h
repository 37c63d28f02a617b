#pragma once
// Rows about random pictures: whether the servant shows them, for its owner and as a support, and which picture it
// shows as a support otherwise.
#include "game/status/servant_status_list_view_manager.h"

namespace game {
class ServantStatusListViewItemDrawRandomLimitCountSetting : public ServantStatusListViewItemDraw {
public:
    enum class MaskType : int32_t { // what already decides it
        NONE,
        NOT_COMBINE, // the servant never rose, so it has one picture only
        ENABLE_OWN_ALL_OPTION,
        ENABLE_SUPPORT_ALL_OPTION,
        ENABLE_ALL_OPTION
    };
    Wired<UICommonButton> myServantButton, supportServantButton, maskButton;
    Wired<Label> myServantLabel, myServantExplanation, supportServantLabel, supportServantExplanation, informationLabel;
    Wired<Sprite> maskSprite;

    Kind GetKind() const override { return Kind::RANDOM_LIMIT_COUNT_SETTING; }
    void ModifyRandomLimitCountSetting(Item& item) override { draw(item); }
    void wake() override;
    COMPONENT(ServantStatusListViewItemDrawRandomLimitCountSetting)

protected:
    void draw(Item& item) override;

private:
    void SetupMask(MaskType type);
};

class ServantStatusListViewItemDrawRandomLimitCountSupport : public ServantStatusListViewItemDraw {
public:
    static constexpr int32_t BUTTON_LABEL_MAX_WIDTH = 110;
    Wired<UICommonButton> reflectOwnSettingButton, maskButton;
    WiredList<UICommonButton> limitCountButtonList; // stages, then costumes
    Wired<Sprite> maskSprite;
    Wired<Label> informationLabel;

    Kind GetKind() const override { return Kind::RANDOM_LIMIT_COUNT_SUPPORT; }
    void ModifyRandomLimitCountSupport(Item& item) override { draw(item); }
    void ModifyRandomLimitCountSetting(Item& item) override { draw(item); }
    void wake() override;
    COMPONENT(ServantStatusListViewItemDrawRandomLimitCountSupport)

protected:
    void draw(Item& item) override;

private:
    static void SetButtonText(UICommonButton& button, const std::string& text, bool isOpen, bool isSelected);
    void Layout(int32_t shown);
};
}
