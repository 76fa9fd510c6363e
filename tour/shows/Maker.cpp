/*
 * These are the steps into the maker that several tours share. Stage and Page look their nodes up
 * anew at each call and keep nothing, so they stay right when a stage is closed and another one
 * opens. Open has to come before AddMove, which needs a page and somebody on the stage.
 */
#include "tour/shows/Maker.h"

#include "engine/input/Touch.h"
#include "engine/web/WebRequest.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/create/UgcVideoView.h"

Ref<AnimationControl> Maker::Stage() { return Node::FindBehaviour<AnimationControl>(); }
Ref<Node> Maker::Page() {
    // Null comes back without a stage, and also while the stage has no uIAnimationMaker yet.
    auto stage = Stage();
    return stage && stage->uIAnimationMaker ? stage->uIAnimationMaker->Frame() : nullptr;
}

void Maker::Tap(Tour& tour, const Ref<Node>& node, std::string_view name) {
    // A missing node is reported by its name here, before it is tapped.
    tour.Expect(bool(node), "there is no " + std::string(name));
    tour.Tap(node);
}
void Maker::Tap(Tour& tour, const std::string& path) { Tap(tour, Page()->Find(path), path); }

void Maker::Open(Tour& tour) {
    tour.Tap("ugcBtn");
    tour.Arrive("UgcCreateView");
    tour.Wait(1);
    const Node& hub = UgcCreateForm::instanceview->ThisNode();
    Tap(tour, hub.Find("Kinds/Viewport/Content/Videos"), "videos");
    tour.Wait(0.5);
    Tap(tour, hub.GetBelow<UgcVideoView>()->ThisNode().FindDeep("CreateBtn")->FindDeep("Button"),
        "CreateBtn");
    // The stage can be there before anybody stands on it, so both are asked for.
    tour.Until([] { return Stage() && Stage()->aniManager; }, "nobody comes onto the stage");
    tour.Wait(1.5);
}

void Maker::AddMove(Tour& tour, const std::string& kind) {
    Tap(tour, "Panels/Editor/Film/Bar/Way/SimpleBtn");
    Tap(tour, "Panels/Editor/Tools/ChooseView/ReadClip");
    Tap(tour, "Panels/Clip/Kinds/Viewport/Content/" + kind);
    auto move = [] { return Page()->Find("Panels/Clip/Moves/Viewport/Content/Move"); };
    tour.Until(
        // Otherwise more may come, and move the others.
        [=] { return move() && !engine::WebRequest::IsAnyUnderWay(); }, "the library has no moves",
        10);
    tour.Picture("library");
    auto clips = [] { return Stage()->aniManager->aniPicMgr->TotalItemCount(); };
    // Counted before the tap, so that one clip more than now means that the move has come.
    const int before = clips();
    Tap(tour, move(), "move");
    tour.Until([=] { return clips() > before; }, "the move doesn't come", 10);
    tour.Wait(0.5);
}
