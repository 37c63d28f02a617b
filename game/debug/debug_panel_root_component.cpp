/*
 * Lets a developer change a running battle from a panel, through tasks that open a form or list
 * and wait for its picks. Open is the main loop: plain buttons act at once through
 * BattleChangeInfoEditor, while the others wait for a further window, and closing that leads back
 * to the panel. The forms are addressed by row number, so each Row enum has to keep the order of
 * the items given to Setup. Rows from other code are kept in list and shown by openMenu, and the
 * chosen buff type outlasts the window that set it.
 */
#include "game/debug/debug_panel_root_component.h"
#include "engine/core/world.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_stage.h"
#include "game/common/format_text.h"
#include "game/debug/battle_change_info_editor.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/debug/debug_window.h"
#include "game/debug/motion_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_detail.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(DebugPanelRootComponent)
CALLABLE(DebugPanelRootComponent, OnClickOpen)
using Type = DebugWindow::Type;
using Buff = BattleBuffData::BuffData;

BattleLogic& DebugPanelRootComponent::logic() const { return *Ptr<BattleLogic>(world().find<BattleLogic>()); }
void DebugPanelRootComponent::OnClickOpen() {
    // The running panel task is stopped first, so a second tap starts afresh instead of leaving
    // two under the same name.
    stop("panel");
    run(Open(), "panel");
}

// ---- what is typed
int32_t DebugPanelRootComponent::GetFixTurnNum(const std::string& turn) {
    auto number = script::readNumber(turn).value_or(0);
    // Turns are doubled, so "3" gives 6. The -1 is kept as it is, since doubling would make it -2;
    // text that can't be read counts as 0.
    return number == -1 ? -1 : 2 * number;
}
Ref<Buff> DebugPanelRootComponent::makeBuff(const BuffInput& input) {
    // Empty text is 0 here, but text that isn't a number still gives nothing and makes the whole
    // buff fail: paramAdd "" is accepted, "x" is not.
    auto orZero = [](const std::string& text) { return text.empty() ? 0 : script::readNumber(text); };
    auto id = orZero(input.buffId), add = orZero(input.paramAdd), max = orZero(input.paramMax);
    auto count = script::readNumber(input.count), value = script::readNumber(input.value),
         skill = script::readNumber(input.skillId), level = script::readNumber(input.skillLv);
    // The turn isn't checked here, because GetFixTurnNum has a number for unreadable text as well.
    if (!id || !add || !max || !count || !value || !skill || !level) return {};
    auto buff = make<Buff>();
    buff->buffId = *id;
    buff->turn = GetFixTurnNum(input.turn);
    buff->count = *count;
    buff->param = *value;
    buff->vals = {*skill, *level};
    buff->paramAdd = *add;
    buff->paramMax = *max;
    // An id without a row still gives a buff, just without ISAPPID; whoever needs a known id has
    // to look it up, as openInputBuffWindow does.
    auto row = table<BuffMaster>().getEntityFromId(*id);
    if (row && row->getAppearanceId() > 0) buff->state |= Buff::STATEENUM::ISAPPID;
    return buff;
}
const std::vector<std::string>& DebugPanelRootComponent::buffTypeNames() {
    // The names are taken from one long text that spells the values 0 to 255 as template
    // arguments. It is cut up once, at the first call, and kept.
    static const auto names = [] { // "… {game::BuffList::TYPE::NONE, …, (game::BuffList::TYPE)255]"
        std::vector<std::string> found;
        auto spelt = spellMembers<BuffList::TYPE>(std::make_index_sequence<256>());
        spelt.remove_prefix(spelt.rfind("= ") + 2);
        // A value without a member is spelt as a cast, with a "(", and becomes an empty name, so
        // that the position in the list stays equal to the number. "game::BuffList::TYPE::NONE" is
        // cut after its last colon and gives "NONE".
        for (auto& word : script::split(spelt, ','))
            found.push_back(word.find('(') == word.npos ? word.substr(word.find_last_of(": <{") + 1) : "");
        while (!found.empty() && found.back().empty()) found.pop_back();
        // Empty names at the end are gone by now, so the size is one more than the highest number
        // with a name, while gaps in between remain.
        return found;
    }();
    return names;
}
std::vector<Ref<BattleServantData>> DebugPanelRootComponent::onField(BattleData& data, bool isEnemy) {
    std::vector<Ref<BattleServantData>> found;
    // A negative id marks an empty place. It becomes null, which callers have to skip, and the
    // later places keep their positions.
    for (auto id : data.getEntryIdArray(isEnemy)) found.push_back(id >= 0 ? data.getServantData(id) : nullptr);
    return found;
}

// ---- rows of others
void DebugPanelRootComponent::setMenu(Title title, std::function<void()> dg) {
    // Title is a reference, but the capture copies the string, so the row doesn't depend on the
    // caller's text living on.
    list.push_back({[title] { return title; }, std::move(dg)});
}
void DebugPanelRootComponent::setMenu(Title title, std::function<void(bool)> dg, bool init) {
    // Title and tap are separate functions that need the same value, hence the shared pointer. The
    // title is made anew whenever openMenu lists the rows, and so shows the state after the last
    // tap.
    auto flg = std::make_shared<bool>(init);
    list.push_back({[=] { return title + (*flg ? " [ON] " : " [OFF] "); }, [=] { dg(*flg = !*flg); }});
}
void DebugPanelRootComponent::setMenu(Title title, std::function<void(int32_t)> dg, int32_t param) {
    setMenu(title, [=] { dg(param); });
}
void DebugPanelRootComponent::setMenu(Title title, std::function<void(int32_t, bool)> dg, int32_t param, bool init) {
    // Built on the plain row, so the flag is kept and passed on but doesn't show in the title.
    setMenu(title, [=, flg = std::make_shared<bool>(init)] { dg(param, *flg = !*flg); });
}
void DebugPanelRootComponent::setMenu(Title title, std::function<void(const std::string&)> dg, std::string param) {
    setMenu(title, [=] { dg(param); });
}
void DebugPanelRootComponent::setMenu(Title title, std::function<void(int32_t)> dg, int32_t param, int32_t min,
                                      int32_t max) {
    // Goes up by one with each tap and from max back to min: with 1 to 3, a start at 2 gives 3, 1,
    // 2. A start above max goes to min at the first tap.
    auto now = std::make_shared<int32_t>(param);
    list.push_back(
        {[=] { return title + "[" + std::to_string(*now) + "]"; }, [=] { dg(*now = *now < max ? *now + 1 : min); }});
}
Task DebugPanelRootComponent::openInput(EndInputCallBack cb) {
    enum Row : int32_t { LINE, SUBMIT };
    std::string input;
    // Starts as a pick that is neither closing nor the button, so that the loop below asks at
    // least once.
    DebugPick pick{DebugPick::Kind::TYPED};
    {
        DebugOpened<DebugWindow> form(*this);
        form->Setup("輸入", {{"文字", Type::STR_EDIT, ""}, {"決定", Type::PUSH_ONLY, ""}});
        while (pick && !pick.isButton(SUBMIT)) pick = co_await form->pick();
        // The text has to be fetched while the form still exists; it is gone at the end of this
        // block.
        if (pick) input = form->GetItem(LINE)->Str();
    }
    // Called after the form has closed, so the handler can open a window of its own, and called as
    // well when the developer leaves.
    cb(input, bool(pick));
}
Task DebugPanelRootComponent::openMenu() {
    DebugOpened<DebugListWindow> window(*this);
    while (true) {
        // The rows are built again on each round, because a tap may have changed titles, the list
        // itself or the log.
        std::vector<DebugRow> rows;
        for (auto& menu : list) rows.push_back({menu.title()});
        for (auto& line : strlist_) rows.push_back({line});
        window->Show("其他", std::move(rows));
        DebugPick pick = co_await window->pick();
        if (!pick) co_return;
        // The log lines stand below the entries and do nothing: with 2 entries and 3 lines, rows 0
        // and 1 can be tapped, while 2 to 4 are passed over.
        if (size_t(pick.index) >= list.size()) continue;
        auto tap = list[size_t(pick.index)].tap; // it may change the list
        tap();
        co_await finished(input_); // what it tells afterwards is listed, too
    }
}

// ---- the panel
void DebugPanelRootComponent::OnClickAddMaxOrMinButton(DebugWindowScrollItem& input, bool isMax) {
    // Changes just the text in the field; the value reaches the battle with the button that
    // applies it.
    input.Str(isMax ? "9999999" : "1");
}
Task DebugPanelRootComponent::Open() {
    enum Row : int32_t { BUFF, SKILL, SERVANT, KILL, NP, ENEMY_NP, ENEMY_ATK, SET_ATK, MIN_ATK, MAX_ATK, OTHERS };
    BattleChangeInfoEditor editor{logic()};
    auto motion = get<MotionInfo>(); // it would lie over the panel
    if (motion) motion->show = false;
    DebugOpened<DebugWindow> form(*this);
    form->Setup("戰鬥除錯", {{"加上狀態 >>", Type::PUSH_ONLY, ""},
                             {"更換技能 >>", Type::PUSH_ONLY, ""},
                             {"我方夥伴 >>", Type::PUSH_ONLY, ""},
                             {"敵方全滅", Type::PUSH_ONLY, ""},
                             {"我方奧義值全滿", Type::PUSH_ONLY, ""},
                             {"敵方奧義就緒", Type::PUSH_ONLY, ""},
                             {"敵方攻擊力", Type::VAL_EDIT, "1"},
                             {"套用攻擊力", Type::PUSH_ONLY, ""},
                             {"敵方攻擊力 1", Type::PUSH_ONLY, ""},
                             {"敵方攻擊力 9999999", Type::PUSH_ONLY, ""},
                             {"其他 >>", Type::PUSH_ONLY, ""}});
    while (DebugPick pick = co_await form->pick()) {
        // Other kinds of pick have an index too, which must not be taken for a button's row.
        if (pick.kind != DebugPick::Kind::BUTTON) continue;
        switch (Row(pick.index)) {
        case BUFF: co_await openInputBuffWindow(); break;
        case SKILL: co_await openInputSkillChangeWindow(); break;
        case SERVANT: co_await openServant(); break;
        case KILL: editor.KillClick(); break;
        case NP: editor.AddNpClick(); break;
        case ENEMY_NP: editor.enemyNpClick(); break;
        case SET_ATK:
            // AddHpClick takes the enemies' attack, in spite of its name. Text that isn't a number
            // changes nothing.
            if (auto atk = script::readNumber(form->GetItem(ENEMY_ATK)->Str())) editor.AddHpClick(*atk);
            break;
        case MIN_ATK:
        case MAX_ATK: OnClickAddMaxOrMinButton(*form->GetItem(ENEMY_ATK), pick.isButton(MAX_ATK)); break;
        case OTHERS: co_await openMenu(); break;
        case ENEMY_ATK: break;
        }
    }
    if (motion) motion->show = true;
}
Task DebugPanelRootComponent::openServant() {
    BattleChangeInfoEditor editor{logic()};
    DebugOpened<DebugListWindow> list(*this);
    while (true) {
        // Read again after each form, since a servant may have been struck down there and then
        // drops out of the list.
        auto names = editor.getServantInfo();
        std::vector<DebugRow> rows;
        // Leads from a row to the place in player_datalist: if the second of three is dead, it
        // holds {0, 2}, and row 1 means place 2.
        std::vector<int32_t> places; // the dead are left out
        for (size_t i = 0; i < names.size(); ++i) {
            if (names[i].empty()) continue;
            rows.push_back({names[i], logic().data->player_datalist[int32_t(i)]->getServantName()});
            places.push_back(int32_t(i));
        }
        list->Show("我方夥伴", std::move(rows));
        DebugPick pick = co_await list->pick();
        if (!pick) co_return;
        auto index = places.at(size_t(pick.index));
        auto& servant = *logic().data->player_datalist[index];
        enum Row : int32_t { ATK, HP, SET, DEAD, MIN_ATK, MAX_ATK, MIN_HP, MAX_HP };
        DebugOpened<DebugWindow> form(*this);
        form->Setup(servant.getServantName(), {{"攻擊力", Type::STR_EDIT, servant.atk},
                                               {"最大 HP", Type::STR_EDIT, servant.maxhp},
                                               {"套用", Type::PUSH_ONLY, ""},
                                               {"擊倒", Type::PUSH_ONLY, ""},
                                               {"攻擊力 1", Type::PUSH_ONLY, ""},
                                               {"攻擊力 9999999", Type::PUSH_ONLY, ""},
                                               {"最大 HP 1", Type::PUSH_ONLY, ""},
                                               {"最大 HP 9999999", Type::PUSH_ONLY, ""}});
        while (DebugPick value = co_await form->pick()) {
            if (value.isButton(DEAD)) editor.DeadClick(index);
            // Joins each field with its two buttons, so MAX_HP writes "9999999" into the HP field.
            // Nothing is applied until SET.
            for (auto [input, min, max] : {std::tuple(ATK, MIN_ATK, MAX_ATK), {HP, MIN_HP, MAX_HP}}) {
                if (value.isButton(min) || value.isButton(max))
                    OnClickAddMaxOrMinButton(*form->GetItem(input), value.isButton(max));
            }
            if (!value.isButton(SET)) continue;
            // The two values are applied independently: if one can't be read, the other is still
            // set.
            if (auto atk = script::readNumber(form->GetItem(ATK)->Str())) editor.AddAtkClick(index, *atk);
            if (auto hp = script::readNumber(form->GetItem(HP)->Str())) editor.AddMaxHpClick(index, *hp);
        }
    }
}

// ---- states
Task DebugPanelRootComponent::openInputBuffWindow() {
    // TARGETS is 11, the number of fixed rows below; the people's toggles follow from there. A new
    // fixed row has to go into both the enum and the list, before TARGETS.
    enum Row : int32_t { BUFF, SELECT, TURN, COUNT, VALUE, SKILL, SELECT_SKILL, SKILL_LV, ADD, MAX, SUBMIT, TARGETS };
    auto& data = *logic().data;
    std::vector<DebugWindow::ItemInfo> rows{{"狀態", Type::VAL_EDIT, ""},
                                            {"選擇狀態 >>", Type::PUSH_AND_DISP, ""},
                                            {"回合", Type::VAL_EDIT, 3},
                                            {"次數", Type::VAL_EDIT, -1},
                                            {"數值", Type::VAL_EDIT, 1000},
                                            {"技能", Type::VAL_EDIT, 0},
                                            {"選擇技能 >>", Type::PUSH_AND_DISP, ""},
                                            {"技能等級", Type::VAL_EDIT, 1},
                                            {"每回合增減", Type::VAL_EDIT, ""},
                                            {"增減上限", Type::VAL_EDIT, ""},
                                            {"加上", Type::PUSH_ONLY, ""}};
    // Grows together with the toggles, empty places being left out of both, so people[i] belongs
    // to row TARGETS + i. The first one found is ticked to begin with.
    std::vector<Ref<BattleServantData>> people;
    for (bool isEnemy : {false, true}) {
        for (auto& servant : onField(data, isEnemy)) {
            if (!servant) continue;
            rows.emplace_back((isEnemy ? "敵方 " : "我方 ") + servant->getServantName(), Type::TOGGLE, people.empty());
            people.push_back(servant);
        }
    }
    DebugOpened<DebugWindow> form(*this);
    form->Setup("加上狀態", rows);
    auto text = [&](Row row) -> const std::string& { return form->GetItem(row)->Str(); };
    auto describe = [&] { // what the numbers mean
        // Unreadable text is looked up as 0. Without a row for the number the name is cleared, so
        // no old name stays beside a new id.
        auto buff = table<BuffMaster>().getEntityFromId(script::readNumber(text(BUFF)).value_or(0));
        form->GetItem(SELECT)->Str(buff ? buff->name : "");
        auto skill = table<SkillMaster>().getEntityFromId(script::readNumber(text(SKILL)).value_or(0));
        form->GetItem(SELECT_SKILL)->Str(skill ? skill->name : "");
    };
    auto take = [&](Row row) {
        // Holds the item itself, not the row number or the form, because the function is handed on
        // to another task and called from there.
        return [item = Ptr<DebugWindowScrollItem>(form->GetItem(row))](int32_t id) { item->Val(id); };
    };
    while (DebugPick pick = co_await form->pick()) {
        // Done on every pick and before SUBMIT is handled, so makeBuff gets at least -1 for both:
        // a typed -5 becomes -1.
        for (auto row : {TURN, COUNT}) {
            if (form->GetItem(row)->Val() < -1) form->GetItem(row)->Val(-1);
        }
        if (pick.isButton(SELECT)) co_await selectBuff(take(BUFF));
        if (pick.isButton(SELECT_SKILL)) co_await selectSkill(take(SKILL));
        // Comes after the two choosers, so that an id they have just filled in gets its name at
        // once.
        describe();
        if (!pick.isButton(SUBMIT)) continue;
        BuffInput input{text(BUFF),  text(TURN),     text(COUNT), text(VALUE),
                        text(SKILL), text(SKILL_LV), text(ADD),   text(MAX)};
        // This buff just tests the input and is given to nobody. A null means that a number is
        // missing, and the form stays open.
        auto wanted = makeBuff(input);
        if (!wanted) continue;
        // makeBuff accepts an empty id as 0 and doesn't insist on a row in the table, so unknown
        // ids are stopped here, before anybody gets the buff.
        if (!table<BuffMaster>().getEntityFromId(wanted->buffId)) {
            auto message = formatText("バフID[{0}]はマスターに存在しておりません", wanted->buffId);
            co_await answer<bool>(
                [&](auto tell) { CommonUI::Instance()->OpenErrorDialog("存在しないバフIDです", message, tell); });
            continue;
        }
        for (size_t i = 0; i < people.size(); ++i) {
            if (!form->GetItem(TARGETS + int32_t(i))->IsEnable()) continue;
            // Everybody gets a buff of their own; a shared object would let a change to one
            // servant's buff show up in the others'.
            people[i]->addBuff(makeBuff(input), true, false, false);
            people[i]->updateBuff(true);
        }
    }
}
Task DebugPanelRootComponent::selectBuff(std::function<void(int32_t)> callback) {
    DebugOpened<DebugListWindow> list(*this);
    while (true) {
        std::vector<DebugRow> rows;
        // Filled in step with the rows, as the filter makes row numbers differ from positions in
        // the table.
        std::vector<int32_t> ids;
        for (auto& row : table<BuffMaster>().getEntitys()) {
            if (selectBuffType_ && row->type != selectBuffType_) continue;
            rows.push_back({std::to_string(row->id) + ":" + row->name, row->detail});
            ids.push_back(row->id);
        }
        list->Show("狀態", std::move(rows));
        // The button shows the present filter. The number fits the names because selectBuffType
        // takes it from the same list.
        list->SetButtons({selectBuffType_ ? buffTypeNames().at(size_t(selectBuffType_)) : "所有種類"});
        DebugPick pick = co_await list->pick();
        if (!pick) co_return;
        if (pick.isRow()) {
            // Reached at most once. If the list is closed instead, the callback isn't called and
            // the field keeps its old id.
            callback(ids.at(size_t(pick.index)));
            co_return;
        }
        // Afterwards the loop lists the buffs again under the new filter, or the old one if no
        // type was chosen.
        co_await selectBuffType();
    }
}
Task DebugPanelRootComponent::selectBuffType() {
    DebugOpened<DebugListWindow> list(*this);
    std::vector<DebugRow> rows{{"所有種類"}};
    // Row 0 stands for no filter, hence the loop from 1. Numbers without a name get no row, so
    // types has to translate: if 2 is free, row 2 means type 3.
    std::vector<int32_t> types{0};
    for (size_t type = 1; type < buffTypeNames().size(); ++type) {
        if (buffTypeNames()[type].empty()) continue;
        rows.push_back({buffTypeNames()[type]});
        types.push_back(int32_t(type));
    }
    list->Show("狀態種類", std::move(rows));
    if (DebugPick pick = co_await list->pick(); pick.isRow()) selectBuffType_ = types.at(size_t(pick.index));
}
Task DebugPanelRootComponent::selectSkill(std::function<void(int32_t)> callback) {
    DebugOpened<DebugListWindow> list(*this);
    std::vector<DebugRow> rows;
    std::vector<int32_t> ids;
    for (auto& row : table<SkillMaster>().getEntitys()) {
        // A skill without a detail is listed all the same, with an empty comment.
        auto detail = table<SkillDetailMaster>().getEntityFromId(row->id);
        rows.push_back({std::to_string(row->id) + ":" + row->name, detail ? detail->detail : ""});
        ids.push_back(row->id);
    }
    list->Show("技能", std::move(rows));
    if (DebugPick pick = co_await list->pick(); pick.isRow()) callback(ids.at(size_t(pick.index)));
}

// ---- skills
Task DebugPanelRootComponent::openInputSkillChangeWindow() {
    // SLOTS is 4 and PEOPLE 7: four fixed rows, three toggles for the slots, then one for each
    // servant on the player's field.
    enum Row : int32_t { SKILL, SELECT, LEVEL, SUBMIT, SLOTS, PEOPLE = SLOTS + 3 };
    std::vector<DebugWindow::ItemInfo> rows{{"技能", Type::VAL_EDIT, 1000},   {"選擇技能 >>", Type::PUSH_AND_DISP, ""},
                                            {"等級", Type::VAL_EDIT, 1},      {"更換", Type::PUSH_ONLY, ""},
                                            {"第一技能", Type::TOGGLE, true}, {"第二技能", Type::TOGGLE, false},
                                            {"第三技能", Type::TOGGLE, false}};
    std::vector<Ref<BattleServantData>> people;
    for (auto& servant : onField(*logic().data, false)) {
        if (!servant) continue;
        rows.emplace_back(servant->getServantName(), Type::TOGGLE, people.empty());
        people.push_back(servant);
    }
    DebugOpened<DebugWindow> form(*this);
    form->Setup("更換技能", rows);
    auto on = [&](int32_t row) { return form->GetItem(row)->IsEnable(); };
    auto describe = [&] {
        auto skill = table<SkillMaster>().getEntityFromId(form->GetItem(SKILL)->Val());
        form->GetItem(SELECT)->Str(skill ? skill->name : "");
    };
    describe();
    while (DebugPick pick = co_await form->pick()) {
        if (pick.isButton(SELECT)) {
            co_await selectSkill(
                [item = Ptr<DebugWindowScrollItem>(form->GetItem(SKILL))](int32_t id) { item->Val(id); });
        } else if (pick.isButton(SUBMIT)) {
            // Unreadable text falls back to the values the form starts with, 1000 and 1.
            auto skillId = script::readNumber(form->GetItem(SKILL)->Str()).value_or(1000),
                 level = script::readNumber(form->GetItem(LEVEL)->Str()).value_or(1);
            // The pair of skill and level needs a row of its own; without one nobody is changed
            // and the form waits for the next pick.
            if (!table<SkillLvMaster>().getEntityFromId(skillId, level)) continue;
            // Each ticked servant gets the skill in each ticked slot, so two of both make four
            // changes. A null, for something not ticked or a slot without a skill, is skipped.
            for (size_t i = 0; i < people.size(); ++i) {
                for (int32_t slot = 0; slot < 3; ++slot) {
                    auto skill =
                        on(PEOPLE + int32_t(i)) && on(SLOTS + slot) ? people[i]->getSelfSkillInfo(slot) : nullptr;
                    if (!skill) continue;
                    skill->skillId(skillId);
                    skill->skilllv = level;
                    // Cleared so that the new skill doesn't take over the count of the one it
                    // replaces.
                    skill->chargeTurn = 0;
                }
            }
            // Once, after the last change, so the display is brought up to date for everybody
            // together.
            logic().perf->updateStatus();
        }
        describe();
    }
}
}
