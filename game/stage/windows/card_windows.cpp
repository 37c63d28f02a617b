/*
 * Fills two small windows about cards: one shows a given text, the other describes a treasure
 * device at one level. Device and level are looked up separately, and either may be missing.
 */
#include "game/stage/windows/card_windows.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"

namespace game {
FIELDS(BattleSealedCommandWindowComponent, label)
FIELDS(BattleTDConfWIndowComponent, nameLabel, rubyLabel, lvLabel, maxParLbal, confLabel)

void BattleSealedCommandWindowComponent::setText(const std::string& text) { label->text(text); }
void BattleTDConfWIndowComponent::setData(int32_t tdId, int32_t lv, const std::string& overwriteTDName,
                                          const std::string& overwriteTDRuby) {
    auto device = table<TreasureDvcMaster>().getEntityFromId(tdId);
    auto level = table<TreasureDvcLvMaster>().getEntityFromId(tdId, lv);
    // A given name wins over the device's own. Without a device the given one is shown even if
    // empty, and the ruby follows the same rule on its own.
    nameLabel->text(!overwriteTDName.empty() || !device ? overwriteTDName : device->name);
    rubyLabel->text(!overwriteTDRuby.empty() || !device ? overwriteTDRuby : device->ruby);
    lvLabel->text(std::to_string(lv));
    // A gaugeCount of 2 gives "MAX 200%"; an unknown level gives 100.
    maxParLbal->text(formatText("MAX {0}%", level ? level->gaugeCount * 100 : 100));
    confLabel->text(level ? level->getDetalShort(lv) : "");
}
}
