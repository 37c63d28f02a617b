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
    constexpr float Moment = 0.65f, FadeTime = 0.2f; // longer than a cover waits for downloads
    auto& cover = *get<MaskFade>();
    auto& mark = *CommonUI::Instance()->connectMark; // says the like in the same place
    auto now = world().clock.realTime;
    auto darkness = cover.maskSprite->alpha(), marked = mark.markBase->isShown() ? alphaOf(*mark.markBase) : 0;
    if (darkness < 1) coveredSince_ = now; // it also waits for pictures that it would uncover
    bool isUncovering = cover.IsBusy() && cover.maskSprite->get<ColourTween>()->to.a < 1;
    bool isRead = sign->isActive() || (marked > 0.5f && !isUncovering);
    bool isDue = now > coveredSince_ + Moment || (isRead && darkness > 0);
    bool isToldInTheDark = ScriptManager::IsTelling() && ScriptManager::Instance()->HasBegun();
    bool isMeantToBeSeen = isToldInTheDark || TerminalPramsManager::IsInvisibleConnectAndLoad();
    auto isUnsaid = [&] {
        return Pointer::isReachable(*cover.colliderBase) || (marked == 0 && Pointer::isReachable(*mark.maskBase));
    };
    bool isShown = isDue && !isMeantToBeSeen && isUnsaid();
    float alpha = (sign->isActive() ? alphaOf(*sign) : marked) + float(world().clock.realDelta) / FadeTime;
    if (isShown && marked > 0) mark.hideMark(); // it fades already, and other words would lie below these
    sign->isActive(isShown);
    if (isShown) alphaOf(*sign, std::min(alpha, isUncovering ? darkness : 1));
}
}
