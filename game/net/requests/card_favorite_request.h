#pragma once
// Stores how one servant is shown and spoken, and its favourite, lock and choice marks.
#include "game/net/request_base.h"

namespace game {
class CardFavoriteRequest : public OkRequest<wire::action::CardFavorite> {
public:
    void beginRequest(int64_t targetUsrSVtId, int32_t imageLimitCount, int32_t dispLimitCount,
                      int32_t commandCardLimitCount, int32_t iconLimitCount, int32_t portraitLimitCount,
                      bool isFavorite, bool isLock, bool isChoice, int32_t commonFlag, int32_t battleVoice,
                      int32_t randomSettingOwn, int32_t randomSettingSupport, int32_t limitCountSupport);

protected:
    std::string succeeded(const ResponseData& record) override;

private:
    int64_t userSvtId_ = 0;
    bool isFavorite_ = false;
};
}
