// Leaving: what was seen and changed is stored, the caller hears of it, and what was loaded is given back.
#include "game/assets/asset_manager.h"
#include "game/cards/waiting_marks.h"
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
#include "game/ui/parts/asset_textures.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {

// The voice's text goes away even while the dialog is busy; only the leaving itself is held back.
void ServantStatusDialog::OnClickCancel() {
    closeVoiceText();
    if (isBusy()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Exit();
}
// Ends in one of two ways: with a request under way the caller hears when the answer arrives,
// otherwise EndeRequest() tells it at once. The music and the lists' modes are handled on the
// first call only, while the storing below runs on each.
void ServantStatusDialog::Exit() {
    if (!std::exchange(isExit, true)) {
        restoreMusic();
        charaGraphListViewManager->SetMode(ServantStatusCharaGraphListViewManager::InitMode::VALID);
        statusTabListViewManager->SetMode(Rows::InitMode::VALID);
        profileTabListViewManager->SetMode(ServantStatusFlavorTextListViewManager::InitMode::VALID);
    }
    // Only ever set to true here, so a change noted earlier in the dialog isn't lost when nothing
    // new was seen.
    if (markAsSeen()) isModify = true;
    // The subject decides the request: an own servant row goes to sendServant(), anything else to
    // sendCommandCode(), which declines subjects that aren't an own command code.
    if (mainInfo->UserServant() ? sendServant() : sendCommandCode()) {
        isModify = true;
        return;
    }
    EndeRequest();
}
// True when that was news.
bool ServantStatusDialog::markAsSeen() {
    auto& item = *mainInfo;
    // On a first get the own row isn't marked as seen by this dialog, though its collection entry
    // is.
    bool isFirstGet = kind == Kind::FIRST_SINGLE_GET || kind == Kind::FIRST_SINGLE_GET_SERVANT_EQUIP;
    if (item.UserServant() && !isFirstGet) item.UserServant()->SetOld();
    if (item.UserServantCollection()) item.UserServantCollection()->SetOld();
    if (item.UserCommandCode() && kind != Kind::FIRST_SINGLE_GET_COMMAND_CODE) item.UserCommandCode()->SetOld();
    if (item.UserCommandCodeCollection()) item.UserCommandCodeCollection()->SetOld();
    // Another player's support counts as seen only when it was opened as a friend's, and it is
    // remembered by the player's id, not the servant's.
    if (item.ServantLeaderData() && kind == Kind::FRIEND) OtherUserNewManager::SetOld(item.ServantLeaderData()->userId);
    bool isWritten = UserServantNewManager::WriteData(); // all of them, whatever one answers
    // `|=` runs its right side even when isWritten is already true; with `||` the remaining
    // records would stay unwritten after the first success.
    isWritten |= UserServantCollectionManager::WriteData();
    isWritten |= ServantCommentManager::WriteData();
    isWritten |= OtherUserNewManager::WriteData();
    isWritten |= UserCommandCodeNewManager::WriteData();
    isWritten |= UserCommandCodeCollectionManager::WriteData();
    return isWritten;
}

// ---- locks and marks outlast the dialog and the game: what the server didn't hear of is sent after the next login
static WaitingMarks::Card cardOf(const ServantStatusListViewItem& item) {
    // The flag tells command codes from servants, whose ids come from different tables. One of the
    // two rows has to be there, since the servant's is read without asking.
    if (auto code = item.UserCommandCode()) return {code->id, true};
    return {item.UserServant()->id, false};
}
// A mark that differs from the stored row is kept for later, and one that agrees with it again is
// forgotten. Locking and then unlocking a card therefore leaves nothing waiting.
void ServantStatusDialog::keepMarks() {
    auto keep = [&](WaitingMarks::Mark mark, bool isNew, bool isOn) {
        auto card = cardOf(*mainInfo);
        isNew ? WaitingMarks::keep(card, mark, isOn) : WaitingMarks::forget(card, mark);
    };
    keep(WaitingMarks::Mark::LOCK, mainInfo->IsModifyLock(), mainInfo->IsLock());
    keep(WaitingMarks::Mark::CHOICE, mainInfo->IsModifyChoice(), mainInfo->IsChoice());
}
// The card is worked out now and held by value, because mainInfo may be gone when the answer
// arrives. The marks are forgotten before the dialog's own part runs, so the caller doesn't find
// them still waiting.
std::function<void(const std::string&)> ServantStatusDialog::marksAnswered() {
    return [card = cardOf(*mainInfo), end = whileAlive([this] { EndeCardFavoriteRequest(); })](auto&) mutable {
        for (auto mark : {WaitingMarks::Mark::LOCK, WaitingMarks::Mark::CHOICE}) WaitingMarks::forget(card, mark);
        end();
    };
}

// As the server stores pictures: stages count from 1, costumes are their ids.
static int32_t stored(int32_t picture) {
    // Stage 0 is sent as 1 and stage 3 as 4, while a costume's id goes out unchanged.
    return picture < ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT ? picture + 1 : picture;
}
// Compares the item with the stored row and sends both states in one request. False means that
// nothing differs, and then Exit() has to tell the caller itself.
bool ServantStatusDialog::sendServant() {
    auto& item = *mainInfo;
    auto& row = *item.UserServant();
    // While a quest forces the card's picture, the page on view isn't the player's choice. Leaving
    // it out makes image equal to the one chosen by hand, so isImageNew stays false.
    auto page = item.IsConvertOverwriteImage() ? nullptr : charaGraphListViewManager->GetManualSelectItem(item);
    int32_t image = page ? page->imageLimitCount : item.ManualSetCardLimitCount();
    bool isImageNew = item.IsChangeImageLimitCount() && image != item.ManualSetCardLimitCount();
    // A changed favourite counts only in dialogs that offer the choice.
    bool isFavoriteNew = isUseFavorite && item.IsModifyFavoriteUserSvtId();
    bool isChanged = isImageNew || isFavoriteNew || item.IsModifyDispLimitCount() ||
                     item.IsModifyCommandCardLimitCount() || item.IsModifyIconLimitCount() ||
                     item.IsModifyPortraitLimitCount() || item.IsModifySvtCommonFlag() || item.IsModifyBattleVoice() ||
                     item.IsModifyRandomLimitCountSetting() || item.IsModifySupportRandomLimitCount() ||
                     item.IsModifyLock() || item.IsModifyChoice();
    if (!isChanged) return false;
    ServantSettings seen(row), wanted;
    // This flag is held by the collection entry, which is also where the item read it, so the
    // state before must come from there too.
    if (auto known = item.UserServantCollection()) seen.svtCommonFlag = known->svtCommonFlag;
    // Only a new choice is converted; an untouched picture goes back as the row has it. A row's 3
    // is already in the server's counting, and passing it through stored() again would make it 4.
    auto picture = [](bool isNew, int32_t chosen, int32_t before) { return isNew ? stored(chosen) : before; };
    wanted.imageLimitCount = picture(isImageNew, image, row.imageLimitCount);
    wanted.dispLimitCount = picture(item.IsModifyDispLimitCount(), item.ManualSetDispLimitCount(), row.dispLimitCount);
    wanted.commandCardLimitCount =
        picture(item.IsModifyCommandCardLimitCount(), item.ManualSetCommandCardLimit(), row.commandCardLimitCount);
    wanted.iconLimitCount = picture(item.IsModifyIconLimitCount(), item.ManualSetIconLimitCount(), row.iconLimitCount);
    wanted.portraitLimitCount =
        picture(item.IsModifyPortraitLimitCount(), item.ManualSetPortraitLimitCount(), row.portraitLimitCount);
    wanted.isLock = item.IsLock();
    wanted.isChoice = item.IsChoice();
    wanted.svtCommonFlag = item.SvtCommonFlag();
    wanted.battleVoice = item.ChangeVoiceFlag();
    wanted.randomLimitCount = item.IsEnableOwnRandomSetting();
    wanted.randomLimitCountSupport = item.IsEnableSupportRandomSetting();
    wanted.limitCountSupport = item.SupportRandomLimitCount();
    NetworkManager::getRequest<CardFavoriteRequest>(marksAnswered())->beginRequest(row.id, seen, wanted, isFavoriteNew);
    return true;
}
bool ServantStatusDialog::sendCommandCode() {
    auto code = mainInfo->UserCommandCode();
    // Supports, collection entries and codes from the master table have no own row, so they end
    // here without a request.
    if (!code || (!mainInfo->IsModifyLock() && !mainInfo->IsModifyChoice())) return false;
    NetworkManager::getRequest<CommandCodeSetStatusRequest>(marksAnswered())
        ->beginRequest(code, mainInfo->IsLock(), mainInfo->IsChoice());
    return true;
}
// Another figure may have other traits, which callers have to know: bonuses depend on them.
void ServantStatusDialog::EndeCardFavoriteRequest() {
    // Close() drops mainInfo, so an answer that comes after it has nothing left to compare.
    if (!mainInfo) return;
    // The item still holds the row it was built with, while ownedServant() looks the same id up
    // again. Traits are compared only if the shown figure differs between the two; both use the
    // same stage, so just the figure can make the difference. Command codes skip all this.
    if (auto before = mainInfo->UserServant()) {
        auto now = ownedServant(before->id);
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
    // The callback is taken out before it is called, so the caller hears once even if this runs
    // again, be it from within the callback.
    if (auto end = std::exchange(callbackFunc, {})) end(isModify, isIndividualityChange, questId);
}

void ServantStatusDialog::releaseAsset(std::string& name) {
    // The name is emptied as it is handed over, so a second call releases nothing.
    if (!name.empty()) AssetManager::releaseAssetStorage(std::exchange(name, {}));
}
// The voice stops before its audio is released, and the lists are destroyed while mainInfo and the
// loaded assets are still there. The callback comes last, when everything has been given back.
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
    // The names are moved out first and the loop walks over what was taken, so the member is
    // already empty and closing again gives nothing back twice.
    for (auto& name : std::exchange(voiceDataList, {})) SoundManager::releaseAudioAssetStorage(name);
    baseObject->isActive(false);
    releaseBackSkin(backSkinSprite);
    if (callback) callback();
}
}
