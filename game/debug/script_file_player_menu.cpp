/*
 * Plays story files from a folder, a fixed default file or a web address, all through one form
 * that changes its rows with the source. The form starts from the shared checker settings; each
 * pick copies its fields back into the members, and playing stores these before the desk starts
 * the file. For the two sources that aren't fixed, a second window lists the files, plays from
 * there and hands file and line back to the form.
 */
#include "game/debug/script_file_player_menu.h"
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "game/common/kinds/gender.h"
#include "game/common/manager_config.h"
#include "game/common/settings.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/debug/debug_test_root_component.h"
#include "game/debug/debug_window.h"
#include "game/masterdata/script.h"
#include "game/story/script_checker.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(ScriptFilePlayerMenu, source, debugTestRootComponent)
using M = ScriptChecker;

// Order matters in both lists: a gender is stored as its position plus 1, so FEMALE is 2, and a
// start mode is stored as the text itself.
static const std::vector<std::string> Genders{"MALE", "FEMALE", "OTHER"},
    StartModes{"DEFAULT",    "COMMON",        "SCENARIO",      "QUEST_START", "BATTLE_START",
               "BATTLE_END", "CHAPTER_START", "CHAPTER_CLEAR", "GACHA",       "RACE_RESULT"};

// ---- names
std::vector<std::string> ScriptFilePlayerMenu::readScriptList(const std::string& text) {
    // Blank lines are dropped, so a trailing line break in the list doesn't become an empty file
    // name.
    std::vector<std::string> names;
    for (auto& line : DebugTestRootComponent::linesOf(text, true)) {
        if (!line.empty()) names.push_back(line);
    }
    return names;
}
std::vector<std::string> ScriptFilePlayerMenu::listScripts(const std::filesystem::path& folder) {
    std::vector<std::string> names;
    for (auto& file : files::list(folder, "*.txt")) {
        auto name = file.filename().string();
        // Files whose names begin with a dot or an underscore are left out.
        if (!name.starts_with('.') && !name.starts_with('_')) names.push_back(name);
    }
    return names;
}

// Gives the last characters of a UTF-8 text without cutting one in half. Bytes of the form
// 10xxxxxx continue a character and don't count: for "abcé" and 2, both bytes of "é" count once,
// then "c", which gives "cé". A shorter text comes back whole.
static std::string ending(const std::string& text, int32_t characters) {
    auto at = text.size();
    while (at > 0 && characters > 0) characters -= (text[--at] & 0xC0) != 0x80;
    return text.substr(at);
}

// ---- settings, which all these tools share
void ScriptFilePlayerMenu::store(const std::string& path, const std::string& file) {
    // Address stories and local ones have separate settings; gender, start mode and hidden truth
    // are written along with either.
    auto set = source == Source::CONNECT ? M::SetScriptServerSetting : M::SetScriptPlayerSetting;
    set(path, file, gender, startMode, isHiddenTruth);
}
void ScriptFilePlayerMenu::play(const std::string& path, const std::string& file, const std::string& jumpLine,
                                bool isView, std::function<void()> callback) {
    // Stored before the start, so the settings already describe this story when the desk is
    // called.
    store(path, file);
    // An empty or unreadable line becomes -1, which stands for no line given.
    auto line = script::readNumber(jumpLine).value_or(-1);
    auto& desk = *debugTestRootComponent;
    if (source == Source::CONNECT)
        desk.StartConnectScript(path, file, std::move(callback), line, isView);
    else
        desk.StartFileScript(path, file, std::move(callback), line, isView);
}

// ---- the form
Task ScriptFilePlayerMenu::Open() {
    // These are the positions of the rows in Setup below. A row added there needs its place here,
    // too.
    enum Row : int32_t { PATH, FILE, GENDER, START, LINE, HIDDEN, CHECK, SELECT, PLAY };
    using Type = DebugWindow::Type;
    // Has to come before the getters, which would otherwise give what was in memory before.
    M::ReadSetting();
    gender = M::GetScriptGenderSetting();
    startMode = M::GetScriptStartModeSetting();
    isHiddenTruth = M::GetScriptHiddenTruthSetting();
    bool isFixed = source == Source::DEFAULT, isOnline = source == Source::CONNECT;
    std::string folder = isFixed ? settings::text("debug.scriptFolder") : "", name = isFixed ? "DefaultScript.txt" : "";

    DebugOpened<DebugWindow> form(*this);
    auto kindOf = isFixed ? Type::DISP_ONLY_LONG_TEXT : Type::STR_EDIT;
    form->Setup(isFixed    ? "預設劇本"
                : isOnline ? "網址劇本"
                           : "檔案劇本",
                {{isOnline ? "網址" : "資料夾", kindOf, folder},
                 {"檔案", kindOf, name},
                 {"主角性別", Genders, nullptr, gender - 1},
                 {"開始方式", StartModes, nullptr, 0},
                 {"起始行", Type::STR_EDIT, ""},
                 {"隱藏真名", Type::TOGGLE, isHiddenTruth},
                 {"列出分歧", Type::TOGGLE, M::GetScriptForceCheckOnSetting()},
                 {isFixed ? "查看文字" : "從清單選擇", Type::PUSH_ONLY, ""},
                 {"播放", Type::PUSH_ONLY, ""}});
    // Limits what can be typed; the field may still be empty, which play() turns into -1.
    form->GetItem(LINE)->mValInput->validation = TextInput::Validation::Integer;
    auto textOf = [&](Row row) { return form->GetItem(row)->Str(); };
    while (DebugPick pick = co_await form->pick()) {
        // Done on every pick, whichever row it was, so that a following play() uses what the form
        // shows. The list counts from 0, the gender from 1.
        gender = form->GetItem(GENDER)->ListIndex() + 1;
        startMode = StartModes.at(size_t(form->GetItem(START)->ListIndex()));
        isHiddenTruth = form->GetItem(HIDDEN)->IsEnable();
        M::SetScriptForceCheckOnSetting(form->GetItem(CHECK)->IsEnable());
        // With the fixed story there is nothing to choose, so the SELECT button shows its text
        // instead of opening the list. The wait keeps the form from taking another pick until the
        // story reports back.
        if (pick.isButton(PLAY) || (isFixed && pick.isButton(SELECT))) {
            co_await answer<Told>(
                [&](auto tell) { play(textOf(PATH), textOf(FILE), textOf(LINE), pick.isButton(SELECT), tell); });
        } else if (pick.isButton(SELECT)) {
            // The form is held by a checked pointer, so the callback does nothing once the form is
            // gone.
            co_await openList(textOf(PATH), textOf(LINE), [form = Ptr<DebugWindow>(form.get())](auto file, auto line) {
                if (!form) return;
                form->GetItem(FILE)->Str(file);
                form->GetItem(LINE)->Str(line);
            });
        }
    }
}

// ---- the files to choose from: a tap plays one, a long press shows its text
Task ScriptFilePlayerMenu::openList(std::string path, std::string startLine,
                                    std::function<void(std::string, std::string)> chosen) {
    DebugOpened<DebugListWindow> list(*this);
    list->SetInput("起始行", startLine, true);
    list->SetButtons({"重新讀取"});
    std::vector<std::string> names;
    // The list is read on the first pass and again after the reload button; other picks reuse the
    // names.
    for (bool isRead = false;;) {
        if (!isRead) {
            std::string failure;
            if (source == Source::CONNECT) {
                auto address = path + "/scriptList.txt";
                DebugTestRootComponent::scriptEscapeURL(address);
                // Empties the window while the request runs, so no old names can be picked after a
                // reload.
                list->Show(path, {});
                auto request =
                    std::make_shared<WebRequest>(WebRequest::Order{.url = address, .silence = ManagerConfig::TIMEOUT});
                // The lambda holds the request as well, which keeps it alive for as long as the
                // wait needs it.
                co_await until([request] { return request->isDone(); });
                failure = DebugTestRootComponent::failureOf(*request);
                if (failure.empty()) names = readScriptList(request->bytes());
            } else if (std::error_code none; !std::filesystem::is_directory(path, none)) {
                failure = "not find directory [" + path + "]";
            } else {
                names = listScripts(path);
            }
            if (!failure.empty()) {
                // Any failure, even on a reload, is shown first and then closes the list, which
                // returns to the form.
                co_await answer<bool>(
                    [&](auto tell) { CommonUI::Instance()->OpenWarningDialog("Connect Script Error", failure, tell); });
                co_return;
            }
            // Rows show shortened names, but a pick's index is looked up in names, so both must
            // keep one order. The title is the last 30 characters of the path.
            list->Show(ending(path, 30), DebugListWindow::lastParts(names));
            isRead = true;
        }
        DebugPick pick = co_await list->pick();
        if (!pick) co_return;
        if (pick.isButton(0)) isRead = false;
        if (!pick.isRow()) continue;
        // The line comes from this window's own field, which may differ by now from the one in the
        // form.
        auto file = names.at(size_t(pick.index)), line = list->GetText();
        // Told before playing, so the form already holds this file and line when the developer
        // returns to it.
        chosen(file, line);
        co_await answer<Told>([&](auto tell) { play(path, file, line, pick.kind == DebugPick::Kind::HELD, tell); });
    }
}
}
