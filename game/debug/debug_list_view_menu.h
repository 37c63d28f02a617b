#pragma once
// Developers' lists: plain rows of text. The desk's own menu has a row for each event of a FsmEventDataList, which the
// row sends to its machine; in a DebugListWindow a task asks what was chosen.
#include "game/debug/debug_sheet.h"
#include "game/ui/list/list_view_manager.h"

namespace engine {
class TextInput;
}
namespace game {
class FsmEventDataList;

struct DebugRow {
    std::string TitleText, CommentText;
    std::optional<bool> IsFlagOn; // with a value it has a mark: white when on, else grey
    bool isChosen = false;        // its text is red
    std::string costSprite = {};  // of the event atlases, in the mark's place; hidden when there is none
};

struct DebugListViewItem : ListViewItem {
    DebugListViewItem(int32_t index, DebugRow row) : ListViewItem(index), row(std::move(row)) {}
    DebugRow row;
};
class DebugListViewObject : public ListViewObject {
public:
    Wired<Label> eventTextLabel;
    Ptr<Label> commentTextLabel;
    Ptr<Sprite> checkSprite;
    void SetupDisp();
    COMPONENT(DebugListViewObject)
};
class DebugListViewManager : public ListViewManager {
public:
    std::function<void(DebugPick)> callbackFunc;
    void CreateList(std::vector<DebugRow> rows, int32_t selectIndex = -1);
    DebugRow& row(int32_t index) { return static_cast<DebugListViewItem&>(*itemList[index]).row; }
    void redraw(); // after rows were changed
    void OnClickListView(ListViewObject* cell);
    COMPONENT(DebugListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class DebugListViewMenu : public Component {
public:
    Wired<FsmEventDataList> debugDataList;
    Wired<DebugListViewManager> listViewManager;
    void Init(); // the list is made once
    void start() override { Init(); }
    COMPONENT(DebugListViewMenu)
};

// A list over the whole screen, with a line to type into and up to five buttons above it.
class DebugListWindow : public DebugSheet {
public:
    static constexpr const char* layout = "Debug/DebugListWindow";
    static constexpr size_t MostButtons = 5;
    Wired<Label> titleLabel, emptyLabel;
    Wired<TextInput> lineInput;
    Wired<DebugListViewManager> listViewManager;

    void Show(std::string title, std::vector<DebugRow> rows, int32_t selectIndex = -1);
    static std::vector<DebugRow> lastParts(const std::vector<std::string>& paths); // what follows the last "/"
    void SetButtons(const std::vector<std::string>& captions);
    void SetInput(std::string hint, std::string value, bool isNumber); // without it there is no line
    std::string GetText() const;
    void start() override;
    void OnClickClose() { tell({}); }
    COMPONENT(DebugListWindow)
};
}
