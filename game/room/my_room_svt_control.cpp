/*
 * Picks a servant's next piece and has it spoken. setSvtVoice() empties everything, fills the
 * first round and starts loading; initFirstPlayVoiceList() has to come after it, as it reads
 * voiceList and would otherwise lose its own list. playVoice() ends what is being said, takes a
 * piece from choose() and speaks once the figure's forms are preloaded. Nothing is said before the
 * voice is loaded.
 */
#include "game/room/my_room_svt_control.h"
#include "engine/core/random.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(MyRoomSvtControl, voice)

// ---- what there is to say
void MyRoomSvtControl::setSvtVoice(VoiceList list, const std::string& assetName) {
    quit();
    voiceList = std::move(list);
    // The size is no valid index, so the first round leaves nothing out.
    refill(voiceList.size());
    voice->readingTime = ReadingTime;
    voice->onLine = [this](auto& line) {
        if (svtFigure) svtFigure->SetFace(Face::Type(line.face), line.form);
    };
    voice->Load(assetName, whileAlive([this] { isLoaded = true; }));
}
void MyRoomSvtControl::initFirstPlayVoiceList(const ServantVoiceEntity& set, const UserServantEntity& favourite) {
    auto& voices = table<VoiceMaster>();
    auto offer = [&](const VoiceLines& piece) {
        if (piece.isEmpty() || voices.getFlagRequestNumber(favourite.svtId, piece[0]->id, false) == 0) return;
        firstPlayVoiceList.emplace_back(voices.getFirstPlayPriority(favourite.svtId, piece[0]->id), piece);
    };
    for (auto& piece : voiceList) offer(piece);
    auto rank = favourite.getFriendshipRank();
    bool skipsFirst = favourite.svtId == BalanceConfig::ServantIdSwimsuitLirae &&
                      rank >= SWIMSUIT_FENWYN_JUDGMENT_FRIENDSHIP; // they fit no longer
    // The upper end is excluded: if it is 4, ranks 1, 2 and 3 are offered, or only 3 when the
    // first are skipped.
    for (int32_t k = skipsFirst ? SWIMSUIT_FENWYN_JUDGMENT_FRIENDSHIP : 1; k < set.FriendShipRankWithVoice(rank); ++k) {
        for (auto& piece : set.getMyRoomFriendShipVoiceList(k)) offer(piece);
    }
}
void MyRoomSvtControl::refill(size_t justPlayed) {
    canPlayVoiceIdxList.clear();
    // After piece 1 of three has ended a round, the next holds 0 and 2, and 1 returns in the one
    // after. A single piece has to repeat.
    for (size_t i = 0; i < voiceList.size(); ++i)
        if (i != justPlayed || voiceList.size() == 1) canPlayVoiceIdxList.push_back(i);
}
static size_t anyOf(size_t count) { return size_t(randomRange(0, int32_t(count))); }
VoiceLines MyRoomSvtControl::choose() {
    if (firstPlayVoiceList.empty()) {
        auto chosen = canPlayVoiceIdxList.begin() + int32_t(anyOf(canPlayVoiceIdxList.size()));
        auto index = *chosen;
        canPlayVoiceIdxList.erase(chosen);
        if (canPlayVoiceIdxList.empty()) refill(index);
        return voiceList[index];
    }
    std::ranges::stable_sort(firstPlayVoiceList, std::greater(), [](auto& piece) { return piece.first; });
    auto top = firstPlayVoiceList[0].first;
    // Sorting puts equal priorities side by side at the front. With 5, 5 and 2 the count is 2, so
    // chance decides between the first two.
    auto chosen = firstPlayVoiceList.begin() +
                  int32_t(anyOf(size_t(std::ranges::count(firstPlayVoiceList, top, [](auto& p) { return p.first; }))));
    auto piece = chosen->second;
    firstPlayVoiceList.erase(chosen);
    if (firstPlayVoiceList.empty() && voiceList.size() > 1) // it isn't the next one either
        std::erase_if(canPlayVoiceIdxList, [&](size_t i) { return voiceList[i][0] == piece[0]; });
    return piece;
}

// ---- saying it
void MyRoomSvtControl::setFigure(UIStandFigureR* figure) { svtFigure = figure; }
std::string MyRoomSvtControl::playVoice(std::function<void()> end, bool isAlone) {
    stopVoice();
    if (voiceList.empty() || !isLoaded) return {};
    speaking = choose();
    end_ = std::move(end);
    voice->balloon = isAlone;
    std::vector<int32_t> forms;
    for (auto& line : speaking)
        if (std::ranges::find(forms, line->form) == forms.end()) forms.push_back(line->form);
    // Preloading may end after this piece was stopped or another was chosen. Comparing the first
    // line keeps such a late start from speaking.
    auto begin = whileAlive([this, piece = speaking] {
        if (speaking && speaking[0] == piece[0]) voice->Say(piece, whileAlive([this] { finish(); }));
    });
    // Read before begin(), which may run to finish() and clear speaking.
    auto label = speaking[0]->id;
    if (svtFigure)
        svtFigure->PreloadFormAssets(forms, begin);
    else
        begin();
    return label;
}
void MyRoomSvtControl::finish() {
    // Cleared before the callback, so that isPlay() is already false there and a new piece can be
    // started from it.
    speaking = {};
    callOnce(end_);
}
void MyRoomSvtControl::stopVoice() {
    if (speaking && svtFigure) svtFigure->CancelPreloadFormAssets();
    if (speaking && !voice->isSpeaking()) finish(); // it hadn't begun yet
    voice->Finish();                                // also his words, which may stand there still
}
void MyRoomSvtControl::quit() {
    // Dropped first, because stopVoice() may reach finish(), which would call it.
    end_ = nullptr;
    stopVoice();
    voice->Stop();
    isLoaded = false;
    voiceList.clear();
    canPlayVoiceIdxList.clear();
    firstPlayVoiceList.clear();
}
}
