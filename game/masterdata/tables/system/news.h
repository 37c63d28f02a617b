#pragma once
// News that the server publishes with the master data.
#include "game/masterdata/master_table.h"

namespace game {
struct NewsEntity : DataEntityBase {
    enum class enType : int32_t { HTML_BODY = 1, HTML_URL, TEMPLATE, DATA_ANY }; // what `detail` holds
    int32_t id = 0;
    std::string title;
    int32_t type = 0;
    std::string detail;
    int32_t priority = 0;
    int64_t noticeAt = 0, finishedAt = 0; // both ends belong to it
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    int32_t getId() const { return id; }
    const std::string& getTitle() const { return title; }
    int32_t getType() const { return type; }
    const std::string& getDetail() const { return detail; }
    int32_t getPriority() const { return priority; }
    int64_t getNoticeAt() const { return noticeAt; }
    REFLECTED(NewsEntity)
};

class NewsMaster : public MasterTable<NewsEntity> {
public:
    List<Ref<NewsEntity>> GetEnableEntitiyList() const; // of now, in the table's order
};
}
