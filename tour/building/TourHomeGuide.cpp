// The tour through the guide to furnishing one's home: rubbish goes, walls, floor and furniture come, and there are
// presents. In the middle somebody leaves, and goes on from there the next time; the server refuses some of it.
#include "account/LoginInData.h"
#include "account/SignInWatch.h"
#include "building/BuildObject.h"
#include "config/tables/DataController.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/textures/textureitem.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "home/guide/MaskGuideForm.h"
#include "home/guide/SceneHomeGuideMain.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/SceneHomeForm.h"
#include "net/http/SharedCall.h"
#include "proto/records/ItemData.h"
#include "room/RoomSync.h"
#include "scene/document/ElementData.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/GameCustomEvent.h"

using engine::Touch;

// Who has had their first day, but no home yet.
static void SignInGuided(Tour& tour, const std::string& phone, const std::string& name) {
    SignInAsJuno(tour);
    // Goes through the first day by requests to the server instead of on the screen: sign-in,
    // looks, name, and the first guide skipped. What the sign-in returns as token has to go with
    // each later request.
    auto friend_ = Create<Guest>(*PROTOCOLS::URL, "Odile");
    const std::string token =
        friend_
            ->Ask("user/login",
                  {{"login_type", "2"}, {"mobile", phone}, {"mobile_code", "1234"}})["token"]
            .AsText();
    friend_->Ask("user/mouldSave",
                 {{"token", token},
                  {"mould_gender", "2"},
                  {"mould_wear", R"({"clothSave": [{"id": 2, "strValue": "fe_top027"},
                                                   {"id": 3, "strValue": "fe_btm009"},
                                                   {"id": 5, "strValue": "fe_sh004"}],
                                     "hairSave": "fe_toufa31"})"}});
    friend_->Ask("user/userInfoSet", {{"token", token}, {"nickname", name}});
    friend_->Ask("user/userGuideComplete", {{"token", token}, {"guide_id", ""}, {"skip", "1"}});
    Destroy(friend_);
    // Now the program itself signs in with the account that was just prepared, and so leaves the
    // one it started with.
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::PhoneAndCode;
    data->mobile = phone;
    data->mobile_code = "1234";
    SendMessage(GameCustomEvent::StartLogin, data);
    // The end of the sign-in doesn't say that it went well. That shows when the hub arrives.
    tour.Until([] { return !SignInWatch::GetInstance()->IsUnderWay(); }, "the login doesn't end",
               30);
    tour.Arrive("UIHome11", 30);
    tour.Wait(1);
}

// -- What a guided person does ---------------------------------------------------------------------------------------

static const std::string mask = "UGUI/UILayerSys/MaskGuideView/MaskGuideView/";

// Answers one message of the guide. Waiting for its button keeps the walk in step with the guide;
// without a name no picture is taken.
static void Listen(Tour& tour, const char* picture = nullptr) {
    const std::string next = mask + "guildmessage/guildmessagestyle1/Box/Next";
    tour.Arrive(next, 20);
    tour.Wait(0.3);
    if (picture)
        tour.Picture(picture);
    tour.Tap(next);
}

// Taps the button in the guide's mask and not the thing behind it, so it works for whatever the
// guide is pointing at. If the guide shows a message instead, the wait runs out.
static void FollowHand(Tour& tour, const char* picture = nullptr) {
    tour.Arrive(mask + "guildclick/maskimg/guildbtn", 20);
    tour.Wait(0.5);
    if (picture)
        tour.Picture(picture);
    tour.Tap(mask + "guildclick/maskimg/guildbtn");
    tour.Wait(0.2);
}

static void ChooseSurface(Tour& tour, const char* picture) {
    tour.Arrive("scenetextureview", 10);
    // The view is there before its surfaces are. More than one is needed, as the first takes the
    // surface off and the second is the one tapped.
    tour.Until(
        [] {
            return HomePage().Find("Tools/scenetextureview")->GetAllBelow<textureitem>().size() > 1;
        },
        "there are no surfaces", 10);
    tour.Picture(picture);
    // Fetched after the wait, so that it holds the cells that came in meanwhile.
    auto cells = HomePage().Find("Tools/scenetextureview")->GetAllBelow<textureitem>();
    tour.Tap(&cells[1]->ThisNode());
    tour.Wait(0.3);
}

static void DragFurniture(Tour& tour) {
    auto handle = HomePage().Find("Tools/Room/baritemprfab/point");
    // The handle is active once the lamp is chosen, so the tap on the lamp has to come before
    // this.
    tour.Until([&] { return handle->IsActive(); }, "it can't be moved");
    tour.Picture("to-the-dashed-box");
    auto box = Node::FindInWorld("LineCube");
    auto thing = SceneHomeManager::Instance()->sceneHomeSpawn->GetBuild(1, "floor_lamp");
    auto seen = [](Vector3 place) { return Vector2(engine::Camera::Main()->WorldToScreen(place)); };
    const Vector2 from = engine::Canvas::ToPixel(*handle, {});
    // Multiplying by it sets the height to 0: (2, 1.5, 3) becomes (2, 0, 3). Otherwise a
    // difference in height between box and lamp would bend the way on the screen.
    const Vector3 floor{1, 0, 1};
    // The finger starts at the handle and not at the lamp, so it needs the distance and not the
    // target. With the box seen at (700, 400) and the lamp at (500, 450), the way is (200, -50),
    // and the sixth of twelve steps is (100, -25) from the handle.
    const Vector2 way = seen(box->Position() * floor) - seen(thing->modelpos() * floor);
    Touch::Down(from);
    // The dashed box can go before the last step, when the lamp is near enough. The drag stops
    // there, so that it isn't carried on past its place.
    for (int i = 1; i <= 12 && Node::FindInWorld("LineCube"); ++i) {
        Touch::Move(from + way * (float(i) / 12));
        tour.Wait(0.05);
    }
    tour.Picture("nearly-there");
    Touch::Up();
    tour.Vanish("LineCube", 5);
}

// -- The walk --------------------------------------------------------------------------------------------------------

static std::string Floor() {
    // The first floor found speaks for the home. Without one the answer is still a text that can
    // be compared and shown in a message.
    for (const auto& build : Node::FindBehaviours<BuildObject>())
        if (build->mbuildata->elementData->isfloor())
            return build->materialdata();
    return "none";
}

// True when each wall with a sign has a colour and it is the same one. Two red walls pass; a red
// one and one without colour don't, and neither does a home without walls, so the wait for it
// can't end too early.
static bool AreWallsAlike() {
    std::optional<Colour> first;
    for (const auto& sign : SceneHomeForm::Instance()->Signs())
        if (const auto& wall = sign->m_mbuild; !wall->mbuildata->elementData->isfloor()) {
            if (!wall->maincolor || (first && *first != *wall->maincolor))
                return false;
            first = wall->maincolor;
        }
    return first.has_value();
}

// Follows the guide step by step. Messages and hands must come in just this order, so a step added
// to the guide needs its line here.
static void CleanAndCover(Tour& tour) {
    Listen(tour, "welcome");
    Listen(tour);
    FollowHand(tour, "rubbish");
    FollowHand(tour, "away-with-it");
    Listen(tour, "clean");
    Listen(tour, "a-sign");
    FollowHand(tour, "the-wall");
    ChooseSurface(tour, "wallpapers");
    Listen(tour, "new-walls");
    FollowHand(tour, "the-floor");
    ChooseSurface(tour, "floors");
    // This message is waited for but not answered: GiveUp starts from it, and Furnish answers it
    // the next time.
    tour.Arrive(mask + "guildmessage", 20);
    tour.Wait(1.5);
}

static void Furnish(Tour& tour) {
    Listen(tour, "furniture");
    // The first request for the list of furniture is refused, so the guide has to point at the
    // kinds a second time.
    MakeTrouble("scene/sceneElementList", "refuse=7&times=1");
    FollowHand(tour, "kinds");
    FollowHand(tour, "once-more");
    FollowHand(tour, "a-corner-sofa");
    Listen(tour, "it-stands");
    // Just when the guide's patience ends.
    MakeTrouble("scene/sceneElementList", "delay=2.3&times=1");
    // Sets off the delayed request. The wait for the next hand is up to 20, far longer than the
    // delay, so the walk goes on whether the guide waits or asks again.
    FollowHand(tour);
    FollowHand(tour, "a-sofa");
    Listen(tour, "the-sofa-stands");

    Listen(tour, "decorations");
    FollowHand(tour, "the-fourth-kind");
    FollowHand(tour, "a-lamp");
    Listen(tour, "misplaced");
    FollowHand(tour, "tap-it");
    DragFurniture(tour);
    Listen(tour, "furnished");
}

// Goes from the furnished home into the room and through the messages there, and sees the guide
// end by itself.
static void Visit(Tour& tour) {
    Listen(tour, "lets-go-in");
    // Going in saves the home first. This one save is refused, so the guide must offer the way in
    // again.
    MakeTrouble("scene/sceneMineSave", "refuse=7&times=1");
    FollowHand(tour, "go-in");
    tour.Wait(3);
    // A reference into the shared configuration, so the link set here is seen wherever that is
    // read. The old text is put back before the walk leaves the messages about the room.
    Text& channel = DataController::CustomArg->ulmora_channel_link;
    const Text none = std::exchange(channel, "https://example.org");
    FollowHand(tour, "again");
    // Saving and loading the room both fall into this wait, hence the 40.
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 40);
    Listen(tour, "in-the-room");
    Listen(tour, "back-to-furnishing");
    tour.Wait(0.5);
    Listen(tour, "friends-can-come");
    Listen(tour, "players-elsewhere");
    channel = none;
    Listen(tour, "out-of-it");
    Listen(tour, "presents");
    Listen(tour, "music-box");
    Listen(tour, "board");
    Listen(tour, "frame");
    Listen(tour, "the-end");
    tour.Wait(0.5);
    // The last message has to take the guide itself away, not just its window.
    tour.Expect(!SceneHomeGuideMain::Instance(), "the guide doesn't end");
    tour.Picture("on-ones-own");
}

// Leaves the guide by its cancel button, which needs a message on the screen. The home must close,
// the hub must come, and no guide may be left there.
static void GiveUp(Tour& tour) {
    tour.Arrive(mask + "guildmessage", 20);
    tour.Tap(mask + "messagecancelbtn");
    tour.Until([] { return !SceneHomeManager::Instance(); }, "the home stays open");
    tour.Arrive("UIHome11", 20);
    tour.Expect(!SceneHomeGuideMain::Instance(), "the guide goes on at the hub");
    tour.Wait(1);
}

void TourHomeGuide(Tour& tour) {
    SignInGuided(tour, "13770000456", "Romy");
    StartHome(tour);
    CleanAndCover(tour);
    // Noted before leaving, to show later that the surface chosen so far was kept although the
    // guide wasn't finished.
    const std::string floor = Floor();
    GiveUp(tour);
    tour.Picture("halfway");
    StartHome(tour);
    // The guide must go on with the message that was left unanswered and not with its welcome,
    // since Furnish begins right there.
    tour.Arrive(mask + "guildmessage", 30);
    tour.Expect(Floor() == floor, Format("the floor was {0}, and is {1}", floor, Floor()));
    Furnish(tour);
    Visit(tour);
    tour.Tap("closebtn");
    tour.Arrive("UIHome11", 30);
    tour.Wait(1);
    OpenHome(tour);
    tour.Picture("later");
    tour.Expect(!SceneHomeGuideMain::Instance(), "the guide comes back");
    // Read while the home is open, as it belongs to the home's spawn. The configuration is tested
    // before its stars are.
    const auto& areas = SceneHomeManager::Instance()->sceneHomeSpawn->mareaconfig;
    tour.Expect(areas && areas->area_star >= 2, "what they did with the guide doesn't count");
    LeaveHome(tour);
}

// -- Other ways through it -------------------------------------------------------------------------------------------

static void BeginWith(Tour& tour, int task) {
    // Tells the server which task comes next, so the guide starts in the middle without the steps
    // before it. Both answers are ignored; the short wait gives the request time to arrive before
    // the home is opened.
    SharedCall::Ask(PROTOCOLS::familyGuideSet, {{"family_guide", task}}, {&SharedCall::Ignore},
                    {&SharedCall::Ignore});
    tour.Wait(0.5);
    StartHome(tour);
}

// Somebody closes what they are to use, throws away what they are to move, and has had enough in the end.
void TourHomeGuideAstray(Tour& tour) {
    // Another account than in the walk above, so that neither finds the guide already part of the
    // way through.
    SignInGuided(tour, "13770000457", "Runa");
    // Whatever they were asked before is no reason to wait.
    HintBillboard::Show("提示", "要跳过引导吗？以后随时可以自己逛", {});
    tour.Tap(Node::FindBehaviour<HintBillboard>()->ThisNode().Find("GB/Cancel"));
    StartHome(tour);
    Listen(tour);
    Listen(tour);
    FollowHand(tour);
    FollowHand(tour);
    Listen(tour);
    Listen(tour);
    FollowHand(tour);
    tour.Arrive("scenetextureview", 10);
    // A colour is set and the view closed without a surface being chosen. The guide has to take
    // this as an answer and give the colour to the other walls too.
    tour.Tap("Colours");
    tour.Tap("Saturation");
    TapInHome(tour, "Tools/scenetextureview/Top/Close");
    tour.Until(AreWallsAlike, "one wall has another colour", 10);
    Listen(tour, "coloured-walls");
    FollowHand(tour);
    tour.Arrive("scenetextureview", 10);
    // Nothing at all is chosen for the floor. A message must come nevertheless, because GiveUp
    // waits for one.
    TapInHome(tour, "Tools/scenetextureview/Top/Close");
    GiveUp(tour);

    // Joins the guide at the decorations, with the same order of messages and hands as in the
    // second half of Furnish.
    BeginWith(tour, 4);
    Listen(tour, "the-whole-home");
    FollowHand(tour);
    FollowHand(tour);
    Listen(tour);
    FollowHand(tour, "to-be-moved");
    // The lamp goes instead of being moved into the dashed box. The guide must notice and speak,
    // or it would wait for a thing that is no longer there.
    TapInHome(tour, "Tools/barswitch/Remove");
    Listen(tour, "thrown-away");
    GiveUp(tour);

    // Joins the guide where the home is furnished and somebody is to go in.
    BeginWith(tour, 7);
    Listen(tour, "from-inside");
    FollowHand(tour);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 40);
    Listen(tour);
    // GiveUp doesn't fit here: it waits for the home to close and the hub to come. In the room
    // just the guide ends, and leaving is a step of its own.
    tour.Arrive(mask + "guildmessage", 20);
    tour.Tap(mask + "messagecancelbtn");
    tour.Picture("had-enough");
    tour.Expect(!SceneHomeGuideMain::Instance(), "the guide goes on");
    tour.Tap("closebtn");
    tour.Arrive("UIHome11", 30);
    tour.Wait(1);
}
