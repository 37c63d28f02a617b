/*
 * Connects the reveal component with a state machine's graph. The graph calls the operations here;
 * they write card data into its variables and, where work takes time, start a task that sends an
 * event when it is done. of() ties the two together and has to come before begin(). update()
 * watches the time since the graph last asked for a step and ends a reveal that stands still. Both
 * ways to the end meet in endAnimation, which runs the closing fade once.
 */
#include "game/summon/summon_reveal_steps.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_manager.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(SummonRevealSteps)
CALLABLE(SummonRevealSteps, InitSummonEffect, UpdateCardParam, UpdateCardTexture, SetUpAnimation, StopUpAnimation,
         FadeIn, endAnimation, ReleasePrevAsset, GetGachaId)

static constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
// LongestCard is the time allowed between two steps of the graph; LongestWait is multiplied by the
// number of cards.
static constexpr double LongestCard = 60, LongestWait = 5; // seconds

// Returns null if there is no state machine or its graph doesn't declare countMax. Otherwise the
// component is added to the show's object where it isn't there yet, and tied to this show.
SummonRevealSteps* SummonRevealSteps::of(SummonEffectComponent& show) {
    auto graph = show.get<StateMachine>();
    if (!graph || !graph->variable("countMax")) return nullptr;
    auto& steps = show.gameObject().ensure<SummonRevealSteps>();
    steps.show = &show;
    steps.graph = graph;
    return &steps;
}
void SummonRevealSteps::begin() {
    isOver = false;
    lastStep = world().clock.realTime;
    if (graph->state().empty()) return; // it is about to begin by itself
    // A graph that already has a state gets its own definition set anew before the start, so that
    // a further reveal doesn't go on from where the last one ended.
    graph->graph(graph->graph());
    graph->start();
}
void SummonRevealSteps::update() {
    // begin, InitSummonEffect, UpdateCardParam and SetUpAnimation renew lastStep. If none of them
    // is called for 60 seconds, the reveal is ended from here.
    if (isOver || world().clock.realTime < lastStep + LongestCard) return;
    log::warn("the reveal's graph stands still in " + graph->state());
    endAnimation();
}
// The variable holds the name of a node, not the node. It is searched for below the object in
// "SummonEffect", or below this one if that isn't set. An empty name gives null, so callers have
// to expect null.
GameObject* SummonRevealSteps::node(std::string_view variable) {
    auto name = graph->get<std::string>(variable);
    auto root = graph->get<GameObject*>("SummonEffect");
    return name.empty() ? nullptr : (root ? root : &gameObject())->find(name);
}
size_t SummonRevealSteps::number() {
    // Kept within the list: of ten cards, countIndex -1 gives 0 and 10 gives 9. There has to be at
    // least one card, since size() - 1 would wrap around for none.
    auto index = size_t(std::max(0, graph->get<int32_t>("countIndex")));
    return std::min(index, show->SummonInfos.size() - 1);
}
int32_t SummonRevealSteps::GetGachaId() const { return show->gachaId; }

void SummonRevealSteps::InitSummonEffect() {
    lastStep = world().clock.realTime;
    graph->set("countMax", int32_t(show->SummonInfos.size()));
    graph->set("IsNoSkip", show->isNoSkip);
    using Show = SummonEffectComponent;
    // The position in this list is the value of Rank. It is filled afresh for each reveal, which
    // drops names that fetchDesigns added during the last one.
    upAnimationNameList = {Show::RANKUP_NONE_ANIMATION, Show::RANKUP_TO_SILVER_ANIMATION,
                           Show::RANKUP_TO_GOLD_ANIMATION, Show::RANKUP_COMMANDCODE_ANIMATION};
    run(fetchCards(), "cards");
}
Task SummonRevealSteps::fetchCards() {
    BusySign busy(ConnectMark::Mode::LOAD);
    for (size_t i = 0; i < show->SummonInfos.size(); ++i) show->prepare(i);
    // Ten cards have 50 seconds between them, not 5 each. After that INIT_DONE is sent with
    // whatever has arrived, so a failed picture can't stop the reveal.
    auto latest = world().clock.realTime + LongestWait * double(show->SummonInfos.size());
    co_await until([this, latest] {
        return world().clock.realTime > latest ||
               std::ranges::all_of(show->arts, [](auto& one) { return one.isThere; });
    });
    graph->send("INIT_DONE");
}

void SummonRevealSteps::UpdateCardParam() {
    lastStep = world().clock.realTime;
    auto& card = show->SummonInfos[number()];
    // A card without rarity is published as new and with rarity 3, whatever its own flag says.
    bool isPlain = card.Rarity == Rarity::TYPE::NONE;
    graph->set("ServantId", card.ServantId);
    graph->set("LimitCount", card.LimitCount);
    graph->set("IsRankUp", card.IsRankUp);
    graph->set("IsSkipStop", card.IsSkipStop);
    graph->set("IsNewCard", card.IsNewCard || isPlain);
    graph->set("NoticeRarity", int32_t(card.NoticeRarity));
    graph->set("CardType", int32_t(card.CardType));
    graph->set("Rarity", isPlain ? 3 : int32_t(SummonEffectComponent::colourOf(card.Rarity)));
}
void SummonRevealSteps::UpdateCardTexture() {
    UpdateCardParam();
    auto number = this->number();
    auto scale = graph->get<float>("CardScale");
    // Each card has a picture object of its own, so those of the other cards have to be hidden
    // before this one is shown.
    for (auto& one : show->arts)
        if (one.card) one.card->isActive(false);
    auto place = node("CardNodeName");
    auto& art = show->arts[number].card;
    if (place && art) {
        // Hidden while the picture is hung into it; this method doesn't show the node again. The
        // node's own texture is switched off so that it doesn't appear along with the card's.
        place->isActive(false);
        place->localScale(Vec3(1));
        if (auto own = place->get<TextureWidget>()) own->isEnabled(false);
        art->parent(place);
        art->localPosition({});
        art->localScale(Vec3(scale > 0 ? scale : 1));
        art->isActive(true);
    }
    bool isCode = show->SummonInfos[number].CardType == SummonEffectComponent::CardType::COMMAND_CODE;
    for (auto name : {"CodeCardRarity", "CodeCardRarity02"}) {
        auto place = node(name);
        auto sprite = place ? place->get<Sprite>() : nullptr;
        if (!sprite) continue;
        place->isActive(isCode);
        AtlasManager::SetCharaGraphaOption(sprite,
                                           "rarity" + std::to_string(int32_t(show->SummonInfos[number].Rarity)) + "_0");
        sprite->makePixelPerfect();
    }
    run(fetchDesigns(number), "designs");
}
Task SummonRevealSteps::fetchDesigns(size_t number) {
    auto look = show->lookOf(show->SummonInfos[number]);
    // The task waits here for the designs, because dress is to find them loaded; in EditMode
    // nothing is loaded.
    if (!show->EditMode) co_await answer<Told>([&](auto tell) { show->designs.loadOrTell(look.designs(), tell); });
    show->dress(node("CardFirstName"), 0, look.firstImage, look.firstColour);
    show->dress(node("CardFirstPeelName"), 0, look.firstImage, look.firstColour);
    show->dress(node("CardSecondName"), 1, look.image, look.colour);
    show->dress(node("CardRotName"), 2, look.backImage, look.firstColour);
    co_await fetchPictures({show->arts[number].card, node("CardFirstName"), node("CardFirstPeelName"),
                            node("CardSecondName"), node("CardRotName")});
    show->awaitNext(number + 1);
    auto known = std::ranges::find(upAnimationNameList, look.animation);
    // An unknown animation gets the index it is about to take: with four names known, Rank is 4
    // and the name is then appended at 4. The index is worked out first, as push_back may
    // invalidate the iterator.
    graph->set("Rank", int32_t(known - upAnimationNameList.begin()));
    if (known == upAnimationNameList.end()) upAnimationNameList.push_back(look.animation);
    graph->send("SETUP_DONE");
}
void SummonRevealSteps::ReleasePrevAsset() { show->designs.release(); }

void SummonRevealSteps::SetUpAnimation() {
    lastStep = world().clock.realTime;
    auto rank = size_t(graph->get<int32_t>("Rank"));
    // A Rank beyond the list falls back to the first name. So does a negative one, which the cast
    // to size_t turns into a huge number.
    if (!upAnimationNameList.empty())
        graph->set("UpAnimationName", upAnimationNameList[rank < upAnimationNameList.size() ? rank : 0]);
}
void SummonRevealSteps::StopUpAnimation() {
    auto place = graph->get<GameObject*>("SummonEffectAnimation");
    auto player = place ? place->get<ClipPlayer>() : nullptr;
    if (auto now = player ? player->current() : nullptr) now->part(1);
}
void SummonRevealSteps::FadeIn() {
    if (auto ui = CommonUI::Instance()) ui->maskFadein(FadeTime);
}
void SummonRevealSteps::endAnimation() {
    // The graph and update() can both ask for the end; the flag lets the first through and drops
    // the rest.
    if (!std::exchange(isOver, true)) run(end(), "end");
}
Task SummonRevealSteps::end() {
    co_await answer<Told>([](auto tell) { CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    // Sent when the screen is already black. The frame after it gives the graph time to react
    // before its object becomes inactive.
    graph->send("END_FADE");
    co_await nextFrame();
    gameObject().isActive(false); // which tells the end
}
}
