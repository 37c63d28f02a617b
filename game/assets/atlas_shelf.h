#pragma once
// The atlases of one kind, such as items or faces: downloaded ones, loaded and released together, and the one that
// ships with the program.
#include "engine/view/atlas.h"
#include "game/common/helpers/action_extensions.h"
#include <unordered_map>
#include <vector>

namespace game {
using namespace engine;

enum class AtlasKind : uint8_t {
    Items,
    ClassIcons,
    SkillIcons,
    Marks,
    CardLevels,
    Faces,
    BattleFaces,
    CardArtOptions,
    EquipFaces,
    CommandCodes,
    SmallCommandCodes,
    BuffIcons,
    Banners,
    ShopBanners,
    EventUI,
    Enemies,
    Bond,
    Event,
    EventRewards,
    Notification,
    MyRoomSound,
    MyRoom,
    Count
};

class AtlasShelf : public Record {
public:
    explicit AtlasShelf(AtlasKind kind) : kind_(kind) {}

    // The callback always runs: at once when all is there, or when there is nothing to load.
    void load(Callback callback);
    void release();
    bool staysWhenReleased() const; // where there is room, what many screens show isn't fetched again and again

    bool isLoaded() const { return isLoaded_; } // also when there was nothing to load
    bool isEmpty() const { return atlases_.empty(); }
    Atlas* holding(const std::string& spriteName) const; // the first that has it; nothing when none does
    Atlas* builtIn() const;                              // nothing for kinds without one

private:
    std::vector<std::string> names() const;
    void take();
    void forget();

    AtlasKind kind_;
    bool isLoaded_ = false, isLoading_ = false;
    std::vector<Ptr<Atlas>> atlases_;
    std::unordered_map<std::string, size_t> places_; // of each sprite's first atlas
    std::vector<Callback> callbacks_;
};
}
