#pragma once
// What the pages with grids of things have in common: a tap on a cell tells more of it, a button changes between what
// was dropped and what the player owns, and newcomers among the things are presented after the page.
#include "game/stage/results/result_data.h"
#include "game/stage/results/result_page.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class BattleViewItemlistComponent;

class ResultItemPage : public ResultPage {
public:
    Wired<BattleViewItemlistComponent> itemWindow;
    Wired<GameObject> touchNextRoot; // goes on
    Wired<Sprite> showModeChangeButton;
    Wired<Label> titleConfLabel; // that a tap tells more
    int32_t itemColumnCount = 0;

    void Init(const char* hint = "BATTLE_RESULTITEM_TITLECONF");
    Ref<BattleDropItem> getNewDrop(); // the next newcomer, once; or nothing
    void showServantDialog();
    void showItemDialog();
    void showCommandCodeDialog();
    void showEventPointBuffDialog();
    void OnClickSwitchShowMode();
    void OnClickNext();
    COMPONENT(ResultItemPage)

protected:
    using Items = List<Ref<BattleDropItem>>;
    static std::vector<Ref<BattleDropItem>> newcomers(const Items& items);
    void fillGrid(const Items& items);
    void open();
    void close(std::function<void()> closed);
    std::vector<Ref<BattleDropItem>> newDroplist;

private:
    void setShowConf(const Ref<BattleDropItem>& item);
    void showItem(const std::string& name, const std::string& detail);
    std::function<void()> dialogClosed();
    Ref<BattleDropItem> chosen_;
    bool isShowPossessionNum = false;
};
}
