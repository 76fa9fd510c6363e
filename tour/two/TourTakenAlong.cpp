// Milo tries clothes on. Juno's team sets off, and he stays; then she asks him to come, and he saves his look first.
#include "avatar/body/CombineSkinMesh.h"
#include "config/account/MainAccountData.h"
#include "hub/team/PlayMateFriendController.h"
#include "hub/team/PlayMateManager.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/team.pb.h"
#include "room/RoomSync.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/avatar/Cells.h"
#include "ui/mvc/GameCustomEvent.h"

// Follows a team of two into a room when one of them is trying on clothes he hasn't saved: asked
// about his look, he first stays behind, and later saves it and comes after an invitation. The
// Meets keep the order, so that he wears the new top before she sets off, and has chosen to stay
// before she invites him. At the end both compare the top he wears as each of them sees it.
static bool IsThere(const char* node) {
    auto found = Node::FindInWorld(node);
    return found && found->IsActive();
}
// Gives an empty string if the role, its body or a top is missing, so it can be asked at any time.
static std::string Top(const Ref<RoleBase>& role) {
    auto body = role ? role->ThisNode().GetBelow<VantaClient::CombineSkinMesh>() : nullptr;
    const auto* id = body ? body->EquipClothIdDic.Get(VantaClient::ClothType::Shangyi) : nullptr;
    return id ? std::string(*id) : "";
}
// The button's name is the last part of the path, "Stay" or "Save".
static void Answer(Tour& tour, Two& two, const char* button) {
    two.Expect("he is asked about his look", [] { return IsThere("LeaveQuestion"); });
    two.Live(0.5);
    tour.Snap("asked");
    tour.Tap(std::string("UGUI/UILayerPop/LeaveQuestion/Box/Buttons/") + button);
}

void TourTakenAlong(Tour& tour) {
    Two two(tour, "playground");
    // Copied while both are still in the room; it is needed long after LeaveRoom.
    const std::string other = two.Other()->AiUserId;
    SharedCall::Ask(PROTOCOLS::friendFollowMulti, {{"uids", other}}, &SharedCall::Ignore,
                    &SharedCall::Ignore, Asking::Quiet);
    LeaveRoom(tour);
    two.Meet("at home");
    // Having no team counts as 0, which also serves for the check at the very end.
    auto members = [] {
        auto team = PlayMateManager::GetInstance()->GetTeamInfo();
        return team ? team->Users.size() : 0;
    };
    if (two.isFirst) {
        PlayMateManager::GetInstance()->CreateTeamJoinRequest();
        two.Expect("has a team", [=] { return members() == 1; });
        PlayMateFriendController::InviteFun(other, "Milo");
    } else {
        two.Expect("is asked into it", [] { return IsThere("InvitePlane(Clone)"); });
        two.Live(0.5);
        tour.Tap("OkBtn");
    }
    two.Expect("are two", [=] { return members() == 2; });
    two.Live(1);
    if (!two.isFirst) {
        tour.Tap("UGUI/UILayerPop/PlayMateView/UIplaymate/Top/Back");
        two.Live(0.5);
        tour.Tap("huichengBtn");
        two.Live(1);
        tour.Tap("nielianBtn");
        tour.Arrive("UICharacter");
        two.Live(3);
        // The jumper is only tried on and not saved, and that is what brings up the question about
        // his look.
        ChooseCell(tour, "ElementTypeList", "Tops");
        ChooseCell(tour, "OldElementList", "Strawberry jumper");
        two.Live(1);
    }
    // She mustn't set off before this, or there would be no changed look to ask him about.
    two.Meet("he tries clothes on");

    if (two.isFirst) {
        tour.Tap("PlayNowBtn");
        two.Expect("is there", [] { return RoomSync::GetInstance()->IsInRoom(); }, 60);
    } else {
        Answer(tour, two, "Stay");
    }
    two.Meet("he stays");
    if (two.isFirst) {
        SendMessage(GameCustomEvent::OPEN_INVITEFRIEND_VIEW);
        two.Expect("a friend to invite", [] { return IsThere("Invite"); });
        tour.Tap("Invite");
        two.Expect("he is invited", [] { return IsThere("Invited"); });
        tour.Tap("closeBtn");
    } else {
        // The whole path, since the button on the banner is reached from it, too.
        const std::string banner =
            "UGUI/UILayerGuide/MyMessNewsFeedView/UIMyMessNewsFeed/Item(Clone)";
        two.Expect("a banner", [&] { return IsThere(banner.c_str()); });
        two.Live(1.5);
        tour.Snap("banner");
        tour.Tap(banner + "/Card/Action");
        Answer(tour, two, "Save");
        // Saving leads to a purchase first, and the jumper has to be bought before he can go.
        two.Expect("it isn't his yet", [] { return IsThere("UICommonBuy"); });
        two.Live(0.5);
        tour.Tap("UGUI/UILayerPop/CommonBuyView/UICommonBuy/Box/Buttons/Buy");
    }
    // Milo on either side: for her somebody else, for him the own player. He is looked up anew at
    // each call, because he may not have arrived yet.
    auto him = [&]() -> Ref<RoleBase> {
        return two.isFirst ? Ref<RoleBase>(AiController::GetInstance()->GetAi(other)) : OwnPlayer();
    };
    two.Expect("are both there", [&] { return him() && RoomSync::GetInstance()->IsInRoom(); }, 60);
    two.Live(3);
    tour.Snap("both-there");
    const std::string seen = Top(him());
    // Each hands over the top seen on the own screen and compares it with the other's. Two empty
    // strings would be equal as well, so an empty one is refused first.
    tour.Expect(!seen.empty() && two.Exchange("what he wears", seen) == seen,
                "she sees another look");
    two.Meet("the end");
    PlayMateManager::GetInstance()->TeamLeaveRequest(
        OwnId(),
        // Otherwise the team goes along into the next walk.
        {});
    two.Expect("has left the team", [=] { return members() == 0; });
}
