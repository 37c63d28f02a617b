#pragma once
// All ways to refill the player's action points, or his raid points: items, command spells and stones. He picks one, is
// asked, and it is done.
//
// Opened for a quest it offers as many of each as the quest needs. The caller hears one result and closes the window
// then; after a refusal the player picks again.
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/masterdata/tables/shop/recover.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/parts/item_icon.h"

namespace game {
class CommandSpellIconComponent;
class RecoverDlgComponent;

class RecoverItemComponent : public BaseMonoBehaviour { // one way
public:
    Wired<ItemIconComponent> itemIconInfo;
    Wired<Label> itemNameLb, itemDetailLb, currentInfoLb, currentNumLb, spendInfoLb, spendNumLb;
    Wired<GameObject> cmdSpellBg, maskImg; // the mask: he has too few
    Wired<CommandSpellIconComponent> cmdSpellIcon;

    // `need`: points that the player must have; 0: as many as there are.
    void SetItemInfo(const Ref<RecoverEntity>& recover, int32_t need, RecoverDlgComponent* owner);
    void OnClickItem();
    COMPONENT(RecoverItemComponent)

private:
    using Target = RecoverEntity::RecoverTarget;
    struct Points {
        int32_t now, most;
    };
    bool isAp() const { return Target(way->target) == Target::AP; }
    Points points() const;
    void setSpell();
    void setItem(int32_t need);
    void setStone();
    void gain(int32_t each, int32_t need, bool isShare);
    std::string spent() const;
    void showGain(bool isShare);

    Ref<RecoverEntity> way;
    Ptr<RecoverDlgComponent> dialog;
    int32_t spendNum = 1, held = 0, recvNum = 0, rate = 0; // the rate in percent of all points; 0: a fixed amount
};

class RecoverDlgComponent : public BaseDialog {
public:
    enum class Result : int32_t { CANCEL, ERROR, RECOVER };
    using CallbackFunc = std::function<void(Result)>;
    Wired<Label> titleLabel, titleDetailLabel;
    Template<RecoverItemComponent> itemListObj;
    Wired<Grid> itemListInfoGrid;
    Wired<ScrollView> scrollView;

    void OpenApRecvItemDlg(int32_t needAp, CallbackFunc callback, bool canMaskTouchClose);
    void OpenRpRecvItemDlg(int32_t needRp, CallbackFunc callback, bool canMaskTouchClose);
    void Close(Callback callback = {});
    bool isListTouchable() const { return bool(callbackFunc) && !isAsking; }
    void requestRecover(const RecoverEntity& way, int32_t num);
    void end(Result result);
    void OnClickClose();
    COMPONENT(RecoverDlgComponent)

private:
    void open(RecoverEntity::RecoverTarget target, int32_t need, CallbackFunc callback, bool canMaskTouchClose);
    void fill();
    RecoverEntity::RecoverTarget target{};
    int32_t need = 0;
    bool isAsking = false; // the server
    CallbackFunc callbackFunc;
};
}
