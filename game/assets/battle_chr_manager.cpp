/*
 * Prepares a battle character's model: it shows the parts of one stage and turns a text of clip
 * events into marks on the model's clips. When a playing clip reaches a mark,
 * BattleChrControl::OnAnimEvent gets it and sends it on to its target object. Attaching adds that
 * control, but the target has to be set separately.
 */
#include "game/assets/battle_chr_manager.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/resources.h"
#include "engine/view/renderer.h"
#include "game/masterdata/script.h"
#include <charconv>
#include <sstream>

namespace game {
FIELDS(BattleChrManager, rootTransform, mayaPrefab)
FIELDS(BattleChrControl, targetObject)
CALLABLE(BattleChrControl, OnAnimEvent)

static std::optional<float> frameNumber(const std::string& text) {
    // The whole text has to be a number; "2x" gives nothing and not 2.
    float value = 0;
    auto end = text.data() + text.size();
    auto [stop, failure] = std::from_chars(text.data(), end, value);
    return failure == std::errc() && stop == end ? std::optional(value) : std::nullopt;
}

void BattleChrManager::start() {
    if (!mayaPrefab) return;
    auto model = createObject(mayaPrefab, rootTransform);
    model->layerOfAll(layerOf("Battle2D"));
    model->localPosition({-30.67678f, 0.3551643f, -1703.885f});
    model->localEulerAngles({0, 270, 0});
    model->localScale(Vec3(20));
    SetEvolutionLevel(model, 2);
    AttachAnimationEvents(model, Resources::text("Servants/100100/fbxevent"), "", 1);
}

void BattleChrManager::SetEvolutionLevel(GameObject* gameObject, int32_t level) {
    for (auto renderer : Ptr(gameObject)->allBelow<Renderer>(false)) {
        auto& name = renderer->gameObject().name();
        auto marker = name.find(levelMarker);
        if (marker == name.npos) continue;
        // "body_level1_2" leaves "1_2" and so the stages 1 and 2. Names without the marker are
        // skipped and keep their state, while "hat_levelx" matches no stage and is switched off.
        auto levels = script::split(std::string_view(name).substr(marker + std::string_view(levelMarker).size()), '_');
        renderer->isEnabled(std::ranges::any_of(levels, [&](auto& each) { return script::readNumber(each) == level; }));
    }
}

void BattleChrManager::AttachAnimationEvents(GameObject* gameObject, const std::string& data, const std::string&,
                                             int32_t level) {
    Ptr(gameObject)->ensure<BattleChrControl>();
    auto player = gameObject->get<ClipPlayer>();
    std::istringstream lines(data);
    for (std::string line; player && std::getline(lines, line);) {
        if (line.ends_with('\r')) line.pop_back();
        auto fields = script::split(line, ',');
        if (fields.size() < 6 || fields[0].starts_with('#') || script::readNumber(fields[1]) != level) continue;
        auto state = player->state(fields[2]);
        if (!state || !state->clip) continue;
        auto& marks = state->clip->marks;
        // The marks live in the clip, so without this the events of an earlier stage would still
        // fire. Of two lines for the same clip and stage, the last one counts.
        std::erase_if(marks, [](auto& mark) { return mark.operation == "OnAnimEvent"; }); // of another stage
        // Takes three fields at a time and stops at an empty frame or an incomplete group. Frame
        // 15 becomes 0.5 seconds.
        for (size_t i = 3; i + 2 < fields.size() && !fields[i].empty(); i += 3) {
            if (auto frame = frameNumber(fields[i]))
                marks.push_back({*frame / animFps, "OnAnimEvent", {fields[i + 1] + ":" + fields[i + 2]}});
        }
        std::ranges::stable_sort(marks, {}, &Clip::Mark::time);
    }
}

void BattleChrControl::OnAnimEvent(const std::string& event) {
    // Without a target the event is dropped.
    if (targetObject) targetObject->send("OnAnimEvent", {event});
}

void FBXAnimclips::loadAnimationEvents(int32_t svtId, int32_t level) {
    auto folder = "Servants/" + std::to_string(svtId);
    if (auto model = Resources::object(folder + "/chr"))
        inAttachAnimationEvents(model, Resources::text(folder + "/fbxevent"), level);
}
void FBXAnimclips::inAttachAnimationEvents(GameObject* gameObject, const std::string& data, int32_t level) {
    BattleChrManager::AttachAnimationEvents(gameObject, data, "", level);
}
}
