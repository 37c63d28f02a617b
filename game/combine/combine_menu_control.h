#pragma once
// The base of all panels on which somebody grows. A panel shows whom the player has chosen, what it costs and what
// comes of it, and says whether that is possible now.
//
// A derived panel works this out in preview(), and tells CombineGrowth what to ask, to send and to show. Prices are
// worked out anew whenever they are shown and before the player is asked, so a campaign that has ended is no longer
// promised.
#include "game/combine/combine_effect_component.h"
#include "game/combine/combine_root_component.h"
#include "game/combine/combine_servant_list_menu.h"
#include "game/combine/set_rarity_dialog_control.h"
#include "game/masterdata/tables/event/event_tutorial.h"

namespace engine {
class ScaleTween;
}
namespace game {
class EventNoticeControl;
class LimitCntUpItemComponent;
class UICharaGraphTexture;
class UITouchPress;

struct CombineGrown { // what a result tells of
    Ref<UserServantEntity> before;
    int32_t collectionLv = 0, collectionLimitCnt = 0; // the highest that the player had had of him
    std::string reply{};
};

class CombineMenuControl : public BaseMonoBehaviour {
public:
    using State = CombineRootComponent::State;
    using ListType = CombineServantListViewItem::Type;
    using OpenType = EventTutorialMaster::OpenType;
    using Reply = std::function<void(const std::string& reply)>;
    using Shown = std::function<void(bool)>;
    static constexpr Colour GUIDANCE{0.561f, 0.902f, 1, 1}, SHORT{0.92f, 0.25f, 0.3f, 1};

    State type{};
    Ptr<CombineRootComponent> combineRootComponent;
    Wired<UITouchPress> baseTouch;         // his place: a tap chooses, a long press tells all about him
    Wired<UICharaGraphTexture> charaGraph; // who is chosen
    Wired<GameObject> baseSelectInfoLb;    // in his place: that somebody is to be chosen
    std::string promptWords;               // the text that says whom, where "somebody" isn't enough
    Wired<Label> detailInfoLb;             // what to do next, or why it can't be done
    Wired<Label> haveQpLb, qpLb;
    Wired<UICommonButton> combineBtn;
    Wired<ScaleTween> combineTxtImg; // what it says beckons while it can be done
    Ptr<GameObject> helpBtn, conductionWireInfo;
    Ptr<Label> conductionWireLabel, conductionButtonLabel;
    Ptr<Sprite> bgTxtSprite;             // lettering behind it
    Ptr<EventNoticeControl> eventNotice; // campaigns that count for him
    WiredList<LimitCntUpItemComponent> itemInfoList;

    // ---- for the scene
    void Open(); // nobody is chosen; shows what the player should know the first time
    void Close();
    // Whom it is about, from now on; nothing: nobody. His row may have changed meanwhile.
    void SetBase(const Ref<UserServantEntity>& base);
    const Ref<UserServantEntity>& Base() const { return baseUserServantEntity; }
    virtual Ref<UserServantEntity> current(int64_t userSvtId) const; // his row as it is now
    bool IsExeCombine() const { return isExeCombine; }
    int32_t SpendQp() const { return spendQpVal; } // as it is shown
    virtual bool Back() { return false; }          // true: a step back within the panel

    // ---- for CombineGrowth, once it IsExeCombine()
    virtual bool isGuestAsked() const { return false; } // warns before somebody grows who leaves with an event
    virtual bool isStillOpen() const { return true; }   // asked again after each question
    virtual std::vector<CombineQuestion> questions() const = 0;
    virtual void confirm(Shown tell) { tell(true); } // what a question alone can't ask, before them
    virtual void request(Reply tell) = 0;
    virtual int32_t shows() const { return 1; } // results, one after the other; 0: the panel itself shows it
    virtual Task showGrown(std::string reply);
    virtual Ref<UserServantEntity> growing(int32_t show, const Ref<UserServantEntity>& before) const; // as it begins
    virtual CombineFeed feed(int32_t show) const = 0;
    virtual void openResult(int32_t show, const CombineGrown& grown, Shown tell) = 0;
    virtual bool isFinished(const UserServantEntity& base) const = 0; // he can grow no more here

    // ---- called by name
    void OnClickHelp();
    void OnClickConductionWire(); // to the panel that is needed first
    void OnClickExecute();
    void wake() override;
    COMPONENT(CombineMenuControl)

protected:
    virtual OpenType GetTutorialOpenType() const = 0;
    virtual ListType baseList() const { return {}; }
    virtual void OnClickBase();               // leads to who can be chosen
    virtual const char* guidance() const = 0; // the text that asks for somebody
    virtual void preview() = 0;               // of Base()
    virtual void clear() {}                   // nobody is chosen

    struct Cost {
        int32_t qp = 0;
        List<int32_t> itemIds{}, itemNums{};
    };
    // Shows the price, and whether the player can pay. An obstacle, the key of a text, bars the way whatever it costs.
    void setCost(const Cost& cost, const char* obstacle = nullptr);
    void setMessage(const std::string& message, bool isGuidance);
    void showDeed(const char* key); // on the large button: the text that says what it does now
    void offer(State kind, const char* message, const char* button); // the way to another panel, for the same servant
    void block(const char* key);                                     // nothing to do now: says why, without a price
    int32_t spendQpVal = 0;

private:
    void reset();
    void watchCampaigns(); // what they gave is gone from the preview as soon as one ends
    void explain();
    void setExecutable(bool on);
    Ref<UserServantEntity> baseUserServantEntity;
    State wire{};
    bool isExeCombine = false;
};
}
