#pragma once
// A scrolling list of rows for developers: texts, switches, numbers, choices, further windows.
//
//     auto window = BaseMonoBehaviour::createObject("Debug/DebugWindow", root)->get<DebugWindow>();
//     window->Setup("Battle", {{"speed", Type::VAL_EDIT, 2}, {"restart", Type::PUSH_ONLY, ""}, {sounds}}, told);
//
// A row holds its value as text and tells the callback what the developer did to it. A window that a row opens stands
// in the place of its parent until it is closed. A task may ask the window instead: see debug_sheet.h; rows to push are
// its buttons.
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/text_input.h"
#include "game/debug/debug_sheet.h"

namespace game {
class DebugWindow;

class DebugWindowScrollItem : public BaseMonoBehaviour {
public:
    enum class Type : int32_t {
        NONE,
        DISP_ONLY,
        PUSH_ONLY,
        TOGGLE,
        VAL_EDIT,
        STR_EDIT,
        OPEN_CHILD,
        PUSH_AND_DISP,
        LIST_EDIT,
        DISP_ONLY_LONG_TEXT
    };
    enum class CallBackMessage : int32_t { UPDATE, ON_CLICK, EDIT, SUBMIT_INPUT }; // UPDATE: each frame
    using CallBack = std::function<void(DebugWindowScrollItem&, CallBackMessage)>;
    static constexpr float ONPRESS_REPEAT_START_TIME = 0.5f, ONPRESS_REPEAT_INTERVAL_TIME = 0.025f; // seconds

    struct ItemInfo { // a row before it is built
        std::string item_name;
        Type type;
        std::string str;
        std::vector<std::string> list;
        int32_t listIndex = 0;
        Ptr<DebugWindow> debug_win_child;

        ItemInfo(std::string name, Type type, std::string str) : item_name(name), type(type), str(str) {}
        ItemInfo(std::string name, Type type, const char* str) : ItemInfo(name, type, std::string(str)) {}
        ItemInfo(std::string name, Type type, bool isOn) : ItemInfo(name, type, isOn ? "1" : "0") {}
        ItemInfo(std::string name, Type type, int32_t number) : ItemInfo(name, type, std::to_string(number)) {}
        ItemInfo(DebugWindow& child); // opens it
        ItemInfo(std::string name, std::vector<std::string> list, DebugWindow* child, int32_t defaultIndex);
    };

    Wired<Label> mItemLabel, mValLabel;
    Wired<GameObject> mValPlusMinus; // with a "plus" and a "minus" to hold
    Wired<TextInput> mValInput;

    void Setup(DebugWindow& window, int32_t index, const ItemInfo& info, CallBack callback);
    int32_t Idx() const { return mIdx; }
    const std::string& Str() const { return mStr; }
    void Str(std::string text);
    int32_t Val() const; // 0 when the text is no number
    void Val(int32_t number) { Str(std::to_string(number)); }
    bool IsEnable() const { return Val() != 0; }
    int32_t ListIndex() const { return mListIndex; }
    void ListIndex(int32_t index); // one of the list's
    void UpdateDisp();
    void SetEnable(bool isOn); // off: it is grey and can't be pushed

    void OnClick();
    void update() override;
    COMPONENT(DebugWindowScrollItem)

private:
    void tell(CallBackMessage message);
    void press(bool isPressed, int32_t step);
    void change(int32_t step);
    int32_t mIdx = 0, mListIndex = 0;
    Type mType = Type::NONE;
    bool isPushable = true;
    std::string mStr;
    std::vector<std::string> mListItem;
    int32_t pressed_ = 0; // 1 while plus is held, -1 for minus
    double nextStep_ = 0; // real time
    Ptr<DebugWindow> mDebugWin, mDebugChildWin;
    CallBack mCallBackAct;
};

class DebugWindow : public DebugSheet {
public:
    static constexpr const char* layout = "Debug/DebugWindow";
    using ItemInfo = DebugWindowScrollItem::ItemInfo;
    using Type = DebugWindowScrollItem::Type;
    Wired<Label> mInfoLabel;
    Wired<Grid> mGrid;
    Template<DebugWindowScrollItem> mScrollItem;
    std::function<void()> onClickCloseCallback;

    void Setup(std::string info, const std::vector<ItemInfo>& items, DebugWindowScrollItem::CallBack callback = {});
    DebugWindow* ParentWin() const { return mParentWin; } // that opened it
    void ParentWin(DebugWindow* window) { mParentWin = window; }
    const std::string& InfoStr() const { return mInfoStr; }
    void InfoStr(std::string text);
    DebugWindowScrollItem* GetItem(int32_t idx) const; // nothing when there is no such row

    void OnClickClose();
    COMPONENT(DebugWindow)

private:
    friend class DebugWindowScrollItem;
    Ptr<DebugWindow> mParentWin;
    std::vector<Ptr<DebugWindowScrollItem>> mItems;
    std::string mInfoStr;
};
}
