#pragma once
// The list of the archive: stories, servants, voices, or the chapters that hold them. Each row is a record that knows
// its title and what a tap on it does; what can't be played at the stage that is shown says so instead.
#include "game/common/kinds/win_result.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;

struct MaterialEventLogListViewItem : ListViewItem {
    enum class Kind : int32_t { TOP, MAP, STORY, EVENT, FREE, QUEST }; // of the page
    struct Info : Record {
        std::string str;
        int32_t mPriority = 0, event_id = 0, war_id = 0, quest_id = 0; // a folder's id also stands in quest_id
        int32_t phase_max = 0, clear_phase_max = 0;                    // of the quest, and what may be told again
        int32_t svt_id = 0, limit_count = 0, collection_no = 0;
        bool hasFace = false;
        std::function<void(Info&)> on_click_act;
        WinResult winResult = WinResult::Normal; // which ending
        // ---- a voice
        std::string voiceId;
        int32_t svtVoiceType = 0, voiceCondValue = 0, svtVoiceId = 0, voicePrefix = 0;
        std::string playLimitCountMessage; // the stages at which it is heard
    };
    using Records = std::vector<Ref<Info>>;

    MaterialEventLogListViewItem(int32_t index, Kind kind, Ref<Info> info)
        : ListViewItem(index),
          kind(kind),
          info(std::move(info)) {}
    bool CheckPlayableMaterial(int32_t limitCount) const;
    Kind kind;
    Ref<Info> info; // nothing: room below the last row
};

class MaterialEventLogListViewObject : public ListViewObject {
public:
    Wired<Sprite> mBaseSp;
    Wired<Label> mLabel;
    Wired<ItemIconComponent> mFaceIcon;
    Wired<GameObject> notSelectObj;
    Wired<Label> notSelectLabel;
    void show(const MaterialEventLogListViewItem& row, int32_t limitCount);
    COMPONENT(MaterialEventLogListViewObject)
};

class MaterialEventLogListViewManager : public ListViewManager {
public:
    using Item = MaterialEventLogListViewItem;
    std::function<void(Item::Info&)> onTap;
    void CreateList(Item::Kind kind, const Item::Records& records); // in the order given
    void CheckPlayableMaterial(int32_t limitCount);                 // the stage that is shown now
    void OnClickListView(ListViewObject* cell);
    COMPONENT(MaterialEventLogListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    int32_t selectedLimitCount = 0;
};
}
