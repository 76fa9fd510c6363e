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
    auto share = [](const Callback<>& how) {
        Device::Pretend().shared.clear();
        how();
        Run(0.1);
        return Device::Pretend().shared.at(0);
    };
    const std::string hello = "Hi! Let's play together:\n" + base;
    EXPECT_EQ(share([] { Links()->SharePost("p9", "u2"); }),
              hello + "?deep_link_value=post&deep_link_sub1=p9&deep_link_sub2=u2&inviter=7");
    EXPECT_EQ(share([] { Links()->ShareUser(""); }), hello + "?deep_link_value=user&inviter=7");
    EXPECT_EQ(share([] { Links()->Share("", "", "", "Catch me"); }),
              "Catch me\n" + base + "?inviter=7");
    MainAccountData::Instance()->userBase->user_id = "";
    EXPECT_EQ(share([] { Links()->ShareRoom("lake"); }), hello);
}

TEST_F(LinksTest, OnlyTheLinkBeforeTheHubIsOpened) {
    answers = {R"({"code": "0", "room_data": {}})"};
    Links()->OnDeepLinkRecieved(
        R"({"deep_link_value": "room", "deep_link_sub1": "old", "inviter": "3"})");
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
    EXPECT_EQ(questions.size(), 1u);
    EXPECT_EQ(*MainAccountData::ShareId, "4");
}

TEST_F(LinksTest, WhatIsNoLinkOpensNothing) {
    for (const char* text : {"", "null", "[1]", R"({"deep_link_value": null})",
                             R"({"deep_link_value": "post", "deep_link_sub1": "1"})"})
        Links()->OnDeepLinkRecieved(text);
    Links()->CheckDeepLinkArgs();
    Run(0.6);
    EXPECT_TRUE(questions.empty());
}
