#pragma once
// The player's favourite servant in his room: stands there, speaks when he is touched, and changes his looks.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/servant/servant_voice.h"

namespace game {
class MyRoomSvtControl;
class StandFigureBack;
class UICommonButton;
struct UserServantEntity;

class MyRoomFavourite : public BaseMonoBehaviour {
public:
    Wired<StandFigureBack> standFigureBack;
    Wired<MyRoomSvtControl> svtCtr;
    Wired<GameObject> svtTouch; // on the figure
    Wired<UICommonButton> voicePlayBtn, changeLimitBtn, moveBtnObj;
    Wired<GameObject> voicePlayEffect; // while he speaks

    void arrive(); // as a visit begins; with the player's option it is another one each time
    void showServant(int32_t svtId, std::function<void()> then); // instead of the favourite; 0: he comes back
    bool isSomebodyElse() const { return materialServantId != 0; }
    int32_t picture() const { return servant ? imageIdList[figureSvtDispIdx] : 0; }
    std::function<void(int32_t picture)> onPicture;                                 // of the one who is shown instead
    void takeForm(int32_t friendship, std::function<void()> then);                  // of then; -1: of now
    void Speak(VoiceList lines, std::string assetName, std::function<void()> then); // once it is said and read
    void Changed(); // the player has chosen somebody else, or other looks
    static void Choose(const UserServantEntity& next, std::function<void(const std::string&)> then);
    void show(bool isShown);
    float middle() const; // of the figure, in units from the middle of the screen
    void OnClickSvt();
    void OnClickChangeLimit(); // the next of his pictures and costumes
    void stopSvtVoice();
    void quit();
    COMPONENT(MyRoomFavourite)

private:
    Task appear(bool isByChance);
    Task bring(std::function<void()> then);
    Task change();
    Task draw();
    Task load();
    Task say(VoiceList lines, std::string assetName, std::function<void()> then);
    void find();
    void findVoices();
    void refreshButtons();
    void reportHeard(const std::string& label);
    void rememberPicture();
    int32_t materialServantId = 0; // who is shown instead of the favourite
    int32_t formFriendship = -1;
    Ref<UserServantEntity> servant;   // nothing: the player has none, or the one he has is away
    std::vector<int32_t> imageIdList; // pictures by ascension, then costumes
    size_t figureSvtDispIdx = 0;
    bool isShown = true, isLoading = false, isExistVoiceData = false;
    bool isHeroineReave = false; // the story has taken her away for now
};
}
