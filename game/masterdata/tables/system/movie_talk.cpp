/*
 * Binds the movie captions to the table mstMovieTalk, without further logic.
 */
#include "game/masterdata/tables/system/movie_talk.h"

namespace game {
REFLECT(MovieTalkEntity, id, talkText)
TABLE(MovieTalkMaster, "mstMovieTalk")
}
