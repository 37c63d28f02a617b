/*
 * Decides who stands in the room and with which picture, loads the figure and lets it speak. Every
 * change of person, form or picture ends in load(), which finds the voices, waits for the figure
 * and then brings buttons and visibility up to date. While isLoading is set, taps on the figure
 * and for the next picture are refused. If materialServantId is set, that servant stands in for
 * the favourite, without a voice from here, and his picture is kept apart in
 * MaterialServantLimitCountManager. Loading and speaking run under the names "figure" and
 * "speech", so that either can be stopped by itself.
 */
#include "game/room/my_room_favourite.h"
#include "engine/core/answer.h"
#include "engine/core/random.h"
#include "game/assets/stand_figure_back.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/figure/stand_figure_r.h"
#include "game/figure/stand_figure_render.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_profile.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/card_favorite_request.h"
#include "game/net/requests/top_my_room_request.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_display.h"
#include "game/room/my_room_svt_control.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(MyRoomFavourite, standFigureBack, svtCtr, svtTouch, voicePlayBtn, changeLimitBtn, moveBtnObj, voicePlayEffect)
CALLABLE(MyRoomFavourite, OnClickSvt, OnClickChangeLimit)

// ---- who it is
void MyRoomFavourite::find() {
    auto player = UserGameMaster::getSelfUserGame();
    servant = player ? table<UserServantMaster>().getEntityFromId(player->favoriteUserSvtId) : nullptr;
    if (materialServantId) {
        // The player's own row may be of another one, so a bare row is made up, with the highest
        // stage that his collection has for this servant.
        servant = make<UserServantEntity>();
        servant->svtId = materialServantId;
        servant->limitCount =
            table<UserServantCollectionMaster>().getEntityFromId(userId(), materialServantId)->maxLimitCount;
    }
    imageIdList.clear();
    figureSvtDispIdx = 0;
    isHeroineReave = servant && !materialServantId && servant->IsLeave();
    // From here on an absent heroine is treated like no favourite at all; the flag alone remembers
    // the difference, for the touch and the move button.
    if (isHeroineReave) servant = nullptr;
    if (!servant) return;
    for (int32_t stage = 0; stage <= servant->limitCount; ++stage) {
        auto image = ImageLimitCount::GetImageLimitCount(servant->svtId, stage);
        // Several stages can share one picture. If stages 1 and 2 give the same, it is listed once
        // and the button doesn't seem to do nothing.
        if (std::ranges::find(imageIdList, image) == imageIdList.end()) imageIdList.push_back(image);
    }
    for (auto costume :
         orEmpty(table<UserServantCollectionMaster>().getEntityFromId(userId(), servant->svtId)->costumeIds))
        if (costume > 0) imageIdList.push_back(costume);
    auto chosen = std::ranges::find(
        imageIdList, materialServantId ? MaterialServantLimitCountManager::GetLimitCount(materialServantId)
                                       : servant->getFigureImageLimitCount());
    // If the remembered picture isn't in the list, the index stays 0, the picture of the first
    // stage.
    if (chosen != imageIdList.end()) figureSvtDispIdx = size_t(chosen - imageIdList.begin());
}
Task MyRoomFavourite::draw() { // by chance, among those who can be in a party
    auto candidates = table<UserServantMaster>().getOrganizationList();
    std::erase_if(candidates, [](auto& row) { return row->IsLeave() || row->IsEventJoin(); });
    if (candidates.empty()) co_return;
    auto next = candidates[size_t(randomRange(0, int32_t(candidates.size())))];
    // Waits for the reply, so that find(), which comes next in appear(), reads the favourite as it
    // is after the request.
    co_await answer<Reply>([&](auto tell) { Choose(*next, tell); }); // refused, the present one stays
}
void MyRoomFavourite::Choose(const UserServantEntity& next, std::function<void(const std::string&)> then) {
    ServantSettings asHeIs(next);
    NetworkManager::getRequest<CardFavoriteRequest>(std::move(then))->beginRequest(next.id, asHeIs, asHeIs, true);
}

// ---- somebody else for a while
void MyRoomFavourite::rememberPicture() {
    // Files the picture under materialServantId, so it has to run before that id or servant
    // changes.
    if (!materialServantId || !servant) return;
    MaterialServantLimitCountManager::SetLimitCount(materialServantId, picture());
    MaterialServantLimitCountManager::WriteData();
}
void MyRoomFavourite::showServant(int32_t svtId, std::function<void()> then) {
    // Must come before the new id is set, or the old picture would be kept for the new servant.
    rememberPicture();
    stopSvtVoice();
    stop("figure");
    materialServantId = svtId;
    run(bring(std::move(then)), "figure");
}
Task MyRoomFavourite::bring(std::function<void()> then) {
    co_await appear(false);
    then();
}
static int32_t formOf(const UserServantEntity& servant, int32_t picture, int32_t friendship) {
    return UIStandFigureRender::GetForm(ServantScriptMaster::getId(servant.svtId, picture), true, friendship);
}
void MyRoomFavourite::takeForm(int32_t friendship, std::function<void()> then) {
    auto before = std::exchange(formFriendship, friendship);
    // If both friendships lead to the same form, nothing is loaded and the caller goes on at once.
    // The new value is remembered in either case.
    if (!servant || formOf(*servant, picture(), before) == formOf(*servant, picture(), friendship)) return then();
    // find() will look the picture up again, so without this the player's present choice would be
    // lost on the reload.
    rememberPicture();
    stop("figure");
    run(bring(std::move(then)), "figure");
}
void MyRoomFavourite::Speak(VoiceList lines, std::string assetName, std::function<void()> then) {
    run(say(std::move(lines), std::move(assetName), std::move(then)), "speech");
}
Task MyRoomFavourite::say(VoiceList lines, std::string assetName, std::function<void()> then) {
    svtCtr->setSvtVoice(std::move(lines), assetName);
    // The lines can't be played before their voice asset is ready.
    co_await until([this] { return svtCtr->isReady(); });
    // An empty label means that nothing was started, so there is nothing to wait for. Otherwise
    // both the sound and the written words must be over.
    if (!svtCtr->playVoice({}, true).empty())
        co_await until([this] { return !svtCtr->isPlay() && !svtCtr->isWritten(); });
    then();
}

// ---- coming and going
void MyRoomFavourite::arrive() {
    stop("figure");
    isShown = true;
    run(appear(OptionManager::GetSvtRand()), "figure");
}
void MyRoomFavourite::Changed() {
    stop("figure");
    run(appear(false), "figure");
}
Task MyRoomFavourite::appear(bool isByChance) {
    // Set before the draw already, so that the old figure takes no taps while the request is under
    // way.
    isLoading = true;
    if (isByChance) co_await draw();
    find();
    co_await load();
}
Task MyRoomFavourite::load() {
    isLoading = true;
    // Goes before refreshButtons(), which reads isExistVoiceData.
    findVoices();
    refreshButtons();
    if (servant) {
        auto picture = imageIdList[figureSvtDispIdx];
        auto form = formOf(*servant, picture, formFriendship);
        constexpr int32_t Depth = 2;
        // Holds the coroutine until the figure reports that it is there; only then does svtCtr get
        // it.
        co_await answer<Told>([&](auto tell) {
            standFigureBack->Set(servant->svtId, picture, UIStandFigureR::OffsetKind::MYROOM, Face::Type::NORMAL, form,
                                 Depth, tell);
        });
        svtCtr->setFigure(standFigureBack->GetSvtStandFigure());
    } else {
        standFigureBack->Init();
    }
    // Has to be cleared before show(), which leaves the figure alone while something is loading.
    isLoading = false;
    if (materialServantId && onPicture) onPicture(picture());
    refreshButtons();
    show(isShown); // a page may have opened meanwhile
}
void MyRoomFavourite::show(bool isNowShown) {
    // Noted even during loading. The figure itself follows when load() calls show() with this
    // value.
    isShown = isNowShown;
    // An absent heroine can be touched too: OnClickSvt() answers with the warning sound.
    svtTouch->isActive(isShown && (isExistVoiceData || isHeroineReave));
    if (!servant || isLoading) return;
    isShown ? standFigureBack->Fadein() : standFigureBack->Fadeout();
}
float MyRoomFavourite::middle() const {
    auto figure = standFigureBack->baseWindow;
    return figure ? figure->localPosition().x : 0;
}
void MyRoomFavourite::quit() {
    // Needs both the id and the servant, which are cleared below.
    rememberPicture();
    materialServantId = 0;
    formFriendship = -1;
    stop("figure");
    svtCtr->setFigure(nullptr);
    svtCtr->quit();
    standFigureBack->Quit();
    servant = nullptr;
}

// ---- his pictures
void MyRoomFavourite::refreshButtons() {
    voicePlayBtn->gameObject().isActive(!materialServantId); // his words are in the list then
    voicePlayBtn->SetButtonEnable(isExistVoiceData && !isLoading, true);
    changeLimitBtn->SetButtonEnable(imageIdList.size() > 1 && !isLoading, true);
    moveBtnObj->SetButtonEnable(!isHeroineReave, true); // nobody to look at
}
void MyRoomFavourite::OnClickChangeLimit() {
    if (isLoading || imageIdList.size() < 2 || get<MyRoomControl>()->isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    stopSvtVoice();
    // Taken under the same name as the other loads, so a later showServant() or arrive() can stop
    // it.
    run(change(), "figure");
}
Task MyRoomFavourite::change() {
    isLoading = true;
    refreshButtons();
    // The old picture fades out completely before the next one is loaded in its place.
    co_await answer<Told>([this](auto tell) { standFigureBack->Fadeout(tell); });
    // Goes round: with three pictures, index 2 gives (2 + 1) % 3 = 0. The list isn't empty, as
    // OnClickChangeLimit() asks for at least two.
    figureSvtDispIdx = (figureSvtDispIdx + 1) % imageIdList.size();
    co_await load();
}

// ---- what he says
void MyRoomFavourite::findVoices() {
    // Without a servant imageIdList is empty and must not be indexed. For somebody shown instead
    // no set is looked up, so isExistVoiceData becomes false.
    auto picture = servant && !materialServantId ? imageIdList[figureSvtDispIdx] : 0;
    bool isCostume = picture >= ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT;
    // A costume has its lines under its own picture number; other pictures are first turned back
    // into a stage.
    auto set = servant && !materialServantId
                   ? table<ServantVoiceMaster>().getEntity(
                         SvtVoiceType::Type::HOME, ServantVoiceMaster::getSvtVoiceId(servant->svtId),
                         isCostume ? picture : ImageLimitCount::GetLimitCountByImageLimit(picture))
                   : nullptr;
    auto list = set ? set->getMyRoomVoiceList(picture) : VoiceList();
    isExistVoiceData = !list.empty();
    svtCtr->setSvtVoice(std::move(list), isExistVoiceData ? set->getVoiceAssetName() : "");
    if (isExistVoiceData) svtCtr->initFirstPlayVoiceList(*set, *servant);
}
void MyRoomFavourite::OnClickSvt() {
    if (isHeroineReave) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    if (isLoading || !isExistVoiceData || get<MyRoomControl>()->isHeld()) return;
    // A second touch while he speaks silences him and starts nothing new.
    if (svtCtr->isPlay()) return stopSvtVoice();
    // The voice may end after the component is gone, so the callback is bound to its life.
    auto end = whileAlive([this] {
        voicePlayEffect->isActive(false);
        standFigureBack->Set(Face::Type::NORMAL);
    });
    auto label = svtCtr->playVoice(end, get<MyRoomDisplay>()->isAlone());
    // Nothing was played, so there is neither a sign to show nor a line to report.
    if (label.empty()) return;
    voicePlayEffect->isActive(true);
    reportHeard(label);
}
void MyRoomFavourite::reportHeard(const std::string& label) { // the first time counts
    auto number = table<VoiceMaster>().getFlagRequestNumber(servant->svtId, label, true);
    // Sent when there is a number above 0 for this line. The reply is ignored, as nothing here
    // waits for it.
    if (number > 0)
        NetworkManager::getRequest<TopMyRoomRequest>([](auto&) {})->beginRequest({{servant->svtId, number}});
}
void MyRoomFavourite::stopSvtVoice() {
    // Goes before the voice is stopped. In the other order say() could take the silence for the
    // end of the lines and call its callback.
    stop("speech");
    svtCtr->stopVoice();
}
}
