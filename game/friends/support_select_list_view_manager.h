#pragma once
// Support decks, one to a page: those of the player, or what somebody else lends.
//
// What the finger does at a place goes to the menu (SupportSelectMenu). The decks are the screen's, which changes them
// and calls Redisp().
#include "game/friends/support_select_menu.h"
#include "game/friends/support_select_object.h"
#include "game/ui/list/list_view_manager.h"
#include "game/ui/list/page_indicator.h"

namespace game {
class SupportSelectListViewIndicator;

class SupportSelectListViewItem : public ListViewItem {
public:
    SupportSelectListViewItem(int32_t index, const Ref<SupportServantData>& data)
        : ListViewItem(index),
          supportServantData(data) {}
    Ref<SupportServantData> supportServantData;
};

// A page: the places of one deck, each below the sign of its class.
class SupportSelectListViewObject : public ListViewObject {
public:
    WiredList<SupportSelectObject> supportSelectObject{9};
    WiredList<Sprite> classIconSpriteList{9};
    Wired<Label> explanationLb;

    void show(const EventCampaignMaster::Rows& campaigns);
    void UpdateExplanationLabel();
    void SetDragPrefab(GameObject* dragPrefab);
    COMPONENT(SupportSelectListViewObject)
};

class SupportSelectListViewManager : public ListViewManager {
public:
    using Decks = std::vector<Ref<SupportServantData>>;
    void CreateList(const Decks& decks, int32_t mainDeckIdx); // empty entries have no page
    void Redisp();
    void SetAbleToSwapDrag(bool flag);
    bool GetAbleToSwapDrag() const { return ableToSwapDragObj; }
    void SetActiveDragSwapGuide(bool flag);
    void ItemDragStart() override;
    void ItemDragEnd() override;
    bool IsDragging() const { return isDragging; } // or still on its way to its new place

    std::function<void(SupportSelectMenu::ResultKind, int32_t deckNum, int32_t classPos)> report; // what was tapped
    std::function<void(int32_t from, int32_t to)> swap; // places of the deck in the middle whose equipment changes
    COMPONENT(SupportSelectListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    template<class Visit> void eachPage(Visit visit) const {
        for (auto cell : ObjectList()) visit(static_cast<SupportSelectListViewObject&>(*cell));
    }
    SupportSelectListViewIndicator* pages() const;
    Ref<SupportSelectListViewItem> GetOpenItem() const;
    EventCampaignMaster::Rows eventFriendPoints;
    bool ableToSwapDragObj = false, isDragging = false;
};

// Around the pages: marks, arrows, and the deck's name.
class SupportSelectListViewIndicator : public PageIndicator {
public:
    Wired<Label> selectNameLabel;
    Wired<GameObject> turnObject; // all that leads to other pages
    std::function<void()> onTurn;

    void DrawPartyInfo(const SupportServantData& deck);
    void OnModifyCenterItem(ListViewManager& manager, ListViewItem* item, bool isTop, bool isBottom, bool isLeft,
                            bool isRight) override;
    COMPONENT(SupportSelectListViewIndicator)
};
}
