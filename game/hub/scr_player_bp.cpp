/*
 * Builds a row of raid point marks between two frames and keeps it, the count and the recovery
 * time in step with the player's record. The first setup with a record makes the marks and widens
 * the frame; later ones only swap the record that the two update methods read. Without a record
 * both updates do nothing.
 */
#include "game/hub/scr_player_bp.h"
#include "engine/view/grid.h"
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ScrPlayerBP, rpGrid, rpFrameL, rpFrameR, mcRpStrP, mcRpTimeP, raidPointPrefab)

void ScrPlayerBP::wake() { initPosRpFrameR = rpFrameR->gameObject().localPosition().x; }

void ScrPlayerBP::SetupDispRaidPoint(const Ref<UserGameEntity>& entity) {
    userGameEntity = entity;
    // The marks are made once, because the time label below moves from where it stands and would
    // drift with each further run.
    if (!raidPointComponents.empty() || !entity) return;
    auto style = size_t(BalanceConfig::BpExpresssionType != 0);
    auto cell = float(RP_GRID_WIDTH[style]);
    rpGrid->cellWidth = cell;
    for (int32_t i = 1; i <= entity->getRpMax(); ++i) {
        auto made = createObject(&raidPointPrefab.seed(*this), &rpGrid->gameObject());
        auto point = made ? made->get<PlayerStatusRaidPointComponent>() : nullptr;
        if (!point) continue;
        point->Setup(i, int32_t(style));
        raidPointComponents.push_back(point);
    }
    rpGrid->reposition();
    for (auto frame : {&rpFrameL, &rpFrameR}) {
        (*frame)->spriteName(RP_FRAME_SP[style]);
        (*frame)->makePixelPerfect();
        (*frame)->depth(RP_FRAME_DEPTH[style]);
    }
    // Eight points of width 10 make 80: the right frame goes 80 beyond its place at wake, the time
    // label 40, so it stays centred.
    auto width = cell * float(entity->getRpMax());
    auto right = rpFrameR->gameObject().localPosition(), time = mcRpTimeP->gameObject().localPosition();
    rpFrameR->gameObject().localPosition({initPosRpFrameR + width, right.y, right.z});
    mcRpTimeP->gameObject().localPosition({time.x + width / 2, time.y, time.z});
}
void ScrPlayerBP::UpdateRpStatus() {
    if (!userGameEntity) return;
    auto points = std::min(userGameEntity->getRp(), RP_COUNT_STOP), max = userGameEntity->getRpMax();
    auto count = std::to_string(points);
    mcRpStrP->text((points > max ? RP_OVER_TXT_COLOR_STR + count + "[-]" : count) + "/" + std::to_string(max));
    // Points above the number of marks recolour marks from the left. With 8 marks, 10 points give
    // 2 OVER and 6 NORMAL; 5 points give -3, so 5 NORMAL and 3 EMPTY.
    auto over = points - int32_t(raidPointComponents.size());
    for (int32_t i = 0; i < int32_t(raidPointComponents.size()); ++i) {
        raidPointComponents[size_t(i)]->SetDispType(i < over     ? PlayerStatusRaidPointComponent::DispType::OVER
                                                    : i < points ? PlayerStatusRaidPointComponent::DispType::NORMAL
                                                                 : PlayerStatusRaidPointComponent::DispType::EMPTY);
    }
    UpdateRpTimeStr();
}
void ScrPlayerBP::UpdateRpTimeStr() {
    if (!userGameEntity) return;
    auto rest = userGameEntity->getRpNextRecoverTime();
    mcRpTimeP->text(userGameEntity->IsNeedRecoverRp() ? formatText("{0:D}:{1:D2}", rest / 60, rest % 60) : "");
}
}
