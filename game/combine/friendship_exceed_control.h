/*
 * Declares the menu page for friendship steps: the overrides supply its list, guidance, questions,
 * request and result, while the base class it derives from calls for them.
 */
#pragma once
// Raises how close a servant and the player can become.
#include "game/combine/combine_menu_control.h"

namespace game {
class FriendshipExceedInfoComponent;
struct FriendshipEntity;

class FriendshipExceedControl : public CombineMenuControl {
public:
    Wired<FriendshipExceedInfoComponent> friendshipExceedInfoComponent;

    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    // Holds for whichever servant is passed, even if further steps remain open to him.
    bool isFinished(const UserServantEntity&) const override { return true; }
    COMPONENT(FriendshipExceedControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::ON_FRIENDSHIP; }
    ListType baseList() const override { return ListType::FRIENDSHIP_EXCEED_BASE; }
    const char* guidance() const override { return "INFO_MSG_FRIENDSHIP_EXCEED"; }
    void preview() override;
    void clear() override;

private:
    // Worked out anew at each call from Base(), so nothing has to be kept in step with the chosen
    // servant.
    Ref<FriendshipEntity> next() const; // the rank that opens; nothing after the last one
};
}
