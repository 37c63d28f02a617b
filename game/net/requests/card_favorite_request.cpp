/*
 * Merges three states of a servant's settings: what the caller saw, what he wants and what is
 * stored. beginRequest keeps the first two and adds the id and the favourite mark; fillIn reads
 * the owned servant and adds the twelve settings. After a success the favourite's svtId goes into
 * the advertising profile.
 */
#include "game/net/requests/card_favorite_request.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/publisher/ad_manager.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
ServantSettings::ServantSettings(const UserServantEntity& servant)
    : imageLimitCount(servant.imageLimitCount),
      dispLimitCount(servant.dispLimitCount),
      commandCardLimitCount(servant.commandCardLimitCount),
      iconLimitCount(servant.iconLimitCount),
      portraitLimitCount(servant.portraitLimitCount),
      isLock(servant.IsLock()),
      isChoice(servant.IsChoice()),
      battleVoice(servant.battleVoice),
      randomLimitCount(servant.randomLimitCount),
      randomLimitCountSupport(servant.randomLimitCountSupport),
      limitCountSupport(servant.limitCountSupport) {
    // This flag comes from the collection row, which is looked up by player and svtId rather than
    // by the single servant. Without a row it stays 0.
    auto known = table<UserServantCollectionMaster>().getEntityFromId(servant.userId, servant.svtId);
    if (known) svtCommonFlag = known->svtCommonFlag;
}

void CardFavoriteRequest::beginRequest(int64_t userSvtId, const ServantSettings& seen, const ServantSettings& wanted,
                                       bool isFavorite) {
    bool mayHaveFavorite = TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_FAVORITE2);
    isFavorite_ = mayHaveFavorite && isFavorite;
    userSvtId_ = userSvtId;
    seen_ = seen;
    wanted_ = wanted;
    addField("userSvtId", userSvtId);
    // Until the tutorial flag is set, -1 goes out instead of 0 or 1, whatever the caller passed.
    addField("isFavorite", mayHaveFavorite ? int32_t(isFavorite) : -1);
    send();
}
void CardFavoriteRequest::fillIn() {
    auto servant = ownedServant(userSvtId_);
    // If the servant is not found, wanted_ stands in, so each setting goes out as the caller wants
    // it.
    auto now = servant ? ServantSettings(*servant) : wanted_;
    using Settings = ServantSettings;
    constexpr std::pair<const char*, int32_t Settings::*> fields[] = {
        {"imageLimitCount", &Settings::imageLimitCount},
        {"dispLimitCount", &Settings::dispLimitCount},
        {"commandCardLimitCount", &Settings::commandCardLimitCount},
        {"iconLimitCount", &Settings::iconLimitCount},
        {"portraitLimitCount", &Settings::portraitLimitCount},
        {"isLock", &Settings::isLock},
        {"isChoice", &Settings::isChoice},
        {"svtCommonFlag", &Settings::svtCommonFlag},
        {"battleVoice", &Settings::battleVoice},
        {"randomLimitCount", &Settings::randomLimitCount},
        {"randomLimitCountSupport", &Settings::randomLimitCountSupport},
        {"limitCountSupport", &Settings::limitCountSupport}};
    // Seen 1, wanted 1 and stored 3 sends 3; seen 1, wanted 2 and stored 3 sends 2.
    for (auto [key, field] : fields) addField(key, wanted_.*field == seen_.*field ? now.*field : wanted_.*field);
}

std::string CardFavoriteRequest::succeeded(const ResponseData& record) {
    auto favorite = isFavorite_ ? table<UserServantMaster>().getEntityFromId(userSvtId_) : nullptr;
    if (favorite) AdManager::SetUserProfile("FAVORITE_SVTID", std::to_string(favorite->svtId));
    return OkRequest::succeeded(record);
}
}
