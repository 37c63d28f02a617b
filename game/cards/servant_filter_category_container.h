#pragma once
// What filter menus are made of: titled groups of choices, one below the other.
//
//     auto& group = *createObject("CommonUI/Sort/Category", content)->get<ServantFilterCategoryContainer>();
//     group.Init(category);
//     group.add(sort, kind, [this](auto kind) { … });
//     group.Layout(isLast);
#include "game/common/base_mono_behaviour.h"
#include "game/ui/list/list_view_sort.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace game {
// One choice, lit while it is on. Whoever owns it changes the state and refreshes it.
class ServantFilterButtonControl : public BaseMonoBehaviour {
public:
    static constexpr const char *SPRITE_NAME_ENABLE = "btn_bg_03", *SPRITE_NAME_DISABLE = "btn_bg_04";
    Wired<Label> buttonText;
    void Init(const std::string& text, std::function<bool()> isSelected, std::function<void()> onClickFilter);
    bool IsSelected() const { return isSelected && isSelected(); }
    void RefreshButtonSelectState();
    void SetButtonEnable(bool isEnable);
    COMPONENT(ServantFilterButtonControl)

private:
    std::function<bool()> isSelected;
};

class ServantFilterCategoryContainer : public BaseMonoBehaviour {
public:
    static constexpr float LINE_SPRITE_DIFF_Y = 1.5f, WIDGET_HEIGHT_DIFF = 5;
    Wired<Label> titleLabel;
    Wired<Grid> grid;
    Wired<Sprite> lineSprite; // below the group, unless it is the last
    void Init(ListViewSort::FilterCategoryKind categoryKind);
    void Init(const std::string& title);
    ServantFilterButtonControl& add();
    ServantFilterButtonControl& add(const Ref<ListViewSort>& targetSort, ListViewSort::FilterKind filterKind,
                                    std::function<void(ListViewSort::FilterKind)> onClickFilter);
    void Layout(bool isLast);
    Vec3 BottomPosition() const; // where the next group goes
    COMPONENT(ServantFilterCategoryContainer)

private:
    int32_t height = 0;
};
}
