#pragma once
// Lets the player choose among the running events. With a single one the header goes straight to it.
#include "game/header/title_info_control.h"
#include "game/ui/common/base_dialog.h"

namespace engine {
class ScrollView;
}
namespace game {
class EventBannerWindowScrollItem : public BaseMonoBehaviour {
public:
    Wired<Sprite> mBannerSp;
    Wired<Label> nameLabel; // of an event without a banner
    Wired<NoticeNumberComponent> mNoticeNumber;

    void Setup(const TitleInfoControl::EventEndTimeInfo& info);
    bool IsGrayOut() const; // there is nothing left to do in it
    void OnClickItem();
    COMPONENT(EventBannerWindowScrollItem)

private:
    TitleInfoControl::EventEndTimeInfo mEventEndTimeInfo;
};

class EventBannerWindow : public BaseDialog {
public:
    static constexpr size_t OPEN_POSSIBLE_COUNT = 2;
    Wired<Label> titleLabel, titleDetailLabel;
    Wired<Grid> grid;
    Ptr<ScrollView> scrollView;
    Template<EventBannerWindowScrollItem> itemPrefab;

    void Setup(const std::vector<TitleInfoControl::EventEndTimeInfo>& infos);
    void Open(Callback opened = {});
    int32_t GetNowEventId() const; // the only event; 0: there is a choice, or none
    void OnClickClose();
    std::string closeBtnPath() const override { return "BaseWindow/CloseBtn"; }
    COMPONENT(EventBannerWindow)

private:
    std::vector<Ptr<EventBannerWindowScrollItem>> mScrollItems;
    int32_t mNowEventId = 0;
};
}
