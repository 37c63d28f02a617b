/*
 * Builds the buttons that switch between the maps of a war, and slides them in and out at the
 * right edge. CreateMapButtons makes them from the opened rows, lets the grid place them and hides
 * them. FrameIn then has each button work out its two resting places from the grid's layout, so it
 * must come after creation, and FrameOut uses those same places. A tap goes straight from the
 * button to the map, which is asked to change.
 */
#include "game/hub/map_button_control.h"
#include "engine/scene/tween.h"
#include "engine/view/button.h"
#include "engine/view/collider.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/hub/scr_terminal_map.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/map/map_cond.h"
#include "game/quest/quest_tree.h"

namespace game {
FIELDS(MapButtonPrefab, mNoticeNumber)
CALLABLE(MapButtonPrefab, EntryAnim, OnClickButton)
FIELDS(MapButtonControl, GridComponentBottom, GridComponentTop, buttonPrefab)

// ---- one button
GameObject& MapButtonPrefab::build() {
    gameObject().ensure<Sprite>().spriteName(MapButtonControl::DEFAULT_BUTTON_SP);
    auto& button = gameObject().ensure<Button>();
    button.target = this;
    // The method is found by this name, so the text has to match the entry in CALLABLE above.
    button.operation = "OnClickButton";
    return gameObject();
}
int32_t MapButtonPrefab::SetButton(Atlas* atlas, const std::string& spName, ScrTerminalMap* tMap, int32_t map_id,
                                   bool isMapButtonTop) {
    map = tMap;
    mapId = map_id;
    auto& sprite = *get<Sprite>();
    sprite.pivot(isMapButtonTop ? Pivot::TopRight : Pivot::BottomRight);
    if (isMapButtonTop) { // it hangs down, and its badge with it
        // Mirrored from above to below: a badge at (-20, 30) moves to (-20, -30). A second call
        // for the same button would turn it back, so SetButton is meant to run once for each.
        auto& badge = mNoticeNumber->gameObject();
        badge.localPosition(badge.localPosition() * Vec3(1, -1, 1));
    }
    sprite.atlas(atlas);
    sprite.spriteName(spName);
    // The size is taken from the picture, so this comes after the atlas and name are set, and the
    // height is read only afterwards.
    sprite.makePixelPerfect();
    return sprite.height();
}
void MapButtonPrefab::CountQuests() { SetBadge(QuestTree::Instance().GetQuestCountForMap(mapId)); }
void MapButtonPrefab::SetEntryAnim() {
    constexpr float HeightPerSecond = 500; // the lower ones come first
    constexpr float BadgeWidth = 24;       // it juts out to the left
    // The height comes from where the grid has put the button, so the grid must have been laid out
    // before this runs.
    inPos = {0, GetLocalPositionY(this), 0};
    // Far enough to the right to hide the badge as well: a button 100 wide waits at x = 124.
    outPos = inPos + Vec3(get<Sprite>()->width() + BadgeWidth, 0, 0);
    gameObject().localPosition(outPos);
    // A button at height 150 starts after 0.3 seconds. A height below zero would give a negative
    // delay and is raised to 0.
    callLater(FUNC_ENTRY_ANIM, std::max(inPos.y / HeightPerSecond, 0.0f));
}
void MapButtonPrefab::FrameIn() {
    gameObject().isActive(true);
    gameObject().localPosition(outPos);
    PositionTween::begin(gameObject(), FRAME_IN_ANIM_DURATION, inPos).ease = Ease::OutQuad;
}
void MapButtonPrefab::FrameOut() {
    // A button may still be waiting for its turn to come in. Left alone, that call would bring it
    // back after it had gone.
    cancelCalls(FUNC_ENTRY_ANIM);
    gameObject().localPosition(inPos);
    PositionTween::begin(gameObject(), FRAME_OUT_ANIM_DURATION, outPos).ease = Ease::OutSine;
}
void MapButtonPrefab::OnClickButton() { map->RequestMapChange(mapId, -1, -1); }

// ---- all of them
void MapButtonControl::CreateMapButtons(const Ref<MapControl::WarInfo>& warInf, const Ref<MapControl::MapInfo>& mapInf,
                                        const MapAtlases& mapAtlases, ScrTerminalMap* map) {
    // Existing buttons are kept as they are, so a change of map needs DestroyButtons first, or the
    // old ones stay.
    if (!buttons.empty() || !mapInf) return;
    auto rows = table<MapButtonMaster>().GetOpenedButtons(mapInf->GetMapID());
    bool isTop =
        table<EventDetailMaster>().HasFlag(warInf->GetEventId(), EventDetailEntity::Flag::MAP_SWITCH_BUTTON_TOP);
    Grid& grid = isTop ? *GridComponentTop : *GridComponentBottom;
    grid.cellHeight = MAP_BUTTON_GRID_HEIGHT;
    for (auto& row : rows) {
        // The map on show gets a button too, but with a picture of its own that marks it as the
        // current one.
        bool isShown = row->targetMapId == mapInf->GetMapID();
        auto name = formatText(isShown ? MAP_CURRENT_BUTTON_SP_NAME : MAP_BUTTON_SP_NAME, row->imageId);
        // If no atlas holds the picture, the result is null and the button keeps the default
        // picture's name.
        auto atlas = atlasHolding(mapAtlases, name);
        auto button = createObject(&buttonPrefab.seed(*this), &grid.gameObject())->get<MapButtonPrefab>();
        button->SetButton(atlas, atlas ? name : DEFAULT_BUTTON_SP, map, row->targetMapId, isTop);
        button->CountQuests();
        buttons.push_back(button);
    }
    // Placed while all of them are still active. The heights set here are what SetEntryAnim reads
    // later.
    grid.reposition();
    for (auto& button : buttons) button->gameObject().isActive(false); // until it slides in
}
void MapButtonControl::DestroyButtons() {
    for (auto& button : buttons) {
        // A button may already have gone along with its scene, so each is tested before it is
        // destroyed.
        if (button) destroy(&button->gameObject());
    }
    // An empty list is also what allows CreateMapButtons to build again.
    buttons.clear();
}
void MapButtonControl::CountQuests() {
    for (auto& button : buttons) button->CountQuests();
}
void MapButtonControl::FrameIn() {
    for (auto& button : buttons) button->SetEntryAnim();
}
void MapButtonControl::FrameOut() {
    for (auto& button : buttons) button->FrameOut();
}
}
