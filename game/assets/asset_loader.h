#pragma once
// Brings one entry of the asset storage into memory: downloads its file when the cached copy is missing or old, checks
// it, and reads it back when somebody waits for what is inside. The manager's queue makes one for each request.
//
// A failed download goes on with the next data server. What the player must decide is asked once, and the job waits.
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {

class AssetLoader : public BaseMonoBehaviour {
public:
    using LoadEndHandler = std::function<void(AssetLoader*)>;
    using LoadEndDataHandler = std::function<void(const Ref<AssetData>&)>;

    // Two characters for each data server of the server list: what failed there last, "00" for nothing.
    static inline std::string tryNewLineErrorCode;

    void Init(Ref<AssetData> entry) { data = std::move(entry); }
    void AddCallback(LoadEndDataHandler callbackFunc);
    void AddEntry() { data->AddEntry(); }
    const Ref<AssetData>& Info() const { return data; }
    void StartLoad(LoadEndHandler callbackFunc);
    void Abandon(); // whoever waits hears the end, with an empty entry
    bool IsSame(std::string_view name) const { return data && data->IsSame(name); }
    bool IsSame(AssetData::Type type, std::string_view name) const { return data && data->IsSame(type, name); }
    bool IsRequestDownload() const { return isRequestDownload; }
    const std::string& Name() const { return data->Name(); }
    int32_t Size() const { return data->Size(); }
    int32_t LoadSize() const; // what counts as done, in bytes

    void ConfigWrite() const; // notes in the journal which version the cache holds now
    // Hands out the journal's records, each of which is deleted when the next one is asked for.
    static std::function<Ref<AssetData>()> ConfigRead();
    COMPONENT(AssetLoader)

private:
    enum class Outcome : uint8_t { Done, Again, Abandoned };
    Task LoadDataCR();
    Task download();
    Task checkList();
    Task readBack();
    void askForReboot();
    void EndLoad();

    Ref<AssetData> data;
    LoadEndHandler endCallback;
    std::vector<LoadEndDataHandler> endCallback2;
    std::function<float()> progress; // of the download that runs
    uint32_t loading = 0;            // the task
    bool isRequestDownload = false, isDownload = false;
    Outcome outcome = Outcome::Done; // of the step that ended last
};
}
