/*
 * Reads the table of command code comments and fills in the common tags whenever a comment's text
 * is asked for.
 */
#include "game/masterdata/tables/battle/command_code_comment.h"
#include "game/masterdata/localization_manager.h"

namespace game {
REFLECT(CommandCodeCommentEntity, commandCodeId, comment, illustratorId)
TABLE(CommandCodeCommentMaster, "mstCommandCodeComment")

std::string CommandCodeCommentEntity::GetComment() const { return LocalizationManager::ReplaceCommonTag(comment); }
}
