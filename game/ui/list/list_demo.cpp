/*
 * Fills a list with made-up servants and lets it be sorted and scrolled. start() loads the master
 * data and calls open(), which draws kinds from the servant table, adds a row for each servant and
 * sorts them. Each row supplies its sort keys through SetSortValue, and SetObjectItem passes a row
 * to the cell that shows it. The two sort buttons change the manager's sort settings and then sort
 * the same rows again.
 */
#include "game/ui/list/list_demo.h"
#include "engine/core/content.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/net/wire/compression.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/userdata/user_servant.h"
#include <sstream>

namespace game {
FIELDS(DemoServantListViewObject, servantFaceIcon)
FIELDS(DemoServantListViewManager, count)
CALLABLE(DemoServantListViewManager, OnClickSortKind, OnClickSortOrder, OnClickListView)

DemoServantListViewItem::DemoServantListViewItem(int32_t index, Ref<UserServantEntity> servant)
    : ListViewItem(index),
      servant(std::move(servant)) {}
bool DemoServantListViewItem::SetSortValue(ListViewSort& sort) {
    ListViewItem::SetSortValue(sort);
    bool isByRarity = sort.Kind() == ListViewSort::SortKind::RARITY;
    // By rarity, the level serves as the second key; otherwise the level is the main key and the
    // second is the same for all rows.
    sortValue1 = isByRarity ? servant->getRarity() : servant->lv;
    sortValue1B = isByRarity ? servant->lv : 0;
    // Negated, so the lower svtId has the greater value: 100 gives -100, which is above -200.
    sortValue2 = -int64_t(servant->svtId);
    return true;
}

void DemoServantListViewObject::show(const DemoServantListViewItem& item) {
    auto& servant = item.servant;
    // The test on the index is true for rows 3, 20, 37 and so on, one in seventeen.
    servantFaceIcon->Set(servant->svtId, servant->limitCount, -1, 0, make<IconLabelInfo>(IconKind::LEVEL, servant->lv),
                         nullptr, CollectionStatus::Kind::GET, item.Index() % 17 == 3, false);
}

void DemoServantListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    // The casts are unchecked: rows must come from open(), and the cell template must carry a
    // DemoServantListViewObject.
    static_cast<DemoServantListViewObject&>(obj).show(static_cast<DemoServantListViewItem&>(item));
}
void DemoServantListViewManager::start() {
    // The scene may be opened by itself, with no AtlasManager made before it.
    if (!AtlasManager::Instance()) gameObject().root().addChild("AtlasManager").add<AtlasManager>();
    LocalizationManager::Initialize();
    DataManager::Initialize();
    std::istringstream version(readContent("served/version"));
    std::string number;
    // Reading a single word keeps a line break at the end of the file out of the path below.
    version >> number;
    DataManager::load(wire::bunzip2(readContent("served/MasterDataCachesOutput/" + number + "/data.bin")));
    ImageLimitCount::Initialize();
    open();
}
void DemoServantListViewManager::open() {
    std::vector<Ref<ServantEntity>> kinds;
    for (auto& row : table<ServantMaster>().getEntitys()) {
        if (row->IsOrganization() || row->IsServantEquip() || row->IsExpUp()) kinds.push_back(row);
    }
    CreateList(count);
    uint32_t seed = 7;
    // The fixed seed gives the same rows in each run, so timings can be compared. From 7 the first
    // step gives 1025555898, and the shift makes it 1001519 before the remainder is taken. The
    // shift drops the low bits, which repeat in short cycles in such a generator. Results run from
    // 0 to n - 1.
    auto below = [&](int32_t n) { return int32_t(((seed = seed * 1664525u + 1013904223u) >> 10) % uint32_t(n)); };
    // Without any kinds, below(0) would divide by zero, so the list then stays empty.
    for (int32_t i = 0; i < count && !kinds.empty(); ++i) {
        auto servant = make<UserServantEntity>();
        auto& kind = *kinds[size_t(below(int32_t(kinds.size())))];
        servant->id = i + 1;
        servant->svtId = kind.id;
        servant->limitCount = below(5);
        // Levels run from 1 to 90.
        servant->lv = 1 + below(90);
        itemList.add(make<DemoServantListViewItem>(i, servant));
    }
    sort->SetAscendingOrder(false);
    SortItem();
}
void DemoServantListViewManager::OnClickSortKind() {
    using Kind = ListViewSort::SortKind;
    // Any kind other than LEVEL leads back to LEVEL.
    sort->SetKind(sort->Kind() == Kind::LEVEL ? Kind::RARITY : Kind::LEVEL);
    SortItem();
}
void DemoServantListViewManager::OnClickSortOrder() {
    sort->SetAscendingOrder(!sort->IsAscendingOrder());
    SortItem();
}
void DemoServantListViewManager::OnClickListView(ListViewObject* obj) { MoveCenterItem(obj->Index(), true, true); }
}
