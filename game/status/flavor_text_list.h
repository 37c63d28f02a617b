#pragma once
// The profile tab: who drew and who voices the card, what is told about it, its ranks, and numbered texts that open one
// by one. A locked one tells what opens it.
//
// The tab notices which texts the player has scrolled to their end, and can scroll to the first new one by itself.
#include "game/status/growing_draw.h"
#include "game/status/servant_status_list_view_item.h"

namespace engine {
class ProgressBar;
class ScrollView;
}
namespace game {
class ServantStatusParameterGauge;
class ShiningIconComponent;
class UIRangeLabel;

class ServantStatusFlavorTextListViewObject : public ServantStatusGrowingDraw {
public:
    enum class Kind : int32_t { NONE, TEXT, TEXT2, VOICE, VOICE2, PARAM, TERMINAL };
    struct Entry {
        int32_t id = 0;
        bool isOpen = true, isNew = false;
        std::string text;
        int32_t profileNum = 0; // from 1; 0 for the others
    };
    Kind kind = Kind::NONE;
    Ptr<Label> messageLabel;
    Ptr<ShiningIconComponent> newIcon;
    Ptr<Sprite> titleNumSprite;
    Ptr<GameObject> titleServantBase, titleEquipBase, titleCommandCodeBase;
    Ptr<UIRangeLabel> illustRangeLabel, cvRangeLabel;
    WiredList<ServantStatusParameterGauge> parameterGaugeList; // in the order of their kinds

    void SetItem(const ServantStatusListViewItem& item, Entry entry);
    const Entry& entry() const { return entry_; }
    int32_t GetSize() const;
    float TopPosition() const; // a new one's lies a little higher; all three in the column
    float BottomPosition() const;
    float ProfileLastLinePosition() const;
    void OnClick();
    GameObject& build() override;
    COMPONENT(ServantStatusFlavorTextListViewObject)

private:
    void write(const std::string& text);
    Entry entry_;
};

class ServantStatusFlavorTextListViewManager : public BaseMonoBehaviour {
public:
    using Object = ServantStatusFlavorTextListViewObject;
    using Item = ServantStatusListViewItem;
    using Comment = Ref<ServantCommentEntity>;
    enum class InitMode : int32_t { NONE, INPUT, VALID };
    static constexpr int32_t LIST_BLANK = 10;

    Wired<ScrollView> scrollView;
    Wired<ProgressBar> scrollBar;
    Wired<GameObject> listParent;
    std::function<void(const Comment&)> OnFinishedReadEvent; // may tell a text more than once

    void CreateList(const Ref<Item>& mainInfo);
    void DestroyList();
    void SetMode(InitMode mode, std::function<void(int32_t id)> callback = nullptr); // one tap, on the main text
    void DoAutoScroll(std::function<void()> onFinished);
    static float GetAutoScrollMoveDuration(float move); // seconds
    static float DoMoveEaseInOut(float time, float duration, float start, float change);
    void tapped(const Object& entry);
    const std::vector<Ptr<Object>>& ObjectList() const { return objectList; }
    void wake() override;
    COMPONENT(ServantStatusFlavorTextListViewManager)

private:
    struct ServantProfile {
        Comment commentEntity;
        float readEndValue; // how far to scroll until its last line is seen
    };
    Object* add(const char* name, Object::Entry entry, int32_t& y);
    void OnChangeScrollBarValue();
    Task autoScroll(float move, std::function<void()> onFinished);
    float range() const; // that can be scrolled
    Ref<Item> mainInfo;
    std::vector<Ptr<Object>> objectList;
    std::vector<ServantProfile> servantProfileList;
    Vec3 initialScrollPosition{};
    InitMode initMode = InitMode::NONE;
    std::function<void(int32_t id)> callbackFunc;
};
}
