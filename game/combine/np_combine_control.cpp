// A treasure device that grows: its price, and what it brings (servant_combine_control.h).
#include "engine/view/label.h"
#include "game/combine/combine_campaigns.h"
#include "game/combine/combine_command_card.h"
#include "game/combine/servant_combine_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/net/network_manager.h"
#include "game/net/requests/servant_treasure_dvc_combine_request.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/reward/ultimar_name_overwriter.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(NpCombineControl, tdNameLabel, tdNameRubyLabel, levelLabel, currentInfoLb, commandCard, baseLvLb)

static Ref<TreasureDvcInfo> deviceOf(const UserServantEntity& servant) {
    // A device with an id of zero or less counts as none, so callers have a single null to test
    // for.
    Ref<TreasureDvcInfo> device;
    servant.getTreasureDeviceInfo(device);
    return device && device->id > 0 ? device : nullptr;
}
// Each row holds the price of the step from its own level to the next, so the row of the level to
// be reached is left out: from level 1 to 3 the rows of 1 and 2 are added. A missing row adds
// nothing, and a target at or below the current level costs 0.
int32_t NpCombineControl::GetQp(int32_t deviceId, int32_t currentLv, int32_t resNpLv) {
    int32_t sum = 0;
    for (auto lv = currentLv; lv < resNpLv; ++lv) {
        auto row = table<TreasureDvcLvMaster>().getEntityFromId(deviceId, lv);
        if (row) sum += row->qp;
    }
    return sum;
}
// Levels start at 1, so a skill or device above 1 has been raised. One sign is enough; questions()
// then warns and asks a second time.
bool NpCombineControl::CheckConfirm(const UserServantEntity& card) {
    return card.exp > 0 || card.skillLv1 > 1 || card.skillLv2 > 1 || card.skillLv3 > 1 || card.adjustAtk > 0 ||
           card.adjustHp > 0 || card.treasureDeviceLv1 > 1;
}
// Counts the device levels of the copies, not the copies: two cards at levels 1 and 3 bring 4. The
// sum is not capped here, since questions() needs to know whether it is too much.
int32_t NpCombineControl::added() const {
    int32_t levels = 0;
    for (auto& card : materialCards()) levels += card->getTreasureDeviceLv();
    return levels;
}

void NpCombineControl::clear() {
    MaterialCombineControl::clear();
    for (auto label : {&*tdNameLabel, &*tdNameRubyLabel, &*levelLabel, &*currentInfoLb, &*baseLvLb}) label->text("");
    commandCard->gameObject().isActive(false);
}
void NpCombineControl::preview() {
    auto device = deviceOf(*Base());
    // This blanks the servant's level as well, so it has to come before that level is written.
    if (!device) clear();
    baseLvLb->text(LocalizationManager::Format("DISP_SKLL_LV", Base()->lv, Base()->getLevelMax()));
    if (!device) return block("MSG_NP_NONE");
    commandCard->gameObject().isActive(true);
    commandCard->SetCommandCardEnable(true);
    commandCard->SetCard(*Base(), device->cardId);
    auto row = table<TreasureDvcMaster>().getEntityFromId(device->id);
    tdNameLabel->text(device->GetName());
    tdNameRubyLabel->text(row ? row->ruby : "");
    // Both labels are filled first, because this works on them. questions() later reads the name
    // back from the labels, so the confirmation shows the same words as the menu.
    UltimarNameOverwriter::SetOverwriteNpLabel(*Base(), *tdNameLabel, *tdNameRubyLabel);
    levelLabel->text(LocalizationManager::Format("LEVEL_INFO", device->lv) + " / " + std::to_string(device->maxLv));
    currentInfoLb->text(device->explanation);
    if (device->lv >= device->maxLv) {
        // Only the shared part is cleared, which takes away the choice of cards; the name, level
        // and explanation of the finished device stay in view.
        MaterialCombineControl::clear();
        return block("MSG_NP_MAX");
    }
    setMessage(text("HEADER_MSG_NPUP_MATERIAL"), true);
    // Comes last, because with cards still chosen it leads to previewMaterials(), which writes
    // over the level shown above.
    MaterialCombineControl::preview();
}
// Relies on preview() having turned away a servant without a device before any cards are shown.
void NpCombineControl::previewMaterials() {
    auto device = deviceOf(*Base());
    auto next = Base()->checkTreasureDeviceLevelUp(added());
    levelLabel->text(LocalizationManager::Format("LEVEL_INFO", device->lv) + " → [ffd98a]" +
                     LocalizationManager::Format("LEVEL_INFO", next) + "[-] / " + std::to_string(device->maxLv));
    // The price follows the levels really gained, not the number of cards, and campaigns change
    // the whole sum at once, not the price of each level.
    setCost({.qp = CombineCampaigns::applied(GetQp(device->id, device->lv, next), *Base(),
                                             {EventInfoData::Target::TREASURE_DEVICE_QP})});
}
// Having no device counts as finished too, as there is nothing to raise.
bool NpCombineControl::isFinished(const UserServantEntity& base) const {
    auto device = deviceOf(base);
    return !device || device->lv >= device->maxLv;
}
std::vector<CombineQuestion> NpCombineControl::questions() const {
    std::vector<CombineQuestion> pages;
    askExchange(pages, "EXCHANGE_CAMPAIGN_NP_MSG");
    auto device = deviceOf(*Base());
    // Something is lost if the copies bring more than the device can take, or if one of them has
    // been strengthened or exceeded itself. That changes the wording here and adds the second
    // question below.
    bool isLoss = Base()->IsExceedMaxLv(added()) || std::ranges::any_of(materialCards(), [](auto& card) {
                      return CheckConfirm(*card) || card->isExceeded();
                  });
    pages.push_back({.title = text("CONFIRM_TITLE_TD_COMBINE"),
                     .message = text(isLoss ? "NPUP_CONFIRM_TXT" : "CONFIRM_COMBINE_MSG"),
                     .warning = isLoss ? text("NPUP_CONFIRM_WARNING_TXT") : "",
                     .materials = Materials(),
                     .base = Base()->id,
                     .target = tdNameLabel->text(),
                     .targetRuby = tdNameRubyLabel->text(),
                     .currentLv = device->lv,
                     .nextLv = Base()->checkTreasureDeviceLevelUp(added()),
                     .spendQp = spendQpVal});
    if (isLoss)
        pages.push_back({.title = text("CONFIRM_TITLE_TD_RECONFIRM_COMBINE"),
                         .message = "[ff9a8a]" + text("NPUP_RECONFIRM_TXT") + "[-]"});
    return pages;
}
void NpCombineControl::request(Reply tell) {
    NetworkManager::getRequest<ServantTreasureDvcCombineRequest>(std::move(tell))
        ->beginRequest(Base()->id, 1, deviceOf(*Base())->id, materialIds());
}
CombineFeed NpCombineControl::feed(int32_t) const { return {.materials = materialCards()}; }
void NpCombineControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    auto device = deviceOf(*grown.before);
    // The same servant is read from the table again for his level now, while the record from
    // before still gives the old level and the device.
    auto now = table<UserServantMaster>().getEntityFromId(grown.before->id);
    CommonUI::Instance()->OpenNobleCombineResult(CombineResultEffectComponent::Kind::TREASUREDVC_LEVELUP, grown.before,
                                                 device->id, now->getTreasureDeviceLv(), std::move(tell), 0,
                                                 device->lv);
}
}
