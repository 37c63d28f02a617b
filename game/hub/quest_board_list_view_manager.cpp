/*
 * Fills the hub's list with rows for quests and moves it on and off the screen, with a folder's
 * picture behind it. CreateList turns quests into items and fits the window to them. SetMode then
 * starts a movement, which ends in a second SetMode with a resting mode, and that one calls the
 * caller back. Slides, fades and picture loads end in callbacks, so mIsDoing_Slide and mFaded
 * carry the state from one step to the next. LoadAsset belongs before CreateList, which hands the
 * loaded mark to the rows, while update runs the blending cycle they share.
 */
#include "game/hub/quest_board_list_view_manager.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/graphics.h"
#include "engine/view/texture.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/common/ui/slide_fade_object.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
FIELDS(QuestBoardListViewManager, mTerminalScene, mTerminalList, mNoneLabel, mFolderBg)
CALLABLE(QuestBoardListViewManager, OnClickListView, RemoveTempBG)
static constexpr float FADE_TIME = MeridelSceneManager::DEFAULT_FADE_TIME;
// The spacers in CreateList and the limit in SetFocusItem both rest on this number, so they change
// together.
static constexpr int32_t SEEN_ROWS = 3;

void QuestBoardListViewManager::wake() {
    // Has to be read before CreateList, which overwrites size.y. Later lists are placed from this
    // first height, so their upper edge does not wander from one list to the next.
    mBaseClipRange = gameObject().size.y;
    mBoxCollider = &gameObject().ensure<Collider>();
    // Taps stay off until SetMode reaches INPUT.
    mBoxCollider->isEnabled(false);
    showNoneLabel(false);
    slide();
}
SlideFadeObject& QuestBoardListViewManager::slide() { return gameObject().ensure<SlideFadeObject>(); }
// Switches the label's parent, so whatever else hangs there goes with it. A label without a parent
// is left as it is.
void QuestBoardListViewManager::showNoneLabel(bool isShown) {
    if (mNoneLabel && mNoneLabel->gameObject().parent()) mNoneLabel->gameObject().parent()->isActive(isShown);
}

// ---- rows
void QuestBoardListViewManager::CreateList(InfoKind info_kind,
                                           const MapControl::Nodes<MapControl::QuestInfo>& qinf_list, float pos_itvl_y,
                                           float clip_w) {
    ListViewManager::CreateList(0);
    // One pitch more than there are spacers behind a long list. When its last row has come up to
    // the top, that row and the spacers fill the window exactly.
    float height = float(QuestBoardListViewItemDraw::SCRL_OBJ_DUMMY_NUM + 1) * pos_itvl_y;
    gameObject().size.y = height;
    if (mBoxCollider) mBoxCollider->size({gameObject().size.x, height, 0});
    if (scrollView && scrollView->panel()) { // the upper edge stays where the layout has it
        auto& panel = *scrollView->panel();
        auto region = panel.baseClipRegion();
        auto rim = panel.clipSoftness().y; // where the row above fades: it tells that there is one
        // The region is given by its centre. With a base height of 600 and a list height of 450
        // the centre lies at 75, so the upper edge is at 75 + 225 = 300, just where half of 600
        // puts it. The rim is added on both sides and leaves the centre alone.
        panel.baseClipRegion({region.x, (mBaseClipRange - height) / 2, clip_w, height + 2 * rim});
        clipOffset = {region.x, (mBaseClipRange - height) / 2};
        clipRange = {clip_w * 2, height + float(QuestBoardListViewItemDraw::CLIP_RANGE_MARGIN)};
    }
    if (seed) {
        // Negative, because rows follow each other downwards.
        seed->arrangementPich = {seed->arrangementPich.x, -pos_itvl_y};
        auto place = seed->gameObject().localPosition();
        // Puts the first row's upper edge on that of the window: with a base of 600 and a pitch of
        // 150 its centre is at 225, and 225 + 75 = 300.
        seed->gameObject().localPosition({place.x, (mBaseClipRange - pos_itvl_y) / 2, place.z});
    }

    mResetConsumeColor = false;
    mListCreatedTime = serverTime();
    auto map = mTerminalScene->TerminalMap();
    bool isMapShown = map && map->getDispRoot() && map->getDispRoot()->isActive();
    // Over a visible map the list moves faster. Both times are fixed here and hold until the next
    // CreateList, even if the map is shown or hidden in between.
    infoTime = isMapShown ? MAP_INTO_TIME : INTO_TIME;
    exitTime = isMapShown ? MAP_EXIT_TIME : EXIT_TIME;
    mAlphaAnimCnt = 0;
    SyncReferenceTime = float(world().clock.time);
    showNoneLabel(qinf_list.empty());
    if (mNoneLabel) mNoneLabel->text(text("QUEST_NONE"));

    for (auto& quest : qinf_list) {
        // Looked up for STORY alone; for other kinds war stays null and the row keeps the kind it
        // was given. As VORSA, a tap on the row goes to Click_Quest instead of Click_Shortcut.
        auto war = info_kind == InfoKind::STORY && quest->WarInfo() ? quest->WarInfo()->GetMine() : nullptr;
        bool isInFolder = war && war->HasFlag(WarEntity::Flag::STORY_SHORTCUT); // it has no place to jump to
        itemList.add(make<QuestBoardListViewItem>(ItemSum(), isInFolder ? InfoKind::VORSA : info_kind, quest,
                                                  isInFolder ? Ptr<GameObject>() : blackMark));
    }
    // Room behind the last row lets it come up to the top. Few rows are all in view, and stand still.
    constexpr int32_t Room = QuestBoardListViewItemDraw::SCRL_OBJ_DUMMY_NUM;
    // One to three rows are filled up to Room + 1, the height of the window, so nothing is left to
    // scroll: one row gets Room spacers, three get Room - 2. From four rows on it is Room again.
    // An empty list counts as one row.
    int32_t rows = ItemSum(), spacers = rows > SEEN_ROWS ? Room : Room + 1 - std::max(rows, 1);
    // Spacers are items without a quest; OnClickListView knows them by that.
    for (int32_t i = 0; i < spacers; ++i)
        itemList.add(make<QuestBoardListViewItem>(ItemSum(), info_kind, nullptr, blackMark));
    SortItem(-1, false, -1);
}
void QuestBoardListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem&) {
    // Covers rows whose object is set up after the mode was chosen. RequestListObject does the
    // same for those that exist at the change.
    static_cast<QuestBoardListViewObject&>(obj).Init(initMode == InitMode::INPUT
                                                         ? QuestBoardListViewObject::InitMode::INPUT
                                                         : QuestBoardListViewObject::InitMode::VALID);
}
std::vector<QuestBoardListViewObject*> QuestBoardListViewManager::ObjectList() const {
    std::vector<QuestBoardListViewObject*> cells;
    for (auto each : ListViewManager::ObjectList()) cells.push_back(static_cast<QuestBoardListViewObject*>(each));
    return cells;
}
void QuestBoardListViewManager::SetupDisp() {
    for (auto cell : ObjectList()) cell->SetupDisp();
}
void QuestBoardListViewManager::SetShowingInfo(int32_t idx, bool onOff) {
    auto item = GetItem(idx);
    // An item may have no view object at the moment; then there is nothing to switch.
    if (auto cell = item ? dynamic_cast<QuestBoardListViewObject*>(item->ViewObject()) : nullptr)
        cell->SetInfoShowing(onOff);
}
void QuestBoardListViewManager::SetShowingInfoAllOff() {
    for (auto cell : ObjectList()) cell->SetInfoShowing(false);
}

void QuestBoardListViewManager::SetFocusItem(int32_t item_index) {
    // Takes the spacers off again. Of 10 quests the highest top index is 10 - 3 = 7, so asking for
    // 9 shows rows 7, 8 and 9. A short list gives a negative number here and stays at 0.
    auto rows = ItemSum() - QuestBoardListViewItemDraw::SCRL_OBJ_DUMMY_NUM;
    MoveTopItem(std::min(item_index, std::max(rows - SEEN_ROWS, 0)), true);
}

// ---- coming and going
bool QuestBoardListViewManager::SetMode(InitMode mode, Callback end_act, bool isFade) {
    // Nothing interrupts a slide, EXIT starts from INPUT alone, and INTO from NONE alone. A list
    // resting in VALID therefore has to be set to INPUT before it can leave. The callback runs on
    // refusal too, so the return value is what tells the two apart.
    bool isRefused = mIsDoing_Slide || (mode == InitMode::EXIT && initMode != InitMode::INPUT) ||
                     (mode == InitMode::INTO && initMode != InitMode::NONE);
    if (isRefused) {
        Call(end_act);
        return false;
    }
    // Set before the request below, which chooses its way by initMode, as does bgAlphaFade.
    initMode = mode;
    IsInput(mode == InitMode::INPUT);
    if (mBoxCollider) mBoxCollider->isEnabled(isInput);
    bool isResting = mode == InitMode::INPUT || mode == InitMode::NONE;
    RequestListObject(std::move(end_act), isFade && !isResting);
    return true;
}
static bool isScreenCovered() { return CommonUI::Instance() && CommonUI::Instance()->maskFadeIsOnTop(); }
void QuestBoardListViewManager::RequestListObject(Callback end_act, bool isWhiteFade) {
    // While a movement runs the rows have the VALID look; they get INPUT when the closing SetMode
    // comes through here again.
    auto look = initMode == InitMode::NONE    ? QuestBoardListViewObject::InitMode::INVISIBLE
                : initMode == InitMode::INPUT ? QuestBoardListViewObject::InitMode::INPUT
                                              : QuestBoardListViewObject::InitMode::VALID;
    for (auto cell : ObjectList()) cell->Init(look);

    // Holds its own copy of end_act, so the moves in the cases below do not empty it.
    // SetMode(INPUT) ends in the default case, which calls end_act once the rows take input.
    Callback input = whileAlive([this, end_act] { SetMode(InitMode::INPUT, end_act); });
    switch (initMode) {
    case InitMode::INTO: slideIn(std::move(end_act)); break;
    case InitMode::EXIT: slideOut(std::move(end_act), isWhiteFade && !TerminalPramsManager::IsAuto()); break;
    case InitMode::FADE_IN:
        changeBG(whileAlive([this, input] {
            bgAlphaFade(0);
            // Has to be asked before showScreenAgain, which clears mFaded. Behind a cover a slide
            // would go unseen, so the list is simply put in its place.
            if (mFaded || isScreenCovered())
                slide().ResetPosition();
            else
                slide().SlideIn(OUT_POS_OFS_X, infoTime, 0, {}); // the player sees them come
            showScreenAgain(input);
            ResetAlphaAnimTime();
        }));
        break;
    case InitMode::FADE_OUT:
        showNoneLabel(false);
        if (isWhiteFade && !TerminalPramsManager::IsAuto() && CommonUI::Instance()) {
            // Stays set after the fade has ended: the screen is white until INTO or FADE_IN comes
            // to showScreenAgain, or ClearFadeIn drops it.
            mFaded = true;
            CommonUI::Instance()->maskFadeout(MaskFade::Kind::WHITE, FADE_TIME, input);
        } else {
            bgAlphaFade(0);
            input();
        }
        break;
    default: Call(end_act);
    }
}
void QuestBoardListViewManager::showScreenAgain(Callback shown) {
    // The exchange lets one white fade be lifted once. Without one, the callback runs at once.
    if (std::exchange(mFaded, false) && CommonUI::Instance())
        CommonUI::Instance()->maskFadein(FADE_TIME, std::move(shown));
    else
        Call(shown);
}
void QuestBoardListViewManager::slideIn(Callback end_act) {
    // Set before the picture is asked for, since that may take a while and another SetMode in
    // between has to be refused.
    mIsDoing_Slide = true;
    float time = isScreenCovered() ? 0 : infoTime;
    Callback isThere = whileAlive([this, end_act] {
        // Cleared first, or the next line would be refused as still sliding. A tutorial leaves the
        // list in VALID, without input.
        mIsDoing_Slide = false;
        SetMode(mTerminalScene->IsTutorialActive() ? InitMode::VALID : InitMode::INPUT, end_act);
    });
    changeBG(whileAlive([this, time, isThere] {
        float slideTime = mFaded ? 0 : time;
        bgAlphaFade(slideTime);
        comeWhole(slideTime, whileAlive([this, isThere] { showScreenAgain(isThere); }));
        ResetAlphaAnimTime();
    }));
}
// The player sees the rows come, and with their pictures: those are large, and a slow machine needs a moment for them.
void QuestBoardListViewManager::comeWhole(float time, Callback isThere) {
    // Kept in a member so that update can start the slide later. Until then mIsDoing_Slide is
    // already true, and the list waits outside.
    mComing = [this, time, isThere] { slide().SlideIn(OUT_POS_OFS_X, time, 0, isThere); };
    if (time <= 0 || !graphics().isOpen()) return callOnce(mComing); // a cover waits for them itself
    SetOutPosition();
    // Asking for the handle starts the loading now. Otherwise the rows, being off the screen,
    // might not ask before they slide in.
    for (auto widget : gameObject().allBelow<Widget>(false)) {
        if (auto texture = widget->texture()) texture->handle(); // its pixels are fetched at the first use
    }
    mComingSince = world().clock.realTime;
}
void QuestBoardListViewManager::slideOut(Callback end_act, bool isWhiteFade) {
    mIsDoing_Slide = true;
    showNoneLabel(false);
    // Order matters: the flag is cleared so that SetMode is not refused, and the picture is reset
    // before end_act runs. A RequestChangeBG made during the slide is lost in ResetBG; one made in
    // end_act holds.
    Callback isGone = whileAlive([this, end_act] {
        mIsDoing_Slide = false;
        ResetBG();
        SetMode(InitMode::NONE, end_act);
    });
    if (isWhiteFade && CommonUI::Instance()) {
        mFaded = true;
        // The list leaves in no time, but not before the white covers it.
        CommonUI::Instance()->maskFadeout(MaskFade::Kind::WHITE, FADE_TIME, whileAlive([this, isGone] {
                                              slide().SlideOut(OUT_POS_OFS_X, 0, 0, isGone);
                                          }));
    } else {
        float time = isScreenCovered() ? 0 : exitTime;
        bgAlphaFade(time);
        slide().SlideOut(OUT_POS_OFS_X, time, 0, isGone);
    }
}
void QuestBoardListViewManager::SetOutPosition() {
    // Counts from the initial position, not the present one, so calling it twice moves the list no
    // further.
    slide().SetPosition(slide().InitPosition() + Vec3(OUT_POS_OFS_X, 0, 0));
}

// ---- the picture behind it
static std::string pictureOf(int32_t id) { return formatText("Back/back{0}", id); }

bool QuestBoardListViewManager::isBgActive() const { return mFolderBg && mFolderBg->gameObject().isActive(); }
void QuestBoardListViewManager::changeBG(Callback callback) {
    // Switched on before the image is asked for, because the next condition goes by isBgActive. If
    // the request is turned down, the callback is called from here, so that slideIn and FADE_IN go
    // on.
    if (mFolderBg) mFolderBg->gameObject().isActive(mRequestedBGid >= 1);
    // Without its picture the list comes all the same.
    if (!isBgActive() || !mFolderBg->SetAssetImage(pictureOf(mRequestedBGid), callback)) Call(callback);
    // Behind the white nobody sees a half-faded copy vanish.
    if (mFaded) RemoveTempBG();
}
void QuestBoardListViewManager::bgAlphaFade(float time) {
    if (!isBgActive()) return;
    // Serves as the target alpha too: true is 1, false is 0.
    bool isComing = initMode == InitMode::INTO || initMode == InitMode::FADE_IN;
    AlphaTween::begin(mFolderBg->gameObject(), time, isComing).ease = isComing ? Ease::InQuad : Ease::OutQuad;
}
void QuestBoardListViewManager::ResetBG() {
    // The next list comes without a picture unless RequestChangeBG is called again.
    mRequestedBGid = 0;
    if (!mFolderBg) return;
    mFolderBg->gameObject().isActive(false);
    mFolderBg->ClearImage();
}
void QuestBoardListViewManager::RemoveTempBG() {
    if (mFolderBgTemp) destroy(&mFolderBgTemp->gameObject());
    mFolderBgTemp = nullptr;
}
void QuestBoardListViewManager::BGChangeEffect(int32_t bgID, int32_t effectType, float time) {
    // Changes the picture while the list stays. mRequestedBGid is not touched, so the next
    // changeBG goes by the last RequestChangeBG again.
    if (!mFolderBg) return;
    auto& picture = mFolderBg->gameObject();
    if (effectType == 0) time = 0;
    if (!isBgActive()) {
        if (bgID == 0) return;
        // The widget stays inactive until the picture has arrived, then starts from alpha 0; the
        // old content never flashes up.
        mFolderBg->SetAssetImage(pictureOf(bgID), whileAlive([this, time] {
                                     mFolderBg->alpha(0);
                                     mFolderBg->gameObject().isActive(true);
                                     AlphaTween::begin(mFolderBg->gameObject(), time, 1).ease = Ease::InQuad;
                                 }));
    } else if (bgID == 0) {
        if (effectType == 0)
            picture.isActive(false);
        else
            AlphaTween::begin(picture, time, 0).ease = Ease::OutQuad;
    } else if (effectType == 0) {
        mFolderBg->SetAssetImage(pictureOf(bgID));
    } else {
        // Cross-fade: a copy with the old picture lies on top and fades, while the new one is
        // loaded into the original beneath. A copy from an earlier change goes first, since the
        // member can hold just one.
        RemoveTempBG();
        auto copy = engine::createObject(&picture, picture.parent());
        mFolderBgTemp = copy->get<ExUITexture>();
        mFolderBgTemp->depth(mFolderBg->depth() + 1);
        mFolderBgTemp->mainTexture(mFolderBg->mainTexture());
        auto fade = whileAlive([this, time] {
            // The copy may have been removed while the picture was loading.
            if (!mFolderBgTemp) return;
            mFolderBgTemp->alpha(1);
            auto& tween = AlphaTween::begin(mFolderBgTemp->gameObject(), time, 0);
            tween.receiver = &gameObject();
            // Sent by name: it has to match the entry in CALLABLE above, or the copy would stay
            // after its fade.
            tween.message = "RemoveTempBG";
        });
        if (!mFolderBg->SetAssetImage(pictureOf(bgID), fade)) RemoveTempBG(); // it would lie over all that follows
    }
}

// ---- what all rows do together
void QuestBoardListViewManager::update() {
    constexpr double LongestWait = 6; // as behind a cover
    auto now = world().clock.realTime;
    // The time limit lets the list come even if some picture never finishes loading.
    if (mComing && (Texture::areAllLoaded() || now > mComingSince + LongestWait)) callOnce(mComing);
    // Halves the distance in each frame: 1, 0.5, 0.25 and so on. After seven frames it is about
    // 0.008, under the 0.01 at which the texts are changed below.
    mAlphaAnimNow += (mAlphaAnimTgt - mAlphaAnimNow) * ALPHA_ANIM_SPD_RATE;
    if (now - mAlphaAnimTimeOld >= ALPHA_ANIM_TIME_INTERVAL) {
        mAlphaAnimTgt = 0;
        mAlphaAnimTimeOld = now;
    }
    // Goes on just when the old texts have faded out; the rows change while they can't be seen.
    if (mAlphaAnimTgt > 0 || mAlphaAnimNow > 0.01f) return;
    mAlphaAnimNow = 0;
    mAlphaAnimTgt = 1;
    mAlphaAnimTimeOld = now;
    // Wraps at a common multiple of the lengths, so no row jumps: with 5 texts the last count
    // gives 4 and the next 0.
    mAlphaAnimCnt = (mAlphaAnimCnt + 1) % ALPHA_ANIM_COUNT_RESET_VAL;
    for (auto cell : ObjectList()) cell->OnChangeAlphaAnim();
    // Cleared after the rows were told, so that they can still ask for it in OnChangeAlphaAnim.
    mResetConsumeColor = false;
}
int32_t QuestBoardListViewManager::GetAlphaAnimCnt(int32_t length) const {
    // Zero is dealt with first, as it can't be a divisor. At a count of 7, a row with 3 texts
    // shows number 1.
    return length == 0 ? mAlphaAnimCnt : length == -1 ? 0 : mAlphaAnimCnt % length;
}
void QuestBoardListViewManager::ResetAlphaAnimTime() {
    // Fully visible, with the whole interval ahead: texts do not change just as the list arrives.
    mAlphaAnimNow = mAlphaAnimTgt = 1;
    mAlphaAnimTimeOld = world().clock.realTime;
}

// ---- the effect on chapters that are cleared for good
void QuestBoardListViewManager::LoadAsset(Callback onCompleteLoad) {
    // Empty data is not kept, but the callback still runs; the list then does without the mark.
    auto loaded = whileAlive([this, onCompleteLoad](const Ref<AssetData>& data) {
        if (data && !data->IsEmpty()) effectAssetData = data;
        setupBlackMark();
        Call(onCompleteLoad);
    });
    // Data already there still goes through the same steps, because a chapter may have been
    // cleared since and the mark be due now.
    if (effectAssetData)
        loaded(effectAssetData);
    else if (!AssetManager::loadAssetStorage(TERMINAL_EFFECT_PATH, loaded))
        Call(onCompleteLoad);
}
void QuestBoardListViewManager::setupBlackMark() {
    if (blackMark || !effectAssetData) return;
    // One cleared chapter of this sort is enough to fetch the mark, which all rows are given
    // alike.
    for (auto& war : table<WarMaster>().getEntitys()) {
        if (!war->IsBlackMarkWithClear() || !CondType::IsQuestClear(war->lastQuestId)) continue;
        blackMark = effectAssetData->GetObject<GameObject>("ef_blackpoint");
        return;
    }
}
void QuestBoardListViewManager::ReleaseAsset() {
    // Dropped before its asset data. The exchange keeps a second call from releasing the data
    // twice.
    blackMark = nullptr;
    if (auto data = std::exchange(effectAssetData, nullptr)) AssetManager::releaseAsset(data);
}

// ---- taps
void QuestBoardListViewManager::OnClickListView(ListViewObject* obj) {
    auto item = obj ? obj->GetItem<QuestBoardListViewItem>() : nullptr;
    auto quest = item ? item->quest_info : nullptr;
    // Spacers end here, silently.
    if (!quest) return;
    auto board = quest->AreaBoardInfo();
    auto index = obj->Index();
    bool isClosed = quest->GetDispType() == MapControl::QuestInfo::DispType::Closed;
    mTerminalScene->IsWarStartAnim = false;
    auto warn = [] { SoundManager::playSystemSe(SystemSeKind::WARNING); };
    auto decide = [] { SoundManager::playSystemSe(SystemSeKind::DECIDE); };
    switch (item->info_kind) {
    case InfoKind::AREA:
        if (isClosed) return warn();
        decide();
        mTerminalList->Click_Area(board, index, false);
        break;
    case InfoKind::STORY:
    case InfoKind::HERO:
        decide();
        // Set before the jump. Shortcuts do not look at isClosed, unlike the other kinds.
        TerminalPramsManager::SpotId = quest->GetSpotID();
        mTerminalList->Click_Shortcut(quest->GetWarID(), quest->GetQuestID());
        break;
    case InfoKind::MAP:
    case InfoKind::VORSA: {
        auto war = board ? QuestTree::Instance().mfGetWarInfoByWarID(board->warId) : nullptr;
        // Without a board there is no chapter to ask, and isClosed decides alone.
        if (isClosed || (war && war->IsClosedWar() && war->GetMine()->IsMainInterlude())) return warn();
        decide();
        auto shown = mTerminalScene->QuestInfoShowing();
        auto row = quest->GetQuestID() > 0 ? quest->GetMine() : nullptr;
        // With the window open on quest 101, a tap on 102 opens the information on 102 instead of
        // starting it. A tap on the quest already shown goes on to Click_Quest.
        bool isOther = row && shown > 0 && shown != row->id;
        if (isOther && QuestEntity::enAfterClear::CLOSE != row->getAfterClear())
            return static_cast<QuestBoardListViewObject*>(obj)->OnClickInfoBtn(
                true); // the open window tells about this one first
        // Window and row marks are put away together, so that no row still looks open when the
        // quest is entered.
        mTerminalScene->CallQuestInformationClose();
        SetShowingInfoAllOff();
        mTerminalList->Click_Quest(quest, index);
        break;
    }
    default: break;
    }
}
}
