#include "game/stage/cards/battle_command_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
FIELDS(BattleCommandComponent, bg, facetex, text, nameLabel, criticalLabel, orderLabel, affinityLabel, mask)
CALLABLE(BattleCommandComponent, OnClick)

struct CardLook {
    Colour colour;
    const char* word;
};
static CardLook lookOf(const BattleCommandData& card) {
    if (card.isBuster()) return {{0.82f, 0.3f, 0.26f, 1}, "BATTLE_CARD_BUSTER"};
    if (card.isArts()) return {{0.27f, 0.47f, 0.84f, 1}, "BATTLE_CARD_ARTS"};
    if (card.isQuick()) return {{0.25f, 0.64f, 0.4f, 1}, "BATTLE_CARD_QUICK"};
    return {{0.5f, 0.5f, 0.56f, 1}, "BATTLE_CARD_NONE"};
}

void BattleCommandComponent::setData(In<BattleCommandData> card, In<BattleServantData> owner, int32_t markIndex) {
    data_ = card;
    markIndex_ = markIndex;
    gameObject().isActive(bool(card));
    if (!card) return;
    auto look = lookOf(*card);
    bg->colour(look.colour);
    text->text(LocalizationManager::Get(look.word));
    bool isDevice = card->isTreasureDvc();
    nameLabel->text(!owner ? "" : isDevice ? owner->getTreasureDvcName() : owner->getServantShortName());
    int32_t chance = isDevice ? 0 : card->getCriticalPoint();
    criticalLabel->text(chance > 0 ? formatText("{0}%", chance) : "");
    if (card->svtId > 0) {
        facetex->SetAssetImage(formatText("Servants/Commands/{0}", card->svtId),
                               formatText("card_servant_{0}", owner ? owner->getPortraitLimitCount() + 1 : 1));
    }
    if (mask) mask->isActive(card->isBlank() || (owner && !owner->isCardTypeAction(card)));
    setSelected(-1);
}
void BattleCommandComponent::setAffinity(float magnification) {
    bool isStrong = magnification > 1;
    affinityLabel->text(magnification == 1 ? "" : isStrong ? "▲" : "▼");
    affinityLabel->colour(isStrong ? Colour(1, 0.55f, 0.4f, 1) : Colour(0.6f, 0.75f, 1, 1));
}
void BattleCommandComponent::setSelected(int32_t order) {
    orderLabel->text(order < 0 ? "" : std::to_string(order + 1));
    bg->alpha(order < 0 ? 1 : 0.6f);
    facetex->alpha(order < 0 ? 1 : 0.45f);
}
void BattleCommandComponent::OnClick() {
    if (auto cards = gameObject().getAbove<BattlePerformanceCommandCard>()) cards->selectCard(markIndex_);
}
}
