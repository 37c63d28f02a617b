#pragma once
// Rows in which the player chooses the picture for one place: the command cards, the face icon, the portrait.
//
// The ascension stages come first, then the costumes. A quest may force a picture, and while random ones show a mask
// says so.
#include "game/status/servant_status_list_view_manager.h"

namespace engine {
class TextureWidget;
}
namespace game {
class UIRangeLabel;

class ServantStatusPictureRowDraw : public ServantStatusListViewItemDraw {
public:
    WiredList<UICommonButton> charaLevelButtonList; // as many as the layout has
    WiredList<UIRangeLabel> charaLevelTitleRangeLabelList;
    Wired<Sprite> maskSprite;
    Wired<Label> maskInfoLabel;
    Wired<UICommonButton> maskButton;

    void wake() override;
    COMPONENT(ServantStatusPictureRowDraw)

protected:
    using Result = ServantStatusListViewManager::ResultKind;
    struct Choices {
        int32_t now, max;
        const Item::Ids& values;
        const char* explanation; // these two are parts of texts' keys
        const char* mask;
        Result result;
        int32_t stages = 3, perLine = 3;
    };
    virtual Choices choicesOf(const Item& item) const = 0;
    virtual UICommonButton* pictureOf(size_t) { return nullptr; } // acts like the button below it
    void draw(Item& item) override;
    void SetupButton(const Item& item, bool isInit);
    static bool isHidden(const Item& item, int32_t stage, const Choices& choices); // from others' servants
    bool isUsable = true;

private:
    void setup(size_t index, const std::string& caption, bool isSelected, bool isUsable, bool isShown, bool isInit);
    void SetupMask(const Item& item);
    std::string nameOf(const Item& item, int32_t costumeId) const;
};

class ServantStatusListViewItemDrawCommand : public ServantStatusPictureRowDraw {
public:
    WiredList<UICommonButton> commandCardBaseList{5};
    WiredList<TextureWidget> commandCardTextureList{5};
    WiredList<Sprite> commandCardSpriteList{5}, commandCodeSpriteList{5}, commandCardRankSpriteList{5};
    WiredList<Label> powerUpCardValueList{5}; // by how much it was raised

    Kind GetKind() const override { return Kind::COMMAND; }
    void ModifyCommandCard(Item& item) override;
    void ModifyRandomLimitCountSetting(Item& item) override;
    void wake() override;
    COMPONENT(ServantStatusListViewItemDrawCommand)

protected:
    Choices choicesOf(const Item& item) const override;

private:
    bool isStart = false; // the cards' pictures have been loaded
};

class ServantStatusListViewItemDrawPortrait : public ServantStatusPictureRowDraw {
public:
    WiredList<UICommonButton> servantButtonList;
    WiredList<TextureWidget> servantTextureList;
    WiredList<Sprite> servantMaskSpriteList;

    Kind GetKind() const override { return Kind::PORTRAIT; }
    void ModifyStatus(Item& item) override;
    COMPONENT(ServantStatusListViewItemDrawPortrait)

protected:
    Choices choicesOf(const Item& item) const override;
    UICommonButton* pictureOf(size_t i) override { return &servantButtonList[i]; }
};

class ServantStatusListViewItemDrawFace : public ServantStatusPictureRowDraw {
public:
    WiredList<UICommonButton> faceButtonList;
    WiredList<Sprite> faceSpriteList, faceFrameSpriteList;

    Kind GetKind() const override { return Kind::FACE; }
    void ModifyFace(Item& item) override { SetupButton(item, false); }
    COMPONENT(ServantStatusListViewItemDrawFace)

protected:
    Choices choicesOf(const Item& item) const override;
    UICommonButton* pictureOf(size_t i) override { return &faceButtonList[i]; }
    void draw(Item& item) override;
};
}
