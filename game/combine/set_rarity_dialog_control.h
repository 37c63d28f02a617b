#pragma once
// The question before somebody grows: what it costs, what is used up, what comes of it, and what the player should
// think of first. Some growths ask more than once, a page after the other.
#include "game/ui/common/question_dialog.h"

namespace game {
class MaterialSvtGrid;

struct CombineQuestion { // one page
    std::string title, message;
    std::string warning{};     // stands out
    List<int64_t> materials{}; // cards that are used up
    bool isDevice = false;     // they show the levels of their treasure devices
    std::string target{};      // what rises, from one level to another
    int32_t currentLv = 0, nextLv = 0;
    int32_t spendQp = -1; // below 0: nothing is told of money
};

class SetRarityDialogControl : public QuestionDialog {
public:
    Wired<MaterialSvtGrid> materialSvtGrid;
    Wired<Label> noticeLabel, warningLabel, targetLabel, spendQpLb, haveQpLb;

    // After the last page it happens.
    void Open(const CombineQuestion& page, bool isLast, CallbackFunc callback);
    void Init() override;
    COMPONENT(SetRarityDialogControl)
};
}
