/*
 * Fills and opens the windows that come between a summon button and the draw: the price, what is
 * lacking for it, a caution, and the limits for what sold cards bring. Static helpers read the
 * summon, the draw and the player's own data; the Open methods turn these into Words, and the
 * shared open() dresses the window with them. One result is kept per question, and the callback
 * hears it only once the window has closed. Nothing is spent or drawn here: what follows a result
 * is the caller's matter.
 */
#include "game/summon/summon_dialogs.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "game/cards/sale_settings_dialog.h"
#include "game/common/format_text.h"
#include "game/common/kinds/user_status_flag.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(SummonQuestionDialog, settingButton, otherButton, otherLabel, autoSaleDlgInfo)
CALLABLE(SummonQuestionDialog, OnClickOtherScene, OnClickSetting)
FIELDS(SummonConfirmDlgComponent)
FIELDS(SummonCautionDlgComponent)
FIELDS(SummonLimitWarningDlgComponent)
using Draw = GachaRqParamData;

// ---- a window
void SummonQuestionDialog::open(const Words& words, ResultFunc callback) {
    // The window is used again and again, so the last answer must be forgotten; whatever ends it
    // without a choice then counts as CANCEL.
    result = Result::CANCEL;
    // A refusal leaves result alone, so what end() has put there before answering with false is
    // what the callback hears.
    auto answered = [this, callback = std::move(callback)](bool isDecide) {
        if (isDecide) result = Result::DECIDE;
        Close([this, callback] { callback(result); });
    };
    decideSound = words.isLast ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE;
    ask(answered, [&] {
        // Without words for deciding there is nothing to agree to, and only the closing button is
        // left.
        setButtons(words.decide.empty() ? Buttons::CloseOnly : Buttons::DecideAndCancel);
        show(titleLabel, words.title);
        show(messageLabel, words.message);
        show(decideLabel, words.decide);
        // The words for cancelling go to both labels, as either button may be the one on show.
        show(cancelLabel, words.cancel.empty() ? text("COMMON_CONFIRM_CANCEL") : words.cancel);
        show(closeLabel, words.cancel.empty() ? text("COMMON_CONFIRM_CLOSE") : words.cancel);
        show(otherLabel, words.other);
        otherButton->isActive(!words.other.empty());
        settingButton->isActive(words.isAboutSale);
        // Buttons were just shown or hidden, so the row is laid out again without gaps.
        if (auto both = settingButton->parent()->get<Grid>()) both->reposition();
    });
}
// Ends the question with something other than yes or no. Outside INPUT it does nothing, so a
// second tap cannot change a result that is already on its way.
void SummonQuestionDialog::end(Result chosen) {
    if (state != State::INPUT) return;
    result = chosen;
    answer(SystemSeKind::DECIDE, false);
}
void SummonQuestionDialog::OnClickSetting() {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    gameObject().isActive(false); // as it is, until he comes back
    autoSaleDlgInfo->Open(whileAlive([this](bool isSaved) {
        autoSaleDlgInfo->Close();
        gameObject().isActive(true);
        // Has to come before end(), which returns at once in any other state. If nothing was
        // saved, the same question simply goes on; after saving, SETTINGS tells the caller that
        // what was asked may no longer hold.
        state = State::INPUT;
        if (isSaved) end(Result::SETTINGS);
    }));
}

// ---- the price
static bool isOfGroup(const GachaEntity& summon, const Draw& draw) { // only one of several can be chosen
    return summon.gachaGroupId > 0 && draw.gachaType == Draw::CHARGE_STONE;
}
// Tells what the player has and what would remain. The remainders are not held at zero, so this is
// for draws that can be paid; OpenShort() has the words for the others.
static std::string paidIn(const GachaEntity& summon, const Draw& draw) {
    auto self = UserGameMaster::getSelfUserGame();
    int32_t price = draw.gachaResourceNum, count = draw.gachaTime;
    // With the extra count at 9, a single draw is announced as two cards: count goes from 1 to 2,
    // which also picks the ticket text for several. The price stays that of one.
    bool hasBonus = count == 1 && summon.extraGroupId1 &&
                    table<UserGachaExtraCountMaster>().getExtraCount(summon.extraGroupId1) == 9;
    if (hasBonus && draw.gachaType != Draw::CHARGE_STONE) ++count;
    if (draw.gachaType == Draw::TICKET)
        return count == 1 ? formatText(text("CONFIRM_TICKETSUMMON_MSG"), draw.held(), draw.held() - price)
                          : formatText(text("CONFIRM_TICKETSUMMON_MSG2"), count, draw.held(), draw.held() - price);
    // A free draw names the reset time in place of a price, padded to two digits, so 4 reads 04.
    if (draw.gachaType == Draw::FRIEND_POINT)
        return draw.isFree ? formatText(text("CONFIRM_FREESUMMON_MSG"),
                                        formatText("{0:00}", BalanceConfig::DailyFreeGachaResetTime))
                           : formatText(text("CONFIRM_POINTSUMMON_MSG"), price, draw.held(), draw.held() - price);
    // Stones that cost nothing go first, unless only bought ones count.
    bool isOnlyBought = draw.gachaType == Draw::CHARGE_STONE;
    // stone counts bought and free ones together. With 50 stones, 20 of them bought, 30 are free:
    // a price of 40 takes all 30 and 10 bought ones, leaving 0 free and 10 bought. If only bought
    // ones count, a price of 15 leaves 30 free and 5 bought.
    int32_t free = self->stone - self->chargeStone, fromFree = isOnlyBought ? 0 : std::min(free, price);
    int32_t after = self->stone - price, freeAfter = free - fromFree, boughtAfter = after - freeAfter;
    if (isOfGroup(summon, draw)) // its own words tell the price
        return formatText(text("CONFIRM_GROUPSUMMON_STONEMSG"), self->stone, self->chargeStone, free, after,
                          boughtAfter, freeAfter);
    return formatText(text(isOnlyBought ? "CONFIRM_CHARGESUMMON_MSG" : "CONFIRM_PAYSUMMON_MSG"), price, count,
                      self->stone, free, self->chargeStone, after, freeAfter, boughtAfter);
}
void SummonConfirmDlgComponent::OpenConfirm(const GachaEntity& summon, const Draw& draw, ResultFunc callback) {
    // If a caution is still to come, this is not the last window, and its yes keeps the ordinary
    // sound.
    Words words{.title = summon.name,
                .message = paidIn(summon, draw),
                .decide = text("COMMON_CONFIRM_DECIDE"),
                .isAboutSale = draw.gachaType == Draw::FRIEND_POINT,
                .isLast = !SummonCautionDlgComponent::cautionOf(summon, draw)};
    if (isOfGroup(summon, draw)) {
        auto group = table<GachaGroupMaster>().getEntityFromId(summon.gachaGroupId);
        auto summons = table<GachaMaster>().getGachaDataInGroup(summon.gachaGroupId);
        // A group that is not found, or one without a limit, gives 0 here, and the line about the
        // limit is left out.
        int32_t price = draw.gachaResourceNum, most = group ? group->maxDrawNum : 0;
        // Only a group with tutorial images announces its whole limit as the number of draws: a
        // limit of 3 reads 3 with images and 1 without.
        int32_t draws = group && !orEmpty(group->tutorialImageIds).isEmpty() ? most : 1;
        // Exactly two summons are both called by name; for any other number the group's name and
        // the count stand in. The price text follows after an empty line.
        words.message = (summons.size() == 2 ? formatText(text("CONFIRM_GROUPSUMMON_INFOMSG"), summons[0]->name,
                                                          summons[1]->name, draws, price)
                                             : formatText(text("CONFIRM_GROUPSUMMON_INFOMSG_2"),
                                                          group ? group->name : "", summons.size(), draws, price)) +
                        (most > 0 ? formatText(text("SUMMON_GROUP_LIMIT"), most) : "") + "\n\n" + words.message;
    }
    open(words, std::move(callback));
}
// Only missing stones can be bought from here, so only they get a deciding button; with tickets
// and points the window can just be closed.
void SummonConfirmDlgComponent::OpenShort(const Draw& draw, ResultFunc callback) {
    auto self = UserGameMaster::getSelfUserGame();
    Words words{.title = text("SHORT_DLG_TITLE")};
    if (draw.gachaType == Draw::STONE || draw.gachaType == Draw::CHARGE_STONE) words.decide = text("STONE_PURCHASE");
    int32_t price = draw.gachaResourceNum;
    // Where only bought stones count, bought and free are told apart, or a player with many free
    // ones would not see why he is short.
    words.message =
        draw.gachaType == Draw::CHARGE_STONE
            ? formatText(text("SHORT_HAVE_CHARGE_STONE"), price, self->chargeStone, self->stone - self->chargeStone)
        : draw.gachaType == Draw::TICKET
            ? formatText(text("SHORT_HAVE_TICKET"), price, draw.held())
            : formatText(text(draw.gachaType == Draw::STONE ? "SHORT_HAVE_STONE" : "SHORT_HAVE_POINT"), draw.held());
    open(words, std::move(callback));
}
// Null means that no caution follows. OpenConfirm() relies on this to know whether it is the last
// window.
Ref<GachaDetailEntity> SummonCautionDlgComponent::cautionOf(const GachaEntity& summon, const Draw& draw) {
    bool isPaidInStones = draw.gachaType == Draw::STONE || draw.gachaType == Draw::CHARGE_STONE;
    return isPaidInStones ? table<GachaDetailMaster>().GetGachaDetailEntity(summon.id) : nullptr;
}
void SummonCautionDlgComponent::OpenCautionMessageDlg(const std::string& title, const std::string& message,
                                                      ResultFunc callback) {
    open({.title = title, .message = message, .decide = text("COMMON_CONFIRM_DECIDE"), .isLast = true},
         std::move(callback));
}

// ---- the limits
static bool sellsAtOnce(const Draw& draw) {
    // Both are needed: cards from other kinds of draw are not sold at once, whatever the player
    // has set.
    return draw.gachaType == Draw::FRIEND_POINT &&
           UserStatusFlag::GetAutoSaleBitFlag(UserGameMaster::getSelfUserGame()->flag);
}
bool SummonLimitWarningDlgComponent::IsQpNearlyFull(const Draw& draw) {
    // Widened before multiplying, so that many draws cannot overflow 32 bits. The allowance grows
    // with the draws: were it 1,000, ten draws would warn from 10,000 below the maximum.
    auto gain = int64_t(BalanceConfig::FriendPointSummonQpWarning) * draw.gachaTime;
    return sellsAtOnce(draw) && UserGameMaster::getSelfUserGame()->qp + gain >= BalanceConfig::QpMax;
}
// Unlike money, mana has no allowance for what is to come; it counts only once the maximum is
// reached.
bool SummonLimitWarningDlgComponent::IsManaFull(const Draw& draw) {
    return sellsAtOnce(draw) && UserGameMaster::getSelfUserGame()->mana >= BalanceConfig::UserItemMax;
}
void SummonLimitWarningDlgComponent::OpenQpWarning(ResultFunc callback) {
    auto qp = UserGameMaster::getSelfUserGame()->qp;
    auto key = [](const char* part) { return text(std::string("SUMMON_QP_LIMIT_WARNING_") + part); };
    bool isFull = qp >= BalanceConfig::QpMax;
    // The player may still draw from here, even when already full; only the title and the first
    // sentence differ between full and nearly full.
    open({.title = key(isFull ? "TITLE" : "TITLE2"),
          .message = key(isFull ? "WARNING" : "WARNING2") + "\n" + formatText(key("MSG"), qp, BalanceConfig::QpMax) +
                     "\n\n" + key("CONFIRM"),
          .decide = text("COMMON_CONFIRM_DECIDE"),
          .cancel = text("SUMMON_LIMIT_WARNING_CANCEL"),
          .other = key("DECIDE"),
          .isAboutSale = true,
          .isLast = true},
         std::move(callback));
}
void SummonLimitWarningDlgComponent::OpenManaWarning(ResultFunc callback) {
    auto key = [](const char* part) { return text(std::string("SUMMON_MANA_LIMIT_WARNING_") + part); };
    // No words for deciding, so unlike the money warning this one offers no way on to the draw:
    // just the other scene, the sale settings or closing.
    open({.title = key("TITLE"),
          .message = formatText(key("MSG"), UserGameMaster::getSelfUserGame()->mana, BalanceConfig::UserItemMax),
          .cancel = text("SUMMON_LIMIT_WARNING_CANCEL"),
          .other = key("DECIDE"),
          .isAboutSale = true},
         std::move(callback));
}
}
