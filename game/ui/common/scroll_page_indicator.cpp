/*
 * Three helpers for paged views. The indicator builds a centred row of dots, reports taps through
 * onPageChange and moves its light when UpdateIndicator() is called. AutoDestroySprites spreads
 * from a root to the picture holders below it, and each drops its references when destroyed. The
 * touch component sums a drag and turns the profile page at its end.
 */
#include "game/ui/common/scroll_page_indicator.h"
#include "engine/view/button.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/connect_mark.h"

namespace game {
FIELDS(ScrollPageIndicator, PageIndicatorPrefab, OnIndicatorSpriteName, OffIndicatorSpriteName, IndicatorAtlas,
       IndicatorStep)
FIELDS(AutoDestroySprites, IsRoot)
FIELDS(ProfileArrowInfoTouchComponent)
CALLABLE(ProfileArrowInfoTouchComponent, OnDragStart, OnDrag, OnDragEnd)

void ScrollPageIndicator::Init() {
    for (auto& dot : Indicator_) {
        if (dot) destroy(&dot->gameObject());
    }
    Indicator_.clear();
}
void ScrollPageIndicator::CreateIndicator(int32_t count) {
    Init();
    if (count < 2) return;
    auto place = gameObject().localPosition();
    // Moves the row left by half its length: five dots 48 apart span 192, so x becomes -96 and the
    // middle dot lies at 0.
    place.x = float((1 - count) * IndicatorStep) * 0.5f;
    gameObject().localPosition(place);
    nowIndex_ = 0;
    for (int32_t i = 0; i < count; ++i) {
        auto& dot = *BaseMonoBehaviour::createObject(&PageIndicatorPrefab.seed(*this), &gameObject());
        dot.name("indicator" + std::to_string(i + 1));
        dot.localPosition({i * IndicatorStep, 0, 0});
        dot.layer(gameObject().layer());
        auto& sprite = dot.ensure<Sprite>();
        sprite.atlas(IndicatorAtlas);
        Indicator_.emplace_back(&sprite);
        // Needs the sprite in Indicator_ already, and must precede makePixelPerfect(), which takes
        // the size from the chosen picture.
        light(i, i == 0);
        sprite.makePixelPerfect();
        auto& button = dot.ensure<Button>();
        button.state(Button::State::Normal, true);
        button.hoverColour(Colour(1)); // a dot doesn't tint
        button.pressedColour(Colour(1));
        // A tap only reports the page. The light stays where it is until the owner calls
        // UpdateIndicator().
        button.onClick.add(whileAlive([this, i] {
            if (onPageChange) onPageChange(i);
        }));
    }
}
void ScrollPageIndicator::light(int32_t index, bool isOn) {
    if (index < 0 || size_t(index) >= Indicator_.size() || !Indicator_[size_t(index)]) return;
    Indicator_[size_t(index)]->spriteName(isOn ? OnIndicatorSpriteName : OffIndicatorSpriteName);
}
void ScrollPageIndicator::UpdateIndicator(int32_t idx) {
    // Off before on, so that the same index twice leaves its dot lit. An index outside the row
    // lights none.
    light(nowIndex_, false);
    light(idx, true);
    nowIndex_ = idx;
}

static void letGo(GameObject& object) {
    if (auto sprite = object.get<Sprite>()) sprite->atlas(nullptr);
    if (auto texture = object.get<TextureWidget>()) {
        texture->mainTexture(nullptr);
        texture->material(nullptr);
    }
}
void AutoDestroySprites::start() {
    if (!IsRoot) return;
    std::vector<GameObject*> holders;
    for (auto sprite : gameObject().allBelow<Sprite>(false)) holders.push_back(&sprite->gameObject());
    for (auto texture : gameObject().allBelow<TextureWidget>(false)) holders.push_back(&texture->gameObject());
    for (auto holder : holders) {
        // An object with both a sprite and a texture is listed twice; the check keeps it to one
        // component. With IsRoot false, the added one doesn't spread further and lets go of its
        // own object alone.
        if (!holder->get<AutoDestroySprites>()) holder->add<AutoDestroySprites>().IsRoot = false;
    }
}
void AutoDestroySprites::destroyed() {
    if (IsRoot) { // hidden ones never woke, so nobody tells them
        for (auto sprite : gameObject().allBelow<Sprite>()) {
            if (!sprite->gameObject().isActive()) letGo(sprite->gameObject());
        }
        for (auto texture : gameObject().allBelow<TextureWidget>()) {
            if (!texture->gameObject().isActive()) letGo(texture->gameObject());
        }
    }
    letGo(gameObject());
}

void ProfileArrowInfoTouchComponent::OnDragStart() { vec_ = {}; }
void ProfileArrowInfoTouchComponent::OnDrag(Vec2 delta) { vec_ += delta; }
void ProfileArrowInfoTouchComponent::OnDragEnd() {
    // Without movement the length is 0 and the division below has no meaning.
    if (vec_ == Vec2()) return;
    // The angle is 0 for straight up and 180 for straight down. A stroke of (-30, 10) gives about
    // 72 and turns the page; (10, 30) gives about 18 and is ignored.
    float fromUpright = glm::degrees(std::acos(std::clamp(vec_.y / glm::length(vec_), -1.0f, 1.0f)));
    auto overlay = gameObject().getAbove<ConnectMark>();
    if (!overlay || fromUpright <= 45 || fromUpright > 135) return;
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    if (vec_.x < 0)
        overlay->BeforeServantoProfile();
    else
        overlay->NextServantProfile();
}
}
