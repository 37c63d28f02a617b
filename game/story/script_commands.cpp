#include "game/story/script_commands.h"

namespace game {

// "wait" names a kind, and what it is about: a figure's slot, an effect, a number.
static void waitCommand(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    auto& m = c.player;
    auto kind = c.raw(1);
    c.delta = 0; // it begins to count with the next frame

    static const std::unordered_set<std::string_view> ofFigure{"charaSet",
                                                               "figureSet",
                                                               "equipSet",
                                                               "imageSet",
                                                               "sceneSet",
                                                               "verticalImageSet",
                                                               "horizontalImageSet",
                                                               "masterSet",
                                                               "masterImageSet",
                                                               "masterVerticalImageSet",
                                                               "masterHorizontalImageSet",
                                                               "charaChange",
                                                               "figureChange",
                                                               "equipChange",
                                                               "imageChange",
                                                               "verticalImageChange",
                                                               "horizontalImageChange",
                                                               "masterChange",
                                                               "masterImageChange",
                                                               "masterVerticalImageChange",
                                                               "masterHorizontalImageChange",
                                                               "charaCrossFade",
                                                               "charaFade",
                                                               "charaMove",
                                                               "charaMoveReturn",
                                                               "charaReturn",
                                                               "charaMoveScale",
                                                               "charaAttack",
                                                               "charaRollMove",
                                                               "charaRollMoveEx"};
    static const std::unordered_set<std::string_view> ofStage{"effect", "backEffect", "fowardEffect", "effectmessage",
                                                              "effectmessageStart"};
    auto slot = [&] { return ScriptManager::ConvertCharaIndex(c.raw(2)); };
    if (ofFigure.contains(kind)) {
        m.waitIndex = c.hasAtLeast(2) ? slot() : -1;
    } else if (kind == "charaCut" || kind == "charaCutStart") {
        m.waitIndex = c.has(2) ? slot() : -1;
        m.waitName.clear();
        m.isRequestEffect = false;
    } else if (kind == "charaEffect" || kind == "charaBackEffect" || kind == "charaSpecialEffect") {
        m.waitIndex = c.hasAtLeast(2) ? slot() : -1;
        m.waitName = kind == "charaSpecialEffect" ? c.text(3) : ScriptManager::ConvertTalkEffectName(c.raw(3));
        m.waitCount = 0;
        m.isRequestEffect = false;
    } else if (ofStage.contains(kind)) {
        m.waitName = ScriptManager::ConvertTalkEffectName(c.raw(2));
        m.isRequestEffect = false;
    } else if (kind == "specialEffect") {
        m.waitName = c.text(2);
        m.isRequestEffect = false;
    } else if (kind == "time" || kind == "rtime" || kind == "frame") {
        if (!c.require(c.hasAtLeast(2))) return;
        m.waitCount = c.fraction(2);
        if (m.waitCount == 0) m.waitName = c.raw(2);
        if (m.IsFastPlaySpeed()) m.waitCount = std::exchange(m.isRequestEffect, false) ? 0.01f : 0;
    } else {
        if (!c.require(c.count() <= 3)) return;
        m.waitName = c.text(2);
        m.waitIndex = c.has(3) ? c.whole(3) : -1;
        m.waitCount = 0;
    }
    m.state = ScriptManager::State::WAIT;
    m.waitType = kind;
}

static constexpr ScriptCommand wait[] = {{"wait", waitCommand}};
static const ScriptCommandFamily family(wait);

static std::map<std::string_view, ScriptCommand>& entered() {
    static std::map<std::string_view, ScriptCommand> commands;
    return commands;
}
ScriptCommandFamily::ScriptCommandFamily(std::span<const ScriptCommand> commands) {
    for (auto& command : commands) {
        if (!entered().emplace(command.name, command).second)
            throw std::logic_error("two story commands are called " + std::string(command.name));
    }
}
const std::map<std::string_view, ScriptCommand>& ScriptCommand::all() { return entered(); }
const ScriptCommand* ScriptCommand::named(std::string_view name) {
    auto found = entered().find(name);
    return found == entered().end() ? nullptr : &found->second;
}

// An unknown command is passed over. What a command stumbles over is an error of the script.
ScriptManager::ReturnCode ScriptManager::ScriptCommandExecute(Text tag, const Tokens& pd, int32_t, Text data,
                                                              std::string& scriptErrorMessage, bool& isScriptWait,
                                                              float& delta) {
    if (tag.empty()) {
        state = State::WAIT;
        waitType = "message";
        waitMessage = data;
        return ReturnCode::Normal;
    }
    auto command = ScriptCommand::named(tag);
    if (!command) return ReturnCode::Normal;
    ScriptCommandCall call{*this, tag, pd, data, scriptErrorMessage, isScriptWait, delta};
    try {
        command->act(call);
    } catch (const std::exception& failure) {
        scriptErrorMessage = tag + ": " + failure.what();
    }
    return call.result;
}
}
