/*
 * Fills a long list of made-up companions with a few reused cells and opens a question over it.
 * DemoList makes the data in start and hands rows to cells in lateUpdate whenever the scroll view
 * has moved. A click in a cell goes up to DemoRoot::ask with the row the cell shows at that
 * moment, and DemoRoot::update then lets the question grow in. The pictures, frames and colours
 * are looked up in the tables here by the numbers in DemoCompanion, so the ranges in
 * makeCompanions and the table lengths must agree.
 */
#include "engine/view/demo.h"
#include "engine/core/world.h"
#include <algorithm>

namespace engine {
FIELDS(DemoFace, tile, portrait, frame)
FIELDS(DemoCell, face, kindIcon, star, nameLabel, levelLabel, lifeLabel, attackLabel)
CALLABLE(DemoCell, OnClickTrain)
FIELDS(DemoList, scrollView, cell, pitch, rows)
FIELDS(DemoRoot, list, question, askedFace, questionLabel, asksAtStart)
CALLABLE(DemoRoot, OnClickCancel, OnClickDecide)
FIELDS(DemoTwinkle, speed, from, to)

namespace {
const char* const portraits[] = {"visored-helm",   "wizard-face",       "elf-helmet",       "samurai-helmet",
                                 "woman-elf-face", "witch-face",        "centurion-helmet", "warlock-hood",
                                 "dwarf-face",     "black-knight-helm", "horned-helm",      "monk-face"};
const char* const kinds[] = {"checked-shield", "broadsword",   "high-shot",
                             "barbed-spear",   "crystal-wand", "health-normal"};
const char* const frames[] = {"frame_bronze", "frame_silver", "frame_gold"};
const uint32_t tiles[] = {0x687ab0, 0xbe4a4a, 0x489668, 0x407cc4, 0x8c58ba, 0xce963e};

Colour fromHex(uint32_t rgb) {
    // For 0xbe4a4a the parts are 190, 74 and 74, which gives about 0.75, 0.29 and 0.29.
    return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1};
}
std::string grouped(int32_t number) {
    auto text = std::to_string(number);
    // Goes from the right so that places still to come do not shift: 1234567 becomes 1234,567 and
    // then 1,234,567. The index is signed because it has to fall below 1 to end the loop, also for
    // short numbers.
    for (auto i = int32_t(text.size()) - 3; i > 0; i -= 3) text.insert(size_t(i), 1, ',');
    return text;
}
std::vector<DemoCompanion> makeCompanions(int32_t count) {
    static const char* first[] = {"晨曦", "銀翼", "霜月", "緋紅", "蒼藍", "翠影",
                                  "星辰", "雷鳴", "黑曜", "白夜", "琥珀", "暮光"};
    static const char* work[] = {"騎士",   "魔導士", "弓手",   "武者",   "舞姬", "占星師",
                                 "百夫長", "術士",   "鍛造師", "守護者", "戰士", "修士"};
    static const char* called[] = {"艾莉絲", "羅蘭", "雪奈",   "卡蓮", "菲歐娜",  "西格爾",
                                   "露娜",   "伊凡", "瑪蓮娜", "諾亞", "希爾薇亞"};
    // A fixed seed gives the same companions in each run. One more call of below, or another
    // order, changes everybody after it.
    uint32_t seed = 5;
    // The lowest ten bits are dropped, because in a generator of this kind they repeat after short
    // cycles.
    auto below = [&](uint32_t n) { return int32_t(((seed = seed * 1664525u + 1013904223u) >> 10) % n); };
    std::vector<DemoCompanion> all;
    for (int32_t i = 0; i < count; ++i) {
        // The portrait also picks the word for the work in the name, so both tables need twelve
        // entries. Stars run from 3 to 5 and levels from 20 to 90.
        int32_t portrait = below(12), stars = 3 + below(3), level = 20 + below(71);
        std::string name = std::string(first[below(12)]) + "的" + work[portrait];
        name += std::string("・") + called[below(11)];
        int32_t kind = below(6), life = 2000 + level * 110 + below(900), attack = 1500 + level * 95 + below(900);
        all.push_back({name, portrait, kind, stars, level, life, attack});
    }
    return all;
}
}

void DemoFace::show(const DemoCompanion& one) {
    tile->colour(fromHex(tiles[one.kind]));
    portrait->spriteName(portraits[one.portrait]);
    // Three stars take the first frame; fewer than 3 or more than 5 would reach outside the table.
    frame->spriteName(frames[one.stars - 3]);
}

void DemoCell::show(int32_t newRow, const DemoCompanion& one) {
    row = newRow;
    face->show(one);
    kindIcon->spriteName(kinds[one.kind]);
    for (int32_t i = 0; i < 5; ++i) star[size_t(i)].gameObject().isActive(i < one.stars);
    nameLabel->text(one.name);
    levelLabel->text(std::to_string(one.level));
    lifeLabel->text(grouped(one.life));
    attackLabel->text(grouped(one.attack));
}
void DemoCell::OnClickTrain() {
    if (auto root = gameObject().getAbove<DemoRoot>()) root->ask(row);
}

void DemoList::start() {
    // Made once for the rows known now. Raising rows later would let lateUpdate read past the end
    // of companions.
    companions = makeCompanions(rows);
    if (!scrollView) scrollView = gameObject().getAbove<ScrollView>();
}
// Prefers the cell that already shows the row, then a free one (row below 0), and makes a new one
// last. The caller sees from the cell's row whether it still has to be filled.
DemoCell& DemoList::cellFor(int32_t row) {
    for (auto& known : cells_) {
        if (known->row == row) return *known;
    }
    for (auto& free : cells_) {
        if (free->row < 0) return *free;
    }
    auto made = createObject(&cell.seed(*this), &gameObject());
    cells_.emplace_back(made->getBelow<DemoCell>());
    return *cells_.back();
}
void DemoList::lateUpdate() {
    if (!scrollView) return;
    auto at = scrollView->gameObject().localPosition();
    // shownAt_ starts as NAN, which equals nothing, so the first pass always goes on. Afterwards a
    // change of the data alone refills no cell until the list moves.
    if (at == shownAt_) return;
    shownAt_ = at;
    auto window = scrollView->panel()->drawCallClipRange();
    float top = window.y + window.w, bottom = window.y - window.w, start = scrollView->gameObject().size.y / 2;
    // Row 0 begins at start and the rows go down from there. With start 288, pitch 86, top -572
    // and bottom -1148, first is 860 / 86 = 10 and last is 1436 / 86, cut to 16.
    int32_t first = std::max(0, int32_t((start - top) / pitch)),
            last = std::min(rows - 1, int32_t((start - bottom) / pitch));
    auto isShown = [&](int32_t row) { return (row >= first && row <= last) || row == 0 || row == rows - 1; };
    // Cells must be freed before rows are shown, or cellFor would find none to reuse and make new
    // ones.
    for (auto& each : cells_) {
        if (each->row >= 0 && !isShown(each->row)) each->row = -1;
    }
    auto show = [&](int32_t row) {
        auto& found = cellFor(row);
        if (found.row == row) return;
        found.show(row, companions[size_t(row)]);
        found.gameObject().localPosition({0, start - (float(row) + 0.5f) * pitch, 0});
        ++filled;
    };
    for (int32_t row = first; row <= last; ++row) show(row);
    // Without rows, the calls below would ask for companions that do not exist.
    if (rows > 0) {
        show(0);
        show(rows - 1);
    }
    for (auto& each : cells_) each->gameObject().isActive(each->row >= 0);
    // Once, and after the end rows have their cells, as the length of the list is taken from them.
    if (std::exchange(isNew_, false)) scrollView->updateScrollbars();
}

void DemoRoot::start() { question->isActive(false); }
void DemoRoot::ask(int32_t row) {
    if (row < 0 || size_t(row) >= list->companions.size()) return;
    auto& one = list->companions[size_t(row)];
    question->isActive(true);
    askedFace->show(one);
    questionLabel->text("要使用 [FFD98A]星之砂 ×3[-] 強化\n[9FE8FF]" + one.name + "[-] 嗎？");
    opened_ = 0;
    // Sets the first alpha and scale at once, so the question does not appear at the size it had
    // when it last closed.
    update();
}
void DemoRoot::OnClickCancel() { question->isActive(false); }
void DemoRoot::OnClickDecide() { question->isActive(false); }
void DemoRoot::update() {
    if (asksAtStart && !list->companions.empty()) {
        // Must be cleared before ask, which calls update again and would otherwise never come
        // back.
        asksAtStart = false;
        ask(5);
    }
    if (!question->isActive() || opened_ >= 1) return;
    // Takes a sixth of a second: at 60 frames a second each adds 0.1.
    opened_ = std::min(1.0f, opened_ + float(world().clock.delta) * 6);
    float rest = 1 - opened_;
    question->get<Panel>()->alpha(std::max(opened_, 0.005f));
    // The growth slows towards the end: scale 0.85 at the start, 0.9625 halfway, 1 when open.
    if (auto window = question->child("window")) window->localScale(Vec3(1 - 0.15f * rest * rest));
}

void DemoTwinkle::update() {
    auto time = float(world().clock.time) * speed;
    // 40 degrees a second at speed 1, so a turn takes nine seconds.
    gameObject().localEulerAngles({0, 0, std::fmod(time * 40, 360.0f)});
    // The sine is moved from -1..1 to 0..1, which keeps alpha between from and to; with 0.3 and 1
    // the middle is 0.65.
    if (auto widget = get<Widget>()) widget->alpha(std::lerp(from, to, 0.5f + 0.5f * std::sin(time * 3)));
}
}
