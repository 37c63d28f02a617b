// What a deed does to things that it isn't about. For a player who has everything, each action changes only the tables
// that its line names; whatever refers to one of his things still finds it; and a new start shows what the client
// showed. A new action needs a line here.
#include "game/masterdata/data_manager.h"
#include "game/net/requests/battle_result_request.h"
#include "server/rules/gifts.h"
#include "server/rules/parties.h"
#include "server/rules/people.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"
#include "server/test_player.h"
#include <set>
#include <sstream>

using namespace server;
using namespace game;
using server::Row;
namespace action = game::wire::action;
namespace path = game::wire::path;

namespace {
// makeRich() makes the first one a friend and leaves an offer open between the player and the
// second.
constexpr int64_t Friend = 5'000'009'001, Other = 5'000'009'003;

// deed() sends one request and leaves the checks to expect(), which compares the server's tables
// before and after, looks for broken references and starts the client again. The deeds of a test
// share one player, so each begins with what the earlier ones left.
struct Deeds : PlayerTest {
    using Tables = std::map<std::string, std::string>;
    using Names = std::set<std::string>;
    // The keys of the actions tried so far. At the end they are compared with all the actions that
    // the server knows.
    Names done;
    std::map<std::string, std::string> told{}; // by the replies so far: "$battleId" in a line is the last one

    // Writes the rows directly on the server, where the client doesn't see them, and then starts
    // the client anew. Without that start, the first comparison in expect() would blame a deed for
    // all of this.
    void makeRich() {
        rules([](Call& call) {
            auto& player = call.player;
            giveQp(call, 500'000'000);
            giveMana(call, 5000);
            giveStone(call, 300, 100);
            giveFriendPoint(call, 50'000);
            // Items with an id of 10 or less keep what they have.
            for (auto& item : call.master.rows("mstItem"))
                if (item["id"] > 10) player.edit("userItem", {item["id"]}).set("num", 400);
            for (int64_t quest : {1000001, 1000002, 1000003, 1000010})
                for (auto column : {"clearNum", "questPhase"}) player.edit("userQuest", {quest}).set(column, 1);
            // 101 the only one of her kind, with a code · 102 at her highest level · 103 in a party, wearing 107
            // 104 in a trial's party · 105 lent, wearing 108 · 106 food · 109, 110 like 108 and 102
            int64_t id = 100;
            // The ids follow from the order of this list: the first kind becomes 101, the last
            // 110. A kind put in the middle would shift the ids after it, and the lines of the
            // test name cards by these numbers.
            for (int64_t kind : {100200, 100100, 100300, 100400, 100500, 9700100, 9400010, 9400030, 9400030, 100100}) {
                auto card = player.put("userSvt", Row::of({{"id", ++id}, {"svtId", kind}, {"treasureDeviceLv1", 1}}));
                for (auto column : {"lv", "skillLv1", "skillLv2", "skillLv3"}) card.set(column, 1);
                // The order counts. The limit is set before levelCap() looks at the card, and
                // refreshStatus() comes last, when the level is final.
                if (id == 102) card.set("limitCount", 4);
                if (id <= 102) card.set("lv", levelCap(call, card));
                refreshStatus(call, card);
            }
            // A second outfit, so that UserFormation has something to change to.
            player.put("userEquip", Row::of({{"id", 22}, {"equipId", 2}, {"lv", 1}}));
            player.edit("userSvtCollection", {100200}).set("friendshipRank", 10);
            player.edit("userSvtCollection", {800100}).set("maxLimitCount", 1);
            // Code 111 is of kind 8400010, and 112 of kind 8400010 + 1 * 10 = 8400020.
            for (int64_t code : {111, 112})
                player.put("userCommandCode", Row::of({{"id", code}, {"commandCodeId", 8400010 + (code - 111) * 10}}));
            // Code 111 sits on the kind that card 101 belongs to, so the sale of 101 at the end
            // has to touch userSvtCommandCode.
            player.edit("userSvtCommandCode", {100200}).setNumbers("userCommandCodeIds", {111, 0, -1, -1, -1});
            // Puts one servant in the first place of an otherwise empty party with outfit 21. A
            // worn id of 0 means no card.
            auto lead = [](Row deck, int64_t servant, int64_t worn) {
                auto members = emptyMembers(21);
                Row(members["svts"][size_t(0)]).set("userSvtId", servant);
                Row(members["svts"][size_t(0)]).setNumbers("userSvtEquipIds", {worn});
                deck.set("deckInfo", members);
            };
            lead(player.edit("userDeck", {2}), 103, 107);
            lead(player.edit("userEventDeck", {0, 2}), 104, 0);
            // The place is written by hand and not by FollowerSetup, so the servant's kind and the
            // description of the card she wears have to be filled in here as well. 100500 is the
            // kind of card 105.
            auto place = player.edit("userSvtLeader", {1, 1});
            place.set("userSvtId", 105);
            place.set("svtId", 100500);
            place.set("equipTarget1",
                      describeWorn(call.master, player.id(), 108, player.find("userSvt", {108})).whole());
            // The two states belong to the two sides of a relation, so an offer is OFFERED on one
            // side and OFFER on the other.
            relate(call, Friend, FRIEND, FRIEND);
            relate(call, Other, OFFERED, OFFER);
            return 0;
        });
        startAnew();
    }
    // Like closing the game and opening it again: the network is set up afresh and the player
    // signs in, while the server and its data stay as they are. Open dialogs are dropped first,
    // since expect() takes any that is left for a failure of the next deed.
    void startAnew() {
        ui.dialogs.clear();
        NetworkManager::Initialize();
        connectTo(server);
        signIn("somebody");
    }

    Tables kept() { // by the server
        return look([](Player& player) {
            Tables all;
            auto cache = player.wholeCache()["replaced"];
            // The rows are kept as text, so that two states can be compared table by table.
            for (auto& [name, rows] : cache.members()) all[name] = JsonManager::toJson(rows);
            return all;
        });
    }
    static Tables shown() { // by the client, whatever the order of its rows
        Tables all;
        for (auto table : DataManager::tables()) {
            // Master data is the same for whoever plays, so it says nothing about a deed.
            if (table->isFromMasterData()) continue;
            // Sorts the rows, so that their order can't make a difference, and still keeps equal
            // rows apart, which a set would merge.
            std::multiset<std::string> rows;
            for (auto& row : table->getEntityList()) rows.insert(JsonManager::toJson(*row));
            for (auto& row : rows) all[table->getCacheName()] += row + "\n";
        }
        return all;
    }
    static Names changed(const Tables& before, const Tables& after) {
        Names names;
        // The second pass, with the two swapped, finds tables that exist on the other side alone.
        // A table that differs is found in both passes, and the set keeps its name once.
        for (auto [some, others] : {std::pair(&before, &after), {&after, &before}})
            for (auto& [name, rows] : *some)
                if (!others->contains(name) || others->at(name) != rows) names.insert(name);
        return names;
    }

    // What is called so is one of the player's things, wherever it stands.
    std::string lost() {
        // Leads from the name of a column to the table where the ids under it have to be found. A
        // new column that refers to one of the player's things needs an entry here to be checked.
        static const std::map<std::string, const char*> things{{"userSvtId", "userSvt"},
                                                               {"userSvtEquipIds", "userSvt"},
                                                               {"recoveryUserSvtDic", "userSvt"},
                                                               {"favoriteUserSvtId", "userSvt"},
                                                               {"userCommandCodeIds", "userCommandCode"},
                                                               {"activeDeckId", "userDeck"},
                                                               {"userEquipId", "userEquip"}};
        std::string lost;
        look([&](Player& player) {
            // Walks through the whole cache and carries along the name under which a value stands,
            // since an id deep in a list is told by that name.
            std::function<void(std::string, const Value&)> seek = [&](std::string name, const Value& value) {
                if (value.isArray())
                    for (auto& item : value.items()) seek(name, item);
                // Below a known name the name is kept, so the values in recoveryUserSvtDic still
                // count as servants whatever their keys are. Elsewhere the inner column takes
                // over.
                if (value.isDictionary())
                    for (auto& [column, inner] : value.members()) seek(things.contains(name) ? name : column, inner);
                auto id = toNumber(value);
                // Ids of 0 and below mark empty places, as in a party or among the codes, and
                // refer to nothing.
                if (id > 0 && things.contains(name) && !player.find(things.at(name), {id}))
                    lost += name + " " + std::to_string(id) + " ";
            };
            auto cache = player.wholeCache()["replaced"];
            // These three may name things of other players, such as a support's card, which would
            // be sought in vain among this player's.
            for (auto other : {"battle", "otherUserGame", "userFollower"}) cache.set(other, Value());
            seek("", cache);
        });
        return lost;
    }

    // Does one deed between two looks at the server's tables. The names in about are the tables it
    // may change, separated by blanks, and at least one of them has to change. An empty about
    // allows no change except in the two tables of missions.
    void expect(const std::string& name, const std::string& about, const std::function<void()>& act) {
        done.insert(name);
        auto before = kept();
        act();
        // A dialog means that the deed was refused or went wrong. It is reported and answered, so
        // that the deeds after it can still be tried.
        if (!ui.dialogs.empty()) {
            ADD_FAILURE() << name << ": " << ui.dialogs.back().message;
            ui.answer(true);
            run();
        }
        // Replies such as "ok", "ng" or "(none)" carry no record, so there is nothing in them to
        // remember.
        auto reply = result.starts_with("{") ? success() : Value::dictionary();
        // Keeps the plain values of the reply for later lines. A later reply with the same column
        // replaces the value.
        for (auto& [column, value] : reply.members())
            if (!value.isArray() && !value.isDictionary()) told[column] = value.text();
        // The blanks at both ends make a search find whole names: " userSvt " isn't found inside "
        // userSvtCollection ".
        auto named = " " + about + " ",
             mayChange = named + "userEventMission userEventMissionConditionDetail "; // they count many deeds
        auto changes = changed(before, kept());
        for (auto& table : changes)
            EXPECT_NE(mayChange.find(" " + table + " "), mayChange.npos) << name << " changes " << table;
        // Looks in the names of the line alone, so a deed that moved nothing but a mission's count
        // is reported as having done nothing.
        auto isNamed = [&](auto& table) { return named.find(" " + table + " ") != named.npos; };
        EXPECT_TRUE(about.empty() || std::ranges::any_of(changes, isNamed)) << name << " has done nothing";
        EXPECT_EQ(lost(), "") << name;
        if (changes.empty()) return;
        // What the client shows now comes from the replies, and after the new start it comes from
        // the server's full data. A table that differs was changed on the server without the
        // client being told. It has to be read before startAnew(), which loads everything again.
        auto then = shown();
        startAnew();
        auto others = changed(then, shown());
        for (auto own : {"userLogin", "totalEventRace"}) others.erase(own); // races go on meanwhile
        EXPECT_EQ(others, Names()) << name << ", after a new start";
    }
    // The fields are written as name=value and separated by blanks, so a value can't contain a
    // blank itself. A $ and the name after it are replaced by what a reply has told.
    template<const wire::Action& A> void deed(const std::string& about, const std::string& fields = "") {
        expect(A.key, about, [&] {
            // Takes the place of the last deed's reply, so that a request without an answer isn't
            // judged by an old one.
            result = "(none)";
            auto request = NetworkManager::getRequest<JsonRequest<A>>([this](auto& text) { result = text; });
            std::istringstream words(fields);
            for (std::string word; words >> word;) {
                auto value = word.substr(word.find('=') + 1);
                // In "[$present]" the $ is at 1 and the bracket at 9, so the eight characters
                // between are replaced and the brackets stay. Without a bracket the name runs to
                // the end of the value.
                auto at = value.find('$'), end = std::min(value.find(']', at), value.size()); // "[$present]"
                // at() throws when no reply has told the name yet, so a line can't come before the
                // deed that it depends on.
                if (at != value.npos) value.replace(at, end - at, told.at(value.substr(at + 1, end - at - 1)));
                request->addField(word.substr(0, word.find('=')), value);
            }
            request->beginRequest();
            run();
        });
    }
    // One battle from its start to its result. The setup's reply tells the battleId that the steps
    // after it use, so it has to be the first, and the result comes last because it ends the
    // battle.
    void fight(const std::string& fields, int32_t outcome, const std::string& brings) {
        deed<action::BattleSetup>("battle userGame userQuest", fields + " questPhase=1 choiceRandomLimitCounts={}");
        deed<action::BattleResume>("", "battleId=$battleId");
        deed<action::BattleTurn>("", "battleId=$battleId");
        deed<action::BattleCommandSpell>("battle userGame", "battleId=$battleId commandSpellId=1 continueNum=1");
        deed<action::BattleUseContinue>("battle userGame", "battleId=$battleId continueNum=1");
        // The report is put together by the client's own request class and not from bare fields,
        // which is why this step calls expect() itself instead of deed().
        expect(action::BattleResult.key, brings, [&] {
            using Request = BattleResultRequest;
            engine::List<int32_t> none(std::vector<int32_t>{});
            begin<Request>(std::stoll(told["battleId"]), outcome, 1, "", "",
                           engine::List<engine::List<int32_t>>{{100100, 5}}, none, std::vector<Request::RaidResult>(),
                           std::vector<Request::SuperBossResult>(), 3, none, 0, Value(), Value::array(),
                           Request::IntDict(), Request::IntDict());
        });
    }
};
}

// The lines build on each other: a later one often needs a card, a code or an id that an earlier
// one has left. Moving a line may break others further down.
TEST_F(Deeds, ChangeOnlyWhatTheyAreAbout) {
    makeRich();
    // Each of these lists ends with a blank, so that more names can be added to it directly.
    const std::string growth = "userGame userItem userSvt userSvtCollection ",
                      cards = "userSvt userSvtCollection userCommandCode userCommandCodeCollection ",
                      relations = "tblFriend otherUserGame userFollower pickupUserFollower ";

    deed<action::TopHome>("");
    deed<action::TopMyRoom>("userSvtCollection", "voicePlayedList=[[100200,3]]");
    deed<action::TutorialSet>("userGame", "flagId=127");
    deed<action::TutorialEventSet>("userEvent", "eventId=80001 flagId=3");
    deed<action::EventScriptFlag>("userEvent", "eventId=80001 flagId=3");
    deed<action::UserStatusFlagSet>("userGame", "onFlagNumbers=[3]");
    deed<action::UserNameChange>("userGame", "name=小燈 message=晚安");
    deed<action::SetUserBirthDay>("userGame", "birthDay=512");
    deed<action::ContinuePrepare>("userPresentBox", "codeKey=WELCOME");
    deed<action::Announcement>("", "type=1 num=1");

    deed<action::FollowerList>("userFollower pickupUserFollower", "questId=1000001 questPhase=1");
    deed<action::FriendTop>(""); // whom he knows already
    // Accepts the offer that makeRich() has left open. The removal, the new offer and its
    // cancelling below each start from the state that the line before has made.
    deed<action::FriendAccept>(relations, "targetUserId=5000009003");
    deed<action::FirendLockSync>("tblFriend", "lockFriendUserIds=[5000009001]");
    deed<action::FriendMessageHideSync>("tblFriend", "hideUserIds=[5000009001]");
    deed<action::FriendRemove>(relations, "targetUserId=5000009003");
    deed<action::FriendOffer>(relations, "targetUserId=5000009003");
    deed<action::FriendCancel>(relations, "targetUserId=5000009003");
    // An offer from the other side isn't something that the player can do, so it is written on the
    // server. The new start then shows it to the client before the next deed is compared.
    rules([](Call& call) { return relate(call, Other, OFFERED, OFFER), 0; });
    startAnew();
    deed<action::FriendReject>(relations + "userFriendRequestHistory", "targetUserId=5000009003");
    deed<action::ProfileTop>("userProfile otherUserGame", "friendCode=100000009003");
    deed<action::FollowAssign>(relations + "userFollow", "followId=5000009002");
    deed<action::BlacklistRegist>(relations + "userBlacklist", "targetUserId=5000009003");
    deed<action::BlacklistTop>("");
    deed<action::BlacklistRemove>(relations + "userBlacklist", "targetUserId=5000009003");
    deed<action::FollowdRemove>(relations + "userFollow", "followId=5000009002");
    deed<action::FollowerEditName>("userSupportDeck", "supportDeckId=1 deckName=夜");
    deed<action::FollowerSetup>("userSvtLeader", R"(supportDeckId=1 followerData=[{"classId":2,"userSvtId":102}])");

    // There is no blank in this JSON, because deed() would cut the fields there.
    const std::string members = R"({"userEquipId":21,"svts":[{"id":1,"userSvtId":102}]})";
    deed<action::DeckSetup>("userDeck userGame", R"(activeDeckId=3 userDeck=[{"id":3,"deckInfo":)" + members + "}]");
    deed<action::EventDeckSetup>("userEventDeck", "eventId=80001 questId=1000010 phase=1 deckInfo=" + members);
    // Servant 102 has just been put into party 3, so this card is stored in a party's row.
    deed<action::ServantEquipSet>("userDeck", R"(equipInfo=[{"userSvtId":102,"equipTargetId1":108}])");
    deed<action::CardFavorite>("userSvt userGame userSvtCollection", "userSvtId=102 isFavorite=1 isLock=0");
    deed<action::DeckEditName>("userDeck", "deckId=2 deckName=夜");
    deed<action::UserFormation>("userDeck", "deckNo=3 userEquipId=22");
    deed<action::CardStatusSync>("userSvt", "changeUserSvtIds=[102] isLock=1");
    deed<action::CardServantFlag>("userSvtCollection", "svtId=100200 flagId=2");
    deed<action::CommandCodeStatusSync>("userCommandCode", "changeCommandCodeIds=[112] isLock=1");
    deed<action::CommandCodeSetStatus>("userCommandCode", "commandCodeId=112 isChoice=1");

    // Card 106 is used up here and is gone for the lines below.
    deed<action::ServantCombine>(growth, "baseUserSvtId=105 materialUserSvtIds=[106]");
    deed<action::ServantLimitCombine>(growth, "baseUserSvtId=101");
    deed<action::ServantSkillCombine>(growth, "baseUserSvtId=101 num=1");
    deed<action::ServantFriendshipExceed>(growth, "baseUserSvtId=101");
    deed<action::CardCombineLimitSpecial>(growth + "userPrivilege", "baseUserSvtId=101");
    deed<action::ServantLevelExceed>(growth, "baseUserSvtId=102");
    // Card 108 is worn by the lent servant 105, and her place holds a description of it. When the
    // card grows, userSvtLeader has to change with it.
    deed<action::ServantEquipCombine>(growth + "userSvtLeader", "baseUserSvtId=108 materialUserSvtIds=[109]");
    // Card 110 is used up for 102, which is of the same kind.
    deed<action::ServantTreasureDvcCombine>(growth,
                                            "baseUserSvtId=102 treasureDeviceId=1001001 materialUserSvtIds=[110]");
    deed<action::ServantCostumeCombine>(growth, "baseUserSvtId=11 costumeId=11");
    deed<action::CommandCardExceed>("userGame userItem userSvtCommandCard",
                                    "userSvtId=101 idx=1 useItemId=302 exceedCount=1");
    const std::string places = "userGame userItem userSvtCommandCode";
    // The place is opened, filled with code 112, emptied and closed again, in this order.
    deed<action::CommandCodeUnlock>(places, "svtId=100200 idx=2");
    deed<action::CommandCodeAttach>(places, "svtId=100200 idx=2 userCommandCodeId=112");
    deed<action::CommandCodeDetach>(places, "svtId=100200 idx=2");
    deed<action::CommandCodeLock>(places, "svtId=100200 idx=2");

    const std::string box = "userPresentBox userBoxGacha boxGachaHistory ";
    deed<action::GachaDraw>(cards + "userGame userGacha", "gachaId=1 num=10 shopIdIndex=2");
    deed<action::GachaNotice>("", "gachaId=1");
    for (int32_t half = 0; half < 2; ++half) deed<action::BoxGachaDraw>(box + "userItem", "boxGachaId=1 num=10");
    deed<action::BoxGachaReset>(box, "boxGachaId=1");
    deed<action::MasterMissionRefresh>("");
    deed<action::RaidAutoUpdate>("");
    deed<action::ItemUse>("userItem userEvent", "useItemId=304 num=1 eventId=80006");
    deed<action::EventMissionClearReward>("tblUserGame", "missionId=3");
    deed<action::EventDailyPoint>("userEventPoint userPresentBox", "eventId=80001");
    // This purchase is finished at once, while the one after it changes nothing until
    // CommitPurchase.
    deed<action::Purchase>("userGame userItem userShop", "id=304 num=1");
    deed<action::Purchase>("", "id=402 num=1"); // a story comes first
    // The token is the one told by a purchase above, so this line has to follow it.
    deed<action::CommitPurchase>("userItem userPresentBox userShop", "purchaseToken=$purchaseToken");
    deed<action::BankStatus>("");
    deed<action::PayKovaOrder>("", "bankShopId=2");
    // The order number comes from the reply to the order placed just before.
    deed<action::PayKovaSuccess>("userGame", "cp_order_no=$out_trade_no order_no=1");
    deed<path::PurchaseByBank>("userGame", "purchaseData=example.stone2");
    deed<action::PurchaseByStone>("userGame", "id=12");
    deed<action::RecoverUseItem>("userGame userItem", "recoverId=1 num=1");
    deed<action::RecoverCmdSpell>("userGame", "commandSpellId=4");
    deed<path::EventLocation>("userEvent userPresentBox", "eventId=80002");
    deed<action::UserPresentList>("");
    deed<action::UserPresentHistory>("");
    // Read from the server, since told keeps the plain values of a reply and nothing from inside
    // its lists. The deeds above have filled the box, so there is a first present.
    told["present"] =
        look([](Player& player) { return player.all("userPresentBox").front().value("presentId").text(); });
    deed<action::UserPresentReceive>("userGame userItem userPresentBox userPresentHistory", "presentIds=[$present]");

    // Won with party 2, in which card 103 fights, and with a friend as support.
    fight("questId=1000001 activeDeckId=2 followerId=5000009001", 1,
          cards +
              "battle userGame tblUserGame userItem userEquip userQuest userQuestInfo otherUserGame userPresentBox");
    EXPECT_EQ(user("activeDeckId"), 2) << "the next quest offers the party that has fought";
    // A lost battle: besides the battle itself, its result touches the quest's row and brings
    // nothing.
    fight("questId=1005003", 2, "battle userQuest");
    deed<action::BattleRouteSelect>("userQuestRoute", "questId=1000004 questPhase=1 routeSelect=[1]");
    deed<action::BattleScenario>("userGame userItem userQuest userPresentBox",
                                 "questId=1000004 questPhase=1 routeSelect=[]");

    // Who goes, and comes back
    deed<action::StorageTakein>("userSvt userSvtStorage userEventDeck", "userSvtIds=[101,104]");
    // Both cards are brought back because they are needed below: 104 for the recovery, and then
    // both for the sales.
    deed<action::StorageTakeout>("userSvt userSvtStorage", "userSvtIds=[101,104]");
    // Gives 104 a row in eventSvtFatigue, which has to go when she is sold in the next lines.
    deed<action::ServantRecoverySync>("eventSvtFatigue", "eventId=80005 index=1 enterUserSvtId=104 outUserSvtId=0");
    const std::string sale = "userGame userSvt ";
    // Each sale takes a card that something else refers to: 104 from the recovery, 107 from party
    // 2, 108 from party 3 and the lent servant, 101 from the place of her code. lost() in expect()
    // finds whatever still names a card that is gone.
    deed<action::SellServant>(sale + "eventSvtFatigue", R"(sellData=[{"id":104,"num":1}])");
    deed<action::SellServant>(sale + "userDeck", R"(sellData=[{"id":107,"num":1}])");
    deed<action::SellServant>(sale + "userDeck userSvtLeader", R"(sellData=[{"id":108,"num":1}])");
    deed<action::SellServant>(sale + "userSvtCommandCode", R"(sellData=[{"id":101,"num":1}])");
    // The key was made by ContinuePrepare near the beginning and is read from the server's row.
    // The takeover comes after all the other deeds.
    told["key"] = look([](Player& player) { return player.find("userContinue").text("continueKey"); });
    deed<action::AccountTakeover>("", "continueKey=$key");

    for (auto start : {&action::TopLogin, &action::TopSignup, &path::TopGameData, &path::LoginToMemberCenter})
        done.insert(start->key); // all of them happen at each start
    // knownActions() lists whatever an ANSWERS line has registered in this program, so an action
    // without a line above fails here by its key.
    for (auto& key : knownActions()) EXPECT_TRUE(done.contains(key)) << key << " is new: what is it about?";
}
