/*
 * Shows an event's resting places for tired servants, opens newly won places with an effect, and
 * lets the player change who rests in them. Open builds the house once, from the event bundle or a
 * built-in prefab, and SetServantRecoveryFatigue then fills it from the tables; the same method
 * runs again after the menu reports back. The saved recovery index remembers which places have
 * already been opened before the player's eyes. Quit can interrupt the opening, so it also resets
 * the flags the opening holds.
 */
#include "game/event/event_fatigue_panel.h"
#include "engine/scene/resources.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/signed_in.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_event_servant_fatigue.h"

namespace game {
FIELDS(EventServantRecoveryFatigueItem, baseButton, servantFaceIcon, emptySprite, emptyRing, emptyImage, nameLabel,
       fatigueRecoveryTimeLabel)
FIELDS(EventServantRecoveryFatigueManager, bgTexture, servantItemList, fatigueNoticeBtn, fatigueNotice)
CALLABLE(EventServantRecoveryFatigueManager, OnNoticeChangeBtn)
FIELDS(EventFatiguePanel, recoveryFatigueParentObj, servantFatigueMenu)

using Kept = EventRewardSaveData;
static constexpr const char* House = "EventServantFatigue/2"; // what its bundle brings

// ---- a place
void EventServantRecoveryFatigueItem::SetServantInfo(const RestingPlace& place) {
    // An id below 1 means nobody rests here. The same empty look appears if the servant isn't
    // found in the table.
    auto servant = place.userSvtId > 0 ? table<UserServantMaster>().getEntityFromId(place.userSvtId) : nullptr;
    nameLabel->text(place.row->name);
    emptySprite->isActive(!servant);
    if (!servant) EventRewardRootComponent::letter(*emptyImage, "event_recvoer_servant_bg02", *emptyRing);
    servantFaceIcon->gameObject().isActive(bool(servant));
    // -1 stands for no time to show. It is set again when the lookup reports false, whatever that
    // may have written.
    fatigueTime = -1;
    if (servant) {
        servantFaceIcon->Set(servant,
                             make<IconLabelInfo>(IconLabelInfo::IconKind::LEVEL, servant->lv, servant->getLevelMax()));
        bool isResting = false;
        if (!table<UserEventServantFatigueMaster>().GetFatigueInfo(fatigueTime, isResting, place.row->eventId,
                                                                   servant->svtId))
            fatigueTime = -1;
    }
    UpdateDisp();
}
void EventServantRecoveryFatigueItem::UpdateDisp() {
    // fatigueTime stays as it is while the rest is worked out anew from it, so nothing is counted
    // down here. The label goes blank when there is no time or GetRestTime4 gives none.
    updateTime = serverTime();
    auto rest = fatigueTime > 0 ? LocalizationManager::GetRestTime4(fatigueTime) : std::nullopt;
    fatigueRecoveryTimeLabel->text(rest ? LocalizationManager::Format("SERVANT_RECOVERY_FATIGUE_REST_TIME", *rest)
                                        : "");
}
void EventServantRecoveryFatigueItem::update() {
    // Comparing with the time last drawn keeps the label from being formatted again on every frame
    // within the same second.
    if (fatigueTime > 0 && updateTime != serverTime()) UpdateDisp();
}

// ---- the house
void EventFatiguePanel::Open(const EventRewardSceneEntity& row) {
    // Set before the early returns: if the panel is opened again while the bundle is loading, the
    // pending build fills the house for the latest event.
    eventId = row.eventId;
    if (house) return SetServantRecoveryFatigue();
    // The bundle is asked for once in the panel's life, and destroyed gives it back by this same
    // flag.
    if (std::exchange(isHeld, true)) return;
    busy = BusySign(ConnectMark::Mode::LOAD);
    auto build = whileAlive([this](const Ref<AssetData>& pack) {
        busy = {};
        // Without a pack, or without this prefab in it, the built-in house is used, so house is
        // set either way.
        auto own = pack ? pack->GetObject<GameObject>("RecoveryFatigue") : nullptr;
        auto made = createObject(own ? own : Resources::object("Event/RecoveryFatigue"), recoveryFatigueParentObj);
        house = &made->ensure<EventServantRecoveryFatigueManager>();
        if (gameObject().isShown()) SetServantRecoveryFatigue(); // else he has gone on to another tab
    });
    // If the load isn't taken on, build is called directly without a pack, which also takes the
    // busy sign away.
    if (!AssetManager::loadAssetStorage(House, build)) build(nullptr);
}
void EventFatiguePanel::destroyed() {
    if (isHeld) AssetManager::releaseAssetStorage(House);
}
void EventFatiguePanel::takeRoomOfTabs(float height) { AddLocalPositionY(*recoveryFatigueParentObj, height / 2); }
void EventFatiguePanel::Quit() {
    // Stopping the task keeps showNewPlaces from reaching its last line, so both flags are cleared
    // here.
    stop("way");
    busy = {};
    servantFatigueMenu->Close();
    isBusy = isOpening = false;
}
RestingPlace EventFatiguePanel::placeOf(int32_t index) const {
    // Places count from 1. One that has no entry in the dictionary gets servant id 0, which is
    // shown as empty.
    auto resting = table<UserEventServantFatigueMaster>().GetRecoveryUserSvtDic(eventId);
    auto at = resting ? resting->find(index) : nullptr;
    return {table<EventFatigueRecoveryMaster>().GetEntityFromId(eventId, index), at ? *at : 0};
}
void EventFatiguePanel::SetServantRecoveryFatigue() {
    auto event = table<EventMaster>().getEntityFromId(eventId);
    bool isOpen = event && event->IsOpen(true);
    // A closed event counts no places, so every slot in the loop below is hidden.
    auto count = isOpen ? table<EventFatigueRecoveryMaster>().GetOpenRecoveryNum(eventId) : 0;
    if (isOpen) {
        Kept::LoadRecoveryIdx();
    } else { // the next event begins with its first place
        Kept::SetFatigueNotiffication(false);
        Kept::DeleteRecoveryIdx();
    }
    house->fatigueNoticeBtn->gameObject().isActive(isOpen);
    house->setNoticeValue();
    auto& servantItemList = house->servantItemList;
    std::vector<int32_t> opened;
    for (size_t i = 0; i < servantItemList.size(); ++i) {
        auto& item = servantItemList[i];
        auto index = int32_t(i) + 1;
        bool isThere = index <= count;
        auto place = placeOf(index);
        // New means open, beyond the saved index and still empty. With index 1 saved and three
        // open empty places, 2 and 3 are held back for the effect and 1 is shown at once; if
        // somebody already rests in 3, it appears without the effect.
        bool isNew = isThere && index > Kept::EventRecoveryIdx && place.userSvtId < 1;
        if (isNew) opened.push_back(index);
        item.gameObject().isActive(isThere && !isNew);
        if (isThere) item.SetServantInfo(place);
        // The button keeps only the index; the place is looked up at the click, so it is the
        // current one.
        item.baseButton->onClick.set([this, index] { CheckRecoveryFatigueEmpty(index); });
    }
    // While places wait to open, the house keeps its former picture, and showNewPlaces changes it
    // after the effect.
    SetRecoveryBg(!opened.empty());
    if (!opened.empty()) run(showNewPlaces(opened), "way");
}
void EventFatiguePanel::SetRecoveryBg(bool isBefore) { // each new place changes the house
    // The flag counts as 1 in the subtraction: id 3 gives recovery2 before the opening and
    // recovery3 after it. Id 1 gives 0 before, and the picture is left alone.
    auto id = table<EventFatigueRecoveryMaster>().GetRecoverydBgId(eventId) - isBefore;
    if (id > 0) house->bgTexture->SetAssetImage(House, "recovery" + std::to_string(id));
}
Task EventFatiguePanel::showNewPlaces(std::vector<int32_t> places) {
    constexpr float openEffectTime = 1, GrowTime = 0.3f;
    // The list is taken by value because the caller's own is gone by the time this task goes on
    // after a wait.
    isBusy = isOpening = true;
    // The places come in rising order, so the last is the highest. It is saved before the effect,
    // and an opening cut short by Quit isn't played again.
    Kept::SetRecoveryIdx(places.back());
    auto pack = AssetManager::getAssetStorage(House);
    auto& servantItemList = house->servantItemList;
    for (auto place : places) {
        // The effect hangs on the place's parent, at the same position, because the place itself
        // is still switched off.
        auto& o = servantItemList[size_t(place) - 1].gameObject();
        auto own = pack ? pack->GetObject<GameObject>(place == 3 ? "effect_prefab_2" : "effect_prefab") : nullptr;
        createObject(own ? own : Resources::object("Event/PlaceOpens"), o.parent())->localPosition(o.localPosition());
    }
    co_await seconds(openEffectTime);
    SetRecoveryBg(false);
    SoundManager::playSystemSe(SystemSeKind::GET_ITEM);
    for (auto place : places) {
        auto& o = servantItemList[size_t(place) - 1].gameObject();
        // The place's own scale is kept as the goal before it is shrunk. A scale of 1 starts at
        // 0.2 and grows back to 1, swinging slightly past it on the way.
        auto full = o.localScale();
        o.isActive(true);
        o.localScale(full * 0.2f);
        ScaleTween::begin(o, GrowTime, full).ease = Ease::OutBack;
    }
    co_await seconds(GrowTime);
    isBusy = isOpening = false;
}
void EventFatiguePanel::CheckRecoveryFatigueEmpty(int32_t index) {
    if (!screen->isInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    screen->hush();
    isBusy = true;
    // The places are read again whether or not anything changed, and isBusy is given up only when
    // the menu has finished closing.
    servantFatigueMenu->Open(placeOf(index), whileAlive([this](bool isChanged) {
                                 if (isChanged) SoundManager::playSe("ar93");
                                 SetServantRecoveryFatigue();
                                 servantFatigueMenu->Close(whileAlive([this] { isBusy = false; }));
                             }));
}

// ---- a word from the device
void EventServantRecoveryFatigueManager::OnNoticeChangeBtn() {
    bool isOn = !Kept::GetFatigueNotiffication();
    SoundManager::playSystemSe(isOn ? SystemSeKind::DECIDE : SystemSeKind::CANCEL);
    Kept::SetFatigueNotiffication(isOn);
    // The button is drawn from the saved value, not from isOn, so it shows what was really kept.
    setNoticeValue();
}
void EventServantRecoveryFatigueManager::setNoticeValue() {
    bool isOn = Kept::GetFatigueNotiffication();
    if (auto caption = fatigueNoticeBtn->gameObject().child("Bg/Sprite"))
        AtlasManager::SetEventRewardSprite(caption->get<Sprite>(), "btn_txt_Complete_notification");
    // The state is shown by whichever part the object has: a sprite switches its picture,
    // otherwise a label gets the words.
    if (auto picture = fatigueNotice->get<Sprite>())
        picture->spriteName(isOn ? "btn_on" : "btn_off");
    else if (auto word = fatigueNotice->get<Label>())
        word->text(text(isOn ? "SERVANT_RECOVERY_NOTICE_ON" : "SERVANT_RECOVERY_NOTICE_OFF"));
}
}
