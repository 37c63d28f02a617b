#include "game/net/requests/card_favorite_request.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/publisher/ad_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
void CardFavoriteRequest::beginRequest(int64_t targetUsrSVtId, int32_t imageLimitCount, int32_t dispLimitCount,
                                       int32_t commandCardLimitCount, int32_t iconLimitCount,
                                       int32_t portraitLimitCount, bool isFavorite, bool isLock, bool isChoice,
                                       int32_t commonFlag, int32_t battleVoice, int32_t randomSettingOwn,
                                       int32_t randomSettingSupport, int32_t limitCountSupport) {
    bool mayHaveFavorite = TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_FAVORITE2);
    isFavorite_ = mayHaveFavorite && isFavorite;
    userSvtId_ = targetUsrSVtId;
    addField("userSvtId", targetUsrSVtId);
    addField("imageLimitCount", imageLimitCount);
    addField("dispLimitCount", dispLimitCount);
    addField("commandCardLimitCount", commandCardLimitCount);
    addField("iconLimitCount", iconLimitCount);
    addField("portraitLimitCount", portraitLimitCount);
    addField("isFavorite", mayHaveFavorite ? int32_t(isFavorite) : -1);
    addField("isLock", isLock);
    addField("isChoice", isChoice);
    addField("svtCommonFlag", commonFlag);
    addField("battleVoice", battleVoice);
    addField("randomLimitCount", randomSettingOwn);
    addField("randomLimitCountSupport", randomSettingSupport);
    addField("limitCountSupport", limitCountSupport);
    send();
}

std::string CardFavoriteRequest::succeeded(const ResponseData& record) {
    auto favorite = isFavorite_ ? table<UserServantMaster>().getEntityFromId(userSvtId_) : nullptr;
    if (favorite) AdManager::SetUserProfile("FAVORITE_SVTID", std::to_string(favorite->svtId));
    return OkRequest::succeeded(record);
}
}
