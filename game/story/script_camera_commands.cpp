// Commands that move the camera, shake the stage, and lead from one picture to the next.
#include "game/story/script_action_render_effect_controller.h"
#include "game/story/script_commands.h"

namespace game {
namespace {
// The order is the numbering used in scripts: 2 is (256, 0) and 3 is (-438, 0). The x values match
// those in ScriptPosition::GetPosition, so a change to one table has to be made in the other, or
// camera and figures no longer meet.
static constexpr Vec2 places[] = {{-256, 0}, {0, 0}, {256, 0}, {-438, 0}, {-512, 0}, {438, 0}, {512, 0}};
// An index outside 0 to 6 falls back to the first place, so -1 and 7 both give (-256, 0).
Vec3 stagePlace(int32_t index) { return {places[index < 0 || index > 6 ? 0 : index], 0}; }

// ---- the camera
void cameraHome(ScriptCommandCall& c) {
    // Without data the camera is reset through InitCamera; with a duration it travels back to the
    // zero offset, with 1 as the last value.
    if (c.pd.empty())
        c.player.InitCamera();
    else
        c.player.StartCamera(c.duration(1), {}, 1);
}
void cameraMove(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(2))) return;
    // The target is either a place number in 2 or a pair of coordinates in 2 and 3. A pair pushes
    // the optional last value from 3 to 4, and it counts as 1 when left out. A plain 2 as second
    // value therefore leads to (256, 0).
    size_t behind = c.isPair(2) ? 4 : 3;
    auto place = c.isPair(2) ? Vec3(c.fraction(2), c.fraction(3), 0) : stagePlace(c.whole(2));
    c.player.StartCamera(c.duration(1), place, c.hasAtLeast(behind) ? c.fraction(behind) : 1);
}
void cameraRoll(ScriptCommandCall& c) {
    if (c.pd.empty()) return c.player.InitCameraRoll();
    // The pair in 2 and 3 is optional and becomes the zero vector when it is not given.
    c.player.SetCameraRoll(c.fraction(1), c.isPair(2) ? Vec3(c.fraction(2), c.fraction(3), 0) : Vec3(0));
}
void cameraRollMove(ScriptCommandCall& c) { c.player.StartCameraRoll(c.duration(1), c.fraction(2)); }
void cameraFilter(ScriptCommandCall& c) {
    c.player.SetCameraFilter(c.text(1));
    if (auto& effects = c.player.scriptActionRenderEffectController) effects->SetDisable();
}
// ---- blurs and distortion
template<class F> void withEffects(ScriptCommandCall& c, F start) {
    // Without a controller the command ends quietly and start is not called, so whatever start
    // does to the camera filter is left out too.
    auto& effects = c.player.scriptActionRenderEffectController;
    if (!effects) return;
    start(*effects);
    // Skip has to follow start, so that it applies to the effect just begun.
    if (c.player.IsFastPlaySpeed()) effects->Skip();
}
void blur(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(2))) return;
    auto kind = c.text(1);
    auto& effects = c.player.scriptActionRenderEffectController;
    // A running effect puts the whole command off before anything is changed, so the later try
    // begins from the same data.
    if (effects && effects->IsBusy()) return c.tryAgainAfter("blur");
    bool isLens = kind == "lens", isMotion = kind == "motion";
    // Each kind is checked for the highest value it reads, 4 for lens and 8 for motion. Another
    // kind passes but starts no blur.
    if ((isLens && !c.require(c.has(4))) || (isMotion && !c.require(c.has(8)))) return;
    withEffects(c, [&](auto& effect) {
        auto range = c.whole(3);
        auto sigma = c.fraction(4);
        if (isLens) {
            // The filter is chosen first, then range and sigma are set, and only then does the
            // timed change start with the same two numbers.
            c.player.SetCameraFilter("gaussianBlur");
            effect.SetGaussianBlur(range, sigma);
            effect.StartGaussianBlur(c.fraction(2), range, sigma);
        } else if (isMotion) {
            c.player.SetCameraFilter("motionBlur");
            effect.SetMotionBlur(range, sigma);
            effect.StartMotionBlur(c.fraction(2), range, sigma, c.fraction(5), c.fraction(6), c.fraction(7),
                                   c.fraction(8));
        }
    });
}
void blurOff(ScriptCommandCall& c) {
    withEffects(c, [&](auto& effect) {
        // This may run after the command has returned, so it binds the player and the effect
        // themselves and not c, which need not exist any longer.
        auto clear = [&player = c.player, &effect] {
            effect.SetGaussianBlur(0, 0);
            player.SetCameraFilter("");
        };
        // Without data the stop takes no time and clear is called right here; the timed stops
        // below hand clear over to be run by the controller.
        if (c.pd.empty()) {
            effect.StopGaussianBlur(0);
            clear();
        } else if (c.text(1) == "lens") {
            effect.StopGaussianBlur(c.fraction(2), clear);
        } else if (c.text(1) == "motion") {
            effect.StopMotionBlur(c.fraction(2), clear);
        }
    });
}
template<bool isLoop> void distortion(ScriptCommandCall& c) {
    // The loop form has one more whole number in second place, which moves the five closing values
    // from 2 to 6 up to 3 to 7. The other form passes 0 for that number.
    if (!c.require(c.has(isLoop ? 7 : 6))) return;
    // Comes before withEffects, which then decides about Skip by the speed this call leaves
    // behind.
    c.player.ModifyPlaySpeed(true);
    withEffects(c, [&](auto& effect) {
        c.player.SetCameraFilter("distortion");
        size_t first = isLoop ? 3 : 2;
        effect.StartDistortion(c.fraction(1), isLoop ? c.whole(2) : 0, c.fraction(first), c.fraction(first + 1),
                               c.fraction(first + 2), c.fraction(first + 3), c.fraction(first + 4));
    });
}
void distortionStop(ScriptCommandCall& c) {
    if (!c.require(c.has(1))) return;
    c.player.ModifyPlaySpeed(true);
    withEffects(c, [&](auto& effect) {
        effect.StopDistortion(c.fraction(1), [&player = c.player] { player.SetCameraFilter(""); });
    });
}

// ---- shaking
void shake(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(4))) return;
    // At fast speed a shake with a positive fourth value gets cycle 0. Otherwise a cycle of 0 is
    // raised to 1/60 and others stay: 0.05 remains 0.05, also at fast speed if the fourth value is
    // 0.
    auto cycle = c.fraction(4) > 0 && c.player.IsFastPlaySpeed() ? 0 : c.fraction(1) == 0 ? 1 / 60.0f : c.fraction(1);
    c.player.Shake(c.fraction(4), cycle, c.fraction(2), c.fraction(3));
}
void shakeStop(ScriptCommandCall& c) { c.player.Shake(0, 0, 0, 0); }

// ---- fades and masks. Each waits for the one before.
template<bool isIn> void fade(ScriptCommandCall& c) {
    auto& m = c.player;
    // Tested before the data is checked, so here even a fade with missing values is passed over
    // without complaint.
    if (m.isPlayScenarioWithMap && m.startMode == ScriptManager::StartMode::THROUGH) return; // the map stays in sight
    if (!c.require(c.hasAtLeast(1))) return;
    if (m.isExecuteFade) return c.tryAgainAfter("fade");
    m.StartFade(c.text(1), isIn, c.duration(2), c.text(3));
}
void fadeMove(ScriptCommandCall& c) {
    if (!c.require(c.has(3))) return;
    // Uses the same flag as fade, so a move does not start while a fade is running.
    if (c.player.isExecuteFade) return c.tryAgainAfter("fade");
    c.player.StartFadeMove(c.text(1), c.duration(2), c.fraction(3));
}
void fadeOff(ScriptCommandCall& c) { c.player.InitFade(); }
template<bool isIn> void mask(ScriptCommandCall& c) {
    auto& m = c.player;
    if (!c.require(c.hasAtLeast(1))) return;
    // Only a mask going out looks at a requested pause. If the speed really is PAUSE after the
    // change, the command leaves with Continue and StartMask is not reached.
    if (!isIn && m.requestPlaySpeed == ScriptManager::PlaySpeed::PAUSE) {
        m.ModifyPlaySpeed(true);
        if (m.playSpeed == ScriptManager::PlaySpeed::PAUSE) {
            c.result = ScriptManager::ReturnCode::Continue;
            return;
        }
    }
    // Masks look at the flag of the fades, so the two kinds wait for each other as well.
    if (m.isExecuteFade) return c.tryAgainAfter("mask");
    m.StartMask(c.text(1), isIn, c.has(2) ? c.duration(2) : 0);
}
void maskOff(ScriptCommandCall& c) { c.player.InitMask(); }

// ---- wipes
bool isWipeBusy(ScriptCommandCall& c) {
    // A wipe that stands as a filter does not count as busy and may be replaced at once. When the
    // answer is true, the retry is already arranged and the caller just has to return.
    bool isBusy = c.player.isExecuteWipe && !c.player.isWipeFilter;
    if (isBusy) c.tryAgainAfter("wipe");
    return isBusy;
}
template<bool isIn, bool isExtended> void wipe(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(isExtended ? 7 : 1)) || isWipeBusy(c)) return;
    // The plain form needs only a name and sends 0 for the four strip values. The extended form
    // demands all seven, and it takes its time as a bare fraction instead of through duration.
    auto strip = [&](size_t number) { return isExtended ? c.fraction(number) : 0; };
    c.player.StartWipe(ScriptManager::ConvertWipeName(c.raw(1)), isIn, isExtended ? c.fraction(2) : c.duration(2),
                       c.fraction(3), strip(4), strip(5), strip(6), strip(7));
    c.waitFor("wipeLoad");
}
template<bool isExtended> void wipeFilter(ScriptCommandCall& c) {
    // Too little data is no error here but the way to reset the filter. It is tested before the
    // busy check, so a running wipe does not delay the reset.
    if (!c.hasAtLeast(isExtended ? 7 : 1)) return c.player.ResetWipeFilter();
    if (isWipeBusy(c)) return;
    auto strip = [&](size_t number) { return isExtended ? c.fraction(number) : 0; };
    c.player.SetWipeFilter(ScriptManager::ConvertWipeName(c.raw(1)), c.fraction(2), c.fraction(3), strip(4), strip(5),
                           strip(6), strip(7));
    c.waitFor("wipeLoad");
}
void wipeOff(ScriptCommandCall& c) { c.player.InitWipe(); }

// ---- flashes
template<bool isDep> void flashin(ScriptCommandCall& c) {
    auto& m = c.player;
    if (!c.require(isDep ? c.hasAtLeast(5) : c.has(5))) return;
    // A flash still running is ended with time 0, and the new one starts on a later try. Both
    // kinds have their own flag, so a flash and a flashDep do not hold each other up.
    if (isDep ? m.isExecuteFlashDep : m.isExecuteFlash) {
        isDep ? m.EndFlashDep(0) : m.EndFlash(0);
        return c.tryAgainAfter(isDep ? "flashDep" : "flash");
    }
    // Only the kind "once" loses its two times at fast speed; other kinds keep them.
    bool isAtOnce = c.text(1) == "once" && m.IsFastPlaySpeed();
    auto time1 = isAtOnce ? 0 : c.fraction(2), time2 = isAtOnce ? 0 : c.fraction(3);
    auto colour1 = ScriptManager::ConvertMovieColor(c.raw(4)), colour2 = ScriptManager::ConvertMovieColor(c.raw(5));
    if (isDep)
        m.StartFlashDep(c.text(1), c.has(6) ? ScriptManager::ConvertCharaIndex(c.raw(6)) : -1, time1, time2, colour1,
                        colour2);
    else
        m.StartFlash(c.text(1), time1, time2, colour1, colour2);
}
template<bool isDep> void flashout(ScriptCommandCall& c) {
    // One value at most is accepted; with more the flash is not ended.
    if (c.require(c.count() <= 1)) isDep ? c.player.EndFlashDep(c.duration(1)) : c.player.EndFlash(c.duration(1));
}
template<bool isDep> void flashOff(ScriptCommandCall& c) {
    isDep ? c.player.InitFlashDepCommand() : c.player.InitFlashCommand();
}

// ---- stretches
template<bool isIn> void stretch(ScriptCommandCall& c) {
    if (!c.require(c.hasAtLeast(1))) return;
    if (c.player.isExecuteStretch) return c.tryAgainAfter("stretch");
    // The third value is optional and counts as 1 when it is missing.
    c.player.StartStretch(c.text(1), isIn, c.duration(2), c.hasAtLeast(3) ? c.fraction(3) : 1);
}
void stretchOff(ScriptCommandCall& c) { c.player.InitStretch(); }

// The template flags let opposite or extended commands share one body, so a change to wipe reaches
// four names. The handlers are plain functions without state of their own; what has to outlast a
// call lives in the player.
constexpr ScriptCommand commands[] = {
    {"cameraHome", cameraHome},
    {"cameraMove", cameraMove},
    {"cameraRoll", cameraRoll},
    {"cameraRollMove", cameraRollMove},
    {"cameraFilter", cameraFilter},
    {"blur", blur},
    {"blurOff", blurOff},
    {"distortionstart", distortion<false>},
    {"distortionloop", distortion<true>},
    {"distortionstop", distortionStop},
    {"shake", shake},
    {"shakeStop", shakeStop},
    {"fadein", fade<true>},
    {"fadeout", fade<false>},
    {"fadeMove", fadeMove},
    {"fadeOff", fadeOff},
    {"maskin", mask<true>},
    {"maskout", mask<false>},
    {"maskOff", maskOff},
    {"wipein", wipe<true, false>, Needs::Wipe},
    {"wipeout", wipe<false, false>, Needs::Wipe},
    {"wipeinEx", wipe<true, true>, Needs::Wipe},
    {"wipeoutEx", wipe<false, true>, Needs::Wipe},
    {"wipeFilter", wipeFilter<false>, Needs::Wipe},
    {"wipeFilterEx", wipeFilter<true>, Needs::Wipe},
    {"wipeOff", wipeOff},
    {"flashin", flashin<false>},
    {"flashout", flashout<false>},
    {"flashOff", flashOff<false>},
    {"flashinDep", flashin<true>},
    {"flashoutDep", flashout<true>},
    {"flashOffDep", flashOff<true>},
    {"stretchin", stretch<true>},
    {"stretchout", stretch<false>},
    {"stretchOff", stretchOff},
};
// Constructing this object is what passes the table on, so a new handler stays unreachable by name
// until it has a row above.
const ScriptCommandFamily family(commands);
}
}
