#pragma once
// The staff roll: names, pictures and lines of two or three columns that rise over the screen, with music and small
// lights. A tap asks whether to leave; its end, reached or not, is a black screen and one callback.
//
// What it shows is a text in its bundle, "credit". Lines that begin with "@" say how, in tenths of a second where they
// mean a time; those between @start and @end are the roll:
//
//     @begine_time=20          before it begins to rise        @default_font_size=24
//     @scroll=600              how long it rises               @default_clearance=12
//     @wait=30                 after that                      @default_text_color=[FFF6DF]
//     @bgm=BGM_EVENT_2         or NULL                         @effect=40~1-3~1   lights: wave~least-most~overlap
//
//     a name in the middle                                     <FontSize=40>~<left>~at the left, larger
//     <column=2>~a part~its maker                              <Image="logo">~width=400~height=120
#include "engine/view/widget.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}

namespace game {
class AssetData;
class EndrolEffectManager;

struct CreditLine {
    std::vector<std::string> columns; // one, two or three
    std::string image;                // instead of them
    int32_t fontSize = 0;
    Pivot pivot = Pivot::Center;
    float width = 0, height = 0, top = 0; // top: how far below the first line's
};
struct Credits {
    explicit Credits(const std::string& text);
    std::vector<CreditLine> lines;
    float height = 0;
    float startWaitTime = 0, endrolTotalTime = 0, endWaitTime = 0; // seconds
    float effectTime = 0, effectOverlap = 0;
    int32_t effectLeast = 0, effectMost = 0;
    std::string bgmName; // empty: none

private:
    void order(const std::string& line);
    CreditLine read(const std::string& line) const;
    std::string coloured(const std::string& text) const;
    bool isInside = false;
    int32_t defaultFontSize = 24, defaultClearance = 8;
    std::string defaultTextColor;
};

class EndrolContentItem : public BaseMonoBehaviour { // one line on the screen
public:
    Wired<Label> textLabel;
    WiredList<Label> columnTextLabel{2}; // left and right of it
    Wired<Sprite> imgSprite;
    void Show(const CreditLine& line);
    COMPONENT(EndrolContentItem)
};

class EndrolRootComponent : public BaseMonoBehaviour {
public:
    static constexpr size_t DISPLAY_OBJECT_NUM = 30;
    static constexpr float MOVE_DISPLAY_HEIGHT = 580;
    Template<EndrolContentItem> contentPref;
    Wired<GameObject> endrolContentParent;
    Wired<EndrolEffectManager> effectManager;

    // The whole of it: loads the roll, shows it below the parent, and calls back behind its end.
    static void Play(GameObject& parent, Callback then);
    void Open(const Ref<AssetData>& assetData, Callback endCallback);
    void OnClickEndrol();
    void StopEndrol();
    COMPONENT(EndrolRootComponent)

private:
    Task roll();
    void place(float risen);
    std::optional<Credits> credits;
    std::vector<Ptr<EndrolContentItem>> items; // take turns
    size_t nextLine = 0;
    std::vector<size_t> shown; // the line of each item
    bool isEnding = false;
    Callback mEndAct;
};
}
