/*
 * Checks the sound system from the outside, against sheets made on the spot. The fixture writes
 * tones into nested archives in the asset cache, starts the managers on one object and then steps
 * the world by hand while a test asks for sounds. Sheets have to be added before start(), which
 * writes the list that names them. Callbacks append words to one string, so a test can compare who
 * was answered and in what order, while volumes are read from the sources themselves.
 */
#include "engine/core/test_log.h"
#include "engine/device/files.h"
#include "engine/sound/write_ogg.h"
#include "game/assets/asset_list.h"
#include "game/assets/asset_manager.h"
#include "game/assets/asset_storage_cache.h"
#include "game/common/android_util.h"
#include "game/common/option_manager.h"
#include "game/masterdata/test_tables.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/sound/audio_library.h"
#include "game/sound/reward_voice.h"
#include "game/sound/sound_logger.h"
#include "game/sound/sound_manager.h"
#include <gmock/gmock.h>
#include <zip.h>

using namespace game;
using testing::ElementsAre;
using SystemSe = SeManager::SystemSeKind;
using CueType = SoundManager::CueType;

// Two values for each moment, for two channels: 0.2 seconds are 1600 moments at 8000 a second, so
// 3200 values.
static std::string tone(double seconds) {
    return writeOgg(std::vector<float>(size_t(seconds * 8000) * 2, 0.5f), 8000, {});
}
// The path is the same for each call, and ZIP_TRUNCATE drops what the last one left. Nested calls
// still work, because an inner pack() has returned its bytes before the outer one opens the file.
static std::string pack(const std::vector<std::pair<std::string, std::string>>& parts) {
    auto path = files::dataFolder() / "pack.zip";
    auto archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (auto& [name, content] : parts)
        zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    // libzip reads the buffers only here, as zip_source_buffer makes no copy. The parts must live
    // until then, and the file can't be read back earlier.
    zip_close(archive);
    return files::read(path).value();
}

// A game with two built-in cues and a cache that holds some sheets with two cues each: one second, and a fifth of one.
class Sound : public testing::Test {
protected:
    GameObject* boot = nullptr;
    SoundManager* sounds = nullptr;
    std::string list = "@1\n", said;

    Sound() {
        auto content = files::dataFolder() / "content";
        setenv("CLIENT_CONTENT", content.c_str(), 1);
        files::write(content / "sound/VDR.acf", R"({"DspBusSetting_0": {"volume": 1}})");
        // The text file is there to be passed over: only the .ogg entries may become cues.
        files::write(content / "sound/ResourceSound.acb.bytes",
                     pack({{"sy1.ogg", tone(1)}, {"sy2.ogg", tone(1)}, {"sy4.ogg", tone(0.1)}, {"notes.txt", "?"}}));
    }
    ~Sound() override { world().clear(); }

    // Makes an archive of two archives. The .acb part holds the cue of one second and the short
    // one, the .awb part a third cue of two seconds, which is how a test can tell ACB_ONLY from
    // ALL.
    void addSheet(const std::string& name, const std::string& folder = "") {
        auto cues = pack({{name + ".ogg", tone(1)}, {name + "_short.ogg", tone(0.2)}});
        addFile(folder + name, pack({{name + ".acb", cues}, {name + ".awb", pack({{name + "_long.ogg", tone(2)}})}}));
    }
    void addFile(const std::string& path, const std::string& bytes) {
        auto name = "Audio/" + path + ".cpk.bytes";
        list += "v1,SYSTEM,1,1," + name + "\n";
        std::ranges::replace(name, '/', '@');
        files::write(AssetStorageCache::GetPath() + AndroidUtil::ConvertFileNameIfNeed(name), bytes);
    }
    void start() {
        files::write(AssetStorageCache::GetPath() + AndroidUtil::ConvertFileNameIfNeed("AssetStorage.txt"),
                     DidAviZerevEvoz::CatGame8(AssetDataListInfo::withChecksum(list)));
        world().isStepped = true;
        boot = &world().addRoot(new GameObject("boot"));
        boot->add<AssetManager>().Initialize();
        boot->get<AssetManager>()->InitializeAssetStorage();
        sounds = &boot->add<SoundManager>();
        boot->add<BgmManager>();
        boot->add<SeManager>();
        // The asset list has to be read before the sound managers are initialized, since sheets
        // are looked up in it.
        waitFor([&] { return boot->get<AssetManager>()->IsInitializeAssetStorage(); });
        SoundManager::initialize();
    }
    // Counts as a request of its own, so the sheet stays until the test releases it or reboots.
    void load(const std::string& name) {
        bool isLoaded = false;
        sounds->LoadAudioAssetStorage(name, [&] { isLoaded = true; }, CueType::ALL);
        waitFor([&] { return isLoaded; });
    }
    // Steps in tiny frames so that hardly any game time passes while a load is under way. After
    // two seconds of the world's real time it gives up. A failed ASSERT_TRUE leaves only this
    // function, and the test goes on with the failure noted.
    static void waitFor(const std::function<bool()>& condition) {
        for (double end = world().clock.realTime + 2; !condition() && world().clock.realTime < end;) {
            if (world().clock.isHeld()) std::this_thread::sleep_for(std::chrono::microseconds(100));
            world().frame(0.001);
        }
        ASSERT_TRUE(condition());
    }
    static void pass(double seconds) { // ten frames a second
        // Adding 0.5 rounds to the nearest count, so a product a hair below 3 still gives three
        // frames.
        for (int32_t i = 0; i < int32_t(seconds * 10 + 0.5); ++i) world().frame(0.1);
    }
    std::function<void()> say(std::string word) {
        return [this, word] { said += word + " "; };
    }
    // Empties the string as well, so that the next check sees only what was said since.
    std::string takeSaid() { return std::exchange(said, ""); }
};

// ---- sheets
TEST_F(Sound, ASheetStaysUntilEachRequestHadItsRelease) {
    addSheet("SE");
    start();
    // Two requests make the count 2, though the sheet is loaded once. The first release below
    // leaves 1 and the cues stay; the second leaves 0 and they go.
    sounds->LoadAudioAssetStorage("SE", say("first"), CueType::ALL);
    sounds->LoadAudioAssetStorage("SE", say("second"), CueType::ALL); // by the same load, which may be quick
    waitFor([&] { return said.find("second") != std::string::npos; });
    EXPECT_EQ(takeSaid(), "first second ");
    EXPECT_THAT(sounds->GetCueList("SE"), ElementsAre("SE", "SE_short", "SE_long"));
    EXPECT_EQ(sounds->GetCueSheet("SE_long"), "SE");
    // Ids count from 0 in the order of the archive, so the second cue has 1. An unknown cue gives
    // an empty CueInfo instead of an error.
    EXPECT_EQ(sounds->GetCueInfo("SE", "SE_short").id, 1);
    EXPECT_EQ(sounds->GetCueInfo("SE", "none").name, "");
    SoundManager::releaseAudioAssetStorage("SE");
    EXPECT_TRUE(sounds->IsExistsSound("SE", "SE"));
    SoundManager::releaseAudioAssetStorage("SE");
    EXPECT_FALSE(sounds->IsExistsSound("SE", "SE"));
    EXPECT_FALSE(sounds->GetCueList("SE"));

    sounds->LoadAudioAssetStorage("SE", say("loaded"), CueType::ACB_ONLY);
    waitFor([&] { return !said.empty(); });
    // Without the wave bank SE_long is absent, which leaves SE and SE_short.
    EXPECT_EQ(sounds->GetCueList("SE").size(), 2);
}

TEST_F(Sound, ReleasesWhileASheetIsOnItsWay) {
    addSheet("SE");
    start();
    // The release takes the count back to 0 before the load is through. The caller must still be
    // answered, but the finished sheet may not be kept.
    sounds->LoadAudioAssetStorage("SE", say("dropped"), CueType::ALL);
    sounds->ReleaseAudioAssetStorage("SE");
    waitFor([&] { return !said.empty(); });
    EXPECT_EQ(takeSaid(), "dropped ");
    EXPECT_FALSE(sounds->GetCueList("SE"));

    // Here the count goes 1, 0, 1. The second request has to win over the release between them,
    // whether the first load is still running or already done.
    sounds->LoadAudioAssetStorage("SE", say("one"), CueType::ALL); // which may be there at once
    sounds->ReleaseAudioAssetStorage("SE");
    sounds->LoadAudioAssetStorage("SE", say("two"), CueType::ALL);
    waitFor([&] { return said.find("two") != said.npos; });
    EXPECT_EQ(takeSaid(), "one two ");
    EXPECT_TRUE(sounds->IsExistsSound("SE", "SE"));

    // Clears the request left from above, so that the next load starts from nothing. Then "old"
    // and "new" belong to two separate loads of one sheet: both callers are answered, yet the
    // sheet may be in the library only once.
    SoundManager::reboot();
    sounds->LoadAudioAssetStorage("SE", say("old"), CueType::ALL);
    SoundManager::reboot(); // forgets it
    sounds->LoadAudioAssetStorage("SE", say("new"), CueType::ALL);
    waitFor([&] { return said.find("old") != said.npos && said.find("new") != said.npos; });
    EXPECT_EQ(sounds->AudioLibraryComp()->sheets().size(), 2); // with the built-in one
}

TEST_F(Sound, AGuideGreetsNobodyWhoHasGoneOn) {
    addSheet("ChrVoice_7");
    start();
    TestTables tables;
    tables.fill<ServantVoiceMaster>(R"([{"id":7,"voicePrefix":0,"type":15,"scriptJson":[]}])");
    auto& guide = boot->add<RewardVoice>();
    for (bool hasGoneOn : {false, true}) {
        bool isGreeted = false;
        guide.LoadGuide(7, 0, [&] { isGreeted = true; });
        if (hasGoneOn) guide.Finish();
        // Waits for the sheet the guide needs. Without this the check for a greeting that must not
        // come could pass merely because it was made too soon.
        load("ChrVoice_7");
        for (int32_t i = 0; i < 5; ++i) world().frame(0.001); // time to open her mouth
        EXPECT_EQ(isGreeted, !hasGoneOn);
        guide.Stop();
        sounds->ReleaseAudioAssetStorage("ChrVoice_7");
    }
}
TEST_F(Sound, WhatIsMissingOrDamagedStillAnswers) {
    // Two depths of damage: Broken can't be opened at all, while Empty opens and holds an .acb
    // that is no archive.
    addFile("Broken", "no archive");
    addFile("Empty", pack({{"Empty.acb", "no sheet"}}));
    start();
    for (auto name : {"None", "ResourceSound"}) {
        sounds->LoadAudioAssetStorage(name, say(name), CueType::ALL);
        // No frame has run since the request, so the answer must come from within the call. That
        // holds for a sheet that isn't listed as well as for the one that is always loaded.
        EXPECT_EQ(takeSaid(), std::string(name) + " "); // at once
        sounds->ReleaseAudioAssetStorage(name);
    }
    // The release in the loop must not have taken the built-in sheet away.
    EXPECT_TRUE(sounds->IsExistsSound("ResourceSound", "sy1"));
    EXPECT_FALSE(sounds->IsExistsSound("ResourceSound", "notes"));
    // load() returns in time only if the callback runs, so these two lines also check that a
    // damaged sheet answers.
    load("Broken");
    load("Empty");
    EXPECT_FALSE(sounds->GetCueList("Broken"));
    EXPECT_FALSE(sounds->GetCueList("Empty"));
    EXPECT_NE(takeLog().find("the cue sheet Empty can't be read"), std::string::npos);
}

// The cue is what follows the first underscore, except that a name beginning with NP_ is kept
// whole. B050 and B810 lead to the Ultimar sheet, but B0501 doesn't, so the last part must match
// in full and not just by its beginning. An empty second part, as in "100100__0_H010", leads to
// ChrVoice.
TEST(SoundNames, VoicesAndArchives) {
    struct {
        const char *name, *sheet, *cue;
    } cases[] = {
        {"NP_100100_1", "Ultimar_100100", "NP_100100_1"}, {"NP_100100", "", "NP_100100"},
        {"100100_0_B050", "Ultimar_100100", "0_B050"},    {"100100_0_B810", "Ultimar_100100", "0_B810"},
        {"100100_0_B010", "Servants_100100", "0_B010"},   {"100100_0_B0501", "Servants_100100", "0_B0501"},
        {"100100__0_H010", "ChrVoice_100100", "_0_H010"}, {"100100", "", ""},
    };
    for (auto& [name, sheet, cue] : cases) {
        EXPECT_EQ(SoundManager::getCharaVoiceAssetName(name), sheet) << name;
        EXPECT_EQ(SoundManager::getCharaVoiceFileName(name), cue) << name;
    }
    // A sheet may lie in either folder, so both paths are offered, the plain one first.
    EXPECT_THAT(SoundManager::getDownloadAssetNames("A"), ElementsAre("Audio/A.cpk.bytes", "Audio/Bgm/A.cpk.bytes"));
    EXPECT_EQ(SoundManager::getAssetName("ba12"), "Battle");
    EXPECT_EQ(SoundManager::getAssetName("sy1"), "");
    // No world is set up in this test. Playing without a manager gives an empty player and doesn't
    // fail.
    EXPECT_FALSE(SoundManager::playSe("no manager"));
}

// ---- effects
TEST_F(Sound, InterfaceSoundsTakeTurns) {
    start();
    auto first = SeManager::PlaySystemSe(SystemSe::DECIDE);
    EXPECT_TRUE(first->IsPlaying());
    auto second = SeManager::PlaySystemSe(SystemSe::CANCEL);
    EXPECT_EQ(second->cueName, "sy2");
    auto meter = SeManager::PlaySystemSe(SystemSe::METER);
    // DECIDE, CANCEL and METER hold three players, so the fourth sound takes the first one's and
    // the fifth the second one's. The sixth would reach METER, but a loop keeps its player, and
    // the turn goes back to the first.
    EXPECT_EQ(SeManager::PlaySystemSe(SystemSe::DECIDE), first); // cuts the oldest
    EXPECT_EQ(SeManager::PlaySystemSe(SystemSe::DECIDE), second);
    EXPECT_EQ(SeManager::PlaySystemSe(SystemSe::DECIDE), first); // passes over the loop
    pass(1.5);
    EXPECT_TRUE(meter->IsPlaying());
    EXPECT_FALSE(first->IsPlaying());
    // Muting ends even the loop. A sound asked for while muted still gets a player, which just
    // doesn't play.
    SeManager::SetMute(true);
    EXPECT_FALSE(meter->IsPlaying());
    EXPECT_FALSE(SeManager::PlaySystemSe(SystemSe::DECIDE)->IsPlaying());
}

TEST_F(Sound, SoundsShareThePool) {
    addSheet("SE");
    addSheet("Battle");
    addSheet("More");
    start();
    SoundManager::initializeAssetStorage();
    waitFor([&] { return !sounds->IsBusy(); });
    EXPECT_TRUE(SeManager::IsDownloadFile("Se/SE_short"));
    load("Battle");
    load("More");

    // Starting a cue that is already playing ends the earlier one, whose callback runs then.
    auto first = SoundManager::playSe("SE", say("cut"));
    pass(0.1);
    SoundManager::playSe("SE", say("second")); // the same cue again
    pass(0.1);
    EXPECT_EQ(takeSaid(), "cut ");
    EXPECT_FALSE(first->IsBusy());
    // With the second "SE" these seven make eight sounds at once, which fills the pool. The voice
    // after them has to wait, so it is still busy after half a second although its cue lasts only
    // 0.2. It gets its turn when "second" ends, and is over soon after.
    for (auto cue : {"SE_long", "Battle", "Battle_long", "More", "More_long", "sy1", "sy2"}) SoundManager::playSe(cue);
    pass(0.1);
    auto ninth = SoundManager::playVoice("Battle", "Battle_short", 1, say("ninth"));
    pass(0.5);
    EXPECT_TRUE(SoundManager::isBusyVoice(""));
    SoundManager::stopVoice("Battle", "", 0); // nobody is meant
    EXPECT_TRUE(ninth->IsBusy());
    pass(0.8); // the shorter ones end
    EXPECT_EQ(takeSaid(), "second ninth ");
    // The cues of two seconds are still playing here, and this must end them too.
    SoundManager::stopSe(0);
    pass(0.1);
    EXPECT_FALSE(SoundManager::isBusySe(""));
    EXPECT_FALSE(SoundManager::playSe("unknown"));
}

TEST_F(Sound, EffectsFadeAndEndOnce) {
    addSheet("SE");
    start();
    load("SE");
    SoundManager::SetSeMasterVolume(0.5f);
    // Full volume is 0.8 times the master's 0.5, so 0.4. Half of the one-second fade gives the 0.2
    // expected below.
    auto player = SoundManager::playSe("SE", "SE_long", 0.8f, 1.0f, say("end"));
    SoundManager::setPitchSe("SE_long", 1200);
    EXPECT_EQ(SoundManager::getPitchSe("SE_long"), 1200);
    pass(0.2); // the source is there, and the fade has begun
    auto volume = [&] {
        // Index 3 is the source this effect plays on; the effect itself has no way to ask for the
        // volume heard.
        return SeManager::Instance()->gameObject().child("SePlayerObject")->allBelow<SoundSource>()[3]->volume();
    };
    EXPECT_FLOAT_EQ(volume(), 0);
    pass(0.5);
    EXPECT_NEAR(volume(), 0.2, 0.001);
    // Fades from the 0.2 reached so far, not from full volume. The first frame only begins the
    // fade, so three frames count 0.2 of 0.5 seconds: 0.2 * 0.6 = 0.12. Had the later StopSe(2)
    // been obeyed, it would be 0.18.
    player->StopSe(0.5f);
    EXPECT_FALSE(player->ChangeVolume(1, 0));
    player->StopSe(2); // ignored
    pass(0.3);
    EXPECT_NEAR(volume(), 0.12, 0.001);
    EXPECT_EQ(takeSaid(), "");
    pass(0.4);
    EXPECT_EQ(takeSaid(), "end ");

    auto loop = SoundManager::playSeLoop("SE_short");
    pass(1);
    // The cue lasts 0.2 seconds, so only a loop can be busy after a whole one.
    EXPECT_TRUE(loop->IsBusy());
    SeManager::PauseSe(true);
    loop->StopSe(0); // a paused one gives its source back in working order
    SoundManager::playSe("SE_short", say("again"));
    pass(0.5);
    EXPECT_EQ(takeSaid(), "again ");
    // Neither of these is ever heard, but both callers get their answer. The one stopped by hand
    // comes first, although it was asked for later.
    SoundManager::playSe("SE", "missing", 1, say("silent"));
    SoundManager::playSe("SE_short", say("unheard"))->StopSe(0);
    pass(0.3);
    EXPECT_EQ(takeSaid(), "unheard silent ");
}

// ---- music
class Music : public Sound {
protected:
    BgmManager& music() { return *BgmManager::Instance(); }
    std::string heard() { // cue and volume of both sources that play
        std::string text;
        for (auto source : boot->allBelow<SoundSource>()) {
            // Music plays on sources of the boot object itself. Those of effects and voices lie on
            // objects below it and are left out.
            if (&source->gameObject() == boot && source->IsPlaying())
                text += source->cueName + " " + std::to_string(int32_t(source->volume() * 100 + 0.5f)) + " ";
        }
        return text;
    }
    void startWithMusic(std::initializer_list<const char*> names) {
        for (auto name : names) addSheet(name, "Bgm/");
        start();
    }
    // playBgm() returns before the sheet is there, so the volumes can be checked only after the
    // wait.
    void play(const std::string& name, float fade = 0) {
        SoundManager::playBgm(name, 1, fade);
        waitFor([&] { return !SoundManager::isLoadingBgm(name); });
        world().frame(0.001); // a fade begins to count with the next frame
    }
};

TEST_F(Music, FadesFromOnePieceToTheNext) {
    startWithMusic({"A", "B"});
    SoundManager::SetBgmMasterVolume(0.5f);
    play("A");
    EXPECT_EQ(heard(), "A 50 ");
    // Halfway through the 0.4 seconds each piece has half of the master's 50, hence 25 and 25.
    play("B", 0.4f);
    pass(0.2);
    EXPECT_EQ(heard(), "A 25 B 25 ");
    pass(0.3);
    EXPECT_EQ(heard(), "B 50 ");
    // Asking for the piece that already plays changes only its volume: 0.5 * 0.5 gives 25.
    SoundManager::playBgm("B", 0.5f);
    EXPECT_EQ(heard(), "B 25 ");
    // Sets what is heard, with the master volume included, so the piece's own volume becomes 0.1 /
    // 0.5 = 0.2.
    music().PlayerVolume(0.1f);
    EXPECT_FLOAT_EQ(music().BgmVolume(), 0.2f);
    pass(1); // it ended and began again
    EXPECT_EQ(heard(), "B 10 ");
    // The callback runs within the call, and the piece no longer counts as playing, while its
    // sound still takes 0.2 seconds to fade.
    SoundManager::fadeoutBgm(0.2f, say("faded"));
    EXPECT_EQ(takeSaid(), "faded ");
    EXPECT_FALSE(SoundManager::isPlayBgm("B"));
    EXPECT_EQ(heard(), "B 10 ");
    pass(0.3);
    EXPECT_EQ(heard(), "");
    play("A");
    SoundManager::fadeoutBgm(0); // at once
    EXPECT_EQ(heard(), "");
}

TEST_F(Music, JinglesHandBackToTheMusic) {
    startWithMusic({"A", "B", "J"});
    play("A");
    SoundManager::playJingle("J_short", say("unknown")); // no sheet is named like it
    EXPECT_EQ(takeSaid(), "unknown ");
    EXPECT_EQ(heard(), "A 100 ");

    load("J");
    // Found this time, because a loaded sheet has the cue. The music is silent as long as the
    // jingle lasts.
    SoundManager::playJingle("J_short", 0.5f, say("over"));
    EXPECT_EQ(heard(), "J_short 50 ");
    SoundManager::playBgm("B"); // for later
    // A new jingle ends the one before it, whose caller hears of it at once. B, asked for in the
    // meantime, must follow the last jingle in place of A.
    SoundManager::playJingle("J", say("stopped"));
    EXPECT_EQ(takeSaid(), "over ");
    SoundManager::stopJingle();
    EXPECT_EQ(takeSaid(), "stopped ");
    waitFor([&] { return heard() == "B 100 "; });
    SoundManager::playJingle("J_short");
    // A muted jingle runs on at volume 0 and ends in its time. The music after it stays silent but
    // is remembered, so B sounds as soon as the mute is lifted.
    BgmManager::SetMute(true);
    SoundManager::SetBgmMasterVolume(0.5f);
    EXPECT_EQ(heard(), "J_short 0 ");
    pass(0.3);
    EXPECT_EQ(heard(), "");
    EXPECT_TRUE(SoundManager::isPlayBgm("B"));
    BgmManager::SetMute(false);
    EXPECT_EQ(heard(), "B 50 ");
}

TEST_F(Music, OnlyWhatIsStillWantedBegins) {
    startWithMusic({"A", "B"});
    SoundManager::playBgm("A");
    // The load goes on after the stop. When it is done, A must not begin, since nobody wants it
    // any more.
    SoundManager::stopBgm();
    waitFor([&] { return !sounds->IsBusy(); });
    pass(0.2);
    EXPECT_EQ(heard(), "");
    // Both sheets are loaded, in whatever order they arrive, but only the last request may be
    // heard.
    SoundManager::playBgm("B");
    SoundManager::playBgm("A");
    waitFor([&] { return !sounds->IsBusy(); });
    EXPECT_EQ(heard(), "A 100 ");
    SoundManager::playBgm("Missing");
    EXPECT_FALSE(SoundManager::isPlayBgm(""));
    EXPECT_FALSE(sounds->ExistsAssetNameCounter("Missing")); // the next request tries again
}

TEST_F(Music, KeepsTheLatestSheets) {
    startWithMusic({"A", "B", "C", "D", "E", "F"});
    // Playing A again makes B the one unused for longest: B, A, C, D, E. Five sheets are kept, so
    // F, the sixth, pushes out B and not A.
    for (auto name : {"A", "B", "A", "C", "D", "E"}) play(name);
    EXPECT_TRUE(sounds->IsExistsSound("B", "B"));
    play("F");
    EXPECT_FALSE(sounds->IsExistsSound("B", "B"));
    EXPECT_TRUE(sounds->IsExistsSound("A", "A"));
    SoundManager::reboot();
    EXPECT_EQ(sounds->AudioLibraryComp()->sheets().size(), 1);
    EXPECT_EQ(heard(), "");
}

// ---- whoever waits for something
TEST_F(Music, EveryCallerHearsOneEnd) {
    // Each of these makes a question: a function that takes a callback and starts something that
    // has to call it.
    auto loads = [](const char* name) {
        return [=](const Callback& tell) { SoundManager::loadAudioAssetStorage(name, tell, CueType::ALL); };
    };
    auto fetches = [](const char* name) {
        return [=](const Callback& tell) { SoundManager::downloadAudioAssetStorage(name, tell, CueType::ALL); };
    };
    auto plays = [](const char* name) { return [=](const Callback& tell) { SoundManager::playSe(name, tell); }; };
    auto playsOf = [](const char* sheet, const char* name) {
        return [=](const Callback& tell) { SoundManager::playSe(sheet, name, 1, tell); };
    };
    auto says = [](const char* name) { return [=](const Callback& tell) { SoundManager::playVoice(name, tell); }; };
    auto saysOf = [](const char* sheet, const char* name) {
        return [=](const Callback& tell) { SoundManager::playVoice(sheet, name, 1, tell); };
    };
    auto cutsIn = [](const char* name) { return [=](const Callback& tell) { SoundManager::playJingle(name, tell); }; };
    auto fades = [](const char* music) {
        return [=](const Callback& tell) {
            // The fade is asked for with music just requested or with none at all; both have to
            // answer.
            music ? SoundManager::playBgm(music) : SoundManager::stopBgm();
            SoundManager::fadeoutBgm(0.1f, tell);
        };
    };
    const std::vector<std::pair<std::string, std::function<void(const Callback&)>>> anywhere = {
        {"a sound", plays("A_short")},        {"no such sound", plays("none")},
        {"a sheet's", playsOf("A", "A")},     {"not the sheet's", playsOf("A", "none")},
        {"no sheet's", playsOf("None", "A")}, {"of nothing", playsOf("", "")},
        {"a line", says("A_short")},          {"no such line", says("none")},
        {"a sheet's line", saysOf("A", "A")}, {"no sheet's line", saysOf("None", "none")},
        {"a jingle", cutsIn("A_short")},      {"no such jingle", cutsIn("None")},
        {"music fades", fades("A")},          {"none fades", fades(nullptr)},
    };
    auto all = anywhere;
    all.insert(all.end(), {{"a sheet", loads("B")},
                           {"no sheet", loads("None")},
                           {"a download", fetches("B")},
                           {"no download", fetches("None")}});

    startWithMusic({"A", "B"});
    std::map<std::string, int32_t> ends;
    auto ask = [&](auto& questions, const std::string& when, const std::function<void()>& then) {
        for (auto& [what, question] : questions) {
            // A map's entries stay where they are when others are added. A callback that comes
            // late or twice still finds its own count, and the check at the end sees it.
            auto& heard = ends[what + when];
            question([&] { ++heard; });
            then();
            // Stops at the first answer, or after 200 frames without one.
            for (int32_t i = 0; i < 200 && !heard; ++i) {
                std::this_thread::sleep_for(std::chrono::microseconds(100));
                world().frame(0.1);
            }
        }
    };
    for (auto& [when, then] : std::initializer_list<std::pair<const char*, std::function<void()>>>{
             {"", [] {}}, {", stopped", SoundManager::stopAll}, {", in a new start", SoundManager::reboot}}) {
        // Each round begins with A loaded. In the last one, reboot() takes it away after the first
        // question, so the others are asked without it.
        load("A");
        ask(all, when, then);
    }
    world().clear();
    // With the world cleared, only the static calls in the shorter table are asked.
    ask(anywhere, ", without a manager", [] {});
    for (auto& [what, count] : ends) EXPECT_EQ(count, 1) << what;
}

// ---- the log
TEST(SoundLogger, ShowsTheNewestFirst) {
    auto& voices = SoundLogger::Instance().voiceLog;
    EXPECT_EQ(SoundLogger::getLogVoice(), "--------");
    EXPECT_FALSE(SoundLogger::isValidLatest(voices));
    // Five entries are kept, so "1" drops out. The newest is marked with ">", and "6", logged as
    // failed, gets ":NG".
    for (auto cue : {"1", "2", "3", "4", "5", "6"}) SoundLogger::addLogVoice("S", cue, *cue != '6');
    EXPECT_EQ(SoundLogger::getLogVoice(), ">S/6 :NG\n S/5 \n S/4 \n S/3 \n S/2 \n");
    EXPECT_FALSE(SoundLogger::isValidLatest(voices));
    SoundLogger::addLogBgm("S", "B", true);
    EXPECT_EQ(SoundLogger::getLogBgm(), ">S/B \n --------\n");
}
