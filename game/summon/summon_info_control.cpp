#include "game/summon/summon_info_control.h"
#include "engine/view/label.h"
#include "game/cards/sale_settings_dialog.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(SummonInfoControl, summonDetailInfo, settingBtnObject, autoSaleDlgInfo, singlePayBtn, multiPayBtn,
       onePayBonusInfo, drawnOutLb, haveLb)
CALLABLE(SummonInfoControl, OnClickSinglePayGacha, OnClickMultiPayGacha, OnClickSetting, OnClickDetail)

std::string priceText(const GachaRqParamData& draw) {
    return formatText(text("SUMMON_PRICE_" + std::to_string(draw.gachaType)), draw.gachaResourceNum);
}
void SummonInfoControl::setSummonInfo(const VaildGachaInfo* info) {
    ways_ = info ? waysToDraw(*info->summon) : std::vector<GachaRqParamData>();
    detailUrl_ = info ? info->summon->detailUrl : "";
    settingBtnObject->isActive(info && info->isPointSummon());
    summonDetailInfo->isActive(!detailUrl_.empty());
    constexpr float apart = 135; // one button alone stands in the middle
    GameObject* buttons[] = {singlePayBtn, multiPayBtn};
    for (size_t i = 0; i < 2; ++i) {
        auto& button = *buttons[i];
        button.isActive(i < ways_.size());
        if (i >= ways_.size()) continue;
        auto place = button.localPosition();
        button.localPosition({ways_.size() < 2 ? 0 : i ? apart : -apart, place.y, place.z});
        auto& way = ways_[i];
        auto words = button.children();
        words[0]->get<Label>()->text(
            formatText(text(way.isFree ? "SUMMON_TIMES_FREE" : "SUMMON_TIMES"), way.gachaTime));
        words[1]->get<Label>()->text(way.isFree ? text("SUMMON_PRICE_FREE") : priceText(way));
    }
    bool hasBonus = info && info->summon->extraGroupId1 && !ways_.empty();
    onePayBonusInfo->gameObject().isActive(hasBonus);
    if (hasBonus) {
        auto left = 9 - table<UserGachaExtraCountMaster>().getExtraCount(info->summon->extraGroupId1);
        onePayBonusInfo->text(left > 0 ? formatText(text("SUMMON_BONUS_LATER"), left) : text("SUMMON_BONUS_NOW"));
    }
    drawnOutLb->gameObject().isActive(ways_.empty());
    drawnOutLb->text(text(info ? "SUMMON_DRAWN_OUT" : "SUMMON_NONE"));
    if (auto self = UserGameMaster::getSelfUserGame())
        haveLb->text(formatText(text("SUMMON_HELD"), self->stone, self->chargeStone, self->GetFriendPoint()));
}
void SummonInfoControl::OnClickSetting() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    MainMenuBar::SetMenuBtnColliderEnable(false, true); // it lies in front of the window
    autoSaleDlgInfo->Open(whileAlive([this](bool) {
        autoSaleDlgInfo->Close();
        MainMenuBar::SetMenuBtnColliderEnable(true, false);
    }));
}
void SummonInfoControl::OnClickDetail() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto page = NetworkManager::getWebViewAddress(NetworkManager::WebViewAddressType::SUMMON_DETAIL);
    WebViewManager::OpenView(text("WEB_VIEW_TITLE_SUMMON"), page + detailUrl_, nullptr);
}
void SummonInfoControl::press(size_t way) {
    if (way >= ways_.size() || !clickCallbackFunc) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    clickCallbackFunc(ways_[way]);
}
}
