#pragma once
// The movies that open the game at the title, and that the archive lists later.
#include "game/masterdata/master_table.h"

namespace game {
struct OpeningMovieEntity : DataEntityBase {
    int32_t id = 0, priority = 0;
    std::string name, movieName;
    int32_t commonReleaseId = 0, materialCommonReleaseId = 0; // for the title, for the archive; below 1: none
    int64_t startedAt = 0, endedAt = 0;                       // the end is left out

    Key getPrimarykey() const override { return key(id); }
    // The time 0 is now. The archive keeps a movie whose time is over.
    bool IsEnable(int64_t nowTime, bool isMaterial) const;
    bool IsEventPeriod(int64_t nowTime) const;
    REFLECTED(OpeningMovieEntity)
};

class OpeningMovieMaster : public MasterTable<OpeningMovieEntity> {
public:
    List<Ref<OpeningMovieEntity>> GetEnableOpeningMovies(int64_t nowTime, bool isMaterial) const;
    Ref<OpeningMovieEntity> GetEnableOpeningMovie(int64_t nowTime) const; // what the title plays
};
}
