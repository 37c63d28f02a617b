/*
 * Runs the header bar as a whole: what it shows for each screen, how it slides in and out, and
 * when it takes touches. At the start it loads the atlases, sizes the pictures and hides the parts
 * for events; while shown it drives the turning event area. A screen hands over its state machine,
 * a title kind and a look for the back button, and events sent later go to the machine handed over
 * last. Some values, such as the depth and visibility of the particles, can be set before their
 * object exists; they are kept and applied when it has loaded.
 */
#include "game/header/title_info_control.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "engine/scene/resources.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "game/assets/asset_data.h"
#include "game/common/format_text.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/ui/easing_object.h"
#include "game/common/ui/notice_number_component.h"
#include "game/effect/common_effect_manager.h"
#include "game/header/title_info_event_info.h"
#include "game/header/title_info_event_item.h"
#include "game/header/title_info_event_league_vs.h"
#include "game/header/title_info_event_raid_boss_old.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
// RecallHeaderFade is also named as a string by the fade of the title, so a renamed method has to
// be changed in both places.
FIELDS(TitleInfoControl, backBtnBgSprite, backBtnSprite, backBtn, titleImg, headerBgImg, mDebugBtn, particlePrefabNames,
       particlePanelDepth, commonAtlas, terminalAtlas, mBlockMaskPrefab, mBlockMaskParent, helpBtn, mEventBgSp,
       mEventItemEventBtn, mEventRoot, mEventAlphaAnimRoot, alphaAnimChangeBtn, defeatCntAlphaAnimChangeBtn, towerRoot,
       eventUIRoot, mEventBgTexture, noticeNumberPrefab, mTitleInfoEventItemPrefab, mTitleInfoEventRaidBossOldPrefab,
       mBossStatusGrid, mTimeStatusGrid, infoText)
CALLABLE(TitleInfoControl, (changeTitleInfo, bool, TitleKind, int32_t), sendEvent, FrameIn, FrameOut, SetTouchEnable,
         SetHelpBtn, OnClickHelpBtn, RecallHeaderFade, (OnClickEventBtn), OnClickEventAlphaAnimChangeBtn,
         OnPressEventAlphaAnimChangeBtn, OnReleaseEventAlphaAnimChangeBtn)

using ImageId = TutorialFlag::ImageId;
using TitleKind = TitleInfoControl::TitleKind;

// OnClickHelpBtn opens the image next to the current kind; for a kind without an entry a click
// makes no sound and opens nothing.
static const std::pair<TitleKind, ImageId> _helpDispImageList[] = {
    {TitleKind::FORMATION, ImageId::FORMATION_TOP},
    {TitleKind::COMBINE, ImageId::COMBINE_TOP},
    {TitleKind::SHOP, ImageId::SHOP_TOP},
    {TitleKind::EVENT_REWARD, ImageId::EVENT_REWARD},
    {TitleKind::EVENT_BOX_GACHA, ImageId::EVENT_GACHA},
    {TitleKind::EVENT_MISSION, ImageId::EVENT_MISSION},
    {TitleKind::EVENT_RAID, ImageId::EVENT_RAID},
};

// ---- its life
void TitleInfoControl::wake() {
    InitAtlas(); // first: sizes follow the pictures
    if (!backBtnBgSprite) backBtnBgSprite = backBtnTouch()->get<Sprite>();
    if (auto back = backBtnBgSprite ? backBtnBgSprite->get<UICommonButton>() : nullptr) // it leads a step further then
        back->onClick.add([back] { Pointer::isNew(back->gameObject()); });
    if (backBtnBgSprite) {
        backBtnBgSprite->makePixelPerfect();
        backBtnBgSprite->gameObject().localPosition({BACK_BTN_SP_BASE_X, 0, 0});
    }
    if (headerBgImg) fitHeaderBg(*headerBgImg);
    if (mEventBgSp) mEventBgSp->gameObject().isActive(false);
    if (mEventRoot) mEventRoot->isActive(false);
    if (towerRoot) towerRoot->isActive(false);
    if (mDebugBtn) mDebugBtn->gameObject().isActive(false);
    SetLocalPositionY(gameObject(), BASE_Y);
    for (auto button : {alphaAnimChangeBtn.get(), defeatCntAlphaAnimChangeBtn.get()}) { // held, it stops the turns
        if (!button) continue;
        PointerListener::on(*button).onPress = whileAlive([this](bool isPressed) {
            isPressed ? OnPressEventAlphaAnimChangeBtn() : OnReleaseEventAlphaAnimChangeBtn();
        });
    }
    SetParticle();
    SetActiveEventInfo(false, ScreenFlag{}, 0, 0);
}

void TitleInfoControl::InitAtlas() {
    // The atlases are loaded once and kept, because setTitleImg searches them by sprite name. A
    // title without an atlas starts with the first of them.
    if (titleNameAtlas.empty()) {
        for (auto& path : Resources::names("CommonUI/Atlas")) {
            if (auto atlas = Atlas::load(path)) titleNameAtlas.push_back(atlas);
        }
    }
    if (!titleImg->atlas() && !titleNameAtlas.empty()) titleImg->atlas(titleNameAtlas[0]);
    if (!terminalAtlas) terminalAtlas = Atlas::load("Terminal/Atlas/TerminalAtlas");
    if (mEventBgSp && !mEventBgSp->atlas()) mEventBgSp->atlas(terminalAtlas);
}

void TitleInfoControl::enable() {
    InitEventAlphaAnim();
    if (backBtnBgSprite) AndroidBackKeyManager::AddBackBtn(&backBtnBgSprite->gameObject());
    loadSkin();
}

void TitleInfoControl::update() {
    UpdateEventAlphaAnim();
    InfoTextUpdate();
}

void TitleInfoControl::lateUpdate() { // the icon follows the button's states
    if (backBtnBgSprite) backBtnSprite->colour(backBtnBgSprite->colour());
}

void TitleInfoControl::destroyed() {
    // The sprites let go of their atlases before the lists are emptied, so that none of these
    // references is left.
    if (titleImg) titleImg->atlas(nullptr);
    if (mEventBgSp) mEventBgSp->atlas(nullptr);
    titleNameAtlas.clear();
    terminalAtlas = nullptr;
    releaseAssetData();
}

// ---- what every screen sets
void TitleInfoControl::setTitleInfo(StateMachine* fsm, bool isShow, const std::string&, TitleKind titleKind) {
    // The icon here is the one for the terminal in either case; isShow decides just whether the
    // button is seen. From now on sendEvent reaches this state machine.
    activeSceneFSM = fsm;
    setBackBtnSprite(false);
    SetBackBtn(isShow);
    setTitleImg(titleKind, true);
}
void TitleInfoControl::setTitleInfo(StateMachine* fsm, BackKind backKind, TitleKind titleKind) {
    activeSceneFSM = fsm;
    changeTitleInfo(backKind, titleKind);
}
void TitleInfoControl::changeTitleInfo(BackKind backKind, TitleKind titleKind) {
    setBackBtnSprite(backKind);
    setTitleImg(titleKind, true);
}
void TitleInfoControl::changeTitleInfo(bool isBack, TitleKind titleKind, int32_t titleNameParam) {
    // Shows the button whatever the arguments, with isBack choosing the icon, and leaves the state
    // machine of the last setTitleInfo in place.
    SetBackBtn(true);
    setBackBtnSprite(isBack);
    setTitleImg(titleKind, true, titleNameParam);
}

// ---- the back button
GameObject* TitleInfoControl::backBtnTouch() const { return backBtnSprite->gameObject().parent(); }

// The size is taken after the name, from the new picture. Just x is moved, because the icons need
// different places on the same button while their height stays.
Sprite& TitleInfoControl::backIcon(const char* spriteName, float x) {
    backBtnSprite->spriteName(spriteName);
    backBtnSprite->makePixelPerfect();
    SetLocalPositionX(backBtnSprite->gameObject(), x);
    return *backBtnSprite;
}

void TitleInfoControl::enableBackButton(bool isEnable) {
    if (auto button = backBtnBgSprite ? backBtnBgSprite->get<UICommonButton>() : nullptr)
        button->SetColliderEnable(isEnable, true);
}

void TitleInfoControl::SetBackBtn(bool isShow) {
    backBtn->isActive(isShow);
    if (!backBtnBgSprite) return;
    backBtnBgSprite->spriteName("icon_return_bg");
    backBtnBgSprite->makePixelPerfect();
    // The slide is forced, so a button that was sliding or had slid out ends at x 0 without a
    // visible move.
    SlideFrame_BackBtn(true, true);
}

void TitleInfoControl::setBackBtnSprite(bool isDispBack) {
    if (isDispBack)
        backIcon("img_return_modoru", BACK_BTN_SP_BASE_X);
    else
        backIcon("img_return_terminal", BACK_BTN_SP_TERMINAL_X);
    enableBackButton(true);
}

void TitleInfoControl::setBackBtnSprite(BackKind backKind) {
    bool isShown = backKind == BackKind::BACK || backKind == BackKind::CLOSE || backKind == BackKind::TERMINAL;
    SetBackBtn(isShown);
    enableBackButton(isShown);
    if (backKind == BackKind::BACK) backIcon("img_return_modoru2", BACK_BTN_SP_BASE_X);
    if (backKind == BackKind::CLOSE) backIcon("img_return_modoru", BACK_BTN_SP_BASE_X);
    if (backKind == BackKind::TERMINAL) backIcon("img_return_terminal", BACK_BTN_SP_TERMINAL_X);
}

void TitleInfoControl::setBackBtn_Terminal(bool isDispBack) {
    if (backBtnBgSprite) backBtnBgSprite->gameObject().isActive(true);
    SlideFrame_BackBtn(true, false);
    if (isDispBack) return setBackBtnSprite(true);
    backIcon("img_return_info", BACK_BTN_SP_BASE_X);
    // This comes after the slide and hides the info button again; the first line of the method
    // shows it on the next call.
    if (BalanceConfig::IsIOS_Examination && backBtnBgSprite) backBtnBgSprite->gameObject().isActive(false);
}

void TitleInfoControl::setBackBtnEnable(bool isEnable) {
    // The button takes its disabled state along with the collider; setBackBtnColliderEnable blocks
    // touches too but keeps the normal state.
    if (auto button = backBtn->getBelow<UICommonButton>())
        button->SetState(isEnable ? Button::State::Normal : Button::State::Disabled, true);
    if (auto collider = backBtnTouch()->get<Collider>()) collider->isEnabled(isEnable);
}

void TitleInfoControl::setBackBtnColliderEnable(bool isEnable) {
    if (auto collider = backBtnTouch()->get<Collider>()) collider->isEnabled(isEnable);
    if (auto button = backBtn->getBelow<UICommonButton>()) button->SetState(Button::State::Normal, true);
}

void TitleInfoControl::SetBackBtnAct(Callback action) {
    auto button = backBtnBgSprite ? backBtnBgSprite->get<Button>() : nullptr;
    if (!button) return;
    // Removing the handler kept from the last call leaves one action of this kind on the button,
    // while handlers from elsewhere, such as the one wake adds, stay.
    button->onClick.remove(backBtnAct);
    backBtnAct = button->onClick.add(std::move(action));
}

void TitleInfoControl::SlideFrame_BackBtn(bool isFrameIn, bool isForce) {
    if (!backBtnBgSprite) return;
    auto& object = backBtnBgSprite->gameObject();
    // Out means one width to the left: a button 120 wide slides between -120 and 0. Unless forced,
    // it starts from the opposite end, and a button already at its target isn't moved.
    float out = -backBtnBgSprite->size().x, target = isFrameIn ? 0 : out;
    if (!isForce && object.localPosition().x == target) return;
    if (!isForce) SetLocalPositionX(object, isFrameIn ? out : 0);
    auto place = object.localPosition();
    place.x = target;
    PositionTween::begin(object, isForce ? 0 : BACK_BTN_MV_SPD_TIME, place).ease = Ease::OutSine;
}

void TitleInfoControl::sendEvent(const std::string& eventName) {
    if (!activeSceneFSM) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    activeSceneFSM->send(eventName);
}

// ---- in and out
bool TitleInfoControl::SlideFrame(bool isFrameIn, bool isForce) {
    // Returns whether a move has begun; false means the header was at its target already or was
    // put there at once. The league rows start their own animation before that, even when the
    // header itself doesn't move.
    float target = isFrameIn ? BASE_Y : FRAME_OUT_POS_Y, from = isFrameIn ? FRAME_OUT_POS_Y : BASE_Y;
    for (auto& row : leagueVsStatusList) {
        if (row) isFrameIn ? row->SetEntryAnim() : row->FadeOut();
    }
    auto& mover = gameObject().ensure<MoveObject>();
    // Being forced, or already there, also ends a move under way, whose flag would otherwise stay
    // set.
    if (isForce || gameObject().localPosition().y == target) {
        mIsMovingFrameInOut = false;
        mover.Stop();
        SetLocalPositionY(gameObject(), target);
        return false;
    }
    auto place = gameObject().localPosition();
    auto time = TerminalPramsManager::GetIntpTime_AutoResume(FRAME_IN_OUT_MV_SPD_TIME);
    mIsMovingFrameInOut = true;
    // Each step writes y alone, so an x set meanwhile isn't lost. The last step writes the exact
    // target, which the comparison above needs to see that the header is there.
    mover.Play({place.x, from, place.z}, {place.x, target, place.z}, time,
               whileAlive([this] { SetLocalPositionY(gameObject(), get<MoveObject>()->Now().y); }),
               whileAlive([this, target] {
                   SetLocalPositionY(gameObject(), target);
                   mIsMovingFrameInOut = false;
               }),
               0, Easing::TYPE::EXPONENTIAL_OUT);
    return true;
}

bool TitleInfoControl::FrameIn(bool isForce) {
    bool isMoving = SlideFrame(true, isForce);
    if (isMoving) InitEventAlphaAnim();
    return isMoving;
}
bool TitleInfoControl::FrameOut(bool isForce) { return SlideFrame(false, isForce); }

void TitleInfoControl::SetTouchEnable(bool isEnable) {
    // The mask is made at the first call and is active while touches are off. It keeps no count: a
    // single true lifts every earlier false.
    if (!mBlockMask && mBlockMaskPrefab && mBlockMaskParent) {
        mBlockMask = createObject(mBlockMaskPrefab, mBlockMaskParent);
        mBlockMask->localPosition({});
    }
    if (mBlockMask) mBlockMask->isActive(!isEnable);
}

// ---- help
void TitleInfoControl::SetHelpBtn(bool isShow) {
    if (helpBtn) helpBtn->isActive(isShow);
}
void TitleInfoControl::SetHelpBtnPos(float x, float y, float z) {
    if (helpBtn) helpBtn->localPosition({x, y, z});
}
void TitleInfoControl::SetHelpBtnColliderEnable(bool isEnable) {
    if (auto collider = helpBtn ? helpBtn->get<Collider>() : nullptr) collider->isEnabled(isEnable);
}
void TitleInfoControl::OnClickHelpBtn() {
    for (auto& [kind, image] : _helpDispImageList) {
        if (kind != nowTitleKind) continue;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        CommonUI::Instance()->OpenTutorialImageDialog(image, TutorialFlag::Id(-1), [] {});
        return;
    }
}

// ---- its looks
void TitleInfoControl::setDepth(int32_t depth) {
    if (auto panel = get<Panel>()) panel->depth(depth);
}
void TitleInfoControl::setBackBtnDepth(int32_t depth) {
    if (auto panel = backBtn->get<Panel>()) panel->depth(depth);
}

void TitleInfoControl::loadSkin() { // each time it is shown: changes of scenes give skins back
    auto dress = [this] {
        // Looked at when the skin arrives, not when it is asked for, so the background of a map
        // set in the meantime isn't replaced.
        if (!headerBgImg || headerWarId > 0) return;
        headerBgImg->enable();
        fitHeaderBg(*headerBgImg);
    };
    if (headerBgImg) AtlasManager::LoadUISkin(whileAlive(dress), AtlasManager::SkinType::TERMINAL);
}
void TitleInfoControl::setHeaderBgImg(int32_t warId) {
    headerWarId = warId;
    if (headerBgImg) {
        // A war id below 1 stands for the usual background with particles; a map gets its own
        // background without them.
        if (warId < 1)
            headerBgImg->enable();
        else
            SetMapBgHeaderSp(*headerBgImg, warId);
        fitHeaderBg(*headerBgImg);
    }
    setDispParticleObj(warId < 1);
}

void TitleInfoControl::SetMapBgHeaderSp(Sprite& sprite, int32_t warId) {
    // War 100 asks for the prefix followed by 100. If the sprite's atlas then lacks that name, the
    // common one gives a default picture, so the header isn't left empty.
    auto name = MAP_HEADER_BG_SPNAME_PREFIX + std::to_string(warId);
    AtlasManager::SetBanner(&sprite, name);
    if (sprite.atlas() && sprite.atlas()->has(name)) return;
    sprite.atlas(commonAtlas);
    sprite.spriteName(MAP_HEADER_BG_DEFAULT_SPNAME);
}

// A strip, which is no wider than it is high, is drawn across the whole screen. Any other picture stays as it is.
void TitleInfoControl::fitHeaderBg(Sprite& sprite) {
    constexpr float HeaderWidth = 1056;
    // The picture's own size has to come back first: a 32 by 64 strip is stretched to 1056 by 64,
    // and measured again in that state it would count as wide. A square picture counts as a strip
    // too.
    sprite.makePixelPerfect();
    if (sprite.size().x <= sprite.size().y) sprite.size({HeaderWidth, sprite.size().y});
}

void TitleInfoControl::SetParticle() {
    // The names are listed by UI flag: for "a,b", flag 1 gives b. A flag beyond the list, or an
    // empty name, means no new particles, and particles that exist are kept.
    auto names = script::split(particlePrefabNames, ',');
    auto skin = size_t(ServantCommentManager::GetUiFlag());
    if (particleObj || skin >= names.size() || names[skin].empty()) return;
    CommonEffectManager::LoadSkinEffects(whileAlive([this, name = names[skin]] {
        // Asked again because an earlier call may have made the particles while this one waited.
        if (!particleObj) particleObj = CommonEffectManager::SetSkinEffect(name, &gameObject());
        if (!particleObj) return;
        particleObj->localPosition({0, PARTICLE_Y, 0});
        particleObj->isActive(isParticleShown_);
        SetParticleDepth(particlePanelDepth);
    }));
}
void TitleInfoControl::setDispHeader(bool isDisp) {
    setDispParticleObj(isDisp);
    MainMenuBar::setMenuActive(isDisp);
    titleImg->gameObject().isActive(isDisp);
    if (headerBgImg) headerBgImg->gameObject().isActive(isDisp);
    backBtn->isActive(isDisp);
}
void TitleInfoControl::SetParent(GameObject* parent) {
    gameObject().parent(parent);
    // Place, turn and size are reset, as they would otherwise carry over into the new parent's
    // space; a header that had slid out is in afterwards.
    gameObject().localPosition({0, BASE_Y, 0});
    gameObject().localEulerAngles({});
    gameObject().localScale(Vec3(1));
}
void TitleInfoControl::setDispParticleObj(bool isDisp) {
    // Kept for particles still being loaded; SetParticle applies the kept value once they exist.
    // The depth below works likewise.
    isParticleShown_ = isDisp;
    if (particleObj) particleObj->isActive(isDisp);
}
void TitleInfoControl::SetParticleDepth(int32_t depth) {
    particlePanelDepth = depth;
    if (auto panel = particleObj ? particleObj->get<Panel>() : nullptr) panel->depth(depth);
}
}
