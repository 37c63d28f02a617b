/*
 * Turns over the drawn cards one after another, each waiting for a tap. Play() takes the cards and
 * the callback, and either the reveal steps or the coroutine Show() lead through them; Show()
 * passes each card that is to be seen to ShowCard(). While one card is shown, the next is made
 * ready: arts holds the card pictures by number, designs the frames in use, designsAhead those of
 * the next card. Hiding the object is what ends a show, as disable() then frees everything and
 * calls back.
 */
#include "game/summon/summon_effect_component.h"
#include "engine/core/answer.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include "engine/view/graphics.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/chara_graph_manager.h"
#include "game/assets/design_card_manager.h"
#include "game/common/format_text.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/figure/chara_graph_texture.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/summon/summon_reveal_steps.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(SummonEffectComponent, stage, halo, rays, golden, back, first, second, codeRarity, art, newMark, skipButton,
       touchInfo, countLabel, EditMode, testCards)
CALLABLE(SummonEffectComponent, OnClickCard, OnClickSkip)

void SummonEffectComponent::Play(std::vector<SummonInfo> infos, int32_t gacha, bool noSkip, Callback ended) {
    SummonInfos = std::move(infos);
    gachaId = gacha;
    isNoSkip = noSkip;
    then = std::move(ended);
    // One empty place per card. disable() empties the list again, so a number beyond its size also
    // means that the show is over.
    arts.assign(SummonInfos.size(), {});
    next = 0;
    gameObject().isActive(true);
    // An empty list skips the steps and goes through Show(), which then only fades out and hides
    // the object. If Show() cannot be started, disable() is called directly, so that the caller is
    // not left waiting.
    if (auto steps = SummonInfos.empty() ? nullptr : SummonRevealSteps::of(*this))
        steps->begin();
    else if (!run(Show(), "show"))
        disable();
}
void SummonEffectComponent::disable() { // whoever hides it ends the show
    // The list is emptied before the cards are destroyed, so a picture that arrives late finds no
    // place to report to.
    for (auto& one : std::exchange(arts, {})) destroy(one.card);
    designs.release();
    designsAhead.release();
    // Comes last, since the callback may start another show, whose cards and designs must not be
    // cleared away here.
    callOnce(then);
}

// ---- how a card looks
SummonEffectComponent::CardColor SummonEffectComponent::colourOf(Rarity::TYPE rarity) {
    // Every rarity not named here is bronze, NONE among them.
    return rarity == Rarity::TYPE::RARE                                      ? CardColor::SILVER
           : rarity == Rarity::TYPE::SRARE || rarity == Rarity::TYPE::SSRARE ? CardColor::GOLD
                                                                             : CardColor::BRONZE;
}
// Works out the animation, colours and frames of a card, before and after it rises. It changes
// nothing and gives the same answer each time, so awaitNext() can load ahead just what ShowCard()
// will ask for.
SummonEffectComponent::Look SummonEffectComponent::lookOf(const SummonInfo& card) const {
    Look look;
    auto rarity = int32_t(card.Rarity);
    if (card.CardType == CardType::COMMAND_CODE) {
        constexpr int32_t CodeFront = 1, CodeBack = 101;
        // Command codes have no class and do not rise here: both fronts are the same, and the
        // servant tables are not consulted.
        look = {.animation = RANKUP_COMMANDCODE_ANIMATION, .backImage = CodeBack};
        look.firstColour = look.colour = colourOf(card.Rarity);
        look.path = look.firstPath = DesignCardManager::GetCommanCodeCardPath(CodeFront, rarity);
        look.backPath = DesignCardManager::GetCommanCodeCardPath(CodeBack, rarity);
        return look;
    }
    auto servant = table<ServantMaster>().getEntityFromId(card.ServantId);
    auto kind = servant ? table<ServantClassMaster>().getEntityFromId(servant->classId) : nullptr;
    auto colour = colourOf(card.Rarity);
    // Nothing lies below bronze, so a card that ends as bronze is not shown rising even if it is
    // marked so.
    bool isUp = card.IsRankUp && colour != CardColor::BRONZE;
    if (isUp) look.animation = colour == CardColor::GOLD ? RANKUP_TO_GOLD_ANIMATION : RANKUP_TO_SILVER_ANIMATION;
    look.image = kind ? kind->imageId : 1;
    std::optional<int32_t> firstImage, firstRarity;
    // A summon may let somebody appear in a way of his own.
    auto ways = table<GachaBehaviorMaster>().GetGachaBehaviors(gachaId, card.ServantId);
    if (!ways.empty() && ways[0]->script.isDictionary()) {
        using Keys = GachaBehaviorMaster;
        // A key that is absent stays distinct from a value of 0, so what was worked out above
        // holds unless the script replaces it. Only the first entry is read.
        auto number = [&](const char* key) -> std::optional<int32_t> {
            auto value = ways[0]->script.find(key);
            return value ? std::optional(int32_t(value->asInt())) : std::nullopt;
        };
        firstImage = number(Keys::SCRIPT_KEY_RANKUP_BEFORE_CLASS_IMAGE_ID);
        firstRarity = number(Keys::SCRIPT_KEY_RANKUP_BEFORE_RARITY);
        look.image = number(Keys::SCRIPT_KEY_RANKUP_AFTER_CLASS_IMAGE_ID).value_or(look.image);
        rarity = number(Keys::SCRIPT_KEY_RANKUP_AFTER_RARITY).value_or(rarity);
        // A named animation also decides anew whether the card rises: it does only if the script
        // gives a first image as well, whatever IsRankUp says.
        if (auto name = ways[0]->script.find(Keys::SCRIPT_KEY_RANKUP_ANIMATION)) {
            look.animation = name->text();
            isUp = firstImage.has_value();
        }
    }
    // The plainest design stands in for one that the storage lacks.
    auto design = [](int32_t& image, int32_t& metal, int32_t otherImage) {
        // Image and metal are changed in place, so what is stored in the look, and what is worked
        // out after it, match the design really taken.
        if (!AssetManager::isExistAssetStorage(DesignCardManager::GetDesignCardPath(image, metal))) {
            image = otherImage;
            metal = int32_t(Rarity::TYPE::RARE);
        }
        return DesignCardManager::GetDesignCardPath(image, metal);
    };
    look.isUp = isUp;
    // The colours follow the card's own rarity; a rarity from the script changes only the metal of
    // the frames.
    look.firstColour = isUp ? colourOf(Rarity::TYPE(Rarity::getLowerColorRarity(int32_t(card.Rarity)))) : colour;
    look.colour = colour;
    look.firstImage = isUp ? firstImage.value_or(look.image) : look.image;
    // One metal for the first front and the back, so the two belong together. If the first front
    // falls back to RARE, the back is asked for in RARE too, which is why the front has to come
    // first.
    auto backMetal = isUp ? firstRarity.value_or(Rarity::getLowerColorRarity(rarity)) : rarity;
    look.firstPath = design(look.firstImage, backMetal, 1);
    look.path = design(look.image, rarity, 1);
    bool isEquip = card.CardType == CardType::CANCER;
    look.backImage = ConstantMaster::getValue(isEquip ? "BACKSIDE_SVT_EQUIP_IMAGE_ID" : "BACKSIDE_CLASS_IMAGE_ID");
    // The back falls back on its own image, so only its metal can change, never what it depicts.
    look.backPath = design(look.backImage, backMetal, look.backImage);
    return look;
}
void SummonEffectComponent::prepare(size_t number) {
    // May be called twice for a card: awaitNext() does it ahead, Show() again when its turn comes.
    // The second call finds the card and returns.
    if (number >= arts.size() || arts[number].card) return;
    auto& card = SummonInfos[number];
    auto place = &art->addChild("card" + std::to_string(number));
    place->isActive(false);
    arts[number].card = place;
    if (EditMode) {
        place->size = first->gameObject().size;
        dress(place, 0, 0, colourOf(card.Rarity));
        arts[number].isThere = true;
        return;
    }
    auto there = whileAlive([this, number, place = Ptr<GameObject>(place)] {
        // The answer can arrive after the show has ended or another has begun; then this number
        // has no card or a different one, and nothing may be marked.
        if (number >= arts.size() || arts[number].card != place) return;
        arts[number].isThere = true;
        fetchPictures({place});
    });
    try {
        // A card the player owns is drawn from his own entry; without one, the servant's id and
        // limit count have to do.
        auto owned = card.userServantId ? table<UserServantMaster>().getEntityFromId(card.userServantId) : nullptr;
        if (card.CardType == CardType::COMMAND_CODE)
            CharaGraphManager::CreateCommandTexturePrefab(place, card.ServantId, 0, there);
        else if (owned)
            CharaGraphManager::CreateTexturePrefab(place, owned, 0, there);
        else
            CharaGraphManager::CreateTexturePrefab(place, card.ServantId, card.LimitCount, 0, true, 0, there);
    } catch (...) { // the card stays empty, and is turned over like the others
        world().report(this, "prepare", std::current_exception());
        // Counts as there all the same, or ShowCard() would wait its full time for a picture that
        // never comes.
        there();
    }
}

// Past the last card only the number is set, which also lets update() rest: with ten cards, 10
// follows the card numbered 9.
void SummonEffectComponent::awaitNext(size_t number) {
    next = number;
    if (next >= arts.size()) return;
    prepare(next);
    if (!EditMode) designsAhead.load(lookOf(SummonInfos[next]).designs(), {});
}
// Its pictures wait unseen, and such are given back soon unless somebody asks for them.
void SummonEffectComponent::update() {
    if (!graphics().isOpen() || next >= arts.size()) return;
    fetchPictures({arts[next].card});
    // handle() is called for the use it makes of the picture; its result is not needed.
    for (auto& design : designsAhead.entries())
        if (auto picture = design->GetObject<Texture>()) picture->handle();
}

// ---- the show
static constexpr const char* OpeningAnimation = "summon_open"; // before the first card
// Indexed by CardColor, so the order must be that of the enum. The fourth value is for the light
// alone; dress() paints test cards opaque.
static constexpr Colour Metals[] = {{0.9f, 0.6f, 0.4f, 0.55f}, {0.75f, 0.85f, 1, 0.6f}, {1, 0.85f, 0.45f, 0.75f}};
void SummonEffectComponent::light(CardColor metal) {
    auto colour = Metals[int32_t(metal)];
    halo->colour(colour);
    rays->colour(colour);
    golden->isActive(metal == CardColor::GOLD);
}
// design is the place in the loaded list: 0 the first front, 1 the final front, 2 the back, in the
// order that Look::designs() gives. An entry that is missing leaves the card as it was.
void SummonEffectComponent::dress(GameObject* card, size_t design, int32_t image, CardColor metal) {
    if (!card) return;
    auto& entries = designs.entries();
    if (EditMode) {
        auto& widget = card->ensure<TextureWidget>();
        widget.mainTexture(testCards);
        widget.colour(Colour(Vec3(Metals[int32_t(metal)]), 1));
    } else if (design < entries.size() && entries[design]) {
        DesignCardManager::Instance()->SetupCardImage(entries[design], card, image);
    }
}
// Not a mere question: a card that stops the skipping also ends it. If the player skips at card 2
// and card 6 is such a stop, 3 to 5 are passed over, and from 6 on all are shown until he skips
// again. So it is asked once per card, in order.
bool SummonEffectComponent::isToBeSeen(size_t number) {
    if (!isSkipped || isNoSkip) return true;
    if (!SummonInfos[number].IsSkipStop) return false;
    isSkipped = false;
    return true;
}
Task SummonEffectComponent::Show() {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    auto ui = CommonUI::Instance();
    isSkipped = false;
    isFirst = true;
    skipButton->isActive(!isNoSkip && SummonInfos.size() > 1);
    for (size_t i = 0; i < SummonInfos.size(); ++i) {
        if (!isToBeSeen(i)) continue;
        // Needed for the first card, and for one reached by skipping, which nobody made ready.
        prepare(i);
        co_await ShowCard(i);
        if (arts[i].card) arts[i].card->isActive(false);
    }
    // Waited for, so that the object vanishes only behind a black screen.
    if (ui) co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    gameObject().isActive(false); // which tells the end
}
Task SummonEffectComponent::ShowCard(size_t number) {
    constexpr double LongestWait = 5; // for pictures, in seconds
    // Hidden while frames and pictures change, or the previous card would be seen in the next
    // one's dress.
    stage->gameObject().isActive(false);
    newMark->isActive(false);
    touchInfo->isActive(false);
    auto card = SummonInfos[number];
    auto look = lookOf(card);
    {
        // The sign lasts to the end of this block, until all pictures are there.
        BusySign busy(ConnectMark::Mode::LOAD);
        if (!EditMode) co_await answer<Told>([&](auto tell) { designs.loadOrTell(look.designs(), tell); });
        auto latest = world().clock.realTime + LongestWait;
        // The limit is for the card picture alone; the frames were waited for above and do not use
        // it up. When it runs out, the card is shown without its picture.
        co_await until([this, number, latest] { return arts[number].isThere || world().clock.realTime > latest; });
        // The first front and the back wear the colour before the rise, the second front the final
        // one.
        dress(&first->gameObject(), 0, look.firstImage, look.firstColour);
        dress(&second->gameObject(), 1, look.image, look.colour);
        dress(&back->gameObject(), 2, look.backImage, look.firstColour);
        co_await fetchPictures({arts[number].card, &first->gameObject(), &second->gameObject(), &back->gameObject()});
    }
    codeRarity->gameObject().isActive(card.CardType == CardType::COMMAND_CODE);
    AtlasManager::SetCharaGraphaOption(codeRarity, "rarity" + std::to_string(int32_t(card.Rarity)) + "_0");
    codeRarity->makePixelPerfect();
    // Begins with the first colour, so that the light does not give away a rise before the card
    // turns.
    light(look.firstColour);
    countLabel->text(SummonInfos.size() > 1 ? formatText("{0} / {1}", number + 1, SummonInfos.size()) : "");
    if (arts[number].card) arts[number].card->isActive(true);
    stage->gameObject().isActive(true);
    if (auto ui = CommonUI::Instance()) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    // Only now, so that loading ahead does not compete with the pictures this card was waiting
    // for.
    awaitNext(number + 1);

    // Taps made while loading must not cut the first clip short.
    isTapped = false;
    std::vector<std::string> clips;
    // The opening belongs to the first card shown; the flag is used up even if this stage has no
    // such clip.
    if (std::exchange(isFirst, false) && stage->state(OpeningAnimation)) clips.emplace_back(OpeningAnimation);
    if (card.NoticeRarity != NoticeEffect::NONE)
        clips.emplace_back(card.NoticeRarity == NoticeEffect::SR ? "summon_notice_sr" : "summon_notice_ssr");
    // A script may name an animation this stage does not have; the card is then turned plainly.
    clips.push_back(stage->state(look.animation) ? look.animation : RANKUP_NONE_ANIMATION);
    for (auto& clip : clips) {
        stage->play(clip);
        while (stage->isPlaying()) {
            // A tap jumps to the end of the running clip only, while skipping jumps through all
            // that remain.
            if (isTapped || isSkipped) stage->current()->part(1);
            co_await nextFrame();
            if (look.isUp && second->gameObject().localScale().x > 0) light(look.colour); // the better card turns up
        }
        // The tap is used up; kept, it would also cut the next clip short or dismiss the card
        // before it was seen.
        isTapped = false;
    }
    newMark->isActive(card.IsNewCard || card.Rarity == Rarity::TYPE::NONE);
    touchInfo->isActive(true);
    co_await until([this] { return isTapped || isSkipped; });
}
}
