/*
 * Declares a grade that is worked out afresh from whichever player record is at hand, and the
 * lookups from that grade to picture names.
 */
#pragma once
#include "game/common/kinds/kind.h"

namespace game {
// Declaring these is enough, since the records are taken by reference.
struct UserGameEntity;
struct OtherUserGameEntity;
struct FollowerInfo;

// The player's grade and the pictures that show it.
struct Grade {
    enum class Kind : int32_t { NONE, FES };
    static Kind GetKind(); // the signed-in player's
    static Kind GetKind(const UserGameEntity& player);
    static Kind GetKind(const OtherUserGameEntity& player);
    static Kind GetKind(const FollowerInfo& support);
    static const char* GetIconImage(Kind kind); // nothing for NONE
    // Unlike the icon, the pictures from here on exist for NONE too, so these getters do not
    // return null.
    static const char* GetMasterProfileBgImage(Kind kind);
    static const char* GetMasterProfileBgLineImage(Kind kind);
    static const char* GetMasterEquipBgImage(Kind kind);
    static const char* GetBattleIconBgImage(Kind kind);
    static const char* GetMainMstIconBgImage(Kind kind);
    static const char* GetSupportBgImage(Kind kind);
    static const char* GetFollowerBgImage(Kind kind);
};
}
