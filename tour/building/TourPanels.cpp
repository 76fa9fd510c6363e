// The tour through the panels of the component editor: a sofa gets a pose, an effect and songs, and keeps them when the
// panels were closed.
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/music/MusicBinderComponent.h"
#include "engine/draw/Particles.h"
#include "tour/TourSignIn.h"
#include "tour/building/EditSofa.h"
#include "tour/hub/BuyScene.h"

// Checks that what the component panels give a sofa outlasts them: TourPanels fills it with a
// pose, an effect and songs while the view is open, looks at its data, closes the view, opens it
// again and looks once more. Check reads the component data of whatever thing is chosen at that
// moment, so the sofa has to stay chosen from PlaceThing to the end.
static void Check(Tour& tour) {
    bool hasEffect = false, hasSongs = false;
    // Both flags start as false, so a component that is missing fails just like one with the wrong
    // content.
    for (const auto& one : ChosenThing()->ComDataTotal) {
        if (auto effects = one.As<ObjComponentConfig::EffectBinderSaveData>())
            hasEffect = effects->effectSubitems.size() == 1 &&
                        effects->effectSubitems.front()->fxDesc == "stardust";
        if (auto music = one.As<ObjComponentConfig::MusicBinderSaveData>())
            hasSongs = music->BinderMusicData.size() == 2 && music->volume == 1 &&
                       music->BinderMusicData.front()->musicDesc == "Homeward.mp3";
    }
    tour.Expect(hasEffect, "its effect is lost");
    tour.Expect(hasSongs, "its songs are lost");
}

void TourPanels(Tour& tour) {
    SignInAsJuno(tour);
    BuyScene(tour, "rooftop");
    PlaceThing(tour, "sofa");
    TapInEditor(tour, "viewpan/Tools/barswitch/Abilities");
    tour.Arrive("DECAddComponentView");
    tour.Wait(1);
    GivePose(tour);
    GiveEffect(tour);
    GiveSongs(tour);
    Check(tour);
    Tap(tour, Components("Panel/Top/Close"), "close");
    tour.Picture("closed");
    // The preview shows as particles below the sofa's own node, so none may be found there once
    // the view is closed.
    tour.Expect(!ChosenThing()->ThisNode().GetBelow<engine::Particles>(), "the preview goes on");
    TapInEditor(tour, "viewpan/Tools/barswitch/Abilities");
    tour.Arrive("DECAddComponentView");
    tour.Picture("opened-again");
    Check(tour);
}
