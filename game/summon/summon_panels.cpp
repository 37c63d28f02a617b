/*
 * Fills two panels that offer one summon each, one paid with stones or tickets and one with friend
 * points. The set call stores the caller's callback, asks waysToDraw for the draws on offer,
 * writes the labels and enables or greys the buttons. A later click passes the stored draw to that
 * callback, so the panels themselves request nothing. Both share tint, which greys the widgets
 * below a panel.
 */
#include "game/summon/summon_panels.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_quest.h"

namespace game {
FIELDS(PaySummonInfoComponent, paySummonDetailLb, stoneNumLb, ticketNumLb, payTitle, ticketTitle, stoneInfo, ticketInfo,
       payBtnInfo, paySummonBtn, paySummonBg)
CALLABLE(PaySummonInfoComponent, OnClickGacha)
FIELDS(PointSummonInfoComponent, pointGachaDetailLb, pointNumLb, singleNumLb, multiNumLb, singleBtn, multiBtn,
       pointSummonBg)
CALLABLE(PointSummonInfoComponent, OnClickGacha, OnClickMutiGacha)

static void tint(GameObject& panel, bool isOpen) {
    // Only red, green and blue are replaced. The alpha is read back first, so a widget that is
    // partly faded stays so. A colour of its own is lost: open means white, closed means half
    // grey.
    for (auto widget : panel.allBelow<Widget>()) {
        float alpha = widget->alpha();
        widget->colour(isOpen ? Colour{1, 1, 1, alpha} : Colour{0.5f, 0.5f, 0.5f, alpha});
    }
}

// ---- stones and tickets
void PaySummonInfoComponent::setPaySummonInfo(const Ref<VaildGachaInfo>& info, ClickDelegate callback) {
    clickCallbackFunc = std::move(callback);
    // Without info the list is empty, and requestData becomes a default draw instead of keeping
    // the one from an earlier summon.
    auto ways = info ? waysToDraw(*info->summon) : std::vector<GachaRqParamData>();
    requestData = ways.empty() ? GachaRqParamData() : ways[0];
    bool isTicket = requestData.gachaType == GachaRqParamData::TICKET;
    for (auto object : {ticketTitle.get(), ticketInfo.get()}) object->isActive(isTicket);
    for (auto object : {payTitle.get(), stoneInfo.get()}) object->isActive(!isTicket);
    paySummonDetailLb->text(ways.empty() ? ""
                            : isTicket   ? text("TICKET_SUMMON_DETAIL")
                                         : formatText(text("PAY_SUMMON_DETAIL"), requestData.gachaResourceNum));
    ticketNumLb->text(isTicket ? formatText(text("TICKET_NUM"), requestData.held()) : "");
    stoneNumLb->text(std::to_string(UserGameMaster::getSelfUserGame()->stone));
    // The test for ways comes first because info may be null; ways is empty then, and info->summon
    // isn't read.
    setEnableSummonBtn(!ways.empty() && info->summon->isOpen(NetworkManager::getTime()));
}
void PaySummonInfoComponent::setEnableSummonBtn(bool isOpen) {
    paySummonBtn->SetEnable(isOpen);
    tint(gameObject(), isOpen);
}
void PaySummonInfoComponent::setAlphaSummonBtn(bool isShown) {
    constexpr float Time = 0.2f;
    float from = isShown ? 0 : 1, to = isShown ? 1 : 0;
    payBtnInfo->isActive(true);
    // Scale and alpha are set to their starting values before the tweens begin, so a call in the
    // middle of an earlier change starts from a known state. Hiding leaves the object active, at
    // scale 0 and alpha 0.
    payBtnInfo->localScale({from, from, 1});
    ScaleTween::begin(*payBtnInfo, Time, {to, to, 1});
    alphaOf(*payBtnInfo, from);
    AlphaTween::begin(*payBtnInfo, Time, to).ease = Ease::InOutQuad;
}
void PaySummonInfoComponent::OnClickGacha() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (clickCallbackFunc) clickCallbackFunc(requestData);
}

// ---- friend points
void PointSummonInfoComponent::setPointSummonInfo(const Ref<GachaEntity>& summon, ClickDelegate callback) {
    clickCallbackFunc = std::move(callback);
    auto self = UserGameMaster::getSelfUserGame();
    auto quest = table<UserQuestMaster>().getEntityFromId(self->userId, summon->condQuestId);
    // The summon offers nothing until its condition quest has been cleared at least once; a
    // missing quest row counts as not cleared.
    ways = quest && quest->getClearNum() > 0 ? waysToDraw(*summon) : std::vector<GachaRqParamData>();
    singleBtn->gameObject().isActive(!ways.empty());
    multiBtn->gameObject().isActive(ways.size() > 1);
    pointGachaDetailLb->text(ways.empty()  ? ""
                             : getIsFree() ? text("DAILY_SUMMON_DETAIL")
                                           : formatText(text("POINT_SUMMON_DETAIL"), ways[0].gachaResourceNum));
    // Way 0 writes singleNumLb and a further way multiNumLb, in step with press(0) and press(1).
    // With one way multiNumLb keeps its old text, but multiBtn has been made inactive above.
    for (size_t i = 0; i < ways.size(); ++i)
        (i ? multiNumLb : singleNumLb)
            ->text(formatText(text(ways[i].isFree ? "SUMMON_TIMES_FREE" : "SUMMON_TIMES"), ways[i].gachaTime));
    pointNumLb->text(std::to_string(self->GetFriendPoint()));
    setDispPointBtn(!ways.empty() && summon->isOpen(NetworkManager::getTime()));
}
void PointSummonInfoComponent::setDispPointBtn(bool isEnabled) {
    singleBtn->SetEnable(isEnabled);
    multiBtn->SetEnable(isEnabled);
    tint(gameObject(), isEnabled);
}
void PointSummonInfoComponent::press(size_t way) {
    // With one way on offer press(1) ends here, before the sound, and with none press(0) does too.
    if (way >= ways.size()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (clickCallbackFunc) clickCallbackFunc(ways[way]);
}
}
