// Looks on their way to and from the server.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "components/shopping/OwnLook.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "tests/LocalServer.h"
#include "tests/net/Api.h"
#include "tour/Guest.h"

using namespace VantaClient;

class LooksFromServersTest : public Api {};

// Servers also send none among the elements, as for one that was taken out of the catalogue.
TEST_F(LooksFromServersTest, SomebodyHearsOfThoseWithAGap) {
    const char* gap =
        R"("mould_data": {"mould_gender": 2, "mould_wear": "{}", "element_data": [null]})";
    bool isThere = false;
    struct {
        const char* what;
        std::string answer;
        std::function<void()> ask;
    } cases[] = {
        {"a look", Format(R"({"code": "0", {0}})", gap),
         [&] {
             WebRequestUtility::UserMouldData(
                 "7", Callback<Shared<UserMouldCustomData>>([&](const auto&) { isThere = true; }),
                 {});
         }},
        {"a save", Format(R"({"code": "0", "mould_id": "7", {0}})", gap),
         [&] { WebRequestUtility::UserMouldSave({}, [&] { isThere = true; }, {}); }},
        {"a page of the catalogue",
         R"({"code": "0", "element": {"page": 1, "total": 2, "element_list": [{"element_id": "5"}, null]}})",
         [&] { WebRequestUtility::UserMouldElementList({}, [&] { isThere = true; }); }},
    };
    AllowErrors("");
    for (const auto& c : cases) {
        answers = {c.answer};
        isThere = false;
        c.ask();
        Await([&, end = Clock::SinceStart() + 1] { return isThere || Clock::SinceStart() > end; });
        EXPECT_TRUE(isThere) << c.what;
    }
}

// As at the local server.
static Ref<Guest> BeJuno(const LocalServer& server) {
    *PROTOCOLS::URL = server.Api();
    auto self = Create<Guest>(server.Api(), "Juno");
    auto account = MainAccountData::Instance();
    account->token = self->token;
    account->cdn_url = server.Web() + "/content";
    account->userBase->user_id = self->id;
    ElementModule::Begin(self->id);
    return self;
}

// The user goes on to another room while the avatar for the first one is still being made.
TEST_F(LooksFromServersTest, ThereIsOneAvatarHoweverManyRoomsWantIt) {
    LocalServer server;
    BeJuno(server);
    CameraController::GetInstance()->Init();
    std::string stands;
    for (const char* room : {"first", "second"})
        PlayerController::GetInstance()->CreateRole([=, &stands] { stands += room; });
    Await([&] { return !stands.empty(); });
    Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
    EXPECT_EQ(stands, "second");
    EXPECT_EQ(Node::FindBehaviours<Player>().size(), 1u);
    AwaitWrites();
}

// The first save is slow, as when the network has to try again.
TEST_F(LooksFromServersTest, TheOneThatWasSavedLastIsKept) {
    LocalServer server;
    auto self = BeJuno(server);
    auto account = MainAccountData::Instance();
    Ref<Node> avatar;
    CustomManager::Instance()->CreatePlayer(
        2, [&](const Ref<Node>& built) { avatar = built; },
        R"({"clothSave": [{"id": 2, "strValue": "fe_top006"}]})");
    Await([&] { return bool(avatar); });
    auto player = Create<Node>("Player");
    avatar->SetParent(player);
    PlayerController::GetInstance()->SetRole(player->Add<Player>());

    int saved = 0;
    auto save = [&] { CustomManager::Instance()->Save(OwnLook::Body(), [&] { ++saved; }); };
    server.Make("user/mouldSave", "delay=1&times=1");
    OwnLook::Wear(ClothType::Shangyi, {"fe_top022", ""});
    Await([] { return OwnLook::Worn().contains(ClothType::Shangyi); });
    save();
    Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    OwnLook::Wear(ClothType::Lianyiqun, {"fe_dr023", ""});
    save();
    Await([&] { return saved == 2; });
    for (const std::string& wear :
         {self->Ask("user/mouldData", {{"mould_id", self->id}})["mould_data"]["mould_wear"]
              .AsText(),
          std::string(account->userMould->mould_wear)}) // on the server; what others were told
        EXPECT_TRUE(wear.contains("fe_dr023")) << wear;
    Await([] { return !IsBusy(); });
    AwaitWrites();
}
