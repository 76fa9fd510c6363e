// The same person on two phones: what one of them changes about them is there on the other.
#include "account/OwnNews.h"
#include "avatar/CustomManager.h"
#include "avatar/record/ElementModule.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"

namespace {

// Signs one user in twice against a local server: other is the phone that changes things by plain
// requests, own the account of the client under test. After a change by other, OwnNews::Ask
// fetches the news, and the tests wait until no request is under way before they compare. The
// server is declared first, so it is there before the others and outlives them.
class OwnNewsTest : public World {
protected:
    OwnNewsTest() {
        *PROTOCOLS::URL = server.Api();
        other = Create<Guest>(server.Api(), "Juno");
        Dress("fe_top006");
        // Signs in with the token of the other phone, which makes both the same user.
        const Json login = other->Ask("user/login", {{"login_type", "1"}, {"token", other->token}});
        EXPECT_TRUE(MainAccountData::SignIn(login));
        own = MainAccountData::Instance();
    }
    // Returns the very text that was sent, so a test can compare it character by character with
    // what arrives on this phone.
    std::string Dress(const std::string& top) const {
        const std::string look =
            R"({"clothSave": [{"id": 2, "strValue": ")" + top + R"("}], "hairSave": "fe_toufa10"})";
        other->Ask("user/mouldSave", {{"mould_id", other->id},
                                      {"mould_gender", "2"},
                                      {"mould_wear", look},
                                      {"source", "1"}});
        return look;
    }

    LocalServer server;
    Ref<Guest> other; // the other phone
    Shared<MainAccountData> own;
};

} // namespace

TEST_F(OwnNewsTest, TheBackdropOfAnotherPhoneStaysAfterTheNextSave) {
    auto backdrop = [] {
        auto avatars = CustomManager::Instance();
        std::optional<std::string> name;
        avatars->GetUserInfo([&] { name = avatars->own.Bg3DName; });
        Await([&] { return bool(name); });
        return *name;
    };
    // Two values in a row: the second shows that the first one learned isn't kept.
    for (const char* chosen : {"studio", "beach"}) {
        other->Ask("user/userModellingSet", {{"modelling_3d", chosen}});
        OwnNews::Ask();
        EXPECT_EQ(backdrop(), chosen) << "which each save sends again";
    }
}

TEST_F(OwnNewsTest, WhatAnotherPhoneChangedIsLearnedAndWhatChangedHereStays) {
    other->Ask("user/userInfoSet",
               {{"nickname", "Juniper"}, {"city", "Lille"}, {"interest", "3,5"}});
    const std::string look = Dress("fe_top001");
    OwnNews::Ask();
    // Changed after the question went out and before its answer is handled. The answer says
    // "Lille", but the newer choice made here must win, while nickname and interests are taken
    // over.
    own->userBase->city = "Oslo";
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    EXPECT_EQ(own->userBase->nickname, "Juniper");
    EXPECT_EQ(own->userBase->city, "Oslo");
    EXPECT_EQ(own->user_base["interest"].AsText(), "3,5")
        << "or the next choice would take them back";
    EXPECT_EQ(own->userMould->mould_wear, look);
    EXPECT_EQ(VantaClient::ElementModule::Instance()->CustomData->mould_wear, look);
}

TEST_F(OwnNewsTest, ANewDayHasItsPresentAlsoForWhoeverDidntSignInAgain) {
    // A reference into the account, so learn sees the news without fetching the object again.
    auto& known = *own->userBase;
    auto learn = [&] {
        OwnNews::Ask();
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
        return std::pair(int(known.is_today_sign), int(known.sign_day_num));
    };
    known.is_today_sign = 1; // since yesterday
    // The 1 set above is stale: the server knows of no present taken, so both numbers come back as
    // 0.
    EXPECT_EQ(learn(), std::pair(0, 0));
    other->Ask("user/userSign");
    EXPECT_EQ(learn(), std::pair(1, 1)) << "another phone has it";
}

TEST_F(OwnNewsTest, WhatAnotherPhoneTookAwayIsGoneHereToo) {
    auto isKnown = [&](const char* city, const char* interests) {
        other->Ask("user/userInfoSet", {{"city", city}, {"interest", interests}});
        OwnNews::Ask();
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
        return own->userBase->city == city && own->user_base["interest"].AsText() == interests;
    };
    EXPECT_TRUE(isKnown("Lille", "3,5"));
    // Empty values are news too. If they were taken for missing ones, "Lille" and "3,5" would
    // stay.
    EXPECT_TRUE(isKnown("", ""));
}
