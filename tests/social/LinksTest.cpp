// Links that invite, and those that the client was opened with.
#include "config/AppSettings.h"
#include "engine/device/Device.h"
#include "platform/AttributionStandIn.h"
#include "social/AttributionObjectScript.h"
#include "social/ShareManager.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using engine::Device;

namespace {

class LinksTest : public Api {
protected:
    LinksTest() {
        AppSettings::Set("invitation_address", "https://links.example/ab12/join");
        tolvasdk::AttributionStandIn::Install();
        At("UGUI")->Add<AttributionObjectScript>();
        Links()->Init();
    }
    static Ref<ShareManager> Links() { return ShareManager::GetInstance(); }
};

} // namespace

TEST_F(LinksTest, ALinkSaysWhatItOpensAndWhoInvites) {
    const std::string base = "https://links.example/ab12/join";
    // Empties the list first, so that entry 0 is what this call has shared; `at` throws if nothing
    // was shared in time.
    auto share = [](const Callback<>& how) {
        Device::Pretend().shared.clear();
        how();
        Run(0.1);
        return Device::Pretend().shared.at(0);
    };
    const std::string hello = "Hi! Let's play together:\n" + base;
    EXPECT_EQ(share([] { Links()->SharePost("p9", "u2"); }),
              hello + "?deep_link_value=post&deep_link_sub1=p9&deep_link_sub2=u2&inviter=7");
    // An empty id is left out of the link altogether, rather than written as an empty
    // `deep_link_sub1`.
    EXPECT_EQ(share([] { Links()->ShareUser(""); }), hello + "?deep_link_value=user&inviter=7");
    EXPECT_EQ(share([] { Links()->Share("", "", "", "Catch me"); }),
              "Catch me\n" + base + "?inviter=7");
    // Without a user there is nobody to invite, and the link is the bare address, even without the
    // room. This comes last because it changes the account for the rest of the test.
    MainAccountData::Instance()->userBase->user_id = "";
    EXPECT_EQ(share([] { Links()->ShareRoom("lake"); }), hello);
}

TEST_F(LinksTest, WhatIsSharedWhileALinkIsMadeGetsItsOwn) {
    // No time passes between the two calls, so the second comes while the first link is still
    // being made.
    for (const char* post : {"p1", "p2"})
        Links()->SharePost(post, "u2");
    Run(0.2);
    const auto& shared = Device::Pretend().shared;
    ASSERT_EQ(shared.size(), 2u);
    EXPECT_TRUE(shared[0].contains("sub1=p1&")) << shared[0];
    EXPECT_TRUE(shared[1].contains("sub1=p2&")) << shared[1];
}

TEST_F(LinksTest, ALateLinkIsNotTakenForTheNextOne) {
    std::vector<std::string> asked;
    // Notes what was asked and gives no link, so that a link arrives only when the test calls
    // `answer`, which sends the noted text back.
    Device::OnCall("generateInviteLink", [&](const std::vector<Json>& arguments) {
        asked.push_back(arguments.at(1).AsText());
        return Json();
    });
    auto answer = [&] { Device::Tell("UGUI", "onInviteLinkGenerated", asked.back()); };
    const auto& shared = Device::Pretend().shared;
    Links()->SharePost("p1", "u2");
    Run(21, 0.1); // the user reads that it failed
    for (const char* post : {"p2", "p2"})
        Links()->SharePost(post, "u2");
    // This is the late answer for p1, which has failed for the user by now. It must not be shared
    // as p2's; the next one is p2's own.
    answer();
    Run(0.1);
    EXPECT_TRUE(shared.empty());
    answer();
    Run(0.1);
    ASSERT_EQ(shared.size(), 1u) << "two taps want one link";
    EXPECT_TRUE(shared[0].contains("sub1=p2&")) << shared[0];
    EXPECT_EQ(asked.size(), 2u);

    Links()->SharePost("p3", "u2"); // the server's answer is lost
    // p3 gets no answer at all. When `answer` is called, 61 seconds have passed since p3 and 11
    // since p4; if p3 were still waited for, p4's link would be dropped as p3's.
    Run(50, 0.1);
    Links()->SharePost("p4", "u2");
    Run(11, 0.1);
    answer();
    Run(0.1);
    ASSERT_EQ(shared.size(), 2u);
    EXPECT_TRUE(shared[1].contains("sub1=p4&")) << shared[1];
}

TEST_F(LinksTest, OnlyTheLinkBeforeTheHubIsOpened) {
    answers = {R"({"code": "0", "room_data": {}})"};
    Links()->OnDeepLinkRecieved(
        R"({"deep_link_value": "room", "deep_link_sub1": "old", "inviter": "3"})");
    // The later link wins: room 12 is opened, not "old". The id is a number here and has to be
    // read like a text, and the inviter 3 of the first link is kept.
    Links()->OnDeepLinkRecieved(R"({"deep_link_value": "room", "deep_link_sub1": 12})");
    EXPECT_EQ(*MainAccountData::ShareId, "3") << "the second one has no inviter";
    Links()->CheckDeepLinkArgs();
    Await([this] { return questions.size() == 1; });
    EXPECT_TRUE(questions[0].body.contains("room_id=12")) << questions[0].body;
    Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Room does not exist");

    Links()->OnDeepLinkRecieved(
        R"({"deep_link_value": "room", "deep_link_sub1": "late", "inviter": "4"})");
    Links()->CheckDeepLinkArgs();
    Run(0.2);
    // Still the one question from before: a link that comes after the first check opens nothing,
    // though its inviter is noted.
    EXPECT_EQ(questions.size(), 1u);
    EXPECT_EQ(*MainAccountData::ShareId, "4");
}

TEST_F(LinksTest, WhatIsNoLinkOpensNothing) {
    // The last text is well-formed but names a post without the `deep_link_sub2` that SharePost
    // puts into its links.
    for (const char* text : {"", "null", "[1]", R"({"deep_link_value": null})",
                             R"({"deep_link_value": "post", "deep_link_sub1": "1"})"})
        Links()->OnDeepLinkRecieved(text);
    Links()->CheckDeepLinkArgs();
    // There is nothing to wait for, so time simply passes in which a question would have been
    // sent.
    Run(0.6);
    EXPECT_TRUE(questions.empty());
}
