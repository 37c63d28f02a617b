/*
 * Plays a story whose text was changed at random places and counts how often the player reports
 * its end. The caller passes a text and a row of bytes to damaged, then gives the result to
 * DamagedStories::endsOf, which starts it and acts as an impatient reader, frame by frame, until
 * the end is told or the frames run out. The same bytes give the same damage, so a failing case
 * can be repeated.
 */
#pragma once
// For tests and fuzz targets: a story that uses most commands, damaged as a row of bytes says, and a reader who taps,
// answers and at last leaves.
#include "engine/scene/layout.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"

namespace game {
// The commands lean on one another through labels, flags and the character A, so a cut in one
// place leaves others pointing at something that is gone or changed.
inline constexpr std::string_view storyToDamage = R"([soundStopAll][scene 10000][fadein black 0.2][wait fade]
[bgm BGM_EVENT_2 0.5][wait se][se ba1 0.5][seLoop ba2][seStop ba2 0.1][voice 100_1][tVoice a b][wait tVoice]
[charaSet A 1001001 1 艾蓮][charaFadein A 0.4][wait charaFade A][charaMove A 100,50 0.3][wait charaMove A]
◆A｜艾蓮
你好，[%1]。[#烽火:ㄈㄥ][r][FFD98A]走吧[-][&他:她][image icon 1.5][line 3][servantName 100:a:b][k]
[flag n 1][branch far n 1][flagRandom r 1 3][menu near="一" far="二"]
§near
[font large center]大[speed 3]慢[align center][wt 0.3][page][clear][tapSkip far black]
§far
○1,2｜走
[flag n 2][messageShake 0.1 4 4 0.3][charaShake A 0.05 3 3 0.4][charaFace A 2][branch near]
○2｜留
[shake 0.05 5 5 0.3][flashin once 0.1 0.1 FF0000 00FF0080][wait flash][wipein blackUp 0.3 1][wait wipe][wipeOff]
●
[tdelay 0 0.5 1][charaRoll A 20][effect x 100,50][tdelay -][delay 1 0.5 1 se a][delayStop 1 1][delayStopAll]
[cameraMove 0.3 10,10 1.2][wait camera][cameraHome 0.2][cameraRoll 5 0,0][stretchin a 0.2 1.2][wait stretch]
[capture][captureRelease][pictureFrame cut][pictureFrame][distortionstart 1 1 0.5,0.5 0.5 0.1 10][blur 1 1][blurOff 1]
[communicationChara 1001002 1][communicationCharaStop][specialEffect flash 0][screen false 0 0 500 300]長[k][screen true]
[spriteMaskSet a][spriteMaskOff][advSet a][advPrepare b][advPlayAnimator c d][wait advPlayAnimator][advRelease]
[charaCutin A a 1][wait charaCut A][charaSpecialEffect A b][input name][notification normal 新章][input selectBranch]
[effectmessage a 1,1 0.5 1]字[effectmessage /][effectmessageStop][selectionUse][questMessageOverwrite a][revivalBranch a b]
[skip false][charaClear A][jump 0100000110][rewardSwitch true][endFade white]
§skip
[maskout black 0.2][wait mask][fadeout white 0.2][wait fade][end])";

// Four bytes for each change: where, and what is cut, copied or overwritten there.
inline std::string damaged(std::string text, std::string_view edits) {
    // The byte goes through uint8_t first: where char is signed, a value above 127 would otherwise
    // become a huge size_t.
    auto number = [&](size_t i) { return size_t(uint8_t(edits[i])); };
    // One to three bytes left over are ignored. An emptied text ends the loop, since its size
    // divides below.
    for (; edits.size() >= 4 && !text.empty(); edits.remove_prefix(4)) {
        // In a text longer than 300 bytes, the edit 1, 44, 10, 100 gives at = 300, from = 130 and
        // length = 1 + 36 = 37; as 100 lies between 96 and 191, those 37 bytes are copied in at
        // 300.
        auto at = (number(0) * 256 + number(1)) % text.size(), from = number(2) * 13 % text.size();
        auto length = 1 + number(3) % 64;
        // The fourth byte sets both the length and the kind of change. Lengths past the end are
        // clipped by erase and substr, and places count bytes, so a character of several bytes may
        // be split.
        if (number(3) < 96)
            text.erase(at, length);
        else if (number(3) < 192)
            text.insert(at, text.substr(from, length));
        else
            text[at] = edits[2];
    }
    return text;
}

// The members are initialised in the order they are declared, so the tree is built before the
// player is asked for.
struct DamagedStories {
    GameObject& scene =
        world().addRoot(&buildTree(readLayout("UIRoot\n  Script like=Story/ScriptManager\n", "Story"), "Story"));
    ScriptManager& player = *ScriptManager::Instance();
    DamagedStories() { player.Initialize(); }
    ~DamagedStories() { world().clear(); }

    int32_t endsOf(const std::string& text) { // how often the caller was told; 1 is right
        int32_t ends = 0;
        player.PlayLocal(ScriptManager::PlayMode::NORMAL, ScriptManager::StartMode::NONE, text, false, true, true,
                         false, {}, [&ends](bool) { ++ends; });
        // An hour of his time at most: no endless pause, circle or question holds him longer.
        for (int32_t frame = 0; frame < 9000 && ends == 0; ++frame) {
            // 9000 frames of 0.4 seconds make 3600 seconds, the hour named above.
            world().frame(0.4);
            player.messageManager->OnClickWindow();
            if (!player.menuMessageList.empty()) answer(frame);
            player.notificationDialog->OnClickClose();
            player.storyOpenDialog->OnClickClose();
            player.OnTouchFullScreen();
        }
        // One more frame after the end gives a second report the chance to be counted.
        world().frame(0.4);
        return ends;
    }

private:
    void answer(int32_t frame) {
        // The frame number walks through the answers, so a question asked again gets another one
        // in time: with three choices, frame 7 takes 1 and frame 8 takes 2. The list must not be
        // empty, as its size divides.
        auto chosen = frame % int32_t(player.menuMessageList.size());
        player.waitType.starts_with("menu") ? player.OnSelectMenu(chosen) : player.OnSelectSwitchCase(chosen);
    }
};
}
