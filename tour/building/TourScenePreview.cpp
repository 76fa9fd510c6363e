// The tour through one's own scene as a visitor sees it, past a server that refuses, and back to the editor.
#include "config/account/MainAccountData.h"
#include "editor/DecorationManager.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "social/centre/sections/OwnScenes.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/building/EditSofa.h"
#include "tour/hub/BuyScene.h"

// Steps from the editor into one's own scene and back, past a refused save, a fall, a purchase and
// a broken link. GoIn needs the editor and GoBack the room, so they take turns. Where the room or
// the scene's data is refused, the way ends in the hub, and the editor is opened again by the id
// kept at the start. IsInRoom tells on both ways whether the change is complete.
static bool IsInRoom() { return RoomSync::GetInstance()->IsInRoom(); }

static void AwaitSaved(Tour& tour) {
    tour.Vanish("savepan", 40);
    tour.Wait(0.5);
}

static void ArriveInIt(Tour& tour) {
    tour.Until(&IsInRoom, "nobody gets in", 40);
    tour.Arrive("stopbtn");
    tour.Wait(1);
}

static void GoIn(Tour& tour) {
    tour.Tap("playbtn");
    ArriveInIt(tour);
}

// What is new is paid with the save, which a look at it needs.
static void GoInWithABookcase(Tour& tour) {
    PlaceThing(tour, "bookcase");
    tour.Tap("playbtn");
    tour.Picture("it-costs");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    ArriveInIt(tour);
}

static void GoBack(Tour& tour) {
    tour.Tap("stopbtn");
    tour.Arrive("DecorationView", 40);
    tour.Arrive("playbtn");
    tour.Wait(1);
    tour.Expect(!IsInRoom(), "the room is still there");
}

static void ArriveAtHub(Tour& tour, const char* picture) {
    tour.Arrive("UIHome11", 40);
    tour.Wait(2);
    tour.Picture(picture);
    tour.Expect(!Node::FindInWorld("ScenePreView"), "the bar stays");
}

void TourScenePreview(Tour& tour) {
    SignInAsJuno(tour);
    BuyScene(tour, "rooftop");
    auto scene = Create<SceneListData>();
    scene->scene_id = DecorationManager::Instance()->sceneid;
    MakeTrouble("scene/sceneMineSave", "refuse=7&times=1");
    tour.Tap("playbtn");
    tour.Wait(0.7); // by then it knows that nothing is new
    AwaitSaved(tour);
    tour.Picture("refused");
    StartSaving(tour);
    AwaitSaved(tour);
    tour.Wait(2);
    // The refused look must be forgotten: a later save that succeeds may not lead into the room.
    // The two seconds before this give it time to happen if it would.
    tour.Expect(!IsInRoom() && Node::FindInWorld("playbtn"), "an ordinary save leads in");

    GoIn(tour);
    tour.Picture("in-it");
    // This is about 707 from the origin, far off the floor. After the fall the avatar has to be
    // less than 10 from the origin, so it must have been put back.
    PlayerController::GetInstance()->SetRolePosition({500, 0, 500});
    tour.Wait(3);
    tour.Picture("fallen");
    tour.Expect(Place().Length() < 10, "one falls for ever");
    tour.Tap("xuanZhuan");
    tour.Wait(1.5);
    tour.Picture("upright");
    GoBack(tour);
    tour.Picture("back");
    GoInWithABookcase(tour);
    tour.Picture("in-it-again");
    // The way back has to work without the link that was just broken.
    BreakLink();
    tour.Wait(4);
    tour.Picture("link-broken");
    GoBack(tour);
    // The save gets through this time and only the room is refused, so there is neither a room nor
    // an editor to stay in.
    MakeTrouble("room/roomScene", "refuse=7&times=1");
    tour.Tap("playbtn");
    ArriveAtHub(tour, "no-room");

    OwnScenes::Edit(scene, OwnScenes::From::CreateHub);
    tour.Arrive("DecorationView");
    tour.Vanish("LoadView");
    tour.Wait(1);
    GoIn(tour);
    // Here it is the way back that fails, because the editor can't get its scene again.
    MakeTrouble("scene/sceneMineData", "refuse=7&times=1");
    tour.Tap("stopbtn");
    ArriveAtHub(tour, "lost");
}
