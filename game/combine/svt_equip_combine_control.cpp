/*
 * Drives the screen that strengthens one piece of equipment with others. The base and the
 * materials come from the shared list menu, opened in one of its two roles, and previewMaterials
 * works out what the choice would bring with a fresh SvtEqCombineData. Before the request, confirm
 * asks about pieces in use and questions builds the warnings. The reply is unpacked in openResult
 * and handed to the result screen together with the state from before.
 */
#include "game/combine/svt_equip_combine_control.h"
#include "engine/view/label.h"
#include "game/cards/card_use.h"
#include "game/cards/servant_check_equip_dialog.h"
#include "game/combine/check_combine_res_status.h"
#include "game/combine/combine_info_component.h"
#include "game/combine/combine_selection.h"
#include "game/combine/combine_widgets.h"
#include "game/combine/svt_eq_combine_list_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/servant_equip_combine_request.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
// The part of the reply that the result screen needs. The names in REFLECT have to match those in
// the reply, as they are what ties the two together.
struct SvtEqCombineReply : Record {
    int32_t successResult = 1, normalExp = 0, addTotalExp = 0;
    REFLECTED(SvtEqCombineReply)
};
REFLECT(SvtEqCombineReply, successResult, normalExp, addTotalExp)
FIELDS(SvtEquipCombineControl, selectSumLb, combineInfoComp, basicExpLb, addTotalExpLb, getSkillLb)
using Over = CombineSelection::MenuState;

// ---- what is chosen
void SvtEquipCombineControl::wake() {
    MaterialCombineControl::wake();
    // Adds up the limit steps of the materials as far as this card, itself included, and labels it
    // if the limit isn't exceeded by then. With a base at 2 of 4 and three copies worth one step
    // each, the running limit is 3, 4 and 5, so the first two get the word and the third doesn't.
    selectGrid->wordOn = [this](auto& card) -> std::string { // the first of its kind, until the limit is reached
        auto limit = Base()->limitCount;
        for (auto& material : materialCards()) {
            if (material->svtId == Base()->svtId) limit += SvtEqCombineData::limitStepsOf(*material);
            if (material->id == card.id) break;
        }
        bool isOfUse = card.svtId == Base()->svtId && limit <= Base()->getLimitCntMax();
        return isOfUse ? text("SAME_SVTEQUIP_COMBINE") : "";
    };
}
void SvtEquipCombineControl::OnClickBase() {
    auto& selection = *combineRootComponent->selection;
    // The Wish leaves isMaterial false, which opens the list in its role of choosing a base.
    // Base() may be null here: the rows then have nothing to compare with.
    selection.Show(Over::BASE_SELECT, *selection.equipList,
                   SvtEqCombineListMenu::Wish{.base = Base(),
                                              .events = combineRootComponent->SetupInfo(),
                                              .finishedEvents = combineRootComponent->FinishSetupInfo()});
}
Ref<CardListViewItem> SvtEquipCombineControl::rowOf(const Ref<UserServantEntity>& card, const CardUse& use) const {
    // Building the row as a material, against the present base, puts the card under the same
    // refusal rules as in the list.
    return make<SvtEqCombineListViewItem>(0, card, use, Base(), true);
}
void SvtEquipCombineControl::chooseMaterials(std::function<void(const List<int64_t>&)> decided) {
    auto& selection = *combineRootComponent->selection;
    // Set anew on each opening, so the list answers to this control and to this decided. The ids
    // are copied into the inner lambda, as Leave may call it after onMaterials has returned.
    selection.equipList->onMaterials = [&selection, decided](const List<int64_t>& materials) {
        selection.Leave([decided, materials] { decided(materials); });
    };
    selection.Show(Over::MATERIAL_SELECT, *selection.equipList,
                   SvtEqCombineListMenu::Wish{.isMaterial = true,
                                              .base = Base(),
                                              .materials = Materials(),
                                              .events = combineRootComponent->SetupInfo(),
                                              .finishedEvents = combineRootComponent->FinishSetupInfo()});
}

// ---- what would come of it
void SvtEquipCombineControl::clear() {
    // The shared parts are cleared first, then the fields that only this screen has. The info
    // panel is hidden rather than emptied, and preview turns it on again.
    MaterialCombineControl::clear();
    for (auto label : {&basicExpLb, &addTotalExpLb}) (*label)->text("0");
    getSkillLb->text("");
    selectSumLb->text("");
    combineInfoComp->gameObject().isActive(false);
}
void SvtEquipCombineControl::preview() {
    combineInfoComp->gameObject().isActive(true);
    combineInfoComp->setCurrentStatusInfo(*Base());
    setMessage(text("INFO_MSG_SVTEQ_MATERIAL"), true);
    MaterialCombineControl::preview();
    selectSumLb->text(
        LocalizationManager::Format("SUM_INFO", Materials().size(), SvtEqCombineListViewManager::SELECT_MAX));
}
// Needs a base. The sum is rebuilt from the current cards on each call, so nothing is left over
// from an earlier choice.
void SvtEquipCombineControl::previewMaterials() {
    auto& base = *Base();
    SvtEqCombineData sum(Base());
    for (auto& card : materialCards()) sum.add(*card);
    // This figure has campaigns applied, while the one below is the plain total the pieces had
    // gathered; both are added to the base's experience further down.
    basicExpLb->text(formatText("{0:N0}", sum.getExp()));
    addTotalExpLb->text(formatText("{0:N0}", sum.getAddExp));

    CombineSvtData then(base);
    // The order matters: the new limit sets the new level cap, and that cap bounds the level. A
    // base at level 20 of 20 gains levels here only if the raised limit lifts its cap above 20.
    then.combineResLimitCnt = sum.limitReached();
    then.combineResSvtMaxLv = sum.levelMaxThen();
    then.combineResSvtLv = sum.levelReached(then.combineResSvtMaxLv);
    auto growth = table<ServantMaster>().getEntityFromId(base.svtId)->expType;
    int32_t inLevel = 0;
    // Takes the same total as levelReached does, so the experience bar and the level shown belong
    // together.
    CheckCombineResStatus::getExpInfo(inLevel, then.combineResNextExp, then.combineResExpBarVal,
                                      base.exp + sum.getExp() + sum.getAddExp, then.combineResSvtLv,
                                      then.combineResSvtMaxLv, growth);
    // Health and attack follow from the level reached, so this has to come after it is known.
    CheckCombineResStatus::getCombineResStatus(then.combineResHp, then.combineResAtk, base, then.combineResSvtLv);
    combineInfoComp->setCombineResStatusInfo(base, then);
    // The skill text takes both the new level and the new limit, since either may change it.
    getSkillLb->text(
        CheckCombineResStatus::getSvtEqSkillByCombine(base, then.combineResSvtLv, then.combineResLimitCnt));
    setCost({.qp = sum.spendQp()});
}
bool SvtEquipCombineControl::isFinished(const UserServantEntity& base) const {
    // Both are needed: at the level cap, copies can still raise the limit, and at the full limit,
    // experience can still raise the level.
    return base.isLevelMax() && base.isLimitCountMax();
}

// ---- doing it
void SvtEquipCombineControl::confirm(Shown tell) {
    // One CardUse serves all the rows, so they are judged by the same picture of what is worn.
    const CardUse use;
    std::vector<Ref<CardListViewItem>> worn;
    int32_t number = 0;
    for (auto& card : materialCards()) {
        auto row = make<CardListViewItem>(number, card, use);
        // The number counts all materials, worn or not, so the dialog shows a piece by its place
        // in the choice: if only the third is worn, it carries number 2.
        row->SelectNum(number++);
        if (row->IsUse() || row->IsUseSupport()) worn.push_back(row);
    }
    // Nothing is in use, so the answer is yes without a dialog.
    if (worn.empty()) return tell(true);
    auto dialog = combineRootComponent->selection->equipCheck.get();
    // The answer is passed on from Close's callback, so that what follows doesn't start while this
    // dialog is still open.
    dialog->Open(worn, ServantCheckEquipDialog::Page::COMBINE_LAST_CHECK,
                 [dialog, tell](bool isDecide) { dialog->Close([tell, isDecide] { tell(isDecide); }); });
}
std::vector<CombineQuestion> SvtEquipCombineControl::questions() const {
    bool isRare = false, isRaised = false, isRaising = false;
    // Nothing is added to this sum; it is there for IsLimitTarget, which looks at the base alone.
    SvtEqCombineData sum(Base());
    for (auto& card : materialCards()) {
        constexpr int32_t Rare = 4;
        isRare |= card->getRarity() >= Rare;
        isRaised |= card->limitCount > 0;
        // Marks a material with a raised limit that would itself raise the base's limit. It stays
        // false once the base's limit is full, even for a copy.
        isRaising |= card->limitCount > 0 && sum.IsLimitTarget(*card);
    }
    std::string warning = isRare ? text("RARE_MATERIAL_INFO_MSG") : "";
    // One raised piece that helps the limit is enough for the first text, even if others don't. A
    // rare material adds its own warning above, on a separate line.
    if (isRaised)
        warning += (warning.empty() ? "" : "\n") + text(isRaising ? "LIMIT_BOTH_MSG" : "LIMIT_OVER_MATERIAL_INFO_MSG");
    return {{.title = text("CONFIRM_TITLE_SVTEQ_COMBINE"),
             .message = text("CONFIRM_COMBINE_MSG"),
             .warning = warning,
             .materials = Materials(),
             .spendQp = spendQpVal}};
}
void SvtEquipCombineControl::request(Reply tell) {
    NetworkManager::getRequest<ServantEquipCombineRequest>(std::move(tell))->beginRequest(Base()->id, materialIds());
}
CombineFeed SvtEquipCombineControl::feed(int32_t) const { return {.materials = materialCards()}; }
void SvtEquipCombineControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    auto reply = JsonManager::Deserialize<SvtEqCombineReply>(grown.reply);
    CommonUI::Instance()->OpenServantEqCombineResult(CombineResultEffectComponent::Kind::SVTEQ_COMBINE,
                                                     reply->successResult, reply->normalExp, reply->addTotalExp,
                                                     grown.before, grown.collectionLv, std::move(tell));
}
}
