/*
 * Shows a servant's or command code's cards as pages to be swiped, with dots and arrows, and opens
 * one enlarged on a tap. CreateList makes a page for each picture that can be chosen, and each
 * cell draws its page through showCard, which the enlarged view uses as well. The indicator keeps
 * the index of the page in the centre, and the manager reads the selection from it. While random
 * pictures apply, scrolling is locked and manualSelectedIndex keeps the page chosen by hand, so
 * that it can be brought back later.
 */
#include "game/status/chara_graph_list.h"
#include "game/assets/chara_graph_manager.h"
#include "game/common/option_manager.h"
#include "game/figure/chara_graph_texture.h"
#include "game/sound/sound_manager.h"
#include "game/status/enlarged_chara_graph.h"
#include "game/story/script_manager.h"
#include "game/userdata/random_limit_count_manager.h"

namespace game {
FIELDS(ServantStatusCharaGraphListViewObject, charaGraphBase)
FIELDS(ServantStatusCharaGraphListViewIndicator, leftObject, rightObject, pageBaseObject, pageSpriteList)
CALLABLE(ServantStatusCharaGraphListViewIndicator, OnClickLeft, OnClickRight)
FIELDS(ServantStatusCharaGraphListViewManager, enlarged)
CALLABLE(ServantStatusCharaGraphListViewManager, OnClickListView)

static bool isRandomApplied(const ServantStatusListViewItem& info) {
    // Either switch is enough: the servant's own setting or the option for all.
    return info.IsEnableOwnRandomSetting() || OptionManager::GetRandomLimitCountOwn();
}

// ---- a page
// Shows the page's card, made below the base when there is none yet.
static void showCard(Ptr<UICharaGraphTexture>& charaGraph, GameObject& base,
                     const ServantStatusCharaGraphListViewItem& page) {
    constexpr int32_t DEFAULT_DEPTH = ServantStatusCharaGraphListViewObject::DEFAULT_DEPTH;
    auto& info = *page.mainInfo;
    int32_t picture = page.imageLimitCount;
    // Serves the kinds whose arguments end with the depth. An equip's card takes one more flag
    // after it and is therefore made by its own call below.
    auto make = [&](auto&&... who) {
        charaGraph = CharaGraphManager::CreateTexturePrefab(&base, who..., DEFAULT_DEPTH, nullptr);
    };
    // The first source that is set wins, so the order matters. Command codes come before servants
    // and have no picture number. In each case a card that exists gets the new data, and only a
    // missing one is created.
    if (info.UserCommandCode())
        charaGraph ? charaGraph->SetCommand(info.UserCommandCode(), nullptr) : make(info.UserCommandCode());
    else if (info.UserCommandCodeCollection())
        charaGraph ? charaGraph->SetCommand(info.UserCommandCodeCollection(), nullptr)
                   : make(info.UserCommandCodeCollection());
    else if (info.CommandCode())
        charaGraph ? charaGraph->SetCommand(info.CommandCode(), nullptr) : make(info.CommandCode());
    else if (info.UserServant())
        charaGraph ? charaGraph->SetCharacter(info.UserServant(), picture, nullptr) : make(info.UserServant(), picture);
    else if (info.UserServantCollection())
        charaGraph ? charaGraph->SetCharacter(info.UserServantCollection(), picture, nullptr)
                   : make(info.UserServantCollection(), picture);
    else if (info.ServantLeaderData())
        charaGraph ? charaGraph->SetCharacter(info.ServantLeaderData(), picture, nullptr)
                   : make(info.ServantLeaderData(), picture);
    else if (info.EquipTargetData() && charaGraph)
        charaGraph->SetCharacter(info.EquipTargetData(), picture, info.IsNpcFollowerServantEquip(), nullptr);
    else if (info.EquipTargetData())
        charaGraph = CharaGraphManager::CreateTexturePrefab(&base, info.EquipTargetData(), picture, DEFAULT_DEPTH,
                                                            info.IsNpcFollowerServantEquip(), nullptr);
}
void ServantStatusCharaGraphListViewObject::show() {
    if (auto page = GetItem<ServantStatusCharaGraphListViewItem>()) showCard(charaGraph, *charaGraphBase, *page);
}

// ---- dots and arrows
void ServantStatusCharaGraphListViewIndicator::SetIndexMax(int32_t max) {
    // No more dots than there are sprites for; pages beyond them can still be turned to, as turn
    // goes by the list's own count.
    pageMax = std::min(int32_t(pageSpriteList.size()), max);
    SetPageIndex(-1);
    if (pageBaseObject) {
        auto place = pageBaseObject->localPosition();
        // Each further page moves the base 10 to the left: one page leaves x at 0, four put it at
        // -30.
        pageBaseObject->localPosition({10 - 10 * float(pageMax), place.y, place.z});
    }
    showArrows(false, false);
}
void ServantStatusCharaGraphListViewIndicator::SetPageIndex(int32_t index) {
    pageIndex = index;
    // With three pages and index 1 the dots read off, on, off, and the rest are blanked. Index -1
    // lights none.
    for (int32_t i = 0; i < int32_t(pageSpriteList.size()); ++i)
        pageSpriteList[size_t(i)].spriteName(i >= pageMax ? "" : i == index ? "img_slider_on" : "img_slider_off");
}
void ServantStatusCharaGraphListViewIndicator::showArrows(bool isLeft, bool isRight) {
    // In a loop, room on one side is enough for both arrows: on the first page only the right has
    // room, yet the left one shows too, as it leads to the last page.
    bool isLoop = manager && manager->IsLoop();
    if (leftObject) leftObject->isActive(isEnableArrowObj && (isLeft || (isLoop && isRight)));
    if (rightObject) rightObject->isActive(isEnableArrowObj && (isRight || (isLoop && isLeft)));
}
void ServantStatusCharaGraphListViewIndicator::OnModifyCenterItem(ListViewManager& list, ListViewItem* item, bool, bool,
                                                                  bool isLeft, bool isRight) {
    // Set before the arrows are drawn, since showArrows asks the manager whether it loops.
    manager = &list;
    showArrows(isLeft, isRight);
    SetPageIndex(item ? item->Index() : -1);
}
void ServantStatusCharaGraphListViewIndicator::OnModifyPosition(ListViewManager& list, ListViewItem*) {
    bool isTop, isBottom, isLeft, isRight;
    list.GetCanScrollList(isTop, isBottom, isLeft, isRight);
    showArrows(isLeft, isRight);
}
void ServantStatusCharaGraphListViewIndicator::SetActiveArrowObject(bool isActive) {
    isEnableArrowObj = isActive;
    // With a list at hand the arrows are worked out afresh from where it can scroll; before that
    // there is nothing to point at, and both stay hidden.
    if (manager)
        OnModifyPosition(*manager, nullptr);
    else
        showArrows(false, false);
}
void ServantStatusCharaGraphListViewIndicator::turn(int32_t step) {
    if (!manager || pageIndex < 0) return;
    step < 0 ? manager->BackLoopItem() : manager->FowardLoopItem();
    int32_t count = manager->ItemSum(), target = pageIndex + step;
    if (target < 0 || target >= count) {
        if (!manager->IsLoop()) return;
        // The count is added because % keeps a minus sign: with four pages, a step back from 0
        // gives (-1 + 4) % 4 = 3, and a step on from 3 gives 0.
        target = (target + count) % count;
    }
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    manager->MoveCenterItem(target, true);
}

// ---- all pages
ServantStatusCharaGraphListViewIndicator* ServantStatusCharaGraphListViewManager::pages() const {
    // Null when the indicator is missing or of another class, so callers test the result.
    return dynamic_cast<ServantStatusCharaGraphListViewIndicator*>(indicator.get());
}

void ServantStatusCharaGraphListViewManager::CreateList(const Ref<ServantStatusListViewItem>& info) {
    std::vector<int32_t> pictures;
    int32_t selected = 0;
    // An overwritten picture leaves nothing to choose, so it is the only page.
    if (info->IsConvertOverwriteImage()) {
        pictures = {info->ConvertOverwriteCardImageLimitCount()};
    } else if (info->UserGame() && info->UserServantCollection() && info->CardSelectList()) {
        for (int32_t picture : info->CardSelectList()) {
            if (picture < 0) continue;
            // Indices count the pages kept, not the entries of the list, so they are taken just
            // before the push. With {0, -1, 2} and a current picture of 2, the negative entry is
            // skipped and selected becomes 1.
            if (picture == info->CardLimitCount()) selected = int32_t(pictures.size());
            if (picture == info->ManualSetCardLimitCount()) manualSelectedIndex = int32_t(pictures.size());
            pictures.push_back(picture);
        }
    }
    // For everything without a list of choices, and for a list with only negative entries: one
    // page with the current picture.
    if (pictures.empty()) pictures = {info->CardLimitCount()};
    CreateList(int32_t(pictures.size()));
    for (int32_t picture : pictures) itemList.add(make<ServantStatusCharaGraphListViewItem>(ItemSum(), info, picture));
    SortItem(selected);
    SetEnableScroll(*info);
    // As long as nothing is random, the page shown is the one chosen by hand.
    if (RandomLimitCountManager::EnableRandomLimitCount() && !isRandomApplied(*info)) manualSelectedIndex = selected;
}
void ServantStatusCharaGraphListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<ServantStatusCharaGraphListViewObject&>(obj).show();
}
void ServantStatusCharaGraphListViewManager::OnClickListView(ListViewObject* obj) {
    auto page = IsInput() && enlarged ? obj->GetItem<ServantStatusCharaGraphListViewItem>() : nullptr;
    if (!page) return;
    ScriptManager::closeTalk(); // what he says would stand on the picture
    ScriptManager::closeVoiceLabel();
    // The page is captured by reference count, so it outlives a rebuilt list. The empty card makes
    // showCard create a new one below the given base instead of taking the cell's.
    enlarged->Open(*static_cast<ServantStatusCharaGraphListViewObject*>(obj)->charaGraphBase, [page](GameObject& base) {
        Ptr<UICharaGraphTexture> card;
        showCard(card, base, *page);
        return card.get();
    });
}
void ServantStatusCharaGraphListViewManager::SetMode(InitMode mode) {
    IsInput(mode == InitMode::INPUT);
    for (auto cell : ObjectList()) cell->SetInput(IsInput());
}
Ref<ServantStatusCharaGraphListViewItem> ServantStatusCharaGraphListViewManager::GetSelectItem() const {
    return pages() ? GetItem(pages()->GetPageIndex()).as<ServantStatusCharaGraphListViewItem>() : nullptr;
}
Ref<ServantStatusCharaGraphListViewItem>
ServantStatusCharaGraphListViewManager::GetManualSelectItem(const ServantStatusListViewItem& info) const {
    bool isRandom = RandomLimitCountManager::EnableRandomLimitCount() && isRandomApplied(info);
    // A random picture moves the centre page, so while it applies the remembered index tells what
    // was chosen by hand.
    return isRandom ? GetItem(manualSelectedIndex).as<ServantStatusCharaGraphListViewItem>() : GetSelectItem();
}
void ServantStatusCharaGraphListViewManager::SetEnableScroll(const ServantStatusListViewItem& info) {
    // Swiping would change the selection while chance decides it. A collection entry is exempt and
    // can be leafed through in either case.
    bool isAllowed = info.IsCollection() || !isRandomApplied(info);
    scrollView->isEnabled(isAllowed);
    if (pages()) pages()->SetActiveArrowObject(isAllowed);
}

// ---- random pictures
void ServantStatusCharaGraphListViewManager::OnModifySvtRndomOwnSetting(const ServantStatusListViewItem& info) {
    // Called once the setting has changed. The picture is newly random only if the other switch is
    // off: with the option already on, the centre page is a random one and must not be remembered
    // as the choice by hand.
    changeRandom(info, !OptionManager::GetRandomLimitCountOwn() && info.IsEnableOwnRandomSetting());
}
void ServantStatusCharaGraphListViewManager::OnModifyOptionRndomOwnSetting(const ServantStatusListViewItem& info) {
    changeRandom(info, OptionManager::GetRandomLimitCountOwn() && !info.IsEnableOwnRandomSetting());
}
void ServantStatusCharaGraphListViewManager::changeRandom(const ServantStatusListViewItem& info, bool isNewlyRandom) {
    if (!RandomLimitCountManager::EnableRandomLimitCount() || info.IsConvertOverwriteImage()) return;
    // Has to be saved before ChangeImageImmediately moves the centre to another page.
    if (isNewlyRandom) manualSelectedIndex = GetCenterIndex();
    ChangeImageImmediately(info);
}
void ServantStatusCharaGraphListViewManager::ChangeImageImmediately(const ServantStatusListViewItem& info) {
    if (!RandomLimitCountManager::EnableRandomLimitCount()) return;
    bool isRandom = isRandomApplied(info);
    // Back from random: return to the remembered page. -1 means there is none, and the search
    // below looks for the current picture instead.
    if (!isRandom && manualSelectedIndex != -1) {
        MoveCenterItem(manualSelectedIndex, false);
        return;
    }
    for (int32_t i = 0; i < ItemSum(); ++i) {
        if (GetItem(i).as<ServantStatusCharaGraphListViewItem>()->imageLimitCount != info.CardLimitCount()) continue;
        MoveCenterItem(i, false);
        // Without a remembered page, the one found becomes the choice by hand. If no page has the
        // picture, the list stays where it is.
        if (!isRandom) manualSelectedIndex = i;
        return;
    }
}
}
