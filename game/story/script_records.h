#pragma once
// What a running story remembers: its flags, its loops, the blocks that wait beside it, and the keys of its texts.
#include "engine/core/list.h"
#include <map>

namespace game {
using namespace engine;

// A variable of the running script. Values are written "true", "on", "false", "off" or as whole numbers; nothing is 0,
// and so is a text that is no number.
struct ScriptFlagData {
    std::string name;
    int64_t v = 0;

    const std::string& Name() const { return name; }
    static int64_t Conv(std::string_view value);
    bool Comp(std::string_view value) const { return v == Conv(value); }
    bool Comp() const { return v != 0; }
    void Set(std::string_view value) { v = Conv(value); }
    void Set(int64_t value) { v = value; }
    void SetRahdom(std::string_view from, std::string_view to); // both can come up; never above `to`
};

// Keeps the back log from filling with the same lines while a script repeats a question until the answer is right.
struct ScriptLoop {
    bool isForceStopAdd = false;
    int32_t count = 0;                            // how often the script went back
    int32_t lastIndex = 0, lastSelectedIndex = 0; // of the last jump back, and of the choice before it
    std::string lastMessage;
    int32_t index = 0; // the latest choice
    std::string message;
    std::map<int32_t, int32_t> toldAt; // of each line: `count` when it was told first

    void ExecuteLoop(int32_t jumpIndex);
    void SetSwitchCase(int32_t choiceIndex, const std::string& choice);
    bool ShouldAddLogMessage(int32_t lineIndex); // a new line always
    bool ShouldAddLogSwitchCase(int32_t choiceIndex, const std::string& choice);
};

struct ScriptCommandDelayParam {                   // a block of commands that runs after a while, beside the script
    int32_t executeIndex = 0, executeIndexMax = 0; // the next command, and the first that is no longer of the block
    float delaySecond = 0;
    bool skipDropFlag = false;   // a skip drops it instead of running it
    bool messageFlag = false;    // it stands on a line of text
    bool checkTextSpeed = false; // then it waits as long as the text takes
};

struct ScriptEncryptEntity : Record {
    std::string scriptName, keyType;
};
// Which stories are enciphered with a key of their own. Most are not and use the common one.
struct ScriptEncryptSettings : Record {
    Dict<std::string, Ref<ScriptEncryptEntity>> lookup;
    ScriptEncryptSettings();                                 // from the build's settings
    std::string GetKey(const std::string& scriptName) const; // empty: the common one
    Ref<ScriptEncryptEntity> GetEntity(const std::string& scriptName) const;
};
}
