/*
 * Fills the board from the JSON kept in the preferences, sorting its entries by type into pages
 * for each tab. Tabs and page buttons both end in `go`, which draws a known page or asks the
 * server for it; RequestCallback stores the reply under the tab it was asked for and draws it if
 * that tab is still chosen. Rows and banners hold their own entry and open its page through the
 * panel above them. Pages count from 0 here and from 1 on the server.
 */
#include "game/room/announcement_panel.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/device/web_request.h"
#include "engine/view/bars.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/texture_widget.h"
#include "game/common/manager_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/net/network_manager.h"
#include "game/net/requests/announcement_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/scroll_page_indicator.h"
#include "game/ui/common/web_page.h"
#include "game/ui/common/web_view_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
REFLECT(AnnouncementData, id, type, is_new, title, url, imgurl, addtime)
FIELDS(MessageItem, m_time, m_title, m_new)
CALLABLE(MessageItem, OnClickRow)
FIELDS(BannerScrollViewItem, picture)
CALLABLE(BannerScrollViewItem, Click)
FIELDS(AnnouncementPanel, m_MsgItems, m_toggleList, m_markNewGam, m_qianyiyeBtn, m_houyiyeBtn, pageLabel, emptyLabel,
       bannerView, m_BannerGrid, m_Item, bannerDots, bannerPlace)
CALLABLE(AnnouncementPanel, OnClickNews, OnClickMaintenance, OnClickUpdates, OnClickFaults, QianyiyeBtn, HouyiyeBtn,
         OnScrollBanners)

static std::string addressOf(const std::string& url) {
    // A path such as "/news/1" is put behind the development address if one is set; everything
    // else goes through resolveAddress.
    auto& base = ManagerConfig::DevelopGonggaoAddress();
    return url.starts_with("/") && !base.empty() ? base + url
                                                 : resolveAddress(url, NetworkManager::getWebViewFullAddress(""));
}
// A missing or wrongly typed list gives an empty one, so callers needn't check.
static List<Ref<AnnouncementData>> entriesOf(const Value& board, const char* name) {
    auto entries = List<Ref<AnnouncementData>>::empty();
    auto list = board.find(name);
    if (!list || !list->isArray()) return entries;
    for (auto& one : list->items()) {
        try {
            if (one) entries.add(JsonManager::Deserialize<AnnouncementData>(one));
        } catch (const std::exception& failure) { // the others can be read all the same
            log::warn(std::string("an announcement can't be read: ") + failure.what());
        }
    }
    return entries;
}

// ---- a row, and a banner
void MessageItem::SetItem(const Ref<AnnouncementData>& entry) {
    data = entry;
    // A row without an entry is hidden; OnClickRow reads `data` unchecked and relies on that.
    gameObject().isActive(bool(entry));
    if (!entry) return;
    m_time->text(entry->addtime);
    m_title->text(entry->title);
    m_new->isActive(entry->is_new == 1);
}
void MessageItem::OnClickRow() { gameObject().getAbove<AnnouncementPanel>()->Open(data->title, data->url); }

// Both are defined here because the header only declares WebRequest, and the unique_ptr needs the
// whole type to destroy it.
BannerScrollViewItem::BannerScrollViewItem() = default;
BannerScrollViewItem::~BannerScrollViewItem() = default;
void BannerScrollViewItem::SetItem(const Ref<AnnouncementData>& entry) {
    data = entry;
    run(load());
}
void BannerScrollViewItem::enable() { // it may have been hidden before its picture had come
    // `data` is still null if this runs before SetItem.
    if (data && !picture->mainTexture()) run(load());
}
Task BannerScrollViewItem::load() {
    auto address = addressOf(data->imgurl);
    request = std::make_unique<WebRequest>(WebRequest::Order{.url = address});
    co_await until([this] { return request->isDone(); });
    // After a failed download or an unreadable picture the texture stays unset, so `enable` will
    // try again the next time.
    if (auto texture = request->isSuccess() ? Texture::fromFile(request->bytes(), address) : Ptr<Texture>())
        picture->mainTexture(texture);
    request.reset();
}
void BannerScrollViewItem::Click() { gameObject().getAbove<AnnouncementPanel>()->Open(data->title, data->url); }

// ---- the board
void AnnouncementPanel::Show() {
    // If nothing usable was stored, an empty dictionary takes its place and the board comes up
    // without entries.
    auto login = JsonManager::getDictionary(engine::Preferences::plain().getText("announcement"));
    auto stored = login ? login.find("announcement") : nullptr;
    auto board = stored && stored->isDictionary() ? *stored : Value::dictionary();
    categories = {};
    std::array<int32_t, size_t(ToggleState::SUM)> counts{};
    bool hasNewFault = false; // which marks its tab, whatever the server says
    for (auto& entry : entriesOf(board, "dataList")) {
        // The type is used as an index into both arrays below, so one out of range has to be
        // dropped first.
        if (entry->type < 0 || entry->type >= int32_t(ToggleState::SUM)) continue; // some belong to other screens
        hasNewFault |= ToggleState(entry->type) == ToggleState::guzhang && entry->is_new == 1;
        auto& category = categories[size_t(entry->type)];
        // The count before this entry decides its page: the sixth gives 5 / 6 = 0, the seventh 6 /
        // 6 = 1.
        auto page = counts[size_t(entry->type)]++ / MsgMaxNum;
        auto& rows = category.pages[page];
        if (!rows) rows = List<Ref<AnnouncementData>>::empty();
        rows.add(entry);
        category.count = page + 1;
    }
    // Only the first tab takes its number of pages from the stored board, and never fewer than
    // were filled above. Pages counted but not stored are asked for on turning.
    categories[0].count = std::max(categories[0].count, script::number(board, "maxPage", 0));
    auto flags = script::split(script::text(board, "markShowNew").value_or(""), ',');
    // The flags follow the order of the tabs: "1,0,0,1" marks the first and the last. A short list
    // leaves the rest unmarked.
    for (size_t i = 0; i < m_markNewGam.size(); ++i) {
        bool isFaults = ToggleState(i) == ToggleState::guzhang;
        m_markNewGam[i].isActive((i < flags.size() && flags[i] == "1") || (isFaults && hasNewFault));
    }

    for (auto banner : std::vector(m_BannerGrid->gameObject().children())) {
        banner->isActive(false); // it leaves with this frame, its place now
        destroy(banner);
    }
    for (auto& entry : entriesOf(board, "bannerList"))
        createObject(&m_Item.seed(*this), &m_BannerGrid->gameObject())->get<BannerScrollViewItem>()->SetItem(entry);
    m_BannerGrid->reposition();
    // The grid has to be laid out first, as the view is put back to the start of the new banners.
    bannerView->resetPosition();
    auto count = m_BannerGrid->childList().size();
    bannerDots->CreateIndicator(bannerView->shouldMoveVertically() ? int32_t(count) : 0);
    bannerPlace->onChange.set(this, "OnScrollBanners");
    bannerDots->onPageChange = [this, count](int32_t banner) {
        // The first banner is at 0 and the last at 1: of five, index 2 lies at 2 / 4 = 0.5.
        bannerView->setDragAmount(0, float(banner) / float(count - 1));
    };
    SetToggleState(ToggleState::gonggao);
}
void AnnouncementPanel::OnScrollBanners() {
    auto last = std::max(0, int32_t(m_BannerGrid->childList().size()) - 1);
    // The way back, rounded to the nearest banner: with five, 0.6 gives 2.4 and so index 2. An
    // empty grid counts as 0 rather than -1.
    bannerDots->UpdateIndicator(int32_t(std::lround(bannerPlace->value() * float(last))));
}
void AnnouncementPanel::Open(const std::string& title, const std::string& url) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    WebViewManager::OpenOverBoard(title, addressOf(url));
}
void AnnouncementPanel::tap(ToggleState chosen) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    SetToggleState(chosen);
}
void AnnouncementPanel::SetToggleState(ToggleState chosen) {
    // Set before `go`, which finds its pages through `now()` and thus through `state`.
    state = chosen;
    for (size_t i = 0; i < m_toggleList.size(); ++i)
        m_toggleList[i].get<Sprite>()->spriteName(i == size_t(state) ? "tab_on" : "tab");
    go(0);
}
void AnnouncementPanel::turn(int32_t by) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // A tab's count never falls below 1, so the upper bound is at least 0, as std::clamp requires.
    go(std::clamp(m_currentPage + by, 0, now().count - 1));
}
// A page that isn't known yet is shown once it has come; until then, and after a refusal, the present one stays.
void AnnouncementPanel::go(int32_t page) {
    if (now().pages.contains(page) || (page == 0 && now().count == 0)) {
        m_currentPage = page;
        return UpdateMessageContent();
    }
    // After a change of tab the rows still show the other tab's entries, so an unknown first page
    // is drawn empty until its reply comes.
    if (page == 0) {
        m_currentPage = 0;
        UpdateMessageContent();
    }
    // The tab and page are captured by value, since the player may have chosen others before the
    // reply arrives.
    NetworkManager::getRequest<AnnouncementRequest>(whileAlive([this, asked = state, page](const std::string& reply) {
        RequestCallback(asked, page, reply);
    }))->beginRequest(int32_t(state), page + 1);
}
void AnnouncementPanel::RequestCallback(ToggleState asked, int32_t askedPage, const std::string& reply) {
    auto answer = JsonManager::getDictionary(reply);
    auto board = answer ? answer.find("announcement") : nullptr;
    if (!board || !board->isDictionary()) return;
    auto& category = categories[size_t(asked)];
    // A reply for page 3 is stored under 2. Without a page number the asked one is assumed, and
    // anything below 1 counts as the first.
    auto page = std::max(script::number(*board, "currentPage", askedPage + 1), 1) - 1;
    // The count always covers the page just received, even if the server names a smaller maximum.
    category.count = std::max(script::number(*board, "maxPage", category.count), page + 1);
    // Stored even if another tab is open by now, so coming back to this page needs no new request.
    category.pages[page] = entriesOf(*board, "dataList");
    if (asked != state) return; // he has gone on
    m_currentPage = page;
    UpdateMessageContent();
}
void AnnouncementPanel::UpdateMessageContent() {
    auto known = now().pages.find(m_currentPage);
    auto count = known == now().pages.end() ? 0 : known->second.size();
    // A page with four entries gives the last two rows null, which hides them; an unknown page
    // hides all six.
    for (size_t i = 0; i < m_MsgItems.size(); ++i) m_MsgItems[i].SetItem(i < count ? known->second[i] : nullptr);
    m_qianyiyeBtn->isActive(m_currentPage > 0);
    m_houyiyeBtn->isActive(m_currentPage + 1 < now().count);
    pageLabel->text(now().count > 1 ? formatText("{0}/{1}", m_currentPage + 1, now().count) : "");
    emptyLabel->text(count ? "" : text("ANNOUNCEMENT_EMPTY"));
}
}
