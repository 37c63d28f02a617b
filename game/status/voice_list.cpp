/*
 * Builds the list of a servant's voice lines and turns taps into requests to play or stop.
 * CreateList gathers lines from related servants, from each stage and from a second voice set,
 * giving each a group number that decides its place; then names are numbered and the list is
 * sorted. Playing happens elsewhere: a tap hands the line's index to the callback from SetMode,
 * and SetPlay is told which line is running. SetMode must be called again after each answered tap,
 * since the callback is used up.
 */
#include "game/status/voice_list.h"
#include "game/common/format_text.h"
#include "game/common/kinds/voice.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(ServantStatusVoiceListViewObject, typeSpite, playIconSprite, nameLabel)
FIELDS(ServantStatusVoiceListViewManager, explanationLabel)
CALLABLE(ServantStatusVoiceListViewManager, OnClickListView)

using Cond = CondType::Kind;

// ---- lines
ServantStatusVoiceListViewItem::ServantStatusVoiceListViewItem(int32_t index, int32_t svtId, int32_t changeSvrVoiceId,
                                                               int32_t limitCount, const VoiceInfo& info,
                                                               int32_t firstPriority)
    : ListViewItem(index),
      overwritePriority(info.overwritePriority ? info.overwritePriority : info.voiceEntity->priority),
      firstPriority(firstPriority) {
    SetLimitCount(svtId, changeSvrVoiceId, limitCount, info);
}
// Leaves both priorities, the name number and the playing state alone. A line that merge moves to
// a later stage therefore keeps the group and priority with which it was first added.
void ServantStatusVoiceListViewItem::SetLimitCount(int32_t servant, int32_t voiceId, int32_t stage,
                                                   const VoiceInfo& info) {
    svtId = servant;
    changeSvrVoiceId = voiceId;
    limitCount = stage;
    voiceEntitiy = info.voiceEntity;
    isCanPlay = info.isCanPlay;
    overwriteName = info.overwriteName;
    overwriteNameDefault = info.overwriteNameDefault;
    openName = overwriteName.empty() ? voiceEntitiy->name : overwriteName;
}
bool ServantStatusVoiceListViewItem::SetSortValue(ListViewSort&) {
    IsTermination(false);
    IsTerminationSpace(false);
    sortValue0 = -firstPriority; // groups in their order, in each the highest priority first
    sortValue1 = -overwritePriority;
    return true;
}
int32_t ServantStatusVoiceListViewItem::PlayType() const { return voiceEntitiy->svtVoiceType; }
int32_t ServantStatusVoiceListViewItem::CondType() const { return voiceEntitiy->condType; }
int32_t ServantStatusVoiceListViewItem::CondValue() const { return voiceEntitiy->condValue; }
const std::string& ServantStatusVoiceListViewItem::LabelName() const { return voiceEntitiy->id; }
// A line that cannot be played shows its default name, if it has one. Otherwise the open name is
// filled with the number, or with an empty string when dispNum is 0 because the name is unique.
std::string ServantStatusVoiceListViewItem::Name() const {
    if (isCanPlay || voiceEntitiy->nameDefault.empty())
        return formatText(openName, dispNum >= 1 ? std::to_string(dispNum) : std::string());
    return overwriteNameDefault.empty() ? voiceEntitiy->nameDefault : overwriteNameDefault;
}

static const char* typeSprite(int32_t type) {
    using Type = SvtVoiceType::Type;
    switch (Type(type)) {
    case Type::HOME: return "img_txt_myroom";
    case Type::GROETH: return "img_txt_synthesis";
    case Type::BATTLE:
    case Type::TREASURE_DEVICE: return "img_txt_battle";
    default: return "img_txt_other";
    }
}
void ServantStatusVoiceListViewObject::show() {
    auto voice = GetItem<ServantStatusVoiceListViewItem>();
    if (!voice) return;
    typeSpite->spriteName(typeSprite(voice->PlayType()));
    nameLabel->text(voice->Name());
    const Colour grey{0.5f, 0.5f, 0.5f, 1};
    // The icon is grey while the line plays as well as when it is locked, whereas the name turns
    // grey only for a locked line.
    playIconSprite->colour(voice->IsPlay() || !voice->IsCanPlay() ? grey : Colour(1));
    nameLabel->colour(voice->IsCanPlay() ? Colour{1, 0.965f, 0.875f, 1} : grey);
}

// ---- which lines there are
void ServantStatusVoiceListViewManager::add(int32_t svtId, int32_t voiceId, int32_t limitCount, const VoiceInfo& info,
                                            int32_t group) {
    itemList.add(make<ServantStatusVoiceListViewItem>(ItemSum(), svtId, voiceId, limitCount, info, group));
}
// A line about growth that several stages have shows once, as it is at the last of them.
bool ServantStatusVoiceListViewManager::merge(int32_t svtId, int32_t voiceId, int32_t limitCount,
                                              const VoiceInfo& info) {
    auto& line = *info.voiceEntity;
    constexpr int32_t LastStage = 10, SecondAscension = 2;
    if (SvtVoiceType::Type(line.svtVoiceType) != SvtVoiceType::Type::GROETH || limitCount > LastStage) return false;
    // Lines bound to a stage must also agree in condValue, except that value 2 is never merged. A
    // line with condValue 3 found at stages 3 and 4 stays one item, now at stage 4; with condValue
    // 2 both would be added.
    bool isByStage = Cond(line.condType) == Cond::SVT_LIMIT && line.condValue != SecondAscension;
    if (!isByStage && Cond(line.condType) != Cond::SVT_COUNT_STOP) return false;
    for (auto& item : itemList) {
        auto voice = item.as<ServantStatusVoiceListViewItem>();
        if (voice->PlayType() != line.svtVoiceType || voice->CondType() != line.condType ||
            voice->ChangeSvrVoiceId() != voiceId || (isByStage && voice->CondValue() != line.condValue))
            continue;
        voice->SetLimitCount(svtId, voiceId, limitCount, info);
        return true;
    }
    return false;
}
// The group rises whenever ascendOrder differs from the relation before: orders 1, 1, 2 starting
// at group 4 give 4, 4, 5. It is passed by reference so that the caller goes on from there.
void ServantStatusVoiceListViewManager::addRelations(int32_t svtId, const Relations& relations, int32_t& group) {
    for (size_t i = 0; i < relations.size(); ++i) {
        int32_t other = relations[i]->relationSvtId;
        if (i > 0 && relations[i]->ascendOrder != relations[i - 1]->ascendOrder) ++group;
        for (auto& info : table<VoiceMaster>().getEnableInfo(svtId, other, 0, {}, false))
            add(svtId, other, 0, *info, group);
    }
}
// The second voice set of a servant with two persons, or nothing.
static int32_t secondVoice(int32_t svtId, const UserServantCollectionEntity& entry) {
    if (svtId == BalanceConfig::ServantIdJekyll) {
        auto line = table<VoiceMaster>().getEntityFromId(std::string("B050"));
        // The second voice is held back only if the line exists, depends on a flag and that flag
        // has not been played. A missing line or another condition lets it through.
        bool isKnown = !line || Cond(line->condType) != Cond::FLAG || entry.IsPlayed(line->condValue);
        return isKnown ? BalanceConfig::ServantIdHyde : 0;
    }
    bool isChanged =
        svtId == BalanceConfig::ServantIdRessa1 && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_RESSA_CHANGE);
    return isChanged ? BalanceConfig::ServantIdRessa2 : 0;
}
void ServantStatusVoiceListViewManager::CreateList(const ServantStatusListViewItem& mainInfo,
                                                   const List<int32_t>& voiceIds) {
    CreateList(0);
    execObjectExtraFlag = true;
    int32_t svtId = mainInfo.SvtId(), group = 0;
    auto entry = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
    const std::vector<int32_t> everyGender{int32_t(Cond::PLAYER_GENDER_TYPE)};
    auto& lines = table<VoiceMaster>();
    // A null list skips the loop just as an empty one does, and the texts are still set. With any
    // voice id, the servant needs a collection entry, which is dereferenced here.
    for (size_t i = 0; voiceIds && i < voiceIds.size(); ++i) {
        int32_t voiceId = voiceIds[i];
        auto stages = table<ServantLimitAddMaster>().getVoiceLimitCountList(voiceId, entry->maxLimitCount,
                                                                            entry->getCostumeList());
        Relations before, same, after;
        table<ServantVoiceRelationMaster>().GetRelationList(voiceId, before, same, after);
        addRelations(svtId, before, group);
        // Without relations, two stages and a second voice give the first stage group 1 and its
        // second voice 2, the next stage 3 and 4, and the later relations 5. Without a second
        // voice it would be 1, 2 and 3.
        ++group;
        addRelations(svtId, same, group);
        for (size_t j = 0; stages && j < stages.size(); ++j) {
            int32_t stage = stages[j];
            for (auto& info : lines.getEnableInfo(svtId, voiceId, stage, everyGender, false)) {
                if (!merge(svtId, voiceId, stage, *info)) add(svtId, voiceId, stage, *info, group);
            }
            ++group;
            int32_t second = secondVoice(svtId, *entry);
            if (!second) continue;
            for (auto& info : lines.getEnableInfo(svtId, second, stage, {}, false))
                add(svtId, second, stage, *info, group);
            ++group;
        }
        addRelations(svtId, after, group);
    }
    // Runs after the last merge, as merging can change an open name, and before sorting, so equal
    // names are numbered in the order in which they were added.
    numberNames();
    if (explanationLabel) explanationLabel->text(text("SERVANT_STATUS_VOICE_EXPLANATION"));
    if (emptyMessageLabel) emptyMessageLabel->text(text("VOICE_EMPTY_MESSAGE"));
    SortItem(-1, false, 3);
}
void ServantStatusVoiceListViewManager::numberNames() {
    std::map<std::string, std::vector<Ref<ServantStatusVoiceListViewItem>>> named;
    for (auto& item : itemList)
        named[item.as<ServantStatusVoiceListViewItem>()->OpenName()].push_back(
            item.as<ServantStatusVoiceListViewItem>());
    for (auto& [name, voices] : named) {
        // Three lines with one name get 1, 2 and 3, while a name used once keeps 0 and shows no
        // number.
        if (voices.size() < 2) continue;
        for (size_t i = 0; i < voices.size(); ++i) voices[i]->SetNameNum(int32_t(i + 1));
    }
}

// ---- taps
void ServantStatusVoiceListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<ServantStatusVoiceListViewObject&>(obj).show();
}
void ServantStatusVoiceListViewManager::SetMode(InitMode mode, CallbackFunc callback) {
    callbackFunc = std::move(callback);
    // Only INPUT lets cells be tapped. The callback is replaced in every mode, so a null one drops
    // whatever was waiting.
    IsInput(mode == InitMode::INPUT);
    for (auto cell : ObjectList()) cell->SetInput(IsInput());
}
void ServantStatusVoiceListViewManager::SetPlay(int32_t index) {
    for (int32_t i = 0; i < ItemSum(); ++i) GetItem(i).as<ServantStatusVoiceListViewItem>()->SetPLay(i == index);
    for (auto cell : ObjectList()) static_cast<ServantStatusVoiceListViewObject*>(cell)->show();
}
void ServantStatusVoiceListViewManager::OnClickListView(ListViewObject* cell) {
    auto voice = cell ? cell->GetItem<ServantStatusVoiceListViewItem>() : nullptr;
    // Checked before the callback is taken, so that a tap on a locked line does not use it up.
    if (!voice || !voice->IsCanPlay()) return;
    // Emptied before the call, so the callback may itself set a new one through SetMode without it
    // being lost.
    auto callback = std::exchange(callbackFunc, nullptr);
    if (!callback) return;
    // Any playing line turns the tap into a stop, even if another line was tapped; the index
    // passed is still that of the tapped one.
    bool isPlaying = std::ranges::any_of(
        itemList, [](auto& item) { return item.template as<ServantStatusVoiceListViewItem>()->IsPlay(); });
    callback(isPlaying ? ResultKind::STOP : ResultKind::PLAY, voice->Index());
}
}
