/*
 * Writes one line of a quest board's information into a label and fits a frame behind it. The
 * constructors with a message or an event take the look from the script data that holds at the
 * given time; the plain one keeps what it is given. SetTime does colour, text and frame in this
 * order, because the frame is measured from the finished text. Update reads the look anew and
 * leaves the text as it is.
 */
#include "game/ui/parts/quest_board_informaion_text.h"
#include "engine/scene/text_form.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/common/wrap_control_text.h"
#include "game/header/event_info_counters.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/userdata/user_event.h"

namespace game {
using Target = CombineAdjustTarget::TYPE;
static constexpr int64_t DAY = 86400;

QuestBoardInformaionText::QuestBoardInformaionText(Ref<BoardMessageEntity> message, std::string dispText, int64_t time,
                                                   int64_t checkTime, Ref<EventCampaignEntity> campaign)
    : boardMessageEnt(std::move(message)),
      eventCampaignEnt(std::move(campaign)),
      dispText(std::move(dispText)),
      time(time) {
    SetParamFromScript(checkTime);
}
QuestBoardInformaionText::QuestBoardInformaionText(Ref<EventEntity> event, std::string dispText, int64_t time,
                                                   int64_t checkTime, Ref<EventCampaignEntity> campaign)
    : eventCampaignEnt(std::move(campaign)),
      eventEntity(std::move(event)),
      dispText(std::move(dispText)),
      time(time) {
    SetParamFromScript(checkTime);
}

// ---- its look
template<class Look> void QuestBoardInformaionText::takeLook(const Look& look) {
    if (!look) return;
    // SetTextColor uses the colour when this is true, and then for both ends of the gradient.
    isColorSetting = engine::colour(look->color, color);
    boardId = look->imgId;
    sideSizeOffset = look->sideSizeOffset;
    isFrameBg = look->isFrameBg;
    if (auto& offset = look->frameOffset) boardOffset = {offset->x, offset->y, offset->z};
}
void QuestBoardInformaionText::SetParamFromScript(int64_t checkTime) {
    // Everything goes back to its default first, or a look whose time is over would stay when no
    // script data holds now.
    isColorSetting = false;
    color = Colour(1);
    boardId = -1;
    sideSizeOffset = 0;
    isFrameBg = true;
    boardOffset = {};
    auto ofMessage = boardMessageEnt ? boardMessageEnt->GetScriptDataCondCheck(checkTime) : nullptr;
    // The message's look goes before the event's. The event is asked when there is no message or
    // when its message has no look for this time.
    if (ofMessage)
        takeLook(ofMessage);
    else if (eventEntity)
        takeLook(eventEntity->GetScriptDataCondCheck(checkTime));
}
void QuestBoardInformaionText::SetTextColor(Label& label) const {
    label.hasGradient(true);
    label.gradientTop(isColorSetting ? color : isCampaign ? CAMPAIGN_TOP_COLOR : NORMAL_TOP_COLOR);
    label.gradientBottom(isColorSetting ? color : isCampaign ? CAMPAIGN_BOTTOM_COLOR : NORMAL_BOTTOM_COLOR);
}
void QuestBoardInformaionText::SetFrameSprite(Label& label, Sprite& frame) const {
    // An empty text hides the frame too, as when ChangeText finds that today's drops are used up.
    bool hasFrame = boardId >= 0 && !label.text().empty();
    frame.gameObject().isActive(hasFrame && isFrameBg);
    if (!hasFrame) return;
    AtlasManager::SetBanner(&frame, formatText(QUEST_BOARD_INFO_FRAME_NAME, boardId));
    frame.gameObject().localPosition(INFO_FRAME_OFFSET + boardOffset);
    auto width = int32_t(WrapControlText::getFontWidth(&label, label.text(), INFO_FONT_SIZE));
    // A text 200 wide with no offset from the tables gives a frame of 0 + 80 + 200 = 280.
    frame.width(sideSizeOffset + INFO_FRAME_SIDE_SIZE + width);
}
void QuestBoardInformaionText::SetTime(Label& label, Sprite& frame) {
    SetTextColor(label);
    ChangeText(label);
    SetFrameSprite(label, frame);
}
void QuestBoardInformaionText::Update(Label& label, Sprite& frame, int64_t checkTime) {
    SetParamFromScript(checkTime);
    SetTextColor(label);
    SetFrameSprite(label, frame);
}

// ---- its text
bool QuestBoardInformaionText::ChangeText(Label& label) {
    using Reference = BoardMessageEntity::ReferenceType;
    label.fontSize(INFO_FONT_SIZE);
    // Starts from what the label reads now: a campaign that fits neither case below leaves the
    // text unchanged.
    auto text = label.text();
    if (!eventCampaignEnt) {
        text = formatText(dispText, LocalizationManager::GetRestTime2(time));
    } else {
        // The table holds thousandths, so 1500 is shown as 1.5.
        double value = eventCampaignEnt->value / 1000.0;
        if (boardMessageEnt && int32_t(Reference::DAILY_DROP_UP) == boardMessageEnt->referenceType) {
            text = formatText(dispText, value);
        } else if (eventEntity && int32_t(Target::DAILY_DROP_UP) == eventCampaignEnt->target) {
            auto rest = GetDaliyDropUpRestCount(eventCampaignEnt->eventId);
            // The format gets the value, the count left today and the time left, in this order.
            // With a count of 0 the whole line is emptied.
            text = rest < 1 ? "" : formatText(dispText, value, rest, GetDaliyDropUpRestTimeStr());
        }
    }
    // Compared before the label is written, since afterwards the two would be the same.
    bool isChanged = text != label.text();
    label.text(text);
    EventInfoCondenseLabel::condense(label, INFO_LABEL_BASE_WIDTH);
    return isChanged;
}
bool QuestBoardInformaionText::IsQuestOpened() const {
    using Reference = BoardMessageEntity::ReferenceType;
    return boardMessageEnt && int32_t(Reference::QUEST_OPEN) == boardMessageEnt->referenceType && time < serverTime();
}

// ---- what drops more, so many times a day
static int64_t nextReset() {
    return NetworkManager::getNextDayTime(ConstantMaster::getValue("DAILY_DROP_UP_RESET_AT"));
}
int32_t QuestBoardInformaionText::GetDaliyDropUpRestCount(int32_t eventId) {
    auto row = table<UserEventMaster>().getEntityFromIdNull(userId(), eventId);
    auto next = nextReset();
    // The stored value counts if it was written in the 24 hours before the next reset; an older
    // one belongs to an earlier day and is taken as 0. With the next reset at 1000000, the times
    // from 913600 up to 999999 are today's.
    bool isOfToday = row && row->getUpdatedAt() >= next - DAY && row->getUpdatedAt() < next;
    // Never below 0: a limit of 3 and a stored value of 5 give 0, not -2.
    return std::max(ConstantMaster::getValue("DAILY_DROP_UP_COUNT") - (isOfToday ? row->value : 0), 0);
}
std::string QuestBoardInformaionText::GetDaliyDropUpRestTimeStr() const {
    // Whichever comes first, the end of the line's own time or the reset that starts a new count.
    return LocalizationManager::GetRestTime2(std::min(time, nextReset()));
}
}
