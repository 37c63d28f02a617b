#pragma once
// Owned servants, servant equipment and command codes: getting them, and what their level makes of them.
#include "server/call.h"

namespace server {
bool isServantEquip(const Call& call, int64_t svtId); // or material for it: they share their own frames
// What takes room in a box, "userSvt" or "userSvtStorage". Keepsakes of friendship take none.
size_t countServants(const Call& call, bool isEquip, std::string_view box = "userSvt");
// Refuses when the player has no room for so many more.
void needRoom(const Call& call, size_t more, bool isEquip);
bool isInParty(const Call& call, int64_t userSvtId);

// A new owned one, at the beginning of its level. Also enters it into the player's collection.
Row addServant(Call& call, int64_t svtId, int64_t limitCount = 0, int64_t lv = 1, int64_t status = 0);
Row addCommandCode(Call& call, int64_t commandCodeId);
// One that the player owns and may use up or sell: neither locked nor somebody in a party. What is worn there may go.
Row freeServant(Call& call, int64_t userSvtId);
void removeServant(Call& call, int64_t userSvtId); // from his things, parties of trials and supports
// Sells what has only just come, without asking. Gives what it brought, as results show it: "sellQp" and "sellMana".
Row sellOnArrival(Call& call, int64_t userSvtId);
// Of one who isn't among the player's any more: nobody borrows him, his bed is free, and such.
void leaveTraces(Call& call, const Row& servant);
Row oldestCompanion(const Call& call); // who belongs to the player
// Voices that were heard for the first time: pairs of a servant and a number, a bit each.
void hearVoices(Call& call, const Value& pairs);

int64_t rarityOf(const Call& call, const Row& servant);
int64_t levelCap(const Call& call, const Row& servant);
// Adds experience and raises the level, up to the cap.
void addExp(Call& call, Row servant, int64_t exp);
void setStrength(const MasterData& master, Row servant); // HP and ATK, from level and ascension
// The skill or device that stands in a slot: the first by priority whose conditions the owner meets.
// Some are in force for a time only.
Row chooseSlot(const MasterData& master, const Player* owner, std::string_view table, const Row& servant, int64_t num,
               int64_t now = 0);
// How he may be shown: by his stages' cards, counted from 1, or in a costume.
std::vector<int64_t> looksOf(const Player& owner, const Row& servant);
void showIn(Row servant, int64_t look); // everywhere: figure, cards, face and strip
void showAsHeIs(Row servant);           // where nothing was chosen: others' clients hide what tells too much
void setAbilities(const MasterData& master, const Player* owner, Row servant, int64_t now); // as borrowers see them
std::vector<int64_t> passivesOf(const MasterData& master, const Player* owner, const Row& servant, int64_t now);
bool mayMakeCostume(const Call& call, int64_t svtId, int64_t costumeId); // any group of its conditions is met
// What a skill does beside the fight, such as more of an item: the numbers of each of its functions of this kind.
std::vector<std::vector<int64_t>> bonusesOf(const MasterData& master, int64_t skillId, int64_t lv, int64_t kind);
// Its strength, what the collection remembers of it, and how the player's support list shows it.
void refreshStatus(Call& call, Row servant);
// Whoever comes from an older world has the figures of this one. Nobody loses or gains a level or a rank: who stands
// above what he could reach now has ascended, and what counts towards the next one lies within his.
void mendFigures(Call& call);
}
