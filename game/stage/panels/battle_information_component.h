#pragma once
// Short-lived texts over the battle while it acts: what skill or treasure device is used, the count of a card's blow,
// what enemies say, the sum of a blow's damage, and the banners of blows that take more than there is.
//
// All but the banners come from the pool and go by themselves.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleInfoMessageComponent;
class BattlePerformance;

class BattleInformationComponent : public BaseMonoBehaviour {
public:
    enum class TYPEOVER : int32_t { NONE = -1, KILL, GAUGE, MAX };
    Wired<GameObject> totalMessageRoot, commonMessageRoot, nobleInfoRoot, skillInfoRoot;
    // Built-in templates.
    std::string totalLabelTemplate, voiceMessageTemplate, commonLabelTemplate, playerAttackInfoTemplate,
        nobleInfoTemplate, skillInfoTemplate, skillInfoEnemyTemplate;

    void Initialize(BattlePerformance& inperf, GameObject* overGauge); // its banner, a template

    void showCommonMessage(const BattleActionData& record); // what a record that begins has to say
    GameObject* showSkillName(bool isPlayer, const std::string& message, int32_t skillLevel); // 0: without
    void showMotionMessage(const std::string& motionMessage, int32_t actorId);
    void showVoiceMessage(const std::string& message, int32_t questId, int32_t phase); // an enemy's line
    void showSpecialName(const BattleActionData& record);
    void showTotalDamage(const BattleActionData& record);
    // A treasure device's name plate. The override, if any, is its name and how that is read.
    struct Noble {
        int32_t treasureDeviceId = 0, level = 0, percent = 0;
        bool isHideInfo = false;
        std::optional<std::string> overrideName = {}, overrideRuby = {};
    };
    void showUltimarInfo(const Noble& noble);
    void hideUltimarInfo() { giveBack(nobleObject); } // its film is over

    void showOverKillMessage(const BattleActionData& record) { showOver(record, TYPEOVER::KILL); }
    void showOverGaugeMessage(const BattleActionData& record) { showOver(record, TYPEOVER::GAUGE); }
    void hideOverKillMessage() { hideOver(TYPEOVER::KILL); }
    void hideOverGaugeMessage() { hideOver(TYPEOVER::GAUGE); }
    COMPONENT(BattleInformationComponent)

private:
    struct Banner {
        Ptr<GameObject> object;
        bool isShown = false;
        double since = 0;
    };
    GameObject* pop(const std::string& path, GameObject* root);
    BattleInfoMessageComponent* say(const std::string& path, GameObject* root, const std::string& text);
    void playCard(BattleInfoMessageComponent& plate, const BattleActionData& record);
    void giveBack(Ptr<GameObject>& object);
    void showOver(const BattleActionData& record, TYPEOVER type);
    void hideOver(TYPEOVER type);
    Ptr<BattlePerformance> perf;
    std::array<Banner, 2> banners_;
    Ptr<GameObject> commonMessageObject, motionMessageObject, totalObject, nobleObject; // until the next one comes
};
}
