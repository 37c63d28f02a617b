#pragma once
// Stores how one servant is shown and spoken, and its favourite, lock and choice marks.
//
// The server takes all of it at once. So the caller says what he went by and what he wants, and only the difference is
// his: the rest goes out as it is stored when the request leaves, whoever changed it meanwhile.
#include "game/net/request_base.h"

namespace game {
struct UserServantEntity;

struct ServantSettings { // as the server stores them
    int32_t imageLimitCount = 0, dispLimitCount = 0, commandCardLimitCount = 0, iconLimitCount = 0;
    int32_t portraitLimitCount = 0, isLock = 0, isChoice = 0, svtCommonFlag = 0, battleVoice = 0, randomLimitCount = 0;
    int32_t randomLimitCountSupport = 0, limitCountSupport = 0;

    ServantSettings() = default;
    explicit ServantSettings(const UserServantEntity& servant);
};

class CardFavoriteRequest : public OkRequest<wire::action::CardFavorite> {
public:
    void beginRequest(int64_t userSvtId, const ServantSettings& seen, const ServantSettings& wanted, bool isFavorite);

protected:
    void fillIn() override;
    std::string succeeded(const ResponseData& record) override;

private:
    int64_t userSvtId_ = 0;
    ServantSettings seen_, wanted_;
    bool isFavorite_ = false;
};
}
