#pragma once
// A line of information on a quest board: how long something still runs, what a campaign makes cheaper. It writes into
// a label and a frame that belong to the board.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/system/board_message.h"

namespace game {
using namespace engine;

struct QuestBoardInformaionText : Record {
    static constexpr const char* QUEST_BOARD_INFO_FRAME_NAME = "vorsagate_notice_{0:00}";
    static constexpr Vec3 INFO_FRAME_OFFSET{395, -16, 0};
    static constexpr int32_t INFO_FRAME_SIDE_SIZE = 80, INFO_FONT_SIZE = 18, INFO_LABEL_BASE_WIDTH = 355;
    static constexpr Colour CAMPAIGN_TOP_COLOR{254 / 255.f, 239 / 255.f, 153 / 255.f, 1},
        CAMPAIGN_BOTTOM_COLOR{225 / 255.f, 165 / 255.f, 69 / 255.f, 1}, NORMAL_TOP_COLOR{1, 1, 1, 1},
        NORMAL_BOTTOM_COLOR{201 / 255.f, 201 / 255.f, 201 / 255.f, 1};

    Ref<BoardMessageEntity> boardMessageEnt;
    Ref<EventCampaignEntity> eventCampaignEnt;
    Ref<EventEntity> eventEntity;
    std::string dispText; // a format: the time that is left, or the campaign's value
    int64_t time = 0;     // to which it counts
    bool isCampaign = false;
    bool isColorSetting = false; // else the campaigns' colours or the plain ones
    Colour color{1};
    int32_t boardId = -1, sideSizeOffset = 0; // the frame's picture; below 0: none
    Vec3 boardOffset{};
    bool isFrameBg = true;

    QuestBoardInformaionText(std::string dispText, int64_t time, bool isCampaign, bool isFrameBg = true)
        : dispText(std::move(dispText)),
          time(time),
          isCampaign(isCampaign),
          isFrameBg(isFrameBg) {}
    QuestBoardInformaionText(Ref<BoardMessageEntity> message, std::string dispText, int64_t time, int64_t checkTime,
                             Ref<EventCampaignEntity> campaign = {});
    QuestBoardInformaionText(Ref<EventEntity> event, std::string dispText, int64_t time, int64_t checkTime,
                             Ref<EventCampaignEntity> campaign = {});

    void SetParamFromScript(int64_t checkTime);                  // the look that the tables give it at a time
    void SetTime(Label& label, Sprite& frame);                   // all of it
    bool ChangeText(Label& label);                               // true: it reads differently now
    void Update(Label& label, Sprite& frame, int64_t checkTime); // all but the text
    bool IsQuestOpened() const;                                  // it announced a quest that is open by now

    static int32_t GetDaliyDropUpRestCount(int32_t eventId); // of today
    std::string GetDaliyDropUpRestTimeStr() const;

private:
    template<class Look> void takeLook(const Look& look);
    void SetTextColor(Label& label) const;
    void SetFrameSprite(Label& label, Sprite& frame) const;
};
}
