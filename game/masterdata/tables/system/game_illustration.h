#pragma once
// The pages of the game's help, by chapter and entry.
#include "game/masterdata/master_table.h"

namespace game {
struct GameIllustrationEntity : DataEntityBase {
    int32_t type = 0; // the chapter
    int32_t num = 0;
    std::string titleName, labelName, detial;

    Key getPrimarykey() const override { return key(type, num); }
    REFLECTED(GameIllustrationEntity)
};

class GameIllustrationMaster : public MasterTable<GameIllustrationEntity> {};
}
