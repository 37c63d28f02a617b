#pragma once
// What growing has opened: quests that waited for it, and a new skill. Both are listed over the result.
#include "game/common/any_kind.h"
#include "game/ui/common/base_dialog.h"

namespace game {
struct UserServantEntity;

struct ResultInfo {
    std::string title, name, detail{};
};
using ResultInfos = std::vector<ResultInfo>;

// The quests of these ids, each with its own title.
ResultInfos openedQuests(const std::vector<int32_t>& ids);
// The first slot that holds another skill than before; of the heroine both are told. The lists are by slot.
ResultInfos learntSkill(const UserServantEntity& before, const UserServantEntity& after, const List<int32_t>& oldSkills,
                        const List<int32_t>& newSkills);

class OpenInfoWindowComponent : public BaseDialog {
public:
    Wired<GameObject> resultInfoGrid;
    Wired<GameObject> infoTemplate;
    void OpenResultInfo(const ResultInfos& infos, Callback callback); // runs when it is open
    void OpenAfterResult(const ResultInfos& infos); // lies over the figures: a tap leads on to it. Nothing without news
    void Close();
    COMPONENT(OpenInfoWindowComponent)

protected:
    void list(const ResultInfos& infos);
};

class LimitUpResultCheckComponent : public BaseMonoBehaviour {
public:
    Wired<OpenInfoWindowComponent> openInfowindowComp;
    // `baseCollectionLimitCnt`: the highest stage before; below 0 no quest is told. Without news nothing opens.
    void checkResultLimitUp(AnyKind kind, const Ref<UserServantEntity>& base, const Ref<UserServantEntity>& res,
                            int32_t baseCollectionLimitCnt);
    void Close() { openInfowindowComp->Close(); }
    COMPONENT(LimitUpResultCheckComponent)
};
}
