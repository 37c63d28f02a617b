/*
 * Runs the costume page of the combine menu in two stages. With a servant alone, preview lists his
 * costumes; once baseSvtCostume is set too, it shows what that costume costs and whether it can be
 * made. A tap in the list and a step back both change baseSvtCostume and hand the same servant to
 * SetBase again. questions and feed read the chosen costume, so they belong before request, which
 * moves it into madeCostume, where openResult finds it.
 */
#include "game/combine/servant_costume_control.h"
#include "engine/view/label.h"
#include "game/assets/atlas_manager.h"
#include "game/combine/combine_selection.h"
#include "game/combine/costume_list_view_manager.h"
#include "game/combine/servant_costume_list_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/net/network_manager.h"
#include "game/net/requests/servant_costume_combine_request.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(ServantCostumeControl, costumeListInfo, costumeReleaseInfo, costumeFaceIcon, costumeNameLb, conditionLb,
       alreadyGetLabel)

void ServantCostumeControl::wake() {
    CombineMenuControl::wake();
    showDeed("COSTUME_COMBINE_BUTTON");
    // The costume is stored before SetBase, because preview picks the stage by looking at it.
    costumeListInfo->onCostume = [this](const Ref<ServantCostumeEntity>& costume) {
        baseSvtCostume = costume;
        SetBase(Base());
    };
}
Ref<UserServantEntity> ServantCostumeControl::current(int64_t userSvtId) const { // he may be in storage
    return ownedServant(userSvtId);
}
void ServantCostumeControl::OnClickBase() {
    auto& selection = *combineRootComponent->selection;
    selection.Show(CombineSelection::MenuState::BASE_SELECT, *selection.costumeServantList, Base());
}

// ---- what is shown
void ServantCostumeControl::clear() {
    // With 0 here the comparison in preview fails for the next servant, even if it is the same one
    // again, and the old costume is dropped.
    if (!Base()) chosenFor = 0; // whoever comes next sees all his costumes
    costumeReleaseInfo->isActive(false);
    costumeListInfo->gameObject().isActive(false);
    alreadyGetLabel->text(Base() ? "" : text("COSTUME_SELECT_SERVANT_MSG"));
}
void ServantCostumeControl::preview() {
    // Stores the new id and compares the old one. If chosenFor was 7 and servant 7 is shown again,
    // the costume stays; if servant 9 comes, it is dropped, since it belongs to another.
    if (std::exchange(chosenFor, Base()->id) != Base()->id) baseSvtCostume = nullptr;
    if (baseSvtCostume) return ShowCostumeCombineInfo();
    costumeListInfo->gameObject().isActive(true);
    costumeListInfo->CreateList(*Base());
    setMessage(text("INFO_MSG_SELECT_COSTUME"), true);
}
void ServantCostumeControl::ShowCostumeCombineInfo() {
    auto& costume = *baseSvtCostume;
    costumeReleaseInfo->isActive(true);
    AtlasManager::SetFaceImage(costumeFaceIcon, costume.svtId, costume.id);
    costumeNameLb->text(costume.name);
    conditionLb->text(costume.releaseInfo);
    bool isReady = table<ServantCostumeReleaseMaster>().IsCostumeReleaseCondClear(costume, Base()->svtId, Base()->id);
    auto cost = table<CombineCostumeMaster>().getEntityFromId(Base()->svtId, costume.id);
    // Without a price row there is nothing to pay, so a reason against it is given even when the
    // release condition is met.
    if (!cost) return setCost({}, isReady ? "SHORT_ITEM_INFO_MSG" : "SHORT_RELEASE_COND_MSG");
    setCost({cost->qp, cost->itemIds, cost->itemNums}, isReady ? nullptr : "SHORT_RELEASE_COND_MSG");
    // Asked only after setCost has been told the price and the reason.
    if (IsExeCombine()) setMessage(text("COSTUME_EXE_MSG"), true);
}
bool ServantCostumeControl::Back() {
    // The exchange empties the choice and tells whether there was one, so a second step back
    // returns false.
    if (!Base() || !std::exchange(baseSvtCostume, nullptr)) return false;
    SetBase(Base());
    return true;
}

// ---- making it
std::vector<CombineQuestion> ServantCostumeControl::questions() const {
    std::vector<CombineQuestion> pages;
    if (Base()->IsCondJoin()) { // he may leave with it
        // The visit may be missing; the message then has an empty end time.
        auto visit = Base()->getEventServant();
        pages.push_back({.title = text("CONFIRM_COSTUME_COMBINE_COND_JOIN_SERVANT_TITIE"),
                         .message = LocalizationManager::Format("CONFIRM_COSTUME_COMBINE_COND_JOIN_SERVANT_MESSAGE",
                                                                visit ? visit->getEndTimeStr() : ""),
                         .isNotice = true,
                         .yes = "CONFIRM_COSTUME_COMBINE_COND_JOIN_SERVANT_YES",
                         .no = "CONFIRM_COSTUME_COMBINE_COND_JOIN_SERVANT_NO"});
    }
    pages.push_back({.title = text("CONFIRM_TITLE_COSTUME_COMBINE"),
                     .message = baseSvtCostume->name + "\n\n" + text("COSTUME_CONFIRM_MSG"),
                     .spendQp = spendQpVal,
                     .spendCaption = "COSTUME_NEED_QP_TEXT",
                     .haveCaption = "COSTUME_HAVE_QP_TEXT"});
    return pages;
}
// Needs a chosen costume. It is moved away before its id is sent, so the id is read from
// madeCostume.
void ServantCostumeControl::request(Reply tell) {
    madeCostume = std::exchange(baseSvtCostume, nullptr); // also after a refusal he chooses anew
    NetworkManager::getRequest<ServantCostumeCombineRequest>(std::move(tell))
        ->beginRequest(Base()->id, madeCostume->id);
}
CombineFeed ServantCostumeControl::feed(int32_t) const {
    // Relies on a chosen costume that has a price row.
    auto cost = table<CombineCostumeMaster>().getEntityFromId(Base()->svtId, baseSvtCostume->id);
    return {.itemIds = cost->itemIds};
}
void ServantCostumeControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    // baseSvtCostume has been empty since the request, hence madeCostume.
    CommonUI::Instance()->OpenCostumeCombineResult(grown.before, madeCostume->id, madeCostume->name, std::move(tell));
}
}
