#pragma once
// Tells that a companion's story has opened: behind the words lies the place where it happens, and beside them stands
// whoever tells it.
#include "game/assets/stand_figure_back.h"
#include "game/hub/scroll_confirm_dialog.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
struct QuestEntity;

class StoryOpenDialog : public ScrollConfirmDialog {
public:
    Wired<ExUITexture> place;
    Wired<StandFigureBack> teller;

    void present(const QuestEntity& story); // before it opens
    void disable() override;
    COMPONENT(StoryOpenDialog)
};
}
