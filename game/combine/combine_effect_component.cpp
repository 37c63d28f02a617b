#include "game/combine/combine_effect_component.h"
#include "engine/core/answer.h"
#include "engine/scene/tween.h"
#include "engine/view/widget.h"
#include "game/figure/chara_graph_texture.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CombineEffectComponent, baseCard, BG_root, Feeds, rays, flash)
CALLABLE(CombineEffectComponent, OnClickSkip)

void CombineEffectComponent::place(const CombineFeed& feed) {
    auto add = [&](auto look) {
        if (fed.size() == MAX_SHOWN) return;
        auto& card = Feeds->addChild("Feed");
        look(card);
        fed.emplace_back(&card);
    };
    for (auto& material : feed.materials)
        add([&](GameObject& card) {
            auto& face = card.add<ServantFaceIconComponent>();
            face.Set(material->svtId, material->limitCount, -1, material->exceedCount, nullptr, nullptr,
                     CollectionStatus::Kind::GET, false, false);
        });
    for (auto id : orEmpty(feed.itemIds)) add([&](GameObject& card) { card.add<ItemIconComponent>().SetItem(id, -1); });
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
void CombineEffectComponent::disable() {
    for (auto& card : std::exchange(fed, {}))
        if (card) destroy(card);
    baseCard->ReleaseCharacter();
    for (auto shown : std::vector(BG_root->children())) destroy(shown);
    background.release();
    if (auto end = std::exchange(then, nullptr)) end();
}
Task CombineEffectComponent::rest(float time) {
    for (float waited = 0; waited < time && !isSkipped; waited += float(world().clock.delta)) co_await nextFrame();
}
Task CombineEffectComponent::show(Ref<UserServantEntity> base, CombineFeed feed) {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME, Flight = 0.5f, Flash = 0.7f;
    auto ui = CommonUI::Instance();
    co_await answer<Told>([&](auto tell) { background.loadOrTell({"Bg/10500"}, [tell] { tell(); }); });
    auto& loaded = background.entry();
    if (auto seed = loaded ? loaded->GetObject<GameObject>("bg") : nullptr) createObject(seed, BG_root);
    co_await answer<Told>(
        [&](auto tell) { baseCard->SetCharacter(base, base->getCardImageLimitCount(), [tell] { tell(); }); });
    place(feed);
    flash->get<Widget>()->alpha(0);
    rays->localScale(Vec3(0.4f));
    SoundManager::playSe("co1");
    ui->maskFadein(FadeTime);
    co_await rest(FadeTime + 0.3f);
    float pause = std::min(0.12f, 1.2f / float(std::max<size_t>(fed.size(), 1)));
    for (size_t i = 0; i < fed.size() && !isSkipped; ++i) {
        auto& card = *fed[i];
        PositionTween::begin(card, Flight, Vec3(0)).ease = Ease::InQuad;
        ScaleTween::begin(card, Flight, Vec3(0.05f)).ease = Ease::InQuad;
        ScaleTween::begin(*rays, Flight, Vec3(0.4f + float(i + 1) / float(fed.size()))).ease = Ease::OutQuad;
        co_await rest(pause);
    }
    co_await rest(Flight);
    if (!isSkipped) AlphaTween::begin(*flash, Flash, 1).ease = Ease::InQuad;
    co_await rest(Flash);
    co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, [tell] { tell(); }); });
    gameObject().isActive(false); // tells the end
}
}
