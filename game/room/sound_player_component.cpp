/*
 * Lists the pieces of music for the room, works out which of them are open, plays them and sells
 * those that cost items. An item decides its own state when it is built, from past purchases, its
 * shop and the release rules. enter() then marks what is new and what is playing. Taps change the
 * items, the room's chosenMusic and the list played, after which the cells are drawn again from
 * their items. The list played is read from the device's preferences on entry and written back by
 * giveBack(). A purchase runs as a task of its own that holds the room, with a second task for
 * listening on trial.
 */
#include "game/room/sound_player_component.h"
#include "engine/core/answer.h"
#include "engine/device/preferences.h"
#include "engine/scene/tween.h"
#include "engine/view/pointer.h"
#include "game/assets/atlas_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/masterdata/tables/system/bgm_release.h"
#include "game/masterdata/tables/system/closed_message.h"
#include "game/net/reply.h"
#include "game/net/requests/purchase_request.h"
#include "game/room/my_room_control.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(SoundPlayerShopItemComponent, itemIconComp, needTitleLb, needNumLb, haveNumLb)
CALLABLE(SoundPlayerShopItemComponent, OnClickItem)
FIELDS(SoundPlayerOpenEffectComponent)
CALLABLE(SoundPlayerOpenEffectComponent, changeUIFunc, playIconAnimFunc, animEndFunc)
FIELDS(SoundPlayerListViewObject, titleLabel, infoLabel, logoIcon, playIcon, lockIcon, newIcon, playEffectAttachObj,
       blackMask, itemInfoParent)
FIELDS(SoundPlayerListViewManager)
CALLABLE(SoundPlayerListViewManager, OnClickListView)
FIELDS(SoundPlayerComponent, soundPlayerListViewManager, canPlaySoundCnt)
using Item = SoundPlayerListViewItem;
using OPEN_TYPE = Item::OPEN_TYPE;

// ---- what is open
bool SoundPlayerComponent::checkOpen(const BgmReleaseEntity& rule) {
    // One fitting pair of target and value is enough: targets {1, 2} with value {5} are met by 1
    // with 5 or by 2 with 5. Without targets or without values the rule isn't met.
    auto kind = CondType::Kind(rule.type);
    for (auto target : orEmpty(rule.targetIds)) {
        for (auto value : orEmpty(rule.vals)) {
            bool isMet = kind == CondType::Kind::FLAG
                             ? table<UserServantCollectionMaster>().getEntityFromId(userId(), target)->IsPlayed(value)
                             : CondType::IsOpen(kind, target, value);
            if (isMet) return true;
        }
    }
    return false;
}
// The rules of a piece stand in levels, all of which must be met; in each level one group of rules is enough.
bool Item::isBgmLock(int32_t bgmId, std::string& notOpenStr) {
    // Sorted with the highest priority first, so the reason shown to the player comes from the
    // highest level that isn't met.
    std::map<int32_t, std::map<int32_t, std::vector<Ref<BgmReleaseEntity>>>, std::greater<>> levels;
    // Rules without targets don't count. A piece that has no others gets no levels and so isn't
    // locked.
    for (auto rule : table<BgmReleaseMaster>().getEntitys(bgmId))
        if (rule->targetIds) levels[rule->priority][rule->condGroup].push_back(rule);
    for (auto& [level, groups] : levels) {
        std::vector<int32_t> told;
        std::string why;
        bool isMet = false;
        // If group 1 has one rule met and one not, and group 2 is met in full, the level is
        // passed. If group 2 fails as well, the messages of the failing rules from both groups are
        // joined, one to a line.
        for (auto& [number, rules] : groups) {
            bool isGroupMet = true;
            for (auto& rule : rules) {
                // The loop goes on after a failed rule in order to gather all the messages.
                if (SoundPlayerComponent::checkOpen(*rule)) continue;
                isGroupMet = false;
                auto message = table<ClosedMessageMaster>().getEntityFromId(rule->closedMessageId);
                // Rules that share a message tell it once. A rule without a message still locks
                // the piece, only without words.
                if (!message || std::ranges::find(told, message->id) != told.end()) continue;
                told.push_back(message->id);
                why += (why.empty() ? "" : "\n") + message->message;
            }
            isMet |= isGroupMet;
        }
        if (isMet) continue;
        // Written only when the piece is locked. The levels below this one are no longer looked
        // at, so their reasons aren't told.
        notOpenStr = why;
        return true;
    }
    return false;
}
// Gives null when the piece has no shop, when the shop isn't in the table, or when it sells
// something other than music.
static Ref<ShopEntity> shopOf(const BgmEntity& bgm) {
    auto shop = bgm.shopId ? table<ShopMaster>().getEntityFromId(bgm.shopId) : nullptr;
    return shop && shop->shopType == int32_t(ShopType::Type::BGM) ? shop : nullptr;
}
Item::SoundPlayerListViewItem(int32_t index, Ref<BgmEntity> bgm) : ListViewItem(index), bgmEntity(std::move(bgm)) {
    // What was bought skips the release rules too, and keeps the state that openType starts with.
    if (bgmEntity->shopId && CondType::IsPurchaseShop(bgmEntity->shopId)) return;
    shop = shopOf(*bgmEntity);
    if (shop) openType = OPEN_TYPE::LOCK_ITEM;
    // Comes last so that LOCK replaces LOCK_ITEM: a piece can't be bought before its rules are
    // met. The shop stays set, so its price is shown even then.
    if (isBgmLock(bgmEntity->id, notOpenStr)) openType = OPEN_TYPE::LOCK;
}
std::string Item::getTitleName() const {
    auto name = bgmEntity->name;
    std::erase_if(name, [](char c) { return c == '\r' || c == '\n'; });
    return name;
}

// ---- the list
static void attach(GameObject& effect, GameObject& place) {
    // The new parent comes first, as the position and scale below are meant relative to it.
    effect.parent(&place);
    effect.layerOfAll(place.layer());
    effect.localPosition({});
    effect.localScale(Vec3(1));
    effect.isActive(true);
}
// A cell is used for one row after another, so each part is set on every call, including those
// that only have to be hidden or emptied.
void SoundPlayerListViewObject::applyUi() {
    auto& row = *GetItem<Item>();
    bool isOpen = row.openType == OPEN_TYPE::OPEN, isLocked = row.openType == OPEN_TYPE::LOCK;
    titleLabel->text(isLocked ? "" : LocalizationManager::Format("SOUNDPLAYER_SOUND_NAME", row.getTitleName()));
    playIcon->gameObject().isActive(isOpen);
    playIcon->colour(row.isPlaySound ? Colour(1, 0.85f, 0.4f, 1) : Colour(1));
    logoIcon->gameObject().isActive(!isLocked && AtlasManager::SetMyRoomSoundImage(logoIcon, row.bgmEntity->logoId));
    // All cells share this one light. The cell of the playing row takes it over, and a cell that
    // still has it without playing turns it off.
    auto& light = static_cast<SoundPlayerListViewManager*>(Manager())->playEffect;
    if (light && row.isPlaySound)
        attach(*light, *playEffectAttachObj);
    else if (light && light->parent() == playEffectAttachObj.get())
        light->isActive(false); // its row has left this cell
    lockIcon->gameObject().isActive(isLocked);
    newIcon->gameObject().isActive(isOpen && row.isNew);
    blackMask->isActive(!isOpen);
    size_t shown = 0;
    for (auto thing : itemInfoParent->allBelow<SoundPlayerShopItemComponent>()) {
        auto i = int32_t(shown++);
        bool isNeeded = !isOpen && row.shop && i < row.shop->GetItemCount();
        // Must come before setItemInfo(), which hides the field again when the item is unknown.
        thing->gameObject().isActive(isNeeded);
        if (isNeeded) thing->setItemInfo(row.shop->GetItemIDs(i), row.shop->GetPrices(i));
    }
    // Its name, and what would open it, end before what it costs.
    constexpr int32_t Largest = 17;
    // With two prices or more, name and reason both get 130. One price leaves 250 for each, and
    // without a price the reason may take 360.
    auto prices = !isOpen && row.shop ? row.shop->GetItemCount() : 0;
    titleLabel->width(prices > 1 ? 130 : 250);
    infoLabel->width(prices > 1 ? 130 : prices ? 250 : 360);
    WrapControlText::textAdjust(infoLabel.get(), isLocked ? row.notOpenStr : "", Largest);
}
// The effect's clip sets the pace: at one point it redraws the row and shrinks the icon to
// nothing, at another it lets the icon spring up, and at last it reports its end. Without an
// effect the row simply changes and the icon springs up.
Task SoundPlayerListViewObject::startOpenAnim(Ptr<GameObject> effect) {
    auto& icon = playIcon->gameObject();
    auto shine = [&icon] { ScaleTween::begin(icon, 0.3f, Vec3(1)).ease = Ease::OutBack; };
    if (auto light = effect ? effect->get<SoundPlayerOpenEffectComponent>() : nullptr) {
        constexpr double Longest = 3; // whatever its clip says
        // Shared with the callback, because the effect may still report its end after the wait has
        // run out of time.
        auto isOver = std::make_shared<bool>(false);
        light->changeUiCallback = whileAlive([this, &icon] {
            applyUi();
            icon.localScale({});
        });
        light->playIconAnimCallback = whileAlive(shine);
        light->animEndCallback = [isOver] { *isOver = true; };
        attach(*effect, icon);
        // The row was locked until now, so its icon is still hidden, and the effect attached to it
        // would be hidden too.
        icon.isActive(true);
        light->ForceStart();
        co_await until(
            [isOver, end = world().clock.realTime + Longest] { return *isOver || world().clock.realTime > end; });
    }
    // Repeated after the effect as well, so the row ends up right even if the clip never made its
    // calls.
    applyUi();
    shine();
    destroy(effect);
}
void SoundPlayerShopItemComponent::setItemInfo(int32_t itemId, int32_t price) {
    itemEnt = ItemMaster::GetItemData(itemId);
    // An item that isn't in the table hides the whole field, and nothing else in it is touched.
    gameObject().isActive(bool(itemEnt));
    if (!itemEnt) return;
    auto held = heldOf(*itemEnt);
    itemIconComp->SetItem(itemEnt, -1);
    needNumLb->text(LocalizationManager::GetNumberFormat(price));
    haveNumLb->text(LocalizationManager::GetNumberFormat(held));
    // Having exactly the price is enough: 5 held for a price of 5 stays white, 4 turns red.
    for (auto label : {&needTitleLb, &needNumLb})
        (*label)->colour(held < price ? Colour(1, 0.45f, 0.45f, 1) : Colour(1));
}
void SoundPlayerShopItemComponent::OnClickItem() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto ui = CommonUI::Instance();
    ui->OpenItemDetailDialog(itemEnt, [ui](auto&&...) { ui->CloseItemDetailDialog(); });
}
void SoundPlayerListViewManager::CreateList() {
    auto tracks = table<BgmMaster>().getEntitys();
    std::erase_if(tracks, [](auto& track) { return !track->isRelease(); });
    // A stable sort, so pieces with the same priority keep the order of the table.
    std::ranges::stable_sort(tracks, std::less(), [](auto& track) { return track->priority; });
    ListViewManager::CreateList(int32_t(tracks.size()));
    for (auto& track : tracks) itemList.add(make<Item>(ItemSum(), track));
    SortItem();
}
// The pointers still belong to itemList and are valid only until the list is destroyed.
std::vector<Item*> SoundPlayerListViewManager::items() const {
    std::vector<Item*> all;
    for (auto& row : itemList) all.push_back(static_cast<Item*>(row.get()));
    return all;
}
// Leaves out the cell that shows the given item, so that offer() can keep a bought row looking
// locked until its opening effect changes it. With null, all cells are drawn.
void SoundPlayerListViewManager::refresh(const SoundPlayerListViewItem* without) {
    for (auto cell : ObjectList()) {
        if (!without || cell->GetItem<Item>() != without) static_cast<SoundPlayerListViewObject*>(cell)->applyUi();
    }
}
void SoundPlayerListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    // The base class has to run first, since applyUi() asks the cell for its item.
    ListViewManager::SetObjectItem(obj, item);
    static_cast<SoundPlayerListViewObject&>(obj).applyUi();
}
void SoundPlayerListViewManager::OnClickListView(ListViewObject* cell) {
    if (auto row = cell->GetItem<Item>(); row && onTap) onTap(*row);
}

// ---- what was played on this device
static std::vector<int32_t> analyzeNewList() {
    std::vector<int32_t> ids;
    std::stringstream stored(Preferences::plain().getText(SoundPlayerComponent::SOUND_PLAYER_NEW_KEY));
    for (std::string id; std::getline(stored, id, ',');)
        if (auto number = std::atoi(id.c_str())) ids.push_back(number);
    return ids;
}
static void inputNewList(const std::vector<int32_t>& ids) {
    std::string list;
    for (auto id : ids) list += (list.empty() ? "" : ",") + std::to_string(id);
    Preferences::plain().setText(SoundPlayerComponent::SOUND_PLAYER_NEW_KEY, list);
    Preferences::plain().save();
}
constexpr const char* TakenOver = "SoundPlayerContinue";
void SoundPlayerComponent::CreateContinueDeviceSaveData() { Preferences::plain().setInt(TakenOver, 1); }
void SoundPlayerComponent::LoginProcess() {
    // Does something only after CreateContinueDeviceSaveData() has set the mark. Everything that
    // is open at that moment then counts as played, so the list doesn't show all of it as new.
    if (!Preferences::plain().getInt(TakenOver)) return;
    std::vector<int32_t> ids;
    // The item is built only to have its state worked out, and is thrown away at once.
    for (auto& track : table<BgmMaster>().rows())
        if (track.isRelease() && Item(0, &track).openType == OPEN_TYPE::OPEN) ids.push_back(track.id);
    // The mark is cleared before inputNewList(), which saves the preferences.
    Preferences::plain().setInt(TakenOver, 0);
    inputNewList(ids);
}

// ---- the page
Task SoundPlayerComponent::enter() {
    // Has to run before the list is read, as it may write that list.
    LoginProcess();
    played = analyzeNewList();
    // The atlas and the effects are awaited before the list is made, because the rows take their
    // logos from the one and the light from the other.
    co_await answer<Told>([](auto tell) { AtlasManager::LoadMyRoomSoundAtlas(tell); });
    co_await answer<Told>([this](auto tell) { effects.loadOrTell({"Effect/Soundplayer"}, tell); });
    auto& list = *soundPlayerListViewManager;
    list.CreateList();
    list.playEffect = effect("ef_soundplay");
    for (auto item : list.items()) {
        item->isNew = std::ranges::find(played, item->bgmEntity->id) == played.end();
        // The choice lives in the room, not on this page, so a piece chosen on an earlier visit is
        // marked as playing again.
        item->isPlaySound = !room().chosenMusic.empty() && room().chosenMusic == item->bgmEntity->fileName;
    }
    list.onTap = [this](Item& item) { OnSelectSound(item); };
    list.refresh();
    showCounts();
}
void SoundPlayerComponent::giveBack() {
    // Taps change played only in memory. Until this line nothing of it is stored.
    inputNewList(played);
    soundPlayerListViewManager->DestroyList();
    destroy(soundPlayerListViewManager->playEffect);
    effects.release();
    AtlasManager::ReleaseMyRoomSoundAtlas();
}
// The effect is made switched off, and attach() turns it on. The result can be null, which those
// who use it check for.
GameObject* SoundPlayerComponent::effect(const std::string& name) {
    auto& entry = effects.entry();
    auto made = createObject(entry ? entry->GetObject<GameObject>(name) : nullptr, &gameObject());
    if (made) made->isActive(false);
    return made;
}
void SoundPlayerComponent::quit() { giveBack(); }
Task SoundPlayerComponent::leave() {
    giveBack();
    // A chosen piece plays on after the page is left. Otherwise the room's own music returns,
    // unless it is already playing and would only start over.
    if (room().chosenMusic.empty() && !SoundManager::isPlayBgm(room().getMyRoomBgm()))
        SoundManager::playBgm(room().getMyRoomBgm());
    co_return;
}
void SoundPlayerComponent::showCounts() {
    auto all = soundPlayerListViewManager->items();
    auto open = std::ranges::count(all, OPEN_TYPE::OPEN, [](auto item) { return item->openType; });
    canPlaySoundCnt->text(LocalizationManager::Format("SOUNDPLAYER_SOUND_CAN_PLAY_NUM", open, all.size()));
}
void SoundPlayerComponent::OnSelectSound(Item& item) {
    if (room().isHeld()) return;
    if (item.openType == OPEN_TYPE::LOCK) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    if (item.openType == OPEN_TYPE::LOCK_ITEM) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        return void(run(offer(&item), "offer"));
    }
    // Read before the loop below clears the mark on all items, this one included. A tap on the
    // playing piece therefore stops it.
    bool isNowPlaying = !item.isPlaySound;
    for (auto other : soundPlayerListViewManager->items()) other->isPlaySound = false;
    item.isPlaySound = isNowPlaying;
    // An empty name means that nothing is chosen, which is how enter() and leave() read it.
    room().chosenMusic = isNowPlaying ? item.bgmEntity->fileName : "";
    if (isNowPlaying) {
        item.isNew = false;
        // Each id is kept once, so playing a piece again doesn't lengthen the stored list.
        if (std::ranges::find(played, item.bgmEntity->id) == played.end()) played.push_back(item.bgmEntity->id);
        SoundManager::playBgm(item.bgmEntity->fileName);
    } else {
        SoundManager::stopBgm();
    }
    soundPlayerListViewManager->refresh();
    if (auto row = item.ViewObject()) Pointer::isNew(row->gameObject()); // a double tap doesn't end it again
}

// ---- to try it, or to have it
Task SoundPlayerComponent::trialListening(std::string cue) {
    // An empty name here means that there was silence before the trial, while nullopt means that
    // no trial is on.
    backupBgmName = SoundManager::getBgmName();
    SoundManager::playBgm(cue);
    co_await seconds(LISTENING_TIME);
    stopTrialListening();
}
void SoundPlayerComponent::stopTrialListening() {
    // The exchange makes sure that the earlier music is brought back once only. Calling this
    // without a trial leaves the music as it is.
    if (auto before = std::exchange(backupBgmName, std::nullopt))
        before->empty() ? SoundManager::stopBgm() : SoundManager::playBgm(*before);
    // Comes after the music, since trialListening() itself also ends through here.
    stop("trial");
}
Task SoundPlayerComponent::offer(Ref<Item> item) {
    using Choice = TripleButtonDlgComponent::ResultClicked;
    auto holding = room().hold();
    auto ui = CommonUI::Instance();
    auto cell = static_cast<SoundPlayerListViewObject*>(item->ViewObject());
    Ptr<GameObject> light = effect("ef_soundchoice");
    if (light && cell) attach(*light, cell->gameObject());
    // The pointer is null, but its deleter still runs, so the light is removed on every way out of
    // this task, or earlier through reset().
    std::shared_ptr<void> chosen(nullptr, [light](void*) { destroy(light); });
    std::string held, cost;
    bool isShort = false;
    for (int32_t i = 0; i < item->shop->GetItemCount(); ++i) {
        auto thing = ItemMaster::GetItemData(item->shop->GetItemIDs(i));
        if (!thing) {
            // An item that the table doesn't know counts as one the player hasn't enough of, and
            // is left out of the text.
            isShort = true;
            continue;
        }
        auto line = [&](int64_t count) {
            return LocalizationManager::Format("SOUNDPLAYER_ITEM_DISP", thing->name,
                                               ItemType::GetCountText(ItemType::Type(thing->type), count));
        };
        held += line(heldOf(*thing));
        cost += line(item->shop->GetPrices(i));
        // One item too few is enough: holding 5 and 1 for prices of 3 and 2 sets it because of the
        // second.
        isShort |= heldOf(*thing) < item->shop->GetPrices(i);
    }
    auto name = item->getTitleName();
    auto choice = Choice::CANCEL;
    bool isOpen = false;
    do {
        auto given = co_await answer<std::optional<Choice>>([&](auto tell) {
            auto hear = [tell](AnyKind chosen) { tell(Choice(chosen)); };
            // After a trial the dialog is still open. Later rounds therefore only give it a new
            // callback, as each round waits for an answer of its own.
            if (std::exchange(isOpen, true)) return ui->setCallbackTripleButtonDlg(hear);
            ui->OpenTripleButtonDlg(LocalizationManager::Format("SOUNDPLAYER_SOUND_OPEN_TITLE", name),
                                    text("SOUNDPLAYER_HAVE_ITEM_NUM") + held + text("SOUNDPLAYER_ITEM_COST_WARNING") +
                                        cost + text("SOUNDPLAYER_OPEN_CHECK"),
                                    text("SOUNDPLAYER_DIALOG_CANCEL"), text("SOUNDPLAYER_DIALOG_MIDDLE"),
                                    text("SOUNDPLAYER_DIALOG_OK"), hear, 24, 10, 10, true, SystemSeKind::DECIDE);
            ui->setStateTripleButtonDlgRightButton(isShort);
        });
        // An answer without a choice counts as CANCEL.
        choice = given.value_or(Choice::CANCEL);
        // Whatever was chosen ends a running trial and brings the earlier music back. MIDDLE then
        // starts a new one from the beginning.
        stopTrialListening();
        // Runs beside this task, so the dialog can answer while the piece is heard.
        if (choice == Choice::MIDDLE) run(trialListening(item->bgmEntity->fileName), "trial");
    } while (choice == Choice::MIDDLE);
    co_await answer<Told>([&](auto tell) { ui->CloseTripleButtonDlg(tell); });
    if (choice != Choice::RIGHT) co_return;
    if (!co_await replyTo<PurchaseRequest>(item->shop->id, 1)) co_return; // the player has been told
    // Set by hand, because an item works out its state only when it is built.
    item->openType = OPEN_TYPE::OPEN;
    soundPlayerListViewManager->refresh(item.get()); // the others show what is left to spend
    showCounts();
    co_await tellPlayer({}, LocalizationManager::Format("SOUNDPLAYER_SOUND_OPEN", name), {.canMaskTouchClose = true});
    chosen.reset();
    // The cell is asked for again, as the list may have given the row another one, or none, during
    // the waits above.
    if (auto opened = static_cast<SoundPlayerListViewObject*>(item->ViewObject())) // it shines while he may go on
        opened->run(opened->startOpenAnim(effect("ef_soundopen")));
}
}
