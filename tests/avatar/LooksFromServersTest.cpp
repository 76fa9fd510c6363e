// Looks on their way to and from the server.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/WebRequestUtility.h"
#include "components/framework/UseInteractionState.h"
#include "components/shopping/OwnLook.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "tests/LocalServer.h"
#include "tests/net/Api.h"
#include "tour/Guest.h"

using namespace VantaClient;

class LooksFromServersTest : public Api {};

// Servers also send null among the elements, for instance for one that was taken out of the catalogue.
TEST_F(LooksFromServersTest, SomebodyHearsOfThoseWithAGap) {
    // Part of a JSON object without its braces; the first two cases put it into their own answers.
    // Its list of elements holds nothing but a null.
    const char* gap =
        R"("mould_data": {"mould_gender": 2, "mould_wear": "{}", "element_data": [null]})";
    bool isThere = false;
    // The three requests differ in what they take and give back, so each case wraps its own and
    // just reports that its callback came.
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
    AllowErrors(""); // each answer is damaged
    for (const auto& c : cases) {
        answers = {c.answer};
        // Set back before each case, or the success of the one before would count for this one.
        isThere = false;
        c.ask();
        // Gives up after a second, so that a callback that never comes fails with the name of its
        // case and the other cases still run.
        Await([&, end = Clock::SinceStart() + 1] { return isThere || Clock::SinceStart() > end; });
        EXPECT_TRUE(isThere) << c.what;
    }
}

// As at the local server.
static Ref<Guest> BeJuno(const LocalServer& server) {
    *PROTOCOLS::URL = server.Api();
    // The guest and the client are one user: token and id go from the guest into the account. A
    // test can therefore ask the server through the guest what the client's requests have done
    // there.
    auto self = Create<Guest>(server.Api(), "Juno");
    auto account = MainAccountData::Instance();
    account->token = self->token;
    account->cdn_url = server.Web() + "/content";
    account->userBase->user_id = self->id;
    // Comes after the account has been filled, with the same id.
    ElementModule::Begin(self->id);
    return self;
}

// The user goes on to another room while the avatar for the first one is still being made.
TEST_F(LooksFromServersTest, ThereIsOneAvatarHoweverManyRoomsWantIt) {
    LocalServer server;
    BeJuno(server);
    CameraController::GetInstance()->Init();
    std::string stands;
    // Nothing is awaited between the two, so the second request arrives while the first is open.
    // Each callback appends its room, so the text tells which of them came and in what order.
    for (const char* room : {"first", "second"})
        PlayerController::GetInstance()->CreateRole([=, &stands] { stands += room; });
    Await([&] { return !stands.empty(); });
    // Half a second more for a callback that comes late: if the first room were answered too, the
    // text would hold both names and not just "second".
    Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
    EXPECT_EQ(stands, "second");
    EXPECT_EQ(Node::FindBehaviours<Player>().size(), 1u);
    AwaitWrites();
}

// Whoever sat down with a thumb on the stick has lifted it on the way to the next place, where nobody heard it.
TEST_F(LooksFromServersTest, ANewAvatarWalksAtTheFirstTouch) {
    LocalServer server;
    BeJuno(server);
    CameraController::GetInstance()->Init();
    for (const char* place : {"first", "second"}) {
        bool stands = false;
        PlayerController::GetInstance()->CreateRole([&] { stands = true; });
        // The stick goes back to its centre right after CreateRole, before the test has waited for
        // the avatar. The push that follows has to move the new avatar all the same.
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        Await([&] { return stands; });
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        EXPECT_TRUE(OwnPlayer()->IsMoving()) << place;
        // Lets go of an avatar that is still walking, so the second round begins with what a walk
        // may have left behind.
        PlayerController::GetInstance()->LetGo();
    }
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
    // OwnLook is used below without being given an avatar, so the one just built is made the
    // user's own first.
    PlayerController::GetInstance()->SetRole(player->Add<Player>());

    int saved = 0;
    // Takes the look at the moment of the call, so what is worn has to be complete before it.
    auto save = [&] { CustomManager::Instance()->Save(OwnLook::Body(), [&] { ++saved; }); };
    // The delay of one second is for one request: the first save is held up and the second isn't.
    server.Make("user/mouldSave", "delay=1&times=1");
    OwnLook::Wear(ClothType::Shangyi, {"fe_top022", ""});
    // Waits until the garment is really worn; otherwise the first save would go out without it.
    Await([] { return OwnLook::Worn().contains(ClothType::Shangyi); });
    save();
    // Long enough for the first save to set out, and much shorter than its delay of a second. So
    // the second save is made while the first is still open.
    Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    OwnLook::Wear(ClothType::Lianyiqun, {"fe_dr023", ""});
    save();
    Await([&] { return saved == 2; });
    // Had the slow first save been written last, fe_top022 would stand here without fe_dr023.
    for (const std::string& wear :
         {self->Ask("user/mouldData", {{"mould_id", self->id}})["mould_data"]["mould_wear"]
              .AsText(),
          // The look on the server, and the one that others were told.
          std::string(account->userMould->mould_wear)})
        EXPECT_TRUE(wear.contains("fe_dr023")) << wear;
    Await([] { return !IsBusy(); });
    AwaitWrites();
}

// Compares what the server holds with what the client believes, after choices and saves that may
// fail or overlap. Use and Save don't wait: they count themselves in open, and AwaitAll waits
// until the count is back at zero. So a test can start several before it waits.
class WornLookTest : public Api {
protected:
    static Ref<ElementModule> Module() { return ElementModule::Instance(); }
    // Gives "none" for a look that can't be read, so a comparison fails with a readable word
    // instead of following a null.
    static std::string HairOf(const std::string& wear) {
        auto look = CustomRoleCreater::Read(wear);
        return look ? std::string(look->hairSave) : "none";
    }
    Json Ask(const std::string& path, const Map<std::string, std::string>& form = {}) {
        return self->Ask(path, form);
    }
    Json OnServer() { return Ask("user/mouldUserCurrent")["mould_current"]; }
    // All places that show the user show what the server has.
    void ExpectWorn(const std::string& id, const std::string& hair) {
        // The server is asked once, and both the id and the hair are taken from that answer.
        const Json worn = OnServer();
        EXPECT_EQ(worn["mould_id"].AsText(), id);
        EXPECT_EQ(HairOf(worn["mould_data"]["mould_wear"].AsText()), hair);
        EXPECT_EQ(std::string(Module()->CurMouldId), id);
        EXPECT_EQ(HairOf(Module()->CustomData->mould_wear), hair) << "avatars are made so";
        EXPECT_EQ(HairOf(MainAccountData::Instance()->userMould->mould_wear), hair)
            << "others see that";
    }
    // Success and failure both end in over, so a refused request doesn't leave AwaitAll waiting.
    // The outcome itself isn't told; ExpectWorn finds it out.
    void Use(const std::string& id) {
        ++open;
        auto over = [this] { --open; };
        WebRequestUtility::UserMouldUse(id, Gender::Both, over, [=](const Json&) { over(); });
    }
    // The look is new and has just its hair set, which is enough to tell saved looks apart.
    void Save(const std::string& hair) {
        ++open;
        auto look = Create<SaveData>();
        look->hairSave = hair;
        auto over = [this] { --open; };
        CustomManager::Instance()->Save(*look, Gender::Woman, Callback<>(over),
                                        Callback<Json>([=](const Json&) { over(); }));
    }
    void AwaitAll() {
        Await([this] { return open == 0; });
    }
    std::size_t CountLooks() { return Ask("user/mouldUser")["mould_list"].Size(); }

    // The server has to stand before self, because members are made in this order and BeJuno needs
    // its address.
    LocalServer server;
    Ref<Guest> self = BeJuno(server);
    int open = 0;
};

TEST_F(WornLookTest, AChosenOneIsWornEverywhereAndSavedOver) {
    // The user's first look has the same id as the user.
    const std::string first = self->id;
    Save("fe_toufa01");
    AwaitAll();
    ExpectWorn(first, "fe_toufa01");
    Json copy = Ask("user/mouldSystemCopy", {{"mould_id", "UMDlook-quiff"}});
    const std::string second = copy["mould_data"]["mould_id"].AsText();
    ASSERT_FALSE(second.empty()) << copy.Write();
    const std::string hair =
        HairOf(Ask("user/mouldData", {{"mould_id", second}})["mould_data"]["mould_wear"].AsText());
    // If both looks had the same hair, the checks below couldn't tell which of them is worn.
    ASSERT_NE(hair, "fe_toufa01");
    AllowErrors(""); // the server refuses

    // Refused once: the client has to stay with the first look, just as the server does.
    server.Make("user/mouldUse", "refuse=500&times=1");
    Use(second);
    AwaitAll();
    ExpectWorn(first, "fe_toufa01");

    server.Make("user/mouldData", "refuse=500&times=1"); // nobody would know how it looks
    Use(second);
    AwaitAll();
    ExpectWorn(first, "fe_toufa01");

    // Here the request takes effect though its answer is lost. The client has to end up with the
    // second look, as the server has it.
    server.Make("user/mouldUse", "lose=1&times=1");
    Use(second);
    AwaitAll();
    ExpectWorn(second, hair);

    server.Make("user/mouldSave", "lose=1&times=1");
    Save("fe_toufa02");
    AwaitAll();
    ExpectWorn(second, "fe_toufa02");
    // Still the first look and its copy: the save whose answer was lost hasn't made a third one.
    EXPECT_EQ(CountLooks(), 2u);

    server.Make("user/mouldSave",
                "delay=0.5&times=1"); // a choice doesn't overtake the save before it
    Save("fe_toufa03");
    // Sent without waiting for the save. That save belongs to the second look, which was worn when
    // it was made: the first keeps fe_toufa01, and the second shows fe_toufa03 when it is chosen
    // again.
    Use(first);
    AwaitAll();
    ExpectWorn(first, "fe_toufa01");
    Use(second);
    AwaitAll();
    ExpectWorn(second, "fe_toufa03");
    AwaitWrites();
}

// Meanwhile they have bought shoes, for instance, and have other hair from another phone.
TEST_F(WornLookTest, APieceIsAddedToTheLookAsItIsByThen) {
    Save("fe_toufa01");
    AwaitAll();
    // Goes through the guest and past the client, whose own copy still says fe_toufa01. A change
    // built on that copy would bring the old hair back.
    Ask("user/mouldSave",
        {{"mould_id", self->id}, {"mould_wear", R"({"gender": 2, "hairSave": "fe_toufa02"})"}});
    for (const char* piece : {"one", "two"}) {
        ++open;
        // Both changes are started before either is awaited. "onetwo" comes about only if the
        // second starts from the result of the first; from the same look, one piece would be lost.
        CustomManager::ChangeLook([=](SaveData& look) { look.hairExtra += piece; },
                                  [this] { --open; });
    }
    AwaitAll();
    ExpectWorn(self->id, "fe_toufa02");
    EXPECT_TRUE(std::string(Module()->CustomData->mould_wear).contains("onetwo"));
}

// The answer comes when the user has gone on into a room.
TEST_F(WornLookTest, WhoStandsSomewhereHasTheBodyOfTheChosenOne) {
    Save("fe_toufa10");
    AwaitAll();
    CameraController::GetInstance()->Init();
    bool stands = false;
    PlayerController::GetInstance()->CreateRole([&] { stands = true; });
    Await([&] { return stands; });
    auto player = OwnPlayer();
    // True when there is exactly one body, inactive ones included, of the wanted gender, and the
    // player's animator sits on that same body. A body left over from before, or an animator that
    // still belongs to it, makes it false.
    auto isA = [&](int gender) {
        auto bodies = player->ThisNode().GetAllBelow<CustomRoleController>(Inactive::Include);
        return bodies.size() == 1 && bodies[0]->creater->Gender == gender && player->animator &&
               &player->animator->ThisNode() == &bodies[0]->ThisNode();
    };
    EXPECT_TRUE(isA(Gender::Woman));
    const std::string first = self->id;
    Json copy = Ask("user/mouldSystemCopy", {{"mould_id", "UMDlook-quiff"}});
    const std::string second = copy["mould_data"]["mould_id"].AsText();
    // Goes to the man and back to the woman, so both directions are tried and the part below can
    // begin with a woman.
    for (const auto& [id, gender] : {std::pair(second, Gender::Man), {first, Gender::Woman}}) {
        WebRequestUtility::UserMouldUse(id, gender, {});
        Await([&] { return isA(gender); });
        // Shows that the player drives the new body: the state is set on the player and read from
        // its animator.
        player->SwitchState(animatorStateId::walk);
        EXPECT_EQ(player->animator->Now().state, "walk");
    }
    // While a game holds the player, the change of body has to wait. The choice itself goes
    // through, and even a second after its answer the woman's body is still there.
    PlayerController::GetInstance()->SetIdle(UseInteractionState::Game);
    Use(second);
    AwaitAll();
    Run(1);
    EXPECT_TRUE(isA(Gender::Woman)) << "the game has lost hold of them";
    // Leaving the game is enough to bring the body that was put off; the look isn't chosen a
    // second time.
    PlayerController::GetInstance()->SetIdle(UseInteractionState::None);
    Await([&] { return isA(Gender::Man); });
    Await([] { return !IsBusy(); });
    AwaitWrites();
}
