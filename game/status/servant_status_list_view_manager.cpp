/*
 * Builds the column of status rows for one card and passes taps on the rows to its owner.
 * CreateList picks the kinds that suit the item, drops those with nothing to show, makes each row
 * from its template and stacks it below the last. The list and its rows share one item, from which
 * the drawers redraw when SetMode asks for it. New rows take no touches until SetMode(INPUT)
 * follows, and report passes a tap on only in that mode and with a callback set.
 */
#include "game/status/servant_status_list_view_manager.h"
#include "engine/scene/resources.h"
#include "engine/view/bars.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(ServantStatusListViewItemDraw)
FIELDS(ServantStatusListViewObject, dispObject)
CALLABLE(ServantStatusListViewObject, OnClick)
FIELDS(ServantStatusListViewManager, scrollView, scrollBar, listParent)

using Kind = ServantStatusListViewItemDraw::Kind;

// ---- drawers
void ServantStatusListViewItemDraw::SetItem(const Ref<Item>& item, DispMode mode) {
    // An empty item or INVISIBLE leaves the row as it was drawn before; the other modes all draw
    // alike here.
    dispMode = mode;
    if (item && mode != DispMode::INVISIBLE) draw(*item);
}
// A drawer that asks for its list can't go on without one, whereas a tapped row without a list
// just does nothing.
ServantStatusListViewManager& ServantStatusListViewItemDraw::list() const {
    auto list = gameObject().getAbove<ServantStatusListViewManager>();
    if (!list) throwMissing("list of the row");
    return *list;
}
// tell is moved into the closure because it has to live until the tap, after this call has ended.
void ServantStatusListViewItemDraw::onTap(UICommonButton& button, std::function<void()> tell) {
    button.onClick.set(whileAlive([tell = std::move(tell)] { tell(); }));
}
void ServantStatusListViewItemDraw::explain(const char* key) {
    if (explanationLabel) explanationLabel->text(text(key));
}

// ---- rows
GameObject& ServantStatusListViewObject::build() {
    // The collider takes the touches and also gives the row its height: GetSize reads it, and
    // CreateList spaces the rows by it.
    gameObject().ensure<Collider>();
    gameObject().ensure<DragScrollView>();
    return gameObject();
}
ServantStatusListViewItemDraw* ServantStatusListViewObject::ItemDraw() const {
    return dispObject->get<ServantStatusListViewItemDraw>();
}
void ServantStatusListViewObject::SetItem(const Ref<Item>& item) {
    mainInfo = item;
    SetInput(false);
    SetupDisp();
}
void ServantStatusListViewObject::SetInput(bool isInput) {
    if (auto collider = get<Collider>()) collider->isEnabled(isInput);
}
void ServantStatusListViewObject::SetupDisp() {
    if (auto draw = ItemDraw()) draw->SetItem(mainInfo, ServantStatusListViewItemDraw::DispMode::VALID);
}
// Cuts off any fraction. Without a collider the height is 0, so the row takes up just LIST_BLANK.
int32_t ServantStatusListViewObject::GetSize() const {
    auto collider = get<Collider>();
    return collider ? int32_t(collider->size().y) : 0;
}
void ServantStatusListViewObject::OnClick() {
    if (auto list = gameObject().getAbove<ServantStatusListViewManager>())
        list->report(ServantStatusListViewManager::ResultKind::SELECT, int32_t(GetKind()));
}

// ---- the list
static const char* templateOf(Kind kind) {
    // There is no default case, so a compiler that checks enum switches can point out a new kind
    // that has no template name yet.
    switch (kind) {
    case Kind::MAIN: return "Main";
    case Kind::EQUIP_MAIN: return "EquipMain";
    case Kind::EQUIP: return "Equip";
    case Kind::SKILL: return "Skill";
    case Kind::CLASS_SKILL: return "ClassSkill";
    case Kind::NP: return "Np";
    case Kind::COMMAND: return "Command";
    case Kind::FACE: return "Face";
    case Kind::FLAVOR_TEXT: return "FlavorText";
    case Kind::EQUIP_SKILL: return "EquipSkill";
    case Kind::PORTRAIT: return "Portrait";
    case Kind::COMMAND_CODE_SKILL: return "CommandCodeSkill";
    case Kind::SERVANT_QUEST: return "ServantQuest";
    case Kind::TREASURE_DEVICE_SPEED: return "TdSpeed";
    case Kind::CHANGE_VOICE: return "ChangeVoice";
    case Kind::RANDOM_LIMIT_COUNT_SUPPORT: return "RandomSupport";
    case Kind::RANDOM_LIMIT_COUNT_SETTING: return "RandomSetting";
    case Kind::NONE:
    case Kind::TERMINAL: break;
    }
    return "";
}
static std::vector<Kind> kindsFor(const ServantStatusListViewItem& item) {
    // The order of these tests matters. A command code is settled before Servant() is used, and a
    // follower's equipment would also pass the test after its own, so it has to be caught first.
    if (item.CommandCode()) return {Kind::COMMAND_CODE_SKILL};
    if (item.Servant()->IsServantEquip() && item.IsNpcFollowerServantEquip()) return {Kind::EQUIP_SKILL};
    if (item.Servant()->IsServantEquip()) return {Kind::EQUIP_MAIN, Kind::EQUIP_SKILL, Kind::FLAVOR_TEXT};
    return {Kind::MAIN,
            Kind::EQUIP,
            Kind::SKILL,
            Kind::CLASS_SKILL,
            Kind::NP,
            Kind::TREASURE_DEVICE_SPEED,
            Kind::COMMAND,
            Kind::FACE,
            Kind::PORTRAIT,
            Kind::CHANGE_VOICE,
            Kind::SERVANT_QUEST,
            Kind::RANDOM_LIMIT_COUNT_SUPPORT,
            Kind::RANDOM_LIMIT_COUNT_SETTING};
}
// Reads the member mainInfo, so CreateList has to set that before it asks. Kinds without a case of
// their own are shown whenever kindsFor lists them.
bool ServantStatusListViewManager::isWanted(Kind kind) const {
    auto& item = *mainInfo;
    switch (kind) {
    case Kind::EQUIP: return item.IsEquipShowMode() && item.Servant()->IsServant() && !item.IsCollection();
    case Kind::SKILL:
    case Kind::EQUIP_SKILL: return item.IsEnableSkillInfo();
    case Kind::CLASS_SKILL: return item.IsEnablePassiveSkillInfo();
    case Kind::NP: {
        Ref<TreasureDvcInfo> device;
        item.GetNpInfo(device);
        return device && device->id > 0;
    }
    // One text with IsConst is enough; with no texts at all the row is left out.
    case Kind::FLAVOR_TEXT:
        return std::ranges::any_of(item.ServantCommentDataList(), [](auto& text) { return text->IsConst(); });
    case Kind::SERVANT_QUEST: return item.IsEnableServantQuest();
    case Kind::TREASURE_DEVICE_SPEED: return item.EnableTdSpeed();
    case Kind::CHANGE_VOICE: return item.EnableChangeVoice();
    case Kind::RANDOM_LIMIT_COUNT_SUPPORT:
    case Kind::RANDOM_LIMIT_COUNT_SETTING: return item.IsDisplayRandomLimitCount();
    default: return true;
    }
}
void ServantStatusListViewManager::wake() { scrollView->verticalScrollBar = scrollBar; }

void ServantStatusListViewManager::CreateList(const Ref<Item>& mainInfo) {
    // Has to run before the new item is stored, because it sets mainInfo to null.
    DestroyList();
    scrollView->gameObject().localPosition(Vec3(-scrollView->panel()->clipOffset(), 0));
    this->mainInfo = mainInfo;
    // y is the upper edge of the next row, while a row is placed by its centre. Heights of 100 and
    // 60 give centres at -50 and -140: the first row ends at -100, the blank leads to -110, and
    // half of 60 goes below that. Halves are whole numbers, so a height of 101 counts as 100.
    int32_t y = 0;
    for (auto kind : kindsFor(*mainInfo)) {
        if (!isWanted(kind)) continue;
        auto path = std::string("CommonUI/ServantStatus/") + templateOf(kind);
        auto made = engine::createObject(Resources::object(path), listParent);
        auto row = made ? made->get<ServantStatusListViewObject>() : nullptr;
        if (!row) continue;
        row->SetItem(mainInfo); // which may change its height
        int32_t half = row->GetSize() / 2;
        y -= half;
        made->localPosition({0, float(y), 0});
        made->layerOfAll(listParent->layer());
        y -= half + LIST_BLANK;
        objectList.push_back(row);
    }
    scrollView->resetPosition();
}
void ServantStatusListViewManager::DestroyList() {
    for (auto& row : objectList) destroy(row ? &row->gameObject() : nullptr);
    objectList.clear();
    mainInfo = nullptr;
    scrollView->resetPosition();
}

void ServantStatusListViewManager::SetMode(InitMode mode, CallbackFunc callback) {
    // The version without a callback keeps the old one. Since report uses that up, listening again
    // after a tap needs a callback passed here.
    callbackFunc = std::move(callback);
    SetMode(mode);
}
void ServantStatusListViewManager::SetMode(InitMode mode) {
    // report looks at this too: a redraw mode such as FACE silences row taps until INPUT is set
    // again, although the colliders stay as they were.
    initMode = mode;
    for (auto& row : objectList) {
        auto draw = row ? row->ItemDraw() : nullptr;
        if (mode == InitMode::INPUT || mode == InitMode::VALID) row->SetInput(mode == InitMode::INPUT);
        if (mode == InitMode::INPUT || mode == InitMode::MODIFY) row->SetupDisp();
        if (!draw) continue;
        // Each drawer gets the call, but the base versions are empty, so only kinds that override
        // one react.
        switch (mode) {
        case InitMode::COMMAND: draw->ModifyCommandCard(*mainInfo); break;
        case InitMode::FACE: draw->ModifyFace(*mainInfo); break;
        case InitMode::STATUS: draw->ModifyStatus(*mainInfo); break;
        case InitMode::PORTRAIT: draw->ModifyPortrait(*mainInfo); break;
        case InitMode::RANDOM_LIMIT_COUNT_SUPPORT: draw->ModifyRandomLimitCountSupport(*mainInfo); break;
        case InitMode::RANDOM_LIMIT_COUNT_SETTING: draw->ModifyRandomLimitCountSetting(*mainInfo); break;
        default: break;
        }
    }
    scrollView->updateScrollbars(true);
}
float ServantStatusListViewManager::GetScrillBarValue(Kind kind) const {
    auto found = std::ranges::find_if(objectList, [&](auto& row) { return row && row->GetKind() == kind; });
    if (found == objectList.end()) return 1;
    auto& last = *objectList.back();
    float half = float(last.GetSize()) * 0.5f;
    // Three rows of height 100 have centres at -50, -160 and -270. Adding 50 gives 0, -110 and
    // -220, hence values of 0, 0.5 and 1. The half height is the last row's on both sides of the
    // division.
    return divide((*found)->gameObject().localPosition().y + half, last.gameObject().localPosition().y + half);
}

// ---- taps
void ServantStatusListViewManager::report(ResultKind result, int32_t id) {
    if (initMode != InitMode::INPUT) return;
    // Emptied before the call, so that the callback can set a new one through SetMode and keep it.
    // A second tap finds null and is dropped.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result, id);
}
// Doesn't go through report, so the callback isn't used up and the list goes on listening.
void ServantStatusListViewManager::tellNumber(const char* key, int32_t number) const {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (auto hub = CommonUI::Instance())
        hub->OpenPopupMessageDialog(LocalizationManager::Format(key, LocalizationManager::GetNumberFormat(number)));
}
void ServantStatusListViewManager::OnClickListViewExp() {
    if (initMode == InitMode::INPUT) tellNumber("SERVANT_STATUS_TOTAL_EXP", mainInfo->Exp());
}
void ServantStatusListViewManager::OnClickListViewEquipExp() {
    if (initMode != InitMode::INPUT) return;
    if (!mainInfo->IsEquip()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    tellNumber("SERVANT_STATUS_TOTAL_EXP", mainInfo->EquipExp());
}
void ServantStatusListViewManager::OnClickListViewFriendship() {
    // Without a collection entry there is no total, and the tap is ignored without a sound.
    if (initMode == InitMode::INPUT && mainInfo->UserServantCollection())
        tellNumber("SERVANT_STATUS_TOTAL_FRIENDSHIP", mainInfo->UserServantCollection()->friendship);
}
}
