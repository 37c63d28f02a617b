#pragma once
// Shows what gifts brought, one after the other over a dark screen: servants and codes, costumes, and the few items
// that are worth it. Gifts without a show of their own don't darken it.
//
//     co_await showGifts(rewardPanel.get(), gifts, reply);
//
// The panel is shown meanwhile, holds the shows and keeps touches from what lies below; its depth is less than theirs,
// which begin at 60, or nobody could touch them. However it ends, the screen is light again and the panel is gone.
#include "engine/core/task.h"
#include "game/reward/got_cards.h"

namespace game {
// Of what lay in the present box there is often much: items have no show then, nor has a card that the player knows; it
// only shows what it has revealed by now.
Task showGifts(Ptr<GameObject> panel, List<Ref<GiftEntity>> gifts, Ref<GotCards> got, bool isFromBox = false);
Task showCards(Ptr<GameObject> panel, Ref<GotCards> got); // all of them, whatever they came of
}
