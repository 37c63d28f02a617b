#pragma once
// What the panels and the question before a growth show of what is used up: items with how many are needed and held,
// and cards side by side.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/icon_kind.h"

namespace engine {
class Label;
}
namespace game {
struct UserServantEntity;
class ItemIconComponent;
class ServantFaceIconComponent;
class UIIconLabel;

class LimitCntUpItemComponent : public BaseMonoBehaviour {
public:
    Wired<ItemIconComponent> itemIconComp;
    Wired<Label> needTitleLb, needNumLb, haveTitleLb, haveNumLb;

    void setLimitUpItemInfo(int32_t itemId, int32_t needNum);
    bool checkItemNum() const { return isItemNum; } // the player holds enough
    int32_t getItemId() const { return currentItemId; }
    void OnClickItem(); // tells what it is
    COMPONENT(LimitCntUpItemComponent)

private:
    int32_t currentItemId = 0;
    bool isItemNum = false;
};

class MaterialSvtInfo : public BaseMonoBehaviour {
public:
    using Clicked = std::function<void(int64_t userSvtId)>;
    Wired<ServantFaceIconComponent> svtFaseIconComp;
    Wired<UIIconLabel> deviceLabel; // below its own level, where it is used up for a treasure device
    Wired<Label> statusLb;          // a word about it
    Wired<GameObject> equipSprite;  // somebody wears it
    Clicked clicked, held;

    void setMaterialSvtInfo(const Ref<UserServantEntity>& card, bool isForDevice, const std::string& word, bool isWorn);
    void wake() override;
    COMPONENT(MaterialSvtInfo)

private:
    int64_t selectUsrSvtId = 0;
};

// Cards in rows, as large as they fit.
class MaterialSvtGrid : public BaseMonoBehaviour {
public:
    Template<MaterialSvtInfo> svtFaceInfo;
    Vec2 face{128, 176};                    // the size of one
    MaterialSvtInfo::Clicked clicked, held; // none: they only look
    // What is said about a card. By itself it tells of copies for a treasure device which the player has raised.
    std::function<std::string(const UserServantEntity& card)> wordOn;

    void Set(const List<int64_t>& userSvtIds, IconKind value);
    float Width() const { return width; } // of what it shows, as it is seen
    COMPONENT(MaterialSvtGrid)

private:
    float width = 0;
    std::vector<Ptr<GameObject>> shown;
};
}
