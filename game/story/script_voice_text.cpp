/*
 * Shows what a voice says: typed letter by letter into a balloon, or set at once as a label or a
 * caption. OpenTalk lays the balloon out, starts the task "talk" and returns a handle; letting go
 * of the handle closes the balloon unless a later one has been opened since. CloseTalk stops the
 * same task, whoever started it. The ScriptManager functions at the end pass their call on to the
 * player's component and do nothing when there is no player.
 */
#include "game/story/script_voice_text.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_label.h"

namespace game {
FIELDS(ScriptVoiceText, Talk, TalkSpr, TalkSprText, TalkLab, voiceLabelPanel, voiceLabel, captions, Captions,
       NPcaptions, NpCaptions, NpCaptionsBG)

static constexpr std::string_view MarkOrder = "[image ";
// The search goes on where the mark was cut out, so a mark that is formed by the cut itself stays:
// "[[r]r]" without "[r]" becomes "[r]".
static std::string without(std::string text, std::string_view mark) {
    for (size_t at = 0; (at = text.find(mark, at)) != text.npos;) text.erase(at, mark.size());
    return text;
}
// Counts the UTF-8 continuation bytes (10xxxxxx) after the first one, so "一" gives 3 and an ASCII
// letter 1.
static size_t letterLength(const std::string& text, size_t at) { // in bytes
    size_t end = at + 1;
    while (end < text.size() && (uint8_t(text[end]) & 0xc0) == 0x80) ++end;
    return end - at;
}

std::shared_ptr<void> ScriptVoiceText::OpenTalk(bool isWide, Text text, std::vector<float> pauses) {
    if (Talk->isActive() || text.empty()) return {};
    bool isMark = text.starts_with(MarkOrder);
    // "[image heart]" loses its opening, its bracket and the pause signs, which leaves the name
    // "heart".
    if (isMark) AtlasManager::SetMark(TalkSprText, without(without(without(text, MarkOrder), "]"), "^"));
    TalkSprText->gameObject().isActive(isMark);
    TalkLab->gameObject().isActive(!isMark);
    constexpr float Small = 0.78f; // on whoever speaks, beside the screen's lists
    Talk->localPosition(isWide ? Vec3(0, -206, 0) : Vec3(-305, -130, 0));
    Talk->localScale(Vec3(isWide ? 1 : Small));
    constexpr int32_t OverAll = 170, UnderWindows = 119; // whoever reads lists beside it may open any window meanwhile
    Talk->get<Panel>()->depth(isWide ? OverAll : UnderWindows);
    TalkSpr->width(isWide ? 1024 : 512);
    TalkLab->width(isWide ? 850 : 400);
    TalkLab->text("");
    Talk->isActive(true);
    if (!isMark) run(type(without(text, "[r]"), std::move(pauses)), "talk");
    // The handle owns nothing: its deleter merely compares numbers. If handle 1 is released while
    // balloon 2 is open, `talk` is 2 and nothing is closed.
    return {this, [balloon = Ptr<ScriptVoiceText>(this), mine = ++talk](void*) {
                if (balloon && balloon->talk == mine) balloon->CloseTalk();
            }};
}
Task ScriptVoiceText::type(std::string text, std::vector<float> pauses) {
    std::string page;
    size_t piece = 0;
    for (size_t at = 0; at < text.size();) {
        auto letter = text.substr(at, letterLength(text, at));
        at += letter.size();
        // Pauses are used up in order, and a "^" beyond the last one waits 0. The sign itself
        // isn't shown.
        if (letter == "^" && !pauses.empty()) {
            co_await seconds(piece < pauses.size() ? pauses[piece] : 0);
            ++piece;
            continue;
        }
        // The height is known only once the letter is in the label, so it is tried there first;
        // `page` holds what has been accepted.
        TalkLab->text(page + letter);
        if (TalkLab->printedSize().y >= PageHeight) { // the letter comes first on the next page
            TalkLab->text(page);
            co_await seconds(PageTime);
            page.clear();
            // A line break that no longer fits is dropped, or the new page would begin with an
            // empty line.
            if (letter == "\n") continue;
            TalkLab->text(letter);
        }
        page += letter;
        co_await seconds(LetterTime);
    }
}
void ScriptVoiceText::CloseTalk() {
    stop("talk");
    TalkLab->text("");
    Talk->isActive(false);
}
void ScriptVoiceText::SetVoiceLabel(Text text) {
    // Returns before it touches the panel, so what was shown before stays.
    if (text.starts_with(MarkOrder)) return;
    voiceLabelPanel->isActive(!text.empty());
    voiceLabel->text(without(without(text, "[r]"), "^"));
}
void ScriptVoiceText::SetCaptions(Text text) {
    captions->isActive(!text.empty());
    Captions->text(without(text, "[r]"));
}
void ScriptVoiceText::SetNpCaptions(Text text) {
    NPcaptions->isActive(!text.empty());
    NpCaptions->text(without(text, "[r]"));
    NpCaptionsBG->width(25 * ScriptMessageLabel::StrlenByDisp(text));
}

// ---- for all screens
std::shared_ptr<void> ScriptManager::settalk(int32_t type, Text text, std::vector<float> delay) {
    auto player = Instance();
    return player ? player->voiceText->OpenTalk(type != 0, text, std::move(delay)) : nullptr;
}
void ScriptManager::closeTalk() {
    if (auto player = Instance()) player->voiceText->CloseTalk();
}
void ScriptManager::SetVoiceLabel(Text voiceLabel) {
    if (auto player = Instance()) player->voiceText->SetVoiceLabel(voiceLabel);
}
void ScriptManager::setCaptions(Text text) {
    if (auto player = Instance()) player->voiceText->SetCaptions(text);
}
void ScriptManager::setNpCaptions(Text text) {
    if (auto player = Instance()) player->voiceText->SetNpCaptions(text);
}
}
