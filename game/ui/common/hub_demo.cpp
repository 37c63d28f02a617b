/*
 * Opens one window of the game by name, filled with sample data, so that it can be looked at
 * without playing up to it. start() settles the name and runs Show(), which finds it in a table of
 * names and functions, waits until the game has a scene and then calls the function with the
 * shared UI. Many of the callbacks do nothing, so an answer has no further effect. Some entries
 * first put rows into the tables that their window reads.
 */
#include "game/ui/common/hub_demo.h"
#include "engine/core/log.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/tips.h"
#include "game/net/network_manager.h"
#include "game/reward/servant_combine_result_info_component.h"
#include "game/room/change_gender_type_window.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/summon/summon_info_control.h"
#include "game/summon/summon_panels.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/error_dialog.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/movie_confirm_dialog.h"
#include "game/ui/common/quest_phase_reward_component.h"
#include "game/ui/common/tutorial_notification_message.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_present_box.h"
#include <cstdlib>

namespace game {
FIELDS(HubDemo, window)

namespace {
template<class Table> void fill(std::string_view rows) {
    // The qualifier is needed: the variable hides the function of the same name already within its
    // own initialiser.
    auto& table = game::table<Table>();
    table.Replaced(json::parse(rows));
    table.OnRevisionAction();
}
using Show = void (*)(CommonUI& ui);
// The functions are plain pointers, so these lambdas can't capture; what they need comes from the
// UI passed in or is made inside. The names are what can be chosen.
const std::pair<const char*, Show> windows[] = {
    {"confirm",
     [](CommonUI& ui) {
         ui.OpenConfirmDialog("強化確認", "要使用[FFD98A]星之砂 ×3[-]強化這位夥伴嗎？\n強化後無法復原。", [](bool) {});
     }},
    {"long",
     [](CommonUI& ui) {
         ui.OpenConfirmDialog(
             "",
             "以下夥伴目前正在編隊中。將其作為素材使用後，該編隊的空位會由預備成員補上。\n若編隊中沒有預備"
             "成員，則在下次出發前需要重新編組。穿戴的裝備會自動卸下並回到倉庫，不會消失。\n\n確定要繼續嗎？",
             "繼續", "返回編隊", [](bool) {});
     }},
    {"notice", [](CommonUI& ui) { ui.OpenNotificationDialog("", "下載完成。", [] {}); }},
    {"bonus",
     [](CommonUI& ui) {
         ui.OpenNotificationDialog("登入獎勵", "累計登入第[FFD98A]128[-]天\n獲得　火種 ×1\n獲得　友情點數 200", [] {},
                                   {.isLineDraw = true});
     }},
    {"error", [](CommonUI& ui) { ui.OpenErrorDialog("", "遊戲資源已更新。\n將返回標題畫面。"); }},
    {"retry", [](CommonUI& ui) { ui.OpenRetryDialog("連線錯誤", "無法連線至伺服器。\n請確認網路狀態後再試一次。"); }},
    {"triple",
     [](CommonUI& ui) {
         ui.OpenTripleButtonDlg(
             "", "您的夥伴協助了其他玩家！\n好友支援　[FFD98A]+120[-]\n\n目前持有　[9FE8FF]3,480[-]", "關閉",
             "支援編組", "友情召喚", [](AnyKind) {}, 30, 30, 10);
     }},
    {"movie",
     [](CommonUI& ui) {
         ui.OpenMovieConfirmDialog("序章", "要播放這段故事的影片嗎？", MovieConfirmDialog::Mode::Download, [](bool) {});
     }},
    {"link",
     [](CommonUI& ui) { ui.OpenLinkConfirmDialog("將以瀏覽器開啟活動頁面。", [](bool) {}, "https://example.com"); }},
    {"popup", [](CommonUI& ui) { ui.OpenPopupMessageDialog("距離下一級還需要\n[FFD98A]12,400[-] 點經驗值"); }},
    {"detail",
     [](CommonUI& ui) {
         ui.OpenDetailInfoDialog(
             "星光庇佑　Lv.6", "冷卻　7回合",
             "使我方全體的攻擊力提升[FFD98A]20%[-]（3回合），並使我方全體的暴擊星出現率提升[FFD98A]15%[-]"
             "（3回合）。若在夜晚的戰場上使用，效果延長1回合。");
     }},
    {"terms", [](CommonUI& ui) { ui.OpenLocationTermsOfUseDlg([](bool) {}); }},
    {"affinity", [](CommonUI& ui) { ui.OpenClassCompatibilityMenu(); }},
    {"name", [](CommonUI& ui) { ui.OpenUserNameEntry([] {}); }},
    {"gender",
     [](CommonUI& ui) {
         // This window is made straight from its layout and hung below the UI's mount, as no call
         // of the UI opens it here.
         auto& window = *BaseMonoBehaviour::createObject("Room/Gender", ui.baseMount)->get<ChangeGenderTypeWindow>();
         // Capturing the reference binds to the component and not to the local name, so the
         // callback still finds the window after this function has returned.
         window.OpenChangeGenderWindow(1, [&window](bool, int32_t) { window.Close(); });
     }},
    {"gifts",
     [](CommonUI& ui) {
         List<Ref<GiftEntity>> gifts;
         using Type = Gift::Type;
         // Type, id and count. Items and servants are mixed, with counts from 1 to 20000, so that
         // the rows show both kinds and both short and long numbers.
         const std::tuple<Type, int32_t, int32_t> all[] = {{Type::ITEM, 1, 20000}, {Type::ITEM, 2, 3},
                                                           {Type::ITEM, 3, 1},     {Type::SERVANT, 100100, 1},
                                                           {Type::ITEM, 4, 5},     {Type::SERVANT, 9400010, 1}};
         for (auto [type, id, count] : all) {
             gifts.add(make<GiftEntity>());
             // Added first and filled afterwards through the list's last element.
             auto& gift = *gifts.items().back();
             gift.type = int32_t(type);
             gift.objectId = id;
             gift.num = count;
         }
         ui.OpenMultiGiftGetDialog("活動獎勵", "到達指定地點，獲得了以下獎勵。", "關閉", "前往領取", gifts, 5,
                                   [](bool) {});
     }},
    {"presents",
     [](CommonUI& ui) {
         List<Ref<UserPresentBoxEntity>> presents;
         for (auto [id, count] : {std::pair(1, 20000), {2, 3}, {101, 1}}) {
             presents.add(make<UserPresentBoxEntity>());
             auto& present = *presents.items().back();
             present.giftType = int32_t(Gift::Type::ITEM);
             present.objectId = id;
             present.num = count;
         }
         ui.OpenPresentBoxNotificationMenu(presents, [&ui](auto) { ui.ClosePresentBoxNotificationMenu(); });
     }},
    {"arrow",
     [](CommonUI& ui) {
         // The point lies over the middle of the marked area, as -398 + 112 / 2 = -342, and 7
         // beyond its edge at -284 + 72 = -212.
         ui.OpenTutorialNotificationDialogArrow("點擊[FFD98A]編隊[-]，讓新的夥伴加入旅程。", Vec2(-342, -205),
                                                Rect{-398, -284, 112, 72}, 0, Vec2(0, 40), -1);
     }},
    {"message",
     [](CommonUI& ui) {
         ui.OpenTutorialNotificationDialog("夥伴的職階之間有相剋關係。\n先看看敵人的職階，再選擇出發的夥伴吧。",
                                           TutorialFlag::Id::NULL_, [] {});
     }},
    {"tutorial",
     [](CommonUI& ui) {
         ui.OpenTutorialImageDialog({TutorialFlag::ImageId::DECK_1, TutorialFlag::ImageId::DECK_2},
                                    TutorialFlag::LocalId::NULL_, [] {});
     }},
    {"campaign",
     [](CommonUI& ui) {
         auto campaign = make<CampaignInfoEntity>();
         for (int32_t id : {1, 2}) {
             campaign->script.add(make<CampaignInformation>());
             // The list counts from 0 and the ids from 1, so id 2 goes to place 1. The entry has
             // to be added before it is indexed.
             campaign->script[size_t(id - 1)]->imageId = id;
         }
         ui.OpenCampaignInfoDialog(campaign, "關閉", "確認位置", true, [](bool) {});
     }},
    {"phase",
     [](CommonUI& ui) {
         auto& notice = *BaseMonoBehaviour::createObject("CommonUI/QuestPhaseReward", ui.questPhaseRewardNotify);
         // The component is added if the layout has none, and Init() comes before show().
         notice.ensure<QuestPhaseRewardComponent>().Init();
         notice.get<QuestPhaseRewardComponent>()->show(6, [] {});
     }},
    {"levelup",
     [](CommonUI& ui) {
         auto level = make<LevelUpInfoData>();
         level->oldLv = 12;
         level->currentLv = 15;
         level->currentHp = 4820;
         level->increHpVal = 360;
         level->currentAtk = 3975;
         level->increAtkVal = 288;
         BaseMonoBehaviour::createObject("Reward/LevelNotice", ui.baseMount)
             ->get<ServantCombineResultInfoComponent>()
             ->OpenLevelUpInfo(level, {});
     }},
    {"summons",
     [](CommonUI& ui) {
         // The user rows below carry userId 1, so the player has to be signed in as 1 before they
         // are read.
         NetworkManager::SetAuth("1", "", "");
         // The rows hang together by their ids. Both summons point to shop id 1, one priced in the
         // stone shop and one in the ordinary shop, and the second summon depends on quest 1,
         // which the player's row marks as cleared once.
         DataManager::updateJsonData(json::parse(R"({"replaced":{
             "userGame":[{"userId":1,"stone":12}],"tblUserGame":[{"userId":1,"friendPoint":1300}],
             "userQuest":[{"userId":1,"questId":1,"clearNum":1}],
             "mstStoneShop":[{"id":1,"price":3}],"mstShop":[{"id":1,"payType":3,"prices":[200]}],
             "mstGacha":[{"id":1,"type":1,"shopId1":1,"drawNum1":1,"closedAt":1893423600},
                         {"id":2,"type":3,"shopId1":1,"condQuestId":1,"closedAt":1893423600}]}})"));
         auto& panels = *BaseMonoBehaviour::createObject("Summon/Panels", ui.baseMount);
         // Instead of drawing, a press on either panel opens a notice with the price and the
         // number of draws.
         auto tell = [&ui](const GachaRqParamData& draw) {
             ui.OpenNotificationDialog("", priceText(draw) + " ×" + std::to_string(draw.gachaTime), [] {});
         };
         auto& summons = table<GachaMaster>();
         // The paying panel takes the summon in a wrapper, the point panel takes the entity
         // itself.
         auto summon = make<VaildGachaInfo>();
         summon->summon = summons.getEntityFromId(1);
         panels.getBelow<PaySummonInfoComponent>()->setPaySummonInfo(summon, tell);
         panels.getBelow<PaySummonInfoComponent>()->setAlphaSummonBtn(true);
         panels.getBelow<PointSummonInfoComponent>()->setPointSummonInfo(summons.getEntityFromId(2), tell);
     }},
    {"connect", [](CommonUI& ui) { ui.SetConnect(true); }},
    {"tip",
     [](CommonUI& ui) {
         // The tip must be in its table before the loading mode that shows tips is set.
         fill<TipsBattleMaster>(
             R"([{"id":1,"comment":"夥伴的[FFD98A]奧義[-]可以在同一回合連續發動。\n排在後面的奧義，威力會依序提升。"}])");
         ui.SetLoadMode(ConnectMark::Mode::LOAD_TIP);
     }},
    {"profile", [](CommonUI& ui) { ui.SetLoadMode(ConnectMark::Mode::LOAD_BAR_PROFILE_BOOT); }},
    {"bar", [](CommonUI& ui) { ui.SetLoadMode(ConnectMark::Mode::LOAD_BAR_BOOT); }},
    {"menu",
     [](CommonUI&) {
         MainMenuBar::setMainMenuBar(MainMenuBar::Kind::SHOP, 30);
         // The bar may not exist yet, and then there is nothing to open.
         if (auto bar = MainMenuBarBase::Instance()) bar->setOpen(true);
     }},
    {"web", [](CommonUI&) { WebViewManager::OpenView("公告", std::getenv("CLIENT_HUB_DEMO_PAGE"), nullptr); }},
};
}

void HubDemo::start() {
    // The environment goes before the name in the field, so another window can be chosen without
    // changing the layout.
    if (auto chosen = std::getenv("CLIENT_HUB_DEMO")) window = chosen;
    run(Show());
}
Task HubDemo::Show() {
    auto ui = CommonUI::Instance();
    auto known = std::ranges::find_if(windows, [&](auto& one) { return window == one.first; });
    // An unknown name ends here with a warning, and so does a missing UI.
    if (!ui || known == std::end(windows)) {
        log::warn("no window " + window);
        co_return;
    }
    // Waits one frame at a time while a scene manager exists but has no scene yet. Without a
    // manager the window opens right away. Where the mask has not been clicked, this clicks it, so
    // that the start isn't held up waiting for a tap.
    while (MeridelSceneManager::Instance() && !MeridelSceneManager::getNowSceneRootComponent()) { // the game starts
        if (!ui->IsMaskClick()) ui->connectMark->OnClickMask();
        co_await nextFrame();
    }
    // The iterator is still valid after the waiting, because the table is a constant that lives as
    // long as the program.
    known->second(*ui);
}
}
