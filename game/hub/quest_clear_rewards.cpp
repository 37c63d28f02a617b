// Rewards, one after the other: out of a treasure box, from events, as costumes, as names.
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "game/assets/asset_manager.h"
#include "game/assets/summon_asset_manager.h"
#include "game/common/format_text.h"
#include "game/common/helpers/together.h"
#include "game/hub/quest_clear_chain.h"
#include "game/hub/quest_reward_actions.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/gift_add.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/servant_reward_action.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
// Shows what a cleared quest has earned, one reward at a time, in mActionPanel or through
// CommonUI. Each part walks its list by index: it shows one entry, hands over a callback that
// calls the same method with index + 1, and past the end it calls the end callback or starts the
// next step. Quest rewards end in StartEventReward(); friend point items and board game tokens
// both lead to costumes, then names, then StartSecretTreasureDeviceAction(). The pending lists lie
// in TerminalPramsManager and are emptied once told. Rewards of a cleared war stand apart from
// this order and are started with a callback of their own.
static const std::string effectFolder = "Effect/Talk/";

// ---- effects that are downloaded
bool QuestClearChain::loadEffect(const std::string& name, std::function<void(const Ref<AssetData>&)> loaded) {
    // Callers read the result as a promise: on true they wait for the callback, on false they go
    // on by themselves. Doing both would run the rest of the chain twice.
    return AssetManager::loadAssetStorage(name, whileAlive(std::move(loaded)));
}
// A missing asset gives a null seed instead of an error here, so callers test the object they get
// back before they use it.
GameObject* QuestClearChain::makeEffect(const Ref<AssetData>& asset, const std::string& name) {
    auto seed = asset ? asset->GetObject<GameObject>(name) : nullptr;
    return createObject(seed, mActionPanel);
}
void QuestClearChain::releaseItemEffects() {
    // Both members are emptied by the exchange before their old contents are walked. Entries can
    // be null, because makeReward() looks ids up with [], which adds an empty entry for an id that
    // was not loaded.
    for (auto& [id, asset] : std::exchange(itemGetAssetDatas, {})) {
        if (asset) AssetManager::releaseAsset(asset);
    }
    for (auto& object : std::exchange(itemGetEffectInstances, {})) destroy(object);
}

// ---- rewards of the quest
int32_t QuestClearChain::GetItemGetEffectId(const QuestRewardInfo& reward) {
    // The number goes into the asset name and the object name alike: id 3 gives "bit_item_get3".
    // Equipment shares one configured id. Whatever is neither equipment nor an item, and an item
    // without an "effectId" in its script, falls back to 0.
    if (Gift::IsEquip(reward.type)) return BalanceConfig::EquipGetEffectId;
    if (!Gift::IsItem(reward.type)) return 0;
    auto item = table<ItemMaster>().getEntityFromId(reward.objectId);
    return item ? item->getScript("effectId", 0) : 0;
}
void QuestClearChain::IsQuestRewardHasServantOrCommandCodeOrItem(const Rewards& rewards, bool& hasServant,
                                                                 bool& hasItem) {
    // Each reward sets just one of the two flags: whatever is neither a servant nor a command code
    // counts as an item. An empty list leaves both false, and then nothing is loaded.
    hasServant = hasItem = false;
    for (auto& reward : rewards)
        (Gift::IsServant(reward->type) || Gift::IsCommandCode(reward->type) ? hasServant : hasItem) = true;
}

void QuestClearChain::StartQuestClearItemAction() {
    // An absent list means there is nothing to tell. EndQuestClearItem() is passed over too, so
    // nothing is saved on this path.
    if (!TerminalPramsManager::mQuestRewardInfos) return StartEventReward();
    Rewards rewards(together(TerminalPramsManager::mQuestRewardInfos, &QuestRewardInfo::type));
    auto quest = table<QuestMaster>().getQuestEntity(TerminalPramsManager::QuestId);
    auto boxIcon = quest ? quest->giftIconId : 0;
    // The icon of the quest decides whether there is a box. Without a treasure icon the box effect
    // is never asked for, and the rewards appear directly.
    bool fromBox = ImageItem::IsTreasure(boxIcon);
    useTreasureGetEffectName = TREASURE_GET_NORMAL;
    // A valid additional gift row can replace the look of the box. A row without an effect name of
    // its own leaves the normal one.
    auto other = quest && quest->giftId > 0 ? table<GiftAddMaster>().GetValidPriorDataById(quest->giftId) : nullptr;
    if (other) useTreasureGetEffectName = other->GetOverwriteTreasureEffectId().value_or(TREASURE_GET_NORMAL);

    bool hasServant = false, hasItem = false;
    IsQuestRewardHasServantOrCommandCodeOrItem(rewards, hasServant, hasItem);
    // Runs after the last reward. The summon assets are unloaded under the same condition,
    // hasServant, under which prepareRewards() loaded them.
    auto end = [this, hasServant] {
        auto summons = SummonAssetManager::Instance();
        if (hasServant && summons) summons->UnloadSummonAssets();
        EndQuestClearItem();
    };
    // Loading goes in a fixed order: box effect, summon assets, item effects, then the first
    // reward. Each stage starts in the callback of the one before, so the walk begins only when
    // all of them are done or have been passed over.
    auto begin = whileAlive([=, this] { StartQuestClearItemAction_sub(0, rewards, boxIcon, fromBox, end); });
    auto prepare = [=, this]() mutable { prepareRewards(rewards, begin); };
    // With fromBox false the && stops before loadEffect(), and prepare() runs at once below. The
    // same happens if the load doesn't start; treasureGetAssetData is then not set here and the
    // rewards can still be shown without a box.
    bool isLoading = fromBox && loadEffect(effectFolder + useTreasureGetEffectName,
                                           [this, prepare](const Ref<AssetData>& asset) mutable {
                                               treasureGetAssetData = asset;
                                               prepare();
                                           });
    if (!isLoading) prepare();
}
void QuestClearChain::prepareRewards(const Rewards& rewards, Callback ready) {
    bool hasServant = false, hasItem = false;
    IsQuestRewardHasServantOrCommandCodeOrItem(rewards, hasServant, hasItem);
    // Bound to the summon assets as their follow-up, so the two loads run one after the other and
    // ready is called once, whichever of them is needed.
    auto loadItems = whileAlive([=, this] { hasItem ? LoadItemGetEffects(rewards, 0, ready) : ready(); });
    auto summons = SummonAssetManager::Instance();
    if (hasServant && summons)
        summons->LoadSummonAssets(loadItems);
    else
        loadItems();
}

void QuestClearChain::LoadItemGetEffects(Rewards rewards, size_t index, Callback afterLoad) {
    // Only the first call may clear the map. The later calls come from the load callback with a
    // higher index and must keep what has been collected.
    if (index == 0) itemGetAssetDatas.clear();
    for (; index < rewards.size(); ++index) {
        auto& reward = *rewards[index];
        // Neither of these uses an item effect: servants are shown by the summon prefab, and
        // costumes are passed over in the walk.
        if (Gift::IsServant(reward.type) || Gift::IsCostumeGet(reward.type)) continue;
        auto id = GetItemGetEffectId(reward);
        // Loads each effect once. For rewards with the ids 0, 0 and 3, the first loads 0, the
        // second is skipped, the third loads 3, and the call with index 3 ends in afterLoad.
        if (itemGetAssetDatas.contains(id)) continue;
        auto loaded = [=, this](const Ref<AssetData>& asset) {
            itemGetAssetDatas[id] = asset;
            LoadItemGetEffects(rewards, index + 1, afterLoad);
        };
        // Returns while the load runs, since its callback resumes at index + 1. If it doesn't
        // start, the loop tries the next reward, and this id stays out of the map.
        if (loadEffect(formatText(ITEM_GET_ASSET_NAME, id), loaded)) return;
    }
    Call(afterLoad);
}

void QuestClearChain::StartQuestClearItemAction_sub(size_t index, Rewards rewards, int32_t itemIconId, bool fromBox,
                                                    Callback subEnd) {
    // Rewards passed over here don't use up the box, as itemIconId is set to 0 only after a reward
    // was shown. If the first of two has num 0, the box opens for the second.
    auto isPassedOver = [](auto& reward) { return reward->num <= 0 || Gift::IsCostumeGet(reward->type); };
    while (index < rewards.size() && isPassedOver(rewards[index])) ++index;
    if (index >= rewards.size()) return Call(subEnd);
    auto reward = rewards[index];

    // A guest who joins on a condition doesn't step out of a box.
    auto owned = table<UserServantMaster>().getEntityFromId(reward->userSvtId);
    auto visit = Gift::IsEventSvtGet(reward->type) && owned ? owned->getEventServant(true) : nullptr;
    bool isLoneGuest = fromBox && rewards.size() == 1 && visit && EventServantEntity::TYPE::COND_JOIN == visit->type;
    GameObject* box = nullptr;
    if (ImageItem::IsTreasure(itemIconId) && !isLoneGuest)
        box = makeEffect(treasureGetAssetData, useTreasureGetEffectName);
    // Null when there is no box or its effect is missing. This pointer alone decides below whether
    // the reward waits for a box animation.
    questRewardBoxAction = box ? box->get<QuestRewardBoxAction>() : nullptr;

    // The reward is made before the box plays, so that it is ready at the moment the box has
    // opened.
    makeReward(reward);
    auto next = whileAlive([=, this] { // the box opens once
        // Both pointers must be null before the next reward is made. makeReward() sets at most one
        // of them, and the play method tries the item first, so a leftover item would be played in
        // place of a servant.
        if (questRewardItemAction) destroy(&questRewardItemAction->gameObject());
        questRewardItemAction = nullptr;
        if (questRewardServantAction) destroy(&questRewardServantAction->gameObject());
        questRewardServantAction = nullptr;
        StartQuestClearItemAction_sub(index + 1, rewards, 0, fromBox, subEnd);
    });
    // Without a box the reward starts at once and gets no time for a fade from white.
    if (!questRewardBoxAction) return StartQuestClearItemAction_PlayItemOrSvt(fromBox, next, 0);
    using Box = QuestRewardBoxAction::BOX_TYPE;
    // TREASURE_3 is the gold box and TREASURE_2 the silver one; other treasure icons give the
    // normal box.
    auto kind = itemIconId == int32_t(ImageItem::Id::TREASURE_3)   ? Box::GOLD
                : itemIconId == int32_t(ImageItem::Id::TREASURE_2) ? Box::SILVER
                                                                   : Box::NORMAL;
    questRewardBoxAction->Setup(kind, useTreasureGetEffectName != TREASURE_GET_NORMAL);
    // The box is kept in the callback itself. A reward that can't be shown moves on to the next at
    // once, and that call replaces questRewardBoxAction before destroy() is reached.
    questRewardBoxAction->Play(whileAlive([=, this, box = Ptr<GameObject>(box)] {
        StartQuestClearItemAction_PlayItemOrSvt(fromBox, next, QuestRewardBoxAction::WHITE_IN_TIME);
        destroy(box);
    }));
}

void QuestClearChain::makeReward(const Ref<QuestRewardInfo>& reward) {
    if (Gift::IsServant(reward->type) || Gift::IsCommandCode(reward->type)) {
        using Show = ServantRewardAction;
        // Noted before the prefab is made, so the servant reaches PopEventSvtGets() even if there
        // is no prefab to show it.
        if (Gift::IsEventSvtGet(reward->type)) AddGotEventSvtId(reward->objectId);
        auto summons = SummonAssetManager::Instance();
        questRewardServantAction = summons ? summons->InstantiateSvtGetPrefab(mActionPanel) : nullptr;
        if (questRewardServantAction) questRewardServantAction->present(reward, Show::FADE_IN | Show::FADE_OUT);
        return;
    }
    auto id = GetItemGetEffectId(*reward);
    // An effect that was not loaded gives null here. Nothing is then set, and the play method goes
    // straight on to the next reward.
    auto object = makeEffect(itemGetAssetDatas[id], formatText(ITEM_GET_EFFECT_NAME, id));
    if (!object) return;
    itemGetEffectInstances.push_back(object);
    questRewardItemAction = object->get<QuestRewardItemAction>();
    if (questRewardItemAction) questRewardItemAction->Setup(reward);
}
void QuestClearChain::StartQuestClearItemAction_PlayItemOrSvt(bool fromBox, Callback endAct, float fadeInTime) {
    // At most one of the two actions is set. If neither is, endAct must still be called, or the
    // chain would stop at this reward.
    if (questRewardItemAction) return questRewardItemAction->Play(fromBox, std::move(endAct), fadeInTime);
    if (questRewardServantAction) return questRewardServantAction->Play(std::move(endAct), fadeInTime);
    Call(endAct); // its effect could not be loaded
}
void QuestClearChain::EndQuestClearItem() {
    if (treasureGetAssetData) AssetManager::releaseAsset(treasureGetAssetData);
    treasureGetAssetData = nullptr;
    releaseItemEffects();
    // Emptied before the save below, so that the rewards just told are no longer part of what is
    // saved.
    TerminalPramsManager::mQuestRewardInfos = {};
    TerminalPramsManager::SaveClearDatas(); // whoever leaves the game from here on isn't told again
    StartEventReward();
}

// ---- items that raise friend points
void QuestClearChain::StartFriendPointBoostItemReward(Callback callback) {
    // One effect serves all of these rewards, so a single load is enough. The callback is called
    // once: at the end of the walk, or right away if the load doesn't start.
    itemGetAssetDatas.clear();
    auto id = BalanceConfig::FriendPointBoostItemEfffectId;
    bool isLoading = loadEffect(formatText(ITEM_GET_ASSET_NAME, id), [=, this](const Ref<AssetData>& asset) {
        itemGetAssetDatas[id] = asset;
        StartFriendPointBoostItemReward_sub(0, callback);
    });
    if (!isLoading) Call(callback);
}
void QuestClearChain::StartFriendPointBoostItemReward_sub(size_t index, Callback callback) {
    auto& rewards = TerminalPramsManager::resultBoostItemRewardInfo;
    if (!rewards || index >= rewards.size()) return Call(callback);
    auto id = BalanceConfig::FriendPointBoostItemEfffectId;
    auto object = makeEffect(itemGetAssetDatas[id], formatText(ITEM_GET_EFFECT_NAME, id));
    auto action = object ? object->get<QuestRewardItemAction>() : nullptr;
    // Gives up the whole walk and not just this reward, because the others would be made from the
    // same asset under the same name.
    if (!action) return Call(callback);
    itemGetEffectInstances.push_back(object);
    action->Setup(rewards[index]);
    // A new object is made for each reward. The old one is destroyed before the next call makes
    // its successor.
    action->Play(false, whileAlive([=, this, object = Ptr<GameObject>(object)] {
                     destroy(object);
                     StartFriendPointBoostItemReward_sub(index + 1, callback);
                 }));
}
void QuestClearChain::EndFriendPointBoostItemReward() {
    // The walk reads this list in place, so it may be emptied only now, after the last reward.
    TerminalPramsManager::resultBoostItemRewardInfo = {};
    releaseItemEffects();
    StartQuestClearCostumeOpen();
}

// ---- tokens of a board game: one effect for all of them, made for so many
void QuestClearChain::StartBoardGameTokenReward(Callback callback) {
    itemGetAssetDatas.clear();
    auto count = TerminalPramsManager::resultEventBoardGameTokenRewardInfo.size();
    // The number of rewards picks the effect: 1 gives 1, 2 gives 2, 8 gives 5, and any other count
    // gives 6. With three rewards the name is "bit_token_get6".
    boardGameTokenEffectId = count == 1 ? 1 : count == 2 ? 2 : count == 8 ? 5 : 6;
    bool isLoading =
        loadEffect(formatText(TOKEN_GET_ASSET_NAME, boardGameTokenEffectId), [=, this](const Ref<AssetData>& asset) {
            // Kept under key 0 whatever the effect id is, as there is only one asset.
            // StartBoardGameTokenReward_sub() looks it up under the same key.
            itemGetAssetDatas[0] = asset;
            StartBoardGameTokenReward_sub(callback);
        });
    if (!isLoading) Call(callback);
}
void QuestClearChain::StartBoardGameTokenReward_sub(Callback callback) {
    auto rewards = TerminalPramsManager::resultEventBoardGameTokenRewardInfo;
    if (rewards.isEmpty()) return Call(callback);
    auto object = makeEffect(itemGetAssetDatas[0], formatText(TOKEN_GET_EFFECT_NAME, boardGameTokenEffectId));
    if (object) itemGetEffectInstances.push_back(object);
    boardGameTokenAction = object ? object->get<QuestRewardTokenAction>() : nullptr;
    if (!boardGameTokenAction) return Call(callback);
    boardGameTokenAction->Init();
    // Setup() and Play() wait for the data of the action. The list was taken before the load and
    // goes to the action as a whole, so there is no walk by index here.
    boardGameTokenAction->LoadData(whileAlive([=, this, object = Ptr<GameObject>(object)] {
        boardGameTokenAction->Setup(rewards);
        boardGameTokenAction->Play([=] {
            // Only hidden, not destroyed: EndBoardGameTokenReward() still needs the action on this
            // object for DestroyData().
            object->isActive(false);
            Call(callback);
        });
    }));
}
void QuestClearChain::EndBoardGameTokenReward() {
    TerminalPramsManager::resultEventBoardGameTokenRewardInfo = {};
    // Must come before releaseItemEffects(), which destroys the object that the action belongs to.
    if (boardGameTokenAction) boardGameTokenAction->DestroyData();
    boardGameTokenAction = nullptr;
    releaseItemEffects();
    StartQuestClearCostumeOpen();
}

// ---- costumes and true names
void QuestClearChain::StartQuestClearCostumeOpen() {
    // GetCostumeNames() takes pairs of servant and costume, in that order.
    std::vector<std::pair<int32_t, int32_t>> releases;
    for (auto& release : orEmpty(TerminalPramsManager::questClearCostumeRelease))
        releases.emplace_back(release->svtId, release->costumeId);
    auto ui = CommonUI::Instance();
    if (releases.empty() || !ui) return StartQuestClearNameReveal();
    auto names = table<ServantCostumeMaster>().GetCostumeNames(releases);
    // Loaded once for all costumes; showCostume() releases it after the last. Starting
    // showCostume() without this load would release an effect that nobody loaded.
    ui->LoadCostumeReleaseEffect(whileAlive([=, this] { showCostume(names, 0); }));
}
void QuestClearChain::showCostume(std::vector<std::string> names, size_t index) {
    auto ui = CommonUI::Instance();
    // The window calls back when it is done, and the same method then shows the next name. The
    // code below is reached only with index at the end of names.
    if (index < names.size())
        return ui->OpenCostumeReleaseEffect(false, names[index],
                                            whileAlive([=, this] { showCostume(names, index + 1); }),
                                            int32_t(ImageItem::Id::SVT_COSTUME_RELEASE));
    TerminalPramsManager::questClearCostumeRelease = {};
    ui->ReleaseCostumeReleaseEffect();
    StartQuestClearNameReveal();
}

void QuestClearChain::StartQuestClearNameReveal() {
    auto ui = CommonUI::Instance();
    if (!ui || !(TerminalPramsManager::IsPhaseClear || TerminalPramsManager::IsQuestClear))
        return StartSecretTreasureDeviceAction();
    // PhaseCnt is one behind the phase numbers in the master data: with PhaseCnt 2, the changes of
    // phase 3 are asked for.
    auto names = table<ServantChangeMaster>().GetNameChangeByQuestClear(
        TerminalPramsManager::QuestId, TerminalPramsManager::PhaseCnt + 1, TerminalPramsManager::IsQuestClear);
    showName(std::move(names), 0);
}
void QuestClearChain::showName(NameChanges names, size_t index) {
    if (index >= names.size()) return StartSecretTreasureDeviceAction();
    auto& [before, after] = names[index];
    CommonUI::Instance()->OpenNameRevealResult(before, after, whileAlive([=, this](bool) {
                                                   // The window is closed before the next call, which
                                                   // may open it again for the next name or leave this
                                                   // step altogether.
                                                   CommonUI::Instance()->CloseCombineResult();
                                                   showName(names, index + 1);
                                               }));
}

// ---- rewards of a cleared war, told once the hub is there
void QuestClearChain::StartShowWarClearReward(Callback endAct) {
    // Without rewards, or without the UI, the caller goes on at once. In the second case the list
    // isn't emptied.
    if (!TerminalPramsManager::warClearReward || !CommonUI::Instance()) return Call(endAct);
    StartShowWarClearRewardChain(0, std::move(endAct));
}
void QuestClearChain::StartShowWarClearRewardChain(size_t index, Callback endAct) {
    if (!TerminalPramsManager::warClearReward || index >= TerminalPramsManager::warClearReward.size()) {
        // Dropped only after the last dialog, because each call reads its reward from this list by
        // index.
        TerminalPramsManager::warClearReward = {};
        return Call(endAct);
    }
    auto reward = TerminalPramsManager::warClearReward[index];
    std::string lines;
    // Builds one line for each gift, with a line break between them but none before the first. A
    // reward without gifts leaves the text empty.
    for (auto& gift : orEmpty(table<GiftMaster>().GetGiftListById(reward->giftId))) {
        std::string name, count;
        gift->GetInfo(name, count);
        auto item = Gift::Type::ITEM == gift->type ? table<ItemMaster>().getEntityFromId(gift->objectId) : nullptr;
        // Items get the counting word of their item type, and all other gifts, or items without a
        // master row, get "x".
        auto unit = item ? ItemType::GetCountableString(ItemType::Type(item->type)) : "x";
        lines += (lines.empty() ? "" : "\n") + LocalizationManager::Format("WAR_CLEAR_REWARD_GET", name, unit, count);
    }
    // The message is a template for the gift lines. Without any lines it is shown just as it
    // stands, without formatting.
    auto text = lines.empty() ? reward->message : formatText(reward->message, lines);
    CommonUI::Instance()->OpenNotificationDialog(
        reward->title, text, Callback(whileAlive([=, this] { StartShowWarClearRewardChain(index + 1, endAct); })),
        {.titleSize = WAR_CLEAR_TITLE_SIZE, .isLineDraw = true, .canMaskTouchClose = true});
}

// Handing the list over empties the member, so a second call gets nothing until makeReward() has
// noted another event servant.
List<int32_t> QuestClearChain::PopEventSvtGets() { return std::exchange(eventSvtIdGotList, {}); }
}
