#pragma once
// The three ways to raise how far a servant can grow: an ascension, one level limit more after the last of them, and
// the privilege that takes somebody to his last ascension at once.
#include "game/combine/combine_menu_control.h"

namespace game {
class CombineInfoComponent;

class LimitCntUpControl : public CombineMenuControl { // ascends somebody who is at his highest level
public:
    Wired<CombineInfoComponent> combineInfoComp;
    bool isGuestAsked() const override { return true; }
    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity&) const override { return false; }
    COMPONENT(LimitCntUpControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::SVT_LIMIT_UP; }
    ListType baseList() const override { return ListType::LIMITUP_BASE; }
    const char* guidance() const override { return "INFO_MSG_LIMITUP"; }
    void preview() override;
    void clear() override;
};

class LevelExceedControl : public CombineMenuControl {
public:
    Wired<CombineInfoComponent> combineInfoComp;
    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity& base) const override;
    COMPONENT(LevelExceedControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::SVT_LVEXCEED; }
    ListType baseList() const override { return ListType::LVEXCEED_BASE; }
    const char* guidance() const override { return "INFO_MSG_LVEXCEED"; }
    void preview() override;
    void clear() override;
};

// Its show goes through each ascension that was left out.
class SpecialAscensionControl : public CombineMenuControl {
public:
    Wired<CombineInfoComponent> combineInfoComp;
    std::vector<CombineQuestion> questions() const override;
    bool isStillOpen() const override;
    void request(Reply tell) override;
    int32_t shows() const override;
    Ref<UserServantEntity> growing(int32_t show, const Ref<UserServantEntity>& before) const override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity&) const override { return true; }
    COMPONENT(SpecialAscensionControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::ON_SVT_COMBINE_LIMIT_SPECIAL; }
    ListType baseList() const override { return ListType::SPECIAL_ASCENSION_BASE; }
    const char* guidance() const override { return "INFO_MSG_SPECIAL_ASCENSION"; }
    void preview() override;
    void clear() override;

private:
    bool HaveCombineOtherServant() const; // another copy has been strengthened
    bool HaveRequestItemAndQp() const;    // the player could pay for all ascensions that are left
};
}
