// The figures, cards and words of each kind of growth.
#include "engine/view/label.h"
#include "engine/view/particles.h"
#include "game/assets/chara_graph_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/figure/chara_graph_texture.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/reward/svt_combine_result_window_component.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
using RealNameCheck = UICharaGraphRender::RealNameCheck;

// Picks the picture number for a stand figure from the servant id and limit count. Cards take
// theirs from cardImageOf below, so the two numbers need not agree for one row.
static int32_t imageOf(const UserServantEntity& who) {
    return ImageLimitCount::GetImageLimitCount(who.svtId, who.limitCount);
}
static int32_t cardImageOf(const UserServantEntity& who) {
    return ImageLimitCount::GetCardImageLimitCount(who.svtId, who.limitCount, true, false);
}

// Whether the growth changes the card, so that both are shown.
bool CombineResultEffectComponent::isCardChanged() const {
    // Without both rows there is nothing to compare, and look() then falls back to the plain clip
    // of the kind.
    if (!show.before || !show.after) return false;
    auto &before = *show.before, &after = *show.after;
    // Reaching the last limit count is shown as a change even where the picture number stays the
    // same.
    if (isAscension()) return imageOf(before) != imageOf(after) || after.isLimitCountMax();
    // Going from exceedCount 0 to 1 counts as a change. Going from 1 to 2 counts only if that is
    // the last step or the frame type differs.
    if (show.kind == Kind::LV_EXCEED)
        return (before.exceedCount == 0 && after.exceedCount > 0) || after.isExceedLvMax() ||
               before.getFrameType() != after.getFrameType();
    // A new costume is shown with both cards whatever the rows hold; kinds not named so far have
    // no card change.
    return show.kind == Kind::COSTUME_COMBINE;
}

// Chooses the prefab, the clip and the bundle for show.kind. The clip has to agree with the places
// that arrange() fills, which is why both ask isCardChanged().
CombineResultEffectComponent::Look CombineResultEffectComponent::look() const {
    static constexpr const char *App = nullptr, *Combine = "Effect/Combine", *Result = "Effect/Result";
    static constexpr const char* successes[] = {"bit_result01", "bit_result02", "bit_result03"};
    switch (show.kind) {
    case Kind::SVT_COMBINE:
    case Kind::SVTEQ_COMBINE: {
        bool isEquip = show.kind == Kind::SVTEQ_COMBINE;
        // A servant gets the cap clip only if this growth added exp, so one that stood at its cap
        // already keeps the ordinary clip. For equipment the level alone decides. When a servant's
        // after row is at its cap, the before row must be set too.
        bool isAtCap = show.after && show.after->isLevelMax() && (isEquip || show.after->exp != show.before->exp);
        // The clamp keeps the index inside the three clips: successInfo 0 becomes 1 and gives
        // bit_result01, 2 gives bit_result02, 7 becomes 3 and gives bit_result03.
        return {"bit_result", isAtCap ? "bit_result04" : successes[std::clamp(show.successInfo, 1, 3) - 1],
                isEquip ? Combine : App};
    }
    case Kind::LIMITUP:
    case Kind::MATERIAL_LIMIT_UP:
    case Kind::SPECIAL_ASCENSION:
        // The 02 clip goes with the second figure and the two cards that showAscension() adds on
        // the same condition.
        return {"bit_result_advent", isCardChanged() ? "bit_result_advent02" : "bit_result_advent01"};
    case Kind::LV_EXCEED:
        return {"bit_result_grail", isCardChanged() ? "bit_result_grail_02" : "bit_result_grail_01", Result};
    case Kind::COSTUME_COMBINE: return {"bit_result_skinchange", "bit_result_skinchange01"};
    case Kind::SKILLOPEN: return {"bit_result_skill", "bit_result_skilldeliverance"};
    case Kind::TREASUREDVCOPEN: return {"bit_result_skill", "bit_result_nobledeliverance"};
    case Kind::SKILL_RANKUP:
    case Kind::SKILL_RANKUP_DUMMY:
    case Kind::TREASUREDVC_RANKUP:
    case Kind::SECRET_TREASURE_RANKUP: return {"bit_result_skill", "bit_result_skillrank"};
    case Kind::POWER_UP: return {"bit_result_skill", "bit_result_powerup"};
    case Kind::FRIENDSHIP_EXCEED: return {"bit_result_friendship_exceed", "bit_result_friendship_exceed", Combine};
    case Kind::COMMAND_CARD_EXCEED:
        return {"bit_result_command_card_exceed", "bit_result_command_card_exceed", Combine};
    case Kind::NAME_REVEAL: return {"bit_result_name_reveal", "bit_result_name_reveal"};
    case Kind::SECRET_TREASURE_DEVICE_QUEST_CLEAR:
    case Kind::SECRET_TREASURE_DEVICE_SVT_GET: return {"bit_result_ultimate", "bit_result_ultimate_anim"};
    // Kinds without a case of their own are shown as a skill that went up.
    default: return {"bit_result_skill", "bit_result_skillup"};
    }
}
// From the kind's bundle, else the app's own.
void CombineResultEffectComponent::makeEffect() {
    // Has to run before arrange(), since node() searches the effect made here and finds nothing
    // without one.
    std::string name = look().effect;
    clip = look().clip;
    auto bundle = effects.entry();
    // A missing bundle and a bundle without this prefab end alike: the seed is null and the app's
    // copy is taken, such as "Reward/bit_result_skill".
    auto seed = bundle ? bundle->GetObject<GameObject>(name) : nullptr;
    effect = seed ? createObject(seed, effectParent) : createObject("Reward/" + name, effectParent);
}
GameObject* CombineResultEffectComponent::getEffect(const std::string& name, GameObject* parentTr) const {
    // Unlike makeEffect() this has no copy in the app to fall back on, so callers must expect null
    // when there is no bundle.
    auto bundle = effects.entry();
    return bundle ? createObject(bundle->GetObject<GameObject>(name), parentTr) : nullptr;
}

// ---- parts of the effect
GameObject* CombineResultEffectComponent::node(const char* name) const { return effect ? effect->find(name) : nullptr; }
// Text for a place that the current prefab lacks is dropped silently. This lets arrange() write
// the same fields for many kinds without asking which prefab has them.
void CombineResultEffectComponent::write(const char* name, const std::string& text) {
    auto place = node(name);
    if (auto label = place ? place->getBelow<Label>() : nullptr) label->text(text);
}
// Raises the count of pictures still loading and returns the callback that lowers it. The callback
// remembers the effect it was made for: a picture that arrives after the effect was replaced must
// not lower the count of the new one. An ascension that changes the card can ask for two figures
// and two cards, so the count goes to 4 and back to 0.
Callback CombineResultEffectComponent::arrived() {
    ++waiting;
    return whileAlive([this, wanted = Ptr<GameObject>(effect)] {
        if (wanted == effect) --waiting;
    });
}
// Puts a stand figure into the named place, or returns null if the effect has no such place. The
// place is checked before arrived() is called, as otherwise the count would wait for a picture
// that was never asked for.
UIStandFigureR* CombineResultEffectComponent::showFigure(const char* name, int32_t svtId, int32_t image, int32_t face,
                                                         bool isIgnoreFormChange, int32_t friendship) {
    auto place = node(name);
    if (!place) return nullptr;
    auto figure =
        StandFigureManager::CreateRenderPrefab(place, svtId, image, ServantScriptEntity::OffsetKind::MYROOM,
                                               Face::Type(face), 1, arrived(), isIgnoreFormChange, friendship);
    if (figure) figure->gameObject().localPosition({-306, 380, 0});
    return figure;
}
// Follows the same order as showFigure(): no place, no count. With a nameAfter in the show the
// card is made with NOT_REAL in place of the usual name check.
UICharaGraphTexture* CombineResultEffectComponent::showCard(const char* name, Servant who, int32_t image) {
    auto place = node(name);
    if (!place) return nullptr;
    return CharaGraphManager::CreateTexturePrefab(place, who, image, 10, arrived(),
                                                  show.nameAfter ? RealNameCheck::NOT_REAL : RealNameCheck::DO_CHECK);
}

// ---- by kind
void CombineResultEffectComponent::arrange() {
    // Must come before the first picture is asked for, because each showFigure() and showCard()
    // that finds its place raises the count.
    waiting = 0;
    unSummon->isActive(show.kind == Kind::SKILL_RANKUP_DUMMY);
    unSummonLabel->text(text("SKILL_COMBINE_EFFFECT_UNSUMMON"));
    unSummonDetail->text(text("SKILL_COMBINE_EFFFECT_UNSUMMON_DETAIL"));
    // A name reveal works from nameBefore and not from the before row, so it has to branch off
    // ahead of the check for that row.
    if (show.kind == Kind::NAME_REVEAL) return showTrueName();
    // Kinds without a before row get no pictures and the count stays 0. Past this point the after
    // row is used unchecked, so whoever sets before must set after as well.
    if (!show.before) return;

    auto &before = *show.before, &after = *show.after;
    bool isEquip = show.kind == Kind::SVTEQ_COMBINE;
    if (isEquip)
        showCard("Card", show.after, after.getCardImageLimitCount());
    else if (isAscension())
        showAscension();
    else if (show.kind == Kind::COSTUME_COMBINE)
        showCostume();
    else
        currentSvtFigure =
            showFigure("Servant", before.svtId,
                       show.kind == Kind::SECRET_TREASURE_RANKUP ? imageOf(before) : before.getFigureImageLimitCount(),
                       0, false, show.friendship);
    // The figure was placed by the last branch above; the cards are added only when look() chose
    // the clip with the changed card.
    if (show.kind == Kind::LV_EXCEED && isCardChanged()) {
        showCard("CardBefore", show.before, cardImageOf(before));
        showCard("CardAfter", show.after, cardImageOf(after));
    }
    write("MaxBefore", std::to_string(before.getLevelMax()));
    write("MaxAfter", std::to_string(after.getLevelMax()));
    // Equipment always fills the info window, while a servant does so only for SVT_COMBINE with
    // isStatusShown set.
    if (isEquip)
        svtResultInfoWindow->setBefSvtEqResultState(show.before, show.successInfo, show.normalExp, show.addExp);
    else if (show.kind == Kind::SVT_COMBINE && show.isStatusShown)
        svtResultInfoWindow->setBefResultState(show.before);
}
void CombineResultEffectComponent::showAscension() {
    auto &before = *show.before, &after = *show.after;
    // Form changes are ignored only for servants on the configured list and only past picture 0.
    // Without a list no servant qualifies.
    auto isFormKept = [](const UserServantEntity& who) {
        auto& ids = BalanceConfig::ServantIdsIgnoreFormChange;
        return imageOf(who) != 0 && ids && std::ranges::find(ids, who.svtId) != ids.end();
    };
    // The figure wears the face of the first spoken line; with no voice or no lines it is face 0.
    auto says = ascensionVoice(false);
    int32_t face = says && !says.isEmpty() ? says[0]->face : 0;
    bool isChanged = isCardChanged();
    // Only one figure wears the speaking face. If the card changes, the old figure keeps face 0
    // and the new one speaks; otherwise this figure is the only one and speaks itself.
    currentSvtFigure =
        showFigure("ServantBefore", before.svtId, imageOf(before), isChanged ? 0 : face, isFormKept(before));
    if (!isChanged) return;
    limitUpSvtFigure = showFigure("ServantAfter", after.svtId, imageOf(after), face, isFormKept(after));
    showCard("CardBefore", show.before, cardImageOf(before));
    showCard("CardAfter", show.after, cardImageOf(after));
}
void CombineResultEffectComponent::showCostume() {
    auto &before = *show.before, &after = *show.after;
    auto says = costumeVoice();
    currentSvtFigure = showFigure("ServantBefore", before.svtId, imageOf(before));
    // The costume id serves as the picture number here and for the card after it, in place of one
    // worked out from the limit count.
    limitUpSvtFigure =
        showFigure("ServantAfter", after.svtId, show.costumeId, says && !says.isEmpty() ? says[0]->face : 0);
    showCard("CardBefore", show.before, cardImageOf(before));
    showCard("CardAfter", show.after, show.costumeId);
    write("Costume", show.costumeName);
}
void CombineResultEffectComponent::showTrueName() {
    // This path needs nameBefore; the rows before and after are not touched.
    auto& hidden = *show.nameBefore;
    auto servant = table<ServantMaster>().getEntityFromId(hidden.svtId);
    // The name given with the show wins, then the servant's true name from the master data, and an
    // unknown servant leaves the text empty.
    auto name = show.nameAfter ? show.nameAfter->name : servant ? servant->getTrueName(-1) : "";
    write("NameBefore", hidden.name);
    write("NameAfter", name);
    auto label = node("NameAfter") ? node("NameAfter")->getBelow<Label>() : nullptr;
    auto stream = node("Particles") ? node("Particles")->getBelow<ParticleSystem>() : nullptr;
    // Measured after the name was written, since the width depends on it. Rate and box grow by the
    // same factor, which keeps the particles equally dense: a name 1.5 times the base size gets
    // 1.5 times the base rate in a box 1.5 times as wide, while the height stays 20.
    if (label && stream) { // as wide as the name
        float part = label->printedSize().x / NAME_REVEAL_EMISSION_BASE_SIZE;
        stream->rate = part * NAME_REVEAL_EMISSION_BASE_RATE;
        stream->box = {part * NAME_REVEAL_EMISSION_BASE_SIZE, 20, 0};
    }
    limitUpSvtFigure =
        showFigure("Servant", hidden.svtId, ImageLimitCount::GetImageLimitCount(hidden.svtId, hidden.limitCount));
    // Built from id and limit count instead of through showCard(), but it still counts as a
    // picture to wait for. Without a nameAfter it asks for RELEASE_PRESENTATION, not the usual
    // check.
    if (auto place = node("Card"))
        nameRevealCard = CharaGraphManager::CreateTexturePrefab(
            place, hidden.svtId, hidden.limitCount, 0, false, 10, arrived(),
            show.nameAfter ? RealNameCheck::NOT_REAL : RealNameCheck::RELEASE_PRESENTATION);
}
}
