#pragma once
// The commands of story scripts. Each is a function that reads its values from the call and does its work at once; what
// takes time it leaves to a wait.
//
//     {"spriteMaskOff", [](Call& c) { … }}
//
// A family of commands stands in a file of its own, which hands out its list. A command that cannot start yet asks with
// tryAgainAfter() to be carried out once more.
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

using ScriptCommand = std::pair<std::string_view, void (*)(ScriptCommandCall&)>;
std::span<const ScriptCommand> scriptFlowCommands();
std::span<const ScriptCommand> scriptTalkCommands();
std::span<const ScriptCommand> scriptFigureCommands();
std::span<const ScriptCommand> scriptEffectCommands();
std::span<const ScriptCommand> scriptStageCommands();
std::span<const ScriptCommand> scriptCameraCommands();
std::span<const ScriptCommand> scriptSoundCommands();
}
