/*
 * Runs an event's messages leftwards through a window as a chain of copied labels. Init has to
 * come before SetUp, because it measures the window by which SetUp places the first line. After
 * that, update moves the lines, removes those that have left and appends new ones, whose texts
 * come from a shuffled queue of indices.
 */
#include "game/header/title_info_event_bulletin_board.h"
#include "engine/core/random.h"
#include "game/header/event_help.h"
#include <numeric>

namespace game {
FIELDS(TitleInfoEventBulletinBoardComponent, TerminalLocalPos, EventLocalPos, messageScrollSpeed, spaceBetweenMessages,
       scrollerPanel, baseLabel, baseIcon, bulletinBg, bulletinTitle, baseIconName, bulletinBgName, bulletinTitleName)

void TitleInfoEventBulletinBoardComponent::Init(DispType type) {
    gameObject().localPosition(type == DispType::EVENT ? EventLocalPos : TerminalLocalPos);
    gameObject().localScale({1, 1, 1});
    // Positions count from the panel's middle: a width of 400 gives edges at 200 and -200.
    right = scrollerPanel->gameObject().size.x / 2;
    left = -right;
    baseLabel->gameObject().isActive(false);
    showEventPicture(baseIcon, baseIconName);
    setEventPicture(bulletinBg, bulletinBgName);
    setEventPicture(bulletinTitle, bulletinTitleName);
}

void TitleInfoEventBulletinBoardComponent::SetUp(const List<std::string>& list) {
    messages = list ? list.items() : std::vector<std::string>();
    for (auto& label : labels) removeObject(label);
    labels.clear();
    // The queued indices belong to the old messages and could lie past the end of a shorter list.
    randomQue.clear();
    if (!messages.empty()) addLine(right);
}

void TitleInfoEventBulletinBoardComponent::addLine(float x) {
    auto& line = copy(baseLabel->gameObject(), &scrollerPanel->gameObject());
    line.isActive(true);
    line.localScale({1, 1, 1});
    line.localPosition({spaceBetweenMessages + x + baseIcon->size().x, 0, 0});
    auto label = line.get<Label>();
    label->text(messages[nextMessage()]);
    labels.push_back(label);
}

// Needs at least one message. With three, a queue of 2,0,1 shows 2, then 0; the 1 left over stays
// in front while 0 and 2 are shuffled in behind it.
size_t TitleInfoEventBulletinBoardComponent::nextMessage() {
    if (!randomQue.empty()) randomQue.erase(randomQue.begin());
    // Reached on the first call, and on every call when there is just one message, which then does
    // repeat.
    if (randomQue.empty()) {
        randomQue.resize(messages.size());
        std::iota(randomQue.begin(), randomQue.end(), 0);
        shuffle(0);
    } else if (randomQue.size() == 1) { // the next round begins with it, so that it doesn't come twice
        for (size_t i = 0; i < messages.size(); ++i) {
            if (i != randomQue[0]) randomQue.push_back(i);
        }
        shuffle(1);
    }
    return randomQue[0];
}
void TitleInfoEventBulletinBoardComponent::shuffle(size_t from) {
    for (size_t i = from; i < randomQue.size(); ++i)
        std::swap(randomQue[i], randomQue[size_t(randomRange(int32_t(from), int32_t(randomQue.size())))]);
}

void TitleInfoEventBulletinBoardComponent::update() {
    if (labels.empty()) return;
    bool isFirstGone = false;
    float end = 0;
    for (auto& label : labels) {
        auto& line = label->gameObject();
        line.localPosition(line.localPosition() - Vec3(float(world().clock.delta) * messageScrollSpeed, 0, 0));
        float edge = line.localPosition().x + label->printedSize().x;
        isFirstGone = isFirstGone || edge < left;
        end = std::max(end, edge);
    }
    if (isFirstGone) {
        removeObject(labels[0]);
        labels.erase(labels.begin());
    }
    // When the only line leaves, `end` is still 0, so its successor comes in the same frame and
    // the chain goes on.
    if (end < right) addLine(end + spaceBetweenMessages);
}
}
