/*
 * Carries the news of a phase change from a subject to its observers. UpdatePhase stores the phase
 * before Notify runs, so Update already reads the new one, and ChangeBattlePhaseObserver passes on
 * only what comes from a ChangeBattlePhaseNotify.
 */
#include "game/battle/battle_utility.h"

namespace game {
void BattleSubject::Add(BattleObserver* observer) {
    if (observer) observers_.push_back(observer);
}
void BattleSubject::Remove(BattleObserver* observer) { std::erase(observers_, observer); }
void BattleSubject::Notify() {
    auto listed = observers_; // they may leave meanwhile
    for (auto observer : listed) {
        // Looked up in the live list, since an earlier Update may have taken this observer out or
        // destroyed it; its pointer is compared before it is used.
        if (std::find(observers_.begin(), observers_.end(), observer) != observers_.end()) observer->Update(*this);
    }
}
void BattleObserver::Add(BattleSubject* subject) {
    if (!subject) return;
    if (battleSubject_.get() != subject) Remove();
    subject->Add(this);
    battleSubject_ = subject;
}
void BattleObserver::Remove() {
    if (battleSubject_) battleSubject_->Remove(this);
}
void ChangeBattlePhaseNotify::UpdatePhase(PhaseType phase) {
    _phase = phase;
    Notify();
}
void ChangeBattlePhaseObserver::Update(BattleSubject& subject) {
    if (auto notice = dynamic_cast<ChangeBattlePhaseNotify*>(&subject)) UpdateNotify(*notice);
}
}
