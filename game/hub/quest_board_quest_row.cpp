// Quests and servants' stories on the hub's boards: picture, name, level, marks and what restricts the party.
#include "engine/scene/tween.h"
#include "game/assets/atlas_manager.h"
#include "game/common/common_function.h"
#include "game/common/format_text.h"
#include "game/header/event_info_counters.h"
#include "game/hub/moment_text.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/hub/quest_board_list_view_multi_limited_formation.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/quest/restriction.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/closed_message.h"
#include "game/net/network_manager.h"
#include "game/quest/quest_tree.h"
#include "game/ui/parts/quest_information_component.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_quest.h"

namespace game {
using Type = QuestEntity::enType;
using Flag = QuestEntity::Flag;

static void show(const Wired<Sprite>& sprite, bool isShown) { sprite->gameObject().isActive(isShown); }
static void show(const Wired<Label>& label, bool isShown) { label->gameObject().isActive(isShown); }
// Both ends of the tween get the same x as the sprite. With the old x left in either, the running
// tween would pull the sprite sideways, away from its new place.
static void moveNext(Sprite& next, float x) { // it bobs up and down there
    auto place = next.gameObject().localPosition();
    next.gameObject().localPosition({x, place.y, place.z});
    if (auto tween = next.get<PositionTween>()) tween->from.x = tween->to.x = x;
}
// A name the atlas doesn't have disables the sprite, so the picture of the cell's previous quest
// can't stay visible under the new one.
static bool showEventPicture(Sprite& sprite, const std::string& name) {
    bool isThere = AtlasManager::SetEventUI(&sprite, name);
    sprite.isEnabled(isThere);
    return isThere;
}

void QuestBoardListViewItemDraw::SetItemOfQuest(Item& item) {
    auto quest = questOf(item, true);
    for (auto object : {&mLabelObj, &mTitleObj, &mOptionObj, &mRewardObj}) (*object)->isActive(true);
    show(mLabelFaceMaskQuestSp, true);
    // One set of parts serves both quests and shortcuts, so what the other layout or the previous
    // row turned on is turned off first. drawFaceAndName may turn the name or chapter sprite on
    // again.
    for (auto sprite : {&mLabelNameSp, &mLabelChapterSp, &mLabelFaceMaskShortcutSp}) show(*sprite, false);
    show(mTitleShortcutLb, false);
    show(mOptionInfoLb, false);
    placeInfo(Pivot::Left, -122); // where its title begins
    show(mLabelSubSectionNumLb, false);

    drawBoard(quest);
    drawMarks(quest);
    mNoBattleObj->isActive(quest.isNoBattle);
    drawLevel(quest);
    drawFaceAndName(quest);
    // Condensing has to follow drawFaceAndName, which may replace the quest's name with the notice
    // of what it waits for. Done earlier, it would fit the wrong text to the width.
    EventInfoCondenseLabel::condense(*mTitleNameLb, TITLE_LABEL_BASE_WIDTH);
    mTitleNameLb->colour(quest.colour);
    drawRewards(quest);
    auto war = quest.node->WarInfo() ? quest.node->WarInfo()->GetMine() : nullptr;
    // A bought quest carries this mark unless its war is a shop; a quest whose war can't be found
    // keeps it.
    show(mRarePrismSp, quest.isPurchased && !(war && war->IsShop()));
    // Besides the text lines this prices the node anew and writes costCalcVal and fixedVal into
    // quest, so it stands before drawCosts, which is handed the same quest.
    addQuestTexts(quest, false);
    drawCosts(quest);
    drawChallenges(quest);
    drawPhases(quest);
    drawRecords(quest);

    if (QuestInformationComponent::IsDisplayQuestInformation(quest.row->id)) {
        auto hub = TerminalSceneComponent::Instance();
        mQuestInfoBtn->isActive(true);
        mQuestInfoShowing->isActive(hub && hub->QuestInfoShowing() == quest.row->id);
        // A closed quest keeps its button in view but can't press it, in line with OnClickInfoBtn,
        // which turns closed quests away.
        if (auto button = mQuestInfoBtn->get<UICommonButton>()) button->SetButtonEnableWithCollider(!quest.isClosed);
    }
    drawRestriction(quest);
    drawClasses(quest);
}

void QuestBoardListViewItemDraw::drawBoard(const Quest& quest) {
    auto& row = *quest.row;
    // Types outside the table use entry 0. A negative type turns into a huge size_t in the cast,
    // so the one comparison covers both ends.
    auto type = size_t(row.type) < std::size(msQBoardL3Names) ? size_t(row.type) : 0;
    // The quest's own banner is tried first. With bannerId 0 the atlas isn't asked at all; with an
    // id it lacks, isShown is false and one of the general boards below is used instead.
    bool isShown = row.bannerId >= 1 &&
                   AtlasManager::SetEventUI(mcBaseP, QUEST_BOARD_SPNAME_PREFIX + std::to_string(row.bannerId));
    // Main, free and event quests have a board for each bannerType, so the number is added to the
    // table's name: bannerType 2 gives that name followed by 2. Other types use the bare name from
    // the terminal atlas.
    if (!isShown && isOneOf(Type(row.type), {Type::MAIN, Type::FREE, Type::EVENT})) {
        AtlasManager::SetBanner(mcBaseP, msQBoardL3Names[type] + std::to_string(row.bannerType));
    } else if (!isShown) {
        mcBaseP->atlas(mTerminalAtlas);
        mcBaseP->spriteName(msQBoardL3Names[type]);
    }
    // The size comes from the picture, so this has to wait until one of the branches above has
    // chosen it.
    mcBaseP->makePixelPerfect();
    mcBaseP->colour(quest.colour);
}

void QuestBoardListViewItemDraw::drawMarks(const Quest& quest) {
    auto& node = *quest.node;
    // Marks a main quest as the next to play when its node can be displayed, its row doesn't
    // forbid the icon and it isn't cleared yet. The result also holds back the clear mark and
    // moves the others aside.
    bool isNext = Type::MAIN == quest.row->type && node.IsDisaplayable() &&
                  !quest.row->HasFlag(Flag::NO_DISPLAY_NEXT_ICON) && !CondType::IsQuestClear(quest.row->id, -1, true);
    show(mNextSp, isNext);
    moveNext(*mNextSp, NEXT_POS_X_QUEST);

    bool isPickup = node.GetPickupPriority() > 0, isMoved = isNext || isPickup;
    if (!quest.isClosed) mark(enStatus::enNew).isActive(node.IsNew());
    if (!quest.isClosed && !node.IsNew()) // one that was set back is to be won again
        mark(enStatus::enClear).isActive(quest.isCleared && !isNext);
    mark(enStatus::enPickup).isActive(isPickup);
    SetPickupIcon();
    // The next icon and the pickup mark both need room, so either of them moves the new mark and
    // the previous-quest sprite to their second positions.
    SetNewIcon(isMoved ? NEW_POS_QUEST_NEXT : NEW_POS_QUEST, NEW_W_DEFAULT, NEW_H_DEFAULT);
    SetPrevSprite(*quest.row, isMoved ? PREV_POS_QUEST_NEXT : PREV_POS_QUEST);
    // Switching between the two marks is needed just when both are on; a closed quest doesn't get
    // its new mark here and so is left out.
    if (!quest.isClosed && node.IsNew() && isPickup) SetStatusToggle();
    mark(enStatus::enClear).localPosition(CLEAR_POS_QUEST);
}

void QuestBoardListViewItemDraw::drawLevel(const Quest& quest) {
    // There is no level to show for a quest without battle or with an empty level text. A closed
    // quest hides it only if its own flag asks for that.
    bool isHidden = quest.isNoBattle || quest.row->recommendLv.empty() ||
                    (quest.isClosed && quest.row->HasFlag(Flag::CLOSED_HIDE_RECOMMEND_LV));
    mTitleLevelRoot->isActive(!isHidden);
    if (isHidden) return;
    mTitleLevelLb->text(quest.row->recommendLv);
    mTitleLevelLb->colour(quest.colour);
    mTitleLevelSp->colour(quest.colour);
    mTitleLevelStrSp->colour(quest.colour);
    auto place = mTitleLevelSp->gameObject().localPosition();
    // The width is read after the new text is set. The sprite moves left by half of it, so a label
    // 40 wide puts it 20 left of TITLE_LEVEL_BASE_X, and longer levels don't run into it.
    mTitleLevelSp->gameObject().localPosition({TITLE_LEVEL_BASE_X - mTitleLevelLb->width() / 2, place.y, place.z});
}

// ---- who asks, and what it is called
static const char* faceMaskOf(int32_t questType) {
    switch (Type(questType)) {
    case Type::MAIN: return QuestBoardListViewItemDraw::QUEST_MAIN_FACE_MASK_SPNAME;
    case Type::FREE:
    case Type::EVENT: return QuestBoardListViewItemDraw::QUEST_EVENT_FACE_MASK_SPNAME;
    case Type::FRIENDSHIP: return QuestBoardListViewItemDraw::QUEST_STORY_FACE_MASK_SPNAME;
    default: return "";
    }
}
static std::string questIconOf(const QuestEntity& quest) {
    // An icon number of the quest's own wins over the general picture of its type: iconId 7 gives
    // the prefix followed by 7, while 0 falls through to the types below.
    if (quest.iconId > 0)
        return QuestBoardListViewItemDraw::QUEST_BOARD_ICON_SPNAME_PREFIX + std::to_string(quest.iconId);
    return Type::EVENT == quest.type  ? "img_questtxt_event"
           : Type::FREE == quest.type ? "img_questtxt_free"
           : Type::MAIN == quest.type ? "img_questtxt_main" // of an event's own story; atlases without it show nothing
                                      : "";
}
static bool isMainWar(int32_t warId) {
    auto war = table<WarMaster>().getEntityFromId(warId);
    // A war without an event counts as a main one, and so does FesWarId whatever its row says. For
    // any other id a missing row means no.
    return warId == BalanceConfig::FesWarId || (war && war->eventId == 0);
}

void QuestBoardListViewItemDraw::drawFaceAndName(const Quest& quest) {
    auto& row = *quest.row;
    // The face decides the rest of the label: with one, neither chapter nor name picture is drawn.
    // Without one, a main quest of a main war shows its chapter and all others show an icon.
    bool hasFace = SetFaceImage(row, *mLabelFaceMaskQuestSp, QUEST_FACE_MASK_SP_W, faceMaskOf(row.type), quest.colour);
    mTitleNameLb->text(row.getQuestName());
    if (!hasFace) {
        if (Type::MAIN == row.type && isMainWar(quest.node->GetWarID())) {
            // While closed, such a quest shows neither chapter nor icon, since the else below
            // belongs to the outer test.
            if (!quest.isClosed) drawChapter(quest);
        } else {
            show(mLabelNameSp, true);
            showEventPicture(*mLabelNameSp, questIconOf(row));
            mLabelNameSp->makePixelPerfect();
            mLabelNameSp->colour(quest.colour);
        }
    }
    // This comes last so that the notice replaces the name set above. It needs a closed message
    // id; without one a closed quest keeps its ordinary name.
    if (quest.isClosed && quest.node->QuestReleaseClosedID() > 0)
        mTitleNameLb->text(GetAdvanceNoticeText(*quest.node, row));
}
void QuestBoardListViewItemDraw::drawChapter(const Quest& quest) {
    auto& row = *quest.row;
    // The number is left out when the quest has an icon of its own or a chapterSubStr. With iconId
    // 0, an empty string and chapterSubId 3, the label reads 3, or what ChineseNumber makes of 3
    // if the flag is set.
    bool hasNumber = row.iconId < 1 && row.chapterSubStr.empty();
    show(mLabelSubSectionNumLb, hasNumber);
    if (hasNumber) {
        mLabelSubSectionNumLb->text(row.HasFlag(Flag::CHAPTER_SUB_ID_JAPANESE_NUMERALS)
                                        ? LocalizationManager::ChineseNumber(row.chapterSubId)
                                        : std::to_string(row.chapterSubId));
    }
    show(mLabelChapterSp, true);
    showEventPicture(*mLabelChapterSp, row.iconId > 0 ? QUEST_BOARD_ICON_SPNAME_PREFIX + std::to_string(row.iconId)
                                                      : formatText(CHAPTER_SP_BASE_NAME, row.chapterId));
    mLabelChapterSp->makePixelPerfect();
}
// Tells the caller whether the quest has a face. On false it has only switched the face object
// off; the mask keeps its former picture and colour. The mask's picture comes from the terminal
// atlas by name, or from the event atlas by banner number if the quest has one.
bool QuestBoardListViewItemDraw::SetFaceImage(const QuestEntity& quest, Sprite& mask, int32_t maskWidth,
                                              const char* maskName, Colour colour) {
    mLabelFaceObj->isActive(quest.charaIconId > 0);
    if (quest.charaIconId < 1) return false;
    AtlasManager::SetFaceImage(mLabelFaceIcon, quest.getServantId(), quest.getLimitCount());
    mLabelFaceIcon->colour(colour);
    mask.colour(colour);
    if (quest.bannerId < 1) {
        mask.atlas(mTerminalAtlas);
        mask.spriteName(maskName);
    } else {
        AtlasManager::SetEventUI(&mask, QUEST_BOARD_MASK_SPNAME_PREFIX + std::to_string(quest.bannerId));
    }
    // An event atlas may lack this banner's mask. The sprite is then disabled and its width left
    // alone, while the face itself still counts as shown.
    mask.isEnabled(mask.picture() != nullptr);
    if (mask.isEnabled()) mask.width(maskWidth - 1);
    return true;
}

// What a closed quest waits for stands in place of its name.
std::string QuestBoardListViewItemDraw::GetAdvanceNoticeText(QuestInfo& node, const QuestEntity& quest) {
    auto closed = table<ClosedMessageMaster>().getEntityFromId(node.QuestReleaseClosedID());
    std::string format = closed ? closed->message : "";
    using Cond = CondType::Kind;
    // The kind of condition decides what fills the message: the name of the war that holds the
    // awaited quest, a plain value, or the opening time of this quest itself. If that war isn't
    // found the text is empty, and other kinds show the message unfilled.
    switch (Cond(node.QuestReleaseType())) {
    case Cond::QUEST_CLEAR: {
        auto warId = QuestTree::Instance().GetWarID_ByQuestID(node.QuestReleaseTargetID());
        auto war = table<WarMaster>().getEntityFromId(warId);
        return war ? formatText(format, war->GetPrioredName()) : "";
    }
    case Cond::SVT_LEVEL:
    case Cond::SVT_LIMIT:
    case Cond::SVT_FRIENDSHIP: return formatText(format, node.QuestReleaseValue());
    case Cond::DATE: return formatMoment(format, NetworkManager::getServerDateTime(quest.getOpenedAt()));
    default: return format;
    }
}

// ---- who may take part, and who is fought
void QuestBoardListViewItemDraw::drawRestriction(const Quest& quest) {
    auto& label = *mOptionRestrinctionLb;
    // The same label serves each quest the cell draws, so size, overflow and line limit go back to
    // fixed values before a branch below changes them.
    label.fontSize(RESTRICTION_DEFAULT_FONT_SIZE);
    label.overflow(Overflow::Free);
    label.maxLineCount(0);
    auto& formation = label.gameObject().parent()->ensure<QuestBoardListViewMultiLimitedFormation>();
    auto detail = table<QuestPhaseDetailMaster>().getEntityFromId(quest.row->id, quest.nextPhase());
    auto message = detail ? detail->boardMessage : nullptr;
    bool isShown = true;
    bool takesTurns = message && message->list && !message->list.isEmpty();
    formation.isEnabled(takesTurns);
    // Messages that took turns may have left the object partly faded. Once that component is off,
    // the alpha has to be set back here.
    if (!takesTurns) alphaOf(formation.gameObject(), 1);
    // The first source that exists wins: a list of messages taking turns, then a single message
    // with text or image, then the name of the phase's restriction. The restriction isn't looked
    // up when a message is there.
    if (takesTurns) {
        formation.Init(label, *mOptionRestrinctionSp, restrictionDefaultWidth, message->list);
    } else if (message && (message->text || message->image)) {
        // Both calls are made before their results are joined. Written as one expression with ||,
        // a text that shows would keep the image from being updated.
        bool hasText = showBoardMessage(label, message->text);
        bool hasImage = showBoardMessage(*mOptionRestrinctionSp, message->image);
        isShown = hasText || hasImage;
    } else {
        show(mOptionRestrinctionSp, false);
        label.gameObject().localPosition({}); // a message of another quest may have stood here
        label.colour(restrictionColour);
        label.hasGradient(false);
        label.maxLineCount(1);
        label.text(table<QuestRestrictionMaster>().GetRestrictionName(quest.row->id, quest.nextPhase()).value_or(""));
        isShown = !label.text().empty();
        label.gameObject().isActive(isShown);
    }
    label.gameObject().parent()->isActive(isShown);
    squeezeBoardMessage(label, restrictionDefaultWidth);
}
void QuestBoardListViewItemDraw::drawClasses(const Quest& quest) {
    auto phase = table<QuestPhaseMaster>().getEntityFromId(quest.row->id, quest.nextPhase());
    // The order of these tests matters: phase is checked before its classIds, and the list before
    // isEmpty. Later lines reach into phase only when isHidden is false, which proves it is there.
    bool isHidden = quest.isNoBattle || !phase || !phase->classIds || phase->classIds.isEmpty() ||
                    (quest.isClosed && quest.row->HasFlag(Flag::CLOSED_HIDE_TREND_CLASS));
    mClassIconRoot->isActive(!isHidden);
    constexpr int32_t room = 5; // icons; more are smaller
    if (!isHidden) mClassIconRoot->localScale(CommonFunction::reduced(int32_t(phase->classIds.size()), room));
    mClassStrSp->colour(quest.colour);
    for (size_t i = 0; !isHidden && i < mClassIcons.size(); ++i) {
        // Icons beyond the list are switched off, and classes beyond the icons aren't drawn. With
        // three classes, icons 0 to 2 are filled and the rest hidden, whatever the previous quest
        // had left on.
        bool isShown = i < phase->classIds.size();
        mClassIcons[i].gameObject().isActive(isShown);
        if (!isShown) continue;
        mClassIcons[i].Set(phase->classIds[i]);
        mClassIcons[i].SetColor(quest.colour);
    }
}

// ---- a servant's story, which leads to its place
void QuestBoardListViewItemDraw::SetItemOfShortcut(Item& item) {
    auto quest = questOf(item, false);
    for (auto object : {&mLabelObj, &mTitleObj, &mOptionObj, &mRewardObj}) (*object)->isActive(true);
    show(mLabelFaceMaskShortcutSp, true);
    show(mTitleShortcutLb, true);
    // Everything that belongs to the quest layout is switched off, as this cell may have shown a
    // quest before. The cost, level, phase, challenge and restriction parts have no use for a
    // shortcut.
    for (auto sprite : {&mLabelNameSp, &mLabelChapterSp, &mLabelFaceMaskQuestSp}) show(*sprite, false);
    show(mOptionInfoLb, false);
    show(mLabelSubSectionNumLb, false);
    show(mCostObj, false);
    for (auto object : {&mTitleLevelRoot, &mPhaseObj, &mChallengeObj}) (*object)->isActive(false);
    mOptionRestrinctionLb->gameObject().parent()->isActive(false);

    mcBaseP->atlas(mTerminalAtlas);
    mcBaseP->spriteName(item.info_kind == Item::InfoKind::STORY ? msQBoardL2Name_Story : msQBoardL2Name_Hero);
    mcBaseP->makePixelPerfect();
    mcBaseP->colour(quest.colour);
    // Being closed suppresses the new mark but not the pickup mark, so the toggle below runs for
    // open quests alone.
    bool isPickup = quest.node->GetPickupPriority() > 0, isNew = !quest.isClosed && quest.node->IsNew();
    mark(enStatus::enNew).isActive(isNew);
    SetNewIcon(NEW_POS_SHORTCUT, NEW_W_DEFAULT, NEW_H_DEFAULT);
    mark(enStatus::enPickup).isActive(isPickup);
    SetPickupIcon();
    if (isNew && isPickup) SetStatusToggle();

    bool isAnnounced = quest.isClosed && quest.node->QuestReleaseClosedID() > 0;
    // The notice or the name is chosen before condensing, so the width is fitted to the text that
    // really shows.
    mTitleNameLb->text(isAnnounced ? GetAdvanceNoticeText(*quest.node, *quest.row) : quest.row->getQuestName());
    EventInfoCondenseLabel::condense(*mTitleNameLb, TITLE_LABEL_BASE_WIDTH);
    mTitleNameLb->colour(quest.colour);
    auto servant = table<ServantMaster>().getEntityFromId(quest.row->getServantId());
    mTitleShortcutLb->text(servant ? servant->getName(-1) : "");
    mTitleShortcutLb->colour(quest.colour);
    // The result isn't needed here: a shortcut without a face gets no chapter or icon in its
    // place.
    SetFaceImage(*quest.row, *mLabelFaceMaskShortcutSp, SHORTCUT_FACE_MASK_SP_W, SHORTCUT_FACE_MASK_SPNAME,
                 quest.colour);
    drawRewards(quest);
    // Passing true leaves out campaigns for a first clear, and takes the end time from the node
    // even if the quest was purchased.
    addQuestTexts(quest, true);
}
}
