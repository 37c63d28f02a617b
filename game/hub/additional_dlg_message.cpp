#include "game/hub/additional_dlg_message.h"
#include "engine/core/log.h"
#include "game/boot/meridel_scene_manager.h"
#include "game/common/helpers/action_extensions.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
REFLECT(AdditionalDlgMessage, MessageType, TargetId, Message, MessageCnt)

using Close = std::function<void()>;
static void openNotice(const std::string& text, Close closed) {
    CommonUI::Instance()->OpenNotificationDialogOnFade("", text, std::move(closed), -1, 0, 0, false, true);
}

// Offers a look at the servant's profile, and comes back after it.
static void openProfileOffer(Ref<AdditionalDlgMessage> message, Close closed) {
    constexpr float Fade = MeridelSceneManager::DEFAULT_FADE_TIME;
    auto answered = [=](bool isDecide) {
        auto ui = CommonUI::Instance();
        auto& collection = DataManager::getMasterData<UserServantCollectionMaster>();
        auto servant = isDecide ? collection.getEntityFromId(userId(), message->TargetId) : nullptr;
        if (!servant) return ui->CloseConfirmDialog(closed);
        ui->maskFadein(Fade);
        ui->CloseConfirmDialog();
        ui->OpenServantStatusDialog(ServantStatusDialog::Kind::COLLECTION_PROFILE, servant, [=](bool) {
            ui->maskFadeout(MaskFade::Kind::BLACK, Fade, [=] {
                ui->CloseServantStatusDialog();
                message->Open(closed);
            });
        });
    };
    auto word = [](const char* key) { return LocalizationManager::Get(key); };
    CommonUI::Instance()->OpenConfirmDialogOnFade("", message->Message,
                                                  word("QUEST_CLEAR_CHANGE_ACTION_COLLECTION_OPEN_DETAIL"),
                                                  word("QUEST_CLEAR_CHANGE_ACTION_COLLECTION_CLOSE"), answered, 30);
}

void AdditionalDlgMessage::Open(std::function<void()> closeCallback) {
    if (!CommonUI::Instance()) return Call(closeCallback);
    switch (TYPE(MessageType)) {
    case TYPE::NONE:
    case TYPE::QUEST: return openNotice(Message, std::move(closeCallback));
    case TYPE::SERVANT_MATERIAL: return openProfileOffer(Ref<AdditionalDlgMessage>(this), std::move(closeCallback));
    case TYPE::SERVANT_COSTUME: notBuilt("CostumeOpenConfirmDialog.Open"); return Call(closeCallback);
    case TYPE::QUEST_STORY:
        notBuilt("ScrollConfirmDialog.Open"); // with a way to the quest, unless a quest of the main story was played
        return openNotice(Message, std::move(closeCallback));
    }
    Call(closeCallback); // a kind that only a newer version knows
}
}
