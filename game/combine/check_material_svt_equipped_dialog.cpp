/*
 * Asks before the last copies of servants with command codes are used up, and can show afterwards
 * which codes came off. lastCarriers finds the cards concerned and codesOf gathers their codes;
 * the two opening methods show what they are given. The codes must be gathered while the cards
 * still exist, because codesOf looks each card up and one that is gone adds nothing.
 */
#include "game/combine/check_material_svt_equipped_dialog.h"
#include "engine/view/label.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_command_code.h"
#include <algorithm>
#include <map>

namespace game {
FIELDS(CheckMaterialSvtEquippedDialog, listViewManager, upperLabel)

void CheckMaterialSvtEquippedDialog::wake() {
    QuestionDialog::wake();
    listViewManager->onTap = [this](auto& row) { // more about it
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        using Kind = ServantStatusDialog::Kind;
        // The answer uses this dialog and comes later, hence whileAlive. The rows are refreshed
        // only if something was changed in the status dialog, which is closed either way.
        auto closed = whileAlive([this](bool, bool isChanged, int32_t) {
            if (isChanged) listViewManager->ModifyItem();
            CommonUI::Instance()->CloseServantStatusDialog();
        });
        if (row.IsCommandCode())
            CommonUI::Instance()->OpenServantStatusDialog(Kind::CONFIRM_DIALOG_COMMAND_CODE, row.UserCommandCode(),
                                                          closed);
        else
            CommonUI::Instance()->OpenServantStatusDialog(Kind::CONFIRM_DIALOG_SVT, row.UserServant(), closed);
    };
    // This takes what onTap holds at this moment, so it has to come after the assignment above.
    listViewManager->onHold = listViewManager->onTap;
}
void CheckMaterialSvtEquippedDialog::Init() {
    listViewManager->DestroyList();
    QuestionDialog::Init();
}

// Codes are kept by servant, so his copies share one row. He is reported when as many cards are
// used up as he has copies: with three copies, using two reports nothing, and using all three
// returns all three ids. usedUp must name each card once, or the count is wrong.
std::vector<int64_t> CheckMaterialSvtEquippedDialog::lastCarriers(const std::vector<Ref<UserServantEntity>>& usedUp) {
    std::map<int32_t, size_t> carriers; // by servant
    bool isPlaceCounted = ConstantMaster::getValue("FLAG_20200805") == 1;
    for (auto& card : usedUp) {
        auto places = table<UserServantCommandCodeMaster>().getEntityFromId(userId(), card->svtId);
        auto codes = places ? orEmpty(places->userCommandCodeIds) : orEmpty(List<int64_t>());
        // An id above 0 counts in any case, 0 only while the flag is 1, and one below 0 not at
        // all.
        bool isCarrier = std::ranges::any_of(codes, [=](auto id) { return id > 0 || (isPlaceCounted && id == 0); });
        if (isCarrier) ++carriers[card->svtId];
    }
    std::vector<int64_t> last;
    for (auto [svtId, count] : carriers) {
        auto servant = table<ServantMaster>().getEntityFromId(svtId);
        auto copies = table<UserServantMaster>().getSvtAllUserIdList(svtId);
        if (servant && servant->IsServant() && copies.size() == count)
            last.insert(last.end(), copies.begin(), copies.end());
    }
    return last;
}

std::vector<int64_t> CheckMaterialSvtEquippedDialog::codesOf(const std::vector<int64_t>& userSvtIds) {
    std::vector<int64_t> found;
    for (auto id : userSvtIds) {
        auto card = table<UserServantMaster>().getEntityFromId(id);
        auto codes = card ? table<UserServantCommandCodeMaster>().getUserSvtCommandCodeIdList(userId(), card->svtId)
                          : List<int64_t>();
        for (auto code : orEmpty(codes))
            if (std::ranges::find(found, code) == found.end()) found.push_back(code);
    }
    return found;
}

void CheckMaterialSvtEquippedDialog::Open(const Selected& selected, const std::vector<int64_t>& userSvtIds,
                                          CallbackFunc callback) {
    ask(std::move(callback), [&] {
        show(titleLabel, text("CONFIRM_TITLE_SVT_COMBINE"));
        show(upperLabel, text("COMBINE_LAST_EQUIP_CMD_SVT_INFO"));
        show(messageLabel, text("COMBINE_LAST_EQUIP_CMD_SVT_MESSAGE"));
        show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
        show(cancelLabel, text("COMMON_CONFIRM_CANCEL"));
        setButtons(Buttons::DecideAndCancel);
        listViewManager->CreateList(selected, userSvtIds, {}, {.isSellLastServant = true});
    });
}
void CheckMaterialSvtEquippedDialog::OpenCommandCodeRemoveResult(const std::vector<int64_t>& codes) {
    // With no codes nothing opens.
    if (codes.empty()) return;
    // The dialog closes itself here; the caller gets no answer.
    ask(whileAlive([this](bool) { Close(); }), [&] {
        show(titleLabel, text("COMMAND_CODE_REMOVE_RESULT_TITLE"));
        show(upperLabel, "");
        show(messageLabel, text("COMMAND_CODE_REMOVE_RESULT_MESSAGE"));
        show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
        setButtons(Buttons::CloseOnly);
        listViewManager->CreateList({}, {}, codes, {});
    });
}
}
