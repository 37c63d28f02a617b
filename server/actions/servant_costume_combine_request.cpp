#include "server/rules/gifts.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantCostumeCombine) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto costume = call.number("costumeId");
    call.need(bool(call.master.find("mstSvtCostume", {{"svtId", base["svtId"]}, {"id", costume}})), "找不到服裝");
    auto owned = call.player.find("userSvtCollection", {base["svtId"]}).numbers("costumeIds");
    call.need(!std::ranges::count(owned, costume), "服裝已開放");
    for (auto& condition :
         call.master.all("mstSvtCostumeRelease", {{"svtId", base["svtId"]}, {"costumeId", costume}})) {
        constexpr int64_t quest = 1, ascension = 7;
        auto target = condition["condTargetId"];
        bool isMet = condition["condType"] == quest       ? call.player.find("userQuest", {target})["clearNum"] > 0
                     : condition["condType"] == ascension ? base["limitCount"] >= condition["condNum"]
                                                          : true;
        call.need(isMet, "尚未滿足開放條件");
    }
    payCost(call, call.master.find("mstCombineCostume", {{"svtId", base["svtId"]}, {"costumeId", costume}}));
    Given given;
    give(call, given, gift::COSTUME_RELEASE, base["svtId"] * 100 + costume, 1);
    return {};
}
}
