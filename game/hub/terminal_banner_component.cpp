/*
 * Moves one banner of the strip and loads its picture. Setup must come first, since it fixes the
 * ends at which Move wraps; Move then follows the finger or eases towards mTgtPos, which a flick
 * shifts by one place.
 */
#include "game/hub/terminal_banner_component.h"
#include "engine/core/world.h"
#include "engine/view/graphics.h"
#include "engine/view/texture.h"
#include "game/assets/atlas_manager.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include <cmath>

namespace game {
FIELDS(TerminalBannerComponent, LoadingSp, BannerTex)

void TerminalBannerComponent::Setup(int32_t idx, int32_t bannerId, int32_t bannerCount) {
    mIdx = idx;
    mBannerId = bannerId;
    // Four banners give -480 to 1440, a length of 1920 or four places.
    mPosMin = -BANNER_INTERVAL_POS;
    mPosMax = BANNER_INTERVAL_POS * float(bannerCount - 1);
    SetTgtPos_ByPosIdx(idx);
    SetPos(mTgtPos);
}
void TerminalBannerComponent::StartLoadAndDisp() {
    bool isThere = mBannerId >= 1 && AtlasManager::SetShopBanner(BannerTex, BANNER_PREFIX + std::to_string(mBannerId));
    if (!isThere) BannerTex->spriteName("");
    LoadingSp->gameObject().isActive(!isThere);
    auto picture = BannerTex->texture();
    if (picture && graphics().isOpen()) picture->handle(); // fetched now, or it would slide in as a gap
}
void TerminalBannerComponent::SetPos(float x) {
    auto place = gameObject().localPosition();
    gameObject().localPosition({x, place.y, place.z});
}
int32_t TerminalBannerComponent::GetPosIdx() const {
    // Rounds to the nearest place: 250 gives 1 and -250 gives -1.
    return int32_t(std::floor((GetPos() + BANNER_INTERVAL_POS / 2) / BANNER_INTERVAL_POS));
}
void TerminalBannerComponent::StartAutoMove(DIR dir) {
    SetTgtPos_ByPosIdx(GetPosIdx() + (dir == DIR::R) - (dir == DIR::L));
}
void TerminalBannerComponent::OnPull(const QuestBoardListViewItemDraw& row) {
    StartAutoMove(row.IsFlickL() ? DIR::L : row.IsFlickR() ? DIR::R : DIR::NONE);
}
void TerminalBannerComponent::Move(const QuestBoardListViewItemDraw& row) {
    bool isDragged = row.IsEnableDragX();
    if (isDragged) mTgtPos += row.TouchPosDif();
    float x = GetPos(), length = mPosMax - mPosMin;
    float frames = float(world().clock.realDelta) * 30; // a slow device moves it as fast
    // A drag goes the whole way; otherwise one thirtieth of a second covers 0.25 of the rest and
    // two cover 0.4375.
    x += (mTgtPos - x) * (isDragged ? 1 : 1 - std::pow(1 - TGT_SPD_RATE, frames));
    float wrap = x <= mPosMin ? length : x > mPosMax ? -length : 0;
    // The target wraps along, or the banner would run back across the whole strip.
    mTgtPos += wrap;
    SetPos(x + wrap);
}
}
