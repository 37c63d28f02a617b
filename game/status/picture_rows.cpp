/*
 * Shows the rows in which a picture is chosen and reports taps to the list, changing nothing in
 * the item itself. Each row describes its choice through choicesOf: the picture in force, the
 * highest open stage and the list of values, whose order matches that of the buttons. The shared
 * draw takes the height, taps, buttons and mask from that description. The Modify methods refresh
 * pictures or buttons after a change; the command row keeps its buttons locked until its cards
 * have first been loaded.
 */
#include "game/status/picture_rows.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/battle_command.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/random_limit_count_manager.h"

namespace game {
FIELDS(ServantStatusPictureRowDraw, charaLevelButtonList, charaLevelTitleRangeLabelList, maskSprite, maskInfoLabel,
       maskButton)
FIELDS(ServantStatusListViewItemDrawCommand, commandCardBaseList, commandCardTextureList, commandCardSpriteList,
       commandCodeSpriteList, commandCardRankSpriteList, powerUpCardValueList)
FIELDS(ServantStatusListViewItemDrawPortrait, servantButtonList, servantTextureList, servantMaskSpriteList)
FIELDS(ServantStatusListViewItemDrawFace, faceButtonList, faceSpriteList, faceFrameSpriteList)

static const Colour QUESTION_MARK_COLOR{0.5f, 0.5f, 0.5f, 1};

// A null list or an index past its end gives T(), which is 0 for numbers. The rows rely on this
// for servants with fewer values, codes or ranks than the layout has places.
template<class T> static T entry(const List<T>& list, size_t i) { return list && i < list.size() ? list[i] : T(); }
static int32_t stageOf(int32_t picture) { return ImageLimitCount::GetLimitCountByImageLimitCostumeIn(picture); }

// ---- what the three have in common
void ServantStatusPictureRowDraw::wake() {
    onTap(*maskButton, [this] {
        constexpr int32_t otherSetting = 3;
        list().report(Result::RANDOM_LIMIT_COUNT_MASK, otherSetting);
    });
}
// A costume that the master table does not know still gets a caption, the general unknown name.
std::string ServantStatusPictureRowDraw::nameOf(const Item& item, int32_t costumeId) const {
    auto costume = table<ServantCostumeMaster>().getEntityFromId(item.SvtId(), costumeId);
    return costume ? costume->getShortName() : LocalizationManager::GetUnknownName();
}
void ServantStatusPictureRowDraw::draw(Item& item) {
    auto choices = choicesOf(item);
    // The suffix depends on whose servant it is. For command cards the key ends in COMMAND_CARD
    // for a user's servant, COMMAND_CARD2 for a collection entry and COMMAND_CARD3 for anything
    // else.
    auto key = std::string("SERVANT_STATUS_EXPLANATION_") + choices.explanation +
               (item.UserServant()             ? ""
                : item.UserServantCollection() ? "2"
                                               : "3");
    explain(key.c_str());

    auto buttons = int32_t(charaLevelButtonList.size()), perLine = choices.perLine;
    // Lines of buttons without a value are cut from the row. With 12 buttons, 3 to a line and 5
    // values, all is 4 and lines is (5 + 2) / 3 = 2, so two pitches are taken off. At least one
    // line stays even without values. A layout of a single line is left alone, as it has no button
    // at index perLine to measure the pitch by.
    if (buttons > perLine) {
        auto yOf = [this](int32_t i) { return charaLevelButtonList[size_t(i)].gameObject().localPosition().y; };
        static_cast<void>(layoutHeight()); // before anything moves
        auto pitch = int32_t(yOf(0) - yOf(perLine));
        int32_t all = buttons / perLine, count = choices.values ? int32_t(choices.values.size()) : 0;
        int32_t lines = std::clamp((count + perLine - 1) / perLine, 1, all);
        height(layoutHeight() - pitch * (all - lines));
    }
    for (int32_t i = 0; i < buttons; ++i) {
        // The result is copied into the closure because choices is gone by the time of a tap. The
        // button and its picture share the closure, so both report the same index.
        auto tell = [this, i, result = choices.result] { list().report(result, i); };
        onTap(charaLevelButtonList[size_t(i)], tell);
        // pictureOf looks into the row's own list with the button's index, so that list must be at
        // least as long as charaLevelButtonList.
        if (auto picture = pictureOf(size_t(i))) onTap(*picture, tell);
    }
    SetupButton(item, true);
    // The mask copies the size and place of baseSprite as they are now, hence it comes after the
    // row's height has been set.
    SetupMask(item);
}
// Works out the state of every button from the item, so it can be called again after any change. A
// tap is possible if the row is usable, no picture is forced, and the servant is the user's or
// from the collection.
void ServantStatusPictureRowDraw::SetupButton(const Item& item, bool isInit) {
    auto choices = choicesOf(item);
    bool canChoose =
        isUsable && !item.IsConvertOverwriteImage() && (item.UserServant() || item.UserServantCollection());
    size_t count = choices.values ? choices.values.size() : 0;
    for (size_t i = 0; i < charaLevelButtonList.size(); ++i) {
        bool isStage = int32_t(i) < choices.stages;
        // Stages open by index up to and including max: with max 1, stages 0 and 1 are open and 2
        // is closed. Costumes have no such limit; being in the list is enough.
        bool isOpen = isStage ? int32_t(i) <= choices.max : i < count;
        // The check against count must come before the access, since an open stage may lie beyond
        // a short or null list.
        bool isSelected = isOpen && i < count && choices.values[i] == choices.now;
        std::string caption;
        // Costume places without a costume get no caption and are hidden below, while a closed
        // stage stays visible. It is captioned as closed for the viewer's own servant, but with
        // its usual name for another's.
        if (!isStage)
            caption = isOpen ? nameOf(item, choices.values[i]) : "";
        else if (isOpen || !item.IsMine())
            caption = text("SERVANT_STATUS_IMAGE_LIMIT_COUNT_LEVEL_" + std::to_string(i));
        else
            caption = text("SERVANT_STATUS_IMAGE_LIMIT_COUNT_LEVEL_CLOSE");
        setup(i, caption, isSelected, isOpen && canChoose, isStage || isOpen, isInit);
    }
}
void ServantStatusPictureRowDraw::setup(size_t i, const std::string& caption, bool isSelected, bool isUsable,
                                        bool isShown, bool isInit) {
    auto& label = charaLevelTitleRangeLabelList[i];
    label.Set(caption);
    // The caption is highlighted just while a choice can be made, whereas the button's sprite
    // marks the current picture even in a locked row.
    label.effectColor(isUsable && isSelected ? LocalizationManager::GetSelectEffectColor()
                                             : LocalizationManager::GetNormalEffectColor());
    auto& button = charaLevelButtonList[i];
    if (auto sprite = button.get<Sprite>()) sprite->spriteName(isSelected ? "btn_bg_21" : "btn_bg_20");
    bool isImmediate = !isUsable || isInit;
    // pictureOf gives null in rows whose pictures are not buttons of this kind, such as the
    // command cards.
    for (auto each : {&button, pictureOf(i)}) {
        if (!each) continue;
        each->gameObject().isActive(isShown);
        if (!isShown) continue;
        // The current choice loses its collider instead of being disabled like the closed ones: it
        // takes no further tap, yet is not treated as unavailable.
        if (isUsable && isSelected)
            each->SetColliderEnable(false, isImmediate);
        else
            each->SetButtonEnable(isUsable && !isSelected, isImmediate);
    }
}
// The mask covers the row of a user's servant while random pictures are set, either for all
// servants or for this one. If both apply, the text speaks of the setting for all, for example
// INFO_ALL_SETTING_COMMAND.
void ServantStatusPictureRowDraw::SetupMask(const Item& item) {
    bool isForAll = OptionManager::GetRandomLimitCountOwn();
    bool isMasked = item.UserServant() && (isForAll || item.IsEnableOwnRandomSetting());
    maskSprite->gameObject().isActive(isMasked);
    if (!isMasked) return;
    maskSprite->height(baseSprite->height());
    maskSprite->gameObject().localPosition(baseSprite->gameObject().localPosition());
    maskInfoLabel->text(text(std::string("SERVANT_STATUS_RANDOM_LIMIT_COUNT_INFO_") + (isForAll ? "ALL" : "OWN") +
                             "_SETTING_" + choicesOf(item).mask));
}
bool ServantStatusPictureRowDraw::isHidden(const Item& item, int32_t stage, const Choices& choices) {
    if (item.IsMine() || OptionManager::GetSpoilerSetting()) return false;
    int32_t picture = entry(choices.values, size_t(stage));
    // Pictures below the costume bound are looked up one higher, so 0 becomes 1; costumes keep
    // their number.
    int32_t asStored = picture < ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT ? picture + 1 : picture;
    return !table<ServantLimitSpoilerProtectionMaster>().IsSpoilerLimitCount(item.SvtId(), asStored);
}

// ---- command cards
ServantStatusListViewItemDrawCommand::Choices ServantStatusListViewItemDrawCommand::choicesOf(const Item& item) const {
    return {item.ConvertOverwriteCommandCardLimitCount(),
            item.MaxCommandCardLimitCount(),
            item.CommandCardSelectList(),
            "COMMAND_CARD",
            "COMMAND",
            Result::COMMAND};
}
void ServantStatusListViewItemDrawCommand::wake() {
    ServantStatusPictureRowDraw::wake();
    // Until ModifyCommandCard has run, the buttons are drawn locked. Taking the value from isStart
    // keeps them unlocked if the cards were loaded before this call.
    isUsable = isStart;
    // A tap on a card itself concerns its command code and carries the card's index, unlike the
    // buttons, which report COMMAND.
    for (int32_t i = 0; i < int32_t(commandCardBaseList.size()); ++i)
        onTap(commandCardBaseList[size_t(i)], [this, i] { list().report(Result::COMMAND_CODE, i); });
}
void ServantStatusListViewItemDrawCommand::ModifyCommandCard(Item& item) {
    isStart = isUsable = true;
    // The picture in force may be a costume, so it is converted once to a limit count, which then
    // serves all the cards.
    int32_t stage = stageOf(item.ConvertOverwriteCommandCardLimitCount());
    for (size_t i = 0; i < commandCardBaseList.size(); ++i) {
        int32_t type = entry(item.Servant()->cardIds, i);
        // A missing card reads as type 0 through entry. Whatever is not a normal command has its
        // whole base hidden, so its other parts need no update.
        bool isThere = BattleCommand::isNomalCommand(type);
        commandCardBaseList[i].gameObject().isActive(isThere);
        if (!isThere) continue;
        BattleCommand::setSprite(commandCardSpriteList[i], type);
        ServantAssetLoadManager::loadCommandCard(&commandCardTextureList[i], item.SvtId(), stage, stage);
        int32_t code = entry(item.CommandCodeIdList(), i), rank = entry(item.CommandCardParam(), i);
        commandCodeSpriteList[i].isEnabled(code > 0);
        if (code > 0) AtlasManager::SetCommandCodeMiniImage(&commandCodeSpriteList[i], code);
        auto& mark = commandCardRankSpriteList[i];
        // The mark shows if there is a rank and its icon could be set. With rank 0 the icon is not
        // requested at all and the value's text is emptied.
        mark.isEnabled(rank > 0 &&
                       AtlasManager::SetCommandCardIconImage(&mark, rank, AtlasManager::CARD_ICON_TYPE::L, true));
        powerUpCardValueList[i].text(rank > 0 ? "+" + LocalizationManager::GetNumberFormat(rank) : "");
    }
    // Comes after isUsable was set, and so unlocks the buttons that draw had locked.
    SetupButton(item, false);
}
void ServantStatusListViewItemDrawCommand::ModifyRandomLimitCountSetting(Item& item) {
    // Cards that were not loaded yet are left to the first ModifyCommandCard, which reads the
    // setting of that time anyway.
    if (isStart && RandomLimitCountManager::EnableRandomLimitCount()) ModifyCommandCard(item);
}

// ---- portraits
ServantStatusListViewItemDrawPortrait::Choices
ServantStatusListViewItemDrawPortrait::choicesOf(const Item& item) const {
    return {item.ConvertOverwritePortraitLimitCount(),
            item.MaxPortraitLimitCount(),
            item.PortraitSelectList(),
            "PORTRAIT",
            "STATUS_ICON",
            Result::PORTRAIT};
}
void ServantStatusListViewItemDrawPortrait::ModifyStatus(Item& item) {
    auto choices = choicesOf(item);
    size_t count = choices.values ? choices.values.size() : 0;
    for (int32_t i = 0; i < int32_t(servantTextureList.size()); ++i) {
        auto& texture = servantTextureList[size_t(i)];
        auto& cover = servantMaskSpriteList[size_t(i)];
        int32_t picture = entry(choices.values, size_t(i));
        // For another's servant a stage must also not exceed the picture in force. With values 0,
        // 1, 2, max 2 and now 1, stage 2 is covered there but open on the viewer's own servant.
        bool isOpen = i < choices.stages
                          ? i <= choices.max && (item.IsMine() || picture <= choices.now) && !isHidden(item, i, choices)
                          : size_t(i) < count;
        cover.isEnabled(!isOpen);
        if (isOpen) {
            ServantAssetLoadManager::loadStatusFace(&texture, item.SvtId(), stageOf(picture));
            continue;
        }
        // Drops the face of an earlier call, which would otherwise remain under the cover. For the
        // viewer's own servant the cover keeps the look it has; for others it becomes a grey
        // placeholder.
        texture.mainTexture(nullptr);
        if (item.IsMine()) continue;
        AtlasManager::SetNotOpenFace(&cover);
        cover.colour(QUESTION_MARK_COLOR);
    }
    SetupButton(item, false);
}

// ---- faces
ServantStatusListViewItemDrawFace::Choices ServantStatusListViewItemDrawFace::choicesOf(const Item& item) const {
    // Faces have four stages, four to a line, in place of the default three, so costumes begin at
    // index 4.
    return {item.ConvertOverwriteIconLimitCount(),
            item.MaxIconLimitCount(),
            item.IconSelectList(),
            "FACE",
            "FACE",
            Result::FACE,
            4,
            4};
}
void ServantStatusListViewItemDrawFace::draw(Item& item) {
    auto choices = choicesOf(item);
    size_t count = choices.values ? choices.values.size() : 0;
    for (int32_t i = 0; i < int32_t(faceSpriteList.size()); ++i) {
        auto& face = faceSpriteList[size_t(i)];
        auto& frame = faceFrameSpriteList[size_t(i)];
        int32_t picture = entry(choices.values, size_t(i));
        bool isStage = i < choices.stages, isThere = isStage || size_t(i) < count;
        // Costumes in the list count as reached. An unreached stage of the viewer's own servant
        // gets the no-mount face without a frame; on another's servant it gets the not-open face
        // with its frame.
        bool isReached = !isStage || (i <= choices.max && (item.IsMine() || picture <= choices.now));
        face.isEnabled(isThere);
        frame.isEnabled(isThere && (isReached || !item.IsMine()));
        if (!isThere) continue;
        if (!isReached && item.IsMine())
            AtlasManager::SetNoMountFace(&face);
        else if (!isReached || (isStage && isHidden(item, i, choices)))
            AtlasManager::SetNotOpenFace(&face);
        else
            AtlasManager::SetFaceImage(&face, item.SvtId(), picture);
    }
    // The faces are this row's own part; height, captions, taps and mask come from the shared
    // draw.
    ServantStatusPictureRowDraw::draw(item);
}
}
