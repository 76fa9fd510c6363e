// Announcements run by one after the other, each on the strip of its kind.
#include "chat/messages/BannerAdvertisingBoard.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "proto/clients.pb.h"
#include "tests/ui/UiRoots.h"

// Sends announcement lines and lets time pass, then reads what a strip shows. The tests count on a
// run taking about eight seconds.
class BannerTest : public UiRoots {
protected:
    // Gives "" both when the strip doesn't exist yet and when it is fully transparent, so tests
    // needn't tell the two apart.
    static std::string Shown(const char* type) {
        auto board = Node::FindInWorld(std::string("BannerAdvertisingBoard_") + type);
        if (!board || board->Get<engine::CanvasGroup>()->Alpha() == 0)
            return "";
        return board->FindDeep("Text")->Get<engine::Label>()->Text();
    }
};

TEST_F(BannerTest, OneAfterTheOtherButNobodyWhoIsBlocked) {
    MainAccountData::blockUser->push_back("u3");
    // The parts are the kind, the user's id, name, picture, text and a number. Kind 2 runs on the
    // public strip; kind 0 doesn't appear there.
    BannerAdvertisingBoard::ChatMsg("2|u3|Cleo|c.png|me again|3");
    BannerAdvertisingBoard::ChatMsg("0|u1|Ann|a.png|plain|3");
    BannerAdvertisingBoard::ChatMsg("2|u1|Ann|a.png|first|3");
    BannerAdvertisingBoard::ChatMsg("2|u2|Ben|b.png|<b>second|99");
    // Ann is still shown at 7.5 seconds, so neither the blocked user nor the plain line took up a
    // turn before her.
    Run(7.5);
    EXPECT_EQ(Shown("publicBanner"), "Ann: first");
    Run(1);
    // The "<" is wrapped in noparse, so a tag typed by a user appears as text and has no effect.
    EXPECT_EQ(Shown("publicBanner"), "Ben: <noparse><</noparse>b>second");
    Run(8.5);
    EXPECT_EQ(Shown("publicBanner"), "");
    BannerAdvertisingBoard::ChatMsg("2|u1|Ann|a.png|third|3");
    Run(1);
    EXPECT_EQ(Shown("publicBanner"), "Ann: third");
}

TEST_F(BannerTest, RunsOverTheWholeStripFromTheFirstTimeOn) {
    // The second line finds the board already there and must start from the same place as the
    // first.
    for (const char* line : {"2|u1|Ann|a.png|first|3", "2|u2|Ben|b.png|again|3"}) {
        BannerAdvertisingBoard::ChatMsg(line);
        Run(4);
        auto board = Node::FindInWorld("BannerAdvertisingBoard_publicBanner");
        const float width = board->FindDeep("Strip")->Rectangle().Width();
        const float place = board->FindDeep("Text")->Rectangle().AnchoredPosition().x;
        // The text goes from 1 to -0.45 strip widths, so after four of eight seconds it is at (1 -
        // 0.45) / 2 = 0.275.
        EXPECT_NEAR(place / width, 0.275f, 0.02f) << line; // half the way from 1 to -0.45
        Run(5);
    }
}

TEST_F(BannerTest, WhoIsBlockedNowFallsSilentAtOnce) {
    BannerAdvertisingBoard::ChatMsg("2|u1|Ann|a.png|first|3");
    BannerAdvertisingBoard::ChatMsg("2|u2|Ben|b.png|hello|3");
    BannerAdvertisingBoard::ChatMsg("2|u1|Ann|a.png|second|3");
    Run(1);
    EXPECT_EQ(Shown("publicBanner"), "Ann: first");
    // Cuts off the line that is running and drops the one still waiting, so Ben is next and
    // nothing follows him.
    Watcher::Dispatch(MessageTypes::BlockThisUser, "u1");
    Run(1);
    EXPECT_EQ(Shown("publicBanner"), "Ben: hello");
    Run(8);
    EXPECT_EQ(Shown("publicBanner"), "");
}

TEST_F(BannerTest, AVipIsAnnouncedOnceForEachStay) {
    MainAccountData::Instance() = Create<MainAccountData>();
    Protos::UserDataBase ann;
    ann.Userid = "u1";
    ann.UserName = "Ann";
    BannerAdvertisingBoard::VIPRoomJion(ann);
    EXPECT_EQ(Shown("room"), "");
    ann.VipLevel = 2;
    // An end nine seconds ago keeps her silent, while -1 further down counts as a time without
    // end.
    ann.VipEtime = MainAccountData::Instance()->ServerTime() - 9;
    BannerAdvertisingBoard::VIPRoomJion(ann);
    EXPECT_EQ(Shown("room"), "") << "her time is over";
    ann.VipEtime = -1;
    BannerAdvertisingBoard::VIPRoomJion(ann);
    Run(1);
    EXPECT_EQ(Shown("room"), "Ann: is here");
    // Still the same stay, so nothing is queued; the strip is empty once the first run is over.
    BannerAdvertisingBoard::VIPRoomJion(ann); // her profile has come again
    Run(8);
    EXPECT_EQ(Shown("room"), "");
    // Forgets that she was announced, which makes her next arrival a new stay.
    BannerAdvertisingBoard::ClearLeavel("u1");
    BannerAdvertisingBoard::VIPRoomJion(ann);
    Run(1);
    EXPECT_EQ(Shown("room"), "Ann: is here");
    Run(8);
    ann.Userid = "u2";
    // Marks u2 as present without an announcement. Level and end time are still valid, so this
    // call alone keeps the strip empty.
    BannerAdvertisingBoard::WasHere("u2");
    BannerAdvertisingBoard::VIPRoomJion(ann);
    Run(1);
    EXPECT_EQ(Shown("room"), "");
}
