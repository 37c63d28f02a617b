/*
 * Fills the questions and notices that come up around a party: buttons, words and the icons of its
 * members. Open hands ask a callback and a function that fills the dialog; the latter captures by
 * reference, so it has to run before Open returns. The names of texts are put together from a
 * prefix and the kind. A message with a party's or a servant's name in it is shown after write, so
 * that it stands in place of the general one. Two menus can be opened again after an answer and
 * then merely listen once more.
 */
#include "game/party/party_confirm_dialogs.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/option_manager.h"
#include "game/common/signed_in.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(PartyOrganizationConfirmDeckMenu, nameLabel, memberObjectList)
FIELDS(PartyOrganizationConfirmDeck2Menu, memberTitleLabel, baseTitleLabel, memberObjectList, baseObjectList)
FIELDS(PartyOrganizationConfirmCopyMenu, baseDeckTitleLabel, editDeckTitleLabel, baseDeckObject, editDeckObject)
FIELDS(PartyOrganizationConfirmCostumeMenu, supportMemberBase, memberObjectList)
FIELDS(PartyOrganizationConfirmMyServantMenu, supportMemberBase, memberObjectList)
FIELDS(PartyOrganizationConfirmSupportMenu, supportMemberBase, supportMemberObjectList)
FIELDS(PartyOrganizationConfirmMenu)
FIELDS(PartyOrganizationRemoveSelectMenu, nameLabel, copyLabel, removeAllLabel, initAllLabel, removeEquipLabel,
       changeNameLabel, copyButton, removeAllButton, initAllButton, removeEquipButton, changeNameButton)
CALLABLE(PartyOrganizationRemoveSelectMenu, OnClickCopy, OnClickRemoveAll, OnClickInitAll, OnClickRemoveEquip,
         OnChangeName, OnClickCancel)
FIELDS(PartyOrganizationRestrictionHelpDialog, messageDeckLabel, supportMemberBase, supportMemberObjectList)
FIELDS(PartyOrganizationCommandCardMenu, memberObjectList, classChartSprite)
CALLABLE(PartyOrganizationCommandCardMenu, OnClickCancel)

using Slots = std::vector<Ref<PartyOrganizationListViewItem>>;

// ---- one party
struct Words { // how a kind begins the names of its texts, and which buttons it has
    // Comes without the common prefix: the table for one party leaves out
    // "PARTY_ORGANIZATION_CONFIRM_", the one for two parties only "PARTY_ORGANIZATION_", because
    // one of its names begins with "CONFIRM2". Null stands for a kind without words.
    const char* key;
    bool isQuestion;
};
// Gives the sentence about the quest's rule that goes into the message. A party without rules, or
// a cost rule without a message, gives an empty string, so the format always gets an argument.
// Kinds that aren't listed fall back to the general sentence.
static std::string ruleOf(PartyOrganizationConfirmDeckMenu::Kind kind, const Ref<QuestRestrictionInfo>& rules) {
    using Kind = PartyOrganizationConfirmDeckMenu::Kind;
    if (!rules) return "";
    switch (kind) {
    case Kind::RESTRICTION_COST_OVER:
    case Kind::START_RESTRICTION_COST_OVER: return rules->GetTotalCostRestrictionMessage().value_or("");
    case Kind::START_RESTICTION_UNIQUE_SERVANT: return rules->GetConfirmUniqueServantRestrictionMessage();
    case Kind::START_RESTICTION_FIXED_SUPPORT_POSITION:
        return rules->GetConfirmFixedSupportPositionRestrictionMessage();
    case Kind::START_RESTICTION_FIXED_MY_SERVANT_POSITION:
        return rules->GetConfirmFixedMyServantPositionRestrictionMessage();
    default: return rules->GetConfirmRestrictionMessage();
    }
}
void PartyOrganizationConfirmDeckMenu::Init() {
    show(nameLabel, {});
    QuestionDialog::Init();
}
void PartyOrganizationConfirmDeckMenu::Open(Kind kind, const Ref<PartyListViewItem>& partyItem, CallbackFunc callback) {
    // Indexed by the kind's number, with no check of the range: a kind added to the enum needs its
    // row at the same position. Several kinds share the words "RESTRICTION" or
    // "START_RESTRICTION", and their rows are repeated so that the positions still match. What
    // tells them apart is the sentence from ruleOf.
    static constexpr Words words[] = {{"CANCEL", true},
                                      {"EMPTY_DECK_MEMBER", true},
                                      {"SHORTAGE_DECK_MEMBER", true},
                                      {"LEAVE_SERVANT", false},
                                      {"FATIGURE_SERVANT", false},
                                      {"COST_OVER", false},
                                      {"INIT_ALL", true},
                                      {"REMOVE_EQUIP", true},
                                      {"REMOVE_ALL", true},
                                      {"REMOVE_MAIN_DECK", true},
                                      {"REMOVE_MAIN_DECK_LEADER", false},
                                      {"START_SHORTAGE_DECK_MEMBER", false},
                                      {"START_LEAVE_SERVANT", false},
                                      {"START_FATIGURE_SERVANT", false},
                                      {"START_COST_OVER", false},
                                      {"RESTRICTION", true},
                                      {"RESTRICTION", true},
                                      {"START_RESTRICTION", false},
                                      {"START_RESTRICTION", false},
                                      {"START_RESTRICTION", false},
                                      {"START_RESTRICTION", false},
                                      {"START_RESTRICTION", false}};
    ask(std::move(callback), [&] {
        auto& [name, isQuestion] = words[size_t(kind)];
        // A question can be accepted or refused, a notice only closed. INIT_ALL, for example,
        // offers both buttons, while COST_OVER has just the one.
        auto buttons = isQuestion ? Buttons::DecideAndCancel : Buttons::CloseOnly;
        std::string key = std::string("PARTY_ORGANIZATION_CONFIRM_") + name;
        PartyOrganizationConfirmItemDraw::showParty(memberObjectList, partyItem);
        setButtons(buttons);
        SetMaskTouchCloseEnabled(true); // refuses, as the back key does
        write(key, buttons);
        // The name of this title doesn't follow the pattern of key plus ending, so it is put in by
        // hand, and after write so that it stays.
        if (kind == Kind::COST_OVER) show(titleLabel, text("PARTY_ORGANIZATION_CONFIRM_COST_OVERT_TITLE"));
        // Compares by order: the kinds about a quest's rules must stay together at the end of the
        // enum, from RESTRICTION_COST_OVER on. A kind put in after it would get its message from
        // here, too.
        if (kind >= Kind::RESTRICTION_COST_OVER) {
            bool namesRule = kind >= Kind::START_RESTICTION_UNIQUE_SERVANT && kind != Kind::START_RESTRICTION;
            // Kinds about one particular rule share a message, and the rule's own sentence makes
            // the difference. The others take the message of their key, so START_RESTRICTION uses
            // "PARTY_ORGANIZATION_CONFIRM_START_RESTRICTION_MESSAGE".
            auto form = namesRule ? "PARTY_ORGANIZATION_CONFIRM_RESTRICTION_MESSAGE" : key + "_MESSAGE";
            show(messageLabel, LocalizationManager::Format(form, ruleOf(kind, partyItem->GetQuestRestriction())));
        }
        // Emptied for the other kinds, or the name from an earlier question would still stand
        // there when the dialog is used again.
        show(nameLabel, kind == Kind::INIT_ALL ? LocalizationManager::Format("PARTY_ORGANIZATION_CONFIRM_INIT_ALL_NAME",
                                                                             partyItem->DeckName())
                                               : "");
    });
}

// ---- two parties
void PartyOrganizationConfirmDeck2Menu::Init() {
    show(memberTitleLabel, {});
    show(baseTitleLabel, {});
    QuestionDialog::Init();
}
void PartyOrganizationConfirmDeck2Menu::Open(Kind kind, const Ref<PartyListViewItem>& basePartyItem,
                                             const Ref<PartyListViewItem>& partyItem, CallbackFunc callback) {
    // Indexed by the kind's number as well, so the row without a name has to stay: taking it out
    // would shift the words of all the kinds behind it.
    static constexpr Words words[] = {{"CONFIRM2_CANCEL", true},
                                      {"CONFIRM_EMPTY_DECK_MEMBER", true},
                                      {"CONFIRM_SHORTAGE_DECK_MEMBER", true},
                                      {nullptr, false},
                                      {"CONFIRM_REMOVE", true},
                                      {"CONFIRM_REMOVE_MAIN_DECK", true},
                                      {"CONFIRM_REMOVE_MAIN_DECK_LEADER", false},
                                      {"CONFIRM_START_SHORTAGE_DECK_MEMBER", false},
                                      {"CONFIRM_START_COST_OVER", false}};
    ask(std::move(callback), [&] {
        PartyOrganizationConfirmItemDraw::showParty(memberObjectList, partyItem);
        PartyOrganizationConfirmItemDraw::showParty(baseObjectList, basePartyItem);
        show(memberTitleLabel, text("PARTY_ORGANIZATION_CONFIRM2_NOW_PARTY_TITLE"));
        show(baseTitleLabel, text("PARTY_ORGANIZATION_CONFIRM2_BASE_PARTY_TITLE"));
        // For the kind without a name both parties are drawn under their titles, but buttons and
        // words are left as they are. The test also keeps a null pointer out of the string, which
        // can't be built from one.
        if (auto& [name, isQuestion] = words[size_t(kind)]; name) {
            auto buttons = isQuestion ? Buttons::DecideAndCancel : Buttons::CloseOnly;
            setButtons(buttons);
            SetMaskTouchCloseEnabled(true);
            write(std::string("PARTY_ORGANIZATION_") + name, buttons);
        }
    });
}

void PartyOrganizationConfirmCopyMenu::Init() {
    show(baseDeckTitleLabel, {});
    show(editDeckTitleLabel, {});
    QuestionDialog::Init();
}
static std::string whichOf(const PartyListViewItem& party) { // as the list has it from which the player has come
    auto number = LocalizationManager::ConvertNumberToRomaNumber(party.DeckNum());
    return "　" + LocalizationManager::Format("PARTY_ORGANIZATION_DECK_SELECT_NUMBER", number) + "　" +
           LocalizationManager::Format("PARTY_ORGANIZATION_DECK_SELECT_NAME", party.DeckName());
}
void PartyOrganizationConfirmCopyMenu::Open(Kind, const Ref<PartyListViewItem>& basePartyItem,
                                            const Ref<PartyListViewItem>& editPartyItem, CallbackFunc callback) {
    // The dialog is still up from the last answer. Only the callback is replaced and the input
    // opened again; the parties passed this time are not drawn, so they should be the same as
    // before.
    if (state == State::SELECTED) { // asked again
        callbackFunc = std::move(callback);
        state = State::INPUT;
        return;
    }
    ask(std::move(callback), [&] {
        PartyOrganizationConfirmItemDraw::showParty(baseDeckObject, basePartyItem);
        PartyOrganizationConfirmItemDraw::showParty(editDeckObject, editPartyItem);
        show(baseDeckTitleLabel, text("PARTY_ORGANIZATION_CONFIRM_COPY_FROM_PARTY_TITLE") + whichOf(*basePartyItem));
        show(editDeckTitleLabel, text("PARTY_ORGANIZATION_CONFIRM_COPY_TO_PARTY_TITLE") + whichOf(*editPartyItem));
        setButtons(Buttons::DecideAndCancel);
        SetMaskTouchCloseEnabled(true);
        write("PARTY_ORGANIZATION_CONFIRM_COPY", Buttons::DecideAndCancel);
    });
}

// ---- servants that a quest names
void PartyOrganizationConfirmCostumeMenu::Open(Kind, const Ref<PartyOrganizationListViewItem>& item,
                                               std::function<void()> callback) {
    // The caller has nothing to decide, so the answer is dropped and the callback runs however the
    // dialog was closed. It is called without a test and must not be empty.
    ask([callback = std::move(callback)](bool) { callback(); },
        [&] {
            PartyOrganizationConfirmItemDraw::SetPartyIcon({item}, memberObjectList, supportMemberBase);
            setButtons(Buttons::CloseOnly, false);
            write("PARTY_ORGANIZATION_CONFIRM_FIXED_COSTUME", Buttons::CloseOnly);
            // Replaces the message that write has chosen by name alone, as this one needs the
            // servant and the costume filled in.
            show(messageLabel, LocalizationManager::Format("PARTY_ORGANIZATION_CONFIRM_FIXED_COSTUME_MESSAGE",
                                                           item->SvtNameText(), item->CostumeName()));
        });
}

// Makes items for servants that a rule names by id, whether the player has them or not. The number
// is held to what the dialog has room for: five ids and room for three give the items 0, 1 and 2.
// A missing list gives none.
static Slots servantsNamed(const List<int32_t>& svtIds, size_t most, const Ref<EventUpValSetupInfo>& setupInfo,
                           const Ref<QuestRestrictionInfo>& rules) {
    Slots slots;
    for (auto svtId : orEmpty(svtIds)) {
        if (slots.size() >= most) break;
        auto collected = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
        // A player without an entry for this servant counts as having reached 0.
        auto reached = collected ? collected->maxLimitCount : 0;
        auto slot = make<PartyOrganizationListViewItem>(int32_t(slots.size()), svtId, reached, setupInfo, rules);
        bool isOwned = collected && collected->IsGet();
        // Decides which form of the name may be shown. With the spoiler setting on it is -1;
        // otherwise a servant that the player has got uses the limit reached, say 3, and one he
        // hasn't got uses 0, even if an entry with a higher limit exists.
        slot->SetNameLimitCount(OptionManager::GetSpoilerSetting() ? -1 : isOwned ? reached : 0);
        slots.push_back(slot);
    }
    return slots;
}
void PartyOrganizationConfirmMyServantMenu::Open(Kind kind, const Ref<EventUpValSetupInfo>& setupInfo,
                                                 const Ref<QuestRestrictionInfo>& questRestrictionInfo,
                                                 CallbackFunc callback) {
    ask(std::move(callback), [&] {
        // The two kinds differ in the list of ids and in one word of the text names; the icons and
        // the way the names are joined are the same.
        bool isSingle = kind == Kind::START_RESTICTION_FIXED_MY_SERVANT_SINGLE;
        auto ids = isSingle ? questRestrictionInfo->GetFixedMyServantSingleSvtIdList()
                            : questRestrictionInfo->GetFixedMyServantPositionSvtIdList();
        auto servants = servantsNamed(ids, memberObjectList.size(), setupInfo, questRestrictionInfo);
        const std::string key = "PARTY_ORGANIZATION_CONFIRM_FIXED_MY_SERVANT_POSITION_RESTRICTION_";
        std::string names;
        // Names only the servants that have an icon, since the list has been cut to the room there
        // is. Two servants A and B become START A END SPLIT, a line break, then START B END; the
        // separator goes in before every name but the first, so none is left over at the end.
        for (auto& servant : servants) {
            if (!names.empty()) names += text(key + "SPLIT") + "\n";
            names += text(key + "START") + servant->SvtNameText() + text(key + "END");
        }
        PartyOrganizationConfirmItemDraw::SetPartyIcon(servants, memberObjectList, supportMemberBase);
        setButtons(Buttons::CloseOnly, false);
        std::string words = std::string("PARTY_ORGANIZATION_CONFIRM_START_FIXED_MY_SERVANT_") +
                            (isSingle ? "SINGLE" : "POSITION") + "_RESTRICTION";
        write(words, Buttons::CloseOnly);
        show(messageLabel, LocalizationManager::Format(words + "_MESSAGE", names));
    });
}

// The quest's own supports, or the one in the party.
static Slots supportsOf(const PartyListViewItem& party, size_t most, const Ref<EventUpValSetupInfo>& setupInfo,
                        const Ref<QuestRestrictionInfo>& rules) {
    // The rules are read without a test and must be there. If the quest has supports of its own,
    // up to the given number of them are taken and the party isn't looked at: four supports and
    // room for three give three items.
    Slots slots;
    auto npcs = table<NpcFollowerMaster>().GetQuestFollowerList(rules->questId, rules->questPhase);
    for (size_t i = 0; i < std::min(npcs.size(), most); ++i)
        slots.push_back(make<PartyOrganizationListViewItem>(int32_t(i), npcs[i], 0, setupInfo, rules,
                                                            PartyOrganizationListViewItem::Campaigns()));
    auto isSupport = party.GetIsFollowerList();
    // Runs only for a quest without supports of its own, and stops at the first hit because slots
    // is then no longer empty. With the flags false, true, true just member 1 is taken. If no flag
    // is set, the result is empty and no icon is asked for.
    for (size_t i = 0; npcs.empty() && slots.empty() && i < isSupport.size(); ++i) {
        if (isSupport[i]) slots.push_back(party.GetMember(int32_t(i)));
    }
    return slots;
}
void PartyOrganizationConfirmSupportMenu::Open(Kind, const Ref<PartyListViewItem>& partyItem,
                                               const Ref<EventUpValSetupInfo>& setupInfo,
                                               const Ref<QuestRestrictionInfo>& questRestrictionInfo,
                                               CallbackFunc callback) {
    ask(std::move(callback), [&] {
        PartyOrganizationConfirmItemDraw::SetPartyIcon(
            supportsOf(*partyItem, supportMemberObjectList.size(), setupInfo, questRestrictionInfo),
            supportMemberObjectList, supportMemberBase);
        setButtons(Buttons::CloseOnly, false);
        const std::string words = "PARTY_ORGANIZATION_CONFIRM_START_FIXED_SUPPORT_POSITION_RESTRICTION";
        write(words, Buttons::CloseOnly);
        show(messageLabel,
             LocalizationManager::Format(words + "_MESSAGE",
                                         questRestrictionInfo->GetConfirmFixedSupportPositionRestrictionMessage()));
    });
}

void PartyOrganizationConfirmMenu::Open(Kind kind, const std::string& message, CallbackFunc callback,
                                        bool isFriendChocolate) {
    ask(std::move(callback), [&] {
        // Set at each opening, not just for boost items, or the special sound of an earlier
        // question would remain for the next one.
        decideSound = kind == Kind::BOOST_ITEM_USE ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE;
        if (kind == Kind::BOOST_ITEM_USE) {
            if (messageLabel)
                WrapControlText::textAdjust(messageLabel, message,
                                            isFriendChocolate ? DETAIL_FONT_SIZE_FRIEND_CHOCOLATE : DETAIL_FONT_SIZE);
            show(decideLabel, text("BOOST_ITEM_USE_CONFIRM_DECIDE"));
            show(cancelLabel, text("BOOST_ITEM_USE_CONFIRM_CANCEL"));
        }
    });
}

// ---- the party as a whole
void PartyOrganizationRemoveSelectMenu::Init() {
    for (auto label : {nameLabel, copyLabel, removeAllLabel, initAllLabel, removeEquipLabel, changeNameLabel})
        show(label, {});
    QuestionDialog::Init();
}
void PartyOrganizationRemoveSelectMenu::Open(const Ref<PartyListViewItem>& partyItem, bool isEnableCopy,
                                             ChoiceFunc callback) {
    // The menu stays up while a further question is asked. On the way back it takes the new
    // callback and listens again; titles and buttons keep the state they had, and the party passed
    // now isn't read.
    if (state == State::SELECTED) { // after a question that was answered with no
        choiceFunc = std::move(callback);
        state = State::INPUT;
        return;
    }
    // No callback goes to ask, since a yes or no can't tell which of the entries was taken. The
    // choice goes through choiceFunc instead, which choose calls.
    ask(nullptr, [&] {
        choiceFunc = std::move(callback);
        using Menu = PartyListViewItem::MenuKind;
        // In the other menu kinds the party has no name to show, and copying, resetting and
        // renaming are barred. Removing members or their equipment depends only on whether there
        // are any.
        bool isNormal = isOneOf(partyItem->GetMenuKind(), {Menu::QUEST_START, Menu::SELECT_PARTY});
        const std::string key = "PARTY_ORGANIZATION_REMOVE_SELECT_";
        show(titleLabel, text(key + "TITLE"));
        show(messageLabel, text(key + "MESSAGE"));
        show(nameLabel, isNormal ? LocalizationManager::Format(key + "NAME", partyItem->DeckName()) : "");
        show(cancelLabel, text(key + "CANCEL"));
        // A barred entry keeps its words and is merely disabled, so the layout of the menu is the
        // same for every party. A button that isn't wired is passed over.
        auto offer = [&](UICommonButton* button, Label* label, const char* word, bool isEnabled) {
            show(label, text(key + word));
            if (button) button->SetState(isEnabled ? Button::State::Normal : Button::State::Disabled, true);
        };
        // For a named party with members but with copying not allowed, this entry and the change
        // of name are barred, while removing all stays open.
        offer(copyButton, copyLabel, "COPY", isNormal && isEnableCopy && !partyItem->IsDeckEmpty());
        offer(removeAllButton, removeAllLabel, "REMOVE_ALL", !partyItem->IsDeckEmpty());
        offer(initAllButton, initAllLabel, "INIT_ALL", isNormal && !partyItem->IsDeckInit());
        offer(removeEquipButton, removeEquipLabel, "REMOVE_EQUIP", !partyItem->IsEquipEmpty());
        offer(changeNameButton, changeNameLabel, "CHANGE_NAME", isNormal && isEnableCopy);
    });
}
void PartyOrganizationRemoveSelectMenu::choose(ResultKind result) {
    // Lets one choice through for each opening: the state changes before the callback runs, so a
    // second tap in the meantime ends here. Open sets the state back to INPUT.
    if (state != State::INPUT) return;
    state = State::SELECTED;
    SoundManager::playSystemSe(result == ResultKind::CANCEL ? SystemSeKind::CANCEL : SystemSeKind::DECIDE);
    // The function is taken out before it is called, because it may open this menu again and so
    // set a new one. Clearing the field afterwards would wipe that one out.
    if (auto callback = std::exchange(choiceFunc, nullptr)) callback(result);
}

// ---- one rule
void PartyOrganizationRestrictionHelpDialog::Init() {
    show(messageDeckLabel, {});
    // The row of icons belongs to two of the rules only, so it stays hidden until Open knows which
    // rule it is about.
    if (supportMemberBase) supportMemberBase->isActive(false);
    QuestionDialog::Init();
}
// Gives the end of the text's name, to which Open adds the common beginning. SVT_NUM, for
// instance, leads to "PARTY_ORGANIZATION_RESTRICTION_HELP_SERVANT_NUM". Types without a title of
// their own share the general one.
static std::string titleOfRule(Restriction::Type type) {
    using Type = Restriction::Type;
    switch (type) {
    case Type::TOTAL_COST: return "TOTAL_COST_TITLE";
    case Type::UNIQUE_SVT_ONLY: return "UNIQUE_SVT_ONLY_TITLE";
    case Type::FIXED_SUPPORT_POSITION: return "FIXED_SUPPORT_POSITION_TITLE";
    case Type::FIXED_MY_SVT_INDIVIDUALITY_POSITION_MAIN: return "FIXED_MY_SERVANT_POSITION";
    case Type::SVT_NUM: return "SERVANT_NUM";
    case Type::MY_SVT_NUM: return "MY_SERVANT_NUM";
    default: return "TITLE";
    }
}
void PartyOrganizationRestrictionHelpDialog::Open(const Ref<PartyListViewItem>& partyItem, int32_t type,
                                                  const std::string& message, const Ref<EventUpValSetupInfo>& setupInfo,
                                                  const Ref<QuestRestrictionInfo>& questRestrictionInfo,
                                                  CallbackFunc callback) {
    using Type = Restriction::Type;
    ask(std::move(callback), [&] {
        setButtons(Buttons::CloseOnly, false);
        const std::string key = "PARTY_ORGANIZATION_RESTRICTION_HELP_";
        show(closeLabel, text(key + "CLOSE"));
        show(titleLabel, text(key + titleOfRule(Type(type))));
        // These two rules are explained with icons, the one with supports and the other with the
        // player's servants. The remaining rules have words alone.
        bool namesSupports = Type::FIXED_SUPPORT_POSITION == type,
             namesServants = Type::FIXED_MY_SVT_INDIVIDUALITY_POSITION_MAIN == type;
        auto words = message;
        if (namesServants) {
            // Here the message is a pattern with a gap for a text that the rules supply. Only the
            // first text is used; if there is none, the gap is filled with nothing.
            auto names = orEmpty(questRestrictionInfo->GetPartyOrganizationServantSwapExplanationFixedMyServantText());
            words = formatText(message, names.isEmpty() ? std::string() : names[0]);
        }
        // The words go into one of two labels, depending on whether icons are shown with them, and
        // the other is emptied so that nothing from an earlier opening remains in it.
        show(messageLabel, namesSupports || namesServants ? "" : words);
        show(messageDeckLabel, namesSupports || namesServants ? words : "");
        if (supportMemberBase) supportMemberBase->isActive(namesSupports || namesServants);
        auto most = supportMemberObjectList.size();
        // For other rules the icons aren't touched. Those of an earlier opening may still be set,
        // but their base has just been switched off.
        if (namesSupports)
            PartyOrganizationConfirmItemDraw::SetPartyIcon(
                supportsOf(*partyItem, most, setupInfo, questRestrictionInfo), supportMemberObjectList,
                supportMemberBase);
        else if (namesServants)
            PartyOrganizationConfirmItemDraw::SetPartyIcon(
                servantsNamed(questRestrictionInfo->GetFixedMyServantPositionSvtIdList(), most, setupInfo,
                              questRestrictionInfo),
                supportMemberObjectList, supportMemberBase);
    });
}

// ---- command cards
void PartyOrganizationCommandCardMenu::Open(Kind, const Ref<PartyListViewItem>& partyItem,
                                            std::function<void(int32_t)> callback) {
    // This menu only shows something, so the caller gets 0 however it is closed. The callback is
    // called without a test and must not be empty.
    ask([callback = std::move(callback)](bool) { callback(0); },
        [&] {
            PartyOrganizationConfirmItemDraw::showParty(memberObjectList, partyItem);
            show(titleLabel, text("PARTY_ORGANIZATION_COMMAND_CARD_TITLE"));
            show(closeLabel, text("PARTY_ORGANIZATION_COMMAND_CARD_CLOSE"));
            if (classChartSprite) classChartSprite->spriteName("img_classchart");
        });
}
}
