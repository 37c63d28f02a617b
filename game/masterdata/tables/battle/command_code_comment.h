#pragma once
// What the collection says about a command code.
#include "game/masterdata/master_table.h"

namespace game {
struct CommandCodeCommentEntity : DataEntityBase {
    int32_t commandCodeId = 0;
    std::string comment;
    int32_t illustratorId = 0;

    Key getPrimarykey() const override { return key(commandCodeId); }
    std::string GetComment() const; // with the names of servants put in
    REFLECTED(CommandCodeCommentEntity)
};

class CommandCodeCommentMaster : public MasterTable<CommandCodeCommentEntity> {};
}
