#pragma once
// For developers: the story player's stage as a viewer, which goes through all backgrounds or all figures there are.
#include "game/story/script_manager.h"

namespace game {
class ScriptViewer : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    using Names = std::vector<std::string>;

    // Begins with one of the names, which are entries of the asset storage. Calls back when the viewer is left.
    static void BackViewPlay(Text backName, const Names& backNameList, ScriptManager::CallbackFunc callbackFunc);
    static void FigureViewPlay(Text figureName, const Names& figureNameList, ScriptManager::CallbackFunc callbackFunc);

    static void BackViewClear() { forget(); }
    static void FigureViewClear() { forget(); }

    void begin(); // the stage is ready
    void OnClickFowardView() { turn(1); }
    void OnClickBackView() { turn(-1); }
    void OnClickFaceFowardView() { SetCharaFace(figureFaceNum + 1); }
    void OnClickFaceBackView() { SetCharaFace(figureFaceNum - 1); }
    void OnClickReturnViewMode();

    Wired<GameObject> backViewOperationBase, figureViewOperationBase;
    Ptr<Label> viewBackLabel, viewFigureLabel, viewFaceLabel;
    COMPONENT(ScriptViewer)

private:
    static void play(ScriptManager::PlayMode mode, Text name, const Names& names, ScriptManager::CallbackFunc callback);
    static void forget();
    void show(Text wanted);
    void turn(int32_t step);
    bool SetCharaImage(Text charaName); // false while the one before still loads
    void SetCharaFace(int32_t n);
    static bool isFigure() { return ScriptManager::Instance()->playMode == ScriptManager::PlayMode::FIGURE; }

    std::string shown;
    Names names;
    int32_t figureFaceNum = 0;
};
}
