/*
 * Shows a single background or figure through the running ScriptManager and steps through a list
 * of names. play stores the chosen name and the list in the player's viewer and then starts
 * PlayLocal; begin relies on both when it swaps the operation panels and shows the first picture.
 * From then on turn picks a neighbour in the list and show puts it on the stage, where the figure
 * always uses slot 0 of charaList.
 */
#include "game/story/script_viewer.h"
#include "engine/view/label.h"
#include "game/story/script_chara_data.h"

namespace game {
FIELDS(ScriptViewer, backViewOperationBase, figureViewOperationBase, viewBackLabel, viewFigureLabel, viewFaceLabel)
CALLABLE(ScriptViewer, OnClickFowardView, OnClickBackView, OnClickFaceFowardView, OnClickFaceBackView,
         OnClickReturnViewMode)
using PlayMode = ScriptManager::PlayMode;

void ScriptViewer::play(PlayMode mode, Text name, const Names& names, ScriptManager::CallbackFunc callback) {
    auto player = ScriptManager::Instance();
    // A name that isn't in the list is refused with callback(false), as turn could not find its
    // place later.
    if (!player || !std::ranges::count(names, name)) {
        if (callback) callback(false);
        return;
    }
    player->viewer->shown = name;
    player->viewer->names = names;
    player->PlayLocal(mode, ScriptManager::StartMode::NONE, name, "", 1, std::move(callback));
}
void ScriptViewer::BackViewPlay(Text name, const Names& names, ScriptManager::CallbackFunc callback) {
    play(PlayMode::BACK, name, names, std::move(callback));
}
void ScriptViewer::FigureViewPlay(Text name, const Names& names, ScriptManager::CallbackFunc callback) {
    play(PlayMode::FIGURE, name, names, std::move(callback));
}

void ScriptViewer::forget() {
    if (auto player = ScriptManager::Instance()) player->viewer->shown.clear();
}

void ScriptViewer::begin() {
    auto& player = *ScriptManager::Instance();
    player.normalOperationBase->isActive(false);
    gameObject().isActive(true);
    backViewOperationBase->isActive(!isFigure());
    figureViewOperationBase->isActive(isFigure());
    player.tintStage(Colour(1));
    if (isFigure()) player.SetSceneImage(ScriptManager::ConvertBackTextureName("0"));
    // Passed as a copy, since show assigns to shown while still using its parameter.
    show(std::string(shown));
}
void ScriptViewer::show(Text wanted) {
    // When refused, shown and the labels stay as they were, so they still match the picture on the
    // stage.
    if (isFigure() ? !SetCharaImage(wanted) : !ScriptManager::Instance()->SetSceneImage(wanted))
        return; // the one before is still on its way
    if (auto& label = isFigure() ? viewFigureLabel : viewBackLabel) label->text(wanted);
    if (isFigure() && viewFaceLabel) viewFaceLabel->text(std::to_string(figureFaceNum));
    shown = wanted;
}
void ScriptViewer::turn(int32_t step) {
    auto now = std::ranges::find(names, shown);
    if (now == names.end()) return;
    auto count = int32_t(names.size());
    // Adding count keeps a step back from going negative: from 0 of 3, a step of -1 gives (0 - 1 +
    // 3) % 3 = 2.
    show(std::string(names[size_t((int32_t(now - names.begin()) + step + count) % count)]));
}
void ScriptViewer::OnClickReturnViewMode() { ScriptManager::Instance()->ExitExecuteScript(); }

bool ScriptViewer::SetCharaImage(Text charaName) {
    auto& player = *ScriptManager::Instance();
    auto& place = player.charaList[0];
    // A figure that is still loading isn't replaced; show then leaves everything unchanged.
    if (place && place->IsLoad()) return false;
    if (place) place->Destroy();
    place = make<ScriptCharaData>(ScriptCharaData::Kind::FIGURE, "View", charaName, *player.figureBase);
    place->SetPosition(ScriptPosition::GetPosition(1));
    figureFaceNum = 0;
    return true;
}
void ScriptViewer::SetCharaFace(int32_t n) {
    // Wraps at both ends: -1 becomes FACE_MAX - 1, and FACE_MAX becomes 0.
    figureFaceNum = n < 0 ? ScriptManager::FACE_MAX - 1 : n >= ScriptManager::FACE_MAX ? 0 : n;
    if (auto& figure = ScriptManager::Instance()->charaList[0]) figure->SetFace(figureFaceNum, 0);
    if (viewFaceLabel) viewFaceLabel->text(std::to_string(figureFaceNum));
}
}
