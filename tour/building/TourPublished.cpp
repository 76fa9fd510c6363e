// The tour through what others see of a published scene: Milo finds it among its maker's rooms and walks in. She
// publishes it again while he is there, for herself alone, gives it another name and deletes it.
#include "building/BuildObject.h"
#include "building/EditorBuildManager.h"
#include "components/framework/SceneElement.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/DecorationManager.h"
#include "editor/publish/RawIconBtn.h"
#include "editor/publish/ReleaseSceneForm.h"
#include "editor/textures/textureitem.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/input/Touch.h"
#include "net/http/SharedCall.h"
#include "player/others/Ai.h"
#include "room/RoomSync.h"
#include "scene/document/BuildsData.h"
#include "social/centre/sections/OwnScenes.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/building/EditScene.h"
#include "tour/hub/BuyScene.h"
#include "ugc/create/DraftMenu.h"
#include "ugc/create/DraftView.h"

#include <algorithm>

using engine::Touch;

// Takes a scene through its public life from two sides: Build makes, publishes, hides, renames,
// opens and deletes it, while Visit finds it by name, walks in and asks the server what others can
// see. They keep step through Meet: a name stands for a state that the other side may now look at,
// so the names must come in the same order in both. Visit gets the room's id from the server's
// list and not from Build. This Tap gives the page 0.6 seconds to react after a node was tapped.
static void Tap(Tour& tour, const Ref<Node>& node) {
    tour.Expect(bool(node), "what is to be tapped isn't there");
    tour.Tap(node);
    tour.Wait(0.6);
}

// Counts the sofas whose first material is the painted one; a sofa in its own material doesn't
// count. Furnish uses it to see that the copy took the paint along, and Visit to see that the
// paint reached the guest. Things without buildsData are passed over before their id is read.
static int CountPaintedSofas() {
    auto isPainted = [](const Ref<SceneElement>& thing) {
        return thing->buildsData && std::string(thing->buildsData->id) == "sofa" &&
               thing->ThisNode().GetBelow<engine::Renderer>()->Materials()[0]->Name() ==
                   "cloud_paper";
    };
    return int(std::ranges::count_if(Node::FindBehaviours<SceneElement>(), isPainted));
}

// Empty when there is no sky, so a comparison with a name simply fails.
static std::string Sky() {
    auto sky = engine::Environment::Now().sky;
    return sky ? sky->Name() : "";
}

// -- Juno ----------------------------------------------------------------------------------------------------------------

static const std::string Editor = "UGUI/UGUIRoot/DecorationView/DecorationView/";

void TakeFromCatalogue(Tour& tour, const char* name) {
    auto goods = Node::FindInWorld(Editor + "viewpan/Goods");
    // The search is submitted by calling the field's event, without typing. The list then has 1.5
    // seconds to fill, because the first row is taken whatever it holds; the name has to bring the
    // wanted thing to the top.
    goods->FindDeep("Search")->Get<engine::InputField>()->submitted(name);
    tour.Wait(1.5);
    Tap(tour, &goods->GetBelow<engine::ListView>()->Row(0)->ThisNode());
    tour.Wait(1);
}

static void Furnish(Tour& tour) {
    const std::string tools = Editor + "viewpan/Tools/";
    TakeFromCatalogue(tour, "sofa");
    Touch::Down({1200, 540}); // it stands in the middle
    Touch::Up();
    tour.Wait(0.5);
    Tap(tour, Node::FindInWorld(tools + "barswitch/Paint"));
    tour.Wait(1.5);
    auto surfaces = Node::FindInWorld(tools + "textureview0")->GetAllBelow<textureitem>();
    // The second surface is taken below, so one alone isn't enough.
    tour.Expect(surfaces.size() > 1, "there are no surfaces");
    Tap(tour, &surfaces[1]->ThisNode());
    tour.Wait(1.5);
    Tap(tour, Node::FindInWorld(tools + "textureview0/Top/Close"));
    Tap(tour, Node::FindInWorld(tools + "barswitch/Copy"));
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    TakeFromCatalogue(tour, "sunset");
    tour.Snap("built");
    tour.Expect(CountPaintedSofas() == 2, "the copy looks different");
}

// Needs the open editor and ends in the create hub, with the editor left behind. To publish the
// scene again, it must be opened first, as EditAgain does.
void PublishScene(Tour& tour, const char* name, bool isPublic) {
    tour.Tap(Editor + "viewpan/topmenu/Publish");
    tour.Wait(0.4);
    tour.Tap(Editor + "savescene/Box/Buttons/Yes");
    tour.Arrive("ReleaseSceneView");
    // The cover comes later than the form, so its bytes are awaited before anything is filled in.
    tour.Until(
        [] { return !Node::FindInWorld("capture_icon")->Get<RawIconBtn>()->Bytes().empty(); },
        "no picture of the scene");
    const Node& form = ReleaseSceneForm::Instance()->ThisNode();
    Tap(tour, form.FindDeep("Name"));
    tour.Type(name);
    tour.Snap("its-cover");
    // The form is left as it is for a public scene; only a private one needs a tap.
    if (!isPublic)
        Tap(tour, form.FindDeep("Nobody"));
    auto publish = form.FindDeep("Publish");
    // Two taps follow each other without a wait, as from an impatient finger, and must publish
    // just once. Their results are dropped, since the second need not hit anything.
    for (int hasty = 0; hasty < 2; ++hasty)
        (void)Touch::Tap(publish);
    tour.Until([] { return !ReleaseSceneForm::Instance(); }, "it isn't published");
    tour.Arrive("UgcCreateView");
    tour.Wait(1.5);
}

// The id alone is enough to open the scene; the rest of the record stays empty.
static void EditAgain(Tour& tour, const std::string& id) {
    auto scene = Create<SceneListData>();
    scene->scene_id = id;
    OwnScenes::Edit(scene, OwnScenes::From::CreateHub);
    tour.Arrive("DecorationView");
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the scene doesn't open");
    tour.Wait(1);
}

static Ref<Node> Menu() { return &Node::FindBehaviour<DraftMenu>()->ThisNode(); }

static void ChangeInMenu(Tour& tour, const char* row) {
    // The first scene item found is the one that is changed, so the scene has to be that one in
    // the hub.
    Tap(tour, Node::FindBehaviour<UgcSceneItem>()->ThisNode().FindDeep("Menu"));
    Tap(tour, Menu()->FindDeep(row));
    tour.Wait(1);
}

static void Build(Tour& tour, Two& two) {
    BuyScene(tour, "rooftop");
    // Kept while the editor is open, because the scene is opened again by it after publishing has
    // led away.
    const std::string id = DecorationManager::Instance()->sceneid;
    Furnish(tour);
    PublishScene(tour, "Two sofas", true);
    two.Meet("published");
    two.Meet("inside");
    EditAgain(tour, id);
    TakeFromCatalogue(tour, "sunny");
    PublishScene(tour, "Only mine", false);
    two.Meet("private");
    two.Meet("out");
    ChangeInMenu(tour, "Rename");
    // This is added to the name that is there: "Only mine" becomes "Only mine again", which is
    // what Visit asks for.
    tour.Type(" again");
    Tap(tour, Menu()->FindDeep("Save"));
    tour.Wait(1);
    ChangeInMenu(tour, "Public");
    tour.Snap("open-again");
    two.Meet("open again");
    two.Meet("inside again");
    ChangeInMenu(tour, "Delete");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Wait(1);
    tour.Snap("deleted");
    two.Meet("deleted");
}

// -- Milo ----------------------------------------------------------------------------------------------------------------

static Json Ask(Tour& tour, const char* path, const SharedCall::Form& form) {
    std::optional<Json> answer;
    // The same callback is handed over for both outcomes, so a refusal ends the waiting too and
    // comes back as its reply. The answer is optional to tell "nothing yet" from any reply.
    Callback<Json> take([&](const Json& reply) { answer = reply; });
    SharedCall::Ask(path, form, take, take, Asking::Quiet);
    tour.Until([&] { return bool(answer); }, "no answer");
    return *answer;
}

// Empty when the reply holds no name, which is how Visit tells that a room is hidden or gone.
static std::string NameOf(Tour& tour, const std::string& room) {
    return Ask(tour, "room/roomData/", {{"room_id", room}})["room_data"]["room_name"].AsText();
}

static void Visit(Tour& tour, Two& two, const std::string& juno) {
    two.Meet("published");
    const Json made = Ask(tour, "user/userScene", {{"uid", juno}, {"page", 1}});
    std::string room;
    // He looks for it by name among the maker's scenes, as a stranger would. If several had that
    // name, the last on the page would count.
    for (const Json& scene : made["scene_list"]["list"].Items())
        if (scene["scene_name"] == "Two sofas")
            room = scene["room_id"].AsText();
    EnterRoom(tour, room);
    two.Expect("two painted sofas", [] { return CountPaintedSofas() == 2; });
    two.Expect("the sunset", [] { return Sky() == "sunset"; });
    two.Live(2);
    tour.Snap("inside");
    two.Meet("inside");
    two.Meet("private");
    // Hiding the scene must not touch those who are already inside; it only keeps others from
    // finding it.
    two.Expect("he isn't thrown out", [] { return RoomSync::GetInstance()->IsInRoom(); });
    LeaveRoom(tour);
    // Asked after he has left, so that he counts as anybody else.
    two.Expect("nobody else finds it", [&] { return NameOf(tour, room).empty(); });
    two.Meet("out");
    two.Meet("open again");
    two.Expect("its new name", [&] { return NameOf(tour, room) == "Only mine again"; });
    EnterRoom(tour, room);
    two.Live(2);
    tour.Snap("inside-again");
    two.Meet("inside again");
    two.Meet("deleted");
    LeaveRoom(tour);
    two.Expect("it is gone", [&] { return NameOf(tour, room).empty(); });
}

void TourPublished(Tour& tour) {
    Two two(tour, "playground");
    // Her id is read from her avatar while both stand in the playground. The meeting after it
    // keeps either from leaving before the other has read it.
    const std::string other = two.Other()->AiUserId;
    two.Meet("go");
    LeaveRoom(tour);
    two.isFirst ? Build(tour, two) : Visit(tour, two, other);
    two.Meet("the end");
}
