/*
 * Shows what an event's conquered quests yield, in three ways: counters in the header, a notice of
 * what has just come, and a dialog on the coming yield. The notice and the dialog read
 * TerminalPramsManager::eventConquestInfos themselves, while the counters are handed their infos.
 * Setup has to run before SetConquestInfos, because it gives the counters their item ids and
 * SetNum drops numbers for another id. An added amount is held back from the drawn figure until
 * PlayAnim counts it up.
 */
#include "game/header/event_conquest.h"
#include "game/common/signed_in.h"
#include "game/header/event_conquest_get_dialog.h"
#include "game/header/event_help.h"
#include "game/header/event_info_counters.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tower.h"
#include "game/masterdata/tables/event/event_ui.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_quest.h"
#include <charconv>

namespace game {
FIELDS(EventInfoConquestItemCounterComponent, baseSprite, itemNumTitleLabel, productNumTitleLabel, itemNumLabel,
       productNumLabel, titleLabelMaxWidth, numLabelMaxWidth, itemId)
FIELDS(EventInfoConquestItemCounterControl, crestSprite, armamentLabel, conquestItems, itemSprites)
FIELDS(EventInfoConquestGetComponent, backSprite, dialog)
FIELDS(EventInfoProductivityGrowthDialog, titleLabel, closeLabel, dispObjList, messageList, countIconList01,
       countIconList02, countIconList03, countIconList04, countLabelList01, countLabelList02, countLabelList03,
       countLabelList04)
CALLABLE(EventInfoProductivityGrowthDialog, OnClickCloseButton)

static constexpr int32_t MoneyItem = 1;

// The whole text has to be a number: 94001 is read as it stands, but 94001x gives 0. Leading
// spaces are not skipped, and a number too big for int32_t leaves n at 0.
static int32_t numberIn(std::string_view text) { // 0 for anything else
    int32_t n = 0;
    auto end = std::from_chars(text.data(), text.data() + text.size(), n);
    return end.ptr == text.data() + text.size() ? n : 0;
}

// ---- one counter
void EventInfoConquestItemCounterComponent::SetItem(int32_t id, const std::string& spriteName) {
    itemId = id;
    showEventPicture(baseSprite, spriteName);
}

void EventInfoConquestItemCounterComponent::start() {
    itemNumTitleLabel->text(text("EVENT_CONQUEST_ITEM_NUM"));
    productNumTitleLabel->text(text("EVENT_CONQUEST_PRODUCT_NUM"));
    for (auto title : {itemNumTitleLabel.get(), productNumTitleLabel.get()})
        EventInfoCondenseLabel::condense(*title, titleLabelMaxWidth);
    draw(addProductNum);
}

void EventInfoConquestItemCounterComponent::SetNum(int32_t id, int32_t num, int32_t product, int32_t addProduct) {
    // The control matches infos to counters by index alone, so this check keeps one item's numbers
    // out of another's counter.
    if (id != itemId) return;
    itemNum = num;
    productNum = product;
    addProductNum = addProduct;
    draw(addProductNum);
}

// missing is the part of productNum not shown yet: the whole addition at first, 0 once it has been
// counted up.
void EventInfoConquestItemCounterComponent::draw(int32_t missing) {
    itemNumLabel->text(LocalizationManager::Format("EVENT_CONQUEST_ITEM_FORMAT", itemNum));
    productNumLabel->text(LocalizationManager::Format("EVENT_CONQUEST_PRODUCT_FORMAT", productNum - missing));
    for (auto number : {itemNumLabel.get(), productNumLabel.get()})
        EventInfoCondenseLabel::condense(*number, numLabelMaxWidth);
}

void EventInfoConquestItemCounterComponent::PlayAnim() {
    // A nonzero addProductNum also means that an animation is pending. If countUp cannot run, it
    // has to be cleared here, or IsAnimFinished would stay false and the control would go on
    // waiting.
    if (addProductNum != 0 && !run(countUp())) addProductNum = 0; // hidden: nobody sees it
}
Task EventInfoConquestItemCounterComponent::countUp() {
    constexpr int32_t Steps = 60;
    for (int32_t left = Steps; left > 0; --left) {
        // The part held back shrinks evenly and is cut to a whole number: when 10 are added to
        // reach 30, left = 30 gives 5 and the label says 25.
        draw(int32_t(float(addProductNum) / Steps * float(left)));
        co_await seconds(1.0 / Steps);
    }
    // Cleared after the last step, since the control goes on as soon as it is 0. The loop ends at
    // left = 1, where an addition of 120 still holds back 2, hence the last draw.
    addProductNum = 0;
    draw(0);
}

// ---- all of them
void EventInfoConquestItemCounterControl::start() {
    showEventPicture(crestSprite, "armaments_title");
    if (armamentLabel) armamentLabel->text(text("EVENT_CONQUEST_ARMAMENT_LABEL"));
}

void EventInfoConquestItemCounterControl::Setup(const Values& values) {
    auto rows = values;
    // The highest priority comes first, and rows of equal priority keep their order.
    std::ranges::stable_sort(rows, [](auto& a, auto& b) { return a->priority > b->priority; });
    std::map<int32_t, std::string> sprites;
    std::istringstream words(itemSprites);
    // Splits pairs such as 94001:armaments_iron at the commas and then at the first colon. Words
    // without a colon are left out, and a space after a comma would make the id read as 0.
    for (std::string word; std::getline(words, word, ',');) {
        auto colon = word.find(':');
        if (colon != std::string::npos)
            sprites[numberIn(std::string_view(word).substr(0, colon))] = word.substr(colon + 1);
    }
    for (size_t i = 0; i < std::min(rows.size(), conquestItems.size()); ++i) {
        // A row of another type still uses up its place, and the counter at that index keeps the
        // item it had.
        if (rows[i]->type != int32_t(EventUiValueEntity::ValueType::ITEM)) continue;
        auto found = sprites.find(numberIn(rows[i]->value));
        if (found != sprites.end()) conquestItems[i].SetItem(found->first, found->second);
    }
}

// MoneyItem is the qp on the player's own record, other items are rows of UserItemMaster. No
// record or no row means 0.
static int32_t heldItems(int32_t itemId) {
    if (itemId == MoneyItem) {
        auto player = table<UserGameMaster>().getUserIdEntity();
        return player ? int32_t(player->qp) : 0;
    }
    auto item = table<UserItemMaster>().getEntityFromIdNull(userId(), itemId);
    return item ? item->num : 0;
}

// With infos, the numbers come ready and may carry an addition to animate. Without them, the yield
// is added up from the event's reward table, which needs SetEventId to have run.
void EventInfoConquestItemCounterControl::SetConquestInfos(const ConquestInfos& infos) {
    if (infos && !infos.isEmpty()) {
        for (size_t i = 0; i < std::min(infos.size(), conquestItems.size()); ++i) {
            auto& info = infos[i];
            if (info->type != int32_t(Gift::Type::ITEM)) continue;
            // infos[i] goes to counter i and no other, so the infos must be in the same order as
            // the counters.
            conquestItems[i].SetNum(info->objectId, heldItems(info->objectId), info->productNum, info->productAdd);
        }
        return;
    }
    auto rewards = table<EventConquestRewardMaster>().getList(eventId);
    for (size_t i = 0; i < conquestItems.size(); ++i) {
        auto& counter = conquestItems[i];
        int32_t product = 0;
        for (auto& reward : rewards) {
            bool isOurs = reward->objectType == int32_t(EventConquestRewardEntity::GiftType::ITEM) &&
                          reward->objectId == counter.itemId;
            // A reward with quest 0 depends on no quest. Otherwise one clear is enough and more
            // add nothing: 25 for quest 0 and 10 for a quest not yet cleared make 25.
            if (isOurs &&
                (reward->questId == 0 || table<UserQuestMaster>().getClearCountsFromId(userId(), reward->questId) > 0))
                product += reward->objectNum;
        }
        counter.SetNum(counter.itemId, heldItems(counter.itemId), product, 0);
    }
}

void EventInfoConquestItemCounterControl::PlayAnim(PlayType type, Callback callback) {
    // The callback runs in either case: at once for another play type or when the task cannot
    // start, otherwise at the end of countUp.
    if (type != playType || !run(countUp(callback))) callback();
}
Task EventInfoConquestItemCounterControl::countUp(Callback callback) {
    // All are started before the first wait, so they count side by side and not one after another.
    for (size_t i = 0; i < conquestItems.size(); ++i) conquestItems[i].PlayAnim();
    for (size_t i = 0; i < conquestItems.size(); ++i) {
        while (!conquestItems[i].IsAnimFinished()) co_await nextFrame();
    }
    callback();
}

// ---- the notice
void EventInfoConquestGetComponent::Open(Callback callback) {
    auto& infos = TerminalPramsManager::eventConquestInfos;
    if (!dialog || !infos || infos.isEmpty() || !CommonUI::Instance()) return Call(callback);
    gameObject().isActive(true);
    if (showEventPicture(backSprite, EVENT_CONQUEST_GET_BG)) backSprite->gameObject().isActive(true);
    std::vector<Ref<GiftEntity>> gifts;
    for (auto& info : infos) {
        auto gift = make<GiftEntity>();
        gift->type = info->type;
        gift->objectId = info->objectId;
        gift->num = info->getNum;
        gifts.push_back(gift);
    }
    constexpr float Time = MeridelSceneManager::DEFAULT_FADE_TIME;
    // The steps are written from last to first, as a step takes the next one as its callback. In
    // time they run: fade in, sound and dialog, tap, dialog closed, fade to black, background
    // hidden, callback. The background goes away under the black, and the caller has to fade in
    // again.
    auto end = whileAlive([this, callback] {
        if (backSprite) backSprite->gameObject().isActive(false);
        Call(callback);
    });
    auto close = whileAlive(
        [this, end] { dialog->Close([end] { CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, Time, end); }); });
    CommonUI::Instance()->maskFadein(Time, whileAlive([this, gifts, close] {
                                         SoundManager::playSe(EVENT_CONQUEST_GET_SE);
                                         dialog->Open(List(gifts), text("EVENT_CONQUEST_GET_TITLE"),
                                                      text("EVENT_CONQUEST_GET_MESSAGE"), close);
                                     }));
}

// ---- growth
void EventInfoProductivityGrowthDialog::Init() {
    BaseDialog::Init();
    titleLabel->text({});
    closeLabel->text(text("COMMON_CONFIRM_CLOSE"));
    for (size_t i = 0; i < dispObjList.size(); ++i) dispObjList[i].isActive(false);
    closeAction = nullptr;
}

void EventInfoProductivityGrowthDialog::Open(Callback callback) {
    auto& infos = TerminalPramsManager::eventConquestInfos;
    size_t count = infos ? infos.size() : 0;
    // There are layouts for one to four items, so with none or more than four the callback runs at
    // once and nothing opens.
    if (count < 1 || count > 4) return Call(callback);
    // Hides the layout of an earlier opening. closeAction is set after this, because Init empties
    // it.
    Init();
    WiredList<ItemIconComponent>* icons[] = {&countIconList01, &countIconList02, &countIconList03, &countIconList04};
    WiredList<Label>* labels[] = {&countLabelList01, &countLabelList02, &countLabelList03, &countLabelList04};
    // Index count - 1 picks the layout with as many icons and labels as there are items: three
    // items use countIconList03.
    for (size_t i = 0; i < count; ++i) {
        auto& info = infos[i];
        auto text = LocalizationManager::Format("EVENT_CONQUEST_UP_ITEM_FORMAT", info->productNum);
        // An addition of 1 is told in the text, but SetGift gets -1 in place of a count until the
        // addition reaches 2.
        if (info->productAdd > 0)
            text += LocalizationManager::Format("EVENT_CONQUEST_UP_ITEM_ADD_FORMAT", info->productAdd);
        (*icons[count - 1])[i].SetGift(Gift::Type(info->type), info->objectId,
                                       info->productAdd < 2 ? -1 : info->productAdd);
        (*labels[count - 1])[i].text(text);
    }
    dispObjList[count - 1].isActive(true);
    BaseDialog::Open({}, MaskType::CLEAR);
    titleLabel->text(game::text("EVENT_CONQUEST_UP_TITLE"));
    messageList[count - 1].text(game::text("EVENT_CONQUEST_UP_MESSAGE"));
    closeAction = std::move(callback);
}

void EventInfoProductivityGrowthDialog::OnClickCloseButton() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Close([this] {
        // Taken out before Init, which would empty it, and called last, so that it may open this
        // dialog again.
        auto action = std::exchange(closeAction, nullptr);
        Init();
        Call(action);
    });
}
}
