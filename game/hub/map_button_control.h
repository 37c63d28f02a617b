#pragma once
// The buttons that lead to the other maps of a war. They slide in from the right, one after the other.
#include "engine/view/grid.h"
#include "engine/view/sprite.h"
#include "game/common/ui/notice_number_component.h"
#include "game/hub/map_parts.h"
#include "game/quest/map_control.h"

namespace game {
class ScrTerminalMap;

class MapButtonPrefab : public BaseMonoBehaviour {
public:
    static constexpr float FRAME_IN_ANIM_DURATION = 0.2f, FRAME_OUT_ANIM_DURATION = 0.1f;
    static constexpr const char* FUNC_ENTRY_ANIM = "EntryAnim";

    int32_t SetButton(Atlas* atlas, const std::string& spName, ScrTerminalMap* tMap, int32_t map_id,
                      bool isMapButtonTop); // gives its height
    void SetBadge(int32_t num) { mNoticeNumber->SetNumber(num); }
    void CountQuests(); // of its map, on the badge
    void SetEntryAnim();
    void EntryAnim() { FrameIn(); }
    void FrameIn();
    void FrameOut();
    void OnClickButton();
    GameObject& build() override;

    Wired<NoticeNumberComponent> mNoticeNumber;
    COMPONENT(MapButtonPrefab)

private:
    Ptr<ScrTerminalMap> map;
    int32_t mapId = 0;
    Vec3 inPos{}, outPos{};
};

class MapButtonControl : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    static constexpr const char *MAP_BUTTON_SP_NAME = "map_button_{0}",
                                *MAP_CURRENT_BUTTON_SP_NAME = "map_button_{0}_c", *DEFAULT_BUTTON_SP = "btn_bg_16";
    static constexpr float MAP_BUTTON_GRID_HEIGHT = 57;

    void CreateMapButtons(const Ref<MapControl::WarInfo>& warInf, const Ref<MapControl::MapInfo>& mapInf,
                          const MapAtlases& mapAtlases, ScrTerminalMap* map); // nothing while there are some
    void DestroyButtons();
    void CountQuests(); // anew, when one was won while they are seen
    void FrameIn();
    void FrameOut();

    Wired<Grid> GridComponentBottom, GridComponentTop;
    Template<MapButtonPrefab> buttonPrefab;
    COMPONENT(MapButtonControl)

private:
    std::vector<Ptr<MapButtonPrefab>> buttons;
};
}
