/*
 * Shows a quest board's messages in turn, each a text, a picture or both, on one label and one
 * sprite. Init sorts the messages and shows the first; animate then works out the blend from a
 * shared clock and calls SetNext when a forward turn ends. The two showBoardMessage functions set
 * the widget up anew from the table's entry, since it still carries the look of the message
 * before.
 */
#include "game/hub/quest_board_list_view_multi_limited_formation.h"
#include "engine/core/world.h"
#include "engine/scene/text_form.h"
#include "game/assets/atlas_manager.h"
#include "game/header/event_info_counters.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include <algorithm>
#include <cmath>

namespace game {
FIELDS(QuestBoardListViewMultiLimitedFormation)

static Vec3 placeOf(const List<int32_t>& offset) {
    // Fewer than two numbers mean no offset.
    return offset && offset.size() >= 2 ? Vec3(offset[0], offset[1], 0) : Vec3();
}
bool showBoardMessage(Label& label, const Ref<BoardInfo::TextInfo>& text) {
    bool isShown = text && !text->textString.empty();
    label.gameObject().isActive(isShown);
    if (!isShown) return false;
    label.gameObject().localPosition(placeOf(text->offset));
    if (text->fontSize > 0) label.fontSize(text->fontSize);
    Colour top{1}, bottom{1};
    // Both ends have to be readable colours; otherwise the gradient is off.
    bool hasGradient = text->gradation && text->gradation.size() >= 2 && colour(text->gradation[0], top) &&
                       colour(text->gradation[1], bottom);
    label.hasGradient(hasGradient);
    label.gradientTop(top);
    label.gradientBottom(bottom);
    label.colour(Colour(1));
    label.text(text->textString);
    return true;
}
bool showBoardMessage(Sprite& sprite, const Ref<BoardInfo::ImageInfo>& image) {
    bool isShown = image && !image->bannerSp.empty();
    sprite.gameObject().isActive(isShown);
    if (!isShown) return false;
    AtlasManager::SetBanner(&sprite, image->bannerSp);
    // Without a size of its own the picture takes its natural one, which is why the banner is set
    // first.
    if (image->setSize && image->setSize.size() >= 2)
        sprite.size({image->setSize[0], image->setSize[1]});
    else
        sprite.makePixelPerfect();
    sprite.gameObject().localPosition(placeOf(image->offset));
    Colour tint{1};
    colour(image->imgColor, tint);
    sprite.colour(tint);
    return true;
}
void squeezeBoardMessage(Label& label, int32_t room) {
    // Back to the default first, as the last text may have left it narrow. Closer spacing is tried
    // before the label is condensed.
    label.spacingX(QuestBoardListViewItemDraw::RESTRICTION_FONT_SPACING_DEFAULT);
    if (label.width() > room) label.spacingX(QuestBoardListViewItemDraw::RESTRICTION_FONT_SPACING_MIN);
    EventInfoCondenseLabel::condense(label, room);
}

void QuestBoardListViewMultiLimitedFormation::Init(Label& label, Sprite& sprite, int32_t room,
                                                   const List<Ref<BoardInfo>>& list) {
    label_ = &label;
    sprite_ = &sprite;
    room_ = room;
    InfoList.assign(list.begin(), list.end());
    // Stable, so messages of equal priority keep the table's order.
    std::ranges::stable_sort(InfoList, {}, [](auto& entry) { return entry->priority; });
    CurrentIndex = 0;
    Forward = OldForward = false;
    // Shared by all boards: each Init starts the cycle afresh for all of them, which keeps them in
    // step.
    InitTime = world().clock.realTime;
    SetNext();
}
void QuestBoardListViewMultiLimitedFormation::SetNext() {
    // An empty list would also make the modulo below divide by zero.
    if (InfoList.empty() || !label_ || !sprite_) return;
    showBoardMessage(*label_, InfoList[CurrentIndex]->text);
    squeezeBoardMessage(*label_, room_);
    showBoardMessage(*sprite_, InfoList[CurrentIndex]->image);
    CurrentIndex = (CurrentIndex + 1) % InfoList.size();
}
void QuestBoardListViewMultiLimitedFormation::animate() {
    if (InfoList.empty() || duration <= 0) return;
    // Worked out from the time passed, not added up by frame. With a duration of 2, second 5 is
    // turn 2.5: an even, forward turn, half done.
    auto turns = (world().clock.realTime - InitTime) / duration;
    auto part = float(turns - std::floor(turns));
    OldForward = std::exchange(Forward, int64_t(turns) % 2 == 0);
    // Changes at the turning point, so a message stays for two turns.
    if (OldForward && !Forward) SetNext();
    factor(style == Style::PingPong && !Forward ? 1 - part : part);
    sample(factor());
}
}
