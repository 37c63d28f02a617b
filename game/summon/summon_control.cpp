#include "game/summon/summon_control.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gift.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/gacha_draw_request.h"
#include "game/quest/battle_outcome.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/servant_reward_action.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/servant_frame_short_dlg_component.h"
#include "game/shop/stone_purchase_menu.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/summon/summon_carousel.h"
#include "game/summon/summon_info_control.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
struct GachaInfos : Record { // one card of a draw
    bool isNew = false;
    int64_t userSvtId = 0; // 0: sold at once, as the player has set it
    int32_t type = 0;      // a servant's kind, or command codes
    int32_t objectId = 0, num = 0, limitCount = 0;
    REFLECTED(GachaInfos)
};
struct DrawReply : Record {
    List<Ref<GachaInfos>> gachaInfos;
    REFLECTED(DrawReply)
};
REFLECT(GachaInfos, isNew, userSvtId, type, objectId, num, limitCount)
REFLECT(DrawReply, gachaInfos)
FIELDS(SummonControl, fsm, summonBannerInfo, summonInfoCtr, maskBgObject)
CALLABLE(SummonControl, setSummonData, requestGachaDraw)

// ---- the banners
void SummonControl::start() {
    if (!fsm) fsm = get<StateMachine>();
    summonInfoCtr->clickCallbackFunc = [this](auto& draw) { exeSummon(draw); };
    summonBannerInfo->onTurned = [this](size_t index) {
        if (currentGachaInfo == vaildGachaList[index]) return;
        currentGachaInfo = vaildGachaList[index];
        summonInfoCtr->setSummonInfo(currentGachaInfo.get());
    };
}
void SummonControl::setSummonData() { run(load(), "load"); }
Task SummonControl::load() {
    if (assetPath.empty()) {
        assetPath = AssetManager::getAssetStorageList("SummonBanners/DownloadSummonBanner");
        co_await answer<Told>([this](auto tell) { // banners without a picture still tell their names
            if (assetPath.empty() || !AssetManager::loadAssetStorage(assetPath, [tell] { tell(); })) tell();
        });
    }
    try {
        resetMainDisp(0);
    } catch (const std::exception& failure) { // the way back stays open
        log::error(std::string("the summons: ") + failure.what());
    }
    CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    fsm->send("END_LOAD");
}
void SummonControl::resetMainDisp(int32_t summonId) {
    vaildGachaList = openSummons();
    auto isMeant = [&](auto& info) {
        return summonId ? info->summon->id == summonId : info->summon->type == TerminalPramsManager::SummonType;
    };
    auto meant = std::ranges::find_if(vaildGachaList, isMeant);
    auto first = meant == vaildGachaList.end() ? 0 : size_t(meant - vaildGachaList.begin());
    currentGachaInfo = vaildGachaList.empty() ? nullptr : vaildGachaList[first];
    summonBannerInfo->show(vaildGachaList, first);
    summonInfoCtr->setSummonInfo(currentGachaInfo.get());
}
void SummonControl::quit() {
    if (currentGachaInfo) TerminalPramsManager::SummonType = currentGachaInfo->summon->type;
    if (!assetPath.empty()) AssetManager::releaseAssetStorage(std::exchange(assetPath, {}));
}

// ---- a draw
void SummonControl::exeSummon(const GachaRqParamData& draw) {
    gachaParamData = draw;
    fsm->send("CHECK_SERVANT_FRAME");
}
void SummonControl::requestGachaDraw() {
    MainMenuBar::SetMenuBtnColliderEnable(false, true); // it lies in front of the questions
    run(draw(gachaParamData, currentGachaInfo), "draw");
}

// Friend points bring many common cards, so there has to be room for them.
using FullBox = ServantFrameShortDlgComponent::Type;
static std::optional<FullBox> fullBox() {
    auto self = UserGameMaster::getSelfUserGame();
    int32_t servants = 0, equips = 0, more = std::max(table<ConstantMaster>().GetValue("FRIEND_GACHA_ADD_LIMIT"), 0);
    table<UserServantMaster>().getCount(servants, equips, true);
    if (servants >= self->svtKeep + more) return FullBox::SERVANT;
    if (equips >= self->svtEquipKeep + more) return FullBox::EQUIP;
    if (table<UserCommandCodeMaster>().getCount() >= self->CommandCodeKeep() + more) return FullBox::COMMAND_CODE;
    return {};
}
static std::string question(const GachaRqParamData& draw) {
    if (draw.isFree)
        return formatText(text("SUMMON_CONFIRM_FREE"), draw.gachaTime, BalanceConfig::DailyFreeGachaResetTime);
    return formatText(text("SUMMON_CONFIRM"), priceText(draw), draw.gachaTime, draw.held(),
                      draw.held() - draw.gachaResourceNum);
}
// Cards that are sold at once bring money, which the player may not be able to hold. Nothing: he is.
static std::string lossWarning(const GachaRqParamData& draw) {
    auto self = UserGameMaster::getSelfUserGame();
    if (draw.gachaType != GachaRqParamData::FRIEND_POINT || !UserStatusFlag::GetAutoSaleBitFlag(self->flag)) return {};
    auto gain = int64_t(BalanceConfig::FriendPointSummonQpWarning) * draw.gachaTime;
    if (self->qp + gain >= BalanceConfig::QpMax) return text("SUMMON_QP_LIMIT");
    return self->mana >= BalanceConfig::UserItemMax ? text("SUMMON_MANA_LIMIT") : "";
}
static std::string nameOf(const GachaInfos& card) {
    std::string name;
    if (auto servant = table<ServantMaster>().getEntityFromId(card.objectId))
        name = servant->getName();
    else if (auto code = table<CommandCodeMaster>().getEntityFromId(card.objectId))
        name = code->name;
    return card.userSvtId ? name : formatText(text("SUMMON_RESULT_SOLD"), name);
}
Task SummonControl::draw(GachaRqParamData wanted, Ref<VaildGachaInfo> from) {
    // Whatever happens, the way leads back to the banners.
    std::shared_ptr<void> end(this, [end = whileAlive([this] { endDraw(); })](void*) mutable { end(); });
    auto ui = CommonUI::Instance();
    auto& summon = *from->summon;
    while (auto full = wanted.gachaType == GachaRqParamData::FRIEND_POINT ? fullBox() : std::nullopt) {
        bool hasMoreRoom =
            co_await answer<bool>([&](auto tell) { ServantFrameShortDlgComponent::tellFull(*full, false, tell); });
        summonInfoCtr->setSummonInfo(currentGachaInfo.get()); // it may have cost stones
        if (!hasMoreRoom) co_return;
    }
    while (!wanted.isAffordable()) {
        auto obstacle = formatText(text("SUMMON_SHORT"), priceText(wanted), wanted.held());
        if (wanted.gachaType != GachaRqParamData::STONE && wanted.gachaType != GachaRqParamData::CHARGE_STONE) {
            co_await answer<Told>([&](auto tell) {
                ui->OpenNotificationDialog(text("SUMMON_SHORT_TITLE"), obstacle, [tell] { tell(); });
            });
            co_return;
        }
        bool isBuying = co_await answer<bool>([&](auto tell) {
            ui->OpenConfirmDialog(text("SUMMON_SHORT_TITLE"), obstacle, text("SUMMON_BUY_STONE"),
                                  text("COMMON_CONFIRM_CANCEL"), tell);
        });
        co_await answer<Told>([&](auto tell) { ui->CloseConfirmDialog([tell] { tell(); }); });
        if (!isBuying) co_return;
        using Bought = StonePurchaseMenu::Result;
        auto bought = co_await answer<Bought>([&](auto tell) { ui->OpenStonePurchaseMenu(tell); });
        ui->CloseStonePurchaseMenu();
        summonInfoCtr->setSummonInfo(currentGachaInfo.get()); // what he has now
        if (bought != Bought::PURCHASE) co_return;
    }
    std::vector<std::pair<std::string, std::string>> questions{{summon.name, question(wanted)}};
    if (auto caution = table<GachaDetailMaster>().GetGachaDetailEntity(summon.id);
        caution && wanted.gachaType != GachaRqParamData::TICKET)
        questions.emplace_back(caution->title, caution->message);
    if (auto warning = lossWarning(wanted); !warning.empty()) questions.emplace_back(summon.name, warning);
    for (auto& [title, message] : questions) {
        bool isYes = co_await answer<bool>([&](auto tell) { ui->OpenConfirmDialog(title, message, tell); });
        co_await answer<Told>([&](auto tell) { ui->CloseConfirmDialog([tell] { tell(); }); });
        if (!isYes) co_return;
    }
    auto reply = co_await answer<std::string>([&](auto tell) {
        NetworkManager::getRequest<GachaDrawRequest>(tell)->beginRequest(summon.id, wanted.gachaTime, summon.warId,
                                                                         wanted.ticketItemId, wanted.shopIdIdx,
                                                                         from->gachaSubId, from->adjustStoryGachaIds);
    });
    if (reply.empty() || reply == GachaDrawRequest::Failed) { // the player has been told why
        resetMainDisp(summon.id);
        co_return;
    }

    List<Ref<QuestRewardInfo>> rewards{};
    std::vector<std::pair<std::string, int32_t>> names; // and how often each came
    auto drawn = JsonManager::Deserialize<DrawReply>(reply);
    for (auto& card : orEmpty(drawn->gachaInfos)) {
        constexpr int32_t CommandCodes = 11;
        auto name = nameOf(*card);
        auto same = std::ranges::find(names, name, &std::pair<std::string, int32_t>::first);
        same == names.end() ? void(names.emplace_back(name, 1)) : void(++same->second);
        if (!card->userSvtId) continue;
        auto reward = make<QuestRewardInfo>();
        reward->type = int32_t(card->type == CommandCodes ? Gift::Type::COMMAND_CODE : Gift::Type::SERVANT);
        reward->objectId = card->objectId;
        reward->num = card->num;
        reward->isNew = card->isNew;
        reward->userSvtId = card->userSvtId;
        reward->limitCount = card->limitCount;
        reward->isSkipSvtDetail = !card->isNew;
        rewards.add(reward);
    }
    MainMenuBar::setMenuActive(false);
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, [tell] { tell(); }); });
    maskBgObject->isActive(true);
    co_await answer<Told>([&](auto tell) {
        using Show = ServantRewardAction;
        Show::playAll(maskBgObject.get(), rewards, Show::FADE_IN | Show::FADE_OUT, [tell] { tell(); });
    });
    maskBgObject->isActive(false);
    resetMainDisp(summon.id);
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    co_await answer<Told>([&](auto tell) { ui->maskFadein(FadeTime, [tell] { tell(); }); });
    std::string list;
    for (auto& [name, count] : names)
        list += (list.empty() ? "" : "、") + name + (count > 1 ? " ×" + std::to_string(count) : "");
    co_await answer<Told>(
        [&](auto tell) { ui->OpenNotificationDialog(text("SUMMON_RESULT_TITLE"), list, [tell] { tell(); }); });
}
void SummonControl::endDraw() {
    MainMenuBar::SetMenuBtnColliderEnable(true, false);
    if (!gameObject().isShown()) return; // a new start has broken it off
    maskBgObject->isActive(false);
    if (CommonUI::Instance()->maskFadeIsDisp())
        CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    MainMenuBar::setMenuActive(true);
    fsm->send("CLICK_CANCEL");
}
}
