/*
 * Shows one summon with its prices and hands the chosen draw to whoever set clickCallbackFunc.
 * setSummonInfo() is the centre: it keeps the summon and its ways to draw, then sets the parts
 * anew from them, so a change of the tutorial state simply runs it again. The buttons hold no data
 * of their own; press() finds the draw by its place in ways_, so that order must match the order
 * of the buttons. The details page takes its address from the stored news or the tables, or asks
 * the server for it, depending on a server flag.
 */
#include "game/summon/summon_info_control.h"
#include "engine/device/preferences.h"
#include "engine/scene/tween.h"
#include "engine/view/atlas.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/sprite.h"
#include "game/cards/sale_settings_dialog.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/partial_maintenance.h"
#include "game/net/network_manager.h"
#include "game/net/requests/gacha_notice_request.h"
#include "game/sound/sound_manager.h"
#include "game/summon/summon_purse.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/web_page.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(SummonInfoControl, summonDetailInfo, summonHelpInfo, settingBtnObject, autoSaleDlgInfo, singlePayBtn,
       multiPayBtn, onePayBonusInfo, drawnOutLb, purse, maintenanceMask, maintenancePicture)
CALLABLE(SummonInfoControl, OnClickSinglePayGacha, OnClickMultiPayGacha, OnClickSetting, OnClickDetail)

static constexpr float OPEN_TIME = 0.2f;
static constexpr const char* MAINTAIN_IMG = "img_summon_maintenance"; // a publisher's own, among the banners
std::string priceText(const GachaRqParamData& draw) {
    // The key ends in the number of what pays, so friend points, type 3, use SUMMON_PRICE_3. The
    // text is given both the price and what the player holds; a new kind of payment needs a text
    // of its own.
    return formatText(text("SUMMON_PRICE_" + std::to_string(draw.gachaType)), draw.gachaResourceNum, draw.held());
}
void SummonInfoControl::setSummonInfo(const Ref<VaildGachaInfo>& info) {
    // Must be worked out before shown_ is replaced. It is false for the first summon and when the
    // same one is set again, so the panel fades in only on a real change.
    bool isOther = shown_ && info && shown_->summon->id != info->summon->id;
    shown_ = info;
    ways_ = info ? waysToDraw(*info->summon) : std::vector<GachaRqParamData>();
    bool isForPoints = info && info->summon->type == GachaRqParamData::FRIEND_POINT;
    // Friend points and the tutorial summon stay open during maintenance. A summon with no way
    // left isn't masked either, so its drawn-out label can be read.
    bool isClosed = info && !isForPoints && !ways_.empty() && !isTutorialSummon(*info->summon) &&
                    table<PartialMaintenanceMaster>().isStoneGachaMaintenanceNow();
    // Asks for the mask's state before it is switched on below. While it already lies there,
    // another call doesn't start the fall again.
    if (isClosed && !maintenanceMask->isActive()) { // it falls onto the buttons
        maintenanceMask->get<Panel>()->alpha(0);
        maintenanceMask->localScale(Vec3(2));
        AlphaTween::begin(*maintenanceMask, OPEN_TIME, 1);
        ScaleTween::begin(*maintenanceMask, OPEN_TIME, Vec3(1));
    }
    maintenanceMask->isActive(isClosed);
    if (isClosed) {
        bool hasPicture = Atlas::holding(MAINTAIN_IMG) != nullptr;
        maintenancePicture->gameObject().isActive(hasPicture);
        maintenanceMask->child("word")->isActive(!hasPicture);
        if (hasPicture) maintenancePicture->spriteName(MAINTAIN_IMG);
        maintenancePicture->makePixelPerfect();
    }
    // A paid summon that belongs to a group loses its help button too while it is closed; others
    // keep theirs.
    bool isGroupClosed =
        isClosed && info->summon->type == GachaRqParamData::CHARGE_STONE && info->summon->gachaGroupId > 0;
    summonHelpInfo->isActive(info && isEnabled_ && !isGroupClosed);
    // The settings and the details never show together: the first needs a summon with a free daily
    // draw, the second one without. Both go away while the tutorial holds the controls.
    settingBtnObject->isActive(info && isEnabled_ && info->isPointSummon());
    summonDetailInfo->isActive(info && isEnabled_ && !isClosed && !info->isPointSummon());
    if (isOther) {
        get<Panel>()->alpha(0);
        AlphaTween::begin(gameObject(), OPEN_TIME, 1);
    }
    constexpr float apart = 135; // one button alone stands in the middle
    GameObject* buttons[] = {singlePayBtn, multiPayBtn};
    for (size_t i = 0; i < 2; ++i) {
        auto& button = *buttons[i];
        button.isActive(i < ways_.size());
        // The button is already hidden by now, and going on would read past the end of ways_.
        if (i >= ways_.size()) continue;
        auto place = button.localPosition();
        // With one way the button stands at 0, with two at -135 and 135. The place is set on each
        // call, because the number of ways can change with what the player holds.
        button.localPosition({ways_.size() < 2 ? 0 : i ? apart : -apart, place.y, place.z});
        auto& way = ways_[i];
        button.child("times")->get<Label>()->text(
            formatText(text(way.isFree ? "SUMMON_TIMES_FREE" : "SUMMON_TIMES"), way.gachaTime));
        button.child("price")->get<Label>()->text(way.isFree ? text("SUMMON_PRICE_FREE") : priceText(way));
        // A draw of 11 shows 10 and 1 extra. With 10 or fewer the text is emptied, so nothing
        // remains from the summon shown before.
        constexpr int32_t Paid = 10; // whoever draws more gets the rest on top
        button.child("plus")->get<Label>()->text(
            way.gachaTime > Paid && !isClosed ? formatText(text("SUMMON_BONUS_MANY"), Paid, way.gachaTime - Paid) : "");
    }
    bool hasBonus = info && info->summon->extraGroupId1 && ways_.size() > 1 && !isClosed; // it counts single draws
    onePayBonusInfo->gameObject().isActive(hasBonus);
    if (hasBonus) {
        // The tenth single draw brings the bonus. With none counted, 9 are left before it; with 9
        // counted, 0 are left and the text says that the next one has it.
        auto left = 9 - table<UserGachaExtraCountMaster>().getExtraCount(info->summon->extraGroupId1);
        onePayBonusInfo->text(left > 0 ? formatText(text("SUMMON_BONUS_LATER"), left) : text("SUMMON_BONUS_NOW"));
    }
    // No ways can also mean no summon at all; the text tells the two apart.
    drawnOutLb->gameObject().isActive(ways_.empty());
    drawnOutLb->text(text(info ? "SUMMON_DRAWN_OUT" : "SUMMON_NONE"));
    purse->show(isForPoints);
}
void SummonInfoControl::stepAside() {
    for (auto part : gameObject().children()) part->isActive(false);
}
void SummonInfoControl::setTutorialBtnEnable(bool isEnable) {
    // Builds the view again only if the state really changes. Such a change also brings back
    // buttons that stepAside() has hidden.
    if (std::exchange(isEnabled_, isEnable) != isEnable) setSummonInfo(shown_);
}
void SummonInfoControl::OnClickSetting() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    MainMenuBar::SetMenuBtnColliderEnable(false, true); // it lies in front of the window
    // The menu bar was shut above, so the callback that closes the window must open it again,
    // whatever the answer was.
    autoSaleDlgInfo->Open(whileAlive([this](bool) {
        autoSaleDlgInfo->Close();
        MainMenuBar::SetMenuBtnColliderEnable(true, false);
    }));
}
// The news may have a page about a summon; the latest counts.
static std::string announcedPage(int32_t summonId) {
    constexpr int64_t AboutSummons = 6;
    std::string address;
    // The stored text may be missing or have another shape, so each level is checked before the
    // next is read. An empty result makes OnClickDetail() use the address from the tables.
    auto login = JsonManager::getDictionary(Preferences::plain().getText("announcement"));
    auto news = login ? login.find("announcement") : nullptr;
    auto pages = news && news->isDictionary() ? news->find("gachaDataList") : nullptr;
    if (!pages || !pages->isArray()) return address;
    for (auto& page : pages->items()) {
        auto type = page.find("type"), summons = page.find("gachaId"), url = page.find("url");
        // An entry counts only if it has the right type, a list of summons and an address. The
        // search doesn't stop at the first match, so a later entry replaces an earlier one.
        if (!type || type->asInt() != AboutSummons || !summons || !summons->isArray() || !url) continue;
        if (std::ranges::any_of(summons->items(), [=](auto& id) { return id.asInt() == summonId; }))
            address = url->text();
    }
    return address;
}
void SummonInfoControl::OnClickDetail() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto open = whileAlive([this](const std::string& address) {
        WebViewManager::OpenView(text("WEB_VIEW_TITLE_SUMMON"), address, closeCallbackFunc);
    });
    auto page = NetworkManager::getWebViewAddress(NetworkManager::WebViewAddressType::SUMMON_DETAIL);
    // Without the flag the address is put together here and opens at once. A page from the news is
    // resolved against the base address; otherwise the summon's own ending is added to it.
    if (!DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::TYPE_GACHA_NOTICE)) {
        auto announced = announcedPage(shown_->summon->id);
        return open(announced.empty() ? page + shown_->summon->detailUrl : resolveAddress(announced, page));
    }
    auto arrived = [open](const std::string& path) mutable {
        // If the request fails, no page opens and the screen stays as it is.
        if (path != GachaNoticeRequest::Failed) open(path);
    };
    NetworkManager::getRequest<GachaNoticeRequest>(arrived)->beginRequest(shown_->summon->id,
                                                                          shown_->adjustStoryGachaIds);
}
void SummonInfoControl::press(size_t way) {
    // A press without a matching way, or before a callback is set, does nothing and makes no
    // sound. With one way in the list, press(1) ends here.
    if (way >= ways_.size() || !clickCallbackFunc) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    clickCallbackFunc(ways_[way]);
}
}
