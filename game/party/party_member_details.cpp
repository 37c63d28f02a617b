/*
 * Opens the status dialogs for a servant or its equipment in a party. The two open functions
 * decide whether there is something to show, play the matching sound and pick the dialog for the
 * player's own or for a support's. The two show functions build the callback that ends the dialog,
 * report the change and close it, and then go through the open functions. The party must not be
 * null and the member must exist, since both are used without a test.
 */
#include "game/party/party_member_details.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/quest_information_component.h"

namespace game {
using StatusFor = ServantStatusDialog::Kind;

// Returns false so that a caller can refuse in one statement, with the sound and the result
// together.
static bool refuse() {
    SoundManager::playSystemSe(SystemSeKind::WARNING);
    return false;
}

bool openMemberStatus(const Ref<PartyListViewItem>& party, int32_t member, StatusDialogEnd end) {
    auto& slot = *party->GetMember(member);
    auto leader = slot.ServantLeader();
    // A support counts when it is not an NPC and its leader has a servant, with an id above 0. An
    // NPC without a UserServant() is therefore refused here, although its equipment can be shown
    // below.
    bool isSupport = slot.FollowerData() && !slot.FollowerData()->IsNpc() && leader && leader->svtId > 0;
    if (!slot.UserServant() && !isSupport) return refuse();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (slot.UserServant())
        CommonUI::Instance()->OpenServantStatusDialog(StatusFor::PARTY, party, member, std::move(end));
    else
        CommonUI::Instance()->OpenServantStatusDialog(StatusFor::FOLLOWER, leader, std::move(end));
    return true;
}
bool openMemberEquipStatus(const PartyOrganizationListViewItem& member, StatusDialogEnd end) {
    auto leader = member.ServantLeader();
    // Equipment of a support may be hidden by its leader, and then it is refused even though its
    // id is above 0. NPCs are allowed here and get a kind of their own below.
    bool isSupports = leader && !leader->IsHideEquip() && member.EquipSvtId() > 0;
    if (member.EquipUserSvtId() < 1 && !isSupports) return refuse();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto ui = CommonUI::Instance();
    // The player's own equipment goes first. In the else branch the leader cannot be null, because
    // without own equipment the test above lets only isSupports through.
    if (member.EquipUserSvtId() > 0)
        ui->OpenServantEquipStatusDialog(StatusFor::SERVANT_EQUIP, member.EquipUserSvtId(), true, std::move(end));
    else
        ui->OpenServantEquipStatusDialog(leader->IsNpc() ? StatusFor::NPC_FOLLOWER_SERVANT_EQUIP
                                                         : StatusFor::FOLLOWER_SERVANT_EQUIP,
                                         member.EquipTarget1(), std::move(end));
    return true;
}

void showMemberStatus(const Ref<PartyListViewItem>& party, int32_t member, std::function<void(bool)> modified,
                      std::function<void()> closed, bool isUnsaved) {
    // Holds copies of both callbacks, because the dialog ends after this function has returned.
    // `modified` is called without a test and must be set; it runs before the closing starts,
    // while `closed` is handed on to the closing.
    auto end = [modified, closed](bool isDecide) {
        modified(isDecide);
        CommonUI::Instance()->CloseServantStatusDialog(closed);
    };
    if (party->GetMenuKind() != PartyListViewItem::MenuKind::SELECT_PARTY) {
        openMemberStatus(party, member, end);
        return;
    }
    // A quest id below 1 means that the player chose no quest, and the dialog ends as usual. With
    // a quest, neither `modified` nor `closed` runs: the scene changes once the dialog has closed.
    StatusDialogEnd orQuest = [end](bool isDecide, int32_t questId) {
        if (questId < 1) return end(isDecide);
        CommonUI::Instance()->CloseServantStatusDialog([] {
            MeridelSceneManager::transitionScene(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
        });
    };
    orQuest.losesChanges = isUnsaved;
    openMemberStatus(party, member, orQuest);
}
void showMemberEquipStatus(const Ref<PartyListViewItem>& party, int32_t member, std::function<void(bool)> modified,
                           std::function<void()> closed) {
    openMemberEquipStatus(*party->GetMember(member), [modified, closed](bool isDecide) {
        modified(isDecide);
        CommonUI::Instance()->CloseServantEquipStatusDialog(closed);
    });
}

// Without rules the answer is false and the quest is not looked up.
bool hasQuestInformation(const Ref<QuestRestrictionInfo>& rules) {
    return rules && QuestInformationComponent::IsDisplayQuestInformation(rules->questId);
}
}
