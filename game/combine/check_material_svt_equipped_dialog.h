#pragma once
// Command codes belong to a servant, not to one of his copies: whoever uses up the last copy loses them. This window
// asks before, with those copies; and tells afterwards which codes came off.
#include "game/cards/check_material_svt_list_view_manager.h"
#include "game/ui/common/question_dialog.h"

namespace game {
class CheckMaterialSvtEquippedDialog : public QuestionDialog {
public:
    using Selected = std::vector<Ref<CardListViewItem>>;
    Wired<CheckMaterialSvtListViewManager> listViewManager;
    Ptr<Label> upperLabel;

    // All copies of the servants of whom none with a code, or with a place for one, would be left; empty when there is
    // no such loss.
    static std::vector<int64_t> lastCarriers(const std::vector<Ref<UserServantEntity>>& usedUp);
    static std::vector<int64_t> codesOf(const std::vector<int64_t>& userSvtIds); // each once
    void Open(const Selected& selected, const std::vector<int64_t>& userSvtIds, CallbackFunc callback);
    void OpenCommandCodeRemoveResult(const std::vector<int64_t>& codes); // nothing happens when none came off
    void Init() override;
    void wake() override;
    COMPONENT(CheckMaterialSvtEquippedDialog)
};
}
