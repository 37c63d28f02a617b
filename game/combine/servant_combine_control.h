#pragma once
// Raises a servant's level with cards that are used up, or those of his treasure device with his own copies.
#include "game/combine/combine_menu_control.h"

namespace game {
class CombineCommandCardComponent;
class CombineInfoComponent;
class MaterialSvtGrid;
class RecommenededConfigDialog;
struct CardUse;

// What both share: cards that the player picks.
class MaterialCombineControl : public CombineMenuControl {
public:
    Wired<MaterialSvtGrid> selectGrid;
    Wired<UICommonButton> selectMaterialSvtBtn;
    Ptr<Label> preSelectBaseLb; // in place of the cards

    const List<int64_t>& Materials() const { return selectMaterialUsrSvtIdList; }
    void SetMaterials(const List<int64_t>& userSvtIds);
    void OnClickMaterialSelectList();
    void wake() override;
    COMPONENT(MaterialCombineControl)

protected:
    virtual ListType materialList() const = 0;
    virtual Ref<CardListViewItem> rowOf(const Ref<UserServantEntity>& card, const CardUse& use) const; // in that list
    virtual void previewMaterials() = 0;                                             // once some are chosen
    virtual void chooseMaterials(std::function<void(const List<int64_t>&)> decided); // from a list
    void preview() override;
    void clear() override;
    std::string materialIds() const; // as requests send them
    std::vector<Ref<UserServantEntity>> materialCards() const;
    // A campaign gives more for one servant, and more still if he is kept until he can take it.
    void askExchange(std::vector<CombineQuestion>& pages, const char* message) const;

private:
    List<int64_t> selectMaterialUsrSvtIdList;
    int64_t chosenFor = 0;
};

class ServantCombineControl : public MaterialCombineControl {
public:
    static constexpr size_t MAX_SELECT_NUM = 20;
    Wired<CombineInfoComponent> combineInfoComp;
    Wired<Label> expLb, adjustLabel, getSkillLb;
    Wired<UICommonButton> recommendedButton;
    Wired<RecommenededConfigDialog> recommendedConfigDialog;

    bool isGuestAsked() const override { return true; }
    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity& base) const override;
    void OnClickRecommendedButton();
    COMPONENT(ServantCombineControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::SVT_COMBINE; }
    ListType baseList() const override { return ListType::BASE; }
    ListType materialList() const override { return ListType::MATERIAL; }
    const char* guidance() const override { return "INFO_MSG_SVTCOMBINE_BASE"; }
    void preview() override;
    void previewMaterials() override;
    void clear() override;

private:
    void showAdjust(int32_t hp, int32_t atk);
    void SetRecommendedMaterial();
    int32_t getExpVal = 0;
};

class NpCombineControl : public MaterialCombineControl {
public:
    Wired<Label> tdNameLabel, tdNameRubyLabel, levelLabel, currentInfoLb;
    Wired<CombineCommandCardComponent> commandCard; // that sets the device off
    Wired<Label> baseLvLb;

    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity& base) const override;
    static int32_t GetQp(int32_t deviceId, int32_t currentLv, int32_t resNpLv); // without campaigns
    static bool CheckConfirm(const UserServantEntity& material);                // somebody has strengthened it
    COMPONENT(NpCombineControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::SVT_NP_COMBINE; }
    ListType baseList() const override { return ListType::NP_BASE; }
    ListType materialList() const override { return ListType::NP_MATERIAL; }
    const char* guidance() const override { return "INFO_MSG_NPUP_BASE"; }
    void preview() override;
    void previewMaterials() override;
    void clear() override;

private:
    int32_t added() const; // levels that the materials bring
};
}
