/*
 * Gives each stone shop effect a fixed label.
 */
#include "game/common/kinds/shop_kinds.h"

namespace game {
std::string StoneShopEffectExtension::GetDisplayName(StoneShopEffect::Kind kind) {
    using Kind = StoneShopEffect::Kind;
    switch (kind) {
    // The labels follow no single pattern, so they are written out and not derived from the
    // members.
    case Kind::CONTINUE: return "BattleContinue";
    case Kind::ACT_RECOVER: return "ApRecover";
    case Kind::CHANGE_GACHA: return "CHANGE_GACHA";
    case Kind::EXTEND_FRIEND_MAX: return "ExtendFriendMax";
    case Kind::EXTEND_SVT_MAX: return "ExtendServantMax";
    case Kind::EXTEND_SVT_EQUIP_MAX: return "ExtendServantEquipMax";
    case Kind::RP_RECOVER: return "RP_RECOVER";
    }
    // A number that names no member still gets a label: 99 becomes "99".
    return std::to_string(int32_t(kind));
}
}
