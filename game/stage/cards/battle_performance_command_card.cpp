#include "game/stage/cards/battle_performance_command_card.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattlePerformanceCommandCard, cards, selectInfo)
CALLABLE(BattlePerformanceCommandCard, back2Tactical)

void BattlePerformanceCommandCard::setCommandCard(BattlePerformance& perf, const Cards& offered, int32_t maxCount) {
    perf_ = &perf;
    maxCount_ = maxCount;
    selected_.clear();
    isExecuting_ = false;
    gameObject().isActive(true);
    for (int32_t i = 0; i < MAX_CARDS; ++i) {
        auto card = size_t(i) < offered.size() ? offered[size_t(i)] : nullptr;
        cards[size_t(i)].setData(card, card ? perf.data->getServantData(card->uniqueId) : nullptr, i);
    }
    updateView();
    updateCardMag();
}
void BattlePerformanceCommandCard::updateCardMag() {
    if (!perf_) return;
    auto target = perf_->data->getServantData(perf_->data->GetTargetId());
    for (size_t i = 0; i < size_t(MAX_CARDS); ++i) {
        auto& card = cards[i].getData();
        auto owner = card ? perf_->data->getServantData(card->uniqueId) : nullptr;
        if (card) cards[i].setAffinity(owner && target ? perf_->getShowClassMagnification(card, owner, target) : 1);
    }
}
void BattlePerformanceCommandCard::selectCard(int32_t markIndex) {
    if (!isOpen() || !cards[size_t(markIndex)].getData()) return;
    if (auto chosen = std::ranges::find(selected_, markIndex); chosen != selected_.end()) {
        selected_.erase(chosen, selected_.end());
        SoundManager::playSystemSe(SystemSeKind::CANCEL);
    } else {
        selected_.push_back(markIndex);
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
    }
    updateView();
    if (int32_t(selected_.size()) < maxCount_) return;
    isExecuting_ = true;
    run(execute());
}
Task BattlePerformanceCommandCard::execute() {
    co_await seconds(EXECUTE_TIME);
    auto perf = perf_;
    auto places = Ids(std::vector<int32_t>(selected_));
    perf->beginAttacks(places); // hides the cards, and with them ends this
}
void BattlePerformanceCommandCard::updateView() {
    for (int32_t i = 0; i < MAX_CARDS; ++i) {
        auto chosen = std::ranges::find(selected_, i);
        if (cards[size_t(i)].getData())
            cards[size_t(i)].setSelected(chosen == selected_.end() ? -1 : int32_t(chosen - selected_.begin()));
    }
    selectInfo->text(formatText(LocalizationManager::Get("BATTLE_CARDS_LEFT"), maxCount_ - int32_t(selected_.size())));
}
void BattlePerformanceCommandCard::back2Tactical() {
    if (!isOpen()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    perf_->backTacticalMode();
}
}
