/*
 * Shows a list of answers as rows to tap and lets them fade once one is chosen. Open builds the
 * rows and stacks them upwards, and a tap passes its index to callbackFunc, though not until half
 * a second after the last ListenSoon. SelectDecide then takes callbackFunc away, so that later
 * taps go nowhere, and runs the task "decide", which ends by calling the callback given to it. The
 * rows stay until Close, which also stops that task; Open calls it first, so one list exists at a
 * time.
 */
#include "game/story/script_select_dialog.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/widget.h"
#include "game/masterdata/localization_manager.h"
#include "game/story/script_line_message.h"
#include "game/ui/parts/ui_common_button.h"
#include <numeric>

namespace game {
FIELDS(ScriptSelectRow, baseButton, baseSprite, messageManager, effectMessageManager)
CALLABLE(ScriptSelectRow, OnClick)
FIELDS(ScriptSelectDialog, rootObject, row)

void ScriptSelectRow::OnClick() {
    // Calls a copy, because the answer may close the dialog and destroy this row together with its
    // function.
    if (auto told = clicked) told();
}
// Makes the row as much higher as its text stands out on both sides, and returns that for the
// stacking in Open. With 10 and 4 the row grows by 14 and the texts move by (4 - 10) / 2 = -3,
// which centres them again.
float ScriptSelectRow::takeRoom() {
    auto beyond = messageManager->beyondLine();
    auto more = beyond.x + beyond.y;
    if (more <= 0) return 0;
    baseSprite->height(baseSprite->height() + int32_t(std::ceil(more)));
    for (auto message : {messageManager.get(), effectMessageManager.get()}) {
        auto& o = message->gameObject();
        o.localPosition(o.localPosition() + Vec3(0, (beyond.y - beyond.x) / 2, 0));
    }
    return more;
}

static std::string colour() { return text("SCRIPT_ACTION_SELECT_COLOR", ""); }
void ScriptSelectDialog::Open(const std::vector<std::string>& selectMessageList, FontFace fontType,
                              ClickDelegate callback) {
    Close();
    isOpen = true;
    ListenSoon();
    texts = selectMessageList;
    font = fontType;
    callbackFunc = std::move(callback);
    rootObject->isActive(true);
    std::vector<float> more;
    for (size_t i = 0; i < texts.size(); ++i) {
        auto& line = *createObject(&row.seed(*this), rootObject)->get<ScriptSelectRow>();
        line.messageManager->SetText(texts[i], colour(), font);
        line.clicked = [this, index = int32_t(i)] {
            if (auto told = callbackFunc; told && world().clock.realTime >= listensFrom) told(index);
        };
        more.push_back(line.takeRoom());
        rows.push_back(&line);
    }
    // They stand low, so that the speaker's face is seen. Between the buttons above and his name below is room for six,
    // or for smaller ones.
    auto all = std::accumulate(more.begin(), more.end(), float(rows.size()) * RowHeight);
    // Eight plain rows give 6 / 8 = 0.75. Lowest is divided by the scale because the root
    // multiplies it again, so the bottom row stays at the same height. The max keeps an empty list
    // from dividing by 0.
    auto scale = std::min(6 * RowHeight / std::max(all, RowHeight), 1.0f), y = Lowest / scale;
    rootObject->localScale(Vec3(scale));
    // Goes from the last row at the bottom upwards, with half of a row's extra height below its
    // centre and half above.
    for (size_t i = rows.size(); i-- > 0; y += RowHeight + more[i] / 2) {
        y += more[i] / 2;
        rows[i]->gameObject().localPosition({0, y, 0});
    }
}
void ScriptSelectDialog::ListenSoon() { listensFrom = world().clock.realTime + 0.5; }
void ScriptSelectDialog::SelectDecide(int32_t index, ClickDelegate callback) {
    callbackFunc = nullptr; // one answer
    // If the task can't run, the callback is called at once, so the caller isn't left waiting.
    if (!isOpen || !run(decide(index, callback), "decide")) callback(index);
}
Task ScriptSelectDialog::decide(int32_t index, ClickDelegate callback) {
    for (auto& each : rows) each->baseButton->SetColliderEnable(false, true);
    co_await seconds(0.1f);
    // An index outside the rows lets them fade together with none picked out, and the callback
    // still gets that index. It comes after 1.3 seconds with a chosen row and after 0.7 without.
    bool isChosen = index >= 0 && size_t(index) < rows.size();
    for (size_t i = 0; i < rows.size(); ++i) {
        if (isChosen && i == size_t(index)) continue;
        AlphaTween::begin(rows[i]->baseSprite->gameObject(), 0.5f, 0).ease = Ease::OutQuad;
        rows[i]->messageManager->Fadeout(0.5f);
    }
    if (isChosen) {
        auto& line = *rows[size_t(index)];
        line.effectMessageManager->SetText(texts[size_t(index)], colour(), font);
        line.effectMessageManager->EffectScale(2, 0.3f);
        co_await seconds(0.1f);
        line.effectMessageManager->Fadeout(0.2f);
        co_await seconds(0.5f);
        AlphaTween::begin(line.baseSprite->gameObject(), 0.6f, 0).ease = Ease::OutQuad;
        line.messageManager->Fadeout(0.6f);
    }
    co_await seconds(0.6f);
    callback(index);
}
void ScriptSelectDialog::Close() {
    // A second call does nothing, so Open can call it without asking.
    if (!std::exchange(isOpen, false)) return;
    stop("decide"); // the answer is no longer wanted
    for (auto& each : rows) {
        if (each) destroy(&each->gameObject());
    }
    rows.clear();
    callbackFunc = nullptr;
    rootObject->isActive(false);
}
void ScriptSelectDialog::SetActive(bool isOn) {
    if (isOpen) rootObject->isActive(isOn);
}
}
