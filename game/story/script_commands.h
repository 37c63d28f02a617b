#pragma once
// The commands of story scripts. Each is a function that reads its values from the call and does its work at once; what
// takes time it leaves to a wait.
//
//     {"spriteMaskOff", [](ScriptCommandCall& c) { … }},
//     {"spriteMaskSet", spriteMaskSet, Needs::Mask}
//
// A new command is one entry in the table of its family, with what must be loaded before a story begins that uses it. A
// family stands in a file of its own, `script_…_commands.cpp`, and enters itself. A command that cannot start yet asks
// with tryAgainAfter() to be carried out once more.
#include "game/story/script_manager.h"
#include "game/story/script_numbers.h"
#include <span>

namespace game {
struct ScriptCommandCall {
    using Tokens = ScriptManager::Tokens;
    ScriptManager& player;
    const std::string& tag;
    const Tokens& pd;
    const std::string& data; // as written
    std::string& error;
    bool& isScriptWait; // the script doesn't go on to the next entry
    float& delta;       // what is left of the frame's time
    ScriptManager::ReturnCode result = ScriptManager::ReturnCode::Normal;

    // ---- values, counted from 1
    size_t count() const { return (pd.size() + 1) / 2; }
    bool has(size_t values) const { return pd.size() + 1 == 2 * values || (pd.empty() && values == 0); }
    bool hasAtLeast(size_t values) const { return count() >= values; }
    std::string raw(size_t number) const { return number <= count() ? pd[2 * number - 2] : ""; }
    std::string text(size_t number) const { return ScriptManager::ConvertNameString(raw(number)); }
    int32_t whole(size_t number) const { return intOf(raw(number)); }
    float fraction(size_t number) const { return floatOf(raw(number)); }
    bool isPair(size_t first) const { return count() > first && pd[2 * first - 1] == ","; } // "x,y"
    float duration(size_t number) const { return player.IsNormalPlaySpeed() ? fraction(number) : 0; }

    bool require(bool isGood, const char* otherwise = "parameter error") {
        if (!isGood) error = otherwise;
        return isGood;
    }
    void waitFor(std::string kind) {
        player.state = ScriptManager::State::WAIT;
        player.waitType = std::move(kind);
    }
    void tryAgainAfter(std::string kind, int32_t slot = -1) {
        waitFor(std::move(kind));
        player.waitIndex = slot;
        isScriptWait = true;
    }
    void tryAgainNextFrame() {
        player.waitCount = 1;
        tryAgainAfter("frame");
    }
    void jump(const std::string& label) { isScriptWait = player.JumpScript(ScriptManager::ConvertNameString(label)); }
};

enum class Needs { // which asset a command will want, and which of its values names it
    Nothing,
    Movie,
    Back,
    BackSecond,
    BackByGender,
    Figure,
    FigureByGender,
    Equip,
    Image,
    ImageByGender,
    Frame,
    Mask,
    Wipe,
    WipeSecond,
    Effect,
    EffectSecond,
    FigureEffect, // what goes along with a built-in one
    Actors,
    Font,
    Se,
    Voice,
    Sound,
    SoundByGender,
    FigureMask, // none, but the stage must be able to mask
    Silence,    // none, but all sound ends with the story
    MarkedLine  // none: such an entry is made of a line with a mark, and in brackets its name is text
};
enum class Branches {
    None,
    ByData,
    ByPlayer
}; // what a story goes different ways for, which is listed to those who test

struct ScriptCommand {
    std::string_view name;
    void (*act)(ScriptCommandCall&);
    Needs needs = Needs::Nothing;
    Branches branches = Branches::None;

    static const ScriptCommand* named(std::string_view name); // nothing: there is none
    static const std::map<std::string_view, ScriptCommand>& all();
};
struct ScriptCommandFamily {
    explicit ScriptCommandFamily(std::span<const ScriptCommand> commands);
};
}
