// What each step does to the map, the camera, the sound and the player.
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "engine/scene/text_form.h"
#include "engine/scene/tween.h"
#include "engine/view/sprite.h"
#include "game/common/scene_jump_info.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_gimmick_component.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_line_sprite.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/mission/automated_action.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_scenario_request.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Fields = std::vector<std::string>;
// In seconds, for camera moves and the player's icon when the step gives no time of its own.
static constexpr float DefaultTime = 0.5f;

// A field that is absent or can't be read as a number gives the fallback, so steps may leave out
// their last fields.
static int32_t whole(const Fields& fields, size_t i, int32_t fallback = 0) {
    return i < fields.size() ? script::readNumber(fields[i]).value_or(fallback) : fallback;
}
// Reads as much of the field as is a number, so "12abc" gives 12. An absent, empty or unreadable
// field gives the fallback, because from_chars leaves value as it was when it fails.
static float number(const Fields& fields, size_t i, float fallback = 0) {
    if (i >= fields.size()) return fallback;
    auto& text = fields[i];
    // from_chars accepts neither leading blanks nor a plus sign, so both are skipped first. Of "
    // +1.5" the last three characters remain, and begin points at the 1. A field of nothing but
    // blanks leaves an empty range, and with it the fallback.
    auto begin = text.data() + text.size() -
                 std::string_view(text).substr(std::min(text.find_first_not_of(" +"), text.size())).size();
    float value = fallback;
    std::from_chars(begin, text.data() + text.size(), value);
    return value;
}
// Turns the milliseconds of the master data into seconds: "1500" gives 1.5. An absent field gives
// 0. Some steps give their time in seconds already and read it with number() instead.
static float secondsOf(const Fields& fields, size_t i) { return number(fields, i) * 0.001f; }
// A way without a time would never tell its end.
static float atLeastAMoment(float seconds) { return std::max(seconds, 0.001f); }

// Null for a type that has no objects on the map, and also while the root itself isn't set, so
// callers must test it.
GameObject* QuestAfterAction::rootOf(COMMAND_TYPE type) const {
    switch (type) {
    case COMMAND_TYPE::SPOT: return mSpotRoot;
    case COMMAND_TYPE::SPOT_ROAD: return mRoadRoot;
    case COMMAND_TYPE::MAP_GIMMICK: return mGimmickRoot;
    default: return nullptr;
    }
}
// Nothing when it isn't on this map: then the map that has it is asked for, if the war has others.
template<class T> T* QuestAfterAction::GetMapComponent(COMMAND_TYPE type, int32_t id) {
    // Objects are found by name among the children of their root, so whoever creates them must
    // name them with MapObjName. An object without the wanted component counts as missing too.
    // Callers answer null with missing(), which looks at the state after this call, so the lookup
    // has to come first.
    auto root = rootOf(type);
    auto object = root ? root->child(MapObjName(type, id)) : nullptr;
    if (auto found = object ? object->get<T>() : nullptr) return found;
    if (IsMapChangeable()) RequestMapChange(type, id);
    return nullptr;
}
// A step whose target is missing is passed over, but for one that waits for another map.
QuestAfterAction::Next QuestAfterAction::missing() const { return IsPlaying() ? Next::NextFrame : Next::Later; }

// Begins one step and tells when the next may follow. Later means that something else reports the
// end: mostly the callback from ended(), for WAIT the time in waitUntil. A branch that returns
// Later without either would leave the steps standing still.
QuestAfterAction::Next QuestAfterAction::startStep(const Command& command) {
    auto fields = script::split(command.param, ',');
    auto hub = TerminalSceneComponent::Instance();
    // Looked up only by the steps that call it. A param of "12" asks for the text
    // QUEST_AFTER_ACTION_MESSAGE_12.
    auto text = [&] { return game::text(MESSAGE_KEY_PREFIX + command.param); };
    // Places, roads and decorations have functions of their own. All other types, the camera among
    // them, go on to the switch over the single numbers.
    switch (GetCommandType(command.id)) {
    case COMMAND_TYPE::SPOT: return startSpot(command);
    case COMMAND_TYPE::SPOT_ROAD: return startRoad(command);
    case COMMAND_TYPE::MAP_GIMMICK: return startGimmick(command);
    default: break;
    }
    switch (COMMAND(command.id)) {
    case COMMAND::CAM_MV_SPOT:
    case COMMAND::CAM_MV_ROAD:
    case COMMAND::CAM_MV_GIMMICK:
    case COMMAND::CAM_MV_COORD:
    case COMMAND::CAM_ZOOM: return startCamera(command);

    case COMMAND::QUEST_FOCUS: {
        // Set before the place is looked up, so the chosen quest stands even when its place isn't
        // on this map.
        TerminalPramsManager::QuestId = whole(fields, 0);
        auto spot = GetMapComponent<SrcSpotBasePrefab>(COMMAND_TYPE::SPOT,
                                                       QuestMaster::GetSpotId(TerminalPramsManager::QuestId));
        if (!spot) return missing();
        spot->SelectSpot(false);
        return Next::NextFrame;
    }
    case COMMAND::QUEST_UNFOCUS: {
        auto list = hub->TerminalList();
        // The list is left only while it waits in this state; in any other the step does nothing.
        // The name must match the list's own spelling letter for letter.
        if (list->stateName() == "CAPTER WAIT") list->LeavePlace("gevINFOBAR_BACK");
        return Next::NextFrame;
    }
    case COMMAND::PLAYER_FOCUS: return movePlayer(fields);
    case COMMAND::AFTER_FADE_IN: {
        // Taken as it stands, without the division by 1000 that WAIT makes. An absent, zero or
        // negative time gives the scene manager's default.
        auto time = number(fields, 0);
        hub->Fadein_MapDisp(time > 0 ? time : MeridelSceneManager::DEFAULT_FADE_TIME, ended());
        return Next::Later;
    }
    case COMMAND::QUEST_START: return startQuest(whole(fields, 0));
    case COMMAND::MAP_CHANGE: {
        // Set before the change is asked for, and it stays set even if the request returns false.
        // In that case the state isn't touched and the steps go on here. The second and third
        // fields are -1 when absent.
        TerminalPramsManager::IsAutoResume = true;
        if (hub->TerminalMap()->RequestMapChange(whole(fields, 0), whole(fields, 1, -1), whole(fields, 2, -1)))
            SetState(STATE::NONE); // the new map plays on with the next step
        return Next::Now;
    }

    case COMMAND::MESSAGE_WINDOW: return openMessage("", text(), false);
    case COMMAND::MESSAGE_OTHER_WINDOW: return openMessage("", text(), true);
    case COMMAND::MESSAGE_WINDOW_MST:
    case COMMAND::MESSAGE_OTHER_WINDOW_MST: {
        bool isOther = command.is(COMMAND::MESSAGE_OTHER_WINDOW_MST);
        // The param holds the words themselves, not a key: title, line break, message.
        // "A\r\nB\r\nC" gives the title A and the message B, and C is dropped. Without a line
        // break the whole param is the message and the title stays empty. It isn't split at
        // commas, since the words may contain some.
        auto end = command.param.find("\r\n");
        if (end == std::string::npos) return openMessage("", command.param, isOther);
        auto message = command.param.substr(end + 2);
        return openMessage(command.param.substr(0, end), message.substr(0, message.find("\r\n")), isOther);
    }

    case COMMAND::EVENT_REWARD: {
        // Shifted by one so that 0 can mean that no tab was named: "80" gives 0, "80,0" gives 1
        // and "80,2" gives 3.
        auto tab = fields.size() > 1 ? whole(fields, 1) + 1 : 0;
        MeridelSceneManager::transitionScene(SceneList::Type::EventReward, MeridelSceneManager::FadeType::BLACK,
                                             make<SceneJumpInfo>("", whole(fields, 0), tab));
        return Next::NextFrame;
    }
    case COMMAND::PLAY_VOICE: return playVoice();
    case COMMAND::PLAY_SE: SoundManager::playSe(command.param); return Next::Now;
    case COMMAND::BGM_STOP:
        SoundManager::stopBgm();
        // Kept for others to ask through IsRequestedStopBgm(), until a BGM_PLAY step or the setter
        // takes it back.
        isRequestedStopBgm = true;
        return Next::Now;
    case COMMAND::BGM_PLAY:
        hub->playBgm(command.GetBgmName());
        isRequestedStopBgm = false;
        return Next::Now;
    case COMMAND::WAIT: {
        // Milliseconds: "1500" waits 1.5 seconds of real time. Zero or less must not reach
        // waitUntil as a wait, so the next step follows at once.
        auto wait = float(whole(fields, 0)) * 0.001f;
        if (wait <= 0) return Next::Now;
        waitUntil = world().clock.realTime + wait;
        return Next::Later;
    }
    case COMMAND::START_MAP_CHANGE: return Next::Now; // only says where the steps begin
    // An unknown number is logged and passed over, so that one bad step doesn't hold up those
    // behind it.
    default: engine::log::warn("no step on the map has the number " + std::to_string(command.id)); return Next::Now;
    }
}

// ---- places and roads
QuestAfterAction::Next QuestAfterAction::startSpot(const Command& command) {
    using Disp = MapControl::SpotInfo::DispType;
    using Touch = MapControl::SpotInfo::TouchType;
    // The fields are the place and, for a change, its new image. A change without an image is
    // passed over before the lookup, so it can't ask for another map in vain.
    auto fields = script::split(command.param, ',');
    bool isChange = command.is(COMMAND::SPOT_CHANGE) || command.is(COMMAND::SPOT_CHANGE_QUICK);
    if (isChange && fields.size() < 2) return Next::NextFrame;
    auto spot = GetMapComponent<SrcSpotBasePrefab>(COMMAND_TYPE::SPOT, whole(fields, 0));
    if (!spot) return missing();

    // Records the outcome in the map's data as well as on the place itself. The place is held by a
    // Ptr because this may run long after startSpot has returned.
    auto become = [spot = Ptr<SrcSpotBasePrefab>(spot)](Disp disp, Touch touch) {
        spot->GetMapCtrl_SpotInfo()->SetDispType(disp);
        spot->SetTouchType(touch);
    };
    // Plays the animation and records the new look when it has finished. ended() is called here,
    // not inside the callback, so that it belongs to this step. The inner callback copies what it
    // uses, since the locals are gone by the time it runs, and it records the look before done()
    // lets the next step begin.
    auto change = [&](SrcSpotBasePrefab::STATE state, Disp disp, Touch touch) {
        spot->SetState(state, [=, done = ended()]() mutable {
            become(disp, touch);
            done();
        });
        return Next::Later;
    };
    // The same outcome without an animation. Gray sets the scale to shown and the colour to not
    // normal; None sets the scale to hidden and leaves the colour alone. Only a hidden place
    // refuses touches.
    auto changeAtOnce = [&](Disp disp) {
        spot->SetQaaScaleAnimQuick(disp != Disp::None);
        if (disp != Disp::None) spot->SetQaaColorAnimQuick(disp == Disp::Normal);
        become(disp, disp == Disp::None ? Touch::Disable : Touch::Enable);
        return Next::Now;
    };
    switch (COMMAND(command.id)) {
    case COMMAND::SPOT_HIDE: return change(SrcSpotBasePrefab::STATE::QAA_HIDE, Disp::None, Touch::Disable);
    case COMMAND::SPOT_GRAY: return change(SrcSpotBasePrefab::STATE::QAA_GRAY, Disp::Gray, Touch::Enable);
    case COMMAND::SPOT_DISP:
        lastDispSpot = spot;
        return change(SrcSpotBasePrefab::STATE::QAA_DISP, Disp::Normal, Touch::Enable);
    case COMMAND::SPOT_CHANGE:
        lastDispSpot = spot;
        // The image must be there before the state changes, as the animation starts from SetState.
        // Unlike the other animated steps, this one leaves the display type and touch as they are.
        spot->spotChangeImgId = whole(fields, 1);
        spot->SetState(SrcSpotBasePrefab::STATE::QAA_CHANGE, ended());
        return Next::Later;
    case COMMAND::SPOT_HIDE_QUICK: return changeAtOnce(Disp::None);
    case COMMAND::SPOT_GRAY_QUICK: return changeAtOnce(Disp::Gray);
    case COMMAND::SPOT_DISP_QUICK: return changeAtOnce(Disp::Normal);
    // This is SPOT_CHANGE_QUICK, whose second field was checked above.
    default: spot->SetSpotUIwithImgId(whole(fields, 1)); return Next::Now;
    }
}

QuestAfterAction::Next QuestAfterAction::startRoad(const Command& command) {
    using Disp = MapControl::SpotRoadInfo::DispType;
    // The road's number is the only field that is read.
    auto road = GetMapComponent<srcLineSprite>(COMMAND_TYPE::SPOT_ROAD, whole(script::split(command.param, ','), 0));
    if (!road) return missing();
    // Pairs the animation with the display type it must end in: ROAD_GRAY gives QAA_GRAY and Gray.
    // Whatever is neither HIDE nor GRAY shows the road.
    auto [state, disp] = command.is(COMMAND::ROAD_HIDE)   ? std::pair(srcLineSprite::STATE::QAA_HIDE, Disp::None)
                         : command.is(COMMAND::ROAD_GRAY) ? std::pair(srcLineSprite::STATE::QAA_GRAY, Disp::Gray)
                                                          : std::pair(srcLineSprite::STATE::QAA_DISP, Disp::Normal);
    // The road's data is fetched now, so the callback doesn't need the road itself. As with
    // places, the display type changes when the animation is over, and then the step ends.
    road->SetState(state, [node = road->GetMapCtrl_SpotRoadInfo(), disp, done = ended()]() mutable {
        node->SetDispType(disp);
        done();
    });
    return Next::Later;
}

// ---- the camera and the player's icon
QuestAfterAction::Next QuestAfterAction::moveCamera(Vec3 to, const Fields& fields) {
    // The fields are the target, the easing and milliseconds. "5" alone moves in half a second
    // with the sinusoidal easing; "5,3,800" uses easing 3 and takes 0.8 seconds. The first field
    // is left to the caller, who has already turned it into a position.
    auto ease = Easing::TYPE(whole(fields, 1, int32_t(Easing::TYPE::SINUSOIDAL_IN_OUT)));
    auto time = fields.size() > 2 ? secondsOf(fields, 2) : DefaultTime;
    mMapCamera->Scrl().StartAutoMove(to, atLeastAMoment(time), ease, ended());
    return Next::Later;
}
QuestAfterAction::Next QuestAfterAction::startCamera(const Command& command) {
    auto fields = script::split(command.param, ',');
    auto id = whole(fields, 0);
    // Here a negative time asks for the default: "-1" gives 0.5 seconds, while "0" gives the
    // shortest move of 0.001. moveCamera() differs, taking the default only when the field is
    // absent.
    auto timeOf = [&](size_t i) {
        auto time = secondsOf(fields, i);
        return time < 0 ? DefaultTime : atLeastAMoment(time);
    };
    switch (COMMAND(command.id)) {
    case COMMAND::CAM_MV_SPOT: {
        auto spot = GetMapComponent<SrcSpotBasePrefab>(COMMAND_TYPE::SPOT, id);
        if (!spot) return missing();
        // Aims at the middle of the picture, which lies half its height above the place's own
        // position: a height of 100 moves the target up by 50.
        return moveCamera(spot->gameObject().localPosition() + Vec3(0, spot->SpriteHeight() / 2, 0), fields);
    }
    case COMMAND::CAM_MV_ROAD: {
        auto road = GetMapComponent<srcLineSprite>(COMMAND_TYPE::SPOT_ROAD, id);
        return road ? moveCamera(road->gameObject().localPosition(), fields) : missing();
    }
    case COMMAND::CAM_MV_GIMMICK: {
        auto gimmick = GetMapComponent<MapGimmickComponent>(COMMAND_TYPE::MAP_GIMMICK, id);
        return gimmick ? moveCamera(gimmick->gameObject().localPosition(), fields) : missing();
    }
    case COMMAND::CAM_MV_COORD: {
        // Needs x, y, milliseconds and easing. It is also passed over while the board game's
        // arrival effect runs by itself.
        if (fields.size() < 4 || TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto) return Next::NextFrame;
        auto to = TerminalSceneComponent::Instance()->TerminalMap()->LocalPosFromCoord(number(fields, 0),
                                                                                       number(fields, 1), 0, 0);
        mMapCamera->Scrl().StartAutoMove(to, timeOf(2), Easing::TYPE(whole(fields, 3)), ended());
        return Next::Later;
    }
    default:
        // CAM_ZOOM needs the zoom and its milliseconds; the easing may be left out.
        if (fields.size() < 2) return Next::NextFrame;
        mMapCamera->Zoom().StartAutoZoom(number(fields, 0), timeOf(1),
                                         Easing::TYPE(whole(fields, 2, int32_t(Easing::TYPE::CUBIC_OUT))), ended());
        return Next::Later;
    }
}

// To a place, or from one to another in so many seconds.
QuestAfterAction::Next QuestAfterAction::movePlayer(const Fields& fields) {
    auto map = TerminalSceneComponent::Instance()->TerminalMap();
    // A lone "7" means to place 7, with no start. "3,7,1.5" puts the icon at place 3 and moves it
    // to 7 in 1.5 seconds; this time is in seconds, not milliseconds.
    auto from = fields.size() > 1 ? whole(fields, 0) : 0;
    auto to = whole(fields, fields.size() > 1 ? 1 : 0);
    auto spot = GetMapComponent<SrcSpotBasePrefab>(COMMAND_TYPE::SPOT, to);
    if (!spot) return missing();
    // Only the destination may ask for another map. A start that isn't on this one is ignored, and
    // the icon isn't placed anew before it moves.
    auto start = from > 0 && mSpotRoot ? mSpotRoot->child(MapObjName(COMMAND_TYPE::SPOT, from)) : nullptr;
    if (start) map->SetPlayerIcon(start);
    map->MovePlayerIcon(&spot->gameObject(), to, ended(), number(fields, 2, DefaultTime));
    return Next::Later;
}

// ---- decorations
QuestAfterAction::Next QuestAfterAction::startGimmick(const Command& command) {
    using Disp = MapControl::MapGimmickInfo::DispType;
    // Steps listed here are passed over when fields are missing, before the lookup could ask for
    // another map. Those not listed need just the number of the decoration. A new step that reads
    // further required fields belongs in this table.
    static const std::map<COMMAND, size_t> leastFields{
        {COMMAND::GIMMICK_MV_COORD, 5}, {COMMAND::GIMMICK_TWEEN_COLOR, 3}, {COMMAND::GIMMICK_SET_COLOR, 2}};
    auto fields = script::split(command.param, ',');
    auto least = leastFields.find(COMMAND(command.id));
    if (least != leastFields.end() && fields.size() < least->second) return Next::NextFrame;
    auto gimmick = GetMapComponent<MapGimmickComponent>(COMMAND_TYPE::MAP_GIMMICK, whole(fields, 0));
    if (!gimmick) return missing();

    auto hub = TerminalSceneComponent::Instance();
    auto node = gimmick->GetMapCtrl_MapGimmickInfo();
    // Without waiting, the animation runs on beside the following steps and no ended() is taken.
    // The display type is still recorded when it finishes, so a later step may begin before that.
    auto change = [&](bool isShown, bool isWaiting = true) {
        gimmick->SetState(isShown ? MapGimmickComponent::STATE::DISP_ANIM : MapGimmickComponent::STATE::HIDE_ANIM,
                          [=, done = isWaiting ? ended() : Callback()] {
                              node->SetDispType(isShown ? Disp::Normal : Disp::None);
                              if (done) done();
                          });
        return isWaiting ? Next::Later : Next::NextFrame;
    };
    auto changeAtOnce = [&](bool isShown) {
        gimmick->SetDispAnimQuick(isShown);
        node->SetDispType(isShown ? Disp::Normal : Disp::None);
        return Next::Now;
    };
    // May be null when the decoration has no sprite at or below its object. Only the two colour
    // steps use the colour. For the others the second field can mean something else, such as a
    // coordinate, and what is read from it here goes unused.
    Ptr<Sprite> sprite = gimmick->gameObject().getBelow<Sprite>();
    Colour colour = sprite ? sprite->colour() : Colour(1); // an unreadable one changes nothing
    if (fields.size() > 1) engine::colour(fields[1], colour);

    switch (COMMAND(command.id)) {
    // A second field above 0 means don't wait: "5,1" goes on in the next frame, while "5" and
    // "5,0" wait for the animation.
    case COMMAND::GIMMICK_HIDE: return change(false, whole(fields, 1) <= 0);
    case COMMAND::GIMMICK_DISP: return change(true, whole(fields, 1) <= 0);
    case COMMAND::GIMMICK_HIDE_QUICK: return changeAtOnce(false);
    case COMMAND::GIMMICK_DISP_QUICK: return changeAtOnce(true);
    case COMMAND::GIMMICK_MV_COORD: {
        // The fields after the number are x, y, milliseconds and easing. The coordinates go
        // through the same conversion as those of CAM_MV_COORD, so both steps can name the same
        // point.
        auto to = hub->TerminalMap()->LocalPosFromCoord(number(fields, 1), number(fields, 2), 0, 0);
        gimmick->SetMoveAnim(to, secondsOf(fields, 3), Easing::TYPE(whole(fields, 4)), ended());
        return Next::Later;
    }
    case COMMAND::GIMMICK_DISP_WITH_FADE:
        // The decoration's animation ends the step. The fade gets an empty callback, so its length
        // doesn't count.
        change(true);
        hub->Fadein_MapDisp(MeridelSceneManager::DEFAULT_FADE_TIME, {});
        return Next::Later;
    case COMMAND::GIMMICK_TWEEN_COLOR:
        // Two stages: the decoration appears first, then its sprite takes on the colour within the
        // given seconds. The step ends after the second stage, so ended() is taken here and handed
        // on from one callback to the next.
        gimmick->SetState(MapGimmickComponent::STATE::DISP_ANIM,
                          [=, time = number(fields, 2), done = ended()]() mutable {
                              // Without a sprite there is nothing to tween, and done() must still
                              // be called or the steps would wait for good.
                              if (!sprite) return done();
                              auto& tween = ColourTween::begin(sprite->gameObject(), time, colour);
                              tween.onFinished.set([done, tween = Ptr<ColourTween>(&tween)]() mutable {
                                  // The tween was added for this step alone, so it is removed
                                  // before the next one begins.
                                  destroy(tween);
                                  done();
                              });
                          });
        return Next::Later;
    case COMMAND::GIMMICK_SET_COLOR:
        if (sprite) sprite->colour(colour);
        return Next::NextFrame;
    // The quest tree's condition decides between showing and hiding; either way the step waits for
    // the animation.
    case COMMAND::GIMMICK_DISP_UPDATE: return change(QuestTree::Instance().CheckMapGimmickCond(*node));
    default: // several in a row appear together
        // No callback is given to this animation, so the display type is recorded at once instead
        // of at its end.
        gimmick->SetDispAnim(true);
        node->SetDispType(Disp::Normal);
        return Next::Now;
    }
}

// ---- words and voices
QuestAfterAction::Next QuestAfterAction::openMessage(const std::string& title, const std::string& message,
                                                     bool isOther) {
    // Without the common interface no window could report that it was closed, so the message is
    // skipped rather than waited for.
    auto ui = CommonUI::Instance();
    if (!ui) return Next::NextFrame;
    if (isOther)
        ui->OpenNotificationDialog(title, message, ended(),
                                   {.depth = NOTICE_WINDOW_DEPTH,
                                    .fontSize = NOTICE_OTHER_WINDOW_FONT_SIZE,
                                    .canMaskTouchClose = true,
                                    .messageY = NOTICE_OTHER_WINDOW_POSITION_Y,
                                    .buttonY = NOTICE_OTHER_WINDOW_BUTTON_Y});
    else
        ui->OpenNotificationDialog(title, message, ended(), {.depth = NOTICE_WINDOW_DEPTH, .canMaskTouchClose = true});
    return Next::Later;
}
QuestAfterAction::Next QuestAfterAction::playVoice() {
    // The voices were chosen beforehand and are filed under the step's index, so commandIdx must
    // still point at this step. One without an entry is passed over.
    auto voice = svtVoices.find(commandIdx);
    if (voice == svtVoices.end()) return Next::NextFrame;
    if (auto actions = AutomatedAction::Instance()) actions->TerminateMissionAction();
    auto info = TerminalSceneComponent::Instance()->TransitionInfo;
    // A servant given by the transition takes the place of the one the voice names. With option 0
    // and servant 100100 the sheet is ChrVoice_100100; if neither gives a servant, the voice is
    // played by its name alone.
    auto servant = info && info->optionId != 0 ? info->optionId : voice->second.svtId;
    if (servant < 1)
        SoundManager::playVoice(voice->second.voiceName);
    else
        SoundManager::playVoice("ChrVoice_" + std::to_string(servant), voice->second.voiceName, 1.0f, {});
    // The voice plays on while the next steps run; a pause for it needs a WAIT step.
    return Next::NextFrame;
}

// ---- a quest that is told, not fought, goes on by itself
QuestAfterAction::Next QuestAfterAction::startQuest(int32_t questId) {
    // An unknown quest leaves node and quest null, and isOpen then comes out false before either
    // is used.
    auto node = QuestTree::Instance().GetQuestInfo(questId);
    auto quest = node ? node->GetMine() : nullptr;
    bool isOpen = quest && node->GetDispType() == MapControl::QuestInfo::DispType::Normal;
    if (!isOpen || !quest->HasFlag(QuestEntity::Flag::NO_BATTLE)) { // a battle is the player's to begin
        // The remaining steps are given up too, not just this one.
        ForceEndAnim(true);
        return Next::NextFrame;
    }
    TerminalPramsManager::QuestId = questId;
    // Holds the phase the node stands at, and what is played and reported is one more: a
    // questPhase of 1 plays phase 2.
    TerminalPramsManager::PhaseCnt = node->questPhase;
    // The start action, the scenario and the request follow one another, each begun by the
    // callback of the one before. They read the quest and phase from TerminalPramsManager when
    // they run, so both must be set first. No ended() is taken: endQuest() finishes the steps,
    // whatever the answer is.
    clsQuestCheck::Instance().PlayQuestStartAction(whileAlive([this] {
        ScriptManager::PlayBattleStart(TerminalPramsManager::WarId, TerminalPramsManager::QuestId,
                                       TerminalPramsManager::PhaseCnt + 1, whileAlive([this](bool) {
                                           auto request = NetworkManager::getRequest<BattleScenarioRequest>(
                                               whileAlive([this](const std::string& result) { endQuest(result); }));
                                           // The routes chosen during the scenario go along with
                                           // the request, as an empty list when there are none.
                                           request->beginRequest(TerminalPramsManager::QuestId,
                                                                 TerminalPramsManager::PhaseCnt + 1,
                                                                 orEmpty(ScriptManager::GetSelectRouteArray()));
                                       }));
    }));
    return Next::Later;
}
void QuestAfterAction::endQuest(const std::string& result) {
    // The steps end without deleting the data kept on the device, and the scene isn't loaded
    // again.
    if (result == "ng") return ForceEndAnim(false); // the quest stands as before: the player can begin it
    DeleteContinueData();
    // The request has already carried the routes, and left here they would go along with the next
    // quest.
    ScriptManager::ClearSelectRouteArray();
    // The reply is taken in before the scene is loaded again, so that the new one starts from the
    // quest's result.
    TerminalPramsManager::ReceiveQuestEndReply(result, true);
    TerminalPramsManager::IsAutoResume = true;
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
}
}
