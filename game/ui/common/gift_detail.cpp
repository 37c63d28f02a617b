/*
 * Opens the window that fits a gift's type, and picks by the clock which gift of a row is seen and
 * how opaque it is. Codes, costumes, buffs and items are looked up first, and one that isn't found
 * opens nothing. The two clock functions share Turn, so the icon is transparent just when the gift
 * changes.
 */
#include "game/ui/common/gift_detail.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
void openGiftDetail(const GiftEntity& gift, bool isOfMission) {
    using Kind = ServantStatusDialog::Kind;
    auto ui = CommonUI::Instance();
    auto closeText = [ui](bool) { ui->CloseItemDetailDialog(); };
    auto type = Gift::Type(gift.type);
    if (Gift::IsServant(type)) {
        ui->OpenServantStatusDialog(Kind::DROP, gift.objectId, [ui](bool) { ui->CloseServantStatusDialog(); });
    } else if (Gift::IsCommandCode(type)) {
        if (auto code = table<CommandCodeMaster>().getEntityFromId(gift.objectId))
            ui->OpenServantEquipStatusDialog(Kind::DROP_COMMAND_CODE, code, false,
                                             [ui](bool) { ui->CloseServantEquipStatusDialog(); });
    } else if (Gift::IsCostumeRelease(type)) {
        // The id holds two keys: 80010011 gives 800100 and costume 11.
        if (auto costume = table<ServantCostumeMaster>().getEntityFromId(gift.objectId / 100, gift.objectId % 100))
            isOfMission ? ui->OpenItemDetailDialog(
                              LocalizationManager::Format("MISSION_PEWARD_DETAIL_SVT_COSTUME", costume->name),
                              costume->costumeReleaseDetail, closeText)
                        : ui->OpenItemDetailDialog(costume->name, costume->detail, closeText);
    } else if (type == Gift::Type::EVENT_POINT_BUFF) {
        if (auto buff = table<EventPointBuffMaster>().getEntityFromId(gift.objectId))
            ui->OpenItemDetailDialog(buff->name, buff->detail, closeText);
    } else if (type == Gift::Type::ITEM) {
        if (auto item = table<ItemMaster>().getEntityFromId(gift.objectId)) ui->OpenItemDetailDialog(item, closeText);
    }
}
static constexpr double Turn = 3; // seconds
Ref<GiftEntity> giftShownNow(const List<Ref<GiftEntity>>& gifts) {
    if (!gifts || gifts.isEmpty()) return nullptr;
    // With four gifts, second 10 gives 10 / 3 = 3, the last one, and second 12 gives 4 % 4 = 0,
    // the first again.
    return gifts[size_t(world().clock.realTime / Turn) % gifts.size()];
}
float giftAlphaNow(const List<Ref<GiftEntity>>& gifts) {
    constexpr double Fade = 0.2;
    if (!gifts || gifts.size() < 2) return 1;
    auto time = std::fmod(world().clock.realTime, Turn);
    // The smallest of fading in, fading out and 1: at 0.1 s and at 2.9 s it is 0.5, from 0.2 s to
    // 2.8 s it is 1.
    return float(std::min({time / Fade, (Turn - time) / Fade, 1.0}));
}
}
