// The desk's way from a text, of a file or an address, to the story player: to be read first, or played at once.
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "game/common/format_text.h"
#include "game/common/manager_config.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/debug/debug_test_root_component.h"
#include "game/debug/script_branch_menu.h"
#include "game/masterdata/script.h"
#include "game/net/network_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
using M = ScriptChecker;

// ---- texts
std::vector<std::string> DebugTestRootComponent::linesOf(std::string text, bool isCutAtReturns) {
    // Each mark takes three bytes in UTF-8, which is why three are replaced. It becomes a line
    // break instead of vanishing, so a mark in front of "a" gives "\na".
    for (auto mark : {"\uFEFF", "\uFFFE", "\uBBBF"}) { // byte order marks, however they were read
        for (size_t at = 0; (at = text.find(mark, at)) != text.npos;) text.replace(at, 3, "\n");
    }
    // With isCutAtReturns "a\r\nb" becomes "a\n\nb", one more line than the "a\nb" of the other
    // way; a lone return ends a line only with it.
    if (isCutAtReturns)
        std::ranges::replace(text, '\r', '\n');
    else
        std::erase(text, '\r');
    return script::split(text, '\n');
}
void DebugTestRootComponent::scriptEscapeURL(std::string& url) {
    std::string_view scheme = NetworkManager::FILE_URL_SCHEME;
    if (url.starts_with(scheme)) url = WebRequest::fileAddress(std::string_view(url).substr(scheme.size()));
}
std::string DebugTestRootComponent::failureOf(const WebRequest& request) {
    return request.isTimeOut() ? "file download time over" : request.error();
}

// ---- where they come from
void DebugTestRootComponent::StartFileScript(std::string playPath, std::string objectPath, Callback endCallback,
                                             int32_t jumpLine, bool isView) {
    auto file = playPath + "/" + objectPath;
    std::string failure, orgScriptData;
    std::optional<std::string> scriptData;
    // An empty failure stands for success. The error code keeps a failing lookup from throwing, so
    // it ends in one of the messages. For "x.txt" the text beside it is "x.org", and its absence
    // is no failure.
    if (std::error_code none; !std::filesystem::is_directory(playPath, none))
        failure = "not find directory [" + playPath + "]";
    else if (!(scriptData = std::filesystem::is_regular_file(file, none) ? files::read(file) : std::nullopt))
        failure = "not find file [" + file + "]";
    else if (objectPath.ends_with(".txt")) // what its writer wrote, before it was prepared
        orgScriptData = files::read(file.substr(0, file.size() - 4) + ".org").value_or("");
    // Failures go this way too, so that tryScript shows them and the endCallback still comes.
    run(tryScript({"Play Script Error", failure, scriptData.value_or(""), orgScriptData, jumpLine}, isView,
                  endCallback));
}
void DebugTestRootComponent::StartConnectScript(std::string connectPath, std::string objectPath, Callback endCallback,
                                                int32_t jumpLine, bool isView) {
    auto address = connectPath + "/" + objectPath;
    // Done after joining, since the object's path is part of the file address.
    scriptEscapeURL(address);
    run(RequestConnectListCR(address, jumpLine, isView, endCallback));
}
Task DebugTestRootComponent::RequestConnectListCR(std::string address, int32_t jumpLine, bool isView,
                                                  Callback endCallback) {
    // Shared, because the waiting condition below keeps its own hold on the request.
    auto request = std::make_shared<WebRequest>(WebRequest::Order{.url = address, .silence = ManagerConfig::TIMEOUT});
    co_await until([request] { return request->isDone(); });
    co_await tryScript({"Connect Script Error", failureOf(*request), request->bytes(), "", jumpLine}, isView,
                       endCallback);
}

// ---- what is done with them
Task DebugTestRootComponent::tryScript(Script script, bool isView, Callback endCallback) {
    if (!script.failure.empty()) {
        co_await answer<bool>(
            [&](auto tell) { CommonUI::Instance()->OpenWarningDialog(script.title, script.failure, tell); });
    } else if (isView) {
        DebugOpened<DebugListWindow> viewer(*this);
        std::vector<DebugRow> rows;
        // The writer's text is preferred for reading. Rows show numbers from 1 but are counted
        // from 0, so row 41 reads "[0042]".
        for (auto& line : linesOf(script.orgScriptData.empty() ? script.scriptData : script.orgScriptData))
            rows.push_back({formatText("[{0:D4}] {1}", int32_t(rows.size() + 1), line)});
        viewer->Show("劇本文字", std::move(rows), script.jumpLine);
        viewer->SetButtons({"從頭播放"});
        bool isPlayed = false;
        while (!isPlayed) {
            DebugPick pick = co_await viewer->pick();
            if (!pick) break;
            // Holding a line plays from it; a tap on a row or the button gives -1, the beginning.
            script.jumpLine = pick.kind == DebugPick::Kind::HELD ? pick.index : -1;
            // False comes back when the choice of branches was left, and the viewer then waits for
            // another pick.
            isPlayed = co_await answer<bool>([&](auto tell) { run(ScriptCheckAndStart(script, tell)); });
        }
    } else {
        co_await answer<bool>([&](auto tell) { run(ScriptCheckAndStart(script, tell)); });
    }
    // Reached after a failure, a closed viewer and a play alike, so the caller gets its turn back
    // in each case.
    if (endCallback) endCallback();
}
Task DebugTestRootComponent::ScriptCheckAndStart(Script script, std::function<void(bool isPlayed)> told) {
    auto branches = M::DebugScriptAnalys("", script.scriptData, script.orgScriptData);
    // A script without branches goes straight to the player; otherwise they have to be settled
    // before it starts.
    if (!branches.empty() &&
        !co_await answer<bool>([&](auto tell) { scriptBranchMenu->Open(std::move(branches), tell); })) {
        told(false);
        co_return;
    }
    // Stays until this task ends, and so over the whole play and the start of the fade.
    DebugCover cover(*this);
    co_await answer<bool>([&](auto tell) {
        M::DebugPlay(std::string(M::GetScriptStartModeSetting()), script.scriptData, script.orgScriptData,
                     M::GetScriptGenderSetting(), script.jumpLine, tell);
    });
    CommonUI::Instance()->maskFadein(0.1f);
    // Both ways out call told exactly once; without it the task waiting in tryScript would not go
    // on.
    told(true);
}
}
