#include "game/story/script_manager.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/story/talk_script_info.h"

namespace game {
FIELDS(ScriptManager)

static constexpr const char *TalkResumeKey = "TalkResume", *TalkResumeKeyV2 = "TalkResumeV2",
                            *KEY_SWITCH_INFO = "SwitchSelections", *KEY_LINE_INFO = "LastScriptLine",
                            *SCRIPT_SELECT_BRANCH_SAVE_KEY = "ScriptManagerSelectBranch";

// ---- which there are
void ScriptManager::Initialize() {
    static const std::string list = std::string(textPath) + "ScriptFileList";
    scriptFileList.clear();
    isInitBusy = AssetManager::loadAssetStorage(list, [this](const Ref<AssetData>& entry) {
        auto object = entry->GetObjectNameList();
        auto text = object.empty() ? std::nullopt : entry->GetDecryptObjectText(object[0]);
        for (auto& line : splitText(text.value_or(""), '\n')) {
            auto name = line.substr(0, line.find(".txt"));
            if (!name.empty()) scriptFileList.insert(name);
        }
        AssetManager::releaseAssetStorage(list);
        isInitBusy = false;
    });
}
bool ScriptManager::IsExistScriptFile(const std::string& scriptName) { return scriptFileList.contains(scriptName); }

