/*
 * Finds the place on a command card that a request names, and reads or changes the code in it. A
 * CodePlace loads all the places of the servant at once, and its setter writes them back together.
 */
#include "server/rules/command_codes.h"

namespace server {
bool keepsCodes(const Call& call) { return call.master.constant("FLAG_20200805") == 1; }
bool isAttached(const Call& call, int64_t userCommandCodeId) {
    return std::ranges::any_of(call.player.all("userSvtCommandCode"), [=](auto& row) {
        return std::ranges::count(row.numbers("userCommandCodeIds"), userCommandCodeId) > 0;
    });
}

CodePlace::CodePlace(Call& call) : call_(call), svtId_(call.number("svtId")), index_(size_t(call.number("idx"))) {
    call.need(call.player.find("userSvtCollection", {svtId_})["status"] == 2, "找不到夥伴");
    codes_ = call.player.find("userSvtCommandCode", {svtId_}).numbers("userCommandCodeIds");
    // A missing or short list is filled up with closed places.
    codes_.resize(5, -1);
    // A negative "idx" has become a huge size_t, so this one comparison refuses it too.
    call.need(index_ < codes_.size(), "指令卡錯誤");
}
void CodePlace::code(int64_t value) {
    codes_[index_] = value;
    auto row = call_.player.edit("userSvtCommandCode", {svtId_});
    if (!row["createdAt"]) row.set("createdAt", call_.now);
    row.setNumbers("userCommandCodeIds", codes_);
}
}
