#pragma once
// What developers do in a running battle: give anybody a state, change skills, and the values of
// BattleChangeInfoEditor. Its button is there only with ManagerConfig::UseBattleDebugCommand, and so is MotionInfo.
#include "game/battle/battle_buff_data.h"
#include "game/debug/debug_sheet.h"

namespace game {
class BattleLogic;
class DebugWindowScrollItem;

class DebugPanelRootComponent : public BaseMonoBehaviour {
public:
    struct BuffInput { // as typed
        std::string buffId, turn, count, value, skillId, skillLv, paramAdd, paramMax;
    };
    // Nothing when a number is missing; an empty id and the last two may be.
    static Ref<BattleBuffData::BuffData> makeBuff(const BuffInput& input);
    static int32_t GetFixTurnNum(const std::string& turn);  // half turns
    static const std::vector<std::string>& buffTypeNames(); // by BuffList::TYPE; some numbers are free
    static std::vector<Ref<BattleServantData>> onField(BattleData& data, bool isEnemy); // an empty place for nobody

    // ---- rows that other code adds while it is tried out. A value changes before its handler hears of it.
    using Title = const std::string&;
    void setMenu(Title title, std::function<void()> dg);
    void setMenu(Title title, std::function<void(bool)> dg, bool init);
    void setMenu(Title title, std::function<void(int32_t)> dg, int32_t param);
    void setMenu(Title title, std::function<void(int32_t, bool)> dg, int32_t param, bool init);
    void setMenu(Title title, std::function<void(const std::string&)> dg, std::string param);
    void setMenu(Title title, std::function<void(int32_t)> dg, int32_t param, int32_t min, int32_t max); // counts on
    struct Menu {
        std::function<std::string()> title; // with its value
        std::function<void()> tap;
    };
    std::vector<Menu> list;
    void ClearMenu() { list.clear(); }
    void setLog(std::vector<std::string> strlist) { strlist_ = std::move(strlist); } // stands below them
    // For a row that needs a line of text. An empty one and false when the developer leaves it.
    using EndInputCallBack = std::function<void(const std::string& input, bool submit)>;
    void openInputWindow(EndInputCallBack cb) { input_ = run(openInput(std::move(cb))); }

    void OnClickOpen();
    COMPONENT(DebugPanelRootComponent)

private:
    std::vector<std::string> strlist_;
    uint32_t input_ = 0; // the last task that asked for a line
    Task openInput(EndInputCallBack cb);
    Task openMenu();
    static void OnClickAddMaxOrMinButton(DebugWindowScrollItem& input, bool isMax); // the least or the most
    Task Open();
    Task openServant();
    Task openInputBuffWindow();
    Task openInputSkillChangeWindow();
    Task selectBuff(std::function<void(int32_t id)> callback);
    Task selectBuffType();
    Task selectSkill(std::function<void(int32_t id)> callback);
    BattleLogic& logic() const;
    int32_t selectBuffType_ = 0; // lists only its buffs; 0: all
};
}
