#pragma once
// The question before somebody grows: what it costs, what is used up, what comes of it, and what the player should
// think of first. Some growths ask more than once, a page after the other.
#include "game/ui/common/question_dialog.h"

namespace game {
class CombineCommandCardComponent;
class CombineCommandCardEquipmentComponent;
class LimitCntUpItemComponent;
class MaterialSvtGrid;
struct UserCommandCodeEntity;
struct UserServantEntity;

struct CombineQuestion { // one page
    std::string title, message;
    std::string warning{};     // stands out
    List<int64_t> materials{}; // cards that are used up
    int64_t base = 0;          // whose treasure device they raise: he stands beside them
    std::string target{};      // what rises, from one level to another
    std::string targetRuby{};  // how that is read
    int32_t currentLv = 0, nextLv = 0;
    int32_t spendQp = -1; // below 0: nothing is told of money
    const char* spendCaption = "COMBINE_SPEND_QP";
    const char* haveCaption = "COMBINE_HAVE_QP";
    List<int32_t> itemIds{}, itemNums{};
    const char *itemTitle = nullptr, *itemSpendCaption = "COMBINE_ITEM_INFO_NEED";
    const char* itemHaveCaption = "COMBINE_ITEM_INFO_HAVE";
    std::vector<Ref<UserCommandCodeEntity>> codes{}; // two: the second takes the place of the first
    Ref<UserServantEntity> owner{};                  // whose command card it is about, if any
    int32_t cardIndex = 0;
    bool isTold = false;   // there is nothing to decide
    bool isNotice = false; // comes before what the growth itself asks
    const char *yes = "COMMON_CONFIRM_DECIDE", *no = "COMMON_CONFIRM_CANCEL";
};

class SetRarityDialogControl : public QuestionDialog {
public:
    Wired<MaterialSvtGrid> materialSvtGrid, baseSvtGrid;
    Wired<GameObject> deviceInfo; // says who is the base and what the materials are
    WiredList<LimitCntUpItemComponent> itemInfoList{5};
    Wired<CombineCommandCardComponent> targetCommandCard;
    WiredList<CombineCommandCardEquipmentComponent> codeInfoList{2};
    Wired<Label> noticeLabel, warningLabel, targetLabel, targetRubyLabel, itemInfoLabel, spendQpLb, haveQpLb;

    // After the last page it happens.
    void Open(const CombineQuestion& page, bool isLast, CallbackFunc callback);
    void Init() override;
    COMPONENT(SetRarityDialogControl)

private:
    void showCards(const CombineQuestion& page);
    void showItems(const CombineQuestion& page);
    void showCodes(const CombineQuestion& page);
};
}
