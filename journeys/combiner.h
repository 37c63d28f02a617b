/*
 * Goes through the strengthening of servants and equipment by touch alone, with each step waiting
 * for what the one before has brought to the screen. A journey opens the menu, then a panel,
 * chooses the card to be strengthened, picks one to use up, agrees to the questions and watches
 * the result until the panel is back. Nothing is kept between the calls, so their order is held
 * only by what the screen shows. The guided first visit is a walk of its own that passes through
 * the same controls.
 */
#pragma once
// Whoever makes his servants stronger: the menu, its panels, and what they ask.
#include "engine/view/pointer.h"
#include "game/cards/card_list_view_manager.h"
#include "game/ui/common/common_ui.h"
#include "journeys/account_book.h"

namespace journeys {
struct Combiner : virtual Journey {
    void choose(int32_t svtId, int32_t lv = 0) { // of this level, or the first in the list
        tap("baseTouch");
        auto cell = [=, this]() -> GameObject* {
            for (auto shown : all("CombineServantListMenu/servantFaceIcon")) {
                auto card = shown->getAbove<game::CardListViewObject>()->GetItem<game::CardListViewItem>();
                // With lv 0 the level isn't compared, so of several cards of one servant the first
                // in the list is taken.
                if (card && card->SvtId() == svtId && (!lv || card->Level() == lv)) return shown;
            }
            return nullptr;
        };
        tap(cell, "the card of " + std::to_string(svtId));
    }
    void pick(const std::string& menu = "CombineServantListMenu") { // the first that can be used up
        auto cell = [&]() -> GameObject* {
            for (auto shown : all(menu + "/servantFaceIcon")) {
                auto card = shown->getAbove<game::CardListViewObject>()->GetItem<game::CardListViewItem>();
                if (card && !card->IsCanNotSelect() && isOpen(*shown)) return shown; // others wait below
            }
            return nullptr;
        };
        tap(cell, "a card to use up");
        // Counts on this being the first card picked since the list was opened: with a second one
        // the number would begin with 2, and the wait would fail.
        waitUntil([this] { return read("CombineViewInfo/selectInfoLabel").starts_with("1"); }, "the card's number");
    }
    void agree() { // to each question
        tap("SetRarityDialogControl/decideButton");
        // A further question needs a moment to appear. The loop ends at the first pause after
        // which none is open.
        wait(0.6);
        while (tapIfOpen("SetRarityDialogControl/decideButton")) wait(0.6);
    }
    void watch(const std::string& then) { // the result, or several, until the panel is there again
        auto screen = "CombineResultEffectComponent/screen";
        waitUntil([&] { return canTouch(screen); }, "the result", Line::current(), 30);
        // A turn that has tapped a result never counts as the end, so several results are tapped
        // away one by one. Only when none is open and no fade lies over the screen is the panel
        // looked for.
        auto goOn = [&] { return !tapIfOpen(screen) && !game::CommonUI::Instance()->maskFadeIsDisp() && sees(then); };
        waitUntil(goOn, then, Line::current(), 60);
    }
    void openMenu() {
        tap("menuButton");
        tap("強化");
        waitForScene("CombineScene");
    }
    void openPanel(const std::string& kind) {
        auto liesOpen = [&] { // and the menu has come to rest
            Ptr<GameObject> entry = find(kind);
            if (!entry || !isOpen(*entry)) return false;
            auto at = placeOf(*entry);
            wait(0.5);
            // Half a second is long enough for the menu to drop the entry, so it is checked again
            // before its place is compared. A shift of 1 or more means that the list still glides.
            return entry && entry->isShown() && isOpen(*entry) && glm::distance(placeOf(*entry), at) < 1;
        };
        // Long drags first bring the list back to its top, where 夥伴強化 lies. From there the short
        // ones below can pass over no entry, whatever place the list was left in.
        for (int32_t i = 0; i < 4 && !canTouch("夥伴強化"); ++i) drag({260, 160}, {260, -120}, 0.2), wait(1);
        for (int32_t i = 0; i < 16 && !liesOpen(); ++i)
            if (!canTouch(kind)) drag({260, -120}, {260, 0}, 0.5), wait(0.6);
        tap(kind);
        see("combineBtn");
        if (kind == "特別提升") closePicture(); // which explains itself
    }
    void closePicture() {
        tap("tutorialBigDialog/Window/CloseButton");
        seeNoMore("tutorialBigDialog");
    }
    void chooseEquipment() { // the first piece, and another one for it
        tap("baseTouch");
        wait(1);
        tap("SvtEqCombineListMenu/servantFaceIcon");
        wait(0.5);
        tap("SvtEquipCombineControl/selectMaterialSvtBtn");
        // Both lists go by the same name. Without the pause, pick could still find the cards of
        // the first one.
        wait(1);
        pick("SvtEqCombineListMenu");
        tap("CombineViewInfo/decideButton");
        wait(0.6);
        tapIfOpen("ServantCheckEquipDialog/decideButton");
        see("可以強化");
    }
    int64_t price() { return numberIn(read("qpLb")); } // of what he is about to do, in QP
    // Who is new follows the signs, from the menu of the strengthening and back to the hub. Gives what it cost.
    int64_t beLed() {
        int32_t signs = 0;
        int64_t paid = 0;
        // A sign is up when its control can be touched and another one, which would be free
        // without the guide, can't.
        auto goOn = [&](const std::string& control, const std::string& other) {
            waitUntil([&] { return canTouch(control) && !canTouch(other); }, "a sign at " + control);
            show("combine_guide_" + std::to_string(++signs));
            // The label is read at each sign and the greatest number is kept: 0, 500, 0 gives 500.
            paid = std::max(paid, price());
            tap(control);
        };
        auto takeCard = [&] {
            auto pointedAt = [&]() -> GameObject* {
                auto cards = all("CombineServantListMenu/servantFaceIcon");
                auto free = [](GameObject* card) {
                    return engine::Pointer::isReachable(card->getAbove<game::CardListViewObject>()->gameObject());
                };
                // While the guide hasn't closed the list yet, several cards are within reach, or
                // none. Only a single one is taken as pointed at.
                return std::ranges::count_if(cards, free) == 1 ? *std::ranges::find_if(cards, free) : nullptr;
            };
            waitUntil([&] { return pointedAt() != nullptr; }, "a sign at one card");
            show("combine_guide_" + std::to_string(++signs));
            tap(pointedAt, "the card that the sign points at");
        };
        // Ten signs in all, two of them at cards, so the pictures run from combine_guide_1 to
        // combine_guide_10. A step put in between renames those after it.
        goOn("夥伴強化", "技能強化");
        goOn("ServantCombineControl/baseTouch", "ServantCombineControl/selectMaterialSvtBtn");
        takeCard();
        goOn("ServantCombineControl/selectMaterialSvtBtn", "ServantCombineControl/baseTouch");
        takeCard();
        goOn("CombineViewInfo/decideButton", "CombineServantListMenu/servantFaceIcon");
        goOn("ServantCombineControl/combineBtn", "ServantCombineControl/baseTouch");
        goOn("SetRarityDialogControl/decideButton", "SetRarityDialogControl/cancelButton");
        watch("ServantCombineControl/combineBtn");
        goOn("TitleInfo/backBtn", "ServantCombineControl/baseTouch");
        goOn("TitleInfo/backBtn", "夥伴強化");
        return paid;
    }
};
}
