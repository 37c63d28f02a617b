#pragma once
// The voice tab: all lines of a servant that the player may know of, those of its other forms and of related servants
// too. Tapping one asks to play it; tapping any while one plays asks to stop.
#include "game/status/servant_status_list_view_item.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
struct ServantVoiceRelationEntity;
struct VoiceEntity;
struct VoiceInfo;

class ServantStatusVoiceListViewItem : public ListViewItem {
public:
    ServantStatusVoiceListViewItem(int32_t index, int32_t svtId, int32_t changeSvrVoiceId, int32_t limitCount,
                                   const VoiceInfo& voiceInfo, int32_t firstPriority);
    // The same line as it is at a later stage.
    void SetLimitCount(int32_t svtId, int32_t changeSvrVoiceId, int32_t limitCount, const VoiceInfo& voiceInfo);
    bool SetSortValue(ListViewSort& sort) override;

    int32_t SvtId() const { return svtId; }
    int32_t ChangeSvrVoiceId() const { return changeSvrVoiceId; } // whose voice it is
    int32_t LimitCount() const { return limitCount; }
    int32_t PlayType() const; // a SvtVoiceType::Type
    int32_t CondType() const;
    int32_t CondValue() const;
    const std::string& LabelName() const;
    std::string Name() const;
    const std::string& OpenName() const { return openName; }
    int32_t DispNum() const { return dispNum; } // tells lines with the same name apart
    void SetNameNum(int32_t number) { dispNum = number; }
    bool IsCanPlay() const { return isCanPlay; }
    bool IsPlay() const { return isPlay; }
    void SetPLay(bool is) { isPlay = is; }

private:
    int32_t svtId = 0, changeSvrVoiceId = 0, limitCount = 0;
    Ref<VoiceEntity> voiceEntitiy;
    std::string overwriteName, overwriteNameDefault, openName;
    int32_t overwritePriority = 0, firstPriority = 0, dispNum = 0;
    bool isCanPlay = false, isPlay = false;
};

class ServantStatusVoiceListViewObject : public ListViewObject {
public:
    Wired<Sprite> typeSpite, playIconSprite;
    Wired<Label> nameLabel;
    void show();
    COMPONENT(ServantStatusVoiceListViewObject)
};

class ServantStatusVoiceListViewManager : public ListViewManager {
public:
    using Item = ServantStatusVoiceListViewItem;
    enum class InitMode : int32_t { NONE, INPUT, PLAY, MODIFY };
    enum class ResultKind : int32_t { NONE, PLAY, STOP };
    using CallbackFunc = std::function<void(ResultKind kind, int32_t index)>;
    Ptr<Label> explanationLabel;

    using ListViewManager::CreateList;
    void CreateList(const ServantStatusListViewItem& mainInfo, const List<int32_t>& changeSvtVoiceIdList);
    void SetMode(InitMode mode, CallbackFunc callback); // one tap
    void SetPlay(int32_t index);                        // the line that plays; -1 for none
    void OnClickListView(ListViewObject* cell);
    COMPONENT(ServantStatusVoiceListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    using Relations = std::vector<Ref<ServantVoiceRelationEntity>>;
    void add(int32_t svtId, int32_t voiceId, int32_t limitCount, const VoiceInfo& info, int32_t group);
    bool merge(int32_t svtId, int32_t voiceId, int32_t limitCount, const VoiceInfo& info);
    void addRelations(int32_t svtId, const Relations& relations, int32_t& group);
    void numberNames();
    CallbackFunc callbackFunc;
};
}
