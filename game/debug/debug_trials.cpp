/*
 * Lets developers try one thing at a time: a treasure device, a rehearsal, a face, an effect, an
 * input form, a battle or the cost sprites of banners. Trials with a list or form open it through
 * DebugOpened and co_await its picks in a loop; a pick that tests false, which is what closing
 * sends, ends the loop. The two ways into a real battle share setUpBattle, which must be answered
 * before the scene changes. ServantLimitCount is the one piece of state kept on the component, so
 * it outlives the list that changes it.
 */
#include "game/debug/debug_trials.h"
#include "engine/core/value.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/battle/battle_data.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/format_text.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/debug/debug_signup_menu.h"
#include "game/debug/debug_window.h"
#include "game/effect/common_effect_manager.h"
#include "game/figure/stand_figure_render.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/battle_setup_request.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(DebugStage, titleLabel, figureParent)
CALLABLE(DebugStage, OnClickClose)
FIELDS(DebugTrials)
CALLABLE(DebugTrials, StartUltimar, StartRehearsal, TestFace, TestTalkEffect, TestNameInput, startRequestA,
         CostSpriteCheckView)
using Scenes = MeridelSceneManager;

// ---- battles without the way through the hub
static int32_t usualQuest() {
    // Preferred when the quest table has it. Otherwise the quest of the first stage entry is
    // taken, and with no stages at all this id is returned although no quest entry backs it, so
    // front() never meets an empty list.
    constexpr int32_t Usual = 1010;
    auto battles = table<StageMaster>().getEntitys();
    return table<QuestMaster>().isEntityExistsFromId(Usual) || battles.empty() ? Usual : battles.front()->questId;
}
// Turns the request's callback into something a task can await. Callers test the reply and stay
// where they are when it is false. Without a user game entry the deck id goes out as 0.
static Answer<Reply> setUpBattle(int32_t questId, int32_t phase, int64_t followerId = 0) {
    return answer<Reply>([=](auto tell) {
        auto player = UserGameMaster::getSelfUserGame();
        NetworkManager::getRequest<BattleSetupRequest>(tell)->beginRequest(
            questId, phase, player ? player->activeDeckId : 0, followerId, 0, 0, 0, 0, 0, 0, {}, 0, "");
    });
}

// ---- treasure devices
Task DebugTrials::StartUltimar() {
    DebugOpened<DebugListWindow> list(*this);
    std::vector<DebugRow> rows;
    // Runs parallel to rows: a picked row index is looked up here, so both must be filled in the
    // same order and neither sorted alone.
    std::vector<int32_t> ids;
    for (auto& row : table<ServantMaster>().getEntitys()) {
        rows.push_back({std::to_string(row->id) + ":" + row->getName()});
        ids.push_back(row->id);
    }
    list->Show("奧義測試", std::move(rows));
    while (true) {
        // Set again on each round because the button's caption carries the count. Pushing it steps
        // 0, 1, 2, 3, 4 and then (4 + 1) % 5 = 0.
        list->SetButtons({"LimitCount:" + std::to_string(ServantLimitCount)});
        DebugPick pick = co_await list->pick();
        if (!pick) co_return;
        if (pick.isRow())
            co_await ClickUltimar(ids.at(size_t(pick.index)));
        else
            ServantLimitCount = (ServantLimitCount + 1) % 5;
    }
}
// Refuses a servant without a treasure device before anything is requested. After a refusal or a
// failed setup it returns to the loop in StartUltimar, whose list is still open for another pick.
Task DebugTrials::ClickUltimar(int32_t svtId) {
    if (!table<ServantTreasureDvcMaster>().getEntityFromSvtIdOnly(svtId)) {
        co_await tellPlayer("", "沒有奧義。");
        co_return;
    }
    if (!co_await setUpBattle(usualQuest(), 1)) co_return;
    // Carries the choice into the battle scene as the transition's argument; the limit count is
    // copied now, so later pushes of the button don't alter this test.
    auto test = make<BattleData::DeviceTest>();
    test->servantId = svtId;
    test->limitCount = ServantLimitCount;
    CommonUI::Instance()->SetLoadMode(ConnectMark::Mode::LOAD_TIP);
    Scenes::transitionSceneRefresh(SceneList::Type::Battle, Scenes::FadeType::BLACK, test);
}

void DebugTrials::StartRehearsal() {
    auto info = make<BattleSetupInfo>();
    // The raw string keeps its line break, which falls between two members, where JSON allows
    // whitespace. A break inside a quoted value would become part of that value.
    info->demoInfo = R"({"Player1":"100100:2","Player2":"100200:2","Player3":"100500:2","Enemy1":"990100:0",
        "Enemy2":"990600:0","Enemy3":"990200:0","Bg":10100,"BgType":1,"Sound1":"Battle","Sequence":0,"Rehearsal":1})";
    Scenes::pushScene(SceneList::Type::BattleDemoScene, Scenes::FadeType::BLACK, info);
}

// ---- looks
Task DebugTrials::TestFace() {
    DebugOpened<DebugStage> stage(*this);
    stage->titleLabel->text("100100 SAD");
    stage->figureParent->localPosition({0, 288, 0}); // figures hang from the top
    StandFigureManager::CreateRenderPrefab(stage->figureParent, 100100, 0, UIStandFigureRender::OffsetKind::MYROOM,
                                           Face::Type::SAD, 10, nullptr);
    // Holds the coroutine, and with it the local stage, until the cross is pushed; without this
    // wait the stage would go out of scope at once.
    co_await stage->pick();
}
Task DebugTrials::TestTalkEffect() {
    auto names = AssetManager::getAssetStorageList("Effect/Talk/");
    DebugOpened<DebugListWindow> list(*this);
    list->Show("對話特效", DebugListWindow::lastParts(names));
    auto& tests = CommonEffectManager::testEffects;
    auto testNames = DebugListWindow::lastParts({tests.begin(), tests.end()});
    size_t test = 0;
    while (true) {
        list->SetButtons({testNames[test].TitleText});
        DebugPick pick = co_await list->pick();
        if (!pick) co_return;
        // The button only moves on to the next test effect, wrapping after the last. The new
        // caption is set at the top of the loop.
        if (!pick.isRow()) {
            test = (test + 1) % tests.size();
            continue;
        }
        // Cuts the storage path off the front, leaving the name that SetTestEffectPrefab takes.
        // Listed names must be at least as long as that path, as substr throws when the start lies
        // past the end.
        auto name = names.at(size_t(pick.index)).substr(std::strlen(CommonEffectManager::effectAssetStoragePath));
        // Scoped to one round of the loop, so closing the stage leads back to the list, which
        // stays open beneath it.
        DebugOpened<DebugStage> stage(*this);
        stage->titleLabel->text(name + " = " + testNames[test].TitleText);
        CommonEffectManager::SetTestEffectPrefab(test, name); // stories play it from now on
        CommonEffectManager::Create(stage->figureParent, tests[test]);
        co_await stage->pick();
    }
}

// ---- what is typed, which nobody is sent
Task DebugTrials::TestNameInput() {
    // The values are row indices, so their order must match the rows given to Setup: NAME is 0 and
    // DECIDE is 4.
    enum Row : int32_t { NAME, MONTH, DAY, GENDER, DECIDE };
    using Type = DebugWindow::Type;
    DebugOpened<DebugWindow> form(*this);
    form->Setup("名字輸入", {{"名字", Type::STR_EDIT, ""},
                             {"生日（月）", Type::STR_EDIT, ""},
                             {"生日（日）", Type::STR_EDIT, ""},
                             {"性別", {"MALE", "FEMALE", "OTHER"}, nullptr, 0},
                             {"決定", Type::PUSH_ONLY, ""}});
    auto text = [&](Row row) { return form->GetItem(row)->Str(); };
    // Starts as a typed pick so that the loop body runs once before the first wait and the decide
    // row is already disabled while the name is empty.
    DebugPick pick{DebugPick::Kind::TYPED};
    while (pick && !pick.isButton(DECIDE)) {
        // Checked anew after every pick. A disabled row ignores clicks, so DECIDE can end the loop
        // only with a name and a birthday that passed.
        form->GetItem(DECIDE)->SetEnable(!text(NAME).empty() && DebugSignupMenu::isBirthday(text(MONTH), text(DAY)));
        pick = co_await form->pick();
    }
}

// ---- a battle at once
Task DebugTrials::startRequestA() {
    enum Row : int32_t { QUEST, PHASE, FOLLOWER, BEGIN };
    using Type = DebugWindow::Type;
    DebugOpened<DebugWindow> form(*this);
    form->Setup("直接開始戰鬥", {{"關卡", Type::STR_EDIT, usualQuest()},
                                 {"階段", Type::VAL_EDIT, 1},
                                 {"助戰玩家", Type::STR_EDIT, 0},
                                 {"開始", Type::PUSH_ONLY, ""}});
    while (DebugPick pick = co_await form->pick()) {
        // Typing in a field also arrives as a pick; the values are read only when BEGIN is pushed.
        // Text that is no number reads as 0.
        if (!pick.isButton(BEGIN)) continue;
        auto value = [&](Row row) { return form->GetItem(row)->Val(); };
        // A failed setup leaves the form open with its values, ready for another try.
        if (!co_await setUpBattle(value(QUEST), value(PHASE), value(FOLLOWER))) continue;
        CommonUI::Instance()->SetLoadMode(ConnectMark::Mode::LOAD_TIP);
        Scenes::changeScene(SceneList::Type::Battle, Scenes::FadeType::BLACK);
    }
}

// ---- banners of quests
DebugTrials::Banners DebugTrials::banners(const std::function<bool(int32_t)>& hasSprite) {
    // Quests name only their spot, so the event's spots are gathered first, from war to map to
    // spot. Wars with an eventId below 1 are left out.
    std::unordered_set<int32_t> spots;
    for (auto& war : table<WarMaster>().getEntitys()) {
        if (war->eventId < 1) continue;
        for (auto& map : table<MapMaster>().getList(war->id)) {
            for (auto& spot : table<SpotMaster>().getList(map->id)) spots.insert(spot->id);
        }
    }
    // An ordered set, as several quests may share a banner. Banners 7, 3, 7 give all = 3, 7; if
    // only 3 has a sprite, success holds 3 and failed holds 7.
    std::set<int32_t> ids;
    for (auto& quest : table<QuestMaster>().getEntitys()) {
        if (spots.contains(quest->getSpotId())) ids.insert(quest->bannerId);
    }
    Banners found;
    for (auto id : ids) {
        found.all.push_back(id);
        (hasSprite(id) ? found.success : found.failed).push_back(id);
    }
    return found;
}
Task DebugTrials::CostSpriteCheckView() {
    static constexpr std::array filterNameList{"全部", "讀取失敗", "讀取成功"};
    DebugOpened<DebugListWindow> list(*this);
    // Shown empty first, so that the window is there while the atlas loads.
    list->Show("關卡橫幅的消耗圖示", {});
    co_await answer<Told>([](auto tell) { AtlasManager::LoadOutGameAtlas(tell); });
    // One throwaway sprite serves all the checks: only SetEventUI's result is kept, and the probe
    // is gone before the list is filled.
    auto& probe = gameObject().addChild("probe").add<Sprite>();
    auto nameOf = [](int32_t id) { return QuestBoardListViewItemDraw::GetApSpriteFileName(id); };
    auto found = banners([&](int32_t id) { return AtlasManager::SetEventUI(&probe, nameOf(id)); });
    destroy(&probe.gameObject());
    size_t filterMode = 0;
    do {
        std::vector<DebugRow> rows;
        // The order of these pointers must match filterNameList: 0 all, 1 failed, 2 success.
        for (auto id : *std::array{&found.all, &found.failed, &found.success}[filterMode]) {
            rows.push_back({nameOf(id)});
            rows.back().costSprite = nameOf(id);
        }
        list->Show("關卡橫幅的消耗圖示", std::move(rows));
        list->SetButtons({filterNameList[filterMode]});
        DebugPick pick;
        // Picking a row does nothing here. The wait goes on until the window closes or the filter
        // button is pushed.
        while ((pick = co_await list->pick()).isRow()) {
        }
        if (!pick) co_return;
        filterMode = (filterMode + 1) % filterNameList.size();
    } while (true);
}
}
