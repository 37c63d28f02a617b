/*
 * Translates between the game's numbers and the names used for its sounds and motions, in opposite
 * directions. Voice goes from a line's number to the name of its cue through a sorted table,
 * AnimationList from a motion's name to its position in a list. Both tables are constants built at
 * compile time, and both lookups report an unknown key by their result, nullptr or -1, which
 * callers must check for.
 */
#include "game/common/kinds/voice.h"
#include <algorithm>
#include <iterator>

namespace game {
// Gives nullptr for a number without a cue. For 13 the search stops at the entry of 20, the first
// that isn't smaller, and the comparison then rejects it. A name that is found lives as long as
// the program, so nobody frees it.
const char* Voice::getFileName(BATTLE line) {
    // Must stay in ascending order of `line`, or the binary search misses entries that are there.
    // The cues themselves need no order and may repeat: 214 and 215 share one.
    static constexpr struct {
        int32_t line;
        const char* cue;
    } cues[] = {
        {10, "B010"},   {11, "B020"},   {12, "B030"},   {20, "B040"},   {21, "B041"},   {22, "B042"},   {31, "B080"},
        {32, "B090"},   {41, "B100"},   {42, "B110"},   {51, "B120"},   {52, "B130"},   {61, "B140"},   {71, "B150"},
        {81, "B160"},   {82, "B170"},   {111, "B050"},  {112, "B051"},  {113, "B052"},  {114, "B053"},  {115, "B054"},
        {121, "B060"},  {122, "B061"},  {123, "B062"},  {124, "B063"},  {125, "B064"},  {131, "B070"},  {132, "B071"},
        {133, "B072"},  {134, "B073"},  {135, "B074"},  {201, "B180"},  {202, "B190"},  {203, "B200"},  {211, "B210"},
        {212, "B220"},  {213, "B230"},  {214, "B300"},  {215, "B300"},  {216, "B250"},  {217, "B410"},  {218, "B420"},
        {219, "B430"},  {220, "B440"},  {221, "B441"},  {222, "B442"},  {223, "B480"},  {224, "B490"},  {225, "B500"},
        {226, "B510"},  {227, "B520"},  {228, "B530"},  {229, "B540"},  {230, "B560"},  {231, "B570"},  {232, "B310"},
        {233, "B320"},  {234, "B330"},  {235, "B331"},  {236, "B340"},  {237, "B341"},  {238, "B342"},  {239, "B550"},
        {240, "B910"},  {241, "B920"},  {242, "B930"},  {243, "B880"},  {244, "B890"},  {245, "B380"},  {246, "B390"},
        {247, "B400"},  {248, "B840"},  {249, "B841"},  {250, "B842"},  {251, "B260"},  {252, "B240"},  {253, "B270"},
        {254, "B2080"}, {255, "B2090"}, {256, "B2480"}, {257, "B2440"}, {258, "B2441"}, {259, "B2442"}, {260, "B2840"},
        {261, "B2841"}, {262, "B2842"}, {263, "B4040"}, {264, "B4041"}, {265, "B4042"}, {266, "B2010"}, {267, "B2020"},
        {268, "B2030"}, {269, "B2410"}, {270, "B2420"}, {271, "B2430"}, {272, "B2810"}, {273, "B2820"}, {274, "B2830"}};
    auto found = std::ranges::lower_bound(cues, int32_t(line), {}, [](auto& each) { return each.line; });
    // The end is tested first, since a number above 274 leaves nothing to look at.
    return found != std::end(cues) && found->line == int32_t(line) ? found->cue : nullptr;
}
// Compares whole names, case included, one after the other: "wait" gives 9, "Wait" gives -1.
int32_t AnimationList::getIndex(std::string_view motion) {
    // The position is the result, so a name put in the middle shifts the numbers of all that
    // follow. More names than Count don't compile, while fewer would leave empty names at the end.
    static constexpr std::string_view names[Count] = {"attack_a",        "attack_b",
                                                      "attack_q",        "attack_gen",
                                                      "damage_01",       "spell",
                                                      "step_back",       "step_front",
                                                      "treasure_arms",   "wait",
                                                      "death_01",        "attack_ex",
                                                      "attack_a02",      "attack_b02",
                                                      "attack_q02",      "attack_gen02",
                                                      "attack_ex02",     "attack_a03",
                                                      "attack_b03",      "attack_q03",
                                                      "attack_gen03",    "attack_ex03",
                                                      "spell02",         "spell03",
                                                      "step_back02",     "step_front02",
                                                      "attack_a04",      "attack_b04",
                                                      "attack_q04",      "attack_gen04",
                                                      "attack_ex04",     "damage_02",
                                                      "spell_loop",      "treasureArms1_a",
                                                      "treasureArms2_a", "treasureArms3_a",
                                                      "treasureArms4_a", "treasureArms5_a",
                                                      "wait02",          "wait03",
                                                      "attack_a05",      "attack_b05",
                                                      "attack_q05",      "attack_gen05",
                                                      "attack_ex05",     "spell04",
                                                      "spell05",         "max"};
    auto found = std::ranges::find(names, motion);
    return found == std::end(names) ? -1 : int32_t(found - names);
}
}
