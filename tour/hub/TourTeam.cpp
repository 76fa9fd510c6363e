// The tour through teams: the user makes one, Mia is invited and comes, they talk and travel together; then Mia
// leads another, to which the user is asked.
#include "config/account/MainAccountData.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/AiController.h"
#include "proto/team.pb.h"
#include "room/RoomSync.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using Network::Opcode;

// Leads the user through three teams: one of their own, Mia's and Theo's. Guests send their
// requests straight to the server with Join and reach the user with Invite, while Team() gives the
// user's present team, which is checked after each change. Ids are reckoned and not looked up: the
// teams that Mia and Theo make are expected at one and two above the user's first. Any other team
// made meanwhile would shift them, so the order of the calls must stay.
static auto Team() { return PlayMateManager::GetInstance()->GetTeamInfo(); }

// Puts the guest into the given team; with 0 the server makes a new one and numbers it itself.
static void Join(const Ref<Guest>& guest, std::uint64_t team, const std::string& name = "Mia") {
    Protos::TeamJoinRequest request;
    request.TeamId = team;
    request.RoomId = request.SceneId = "lantern-lake";
    request.Nickname = "Lantern lake";
    request.TeamExt = "rooms/lantern-lake.webp";
    // Make() sets up the nested record that the next two lines fill, so it has to come first.
    request.TeamUserInfo.Make().UserId = guest->id;
    request.TeamUserInfo->Nickname = name;
    // Turns the id into one of eight pictures, 2 to 9: id 13 gives 2 + 13 % 8 = 7, so
    // "heads/07.png".
    request.TeamUserInfo->Avatar = Format("heads/0{0}.png", 2 + engine::ToInt(guest->id) % 8);
    guest->Send(Opcode::TeamJoinRequest, request);
}

// The invitation travels as JSON inside a private message. The team must exist by then, so Join is
// called before it.
static void Invite(const Ref<Guest>& guest, std::uint64_t team, const std::string& name = "Mia") {
    auto invitation = Create<PlayMatePopInvite>();
    invitation->TeamId = team;
    invitation->SceneName = "Lantern lake";
    invitation->SceneIcon = "rooms/lantern-lake.webp";
    invitation->userNickName = name;
    // The guest who invites has just made the team and is alone in it.
    invitation->num = 1;
    invitation->numMax = PlayMateManager::mPlayMateNum;
    guest->Ask(
        "message/messagePrivateSend",
        {{"uid", OwnId()}, {"sub_type", "12"}, {"extend", engine::ToJson(invitation).Write()}});
}

void TourTeam(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");

    PlayMateManager::GetInstance()->CreateTeamJoinRequest();
    tour.Arrive("UIplaymate");
    tour.Wait(1.5);
    tour.Tap("ShareBtn");
    tour.Picture("alone");
    tour.Tap("slot2");
    tour.Arrive("UIPlayMateFriend");
    tour.Picture("friends");
    tour.Tap("RecommendBtn");
    tour.Tap("InviteBtn");
    tour.Picture("invites");
    tour.Tap("UGUI/UILayerPop/PlayMateFriendView/UIPlayMateFriend/Top/Back");
    // Uses the id of the user's own team, so that team must already be there.
    Join(mia, Team()->TeamId);
    tour.Until([] { return Team()->Users.size() == 2; }, "Mia doesn't come");
    tour.Tap("pmBtn");
    tour.Tap("Say");
    tour.Type("Has everybody got a lantern?");
    tour.Tap("Smile");
    tour.Picture("emoji");
    tour.Tap(
        "UGUI/UILayerPop/PlayMateView/UIplaymate/Chat/Emoji/Viewport/Content/EmojiItem1(Clone)/4");
    tour.Tap("btn_send");
    tour.Tap("kuaiJieBtn");
    tour.Picture("phrases");
    tour.Tap("Follow me~~<sprite=9>");
    tour.Expect(!Node::FindInWorld("ShortcutsShow"), "the phrases stay");
    tour.Picture("said");
    tour.Tap("sceneBtn");
    tour.Arrive("UIPlayMateScene");
    tour.Picture("where-to");
    tour.Tap("Search");
    tour.Type("Lantern");
    tour.Tap("item(Clone)");
    // Waits for the team's own room to change and not for a label on the page.
    tour.Until([] { return Team()->RoomId == "lantern-lake"; }, "the team wants to go elsewhere");
    tour.Wait(1.5);
    tour.Tap("slot2");
    tour.Picture("member");
    tour.Tap("CloseBtn");
    tour.Tap("RecruitBtn");
    tour.Tap("worldBtn");
    tour.Picture("world");
    tour.Tap("PlayNowBtn");
    tour.Until([] { return RoomSync::GetInstance()->room_Data() != nullptr; },
               "the team goes nowhere");
    // Mia goes there by her own request. She can be walked over only when the user's client has an
    // avatar for her.
    mia->DressLike("103");
    mia->Enter("lantern-lake");
    tour.Until([&] { return AiController::GetInstance()->GetAi(mia->id) != nullptr; },
               "Mia isn't there");
    mia->Walk(Place() + Vector3{-0.9f, 0, 0.2f});
    tour.Wait(3);
    tour.Picture("there");

    // Back at the hub the team is there again, until Mia asks the user into another.
    LeaveRoom(tour);
    tour.Arrive("UIplaymate");
    tour.Picture("back");
    Protos::TeamLeaveRequest leave;
    leave.UserId = mia->id;
    mia->Send(Opcode::TeamLeaveRequest, leave);
    tour.Until([] { return Team()->Users.size() == 1; }, "Mia stays");
    // The starting point for the ids below: if this is 41, Mia's new team is 42 and Theo's later
    // 43.
    const std::uint64_t before = Team()->TeamId;
    Join(mia, 0);
    Invite(mia, before + 1);
    tour.Arrive("InvitePlane(Clone)");
    tour.Picture("is-asked");
    tour.Tap("OkBtn");
    // There may be no team for a moment between leaving one and joining the other, so that is
    // tested before the id.
    tour.Until([&] { return Team() && Team()->TeamId == before + 1; },
               "the user joins no other team");
    tour.Wait(1.5);
    tour.Picture("hers");

    // From a room into a third one, which fills up.
    tour.Tap("UGUI/UILayerPop/PlayMateView/UIplaymate/Top/Back");
    EnterRoom(tour, "moon-garden");
    // The long name goes into both the team and the invitation, so the pictures show how each page
    // fits it in.
    const std::string longName = "Maximiliana Featherstonehaugh";
    auto theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    Join(theo, 0, longName);
    Invite(theo, before + 2, longName);
    tour.Arrive("InvitePlane(Clone)");
    tour.Picture("is-asked-in-a-room");
    tour.Tap("OkBtn");
    // The user is still in Mia's team, so accepting brings a second question about leaving it,
    // which needs its own tap.
    tour.Arrive("PublicPlane(Clone)");
    tour.Picture("leaves-hers");
    tour.Tap("OkBtn");
    tour.Until([&] { return Team() && Team()->TeamId == before + 2; },
               "the user comes from no room into a team");
    std::vector<Ref<Guest>> others;
    // With the user and Theo these six make eight. All of them ask before the count is waited for.
    for (const char* name : {"Pepper", "Sami", "Noor", "Kofi", "Jonas", "Ines"}) {
        others.push_back(Create<Guest>(*PROTOCOLS::URL, name));
        Join(others.back(), before + 2, name);
    }
    tour.Until([] { return Team()->Users.size() == 8; }, "the team doesn't fill up");
    tour.Wait(1.5);
    tour.Picture("eight");
    tour.Tap("closeBtn");
    tour.Picture("leaves");
    tour.Tap("OkBtn");
    // Having left, the user has no team at all: Team() must become null, not merely smaller.
    tour.Until([] { return !Team(); }, "the user can't leave");
}
