#pragma once
// The voice of a guide: pieces of one or more lines for each occasion. Its figure's face follows the lines, and what it
// says stands in a balloon.
//
//     guide->setSvtVoice(taps, missions, purchases, sheet, svtId);
//     guide->setFigure(figure);
//     guide->playVoice([this] { faceNormal(); });
//
// Whoever plays something else first ends what is being said; its end isn't told then. An occasion without a piece is
// over at once where something waits for it: missions, single goods, draws.
#include "engine/scene/graph.h"
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/servant/servant_voice.h"

namespace game {
struct BoxGachaTalkEntity;
class SePlayer;
class UIStandFigureR;

struct BoxGachaTalkInfo { // what is said before a draw's prizes and after them; an empty id: nothing
    std::string beforeVoiceId, beforeTalkMessage, afterVoiceId, afterTalkMessage;
};

class EventSvtControl : public BaseMonoBehaviour {
public:
    Ptr<StateMachine> fsm; // hears "END_PLAY" when nobody else waits for the end
    float volume = 1;

    void setSvtVoice(VoiceList listRand, VoiceList listMission, VoiceList listShop, std::string assetName,
                     int32_t svtId);
    void setIndividualShopSvtVoice(VoiceList list, std::string assetName);
    void setBoxGachaSvtVoice(VoiceList list, std::string assetName);
    void SetOverwriteSvtVoice(VoiceList list, std::string assetName); // greetings of an event
    void setFigure(UIStandFigureR* figure);

    // These three give the first line's label, and nothing when nothing plays: then nobody is called back.
    std::string playVoice(Callback callback); // by chance, not the same twice in a row
    std::string playPurchaseVoice(int32_t svtId, Callback callback);
    std::string welcomeVoicePlay(int32_t eventId, int32_t svtId, Callback callback);
    void playMissionVoice(const List<std::string>& voiceIds, int32_t svtId, Callback callbackEnds);
    void shopIndividualPlayVoice(int32_t svtId, const List<std::string>& targetVoiceIds, Callback callback);
    std::vector<BoxGachaTalkInfo> SetBoxGachaTalkInfo(int32_t svtId, const BoxGachaTalkEntity& talkEntity) const;
    void boxGachaPlayVoice(const std::string& targetVoiceId, Callback callback); // without a balloon
    void stopVoice();
    bool isPlaying() const { return bool(player); }
    const std::string& sheet() const { return asstName; } // to be held while it may speak; empty: it has no voice

    void svtVoicePlay(); // the next line
    void destroyed() override { stopVoice(); }
    COMPONENT(EventSvtControl)

private:
    std::string say(VoiceLines piece);
    std::string startByChance(const VoiceList& pieces, int32_t svtId, Callback callback, bool avoidsLast);
    void startNamed(const VoiceList& pieces, const List<std::string>& ids, int32_t svtId, Callback callback);
    void showText(const ServantVoiceData& line);
    void EndPlay();

    VoiceList voiceListRand, voiceListMission, voiceListShop, voiceIndividualShopList, voiceListBoxGacha,
        voiceListOverwrite;
    VoiceLines lines; // that are being said
    size_t playCnt = 0;
    std::string asstName;
    int32_t svtId = 0, beforeVoiceIdx = -1;
    Ptr<UIStandFigureR> svtFigure;
    Ref<SePlayer> player;
    Callback callback_;
    std::shared_ptr<void> Talkdata; // what is said, in its balloon
    bool isEventGacha = true;       // this piece may have one
};
}
