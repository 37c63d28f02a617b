/*
 * Loads the crest's design as a bundle, puts its picture and mask into a material, and picks the
 * quarter that fits the number of spells left. Design, number and size are set independently: the
 * number only moves the visible part of the texture, so it can be set while a design is still
 * loading. At most one bundle is awaited and one is held; choosing another design calls off the
 * first, and the held one is given back when its successor arrives or the icon goes.
 */
#include "game/ui/parts/command_spell_icon.h"
#include "engine/view/graphics.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(CommandSpellIconComponent, ImageType, Remain, Size)
CALLABLE(CommandSpellIconComponent, Initialize, SetImageType, SetRemain)
FIELDS(CommandSpellIconManager, commandSpellPrefab)

GameObject& CommandSpellIconComponent::build() {
    auto& o = gameObject();
    if (!o.getBelow<TextureWidget>()) o.add<TextureWidget>();
    if (o.size == Vec2()) o.size = Size;
    return o;
}
// Remembers the widget once it is found; as long as there is none, each call looks again.
static TextureWidget* pictureOf(Component& icon, Ptr<TextureWidget>& known) {
    if (!known) known = icon.gameObject().getBelow<TextureWidget>();
    return known;
}

void CommandSpellIconComponent::SetImageType(int32_t type) {
    if (type == ImageTypeOld) return;
    // Noted before the bundle is known to exist, so asking again for a design that is not there
    // ends at the check above.
    ImageType = ImageTypeOld = type;
    // Type 2 gives the name "cs_0002" and the bundle "CommandSpell/cs_0002".
    auto name = formatText("cs_{0:0000}", type), bundle = "CommandSpell/" + name;
    if (!AssetManager::isExistAssetStorage(bundle)) return; // the old picture stays
    // Comes after the check for existence: an unknown design leaves a load that is under way
    // alone.
    callOff();
    // Must be set before the load starts, or an answer given within the call would be taken for an
    // outdated one.
    loading = bundle;
    AssetManager::loadAssetStorage(bundle, whileAlive([this, name, bundle](const Ref<AssetData>& data) {
                                       if (bundle != loading) return; // another design was chosen meanwhile
                                       loading.clear();
                                       if (!data) ImageTypeOld = -1; // it was dropped: the next one who asks gets it
                                       show(data, name);
                                   }));
}
void CommandSpellIconComponent::callOff() {
    if (!loading.empty()) AssetManager::releaseAssetStorage(std::exchange(loading, {}));
}
void CommandSpellIconComponent::destroyed() {
    // Two separate claims are given up here: the bundle still on its way and the one being shown.
    callOff();
    ReleaseAll();
}
void CommandSpellIconComponent::show(const Ref<AssetData>& data, const std::string& name) {
    auto picture = pictureOf(*this, myTexture);
    // Without usable data the old picture and its bundle stay as they are.
    if (!data || data->IsEmpty() || !picture) return;
    ReleaseAll();
    // Kept before the material is tested, so that ReleaseAll gives the bundle back even if no
    // material could be made.
    assetData = data;
    if (!picture->material()) picture->shader(Shader::find("Custom/SpriteWithMask"));
    auto material = picture->material();
    if (!material) return;
    material->mainTexture(data->GetObject<Texture>(name));
    material->texture("_MaskTex", data->GetObject<Texture>(name + "_alpha"));
    for (auto part : {material->mainTexture(), material->texture("_MaskTex")}) // there when a battle's button appears
        if (part && graphics().isOpen()) part->handle();
}
void CommandSpellIconComponent::SetRemain(int32_t count) {
    Remain = count;
    auto picture = pictureOf(*this, myTexture);
    // Odd numbers lie in the left half, and 2 and 3 have the higher v: 0 is at (0.5, 0), 1 at (0,
    // 0), 2 at (0.5, 0.5), 3 at (0, 0.5). Only the two lowest bits count, so 4 would look like 0.
    if (picture) picture->uvRect({count % 2 == 0 ? 0.5f : 0, count & 2 ? 0.5f : 0}, {0.5f, 0.5f});
}
void CommandSpellIconComponent::SetSize(Vec2 size) {
    Size = size;
    // The widget gets whole units, 40.7 becoming 40, while Size keeps the fraction.
    if (auto picture = pictureOf(*this, myTexture)) picture->size(glm::trunc(size));
}
void CommandSpellIconComponent::ReleaseAll() {
    // The material goes first, so the widget no longer draws with textures of a bundle that is
    // being given back.
    if (auto picture = pictureOf(*this, myTexture)) picture->material(nullptr);
    if (auto held = std::exchange(assetData, nullptr)) AssetManager::releaseAsset(held);
}
// Applies the fields as they were set up. ImageTypeOld starts at -1, so the first call does load
// design 1; a repeated call only sets number and size again.
void CommandSpellIconComponent::Initialize() {
    SetImageType(ImageType);
    SetRemain(Remain);
    SetSize(Size);
}

void CommandSpellIconComponent::SetData(const Ref<UserGameEntity>& entity) {
    SetImageType(entity->SpellImageId());
    SetRemain(entity->getCommandSpell());
}
void CommandSpellIconComponent::SetDataBattle(const Ref<UserGameEntity>& entity) {
    SetImageType(entity->SpellImageIdBattle());
    SetRemain(entity->getCommandSpell());
}
void CommandSpellIconComponent::SetFullData(const Ref<UserGameEntity>& entity) {
    SetChangeCmdSpellData(entity->SpellImageId());
}
void CommandSpellIconComponent::SetChangeCmdSpellData(int32_t cmdSpellImgId) {
    SetImageType(cmdSpellImgId);
    SetRemain(ConstantMaster::getValue("MAX_COMMAND_SPELL"));
}
void CommandSpellIconComponent::SetChangeCurrentCmdSepll(int32_t cmdSpellImgId, int32_t cmdRemain,
                                                         std::function<void()> callback) {
    SetImageType(cmdSpellImgId);
    SetRemain(cmdRemain);
    // Runs at once and does not wait for the design to arrive.
    if (callback) callback();
}

CommandSpellIconComponent* CommandSpellIconManager::Create(int32_t imageType, int32_t remain, int32_t width,
                                                           int32_t height) {
    // The new icon hangs below the manager's own object.
    auto icon = createObject(&commandSpellPrefab.seed(*this), &gameObject())->get<CommandSpellIconComponent>();
    icon->SetImageType(imageType);
    icon->SetRemain(remain);
    icon->SetSize({width, height});
    return icon;
}
CommandSpellIconComponent* CommandSpellIconManager::Create(const Ref<UserGameEntity>& player, int32_t width,
                                                           int32_t height) {
    return Create(player->SpellImageId(), player->getCommandSpell(), width, height);
}
}
