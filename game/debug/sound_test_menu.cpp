/*
 * Shows the music archives of the storage, or a fixed choice of cue sheets, in a debug window and
 * plays the cues of the one picked. Open() runs the outer list and waits in openCues() while a
 * sheet's own list is up. That inner list keeps its state in `cues`, which fill(), choose(),
 * play() and showButtons() share, so it is set before they run. Sorting reorders places and leaves
 * the names alone, so a row's index goes through an order before it names anything. Music plays on
 * when its sheet is left and stops with the outer list; a sound effect stops with its sheet.
 */
#include "game/debug/sound_test_menu.h"
#include "engine/device/files.h"
#include "game/assets/asset_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include <numeric>

namespace game {
FIELDS(SoundTestMenu)
using Order = std::vector<int32_t>;
using Names = std::vector<std::string>;

// Indexed by SortType, so the labels keep the order of that enum; next() also takes the number of
// types from here.
static constexpr std::array sortNameList{"標記順序", "昇序", "降序"};
static constexpr const char* Archive = ".cpk.bytes";

// ---- names
std::vector<std::string> cueSheetsOfStorage() {
    Names names;
    for (auto name : AssetManager::getAssetStorageList("Audio/")) {
        if (!name.ends_with(Archive)) continue;
        name.resize(name.size() - std::strlen(Archive));
        // "Audio/x/BGM_1.cpk.bytes" has lost its ending by now and becomes "BGM_1". Without a
        // slash, npos + 1 is 0 and the whole name stays.
        names.push_back(name.substr(name.rfind('/') + 1));
    }
    return names;
}
const Names& SoundTestMenu::sePrefixList() {
    // A trailing underscore marks a name that has to be completed by typed text; sheetName()
    // relies on it.
    static const Names list{"ChrVoice_", "Ultimar_", "Servants_",     "ValVoice_", "ResidentSE",
                            "SE",        "Battle",   "ResourceSound", "NONE"};
    return list;
}
std::string SoundTestMenu::sheetName(const std::string& prefix, const std::string& typed) {
    // With "12" typed, "ChrVoice_" gives "ChrVoice_12", "Battle" stays "Battle" and "NONE" gives
    // "12". Only "NONE" can give an empty name, which Open() turns down.
    return prefix == "NONE" ? typed : prefix.ends_with('_') ? prefix + typed : prefix;
}
// CUE_NUM keeps the given order. {"b", "a"} ascending gives {1, 0}; equal names keep their order
// because the sort is stable.
Order SoundTestMenu::sorted(const Names& names, SortType type) {
    Order order(names.size());
    std::iota(order.begin(), order.end(), 0);
    auto nameOf = [&](int32_t place) -> auto& { return names[size_t(place)]; };
    if (type == SortType::ASCENDING_ORDER) std::ranges::stable_sort(order, std::less(), nameOf);
    if (type == SortType::DESCENDING_ORDER) std::ranges::stable_sort(order, std::greater(), nameOf);
    return order;
}
int32_t SoundTestMenu::found(const Names& names, const Order& order, const std::string& text) {
    // tolower() is undefined for negative values, which the bytes of non-ASCII names can be where
    // char is signed, hence the casts.
    auto isSame = [](char a, char b) { return std::tolower(uint8_t(a)) == std::tolower(uint8_t(b)); };
    for (size_t i = 0; i < order.size(); ++i) {
        // A search for empty text returns an empty range, just like a miss, so it is asked for
        // separately: it finds the first row. The result is a row, not a place in `names`.
        if (!std::ranges::search(names[size_t(order[i])], text, isSame).empty() || text.empty()) return int32_t(i);
    }
    return -1;
}
static SoundTestMenu::SortType next(SoundTestMenu::SortType type) {
    return SoundTestMenu::SortType((int32_t(type) + 1) % int32_t(sortNameList.size()));
}
static Answer<Told> notice(const std::string& message) { return tellPlayer("", message); }

// ---- archives and sheets
Task SoundTestMenu::Open() {
    // The values follow the order of the labels in SetButtons() below. The SE list shows the first
    // button alone, so the other branches can work on `music`.
    enum Button : int32_t { SWITCH, SORT, SEARCH, EXPORT };
    bool isSe = false;
    auto archives = cueSheetsOfStorage(), music = archives;
    std::erase_if(music, [](auto& name) { return name.find("BGM_") == name.npos; });
    Order order;
    DebugOpened<DebugListWindow> list(*this);
    auto showAll = [&](int32_t chosen) {
        std::vector<DebugRow> rows;
        // The prefixes keep their given order. `order` has to be renewed together with the rows,
        // since a picked row is looked up through it.
        order = sorted(isSe ? sePrefixList() : music, isSe ? SortType::CUE_NUM : sortCpkType);
        for (auto place : order) rows.push_back({(isSe ? sePrefixList() : music)[size_t(place)]});
        if (chosen >= 0) rows.at(size_t(chosen)).isChosen = true;
        list->Show(isSe ? "SE" : "BGM   Cpk数 : " + std::to_string(music.size()), std::move(rows), chosen);
        if (isSe)
            list->SetButtons({"BGMテストに\n変更"});
        else
            list->SetButtons({"SEテストに\n変更", sortNameList[size_t(sortCpkType)], "搜尋", "輸出清單"});
    };
    // The input means something else in each list, so it is set up again at the start and on a
    // switch; sorting and searching call showAll() alone.
    auto begin = [&] {
        list->SetInput(isSe ? "名稱" : "搜尋", "", false);
        showAll(-1);
    };
    begin();
    while (DebugPick pick = co_await list->pick()) {
        if (pick.isButton(SWITCH)) {
            isSe = !isSe;
            begin();
        } else if (pick.isButton(SORT)) {
            sortCpkType = next(sortCpkType);
            showAll(-1);
        } else if (pick.isButton(SEARCH)) {
            auto place = found(music, order, list->GetText());
            if (place < 0)
                co_await notice("そのサウンドはcpkリスト内に存在しません");
            else
                showAll(place);
        } else if (pick.isButton(EXPORT)) {
            co_await allCpkCueListup();
        } else if (pick.isRow()) {
            auto& chosen = (isSe ? sePrefixList() : music)[size_t(order.at(size_t(pick.index)))];
            auto sheet = isSe ? sheetName(chosen, list->GetText()) : chosen;
            // Nothing was typed for "NONE", so there is no sheet to open.
            if (sheet.empty())
                SoundManager::playSystemSe(SeManager::SystemSeKind::WARNING);
            else
                co_await openCues(sheet, !isSe);
        }
    }
    stopBgm();
}
Task SoundTestMenu::allCpkCueListup() {
    BusySign mask(ConnectMark::Mode::LOAD);
    for (auto& name : cueSheetsOfStorage()) {
        // The local holds the sheet while its names are read and written. Its scope is one round,
        // so it isn't kept while later archives are loaded.
        auto sheet = co_await loadCueSheet(name);
        auto names = SoundManager::Instance()->GetCueList(name);
        if (!names) continue; // it couldn't be loaded
        std::string lines;
        for (auto& cue : names) lines += cue + "\n";
        files::write(files::dataFolder() / "OutputCueList" / (name + ".txt"), lines);
    }
}

// ---- the cues of one sheet
Task SoundTestMenu::openCues(std::string sheet, bool isMusic) {
    enum Button : int32_t { PLAY, PREVIOUS, NEXT, SORT, SEARCH };
    DebugOpened<DebugListWindow> list(*this);
    list->Show(sheet, {});
    auto held = co_await loadCueSheet(sheet);
    auto names = SoundManager::Instance()->GetCueList(sheet);
    // Returns before `cues` is filled, so nothing of a failed sheet stays behind.
    if (!names) {
        co_await notice(sheet + "\nこのアセットは存在しません。");
        co_return;
    }
    // The empty order tells fill() that no cue was chosen before.
    cues = {list.get(), sheet, names.items(), {}, 0, isMusic};
    list->SetInput("搜尋", "", false);
    fill();
    while (DebugPick pick = co_await list->pick()) {
        // A reference to the member, so the chosen sorting is still there for the next sheet;
        // music and effects have one each.
        auto& type = isMusic ? sortTypeBgm : sortTypeSe;
        // Read before the stop below, which would clear it: PLAY only stops what sounds and starts
        // a cue only if nothing did.
        bool isPlaying = isMusic ? isPlayBgm : bool(sePlayer);
        if (pick.isRow()) {
            choose(pick.index);
        } else if (pick.isButton(SORT)) {
            type = next(type);
            fill();
        } else if (pick.isButton(SEARCH)) {
            auto place = found(cues.names, cues.order, list->GetText());
            if (place < 0)
                co_await notice("そのサウンドはcpk内に存在しません");
            else
                choose(place);
        } else if (pick.kind == DebugPick::Kind::BUTTON && !cues.names.empty()) {
            isMusic ? stopBgm() : stopSe();
            auto count = int32_t(cues.names.size());
            // Wraps at both ends: of 5 cues, PREVIOUS at 0 gives (0 - 1 + 5) % 5 = 4 and NEXT at 4
            // gives 0. The check for an empty sheet above also prevents a division by zero.
            if (!pick.isButton(PLAY)) choose((cues.chosen + (pick.isButton(NEXT) ? 1 : -1) + count) % count);
            if (!pick.isButton(PLAY) || !isPlaying) play();
        }
    }
    stopSe(); // its sheet goes; music has its own
    // Open() still calls stopBgm() later, and showButtons() must then find no list.
    cues = {};
}
void SoundTestMenu::fill() { // the same cue stays chosen
    // Remembers the place in `names`, because the row changes with the sorting. With names {"b",
    // "a"}, "b" moves from row 0 to row 1 when they are sorted ascending.
    auto cue = cues.order.empty() ? 0 : cues.order[size_t(cues.chosen)];
    cues.order = sorted(cues.names, cues.isMusic ? sortTypeBgm : sortTypeSe);
    cues.chosen = int32_t(std::ranges::find(cues.order, cue) - cues.order.begin());
    std::vector<DebugRow> rows;
    for (auto place : cues.order) rows.push_back({cues.names[size_t(place)]});
    cues.list->Show(cues.sheet + (cues.isMusic ? "   曲数 : " : "   SE Count : ") + std::to_string(rows.size()),
                    std::move(rows));
    // The rows are new and none is marked yet. choose() needs at least one row.
    if (!cues.names.empty()) choose(cues.chosen);
    showButtons();
}
void SoundTestMenu::choose(int32_t place) {
    auto& list = *cues.list->listViewManager;
    // Unmarked first, so that choosing the same row again leaves it marked.
    list.row(cues.chosen).isChosen = false;
    list.row(cues.chosen = place).isChosen = true;
    list.JumpItem(place);
    list.redraw();
}
void SoundTestMenu::showButtons() {
    if (!cues.list) return;
    bool isPlaying = cues.isMusic ? isPlayBgm : bool(sePlayer);
    // The order of these labels has to match the enum in openCues().
    cues.list->SetButtons(
        {isPlaying ? "Stop" : "Play", "‹", "›", sortNameList[size_t(cues.isMusic ? sortTypeBgm : sortTypeSe)], "搜尋"});
}
void SoundTestMenu::play() {
    auto& cue = cues.names[size_t(cues.order[size_t(cues.chosen)])];
    if (cues.isMusic) {
        SoundManager::playBgm(cue);
        isPlayBgm = true;
    } else {
        // The callback goes to stopSe(), which drops the player and brings the button back to
        // "Play".
        sePlayer = SoundManager::playSe(cues.sheet, cue, 0.7f, whileAlive([this] { stopSe(); }));
    }
    showButtons();
}
void SoundTestMenu::stopSe() {
    // The member is emptied first, so a second call finds nothing to stop; the callback is removed
    // before StopSe() so that it can't lead back here.
    if (auto player = std::exchange(sePlayer, nullptr)) {
        player->RemoveCallback();
        player->StopSe(0);
    }
    showButtons();
}
void SoundTestMenu::stopBgm() {
    // The flag keeps music that this menu didn't start from being stopped.
    if (std::exchange(isPlayBgm, false)) SoundManager::stopBgm();
    showButtons();
}
}
