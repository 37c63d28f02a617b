/*
 * Finds the row for the look the servant is shown in and writes its device name and ruby over what
 * the labels hold, unless a row is missing or IsNameTrue says no.
 */
#include "game/reward/ultimar_name_overwriter.h"
#include "engine/view/label.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/userdata/user_servant.h"

namespace game {
void UltimarNameOverwriter::SetOverwriteNpLabel(const UserServantEntity& servant, engine::Label& name,
                                                engine::Label& ruby) {
    auto look = table<ServantLimitAddMaster>().getEntityFromId(servant.svtId, servant.getDispSelectLimitCount());
    auto kind = table<ServantMaster>().getEntityFromId(servant.svtId);
    if (!look || !kind || !kind->IsNameTrue()) return;
    auto write = [](engine::Label& label, const std::string& text) {
        // An empty text keeps the usual one, separately for name and ruby.
        if (!text.empty()) label.text(text);
    };
    write(name, look->GetOverwriteTDName());
    write(ruby, look->GetOverwriteTDRuby());
}
}
