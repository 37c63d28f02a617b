#pragma once
// Everything that can be heard: music by its archive, or any cue sheet by its name. Lists can be sorted and searched;
// the names of all cues can be written to files.
#include "game/debug/debug_list_view_menu.h"
#include "game/debug/held_cue_sheet.h"

namespace game {
class SoundTestMenu : public BaseMonoBehaviour {
public:
    enum class SortType : int32_t { CUE_NUM, ASCENDING_ORDER, DESCENDING_ORDER };
    static const std::vector<std::string>& sePrefixList();
    static std::string sheetName(const std::string& prefix, const std::string& typed); // a name whole or completed
    static std::vector<int32_t> sorted(const std::vector<std::string>& names, SortType type); // places in `names`
    static int32_t found(const std::vector<std::string>& names, const std::vector<int32_t>& order,
                         const std::string& text); // the first place in `order`, whatever the case; -1
    Task Open();                                   // until it is left, which ends what plays
    COMPONENT(SoundTestMenu)

private:
    struct Cues { // one sheet's list
        Ptr<DebugListWindow> list;
        std::string sheet;
        std::vector<std::string> names;
        std::vector<int32_t> order;
        int32_t chosen = 0; // in `order`
        bool isMusic = false;
    };
    Task openCues(std::string sheet, bool isMusic);
    Task allCpkCueListup();
    void fill();
    void choose(int32_t place);
    void showButtons();
    void play();
    void stopSe();
    void stopBgm();
    SortType sortCpkType = SortType::CUE_NUM, sortTypeSe = SortType::CUE_NUM, sortTypeBgm = SortType::CUE_NUM;
    Cues cues;
    bool isPlayBgm = false;
    Ref<SePlayer> sePlayer; // what sounds, or nothing
};
}
