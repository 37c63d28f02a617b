#include "game/stage/windows/battle_select_servant_window.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/image_limit_count.h"

namespace game {
FIELDS(BattleSelectServantEntry, faceSprite, nameLabel, hpLabel)
CALLABLE(BattleSelectServantEntry, OnClick)
FIELDS(BattleSelectServantWindow, entries, titleLabel)
CALLABLE(BattleSelectServantWindow, close)

void BattleSelectServantEntry::setData(In<BattleServantData> combatant) {
    combatant_ = combatant;
    gameObject().isActive(bool(combatant));
    if (!combatant) return;
    int32_t svt = combatant->getSvtId();
    AtlasManager::SetFace(faceSprite.get(), svt,
                          ImageLimitCount::GetImageLimitCount(svt, combatant->getDispLimitCount()));
    nameLabel->text(combatant->getServantShortName());
    hpLabel->text(formatText("{0:N0}", combatant->getNowHp()));
}
void BattleSelectServantEntry::OnClick() {
    if (auto window = gameObject().getAbove<BattleSelectServantWindow>(); window && combatant_)
        window->choose(combatant_->uniqueId);
}

void BattleSelectServantWindow::open(const std::string& title, const Servants& candidates, Chosen chosen) {
    chosen_ = std::move(chosen);
    gameObject().isActive(true);
    titleLabel->text(title);
    for (size_t i = 0; i < entries.size(); ++i) entries[i].setData(i < candidates.size() ? candidates[i] : nullptr);
}
void BattleSelectServantWindow::choose(int32_t uniqueId) {
    auto chosen = std::exchange(chosen_, nullptr);
    close();
    if (chosen) chosen(uniqueId); // may open it again
}
void BattleSelectServantWindow::close() {
    chosen_ = nullptr;
    gameObject().isActive(false);
}
}
