// Commands about the figures on the stage: who stands where, how they look, move and turn.
#include "game/assets/asset_manager.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_commands.h"
#include "game/story/script_replace_string.h"

namespace game {
using Kind = ScriptCharaData::Kind;
namespace {
// Value 1 names the figure in these commands. The slot may lie outside charaList, which is why
// set() checks it before indexing.
int32_t slotOf(ScriptCommandCall& c) { return ScriptManager::ConvertCharaIndex(c.raw(1)); }
ScriptCharaData* figureOf(ScriptCommandCall& c) { return c.player.figure(slotOf(c)); }
// "x,y" or a numbered place, from that value on; tells which value follows it.
Vec3 placeFrom(ScriptCommandCall& c, size_t first, size_t& next) {
    // Callers need `next` because a place has one or two values. With first = 3, "x,y" leaves next
    // = 5 and a numbered place leaves next = 4.
    next = first + (c.isPair(first) ? 2 : 1);
    return c.isPair(first) ? ScriptPosition::GetPosition(c.fraction(first), c.fraction(first + 1))
                           : ScriptPosition::GetPosition(c.whole(first));
}
bool isMale() { return ScriptReplaceString::GetPlayerGenderIndex() == 1; }

// ---- on and off the stage
template<Kind kind, bool isByGender = false, bool isBackground = false> void set(ScriptCommandCall& c) {
    // The number of the first optional value. Figure and image are values 1 and 2; the gender
    // variants have a second image as value 3, so their place starts at 4.
    size_t behind = isByGender ? 4 : 3;
    if (!c.require(c.count() + 1 >= behind)) return;
    auto slot = slotOf(c);
    // An unknown slot ends the command before it can index outside charaList.
    if (slot < 0 || slot >= ScriptManager::CHARA_MAX) return;
    auto& place = c.player.charaList[size_t(slot)];
    // A figure that is still loading is not replaced; the command is put off and comes again for
    // the same slot.
    if (place && place->IsLoad()) return c.tryAgainAfter(c.tag, slot);
    if (place) place->Destroy();
    // Value 2 is the image for gender index 1, and value 3 serves every other index.
    auto image = c.text(isByGender && !isMale() ? 3 : 2);
    if (isBackground) {
        image = ScriptManager::ConvertBackTextureName(image);
        // A background that is not in the storage is replaced by number 0, so the slot still gets
        // a picture. The check needs the converted name, so the conversion comes first.
        if (!AssetManager::isExistAssetStorage(image)) image = ScriptManager::ConvertBackTextureName("0");
    }
    place = make<ScriptCharaData>(kind, c.raw(1), image, *c.player.figureBase);
    // A new figure starts invisible; a command such as charaFadein has to bring its alpha up.
    place->widget().SetAlpha(0);
    if (c.hasAtLeast(behind)) {
        size_t next = 0;
        place->SetPosition(placeFrom(c, behind, next));
        // The talk name is what follows the place. Values and separators alternate in the split
        // line, so value n stands at index 2n - 2: with next = 4 the index is 6.
        place->SetTalkName(ScriptManager::GetAfterParam(c.data, int32_t(2 * next - 2)));
    }
    // The wait carries the command's own tag, and the slot tells which figure it is about.
    c.waitFor(c.tag);
    c.player.waitIndex = slot;
}
template<bool hasFace, bool isByGender, bool isCross = false> void change(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    auto figure = figureOf(c);
    if (!figure) return;
    if (figure->IsLoad()) return c.tryAgainAfter("charaChange", slotOf(c));
    size_t at = isByGender ? 4 : 3;
    // Asks for an exact count, as optional parts would shift the rest. charaChange needs 3 + 1 + 1
    // = 5 values: figure, image, face, kind and duration. charaCrossFade has no kind and needs 4,
    // imageChange has no face and needs 4, masterChange with its two images needs 6.
    if (!c.require(c.has(at + hasFace + !isCross))) return;
    auto image = c.text(isByGender && !isMale() ? 3 : 2);
    // `at` moves on past each part that this variant has, so face and kind must be read in this
    // order; afterwards it points at the duration.
    auto face = hasFace ? c.whole(at++) : 0;
    auto kind = isCross ? "crossFade" : c.text(at++);
    // Variants with a face and a single image go through ChangeCharacter() at any speed. The
    // others do so at normal speed; otherwise the image is put in directly, and kind and duration
    // have no effect.
    if (c.player.IsNormalPlaySpeed() || (hasFace && !isByGender)) {
        figure->ChangeCharacter(kind, c.duration(at), image, face);
    } else {
        figure->SetCharacter(image);
        if (hasFace) figure->SetFace(face, 0);
    }
    c.waitFor("charaSet");
    c.player.waitIndex = slotOf(c);
}
void charaClear(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1)) || !figureOf(c)) return;
    figureOf(c)->Destroy();
    // The slot is emptied after Destroy(), so later commands find no figure there and pass over
    // it.
    c.player.charaList[size_t(slotOf(c))] = nullptr;
}

// Acts on a figure that is there, once its line has enough values, or exactly so many.
template<size_t least, size_t most = 99, class F> void onFigure(ScriptCommandCall& c, F act) {
    // The count includes the figure itself: onFigure<2, 2> means the figure and exactly one more
    // value.
    if (!c.require(c.count() >= least && c.count() <= most)) return;
    if (auto figure = figureOf(c)) act(*figure);
}

// ---- looks
void charaPut(ScriptCommandCall& c) {
    onFigure<2>(c, [&](auto& figure) {
        size_t next;
        figure.SetPosition(placeFrom(c, 2, next));
    });
}
template<bool isOverlay> void charaFadein(ScriptCommandCall& c) {
    onFigure<2>(c, [&](auto& figure) {
        // A running fade is not cut off; this one is tried again after it. charaFadeTime and
        // charaFadeSpeed have no such check and take over at once.
        if (figure.IsMoveAlpha()) return c.tryAgainAfter("charaFade", slotOf(c));
        size_t next;
        // The place is optional and is set before the fade starts, so the figure appears where it
        // belongs.
        if (c.hasAtLeast(3)) figure.SetPosition(placeFrom(c, 3, next));
        if (isOverlay) figure.widget().SetSortingOrder(1);
        figure.MoveAlpha(c.duration(2), 1, true);
    });
}
void charaFadeout(ScriptCommandCall& c) {
    onFigure<2, 2>(c, [&](auto& figure) {
        if (figure.IsMoveAlpha()) return c.tryAgainAfter("charaFade", slotOf(c));
        figure.MoveAlpha(c.duration(2), 0, true);
    });
}
void charaFadeTime(ScriptCommandCall& c) {
    onFigure<3, 3>(c, [&](auto& figure) { figure.MoveAlpha(c.duration(2), c.fraction(3), false); });
}
void charaFadeSpeed(ScriptCommandCall& c) {
    onFigure<3, 3>(c, [&](auto& figure) { figure.MoveAlphaSpeed(c.duration(2), c.fraction(3), false); });
}
void charaFace(ScriptCommandCall& c) {
    onFigure<2, 2>(c, [&](auto& figure) { figure.SetFace(c.whole(2), 0); });
}
void charaFaceFade(ScriptCommandCall& c) {
    onFigure<3, 3>(c, [&](auto& figure) { figure.SetFace(c.whole(2), c.duration(3)); });
}
void charaDepth(ScriptCommandCall& c) {
    onFigure<2, 2>(c, [&](auto& figure) { figure.SetDepth(c.whole(2)); });
}
void charaScale(ScriptCommandCall& c) {
    onFigure<2, 2>(c, [&](auto& figure) { figure.widget().SetScale(c.fraction(2)); });
}
void charaFilter(ScriptCommandCall& c) {
    onFigure<2>(c, [&](auto& figure) {
        figure.widget().SetFilter(c.raw(2), c.hasAtLeast(3) ? ScriptManager::ConvertColor(c.raw(3)) : Colour(1));
    });
}
void charaMask(ScriptCommandCall& c) {
    onFigure<2>(c, [&](auto& figure) {
        auto kind = c.raw(2);
        // Any other word leaves the mask as it is, so a misspelt one does not switch it off.
        if (kind == "inside" || kind == "outside" || kind == "none")
            figure.widget().SetMaskInteraction(kind == "inside" ? 1 : kind == "outside" ? 2 : 0);
    });
}
void charaShadow(ScriptCommandCall& c) {
    // Every word but "true" takes the shadow away.
    onFigure<2>(c, [&](auto& figure) { figure.widget().SetShadow(c.raw(2) == "true", c.player.IsFastPlaySpeed()); });
}

// ---- motion
template<bool isReturning> void charaMove(ScriptCommandCall& c) {
    onFigure<3>(c, [&](auto& figure) {
        size_t next;
        auto place = placeFrom(c, 2, next);
        // The minimum of three values is enough for a numbered place with its time. After "x,y"
        // the time is value 4, so a line that ends at 3 moves nothing.
        if (!c.hasAtLeast(next)) return;
        if (isReturning)
            figure.widget().MoveReturnPosition(c.duration(next), place);
        else
            figure.widget().MovePosition(c.duration(next), place);
    });
}
void charaReturn(ScriptCommandCall& c) {
    onFigure<1>(c, [&](auto& figure) { figure.widget().MoveReturnPosition(c.duration(2)); });
}
void charaMoveScale(ScriptCommandCall& c) {
    // The line gives the scale before the time, and MoveScale() takes them the other way round.
    onFigure<3, 3>(c, [&](auto& figure) { figure.widget().MoveScale(c.duration(3), c.fraction(2)); });
}
void charaAttack(ScriptCommandCall& c) {
    onFigure<3>(c, [&](auto& figure) {
        size_t next;
        // The kind of attack is value 2, so the place starts at 3 and the time is value 4 or,
        // after "x,y", value 5.
        auto place = placeFrom(c, 3, next);
        figure.widget().MoveAttack(c.text(2), c.duration(next), place);
    });
}
// Unlike placeFrom() this takes no numbered place: anything but a pair means the zero vector.
Vec3 centerFrom(ScriptCommandCall& c, size_t first) {
    return c.isPair(first) ? Vec3(c.fraction(first), c.fraction(first + 1), 0) : Vec3(0);
}
void charaRoll(ScriptCommandCall& c) {
    onFigure<1>(c, [&](auto& figure) { figure.widget().SetRoll(float(c.whole(2)), centerFrom(c, 3)); });
}
void charaRollMove(ScriptCommandCall& c) {
    onFigure<2>(c, [&](auto& figure) { figure.widget().StartRoll(c.duration(2), c.fraction(3)); });
}
void charaRollMoveEx(ScriptCommandCall& c) {
    onFigure<2>(c, [&](auto& figure) { figure.widget().StartRollEx(c.duration(2), c.fraction(3), centerFrom(c, 4)); });
}
void charaShake(ScriptCommandCall& c) {
    onFigure<5, 5>(c, [&](auto& figure) {
        // Value 5 above 0 in fast play gives a cycle of 0. Otherwise value 2 is the cycle, and a 0
        // there becomes 1/60, one frame at 60 frames a second. With value 5 at 0 the cycle is kept
        // even in fast play.
        auto cycle = c.fraction(5) > 0 && c.player.IsFastPlaySpeed() ? 0
                     : c.fraction(2) == 0                            ? 1 / 60.0f
                                                                     : c.fraction(2);
        figure.widget().Shake(c.fraction(5), cycle, c.fraction(3), c.fraction(4));
    });
}
void charaShakeStop(ScriptCommandCall& c) {
    onFigure<1, 1>(c, [](auto& figure) { figure.ShakeStop(); });
}

constexpr ScriptCommand commands[] = {
    {"charaSet", set<Kind::FIGURE>, Needs::Figure},
    {"figureSet", set<Kind::FIGURE>, Needs::Figure},
    {"equipSet", set<Kind::EQUIP>, Needs::Equip},
    {"imageSet", set<Kind::IMAGE>, Needs::Image},
    {"sceneSet", set<Kind::IMAGE, false, true>, Needs::BackSecond},
    {"verticalImageSet", set<Kind::VERTICAL_IMAGE>, Needs::Image},
    {"horizontalImageSet", set<Kind::HORIZONTAL_IMAGE>, Needs::Image},
    {"masterSet", set<Kind::FIGURE, true>, Needs::FigureByGender},
    {"masterImageSet", set<Kind::IMAGE, true>, Needs::ImageByGender},
    {"masterVerticalImageSet", set<Kind::VERTICAL_IMAGE, true>, Needs::ImageByGender},
    {"masterHorizontalImageSet", set<Kind::HORIZONTAL_IMAGE, true>, Needs::ImageByGender},
    {"charaChange", change<true, false>, Needs::Figure},
    {"figureChange", change<true, false>, Needs::Figure},
    {"charaCrossFade", change<true, false, true>, Needs::Figure},
    {"imageChange", change<false, false>, Needs::Image},
    {"verticalImageChange", change<false, false>, Needs::Image},
    {"horizontalImageChange", change<false, false>, Needs::Image},
    {"equipChange", change<false, false>, Needs::Equip},
    {"masterChange", change<true, true>, Needs::FigureByGender},
    {"masterImageChange", change<false, true>, Needs::ImageByGender},
    {"masterVerticalImageChange", change<false, true>, Needs::ImageByGender},
    {"masterHorizontalImageChange", change<false, true>, Needs::ImageByGender},
    {"charaClear", charaClear},
    {"charaPut", charaPut},
    {"charaFadein", charaFadein<false>},
    {"overlayFadein", charaFadein<true>},
    {"charaFadeout", charaFadeout},
    {"charaFadeTime", charaFadeTime},
    {"charaFadeSpeed", charaFadeSpeed},
    {"charaFace", charaFace},
    {"charaFaceFade", charaFaceFade},
    {"charaDepth", charaDepth},
    {"charaScale", charaScale},
    {"charaFilter", charaFilter},
    {"charaMask", charaMask, Needs::FigureMask},
    {"charaShadow", charaShadow},
    {"charaMove", charaMove<false>},
    {"charaMoveReturn", charaMove<true>},
    {"charaReturn", charaReturn},
    {"charaMoveScale", charaMoveScale},
    {"charaAttack", charaAttack},
    {"charaRoll", charaRoll},
    {"charaRollMove", charaRollMove},
    {"charaRollMoveEx", charaRollMoveEx},
    {"charaShake", charaShake},
    {"charaShakeStop", charaShakeStop},
};
const ScriptCommandFamily family(commands);
}
}
