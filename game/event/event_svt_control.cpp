/*
 * Picks a piece of voice for an occasion and plays its lines one after the other. The setters
 * store the lists; startByChance draws from a list, startNamed looks for given labels, and both
 * hand a piece to say. From there svtVoicePlay and EndPlay alternate: one starts a line, the other
 * waits out the next line's delay or reports the end. stopVoice clears the state of the piece in
 * progress, callback_ included, so it must run before a new piece's callback is stored.
 */
#include "game/event/event_svt_control.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/scene/graph.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(EventSvtControl, fsm, volume)
CALLABLE(EventSvtControl, svtVoicePlay, stopVoice)

// ---- what it can say
void EventSvtControl::setSvtVoice(VoiceList listRand, VoiceList listMission, VoiceList listShop, std::string assetName,
                                  int32_t svtId) {
    stopVoice();
    voiceListRand = std::move(listRand);
    voiceListMission = std::move(listMission);
    voiceListShop = std::move(listShop);
    voiceListOverwrite.clear();
    // One asstName serves all the lists, so the setter that ran last decides which sheet the lines
    // are played from.
    asstName = std::move(assetName);
    this->svtId = svtId;
    // -1 matches no index, so the first draw is free.
    beforeVoiceIdx = -1;
}
void EventSvtControl::setIndividualShopSvtVoice(VoiceList list, std::string assetName) {
    voiceIndividualShopList = std::move(list);
    asstName = std::move(assetName);
}
void EventSvtControl::setBoxGachaSvtVoice(VoiceList list, std::string assetName) {
    voiceListBoxGacha = std::move(list);
    asstName = std::move(assetName);
}
void EventSvtControl::SetOverwriteSvtVoice(VoiceList list, std::string assetName) {
    voiceListOverwrite = std::move(list);
    asstName = std::move(assetName);
}
void EventSvtControl::setFigure(UIStandFigureR* figure) { svtFigure = figure; }

// ---- which piece
static bool mayPlay(int32_t svtId, const std::string& label) {
    return table<VoicePlayCondMaster>().isVoicePlay(svtId, label);
}
// The label may belong to any line of a piece; the whole piece is given back, to be played from
// its first line. No match gives an empty one.
static VoiceLines pieceWith(const VoiceList& pieces, std::string_view label) {
    for (auto& piece : pieces) {
        for (auto& line : piece) {
            if (line->id == label) return piece;
        }
    }
    return {};
}
std::string EventSvtControl::startByChance(const VoiceList& pieces, int32_t svtId, Callback callback, bool avoidsLast) {
    VoiceList open;
    for (auto& piece : pieces) {
        if (piece && !piece.isEmpty() && mayPlay(svtId, piece[0]->id)) open.push_back(piece);
    }
    // Leaves before stopVoice, so what is being said goes on and callback is dropped uncalled.
    if (open.empty()) return {};
    auto index = randomRange(0, int32_t(open.size()));
    if (avoidsLast) {
        // Steps to the neighbour and wraps round: of three open pieces, with 2 played last and 2
        // drawn again, (2 + 1) % 3 gives 0. A single open piece gives 0 again and is repeated.
        if (index == beforeVoiceIdx) index = (index + 1) % int32_t(open.size());
        beforeVoiceIdx = index;
    }
    stopVoice();
    callback_ = std::move(callback);
    return say(open[size_t(index)]);
}
std::string EventSvtControl::playVoice(Callback callback) {
    return startByChance(voiceListRand, svtId, std::move(callback), true);
}
std::string EventSvtControl::playPurchaseVoice(int32_t svtId, Callback callback) {
    if (voiceListShop.empty() && !asstName.empty())
        log::warn("イベントショップ購入時のSvtVoiceマスタが適切に設定されていません。 " + std::to_string(svtId));
    return startByChance(voiceListShop, svtId, std::move(callback), true);
}
std::string EventSvtControl::welcomeVoicePlay(int32_t eventId, int32_t svtId, Callback callback) {
    auto event = table<EventMaster>().getEntityFromId(eventId);
    if (event && event->IsOpen(true)) {
        // callback is copied, not moved, because playVoice below still needs it when no greeting
        // may play. Passing false leaves beforeVoiceIdx untouched.
        auto label = startByChance(voiceListOverwrite, svtId, callback, false);
        if (!label.empty()) return label;
    }
    return playVoice(std::move(callback));
}
// One of the named lines leads to its piece. A single one isn't asked whether it may play.
void EventSvtControl::startNamed(const VoiceList& pieces, const List<std::string>& ids, int32_t svtId,
                                 Callback callback) {
    std::vector<std::string> open;
    if (ids) {
        for (auto& id : ids) {
            if (ids.size() == 1 || mayPlay(svtId, id)) open.push_back(id);
        }
    }
    stopVoice();
    // A label without a piece is struck out and another drawn, so the loop takes at most one turn
    // for each label. callback is moved only when a piece is found, and is still whole for the
    // Call below.
    while (!open.empty()) {
        auto chosen = open.begin() + randomRange(0, int32_t(open.size()));
        if (auto piece = pieceWith(pieces, *chosen)) {
            callback_ = std::move(callback);
            say(piece);
            return;
        }
        open.erase(chosen);
    }
    Call(callback);
}
void EventSvtControl::playMissionVoice(const List<std::string>& voiceIds, int32_t svtId, Callback callbackEnds) {
    startNamed(voiceListMission, voiceIds, svtId, std::move(callbackEnds));
}
void EventSvtControl::shopIndividualPlayVoice(int32_t svtId, const List<std::string>& targetVoiceIds,
                                              Callback callback) {
    startNamed(voiceIndividualShopList, targetVoiceIds, svtId, std::move(callback));
}
// Pairs whose first line isn't known, or may not be played yet, are left out.
std::vector<BoxGachaTalkInfo> EventSvtControl::SetBoxGachaTalkInfo(int32_t svtId,
                                                                   const BoxGachaTalkEntity& talk) const {
    auto wordsOf = [&](const List<std::string>& ids, size_t i) -> Ref<ServantVoiceData> {
        if (!ids || i >= ids.size()) return {};
        for (auto& line : orEmpty(pieceWith(voiceListBoxGacha, ids[i]))) {
            if (line->id == ids[i]) return line;
        }
        return {};
    };
    std::vector<BoxGachaTalkInfo> talks;
    for (size_t i = 0; talk.befVoiceIds && i < talk.befVoiceIds.size(); ++i) {
        if (!mayPlay(svtId, talk.befVoiceIds[i])) continue;
        auto before = wordsOf(talk.befVoiceIds, i), after = wordsOf(talk.aftVoiceIds, i);
        // The second line may be missing: with three labels before and two after, the third pair
        // is kept with an empty afterVoiceId.
        if (before) talks.push_back({before->id, before->text, after ? after->id : "", after ? after->text : ""});
    }
    return talks;
}
void EventSvtControl::boxGachaPlayVoice(const std::string& targetVoiceId, Callback callback) {
    stopVoice();
    auto piece = pieceWith(voiceListBoxGacha, targetVoiceId);
    if (!piece) return Call(callback);
    callback_ = std::move(callback);
    // Must come after stopVoice, which sets it to true, and before say, which decides about the
    // balloon with the first line.
    isEventGacha = false;
    say(piece);
}

// ---- line by line
std::string EventSvtControl::say(VoiceLines piece) {
    lines = std::move(piece);
    playCnt = 0;
    auto label = lines[0]->id;
    svtVoicePlay();
    return label;
}
// The balloon comes with the first line and holds the texts of all lines that belong to it, a page each.
void EventSvtControl::showText(const ServantVoiceData& first) {
    constexpr size_t Family = 4; // letters that labels of one text share
    auto text = first.text;
    std::vector<float> pauses;
    for (auto& line : lines) {
        if (line->id == first.id || line->text.empty()) continue;
        if (line->id.substr(0, Family) != first.id.substr(0, Family)) continue;
        text += line->text + "^";
        // One pause for each text added, none for the first.
        pauses.push_back(line->interval);
    }
    Talkdata = ScriptManager::settalk(0, text, pauses);
}
void EventSvtControl::svtVoicePlay() {
    if (asstName.empty() || !lines || playCnt >= lines.size()) return;
    // Counted on before the line plays, so EndPlay finds the next line at playCnt, and 1 means
    // that the first is just beginning.
    auto line = lines[playCnt++];
    if (playCnt == 1 && isEventGacha) showText(*line);
    if (svtFigure) svtFigure->SetFace(Face::Type(line->face));
    player = SoundManager::playVoice(asstName, line->id, volume, whileAlive([this] { EndPlay(); }));
}
void EventSvtControl::EndPlay() {
    if (!lines) return;
    // player is kept during the delay, so isPlaying stays true between lines.
    if (playCnt < lines.size()) return callLater("svtVoicePlay", lines[playCnt]->delay);
    player = nullptr; // it has ended by itself
    // Taken out before stopVoice, which would drop it. Everything is reset by the time it is
    // called, so it may start the next piece itself.
    auto told = std::exchange(callback_, nullptr);
    stopVoice();
    if (told)
        told();
    else if (fsm)
        fsm->send("END_PLAY");
}
void EventSvtControl::stopVoice() {
    cancelCalls("svtVoicePlay");
    if (auto voice = std::exchange(player, nullptr)) {
        // Removed before the stop, so that cutting a line short isn't taken for its end and
        // doesn't lead to EndPlay.
        voice->RemoveCallback();
        voice->StopSe(0);
    }
    callback_ = nullptr;
    lines = {};
    playCnt = 0;
    isEventGacha = true;
    Talkdata = nullptr;
}
}
