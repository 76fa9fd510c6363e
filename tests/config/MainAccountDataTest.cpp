/*
 * Checks how the reply to a login becomes the signed-in account, and how its clock, VIP state and
 * money texts behave from then on. The fixture holds a complete reply that a test may edit before
 * signing in, and the account is one shared instance that a refused reply leaves untouched.
 * Further tests cover the code of the installation, which outlives a restart, and the game
 * settings that the server sends as loosely typed JSON.
 */
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"

#include "config/GameDefine.h"
#include "config/tables/DataController.h"
#include "engine/base/MainThread.h"
#include "engine/files/Preferences.h"
#include "net/ServerDay.h"
#include "net/socket/Networker.h"
#include "proto/records/MasterData.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

class MainAccountDataTest : protected OwnData, public World {
protected:
    // As a server answers the login.
    Json reply = *Json::Parse(R"({
        "t": "1000", "token": "secret", "first_pay": "1", "day_first": 0, "user_guide_home": "-1",
        "user_guide_newer": ["3", 4], "user_mould": {"mould_wear": null},
        "user_base": {"user_id": 7, "nickname": "A\rB", "jb": "20", "vip_level": 3, "gender": 1},
        "app_setting": {"cdn_url": "http://c", "tcp_server_host": "1.2.3.4:5",
                        "party_rand_each_time": "2.5", "party_rand_max_times": "4"}})");

    // For replies that should be accepted. Tests of refused ones call MainAccountData::SignIn
    // themselves, as this would report a failure.
    MainAccountData& SignIn() {
        auto signedIn = MainAccountData::SignIn(reply);
        EXPECT_TRUE(signedIn) << signedIn.error();
        return *MainAccountData::Instance();
    }
};

} // namespace

TEST_F(MainAccountDataTest, TakesWhatTheLoginSays) {
    MainAccountData& account = SignIn();
    // Types in the reply are loose: the number 7 becomes the text "7", and the text "20" becomes
    // the number 20. The carriage return in the nickname is dropped.
    EXPECT_EQ(account.userBase->user_id, "7");
    EXPECT_EQ(account.userBase->nickname, "AB");
    EXPECT_EQ(account.userBase->jb, 20);
    EXPECT_EQ(account.party_rand_each_time, 2.5f);
    EXPECT_TRUE(account.is_new && account.first_pay && !account.day_first);
    // The guide's "-1" reads as false here.
    EXPECT_FALSE(*MainAccountData::guide_home);
    EXPECT_EQ(*MainAccountData::user_guide_newer, (List<Text>{"3", "4"}));
    EXPECT_TRUE(MainAccountData::blockUser->empty());
    EXPECT_EQ(*MainAccountData::Gender, "1");
    EXPECT_EQ(*Networker::address, "1.2.3.4:5");
    // The token is needed for the account but must not show up in any line of the log.
    for (const std::string& line : log)
        EXPECT_FALSE(line.contains("secret")) << line;
}

TEST_F(MainAccountDataTest, AReplyThatIsNoAccountLeavesTheOneBefore) {
    Json good = reply;
    SignIn();
    for (const char* missing : {"t", "token", "user_base", "user_mould", "app_setting"}) {
        // Starts each round from the whole reply again, so that exactly one part is missing.
        reply = good;
        reply.Remove(missing);
        EXPECT_FALSE(MainAccountData::SignIn(reply)) << missing;
    }
    reply = good;
    // Here user_base is present but has no user_id, which is refused too.
    reply.Set("user_base", Json::Object({{"nickname", "Nobody"}}));
    EXPECT_FALSE(MainAccountData::SignIn(reply));
    EXPECT_EQ(MainAccountData::Instance()->userBase->user_id, "7");
}

TEST_F(MainAccountDataTest, ServerTimeGoesOn) {
    // Time that passes before signing in must not count towards the server's time.
    Run(1);
    MainAccountData& account = SignIn();
    EXPECT_EQ(account.ServerTime(), 1000);
    // The readings fit the elapsed time rounded up: 0.2 seconds give 1001, and 1.1 seconds in all
    // give 1002.
    Run(0.2);
    EXPECT_EQ(account.ServerTime(), 1001);
    Run(0.9);
    EXPECT_EQ(account.ServerTime(), 1002);
}

// Lifts in a room follow this clock: on phones that signed in at another part of a second they would be elsewhere.
TEST_F(MainAccountDataTest, OnAWrongClockTheHeartbeatsTellTheExactTime) {
    // The server tells whole seconds only, so 1000.1 and 1000.9 look the same at the login. This
    // is how far into the second it really is.
    for (const double since : {0.1, 0.9}) {
        const double start = Clock::SinceStart(); // it is 1000 and `since` there
        auto there = [&] { return 1000 + since + Clock::SinceStart() - start; };
        MainAccountData& account = SignIn();
        for (int beat = 0; beat < 12; ++beat) {
            ServerDay::Ask();
            // The conversion cuts the fraction off, as in the server's answers. No single answer
            // gives the exact time, so twelve beats, spaced by NextQuestion, have to narrow it
            // down to a tenth of a second.
            ServerDay::Hear(std::uint64_t(there()));
            Run(ServerDay::NextQuestion(5));
        }
        EXPECT_NEAR(account.ExactServerTime(), there(), 0.1) << since;
    }
}

TEST_F(MainAccountDataTest, VipEndsWithTheServersTime) {
    auto& user = *SignIn().userBase;
    int told = 0;
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar,
                [&](bool isSelf, const Shared<MasterData>& other) { told += isSelf && !other; });
    // -1 stands for no end at all, and 1000 is the server's time at the login, which hasn't passed
    // yet.
    for (int forEver : {-1, 1000}) {
        user.vip_etime = forEver;
        EXPECT_FALSE(user.IsVIPEnd());
    }
    EXPECT_EQ(user.vip_level, 3);
    // Half a second later the server's time is past 1000, so the VIP state ends and the level
    // drops from 3 to 0.
    Run(0.5);
    EXPECT_TRUE(user.IsVIPEnd());
    EXPECT_EQ(user.vip_level, 0);
    user.UpdataVIPInfo(5, -1, 10);
    EXPECT_EQ(user.vip_level, 5);
    // The count covers the whole test: the ending and the renewal together give two notices about
    // the own user.
    EXPECT_EQ(told, 2);
}

TEST_F(MainAccountDataTest, MoneyReadsOneWay) {
    // Up to 99,999 the whole number is shown with separators. From 100,000 on, one decimal is kept
    // and the rest is cut off towards zero: 123,499 gives 123.4K where rounding would give 123.5K,
    // and -123,456 gives -123.4K.
    struct {
        int money;
        const char* text;
    } cases[] = {{0, "0"},
                 {999, "999"},
                 {99'999, "99,999"},
                 {100'000, "100.0K"},
                 {123'499, "123.4K"},
                 {999'999, "999.9K"}, // rounding makes nobody a millionaire
                 {25'000'000, "25.0M"},
                 {-999, "-999"},
                 {-50'000, "-50,000"},
                 {-123'456, "-123.4K"}};
    for (const auto& c : cases) {
        EXPECT_EQ(MainAccountData::MoneyNumShow(c.money), c.text);
        EXPECT_EQ(MainAccountData::MoneyNumShow(ToText(c.money)), c.text);
    }
    // One text isn't a number and the other is too large for an int. Both log an error and show
    // "0".
    for (const char* wrong : {"12a", "99999999999"}) {
        ExpectError(wrong);
        EXPECT_EQ(MainAccountData::MoneyNumShow(wrong), "0");
    }
}

TEST_F(MainAccountDataTest, AnInstallationKeepsItsCode) {
    std::string code = MainAccountData::LocalCode();
    EXPECT_EQ(code.size(), 3 + 10 + 5u) << code;
    // Stored before everything is destroyed, so that the next start finds the same code and
    // doesn't make a new one.
    engine::Preferences::Default().Save();
    engine::DestroyEverything();
    EXPECT_EQ(MainAccountData::LocalCode(), code);
    for (const std::string& line : log)
        EXPECT_FALSE(line.contains(code)) << line;
}

TEST_F(MainAccountDataTest, TheServerSetsTheGame) {
    SignIn();
    // A reference to the shared settings, so the checks below see what each GameInfo call changes.
    auto& game = *DataController::CustomArg;
    EXPECT_EQ(game.WalkMoveSpeed, 2) << "what the server doesn't set keeps its default";
    // Numbers may come as texts or as numbers. "fast" is no number and leaves the rotation at 8.5.
    // For switches "1" means on, but "true" doesn't. The room info is JSON inside a text and is
    // parsed once more.
    DataController::GameInfo(*Json::Parse(R"({
        "tcp_server_host": "1.2.3.4:6", "walk_move_speed": "3.5", "run_move_speed": 4,
        "rotate_off_set": "fast", "tcp_sync_pre_second": "0", "tl_open": "1",
        "enable_scenesettingbtn": "true", "team_default_room_info": "{\"room_id\": \"9\"}"})"));
    EXPECT_EQ(game.WalkMoveSpeed, 3.5f);
    EXPECT_EQ(game.RunMoveSpeed, 4);
    EXPECT_EQ(game.RotateOffset, 8.5f);
    EXPECT_EQ(game.tcp_sync_pre_second, 10) << "players must move";
    EXPECT_TRUE(game.tl_open);
    EXPECT_FALSE(game.EnableScenesettingBtn);
    EXPECT_EQ(game.team_default_room_info["room_id"].AsInt(), 9);
    // Null counts as not set, so the values from the first call stay.
    DataController::GameInfo(*Json::Parse(
        R"({"tcp_server_host": "1.2.3.4:6", "run_move_speed": null, "tl_open": null})"));
    EXPECT_EQ(game.RunMoveSpeed, 4);
    EXPECT_TRUE(game.tl_open);
}
