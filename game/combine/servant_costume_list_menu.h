#pragma once
// Servants with costumes, from whom the player chooses one to make a costume for. Those whom he hasn't got are listed
// too when he already has the right to one of theirs.
#include "game/cards/card_list_view_manager.h"

namespace game {
struct ServantCostumeItemInfo {                                          // of a servant's costumes
    bool isCanRelease = false;                                           // one could be made now
    int32_t allCostumeNum = 0, releaseCostumeNum = 0, releasableNum = 0; // that he has, and to which there is a right
    bool isHide = false;
    int32_t notHavingCostumeNum() const { return allCostumeNum - releaseCostumeNum; }
    int32_t notHavingReleaseItemNum() const { return notHavingCostumeNum() - releasableNum; }
    ServantCostumeItemInfo() = default;
    ServantCostumeItemInfo(int32_t svtId, const UserServantEntity* owned);
};

class ServantCostumeListViewItem : public CardListViewItem {
public:
    ServantCostumeListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use,
                               const ServantCostumeItemInfo& info, int64_t baseId);
    bool IsOwned() const { return userServantEntity->id > 0; }
    bool IsBase() const override { return isBaseSvt; }
    bool IsCanNotSelect() const override;
    CardNotice Notice() const override;
    std::string Status() const; // what could be done now
    void Modify() override;
    bool IsMatchFilter(ListViewSort& sort) override;
    bool SetSortValue(ListViewSort& sort) override;

protected:
    void setGroup(const ListViewSort& sort) override;
    Key keyOf(ListViewSort& sort) override;

private:
    bool isHeroineLeave() const;
    ServantCostumeItemInfo info;
    bool isBaseSvt;
};

class ServantCostumeListViewObject : public CardListViewObject {
public:
    Wired<Label> statusTxtLabel;
    void show() override;
    COMPONENT(ServantCostumeListViewObject)
};

class ServantCostumeListViewManager : public CardListViewManager {
public:
    void CreateList(const Ref<UserServantEntity>& base);
    COMPONENT(ServantCostumeListViewManager)
};

class ServantCostumeListMenu : public BaseMonoBehaviour {
public:
    Wired<ServantCostumeListViewManager> svtCostumeListManager;
    std::function<void(const Ref<UserServantEntity>& base)> onBase; // nothing: whom he had chosen, he gives back
    std::function<void(const Ref<UserServantEntity>& card)> onHold;

    void Open(const Ref<UserServantEntity>& base);
    void Modify(bool isChanged);
    void StatusRequest(const std::function<void()>& then) { then(); } // nothing waits here
    void IsInput(bool on) { svtCostumeListManager->IsInput(on); }
    void Close();
    COMPONENT(ServantCostumeListMenu)
};
}
