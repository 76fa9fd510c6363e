// The tour to people who live on the square by themselves: one goes to and fro as a tree says, and waves; one strolls in
// the meadow; one knows the weather, and says so when the icon over him is tapped.
#include "components/framework/SceneElement.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "npc/ai/NPCController.h"
#include "npc/timeline/TalkView.h"
#include "player/PlayerController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "ui/mvc/LandScapeChange.h"

// People are told apart by AutoMove alone: "stroller" finds the first who has it set, and other
// names, such as "passer-by", the first who hasn't.
static Ref<NPCController> WhoDoes(const std::string& tree) {
    for (const auto& person : Node::FindBehaviours<NPCController>())
        if (person->AutoMove == (tree == "stroller"))
            return person;
    return nullptr;
}

static void Meet(Tour& tour, const std::string& tree, Vector3 near) {
    StandAt(near, 90);
    tour.Until([&] { return bool(WhoDoes(tree)); }, "nobody is a " + tree, 30);
    // Kept from here on, so that the distance and the place ahead are those of one and the same
    // person.
    Ref<Node> person = &WhoDoes(tree)->ThisNode();
    Vector3 before = person->Position();
    // More than half a unit from where they were first seen, so that small movements on the spot
    // don't count as walking.
    tour.Until([&] { return (person->Position() - before).Length() > 0.5f; }, "they stay");
    // Stands 2.6 in front of them, but 35 degrees off from face to face: for somebody who looks
    // towards 90 that is 305 and not 270.
    Vector3 ahead = person->Position() + person->Forward() * 2.6f;
    StandAt(ahead, person->Angles().y + 215);
    tour.Wait(1.2);
    tour.Snap(tree);
}

// One visible part is enough, so the opposite means that she is hidden altogether.
static bool IsJunoSeen() {
    return std::ranges::any_of(OwnPlayer()->ThisNode().GetAllBelow<engine::SkinnedMeshRenderer>(),
                               [](const auto& part) { return part->IsEnabled(); });
}

void TourTownsfolk(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "harbour-square");
    Meet(tour, "passer-by", {6.5f, 0, 3});
    Meet(tour, "stroller", {-40, 0, 4});

    StandAt({-4.2f, 0, 13.8f}, 240);
    auto wei = SceneElement::Find("wei");
    // Has the same talk three times: the second shows that it can be begun again, and the third
    // has the screen upright. "weather-upright" ends with the word, so it passes false for
    // landscape. The names also serve for the pictures.
    for (const char* time : {"weather", "weather-again", "weather-upright"}) {
        const bool isUpright = std::string_view(time).ends_with("upright");
        LandScapeChange::ScreenOrientation(!isUpright);
        TapIcon(tour, wei);
        tour.Until([] { return bool(Node::FindBehaviour<TalkView>()); }, "he says nothing");
        tour.Wait(1.5);
        tour.Expect(!IsJunoSeen(), "she stands between him and the camera");
        // While the talk runs his icon has to be gone, or a second tap could start it over.
        tour.Expect(!IsOffered(wei), "one can begin it while it runs");
        tour.Snap(time);
        tour.Tap("UGUI/UILayerSys/TalkView/Says/Next");
        tour.Until([] { return !Node::FindBehaviour<TalkView>(); }, "he goes on and on");
        // Awaited in each round, since the next tap needs the talk to be wholly over.
        tour.Until(IsJunoSeen, "she doesn't come back");
    }
    // The last round leaves the screen upright, so it is turned back before the room is left.
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(1);
    LeaveRoom(tour);
}
