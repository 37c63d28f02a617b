/*
 * Builds the name of a movie from a war's number or a given file name, has it downloaded behind a
 * loading screen and passes its path on.
 */
#include "game/boot/opening_movie_data.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/ui/common/common_ui.h"

namespace game {
int32_t OpeningMovieData::GetPrologueWarId(int32_t idx) {
    return ConstantMaster::getValue(formatText("CHAPTER{0}_PROLOGUE_WAR_ID", idx));
}
int32_t OpeningMovieData::GetFirstWarId() {
    // Read once per process, so the first call must come after the constants are loaded.
    static const int32_t first = GetPrologueWarId(1);
    return first;
}
std::string OpeningMovieData::GetMaterialString() const {
    // War 100 gives MATERIAL_TOP_OPENING_00100.
    return text(formatText("MATERIAL_TOP_OPENING_{0:D5}", warId));
}
void OpeningMovieData::load(const std::string& name, Ready action) const {
    auto ui = CommonUI::Instance();
    auto show = [ui](ConnectMark::Mode mode) {
        if (ui) ui->SetLoadMode(mode);
    };
    show(ConnectMark::Mode::LOAD);
    // isCanSkip is copied, so this object may be gone when the movie arrives.
    bool isThere = AssetManager::downloadAssetStorage(name, [=, isCanSkip = isCanSkip](const Ref<AssetData>& movie) {
        show(ConnectMark::Mode::DEFAULT);
        action(movie->Path(), isCanSkip);
    });
    // Without a download action is not called, so the loading screen is taken back here.
    if (!isThere) show(ConnectMark::Mode::DEFAULT);
}
void OpeningMovieData::OnStart(Ready action) const {
    load(formatText("Movie/ops{0:D5}.usm", warId), std::move(action));
}
void OpeningMovieData::OnStartBootMovie(Ready action) const {
    load("Movie/" + movieFileName + ".usm", std::move(action));
}
}
