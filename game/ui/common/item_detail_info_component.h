#pragma once
// Tells what a thing is: its name, a text, and of items how they look and how many the player has. For the player's
// stones it also tells how many were bought and how many were given. The caller hears the answer and closes the window.
#include "game/ui/common/question_dialog.h"

namespace game {
struct ItemEntity;
struct UserGameEntity;

class ItemDetailInfoComponent : public QuestionDialog {
public:
    static constexpr int32_t DETAIL_FONT_SIZE = 25, STONE_DETAIL_FONT_SIZE = 20; // the largest that a text gets

    Wired<Label> itemNameLabel, itemDetailLabel, stoneNumLabel, stoneNoticeLabel;
    Wired<GameObject> stoneDetailInfo;
    Ptr<GameObject> thing; // a picture of it, and how many the player has
    Ptr<Sprite> thingSprite;
    Ptr<Label> heldLabel;

    void Open(const Ref<ItemEntity>& item, CallbackFunc callback); // without one it says nothing and hears "cancelled"
    void OpenItemMsgInfo(const std::string& name, const std::string& detail, CallbackFunc callback);
    void ShowStoneDetail(const std::string& name, const std::string& detail, const Ref<UserGameEntity>& player,
                         CallbackFunc callback);
    COMPONENT(ItemDetailInfoComponent)

private:
    void showThing(const Ref<ItemEntity>& item);
    Ref<ItemEntity> shown;
};
}
