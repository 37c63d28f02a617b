#include "game/combine/set_rarity_dialog_control.h"
#include "engine/view/label.h"
#include "game/combine/combine_widgets.h"
#include "game/masterdata/localization_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(SetRarityDialogControl, materialSvtGrid, noticeLabel, warningLabel, targetLabel, spendQpLb, haveQpLb)

void SetRarityDialogControl::Init() {
    materialSvtGrid->Set({}, IconKind::LEVEL);
    QuestionDialog::Init();
}
void SetRarityDialogControl::Open(const CombineQuestion& page, bool isLast, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        auto qp = [&](const char* caption, int32_t amount) {
            return page.spendQp < 0 ? "" : text(caption) + "　" + LocalizationManager::Format("NEED_QP", amount);
        };
        show(titleLabel, page.title);
        bool isNotice = page.materials.isEmpty(); // then the words have all the room
        show(messageLabel, isNotice ? "" : page.message);
        show(noticeLabel, isNotice ? page.message : "");
        show(warningLabel, page.warning);
        show(targetLabel, page.target.empty() ? ""
                                              : LocalizationManager::Format("COMBINE_TARGET", page.target,
                                                                            page.currentLv, page.nextLv));
        show(spendQpLb, qp("COMBINE_SPEND_QP", page.spendQp));
        show(haveQpLb, qp("COMBINE_HAVE_QP", UserGameMaster::getSelfUserGame()->qp));
        show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
        show(cancelLabel, text("COMMON_CONFIRM_CANCEL"));
        materialSvtGrid->Set(page.materials, page.isDevice ? IconKind::NP_LEVEL : IconKind::LEVEL);
        decideSound = isLast ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE;
        setButtons(Buttons::DecideAndCancel);
    });
}
}
