#pragma once
// What a party brings in an event: first what all of it adds up to, then what each member brings.
#include "game/ui/common/question_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class PartyListViewItem;

class PartyOrganizationEventPointListViewItem : public ListViewItem { // one line
public:
    enum class DisplayValueType : int32_t { Party, Member };
    PartyOrganizationEventPointListViewItem(int32_t index, DisplayValueType type, std::string title, std::string data)
        : ListViewItem(index),
          type(type),
          title(std::move(title)),
          data(std::move(data)) {}
    const DisplayValueType type;
    const std::string title, data; // a heading has no data, the line between the parts neither
};
class PartyOrganizationEventPointListViewObject : public ListViewObject {
public:
    Wired<Label> titleLabel, dataLabel;
    Wired<Sprite> lineSprite;
    COMPONENT(PartyOrganizationEventPointListViewObject)
};
class PartyOrganizationEventPointListViewManager : public ListViewManager {
public:
    void CreateList(const PartyListViewItem& party);
    COMPONENT(PartyOrganizationEventPointListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class PartyOrganizationEventPointMenu : public QuestionDialog {
public:
    Wired<PartyOrganizationEventPointListViewManager> eventPointListViewManager;
    void Open(const PartyListViewItem& party, Callback callback);
    void Init() override;
    COMPONENT(PartyOrganizationEventPointMenu)
};
}
