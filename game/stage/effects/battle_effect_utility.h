#pragma once
// Makes effects by their numbers in the effect table, and finds where on an actor they belong.
//
//     if (auto effect = BattleEffectUtility::loadEffectToNode(target, 5, actor, svtId, limitCount))
//     effect->isActive(true);
//
// What is made is a hidden copy, the caller's to show and to end. A missing effect is nothing; its sound is heard all
// the same.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/individuality.h"

namespace game {
class BattleEffectUtility {
public:
    enum class EffectFolderType : int32_t { COMMON = 1, NOBLE, WEAPON, BATTLEASSET, BATTLECOMMON };
    enum class ResourceFolder : int32_t { COMMON_EFFECT, ACTOR_EFFECT, BATTLE_EFFECT };
    using Ids = List<int32_t>;

    static int32_t setBattleEffectId(int32_t inId) { return battleEffectId = inId; } // whose entry the battle loads
    static int32_t getBattleEffectId() { return battleEffectId; }

    // `procObject` is who acts: its device and weapon bring effects of their own.
    // One out of the pool ends by itself and must not be kept.
    static GameObject* getEffectObject(int32_t effectId, GameObject* procObject, bool isPlaySe, bool isPooled = false);
    static GameObject* spawn(GameObject* seed); // out of the pool, which is filled when it is asked first
    // An empty object that goes after `lostTime` when there is no effect: for those who wait for its end.
    static GameObject& getEffectObjectSafe(int32_t effectId, GameObject* procObject, bool isPlaySe, float lostTime);
    static GameObject* getEffectObject(ResourceFolder folder, const std::string& name, GameObject* actorObject);
    static GameObject* loadEffectToNode(GameObject* targetObject, int32_t effectId, GameObject* procObject,
                                        int32_t svtId, int32_t limitCount, Vec3 offset = {});

    static std::string getEffectSeName(int32_t effectId);       // empty: it is silent
    static std::string getNodeNameFromEffectEntity(int32_t id); // "en_body" unless the table says otherwise
    static std::string GetSideEffectPath(int32_t effectId);
    static GameObject* loadActivateSideEffect();
    static void AddRelatedFunctionEffectIdList(const Ids& funcIds, std::vector<int32_t>& effectIdList);
    static std::vector<std::string> GetBattleCommonEffectPathList(const std::vector<int32_t>& effectIdList);
    static void GetBattleCommonEffectPathAndName(const std::string& baseName, std::string& path, std::string& name);
    // As a shadow, of chocolate, or as itself. Gives the shadow's own effect, which the caller destroys.
    static GameObject* ChangeServantView(GameObject* actorObj, bool isShadow, bool isChoco);

private:
    static inline int32_t battleEffectId = 0;
};
}
