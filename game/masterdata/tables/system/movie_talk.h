#pragma once
// Captions over movies, by the movie file's name without its extension.
#include "game/masterdata/master_table.h"

namespace game {
struct MovieTalkEntity : DataEntityBase {
    std::string id, talkText;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(MovieTalkEntity)
};

class MovieTalkMaster : public MasterTable<MovieTalkEntity> {};
}
