#pragma once
// A button that opens a list of words to choose from.
#include "engine/core/event_list.h"
#include "engine/view/label.h"

namespace engine {
class PopupList : public Component {
public:
    static constexpr bool plainPart = true;

    std::vector<std::string> items;
    Ptr<Label> label; // shows the chosen word; a list without one gets its own, on a plate
    int32_t fontSize = 20;
    EventList onChange;

    const std::string& value() const { return value_; }
    void value(std::string item, bool isQuiet = false);
    int32_t index() const; // of the value among the items, -1 when it is none of them
    bool isOpen() const { return list_; }
    void open();
    void close();

    void OnClick();
    GameObject& build() override;
    void wake() override;
    void disable() override { close(); }
    COMPONENT(PopupList)

private:
    std::string value_;
    Ptr<GameObject> list_;
};
}
