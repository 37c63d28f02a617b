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

void CoverSign::update() {
    constexpr double Moment = 0.4;
    auto& cover = *get<MaskFade>();
    auto& mark = *CommonUI::Instance()->connectMark; // says the same in the same place
    auto now = world().clock.realTime;
    auto darkness = cover.maskSprite->alpha(), marked = mark.markBase->isShown() ? alphaOf(*mark.markBase) : 0;
    if (darkness < 1) coveredSince_ = now; // it also waits for pictures that it would uncover
    bool isUncovering = cover.IsBusy() && cover.maskSprite->get<ColourTween>()->to.a < 1;
    bool isRead = sign->isActive() || (marked > 0.5f && !isUncovering);
    bool isDue = now > coveredSince_ + Moment || (isRead && darkness > 0); // what is read stays until it is light
    bool isToldInTheDark = ScriptManager::IsTelling() && ScriptManager::Instance()->HasBegun();
    bool isMeantToBeSeen = isToldInTheDark || TerminalPramsManager::IsInvisibleConnectAndLoad();
    bool isUnsaid = Pointer::isReachable(*cover.colliderBase) || (Pointer::isReachable(*mark.maskBase) && marked == 0);
    bool isShown = isDue && isUnsaid && !isMeantToBeSeen;
    if (isShown != sign->isActive()) {
        sign->isActive(isShown);
        alphaOf(*sign, marked);
        AlphaTween::begin(*sign, 0.2f, 1);
    } else if (isUncovering) {
        alphaOf(*sign, std::min(alphaOf(*sign), darkness));
    }
}
}
