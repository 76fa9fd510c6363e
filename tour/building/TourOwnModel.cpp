// The tour through the model builder to what others see of it: Juno builds a tower of two pieces, keeps it as a draft, comes
// back to it and publishes it, past a server that refuses. She puts it into a scene, where Milo finds it.
#include "components/framework/SceneElement.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/input/Touch.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "player/others/Ai.h"
#include "scene/document/BuildsData.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/building/EditScene.h"
#include "tour/building/ModelBuilder.h"
#include "tour/hub/BuyScene.h"
#include "ugc/create/UGCDraftScrollView.h"
#include "util/GameTool.h"

#include <algorithm>

using engine::MeshRenderer, engine::Touch, ModelBuilder::Tap;

// Two players go through this side by side and wait for each other at named meetings. The first
// builds a model, saves it as a draft, publishes it and places it in a public scene; the second
// keeps the meetings, then looks for that scene among the first one's and enters its room. The
// server's lists show whether the draft became one published model, and SeesTower judges the
// result on both sides. Ask takes success and failure with the same callback, so a refusal counts
// as an answer too.
static Json Ask(Tour& tour, const char* path, const SharedCall::Form& form) {
    std::optional<Json> answer;
    Callback<Json> take([&](const Json& reply) { answer = reply; });
    SharedCall::Ask(path, form, take, take, Asking::Quiet);
    tour.Until([&] { return bool(answer); }, "no answer");
    return *answer;
}

// -- Building --------------------------------------------------------------------------------------------------------------

static const std::string Bars = "Panels/", Card = Bars + "ApplyPlaneView/",
                         Shapes = Bars + "modelView/Shapes/Viewport/Content/",
                         Tools = Bars + "FooterTool/";

// Searched anew at each call, because joining and opening a draft replace or remove renderers that
// were found earlier.
static std::vector<Ref<MeshRenderer>> Models() {
    return Node::FindInWorld("Model_Parent")->GetAllBelow<MeshRenderer>();
}

static void PullUp(Tour& tour, float way) {
    const Vector3 arrow = ModelBuilder::HandleAt({0, 1, 0});
    ModelBuilder::Pull(tour, arrow, arrow + Vector3::Up * way);
}

// Waits for the builder to be there if isBuilder is true, or to be gone if it is false, and then
// for the loading view to go. Both ways need the second wait, as taps could meet the loading view.
static void Await(Tour& tour, bool isBuilder) {
    tour.Until([=] { return bool(Node::FindInWorld("RTCEditor")) == isBuilder; }, "she stays", 30);
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "it loads for ever");
    tour.Wait(1);
}

static void Build(Tour& tour) {
    Tap(tour, Shapes + "Cube");
    Tap(tour, Bars + "MeshTool/Modes/Faces");
    // Noted before the pull. Of the 0.6 pulled, a growth of 0.1 is enough to pass, which tells a
    // pulled face from one that stayed.
    const float low = Models()[0]->Bounds().Size().y;
    PullUp(tour, 0.6f);
    tour.Snap("pulled");
    if (Models()[0]->Bounds().Size().y < low + 0.1f)
        tour.Miss("the face wasn't pulled");
    Tap(tour, Bars + "MeshTool/Modes/Object");
    Tap(tour, Shapes + "Cylinder"); // stands on the cube
    tour.Snap("a-cylinder");
    // The cylinder is the chosen one at this point. The first button starts the joining, the tap
    // at the cube's centre adds the cube, and the second button carries it out.
    Tap(tour, Tools + "Head/m_combineButton");
    ModelBuilder::TapAt(tour, Models()[0]->Bounds().Centre());
    tour.Snap("to-be-joined");
    Tap(tour, Tools + "Head/m_combineItemButton");
    tour.Wait(2);
    tour.Snap("joined");
    tour.Expect(Models().size() == 1, "they aren't one model");
    // The colour matters later: SeesTower knows the model by its low red.
    Tap(tour, Card + "Base/Colours/3");
    tour.Snap("green");
    Tap(tour, Card + "Tabs/m_advanceToogle");
    tour.Snap("surface");
    Tap(tour, Card + "Tabs/m_baseToogle");
}

static void LeaveWithDraft(Tour& tour) {
    Tap(tour, Bars + "HeadViewTool/Back");
    tour.Snap("leave");
    tour.Tap("RTCEditor/UI/LeaveQuestion/Box/Buttons/Save");
    Await(tour, false);
    tour.Snap("back");
}

// PublishModel uses source 1 for drafts and 2 for what has been published. One page of up to 99 is
// read.
static Json Drafts(Tour& tour, int source) {
    return Ask(tour, "element/elementModelDraft",
               {{"pageSize", 99}, {"page", 1}, {"source", source}})["element_list"]["list"];
}

static void PublishModel(Tour& tour) {
    tour.Tap("caogaoBtn");
    // True when a draft is listed and its picture has a texture. The draft is tested first,
    // because the list may still be empty and there would be no cell to look in.
    auto seen = [] {
        auto draft = Node::FindBehaviour<UGCDraftItem>();
        return draft && draft->ThisNode().Find("Cell/Thing")->Get<engine::Picture>()->Texture();
    };
    tour.Until(seen, "the draft has no picture");
    tour.Wait(0.5);
    tour.Snap("drafts");
    tour.Tap(&Node::FindBehaviour<UGCDraftItem>()->ThisNode());
    Await(tour, true);
    tour.Expect(Models().size() == 1, "the draft is empty");
    tour.Snap("again");
    Tap(tour, Bars + "HeadViewTool/Save");
    tour.Until([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); },
               "it saves for ever");
    tour.Wait(0.5);
    tour.Snap("publish");
    tour.Tap("m_nameInput");
    tour.Wait(0.5);
    tour.Type("Tower");
    tour.Tap("m_cameraimage");
    tour.Wait(0.5);
    tour.Snap("photo");
    tour.Tap("m_cameraButton");
    tour.Wait(0.5);
    tour.Wait(0.5);
    // Tapped twice, here and after the picture, so that the switch ends as it was and the model
    // isn't published with it changed.
    tour.Tap("m_sellToggle");
    tour.Wait(0.5);
    tour.Snap("named");
    tour.Tap("m_sellToggle");
    // Set right before the first release, so that this upload is the one refused. The model must
    // still be there afterwards, and the next release can go through.
    MakeTrouble("element/elementModelUpload", "refuse=7&times=1");
    tour.Tap("m_releaseButton");
    tour.Wait(0.5);
    tour.Wait(1);
    tour.Snap("refused");
    tour.Expect(Models().size() == 1, "the model is gone");
    // Two quick taps, as from somebody impatient, must not publish twice. Their results are
    // dropped, since the button may be out of reach by the second one.
    for (int hasty = 0; hasty < 2; ++hasty)
        (void)Touch::Tap(Node::FindInWorld("m_releaseButton"));
    Await(tour, false);
    const Json published = Drafts(tour, 2);
    // Relies on the newest coming first: the first entry is the tower and the second isn't, which
    // it would be if both taps had counted.
    tour.Expect(published[0]["element_name"] == "Tower" && published[1]["element_name"] != "Tower",
                "it is published once");
    // The newest draft must not have the id of the published model, or it would be listed in both
    // places.
    tour.Expect(Drafts(tour, 1)[0]["element_id"] != published[0]["element_id"], "the draft stays");
}

// -- In a scene ------------------------------------------------------------------------------------------------------------

static bool SeesTower() {
    return std::ranges::any_of(Node::FindBehaviours<SceneElement>(), [](const auto& thing) {
        // Things without data, a mesh or a renderer are passed over, as they may still be loading.
        // An id that begins with "built" and red below 0.5 then tell the painted tower from other
        // things.
        auto part = thing->ThisNode().template GetBelow<MeshRenderer>();
        return thing->buildsData && std::string(thing->buildsData->id).starts_with("built") &&
               part && part->GetMesh() && part->GetMaterial()->GetColour("_BaseColor").r < 0.5f;
    });
}

static void Look(Tour& tour, Two& two) {
    // Given time, because the model has to load after the room has been entered.
    two.Expect("the tower", &SeesTower, 20);
    two.Live(2);
    tour.Snap("in-the-scene");
}

void TourOwnModel(Tour& tour) {
    Two two(tour, "playground");
    // Read while both are still in the shared room, since the other one can't be asked for it
    // after leaving; the second player needs it to list the first one's scenes.
    const std::string other = two.Other()->AiUserId;
    two.Meet("go");
    LeaveRoom(tour);
    if (two.isFirst) {
        GameTool::SetInt("Carousel", 1); // she knows the guide
        ModelBuilder::Open(tour);
        Build(tour);
        // Splits the long stretch of building and publishing, so that the other one's wait begins
        // afresh here.
        two.Meet("built"); // nobody waits longer than a minute
        LeaveWithDraft(tour);
        PublishModel(tour);
        two.Meet("a model");
        BuyScene(tour, "rooftop");
        TakeFromCatalogue(tour, "tower");
        tour.Snap("placed");
        tour.Expect(SeesTower(), "it isn't placed");
        PublishScene(tour, "Tower hill", true);
        two.Meet("published");
    } else {
        // The names and their order must match the meetings in the branch above, or the two would
        // wait for different things.
        for (const char* step : {"built", "a model", "published"})
            two.Meet(step);
        // The room's id isn't passed between the two. It is found by the scene's name in the list
        // of the first player, as anybody could find it.
        for (const Json& scene :
             Ask(tour, "user/userScene", {{"uid", other}, {"page", 1}})["scene_list"]["list"]
                 .Items())
            if (scene["scene_name"] == "Tower hill")
                EnterRoom(tour, scene["room_id"].AsText());
        Look(tour, two);
    }
    two.Meet("the end");
}
