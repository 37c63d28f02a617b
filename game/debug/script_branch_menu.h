#pragma once
// Before a story is tried: the places at which it takes different ways, each with a switch for what decides there. The
// switches change the story player's settings and the player's rows on this device, never on the server, and stay.
#include "game/debug/debug_sheet.h"
#include "game/story/script_checker.h"

namespace game {

struct ScriptBranchListViewItem {
    enum class BranchType : int32_t {
        Master = -1,
        Material,
        NotMaterial,
        QuestClear,
        QuestNotClear,
        Revival,
        HaveServantEquip,
        NotHaveServantEquip
    };
    std::string title, tag;
    int32_t questId = -1, questPhase = 0, svtId = -1, lineCount = 1;
    BranchType branchType = BranchType::Master;

    explicit ScriptBranchListViewItem(const ScriptChecker::BranchRow& row); // line, tag, quest or servant, phase
    bool IsFlagOn() const;
    void ChangeFlag(bool isOn) const;
    std::string CommentText() const;
    bool CheckFlag(const ScriptBranchListViewItem& other) const; // it stands for that one, too
    // In the order of the lines, or what belongs together as one.
    static std::vector<ScriptBranchListViewItem> CreateList(const std::vector<ScriptChecker::BranchRow>& rows,
                                                            bool isLine);
};

class ScriptBranchMenu : public BaseMonoBehaviour {
public:
    using Rows = std::vector<ScriptChecker::BranchRow>;
    using CallbackFunc = std::function<void(bool isDecided)>;
    void Open(Rows rows, CallbackFunc callback) { run(show(std::move(rows), std::move(callback))); }
    COMPONENT(ScriptBranchMenu)

private:
    Task show(Rows rows, CallbackFunc callback);
};
}
