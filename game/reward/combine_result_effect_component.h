#pragma once
// How somebody grew, large over the whole screen: the figure or the cards before and after, an effect, what he says,
// the numbers, and a tap that closes it.
//
// CommonUI opens it, one opening for each kind of growth. The callback hears true once, when the player has seen it;
// the screen is black then, unless the opener wants it light. A tap before that ends at once whatever moves or speaks;
// what there is to read, and the end, stay the same. Missing pictures, voices and effects are left out.
#include "game/figure/held_assets.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/ui/common/base_dialog.h"
#include <deque>

namespace game {
class CommandCardExceedResultWindowComponent;
class FriendshipExceedResultWindowComponent;
class LimitUpResultCheckComponent;
class RewardVoice;
class SkillUpResultWindowComponent;
class SvtCombineResultWindowComponent;
class UICharaGraphTexture;
class UIStandFigureR;
struct ServantChangeEntity;
struct UserServantEntity;

class CombineResultEffectComponent : public BaseMonoBehaviour {
public:
    enum class Kind : int32_t {
        SVT_COMBINE,
        LIMITUP,
        SKILL_LEVELUP,
        SKILLOPEN,
        TREASUREDVC_LEVELUP,
        TREASUREDVCOPEN,
        SVTEQ_COMBINE,
        SKILL_RANKUP,
        TREASUREDVC_RANKUP,
        FRIENDSHIP_UP,
        MATERIAL_LIMIT_UP, // an ascension, seen again
        POWER_UP,
        LV_EXCEED,
        FRIENDSHIP_EXCEED,
        NAME_REVEAL,
        COSTUME_COMBINE,
        SECRET_TREASURE_DEVICE_QUEST_CLEAR,
        SECRET_TREASURE_DEVICE_SVT_GET,
        SECRET_TREASURE_RANKUP, // what follows such a reveal
        SPECIAL_ASCENSION,
        COMMAND_CARD_EXCEED,
        SKILL_RANKUP_DUMMY // of a servant whom the player hasn't got
    };
    using ClickDelegate = std::function<void(bool isDecide)>;
    using MessageDelegate = std::function<void(const std::string& message)>;
    using Servant = const Ref<UserServantEntity>&;
    using Change = const Ref<ServantChangeEntity>&;

    Wired<SvtCombineResultWindowComponent> svtResultInfoWindow;
    Wired<SkillUpResultWindowComponent> skillResultInfoWindow;
    Wired<LimitUpResultCheckComponent> limitUpResultCheck;
    Wired<FriendshipExceedResultWindowComponent> friendshipExceedResultWindow;
    Wired<CommandCardExceedResultWindowComponent> commandCardExceedResultWindow;
    Wired<GameObject> unSummon; // "not summoned yet"
    Wired<Label> unSummonLabel, unSummonDetail;
    Wired<GameObject> touchInfo;    // asks for the closing tap
    Wired<GameObject> effectParent; // behind what there is to read

    // ---- each begins a show. `base` is who he was; who he is now comes from the player's tables.
    void SetSvtCombineInfo(Kind kind, int32_t infoIdx, Servant base, int32_t baseCollectionLv, ClickDelegate callback);
    void SetSvtCombineInfo(Kind kind, int32_t infoIdx, Servant base, Servant res, int32_t svtId,
                           const std::string& voiceId, bool statusDisp, int32_t friendship, ClickDelegate callback);
    void SetSvtEqCombineInfo(Kind kind, int32_t infoIdx, int32_t normalExp, int32_t addExp, Servant base,
                             int32_t baseCollectionLv, ClickDelegate callback);
    void SetLimitUpCombineInfo(Kind kind, Servant base, int32_t baseCollectionLimitCnt, ClickDelegate callback,
                               Change servantChange, bool autoFadeout, int32_t displayType);
    void SetSkillCombineInfo(Kind kind, Servant base, int32_t targetId, int32_t targetLv, ClickDelegate callback,
                             int32_t targetIdOld, int32_t targetLvOld);
    void SetNobleCombineInfo(Kind kind, Servant base, int32_t targetId, int32_t targetLv, ClickDelegate callback,
                             int32_t targetIdOld, int32_t targetLvOld);
    void SetFriendshipUpInfo(Servant base, int32_t oldFriendShipRank, ClickDelegate callback);
    void SetPowerUpInfo(Servant base, ClickDelegate callback);
    void SetCostumeCombineInfo(Servant base, int32_t costumeId, const std::string& costumeName, ClickDelegate callback);
    void SetLvExceedCombineInfo(Servant base, ClickDelegate callback);
    void SetFriendshipCombineInfo(Servant base, ClickDelegate callback);
    void SetCommandCardExceedInfo(Servant base, int32_t cardIndex, int32_t paramBefore, ClickDelegate callback);
    void SetNameRevealInfo(Change before, Change after, ClickDelegate callback);
    // These two call back at once when there is nothing to reveal.
    void SetSecretTreasureDeviceInfoForQuestClear(int32_t questId, int32_t phase, MessageDelegate msgCallBack,
                                                  ClickDelegate callback);
    void SetSecretTreasureDeviceInfoForSvtGet(int32_t svtId, ClickDelegate callback);

    // Of the equipment's effects, which are there while its growth is shown; nothing without such a one.
    GameObject* getEffect(const std::string& name, GameObject* parentTr) const;
    void clickNext();                                                              // a tap anywhere, or the back key
    void addPage(std::function<void()> page) { pages.push_back(std::move(page)); } // which a tap opens before the end
    void NameRevealCrossFade();
    void EndDisp(); // from now on a tap closes it
    void Close();   // nobody is told any more

    void destroyed() override { Close(); }
    COMPONENT(CombineResultEffectComponent)

private:
    struct Show { // what one opening shows
        Kind kind{};
        Ref<UserServantEntity> before, after{}; // the second only from who knows better than the tables
        int32_t successInfo = 1, normalExp = 0, addExp = 0, collectionLv = 0, collectionLimitCnt = -1;
        int32_t voiceSvtId = -1, friendship = -1;
        std::string voiceId{};
        bool isStatusShown = true, autoFadeout = true;
        Ref<ServantChangeEntity> nameBefore{}, nameAfter{};                   // names by which he was known, and is
        int32_t displayType = 0;                                              // a ServantLimitUpVoiceCache::Type
        int32_t targetId = 0, targetLv = 0, targetIdOld = 0, targetLvOld = 0; // a skill or a device
        int32_t oldFriendShipRank = 0, costumeId = 0, cardIndex = 0, paramBefore = 0;
        std::string costumeName{};
        int32_t secretSvtId = 0, secretFlagId = 0; // whose device is revealed, and what the server is told then
        MessageDelegate message{};
    };
    enum class Phase { None, Loading, Moving, Reading, Ended };                            // Ended: a tap closes it
    static constexpr float NAME_REVEAL_INVOKE_TIME = 4.11f, NAME_REVEAL_FADE_TIME = 1.89f; // seconds
    static constexpr float NAME_REVEAL_EMISSION_BASE_SIZE = 478, NAME_REVEAL_EMISSION_BASE_RATE = 55;
    void begin(Show next, ClickDelegate callback);
    Task Play();
    bool attempt(const char* name, const std::function<void()>& step);
    Callback whenRead(); // ends the display when it is called, or when whoever has it lets it go
    bool isAscension() const;
    Ref<UserServantEntity> whoHeIsNow() const;
    std::string findVoice(); // gives its sheet
    void end();

    // ---- pictures (combine_result_pictures.cpp)
    struct Look { // how a kind of growth is shown: an effect, and one of its clips
        const char *effect, *clip, *bundle = nullptr;
    };
    Look look() const;
    void makeEffect();
    void arrange();
    GameObject* node(const char* name) const; // of the effect
    void write(const char* node, const std::string& text);
    UIStandFigureR* showFigure(const char* node, int32_t svtId, int32_t image, int32_t face = 0,
                               bool isIgnoreFormChange = false, int32_t friendship = -1);
    UICharaGraphTexture* showCard(const char* node, Servant who, int32_t image);
    bool isCardChanged() const;
    void showAscension();
    void showCostume();
    void showTrueName();
    Callback arrived();

    // ---- what there is to read (combine_result_info.cpp)
    void showWords();
    VoiceLines ascensionVoice(bool isPlayVoice) const;
    VoiceLines costumeVoice() const;
    void say(const VoiceLines& lines, Callback end);
    void showSkillRankUp();
    void collectCostumePages();
    void showNextPage();
    void endSecretDevice();

    Phase phase = Phase::None;
    Ptr<GameObject> effect;
    Wired<RewardVoice> voice;
    Ptr<UIStandFigureR> currentSvtFigure, limitUpSvtFigure;
    Ptr<UICharaGraphTexture> nameRevealCard;
    Ref<ServantVoiceEntity> svtVoiceEntity;
    bool isSkipped = false;
    double figuresShownAt = 0;               // by a tap
    int32_t waiting = 0;                     // for so many pictures
    std::deque<std::function<void()>> pages; // still to be read, one for each tap
    HeldAssets effects{*this, [] {}};
    Show show;
    int32_t shows = 0; // tells what comes late from the present one
    std::string clip;
    ClickDelegate callbackFunc;
};
}
