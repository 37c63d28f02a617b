#pragma once
// What a gain of experience would make of somebody, before the server has answered: his level, HP and ATK, how full the
// bar is, and what he learns. The server decides; results show what it said.
#include <cstdint>
#include <string>

namespace game {
struct UserServantEntity;

struct CheckCombineResStatus {
    static constexpr int32_t LOT_RATE = 1000; // a level's place between lowest and highest values is in thousandths

    static int32_t getIncreLevel(int32_t getExp, int32_t svtExpType, int32_t svtMaxLv, int32_t startLv);
    static void getCombineResStatus(int32_t& hp, int32_t& atk, const UserServantEntity& base, int32_t level);
    static std::string getOpenSkillNameByCombine(const UserServantEntity& base, int32_t level, int32_t limitCount);
    static std::string getSvtEqSkillByCombine(const UserServantEntity& equip, int32_t level, int32_t limitCount);

    // At a level: how full the bar is with that total, and what is missing to the next one.
    static void getExpInfo(int32_t& inLevel, int32_t& missing, float& bar, int32_t total, int32_t lv, int32_t maxLv,
                           int32_t expType);
};
}
