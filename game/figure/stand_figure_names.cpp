// Which bundle a figure is in, and which of its forms is shown.
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/figure/stand_figure_render.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"

namespace game {
// Folder is also the beginning of FormFolder, so a name has to be compared with FormFolder first.
static constexpr std::string_view Folder = "CharaFigure/", FormFolder = "CharaFigure/Form/";
static constexpr const char* Stranger = "CharaFigure/1000000";

static bool isKnown(const std::string& name) { return AssetManager::isExistAssetStorage(name); }
// Picture "71" becomes "CharaFigure/71" for form 0 and "CharaFigure/Form/2/71" for form 2.
static std::string nameOf(const std::string& picture, int32_t form) {
    return form ? formatText("{0}{1}/{2}", FormFolder, form, picture) : std::string(Folder) + picture;
}

std::string UIStandFigureRender::GetAssetName(int32_t svtId, int32_t imageLimitCount, int32_t formId) {
    // Limit counts above 10 are costumes. The call replaces both numbers, so the name built below
    // may be that of another servant.
    if (imageLimitCount > 10) table<ServantLimitAddMaster>().getCostumeId(svtId, imageLimitCount);
    auto name = nameOf(std::to_string(svtId) + std::to_string(imageLimitCount), formId);
    return isKnown(name) ? name : Stranger;
}
std::string UIStandFigureRender::GetAssetName(int32_t imageId) { return GetAssetName(std::to_string(imageId)); }
std::string UIStandFigureRender::GetAssetName(const std::string& imageName) {
    // Takes the bare picture as well as the full name, so "71" and "CharaFigure/71" lead to the
    // same bundle.
    auto name = imageName.starts_with(Folder) ? imageName : std::string(Folder) + imageName;
    return isKnown(name) ? name : Stranger;
}
std::string UIStandFigureRender::GetAssetNameWithForm(int32_t imageId, int32_t formId) {
    // A negative form counts as 0. An unknown form falls back to the plain figure, and an unknown
    // figure to the stranger.
    auto picture = std::to_string(imageId), form = nameOf(picture, std::max(formId, 0));
    return isKnown(form) ? form : GetAssetName(picture);
}

// ---- a name's parts
static std::string_view pictureIn(std::string_view imageName) {
    // The 2 skips the form's digit and the slash after it, so forms have one digit here. The min()
    // keeps a name that ends early from making substr() throw; it yields an empty picture.
    if (imageName.starts_with(FormFolder)) return imageName.substr(std::min(FormFolder.size() + 2, imageName.size()));
    if (imageName.starts_with(Folder)) return imageName.substr(Folder.size());
    return imageName;
}
int32_t UIStandFigureRender::GetServantId(const std::string& imageName) {
    auto picture = pictureIn(imageName);
    // All but the last digit: "1001002" gives 100100. Text that isn't a number gives 0.
    return picture.empty() ? 0 : script::readNumber(picture.substr(0, picture.size() - 1)).value_or(0);
}
int32_t UIStandFigureRender::GetImageLimitCount(const std::string& imageName) {
    auto picture = pictureIn(imageName);
    return picture.empty() ? 0 : script::readNumber(picture.substr(picture.size() - 1)).value_or(0);
}
int32_t UIStandFigureRender::GetImageForm(const std::string& imageName) {
    // The size is checked so that a name that ends right after the folder gives form 0.
    if (!imageName.starts_with(FormFolder) || imageName.size() == FormFolder.size()) return 0;
    return script::readNumber(imageName.substr(FormFolder.size(), 1)).value_or(0);
}

int32_t UIStandFigureRender::GetForm(int32_t imageId, bool isMyRoom, int32_t friendship) {
    Ref<ServantScriptEntity> usual;
    for (auto& row : table<ServantScriptMaster>().GetEntityListFromId(imageId)) {
        // The first form whose condition holds wins, inside my room and outside. The row without a
        // form is put aside and asked in my room if no other applies.
        if (row->form == 0)
            usual = row;
        else if (row->IsCondEnable(friendship))
            return row->form;
    }
    return isMyRoom && usual ? usual->getMyRoomForm() : 0;
}
Vec2 UIStandFigureRender::GetCharacterOffset(int32_t id, int32_t formId, OffsetKind offsetKind) {
    return table<ServantScriptMaster>().getOffset(id, formId, offsetKind) + Vec2(0, 1);
}
}
