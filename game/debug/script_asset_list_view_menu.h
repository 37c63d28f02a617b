#pragma once
// Any story of the asset storage: first its bundle, then the story in it, from a line on if one is given. Enciphered
// ones tell whether their key is known; two switches leave out those that can be read, or can't.
#include "game/debug/debug_sheet.h"

namespace game {
class ScriptBranchMenu;

struct ScriptObjectListViewItem {
    std::string path;
    std::string Name() const { return path.substr(path.rfind('/') + 1); }
    bool IsDefaultEncrypt() const; // it has no key of its own
    bool IsExistKey() const;
    bool isReadable() const { return IsDefaultEncrypt() || IsExistKey(); }
    std::string TitleText() const;
};

class ScriptAssetListViewMenu : public BaseMonoBehaviour {
public:
    Wired<ScriptBranchMenu> scriptBranchMenu;
    bool DispEnableEncrypt = true, DispDisableEncrypt = true;
    Task Open(); // until it is left
    COMPONENT(ScriptAssetListViewMenu)

private:
    Task openObjects(std::string assetName);
    Task play(std::string assetName, std::string label, int32_t jumpLine);
};
}
