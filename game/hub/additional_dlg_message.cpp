/*
 * Shows one message of the hub in the dialog that fits its kind, and tells the caller when the
 * player is done. Open picks a helper by MessageType and passes the close callback along; the
 * helper hands it to its dialog. Where a costume's dialog or data is missing the callback runs at
 * once, and a story without its dialog becomes a plain notice, so whoever waits for the end still
 * hears of it. A story that the player accepts leaves its destination in the static fields of
 * TerminalPramsManager before the callback runs.
 */
#include "game/hub/additional_dlg_message.h"
#include "engine/core/log.h"
#include "game/common/signed_in.h"
#include "game/hub/costume_open_confirm_dialog.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/story_open_dialog.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
REFLECT(AdditionalDlgMessage, MessageType, TargetId, Message, MessageCnt)

static void openNotice(const std::string& text, Callback closed) {
    CommonUI::Instance()->OpenNotificationDialogOnFade("", text, std::move(closed), {.canMaskTouchClose = true});
}

// Offers a look at the servant's profile, and comes back after it.
static void openProfileOffer(Ref<AdditionalDlgMessage> message, Callback closed) {
    constexpr float Fade = MeridelSceneManager::DEFAULT_FADE_TIME;
    // Copies of the Ref and the callback live in this closure, because both are needed again after
    // the profile has been shown.
    auto answered = [=](bool isDecide) {
        auto ui = CommonUI::Instance();
        auto& collection = table<UserServantCollectionMaster>();
        // A refusal and a servant that isn't in the player's collection both give null here, and
        // both end the message.
        auto servant = isDecide ? collection.getEntityFromId(userId(), message->TargetId) : nullptr;
        if (!servant) return ui->CloseConfirmDialog(closed);
        ui->maskFadein(Fade);
        // Closed without the callback: the message isn't over yet, it only makes room for the
        // profile.
        ui->CloseConfirmDialog();
        ui->OpenServantStatusDialog(ServantStatusDialog::Kind::COLLECTION_PROFILE, servant, [=](bool) {
            ui->maskFadeout(MaskFade::Kind::BLACK, Fade, [=] {
                ui->CloseServantStatusDialog();
                // The same offer comes up again, with the same callback, so the player can go
                // round as often as they like until they decline.
                message->Open(closed);
            });
        });
    };
    CommonUI::Instance()->OpenConfirmDialogOnFade(
        "", message->Message, text("QUEST_CLEAR_CHANGE_ACTION_COLLECTION_OPEN_DETAIL"),
        text("QUEST_CLEAR_CHANGE_ACTION_COLLECTION_CLOSE"), answered, {.fontSize = 30});
}

static ScrTerminalListTop* list() {
    auto hub = TerminalSceneComponent::Instance();
    return hub ? hub->TerminalList() : nullptr;
}
static void openCostume(const AdditionalDlgMessage& message, Callback closed) {
    auto dialog = list() ? list()->costumeOpenConfirmDialog.get() : nullptr;
    auto owned = table<UserServantCollectionMaster>().getEntityFromId(userId(), message.TargetId);
    // A costume is found by two keys, the servant's id and its own id within MessageCnt.
    auto costume = table<ServantCostumeMaster>().getEntityFromId(message.TargetId, message.MessageCnt);
    auto servant = table<ServantMaster>().getEntityFromId(message.TargetId);
    // One missing piece is enough to skip the dialog; the callback still runs, so a chain of
    // messages doesn't stop here.
    if (!dialog || !owned || !costume || !servant) return Call(closed);
    dialog->Setup(owned, costume, servant->getName());
    dialog->Open(std::move(closed));
    dialog->SetPanelDepth(AdditionalDlgMessage::DIALOG_DEPTH);
}

// Leads to the servants' stories, unless the main story goes on.
static void openStory(const AdditionalDlgMessage& message, Callback closed) {
    constexpr int32_t FriendStories = 1003;
    using Store = TerminalPramsManager;
    auto dialog = list() ? list()->questOpenConfirmDialog.get() : nullptr;
    if (!dialog) return openNotice(message.Message, std::move(closed));
    auto most = AdditionalDlgMessage::STORY_OPEN_DIALOG_MSG_LABEL_SCROLL_OFFSET_NUM;
    // The clamp keeps the index inside the four offsets: 2 quests give 2, 5 quests are read as 3
    // and give -2, and a negative count gives 0.
    auto offset = AdditionalDlgMessage::STORY_OPEN_DIALOG_MSG_LABEL_OFFSET[std::clamp(message.MessageCnt, 0, most)];
    auto foot = text("QUEST_CLEAR_CHANGE_ACTION_STORY"), close = text("QUEST_CLEAR_CHANGE_ACTION_COLLECTION_CLOSE");
    // The quest's id is copied, since the answer comes after this function has returned and the
    // message is only a reference here.
    auto answered = [dialog, closed, questId = message.TargetId](bool isDecide) {
        dialog->Close([=] {
            if (isDecide) {
                // Written once the dialog has closed but before the callback, which can then
                // already read the new destination. A refusal leaves these fields as they were.
                Store::IsAutoResume = Store::IsAutoFolder = true;
                Store::DispState = Store::eDispState::Vorsa;
                Store::WarId = FriendStories;
                Store::QuestId = questId;
            }
            Call(closed);
        });
    };
    auto& quests = table<QuestMaster>();
    auto story = quests.getEntityFromId(message.TargetId);
    if (auto stage = dynamic_cast<StoryOpenDialog*>(dialog); stage && story) stage->present(*story);
    // Read before any answer can overwrite it. A quest that isn't found counts as not being of the
    // main story, and so gets the dialog with a choice.
    auto played = quests.getEntityFromId(Store::QuestId);
    if (played && QuestEntity::enType::MAIN == played->type)
        dialog->OpenNoticeDlg("", message.Message, foot, close, answered, offset);
    else
        dialog->OpenDecideDlg("", message.Message, foot, text("QUEST_CLEAR_CHANGE_ACTION_STORY_OPEN"), close, answered,
                              SystemSeKind::DECIDE, offset);
    dialog->SetPanelDepth(AdditionalDlgMessage::DIALOG_DEPTH);
}

void AdditionalDlgMessage::Open(std::function<void()> closeCallback) {
    // The helpers use CommonUI without asking whether it exists, so they rely on this check.
    if (!CommonUI::Instance()) return Call(closeCallback);
    switch (TYPE(MessageType)) {
    case TYPE::NONE:
    case TYPE::QUEST: return openNotice(Message, std::move(closeCallback));
    // The one kind that needs a Ref, because it opens this record again later; the others take
    // what they need from it before they return.
    case TYPE::SERVANT_MATERIAL: return openProfileOffer(Ref<AdditionalDlgMessage>(this), std::move(closeCallback));
    case TYPE::SERVANT_COSTUME: return openCostume(*this, std::move(closeCallback));
    case TYPE::QUEST_STORY: return openStory(*this, std::move(closeCallback));
    }
    Call(closeCallback); // a kind that only a newer version knows
}
}
