#pragma once
// The picture book of tutorials and help: pages to leaf through, with a close button on the last one.
//
// The window opens when all pages are loaded. Closing it remembers that the player has seen them, on the server or on
// this device, before the caller hears of it. Of a page that the asset storage lacks the player is told; then none of
// the callbacks runs.
#include "game/assets/asset_data.h"
#include "game/common/tutorial_flag.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/common/busy_sign.h"

namespace engine {
class Collider;
class ScrollView;
class Texture;
class TextureWidget;
}

namespace game {
// A page that is longer than the window.
class TutorialImageLong : public Component {
public:
    Wired<TextureWidget> BaseImage, ScrollSide; // the frame, and the picture that moves behind it
    Wired<Collider> collider;
    Wired<ScrollView> scrollV;
    COMPONENT(TutorialImageLong)
};

class TutorialBigDialog : public BaseDialog {
public:
    enum class TutrialWindowSize : int32_t { NONE, DEFAULT, SMALL };
    using Images = List<int32_t>;
    using Id = TutorialFlag::Id;
    using LocalId = TutorialFlag::LocalId;
    using EventId = TutorialFlag::EventId;
    static constexpr float FADE_TIME = 0.3f;
    static constexpr const char *alphaImgPath = "Tutorial/tutorial_alpha", *alphaImgName = "tutorial_alpha",
                                *alphaMiniImgPath = "Tutorial/combine_tutorial_alpha",
                                *alphaMiniImgName = "combine_tutorial_alpha";
    static constexpr int32_t baseImgNo = 6;
    static constexpr Vec3 baseCloseButtonPosition{485, 261, 0}, miniCloseButtonPosition{378, 226, 0};

    Template<TextureWidget> TutorialImagePrefab;
    Template<TutorialImageLong> TutorialImageLongPrefab;
    Wired<GameObject> ImageRoot, PrevButton, NextButton, CloseButton, TouchMask; // TouchMask lies in what is hidden

    void Init();
    void Open(const Images& images, Id flagId, Callback closeFunc, Callback endOpenFunc,
              Callback endTurorialRequestFunc);
    void Open(const Images& images, LocalId flagId, Callback closeFunc, Callback endOpenFunc,
              Callback endTurorialRequestFunc);
    void Open(const Images& images, EventId flagId, int32_t eventId, Callback closeFunc, Callback endOpenFunc,
              Callback endTurorialRequestFunc);
    // Pairs of an entry's path and the name of a picture in it.
    void OpenWithAssets(const List<std::string>& images, Callback closeFunc, Callback endOpenFunc,
                        Callback endTurorialRequestFunc);
    void OpenByConfigId(const List<std::string>& images, int32_t configId, Callback closeFunc, Callback endOpenFunc,
                        Callback endTurorialRequestFunc);                              // this device remembers it
    void OpenAssets(const Images& images, TutrialWindowSize kind, Callback closeFunc); // a tap anywhere closes it
    void Close(Callback callback = nullptr);
    int32_t CurrentIndex() const { return currentIndex_; }

    void OnNextButton();
    void OnPrevButton();
    void OnBottomButton();
    void OnClickClose();
    void OnPageChange(int32_t idx);
    COMPONENT(TutorialBigDialog)

private:
    struct Page {
        std::string path, texture; // of the asset storage
    };
    struct Flags { // what closing records; one of them
        Id flagId = Id::NULL_;
        LocalId localFlagId = LocalId::NULL_;
        EventId eventFlagId = EventId::NULL_;
        int32_t eventId = 0, configFlagId = 0;
    };
    void open(std::vector<Page> pages, bool isChecked, Flags flags, Callback closeFunc, Callback endOpenFunc,
              Callback endTurorialRequestFunc, TutrialWindowSize size);
    static std::vector<Page> pagesOf(const Images& images);
    static std::vector<Page> pagesOf(const List<std::string>& pairs);
    void load(const std::string& path, std::function<void(const Ref<AssetData>&)> loaded);
    void LoadImages();
    void loadNext();
    void tellMissing(const std::string& path);
    GameObject& addPage(GameObject& seed);
    void AddImg(const Ref<AssetData>& entry, const std::string& textureName);
    void AddScrollImg(const Ref<AssetData>& entry);
    Texture* alphaTexture() const;
    void showWindow();
    void EndOpen();
    void refreshCurrent();
    void UpdatePage(int32_t dispIndex);
    void UpdateButtons();
    void releaseAll();

    std::vector<Page> pages_;
    std::vector<std::string> loaded_; // entries to release
    bool isChecked_ = false;          // ask the storage before loading
    size_t loadIndex_ = 0;
    uint32_t opening_ = 0; // what an earlier opening still loads is not for this one
    Ref<AssetData> alphaTexAssetData_, baseTexAssetData_;
    std::vector<Ptr<GameObject>> ImagePageList_;
    Flags flags_;
    TutrialWindowSize sizeKind_ = TutrialWindowSize::NONE;
    int32_t currentIndex_ = 0;
    bool isFading_ = false, isButtonEnable_ = false;
    Callback endOpenCallbackFunc_, endTurorialRequestFunc_, closeCallbackFunc_;
    BusySign busy_;
};
}
