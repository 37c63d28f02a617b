/*
 * Makes objects from built-in resources; an empty path skips the lookup and counts as no template.
 */
#include "game/common/base_mono_behaviour.h"
#include "engine/scene/resources.h"

namespace game {
FIELDS(BaseMonoBehaviour)

GameObject* BaseMonoBehaviour::CreateObjectStatic(const std::string& path, GameObject* root, GameObject* pos) {
    return createObject(path.empty() ? nullptr : Resources::object(path), root, pos);
}
}
