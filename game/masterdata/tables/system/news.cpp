/*
 * Lists the news whose time includes the server's current time; the rows keep their order, as
 * priority is not looked at here.
 */
#include "game/masterdata/tables/system/news.h"
#include "game/common/signed_in.h"

namespace game {
REFLECT(NewsEntity, id, title, type, detail, priority, noticeAt, finishedAt, createdAt, updatedAt)
TABLE(NewsMaster, "mstNews")

List<Ref<NewsEntity>> NewsMaster::GetEnableEntitiyList() const {
    auto now = serverTime();
    List<Ref<NewsEntity>> found;
    found.own();
    for (auto& row : rows())
        if (row.noticeAt <= now && now <= row.finishedAt) found.add(&row);
    return found;
}
}
