// The tour through the show flat: one sits, drinks, eats, watches television, bathes, and gets up again; somebody else
// drinks tea there too.
#include "components/framework/SceneElement.h"
#include "components/furniture/InteractionFurnitureBase.h"
#include "engine/physics/CharacterController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "scene/document/BuildsData.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Has the user's avatar use one piece of furniture after another in the show flat, and then a
// guest the tea table. Furniture turns a model's id into an element of the scene, waiting until
// one has loaded; of several, the last found counts. Use sits down and gets up with the same
// button, while WatchOther sends a guest's state and looks for her figure below the table's node.
// Both need the room that TourFurniture enters first.
static Ref<SceneElement> Furniture(Tour& tour, const std::string& model) {
    Ref<SceneElement> found;
    tour.Until(
        [&] {
            for (const auto& use : Node::FindBehaviours<InteractionFurnitureBase>())
                if (auto element = use->ThisNode().GetAbove<SceneElement>();
                    element && element->buildsData->id == model)
                    found = element;
            return bool(found);
        },
        "there is no " + model);
    return found;
}

// From the side, up again with the stick or with the button.
static void Use(Tour& tour, const std::string& model, Vector3 from, float yaw, float seconds) {
    auto thing = Furniture(tour, model);
    // Both are relative to the furniture: if a chair is turned by 90 and yaw is 225, one looks
    // towards 315.
    StandAt(thing->ThisNode().PointToWorld(from), thing->ThisNode().Angles().y + yaw);
    auto controls = PlayerController::GetInstance();
    // The character controller is off while furniture holds the avatar, which is how both checks
    // below tell sitting from standing.
    auto isFree = [&] { return controls->roles()->characterController()->IsEnabled(); };
    tour.Wait(0.7);
    // Named by guid and not by model, so a second piece of the same model can't be meant.
    const std::string button = thing->guid + "_use";
    tour.Tap(button);
    tour.Wait(seconds);
    tour.Snap(model);
    tour.Expect(!isFree(), "nobody uses the " + model);
    tour.Tap(button);
    tour.Wait(0.2);
    tour.Expect(isFree() && controls->IsContorl, "one stays in the " + model);
}

static void WatchOther(Tour& tour) {
    auto table = Furniture(tour, "tea_table");
    auto mia = Invite("Mia", "show-flat");
    // Her state is sent only once she is in the room.
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    Protos::SinglePersonActionSync drinks;
    drinks.Guid = table->guid;
    drinks.Isexecute = true;
    mia->SetState("SinglePersonActionSync_" + mia->id, drinks);
    // The place is relative to the table, but this angle is the world's, unlike in Use.
    StandAt(table->ThisNode().PointToWorld({1.3f, 0, 1.5f}), 255);
    tour.Until(
        [&] {
            // Her figure may not exist yet, so it is tested before its node is asked for.
            auto seen = AiController::GetInstance()->GetAi(mia->id);
            return seen && seen->ThisNode().IsUnder(table->ThisNode());
        },
        "nobody sees her at the table");
    tour.Wait(2);
    tour.Snap("others");
    mia->Leave();
}

void TourFurniture(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "show-flat");
    Use(tour, "reading_chair", {1, 0, 1.2f}, 225, 2.5f);
    Use(tour, "tea_table", {1, 0, 0.6f}, 225, 2.6f);
    Use(tour, "rice_table", {1, 0, 0.6f}, 225, 2);
    Use(tour, "tv_corner", {0.6f, 0, 1.2f}, 45, 4);
    Use(tour, "daybed", {1.3f, 0, 0.9f}, 235, 3);
    Use(tour, "bathtub", {1, 0, 1.2f}, 215, 3);
    Use(tour, "closestool", {0.7f, 0, 1.2f}, 215, 2.5f);
    Use(tour, "foot_spa", {0.8f, 0, 1.4f}, 215, 2.5f);
    WatchOther(tour);
    LeaveRoom(tour);
}
