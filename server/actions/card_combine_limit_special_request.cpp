/*
 * Spends one use of a privilege to bring a servant to the last ascension, then has its status
 * worked out again from the new values.
 */
#include "server/rules/servants.h"

namespace server {
ANSWERS(action::CardCombineLimitSpecial) {
    // Straight to the last ascension, at the level at which one would get there. It costs the privilege alone.
    auto privilege = call.master.constant("COMBINE_LIMIT_SPECIAL_PRIVILEGE_ID");
    auto granted = call.owned("userPrivilege", {privilege});
    // The last moment still counts: started at 1000 with a validTime of 500, it works up to and
    // including 1500.
    auto end = granted["startedAt"] + call.master.find("mstPrivilege", privilege)["validTime"];
    call.need(granted["num"] > 0 && call.now <= end, "特別提升已結束");
    granted.add("num", -1);
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto last = call.master.find("mstSvt", base["svtId"])["limitMax"];
    call.need(last > 0 && base["limitCount"] < last, "已達最高明度");
    // The stage before the last tells the level: with a limitMax of 4 it is the lvMax of
    // limitCount 3. A servant already at that level or above keeps both level and experience.
    auto before = call.master.find("mstSvtLimit", {{"svtId", base["svtId"]}, {"limitCount", last - 1}});
    auto growth = call.master.find("mstSvt", base["svtId"])["expType"];
    base.set("limitCount", last);
    if (base["lv"] < before["lvMax"]) {
        base.set("lv", before["lvMax"]);
        // A level begins at the experience in the row of the level before, so level 80 takes row
        // 79.
        base.set("exp", call.master.find("mstSvtExp", {{"type", growth}, {"lv", before["lvMax"] - 1}})["exp"]);
    }
    refreshStatus(call, base);
    return Value::dictionary({{"getJoinSvts", Value::array()}});
}
}
