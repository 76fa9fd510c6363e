// A sofa with a song, an effect and a pose, in the fog: Juno makes that in a scene of hers and publishes it. Milo hears
// and sees it there, and how she sits.
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/music/MusicLoopControl.h"
#include "components/seats/SingPersonActionComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Particles.h"
#include "player/others/Ai.h"
#include "scene/document/BuildsData.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/building/EditScene.h"
#include "tour/building/EditSofa.h"
#include "tour/hub/BuyScene.h"

#include <algorithm>

// Makes one sofa with several abilities in a scene, publishes it, and then checks it as a visitor
// in both roles. Build runs in the first role only, while the other waits at "published". After
// that both enter the scene by its title and look the sofa up anew for each check. The title has
// to be the same in Build and in the search.
static void Build(Tour& tour) {
    BuyScene(tour, "rooftop");
    PlaceThing(tour, "sofa");
    TapInEditor(tour, "viewpan/Tools/barswitch/Abilities");
    tour.Arrive("DECAddComponentView");
    tour.Wait(1);
    GivePose(tour);
    GiveEffect(tour);
    // Nobody taps the sofa before the stardust and the song are looked for, so both have to start
    // by themselves.
    TapInPanel(tour, "EffectComponent", "AtOnce");
    GiveSongs(tour);
    TapInPanel(tour, "MusicComponent", "AtOnce");
    Tap(tour, Components("Panel/Top/Close"), "close");
    BringFog(tour);
    PublishScene(tour, "Lively sofa", true);
}

// The one with an effect: the roof has others.
static Ref<SceneElement> Sofa() {
    // Null while no such sofa is there. The checks that look into it therefore come after the one
    // that waits for it.
    for (const auto& effects : Node::FindBehaviours<EffectBinderComponent>())
        if (auto thing = effects->Get<SceneElement>(); thing->buildsData->id == "sofa")
            return thing;
    return nullptr;
}

void TourLivelySofa(Tour& tour) {
    Two two(tour, "playground");
    const std::string juno = two.isFirst ? OwnId() : std::string(two.Other()->AiUserId);
    two.Meet("go");
    LeaveRoom(tour);
    if (two.isFirst)
        Build(tour);
    two.Meet("published");
    EnterRoom(tour, FindPublished(tour, juno, "Lively sofa"));
    two.Expect("both are there", [&] { return bool(two.Other()); }, 30);
    two.Expect("the sofa", [] { return bool(Sofa()); });
    two.Expect("its stardust", [] {
        auto particles = Sofa()->ThisNode().GetBelow<engine::Particles>();
        return particles && particles->ThisNode().IsActive();
    });
    // A song that is still loading does not count, even if the player already says it is playing.
    two.Expect("its song", [] {
        auto music = Sofa()->Get<MusicLoopControl>();
        return music && music->IsPlaying() && !music->IsLoading();
    });
    two.Expect("the fog", [] { return engine::Environment::Now().fog.on; });
    // Two before the sofa in its own space, turned to face it: with the sofa at 90 degrees, the
    // avatar stands at 270.
    StandAt(Sofa()->ThisNode().PointToWorld({0, 0, 2}), Sofa()->ThisNode().Angles().y + 180);
    two.Live(1);
    tour.Snap("the-sofa");
    two.Meet("seen");
    // She uses the pose directly, without an icon. He can tell only by the clip her avatar plays
    // on his side.
    if (two.isFirst)
        Sofa()->Get<SingPersonActionComponent>()->Use(true);
    else
        two.Expect("how Juno sits", [&] { return two.Other()->curClipname == "sitGround"; });
    two.Live(3);
    tour.Snap("sits");
    two.Meet("the end");
}
