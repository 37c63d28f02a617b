#pragma once
// A command card before and after it was raised, with what it has of the most it can have.
#include "game/ui/common/base_dialog.h"

namespace game {
class CombineCommandCardComponent;
struct UserServantEntity;

class CommandCardExceedResultWindowComponent : public BaseDialog {
public:
    Wired<CombineCommandCardComponent> previousCommandCard, afterCommandCard;
    Wired<Label> previousStatusLabel, afterStatusLabel;
    // The player's row has the new value already.
    void SetCommandCardExceedInfo(const Ref<UserServantEntity>& servant, int32_t cardIndex, int32_t paramBefore);
    COMPONENT(CommandCardExceedResultWindowComponent)
};
}
