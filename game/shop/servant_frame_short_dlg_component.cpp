/*
 * Builds the window for a full collection and carries out the choice made in it. tellFull gathers
 * count and limit and asks CommonUI for the window; OpenShortSvt fits texts and buttons to the
 * kind of card, and choose keeps the tapped button in chosen before it answers. The window is
 * closed first, and only then does lead change the scene or buyRoom open a purchase menu.
 */
#include "game/shop/servant_frame_short_dlg_component.h"
#include "engine/view/label.h"
#include "game/common/scene_jump_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/stone_spending_menu.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(ServantFrameShortDlgComponent, pwUpBtnLb, sellBtnLb, warehouseBtnLb, enlargeBtnLb)
CALLABLE(ServantFrameShortDlgComponent, OnClickPwUp, OnClickSell, OnClickWarehouse, OnClickEnlarge)

void ServantFrameShortDlgComponent::OpenShortSvt(int32_t haveNum, int32_t maxNum, Type type, bool isQuest,
                                                 std::function<void(resultClicked)> callback) {
    chosen = resultClicked::CANCEL;
    auto answered = [this, callback = std::move(callback)](bool isDecide) {
        // A negative answer is reported as CANCEL whatever chosen holds.
        callback(isDecide ? chosen : resultClicked::CANCEL);
    };
    ask(answered, [&] {
        // Both arrays are indexed by Type, so their order has to follow the enum.
        static constexpr const char* kinds[] = {"SERVANT", "EQUIP", "COMMAND_CODE"};
        static constexpr const char* buttons[] = {"SERVANT_", "SERVANT_EQ_", "SERVANT_COMMAND_CODE_"};
        bool isCode = type == Type::COMMAND_CODE;
        auto kind = text(std::string("SHORT_SERVANT_") + kinds[size_t(type)]);
        auto label = [&](Label& label, const char* what, bool isShown) {
            label.gameObject().parent()->isActive(isShown);
            if (isShown) label.text(text(std::string("SHORT_") + buttons[size_t(type)] + what));
        };
        label(*pwUpBtnLb, "COMBINE", !isCode);
        label(*warehouseBtnLb, "WAREHOUSE", !isCode);
        label(*sellBtnLb, "SELL", true);
        label(*enlargeBtnLb, "ENLARGE", !isCode);
        auto& cancel = *cancelLabel->gameObject().parent();
        auto beside = enlargeBtnLb->gameObject().parent()->localPosition();
        // Cancel mirrors the enlarge button: with that one at x = 200 it stands at -200. For
        // codes, where enlarge is hidden, it moves to x = 0.
        cancel.localPosition({isCode ? 0 : -beside.x, beside.y, beside.z});
        show(cancelLabel, text("SHORT_SERVANT_CANCEL"));
        show(titleLabel, text("SHORT_DLG_TITLE"));
        // A limit below 1 picks the text that doesn't mention it; the quest texts leave it out in
        // either case.
        auto over = table<ConstantMaster>().GetValue("FRIEND_GACHA_ADD_LIMIT");
        auto summon = text("SHORT_SERVANT_SUMMON");
        show(messageLabel,
             isQuest
                 ? LocalizationManager::Format(isCode ? "SHORT_COMMAND_CODE_FRAME_QUEST" : "SHORT_SERVANT_FRAME_QUEST",
                                               kind, text("SHORT_SERVANT_QUEST"), haveNum, maxNum)
             : over < 1
                 ? LocalizationManager::Format("SHORT_SERVANT_FRAME", kind, summon, haveNum, maxNum)
                 : LocalizationManager::Format("SHORT_SERVANT_FRAME_LIMIT", kind, over, summon, haveNum, maxNum));
    });
}
void ServantFrameShortDlgComponent::choose(resultClicked result) {
    // Once answered, the state is no longer INPUT, so a second tap can't change what was chosen.
    if (state != State::INPUT) return;
    chosen = result;
    answer(SystemSeKind::DECIDE, true);
}

static void buyRoom(bool isServant, std::function<void(bool)> closed) {
    using Result = StoneSpendingMenu::Result;
    auto ui = CommonUI::Instance();
    auto answered = [=](Result result) {
        // The menu is closed whatever the result was; anything but PURCHASE then counts as no new
        // room.
        isServant ? ui->CloseServantFramePurchaseMenu() : ui->CloseServantEquipFramePurchaseMenu();
        if (closed) closed(result == Result::PURCHASE);
    };
    isServant ? ui->OpenServantFramePurchaseMenu(answered) : ui->OpenServantEquipFramePurchaseMenu(answered);
}
void ServantFrameShortDlgComponent::tellFull(Type type, bool isQuest, std::function<void(bool)> closed) {
    auto player = UserGameMaster::getSelfUserGame();
    int32_t servants = 0, equips = 0;
    // Writes both counts through its arguments; the pair below takes the one that fits the type,
    // and codes are counted in their own table.
    table<UserServantMaster>().getCount(servants, equips, true);
    bool isServant = type == Type::SERVANT;
    auto [held, limit] = isServant ? std::pair(servants, player->svtKeep)
                         : type == Type::EQUIP
                             ? std::pair(equips, player->svtEquipKeep)
                             : std::pair(table<UserCommandCodeMaster>().getCount(), player->CommandCodeKeep());
    // Captures copies, because it runs from the window's callbacks, after tellFull has returned.
    auto lead = [=](resultClicked clicked) {
        // Here closed is handed on and runs only when the purchase menu is done. Since codes have
        // no enlarge button, a false isServant means equipment in buyRoom.
        if (clicked == resultClicked::ENLARGE) return buyRoom(isServant, closed);
        // CANCEL passes here too: closed hears false, and as no branch below matches, he stays
        // where he is.
        if (closed) closed(false);
        auto go = [](SceneList::Type scene, Ref<SceneJumpInfo> to) {
            MeridelSceneManager::transitionScene(scene, MeridelSceneManager::FadeType::BLACK, to);
        };
        if (clicked == resultClicked::SELL)
            go(SceneList::Type::Shop, make<SceneJumpInfo>("SellServant", int32_t(type)));
        else if (clicked == resultClicked::POWERUP)
            go(SceneList::Type::Combine, make<SceneJumpInfo>(isServant ? "ServantCombine" : "ServantEQCombine"));
        else if (clicked == resultClicked::WAREHOUSE)
            go(SceneList::Type::Warehouse, isServant ? nullptr : make<SceneJumpInfo>("ServantEquipList"));
    };
    CommonUI::Instance()->OpenSvtFrameShortDlg(held, limit, type, isQuest, [lead](resultClicked clicked) {
        // The choice is acted on in the closing callback, so neither a new scene nor the purchase
        // menu is started before it.
        CommonUI::Instance()->CloseSvtFrameShortDlg([lead, clicked] { lead(clicked); });
    });
}
}
