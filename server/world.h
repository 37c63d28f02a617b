#pragma once
// Everything the server knows, and how a request becomes a reply: who asks and whether the signature holds, whether it
// is a repetition, what the action does, and what of it goes back.
//
// Not made for several threads: the server lets one request in at a time.
#include "server/call.h"
#include <filesystem>

namespace server {
struct Options {
    std::filesystem::path data; // the built sample data; the program's own when empty
    std::filesystem::path save; // players outlive the server in this file and beside it; when empty they don't
    bool isSigning = true;      // replies carry an enciphered cache and its signature
    int64_t clockOffset = 0;    // seconds by which the server's clock goes ahead
};

class World {
public:
    // A new world begins on this Monday at ten in Taipei, 1 March 2027, and then keeps time with the machine. What the
    // sample data let begin and end lies in this week, so it is the same for tests and for whoever plays.
    static constexpr int64_t FirstMorning = 1'803'866'400;

    explicit World(Options options);

    struct Reply {
        std::string body, cookie; // the cookie is empty when the client keeps the one it has
    };
    Reply answer(std::string_view key, const game::wire::Fields& fields, std::string_view cookie);

    // The next requests but the game data's are refused with this.
    void refuseNext(Refusal refusal) { refusals_.push_back(std::move(refusal)); }
    void refuseNoMore() { refusals_.clear(); }
    void maintenance(std::string text) { maintenance_ = std::move(text); } // until an empty text ends it
    // Changes what replies hold, for tests of odd ones: a copy of the rows, or of the records.
    std::function<void(Value& rowsOrRecords)> distort;
    void publish(); // takes in what changed in the folder of its data; clients with older ones are told to fetch them

    int64_t now() const;
    void clockOffset(int64_t seconds) { options_.clockOffset = seconds; }
    const Options& options() const { return options_; }
    const MasterData& master() const { return master_; }

    // ---- players
    Player& createPlayer();
    Player* findPlayer(int64_t userId);
    std::vector<Player*> players();
    std::string newContinueKey() const; // by which an account moves to another device

    // A file of content/samples/world/, by its name: the start of a new player, announcements, gift codes and the like;
    // "start.shop.json" adds its rows to "start". Null when there is none.
    const Value& sample(const std::string& name);
    const std::string& assetVersion() const { return assetVersion_; } // of the data server's asset list

    // Other people of the sample world, as the client sees them ("otherUserGame").
    const std::vector<Row>& people() const { return people_; }
    // A player or one of those people; nothing when nobody has the id.
    Row findPerson(int64_t userId);
    Row describe(const Player& player) const; // as others see the player

private:
    struct Question { // that may be asked
        const std::pair<game::wire::Action, Answer>& action;
        const game::wire::Fields& fields;
        Player* player;               // nothing: a client that nobody knows yet
        const std::string* secretKey; // nothing: the reply can't be signed
    };
    Reply carryOut(const Question& question);
    // With the key of a player it tells him the time, too.
    Reply refuse(const game::wire::Action& action, const Refusal& refusal, const std::string* secretKey = {}) const;
    // Signed with the secret that the client has; without one it gets no cache, since it could not trust it.
    std::string pack(const Value& response, Value cache, const std::string* secretKey) const;
    Reply reply(const std::string* secretKey, const std::string& records, Value cache) const;
    void readData();
    std::filesystem::path playersFolder() const;
    void save();
    void load();

    Options options_;
    MasterData master_;
    std::set<std::string> oldVersions_; // of master data, which clients may still have
    std::string assetVersion_;
    std::map<std::string, Value> samples_;
    std::vector<Row> people_;
    std::map<int64_t, Player> players_;
    int64_t lastUserId_ = 5'000'100'000, savedUserId_ = 0, begunAt_ = 0; // as large as those of old games
    std::deque<Refusal> refusals_;
    std::string maintenance_;
};
}
