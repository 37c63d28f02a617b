// Commands about effects on the stage, before and behind its figures, and on the figures themselves.
#include "game/effect/common_effect_manager.h"
#include "game/effect/common_effect_variants.h"
#include "game/story/screen_effects.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_commands.h"
#include "game/story/script_stage.h"

namespace game {
namespace {
// Where an effect belongs: "x,y" or a numbered place, then how it is turned; both may be missing.
CommonEffectManager::Options optionsFrom(ScriptCommandCall& c, size_t first, Vec3 (*numbered)(int32_t), bool isPaused) {
    c.player.isRequestEffect = true;
    CommonEffectManager::Options options;
    options.isSkip = c.player.IsFastPlaySpeed();
    options.isPause = isPaused;
    // A line that ends before the place keeps the default position and flip of Options.
    if (!c.hasAtLeast(first)) return options;
    bool isPair = c.isPair(first);
    // A pair is taken as it stands, while a single number goes through `numbered`. That lets stage
    // effects pass GetPosition and figures pass GetCharaOffset to the same code.
    options.pos = isPair ? Vec3(c.fraction(first), c.fraction(first + 1), 0) : numbered(c.whole(first));
    // The flip follows the place, whose length varies. With first = 2, "x,y" fills values 2 and 3
    // and the flip is value 4; a numbered place fills value 2 and the flip is value 3.
    size_t flip = first + (isPair ? 2 : 1);
    if (c.hasAtLeast(flip))
        options.flip = CommonEffectManager::FlipKind(ScriptManager::ConvertEffectFlipKind(c.raw(flip)));
    return options;
}
std::string nameAt(ScriptCommandCall& c, size_t number) { // empty: all effects
    return c.hasAtLeast(number) ? ScriptManager::ConvertTalkEffectName(c.raw(number)) : "";
}

// ---- the three layers of the stage
using Layer = Wired<GameObject> ScriptManager::*;
// The layer is a pointer to a member of the player, given as a template argument, so one body
// serves the three layers. With isPaused the effect is created at rest and waits for the matching
// Start command.
template<Layer layer, bool isPaused = false> void effect(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    auto options = optionsFrom(c, 2, ScriptPosition::GetPosition, isPaused);
    // GetEffectParameter() compares the beginning of the name, so it must get the converted name,
    // the same one that Create() gets.
    options.param = c.player.GetEffectParameter(nameAt(c, 1));
    CommonEffectManager::Create(c.player.*layer, nameAt(c, 1), std::move(options));
}
// Without a name this resumes whatever is paused on the layer, since nameAt() then gives an empty
// one.
template<Layer layer> void effectStart(ScriptCommandCall& c) {
    CommonEffectManager::Resume(c.player.*layer, nameAt(c, 1), c.player.IsFastPlaySpeed());
}
// Serves both Stop and Destroy: Destroy sets isAtOnce, and fast play makes a plain Stop behave the
// same way. As long as Stop() returns false the command asks to be run again in the next frame,
// which holds the story here.
template<Layer layer, bool isAtOnce> void effectStop(ScriptCommandCall& c) {
    if (!CommonEffectManager::Stop(c.player.*layer, nameAt(c, 1), isAtOnce || c.player.IsFastPlaySpeed()))
        c.tryAgainNextFrame();
}

// ---- the layer of those that code moves
// Their name, "x,y" or a numbered place, time, colour and range; only the name must be there.
UIScriptChara::SpecialEffect specialFrom(ScriptCommandCall& c, size_t name, Vec3 (*numbered)(int32_t), bool isPaused) {
    UIScriptChara::SpecialEffect wanted;
    wanted.name = c.text(name);
    bool isPair = c.isPair(name + 1);
    if (c.hasAtLeast(name + 1))
        wanted.pos = isPair ? Vec3(c.fraction(name + 1), c.fraction(name + 2), 0) : numbered(c.whole(name + 1));
    // Finds the time behind a place of one or two values. With name = 1, "x,y" is values 2 and 3,
    // so time, colour and range are 4, 5 and 6; after a numbered place they are 3, 4 and 5.
    size_t next = name + (isPair ? 3 : 2);
    wanted.time = c.fraction(next);
    // A line without a colour keeps the default of SpecialEffect, instead of converting a value
    // that is not there.
    if (c.hasAtLeast(next + 1)) wanted.colour = ScriptManager::ConvertColor(c.raw(next + 1));
    wanted.range = c.fraction(next + 2);
    wanted.isSkip = c.player.IsFastPlaySpeed();
    wanted.isPause = isPaused;
    return wanted;
}
template<bool isPaused> void specialEffect(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    auto wanted = specialFrom(c, 1, ScriptPosition::GetPosition, isPaused);
    auto object =
        ProgramEffectManager::CreateMainEffect(c.player.specialEffectBase, wanted.name, wanted.pos, wanted.time,
                                               wanted.colour, wanted.range, wanted.isSkip, wanted.isPause);
    // When nothing was created, the request mark stays untouched and there is no component to
    // start.
    if (!object) return;
    c.player.isRequestEffect = true;
    // These two kinds need a start of their own after creation. The cutting effect works on the
    // player's captureTexture, so that picture has to be taken before this command runs.
    if (auto cutting = object->get<CuttingEffectComponent>()) cutting->CuttingStart(c.player.captureTexture);
    if (auto flash = object->get<FlashEffectComponent>()) flash->FlashStart();
}
void specialEffectStart(ScriptCommandCall& c) {
    ProgramEffectManager::Resume(c.player.specialEffectBase, c.text(1), false);
}
// Stands behind both specialEffectStop and specialEffectDestroy. Unlike effectStop() it never asks
// for another try.
void specialEffectStop(ScriptCommandCall& c) { ProgramEffectManager::Stop(c.player.specialEffectBase, c.text(1)); }

// ---- a figure's own, before and behind it
using Anchor = Ptr<GameObject> UIScriptChara::*;
// Looks up the figure named by value 1 and hands its widget to `act`. `least` counts that first
// value too. A line that is too short fails in require(), whereas a figure that is not on the
// stage is passed over silently.
template<class F> void onFigure(ScriptCommandCall& c, size_t least, F act) {
    if (!c.require(c.hasAtLeast(least))) return;
    if (auto figure = c.player.figure(ScriptManager::ConvertCharaIndex(c.raw(1)))) act(figure->widget());
}
// Value 2 is the effect and the place starts at value 3, with numbered places read as offsets by
// GetCharaOffset. No effect parameter is looked up here, unlike in effect().
template<Anchor anchor, bool isPaused = false> void charaEffect(ScriptCommandCall& c) {
    onFigure(c, 2, [&](auto& figure) {
        CommonEffectManager::Create(figure.*anchor, nameAt(c, 2),
                                    optionsFrom(c, 3, ScriptPosition::GetCharaOffset, isPaused));
    });
}
template<Anchor anchor> void charaEffectStart(ScriptCommandCall& c) {
    onFigure(c, 1, [&](auto& figure) {
        CommonEffectManager::Resume(figure.*anchor, nameAt(c, 2), c.player.IsFastPlaySpeed());
    });
}
template<Anchor anchor> void charaEffectStop(ScriptCommandCall& c) {
    // Comes before the lookup, so it also happens when the figure is missing, and again on each
    // retry. IsFastPlaySpeed() below sees the speed that this call leaves.
    c.player.ModifyPlaySpeed(true);
    onFigure(c, 1, [&](auto& figure) {
        if (!CommonEffectManager::Stop(figure.*anchor, nameAt(c, 2), c.player.IsFastPlaySpeed())) c.tryAgainNextFrame();
    });
}
// Passes true for an immediate stop and ignores the result, so the story does not wait here as it
// can in charaEffectStop().
template<Anchor anchor> void charaEffectDestroy(ScriptCommandCall& c) {
    onFigure(c, 1, [&](auto& figure) { CommonEffectManager::Stop(figure.*anchor, nameAt(c, 2), true); });
}

template<bool isPaused> void charaSpecialEffect(ScriptCommandCall& c) {
    onFigure(c, 2, [&](auto& figure) {
        c.player.isRequestEffect = true;
        // The name is value 2 here, so specialFrom() looks for the place from value 3 and for the
        // time behind it.
        figure.SetSpecialEffect(specialFrom(c, 2, ScriptPosition::GetCharaOffset, isPaused));
    });
}
void charaSpecialEffectStart(ScriptCommandCall& c) {
    onFigure(c, 1, [&](auto& figure) {
        ProgramEffectManager::Resume(figure.baseSpecialEffect, c.text(2), c.player.IsFastPlaySpeed());
    });
}
void charaSpecialEffectStop(ScriptCommandCall& c) {
    onFigure(c, 1, [&](auto& figure) { ProgramEffectManager::Stop(figure.baseSpecialEffect, c.text(2)); });
}

// ---- pictures that are cut in, stay, and are cut out
template<bool isPaused> void charaCutin(ScriptCommandCall& c) {
    // Figure, picture and value 3 must be given; value 4 may be left out.
    onFigure(c, 3, [&](auto& figure) {
        c.player.isRequestEffect = true;
        figure.SetCutin(c.text(2), c.fraction(3), c.fraction(4), c.player.IsFastPlaySpeed(), isPaused);
    });
}
void charaCutinStart(ScriptCommandCall& c) {
    onFigure(c, 1, [&](auto& figure) {
        c.player.isRequestEffect = true;
        figure.ResumeCutin(c.player.IsFastPlaySpeed());
    });
}
void charaCutout(ScriptCommandCall& c) {
    // has(2) asks for exactly two values, where onFigure() alone would let longer lines through.
    if (!c.require(c.has(2))) return;
    onFigure(c, 2, [&](auto& figure) {
        c.player.isRequestEffect = true;
        figure.SetCutout(c.fraction(2), c.player.IsFastPlaySpeed());
    });
}
// A picture that is cut in stays as it is: stories go on with it.
void charaCutStop(ScriptCommandCall& c) {
    onFigure(c, 1, [](auto& figure) { ProgramEffectManager::Stop(figure.baseSpecialEffect); });
}

// ---- somebody who speaks from afar: code, then "x,y" or a numbered place, depth, noise and face
template<bool isLooping> void communicationChara(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    auto& player = c.player;
    // A pair needs values 2 and 3, so the count is checked before isPair() looks at them.
    bool isPair = c.hasAtLeast(3) && c.isPair(2);
    // `next` is the depth, followed by noise and face: values 4, 5 and 6 after "x,y", or 3, 4 and
    // 5 after a numbered place.
    size_t next = isPair ? 4 : 3;
    auto place = isPair            ? Vec3(c.fraction(2), c.fraction(3), 0)
                 : c.hasAtLeast(2) ? ScriptPosition::GetPosition(c.whole(2))
                                   : Vec3(0);
    // Replaces whatever z the place had, so the depth of the line decides alone. A depth of 2
    // gives z = -20.
    place.z = -10 * float(c.whole(next));
    auto param = make<CommunicationCharaEffectParam>();
    // The code packs two numbers, the last digit being limitCount: 1234 gives svtId 123 and
    // limitCount 4.
    param->svtId = c.whole(1) / 10;
    param->limitCount = c.whole(1) % 10;
    param->noiseKind = c.whole(next + 1);
    param->faceType = Face::Type(c.whole(next + 2));
    // Fast play sets the same mark as communicationCharaLoop does.
    param->isStartLoop = isLooping || player.IsFastPlaySpeed();
    // The effect keeps a reference to the player, not a copy, so the player must outlive it.
    param->callback = [&player] { player.ReadyCommunicationChara(); };
    // Marked before Create(), so that a callback that comes during that call already finds the
    // load under way.
    player.isLoadCommunicationChara = true;
    CommonEffectManager::Options options;
    options.pos = place;
    options.param = param;
    CommonEffectManager::Create(player.communicationCharaEffectBase, "Talk/communicationCharaEffect",
                                std::move(options), [&player](auto effect) {
                                    if (!effect) player.ReadyCommunicationChara(); // the story goes on without
                                });
    player.waitIndex = 0;
    c.waitFor("communicationCharaLoad");
}
void communicationCharaFace(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    auto effects = CommonEffectManager::Get(c.player.communicationCharaEffectBase);
    // Looks at the first effect of the layer alone. An empty layer, or an effect of another class,
    // for which dynamic_cast gives null, leaves the command without any result.
    auto speaker = effects.empty() ? nullptr : dynamic_cast<CommunicationCharaEffectComponent*>(effects[0]);
    if (speaker) speaker->SetFace(Face::Type(c.whole(1)));
}

// These constants are the template arguments in the table below, and isStageEffectBusy() uses them
// as well, so a command and its wait look at the same layer.
constexpr Layer Front = &ScriptManager::effectBase, Back = &ScriptManager::backEffectBase,
                Forward = &ScriptManager::fowardEffectBase;
constexpr Anchor Before = &UIScriptChara::baseEffect, Behind = &UIScriptChara::baseEffectBack;
constexpr ScriptCommand commands[] = {
    {"effect", effect<Front>, Needs::Effect},
    {"effectPause", effect<Front, true>, Needs::Effect},
    {"effectStart", effectStart<Front>},
    {"effectStop", effectStop<Front, false>},
    {"effectDestroy", effectStop<Front, true>},
    {"backEffect", effect<Back>, Needs::Effect},
    {"backEffectPause", effect<Back, true>, Needs::Effect},
    {"backEffectStart", effectStart<Back>},
    {"backEffectStop", effectStop<Back, false>},
    {"backEffectDestroy", effectStop<Back, true>},
    {"fowardEffect", effect<Forward>, Needs::Effect},
    {"fowardEffectPause", effect<Forward, true>, Needs::Effect},
    {"fowardEffectStart", effectStart<Forward>},
    {"fowardEffectStop", effectStop<Forward, false>},
    {"fowardEffectDestroy", effectStop<Forward, true>},
    {"communicationChara", communicationChara<false>},
    {"communicationCharaLoop", communicationChara<true>},
    {"communicationCharaFace", communicationCharaFace},
    {"communicationCharaStop",
     [](ScriptCommandCall& c) { CommonEffectManager::Stop(c.player.communicationCharaEffectBase); }},
    {"communicationCharaClear",
     [](ScriptCommandCall& c) { CommonEffectManager::Destroy(c.player.communicationCharaEffectBase); }},
    {"specialEffect", specialEffect<false>},
    {"specialEffectPuase", specialEffect<true>}, // older stories spell it so
    {"specialEffectPause", specialEffect<true>},
    {"specialEffectStart", specialEffectStart},
    {"specialEffectStop", specialEffectStop},
    {"specialEffectDestroy", specialEffectStop},
    {"charaEffect", charaEffect<Before>, Needs::EffectSecond},
    {"charaEffectPause", charaEffect<Before, true>, Needs::EffectSecond},
    {"charaEffectStart", charaEffectStart<Before>},
    {"charaEffectStop", charaEffectStop<Before>},
    {"charaEffectDestroy", charaEffectDestroy<Before>},
    {"charaBackEffect", charaEffect<Behind>, Needs::EffectSecond},
    {"charaBackEffectPause", charaEffect<Behind, true>, Needs::EffectSecond},
    {"charaBackEffectStart", charaEffectStart<Behind>},
    {"charaBackEffectStop", charaEffectStop<Behind>},
    {"charaBackEffectDestroy", charaEffectDestroy<Behind>},
    {"charaSpecialEffect", charaSpecialEffect<false>, Needs::FigureEffect},
    {"charaSpecialEffectPause", charaSpecialEffect<true>, Needs::FigureEffect},
    {"charaSpecialEffectStart", charaSpecialEffectStart},
    {"charaSpecialEffectStop", charaSpecialEffectStop},
    {"charaCutin", charaCutin<false>, Needs::WipeSecond},
    {"charaCutinPause", charaCutin<true>, Needs::WipeSecond},
    {"charaCutinStart", charaCutinStart},
    {"charaCutStop", charaCutStop},
    {"charaCutout", charaCutout},
};
const ScriptCommandFamily family(commands);
}

// ---- what they need and how they are
Ref<Record> ScriptManager::GetEffectParameter(Text effectName) const {
    // Matches by beginning, so names with something added after this also get the quest's title
    // and message.
    if (effectName.starts_with("Talk/bit_queststart")) {
        auto quest = make<CommonEffectParam>();
        quest->title = questTitle;
        quest->message = questMessage;
        quest->messageRuby = questMessageRuby;
        quest->type = questType;
        quest->questMessageLabelMaxLine = questMessageLabelMaxLine;
        return quest;
    }
    // Any other effect gets the race parameters as soon as the list has entries, whatever its name
    // is; with an empty list it gets none.
    if (parameterList.empty()) return {};
    auto race = make<RaceResultEffectParam>();
    race->questId = questId;
    race->parameterList = parameterList;
    return race;
}
// Tells whether a wait has to go on. An empty result means that the wait type belongs to none of
// these effects, which differs from false, where the wait is over.
std::optional<bool> isStageEffectBusy(ScriptManager& m, const std::string& waitType) {
    for (auto [kind, layer] : {std::pair{"effect", Front}, {"backEffect", Back}, {"fowardEffect", Forward}}) {
        if (waitType == kind) return CommonEffectManager::IsBusy(m.*layer, m.waitName);
        // A Start wait lasts until the effect has started, hence the negation. Whole words are
        // compared: "backEffectStart" fails against "backEffect" and then matches here in the
        // second round.
        if (waitType == kind + std::string("Start")) return !CommonEffectManager::IsStart(m.*layer, m.waitName);
    }
    if (waitType == "communicationChara") return CommonEffectManager::IsBusy(m.communicationCharaEffectBase);
    if (waitType == "specialEffect") return ProgramEffectManager::IsBusy(m.specialEffectBase, m.waitName);
    if (waitType == "specialEffectStart") return !ProgramEffectManager::IsStart(m.specialEffectBase, m.waitName);
    return {};
}
}
