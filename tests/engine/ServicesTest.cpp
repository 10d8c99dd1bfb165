/*
 * Checks the services around a game: signing in, achievements and scores, web requests, analytics
 * events and the languages of the machine. Answers come later and not within the call, so a test
 * asks, then runs Answers::Deliver or Http::Step, and only then looks at what its callback stored.
 * The records tests share a fixture that keeps its file in a temporary folder, and a repeated
 * GameServices::Use stands for a new start of the program. One web test talks to a small server on
 * a thread of its own.
 */
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/service/Analytics.h"
#include "engine/service/Answers.h"
#include "engine/service/GameServices.h"
#include "engine/service/Http.h"
#include "engine/service/Machine.h"

class GameServicesTest : public testing::Test {
protected:
    GameServicesTest() {
        std::filesystem::create_directory(folder);
        GameServices::Use({.file = file});
    }
    // The service is pointed away from the file before its folder is deleted, and no later test
    // inherits these settings.
    ~GameServicesTest() override {
        GameServices::Use({});
        std::filesystem::remove_all(folder);
    }
    // Must be called while signed out, as after a Use, or the check before Deliver fails. It
    // returns false both for a refusal and for an answer that never came.
    bool SignIn() {
        bool succeeded = false;
        GameServices::SignIn(asker, [&](bool success) { succeeded = success; });
        EXPECT_FALSE(GameServices::IsSignedIn()) << "the answer comes later";
        Answers::Deliver();
        return succeeded;
    }
    // "nothing" remains when the callback was not called at all, which tells silence from a
    // failure.
    std::string Report(const std::string& achievement, float percent) {
        std::string story = "nothing";
        GameServices::ReportProgress(achievement, percent, asker,
                                     [&](bool done) { story = done ? "done" : "failed"; });
        Answers::Deliver();
        return story;
    }
    std::vector<GameServices::Achievement> Achievements() {
        std::vector<GameServices::Achievement> list;
        GameServices::LoadAchievements(asker, [&](auto& loaded) { list = loaded; });
        Answers::Deliver();
        return list;
    }

    void Play(const std::string& fighter, int points) {
        GameServices::ReportScore("best", fighter, points, asker, nullptr);
    }
    // Showing the scores changes them: a star appears only the first time a score is shown, so two
    // calls in a row can give different texts.
    static std::string Board() {
        std::string text;
        for (const GameServices::Score& each : GameServices::ShowScores("best"))
            text += (each.isNew ? "*" : "") + each.player + " " + std::to_string(each.points) + ", ";
        return text;
    }

    // Must be declared before the path of the file, which is built from it. The process number
    // keeps test programs that run at the same time out of each other's folder.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("services" + std::to_string(getpid()));
    const std::string file = folder / "records";
    Object asker;
};

TEST_F(GameServicesTest, RecordsOutliveTheProgram) {
    EXPECT_EQ(Report("FOOD", 100), "failed") << "nobody is signed in";
    ASSERT_TRUE(SignIn());
    EXPECT_EQ(Report("FOOD", 100), "done");
    // A lower percentage is accepted but takes nothing away: the achievement is still complete
    // after the reload below.
    EXPECT_EQ(Report("FOOD", 40), "done");
    GameServices::Use({.file = file});
    SignIn();
    EXPECT_EQ(Achievements().size(), 1u);
    Play("Rook", 500);
    // The records belong to the file and not to the user, so Ana finds the achievement and the
    // score made before her.
    GameServices::Use({.file = file, .userName = "Ana"});
    EXPECT_TRUE(Achievements().empty()) << "signed out again";
    SignIn();
    ASSERT_EQ(Achievements().size(), 1u);
    EXPECT_TRUE(Achievements()[0].IsComplete());
    EXPECT_EQ(Board(), "Rook 500, ");
}

TEST_F(GameServicesTest, TheBoardKeepsTheTenBestGamesAndMarksThoseJustPlayed) {
    SignIn();
    for (int points = 100; points <= 900; points += 100) Play("Rook", points);
    // Shows the nine scores once, so that only the games after it carry a star.
    Board();
    // Nine scores and two more make eleven, so the lowest, 100, drops out. Of two equal scores the
    // older one stands first.
    Play("Rook", 900), Play("Tansy", 450);
    const std::string best = "Rook 900, Rook 900, Rook 800, Rook 700, Rook 600, Rook 500, Tansy 450, ";
    EXPECT_EQ(Board(),
              "Rook 900, *Rook 900, Rook 800, Rook 700, Rook 600, Rook 500, *Tansy 450, Rook 400, "
              "Rook 300, Rook 200, ");
    // With 20 points this game is below the ten best. It is listed once as an eleventh line and is
    // gone at the next showing.
    Play("Mungo", 20);
    EXPECT_EQ(Board(), best + "Rook 400, Rook 300, Rook 200, *Mungo 20, ") << "he sees how he did";
    EXPECT_EQ(Board(), best + "Rook 400, Rook 300, Rook 200, ");
}

TEST_F(GameServicesTest, TestsDecideHowItAnswers) {
    GameServices::Use({.admits = false});
    EXPECT_FALSE(SignIn());
    GameServices::Use({});
    SignIn();
    GameServices::Use({.isReached = false});
    EXPECT_FALSE(SignIn());
}

TEST_F(GameServicesTest, AnotherGameOnTheMachineLosesNothing) {
    SignIn();
    Report("DRINK", 100);
    // Overwrites the file behind the back of the running service, which still holds DRINK at 100.
    // The stream is a temporary, so the text is on disk before Play makes the service save.
    // Merging keeps the higher value of each side: FOOD 100 from the file, DRINK 100 from memory.
    std::ofstream(file)
        << R"({"achievements": {"FOOD": 100, "DRINK": 40}, "scores": {"best": {"Ana": 700, "Player": 90}}})";
    Play("Rook", 80);
    GameServices::Use({.file = file});
    SignIn();
    const auto achievements = Achievements();
    ASSERT_EQ(achievements.size(), 2u);
    for (const auto& each : achievements) EXPECT_TRUE(each.IsComplete()) << each.id;
    EXPECT_EQ(Board(), "Ana 700, Player 90, Rook 80, ") << "the file is one of an older game";
}

TEST_F(GameServicesTest, ABrokenFileIsKeptAsideAndBeginsAnew) {
    // The percentage is a word where a number belongs. The whole text is 34 bytes long, which is
    // the size expected of the copy that was set aside.
    std::ofstream(file) << R"({"achievements": {"FOOD": "much"}})";
    GameServices::Use({.file = file});
    ASSERT_TRUE(SignIn());
    EXPECT_TRUE(Achievements().empty());
    EXPECT_EQ(Report("FOOD", 100), "done");
    EXPECT_EQ(std::filesystem::file_size(file + ".unread1"), 34u);
}

// The asker is on the heap so that it can die between the question and the delivery. The first
// answer raises the count to 1, and the second must not reach the lambda.
TEST(AnswersTest, AreDroppedWithWhoAsked) {
    auto asker = std::make_unique<Object>();
    int answers = 0;
    Http::AnswerWith([](const std::string& url) { return Http::Answer{true, 200, "you asked " + url, ""}; });
    Http::Get("here", *asker,
              [&](const Http::Answer& answer) { answers += answer.body == "you asked here"; });
    Answers::Deliver();
    EXPECT_EQ(answers, 1);
    Http::Get("here", *asker, [&](const Http::Answer&) { ++answers; });
    asker.reset();
    Answers::Deliver();
    EXPECT_EQ(answers, 1);
    // The replacement is shared by the whole program, and the tests below need real requests.
    Http::AnswerWith(nullptr);
}

TEST(HttpTest, BringsWhatAServerAnswers) {
    // Keeps a proxy set in the environment from catching the request to this machine.
    setenv("no_proxy", "127.0.0.1", 1);
    int listening = socket(AF_INET, SOCK_STREAM, 0);
    // The port stays 0, which lets the system choose a free one; getsockname reads it back after
    // the bind.
    sockaddr_in place{};
    socklen_t size = sizeof place;
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    ASSERT_EQ(bind(listening, reinterpret_cast<sockaddr*>(&place), size), 0);
    ASSERT_EQ(listen(listening, 1), 0);
    getsockname(listening, reinterpret_cast<sockaddr*>(&place), &size);
    std::string asked(1000, 0);
    std::thread server([&] {
        int visitor = accept(listening, nullptr, nullptr);
        // recv returns -1 on failure, which as a size would be enormous, so it is raised to 0.
        asked.resize(size_t(std::max(0l, recv(visitor, asked.data(), asked.size(), 0))));
        // An error status is still an answer: arrived is true and the body is read, five bytes as
        // announced.
        std::string answer = "HTTP/1.1 503 Busy\r\nContent-Length: 5\r\n\r\nlater";
        send(visitor, answer.data(), answer.size(), 0);
        close(visitor);
    });
    Object asker;
    bool ended = false;
    Http::Get("http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/status?service=6", asker,
              [&](const Http::Answer& answer) {
                  ended = true;
                  EXPECT_TRUE(answer.arrived) << answer.error;
                  EXPECT_EQ(answer.status, 503);
                  EXPECT_EQ(answer.body, "later");
              });
    while (!ended) Http::Step();
    // Wakes the server if it still waits in accept because no visitor came, or join would block.
    // Only after the join may this thread read what was asked.
    shutdown(listening, SHUT_RDWR);
    server.join();
    close(listening);
    EXPECT_EQ(asked.substr(0, 21), "GET /status?service=6");
}

TEST(HttpTest, SaysWhyNoAnswerArrives) {
    Object asker;
    Http::Answer answer;
    // Starts as true, so that only the callback can make it false. The loop gives up after 1000
    // steps.
    answer.arrived = true;
    Http::Get("file:///etc/hostname", asker, [&](const Http::Answer& got) { answer = got; });
    for (int i = 0; i < 1000 && answer.arrived; ++i) Http::Step();
    EXPECT_FALSE(answer.arrived);
    EXPECT_FALSE(answer.error.empty());
}

TEST(AnalyticsTest, KeepsTheLatestEvents) {
    // Sends 101 events, 0 to 100, of which the first must have been dropped.
    for (int i = 0; i <= 100; ++i) Analytics::Send("Wave", {{"number", i}});
    EXPECT_EQ(Analytics::Latest().size(), 100u);
    EXPECT_EQ(Analytics::Latest().back().parameters.Get<int>("number"), 100);
    Analytics::Forget();
}

TEST(MachineTest, ItsLanguagesAreThoseOfItsSettings) {
    constexpr const char* NAMES[] = {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"};
    using Languages = std::vector<std::string>;
    // The values stand in the order of NAMES. An empty one counts as not set, LC_ALL goes before
    // LC_MESSAGES and that before LANG. LANGUAGE may list several and goes before them all, unless
    // the locale is "C", which yields no language.
    const std::pair<std::array<const char*, 4>, Languages> SETTINGS[] = {
        {{"", "", "", ""}, {}},
        {{"", "", "", "pt_BR.UTF-8"}, {"pt"}},
        {{"", "", "fr_FR", "pt_BR.UTF-8"}, {"fr"}},
        {{"", "de_DE@euro", "fr_FR", "pt_BR.UTF-8"}, {"de"}},
        {{"es:it_IT", "", "", "pt_BR.UTF-8"}, {"es", "it"}},
        {{"es", "", "", ""}, {"es"}},
        {{"es", "C", "", "pt_BR.UTF-8"}, {}},
    };
    // Holds only the variables that were set, so that the others end up unset again and not empty.
    std::map<std::string, std::string> before;
    for (const char* name : NAMES)
        if (const char* value = std::getenv(name)) before[name] = value;
    for (const auto& [values, languages] : SETTINGS) {
        for (size_t i = 0; i < values.size(); ++i) setenv(NAMES[i], values[i], 1);
        EXPECT_EQ(Machine::Languages(), languages) << testing::PrintToString(values);
    }
    for (const char* name : NAMES) unsetenv(name);
    for (const auto& [name, value] : before) setenv(name.c_str(), value.c_str(), 1);
}
