// Which pictures a servant shows.
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
// Chosen values are stored one higher than the picture they mean, which leaves 0 for nothing
// chosen. Costumes are stored unshifted.
static constexpr int32_t LastPicture = 10; // greater values are costumes

bool UserServantEntity::IsRandomChoice() const {
    // The general switch must be on; then either the option for all own servants or this servant's
    // own setting is enough.
    return RandomLimitCountManager::EnableRandomLimitCount() &&
           (OptionManager::GetRandomLimitCountOwn() || IsEnableOwnRandomLimitCount());
}
int32_t UserServantEntity::GetLimitCountWithRandom(RandomLimitCountKind kind, bool ignoreRandomSettings) const {
    // The kind is used as the index, so this order must match the order of RandomLimitCountKind. A
    // new kind needs its entry at the same place.
    const int32_t chosen[] = {imageLimitCount, dispLimitCount, commandCardLimitCount, iconLimitCount,
                              portraitLimitCount};
    // The cast turns a negative kind into a huge number, so one comparison catches both ends. The
    // -1 given back is below 1 and thus reads as nothing chosen.
    if (uint32_t(kind) >= std::size(chosen)) return -1;
    if (ignoreRandomSettings || !IsRandomChoice()) return chosen[int32_t(kind)];
    auto drawn = RandomLimitCountManager::GetChoiceLimitCount(this);
    bool hasFinalPicture =
        kind == RandomLimitCountKind::IMAGE_LIMIT_COUNT || kind == RandomLimitCountKind::ICON_LIMIT_COUNT;
    // Only the card image and the icon have the final picture; for the other kinds a draw of it
    // falls back by one. If ServantLimitMax were 4, a drawn 4 would stay 4 for the icon and become
    // 3 for the portrait.
    return !hasFinalPicture && drawn == BalanceConfig::ServantLimitMax ? drawn - 1 : drawn;
}

// A chosen value as a picture or costume; `unset` when nothing was chosen.
static int32_t picture(int32_t value, int32_t unset) {
    // Costumes pass through and stages are shifted back: 0 gives `unset`, 1 gives 0, 10 gives 9,
    // and 11 stays 11.
    return value > LastPicture ? value : value < 1 ? unset : value - 1;
}
// With nothing chosen, the highest card picture that the servant's limitCount allows is shown. The
// getters below do the same, each with its own highest value.
int32_t UserServantEntity::getCardImageLimitCount(bool ignore) const {
    return picture(GetLimitCountWithRandom(RandomLimitCountKind::IMAGE_LIMIT_COUNT, ignore),
                   getMaxCardImageLimitCount());
}
int32_t UserServantEntity::getFigureImageLimitCount(bool ignore) const {
    auto value = GetLimitCountWithRandom(RandomLimitCountKind::IMAGE_LIMIT_COUNT, ignore);
    // Values 4 to 10 all end at figure 2, the same one that value 3 gives through picture().
    // Costumes lie above LastPicture and are not caught here.
    if (value > 3 && value <= LastPicture) return 2; // the final card shows the last figure
    return picture(value, getMaxDispLimitCount());
}
// Answers with a limit count and not with a picture number: the picture is translated back with
// the help of the limitCount reached, which is also the answer when nothing was chosen.
int32_t UserServantEntity::getFigureLimitCount(bool ignore) const {
    auto value = GetLimitCountWithRandom(RandomLimitCountKind::IMAGE_LIMIT_COUNT, ignore);
    if (value > LastPicture) return value;
    return value < 1 ? limitCount : ImageLimitCount::GetLimitCountByImageLimit(value - 1, limitCount);
}
int32_t UserServantEntity::getDispLimitCount(bool ignore) const {
    return picture(GetLimitCountWithRandom(RandomLimitCountKind::DISP_LIMIT_COUNT, ignore), getMaxDispLimitCount());
}
int32_t UserServantEntity::getDispSelectLimitCount(bool ignore) const {
    auto value = GetLimitCountWithRandom(RandomLimitCountKind::DISP_LIMIT_COUNT, ignore);
    return value < 1 ? limitCount : ImageLimitCount::GetLimitCountByDispLimit(value - 1, limitCount);
}
int32_t UserServantEntity::getCommandCardLimitCount(bool ignore) const {
    return picture(GetLimitCountWithRandom(RandomLimitCountKind::COMMANDCARD_LIMIT_COUNT, ignore),
                   getMaxCommandCardLimitCount());
}
int32_t UserServantEntity::getIconLimitCount(bool ignore) const {
    return picture(GetLimitCountWithRandom(RandomLimitCountKind::ICON_LIMIT_COUNT, ignore), getMaxIconLimitCount());
}
// Uses the same choice as getIconLimitCount; the two differ only when nothing was chosen.
int32_t UserServantEntity::getFriendIconLimitCount(bool ignore) const {
    return picture(GetLimitCountWithRandom(RandomLimitCountKind::ICON_LIMIT_COUNT, ignore),
                   getMaxFriendIconLimitCount());
}
int32_t UserServantEntity::getPortraitLimitCount(bool ignore) const {
    return picture(GetLimitCountWithRandom(RandomLimitCountKind::PORTRAIT_LIMIT_COUNT, ignore),
                   getMaxPortraitLimitCount());
}

int32_t UserServantEntity::getMaxCardImageLimitCount() const {
    return ImageLimitCount::GetCardImageLimitCount(svtId, limitCount, true, false);
}
int32_t UserServantEntity::getMaxFriendIconLimitCount() const {
    // Differs from the card image only in the third argument, so both have to be kept in step when
    // the lookup changes.
    return ImageLimitCount::GetCardImageLimitCount(svtId, limitCount, false, false);
}
int32_t UserServantEntity::getMaxDispLimitCount() const {
    return ImageLimitCount::GetImageLimitCount(svtId, limitCount);
}

List<int32_t> UserServantEntity::GetRandomLimitCountList(const List<int32_t>& costumeIds) const {
    auto list = ImageLimitCount::GetCardSelectList(svtId, limitCount, costumeIds);
    for (auto& entry : list) {
        // Moves the stages to the stored scale, where 0 would mean nothing chosen. With a
        // ServantLimitMax of 4, 0 becomes 1 and 3 becomes 4, while 4 and above stay. The -1
        // entries are kept, as adding one would make them 0.
        if (entry != -1 && entry < BalanceConfig::ServantLimitMax) ++entry;
    }
    return list;
}

// Compares with the picture shown now and not with the stored field. If nothing was chosen,
// picking the picture that is shown by default therefore counts as no change. The value must be on
// the picture scale, one below the stored stage. The three methods below work alike.
bool UserServantEntity::IsModifyDispLimitCount(int32_t value, bool ignore) const {
    return value != getDispLimitCount(ignore);
}
bool UserServantEntity::IsModifyCommandCardLimitCount(int32_t value, bool ignore) const {
    return value != getCommandCardLimitCount(ignore);
}
bool UserServantEntity::IsModifyIconLimitCount(int32_t value, bool ignore) const {
    return value != getIconLimitCount(ignore);
}
bool UserServantEntity::IsModifyPortraitLimitCount(int32_t value, bool ignore) const {
    return value != getPortraitLimitCount(ignore);
}
bool UserServantEntity::IsModifyRandomLimitCountSetting(bool ownSetting, bool friendFollowSetting) const {
    return ownSetting != IsEnableOwnRandomLimitCount() || friendFollowSetting != IsEnableSupportRandomLimitCount();
}
}
