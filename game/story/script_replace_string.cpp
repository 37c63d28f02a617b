/*
 * Keeps the numbered texts that a story puts in. Init has to run before a story sets its own,
 * since it empties the list and puts samples at 1 and 5. A player's name is first rid of stray
 * brackets and then stored at 1 like any other text.
 */
#include "game/story/script_replace_string.h"
#include "game/masterdata/localization_manager.h"
#include "game/story/script_message_label.h"

namespace game {
void ScriptReplaceString::Init() {
    replaceList.clear();
    SetString(1, "[#[FF0000]範例[-]文字:ㄈㄢˋㄌㄧˋ]");
    SetString(5, "文字裡也可以有[#注音:ㄓㄨˋㄧㄣ]");
    playerGenderIndex = 1;
}
void ScriptReplaceString::SetString(int32_t num, const std::string& text) {
    if (num < 0 || num > 999) return; // a slip in a script doesn't fill the memory
    // Setting 5 in an empty list makes six entries; those between stay empty.
    if (size_t(num) >= replaceList.size()) replaceList.resize(size_t(num) + 1);
    replaceList[size_t(num)] = ScriptMessageLabel::GetTagFairingString(text);
}
void ScriptReplaceString::SetPlayerName(const std::string& name) {
    std::string shown;
    for (size_t at = 0; at < name.size(); ++at) {
        auto end = name[at] == '[' ? name.find(']', at) : name.npos;
        auto tag = end == name.npos ? "" : name.substr(at + 1, end - at - 1);
        // A known tag is copied whole and jumped over. Other brackets become wide ones, which are
        // no markup: "[-]A]" turns into "[-]A］".
        if (tag == "-" || LocalizationManager::IsColorCode(tag)) {
            shown += "[" + tag + "]";
            at = end;
        } else if (name[at] == '[' || name[at] == ']') {
            shown += name[at] == '[' ? "［" : "］";
        } else {
            shown += name[at];
        }
    }
    SetString(1, shown);
}
std::string ScriptReplaceString::GetString(int32_t num) {
    return num >= 0 && size_t(num) < replaceList.size() ? replaceList[size_t(num)] : "";
}
}
