#pragma once
// What is known about the quest, over the screen in which its party is chosen.
#include "game/ui/common/base_dialog.h"
#include "game/ui/parts/quest_information_component.h"

namespace game {
class PartyOrganizationQuestInfoMenu : public BaseDialog {
public:
    using CallbackFunc = std::function<void(bool isDecide)>;
    Wired<QuestInformationComponent> questInfoWindow;
    void Init();
    bool Open(int32_t questId, CallbackFunc callback); // false: there is nothing to tell, and nothing opens
    void Close(Callback onFinishedClose);
    COMPONENT(PartyOrganizationQuestInfoMenu)

private:
    CallbackFunc callbackFunc;
};
}
