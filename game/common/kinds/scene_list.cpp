/*
 * Maps a scene type to the name of its layout through one switch over string literals, so the
 * caller has nothing to free.
 */
#include "game/common/kinds/scene_list.h"

namespace game {
const char* SceneList::getSceneName(Type type) {
    // With no default label, a compiler can warn when a new member has no case.
    switch (type) {
    case Type::None: return "";
    case Type::Init: return "InitScene";
    case Type::DebugTest: return "DebugTestScene";
    case Type::Title: return "TitleScene";
    case Type::Battle: return "BattleScene";
    case Type::Summon: return "SummonScene";
    case Type::Shop: return "ShopScene";
    case Type::Friend: return "FriendScene";
    case Type::MyRoom: return "MyRoomScene";
    case Type::Combine: return "CombineScene";
    case Type::Terminal: return "TerminalScene";
    case Type::Follower: return "FollowerScene";
    case Type::BattleScript: return "BattleScriptScene";
    case Type::Formation: return "FormationScene";
    case Type::PartyOrganization: return "PartyOrganizationScene";
    case Type::ServantList: return "ServantListScene";
    case Type::ServantEquipList: return "ServantEquipListScene";
    case Type::MasterFormation: return "MasterFormationScene";
    // This member already ends in "Scene", so names cannot be made by adding that word to the
    // member.
    case Type::BattleDemoScene: return "BattleDemoScene";
    case Type::SupportSelect: return "SupportSelectScene";
    case Type::Warehouse: return "WarehouseScene";
    case Type::EventReward: return "EventRewardScene";
    case Type::Empty: return "EmptyScene";
    case Type::SummonEffect: return "SummonEffectScene";
    // Shares the null below with numbers that name no member, which callers can tell from the
    // empty string of None.
    case Type::DebugTitle: break;
    }
    return nullptr;
}
}
