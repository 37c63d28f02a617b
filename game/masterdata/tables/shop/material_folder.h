#pragma once
// Folders in which the story archive keeps an event's stories.
#include "game/masterdata/master_table.h"

namespace game {
struct MaterialFolderEntity : DataEntityBase {
    int32_t id = 0, priority = 0;
    std::string name;
    int32_t eventId = 0;
    int32_t condQuestId = 0; // opens the folder; below 1: always open

    Key getPrimarykey() const override { return key(id); }
    int32_t getQuestId() const { return id; } // the archive lists folders among quests
    const std::string& getQuestName() const { return name; }
    REFLECTED(MaterialFolderEntity)
};
class MaterialFolderMaster : public MasterTable<MaterialFolderEntity> {
public:
    std::vector<Ref<MaterialFolderEntity>> getFoldersWithEventID(int32_t eventId) const; // the open ones
};
}
