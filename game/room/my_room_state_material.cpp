/*
 * Runs the archive as a stack of lists: a row's tap pushes a further ListPage, the way back pops
 * one, and the last is what the list view shows. Rows carry their own action, so one tap handler
 * serves them all. enter() loads the records first, because lists are built from them and some
 * actions keep references into them. SetState() and goBack() both go through change(), which
 * alters the stack between two slides. A servant's records also bring him into the room, where his
 * voice can be played.
 */
#include "game/room/my_room_state_material.h"
#include "engine/core/answer.h"
#include "game/boot/opening_movie_data.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/map/war_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/tables/system/opening_movie.h"
#include "game/quest/quest_check.h"
#include "game/room/material_collection_component.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_display.h"
#include "game/room/my_room_favourite.h"
#include "game/room/my_room_root_component.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
FIELDS(MyRoomStateMaterial, listBody, listViewManager)
using Info = MyRoomStateMaterial::Info;
using Records = MyRoomStateMaterial::Records;
using Title = TitleInfoControl::TitleKind;

static Ref<Info> row(std::string title, std::function<void(Info&)> open) {
    auto record = make<Info>();
    record->str = std::move(title);
    record->on_click_act = std::move(open);
    return record;
}

// ---- the page
MyRoomPage::Kind MyRoomStateMaterial::kind() const {
    auto title = Title::MYROOM_MATERIAL;
    int32_t part = 0;
    // Later lists overwrite the title of earlier ones, and states without a case, such as QUEST,
    // leave it alone. With TOP, MAP, MAP_SUB of part 100 and QUEST open, the result is
    // MATERIAL_MAIN_QUEST_PART with 100. An empty stack is fine too, as the menu asks for kind()
    // before the page is entered.
    for (auto& list : lists) { // of the list that was opened last and has one
        switch (list.state) {
        case STATE::MAP: title = Title::MATERIAL_MAIN_QUEST; break;
        case STATE::MAP_SUB:
            title = list.part > 0 ? Title::MATERIAL_MAIN_QUEST_PART : Title::MATERIAL_MAIN_QUEST;
            part = list.part;
            break;
        case STATE::STORY: title = Title::MATERIAL_SERVANT; break;
        case STATE::EVENT: title = Title::MATERIAL_EVENT_QUEST; break;
        case STATE::MAIN_INTERLUDE: title = Title::MATERIAL_MAIN_INTERLUDE; break;
        default: break;
        }
    }
    return {title, Beside::ALL, {1, "MYROOM_MENU_NAME_0", "img_myroom_0", "MYROOM_HELP_MATERIAL_EXPLANATION"}, part};
}
Task MyRoomStateMaterial::enter() {
    co_await records.Init();
    listViewManager->onTap = [this](Info& record) {
        // Taps are dropped while the room is held, as it is during a slide in change(), so a quick
        // second tap can't push another list.
        if (room().isHeld()) return;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        record.on_click_act(record);
    };
    lists.assign(1, top());
    // The jump pushes its lists directly, before anything is shown, so nothing slides and only the
    // last of them is drawn. The ones beneath appear when the player goes back.
    if (auto jump = room().takeSceneJumpInfo(); jump && jump->Name == MyRoomRootComponent::MYROOM_STATE_NEW_MATERIAL)
        followJump(*jump);
    show(lists.back());
}
bool MyRoomStateMaterial::goBack() {
    if (lists.size() < 2) return false;
    // Has to be read before change() takes the list away. svtId is 0 for every list except one
    // opened by openServant().
    bool isServant = lists.back().svtId != 0;
    run(change([this] { lists.pop_back(); }), "list");
    if (isServant) showServant(0);
    return true;
}
void MyRoomStateMaterial::returned() { show(lists.back()); }
void MyRoomStateMaterial::quit() {
    replay().quit();
    // The records stay until forget() clears them. With no list open, kind() and GetState() still
    // answer, but GetQuestItemInfo() and returned() need at least one.
    lists.clear();
}

// ---- from list to list
void MyRoomStateMaterial::SetState(ListPage next) {
    run(change([this, next] { lists.push_back(next); }), "list");
}
Task MyRoomStateMaterial::change(std::function<void()> turn) {
    // Kept to the end of the coroutine, so the room is held through both slides.
    auto holding = room().hold();
    Vec3 scroll{};
    Vec2 offset{};
    // Stored before turn() runs, while the list being left is still the last one. A list that is
    // then covered keeps its position for the way back; one that is popped loses it.
    if (listViewManager->GetScrollView(scroll, offset)) lists.back().scroll = {scroll, offset};
    MyRoomControl::slide(*listBody, false);
    co_await seconds(MyRoomControl::SlideTime);
    // Runs while the list is out of sight. It must leave at least one list open, because the next
    // line reads the last one.
    turn();
    show(lists.back());
    showTitle();
    MyRoomControl::slide(*listBody, true);
    co_await seconds(MyRoomControl::SlideTime);
}
void MyRoomStateMaterial::show(const ListPage& list) {
    using Item = MaterialEventLogListViewItem;
    listViewManager->CreateList(list.state == STATE::QUEST ? Item::Kind::QUEST : Item::Kind::TOP, list.rows);
    // A stored position wins over topRow, so the row chosen by a jump counts only until change()
    // has stored where the list was left.
    if (list.scroll)
        listViewManager->SetScrollView(list.scroll->first, list.scroll->second);
    else if (list.topRow > 0)
        listViewManager->SetTopItem(list.topRow);
}
void MyRoomStateMaterial::showTitle() const {
    auto now = kind();
    room().titleInfo->changeTitleInfo(true, now.title, now.titleParam);
}

// ---- the lists
MyRoomStateMaterial::ListPage MyRoomStateMaterial::top() {
    Records rows;
    auto add = [&](const char* name, std::function<void()> open) {
        rows.push_back(row(text(name), [open](Info&) { open(); }));
    };
    add("MATERIAL_TOP_SERVANT", [this] { room().Open<MaterialCollectionComponent>(); });
    add("MATERIAL_TOP_COSTUME", [this] { room().Open<MaterialCostumeComponent>(); });
    // With one part the choice of parts is skipped and its chapters open at once. With none,
    // chapters(0) still works.
    add("MATERIAL_TOP_MAP", [this] { SetState(records.mMapItemInfs.size() > 1 ? storyParts() : chapters(0)); });
    if (!records.mMainInterludeItemInfs.empty())
        add("MATERIAL_TOP_MAIN_INTERLUDE", [this] { SetState(events(STATE::MAIN_INTERLUDE)); });
    add("MATERIAL_TOP_STORY", [this] { SetState(servants()); });
    if (!records.mEventItemInfs.empty()) add("MATERIAL_TOP_EVENT", [this] { SetState(events(STATE::EVENT)); });
    if (!records.mFreeItemInfs.empty()) add("MATERIAL_TOP_FREE", [this] { SetState(freeQuests()); });

    auto isCleared = [](int32_t war) { return war != -1 && clsQuestCheck::Instance().IsWarClear(war); };
    // The first chapter for which the id is -1 ends the loop, while one that isn't cleared is only
    // passed over.
    for (int32_t chapter = 1;; ++chapter) {
        auto war = OpeningMovieData::GetPrologueWarId(chapter);
        if (war == -1) break;
        if (!isCleared(war)) continue;
        // Chapter 1 has the general title as long as chapter 2 isn't cleared or doesn't exist;
        // after that each opening is named by its own data.
        bool isOnlyOne = chapter == 1 && !isCleared(OpeningMovieData::GetPrologueWarId(2));
        auto title = isOnlyOne ? text("MATERIAL_TOP_OPENING") : OpeningMovieData(war, true).GetMaterialString();
        rows.push_back(
            row(title, [this, war](Info&) { replay().PlayOpening(formatText("Movie/ops{0:D5}.usm", war)); }));
    }
    for (auto movie : table<OpeningMovieMaster>().GetEnableOpeningMovies(0, true))
        rows.push_back(row(movie->name,
                           [this, file = movie->movieName](Info&) { replay().PlayOpening("Movie/" + file + ".usm"); }));
    return {STATE::TOP, rows};
}
// The first war of a part gives it its name, or that war's parent if there is one. storyParts()
// and chapters() both use this, so row and title agree. The part needs a first chapter with at
// least one record.
static Ref<WarEntity> warNaming(const std::vector<Records>& part) {
    auto first = table<WarMaster>().getEntityFromId(part[0][0]->war_id);
    auto above = table<WarMaster>().getEntityFromId(first->GetPrioredMaterialParentWarId());
    return above ? above : first;
}
MyRoomStateMaterial::ListPage MyRoomStateMaterial::storyParts() {
    Records rows;
    for (size_t part = 0; part < records.mMapItemInfs.size(); ++part)
        rows.push_back(row(warNaming(records.mMapItemInfs[part])->GetPrioredLongName(),
                           [this, part](Info&) { SetState(chapters(part)); }));
    return {STATE::MAP, rows};
}
MyRoomStateMaterial::ListPage MyRoomStateMaterial::chapters(size_t part) {
    Records rows;
    auto prologue = make<Info>(); // which nobody wrote a story for in every world
    prologue->quest_id = ConstantMaster::getValue("TUTORIAL_QUEST_ID1");
    prologue->phase_max = 1;
    // Only the first part can have this row, and only where the script file exists.
    if (part == 0 && MaterialRecords::IsExistScriptFile(*prologue))
        rows.push_back(row(text("MATERIAL_MAP_PROLOGUE"), [this](Info& record) { replay().playPrologue(record); }));
    int32_t title = 0;
    // Stays 0 when there is a single part, which makes kind() choose the title without a part.
    if (records.mMapItemInfs.size() > 1) title = warNaming(records.mMapItemInfs[part])->id;
    // Without any parts, part 0 is still asked for, and the list then holds the prologue at most.
    if (part < records.mMapItemInfs.size()) {
        for (auto& chapter : records.mMapItemInfs[part]) {
            auto war = table<WarMaster>().getEntityFromId(chapter[0]->war_id);
            // The action refers to the chapter inside records and doesn't copy it, so records
            // mustn't be cleared or rebuilt while this row can be tapped.
            rows.push_back(row(war->GetPrioredLongName(), [this, &chapter](Info&) { openRecords(chapter); }));
            rows.back()->war_id = war->id;
        }
    }
    return {STATE::MAP_SUB, rows, title};
}
MyRoomStateMaterial::ListPage MyRoomStateMaterial::events(STATE state) {
    bool isInterlude = state == STATE::MAIN_INTERLUDE;
    // These states differ from QUEST so that show() draws the rows as Kind::TOP. kind() has no
    // case for them and keeps the title of the list before.
    auto next = isInterlude ? STATE::MAIN_INTERLUDE_SUB : STATE::EVENT_SUB;
    Records rows;
    for (auto& list : isInterlude ? records.mMainInterludeItemInfs : records.mEventItemInfs)
        rows.push_back(row(table<EventMaster>().GetEventName(list[0]->event_id),
                           [this, &list, next](Info&) { SetState({next, list}); }));
    return {state, rows};
}
// The first record of each list names its row, so none may be empty. FREE has no case in kind(),
// and the title remains that of the first list.
MyRoomStateMaterial::ListPage MyRoomStateMaterial::freeQuests() {
    Records rows;
    for (auto& list : records.mFreeItemInfs)
        rows.push_back(row(table<WarMaster>().getEntityFromId(list[0]->war_id)->GetPrioredName(),
                           [this, &list](Info&) { openRecords(list); }));
    return {STATE::FREE, rows};
}

// ---- servants: the one whose records are open stands in the room
MyRoomStateMaterial::ListPage MyRoomStateMaterial::servants() {
    auto rows = ofServants.servants();
    for (auto& row : rows) row->on_click_act = [this](Info& servant) { openServant(servant.svt_id); };
    return {STATE::STORY, rows};
}
// The figure is exchanged under white: the fade-out calls show when it is done, and the
// favourite's callback then fades in again.
void MyRoomStateMaterial::showServant(int32_t svtId) {
    auto show = whileAlive([this, svtId] {
        room().get<MyRoomFavourite>()->showServant(svtId,
                                                   [] { CommonUI::Instance()->maskFadein(MyRoomControl::SlideTime); });
    });
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::WHITE, MyRoomControl::SlideTime, show);
}
void MyRoomStateMaterial::openServant(int32_t svtId) {
    // Set before showServant(), so that a picture reported while he appears already reaches the
    // list.
    room().get<MyRoomFavourite>()->onPicture = whileAlive([this](int32_t picture) {
        listViewManager->CheckPlayableMaterial(ImageLimitCount::GetLimitCountByImageLimitCostumeIn(picture));
    });
    ListPage page{STATE::QUEST, ofServants.GetMaterialOfServant(svtId)};
    // Tells goBack() that the figure in the room must change again when this list closes.
    page.svtId = svtId;
    SetState(page);
    showServant(svtId);
    EventTutorialMaster::CheckTutorial(0, EventTutorialMaster::OpenType::MY_ROOM_SERVANTS_RECORDS_EPISODES_LIST, {});
}
void MyRoomStateMaterial::materialSvtVoicePlay(const Info& record) {
    using Type = SvtVoiceType::Type;
    auto type = Type(record.svtVoiceType);
    auto set = table<ServantVoiceMaster>().getEntity(type, record.svtVoiceId, record.limit_count);
    if (!set) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    const std::vector<int32_t> countAsMet{int32_t(CondType::Kind::PLAYER_GENDER_TYPE)};
    // The exact label is tried first, voicePrefix and voiceId joined by an underscore, with the
    // player's gender passed as a condition to count as met. If that finds nothing, the friendship
    // lines for voiceCondValue are taken.
    auto lines = set->getVoiceList(type, formatText("{0}_{1}", set->voicePrefix, record.voiceId), countAsMet);
    if (lines.empty()) lines = set->getVoiceList(type, VoiceCondType::Type::FRIENDSHIP, record.voiceCondValue);
    run(svtVoicePlayAct(std::move(lines), set->getVoiceAssetName(), record.voiceCondValue), "voice");
}
Task MyRoomStateMaterial::svtVoicePlayAct(VoiceList lines, std::string assetName, int32_t friendship) {
    // Held from the first fade to the last, so taps on the list are ignored while he speaks.
    auto holding = room().hold();
    auto ui = CommonUI::Instance();
    auto& servant = *room().get<MyRoomFavourite>();
    auto& display = *room().get<MyRoomDisplay>();
    auto cover = [ui] {
        return answer<Told>(
            [ui](auto tell) { ui->maskFadeout(MaskFade::Kind::WHITE, MyRoomControl::SlideTime, tell); });
    };
    co_await cover();
    std::function<void()> leave; // as soon as he is silent, or touched
    // Made before lookAlone() and Speak(), because both are given the leave that it fills in, and
    // awaited only after them. Whichever calls it first ends the scene.
    auto isOver = answer<Told>([&](auto tell) { leave = tell; });
    display.lookAlone(leave);
    // The white cover lifts only when the form is reported ready, so the player doesn't see the
    // exchange.
    co_await answer<Told>([&](auto tell) { servant.takeForm(friendship, tell); });
    ui->maskFadein(MyRoomControl::SlideTime);
    servant.Speak(std::move(lines), std::move(assetName), std::exchange(leave, nullptr));
    co_await isOver;
    // Covered again before the voice stops and the form, the display and the page go back, for the
    // same reason.
    co_await cover();
    servant.stopSvtVoice();
    co_await answer<Told>([&](auto tell) { servant.takeForm(-1, tell); });
    display.reset();
    // The whole page slides in here, while change() moves only listBody.
    MyRoomControl::slide(gameObject(), true);
    ui->maskFadein(MyRoomControl::SlideTime);
}

// The story that was read last lies open, as far as it is found.
void MyRoomStateMaterial::followJump(const SceneJumpInfo& jump) {
    auto& parts = records.mMapItemInfs;
    size_t part = 0, chapter = 0;
    // Returning from inside both loops leaves part and chapter at the match. When it returns false
    // they are past the end and mustn't be used as indexes.
    auto find = [&] {
        for (part = 0; part < parts.size(); ++part)
            for (chapter = 0; chapter < parts[part].size(); ++chapter)
                if (parts[part][chapter][0]->war_id == jump.Id) return true;
        return false;
    };
    bool isFound = find();
    // Pushed so that the way back leads through the same lists as if the player had opened them by
    // hand.
    if (parts.size() > 1) lists.push_back(storyParts());
    if (!isFound) { // at least the part that it belongs to
        constexpr int32_t WarsOfAPart = 100;
        // Whole-number division compares the hundreds: if war 305 isn't found, a part whose first
        // war is 301 matches, as both give 3. Only the first war of each part is looked at.
        auto near = std::ranges::find_if(
            parts, [&](auto& wars) { return wars[0][0]->war_id / WarsOfAPart == jump.Id / WarsOfAPart; });
        // If no part is near, a lone part is opened anyway, but among several the player stays at
        // the list of parts.
        if (near != parts.end() || parts.size() < 2)
            lists.push_back(chapters(near == parts.end() ? 0 : size_t(near - parts.begin())));
        return;
    }
    lists.push_back(chapters(part));
    auto& told = parts[part][chapter];
    lists.push_back({STATE::QUEST, told});
    auto quest = std::ranges::find(told, jump.Num, [](auto& record) { return record->quest_id; });
    // With five records and the quest in the third, topRow is 2. If the quest isn't there it is 4,
    // the last record.
    lists.back().topRow = int32_t(quest == told.end() ? told.size() - 1 : size_t(quest - told.begin()));
}
}
