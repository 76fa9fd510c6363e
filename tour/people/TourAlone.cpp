// The tour with a user who is alone in the world: its own people answer her, do things with her, and come to see her.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "hub/team/PlayMateManager.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/team.pb.h"
#include "room/RoomSync.h"
#include "social/cards/ImageCard2Controller.h"
#include "social/cards/ImageCard2View.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/letters/Banners.h"

static Ref<Ai> Resident(const std::string& id) { return AiController::GetInstance()->GetAi(id); }

static std::size_t CountLines() { // in the chat: who, and what
    return Node::FindInWorld("scv_content")->GetAllBelow<engine::Label>().size() / 2;
}

// He may walk on, and somebody else may sit behind him.
static void OpenCard(Tour& tour, const Ref<Ai>& person) {
    auto card = [] { return ImageCard2Controller::Instance()->imageCard2View; };
    for (int i = 0; i < 8; ++i) {
        StandAt(person->ThisNode().Position() + Vector3(0.9f, 0, 1.5f), 180);
        tour.Wait(0.1);
        const Vector3 pixel = CameraController::GetInstance()->GetCamera()->WorldToScreen(
            person->ThisNode().Position() + Vector3(0, 1, 0));
        engine::Touch::Down({pixel.x, pixel.y});
        tour.Wait(0.05);
        engine::Touch::Up();
        tour.Wait(0.7);
        if (card() && card()->Uid() == person->AiUserId)
            return;
        if (card())
            card()->Leave();
    }
    tour.Expect(false, "his card doesn't open");
}

static void Ask(Tour& tour, const Ref<Ai>& person, const std::string& kind) {
    OpenCard(tour, person);
    tour.Tap(kind);
    tour.Until([&] { return OwnPlayer()->curClipname.starts_with("invertFront_" + kind); },
               "nobody agrees to " + kind);
    tour.Wait(0.5);
    tour.Picture(kind);
    if (kind == "HoldHand") {
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, -1.f);
        tour.Wait(1.5);
        tour.Picture("hand-in-hand");
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        tour.Tap("closeUniversal_but");
    }
    tour.Until(
        [&] { return PlayerController::GetInstance()->IsContorl && person->uiddouble.empty(); },
        kind + " doesn't end");
}

void TourAlone(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("people", "rate=1");
    EnterRoom(tour, "moon-garden");
    tour.Tap("btn_showkuang");
    tour.Until([] { return CountLines() > 0; }, "nobody greets her");
    const std::size_t before = CountLines();
    tour.Type("Hello!");
    tour.Tap("btn_send");
    tour.Until([=] { return CountLines() > before + 1; }, "nobody answers");
    tour.Wait(0.5);
    tour.Picture("hello");

    constexpr const char* dmitri = "174";
    tour.Until([] { return Resident(dmitri) && !Resident(dmitri)->InLoading(); }, "nobody is here");
    for (const char* kind : {"ClapHand", "Hug", "HoldHand"})
        Ask(tour, Resident(dmitri), kind);
    tour.Wait(1.5);
    tour.Picture("he-stays-beside-her");
    LeaveRoom(tour);

    MakeTrouble("people", "rate=500"); // soon a friend is at her door
    constexpr const char* banners = "UGUI/UILayerGuide/MyMessNewsFeedView/UIMyMessNewsFeed";
    auto way = [] {
        return Node::FindInWorld(banners) ? Banner()->Find("Card/Action") : Ref<Node>();
    };
    tour.Until([=] { return way() && engine::Touch::CanReach(way()).has_value(); },
               "nobody comes to see her", 60);
    MakeTrouble("people", "rate=1");
    tour.Wait(0.4);
    tour.Picture("at-her-door");
    tour.Expect(engine::Touch::Tap(way()).has_value(), "she can't go there");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 30);
    tour.Arrive("UIRefreshScene");
    tour.Until(
        [] {
            return std::ranges::any_of(AiController::GetInstance()->All(), [](const auto& one) {
                return one.second && !one.second->InLoading();
            });
        },
        "the friend isn't there");
    tour.Wait(2);
    tour.Picture("at-home");
    LeaveRoom(tour);
    MakeTrouble("people", "");
}

void TourAloneInTeam(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("people", "rate=5");
    EnterRoom(tour, "cloudtop-cafe");
    tour.Until([] { return !AiController::GetInstance()->All().empty(); }, "nobody is here");
    const std::size_t before = AiController::GetInstance()->All().size();
    tour.Tap("roleCount");
    tour.Tap("InviteHere");
    tour.Arrive("InviteFriendForm");
    tour.Wait(1.5);
    tour.Tap("Invite");
    tour.Tap("closeBtn");
    tour.Until([=] { return AiController::GetInstance()->All().size() > before; },
               "nobody comes along", 60);
    tour.Wait(2);
    tour.Picture("comes-along");
    LeaveRoom(tour);

    auto teams = PlayMateManager::GetInstance();
    teams->CreateTeamJoinRequest();
    tour.Arrive("UIplaymate");
    tour.Wait(1.5);
    tour.Tap("slot2");
    tour.Arrive("UIPlayMateFriend");
    tour.Wait(1);
    tour.Tap("InviteBtn");
    tour.Until([=] { return teams->GetTeamInfo()->Users.size() == 2; }, "nobody joins her", 60);
    const std::string mate = teams->GetTeamInfo()->Users.back().UserId;
    tour.Tap("UGUI/UILayerPop/PlayMateFriendView/UIPlayMateFriend/Top/Back");
    tour.Wait(0.5);
    tour.Picture("two");
    tour.Tap("PlayNowBtn");
    tour.Arrive("UIRefreshScene", 30);
    tour.Until([&] { return Resident(mate) && !Resident(mate)->InLoading(); },
               "her mate stays behind", 60);
    tour.Wait(1);
    tour.Picture("there");
    LeaveRoom(tour);
    tour.Arrive("UIplaymate");
    tour.Wait(1);
    tour.Picture("back");
    MakeTrouble("people", "");
}
