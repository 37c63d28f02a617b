#pragma once
// The page with the game's music. A tap plays a piece, which stays the room's music for the visit; a second one stops
// it. Some pieces wait for the player's progress, others can be had for items, after ten seconds to try them.
//
// The device remembers what was played: everything else that is open shows as new.
#include "game/effect/common_effect_component.h"
#include "game/figure/held_assets.h"
#include "game/room/my_room_page.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;
struct BgmEntity;
struct BgmReleaseEntity;
struct ItemEntity;
struct ShopEntity;

struct SoundPlayerListViewItem : ListViewItem {
    enum class OPEN_TYPE : int32_t { OPEN, LOCK_ITEM, LOCK };
    SoundPlayerListViewItem(int32_t index, Ref<BgmEntity> bgm);
    static bool isBgmLock(int32_t bgmId, std::string& notOpenStr); // tells what it waits for
    std::string getTitleName() const;                              // in one line
    Ref<BgmEntity> bgmEntity;
    Ref<ShopEntity> shop; // that sells it
    OPEN_TYPE openType = OPEN_TYPE::OPEN;
    std::string notOpenStr;
    bool isPlaySound = false, isNew = true;
};

class SoundPlayerShopItemComponent : public BaseMonoBehaviour { // something that a piece costs
public:
    Wired<ItemIconComponent> itemIconComp;
    Wired<Label> needTitleLb, needNumLb, haveNumLb;
    void setItemInfo(int32_t itemId, int32_t price);
    void OnClickItem(); // tells what it is
    COMPONENT(SoundPlayerShopItemComponent)

private:
    Ref<ItemEntity> itemEnt;
};

// The light in which a piece opens. Its clip tells when the row changes behind it, when the button comes, and the end.
class SoundPlayerOpenEffectComponent : public CommonEffectComponent {
public:
    Callback changeUiCallback, playIconAnimCallback, animEndCallback;
    void changeUIFunc() { changeUiCallback(); }
    void playIconAnimFunc() { playIconAnimCallback(); }
    void animEndFunc() { animEndCallback(); }
    COMPONENT(SoundPlayerOpenEffectComponent)
};

class SoundPlayerListViewObject : public ListViewObject {
public:
    Wired<Label> titleLabel, infoLabel;
    Wired<Sprite> logoIcon, playIcon, lockIcon, newIcon;
    Wired<GameObject> playEffectAttachObj;
    Wired<GameObject> blackMask;
    Wired<GameObject> itemInfoParent; // has a SoundPlayerShopItemComponent for each thing that a piece may cost
    void applyUi();
    Task startOpenAnim(Ptr<GameObject> effect); // the row changes also without one
    COMPONENT(SoundPlayerListViewObject)
};

class SoundPlayerListViewManager : public ListViewManager {
public:
    using Item = SoundPlayerListViewItem;
    std::function<void(Item&)> onTap;
    Ptr<GameObject> playEffect; // beside the piece that plays
    void CreateList();
    std::vector<Item*> items() const;
    void refresh(const SoundPlayerListViewItem* without = nullptr); // the cells, but for one that changes by itself
    void OnClickListView(ListViewObject* cell);
    COMPONENT(SoundPlayerListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class SoundPlayerComponent : public MyRoomPage {
public:
    static constexpr float LISTENING_TIME = 10;
    static constexpr const char* SOUND_PLAYER_NEW_KEY = "SoundPlayerNewKey";
    Wired<SoundPlayerListViewManager> soundPlayerListViewManager;
    Wired<Label> canPlaySoundCnt;

    Kind kind() const override {
        return {TitleKind::SOUND_PLAYER,
                Beside::ALL,
                {3, "MYROOM_MENU_NAME_2", "img_myroom_2", "MYROOM_HELP_SOUND_PLAYER_EXPLANATION"}};
    }
    Task enter() override;
    Task leave() override;
    void quit() override;

    static bool checkOpen(const BgmReleaseEntity& rule);
    static void CreateContinueDeviceSaveData(); // this device has taken over an account, whose music counts as played
    static void LoginProcess();
    COMPONENT(SoundPlayerComponent)

private:
    void OnSelectSound(SoundPlayerListViewItem& item);
    void showCounts();
    Task offer(Ref<SoundPlayerListViewItem> item);
    void giveBack();
    GameObject* effect(const std::string& name); // a new one, unseen yet; or nothing
    Task trialListening(std::string cue);
    void stopTrialListening();
    std::vector<int32_t> played;
    HeldAssets effects{*this, [] {}};
    std::optional<std::string> backupBgmName; // while another one is tried
};
}
