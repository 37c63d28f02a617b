#include "game/party/party_servant_select_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_organization_confirm_item_draw.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(PartyServantListViewObject, servantFaceIcon, servantClassCompatibilityIcon, maskSprite, partySprite, partyLabel,
       messageLabel)
CALLABLE(PartyServantListViewObject, OnLongPress)
FIELDS(PartyServantListViewManager, selectCostLabel)
CALLABLE(PartyServantListViewManager, OnClickListView, OnClickSortKind, OnClickSortAscendingOrder)
FIELDS(PartyServantSelectMenu, partyServantListViewManager, explanationLabel)

// ---- a servant
void PartyServantListViewObject::wake() {
    ListViewObject::wake();
    if (auto press = get<UITouchPress>()) press->onLongPress.add(this, "OnLongPress");
}
static std::string objection(const PartyServantListViewItem& row) {
    if (row.IsLeave()) return LocalizationManager::Get("SELECT_NO_SORTIE");
    if (row.IsQuestRestriction()) return LocalizationManager::Get("PARTY_ORGANIZATION_QUEST_RESTRICTION_WARNING");
    if (row.IsSame()) return LocalizationManager::Get("PARTY_ORGANIZATION_SAME_SERVANT_WARNING");
    if (row.IsRestricted()) return row.GetRestrictionMessage().value_or("");
    return row.FatigureTime() > 0 ? LocalizationManager::Get("SELECT_NO_SORTIE_REASON_FATIGUE") : "";
}
void PartyServantListViewObject::show(PartyServantListViewItem& row) {
    if (servantFaceIcon)
        servantFaceIcon->Set(row.UserServant(), {}, row.QuestRestriction(), make<IconLabelInfo>(row.IconInfo1()),
                             make<IconLabelInfo>(row.IconInfo2()));
    auto message = objection(row);
    if (maskSprite) maskSprite->gameObject().isActive(!message.empty());
    if (messageLabel) messageLabel->text(message);
    if (partySprite) {
        partySprite->gameObject().isActive(row.IsParty());
        if (partyLabel) partyLabel->text(std::to_string(row.PartyIndex() + 1));
    }
    if (!servantClassCompatibilityIcon) return;
    auto enemies = enemyClassesOfParty();
    if (!message.empty() || !enemies) return servantClassCompatibilityIcon->Clear();
    servantClassCompatibilityIcon->SetIcon(row.ClassId(), enemies,
                                           ServantClassCompatibilityIconComponent::DispMode::LIST);
}
void PartyServantListViewObject::OnLongPress() {
    auto row = GetItem<PartyServantListViewItem>();
    if (row && manager) static_cast<PartyServantListViewManager&>(*manager).hold(*row);
}

// ---- the list
void PartyServantListViewManager::CreateList(const Ref<PartyListViewItem>& partyItem, int32_t num, bool isTutorial,
                                             const Ref<EventUpValSetupInfo>& setupInfo,
                                             const Ref<QuestRestrictionInfo>& questRestrictionInfo) {
    sort = ListViewSort::kept("PartyServant", ListViewSort::SortKind::LEVEL, false);
    if (sort->IsRequestLoad() || !sort->IsRequestSave()) sort->Load();
    auto servants = DataManager::getMasterData<UserServantMaster>().getOrganizationList();
    ListViewManager::CreateList(int32_t(servants.size()));
    if (questRestrictionInfo) questRestrictionInfo->SetDeckInfo(*partyItem, num);
    for (auto& servant : servants)
        itemList.add(make<PartyServantListViewItem>(ItemSum(), servant, *partyItem, num, isTutorial, setupInfo,
                                                    questRestrictionInfo));
    if (selectCostLabel)
        selectCostLabel->text(std::to_string(partyItem->Cost()) + "/" + std::to_string(partyItem->MaxCost()));
    if (emptyMessageLabel) emptyMessageLabel->text(LocalizationManager::Get("SERVANT_SORT_FILTER_RESULT_EMPTY"));
    SortItem();
}
void PartyServantListViewManager::DestroyList() {
    listen(nullptr, nullptr);
    ListViewManager::DestroyList();
    sort->Save();
}
void PartyServantListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<PartyServantListViewObject&>(obj).show(static_cast<PartyServantListViewItem&>(item));
}
bool PartyServantListViewManager::isBaseItem(const ListViewItem& item) const {
    return static_cast<const PartyServantListViewItem&>(item).IsBase();
}
void PartyServantListViewManager::listen(Chosen tapped, Chosen held) {
    this->tapped = std::move(tapped);
    this->held = std::move(held);
}
void PartyServantListViewManager::OnClickListView(ListViewObject* cell) {
    auto row = cell->GetItem<PartyServantListViewItem>();
    if (auto choose = row ? std::exchange(tapped, nullptr) : nullptr) choose(*row);
}
void PartyServantListViewManager::hold(const PartyServantListViewItem& row) {
    if (auto show = std::exchange(held, nullptr)) {
        tapped = nullptr;
        show(row);
    }
}
void PartyServantListViewManager::refresh(int64_t userSvtId) {
    auto servant = DataManager::getMasterData<UserServantMaster>().getEntityFromId(userSvtId);
    for (auto cell : ObjectList()) {
        auto row = cell->GetItem<PartyServantListViewItem>();
        if (!row || !servant || row->UserServant()->id != userSvtId) continue;
        row->ModifyItem(servant);
        static_cast<PartyServantListViewObject*>(cell)->show(*row);
    }
}
void PartyServantListViewManager::OnClickSortKind() {
    using Kind = ListViewSort::SortKind;
    static constexpr Kind order[] = {Kind::LEVEL, Kind::RARITY, Kind::ATK,   Kind::HP,
                                     Kind::COST,  Kind::CLASS,  Kind::CREATE};
    auto now = std::ranges::find(order, sort->Kind());
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sort->SetKind(now == std::end(order) || now + 1 == std::end(order) ? order[0] : now[1]);
    SortItem();
}
void PartyServantListViewManager::OnClickSortAscendingOrder() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sort->SetAscendingOrder(!sort->IsAscendingOrder());
    SortItem();
}
void PartyServantListViewManager::SetSortButtonImage() { ListViewManager::SetSortButtonImage(); }

// ---- the menu
void PartyServantSelectMenu::Init() {
    partyServantListViewManager->DestroyList();
    state = State::INIT;
    BaseMenu::Init();
}
void PartyServantSelectMenu::Open(const Ref<PartyListViewItem>& partyItem, int32_t num, TutorialMode tutorialMode,
                                  const Ref<EventUpValSetupInfo>& setupInfo,
                                  const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback,
                                  Callback openCallback) {
    if (state == State::OPEN || state == State::CLOSE) return;
    callbackFunc = std::move(callback);
    bool waits = tutorialMode == TutorialMode::ORGANIZATION_GUIDE_FIRST_DIALOG; // for the guide's words
    auto opened = [this, waits, openCallback] {
        state = State::INPUT;
        if (!waits) takeTaps();
        callIfSet(openCallback);
    };
    if (state != State::INIT) return opened();
    state = State::OPEN;
    gameObject().isActive(true);
    if (explanationLabel)
        explanationLabel->text(LocalizationManager::Get("PARTY_ORGANIZATION_SERVANT_SELECT_EXPLANATION"));
    partyServantListViewManager->CreateList(partyItem, num, tutorialMode != TutorialMode::NONE, setupInfo,
                                            questRestrictionInfo);
    BaseMenu::Open(opened);
}
void PartyServantSelectMenu::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    BaseMenu::Close([this] {
        Init();
        callOnce(closeCallbackFunc);
    });
}
void PartyServantSelectMenu::takeTaps() {
    partyServantListViewManager->listen([this](const PartyServantListViewItem& row) { choose(row); },
                                        [this](const PartyServantListViewItem& row) { showStatus(row); });
}
void PartyServantSelectMenu::choose(const PartyServantListViewItem& row) {
    bool isRefused = !row.IsBase() && (row.IsLeave() || row.IsSame() || row.IsRestricted() || row.IsQuestRestriction());
    if (state != State::INPUT || isRefused) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        return takeTaps();
    }
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    state = State::SELECTED;
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(ResultKind::DECIDE, &row);
}
void PartyServantSelectMenu::showStatus(const PartyServantListViewItem& row) {
    enum class StatusFor : int32_t { NORMAL };
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto userSvtId = row.UserServant()->id;
    std::function<void(bool)> ended = whileAlive([this, userSvtId](bool) {
        partyServantListViewManager->refresh(userSvtId);
        CommonUI::Instance()->CloseServantStatusDialog();
    });
    CommonUI::Instance()->OpenServantStatusDialog(StatusFor::NORMAL, userSvtId, ended);
    takeTaps();
}
}
