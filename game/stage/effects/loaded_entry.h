#pragma once
// One downloaded entry whose templates a show needs for a while. It is let go of with its holder.
//
//     LoadedEntry start;
//     start.load("Effect/BattleStart/BattleStart01");   // lets go of the one before
//     …
//     auto banner = start.show("bit_battlestart_3_1", place);
#include "game/assets/asset_data.h"

namespace game {
// A copy of a template, shown in front of what else lies on the place's panel; nothing for no template.
GameObject* showInFront(GameObject* seed, GameObject* place);

class LoadedEntry {
public:
    LoadedEntry() = default;
    LoadedEntry(const LoadedEntry&) = delete;
    ~LoadedEntry() { release(); }
    void load(const std::string& path);
    void release();
    bool isBusy() const { return load_ && !load_->isHere; }
    Ref<AssetData> data() const {
        return load_ ? load_->data : nullptr;
    } // nothing while it loads, or when there is none
    GameObject* object(const std::string& name) const; // a template
    GameObject* show(const std::string& name, GameObject* place) const { return showInFront(object(name), place); }

private:
    struct Load {
        std::string path;
        Ref<AssetData> data;
        bool isHere = false, isWanted = true;
    };
    std::shared_ptr<Load> load_;
};
}
