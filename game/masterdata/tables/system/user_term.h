/*
 * Declares a page of text keyed by its id, and the master table that holds such pages.
 */
#pragma once
// The pages of terms and rules.
#include "game/masterdata/master_table.h"

namespace game {
struct UserTermEntity : DataEntityBase {
    int32_t id = 0;
    std::string detail;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(UserTermEntity)
};

class UserTermMaster : public MasterTable<UserTermEntity> {};
}
