/*
 * Lets the player narrow down by class and rarity which cards may be recommended, and keeps the
 * answer as JSON in the device's preferences. Opening the window loads the kept choice; each tap
 * goes through change(), which alters that copy in memory and paints the buttons anew. Only a
 * positive answer writes it back. Whoever picks the cards then loads the choice from the
 * preferences and puts each card to allows().
 */
#include "game/combine/recommeneded_config_dialog.h"
#include "engine/device/preferences.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include <algorithm>

namespace game {
REFLECT(RecommendedConfigSaveData, selectClass, selectRarityList)
FIELDS(RecommenededConfigDialog, classButtonList, rarityButtonList, classButtonLabelList, rarityButtonLabelList)
CALLABLE(RecommenededConfigDialog, OnClickReset, OnClickClear)

// ---- what is kept
static const List<int32_t>& everyRarity() {
    // Both users take a copy, so that taps which add or remove a rarity leave this list whole.
    static const List<int32_t> all{1, 2, 3, 4, 5};
    return all;
}
Ref<RecommendedConfigSaveData> RecommendedConfigSaveData::LoadConfigSaveData() {
    auto kept = Preferences::plain().getText(SAVE_KEY);
    auto data = kept.empty() ? nullptr : JsonManager::Deserialize<RecommendedConfigSaveData>(kept);
    // Without a kept text, a readable record or a list of rarities, the default below allows every
    // rarity and, with class 0, any class.
    if (data && data->selectRarityList) return data;
    data = make<RecommendedConfigSaveData>();
    data->selectRarityList = everyRarity().copy();
    return data;
}
void RecommendedConfigSaveData::SaveConfig() const {
    Preferences::plain().setText(SAVE_KEY, JsonManager::toJson(*this));
    Preferences::plain().save();
}
bool RecommendedConfigSaveData::allows(int32_t rarity, int32_t classId, int32_t targetClassId) const {
    constexpr int32_t LastWithCards = 7; // of the classes: there are no cards for those beyond
    // A servant outside classes 1 to 7 is treated as if ALL had been chosen. With TARGET, a
    // servant of class 3 gets cards of class 3, but one of class 9 gets those of ALL_CLASS.
    bool isForAll = selectClass == int32_t(ClassType::ALL) || targetClassId < 1 || targetClassId > LastWithCards;
    bool isClass =
        selectClass == int32_t(ClassType::MIX) || classId == (isForAll ? ServantEntity::ALL_CLASS : targetClassId);
    // Both conditions must hold, so an empty list of rarities refuses every card, whatever its
    // class.
    return isClass && std::ranges::find(selectRarityList, rarity) != selectRarityList.end();
}

// ---- the window
void RecommenededConfigDialog::wake() {
    QuestionDialog::wake();
    decideSound = SystemSeKind::DECIDE;
    // The place of a button is the value of its ClassType: 0 is MIX, 1 is ALL, 2 is TARGET. The
    // buttons must stay in that order.
    for (size_t i = 0; i < classButtonList.size(); ++i) {
        classButtonLabelList[i].text(text("RECOMMENDED_CLASS_" + std::to_string(i)));
        classButtonList[i].onClick.set(
            whileAlive([this, i] { change([this, i] { saveData->selectClass = int32_t(i); }); }));
    }
    // Rarities start at 1 but buttons and text keys at 0, so the first button stands for rarity 1.
    for (size_t i = 0; i < rarityButtonList.size(); ++i) {
        rarityButtonLabelList[i].text(text("RECOMMENDED_RARITY_" + std::to_string(i)));
        rarityButtonList[i].onClick.set(whileAlive([this, rarity = int32_t(i) + 1] {
            change([&] {
                auto& chosen = saveData->selectRarityList.own();
                // Erasing nothing means that the rarity was not chosen, so it is added. From 1 and
                // 3, a tap on 3 leaves 1, and a tap on 2 gives 1, 2, 3 once sorted.
                if (std::erase(chosen, rarity) == 0) chosen.push_back(rarity);
                std::ranges::sort(chosen);
            });
        }));
    }
}
void RecommenededConfigDialog::OpenRecommendedConfig(CallbackFunc callback) {
    auto answered = [this, callback = std::move(callback)](bool isDecide) {
        // Saved before the callback, because the caller loads the choice anew from the
        // preferences. After a refusal the changes are dropped, as the next opening loads the kept
        // choice again.
        if (isDecide) saveData->SaveConfig();
        callback(isDecide);
    };
    ask(answered, [&] {
        show(titleLabel, text("RECOMMENDED_DIALOG_TITLE"));
        show(messageLabel, text("RECOMMENDED_DIALOG_MESSAGE"));
        show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
        show(cancelLabel, text("COMMON_CONFIRM_CANCEL"));
        saveData = RecommendedConfigSaveData::LoadConfigSaveData();
        showButtons();
    });
}
void RecommenededConfigDialog::change(const std::function<void()>& step) {
    // Taps outside the input state are dropped without a sound.
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    step();
    showButtons();
}
void RecommenededConfigDialog::OnClickReset() {
    change([this] {
        saveData->selectClass = int32_t(ClassType::MIX);
        saveData->selectRarityList = everyRarity().copy();
    });
}
// Until a rarity is chosen again, allows() refuses every card.
void RecommenededConfigDialog::OnClickClear() {
    change([this] {
        saveData->selectClass = int32_t(ClassType::MIX);
        saveData->selectRarityList = List<int32_t>::empty();
    });
}
// Paints all buttons from saveData, not just the one tapped, since choosing one class takes the
// mark from another.
void RecommenededConfigDialog::showButtons() {
    auto mark = [](UICommonButton& button, bool isOn) {
        button.get<Sprite>()->spriteName(isOn ? "btn_bg_03" : "btn_bg_04");
    };
    for (size_t i = 0; i < classButtonList.size(); ++i) mark(classButtonList[i], saveData->selectClass == int32_t(i));
    auto& chosen = saveData->selectRarityList;
    for (size_t i = 0; i < rarityButtonList.size(); ++i)
        mark(rarityButtonList[i], std::ranges::find(chosen, int32_t(i) + 1) != chosen.end());
}
}
