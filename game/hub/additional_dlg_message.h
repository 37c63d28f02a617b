#pragma once
// One of the things that the hub tells after a quest: what has opened, and where it leads.
#include "engine/core/reflect.h"
#include <functional>

namespace game {
using namespace engine;

struct AdditionalDlgMessage : Record {
    enum class TYPE : int32_t { NONE, QUEST, SERVANT_MATERIAL, SERVANT_COSTUME, QUEST_STORY };
    static constexpr float STORY_OPEN_DIALOG_MSG_LABEL_OFFSET[] = {0, 1, 2, -2}; // by the number of quests
    static constexpr int32_t STORY_OPEN_DIALOG_MSG_LABEL_SCROLL_OFFSET_NUM = 3, DIALOG_DEPTH = 201;

    int32_t MessageType = 0; // a TYPE
    int32_t TargetId = 0;    // the servant, or the quest to go to
    std::string Message;
    int32_t MessageCnt = 0; // of a story's: how many quests it is about; of a costume's: its id

    AdditionalDlgMessage() = default;
    AdditionalDlgMessage(TYPE type, int32_t target, std::string msg, int32_t msgCnt = 0)
        : MessageType(int32_t(type)),
          TargetId(target),
          Message(std::move(msg)),
          MessageCnt(msgCnt) {}

    void Open(std::function<void()> closeCallback); // the end is told once, when the player is done with it
    REFLECTED(AdditionalDlgMessage)
};
}
