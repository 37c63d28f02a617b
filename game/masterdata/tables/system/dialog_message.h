#pragma once
// Notices that the server has the client show as dialogs, one after another, when the player comes to the hub.
#include "game/masterdata/master_table.h"

namespace game {
enum class DialogMessageOpenType : int32_t { LOGIN = 1 };

struct DialogMessageEntity : DataEntityBase {
    int32_t id = 0, priority = 0;
    int32_t dialogOpenType = 0;
    List<std::string> targetIds; // each a list: "[3,5]"
    List<int32_t> imageIds;      // shown instead of the text
    std::string title, message;
    int32_t frequencyType = 0; // 1: once, 3: once in each run of the app, others: always
    int32_t openedAt = 0, closedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    DialogMessageOpenType GetOpenType() const { return DialogMessageOpenType(dialogOpenType); }
    bool isOpenTime(int64_t now) const; // 0: the server's time
    bool isOpenCondition(int32_t ex1, int32_t ex2, int32_t ex3, int32_t ex4) const;
    List<List<int32_t>> getTargets() const;
    void Open(std::function<void()> callback) const;
    REFLECTED(DialogMessageEntity)
};

class DialogMessageMaster : public MasterTable<DialogMessageEntity> {
public:
    using OpenType = DialogMessageOpenType;
    static constexpr const char* SAVE_KEY = "dialogMessage_{0}_{1}"; // id and the start of its time

    // Shows what is due and not seen yet, then calls back; at once when there is nothing.
    void ShowAvailables(OpenType openType, std::function<void()> callback, int32_t ex1, int32_t ex2, int32_t ex3,
                        int32_t ex4);
    bool isSavedAsSeen(const DialogMessageEntity& message) const;
    void saveAsSeen(const DialogMessageEntity& message);
    void showChain(const List<Ref<DialogMessageEntity>>& messages, int32_t index, std::function<void()> callback);

private:
    std::vector<int32_t> seenList_; // in this run of the app
};
}
