/*
 * Picks a random line for a named occasion and has it spoken, with the figure's face following
 * each line. LoadVoice must come first, because PlayVoice looks lines up by the keeper it stores.
 * PlayVoiceEnter and PlayVoiceBack turn a screen into a name; like PlayVoiceCancel they go through
 * PlayVoiceOnce, whose set of used names lasts until QuitShopVoice.
 */
#include "game/shop/shop_play_voice_component.h"
#include "game/assets/stand_figure_back.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/reward_voice.h"

namespace game {
FIELDS(ShopPlayVoiceComponent, voice, standFigureBack)

void ShopPlayVoiceComponent::LoadVoice(Keeper who, bool isWelcoming) {
    keeper = who;
    voice->balloon = 0;
    voice->readingTime = 2;
    voice->onLine = [this](auto& line) { standFigureBack->Set(Face::Type(line.face)); };
    voice->LoadGuide(who.svtId, who.limitCount, whileAlive([=, this] {
                         // The welcome waits for the load and goes past PlayVoiceOnce, so it isn't
                         // entered in voicePlayOnce.
                         if (isWelcoming) PlayVoice("WELCOME");
                     }));
}
void ShopPlayVoiceComponent::PlayVoice(const std::string& name) {
    auto& voices = table<ServantVoiceMaster>();
    // With no label there is nothing to say, but StopVoice below still ends the line before.
    auto label = table<ConstantStrMaster>().GetRandomVoice("SHOP_SCENE_VOICE_" + name);
    auto said = label.empty() ? VoiceList()
                              : voices.getEntityShopCombine(SvtVoiceType::Type::GUIDE,
                                                            ServantVoiceMaster::getSvtVoiceId(keeper.svtId),
                                                            keeper.limitCount, "0_" + label);
    StopVoice();
    bool isSeen = standFigureBack->IsDisp(); // else the words would lie over the player's cards
    if (!said.empty()) voice->Say(said[0], whileAlive([this] { standFigureBack->Set(keeper.face); }), isSeen);
}
// The line before ends in any case: the player has gone on.
bool ShopPlayVoiceComponent::PlayVoiceOnce(const std::string& name) {
    StopVoice();
    // The name is entered before a line is looked for, so one without a line is used up too.
    if (!voicePlayOnce.insert(name).second) return false;
    PlayVoice(name);
    return true;
}
static const char* nameOf(ShopRootConstants::State screen) {
    using State = ShopRootConstants::State;
    switch (screen) {
    case State::MANA_PRI: return "MANA";
    case State::RARE_PRI: return "RARE_PRI";
    case State::STONE_FRAGMENTS: return "FRAGMENT";
    case State::SPECIAL: return "SPECIAL";
    case State::ANONYMOUS: return "ANONYMOUS";
    case State::EVENT: return "EVENT";
    case State::SELL_SERVANT: return "SELL";
    case State::BANK: return "STONE";
    case State::SERVANT_STORAGE: return "SVTSTORAGE";
    case State::EQUIP_STORAGE: return "EQSTORAGE";
    default: return nullptr;
    }
}
void ShopPlayVoiceComponent::PlayVoiceEnter(State screen) {
    if (auto name = nameOf(screen)) PlayVoiceOnce(name);
}
void ShopPlayVoiceComponent::PlayVoiceBack(State screen) {
    using enum ShopRootConstants::State;
    // These five share BACK2 and the other named screens share BACK1, so coming back from BANK and
    // then from ANONYMOUS speaks once.
    bool isSecond = screen == STONE_FRAGMENTS || screen == ANONYMOUS || screen == BANK || screen == SERVANT_STORAGE ||
                    screen == EQUIP_STORAGE;
    if (nameOf(screen)) PlayVoiceOnce(isSecond ? "BACK2" : "BACK1");
}
void ShopPlayVoiceComponent::PlayVoiceCancel() {
    // The second cancel of a visit falls back to BACK2, which PlayVoiceBack may have used up
    // already; then it is silent.
    if (!PlayVoiceOnce("CANCEL")) PlayVoiceOnce("BACK2");
}
void ShopPlayVoiceComponent::StopVoice() { voice->Finish(); }
void ShopPlayVoiceComponent::QuitShopVoice() {
    voice->Stop();
    voicePlayOnce.clear();
}
}
