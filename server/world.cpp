/*
 * Keeps the sample server's players, tables, lists and clock, and turns a request into a packed
 * reply. answer first publishes new tables if the clock asks for them, then settles who is asking
 * and whether the form was answered before, and passes the rest to carryOut. There the action
 * works on the player, whose changes become the cache of the reply; the records are remembered
 * under the form's signature and the world is saved. If the action refuses or throws, the player's
 * changes are undone. load and save keep the world in one small file and each player in another.
 */
#include "server/world.h"
#include "engine/core/content.h"
#include "engine/device/files.h"
#include "game/net/wire/digest.h"
#include "server/rules/missions.h"
#include "server/rules/people.h"
#include "server/rules/servants.h"
#include <fstream>
#include <iostream>
#include <random>

namespace server {
namespace fail = game::wire::fail;
namespace fs = std::filesystem;

// 24 random bytes, of which hex makes 48 characters; newContinueKey takes the first 10 of them.
static std::string newSecret() {
    std::random_device random;
    std::string bytes;
    for (int32_t i = 0; i < 24; ++i) bytes += char(random());
    return game::wire::hex(bytes);
}
static std::string toJson(const Value& value) {
    std::string text;
    engine::json::write(text, value);
    return text;
}

// Fills in the folder while options_ is being initialised, because master_ is built from
// options_.data right after it.
static Options withFolder(Options options) {
    if (options.data.empty()) options.data = engine::contentPath("served");
    return options;
}
// load must come first: it sets begunAt_, on which now() depends, and readData describes the
// people as of now().
World::World(Options options) : options_(withFolder(std::move(options))), master_(options_.data) {
    load();
    readData();
}
void World::readData() {
    std::ifstream(options_.data / "Android" / "version") >> assetVersion_;
    auto begin = now(); // one moment for all: lists go by it
    people_.clear();
    for (auto& person : sample("people").items()) people_.push_back(describePerson(master_, Row(person), begin));
}
// The old version is noted before the change and the new one struck off after it, so that clients
// with the current tables aren't sent back, even if the version is the same as before or returns
// later. Clearing samples_ ends every reference that sample has given out.
void World::publish() {
    oldVersions_.insert(master_.version());
    master_ = MasterData(options_.data, now());
    oldVersions_.erase(master_.version());
    samples_.clear();
    readData();
}

// Lists that several files have follow each other.
static void addTo(Value& whole, const Value& part) {
    // The first part is taken whole. Later lists are appended and dictionaries merged member by
    // member: {"a":[1]} and {"a":[2],"b":[3]} give {"a":[1,2],"b":[3]}.
    if (!whole) {
        whole = part;
    } else if (whole.isArray()) {
        for (auto& item : part.items()) whole.add(item);
    } else {
        for (auto& [name, value] : part.members()) {
            auto member = whole.find(name) ? whole[name] : Value();
            addTo(member, value);
            // Put back by name, since a member that whole didn't have yet was built in a fresh
            // Value.
            whole.set(name, member);
        }
    }
}
// Reads the files at the first question for a name and keeps the result until publish. A name
// without files gives an empty value, which is remembered as well.
const Value& World::sample(const std::string& name) {
    auto [known, isNew] = samples_.try_emplace(name);
    if (!isNew) return known->second;
    auto add = [&](const std::string& file, const std::string& text) {
        auto part = engine::json::parse(text);
        if (!part) throw std::runtime_error(file + " is no JSON");
        addTo(known->second, part);
    };
    for (auto& file : engine::contentFiles("samples/world")) {
        // The dot closes the name: "drops" takes drops.json and drops.more.json, but not
        // dropsOld.json.
        if (file.starts_with("samples/world/" + name + ".")) add(file, engine::readContent(file));
    }
    for (auto& file : engine::files::list(options_.data / "world", name + ".*")) // of a world that was made from it
        add(file, engine::files::read(file).value_or(""));
    return known->second;
}

// The machine's date at the start, and the time since: nobody can turn it while the server runs.
static int64_t machineTime() {
    using Steady = std::chrono::steady_clock;
    static const auto date = std::chrono::system_clock::now().time_since_epoch();
    static const auto start = Steady::now();
    return std::chrono::duration_cast<std::chrono::seconds>(date + (Steady::now() - start)).count();
}
// The world's time starts at FirstMorning and runs on from begunAt_, which is saved, so it also
// passes while the server is off. If begunAt_ lies 3600 seconds back and the offset is 0, it is an
// hour after FirstMorning.
int64_t World::now() const { return FirstMorning + machineTime() - begunAt_ + options_.clockOffset; }

// lastUserId_ goes up before use and load never lowers it, so an id isn't given twice. The two
// secrets differ, as each comes from its own draw.
Player& World::createPlayer() {
    auto id = ++lastUserId_;
    return players_.try_emplace(id, id, newSecret(), newSecret()).first->second;
}
std::string World::newContinueKey() const { return newSecret().substr(0, 10); }
Player* World::findPlayer(int64_t userId) {
    auto found = players_.find(userId);
    return found == players_.end() ? nullptr : &found->second;
}
std::vector<Player*> World::players() {
    std::vector<Player*> all;
    for (auto& [id, player] : players_) all.push_back(&player);
    return all;
}
// The sample people go before players with the same id. A player without a userGame row, who
// hasn't finished signing up, counts as not found.
Row World::findPerson(int64_t userId) {
    for (auto& person : people_) {
        if (person["userId"] == userId) return person;
    }
    auto player = findPlayer(userId);
    return player && player->find("userGame") ? describe(*player) : Row();
}

// A slot of the support list, as other players read it: all as it is now, not as it was when it was put there.
static Value describeLeader(const MasterData& master, const Player& player, const Row& leader, int64_t now) {
    auto servant = player.find("userSvt", {leader["userSvtId"]});
    // Copied, because the fields set below are for other players' eyes and mustn't land in the
    // player's own row. An empty slot still gives a row with its class and deck.
    auto described = servant ? servant.copy() : Row::of({});
    described.set("userId", player.id());
    described.set("classId", leader["classId"]);
    described.set("supportDeckId", leader["supportDeckId"]);
    described.set("userSvtId", leader["userSvtId"]);
    described.set("svtId", servant["svtId"]);
    described.set("updatedAt", player.find("userLogin")["lastLoginAt"]); // when he was last seen
    described.set("treasureDeviceLv", std::max<int64_t>(servant["treasureDeviceLv1"], 1));
    if (auto look = servant["limitCountSupport"]) showIn(described, look);
    showAsHeIs(described);
    constexpr int64_t areAllByChance = 1 << 18; // an option of the player's
    if (servant["randomLimitCountSupport"] == 1 || player.find("userGame")["flag"] & areAllByChance)
        described.setNumbers("randomLimitCountTargets", looksOf(player, servant));
    setAbilities(master, &player, described, now);
    if (auto card = player.find("userSvt", {Row(leader.value("equipTarget1"))["userSvtId"]}))
        described.set("equipTarget1", describeWorn(master, player.id(), card["id"], card).whole());
    auto codes = Value::array();
    auto attached = player.find("userSvtCommandCode", {servant["svtId"]}).numbers("userCommandCodeIds");
    // idx is the place in the list, not a running number: if the middle one of three codes isn't
    // found, the others keep 0 and 2.
    for (size_t place = 0; place < attached.size(); ++place)
        if (auto code = player.find("userCommandCode", {attached[place]}))
            codes.add(Value::dictionary({{"idx", int64_t(place)},
                                         {"userCommandCodeId", code["id"]},
                                         {"commandCodeId", code["commandCodeId"]}}));
    described.set("commandCode", codes);
    described.set("commandCardParam", player.find("userSvtCommandCard", {servant["svtId"]}).value("commandCardParam"));
    return described.whole();
}
// Gives the support list twice, once for the main deck and once for the event deck. Where no event
// deck is chosen, the main one serves for both.
Row World::describe(const Player& player) const {
    auto user = player.find("userGame");
    auto leadersOf = [&](int64_t deck) {
        auto list = Value::array();
        for (auto& leader : player.all("userSvtLeader")) {
            if (leader["supportDeckId"] == deck) list.add(describeLeader(master_, player, leader, now()));
        }
        return list;
    };
    return Row::of({{"userId", player.id()},
                    {"userName", user.text("name")},
                    {"userLv", user["lv"]},
                    {"friendCode", user.text("friendCode")},
                    {"tutorial1", user["tutorial1"]},
                    {"message", user.text("message")},
                    {"userSvtLeaderHash", leadersOf(user["mainSupportDeckId"])},
                    {"eventUserSvtLeaderHash",
                     leadersOf(user["eventSupportDeckId"] ? user["eventSupportDeckId"] : user["mainSupportDeckId"])}});
}

static std::string withUserKey(const std::string& records, const std::string& userKey) {
    auto all = engine::json::parse(records);
    for (auto& record : all.items()) record.set("usk", userKey);
    return toJson(all);
}

// The order of the checks matters. Maintenance refuses everybody, the open actions too; identity
// is settled before an earlier answer is given out; and a repetition gets that answer even if its
// data version has grown old or a refusal is waiting.
World::Reply World::answer(std::string_view key, const game::wire::Fields& fields, std::string_view cookie) {
    if (!master_.isPublished(now())) publish();
    auto found = findAction(key);
    if (!found) return refuse({"", game::ResponseCommandKind::HOME}, {fail::ReturnTitle, "", "未知的請求"});
    auto& asked = found->first;
    auto text = [&](std::string_view field) {
        auto value = fields.find(field);
        return value == fields.end() ? "" : value->second;
    };

    // The first questions of every start come from clients that nobody knows yet.
    using Kind = game::ResponseCommandKind;
    bool isOpen = asked.kind == Kind::GAMEDATA_TOP || asked.kind == Kind::LOGIN_TO_MEMBER_CENTER ||
                  asked.kind == Kind::ACCOUNT_TAKEOVER;
    if (!maintenance_.empty()) return refuse(asked, {fail::Maintenance, "", maintenance_});

    auto asker = findPlayer(toNumber(Value(text("userId"))));
    bool isKnown = asker && game::wire::isSigned(fields, asker->secretKey());
    auto signature = text(game::wire::AuthCode);
    static const std::string none;
    // Three cases: a known asker's own key, the empty one for a form without a signature, and null
    // for a signature that doesn't fit. For null, pack sends neither cache nor signature.
    auto secretKey = isKnown ? &asker->secretKey() : signature.empty() ? &none : nullptr;
    // An open action gets no player even if the form names one, so carryOut lets it act on a
    // nobody.
    auto player = isOpen ? nullptr : asker;
    if (!isOpen) {
        // The login proves itself by its key and gets a new cookie.
        bool isLogin = asked.kind == Kind::LOGIN;
        // isKnown stands first, as player may be null otherwise. A missing cookie is refused even
        // if the player's notes hold none either.
        bool isAllowed = isKnown && (isLogin ? text("authKey") == player->authKey()
                                             : !cookie.empty() && cookie == player->notes().text("cookie"));
        if (!isAllowed) return refuse(asked, {fail::InvalidUser, "", "登入資料已失效"});
        // The action isn't carried out again. The whole cache goes along, because the changes of
        // the first time have already been taken.
        if (auto first = player->findAnswer(signature)) {
            // Two games that sign in within a second send the same form. Each gets a key of its own, or the server
            // would take what the second one orders for a repetition, too.
            auto repeated =
                reply(secretKey, isLogin ? withUserKey(*first, player->nextUserKey()) : *first, player->wholeCache());
            if (isLogin) repeated.cookie = player->notes().text("cookie");
            return repeated;
        }
    }

    if (!isOpen && oldVersions_.contains(text("dataVer")))
        return refuse(asked, {fail::DataUpdate, "", "遊戲內容已更新，將返回標題畫面取得最新資料。"});

    // Each waiting refusal is used up by one request, in the order of the queue. GAMEDATA_TOP
    // passes by without taking one.
    if (!refusals_.empty() && asked.kind != Kind::GAMEDATA_TOP) {
        auto refusal = refusals_.front();
        refusals_.pop_front();
        return refuse(asked, refusal);
    }
    return carryOut({*found, fields, player, secretKey});
}

World::Reply World::carryOut(const Question& question) {
    auto& [asked, answer] = question.action;
    auto player = question.player;
    // Stands in for the player in open actions; whatever is changed on him is gone when the
    // function ends.
    Player nobody(0, "", "");
    auto& actor = player ? *player : nobody;
    Reply result;
    bool isLogin = asked.kind == game::ResponseCommandKind::LOGIN;
    if (isLogin) {
        result.cookie = newSecret();
        actor.notes().set("cookie", result.cookie);
        // Takes the new cookie out of the pending changes before the action starts, so that undo
        // leaves it in place if the login is refused. The refusal below sends the same cookie.
        actor.takeChanges();
    }
    Call call{question.fields, *this, master_, actor, now()};
    auto isPlaying = [&] { return bool(actor.find("userGame")); };
    try {
        if (isPlaying()) refreshMissions(call);
        auto success = answer(call);
        if (!success) success = Value::dictionary();
        // Asked anew rather than remembered, since the action itself may have created the userGame
        // row, as a signup does.
        if (isPlaying()) followMissions(call);
        auto userKey = player ? player->nextUserKey() : "";
        auto records = Value::array({game::wire::successRecord(asked.replyName(), success, userKey)});
        for (auto& [name, notice] : call.notices) records.add(game::wire::successRecord(name, notice, userKey));
        // Taken for a login too, although that sends the whole cache; otherwise the same changes
        // would go out again with the next reply.
        auto changes = actor.takeChanges();
        result.body = reply(question.secretKey, toJson(records), isLogin ? actor.wholeCache() : changes).body;
        if (player) player->remember(call.text(game::wire::AuthCode), toJson(records));
        // The action is done and its answer remembered, so a failed write is merely logged. The
        // player still counts as changed, and the next save tries again.
        try {
            save();
        } catch (const std::exception& failure) {
            std::cerr << failure.what() << "\n";
        }
        return result;
    } catch (const Refusal& refusal) {
        actor.undo();
        auto refused = refuse(asked, refusal, question.secretKey);
        refused.cookie = result.cookie;
        return refused;
    } catch (const std::exception& failure) {
        actor.undo();
        std::cerr << "the action " << asked.key << " failed: " << failure.what() << "\n"; // the log is the client's
        return refuse(asked, {fail::Stay, "", "伺服器發生錯誤"});
    }
}

World::Reply World::refuse(const game::wire::Action& asked, const Refusal& refusal,
                           const std::string* secretKey) const {
    auto record = game::wire::failRecord(asked.replyName(), refusal.action, refusal.title, refusal.detail);
    if (!refusal.domains.empty()) {
        auto fail = record["fail"];
        fail.set("domains", Value::array({refusal.domains.begin(), refusal.domains.end()}));
    }
    return {pack(Value::array({record}), Value::dictionary(), secretKey), ""};
}
// A null key means a bare reply: the cache is dropped and no server time is sent. Otherwise the
// time goes into the cache, signed or not.
std::string World::pack(const Value& response, Value cache, const std::string* secretKey) const {
    if (!secretKey) return game::wire::packReply(response, {});
    cache.set("serverTime", now());
    return options_.isSigning ? game::wire::packSignedReply(response, cache, *secretKey)
                              : game::wire::packReply(response, cache);
}
World::Reply World::reply(const std::string* secretKey, const std::string& records, Value cache) const {
    auto response = engine::json::parse(records);
    if (distort) {
        // Passing through text makes a copy that distort can spoil freely. response needs none, as
        // it was parsed just now.
        cache = engine::json::parse(toJson(cache)); // what it holds is the player's own
        distort(cache);
        distort(response);
    }
    return {pack(response, std::move(cache), secretKey), ""};
}

// Each player has a file of his own, so that an action writes only whom it changed.
fs::path World::playersFolder() const { return options_.save.string() + ".players"; }
// Without a save path the world lives in memory alone. The common file is written when lastUserId_
// has moved, and a player's mark is cleared after his file is written, so a failure leaves him for
// the next time.
void World::save() {
    if (options_.save.empty()) return;
    auto write = [](const fs::path& file, const Value& content) {
        if (!engine::files::write(file, toJson(content))) throw std::runtime_error("cannot write " + file.string());
    };
    if (savedUserId_ != lastUserId_)
        write(options_.save, Value::dictionary({{"begunAt", begunAt_}, {"lastUserId", lastUserId_}}));
    savedUserId_ = lastUserId_;
    for (auto& [id, player] : players_) {
        if (!player.isChanged()) continue;
        write(playersFolder() / (std::to_string(id) + ".json"), player.save());
        player.isChanged(false);
    }
}
void World::load() {
    begunAt_ = machineTime();
    if (options_.save.empty()) return;
    if (!fs::exists(options_.save)) { // a new world
        // Player files left by an earlier world would otherwise be read into this one at the next
        // start.
        engine::files::remove(playersFolder());
        return;
    }
    Row saved(engine::json::parse(engine::files::read(options_.save).value_or("")));
    if (!saved) throw std::runtime_error(options_.save.string() + " holds no world");
    if (auto begun = saved["begunAt"]) begunAt_ = begun;
    lastUserId_ = std::max(lastUserId_, saved["lastUserId"]);
    auto add = [this](Player player) {
        // The highest id wins, wherever it stands: if the world's file says 5 but there is a
        // player 7, the next new one gets 8.
        lastUserId_ = std::max(lastUserId_, player.id());
        players_.emplace(player.id(), std::move(player));
    };
    if (saved.value("players").isArray()) { // once they all stood in one file
        for (auto& player : saved.value("players").items()) add(Player(player));
        return;
    }
    savedUserId_ = lastUserId_;
    for (auto& file : engine::files::list(playersFolder(), "*.json")) {
        auto player = engine::json::parse(engine::files::read(file).value_or(""));
        if (!player) throw std::runtime_error(file.string() + " holds no player");
        add(Player(player));
        // His file already holds just this, so the next save can pass him over.
        players_.at(Row(player)["id"]).isChanged(false);
    }
}
}
