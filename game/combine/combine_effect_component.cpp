/*
 * Plays the show in which materials fly into a servant's card. Play() stores the callback and
 * starts show(), a coroutine that loads background, card and backs, lays the materials out, turns
 * the card, sends them off one by one and fades to black. Its waits go through rest(), which
 * isSkipped cuts short, so a tap hurries the same path to its end instead of leaving it. show()
 * finishes by turning the object off; disable() then clears everything and calls the callback.
 */
#include "game/combine/combine_effect_component.h"
#include "engine/core/answer.h"
#include "engine/scene/tween.h"
#include "engine/view/texture_widget.h"
#include "game/assets/design_card_manager.h"
#include "game/figure/chara_graph_texture.h"
#include "game/figure/stand_figure_render.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CombineEffectComponent, turned, baseCard, baseBack, BG_root, Feeds, rays, flash)
CALLABLE(CombineEffectComponent, OnClickSkip)

// ---- cards from behind
static bool isEquip(const UserServantEntity& card) {
    return table<ServantMaster>().getEntityFromId(card.svtId)->IsServantEquip();
}
CombineEffectComponent::CardBack CombineEffectComponent::backOf(const UserServantEntity& card, int32_t image) {
    // An exceeded card takes its back from its frame, any other from its rarity; the image number
    // goes along, since the path alone doesn't say which picture to set up.
    return {card.isExceeded() ? DesignCardManager::GetExceedFrameCardPath(image, card.getFrameCardPrefix())
                              : DesignCardManager::GetDesignCardPath(image, card.getRarity()),
            image};
}
CombineEffectComponent::CardBack CombineEffectComponent::backOfMaterial(const UserServantEntity& card) {
    return backOf(card,
                  ConstantMaster::getValue(isEquip(card) ? "BACKSIDE_SVT_EQUIP_IMAGE_ID" : "BACKSIDE_SVT_IMAGE_ID"));
}
CombineEffectComponent::CardBack CombineEffectComponent::backOfBase(const UserServantEntity& card) {
    // A servant's own card shows the back of his class. Equipment, and a servant whose class has
    // no row, fall back to the common back that materials have.
    if (isEquip(card)) return backOfMaterial(card);
    auto kind = table<ServantClassMaster>().getEntityFromId(card.getSvtClassId());
    return kind ? backOf(card, kind->imageId) : backOfMaterial(card);
}
void CombineEffectComponent::put(const CardBack& back, TextureWidget& widget) const {
    // Entries are found by position: entry i belongs to designNames[i]. The names must therefore
    // stay unchanged between loading and the last put(). A name that was sorted out as missing
    // gives a place past the end, and the widget stays without a picture.
    auto place = size_t(std::ranges::find(designNames, back.path) - designNames.begin());
    auto& entries = designs.entries();
    if (place < entries.size() && entries[place])
        DesignCardManager::Instance()->SetupCardImage(entries[place], &widget.gameObject(), back.image);
}

void CombineEffectComponent::place(const CombineFeed& feed) {
    auto add = [&](auto look) {
        // Cards and items share the limit of 20. Cards come first, so 18 cards leave room for two
        // items and the rest are silently not shown.
        if (fed.size() == MAX_SHOWN) return;
        auto& card = Feeds->addChild("Feed");
        look(card);
        fed.emplace_back(&card);
    };
    for (auto& material : feed.materials)
        add([&](GameObject& card) {
            constexpr Vec2 Small{103, 176};
            auto& picture = card.add<TextureWidget>();
            picture.size(Small);
            put(backOfMaterial(*material), picture);
        });
    for (auto id : orEmpty(feed.itemIds)) add([&](GameObject& card) { card.add<ItemIconComponent>().SetItem(id, -1); });
    // The spacing needs the final number, so this runs after all are made. Four of them stand at
    // (0, 190), (390, 0), (0, -190) and (-390, 0).
    for (size_t i = 0; i < fed.size(); ++i) { // on an ellipse, from above
        float angle = float(i) / float(fed.size()) * 2 * glm::pi<float>();
        fed[i]->localPosition({390 * std::sin(angle), 190 * std::cos(angle), 0});
        fed[i]->localScale(Vec3(fed.size() > 10 ? 0.62f : 0.8f));
    }
}
void CombineEffectComponent::Play(const Ref<UserServantEntity>& base, const CombineFeed& feed,
                                  std::function<void()> end) {
    then = std::move(end);
    isSkipped = false;
    gameObject().isActive(true);
    run(show(base, feed), "show");
}
// Runs at the regular end and also when the object is turned off from elsewhere, so the caller
// gets his answer either way. The callback comes last, after the cards and assets of this show are
// given up.
void CombineEffectComponent::disable() {
    for (auto& card : std::exchange(fed, {}))
        if (card) destroy(card);
    baseCard->ReleaseCharacter();
    designs.release();
    // The loop walks over a copy, because destroying a child may change the list it stands in.
    for (auto shown : std::vector(BG_root->children())) destroy(shown);
    background.release();
    callOnce(then);
}
// Whom the result shows, and what he says, come while the cards fly.
static void fetchResult(const UserServantEntity& who) {
    // Equipment has neither a figure nor a voice to fetch.
    if (isEquip(who)) return;
    // Nobody waits for these downloads: the callbacks are empty, and the show goes on meanwhile.
    AssetManager::downloadAssetStorage(UIStandFigureRender::GetAssetName(who.svtId, who.getFigureImageLimitCount()),
                                       {});
    auto voice = table<ServantVoiceMaster>().getEntity(SvtVoiceType::Type::GROETH,
                                                       ServantVoiceMaster::getSvtVoiceId(who.svtId), who.limitCount);
    if (voice) SoundManager::downloadAudioAssetStorage(voice->getVoiceAssetName(), [] {}, SoundManager::CueType::ALL);
}
Task CombineEffectComponent::rest(float time) {
    // The flag is looked at once a frame, so a skip ends the wait by the next frame; once it is
    // set, later waits return at once.
    for (float waited = 0; waited < time && !isSkipped; waited += float(world().clock.delta)) co_await nextFrame();
}
void CombineEffectComponent::showBack(bool isBack) {
    baseCard->gameObject().isActive(!isBack);
    baseBack->gameObject().isActive(isBack);
}
Task CombineEffectComponent::turnOver() {
    constexpr float HalfTurn = 0.14f;
    constexpr Vec3 Edge{0.01f, 1, 1};
    ScaleTween::begin(*turned, HalfTurn, Edge).ease = Ease::InQuad;
    co_await rest(HalfTurn);
    // The sides are swapped while the card is at its narrowest, so the change isn't seen. The
    // whole turn takes 0.28 seconds.
    showBack(true);
    ScaleTween::begin(*turned, HalfTurn, Vec3(1)).ease = Ease::OutQuad;
    co_await rest(HalfTurn);
}
Task CombineEffectComponent::show(Ref<UserServantEntity> base, CombineFeed feed) {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME, Flight = 0.5f, Flash = 0.7f;
    auto ui = CommonUI::Instance();
    // Everything that is seen is loaded before the fade in further down, so the player doesn't
    // watch parts appear.
    co_await answer<Told>([&](auto tell) { background.loadOrTell({"Bg/10500"}, tell); });
    auto& loaded = background.entry();
    if (auto seed = loaded ? loaded->GetObject<GameObject>("bg") : nullptr) createObject(seed, BG_root);
    co_await answer<Told>([&](auto tell) { baseCard->SetCharacter(base, base->getCardImageLimitCount(), tell); });
    designNames = {backOfBase(*base).path};
    for (auto& material : feed.materials) designNames.push_back(backOfMaterial(*material).path);
    // unique() removes only neighbours, hence the sorting. Twenty materials of one rarity usually
    // share one back, which is then loaded once.
    std::ranges::sort(designNames);
    designNames.erase(std::ranges::unique(designNames).begin(), designNames.end());
    // Names without an asset are dropped before loading; put() copes with their absence.
    std::erase_if(designNames, [](auto& name) { return !AssetManager::isExistAssetStorage(name); });
    co_await answer<Told>([&](auto tell) { designs.loadOrTell(designNames, tell); });
    fetchResult(*base);
    // base is the servant as he was handed in, while this looks up the same id as it is owned now.
    // Their images can differ after the change, so both are fetched; a servant who is no longer
    // found is passed over.
    if (auto now = ownedServant(base->id)) fetchResult(*now);
    // put() needs the loaded designs, so this and place() can't move above the loading.
    put(backOfBase(*base), *baseBack);
    showBack(false);
    place(feed);
    flash->get<Widget>()->alpha(0);
    rays->localScale(Vec3(0.4f));
    SoundManager::playSe("co1");
    ui->maskFadein(FadeTime);
    co_await rest(FadeTime + 0.3f);
    // If the back has no picture, the card stays face up instead of turning to a blank side.
    if (baseBack->mainTexture()) co_await turnOver();
    // Up to ten cards start 0.12 seconds apart; beyond that the start times share 1.2 seconds, so
    // 20 cards start every 0.06. The max keeps an empty feed from dividing by zero.
    float pause = std::min(0.12f, 1.2f / float(std::max<size_t>(fed.size(), 1)));
    for (size_t i = 0; i < fed.size() && !isSkipped; ++i) {
        auto& card = *fed[i];
        PositionTween::begin(card, Flight, Vec3(0)).ease = Ease::InQuad;
        auto& shrink = ScaleTween::begin(card, Flight, Vec3(0.05f));
        shrink.ease = Ease::InQuad;
        // The card is captured by its own pointer, because the tween ends long after this turn of
        // the loop.
        shrink.onFinished.set([card = fed[i]] { card->isActive(false); });
        // The rays grow with each card from 0.4 to 1.4: with four cards to 0.65, 0.9, 1.15 and
        // 1.4.
        ScaleTween::begin(*rays, Flight, Vec3(0.4f + float(i + 1) / float(fed.size()))).ease = Ease::OutQuad;
        co_await rest(pause);
    }
    // The last card has only just set off when the loop ends, so its flight is waited for before
    // the flash.
    co_await rest(Flight);
    if (!isSkipped) AlphaTween::begin(*flash, Flash, 1).ease = Ease::InQuad;
    co_await rest(Flash);
    // The fade isn't shortened by a skip; the object may only go once the screen is dark.
    co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    gameObject().isActive(false); // tells the end
}
}
