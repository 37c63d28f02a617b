/*
 * Builds a column of rows from top to bottom and watches how far it is scrolled. CreateList clears
 * the old rows and makes each new one through add, which fills it first, since the text decides
 * the height that places it and the next. SetMode has to follow, as it switches the touch of the
 * rows that exist at that moment. Scrolling is compared with the distances that CreateList
 * measured.
 */
#include "game/status/flavor_text_list.h"
#include "engine/core/world.h"
#include "engine/scene/resources.h"
#include "engine/view/bars.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code_comment.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/status/status_gauges.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/range_labels.h"
#include <cmath>

namespace game {
FIELDS(ServantStatusFlavorTextListViewObject, kind, messageLabel, newIcon, titleNumSprite, titleServantBase,
       titleEquipBase, titleCommandCodeBase, illustRangeLabel, cvRangeLabel, parameterGaugeList)
CALLABLE(ServantStatusFlavorTextListViewObject, OnClick)
FIELDS(ServantStatusFlavorTextListViewManager, scrollView, scrollBar, listParent)

// ---- entries
GameObject& ServantStatusFlavorTextListViewObject::build() {
    gameObject().ensure<Collider>();
    gameObject().ensure<DragScrollView>();
    return gameObject();
}
// Measures the text in a label of ample height, then gives the label the printed height and the
// row the difference: a row of 100 with a label of 60 and a text of 150 becomes 190. The label
// must come with its layout height, which holds as add fills each row once.
void ServantStatusFlavorTextListViewObject::write(const std::string& text) {
    if (!messageLabel) return;
    constexpr int32_t AnyHeight = 3000, FontSize = 22;
    int32_t given = messageLabel->height();
    messageLabel->height(AnyHeight);
    WrapControlText::textAdjust(messageLabel, text, std::min(FontSize, messageLabel->fontSize()));
    auto printed = int32_t(std::ceil(messageLabel->printedSize().y));
    messageLabel->height(printed);
    height(layoutHeight() + printed - given);
}
void ServantStatusFlavorTextListViewObject::SetItem(const ServantStatusListViewItem& item, Entry entry) {
    entry_ = std::move(entry);
    std::string artist, voice;
    bool isPlayVoice;
    item.GetVoiceInfo(artist, voice, isPlayVoice);
    if (illustRangeLabel) illustRangeLabel->Set(artist);
    if (cvRangeLabel) cvRangeLabel->Set(voice);
    write(kind == Kind::VOICE2 ? artist : entry_.text);
    if (newIcon) newIcon->Set(entry_.isNew);

    bool isCode = bool(item.CommandCode()), isEquip = !isCode && item.Servant()->IsServantEquip();
    if (titleCommandCodeBase) titleCommandCodeBase->isActive(isCode);
    if (titleEquipBase) titleEquipBase->isActive(isEquip);
    if (titleServantBase) titleServantBase->isActive(!isCode && !isEquip);
    if (titleNumSprite) {
        titleNumSprite->spriteName("img_txt_profile" + std::to_string(entry_.profileNum));
        titleNumSprite->isEnabled(!titleNumSprite->isMissing()); // there are only so many pictures
        titleNumSprite->colour(entry_.isOpen ? Colour(1) : Colour{0.5f, 0.5f, 0.5f, 1});
    }
    using Gauge = ServantStatusParameterGauge::Kind;
    // The place in this array is cast to the gauge's kind, so the order must follow that enum.
    const int32_t ranks[] = {item.Power(), item.Defense(), item.Agility(), item.Magic(), item.Luck(), item.Np()};
    for (size_t i = 0; i < std::min(parameterGaugeList.size(), std::size(ranks)); ++i)
        parameterGaugeList[i].Set(Gauge(i), ranks[i]);
}
int32_t ServantStatusFlavorTextListViewObject::GetSize() const {
    auto collider = get<Collider>();
    return collider ? int32_t(collider->size().y) : 0;
}
// A row's position is its middle, and the column runs downwards: a row of 80 at -100 has its top
// at -60, or -55 when it is new.
float ServantStatusFlavorTextListViewObject::TopPosition() const {
    constexpr float above = 5;
    return gameObject().localPosition().y + float(GetSize()) / 2 + (entry_.isNew ? above : 0);
}
float ServantStatusFlavorTextListViewObject::BottomPosition() const {
    return gameObject().localPosition().y - float(GetSize()) / 2;
}
// Gives the upper edge of the last line: a row at -300 with a label at 40, 150 high, in a font of
// 22, gives -388. Other kinds answer with their lower edge.
float ServantStatusFlavorTextListViewObject::ProfileLastLinePosition() const {
    if (kind != Kind::TEXT2 || !messageLabel) return BottomPosition();
    return gameObject().localPosition().y + messageLabel->gameObject().localPosition().y - messageLabel->size().y +
           messageLabel->printedFontSize();
}
void ServantStatusFlavorTextListViewObject::OnClick() {
    if (auto column = gameObject().getAbove<ServantStatusFlavorTextListViewManager>()) column->tapped(*this);
}

// ---- the column
void ServantStatusFlavorTextListViewManager::wake() {
    scrollView->verticalScrollBar = scrollBar;
    scrollBar->onChange.add(whileAlive([this] { // once the texts have followed it
        // Guarded once more, since the column may be gone before the posted call runs.
        world().post(whileAlive([this] { OnChangeScrollBarValue(); }));
    }));
}
// Hangs a row below the edge y and moves y to the next one. A size of 101 from y = 0 puts the
// middle at -50 and y at -110. If the object or its component can't be had, it returns null and y
// stays.
ServantStatusFlavorTextListViewObject*
ServantStatusFlavorTextListViewManager::add(const char* name, ServantStatusFlavorTextListViewObject::Entry entry,
                                            int32_t& y) {
    auto made = engine::createObject(Resources::object(std::string("CommonUI/ServantStatus/") + name), listParent);
    auto object = made ? made->get<ServantStatusFlavorTextListViewObject>() : nullptr;
    if (!object) return nullptr;
    object->SetItem(*mainInfo, std::move(entry)); // which gives it its height
    int32_t half = object->GetSize() / 2;
    made->localPosition({0, float(y - half), 0});
    made->layerOfAll(listParent->layer());
    y -= 2 * half + LIST_BLANK;
    objectList.push_back(object);
    return object;
}
void ServantStatusFlavorTextListViewManager::CreateList(const Ref<Item>& item) {
    DestroyList();
    scrollView->gameObject().localPosition(Vec3(-scrollView->panel()->clipOffset(), 0));
    // After DestroyList, which clears it, and before the first add, which reads it.
    mainInfo = item;
    int32_t y = 0;
    std::string artist, voice;
    bool isPlayVoice;
    item->GetVoiceInfo(artist, voice, isPlayVoice);
    add(voice.empty() ? "ProfileArtist" : "ProfileCredits", {}, y);
    servantProfileList.clear();
    std::vector<ServantStatusFlavorTextListViewObject*> texts;
    if (item->CommandCode()) {
        if (auto comment = item->CommandCodeCommentData())
            add("ProfileText", {comment->commandCodeId, true, false, comment->GetComment()}, y);
    } else {
        auto& comments = item->ServantCommentDataList();
        auto main = std::ranges::find_if(comments, [](auto& comment) { return comment->IsConst(); });
        if (main != comments.end()) add("ProfileText", {(*main)->id, true, (*main)->IsNew(), (*main)->GetComment()}, y);
        if (item->Servant()->IsServant() || item->Servant()->IsEnemyCollectionDetail()) add("ProfileRanks", {}, y);
        int32_t number = 1;
        for (auto& comment : comments) {
            if (comment->IsConst()) continue;
            bool isOpen = comment->IsOpen();
            auto text = isOpen ? comment->GetComment()
                               : LocalizationManager::Format("SERVANT_STATUS_PROFILE_CONDITION",
                                                             comment->GetConditiontext("_FLAVOR"));
            auto object = add("ProfileNumbered", {comment->id, isOpen, isOpen && comment->IsNew(), text, number}, y);
            if (!object) continue;
            // Counted only for rows that were made, so the numbers have no gap. Both lists below
            // grow together, as the loop at the end pairs them by index.
            ++number;
            texts.push_back(object);
            servantProfileList.push_back({comment, 0});
        }
    }
    scrollView->resetPosition();
    initialScrollPosition = scrollView->gameObject().localPosition();
    auto panel = scrollView->panel();
    for (size_t i = 0; i < texts.size(); ++i) {
        // With a last line at -900, a softness of 10 and a panel of 500, the text is read at 910 -
        // 500 = 410. One that fits into the panel from the start gets 0.
        float end = std::abs(texts[i]->ProfileLastLinePosition() - panel->clipSoftness().y) - panel->height();
        servantProfileList[i].readEndValue = std::max(0.0f, end);
    }
}
void ServantStatusFlavorTextListViewManager::DestroyList() {
    for (auto& object : objectList) destroy(object ? &object->gameObject() : nullptr);
    objectList.clear();
    mainInfo = nullptr;
    scrollView->resetPosition();
}
void ServantStatusFlavorTextListViewManager::SetMode(InitMode mode, std::function<void(int32_t)> callback) {
    initMode = mode;
    callbackFunc = std::move(callback);
    for (auto& object : objectList) {
        if (auto collider = object ? object->get<Collider>() : nullptr) collider->isEnabled(mode == InitMode::INPUT);
    }
}
void ServantStatusFlavorTextListViewManager::tapped(const ServantStatusFlavorTextListViewObject& entry) {
    if (initMode != InitMode::INPUT || entry.kind != ServantStatusFlavorTextListViewObject::Kind::TEXT) return;
    // The callback is taken out before it is called, so a second tap does nothing, and the
    // callback itself may set a new one through SetMode.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(entry.entry().id);
}

// ---- reading
void ServantStatusFlavorTextListViewManager::OnChangeScrollBarValue() {
    // DestroyList leaves servantProfileList as it is; the empty mainInfo keeps those texts from
    // being told.
    if (!OnFinishedReadEvent || !mainInfo) return;
    float offset = scrollView->gameObject().localPosition().y - initialScrollPosition.y;
    auto profiles = servantProfileList; // whoever hears of it may change the list
    for (auto& [comment, end] : profiles) {
        // A text counts from its end to one panel height further: with 410 and 500, from 410 to
        // 910.
        if (end <= offset && offset <= end + scrollView->panel()->height()) OnFinishedReadEvent(comment);
    }
}
// Needs at least one row; DoAutoScroll asks only after it has found one. A column shorter than the
// panel gives less than 0, and then nothing scrolls.
float ServantStatusFlavorTextListViewManager::range() const {
    auto panel = scrollView->panel();
    return std::abs(objectList.back()->BottomPosition() - panel->clipSoftness().y) - panel->height();
}
void ServantStatusFlavorTextListViewManager::DoAutoScroll(std::function<void()> onFinished) {
    auto target = std::ranges::find_if(objectList, [](auto& object) { return object && object->entry().isNew; });
    // The first new row goes to the top, unless the column ends before: a top at -700 with a range
    // of 600 moves by 600.
    float move = target == objectList.end() ? 0 : std::min(std::abs((*target)->TopPosition()), range());
    if (move > 0)
        run(autoScroll(move, std::move(onFinished)));
    else if (onFinished)
        onFinished();
}
Task ServantStatusFlavorTextListViewManager::autoScroll(float move, std::function<void()> onFinished) {
    float duration = GetAutoScrollMoveDuration(move), time = 0, moved = 0;
    while (time < duration) {
        // Held at the duration, so a long frame can't carry the column past its goal.
        time = std::clamp(time + float(world().clock.delta), 0.0f, duration);
        float now = DoMoveEaseInOut(time, duration, 0, move);
        scrollView->moveRelative({0, now - moved, 0});
        moved = now;
        co_await nextFrame();
    }
    if (onFinished) onFinished();
}
// One second up to 2000, then longer, up to two: 3000 takes 1.5 seconds, 4000 and more take 2.
float ServantStatusFlavorTextListViewManager::GetAutoScrollMoveDuration(float move) {
    constexpr float PerSecond = 2000;
    return std::min(std::max(0.0f, (move - PerSecond) / PerSecond) + 1, 2.0f);
}
// Starts with a fifth power and runs out with a falling exponential; both give half the change at
// half the time. The end is about 0.9995 of it, so 600 stops at 599.7. The duration must not be 0.
float ServantStatusFlavorTextListViewManager::DoMoveEaseInOut(float time, float duration, float start, float change) {
    float part = time / (duration * 0.5f);
    if (part < 1) return change * 0.5f * std::pow(part, 5.0f) + start;
    return change * 0.5f * (2 - std::pow(2.0f, -10 * (part - 1))) + start;
}
}
