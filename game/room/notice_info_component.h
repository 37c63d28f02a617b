#pragma once
// The page with what the makers have to say: news, contact, terms and rights, and how the game is played.
#include "game/room/my_room_page.h"

namespace engine {
class ScrollView;
class Table;
}
namespace game {

class NoticeInfoComponent : public MyRoomPage {
public:
    Kind kind() const override {
        return {TitleKind::MYROOM_NOTICE,
                Beside::FIGURE_AND_BUTTONS,
                {6, "MYROOM_MENU_NAME_5", "img_myroom_5", "MYROOM_HELP_HELP_EXPLANATION"}};
    }
    bool isThere() const override;
    void setInfomationWebViewInfo(); // the news board
    void setInquiryWebViewInfo();
    void setRulesWebViewInfo() { openTerm("WEB_VIEW_TITLE_TERMS_OF_USE", 2); }
    void setPrivacyWebViewInfo() { openTerm("WEB_VIEW_TITLE_TERMS_OF_PRIVACY", 10); }
    void setCreditWebViewInfo() { openTerm("WEB_VIEW_TITLE_CREDIT", CreditsId); }
    void setRightWebViewInfo() { openTerm("WEB_VIEW_TITLE_RIGHT_NOTATION", 4); }
    void setHelpWebViewInfo();
    void wake() override;
    COMPONENT(NoticeInfoComponent)

private:
    static constexpr int32_t CreditsId = 3;
    void openTerm(const char* title, int32_t termId);
    std::function<void()> begin(); // what to call once the window has closed
};

// The rules of the game, by groups: a tap opens a group, another one a topic's text.
class GameHelpListViewObject : public BaseMonoBehaviour { // a row
public:
    enum class LabelType : int32_t { MAIN, CHILD, TEXT };
    LabelType mLabelType{};
    Wired<Label> mLabel;
    Ptr<GameObject> jianTou; // the arrow
    std::vector<Ptr<GameHelpListViewObject>> childList;

    void init(const std::string& words);
    void OnClickRow();
    void ShowHelpInfo(); // a topic alone, in a window
    COMPONENT(GameHelpListViewObject)

private:
    void open(bool isOpen);
    bool isOpen = false;
};
class GameHelpListViewManager : public MyRoomPage {
public:
    Template<GameHelpListViewObject> mainLabelPrefab, childLabelPrefab, textLabelPrefab;
    Wired<ScrollView> scrollView;
    Wired<Table> parentPrefab;
    Kind kind() const override { return {TitleKind::MYROOM_NOTICE, Beside::NOTHING, {}, 1}; }
    Task enter() override;
    void ShowHelpInfo(const std::string& topic, const std::string& words) const;
    COMPONENT(GameHelpListViewManager)
};
}
