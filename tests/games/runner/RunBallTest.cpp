// Hopping to a song, from the first drag to the last beat.
#include "engine/animation/Animator.h"
#include "engine/gfx/Graphics.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "engine/templates/Template.h"
#include "engine/ui/Rectangle.h"
#include "games/runner/GM_EventName.h"
#include "games/runner/RunBallGameList.h"
#include "games/runner/RunBallGround.h"
#include "games/runner/RunBallMgr.h"
#include "games/runner/RunPlayer.h"
#include "games/runner/effects/RunBallScore.h"
#include "games/runner/pages/RunBallStartView.h"
#include "tests/SignedIn.h"
#include "tour/games/HoppingFinger.h"
#include "ui/mvc/LandScapeChange.h"

using engine::Touch, GMEditor::GM_Type, GMEditor::RunBallMgr;

// -- Levels ------------------------------------------------------------------------------------------------------------

static Json LevelWith(const char* member, const char* text) {
    // A level that can be played, with two platforms, in which a test changes one member. The
    // lists are texts that hold JSON, so a broken one can be put in as it is.
    return Json::Object({{"music_url", "Song.mp3"},
                         {"music_data", R"([{"frontTime": 0}, {"frontTime": 1.5}])"},
                         {"char_data", "[]"},
                         {"setting", "[]"}})
        .Set(member, text);
}

TEST(RunBallLevelTest, OnlyWhatCanBePlayedIsALevel) {
    // A level may lack its scene, but its music needs at least two platforms, with times that
    // don't go back.
    const struct {
        const char *member, *text;
        bool isLevel;
    } cases[] = {
        {"game_scene", "", true},
        {"music_data", "[]", false},
        {"music_data", "not JSON", false},
        {"music_data", R"([{"frontTime": 2}, {"frontTime": 1}])", false},
        {"music_data", R"([{"frontTime": 0}])", false},
    };
    for (const auto& one : cases)
        EXPECT_EQ(RunBallLevel::Read(LevelWith(one.member, one.text)).has_value(), one.isLevel)
            << one.member << " " << one.text;
}

TEST(RunBallLevelTest, ACharacterLeavesTheSettingsAlone) {
    // The first name goes to loadMatericalOne and the third to floorEffect. floorEffectThree has
    // no name in this list and keeps its default.
    Json game = LevelWith("char_data", R"({"effect": "trail,other,floor"})");
    // "4.5" is read as a number. "wide" is none, so the default that the caller gives holds, as it
    // does for move_speed, which isn't set at all.
    game.Set("setting", R"([{"setting_name": "thing_dis", "setting_num": "4.5"},
                            {"setting_name": "board", "setting_num": "wide"}])");
    auto level = *RunBallLevel::Read(game);
    EXPECT_EQ(level->loadMatericalOne, "trail");
    EXPECT_EQ(level->floorEffect, "floor");
    EXPECT_EQ(level->floorEffectThree, "tqmm_005");
    EXPECT_FLOAT_EQ(level->Number("thing_dis", 2), 4.5f);
    EXPECT_FLOAT_EQ(level->Number("board", 3), 3);
    EXPECT_FLOAT_EQ(level->Number("move_speed", 30), 30);
}

// -- A run -------------------------------------------------------------------------------------------------------------

namespace {

// The fixture plays whole runs as a signed-in user. A test opens a level, waits for the start
// view, puts the finger down and then plays until something has happened, mostly measured by the
// song's own time. The game is reached through RunBallMgr::Instance(), so its helpers make sense
// only once the page is open.
class RunBallTest : public SignedIn {
protected:
    // The level is announced only when the page is there to hear of it.
    void Open(const std::string& level) {
        LandScapeChange::ScreenOrientation(true);
        SendMessage(GameCustomEvent::Open_RunBall, level);
        AwaitNode("UIRunBallView");
        Watcher::Dispatch(GM_EventName::ReadData, level, std::string("song-way"));
    }
    static Ref<RunBallMgr> Game() { return RunBallMgr::Instance(); }
    static float Song() { return Game()->SongTime(); }
    static Vector3 Place() { return Game()->GetRunPlayer()->ThisNode().LocalPosition(); }
    // It looks below the game's own node, and a node that isn't there counts as not shown.
    static bool Shows(const char* name) {
        auto node = Game()->ThisNode().Find(name);
        return node && node->IsActive();
    }

    // On a busy machine the loading page may lie over the game for a while.
    static void AwaitStart() {
        using engine::Graphics;
        // An active start view isn't enough: whatever a finger would meet at this point must
        // belong to the game, or the touch would go to the page that lies over it.
        Await([] {
            auto at = engine::Pointers::At(
                {float(Graphics::Width()) / 2, float(Graphics::Height()) * 0.6f});
            return Shows("startView") && at && at->IsUnder(Game()->ThisNode());
        });
    }

    // Frames of all lengths, as on a busy phone.
    void Play(const std::function<bool()>& done, float aside = 0) {
        // Five frames make 0.125 s, so the limit of 10000 frames is 250 s. A condition that never
        // comes true then fails the test instead of hanging it.
        constexpr double frames[] = {1 / 60., 1 / 60., 1 / 30., 1 / 120., 0.05};
        for (int i = 0; i < 10000 && !done(); ++i) {
            finger.Steer(aside);
            engine::RunFrame(frames[i % 5]);
        }
        // The condition is asked once more after the loop, so it must stay true and change
        // nothing.
        EXPECT_TRUE(done());
    }
    void PlayFor(float seconds) {
        // The song's time counts and not that of the frames, so this gets nowhere while the song
        // waits.
        const float until = Song() + seconds;
        Play([=] { return Song() >= until; });
    }
    HoppingFinger finger;
};

} // namespace

TEST_F(RunBallTest, TheSongLeadsToItsLastBeat) {
    AllowErrors("game/musicGameEnd");
    // Only the first report of the result goes wrong. The question to the server further down
    // shows that the score gets there all the same.
    server->Make("game/musicGameEnd", "break=1&times=1");
    Open("1");
    AwaitStart();
    Run(1);
    EXPECT_EQ(Song(), 0);
    finger.Down();
    Play([] { return Game()->State() == GM_Type::Run; }, 1);

    for (float part : {3.2f, 1.1f}) { // the song waits for the finger, on the ground or in the air
        PlayFor(part);
        finger.Up();
        // A moment to come to a halt before the values are taken. They are then compared exactly,
        // as nothing may creep on while the finger is up.
        Run(0.1);
        const float song = Song();
        const Vector3 place = Place();
        Run(2);
        EXPECT_TRUE(Shows("startView"));
        EXPECT_EQ(Song(), song);
        EXPECT_EQ(Place(), place);
        finger.Down();
        Run(0.1);
        EXPECT_NEAR(Song(), song + 0.1f, 0.05f);
    }

    // So far beside the middle the player misses a platform and falls.
    Play([] { return Game()->State() == GM_Type::None; }, 2.5f);
    finger.Up();
    EXPECT_TRUE(Shows("gameAgainView"));
    const float fell = Song();
    Run(1);
    for (const char* button : {"Pause", "GoOn"}) { // the offer waits, too
        auto tapped = Touch::Tap(Game()->ThisNode().FindDeep(button));
        ASSERT_TRUE(tapped) << tapped.error();
        // 2 s pass in the pause and 2 s after it, with 1 s before: 5 s since the fall. The next
        // test takes 4 s to be enough for the offer to run out, so it is still there only if the
        // pause didn't count.
        Run(2);
    }
    ASSERT_TRUE(Touch::Tap("gameRelifeBtn"));
    Run(0.1);
    EXPECT_EQ(Game()->State(), GM_Type::Run);
    EXPECT_LE(Song(), fell); // on the platform that was missed
    finger.Down();

    int landings = 0;
    // The callback has a name so that Off gets the same one as On. It refers to a local variable,
    // so it has to go before the test ends.
    Callback<int, EScoreType> count = [&](int, EScoreType) { ++landings; };
    Watcher::On(GM_EventName::SetScore, count);
    Play([] { return Game()->State() == GM_Type::None; });
    finger.Up();
    Watcher::Off(GM_EventName::SetScore, count);
    const float end = Game()->Level()->musicTLDatas.back()->frontTime;
    EXPECT_GE(Song(), end);
    // The run ends in the first frame that reaches the last beat, and the longest frame of Play is
    // 0.05 s.
    EXPECT_NEAR(Song(), end, 0.051f);
    // The sound has a time of its own, which must not have drifted from the game's after all the
    // stops.
    EXPECT_NEAR(Game()->Get<engine::SoundSource>()->Time(), end, 0.1f);
    EXPECT_GT(landings, 50);
    EXPECT_TRUE(Shows("gameNextView"));

    // It asks the server by itself, past the game, so this is the score that was really stored.
    auto self = Create<Guest>(*PROTOCOLS::URL, "Juno");
    const int score = Game()->ThisNode().GetBelow<RunBallScore>(Inactive::Include)->GetScore();
    Await([=] {
        const Json reply = self->Ask("game/musicGameList", {{"page", "1"}});
        return reply["game_list"]["list"][0]["pass_score"].AsInt() == score;
    });
    Game()->GameReStartFun(); // nothing of that shows while one waits for the next start
    EXPECT_EQ(Game()->ThisNode().GetBelow<RunBallScore>(Inactive::Include)->GetScore(), 0);
    auto body = Game()->GetRunPlayer()->ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    EXPECT_EQ(body->GetFloat("runballstatusjump"), 1) << "begins with the other foot";
}

// If the server refused a result, the test would fail.
TEST_F(RunBallTest, TheNextRunsLeaveTheLastOnesTheirResults) {
    // Only the first answer takes 4 s, so it is still on its way or just in when the next run is
    // prepared.
    server->Make("game/musicGameEnd", "delay=4&times=1");
    Open("1");
    for (bool wins : {false, false, true}) {
        AwaitStart();
        finger.Down();
        Play([] { return Game()->State() == GM_Type::Run; }, 1);
        PlayFor(2);
        // Steering at the platforms wins, 2.5 beside them falls.
        Play([] { return Game()->State() == GM_Type::None; }, wins ? 0 : 2.5f);
        finger.Up();
        if (wins)
            break;
        Run(4); // nobody goes on from there
        Game()->GameReStartFun();
    }
    Game()->BackFun();
    AwaitNode("Songs");
    Await([] { return bool(Node::FindInWorld("Songs")->GetBelow<RunBall_SongItem>()); });
    const Node& song = Node::FindInWorld("Songs")->GetBelow<RunBall_SongItem>()->ThisNode();
    EXPECT_TRUE(song.Find("Stars/1/On")->IsActive());
}

// Levels that others make may have two platforms at the same moment of the song.
TEST_F(RunBallTest, WhoMissesOneOfTwoFalls) {
    Open("2");
    AwaitStart();
    const auto& entries = Game()->Level()->musicTLDatas;
    entries[5]->frontTime = entries[4]->frontTime;
    // The second platform goes at least two places to the side of the first: from 3 to 1, or from
    // 2 to 4. No single landing can hit both.
    entries[5]->startRun = entries[4]->startRun >= 3 ? 1 : 4;
    entries[5]->canMove = false;
    // The platform was made before its entry was changed, so it has to be set up again.
    Game()->Ground(5)->Init(entries[5], *Game()->Level());
    finger.Down();
    Play([] { return Game()->State() == GM_Type::Run; }, 1);
    // The run may also get past the two, so that a player who doesn't fall fails at the next line
    // and not only at the limit of frames.
    Play([&] { return Game()->State() == GM_Type::None || Song() > entries[7]->frontTime; });
    EXPECT_EQ(Game()->State(), GM_Type::None);
    finger.Up();
}

TEST_F(RunBallTest, OneGoesOnFromTheMiddleOfASlidingPlatform) {
    Open("3");
    AwaitStart();
    const auto& entries = Game()->Level()->musicTLDatas;
    entries[5]->canMove = true;
    entries[5]->moveSpeed = 30;
    entries[5]->startRun = 2;
    Game()->Ground(5)->Init(entries[5], *Game()->Level());
    finger.Down();
    Play([] { return Game()->State() == GM_Type::Run; }, 1);
    // Platform 4 is still hit. Only then does the finger go aside, so that the sliding platform 5
    // is the one that is missed.
    Play([&] { return Song() > entries[4]->frontTime + 0.05f; });
    Play([] { return Game()->State() == GM_Type::None; }, -3);
    finger.Up();
    ASSERT_TRUE(Touch::Tap("gameRelifeBtn"));
    std::vector<EScoreType> landings;
    Callback<int, EScoreType> count = [&](int, EScoreType grade) { landings.push_back(grade); };
    Watcher::On(GM_EventName::SetScore, count);
    Run(0.1);
    finger.Down();
    Run(0.05);
    finger.Up();
    Watcher::Off(GM_EventName::SetScore, count);
    // One landing and no more, although nobody steered: the player must have been put on the
    // middle of the platform wherever that had slid to.
    EXPECT_EQ(landings, std::vector{EScoreType::Prefect});
}

TEST_F(RunBallTest, WithoutItsSongAndAModelOneHopsAllTheSame) {
    ExpectError("没有音乐片段");
    ExpectError("tqmm_model5|失败");
    AllowErrors("404");
    // Neither the song nor the model can be loaded. Both are reported, and the run must go on
    // without them.
    server->Make("content/music/Lanterns.mp3", "refuse=404");
    server->Make("content/prefab/android/tqmm_model5", "refuse=404");
    Open("1");
    AwaitStart();
    auto bar =
        engine::BuildTemplate("UI/MusicGame/Effects/Timeline", Game()->ThisNode().Find("Effects"));
    int landings = 0;
    Callback<int, EScoreType> count = [&](int, EScoreType) {
        ++landings;
        // At each landing the mark of the time has to be near the end of its bar.
        EXPECT_GT(bar->Find("rect_now")->Rectangle().AnchorMin().x, 0.85f);
    };
    Watcher::On(GM_EventName::SetScore, count);
    finger.Down();
    // This ends only if the song's time goes on without any sound, so that time can't hang on the
    // sound alone.
    PlayFor(5);
    Watcher::Off(GM_EventName::SetScore, count);
    EXPECT_EQ(Game()->State(), GM_Type::Run);
    EXPECT_GT(landings, 2);
    finger.Up();
}
