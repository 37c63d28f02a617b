#pragma once
// After a defeat the party may rise again: for command spells, else for a star crystal.
//
// Its state machine, in the panel's layout, leads through the offer: these operations are its steps, and buttons send
// it their events. The battle's own machine gets one "OK" or "NG" for each offer. What is paid is kept on the device
// until the server has taken it.
#include "game/common/base_mono_behaviour.h"
#include "game/stage/effects/loaded_entry.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace game {
class BattlePerformance;
class BattleViewItemlistComponent;
class BattleWindowComponent;

class BattlePerformanceContinue : public BaseMonoBehaviour {
public:
    Wired<BattleWindowComponent> window, useCheckWindow; // one of three contents; the last question before paying
    Wired<GameObject> bg, giveUpWindow, commandspellObject, stoneObject, nostoneObject;
    Wired<Grid> waysOut; // back to the command spells, or giving up
    Wired<Label> checkGiveUpLabel, usecheckLabel;
    Wired<Label> checkUseCommandSpell, commandspell_now, stone_now, stoneBtnLabel;
    Wired<Sprite> commandSpellSprite; // the button that spends them
    Wired<Label> checkUseGem, gem_now, checkUseBuyGem;
    Wired<BattleViewItemlistComponent> itemWindow; // what would be lost
    int32_t itemColumnCount = 0;

    void Initialize(BattlePerformance& inperf);
    void StartContinue(bool isProgress);

    // ---- command spells
    void checkSpell();
    void openSpell();
    void closeSpell();
    void connectSpell();
    void procSpell();
    void endSpell();
    void procNGSpell();
    // ---- star crystals
    void checkStone();
    void openStone();
    void closeStone();
    void connectStone();
    void procNGStone();
    void openNoStone();
    void closeNoStone();
    void openStoneShop();
    void procNGNoStone();
    // ---- questions, and the answer
    void openUseCheck(int32_t kind); // 0: command spells, 1: star crystals
    void closeUseCheck();
    void OpenGiveUp();
    void CloseGiveUp();
    void procOK();
    void procNG();
    void openReTry();
    COMPONENT(BattlePerformanceContinue)

private:
    void tell(const char* event); // to its own machine
    void open(GameObject& content);
    void close(GameObject& content);
    void showStones();
    Task showSpell();
    template<class Request, class Send> void pay(int32_t underway, Send send);
    void replied(const std::string& result);
    Ptr<BattlePerformance> perf;
    LoadedEntry spellEffect;
    bool isProgress = false;
    bool continueRetryFlg = false; // the last request failed: it is sent again as it was
};
}
