#pragma once
// What the screen for supports asks before it changes a whole deck, drops changes, or can't store one.
#include "game/ui/common/question_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ServantFaceIconComponent;
class SupportServantData;

// A place of a deck as a small face below the sign of its class.
class CancelConfirmItemDraw : public BaseMonoBehaviour {
public:
    Wired<Sprite> classIconSprite, baseSprite, maskSprite;
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<Label> warningText;
    void SetItem(int32_t classPos, int64_t userSvtId, int64_t equipId); // 0: nobody, nothing
    GameObject& build() override;
    COMPONENT(CancelConfirmItemDraw)
};

// A deck as a row of faces.
class SupportSelectDeckListViewItemDraw : public BaseMonoBehaviour {
public:
    Wired<Label> supportNumberLabel, deckNameLabel;
    WiredList<CancelConfirmItemDraw> memberObjectList{9};
    void SetSupportData(const SupportServantData& data, bool isAsStored = false);
    GameObject& build() override;
    COMPONENT(SupportSelectDeckListViewItemDraw)
};

// ---- questions
class SupportSelectConfirmMenu : public QuestionDialog {
public:
    enum class Kind : int32_t { NO_SERVANT = 1, EQUIP_CHANGE = 5 }; // the second names two places
    void Open(Kind kind, CallbackFunc callback, const std::string& class1 = {}, const std::string& class2 = {});
    COMPONENT(SupportSelectConfirmMenu)
};

// Shows what would be lost: the deck now and as stored, or which decks serve.
class CancelConfirmMenu : public QuestionDialog {
public:
    struct Serving { // ids, and whether they are kept
        int32_t mainDeckId, eventDeckId;
        bool isMainFixed, isEventFixed;
        bool operator==(const Serving&) const = default;
    };
    Wired<Label> wideMessageLabel, currentSupportMemberTitleLabel, oldSupportMemberTitleLabel;
    Wired<SupportSelectDeckListViewItemDraw> currentMemberContainer, lastMemberConstainer;
    void Open(const SupportServantData& deck, CallbackFunc callback);
    void Open(const Serving& now, const Serving& stored, CallbackFunc callback);
    COMPONENT(CancelConfirmMenu)

private:
    void open(bool isAboutDeck, const std::function<void()>& fill, CallbackFunc callback);
};

class SupportSelectConfirmDeckMenu : public QuestionDialog {
public:
    enum class DialogKind : int32_t { REMOVE_ALL, INIT_ALL, REMOVE_ALL_EQUIP };
    Wired<Label> nameLabel;
    Wired<SupportSelectDeckListViewItemDraw> deckInfoObj;
    void Open(DialogKind kind, const SupportServantData& deck, CallbackFunc callback);
    COMPONENT(SupportSelectConfirmDeckMenu)
};

class SupportSelectConfirmCopyMenu : public QuestionDialog {
public:
    Wired<Label> baseDeckTitleLabel, targetDeckTitleLabel;
    Wired<SupportSelectDeckListViewItemDraw> baseDeckObj, targetDeckObj;
    // Also again, when the copy was refused.
    void Open(const SupportServantData& baseDeck, const SupportServantData& targetDeck, CallbackFunc callback);
    COMPONENT(SupportSelectConfirmCopyMenu)
};

// ---- choices
class SupportSelectEditMenu : public QuestionDialog {
public:
    enum class ResultKind : int32_t { CANCEL, COPY, REMOVE_ALL, INIT_ALL, REMOVE_EQUIP, CHANGE_NAME };
    Wired<Label> supportNameLabel, copyLabel, removeAllLabel, initAllLabel, removeEquipLabel, changeNameLabel;
    Wired<UICommonButton> copyButton, removeAllButton, initAllButton, removeEquipButton, changeNameButton;

    // Also again, after a question about the choice was answered with no.
    void Open(const SupportServantData& deck, bool isEditing, std::function<void(ResultKind)> callback);
    void OnClickCopy() { choose(ResultKind::COPY); }
    void OnClickRemoveAll() { choose(ResultKind::REMOVE_ALL); }
    void OnClickInitAll() { choose(ResultKind::INIT_ALL); }
    void OnClickRemoveEquip() { choose(ResultKind::REMOVE_EQUIP); }
    void OnClickChangeName() { choose(ResultKind::CHANGE_NAME); }
    COMPONENT(SupportSelectEditMenu)

private:
    void choose(ResultKind result);
    ResultKind chosen{};
};

class SupportSelectDeckListViewItem : public ListViewItem {
public:
    SupportSelectDeckListViewItem(int32_t index, const Ref<SupportServantData>& data)
        : ListViewItem(index),
          supportData(data) {}
    Ref<SupportServantData> supportData;
};
class SupportSelectDeckListViewManager : public ListViewManager {
public:
    using Decks = std::vector<Ref<SupportServantData>>;
    std::function<void(int32_t deckId)> onSelected;
    void CreateList(const Decks& decks);
    void OnClickListView(ListViewObject* cell);
    COMPONENT(SupportSelectDeckListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};
class SupportSelectCopyDeckSelectMenu : public QuestionDialog { // the deck that is to become a copy
public:
    static constexpr int32_t INVALID_DECK_ID = -1; // none was chosen
    Wired<SupportSelectDeckListViewManager> deckListViewManager;
    void Open(const SupportSelectDeckListViewManager::Decks& decks, std::function<void(int32_t deckId)> callback);
    void Init() override;
    COMPONENT(SupportSelectCopyDeckSelectMenu)

private:
    int32_t chosen = INVALID_DECK_ID;
};
}
