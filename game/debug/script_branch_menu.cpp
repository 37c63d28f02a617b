/*
 * Turns the branch rows of a story into list items and lets a developer flip what decides at each
 * one before the story is played. An item holds no on or off state: its switch is read back from
 * the checker's settings or the player's rows whenever the list is drawn, and a tap writes the
 * opposite there. Rebuilding the items in the other order therefore loses nothing. The caller's
 * callback learns at the end whether playing was chosen.
 */
#include "game/debug/script_branch_menu.h"
#include "game/common/signed_in.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(ScriptBranchMenu)
using Item = ScriptBranchListViewItem;
using Type = Item::BranchType;
using M = ScriptChecker;

// ---- one branch
Item::ScriptBranchListViewItem(const ScriptChecker::BranchRow& row)
    : title("[" + row.at(0) + "] " + row.at(1)),
      tag(row[1]) {
    // A tag that isn't in this table keeps the header's default, Master, so an unknown branch is
    // treated as one on the player's gender.
    static const std::unordered_map<std::string_view, Type> types{{"branchMaterial", Type::Material},
                                                                  {"branchNotMaterial", Type::NotMaterial},
                                                                  {"branchQuestClear", Type::QuestClear},
                                                                  {"branchQuestNotClear", Type::QuestNotClear},
                                                                  {"revivalBranch", Type::Revival},
                                                                  {"branchHaveSvtEquip", Type::HaveServantEquip},
                                                                  {"branchNotHaveSvtEquip", Type::NotHaveServantEquip}};
    if (auto found = types.find(tag); found != types.end()) branchType = found->second;
    // A column that is absent or doesn't read as a number gives the fallback, so short rows are
    // fine here; only the first two columns are required, as at() throws without them.
    auto number = [&](size_t column, int32_t none) {
        return column < row.size() ? script::readNumber(row[column]).value_or(none) : none;
    };
    // The third column means a quest here and a servant below. A row of "12", "branchQuestClear",
    // "1000", "2" gives quest 1000 and phase 2; without the last column the phase is 0.
    if (branchType == Type::QuestClear || branchType == Type::QuestNotClear) {
        questId = number(2, -1);
        questPhase = number(3, 0);
    }
    if (branchType == Type::HaveServantEquip || branchType == Type::NotHaveServantEquip) svtId = number(2, -1);
}
bool Item::CheckFlag(const Item& other) const {
    bool isMaster = branchType == Type::Master;
    if (other.questId < 0 || other.questPhase < 0 || isMaster)
        return isMaster && (other.questId < 0 || other.questPhase < 0);
    // Quest branches belong together when tag, quest and phase all agree, so the clear and the not
    // clear branch on one quest stay two items.
    return tag == other.tag && questId == other.questId && questPhase == other.questPhase;
}
// By line, each row becomes an item of its own. Otherwise a row that an earlier item stands for
// just raises that item's count, and the items keep the order of first appearance: a second equal
// row turns "branchQuestClear - 1" into "branchQuestClear - 2".
std::vector<Item> Item::CreateList(const std::vector<ScriptChecker::BranchRow>& rows, bool isLine) {
    std::vector<Item> items;
    for (auto& row : rows) {
        Item item(row);
        if (!isLine) {
            auto same = std::ranges::find_if(items, [&](auto& each) { return each.CheckFlag(item); });
            if (same != items.end()) {
                same->title = same->tag + " - " + std::to_string(++same->lineCount);
                continue;
            }
            item.title = item.tag + " - 1";
        }
        items.push_back(std::move(item));
    }
    return items;
}

// ---- what decides there
static Ref<UserServantCollectionEntity> collected(int32_t svtId) {
    // Null when the player has no collection row for this servant, which the callers take as not
    // collected.
    return table<UserServantCollectionMaster>().getEntityFromIdNull(userId(), svtId);
}
bool Item::IsFlagOn() const {
    switch (branchType) {
    case Type::Master: return M::GetScriptGenderSetting() == 1;
    case Type::Material: return M::GetIsCollection();
    case Type::NotMaterial: return !M::GetIsCollection();
    case Type::QuestClear:
    // Both quest tags show the same fact, whether the phase is cleared, and not whether their
    // branch is taken. The servant tags below do likewise, while NotMaterial above shows the
    // opposite of Material.
    case Type::QuestNotClear: return CondType::IsQuestPhaseClear(userId(), questId, questPhase, -1, false);
    case Type::Revival: return M::GetIsRevival();
    case Type::HaveServantEquip:
    case Type::NotHaveServantEquip: return collected(svtId) && collected(svtId)->IsGet();
    }
    return false;
}
void Item::ChangeFlag(bool isOn) const {
    switch (branchType) {
    case Type::Master:
        // The setter takes all five settings at once, so the other four are read and handed back
        // unchanged. On stores gender 1, off stores 2, matching the test in IsFlagOn.
        M::SetScriptServerSetting(std::string(M::GetScriptServerSetting()), std::string(M::GetScriptObjectSetting()),
                                  isOn ? 1 : 2, std::string(M::GetScriptStartModeSetting()),
                                  M::GetScriptHiddenTruthSetting());
        break;
    case Type::Material: M::SetIsCollection(isOn); break;
    case Type::NotMaterial: M::SetIsCollection(!isOn); break;
    case Type::Revival: M::SetIsRevival(isOn); break;
    case Type::QuestClear:
    case Type::QuestNotClear: {
        auto& table = game::table<UserQuestMaster>();
        // A quest the player never touched has no row yet. One with just its keys is put in first,
        // so that the lookup below finds something to change.
        if (!table.isEntityExistsFromId(userId(), questId))
            table.Updated(Value::array({Value::dictionary({{"userId", userId()}, {"questId", questId}})}));
        auto row = table.getEntityFromId(userId(), questId);
        // For phase 2, on writes questPhase 2 and clearNum 3, off writes 0 to both. A branch
        // without a phase leaves questPhase as it is and switches clearNum between 1 and 0.
        if (questPhase > 0) row->questPhase = isOn ? questPhase : 0;
        row->clearNum = isOn ? questPhase + 1 : 0;
        break;
    }
    case Type::HaveServantEquip:
    case Type::NotHaveServantEquip:
        // An existing row gets its status changed. A missing one is created only for switching on,
        // since its absence already reads as off.
        if (auto row = collected(svtId))
            row->status = int32_t(isOn ? CollectionStatus::Kind::GET : CollectionStatus::Kind::NOT_GET);
        else if (isOn)
            game::table<UserServantCollectionMaster>().Updated(Value::array({Value::dictionary(
                {{"userId", userId()}, {"svtId", svtId}, {"status", int32_t(CollectionStatus::Kind::GET)}})}));
        break;
    }
}
std::string Item::CommentText() const {
    switch (branchType) {
    case Type::Master: return IsFlagOn() ? "Master : Male" : "Master : Female";
    case Type::Material: return "isMaterial";
    case Type::NotMaterial: return "isNotMaterial";
    case Type::QuestClear:
    case Type::QuestNotClear: return "Flag   : " + std::to_string(questId) + ", " + std::to_string(questPhase);
    case Type::Revival: return "isRevival";
    case Type::HaveServantEquip:
    case Type::NotHaveServantEquip: return "ServantId : " + std::to_string(svtId);
    }
    return {};
}

// ---- all of them
Task ScriptBranchMenu::show(Rows rows, CallbackFunc callback) {
    // The values are positions in the SetButtons call below; the two must keep the same order.
    enum Button : int32_t { ORDER, DECIDE };
    bool isLine = true, isDecided = false;
    DebugOpened<DebugListWindow> list(*this);
    std::vector<Item> items;
    // Asks each item for its state anew, so the result shows what the settings say now.
    auto drawn = [&] {
        std::vector<DebugRow> shown;
        for (auto& item : items) shown.push_back({item.title, item.CommentText(), item.IsFlagOn()});
        return shown;
    };
    auto fill = [&] {
        items = Item::CreateList(rows, isLine);
        list->Show("劇本分歧", drawn());
        list->SetButtons({isLine ? "依行排列" : "依指令排列", "播放"});
    };
    fill();
    // Leaving the list ends the loop with isDecided still false.
    while (DebugPick pick = co_await list->pick()) {
        if (pick.isButton(DECIDE)) {
            isDecided = true;
            break;
        }
        if (pick.isButton(ORDER)) {
            isLine = !isLine;
            fill();
        } else if (pick.isRow()) {
            auto& item = items.at(size_t(pick.index));
            item.ChangeFlag(!item.IsFlagOn());
            auto shown = drawn(); // one switch may stand behind several rows
            // The items haven't moved, so row i still belongs to item i and can be replaced in
            // place without building the list again.
            for (size_t i = 0; i < shown.size(); ++i) list->listViewManager->row(int32_t(i)) = shown[i];
            list->listViewManager->redraw();
        }
    }
    // Reached on both ways out, so the caller hears back exactly once, while the list is still
    // open.
    callback(isDecided);
}
}
