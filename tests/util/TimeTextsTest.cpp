/*
 * Checks how times are worded: by pattern, as time gone by, as a countdown, and in the chat and
 * notice lines that users see. The fixture puts the process into a fixed time zone, since the
 * helpers split seconds into days and hours by local time, and restores the old zone afterwards.
 * Some tests pass both moments and are exact; others measure against the running clock and leave
 * room for a second to pass. The later ones set the server's time in the account, or change the
 * zone halfway, to move "today".
 */
#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "social/messages/ChatConversation.h"
#include "social/messages/UIChatItem.h"
#include "social/notices/NoticeData.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "util/GameTool.h"
#include "util/MyMessageTool.h"
#include "util/ShownDate.h"
#include "util/UtilTool.h"

#include <cstdlib>

namespace {

// Where summer time is an hour ahead, also at times when it isn't now.
class TimeTextsTest : protected OwnData, public World {
protected:
    // In this notation a minus means east of Greenwich: one hour ahead in winter, two from the
    // last Sunday of March to the last Sunday of October. So March5 reads 02:05 and July1 reads
    // 04:04.
    TimeTextsTest() { SetZone("CET-1CEST,M3.5.0,M10.5.0/3"); }
    ~TimeTextsTest() override {
        if (before_)
            SetZone(before_->c_str());
        else
            ::unsetenv("TZ"), ::tzset();
    }
    // Changing the variable alone is not enough: tzset makes the C library read it again.
    static void SetZone(const char* zone) {
        ::setenv("TZ", zone, 1);
        ::tzset();
    }

private:
    // Read before the constructor's body changes the zone, and kept as a copy because setenv may
    // invalidate what getenv points to. Empty means that TZ wasn't set, so the destructor removes
    // it instead of setting it to an empty text.
    std::optional<std::string> before_ =
        std::getenv("TZ") ? std::optional<std::string>(std::getenv("TZ")) : std::nullopt;
};

constexpr long long March5 = 1'709'600'700; // 2024-03-05 01:05:00 UTC
constexpr long long July1 = 1'719'799'449;  // 2024-07-01 02:04:09 UTC
constexpr long long Hour = 3600, Day = 24 * Hour;

} // namespace

TEST_F(TimeTextsTest, DatesFollowTheirPattern) {
    // A single H has no leading zero, so 04:04:09 gives 40409. An hour before the epoch is already
    // midnight of 1970 in this zone.
    struct {
        long long time;
        const char *pattern, *text;
    } cases[] = {
        {March5, "yyyy-MM-dd HH:mm:ss", "2024-03-05 02:05:00"},
        {July1, "yyyy-MM-dd HH:mm", "2024-07-01 04:04"},
        {July1, "MM-dd", "07-01"},
        {July1, "yyyyMMdd-Hmmss", "20240701-40409"},
        {-Hour, "yyyy HH", "1970 00"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(GameTool::TimeChange(c.time, c.pattern), c.text);
        EXPECT_EQ(MyMessageTool::TimeChange(c.time, c.pattern), c.text);
        EXPECT_EQ(UtilTool::ConvertDateTimeToLong(UtilTool::ConvertLongToDateTime(c.time)), c.time);
    }
    // Two readings of the clock can fall on both sides of a full second.
    EXPECT_NEAR(UnixSeconds(LocalNow()), GameTool::GetTimeStamp() / 1000, 1);
    // Seconds and milliseconds of the same moment give the same time.
    EXPECT_EQ(GameTool::TransTime(July1), GameTool::TransTime(July1 * 1000));
}

TEST_F(TimeTextsTest, TellsHowLongAgoByTheUsersClock) {
    // Below a day the hours count, even across midnight; from then on the calendar day decides.
    // 02:05 on the 5th is still "Yesterday" at 23:05 on the 6th, while 20:05 on the 5th is a date
    // at 01:05 on the 7th, only 29 hours later. The year is added once it is no longer the current
    // one.
    struct {
        long long time, ago;
        const char* text;
    } cases[] = {
        {March5, -5, "Just now"},
        {March5, 60, "Just now"},
        {March5, 61, "1 min ago"},
        {March5, Hour - 1, "59 min ago"},
        {March5, Hour, "1 h ago"},
        {March5, Day - 1, "23 h ago"},
        {March5, Day, "Yesterday 2:05"},
        {March5, 2 * Day - 3 * Hour, "Yesterday 2:05"},
        // Said in the evening, and seen past midnight.
        {March5 + 18 * Hour, Day + 5 * Hour, "5 Mar"},
        {March5, 2 * Day, "5 Mar"},
        {March5 - 70 * Day, 2 * Day, "26 Dec"},
        {March5 - 70 * Day, 10 * Day, "26 Dec 2023"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(GameTool::TimeOffsetShow(c.time, c.time + c.ago), c.text) << c.ago;
    // There it is the 6th already.
    EXPECT_EQ(GameTool::TimeOffsetShow(March5 + 22 * Hour), "2024-3-6");
}

TEST_F(TimeTextsTest, InboxesTellItRoughly) {
    struct {
        long long ago;
        const char* text;
    } cases[] = {{-60, "Within the hour"}, {Hour - 5, "Within the hour"},
                 {Hour, "1 h ago"},        {Day, "1 d ago"},
                 {7 * Day, "A week ago"},  {30 * Day, "A month ago"}};
    for (const auto& c : cases)
        EXPECT_EQ(MyMessageTool::TimeShow(GameTool::GetTimeStamp() / 1000 - c.ago), c.text)
            << c.ago;
}

TEST_F(TimeTextsTest, ClocksShowThePartsOfTheirMode) {
    // Modes 1 to 3 show one part of the clock, not the whole time in that unit: 3661 seconds are
    // 61 minutes, but mode 2 shows 01. Hours don't wrap at 24.
    struct {
        int seconds, mode;
        const char *text, *units;
    } cases[] = {
        {3661, 0, "01:01:01", "01时01分01秒"},
        {3661, 4, "01:01:01", "01时01分01秒"},
        {3661, 1, "01", "01时"},
        {3661, 2, "01", "01分"},
        {3661, 3, "01", "01秒"},
        {36000, 5, "10:00", "10时00分"},
        {59, 6, "00:59", "00分59秒"},
        {360000, 1, "100", "100时"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(GameTool::Sec2vtm(c.seconds, c.mode), c.text) << c.seconds << ", " << c.mode;
        EXPECT_EQ(GameTool::Sec2vtm2(c.seconds, c.mode), c.units) << c.seconds << ", " << c.mode;
    }
    EXPECT_EQ(UtilTool::GetTimeTex(65), "01:05");
    EXPECT_EQ(UtilTool::GetTimeTex(-1), "00:00");
    // 61 minutes and 40 seconds: the full hour is dropped.
    EXPECT_EQ(UtilTool::GetTimeTex(3700), "01:40");
}

// By the server's clock all of this was said today.
TEST_F(TimeTextsTest, TheServersClockCountsWhateverThePhonesSays) {
    auto account = MainAccountData::Instance() = Create<MainAccountData>();
    // The server's time and the local clock reading that belongs to it are set together. In this
    // zone it is 14:05 on 5 March, so two hours ago was 12:05.
    const long long now = account->servertime = int(March5 + 12 * Hour);
    account->curtime = Clock::SinceStart();
    EXPECT_EQ(MyMessageTool::TimeShow(now - 2 * Hour), "2 h ago");
    EXPECT_EQ(GameTool::TimeShort(GameTool::TransTime(std::uint64_t(now - 2 * Hour))), "2 h ago");
    EXPECT_EQ(ShownDate(now - Day), "4 Mar");
    NoticeData notice;
    notice.create_time = now - 2 * Hour;
    EXPECT_EQ(notice.When(), "2 h ago");
    auto said = engine::BuildTemplate("UI/MyMessage/Chat/Theirs");
    auto message = Create<JsonChatDataList>();
    message->create_time = now - 2 * Hour;
    auto line = Create<ChatLine>(message);
    line->hasTime = true;
    said->Get<UIChatItem>()->InitItem(line, nullptr);
    EXPECT_EQ(said->Find("Time")->Get<engine::Label>()->Text(), "Today, 12:05");
}

// In another zone it is past midnight already.
TEST_F(TimeTextsTest, WhatWasSaidTodayIsOfADayWhenItShowsAgainTomorrow) {
    auto node = engine::BuildTemplate("UI/MyMessage/Chat/Theirs");
    auto message = Create<JsonChatDataList>();
    message->create_time = GameTool::GetTimeStamp() / 1000 - Hour;
    auto line = Create<ChatLine>(message);
    line->hasTime = true;
    const int hour = int(GameTool::GetTimeStamp() / 1000 % Day / Hour); // the hour at Greenwich
    // A positive offset lies west of Greenwich and is subtracted. At 15 h there, XXX3 makes it 12
    // here, so that the message is from 11; below, XXX15 makes it 0, and the same message is from
    // 23 of the day before.
    SetZone(("XXX" + ToText(hour - 12)).c_str());
    node->Get<UIChatItem>()->InitItem(line, nullptr);
    auto time = node->Find("Time")->Get<engine::Label>();
    EXPECT_TRUE(time->Text().starts_with("Today, 11:")) << time->Text();
    node->SetActive(false);
    SetZone(("XXX" + ToText(hour)).c_str());
    // Nothing calls InitItem again: showing the node has to be enough to word the time anew.
    node->SetActive(true);
    EXPECT_FALSE(time->Text().starts_with("Today")) << time->Text();
    EXPECT_TRUE(time->Text().contains(" 23:")) << time->Text();
}
