/*
 * Picks the banners fit to show now and orders them by their priority on the board.
 */
#include "game/masterdata/tables/system/banner.h"
#include "game/common/signed_in.h"

namespace game {
REFLECT(BannerEntity, id, bannerId, bannerPriority, terminalBannerPriority, noticeAt, finishedAt, linkType, linkBody,
        dialogImage, dialogText, deviceType, createdAt, updatedAt)
TABLE(BannerMaster, "mstBanner")

bool BannerEntity::IsEnable() const {
    auto now = serverTime();
    // With a period from 100 to 200 a banner shows at 100 and is gone at 200.
    return bannerId >= 1 && terminalBannerPriority >= 1 && IsEnableDevice() && noticeAt <= now && now < finishedAt;
}

List<Ref<BannerEntity>> BannerMaster::GetEnableEntitiyList() const {
    List<Ref<BannerEntity>> found;
    found.own();
    for (auto& row : rows())
        if (row.IsEnable()) found.add(&row);
    // Stable, so banners of equal priority stay in table order.
    std::ranges::stable_sort(found.items(), std::greater(), [](auto& row) { return row->terminalBannerPriority; });
    return found;
}
}
