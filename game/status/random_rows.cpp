/*
 * Fills two rows of the status list about random pictures and reports taps on them. The wake
 * methods only wire buttons to list().report with a result kind and a number, so a tap changes
 * nothing here. The draw methods read the item and the options afresh, so another draw after a
 * change brings buttons, captions and mask up to date. Both rows use neverRose, and both cover
 * controls that something else already decides with a mask that gives the reason.
 */
#include "game/status/random_rows.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(ServantStatusListViewItemDrawRandomLimitCountSetting, myServantButton, supportServantButton, maskButton,
       myServantLabel, myServantExplanation, supportServantLabel, supportServantExplanation, informationLabel,
       maskSprite)
FIELDS(ServantStatusListViewItemDrawRandomLimitCountSupport, reflectOwnSettingButton, maskButton, limitCountButtonList,
       maskSprite, informationLabel)

using Result = ServantStatusListViewManager::ResultKind;

// An item without a user servant counts as never risen too, so it gets the same mask and closed
// stages as one with limitCount 0.
static bool neverRose(const ServantStatusListViewItem& item) {
    return !item.UserServant() || item.UserServant()->limitCount == 0;
}

// ---- the two switches
void ServantStatusListViewItemDrawRandomLimitCountSetting::wake() {
    // The dialog tests this number with id == 1 to mean the owner's switch, and takes other
    // numbers as the support's, so 1 and 2 must not be swapped.
    onTap(*myServantButton, [this] { list().report(Result::RANDOM_LIMIT_COUNT_SETTING, 1); });
    onTap(*supportServantButton, [this] { list().report(Result::RANDOM_LIMIT_COUNT_SETTING, 2); });
    // The dialog casts this number to its own MaskType, not to the one of this row. It doesn't
    // tell which mask is showing.
    onTap(*maskButton, [this] { list().report(Result::RANDOM_LIMIT_COUNT_MASK, 1); });
}
void ServantStatusListViewItemDrawRandomLimitCountSetting::draw(Item& item) {
    auto show = [](UICommonButton& button, bool isOn) {
        if (auto sprite = button.get<Sprite>()) sprite->spriteName(isOn ? "btn_on" : "btn_off");
    };
    show(*myServantButton, item.IsEnableOwnRandomSetting());
    show(*supportServantButton, item.IsEnableSupportRandomSetting());
    myServantLabel->text(text("SERVANT_STATUS_RANDOM_LIMIT_COUNT_SETTING_OWN"));
    myServantExplanation->text(text("SERVANT_STATUS_RANDOM_LIMIT_COUNT_SETTING_OWN_EXPLANATION"));
    supportServantLabel->text(text("SERVANT_STATUS_RANDOM_LIMIT_COUNT_SETTING_SUPPORT"));
    supportServantExplanation->text(text("SERVANT_STATUS_RANDOM_LIMIT_COUNT_SETTING_SUPPORT_EXPLANATION"));
    // The order of the cases matters. A servant that never rose gets NOT_COMBINE even if both
    // options are on, and the case for both options must stand before those for one, or it would
    // never be reached.
    bool isOwn = OptionManager::GetRandomLimitCountOwn(), isSupport = OptionManager::GetRandomLimitCountFriend();
    SetupMask(neverRose(item)      ? MaskType::NOT_COMBINE
              : isOwn && isSupport ? MaskType::ENABLE_ALL_OPTION
              : isOwn              ? MaskType::ENABLE_OWN_ALL_OPTION
              : isSupport          ? MaskType::ENABLE_SUPPORT_ALL_OPTION
                                   : MaskType::NONE);
}
void ServantStatusListViewItemDrawRandomLimitCountSetting::SetupMask(MaskType type) {
    maskSprite->gameObject().isActive(type != MaskType::NONE);
    if (type == MaskType::NONE) return;
    // Over the switch that it is about: the upper half, the lower one, or both.
    auto whole = baseSprite->size();
    // With a base 200 high, the mask for one switch is 100 high and sits at y 50 for the owner's
    // or -50 for the support's. For the other types it keeps the full 200 and stays at 0.
    bool isTop = type == MaskType::ENABLE_OWN_ALL_OPTION, isBottom = type == MaskType::ENABLE_SUPPORT_ALL_OPTION;
    float part = isTop || isBottom ? 0.5f : 1;
    maskSprite->size({whole.x, whole.y * part});
    maskSprite->gameObject().localPosition({0, isTop ? whole.y / 4 : isBottom ? -whole.y / 4 : 0, 0});
    // Indexed by the value of MaskType, so the order must follow the enum: ENABLE_OWN_ALL_OPTION
    // is 2 and gives ALL_OWN. The empty first entry only holds the place of NONE, which has
    // returned above. A new type needs an entry here.
    constexpr const char* about[] = {"", "COMBINE", "ALL_OWN", "ALL_SUPPORT", "ALL"};
    informationLabel->text(text(std::string("SERVANT_STATUS_RANDOM_LIMIT_COUNT_SETTING_INFO_") + about[int32_t(type)]));
}

// ---- the picture for supports
void ServantStatusListViewItemDrawRandomLimitCountSupport::wake() {
    // The -1 can't be mistaken for a button of the list below, as those report indices from 0 up.
    onTap(*reflectOwnSettingButton, [this] { list().report(Result::RANDOM_LIMIT_COUNT_SUPPORT, -1); });
    onTap(*maskButton, [this] { list().report(Result::RANDOM_LIMIT_COUNT_MASK, 2); });
    // A button reports its place in the list, not the picture's id. The lambda must copy i,
    // because it runs long after the loop has ended.
    for (int32_t i = 0; i < int32_t(limitCountButtonList.size()); ++i)
        onTap(limitCountButtonList[size_t(i)], [this, i] { list().report(Result::RANDOM_LIMIT_COUNT_SUPPORT, i); });
}
void ServantStatusListViewItemDrawRandomLimitCountSupport::draw(Item& item) {
    auto& choices = item.SupportRandomLimitCountList();
    // Without choices the row stays as it was last drawn, mask included.
    if (!choices) return;
    bool isFirstStage = neverRose(item);
    int32_t now = item.SupportRandomLimitCount();
    SetButtonText(*reflectOwnSettingButton, text("SERVANT_STATUS_RANDOM_LIMIT_COUNT_REFLECT_OWN"), true,
                  now == UserServantEntity::LIMIT_SUPPORT_NOT_ASSIGN);
    for (size_t i = 0; i < limitCountButtonList.size(); ++i) {
        auto& button = limitCountButtonList[i];
        // Buttons beyond the choices are hidden, so those left over from a longer list don't stay
        // visible.
        button.gameObject().isActive(i < choices.size());
        if (i >= choices.size()) continue;
        int32_t id = choices[i];
        // Ids above ServantLimitMax are costumes and are open even for a servant that never rose.
        // A stage needs a servant that rose and an id other than -1.
        bool isCostume = id > BalanceConfig::ServantLimitMax, isOpen = isCostume || (id != -1 && !isFirstStage);
        std::string caption;
        if (isCostume) {
            auto costume = table<ServantCostumeMaster>().getEntityFromId(item.SvtId(), id);
            caption = costume ? costume->getShortName() : LocalizationManager::GetUnknownName();
        } else {
            // The captions count from one below the id: an open stage with id 2 reads LEVEL_1, a
            // closed one LEVEL_CLOSE.
            caption = text("SERVANT_STATUS_IMAGE_LIMIT_COUNT_LEVEL_" + (isOpen ? std::to_string(id - 1) : "CLOSE"));
        }
        // Testing id > 0 keeps an entry of -1 from looking selected, whatever the current choice
        // holds.
        SetButtonText(button, caption, isOpen, id > 0 && id == now);
    }
    explain("SERVANT_STATUS_RANDOM_LIMIT_COUNT_FRIEND_EXPLANATION");
    Layout(int32_t(choices.size()));

    // The first reason that applies wins. A null reason means that nothing else decides the
    // picture, so the mask goes away and the buttons can be used.
    const char* reason = isFirstStage                                 ? "COMBINE_INFO"
                         : OptionManager::GetRandomLimitCountFriend() ? "ALL_SET_INFO"
                         : item.IsEnableSupportRandomSetting()        ? "ENABLE_INFO"
                                                                      : nullptr;
    maskSprite->gameObject().isActive(reason);
    if (!reason) return;
    maskSprite->height(baseSprite->height());
    maskSprite->gameObject().localPosition(baseSprite->gameObject().localPosition());
    informationLabel->text(text(std::string("SERVANT_STATUS_RANDOM_LIMIT_COUNT_FRIEND_") + reason));
}
// The parameter text hides the text() lookup inside this method, so callers pass a finished
// caption and not a key.
void ServantStatusListViewItemDrawRandomLimitCountSupport::SetButtonText(UICommonButton& button,
                                                                         const std::string& text, bool isOpen,
                                                                         bool isSelected) {
    if (auto sprite = button.get<Sprite>()) sprite->spriteName(isSelected ? "btn_bg_21" : "btn_bg_20");
    button.SetButtonEnable(isOpen, true);
    auto label = button.gameObject().getBelow<Label>();
    if (!label) return;
    label->text(text);
    label->effectColour(isSelected ? LocalizationManager::GetSelectEffectColor()
                                   : LocalizationManager::GetNormalEffectColor());
}
void ServantStatusListViewItemDrawRandomLimitCountSupport::Layout(int32_t shown) {
    constexpr int32_t perLine = 4;
    int32_t all = int32_t(limitCountButtonList.size()) / perLine;
    // With fewer than two full lines there is no button at index 4 to measure the distance between
    // lines from, and nothing to shorten.
    if (all < 2) return;
    static_cast<void>(layoutHeight());
    auto yOf = [this](int32_t i) { return limitCountButtonList[size_t(i)].gameObject().localPosition().y; };
    // Rounds up to whole lines: with 12 buttons and 5 choices, (5 + 3) / 4 gives 2 of 3 lines, so
    // the row loses the height of one. No choices still count as one line.
    int32_t lines = std::clamp((shown + perLine - 1) / perLine, 1, all);
    height(layoutHeight() - int32_t(yOf(0) - yOf(perLine)) * (all - lines));
}
}
