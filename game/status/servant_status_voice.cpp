// The voice tab plays the line that the player taps. All that it may need is loaded once, one after another.
#include "engine/core/log.h"
#include "game/assets/asset_manager.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/random_limit_count_manager.h"

namespace game {

// Loads a servant's voice sheets when the voice tab is first wanted, then plays the tapped lines
// and shows their text. StartVoiceLoad queues sheet names and loadNextVoice works through them one
// by one, adding each to voiceDataList. A tap reaches OnSelectVoice, which looks up the pieces of
// the line, and PlayVoice accepts them only if their sheet is in that list. EndWaitVoice and
// EndPlayVoice then take turns until the last piece is over. This method names the sheets for both
// loading and playing, so the two always agree.
std::string ServantStatusDialog::GetVoiceAssetName(VoiceAssetType type, int32_t svtId, int32_t limitCount) {
    const char* head = type == VoiceAssetType::BATTLE ? "Servants_"
                       : type == VoiceAssetType::HOME ? "ChrVoice_"
                                                      : "Ultimar_";
    return head + std::to_string(table<ServantLimitAddMaster>().getVoiceId(svtId, limitCount));
}
// True means that the caller must not go on, either because of a reboot block or because the tab
// has been dealt with here. False lets SetTabKind show the tab.
bool ServantStatusDialog::StartVoiceLoad() {
    if (NetworkManager::IsRebootBlock()) return true;
    // A list that is set marks the work as started, so the queue is built only once.
    if (changeSvtVoiceIdList) return false;
    changeSvtVoiceIdList = table<ServantChangeMaster>().GetEnableSvtVoiceList(mainInfo->SvtId());
    // An empty list replaces a null one, or the check above would start the search again on the
    // next call.
    if (!changeSvtVoiceIdList) changeSvtVoiceIdList = List<int32_t>::empty();
    auto request = [this](int32_t svtId, int32_t limitCount) {
        for (auto type : {VoiceAssetType::BATTLE, VoiceAssetType::NP, VoiceAssetType::HOME})
            requestVoiceDataList.push_back(GetVoiceAssetName(type, svtId, limitCount));
    };
    // These two servants bring along a second one, whose sheets are requested for the same stages.
    // For all others second is 0 and nothing is added.
    int32_t second = mainInfo->SvtId() == BalanceConfig::ServantIdJekyll   ? BalanceConfig::ServantIdHyde
                     : mainInfo->SvtId() == BalanceConfig::ServantIdRessa1 ? BalanceConfig::ServantIdRessa2
                                                                           : 0;
    for (int32_t voice : changeSvtVoiceIdList) {
        auto stages = table<ServantLimitAddMaster>().getVoiceLimitCountList(voice, BalanceConfig::ServantLimitMax,
                                                                            mainInfo->CostumeIds());
        for (size_t i = 0; stages && i < stages.size(); ++i) {
            request(voice, stages[i]);
            if (second) request(second, stages[i]);
        }
        // Related servants are requested too, but only at limit count 0, whatever stages the main
        // voice has.
        ServantVoiceRelationMaster::Rows others;
        table<ServantVoiceRelationMaster>().GetRelationList(voice, others);
        for (auto& other : others) request(other->relationSvtId, 0);
    }
    if (requestVoiceDataList.empty()) return false;
    // One sheet that needs a download is enough to show the loading mark; otherwise the screen is
    // just masked.
    bool isDownload = std::ranges::any_of(requestVoiceDataList, [](auto& sheet) {
        return AssetManager::isNeedDownload(SoundManager::getDownloadAssetNames(sheet));
    });
    busy = BusySign(isDownload ? ConnectMark::Mode::LOAD : ConnectMark::Mode::MASK);
    // The tab is shown while the sheets load. The call comes back into StartVoiceLoad, which now
    // finds the list set and returns false.
    SetTabKind(TabKind::VOICE);
    if (!NetworkManager::IsRebootBlock()) loadNextVoice();
    return true;
}
void ServantStatusDialog::loadNextVoice() {
    if (requestVoiceDataList.empty()) {
        // Dropping the sign ends the busy state, and taps on the tabs are accepted again.
        busy = {};
        return;
    }
    // The name is kept in loadVoiceData until its sheet has arrived. The callback checks it, so
    // emptying it in the meantime stops the chain.
    loadVoiceData = requestVoiceDataList.front();
    requestVoiceDataList.pop_front();
    SoundManager::loadAudioAssetStorage(loadVoiceData, whileAlive([this] {
                                            if (loadVoiceData.empty()) return; // closed meanwhile
                                            // The name moves to the loaded ones and loadVoiceData
                                            // is emptied before the next sheet is requested, since
                                            // that call fills it again.
                                            voiceDataList.push_back(std::exchange(loadVoiceData, {}));
                                            loadNextVoice();
                                        }),
                                        SoundManager::CueType::ALL);
}

// ---- a tapped line
static VoiceList piecesOf(const ServantStatusVoiceListViewItem& line, const std::string& label) {
    using Type = SvtVoiceType::Type;
    using Cond = CondType::Kind;
    auto& voices = table<ServantVoiceMaster>();
    int32_t svtId = line.ChangeSvrVoiceId(), stage = line.LimitCount(), value = line.CondValue();
    switch (Type(line.PlayType())) {
    case Type::HOME: return voices.getHomeVoiceList(svtId, stage, label);
    case Type::GROETH:
        switch (Cond(line.CondType())) {
        case Cond::SVT_LIMIT:
            // Conditions with value 1 or 3 have voices of their own, and the value is passed on to
            // find them. A value of 2, for example, takes the general ones.
            return value == 1 || value == 3 ? voices.getSpecificLimitCntUpVoiceList(svtId, stage, value)
                                            : voices.getLimitCntUpVoiceList(svtId, stage);
        case Cond::SVT_COUNT_STOP:
            return voices.getCntStopVoiceList(svtId, stage, int32_t(ServantLimitUpVoiceCache::Type::SERVANT_DETAIL),
                                              true);
        case Cond::COSTUME_GET: return voices.getCostumeGetVoiceList(svtId, stage);
        default: return voices.getLevelUpVoiceList(svtId, stage, label);
        }
    case Type::FIRST_GET: return voices.getFirstGetVoiceList(svtId, stage, label);
    case Type::EVENT_JOIN: return voices.getEventJoinVoiceList(svtId, stage);
    default: return voices.getEntity(Type(line.PlayType()), svtId, stage, label);
    }
}
void ServantStatusDialog::OnSelectVoice(Voices::ResultKind result, int32_t index) {
    using Type = SvtVoiceType::Type;
    if (isExit) return;
    // The list is armed again before the other early returns, so that a stop or a line without
    // voice does not leave it deaf to the next tap.
    armVoice();
    if (isInit) return;
    if (result == Voices::ResultKind::STOP) return StopVoice();
    auto line = voiceTabListViewManager->GetItem(index).as<ServantStatusVoiceListViewItem>();
    if (!line) return;
    int32_t svtId = line->ChangeSvrVoiceId(), stage = line->LimitCount();
    // The label is the voice prefix of this servant and stage, an underscore and the line's name:
    // prefix 1 and name A give 1_A.
    auto label = std::to_string(table<ServantLimitAddMaster>().getVoicePrefix(svtId, stage)) + "_" + line->LabelName();
    auto pieces = piecesOf(*line, label);
    if (pieces.empty()) return closeVoiceText();
    // The sheet follows the kind of line. Whatever is neither a battle line nor a treasure device
    // is looked for in the HOME sheet.
    auto type = Type(line->PlayType()) == Type::BATTLE            ? VoiceAssetType::BATTLE
                : Type(line->PlayType()) == Type::TREASURE_DEVICE ? VoiceAssetType::NP
                                                                  : VoiceAssetType::HOME;
    // Playing comes before the text, because PlayVoice stops the old voice and that closes any
    // text on show.
    PlayVoice(GetVoiceAssetName(type, svtId, stage), pieces[0], index);
    showVoiceText(pieces[0]);
}
bool ServantStatusDialog::PlayVoice(const std::string& assetName, const VoiceLines& lines, int32_t listIndex) {
    // Refused before anything is stopped if there are no pieces or the sheet has not been loaded.
    if (lines.isEmpty() || std::ranges::find(voiceDataList, assetName) == voiceDataList.end()) return false;
    // Stopping also clears the play fields and the mark in the list, so it must come before they
    // are filled for the new line.
    StopVoice();
    voiceTabListViewManager->SetPlay(listIndex);
    voicePlayList = lines;
    voicePlayAssetName = assetName;
    voicePlayNum = 0;
    EndWaitVoice();
    return true;
}
// Starts the piece at voicePlayNum. It is called directly for the first piece, whose delay is
// therefore not used, and by timer for the later ones.
void ServantStatusDialog::EndWaitVoice() {
    if (!voicePlayList || voicePlayNum >= int32_t(voicePlayList.size())) return forgetVoice();
    voicePlayer = SoundManager::playVoice(voicePlayAssetName, voicePlayList[size_t(voicePlayNum)]->id,
                                          SoundManager::DEFAULT_VOLUME, whileAlive([this] { EndPlayVoice(); }));
}
void ServantStatusDialog::EndPlayVoice() {
    voicePlayer = nullptr;
    // The wait is that of the piece to come. With two pieces, the end of the first raises the
    // number to 1 and waits for the second's delay; the end of the second makes it 2, and all is
    // cleared.
    if (voicePlayList && ++voicePlayNum < int32_t(voicePlayList.size()))
        return callLater("EndWaitVoice", voicePlayList[size_t(voicePlayNum)]->delay);
    closeVoiceText();
    forgetVoice();
}
void ServantStatusDialog::forgetVoice() {
    // A piece still waiting for its delay would otherwise start after the line has been dropped.
    cancelCalls("EndWaitVoice");
    voicePlayList = {};
    voicePlayNum = 0;
    voicePlayAssetName.clear();
    voiceTabListViewManager->SetPlay(-1);
}
void ServantStatusDialog::StopVoice() {
    closeVoiceText();
    forgetVoice();
    // The player is taken out of the field and loses its callback before it is stopped, so that
    // stopping it cannot run EndPlayVoice and move on to another piece.
    auto player = std::exchange(voicePlayer, nullptr);
    if (!player) return;
    player->RemoveCallback();
    player->StopSe(0);
}

// ---- what is said, as a caption or in the talk window
void ServantStatusDialog::showVoiceText(const VoiceLines& lines) {
    std::string said;
    std::vector<float> pauses;
    for (auto& line : lines) {
        // Pieces without text add neither words nor a pause, so the two stay in step. Texts A,
        // nothing and B give A^B^ and two pauses.
        if (line->text.empty()) continue;
        said += line->text + "^";
        pauses.push_back(line->interval);
    }
    // The old text goes even if the new line has none, or it would stay beside a voice it does not
    // belong to.
    closeVoiceText();
    if (said.empty()) return;
    if (OptionManager::GetVoiceLabel())
        ScriptManager::SetVoiceLabel(said);
    else
        Talkdata = ScriptManager::settalk(1, said, pauses);
}
// Closes both forms of text without asking the option, as it may have changed since the text was
// shown.
void ServantStatusDialog::closeVoiceText() {
    Talkdata = nullptr;
    ScriptManager::closeVoiceLabel();
}
}
