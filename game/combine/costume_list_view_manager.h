#pragma once
// One servant's costumes: which he has, which could be made for him, and how the player gets the right to the others.
#include "game/ui/list/list_view_manager.h"

namespace game {
struct ServantCostumeEntity;
struct UserServantEntity;

class CostumeListViewItem : public ListViewItem {
public:
    enum class Type : int32_t { CLEAR_CONDITION, NOT_CLEAR_CONDITION, NOT_HAVING_RELEASE_ITEM, ALREADY_GET };
    CostumeListViewItem(int32_t index, const Ref<ServantCostumeEntity>& costume, const UserServantEntity& base);
    const Ref<ServantCostumeEntity>& CostumeEntity() const { return costumeEntity; }
    Type ReleaseType() const { return releaseType; }
    bool IsNotHaveReleaseItem() const { return isNotHaveReleaseItem; }
    bool IsHide() const { return isHide; }
    bool SetSortValue(ListViewSort& sort) override;

private:
    Ref<ServantCostumeEntity> costumeEntity;
    Type releaseType{};
    bool isNotHaveReleaseItem = false, isHide = false;
};

class CostumeListViewObject : public ListViewObject {
public:
    Wired<Sprite> faceIcon, releaseStatusInfo;
    Wired<Label> canReleaseMark, costumeNameLb, costumeDetailLb, maskOnText;
    Wired<GameObject> maskSprite;
    void show(const CostumeListViewItem& row);
    COMPONENT(CostumeListViewObject)
};

class CostumeListViewManager : public ListViewManager {
public:
    std::function<void(const Ref<ServantCostumeEntity>& costume)> onCostume; // one that can be made, or could be
    void CreateList(const UserServantEntity& base);
    void OnClickListView(ListViewObject* cell);
    COMPONENT(CostumeListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};
}
