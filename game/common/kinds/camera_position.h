#pragma once
#include <cstdint>

namespace game {
// Where the battle's camera stands in a cut-scene.
enum class CameraPosition : int32_t { Players, Enemies, PlayerNp, EnemyNp, All };

struct CameraPositionExt {
    static constexpr const char* DisplayName(CameraPosition position) { // the object that stands there
        switch (position) {
        case CameraPosition::Players: return "Unit_Player2";
        case CameraPosition::Enemies: return "Unit_Enemy2";
        case CameraPosition::PlayerNp: return "NobleStartPos_player";
        case CameraPosition::EnemyNp: return "NobleStartPos_enemy";
        case CameraPosition::All: return "BattleFazeCameraPos";
        }
        return "";
    }
};
}
