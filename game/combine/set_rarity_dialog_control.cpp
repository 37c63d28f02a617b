/*
 * Fills the question dialog from one CombineQuestion: words, prices, items, codes and cards. Open
 * hands ask a function that writes each part anew, also the empty ones, so nothing of an earlier
 * page stays behind. The three show methods switch their own cells on or off and place them by how
 * many there are.
 */
#include "game/combine/set_rarity_dialog_control.h"
#include "engine/view/label.h"
#include "game/combine/combine_command_card.h"
#include "game/combine/combine_widgets.h"
#include "game/masterdata/localization_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(SetRarityDialogControl, materialSvtGrid, baseSvtGrid, deviceInfo, itemInfoList, targetCommandCard, codeInfoList,
       noticeLabel, warningLabel, targetLabel, targetRubyLabel, itemInfoLabel, spendQpLb, haveQpLb)
static constexpr float PicturesAt = 44; // items and codes, below the title

void SetRarityDialogControl::Init() {
    // An empty page has neither base nor materials, so both grids start out empty.
    showCards({});
    QuestionDialog::Init();
}
void SetRarityDialogControl::showCards(const CombineQuestion& page) {
    constexpr float Gap = 60, BelowTitle = 24, BelowCaptions = 12, AllRoom = 190;
    deviceInfo->isActive(page.base);
    baseSvtGrid->Set(page.base ? List<int64_t>{page.base} : List<int64_t>(), IconKind::NP_LEVEL);
    // Without a base the materials get a taller space of their own.
    materialSvtGrid->gameObject().size.y = page.base ? baseSvtGrid->gameObject().size.y : AllRoom;
    materialSvtGrid->Set(page.materials, page.base ? IconKind::NP_LEVEL : IconKind::LEVEL);
    // Sets x back to 0 too, which clears the shift from an earlier page with a base.
    materialSvtGrid->gameObject().localPosition({0, page.base ? BelowCaptions : BelowTitle, 0});
    if (!page.base) return;
    // Read after both grids are filled. With widths of 100 and 300 the base stands at -180 and the
    // materials at 80; they reach to -130 and from -70, which leaves the gap of 60 with the arrow
    // at -100 in its middle.
    auto base = baseSvtGrid->Width(), materials = materialSvtGrid->Width(); // in the middle, the arrow between them
    auto place = [](GameObject& object, float x) {
        object.localPosition({x, object.localPosition().y, object.localPosition().z});
    };
    place(baseSvtGrid->gameObject(), -(Gap + materials) / 2);
    place(*deviceInfo->child("baseTxt"), -(Gap + materials) / 2);
    place(*deviceInfo->child("arrow"), (base - materials) / 2);
    place(materialSvtGrid->gameObject(), (Gap + base) / 2);
    place(*deviceInfo->child("mtTxt"), (Gap + base) / 2);
}
void SetRarityDialogControl::showItems(const CombineQuestion& page) {
    constexpr float Pitch = 134, BelowWords = 18;
    auto count = orEmpty(page.itemIds).size();
    show(itemInfoLabel, page.itemTitle ? text(page.itemTitle) : "");
    for (size_t i = 0; i < itemInfoList.size(); ++i) {
        auto& item = itemInfoList[i];
        item.gameObject().isActive(i < count);
        // With no items each cell leaves here, so count - 1 below is never taken from 0.
        if (i >= count) continue;
        // Centres the row: three items stand at -134, 0 and 134, two at -67 and 67.
        item.gameObject().localPosition(
            {(float(i) - float(count - 1) / 2) * Pitch, page.itemTitle ? BelowWords : PicturesAt, 0});
        item.needTitleLb->words(page.itemSpendCaption);
        item.haveTitleLb->words(page.itemHaveCaption);
        // itemNums must have an entry for each of itemIds.
        item.setLimitUpItemInfo(page.itemIds[i], page.itemNums[i]);
    }
}
void SetRarityDialogControl::showCodes(const CombineQuestion& page) {
    constexpr float Half = 190, BesideCard = 70;
    auto count = page.codes.size();
    targetCommandCard->gameObject().isActive(bool(page.owner));
    if (page.owner) targetCommandCard->DispCommandCard(*page.owner, page.cardIndex, 0);
    for (size_t i = 0; i < codeInfoList.size(); ++i) {
        auto& code = codeInfoList[i];
        code.gameObject().isActive(i < count);
        if (i >= count) continue;
        // Beside an owner's card a code stands at 70; without one, a single code is in the middle
        // and two stand at -190 and 190.
        code.gameObject().localPosition({page.owner   ? BesideCard
                                         : count == 1 ? 0
                                         : i == 0     ? -Half
                                                      : Half,
                                         PicturesAt, 0});
        code.SetIcon(page.codes[i]);
    }
}
void SetRarityDialogControl::Open(const CombineQuestion& page, bool isLast, CallbackFunc callback) {
    // The function holds page by reference, so page must live until it has run.
    ask(std::move(callback), [&] {
        auto qp = [&](const char* caption, int32_t amount) {
            // A price below 0 empties both lines, what is spent and what he has; a price of 0 is
            // still shown.
            return page.spendQp < 0 ? "" : text(caption) + "　" + LocalizationManager::Format("NEED_QP", amount);
        };
        show(titleLabel, page.title);
        showItems(page);
        showCodes(page);
        // Without pictures the words have all the room.
        bool isNotice = page.materials.isEmpty() && page.itemIds.isEmpty() && page.codes.empty();
        // One label gets the message and the other is emptied. This goes by what the page
        // contains, not by its isNotice field.
        show(messageLabel, isNotice ? "" : page.message);
        show(noticeLabel, isNotice ? page.message : "");
        show(warningLabel, page.warning);
        show(targetLabel, page.target.empty() ? ""
                                              : LocalizationManager::Format("COMBINE_TARGET", page.target,
                                                                            page.currentLv, page.nextLv));
        show(targetRubyLabel, page.targetRuby);
        show(spendQpLb, qp(page.spendCaption, page.spendQp));
        show(haveQpLb, qp(page.haveCaption, UserGameMaster::getSelfUserGame()->qp));
        show(decideLabel, text(page.yes));
        show(cancelLabel, text(page.no));
        showCards(page);
        // The last page has a sound of its own, because after it the growth takes place.
        decideSound = isLast ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE;
        show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
        setButtons(page.isTold ? Buttons::CloseOnly : Buttons::DecideAndCancel);
    });
}
}
