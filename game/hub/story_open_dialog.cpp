/*
 * Gives the dialog its background and teller from a quest, and clears the teller again when the
 * dialog is disabled.
 */
#include "game/hub/story_open_dialog.h"
#include "game/common/format_text.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"

namespace game {
FIELDS(StoryOpenDialog, place, teller)

// Of the place's battles, whose ground stories show, too.
static int32_t groundOf(int32_t spotId) {
    for (auto& quest : table<QuestMaster>().rows()) {
        auto phase = quest.spotId == spotId ? table<QuestPhaseMaster>().getEntityFromId(quest.id, 1) : nullptr;
        // The first quest in table order whose phase 1 has a ground decides; without one the
        // result is 0.
        if (phase && phase->battleBgId > 0) return phase->battleBgId;
    }
    return 0;
}
void StoryOpenDialog::present(const QuestEntity& story) {
    constexpr const char* Valley = "Back/back10144";
    // The fixed picture steps in when the ground's own can't be set.
    if (!place->SetAssetImage(formatText("Back/back{0}", groundOf(story.spotId)))) place->SetAssetImage(Valley);
    teller->Set(story.getServantId(), 0, UIStandFigureR::OffsetKind::MYROOM, Face::Type::NORMAL, nullptr);
}
void StoryOpenDialog::disable() {
    teller->Init();
    ScrollConfirmDialog::disable();
}
}
