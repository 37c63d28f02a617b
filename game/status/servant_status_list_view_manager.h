#pragma once
// The status tab: a column of rows of different kinds, from top to bottom. What is shown decides which kinds there are;
// each kind has a template below CommonUI/ServantStatus/ and a drawer that fills it.
//
// All rows are made at once and share what the dialog knows about the card. After a change the dialog sets a mode that
// redraws what depends on it. Taps are told once: the next one needs SetMode(INPUT, …) again.
#include "game/status/growing_draw.h"
#include "game/status/servant_status_list_view_item.h"

namespace engine {
class ProgressBar;
class ScrollView;
}
namespace game {
class ServantStatusListViewManager;
class ServantStatusListViewObject;
class UICommonButton;

// Fills a row.
class ServantStatusListViewItemDraw : public ServantStatusGrowingDraw {
public:
    using Item = ServantStatusListViewItem;
    enum class Kind : int32_t {
        NONE,
        MAIN,
        EQUIP_MAIN,
        EQUIP,
        SKILL,
        CLASS_SKILL,
        NP,
        COMMAND,
        FACE,
        FLAVOR_TEXT,
        TERMINAL,
        EQUIP_SKILL,
        PORTRAIT,
        COMMAND_CODE_SKILL,
        SERVANT_QUEST,
        TREASURE_DEVICE_SPEED,
        CHANGE_VOICE,
        RANDOM_LIMIT_COUNT_SUPPORT,
        RANDOM_LIMIT_COUNT_SETTING
    };
    enum class DispMode : int32_t { INVISIBLE, INVALID, VALID, INPUT };

    virtual Kind GetKind() const { return Kind::NONE; }
    void SetItem(const Ref<Item>& item, DispMode mode);
    // Each redraws what depends on one thing.
    virtual void ModifyCommandCard(Item&) {}
    virtual void ModifyFace(Item&) {}
    virtual void ModifyStatus(Item&) {} // pictures that had to be loaded are there
    virtual void ModifyPortrait(Item&) {}
    virtual void ModifyRandomLimitCountSupport(Item&) {}
    virtual void ModifyRandomLimitCountSetting(Item&) {}
    COMPONENT(ServantStatusListViewItemDraw)

protected:
    virtual void draw(Item&) {}
    ServantStatusListViewManager& list() const;
    void onTap(UICommonButton& button, std::function<void()> tell);
    void explain(const char* key);

private:
    DispMode dispMode = DispMode::INVISIBLE;
};

class ServantStatusListViewObject : public BaseMonoBehaviour {
public:
    using Item = ServantStatusListViewItem;
    using Draw = ServantStatusListViewItemDraw;
    Wired<GameObject> dispObject; // has the drawer

    void SetItem(const Ref<Item>& item); // drawn, without taking touches
    void SetInput(bool isInput);
    void SetupDisp();
    Draw* ItemDraw() const;
    Draw::Kind GetKind() const { return ItemDraw() ? ItemDraw()->GetKind() : Draw::Kind::NONE; }
    int32_t GetSize() const; // its height
    void OnClick();
    GameObject& build() override;
    COMPONENT(ServantStatusListViewObject)

private:
    Ref<Item> mainInfo;
};

class ServantStatusListViewManager : public BaseMonoBehaviour {
public:
    using Item = ServantStatusListViewItem;
    using Kind = ServantStatusListViewItemDraw::Kind;
    enum class InitMode : int32_t {
        NONE,
        INPUT,
        VALID,
        BATTLE, // nothing depends on the figure in battle
        COMMAND,
        FACE,
        STATUS,
        PORTRAIT,
        MODIFY,
        RANDOM_LIMIT_COUNT_SUPPORT,
        RANDOM_LIMIT_COUNT_SETTING
    };
    enum class ResultKind : int32_t { // the number that comes with it
        SELECT,                       // the row's kind
        EQUIP1,
        EQUIP1_STATUS,
        COMMAND, // of the picture, stages first and then costumes; so the next two
        FACE,
        PORTRAIT,
        COMMAND_CODE,               // the card's place
        SERVANT_QUEST,              // the quest
        TREASURE_DEVICE_SPEED,      // 0 to 2
        CHANGE_VOICE,               // 0 or 1
        RANDOM_LIMIT_COUNT_SUPPORT, // -1 for the own setting, 0 to 3 stages, from 4 costumes
        RANDOM_LIMIT_COUNT_SETTING, // 1 own, 2 support
        RANDOM_LIMIT_COUNT_MASK     // a ServantStatusDialog::MaskType
    };
    using CallbackFunc = std::function<void(ResultKind result, int32_t id)>;
    static constexpr int32_t LIST_BLANK = 10; // between two rows

    Wired<ScrollView> scrollView;
    Wired<ProgressBar> scrollBar;
    Wired<GameObject> listParent;

    void CreateList(const Ref<Item>& mainInfo);
    void DestroyList();
    void SetMode(InitMode mode);
    void SetMode(InitMode mode, CallbackFunc callback);
    float GetScrillBarValue(Kind kind) const; // that brings a row to the top; 1 without such a row
    const std::vector<Ptr<ServantStatusListViewObject>>& ObjectList() const { return objectList; }

    void report(ResultKind result, int32_t id = 0); // to the dialog, if it listens
    void OnClickListViewExp();                      // these three only tell a number
    void OnClickListViewEquipExp();
    void OnClickListViewFriendship();
    void wake() override;
    COMPONENT(ServantStatusListViewManager)

private:
    bool isWanted(Kind kind) const;
    void tellNumber(const char* key, int32_t number) const;
    Ref<Item> mainInfo;
    std::vector<Ptr<ServantStatusListViewObject>> objectList;
    InitMode initMode = InitMode::NONE;
    CallbackFunc callbackFunc;
};
}
