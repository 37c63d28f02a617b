/*
 * Writes a party's event bonuses as lines of text in a list inside a dialog. Open asks the
 * question and has CreateList turn the party's data into line items, and SetObjectItem later
 * paints a line onto a list cell. The type of a line sets its colour, and an empty title makes it
 * a dividing line. Init destroys the list before the dialog itself is reset.
 */
#include "game/party/party_organization_event_point_menu.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/party/party_list_view_item.h"

namespace game {
FIELDS(PartyOrganizationEventPointListViewObject, titleLabel, dataLabel, lineSprite)
FIELDS(PartyOrganizationEventPointListViewManager)
FIELDS(PartyOrganizationEventPointMenu, eventPointListViewManager)
using Line = PartyOrganizationEventPointListViewItem;
using Type = Line::DisplayValueType;

// The casts are unchecked, so this list may hold only these cells and lines.
void PartyOrganizationEventPointListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<PartyOrganizationEventPointListViewObject&>(obj);
    auto& line = static_cast<Line&>(item);
    auto colour = line.type == Type::Party ? Colour(0.56f, 0.95f, 1, 1) : Colour(1, 1, 1, 1);
    cell.titleLabel->text(line.title);
    cell.dataLabel->text(line.data);
    cell.titleLabel->colour(colour);
    cell.dataLabel->colour(colour);
    // Cells are painted anew for other lines, so the divider is switched both on and off here.
    cell.lineSprite->gameObject().isActive(line.title.empty());
}
void PartyOrganizationEventPointListViewManager::CreateList(const PartyListViewItem& party) {
    ListViewManager::CreateList(0);
    auto write = [this](Type type, const std::string& title, const std::string& data = {}) {
        // ItemSum() is read before the line is added, so it serves as the index of the new line.
        itemList.add(make<Line>(ItemSum(), type, title, data));
    };
    auto writeBonus = [&](Type type, const EventMargeItemUpValInfo& bonus) {
        // Offset and colour are put in front of the title's format before the names are filled in.
        // An empty value stays an empty text, without the colour in front.
        auto offset = text("PARTY_ORGANIZATION_EVENT_MEMBER_OFFSET"), colour = bonus.GetColorString();
        auto title = formatText(offset + colour + bonus.GetNameTitleString(), bonus.GetItemName(),
                                bonus.GetServantName(), bonus.GetTargetString());
        if (type == Type::Party) title += text("PARTY_ORGANIZATION_EVENT_PARTY_SUM");
        auto value = bonus.GetEventUpString();
        write(type, title, value.empty() ? "" : colour + value + offset);
    };

    auto total = party.GetTotalEventPointInfo();
    // Bonuses that count for a servant itself are left out of the party's sum. If nothing remains,
    // heading and divider are left out too, and the list starts with the members.
    std::erase_if(total, [](auto& bonus) { return bonus->IsServantSelfValInfo(); });
    if (!total.empty()) write(Type::Party, text("PARTY_ORGANIZATION_TOTAL_EVENT_POINT_INFO_TITLE"));
    for (auto& bonus : total) writeBonus(Type::Party, *bonus);
    if (!total.empty()) write(Type::Party, "");

    List<int32_t> eventIds;
    // eventIds goes in empty and is read below, so this call has to come before the loops.
    auto members = party.GetEventUpVal(eventIds);
    for (int32_t place = 0; place < int32_t(members.size()); ++place) {
        auto& member = *party.GetMember(place);
        auto servant = member.Servant();
        // Places without a servant, and support places without a leader, get no section.
        if (!servant || (member.IsFollower() && !member.ServantLeader())) continue;
        std::vector<Ref<EventMargeItemUpValInfo>> bonuses;
        for (auto eventId : eventIds) {
            // The collector is made for one event and one place, yet it is offered the lists of
            // all members, each with the place it comes from.
            EventMemberMargeUpValInfo own(eventId, place, servant, member.SvtNameText(), member.IsFollower());
            for (size_t i = 0; i < members.size(); ++i) {
                if (members[i]) own.Add(members[i]->GetDropItemList(int32_t(i)));
            }
            std::ranges::copy(own.GetList(), std::back_inserter(bonuses));
        }
        bool hasNoBond = servant->checkIsHeroineSvt() || member.IsFollower(); // it can't grow
        std::erase_if(bonuses, [&](auto& bonus) {
            return hasNoBond && bonus->baseFuncType == FuncList::TYPE::SERVANT_FRIENDSHIP_UP;
        });
        // Checked after the bond bonuses are removed, so a member who had nothing else gets no
        // heading.
        if (bonuses.empty()) continue;
        write(Type::Member, LocalizationManager::Format(member.IsFollower() ? "PARTY_ORGANIZATION_EVENT_MEMBER_SUPPORT"
                                                                            : "PARTY_ORGANIZATION_EVENT_MEMBER",
                                                        member.SvtNameText()));
        for (auto& bonus : bonuses) writeBonus(Type::Member, *bonus);
    }
    if (emptyMessageLabel) emptyMessageLabel->text(text("PARTY_ORGANIZATION_EVENT_MEMBER_MESSAGE_EMPTY"));
    SortItem(-1, false, -1);
}

void PartyOrganizationEventPointMenu::Open(const PartyListViewItem& party, Callback callback) {
    closeSound = SystemSeKind::DECIDE;
    // The answer is dropped: the caller only learns that the dialog has ended. The callback is
    // copied for that later moment, while the filling step refers to the party itself and must run
    // while the party still exists.
    ask([callback](bool) { Call(callback); },
        [&] {
            show(titleLabel, text("PARTY_ORGANIZATION_EVENT_MEMBER_TITLE"));
            show(closeLabel, text("PARTY_ORGANIZATION_EVENT_MEMBER_CLOSE"));
            eventPointListViewManager->CreateList(party);
        });
}
void PartyOrganizationEventPointMenu::Init() {
    eventPointListViewManager->DestroyList();
    QuestionDialog::Init();
}
}
