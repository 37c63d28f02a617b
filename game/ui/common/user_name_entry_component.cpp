/*
 * Lets a new player type a name and choose between two figures, then sends both. Opening fills the
 * texts, builds the carousel and figures, and lifts the mask once the first figure is ready. From
 * then on, typing switches the confirm button and the position of the scroll view sets the gender,
 * which the confirm window and the request both read. Success fades to black, destroys the figures
 * and calls the caller back; a failure empties the field for another try.
 */
#include "game/ui/common/user_name_entry_component.h"
#include "engine/view/button.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "engine/view/text.h"
#include "engine/view/text_input.h"
#include "game/assets/master_figure_managers.h"
#include "game/common/manager_config.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/net/network_manager.h"
#include "game/net/requests/user_name_change_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/gender_select_control.h"
#include "game/ui/list/ui_line_input.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/command_spell_icon.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(UserNameEntryComponent, entryNameInput, confirmBtn, confirmTxt, masterFigureBaseList, scrollView, loopCtr,
       cmdSpellIconFemale, cmdSpellIconMale, mInfoLabelMain, mInfoLabelSub, mInfoLabelInput, mInfoLabelFlick,
       mArrowRightRoot, mArrowLeftRoot, backSkinSprite)
CALLABLE(UserNameEntryComponent, onChangeInput, onClickInput, onClickArrow, OnCenterOnChildFinished)

namespace {
constexpr float FadeTime = 0.2f;
constexpr int32_t Male = int32_t(Gender::Type::MALE), Female = int32_t(Gender::Type::FEMALE);

// True for an empty text too. The wide and the unbroken space take several bytes in UTF-8, which
// isspace cannot judge one by one, so they are cut out first. The cast keeps bytes above 127 from
// reaching isspace as negative numbers, which it does not allow.
bool isBlank(const std::string& text) {
    std::string rest = text;
    for (std::string_view space : {"　", "\xC2\xA0"}) { // wide and unbroken ones
        for (size_t at; (at = rest.find(space)) != rest.npos;) rest.erase(at, space.size());
    }
    return std::ranges::all_of(rest, [](char c) { return std::isspace(uint8_t(c)); });
}
}

bool UserNameEntryComponent::isAcceptable(const std::string& name) {
    // In UTF-8 a byte from 0xF0 on begins a character of four bytes, that is, one from U+10000
    // upwards.
    bool hasRareSigns = std::ranges::any_of(name, [](char c) { return uint8_t(c) >= 0xF0; }); // emoji, for instance
    // The last check looks at the name after its tags are replaced: one that looks filled but
    // leaves only blanks is turned down.
    return !isBlank(name) && !hasRareSigns && name.find('\n') == name.npos &&
           !isBlank(LocalizationManager::ReplaceNameTag(name, false));
}

// An empty or blank field gets the usual hint, not a complaint, since the player has not typed
// anything yet. "A\nB" does get the complaint.
std::string UserNameEntryComponent::hint(const std::string& name, std::string_view usual) {
    return text(isAcceptable(name) || isBlank(name) ? usual : "INPUT_NAME_UNUSABLE");
}

void UserNameEntryComponent::open(Callback closed_act) {
    mClosedAct_ = std::move(closed_act);
    TextInput::hasInputMethod(true);
    wearBackSkin(backSkinSprite);
    mInfoLabelMain->text(text("INPUT_NAME_ANNOUNCE"));
    mInfoLabelSub->text(text("INPUT_NAME_INFO"));
    mInfoLabelFlick->text(text("SELECT_FIGURE_INFO"));
    setEntry();
    entryNameInput->Init();
    entryNameInput->SetInputEnable(true);
    if (auto input = entryNameInput->get<TextInput>()) input->onChange.add(this, "onChangeInput");
    // Lifts the mask. It is handed to the first figure as its callback, or called at the end of
    // open when there is no such figure to wait for.
    auto uncover = [] {
        if (auto hub = CommonUI::Instance()) hub->maskFadein(FadeTime);
    };
    if (auto outfit = table<EquipMaster>().getEntityFromId(1)) { // before the figure, which uncovers the screen
        cmdSpellIconFemale->SetChangeCmdSpellData(outfit->femaleSpellId);
        cmdSpellIconMale->SetChangeCmdSpellData(outfit->maleSpellId);
    }
    bool isFigureAwaited = false; // the first one, who is seen at once
    // Starts behind the figures that already exist, so opening again without close makes no second
    // set.
    for (size_t i = masterFigureList_.size(); i < masterFigureBaseList.size(); ++i) {
        // Even places are female and odd ones male; update and the first setCmdSpellImg below
        // count on the same order.
        auto gender = i % 2 ? Gender::Type::MALE : Gender::Type::FEMALE;
        auto figure = MasterFullFigureManager::CreatePrefab(
            &masterFigureBaseList[i], UIMasterFullFigureRender::USER_SELECT, gender, 0, 1, i ? Callback() : uncover);
        if (!figure) continue;
        masterFigureList_.push_back(&figure->gameObject());
        // Stays false when the first figure could not be made or was there before. No callback
        // would come then, and the screen would remain covered without the direct call below.
        isFigureAwaited |= i == 0;
    }
    for (auto icon : {cmdSpellIconFemale.get(), cmdSpellIconMale.get()}) icon->SetSize({120, 120});
    setCmdSpellImg(Female);
    // Run once by hand, so the confirm button and the hint fit the field before the first change.
    onChangeInput();
    if (!isFigureAwaited) uncover();
}
void UserNameEntryComponent::setEntry() {
    // At least 1, because update divides by it.
    cellWidth_ = std::max(loopCtr->itemSize, 1);
    centerChild_ = &loopCtr->gameObject().ensure<CenterOnChild>();
    centerChild_->onFinished.add(this, "OnCenterOnChildFinished");
    int32_t index = 0;
    for (auto cell : loopCtr->gameObject().children()) {
        if (auto control = cell->get<GenderSelectControl>()) control->setIdx(index);
        // Counts cells without a control as well, so an index is the cell's place in the row.
        ++index;
    }
}
void UserNameEntryComponent::close() {
    for (auto& figure : masterFigureList_) destroy(figure);
    masterFigureList_.clear();
}

// The form with its tags replaced; it is what the confirm window shows and what is sent.
std::string UserNameEntryComponent::name() const {
    return LocalizationManager::ReplaceNameTag(entryNameInput->GetText(), true);
}
void UserNameEntryComponent::enableConfirm(bool isEnabled) {
    confirmBtn->isEnabled(isEnabled);
    confirmTxt->colour(isEnabled ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1));
}
void UserNameEntryComponent::onChangeInput() {
    auto typed = entryNameInput->GetText();
    enableConfirm(isAcceptable(typed));
    mInfoLabelInput->text(hint(typed, "INPUT_NAME_LIMIT_NUM"));
}

// ---- the carousel: the figures alternate
void UserNameEntryComponent::update() {
    // The distance scrolled, in cells, whichever way. With cells 400 wide, x = -500 is 1.25,
    // rounds to 1 and means male; x = -700 is 1.75, rounds to 2 and means female again.
    float cells = std::abs(scrollView->gameObject().localPosition().x) / float(cellWidth_);
    setCmdSpellImg(int64_t(std::nearbyint(cells)) % 2 ? Male : Female);
}
void UserNameEntryComponent::setCmdSpellImg(int32_t gtype) {
    // Does nothing when the gender stays the same, since update calls this again and again.
    if (std::exchange(genderType_, gtype) == gtype) return;
    cmdSpellIconFemale->gameObject().isActive(gtype == Female);
    cmdSpellIconMale->gameObject().isActive(gtype != Female);
}
void UserNameEntryComponent::onClickArrow() { // there are two: both arrows lead to the other one
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    for (auto cell : loopCtr->gameObject().children()) {
        auto control = cell->get<GenderSelectControl>();
        // Moves to the first cell of the other gender. genderType_ is left alone here; it follows
        // from the scrolling.
        if (control && control->getGenderType() != genderType_) return centerChild_->centerOn(cell);
    }
}
void UserNameEntryComponent::OnCenterOnChildFinished() {
    auto cell = centerChild_->centeredObject();
    // Once the carousel rests, the centred cell itself says which gender it is, without any
    // rounding.
    if (auto control = cell ? cell->get<GenderSelectControl>() : nullptr) setCmdSpellImg(control->getGenderType());
}

// ---- the answer
void UserNameEntryComponent::onClickInput() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    openConfirm();
}
void UserNameEntryComponent::openConfirm() {
    auto hub = CommonUI::Instance();
    if (!hub) return;
    auto gender = text(genderType_ == Male ? "ENTRY_GENDER_MAN" : "ENTRY_GENDER_WOMAN");
    hub->OpenConfirmDialog(text("CONFIRM_TITLE_MESSAGE"),
                           LocalizationManager::Format("CONFIRM_INFO_MESSAGE", gender, withoutMarkup(name())),
                           whileAlive([this](bool res) { endConfirm(res); }));
}
// The window closes for either answer; a yes starts the request first.
void UserNameEntryComponent::endConfirm(bool res) {
    if (res) requestUserNameChange();
    if (auto hub = CommonUI::Instance()) hub->CloseConfirmDialog();
}
void UserNameEntryComponent::requestUserNameChange() {
    // Button and field are both locked, so the name can be neither sent twice nor altered while
    // the request runs.
    enableConfirm(false);
    entryNameInput->SetInputEnable(false);
    // Without a login there is no account to rename: name and gender are written down for the
    // signup, and the flow goes on as if the server had said ok.
    if (ManagerConfig::UseMock || !NetworkManager::IsLogin()) {
        NetworkManager::SetSignup(name(), genderType_);
        NetworkManager::WriteSignup();
        return callbackUserNameChange("ok");
    }
    NetworkManager::getRequest<UserNameChangeRequest>(whileAlive([this](const std::string& result) {
        callbackUserNameChange(result);
    }))->beginRequest(name(), genderType_, "", 1);
}
void UserNameEntryComponent::callbackUserNameChange(const std::string& result) {
    if (result != "ok") {
        // The button is not released here: an empty name is not acceptable, so it comes back with
        // the next usable one.
        if (auto input = entryNameInput->get<TextInput>()) input->value("");
        return entryNameInput->SetInputEnable(true);
    }
    // Where the player's data exists, its name and gender replace the stored signup; without it,
    // what was written before the callback stands.
    if (auto player = UserGameMaster::getSelfUserGame()) {
        NetworkManager::SetSignup(player->name, player->genderType);
        NetworkManager::WriteSignup();
    }
    // Handed to the fade, so that the figures vanish behind the black screen and not in view.
    // Without a hub there is no fade, and it runs at once.
    auto end = whileAlive([this] {
        close();
        callOnce(mClosedAct_);
    });
    if (auto hub = CommonUI::Instance())
        hub->maskFadeout(MaskFade::Kind::BLACK, FadeTime, end);
    else
        end();
}
}
