#include "game/ui/common/cover_sign.h"
#include "engine/scene/tween.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/mask_fade.h"

namespace game {
FIELDS(CoverSign, sign)

// Whoever waits on the covered screen says the same in the same place, once his mark has faded in.
static bool isUnsaid() {
    auto& other = *CommonUI::Instance()->connectMark;
    return Pointer::isReachable(*other.maskBase) && !(other.markBase->isShown() && alphaOf(*other.markBase) == 1);
}
void CoverSign::update() {
    constexpr double Moment = 0.4;
    auto& cover = *get<MaskFade>();
    auto now = world().clock.realTime;
    if (cover.maskSprite->alpha() < 1) coveredSince_ = now; // it also waits for pictures that it would uncover
    bool isToldInTheDark = ScriptManager::IsTelling() && ScriptManager::Instance()->HasBegun();
    bool isMeantToBeSeen = isToldInTheDark || TerminalPramsManager::IsInvisibleConnectAndLoad();
    bool isShown =
        now > coveredSince_ + Moment && !isMeantToBeSeen && (Pointer::isReachable(*cover.colliderBase) || isUnsaid());
    if (isShown == sign->isActive()) return;
    sign->isActive(isShown);
    auto& other = *CommonUI::Instance()->connectMark->markBase;
    alphaOf(*sign, other.isShown() ? alphaOf(other) : 0); // what is read already stays
    AlphaTween::begin(*sign, 0.2f, 1);
}
}
