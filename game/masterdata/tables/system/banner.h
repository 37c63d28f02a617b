#pragma once
// The banners of the hub's quest board.
#include "game/masterdata/master_table.h"

namespace game {
struct BannerEntity : DataEntityBase {
    enum class LinkType : int32_t { WEBVIEW = 1, APPLI, DIALOG };
    int32_t id = 0, bannerId = 0, bannerPriority = 0;
    int32_t terminalBannerPriority = 0;   // higher ones first; below 1: not on the board
    int64_t noticeAt = 0, finishedAt = 0; // the end is left out
    int32_t linkType = 0;
    std::string linkBody, dialogImage, dialogText;
    int32_t deviceType = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    bool IsEnableDevice() const { return deviceType == 0 || deviceType == 1; }
    bool IsEnable() const;
    REFLECTED(BannerEntity)
};

class BannerMaster : public MasterTable<BannerEntity> {
public:
    List<Ref<BannerEntity>> GetEnableEntitiyList() const; // in the order of the board
};
}
