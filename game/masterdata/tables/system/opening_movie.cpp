/*
 * Decides which movies are available and which one the title plays. IsEnable checks the release
 * and the start but not the end, so a movie stays available after its period.
 * GetEnableOpeningMovie then uses IsEventPeriod to drop those that are over.
 */
#include "game/masterdata/tables/system/opening_movie.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/common_release.h"

namespace game {
REFLECT(OpeningMovieEntity, id, priority, name, movieName, commonReleaseId, materialCommonReleaseId, startedAt, endedAt)
TABLE(OpeningMovieMaster, "mstOpeningMovie")

bool OpeningMovieEntity::IsEnable(int64_t nowTime, bool isMaterial) const {
    auto releaseId = isMaterial ? materialCommonReleaseId : commonReleaseId;
    if (releaseId >= 1 && !table<CommonReleaseMaster>().IsOpen(releaseId)) return false;
    return startedAt <= (nowTime ? nowTime : serverTime());
}

bool OpeningMovieEntity::IsEventPeriod(int64_t nowTime) const {
    if (!nowTime) nowTime = serverTime();
    return startedAt <= nowTime && nowTime < endedAt;
}

List<Ref<OpeningMovieEntity>> OpeningMovieMaster::GetEnableOpeningMovies(int64_t nowTime, bool isMaterial) const {
    List<Ref<OpeningMovieEntity>> found;
    found.own();
    for (auto& row : rows())
        if (row.IsEnable(nowTime, isMaterial)) found.add(&row);
    return found;
}

Ref<OpeningMovieEntity> OpeningMovieMaster::GetEnableOpeningMovie(int64_t nowTime) const {
    Ref<OpeningMovieEntity> best;
    // The strict comparison keeps the first of equals: of the priorities 5, 9 and 9 the second row
    // wins. With no row in its period the Ref stays empty.
    for (auto& row : GetEnableOpeningMovies(nowTime, false))
        if (row->IsEventPeriod(nowTime) && (!best || row->priority > best->priority)) best = row;
    return best;
}
}
