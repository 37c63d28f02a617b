#pragma once
// Stories that aren't in the asset storage: a folder's, the one that is always tried, or those below an address, which
// lists them in "scriptList.txt". The developer says who the player is and where the story begins.
#include "game/debug/debug_sheet.h"

namespace game {
class DebugTestRootComponent;

class ScriptFilePlayerMenu : public BaseMonoBehaviour {
public:
    enum class Source : int32_t { FILE, DEFAULT, CONNECT };
    Source source = Source::FILE;
    Wired<DebugTestRootComponent> debugTestRootComponent;
    Task Open(); // until it is left

    static std::vector<std::string> readScriptList(const std::string& text);          // of an address
    static std::vector<std::string> listScripts(const std::filesystem::path& folder); // without hidden ones
    COMPONENT(ScriptFilePlayerMenu)

private:
    Task openList(std::string path, std::string startLine,
                  std::function<void(std::string file, std::string jumpLine)> chosen);
    void store(const std::string& path, const std::string& file);
    void play(const std::string& path, const std::string& file, const std::string& jumpLine, bool isView,
              std::function<void()> callback);
    int32_t gender = 1;
    std::string startMode;
    bool isHiddenTruth = true;
};
}
