/*
 * Runs MovieFileMerge against a test server that offers a small movie, split anew for each test.
 * The fixture writes the content, splits it, publishes the list and the parts and initializes the
 * component. The tests then drive its tasks frame by frame, damage files, fill the disk or cancel,
 * and look at progress, dialogs, requests and what lies on the disk.
 */
#include "engine/device/files.h"
#include "game/assets/movie_file_merge.h"
#include "game/assets/test_storage.h"

using namespace game;

struct Movies : testing::Test {
    static constexpr auto Parts = 3;
    RecordedUi ui;
    TestServer server{"", [](const wire::Fields&) { return Value(); }};
    MovieFileMerge& movies = world().addRoot(new GameObject("hub")).add<MovieFileMerge>();
    files::Path published = files::dataFolder() / "published/opening";
    // The two slashes at the end make the tests go through the trimming of addresses.
    std::string content, url = server.address() + "/movie/opening//";

    Movies() {
        NetworkManager::Initialize();
        MovieFileMerge::Delete(); // a test before this one may have fetched it whole
        // 2 × 1,048,576 + 1 bytes make three parts, the last of a single byte, so a short part is
        // covered as well.
        for (int32_t i = 0; i < 2 * FileMergeAndSplit::SplitSize + 1; ++i) content += char(i * 31 + i / 251);
        files::write(files::dataFolder() / "opening.usm", content);
        FileMergeAndSplit::Split(files::dataFolder() / "opening.usm", files::dataFolder() / "published");
        publish("PathCRC");
        for (auto& part : files::list(published / "SplitFile")) publish("SplitFile/" + part.filename().string());
        movies.Initialize(url);
    }
    ~Movies() override { world().clear(); }

    void publish(const std::string& name) { server.file("/movie/opening/" + name, *files::read(published / name)); }
    files::Path local(const std::string& name) { return files::Path(movies.GetLocalFolderPath()) / name; }
    // Runs a task to its end, or until the player is asked.
    void run(Task task) {
        auto id = movies.run(task);
        runOn(id);
    }
    void runOn(uint32_t id) {
        // Kept so that a test can answer a dialog and then let the same task go on.
        running = id;
        auto asked = ui.dialogs.size();
        auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        // A new dialog ends the loop too, because a task that waits for the player wouldn't end by
        // itself.
        while (world().jobs.isRunning(id) && ui.dialogs.size() == asked) {
            world().frame(0.1);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            ASSERT_LT(std::chrono::steady_clock::now(), deadline) << "it never ends";
        }
    }
    size_t downloads() const { return server.requests().size(); }
    uint32_t running = 0;
};

TEST_F(Movies, ComeInPartsAndBecomeOneFile) {
    EXPECT_FALSE(movies.ExistCRCCheckedMovieFile(url));
    run(movies.CRCDownloadAndCheck());
    EXPECT_FALSE(movies.IsCRCMatch());
    // Counted in full parts: 3,145,728 bytes, though the content has 2,097,153.
    EXPECT_EQ(movies.GetDownloadSize(), Parts * 1'048'576.0);
    EXPECT_EQ(movies.GetTotalRequireSize(), 2 * Parts * 1'048'576.0);
    run(movies.DownloadMovie());
    EXPECT_EQ(movies.GetDownloadProgress(), 1);
    EXPECT_FALSE(movies.IsDownload());
    run(movies.Merge());
    EXPECT_FALSE(movies.IsMergeError());
    EXPECT_EQ(movies.GetMergeProgress(), 1);
    EXPECT_TRUE(movies.IsCRCMatch());
    EXPECT_TRUE(movies.ExistCRCCheckedMovieFile(url));
    // The movie alone is left; the list and the folder of parts went after the match.
    EXPECT_EQ(files::list(movies.GetLocalFolderPath()), std::vector{local("opening.usm")});
    EXPECT_EQ(files::read(local("opening.usm")), content);
    // One request for the list and one for each part.
    EXPECT_EQ(downloads(), 1 + Parts);

    // Neither address names a movie, so both calls must leave this one in place.
    MovieFileMerge::Delete(url + "..");
    MovieFileMerge::Delete("");
    EXPECT_TRUE(movies.ExistCRCCheckedMovieFile(url));
    MovieFileMerge::Delete(url);
    EXPECT_FALSE(movies.ExistCRCCheckedMovieFile(url));
}

TEST_F(Movies, OnlyWhatIsMissingOrDamagedIsFetchedAgain) {
    run(movies.CRCDownloadAndCheck());
    run(movies.DownloadMovie());
    files::write(local("SplitFile/2.opening"), "damaged");
    movies.Initialize(url);
    run(movies.CRCDownloadAndCheck());
    EXPECT_EQ(movies.GetDownloadSize(), 1'048'576);
    run(movies.DownloadMovie());
    // Two fetches of the list, three parts the first time and the damaged one again: 6.
    EXPECT_EQ(downloads(), 2 + Parts + 1);
    // Taken away after the check, so the join itself meets the gap and must leave no movie file
    // behind.
    files::remove(local("SplitFile/3.opening"));
    run(movies.Merge());
    EXPECT_TRUE(movies.IsMergeError());
    EXPECT_FALSE(files::read(local("opening.usm")));
}

TEST_F(Movies, AFailureAsksThePlayerAndTheSamePartIsTriedAgain) {
    run(movies.CRCDownloadAndCheck());
    // The request succeeds but the checksum differs, which leads to the player's dialog.
    server.file("/movie/opening/SplitFile/2.opening", "something else");
    run(movies.DownloadMovie());
    ASSERT_EQ(ui.dialogs.size(), 1);
    EXPECT_EQ(ui.dialogs[0].dialog, NetworkUi::Dialog::Retry);
    EXPECT_NE(takeLog().find("check sum error"), std::string::npos);
    // Part 1 came and part 2 didn't count, hence 1 of 3.
    EXPECT_FLOAT_EQ(movies.GetDownloadProgress(), 1.f / Parts);

    publish("SplitFile/2.opening");
    ui.answer(true);
    // The content is right again, but the next request fails in another way, so the same part asks
    // a second time.
    server.failNext(TestServer::Fault::Status500);
    ui.isStarting = true;
    runOn(running);
    ASSERT_EQ(ui.dialogs.size(), 2);
    EXPECT_EQ(ui.dialogs[1].dialog, NetworkUi::Dialog::RetryBoot);
    EXPECT_NE(takeLog(), "");
    ui.answer(true);
    runOn(running);
    EXPECT_FALSE(movies.IsDownload());
    EXPECT_EQ(movies.GetDownloadProgress(), 1);
}

TEST_F(Movies, JoiningNeedsRoomForAllParts) {
    run(movies.CRCDownloadAndCheck());
    run(movies.DownloadMovie());
    // One byte short: 3,145,727 free where three parts need 3,145,728.
    TestDisk disk(Parts * FileMergeAndSplit::SplitSize - 1);
    run(movies.Merge());
    EXPECT_TRUE(movies.IsMergeError());
    ASSERT_EQ(ui.dialogs.size(), 1);
    EXPECT_EQ(ui.dialogs[0].dialog, NetworkUi::Dialog::Error);
    EXPECT_EQ(takeLog(), "Disk full\n");
    // Exactly enough passes, as Merge compares with less-than. The parts are still there, so
    // joining again needs no download.
    disk.freeBytes = Parts * FileMergeAndSplit::SplitSize;
    run(movies.Merge());
    EXPECT_TRUE(movies.IsCRCMatch());
}

TEST_F(Movies, ACancelledDownloadKeepsWhatCame) {
    run(movies.CRCDownloadAndCheck());
    // Started without run(), which would go on to the end; this way the cancel can come once the
    // first part is counted.
    auto id = movies.run(movies.DownloadMovie());
    while (movies.GetDownloadProgress() == 0) world().frame(0.1);
    movies.DownloadCancel();
    runOn(id);
    EXPECT_FALSE(movies.IsDownload());
    EXPECT_TRUE(movies.IsDownloadCancel());
    EXPECT_TRUE(files::read(local("SplitFile/1.opening")));
    EXPECT_FALSE(files::read(local("SplitFile/3.opening")));
}

TEST_F(Movies, AListThatIsNoneOrLeadsElsewhereGivesNothingToFetch) {
    // In turn: no comma, a checksum that is no number, a path that climbs out, an absolute path,
    // and one name listed twice.
    for (auto list : {"<html>", "SplitFile/1.opening,many\n", "../../save,1\n", "/etc/passwd,1\n",
                      "SplitFile/1.opening,1\nSplitFile/1.opening,2\n"}) {
        server.file("/movie/opening/PathCRC", list);
        run(movies.CRCDownloadAndCheck());
        EXPECT_EQ(movies.GetTotalRequireSize(), 0) << list;
        EXPECT_FALSE(movies.IsCRCMatch()) << list;
    }
    // The last name is "..", which nameOf turns into nothing.
    EXPECT_THROW(movies.Initialize("http://server/movie/.."), std::invalid_argument);
}
