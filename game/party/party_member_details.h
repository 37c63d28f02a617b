#pragma once
// What a long press on a member of a party opens: the status of the servant or of its equipment. False, and the sound
// of a refusal, where there is nothing to show.
#include "game/party/party_list_view_item.h"
#include "game/ui/common/status_dialog_end.h"

namespace game {
bool openMemberStatus(const Ref<PartyListViewItem>& party, int32_t member, StatusDialogEnd end);
bool openMemberEquipStatus(const PartyOrganizationListViewItem& member, StatusDialogEnd end);

// The same, closed again at its end: `modified` runs when the player changed something, `closed` after the dialog has
// gone. In the list of all parties the player may go on to one of the servant's quests, which leaves the scene and
// drops what is unsaved.
void showMemberStatus(const Ref<PartyListViewItem>& party, int32_t member, std::function<void(bool)> modified,
                      std::function<void()> closed = nullptr, bool isUnsaved = false);
void showMemberEquipStatus(const Ref<PartyListViewItem>& party, int32_t member, std::function<void(bool)> modified,
                           std::function<void()> closed = nullptr);

// Whether the quest that the rules belong to has information to show.
bool hasQuestInformation(const Ref<QuestRestrictionInfo>& rules);
}
