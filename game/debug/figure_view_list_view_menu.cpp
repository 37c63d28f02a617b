/*
 * Lists the stored backgrounds or figures and plays the picked one in the script viewer; the
 * button clears what is shown. Figures can be narrowed by a typed number, and backgrounds are
 * listed as they come.
 */
#include "game/debug/figure_view_list_view_menu.h"
#include "game/assets/asset_manager.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/masterdata/script.h"
#include "game/story/script_viewer.h"

namespace game {
FIELDS(FigureViewListViewMenu, isBackground)

std::vector<std::string> FigureViewListViewMenu::figures(std::vector<std::string> names, const std::string& searchStr) {
    // Only a number filters; other text, or none, keeps every name.
    if (script::readNumber(searchStr))
        std::erase_if(names, [&](auto& name) { return name.find(searchStr) == name.npos; });
    // Shorter names first, then by text, so that "900" comes before "1000".
    std::ranges::sort(names, {}, [](auto& name) { return std::pair(name.size(), name); });
    return names;
}
Task FigureViewListViewMenu::Open() {
    auto all = AssetManager::getAssetStorageList(isBackground ? "Back" : "CharaFigure"), names = all;
    DebugOpened<DebugListWindow> list(*this);
    auto fill = [&] {
        // Filters from the full list each time, so deleting digits brings names back. Picks index
        // names, which must therefore match the rows shown.
        if (!isBackground) names = figures(all, list->GetText());
        list->Show(isBackground ? "背景" : "立繪", DebugListWindow::lastParts(names));
    };
    if (!isBackground) list->SetInput("編號", "", false);
    list->SetButtons({"清除"});
    fill();
    while (DebugPick pick = co_await list->pick()) {
        if (pick.kind == DebugPick::Kind::TYPED) {
            fill();
        } else if (pick.isRow()) {
            DebugCover cover(*this);
            co_await answer<bool>([&](auto tell) {
                (isBackground ? ScriptViewer::BackViewPlay : ScriptViewer::FigureViewPlay)(names.at(size_t(pick.index)),
                                                                                           names, tell);
            });
        } else {
            isBackground ? ScriptViewer::BackViewClear() : ScriptViewer::FigureViewClear();
        }
    }
}
}
