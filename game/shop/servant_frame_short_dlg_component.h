#pragma once
// Tells that the player can hold no more servants, equipment or command codes, and leads to where he makes room. The
// caller hears what he chose, closes the window and goes there.
#include "game/ui/common/question_dialog.h"

namespace game {
class ServantFrameShortDlgComponent : public QuestionDialog {
public:
    enum class resultClicked : int32_t { POWERUP, WAREHOUSE, SELL, CANCEL, ENLARGE };
    enum class Type : int32_t { SERVANT, EQUIP, COMMAND_CODE };

    // Opens the window with the player's present counts, and leads to where he chooses; `closed` runs before he leaves.
    // When he buys more room instead, he stays, and can go on.
    static void tellFull(Type type, bool isQuest, std::function<void(bool hasMoreRoom)> closed = {});

    Wired<Label> pwUpBtnLb, sellBtnLb, warehouseBtnLb, enlargeBtnLb; // on their buttons; codes can only be sold

    void OpenShortSvt(int32_t haveNum, int32_t maxNum, Type type, bool isQuest,
                      std::function<void(resultClicked)> callback);
    void OnClickPwUp() { choose(resultClicked::POWERUP); }
    void OnClickSell() { choose(resultClicked::SELL); }
    void OnClickWarehouse() { choose(resultClicked::WAREHOUSE); }
    void OnClickEnlarge() { choose(resultClicked::ENLARGE); }
    COMPONENT(ServantFrameShortDlgComponent)

private:
    void choose(resultClicked result);
    resultClicked chosen = resultClicked::CANCEL;
};
}
