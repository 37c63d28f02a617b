// From a story's text to the entries that the player carries out.
//
// A line is a message, or it begins with a mark: a comment, a label, a new scene, a speaker, a note on the voice, one
// of several answers or their end, or another text to put in here. Commands stand in brackets within messages. What a
// script will need is collected on the way, so that it is loaded before the story begins.
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/common/kinds/gender.h"
#include "game/effect/figure_effects.h"
#include "game/figure/stand_figure_render.h"
#include "game/figure/story_image.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_commands.h"
#include "game/story/script_lines.h"
#include "game/story/script_message_label.h"
#include "game/story/script_replace_string.h"
#include "game/ui/common/common_ui.h"

namespace game {
namespace {
template<class T> bool contains(const std::vector<T>& list, const T& item) {
    return std::ranges::find(list, item) != list.end();
}
}

// What is known while the lines are read one after another. Entries gather here and go to the
// player at the end, while the lists of needed assets are filled in the player directly.
struct ScriptManager::Analysis {
    ScriptManager& player;
    std::vector<Entry> entries;
    std::string talkName;       // who speaks; empty: nobody in particular
    bool isMessageOpen = false; // its end is still to be marked
    // Between a case and its end mark; an end without a case adds nothing.
    bool isSwitch = false;
    // Counted from 1, with inserted lines included, and so also the place of the line in the
    // player's lists of message flags and font sizes.
    int32_t line = 0;
    std::optional<size_t> openDelay; // the entry that began a delayed block on this line
    bool isMessageLine = false;
    int32_t fontSize = 0;

    void add(std::string tag, std::string data = {}) { entries.push_back({std::move(tag), std::move(data), line}); }
    void addText(std::string text);
    void closeMessage();
    void AnalysText(std::string_view text);
    void addTag(const StoryPart& tag);
    void addDelay(const std::string& name, const std::string& data);
    void addMarked(std::string_view text);
    void collect(Needs need, const std::string& data);
    void download(const std::string& asset);
    void loadSound(const std::string& name);
};

// ---- messages
void ScriptManager::Analysis::addText(std::string text) {
    // Only the first text of a spoken message gets this; further pieces join the open message.
    if (!talkName.empty() && !isMessageOpen) add("talkStart");
    isMessageOpen = true;
    auto& mark = player.codeReturnString;
    // Goes on behind the new "[r]", which is 3 characters long, so a mark that occurs in "[r]"
    // itself isn't replaced again and again. An empty mark would be found everywhere, hence the
    // test.
    for (size_t at = 0; !mark.empty() && (at = text.find(mark, at)) != text.npos; at += 3)
        text.replace(at, mark.size(), "[r]");
    add("", std::move(text));
}
void ScriptManager::Analysis::closeMessage() {
    // Without a speaker there was no talkStart, so no end is added either. The line break below
    // comes in both cases.
    if (isMessageOpen && !talkName.empty()) add("talkEnd");
    isMessageOpen = false;
    add("", "[r]");
}

void ScriptManager::Analysis::AnalysText(std::string_view text) {
    eachStoryPart(text, [this](const StoryPart& part) {
        if (part.isTag) return addTag(part);
        isMessageLine |= part.isLast;
        addText(part.text);
    });
}

// ---- commands
void ScriptManager::Analysis::addTag(const StoryPart& tag) {
    auto name = tag.name(), data = tag.data();

    // After these commands the text belongs to nobody until the next speaker's mark.
    static const std::unordered_set<std::string_view> endOfTalk{"messageOn",    "messageOff", "menu",
                                                                "notification", "input",      "screen"};
    if (name.empty()) return;
    if (name == "k" || name == "q") {
        // Closed first, so that talkEnd and the line break stand before the entry that follows.
        closeMessage();
        add(name);
    } else if (name == "label") {
        if (!data.empty()) add(name, ConvertNameString(data));
    } else if (name == "wt" || name == "twt") {
        // Both become one command with its clock in front: "wt 0.5" gives "time 0.5", and "twt"
        // without a number gives "rtime 0".
        add("wait", (name == "wt" ? "time " : "rtime ") + (data.empty() ? "0" : data));
    } else if (endOfTalk.contains(name)) {
        talkName.clear();
        // Noted before the entry is added, so the number is the place that this entry is about to
        // take.
        if (name == "input") player.inputCommandIndex.push_back(int32_t(entries.size()));
        add(name, data);
    } else if (name == "clear" || name == "page") {
        add(name, data);
    } else if (name == "fontSize" || name == "f" || name == "font") {
        auto pd = AnalysParam(data);
        // A "-" or a missing size is passed on as an empty name.
        auto size = pd.empty() || pd[0] == "-" ? "" : ConvertNameString(pd[0]);
        // The largest size on the line is kept.
        fontSize = std::max(fontSize, ScriptMessageLabel::GetFontSize(size));
        add(name, data);
    } else if (name == "delay" || name == "tdelay") {
        addDelay(name, data);
    } else if (name == "checkOn") {
        player.isDetectionDebugCheckOn = true;
    } else if (auto command = ScriptCommand::named(name); command && command->needs != Needs::MarkedLine) {
        add(name, data);
        // Collected as it is read, whether or not the story will come past this command, for
        // instance in an answer that isn't chosen.
        collect(command->needs, data);
    } else { // markup of the text, or no tag at all
        isMessageLine = true;
        // The brackets were cut off when the text was split and are put back, so that the markup
        // reaches the message unchanged.
        addText("[" + tag.text + "]");
    }
}

// A delayed block is a first entry, which knows where the last one is, what it delays, and that last one.
void ScriptManager::Analysis::addDelay(const std::string& name, const std::string& data) {
    auto pd = AnalysParam(data);
    // pd holds the values at its even places and what parts them at the odd ones, so joining the
    // pieces restores the text as it was written.
    auto joined = [&](size_t from, size_t to) {
        std::string text;
        for (size_t i = from; i < std::min(to, pd.size()); ++i) text += pd[i];
        return text;
    };
    bool isEnd = !pd.empty() && pd[0] == "-";
    // Five pieces are three values: the block only begins here, and its last entry isn't known
    // yet.
    if (!openDelay && pd.size() == 5 && !isEnd) {
        openDelay = entries.size();
        add(name, data);
    } else if (!openDelay && pd.size() >= 7) {
        // The short form delays one command, named by the fourth value, with the rest as its data.
        // With 10 entries so far, this one takes place 10, the command 11 and the end 12, so 10 +
        // 2 is written behind the values.
        add(name, joined(0, 5) + " " + std::to_string(entries.size() + 2));
        add(pd[6], joined(8, pd.size()));
        add(name, name + " -");
    } else {
        // The end is about to take the place entries.size(), and the first entry learns it here.
        // Only then is the end added.
        if (openDelay && isEnd) entries[*openDelay].data += " " + std::to_string(entries.size());
        add(name, data);
        if (isEnd) openDelay.reset();
    }
}

// ---- what it will need
void ScriptManager::Analysis::download(const std::string& asset) {
    // Only what still has to be fetched is listed, and each name once.
    if (!asset.empty() && !contains(player.downloadAssetList, asset) && AssetManager::isNeedDownload(asset))
        player.downloadAssetList.push_back(asset);
}
void ScriptManager::Analysis::loadSound(const std::string& name) {
    if (name.empty() || contains(player.audioAssetList, name)) return;
    // Listed even if no file has to be fetched, because AnalysScript releases the sounds of the
    // previous script by this list.
    player.audioAssetList.push_back(name);
    for (auto& file : SoundManager::getDownloadAssetNames(name)) {
        if (AssetManager::isNeedDownload(file)) player.downloadAssetList.push_back(file);
    }
}
void ScriptManager::Analysis::collect(Needs need, const std::string& data) {
    auto pd = AnalysParam(data);
    // Value 1 is pd[0], value 2 is pd[2] and value 3 is pd[4]; one that isn't there is empty.
    auto value = [&](size_t number) { return 2 * number - 2 < pd.size() ? ConvertNameString(pd[2 * number - 2]) : ""; };
    // Commands with a variant for each gender name the male one first. Only the variant of this
    // player is fetched.
    bool isMale = ScriptReplaceString::GetPlayerGenderIndex() == int32_t(Gender::Type::MALE);
    auto back = [&](size_t number) { return value(number).empty() ? "" : ConvertBackTextureName(value(number)); };
    auto effect = [&](const char* folder, size_t number) {
        if (!value(number).empty()) download("Effect/" + (folder + value(number)));
    };
    auto pictures = [&](const std::vector<std::string>& names) {
        for (auto& name : names) download(name);
    };
    switch (need) {
    case Needs::Nothing:
    case Needs::MarkedLine: break;
    case Needs::Movie:
        if (!value(1).empty()) download(ConvertCRIMovieName(value(1)));
        break;
    case Needs::Back: download(back(1)); break;
    case Needs::BackSecond: download(back(2)); break;
    case Needs::BackByGender: download(back(isMale ? 1 : 2)); break;
    case Needs::Figure: download(UIStandFigureRender::GetAssetName(value(2))); break;
    case Needs::FigureByGender: download(UIStandFigureRender::GetAssetName(value(isMale ? 2 : 3))); break;
    case Needs::Equip: pictures(UIEquipGraphRender::GetAssetNameList(value(2))); break;
    case Needs::Image: pictures(UIImageRender::GetAssetNameList(value(2))); break;
    case Needs::ImageByGender: pictures(UIImageRender::GetAssetNameList(value(isMale ? 2 : 3))); break;
    case Needs::Frame:
        // "off" names no picture, so there is nothing to fetch for it.
        if (!value(1).empty() && value(1) != "off") download(ConvertPictureFrameImageName(value(1)));
        break;
    case Needs::Mask:
        if (!value(1).empty()) download(ConvertSpriteMaskName(value(1)));
        break;
    case Needs::Wipe:
    case Needs::WipeSecond:
        if (auto name = value(need == Needs::Wipe ? 1 : 2); !name.empty()) download(ConvertWipeName(name));
        break;
    case Needs::Effect: effect("Talk/", 1); break;
    case Needs::EffectSecond: effect("Talk/", 2); break;
    case Needs::FigureEffect: {
        // The effect's template is looked up in the resources only to read which further effect it
        // names; that one is listed.
        auto seed = Resources::object("Effect/Program/Chara/" + value(2));
        auto sweep = seed ? seed->get<FigureEffectComponent>() : nullptr;
        if (sweep && !sweep->subEffectName.empty()) download("Effect/Talk/" + sweep->subEffectName);
        break;
    }
    case Needs::Actors:
        if (!value(1).empty()) download(ScriptActionAdvPrefabController::GetAssetName(value(1)));
        break;
    case Needs::Font:
        if (auto name = ConvertFontName(value(1)); !value(1).empty() && value(1) != "normal") {
            // Remembered apart from the downloads, since AnalysScript gives the fonts back by this
            // list.
            if (!contains(player.fontAssetList, name)) player.fontAssetList.push_back(name);
            download(name);
        }
        break;
    case Needs::Se: loadSound(SoundManager::getAssetName(value(1))); break;
    case Needs::Voice: loadSound(SoundManager::getCharaVoiceAssetName(value(1))); break;
    case Needs::Sound: loadSound(value(1)); break;
    // The sounds are values 1 and 3 here, not neighbours as with the backgrounds.
    case Needs::SoundByGender: loadSound(value(isMale ? 1 : 3)); break;
    // This and the next load nothing; they set a switch for the player, wherever in the script the
    // command stands.
    case Needs::FigureMask: player.isMaskEnabled = true; break;
    case Needs::Silence: player.isSkipAudioStop = true; break;
    }
}

// ---- lines
void ScriptManager::Analysis::addMarked(std::string_view text) {
    auto behind = [&](const std::string& mark) { return std::string(text.substr(mark.size())); };
    if (isMarked(text, player.codeLabelString)) {
        add("label", behind(player.codeLabelString));
    } else if (isMarked(text, player.codeSceneString)) {
        add("scene", behind(player.codeSceneString));
    } else if (isMarked(text, player.codeTalkString)) {
        // Stays for the following lines too, until another speaker, a case or one of the commands
        // that end a talk.
        talkName = behind(player.codeTalkString);
        add("talkName", talkName);
    } else if (isMarked(text, player.codeVoiceString)) {
        // Such a note leaves no entry, and its text doesn't become a message.
        return;
    } else if (isMarked(text, player.codeSwitchEndString)) {
        // Tested before the case mark, so an end isn't taken for another case if its mark begins
        // like that one. A second end in a row is passed over.
        if (!std::exchange(isSwitch, false)) return;
        talkName.clear();
        add("switchCaseEnd");
    } else if (isMarked(text, player.codeSwitchCaseString)) {
        isSwitch = true;
        talkName.clear();
        add("switchCase", behind(player.codeSwitchCaseString));
    } else {
        AnalysText(text);
    }
}

void ScriptManager::AnalysScript(Text scriptData, Text orgScriptData) {
    entries.clear();
    executeMessageFlagList.clear();
    executeMessageMaxSizeList.clear();
    executeDelayParam = {};
    orgScriptList.clear();
    // The results are already empty by now, but the assets of an earlier script are still held.
    if (playMode == PlayMode::FIGURE || playMode == PlayMode::BACK) return; // it is a picture's name
    downloadAssetList.clear();
    // Released before the list is cleared, as the list is the only thing here that tells which
    // fonts are held. The same goes for the sounds below.
    AssetManager::releaseAssetStorage(fontAssetList);
    fontAssetList.clear();
    for (auto& name : audioAssetList) SoundManager::releaseAudioAssetStorage(name);
    audioAssetList.clear();

    static constexpr int32_t MostInserts = 1000; // a text that puts itself in would never end
    int32_t inserts = 0;
    Analysis analysis{*this};
    auto lines = storyLines(scriptData);
    executeMessageFlagList.push_back(false);
    executeMessageMaxSizeList.push_back(0);
    for (size_t i = 0; i < lines.size(); ++i) {
        analysis.line = int32_t(i) + 1;
        analysis.isMessageLine = false;
        analysis.fontSize = 0;
        // A delayed block has to end on its own line; an end further down no longer finds its
        // beginning.
        analysis.openDelay.reset();
        auto text = lines[i];
        // Cuts off a leading "[=…]": of "[=abc]Hello" the bracket at 5 leaves "Hello". Without a
        // closing bracket the whole line is dropped, as the last character then counts as the
        // bracket.
        if (text.starts_with("[=")) text = text.substr(std::min(text.find(']'), text.size() - 1) + 1);
        bool isComment = text.starts_with("//") || isMarked(text, codeCommentString);
        if (!isComment && isMarked(text, codeInsertString)) {
            auto inserted = GetCommonScriptText(text.substr(codeInsertString.size()));
            if (!inserted.empty() && ++inserts <= MostInserts) {
                auto further = storyLines(inserted);
                // Put right behind this line, so the next rounds read them like any others, with
                // further inserts among them. Line numbers after this point move on accordingly.
                lines.insert(lines.begin() + int64_t(i) + 1, further.begin(), further.end());
            }
        } else if (!isComment && !text.empty()) {
            analysis.addMarked(text);
        }
        // Done for every line, also comments, empty ones and inserts; leaving one out would shift
        // the flags of all later lines.
        executeMessageFlagList.push_back(analysis.isMessageLine);
        executeMessageMaxSizeList.push_back(analysis.fontSize);
    }
    // A text that ends without a closing command still gets its talkEnd and line break.
    if (analysis.isMessageOpen) analysis.closeMessage();
    entries = std::move(analysis.entries);
    if (!orgScriptData.empty()) orgScriptList = storyLines(orgScriptData);
    if (auto hub = CommonUI::Instance(); hub && IsJumpLine()) hub->SetLoadMode(ConnectMark::Mode::LOAD);
}
}
