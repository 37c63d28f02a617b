#pragma once
// What a player buys for stones when something runs out: action points, or more room for servants and equipment.
//
// The window tells what he has and what he would get. Who has too few stones is led to the stone shop, and asked again
// once he has enough. Only what the server has carried out is told as done. The caller hears one result and closes the
// window then.
#include "engine/core/task.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/ui/common/question_dialog.h"

namespace game {
struct UserGameEntity;

class StoneSpendingMenu : public QuestionDialog {
public:
    enum class Result : int32_t { CANCEL, ERROR, PURCHASE };
    using ResultFunc = std::function<void(Result)>;
    Ptr<Label> stoneDataLabel, infoLabel, warningLabel;

    void Open(ResultFunc callback, Callback refreshCallback); // which runs when the purchase is done
    COMPONENT(StoneSpendingMenu)

protected:
    struct Offer {
        std::string key; // what its texts begin with
        StoneShopEffect::Kind effect{};
        int32_t most = 0; // that the player can have
        bool isFull = false;
        std::string now, change; // what he has, and what it would become
        const char* fullText = "MESSAGE_MAX_FRAME";
    };
    virtual Offer offer(const UserGameEntity&) const { return {}; }
    Offer offerOfRoom(const std::string& key, int32_t room, int32_t most, int32_t more) const;

private:
    enum class Kind : int32_t { OFFER, STONE, DONE, FULL, NONE };
    Task serve(ResultFunc callback, Callback refreshCallback);
    Task sell(Callback refreshCallback);
    void ask(Kind kind, int32_t price, CallbackFunc callback);
    bool isServing = false;
    Result result = Result::CANCEL;
};

class UserGameActRecoverMenu : public StoneSpendingMenu {
protected:
    Offer offer(const UserGameEntity& player) const override;
    COMPONENT(UserGameActRecoverMenu)
};
class ServantFramePurchaseMenu : public StoneSpendingMenu {
protected:
    Offer offer(const UserGameEntity& player) const override;
    COMPONENT(ServantFramePurchaseMenu)
};
class ServantEquipFramePurchaseMenu : public StoneSpendingMenu {
protected:
    Offer offer(const UserGameEntity& player) const override;
    COMPONENT(ServantEquipFramePurchaseMenu)
};
}
