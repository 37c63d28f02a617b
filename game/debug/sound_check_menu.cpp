/*
 * Compares the sounds that the game data asks for with the cues in the sound files, and lists what
 * doesn't match. Three checks look for wanted cues that don't exist; the fourth goes the other way
 * and looks for cues that nothing asks for. A check runs beside the window, one row per frame, and
 * collects its findings in errors, from which the window is redrawn at intervals. Since the checks
 * share that list and the counters, a new one stops the one before.
 */
#include "game/debug/sound_check_menu.h"
#include "game/assets/asset_manager.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/effect.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/sequence/device_audio.h"
#include <regex>

namespace game {
FIELDS(SoundCheckMenu)
using AudioType = USVDRPlayAudioEvent::AudioType;

// ---- names
bool SoundCheckMenu::isExceptionCheck(int32_t servantId, const std::string& voiceId) {
    static const std::unordered_set<std::string> silent{"0_B011", "0_B021", "0_B031", "0_B041", "0_B081",
                                                        "0_B091", "0_B121", "0_B131", "0_B141", "0_B151",
                                                        "0_B161", "0_B171", "0_B181", "0_B191", "0_B201"};
    // For these two servants the listed voices may be missing without being reported; for the one
    // below, just the ids without a name are excused.
    if (servantId == 600700 || servantId == 600710) return silent.contains(voiceId);
    return servantId == 602300 && (voiceId.empty() || voiceId == "0_");
}
bool SoundCheckMenu::IsReplaceable(const std::string& groupId) {
    return groupId == std::to_string(ConstantMaster::getValue("RESSA_SVT_ID1")) ||
           groupId == std::to_string(ConstantMaster::getValue("RESSA_SVT_ID2"));
}
// Gives the cue that a sequence event plays for this servant. The event is taken by value because
// its sound is rewritten here. With a replaceable group, servant 500 and prefix 3, "700_0_B050"
// first becomes "500_0_B050" and then the voice cue "3_B050", while "NP_700_1" becomes "NP_500_1"
// and is returned as a plain sound.
std::string SoundCheckMenu::cueOf(SoundEvent event, int32_t svtId, int32_t voicePrefix, bool& isVoice) {
    static const std::regex voice("(\\d+)_(\\d)_(.+)", std::regex::icase), effect("NP_(\\d+)_(.+)", std::regex::icase);
    auto& sound = event.soundId;
    auto id = std::to_string(svtId);
    std::smatch parts;
    if (IsReplaceable(event.groupId)) {
        if (std::regex_search(sound, parts, voice)) sound = id + "_" + parts[2].str() + "_" + parts[3].str();
        if (std::regex_search(sound, parts, effect)) sound = "NP_" + id + "_" + parts[2].str();
    }
    // Tested again after the replacement, as parts must refer to the text that sound holds now.
    isVoice = std::regex_search(sound, parts, voice);
    return isVoice ? std::to_string(voicePrefix) + "_" + parts[3].str() : sound;
}

// ---- what is there
namespace {
using Sheets = std::vector<HeldCueSheet>;
bool hasCue(const Sheets& sheets, const std::string& cue) {
    auto sounds = SoundManager::Instance();
    // The battle sheet counts for every question, so a caller that needs no other passes an empty
    // list. It has to be loaded, which Open sees to.
    return sounds->IsExistsSound(SoundCheckMenu::BATTLE_CUE_NAME, cue) ||
           std::ranges::any_of(sheets, [&](auto& sheet) { return sounds->IsExistsSound(*sheet, cue); });
}
std::vector<Ref<ServantEntity>> servants() {
    std::vector<Ref<ServantEntity>> found;
    for (auto& row : table<ServantMaster>().getEntitys()) {
        if (row->IsServant()) found.push_back(row);
    }
    return found;
}
Ref<ServantLimitAddEntity> limitAdd(int32_t svtId) {
    for (auto& row : table<ServantLimitAddMaster>().getEntitys()) {
        // The first row of the servant decides; without one the result is null, and callers must
        // check.
        if (row->svtId == svtId) return row;
    }
    return {};
}
std::array<std::string, 3> voiceSheets(int32_t svtId) {
    // The sheets are named by the voice id from the table, which need not equal the servant's own
    // id.
    auto voice = std::to_string(table<ServantLimitAddMaster>().getVoiceId(svtId, 0));
    return {"ChrVoice_" + voice, "Servants_" + voice, "Ultimar_" + voice};
}
std::vector<std::string> voiceIds(int32_t svtId) {
    std::vector<std::string> ids;
    for (auto& set : table<ServantVoiceMaster>().getEntity(svtId, 0)) {
        if (!set) continue;
        for (auto& piece : set->getVoiceList(SvtVoiceType::Type(set->type))) {
            for (auto& line : piece) ids.push_back(line->id);
        }
    }
    return ids;
}
std::string sequenceOf(int32_t svtId) { return "Ultimar/Sequence/" + std::to_string(svtId); }
Answer<std::shared_ptr<AssetData>> loadSequence(const std::string& name) { // released with its last holder
    return answer<std::shared_ptr<AssetData>>([&](auto tell) {
        auto loaded = [tell](const Ref<AssetData>& entry) {
            // The pointer's deleter holds the entry and releases the asset. A shared_ptr built
            // with a deleter runs it even for a null pointer, hence the test inside.
            tell(std::shared_ptr<AssetData>(entry.get(), [entry](auto) {
                if (entry) AssetManager::releaseAsset(entry);
            }));
        };
        // Answers empty when the asset isn't in the storage or the load doesn't start; loaded
        // would not be called then, and the waiting check would hang.
        if (!AssetManager::isExistAssetStorage(name) || !AssetManager::loadAssetStorage(name, loaded)) tell();
    });
}
std::vector<SoundCheckMenu::SoundEvent> soundEvents(const AssetData* sequence) {
    std::vector<SoundCheckMenu::SoundEvent> events;
    auto object = sequence ? sequence->GetObject<GameObject>("ChrSequence1") : nullptr;
    // A missing sequence or one without this object simply has no events. Those found are copied,
    // so they don't depend on the asset afterwards.
    if (!object) return events;
    for (auto event : object->allBelow<USVDRPlayAudioEvent>()) {
        if (!event->soundId.empty()) events.push_back({event->groupId, event->soundId, int32_t(event->audioType)});
    }
    return events;
}
}

// ---- the window
Task SoundCheckMenu::Open() {
    DebugOpened<DebugListWindow> list(*this);
    result = list.get();
    list->Show("音效檢查", {});
    // Not read again, but held until the window closes, because hasCue looks into this sheet. The
    // buttons appear after it has loaded, so no check can start earlier.
    auto battle = co_await loadCueSheet(BATTLE_CUE_NAME);
    list->SetButtons({"全部", "戰鬥效果", "奧義", "夥伴語音", "多餘語音"});
    while (DebugPick pick = co_await list->pick()) {
        if (pick.kind == DebugPick::Kind::BUTTON) {
            stop("check");
            run(check(pick.index), "check");
        }
    }
    // A check still running would otherwise go on after its window has closed.
    stop("check");
}
Task SoundCheckMenu::check(int32_t button) {
    errors.clear();
    // Button 0 runs the first three checks in turn and gathers their errors in one list. The
    // search for surplus cues isn't part of it and runs only on its own button.
    if (button <= 1) co_await battleEffectCheck();
    if (button == 0 || button == 2) co_await npCheck();
    if (button == 0 || button == 3) co_await svtVoiceCheck();
    if (button == 4) co_await cueNameMstCheck();
    // Forced, as the last rows may have fallen within the half second in which redrawing is held
    // back.
    CheckNumDispWrite(true);
}
void SoundCheckMenu::ErrorOutput(const std::string& text, const std::string& target) {
    errors.push_back(text + "   target : " + target);
}
void SoundCheckMenu::CheckNumDispWrite(bool isOver) { // a long list isn't laid out in every frame
    if (!result || (!isOver && world().clock.realTime < shownAt + 0.5)) return;
    shownAt = world().clock.realTime;
    std::vector<DebugRow> rows;
    for (auto& error : errors) rows.push_back({error});
    result->Show("CheckNum : " + std::to_string(checkCnt) + "/" + std::to_string(checkMax) +
                     "   ErrorCount : " + std::to_string(errors.size()),
                 std::move(rows));
}

// ---- the checks
void SoundCheckMenu::begin(size_t count) {
    // The counters start over for each check, while errors runs on, so with button 0 the progress
    // restarts but the error count doesn't.
    checkCnt = 0;
    checkMax = int32_t(count);
}
Pause SoundCheckMenu::next() {
    // Counts the row about to be checked. The pause must be awaited by the caller; it gives the
    // window a frame between rows, so a long check doesn't freeze it.
    ++checkCnt;
    CheckNumDispWrite(false);
    return nextFrame();
}
Task SoundCheckMenu::battleEffectCheck() {
    auto rows = table<EffectMaster>().getEntitys();
    begin(rows.size());
    for (auto& row : rows) {
        co_await next();
        if (row->isSe() && !hasCue({}, row->se)) ErrorOutput("not exist : " + row->se, BATTLE_CUE_NAME);
    }
}
Task SoundCheckMenu::npCheck() {
    auto all = servants();
    begin(all.size());
    for (auto& servant : all) {
        co_await next();
        auto name = sequenceOf(servant->id);
        auto sequence = co_await loadSequence(name);
        // A servant without a sequence isn't an error in this check.
        if (!sequence) continue;
        // Declared inside the loop, so one servant's sheets are let go before the next one's are
        // loaded.
        Sheets sheets;
        for (auto& sheet : voiceSheets(servant->id)) sheets.push_back(co_await loadCueSheet(sheet));
        auto row = limitAdd(servant->id);
        for (auto& event : soundEvents(sequence.get())) {
            bool isVoice = false;
            auto cue = cueOf(event, servant->id, row ? row->voicePrefix : 0, isVoice);
            auto type = AudioType(event.audioType);
            // Wrong is a voice cue marked SE, or another cue marked as something else than SE;
            // Auto fits both. The event may be reported a second time below if its cue is missing
            // as well.
            if (type != AudioType::Auto && isVoice == (type == AudioType::SE))
                ErrorOutput("audio type error : " + cue, name);
            if (!hasCue(sheets, cue)) ErrorOutput("not exist : " + cue, name);
        }
    }
}
Task SoundCheckMenu::svtVoiceCheck() {
    auto all = servants();
    begin(all.size());
    for (auto& servant : all) {
        co_await next();
        Sheets sheets;
        for (auto& sheet : voiceSheets(servant->id)) sheets.push_back(co_await loadCueSheet(sheet));
        for (auto& id : voiceIds(servant->id)) {
            // Ids are looked up as they stand in the table, without the prefix that cueOf puts on
            // sequence voices.
            if (!hasCue(sheets, id) && !isExceptionCheck(servant->id, id))
                ErrorOutput("not exist : " + id, std::to_string(servant->id));
        }
    }
}
Task SoundCheckMenu::cueNameMstCheck() {
    auto names = cueSheetsOfStorage();
    begin(names.size());
    for (auto& name : names) {
        co_await next();
        auto parts = script::split(name, '_');
        // Only names of two parts with a number last, like "ChrVoice_500", can be tied to a
        // servant; other sheets are passed over.
        auto svtId = parts.size() == 2 ? script::readNumber(parts[1]) : std::nullopt;
        if (!svtId) continue;
        // Held although it isn't read here, so that the sheet is loaded when its cue list is asked
        // for below.
        auto sheet = co_await loadCueSheet(name);
        auto sequence = co_await loadSequence(sequenceOf(*svtId));
        // What is asked for: the ids of the voice table and the raw sound ids of the sequence,
        // before any replacement by cueOf.
        std::unordered_set<std::string> known;
        for (auto& id : voiceIds(*svtId)) known.insert(id);
        for (auto& event : soundEvents(sequence.get())) known.insert(event.soundId);
        auto row = limitAdd(*svtId);
        auto cues = SoundManager::Instance()->GetCueList(name);
        for (auto& cue : cues ? cues.items() : std::vector<std::string>()) {
            if (known.contains(cue)) continue;
            auto pieces = script::split(cue, '_');
            // A missing row makes the cue odd, which also keeps the next line from reading the
            // prefix through null.
            bool isOdd = pieces.size() != 2 || pieces[0] == "0" || !row;
            // A cue with the servant's prefix is the counterpart of one with 0. With prefix 3,
            // "3_B050" is reported unless "0_B050" is known; "1_B050" has another prefix and is
            // passed over; an unknown "0_B050" is odd and reported.
            if (isOdd || (pieces[0] == std::to_string(row->voicePrefix) && !known.contains("0_" + pieces[1])))
                ErrorOutput("file only data : " + cue, name);
        }
    }
}
}
