#pragma once
// The scenes that the game moves between, and the names of their layouts.
#include <cstdint>

namespace game {
struct SceneList {
    enum class Type : int32_t {
        None = -1,
        Init = 0,
        DebugTest = 4,
        Title = 9,
        Battle = 10,
        DebugTitle = 19,
        Summon = 20,
        Shop = 22,
        Friend = 23,
        MyRoom = 30,
        Combine = 32,
        Terminal = 34,
        Follower = 35,
        BattleScript = 38,
        Formation = 39,
        PartyOrganization = 40,
        ServantList = 41,
        ServantEquipList = 42,
        MasterFormation = 44,
        BattleDemoScene = 50,
        SupportSelect = 60,
        Warehouse = 71,
        EventReward = 72,
        Empty = 1000,
        SummonEffect = 1001
    };
    static const char* getSceneName(Type type); // "" for None, nothing for a type without a scene
};
}
