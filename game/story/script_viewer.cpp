// For developers: the stage as a viewer, which goes through all backgrounds or all figures there are.
#include "engine/view/label.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_manager.h"

namespace game {
using Names = std::vector<std::string>;
static void view(ScriptManager::PlayMode mode, const std::string& name, const Names& names,
                 ScriptManager::CallbackFunc callback) {
    auto player = ScriptManager::Instance();
    if (player && std::ranges::count(names, name))
        player->PlayLocal(mode, ScriptManager::StartMode::NONE, name, "", names, 1, std::move(callback));
    else if (callback)
        callback(false);
}
void ScriptManager::BackViewPlay(Text name, const Names& names, CallbackFunc callback) {
    view(PlayMode::BACK, name, names, std::move(callback));
}
void ScriptManager::FigureViewPlay(Text name, const Names& names, CallbackFunc callback) {
    view(PlayMode::FIGURE, name, names, std::move(callback));
}

void ScriptManager::beginView() {
    bool isFigure = playMode == PlayMode::FIGURE;
    state = isFigure ? State::FIGURE_VIEW : State::BACK_VIEW;
    normalOperationBase->isActive(false);
    (isFigure ? figureViewOperationBase : backViewOperationBase)->isActive(true);
    tintStage(Colour(1));
    if (isFigure) SetSceneImage(ConvertBackTextureName("0"));
    showView(isFigure ? figureName : backName);
}
void ScriptManager::showView(Text name) {
    bool isFigure = playMode == PlayMode::FIGURE;
    if (isFigure ? !SetCharaImage("View", name) : !SetSceneImage(name)) return; // the one before is still on its way
    auto shown = name;
    if (auto& label = isFigure ? viewFigureLabel : viewBackLabel) label->text(shown);
    if (isFigure && viewFaceLabel) viewFaceLabel->text(std::to_string(figureFaceNum));
    (isFigure ? figureName : backName) = shown;
}
void ScriptManager::turnView(int32_t step) {
    bool isFigure = playMode == PlayMode::FIGURE;
    auto& names = isFigure ? figureNameList : backNameList;
    auto now = std::ranges::find(names, isFigure ? figureName : backName);
    if (now == names.end()) return;
    auto count = int32_t(names.size());
    showView(names[size_t((int32_t(now - names.begin()) + step + count) % count)]);
}
void ScriptManager::OnClickFowardView() { turnView(1); }
void ScriptManager::OnClickBackView() { turnView(-1); }
void ScriptManager::OnClickFaceFowardView() { SetCharaFace(figureFaceNum + 1); }
void ScriptManager::OnClickFaceBackView() { SetCharaFace(figureFaceNum - 1); }
void ScriptManager::OnClickReturnViewMode() {
    if (playMode == PlayMode::BACK || playMode == PlayMode::FIGURE) ExitExecuteScript();
}

bool ScriptManager::SetCharaImage(Text name, Text charaName) {
    auto& place = charaList[0];
    if (place && place->IsLoad()) return false;
    if (place) place->Destroy();
    place = make<ScriptCharaData>(ScriptCharaData::Kind::FIGURE, name, charaName, *figureBase);
    place->SetPosition(ScriptPosition::GetPosition(1));
    figureFaceNum = 0;
    return true;
}
void ScriptManager::SetCharaFace(int32_t n) {
    figureFaceNum = n < 0 ? FACE_MAX - 1 : n >= FACE_MAX ? 0 : n;
    if (charaList[0]) charaList[0]->SetFace(figureFaceNum, 0);
    if (viewFaceLabel) viewFaceLabel->text(std::to_string(figureFaceNum));
}
}
