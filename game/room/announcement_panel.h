#pragma once
// The news board in the window for web pages: four kinds of announcements, six on a page, and banners beside them.
//
// The first ones came with the login; further pages are asked for when the player turns to them.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/json_manager.h"

namespace engine {
class Grid;
class Label;
class ProgressBar;
class ScrollView;
class TextureWidget;
class WebRequest;
}
namespace game {
class ScrollPageIndicator;
class UICommonButton;

struct AnnouncementData : Record {
    int32_t id = 0, type = 0, is_new = 0; // the type is a ToggleState
    std::string title, url, imgurl, addtime;
    REFLECTED(AnnouncementData)
};

class MessageItem : public BaseMonoBehaviour { // a row
public:
    Wired<Label> m_time, m_title;
    Wired<GameObject> m_new;
    void SetItem(const Ref<AnnouncementData>& entry);
    void OnClickRow();
    COMPONENT(MessageItem)

private:
    Ref<AnnouncementData> data;
};
class BannerScrollViewItem : public BaseMonoBehaviour {
public:
    Wired<TextureWidget> picture;
    BannerScrollViewItem();
    ~BannerScrollViewItem() override;
    void SetItem(const Ref<AnnouncementData>& entry);
    void Click();
    void enable() override;
    COMPONENT(BannerScrollViewItem)

private:
    Task load();
    Ref<AnnouncementData> data;
    std::unique_ptr<WebRequest> request;
};

class AnnouncementPanel : public BaseMonoBehaviour {
public:
    enum class ToggleState : int32_t { gonggao, weihu, gengxing, guzhang, SUM }; // news, maintenance, updates, faults
    static constexpr int32_t MsgMaxNum = 6;
    WiredList<MessageItem> m_MsgItems{MsgMaxNum};
    WiredList<UICommonButton> m_toggleList{int32_t(ToggleState::SUM)};
    WiredList<GameObject> m_markNewGam{int32_t(ToggleState::SUM)};
    Wired<GameObject> m_qianyiyeBtn, m_houyiyeBtn; // a page back, a page on
    Wired<Label> pageLabel, emptyLabel;
    Wired<ScrollView> bannerView;
    Wired<Grid> m_BannerGrid;
    Template<BannerScrollViewItem> m_Item;
    Wired<ScrollPageIndicator> bannerDots; // one for each banner, when there are more than can be seen
    Wired<ProgressBar> bannerPlace;        // how far he has moved them

    void Show();                                                 // from the first page
    void Open(const std::string& title, const std::string& url); // what a row or a banner tells of
    void SetToggleState(ToggleState state);
    void OnClickNews() { tap(ToggleState::gonggao); }
    void OnClickMaintenance() { tap(ToggleState::weihu); }
    void OnClickUpdates() { tap(ToggleState::gengxing); }
    void OnClickFaults() { tap(ToggleState::guzhang); }
    void QianyiyeBtn() { turn(-1); }
    void HouyiyeBtn() { turn(1); }
    void OnScrollBanners();
    COMPONENT(AnnouncementPanel)

private:
    struct Category {
        std::map<int32_t, List<Ref<AnnouncementData>>> pages; // those that are known
        int32_t count = 1;
    };
    Category& now() { return categories[size_t(state)]; }
    void tap(ToggleState chosen);
    void turn(int32_t by);
    void go(int32_t page);
    void RequestCallback(ToggleState asked, int32_t askedPage, const std::string& reply);
    void UpdateMessageContent();
    std::array<Category, size_t(ToggleState::SUM)> categories;
    ToggleState state = ToggleState::gonggao;
    int32_t m_currentPage = 0;
};
}
