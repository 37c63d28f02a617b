#pragma once
// An event's box: a known number of prizes, drawn for an event's item, until the player changes to the next box.
#include "game/event/event_reward_panel.h"
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/userdata/user_item.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class BoxGachaItemListViewManager;
class BoxGachaResultEffectComponent;
class ShopPriceComponent;
class UICommonButton;

class BoxGachaPanel : public EventRewardPanel {
public:
    Wired<BoxGachaItemListViewManager> boxGachaListViewManager;
    Wired<BoxGachaResultEffectComponent> boxGachaResultComp;
    Wired<GameObject> mainDisplay, boxGachaInfo, limitInfo;
    Wired<Label> gachaNumLb, limitResetNumLb, eventGachaAllNumLb, boxGachaEndTimeLabel, multiNumLabel;
    Wired<ShopPriceComponent> eventBoxGachaItemInfo, singleBoxGachaInfo, multiBoxGachaInfo;
    Wired<UICommonButton> oneBtn, multiGachaBtn, resetBtn, boxGachaDetailBtn;
    // The event's own; without them there are words.
    Wired<Sprite> lineupInfoSprite, allNumTitleSprite, infoTxtSprite, resetTxtSprite;
    Wired<Sprite> onePointNumImg, oneGachaTimeSprite, multiPointNumImg, gachaTimeSprite;
    Wired<GameObject> resetWord, oneWord;

    Type kind() const override { return Type::BOX_GACHA; }
    void Open(const EventRewardSceneEntity& row) override;
    void Quit() override;
    void Refresh() override {
        if (lottery) showOffer();
    }
    bool IsInput() const override { return !isBusy; }
    void takeRoomOfTabs(float height) override;
    void update() override;

    void ClickOneGacha();
    void ClickMultiGacha();
    void ClickResetGachaBtn();
    void OnClickDetail();
    COMPONENT(BoxGachaPanel)

private:
    void showBox();
    void showOffer();
    void SetBoxGachaInfoImg();
    int32_t affordable() const; // draws, of what is left in the box
    void awaitChoice();
    Task begin();
    Task exeBoxGacha(int32_t count);
    Task requestGachaReset();
    void countReset();
    Task tell(std::string message);
    std::string resetMessage(bool isTarget) const;
    std::string resetResultMessage(bool isTarget) const;

    Ref<BoxGachaEntity> lottery;
    Ref<UserBoxGachaEntity> progress; // nothing before the first draw
    int32_t baseId = 0;
    std::vector<int32_t> lastDrawn; // what the prizes' rows mark
    int64_t shownAt = 0;
    bool isLimitBox = false, isBusy = false;
};
}
