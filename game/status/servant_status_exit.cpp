// Leaving: what was seen and changed is stored, the caller hears of it, and what was loaded is given back.
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/net/network_manager.h"
#include "game/net/requests/card_favorite_request.h"
#include "game/net/requests/command_code_set_status_request.h"
#include "game/sound/sound_manager.h"
#include "game/status/flavor_text_list.h"
#include "game/status/servant_status_dialog.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {

void ServantStatusDialog::OnClickCancel() {
    closeVoiceText();
    if (isBusy()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Exit();
}
void ServantStatusDialog::Exit() {
    if (!std::exchange(isExit, true)) {
        restoreMusic();
        charaGraphListViewManager->SetMode(ServantStatusCharaGraphListViewManager::InitMode::VALID);
        statusTabListViewManager->SetMode(Rows::InitMode::VALID);
        profileTabListViewManager->SetMode(ServantStatusFlavorTextListViewManager::InitMode::VALID);
    }
    if (markAsSeen()) isModify = true;
    if (mainInfo->UserServant() ? sendServant() : sendCommandCode()) {
        isModify = true;
        return;
    }
    EndeRequest();
}
// True when that was news.
bool ServantStatusDialog::markAsSeen() {
    auto& item = *mainInfo;
    bool isFirstGet = kind == Kind::FIRST_SINGLE_GET || kind == Kind::FIRST_SINGLE_GET_SERVANT_EQUIP;
    if (item.UserServant() && !isFirstGet) item.UserServant()->SetOld();
    if (item.UserServantCollection()) item.UserServantCollection()->SetOld();
    if (item.UserCommandCode() && kind != Kind::FIRST_SINGLE_GET_COMMAND_CODE) item.UserCommandCode()->SetOld();
    if (item.UserCommandCodeCollection()) item.UserCommandCodeCollection()->SetOld();
    if (item.ServantLeaderData() && kind == Kind::FRIEND) OtherUserNewManager::SetOld(item.ServantLeaderData()->userId);
    bool isWritten = UserServantNewManager::WriteData(); // all of them, whatever one answers
    isWritten |= UserServantCollectionManager::WriteData();
    isWritten |= ServantCommentManager::WriteData();
    isWritten |= OtherUserNewManager::WriteData();
    isWritten |= UserCommandCodeNewManager::WriteData();
    isWritten |= UserCommandCodeCollectionManager::WriteData();
    return isWritten;
}

// As the server stores pictures: stages count from 1, costumes are their ids.
static int32_t stored(int32_t picture) {
    return picture < ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT ? picture + 1 : picture;
}
bool ServantStatusDialog::sendServant() {
    auto& item = *mainInfo;
    auto& row = *item.UserServant();
    auto page = item.IsConvertOverwriteImage() ? nullptr : charaGraphListViewManager->GetManualSelectItem(item);
    int32_t image = page ? page->imageLimitCount : item.ManualSetCardLimitCount();
    bool isImageNew = item.IsChangeImageLimitCount() && image != item.ManualSetCardLimitCount();
    bool isFavoriteNew = isUseFavorite && item.IsModifyFavoriteUserSvtId();
    bool isChanged = isImageNew || isFavoriteNew || item.IsModifyDispLimitCount() ||
                     item.IsModifyCommandCardLimitCount() || item.IsModifyIconLimitCount() ||
                     item.IsModifyPortraitLimitCount() || item.IsModifySvtCommonFlag() || item.IsModifyBattleVoice() ||
                     item.IsModifyRandomLimitCountSetting() || item.IsModifySupportRandomLimitCount() ||
                     item.IsModifyLock() || item.IsModifyChoice();
    if (!isChanged) return false;
    auto picture = [](bool isNew, int32_t chosen, int32_t before) { return isNew ? stored(chosen) : before; };
    NetworkManager::getRequest<CardFavoriteRequest>(
        whileAlive([this](const std::string&) { EndeCardFavoriteRequest(); }))
        ->beginRequest(
            row.id, picture(isImageNew, image, row.imageLimitCount),
            picture(item.IsModifyDispLimitCount(), item.ManualSetDispLimitCount(), row.dispLimitCount),
            picture(item.IsModifyCommandCardLimitCount(), item.ManualSetCommandCardLimit(), row.commandCardLimitCount),
            picture(item.IsModifyIconLimitCount(), item.ManualSetIconLimitCount(), row.iconLimitCount),
            picture(item.IsModifyPortraitLimitCount(), item.ManualSetPortraitLimitCount(), row.portraitLimitCount),
            isFavoriteNew, item.IsLock(), item.IsChoice(), item.SvtCommonFlag(), item.ChangeVoiceFlag(),
            item.IsEnableOwnRandomSetting(), item.IsEnableSupportRandomSetting(), item.SupportRandomLimitCount());
    return true;
}
bool ServantStatusDialog::sendCommandCode() {
    auto code = mainInfo->UserCommandCode();
    if (!code || (!mainInfo->IsModifyLock() && !mainInfo->IsModifyChoice())) return false;
    NetworkManager::getRequest<CommandCodeSetStatusRequest>(whileAlive([this](const std::string&) {
        EndeCardFavoriteRequest();
    }))->beginRequest(code->id, mainInfo->IsLock(), mainInfo->IsChoice());
    return true;
}
// Another figure may have other traits, which callers have to know: bonuses depend on them.
void ServantStatusDialog::EndeCardFavoriteRequest() {
    if (!mainInfo) return;
    if (auto before = mainInfo->UserServant()) {
        auto now = table<UserServantMaster>().getEntityFromId(before->id);
        if (!now) now = table<UserServantStorageMaster>().getEntityFromId(before->id);
        if (now && now->getDispLimitCount() != before->getDispLimitCount()) {
            auto traits = [this](const UserServantEntity& row) {
                return mainInfo->Servant()->getIndividuality(mainInfo->LimitCount(), row.getDispLimitCount());
            };
            isIndividualityChange = !(traits(*now) == traits(*before));
        }
    }
    EndeRequest();
}
void ServantStatusDialog::EndeRequest() {
    if (auto end = std::exchange(callbackFunc, {})) end(isModify, isIndividualityChange, questId);
}

void ServantStatusDialog::releaseAsset(std::string& name) {
    if (!name.empty()) AssetManager::releaseAssetStorage(std::exchange(name, {}));
}
void ServantStatusDialog::Close(Callback callback) {
    StopVoice();
    statusTabListViewManager->DestroyList();
    profileTabListViewManager->DestroyList();
    charaGraphListViewManager->DestroyList();
    mainInfo = nullptr;
    releaseAsset(statusLoadAsset);
    releaseAsset(cardLoadAsset);
    releaseAsset(battleLoadAsset);
    requestVoiceDataList.clear();
    if (!loadVoiceData.empty()) SoundManager::releaseAudioAssetStorage(std::exchange(loadVoiceData, {}));
    for (auto& name : std::exchange(voiceDataList, {})) SoundManager::releaseAudioAssetStorage(name);
    baseObject->isActive(false);
    if (auto atlases = AtlasManager::Instance()) atlases->ReleaseUISkin(AtlasManager::SkinType::COMMON_BG_01);
    if (callback) callback();
}
}
