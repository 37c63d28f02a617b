/*
 * Lets the menu's guide speak and moves her face along with the lines. LoadVoice() has to come
 * first: it sets the guide, fills the list of words for a return and loads the voice, after which
 * a greeting may follow. Greetings and returns both go through PlayVoice(), which looks up the
 * lines and starts them after a delay, while StopVoice() ends both the waiting and the speaking.
 * Words for a return are used up until the next LoadVoice().
 */
#include "game/combine/combine_guide_voice.h"
#include "engine/core/random.h"
#include "game/assets/stand_figure_back.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/reward_voice.h"

namespace game {
FIELDS(CombineGuideVoice, voicePlayer, standFigureBack)
CALLABLE(CombineGuideVoice, InvokedPlayVoiceList)

static std::vector<List<std::string>> playlists(const ConstantStrMaster::VoiceList& groups) {
    // A vector of its own, so that taking a playlist out later leaves the constants as they are.
    std::vector<List<std::string>> known;
    for (auto& group : orEmpty(groups)) known.push_back(group);
    return known;
}
void CombineGuideVoice::LoadVoice(const Guide& who, bool isGreeting) {
    ReleaseVoiceAsset();
    guide = who;
    auto& constants = table<ConstantStrMaster>();
    voiceListReturn = playlists(constants.GetCombineReturnVoiceList());
    auto greetings = playlists(constants.GetCombineWelcomeVoiceList());
    if (greetings.empty() || voiceListReturn.empty()) return;
    voicePlayer->onLine = [this](const ServantVoiceData& line) { standFigureBack->Set(Face::Type(line.face)); };
    // Loading may end after this method has returned, hence the greetings are captured by copy.
    voicePlayer->LoadGuide(guide.svtId, guide.limitCount, whileAlive([=, this] {
                               if (isGreeting) PlayVoice(greetings[size_t(randomRange(0, int32_t(greetings.size())))]);
                           }));
}
void CombineGuideVoice::PlayVoice(const List<std::string>& playlist) {
    StopVoice();
    // Only the first entry of a playlist is used, so it mustn't be empty. If there are no lines
    // for it the guide stays silent.
    auto pieces = table<ServantVoiceMaster>().getEntityShopCombine(SvtVoiceType::Type::GUIDE,
                                                                   ServantVoiceMaster::getSvtVoiceId(guide.svtId),
                                                                   guide.limitCount, "0_" + playlist[0]);
    if (pieces.empty()) return;
    voicePlayingList = pieces.front();
    callLater("InvokedPlayVoiceList", voicePlayingList[0]->delay);
}
void CombineGuideVoice::InvokedPlayVoiceList() {
    // The face changes with each line through onLine; at the end it goes back to the resting one.
    voicePlayer->Say(voicePlayingList, [this] { standFigureBack->Set(guide.face); }, false);
}
void CombineGuideVoice::StopVoice() {
    cancelCalls();
    voicePlayer->Finish();
}
void CombineGuideVoice::PlayRandomTalvariReturnVoice() {
    StopVoice();
    if (voiceListReturn.empty()) return;
    auto next = voiceListReturn.begin() + randomRange(0, int32_t(voiceListReturn.size()));
    // Copied out before the erase, which invalidates the iterator. With three playlists the first
    // three returns are spoken, each with another one, and the fourth is silent.
    auto playlist = *next;
    voiceListReturn.erase(next);
    PlayVoice(playlist);
}
void CombineGuideVoice::ReleaseVoiceAsset() {
    StopVoice();
    voicePlayer->Stop();
    voiceListReturn.clear();
}
}
