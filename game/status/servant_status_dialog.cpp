/*
 * Builds the subject of a status screen, brings the screen up in stages and handles the marks
 * beside the name. The public Open overloads differ in how they make the Item; the private open
 * runs that step, and begin, EndInitLoad and, for servants, StartStatusLoad follow, until
 * EndLoadInit lets taps in. mainInfo is the state they share: the later stages check it, because a
 * failure sets it to null. Until the end isInit holds the mark taps back. Those taps change the
 * item first and then have SetMark redraw from it.
 */
#include "game/status/servant_status_dialog.h"
#include "engine/core/log.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/summon_asset_manager.h"
#include "game/common/kinds/rarity.h"
#include "game/common/option_manager.h"
#include "game/common/tutorial_flag.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/ui/notice_number_component.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/party/party_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/status/battle_stage_list.h"
#include "game/status/flavor_text_list.h"
#include "game/status/servant_status_battle_confirm_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(ServantStatusDialog, titleInfo, goOn, baseObject, statusTabBase, profileTabBase, battleTabBase, voiceTabBase,
       statusButton, profileButton, battleButton, voiceButton, statusTitleSprite, profileTitleSprite, battleTitleSprite,
       voiceTitleSprite, profileNewIcon, statusTabListViewManager, profileTabListViewManager, battleTabListViewManager,
       voiceTabListViewManager, servantNameRangeLabel, servantClassNameLabel, battleExplanationLabel, markBase,
       lockButton, choiceButton, favoriteButton, equipSprite, charaGraphListViewManager,
       servantStatusBattleConfirmDialog, battleChrCamera, bgTxtSprite, noticeNumber, inputLockPanel, battleMaskBase,
       battleMaskInfoLabel, backSkinSprite)
CALLABLE(ServantStatusDialog, OnClickTabStatus, OnClickTabProfile, OnClickTabBattle, OnClickTabVoice, OnClickLock,
         OnClickChoice, OnClickFavorite, OnClickCancel, OnclickRandomLimitCountBattleMask, EndLoadInit, CancelInput,
         EndWaitVoice)

using Kind = ServantStatusDialog::Kind;

// ---- opening
bool ServantStatusDialog::GetEnableTdSpeedFromKind(Kind kind) {
    // Works on the kind that the caller asked for, since the Item is made before KindOf converts
    // it. STORAGE gives true, COLLECTION gives false.
    return kind != Kind::COLLECTION && kind != Kind::CONFIRM_DIALOG_SVT && kind != Kind::COLLECTION_PROFILE &&
           kind != Kind::SHOP;
}
void ServantStatusDialog::Open(Kind kind, const Ref<PartyListViewItem>& partyItem, int32_t member,
                               StatusDialogEnd end) {
    auto& place = partyItem->GetMember(member);
    if (!place || !place->UserServant()) return end(false); // nobody, or a support
    // The item is made inside open, so an exception from its constructor is caught there too.
    // Capturing by reference holds because open runs the function before it returns.
    open(kind, [&] { return make<Item>(partyItem, member, end.takesQuest()); }, end, nullptr);
}
void ServantStatusDialog::Open(Kind kind, int64_t userSvtId, StatusDialogEnd end, Callback opened) {
    // Stored servants and equipment are in a table of their own, so a storage id opened under
    // another kind is looked up in the wrong one.
    bool isStored = kind == Kind::STORAGE || kind == Kind::STORAGE_SERVANT_EQUIP;
    auto servant = isStored ? table<UserServantStorageMaster>().getEntityFromId(userSvtId)
                            : table<UserServantMaster>().getEntityFromId(userSvtId);
    if (!servant) return end(false); // it has gone since the caller saw it
    Open(kind, servant, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<UserServantEntity>& servant, StatusDialogEnd end, Callback opened) {
    Open(kind, servant, List<int64_t>(), nullptr, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<UserServantEntity>& servant, const List<int64_t>& equips,
                               const Ref<QuestRestrictionInfo>& restriction, StatusDialogEnd end, Callback opened) {
    open(
        kind,
        [&] {
            return make<Item>(servant, equips, restriction, end.takesQuest(), GetEnableTdSpeedFromKind(kind),
                              GetEnableBattleVoiceFromKind(kind));
        },
        end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<UserServantEntity>& equip, bool isUse, StatusDialogEnd end,
                               Callback opened) {
    open(kind, [&] { return make<Item>(equip, isUse); }, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<UserServantCollectionEntity>& entry, StatusDialogEnd end,
                               Callback opened) {
    open(kind, [&] { return make<Item>(entry, end.takesQuest(), GetEnableTdSpeedFromKind(kind)); }, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<ServantLeaderInfo>& support, StatusDialogEnd end, Callback opened) {
    open(kind, [&] { return make<Item>(support, kind != Kind::DROP); }, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<EquipTargetInfo>& equip, StatusDialogEnd end, Callback opened) {
    open(kind, [&] { return make<Item>(equip, kind == Kind::NPC_FOLLOWER_SERVANT_EQUIP); }, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<CommandCodeEntity>& code, bool isUse, StatusDialogEnd end,
                               Callback opened) {
    open(kind, [&] { return make<Item>(code, isUse); }, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<UserCommandCodeEntity>& code, StatusDialogEnd end,
                               Callback opened) {
    open(kind, [&] { return make<Item>(code); }, end, opened);
}
void ServantStatusDialog::Open(Kind kind, const Ref<UserCommandCodeCollectionEntity>& entry, StatusDialogEnd end,
                               Callback opened) {
    open(kind, [&] { return make<Item>(entry); }, end, opened);
}

// A kind for servants becomes the same situation's kind for what is really shown.
static Kind kindFor(Kind asked, Kind (*of)(Kind servant), Kind confirm, Kind usual) {
    // Accepts the servant's kind as well as the converted one, so converting twice changes
    // nothing: with equipKind, DROP and DROP_SERVANT_EQUIP both give DROP_SERVANT_EQUIP. NORMAL
    // matches no situation and gives the usual kind.
    for (auto situation : {Kind::STORAGE, Kind::FRIEND, Kind::FOLLOWER, Kind::FIRST_SINGLE_GET, Kind::DROP,
                           Kind::SUMMON, Kind::COMBINE}) {
        if (asked == situation || asked == of(situation)) return of(situation);
    }
    return asked == Kind::CONFIRM_DIALOG_SVT || asked == confirm ? confirm : usual;
}
// The default stands for COMBINE, the one situation in kindFor's list without a case here. A
// situation added to that list needs a case in this switch and in codeKind, or it turns into the
// combine kind.
static Kind equipKind(Kind servant) {
    switch (servant) {
    case Kind::STORAGE: return Kind::STORAGE_SERVANT_EQUIP;
    case Kind::FRIEND: return Kind::FRIEND_SERVANT_EQUIP;
    case Kind::FOLLOWER: return Kind::FOLLOWER_SERVANT_EQUIP;
    case Kind::FIRST_SINGLE_GET: return Kind::FIRST_SINGLE_GET_SERVANT_EQUIP;
    case Kind::DROP: return Kind::DROP_SERVANT_EQUIP;
    case Kind::SUMMON: return Kind::SUMMON_SERVANT_EQUIP;
    default: return Kind::COMBINE_SERVANT_EQUIP;
    }
}
static Kind codeKind(Kind servant) {
    switch (servant) {
    case Kind::STORAGE: return Kind::STORAGE_COMMAND_CODE;
    case Kind::FRIEND: return Kind::FRIEND_COMMAND_CODE;
    case Kind::FOLLOWER: return Kind::FOLLOWER_COMMAND_CODE;
    case Kind::FIRST_SINGLE_GET: return Kind::FIRST_SINGLE_GET_COMMAND_CODE;
    case Kind::DROP: return Kind::DROP_COMMAND_CODE;
    case Kind::SUMMON: return Kind::SUMMON_COMMAND_CODE;
    default: return Kind::COMBINE_COMMAND_CODE;
    }
}
Kind ServantStatusDialog::KindOf(Kind asked, const Item& subject) {
    // Command codes have to leave first, because the next line dereferences the servant.
    if (subject.CommandCode()) return kindFor(asked, codeKind, Kind::CONFIRM_DIALOG_COMMAND_CODE, Kind::COMMAND_CODE);
    auto& servant = *subject.Servant();
    if (servant.IsEnemyCollectionDetail()) return Kind::ENEMY_COLLECTION_DETAIL;
    if (servant.IsServantEquip()) {
        // kindFor doesn't know this kind and would turn it into SERVANT_EQUIP.
        if (asked == Kind::NPC_FOLLOWER_SERVANT_EQUIP) return asked;
        return kindFor(asked, equipKind, Kind::CONFIRM_DIALOG_EQUIP, Kind::SERVANT_EQUIP);
    }
    // What is neither a servant nor equipment ends as material: NORMAL becomes COMBINE_MATERIAL,
    // which EndInitLoad then opens on the profile tab. CONFIRM_DIALOG_SVT keeps its confirming
    // character as CONFIRM_DIALOG_NOSVT.
    if (servant.IsServant() || asked == Kind::COMBINE_MATERIAL_SELECTED) return asked;
    return asked == Kind::CONFIRM_DIALOG_SVT ? Kind::CONFIRM_DIALOG_NOSVT : Kind::COMBINE_MATERIAL;
}

// Whatever fails while it opens ends it: the player is told, and so is the opener, who closes it.
template<class F> void ServantStatusDialog::orGiveUp(F step) {
    try {
        step();
    } catch (const std::exception& failure) {
        log::error(std::string("a status can't be shown: ") + failure.what());
        busy = {};
        // With the item gone, stages that are still on their way, such as EndLoadInit, return
        // without doing anything.
        mainInfo = nullptr;
        if (auto ui = CommonUI::Instance()) ui->OpenNotificationDialog("", text("SERVANT_STATUS_CANT_BE_SHOWN"));
        // The callback is taken out before it is called, so a second failure can't report again.
        // It comes last because the opener may close the dialog in it.
        if (auto end = std::exchange(callbackFunc, {})) end(false);
    }
}
void ServantStatusDialog::open(Kind asked, const std::function<Ref<Item>()>& subject, StatusDialogEnd end,
                               Callback opened) {
    // The kind and both callbacks are stored before the subject is made, since a failure while
    // making it is reported through callbackFunc.
    kind = asked;
    callbackFunc = std::move(end);
    openCallbackFunc = std::move(opened);
    orGiveUp([&] {
        mainInfo = subject();
        begin();
    });
}
void ServantStatusDialog::begin() {
    isInitTab = isModify = isExit = isBgmLow = isIndividualityChange = false;
    // Keeps isBusy true through all the loading; EndLoadInit clears it.
    isInit = true;
    questId = 0;
    baseObject->isActive(false);
    if (inputLockPanel) inputLockPanel->isActive(kind == Kind::COLLECTION_PROFILE);
    BgTxtManager::show(bgTxtSprite);
    // The screen stays hidden until the back skin and then the terminal skin are there. If the
    // terminal skin is already loaded, the next stage follows at once.
    showBackSkin(backSkinSprite, whileAlive([this] {
                     constexpr auto Terminal = AtlasManager::SkinType::TERMINAL;
                     auto atlases = AtlasManager::Instance();
                     // This step can run after open has returned, outside its try block, so it
                     // needs an orGiveUp of its own.
                     auto next = whileAlive([this] { orGiveUp([this] { EndInitLoad(); }); });
                     if (atlases && atlases->isLoadedSkinData(Terminal)) return next();
                     AtlasManager::LoadUISkin(next, Terminal);
                 }));
}
void ServantStatusDialog::enable() {
    AndroidBackKeyManager::AddBackBtn(gameObject(), "Base/TitlePrefab/backBtn/backBtnBgSprite");
}

void ServantStatusDialog::EndInitLoad() {
    if (!mainInfo) return; // closed meanwhile
    baseObject->isActive(true);
    // The asked kind is kept beside the converted one because conversion can hide the situation:
    // STORAGE for a material becomes COMBINE_MATERIAL, and the storage test below would miss it.
    auto asked = kind;
    kind = KindOf(asked, *mainInfo);
    // The command code test comes first, as such an item must not reach the calls on Servant().
    // The favourite button also needs its tutorial step done, an existing favourite and a subject
    // that isn't in storage.
    isUseFavorite = !mainInfo->CommandCode() && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_FAVORITE2) &&
                    mainInfo->FavoriteUserSvtId() > 0 && mainInfo->Servant()->IsOrganization() &&
                    asked != Kind::STORAGE && asked != Kind::STORAGE_SERVANT_EQUIP;
    std::ranges::fill(tabInitList, false);

    // Only a collection entry fills this list. For the others it stays empty, which turns off both
    // the icon and the number on the profile tab.
    newProfileList.clear();
    if (mainInfo->UserServantCollection())
        newProfileList = table<ServantCommentMaster>().GetNewProfileEntities(mainInfo->SvtId());
    profileNewIcon->Set(!newProfileList.empty());
    SetProfileTabBadgeIcon();

    constexpr int32_t HeaderDepth = 110;
    using Title = TitleInfoControl::TitleKind;
    bool isCompanion = !mainInfo->CommandCode() && mainInfo->Servant()->IsOrganization();
    auto title = isCompanion ? Title::SERVANT_PROFILE : Title::CARD_DETAIL;
    titleInfo->setTitleInfo(nullptr, true, "", title);
    titleInfo->changeTitleInfo(true, title, 0);
    titleInfo->setDepth(HeaderDepth);
    // Two above the header, at 112, so that the button lies over it.
    titleInfo->setBackBtnDepth(HeaderDepth + 2);
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickCancel(); }));
    if (goOn)
        goOn->isActive(isOneOf(asked, {Kind::FIRST_SINGLE_GET, Kind::FIRST_SINGLE_GET_SERVANT_EQUIP,
                                       Kind::FIRST_SINGLE_GET_COMMAND_CODE})); // also for what becomes another kind

    showName();
    charaGraphListViewManager->CreateList(mainInfo);
    SetMark();
    // Tests the converted kind, so a material opened as NORMAL starts on the profile too.
    bool isProfileFirst =
        isOneOf(kind, {Kind::COMBINE_MATERIAL, Kind::ENEMY_COLLECTION_DETAIL, Kind::CONFIRM_DIALOG_NOSVT,
                       Kind::COLLECTION_PROFILE, Kind::COMBINE_MATERIAL_SELECTED});
    SetTabKind(isProfileFirst ? TabKind::PROFILE : TabKind::STATUS);

    bool isServant = !mainInfo->CommandCode() && mainInfo->Servant()->IsServant();
    // Only servants have a status picture and command cards to load, and EndLoadInit follows when
    // these are done. Anything else goes there directly after a short delay. callLater finds its
    // target by name, so the method has to be in the CALLABLE list.
    if (isServant)
        StartStatusLoad();
    else
        callLater("EndLoadInit", 0.1);
    callLater("CancelInput", 0);
}
// The touch that opened the dialog does nothing in it.
void ServantStatusDialog::CancelInput() { Pointer::cancelAll(); }

void ServantStatusDialog::showName() {
    if (auto code = mainInfo->CommandCode()) {
        servantNameRangeLabel->Set(code->GetName());
        if (servantClassNameLabel) servantClassNameLabel->text(text("SERVANT_STATUS_CLASS_NAME_COMMAND_CODE"));
        return;
    }
    auto& servant = *mainInfo->Servant();
    auto support = mainInfo->ServantLeaderData();
    std::string name;
    // For somebody newly received the name is the one for limit count 0, whatever the item holds.
    if (kind == Kind::FIRST_SINGLE_GET || kind == Kind::DROP || kind == Kind::SUMMON) {
        name = servant.getName(0);
    } else if ((kind == Kind::FRIEND || kind == Kind::FOLLOWER) && support) {
        // The support's own overwriting name is used only while the spoiler setting is off. If the
        // setting is on, or that name is empty, the servant's name at the support's limit count
        // takes its place.
        if (!OptionManager::GetSpoilerSetting()) name = support->GetOverWriteServantName();
        if (name.empty()) name = servant.getName(support->limitCount);
    } else {
        // A friend or follower without support data ends here as well. Without a servant of the
        // player's own, -1 is passed in place of a limit count.
        name = servant.getName(mainInfo->UserServant() ? mainInfo->UserServant()->limitCount : -1);
    }
    servantNameRangeLabel->Set(name, {}, true);
    if (servantClassNameLabel)
        servantClassNameLabel->text(servant.IsServantEquip() ? text("SERVANT_STATUS_CLASS_NAME_SERVANT_EQUIP")
                                                             : servant.getClassName());
    // The player's own servant goes before a collection entry; the third text serves whatever is
    // neither.
    if (battleExplanationLabel)
        battleExplanationLabel->text(text(mainInfo->UserServant()             ? "SERVANT_STATUS_BATTLE_EXPLANATION"
                                          : mainInfo->UserServantCollection() ? "SERVANT_STATUS_BATTLE_EXPLANATION2"
                                                                              : "SERVANT_STATUS_BATTLE_EXPLANATION3"));
}
// Counts what is in newProfileList, so it has to run after that list has changed.
void ServantStatusDialog::SetProfileTabBadgeIcon() {
    if (!noticeNumber) return;
    noticeNumber->SetDispForce(!newProfileList.empty());
    noticeNumber->SetNumber(int32_t(newProfileList.size()));
}

// ---- what the status tab shows and has to be loaded
void ServantStatusDialog::StartStatusLoad() {
    using Assets = ServantAssetLoadManager;
    // Loads the status picture, then the cards, then fills the rows, one after the other. The
    // steps are written in reverse, because each is captured by the one that runs before it.
    statusLoadAsset = Assets::getStatusImageFolderName(mainInfo->SvtId(), mainInfo->LimitCount());
    cardLoadAsset = Assets::getCommandCardLoadFolderNameDisp(mainInfo->SvtId(), mainInfo->CommandCardLimitCount());
    // With both assets on the device and the loader idle, the sign is a plain mask. One missing
    // asset or a busy loader is enough for the loading mark.
    bool isDownload = AssetManager::isNeedDownload(statusLoadAsset) || AssetManager::isNeedDownload(cardLoadAsset) ||
                      AssetManager::LoadIsBusy(); // then it waits for its turn
    busy = BusySign(isDownload ? ConnectMark::Mode::LOAD : ConnectMark::Mode::MASK);
    auto done = whileAlive([this] {
        // The sign goes before the item is checked, so that it doesn't stay up when the item is
        // gone.
        busy = {};
        if (!mainInfo) return;
        // Runs from a load's callback, where the try block around EndInitLoad no longer reaches.
        orGiveUp([this] {
            if (kind != Kind::COLLECTION_PROFILE) {
                statusTabListViewManager->SetMode(Rows::InitMode::STATUS);
                statusTabListViewManager->SetMode(Rows::InitMode::COMMAND);
                armStatus();
            }
            callLater("EndLoadInit", 0.1);
        });
    });
    auto loadCards = whileAlive([this, done]() mutable {
        if (!mainInfo) {
            busy = {};
            return;
        }
        // A false result means that no callback will come. The name is then cleared, as an empty
        // name stands for an asset that isn't held, and the set-up goes on without the cards.
        if (AssetManager::loadAssetStorage(cardLoadAsset, [done](auto&) mutable { done(); })) return;
        cardLoadAsset.clear();
        done();
    });
    // Handled like the cards: if no load starts, the name is cleared and the chain moves on by
    // itself.
    if (AssetManager::loadAssetStorage(statusLoadAsset, [loadCards](auto&) mutable { loadCards(); })) return;
    statusLoadAsset.clear();
    loadCards();
}
void ServantStatusDialog::EndLoadInit() {
    if (!mainInfo) return;
    // The opener is told while isInit is still true, so a tap on a mark can't come in between.
    callOnce(openCallbackFunc);
    isInit = false;
    charaGraphListViewManager->SetMode(ServantStatusCharaGraphListViewManager::InitMode::INPUT);
    // begin turns the panel on for COLLECTION_PROFILE alone. There it holds touches back until the
    // profile has scrolled to its end position; for the other kinds the set-up is finished here.
    if (!inputLockPanel || !inputLockPanel->isActive()) return;
    profileTabListViewManager->DoAutoScroll(whileAlive([this] { inputLockPanel->isActive(false); }));
}

// ---- marks beside the name
void ServantStatusDialog::SetMark() {
    auto& item = *mainInfo;
    bool isOnlyLooking = isOneOf(kind, {Kind::CONFIRM_DIALOG_SVT, Kind::CONFIRM_DIALOG_NOSVT,
                                        Kind::CONFIRM_DIALOG_EQUIP, Kind::CONFIRM_DIALOG_COMMAND_CODE,
                                        Kind::COMBINE_SERVANT_SELECTED, Kind::COMBINE_MATERIAL_SELECTED});
    // A servant that has left counts as not owned, so no marks are shown for it.
    bool isServant = item.UserServant() && !item.UserServant()->IsLeave();
    bool isShown = item.UserGame() && !isOnlyLooking && (isServant || item.UserCommandCode());
    markBase->isActive(isShown);
    // The buttons keep their old sprites here, which doesn't show because their parent is off.
    if (!isShown) return;
    // Puts the sprite's name together: a locked item gets button_lock_reg, an unlocked one
    // button_lock_unreg. The atlas needs both forms for each mark.
    auto show = [](UICommonButton& button, const char* name, bool isSet) {
        if (auto sprite = button.get<Sprite>())
            sprite->spriteName(std::string("button_") + name + (isSet ? "_reg" : "_unreg"));
    };
    show(*lockButton, "lock", item.IsLock());
    show(*choiceButton, "choice", item.IsChoice());
    favoriteButton->gameObject().isActive(isServant && isUseFavorite);
    // isServant also guards the dereference, since a command code comes this far without a
    // UserServant.
    if (isServant) show(*favoriteButton, "favorite", item.FavoriteUserSvtId() == item.UserServant()->id);
    equipSprite->gameObject().isActive(item.IsUse());
    equipSprite->spriteName(isServant ? "icon_equip" : "icon_equip_cc");
}
void ServantStatusDialog::OnClickLock() {
    // canMark has to come first. After a failed opening mainInfo is null, but isInit is still
    // true, so canMark stops at isBusy before it reads the item.
    if (!canMark() || (!mainInfo->UserServant() && !mainInfo->UserCommandCode())) return;
    // The item changes before the rest, because SetMark picks the sprites from its new state.
    mainInfo->ChangeLock();
    keepMarks();
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    SetMark();
}
void ServantStatusDialog::OnClickChoice() {
    // Equipment passes as a UserServant, so this mark, like the lock, works for servants,
    // equipment and command codes.
    if (!canMark() || (!mainInfo->UserServant() && !mainInfo->UserCommandCode())) return;
    mainInfo->ChangeChoice();
    keepMarks();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    SetMark();
}
// SetMark lights the button by comparing this id with the servant's own, so the id has to be
// stored first.
void ServantStatusDialog::favorite(int64_t userSvtId) {
    mainInfo->FavoriteUserSvtId(userSvtId);
    SetMark();
}
void ServantStatusDialog::OnClickFavorite() {
    if (!canMark() || !mainInfo->UserServant()) return;
    auto& servant = *mainInfo->UserServant();
    // A favourite can be replaced but not taken away: tapping the present one only gives the
    // warning sound.
    if (mainInfo->FavoriteUserSvtId() == servant.id) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // An id below 1 means that there is no favourite. The null that results makes AskForFavorite
    // answer yes without a question.
    auto now = mainInfo->FavoriteUserSvtId() < 1
                   ? nullptr
                   : table<UserServantMaster>().getEntityFromId(mainInfo->FavoriteUserSvtId());
    // The answer can come much later, so the id is copied instead of the reference to the servant,
    // and mainInfo is checked again.
    AskForFavorite(now, mainInfo->UserServant(), whileAlive([this, id = servant.id](bool isDecide) {
                       if (isDecide && mainInfo) favorite(id);
                   }));
}
// Static and working on its arguments alone, so it can be used without an open status dialog.
// `now` may be null, `next` may not.
void ServantStatusDialog::AskForFavorite(const Ref<UserServantEntity>& now, const Ref<UserServantEntity>& next,
                                         std::function<void(bool)> answer) {
    auto nowKind = now ? table<ServantMaster>().getEntityFromId(now->svtId) : nullptr;
    auto kind = table<ServantMaster>().getEntityFromId(next->svtId);
    auto hub = CommonUI::Instance();
    // The answer is also yes, without a question, when the master data of either servant or the
    // common UI can't be found.
    if (!nowKind || !kind || !hub) return answer(true); // nobody to replace
    // The order of the arguments is fixed by the text: rarity, class and name of the present
    // favourite, then the same three of the next. Each name is taken at that servant's own limit
    // count.
    auto message = LocalizationManager::Format(
        "SERVANT_STATUS_FAVORITE_CONFIRM_MESSAGE", Rarity::getRarityType(now->getRarity()), nowKind->getClassName(),
        nowKind->getName(now->limitCount), Rarity::getRarityType(next->getRarity()), kind->getClassName(),
        kind->getName(next->limitCount));
    // The extra warning is for servants who joined through an event and whose stay has a time
    // limit.
    if (next->IsEventJoin() && !next->IsNoPeriod())
        message += text("SERVANT_STATUS_FAVORITE_CONFIRM_EVENT_JOIN_MESSAGE");
    hub->OpenConfirmDialog(text("SERVANT_STATUS_FAVORITE_CONFIRM_TITLE"), message,
                           text("SERVANT_STATUS_FAVORITE_CONFIRM_DECIDE"),
                           text("SERVANT_STATUS_FAVORITE_CONFIRM_CANCEL"),
                           [answer = std::move(answer)](bool isDecide) {
                               // The answer waits until the question has closed, so whatever it
                               // opens doesn't meet the old dialog. The inner function holds its
                               // own copy of the answer, because the outer one may be gone by
                               // then.
                               CommonUI::Instance()->CloseConfirmDialog([=] { answer(isDecide); });
                           },
                           {.fontSize = BalanceConfig::DefaultFontSize});
}
}
