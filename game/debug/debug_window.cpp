/*
 * Builds a debug window from row descriptions and keeps each row's value, display and input in
 * step. Clicks, typing and held buttons end in the row's tell, which informs the callback first
 * and then, for edits and pushes, the window, where a waiting task receives them as picks. Setup
 * must run before a row is used, since it supplies the window that tell relies on. A child window
 * replaces its parent by switching the two objects' active state, and closing it switches them
 * back.
 */
#include "game/debug/debug_window.h"
#include "engine/view/pointer.h"
#include "game/masterdata/script.h"

namespace game {
FIELDS(DebugWindowScrollItem, mItemLabel, mValLabel, mValPlusMinus, mValInput)
CALLABLE(DebugWindowScrollItem, OnClick)
FIELDS(DebugWindow, mInfoLabel, mGrid, mScrollItem)
CALLABLE(DebugWindow, OnClickClose)

// ---- rows
DebugWindowScrollItem::ItemInfo::ItemInfo(DebugWindow& child)
    : ItemInfo(child.InfoStr() + " >>", Type::OPEN_CHILD, "") {
    // The label was copied from the child's title just above, so the child needs its own Setup
    // first; a later change of title doesn't reach this row.
    debug_win_child = &child;
}
// An empty word list is allowed and gives an empty text. Otherwise defaultIndex must lie within
// the list, as at() throws beyond it.
DebugWindowScrollItem::ItemInfo::ItemInfo(std::string name, std::vector<std::string> words, DebugWindow* child,
                                          int32_t defaultIndex)
    : ItemInfo(name, Type::LIST_EDIT, words.empty() ? "" : words.at(size_t(defaultIndex))) {
    list = std::move(words);
    listIndex = defaultIndex;
    debug_win_child = child;
}

void DebugWindowScrollItem::Setup(DebugWindow& window, int32_t index, const ItemInfo& info, CallBack callback) {
    mDebugWin = &window;
    mDebugChildWin = info.debug_win_child;
    mIdx = index;
    mType = info.type;
    mListItem = info.list;
    mListIndex = info.listIndex;
    mCallBackAct = std::move(callback);
    mItemLabel->text(info.item_name);

    bool isTyped = mType == Type::VAL_EDIT || mType == Type::STR_EDIT;
    mValInput->gameObject().isActive(isTyped);
    if (mType == Type::STR_EDIT) { // as long as there is room
        mValInput->gameObject().size.x = 520;
        mValInput->gameObject().localPosition({140, -4, 0});
    }
    mValInput->validation = mType == Type::VAL_EDIT ? TextInput::Validation::Integer : TextInput::Validation::None;
    mValLabel->gameObject().isActive(!isTyped);
    mValPlusMinus->isActive(mType == Type::VAL_EDIT || mType == Type::LIST_EDIT);
    // Both buttons share one handler and differ only in step. The name and step are captured by
    // value because the handlers outlive this loop.
    for (auto [name, step] : {std::pair("plus", 1), std::pair("minus", -1)})
        PointerListener::on(mValPlusMinus->childOrNew(name)).onPress = [=, this](bool isOn) { press(isOn, step); };
    mValInput->onChange.set([this] {
        // Stored directly instead of through Str(), which would write the text back into the input
        // the developer is typing in.
        mStr = mValInput->value();
        tell(CallBackMessage::EDIT);
    });
    mValInput->onSubmit.set([this] { tell(CallBackMessage::SUBMIT_INPUT); });
    // Comes last because it redraws the row, which needs the type, list and index set above.
    Str(info.str);
}
// UPDATE and SUBMIT_INPUT reach the callback alone. A toggle or a stepped value counts as TYPED
// for a waiting task; only the two push types make a BUTTON pick.
void DebugWindowScrollItem::tell(CallBackMessage message) {
    Call(mCallBackAct, *this, message);
    if (message == CallBackMessage::EDIT)
        mDebugWin->tell({DebugPick::Kind::TYPED, mIdx});
    else if (message == CallBackMessage::ON_CLICK && (mType == Type::PUSH_ONLY || mType == Type::PUSH_AND_DISP))
        mDebugWin->tell({DebugPick::Kind::BUTTON, mIdx});
}
void DebugWindowScrollItem::SetEnable(bool isOn) {
    isPushable = isOn;
    mItemLabel->colour(isOn ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1));
}

int32_t DebugWindowScrollItem::Val() const { return script::readNumber(mStr).value_or(0); }
void DebugWindowScrollItem::Str(std::string text) {
    mStr = std::move(text);
    UpdateDisp();
}
void DebugWindowScrollItem::ListIndex(int32_t index) {
    mListIndex = index;
    UpdateDisp();
}
void DebugWindowScrollItem::UpdateDisp() {
    switch (mType) {
    case Type::NONE: break;
    case Type::DISP_ONLY:
    case Type::PUSH_AND_DISP: mValLabel->text(mStr); break;
    case Type::PUSH_ONLY:
    case Type::OPEN_CHILD: mValLabel->text(""); break;
    case Type::TOGGLE: mValLabel->text(IsEnable() ? "✓" : "□"); break;
    case Type::VAL_EDIT:
    case Type::STR_EDIT: mValInput->value(mStr, true); break;
    case Type::LIST_EDIT: mValLabel->text(mListItem.empty() ? "" : mListItem.at(size_t(mListIndex))); break;
    case Type::DISP_ONLY_LONG_TEXT:
        mValLabel->text(mStr);
        mValLabel->width(640); // beside its name
        mValLabel->overflow(Overflow::Shrink);
        break;
    }
}

// A toggle tells EDIT and then ON_CLICK, so its callback hears of one click twice. For a row with
// a child, the parent is noted before it is hidden, since OnClickClose needs it to bring the
// parent back.
void DebugWindowScrollItem::OnClick() {
    if (!isPushable) return;
    if (mType == Type::TOGGLE) {
        Val(!IsEnable());
        tell(CallBackMessage::EDIT);
    } else if (mDebugChildWin) {
        mDebugChildWin->ParentWin(mDebugWin);
        mDebugChildWin->gameObject().isActive(true);
        mDebugWin->gameObject().isActive(false);
    }
    tell(CallBackMessage::ON_CLICK);
}
// Changes the value once at the press itself and sets the first repetition half a second later.
// Letting go sets pressed_ to 0, which stops the repetition in update.
void DebugWindowScrollItem::press(bool isPressed, int32_t step) {
    pressed_ = isPressed ? step : 0;
    nextStep_ = world().clock.realTime + ONPRESS_REPEAT_START_TIME;
    if (isPressed) change(step);
}
// Adding count keeps the remainder from going negative: with two words, minus at index 0 gives (0
// - 1 + 2) % 2 = 1. An empty list is skipped, which also avoids dividing by zero.
void DebugWindowScrollItem::change(int32_t step) {
    auto count = int32_t(mListItem.size());
    if (mType == Type::VAL_EDIT)
        Val(Val() + step);
    else if (count)
        ListIndex((mListIndex + step + count) % count);
    tell(CallBackMessage::EDIT);
}
void DebugWindowScrollItem::update() {
    // Advances from the planned time, not from now, so slow frames catch up: a frame of 0.1 s
    // makes about four steps of 0.025 s.
    for (double now = world().clock.realTime; pressed_ && now >= nextStep_; nextStep_ += ONPRESS_REPEAT_INTERVAL_TIME)
        change(pressed_);
    tell(CallBackMessage::UPDATE);
}

// ---- the window
void DebugWindow::Setup(std::string info, const std::vector<ItemInfo>& items,
                        DebugWindowScrollItem::CallBack callback) {
    InfoStr(std::move(info));
    for (auto& old : mItems) {
        // A row may have been destroyed elsewhere already, in which case its Ptr is empty.
        if (old) destroy(&old->gameObject());
    }
    mItems.clear();
    for (auto& item : items) {
        auto row = createObject(&mScrollItem.seed(*this), &mGrid->gameObject())->get<DebugWindowScrollItem>();
        row->gameObject().isActive(true);
        // The size before the row is added is its index, so Idx() agrees with GetItem().
        row->Setup(*this, int32_t(mItems.size()), item, callback);
        mItems.emplace_back(row);
    }
    mGrid->repositionNow = true;
}
void DebugWindow::InfoStr(std::string text) {
    mInfoStr = std::move(text);
    mInfoLabel->text(mInfoStr);
}
DebugWindowScrollItem* DebugWindow::GetItem(int32_t idx) const {
    return idx >= 0 && size_t(idx) < mItems.size() ? mItems[size_t(idx)].get() : nullptr;
}
// Hides the window without destroying it, so a parent's row can open it again. The empty pick ends
// a waiting task's loop, and the close callback runs last.
void DebugWindow::OnClickClose() {
    gameObject().isActive(false);
    if (mParentWin) mParentWin->gameObject().isActive(true);
    tell({});
    Call(onClickCloseCallback);
}
}
