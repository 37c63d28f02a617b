/*
 * Lays an event's tokens out as a board of pieces and opens a dialog for one that is tapped. Open
 * shows a busy sign and loads the picture pack; SetArrangement then makes the pieces, with or
 * without an atlas, and counts how many are owned. isLoading is true from Open until Quit and
 * guards both the load and its release. The dialog gets the same atlas and token row as the piece.
 */
#include "game/event/event_token_panel.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/signed_in.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_board_game.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(EventBoardGameTokenItem, tokenImage, tokenNameLabel, button)
FIELDS(EventBoardGameTokenInfoDialog, token, nameLabel, bgImage, frame)
CALLABLE(EventBoardGameTokenInfoDialog, OnClickClose)
FIELDS(EventTokenPanel, tokenPrefab, parentObject, tokenInfoDialog, countLabel, board, arrangementPich)

constexpr const char *Pictures = "EventUI/Prefabs/80285", *PicturesAtlas = "DownloadEventUIAtlas8028500";

// ---- a piece
void EventBoardGameTokenItem::SetItem(Atlas* atlas, const Ref<EventBoardGameTokenEntity>& token, bool haved) {
    auto name = haved && token ? std::to_string(token->imageId) : "token_enpty";
    // If the atlas lacks the picture, the sprite is left as it is. The number below is shown
    // whether or not the token is owned.
    if (atlas && atlas->has(name)) {
        tokenImage->atlas(atlas);
        tokenImage->spriteName(name);
    }
    tokenNameLabel->text(token ? std::to_string(token->tokenId) : "");
}
// row must not be null, as its name is read. The board enables only the buttons of owned tokens,
// which have one.
void EventBoardGameTokenInfoDialog::OpenInfo(Atlas* atlas, const Ref<EventBoardGameTokenEntity>& row) {
    if (IsBusy()) return;
    gameObject().isActive(true);
    bool isPicture = atlas && atlas->has("token_balloon"); // of its own; else the usual frame
    bgImage->gameObject().isActive(isPicture);
    frame->isActive(!isPicture);
    if (isPicture) bgImage->atlas(atlas), bgImage->spriteName("token_balloon");
    token->SetItem(atlas, row, true);
    nameLabel->text(row->name);
    SetMaskTouchCloseEnabled(true);
    BaseDialog::Open(nullptr);
}
void EventBoardGameTokenInfoDialog::OnClickClose() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Close(nullptr);
}

// ---- the board
void EventTokenPanel::Open(const EventRewardSceneEntity& row) {
    eventId = row.eventId;
    // Still true once the pieces lie there, so a second Open doesn't load or lay them again.
    if (std::exchange(isLoading, true)) return;
    busy = BusySign(ConnectMark::Mode::LOAD);
    bool isComing =
        AssetManager::loadAssetStorage(Pictures, whileAlive([this](const Ref<AssetData>& pack) {
                                           // Quit may have come before the pack did; then no
                                           // pieces may be laid any more.
                                           if (isLoading)
                                               SetArrangement(pack ? pack->GetObject<Atlas>(PicturesAtlas) : nullptr);
                                       }));
    if (!isComing) SetArrangement(nullptr);
}
void EventTokenPanel::Quit() {
    if (!std::exchange(isLoading, false)) return;
    busy = {};
    AssetManager::releaseAssetStorage(Pictures);
    // Goes over a copy, since destroying a child may change the list it stands in.
    for (auto each : std::vector(parentObject->children())) destroy(each);
}
void EventTokenPanel::takeRoomOfTabs(float height) {
    // Both move by the same amount, so the pieces stay in place on the board: a height of 80
    // shifts each by 40.
    for (auto part : {&board->gameObject(), parentObject.get()}) AddLocalPositionY(*part, height / 2);
}
// Five rows, by turns of ten and eleven, those of ten half a piece further in.
void EventTokenPanel::SetArrangement(Atlas* atlas) {
    busy = {};
    if (atlas && atlas->has("token_bg")) {
        board->atlas(atlas);
        board->spriteName("token_bg");
    }
    auto& tokens = table<EventBoardGameTokenMaster>();
    int32_t collected = 0, all = 0;
    // 10 + 11 + 10 + 11 + 10 makes maxListCount, 52. With a pitch of 54 by 58, id 1 lies at (27,
    // 0), id 11 opens the second row at (0, -58) and id 21 ends it at (540, -58).
    for (int32_t id = 1, row = 0, column = 0; id <= maxListCount; ++id) {
        bool isLong = row % 2;
        auto made = createObject(&tokenPrefab.seed(*this), parentObject.get());
        made->localPosition(
            {(float(column) + (isLong ? 0 : 0.5f)) * arrangementPich.x, -float(row) * arrangementPich.y, 0});
        if (++column == (isLong ? 11 : 10)) {
            column = 0;
            ++row;
        }
        auto token = tokens.getEntityFromId(eventId, id);
        auto own = table<UserEventBoardGameTokenMaster>().getEntityFromId(userId(), eventId, id);
        bool haved = token && own && own->num > 0;
        // Ids without a token in this event still get an empty piece but don't count: 50 tokens
        // with 3 owned show 3/50.
        all += bool(token);
        collected += haved;
        auto& item = made->ensure<EventBoardGameTokenItem>();
        item.SetItem(atlas, token, haved);
        if (!item.button) continue;
        item.button->isEnabled(haved);
        item.button->onClick.set([this, token, keep = Ptr<Atlas>(atlas)] {
            if (!screen->isInput()) return;
            SoundManager::playSystemSe(SystemSeKind::DECIDE);
            tokenInfoDialog->OpenInfo(keep, token);
        });
    }
    countLabel->text(formatText("{0}/{1}", collected, all));
}
}
