#pragma once
// A row of the hub's boards. Behind the last one stand a few without a quest, so that also the last can come to the
// top.
#include "game/quest/map_control.h"
#include "game/ui/list/list_view_item.h"

namespace game {
struct QuestBoardListViewItem : ListViewItem {
    enum class InfoKind : int32_t {
        AREA,  // a chapter, event or folder of the first list
        MAP,   // a quest of a place
        STORY, // leads to the place of a servant's story
        HERO,  // looks like a story
        VORSA, // a quest or board in a folder
        SIZEOF
    };
    InfoKind info_kind = InfoKind::AREA;
    Ref<MapControl::QuestInfo> quest_info;
    Ptr<GameObject> blackMarkPrefab; // an effect for chapters that are cleared for good

    QuestBoardListViewItem(int32_t index, InfoKind kind, Ref<MapControl::QuestInfo> quest, Ptr<GameObject> blackMark)
        : ListViewItem(index),
          info_kind(kind),
          quest_info(std::move(quest)),
          blackMarkPrefab(blackMark) {}
};
}
