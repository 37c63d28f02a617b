/*
 * Lists cards for a last look, chosen by id and narrowed on request to exceeded servants or to
 * kinds of which the selection takes every copy. CreateList() works out these kinds once, then
 * builds the rows, which all get the same CardUse and tell by it why a card might be kept.
 */
#include "game/cards/check_material_svt_list_view_manager.h"
#include "game/cards/card_use.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include <set>

namespace game {
FIELDS(CheckMaterialSvtListViewManager)

CardNotice CheckMaterialSvtListViewItem::Notice() const {
    // Command codes carry no notice, and as IsCanNotSelect() goes by the notice, they are not
    // refused either.
    if (IsCommandCode()) return {};
    auto reason = keptBy({Keep::EVENT_JOIN, Keep::HEROINE, Keep::CHOICE, Keep::LOCK, Keep::FAVORITE, Keep::SUPPORT});
    return reason ? CardNotice{CardNotice::Kind::REFUSED, text(reason)} : CardNotice{};
}

// The kinds of which every copy is selected. Who is here for an event only doesn't count.
static std::set<int32_t> lastOfTheirKind(const std::vector<Ref<CardListViewItem>>& selected) {
    std::map<int32_t, size_t> taken;
    for (auto& row : selected) ++taken[row->SvtId()];
    std::set<int32_t> last;
    for (auto& [svtId, count] : taken) {
        auto kind = table<ServantMaster>().getEntityFromId(svtId);
        // Kinds that aren't servants don't become last, so their cards are left out under
        // isSellLastServant.
        if (!kind || !kind->IsServant()) continue;
        auto& copies = table<UserServantMaster>().getCopies(svtId);
        auto owned = std::ranges::count_if(copies, [](auto& card) { return !card->IsEventJoin(); });
        // With three copies, one of them here for an event, owned is 2: selecting the two others
        // makes the kind last, selecting one doesn't.
        if (size_t(owned) == count) last.insert(svtId);
    }
    return last;
}

void CheckMaterialSvtListViewManager::CreateList(const std::vector<Ref<CardListViewItem>>& selected,
                                                 const Ids& servantIds, const Ids& commandCodeIds, Only only) {
    begin({.sort = ListViewSort::SortKind::RARITY});
    const CardUse use;
    auto last = only.isSellLastServant ? lastOfTheirKind(selected) : std::set<int32_t>();
    for (auto id : servantIds) {
        auto card = table<UserServantMaster>().getEntityFromId(id);
        // Ids without a card are skipped. The conditions add up: with both set, a card must be
        // exceeded and of a last kind.
        if (!card || (only.isExceeded && !card->isExceeded())) continue;
        if (!only.isSellLastServant || last.contains(card->svtId)) add<CheckMaterialSvtListViewItem>(card, use);
    }
    if (!only.isExceeded && !only.isSellLastServant) {
        for (auto id : commandCodeIds) {
            if (auto code = table<UserCommandCodeMaster>().getEntityFromId(id))
                add<CheckMaterialSvtListViewItem>(code, use);
        }
    }
    finish();
    standInMiddle();
}
}
