/*
 * Shows what is known about a quest in a window over the party screen, and tells the caller
 * whether there was anything to open.
 */
#include "game/party/party_organization_quest_info_menu.h"

namespace game {
FIELDS(PartyOrganizationQuestInfoMenu, questInfoWindow)

void PartyOrganizationQuestInfoMenu::Init() {
    gameObject().isActive(false);
    BaseDialog::Init();
}
bool PartyOrganizationQuestInfoMenu::Open(int32_t questId, CallbackFunc callback) {
    callbackFunc = std::move(callback);
    gameObject().isActive(true);
    bool hasSomething =
        questInfoWindow->Setup(questId, QuestInformationComponent::DisplayScene::PARTY_CHECK, whileAlive([this] {
                                   // The dialog and its clear mask wait for this callback of
                                   // Setup, so nothing covers the screen when there is nothing to
                                   // show.
                                   BaseDialog::Open(nullptr, MaskType::CLEAR);
                                   questInfoWindow->FrameIn(true);
                               }),
                               whileAlive([this] {
                                   // The answer is false on this path, and the dialog stays open
                                   // until the owner calls Close.
                                   if (callbackFunc) callbackFunc(false);
                               }));
    if (hasSomething)
        questInfoWindow->Open();
    else
        gameObject().isActive(false);
    return hasSomething;
}
void PartyOrganizationQuestInfoMenu::Close(Callback onFinishedClose) { BaseDialog::Close(std::move(onFinishedClose)); }
}
