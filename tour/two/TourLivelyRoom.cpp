// What builders give things, as others have it: Juno publishes a scene with a film on a screen, somebody who lives there, a
// lamp, a covered partition and a chest for two. Milo sees all of it, and how she sits there.
#include "building/BuildObject.h"
#include "components/album/MaterialAlbumITem.h"
#include "components/album/UniversityMapMaterialList.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/screens/VideoBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/device/Device.h"
#include "engine/draw/Light.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Renderer.h"
#include "engine/files/Files.h"
#include "engine/gfx/Material.h"
#include "engine/input/Touch.h"
#include "engine/video/VideoPlayer.h"
#include "player/others/Ai.h"
#include "scene/document/BuildsData.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/building/EditScene.h"
#include "tour/building/EditSofa.h"
#include "tour/hub/BuyScene.h"

// Builds a scene through the editor in one role and inspects it as a visitor in both. Build
// handles one thing at a time: Place takes it from the catalogue, selects it and opens its
// abilities, the steps between set it up, and Close takes a picture and drops the selection. After
// publishing, both roles enter the scene by its title, and the checks find the things again by id
// through Thing, which gives null if there is none. Those checks look at what runs in the scene,
// such as a playing film or the kind of a light, so they depend on the choices made in Build.
static Ref<SceneElement> Thing(const char* id) { // the last one: the roof has others
    Ref<SceneElement> last;
    for (const auto& thing : Node::FindBehaviours<SceneElement>())
        if (thing->buildsData && thing->buildsData->id == id)
            last = thing;
    return last;
}

// -- Juno ----------------------------------------------------------------------------------------------------------------

static void Place(Tour& tour, const char* name, const char* id, Vector3 aside) {
    TakeFromCatalogue(tour, name);
    // The catalogue name and the id can differ, as with "old chest" and "treasure_trunk", so both
    // are passed in. Nothing below can work before the thing exists.
    tour.Until([=] { return bool(Thing(id)); }, Format("there is no {0}", id));
    Node& thing = Thing(id)->ThisNode();
    // The offset is added to where the editor put it, which keeps the things apart: two that start
    // at the same spot with -3 and 3 end up 6 from each other.
    thing.SetPosition(thing.Position() + aside);
    // Selects the thing as a click on it would. The abilities opened below belong to what is
    // selected.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject,
                      Ref<HGObject>(Thing(id)->Get<BuildObject>()));
    tour.Wait(0.5);
    TapInEditor(tour, "viewpan/Tools/barswitch/Abilities");
    tour.Arrive("DECAddComponentView");
    tour.Wait(1);
}

// The picture comes first, while the panel is still open. The event with null then undoes the
// selection from Place, so that the next thing starts afresh.
static void Close(Tour& tour, const char* picture) {
    tour.Snap(picture);
    Tap(tour, Components("Panel/Top/Close"), "close");
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
}

// The scene has to be there before anything is placed, and publishing comes last, so that it holds
// all six things. Each of them goes from Place to Close before the next begins.
static void Build(Tour& tour) {
    BuyScene(tour, "rooftop");
    Place(tour, "television", "television", {-3, 0, 0});
    AddAbility(tour, 6);
    TapInPanel(tour, "videoComponent", "AddVideoAction");
    Choose(tour, "ScreenListUI", 1);
    // Choosing an entry in a library only marks it; this button takes it over. The libraries for
    // clothes and for actions below work the same way.
    Tap(tour, InLibrary("ScreenListUI", "AddAction"), "take it");
    Close(tour, "film");

    Place(tour, "somebody", "npc", {-1, 0, 0});
    AddAbility(tour, 10);
    TapInPanel(tour, "NpcBinderComponent", "ClothSelect");
    Choose(tour, "NPCListUI", 1);
    Tap(tour, InLibrary("NPCListUI", "AddAction"), "take it");
    TapInPanel(tour, "NpcBinderComponent", "AddNpcAction");
    Choose(tour, "ActionListUI", 1);
    Tap(tour, InLibrary("ActionListUI", "AddAction"), "take it");
    tour.Wait(2);
    Close(tour, "somebody");

    // No ability is added here: the lamp brings its light settings with it, and so does the
    // partition with its material further down.
    Place(tour, "paper lantern", "paper_lamp", {1.4f, 0, 0.6f});
    tour.Snap("lamp");
    TapInPanel(tour, "LightBinderComponent", "lighttype");
    tour.Snap("lights");
    // This choice is what the visitors later check as LightKind::Point.
    Tap(tour, Components("Panel/List")->FindDeep("Bulb"), "all round");
    TapInPanel(tour, "LightBinderComponent", "lightcolor");
    tour.Snap("colours");
    tour.Tap("UGUI/UGUIRoot/DECAddComponentView/DECAddComponentView/colorPicker");
    Close(tour, "lamp-set");

    Place(tour, "stardust", "stardust", {2, 0, 0});
    AddAbility(tour, 7);
    TapInPanel(tour, "EffectModelAttributeComponent", "m_triggerAuto_toggleGroup");
    Close(tour, "effect");

    Place(tour, "partition", "partition", {3, 0, 0});
    TapInPanel(tour, "MaterialBinderComponent", "openTextureList");
    tour.Wait(1);
    tour.Snap("materials");
    const auto materials = Node::FindBehaviours<MaterialAlbumITem>();
    // Guards the index below: the second material is taken, so there must be at least two.
    tour.Expect(materials.size() > 1, "there are no materials");
    Tap(tour, &materials[1]->ThisNode(), "a material");
    tour.Wait(1);
    tour.Snap("covered");
    // Has to be set before the button is tapped, as it is the picture the pretended device hands
    // over when one is asked for.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/rooms/greenhouse.webp";
    Tap(tour, UniversityMapMaterialList::Instance()->ThisNode().FindDeep("Photo"), "a photo");
    tour.Wait(2);
    Close(tour, "covered-with-a-photo");

    Place(tour, "old chest", "treasure_trunk", {0, 0, 2});
    AddAbility(tour, 3);
    Close(tour, "for-two");
    // The title must stay the same as the one given to FindPublished below, or nobody finds the
    // scene.
    PublishScene(tour, "Lively room", true);
}

// -- Both ----------------------------------------------------------------------------------------------------------------

static void SitDown(Two& two) {
    // Tries the first icon that can be reached and says whether the tap worked. With none in reach
    // it says false, which counts as not yet.
    two.Expect("an icon", [] {
        for (const auto& icon : Node::FindBehaviours<ScreenUIIconSet2>())
            if (engine::Touch::CanReach(&icon->ThisNode()))
                return engine::Touch::Tap(&icon->ThisNode()).has_value();
        return false;
    });
}

void TourLivelyRoom(Tour& tour) {
    Two two(tour, "playground");
    // The id of the builder in both roles, so both search among the same person's scenes. It is
    // read before the room is left, while the other one is still there.
    const std::string juno = two.isFirst ? OwnId() : std::string(two.Other()->AiUserId);
    two.Meet("go");
    LeaveRoom(tour);
    if (two.isFirst)
        Build(tour);
    else
        two.Live(240, [&] { return two.HasMet("published"); }); // she has much to do
    two.Meet("published");
    EnterRoom(tour, FindPublished(tour, juno, "Lively room"));
    two.Expect("both are there", [&] { return bool(two.Other()); }, 30);
    two.Expect("the things", [] { return bool(Thing("treasure_trunk")) && bool(Thing("npc")); });
    // A screen without a component or a player yet counts as not ready. The address is compared
    // too, so another film that happens to play does not pass.
    two.Expect("the film", [] {
        auto screen = Thing("television")->Get<VideoBinderComponent>();
        return screen && screen->m_videoPlayer && screen->m_videoPlayer->IsPlaying() &&
               std::string_view(screen->currentUrl->video_url).contains("lanterns");
    });
    // The thing itself may be there before its figure. An animator below it shows that the figure
    // has come.
    two.Expect(
        "somebody",
        [] {
            auto animator = Thing("npc")->ThisNode().GetBelow<engine::Animator>();
            return bool(animator);
        },
        20);
    two.Expect("the lamp", [] {
        return Thing("paper_lamp")->ThisNode().GetBelow<engine::Light>()->kind ==
               engine::LightKind::Point;
    });
    // The particles have to be active without a tap, which is what the trigger set in Build is
    // for.
    two.Expect("the stardust", [] {
        auto stars = Thing("stardust")->ThisNode().GetBelow<engine::Particles>();
        return stars && stars->ThisNode().IsActive();
    });
    two.Expect("the cloth", [] {
        auto cloth = Thing("partition")->ThisNode().GetBelow<engine::Renderer>()->GetMaterial();
        return bool(cloth->GetTexture("_BaseMap")); // it has none of its own
    });
    // Given in the chest's own space: -0.4 and 0.4 put the two 0.8 apart, side by side, and 1.2
    // before it. Standing there brings the icon into reach for SitDown.
    StandAt(Thing("treasure_trunk")->ThisNode().PointToWorld({two.isFirst ? -0.4f : 0.4f, 0, 1.2f}),
            180);
    two.Live(1);
    tour.Snap("the-room");
    // Juno sits down only after this, so the picture above shows both of them standing.
    two.Meet("seen");
    if (two.isFirst)
        SitDown(two);
    else
        two.Expect("how Juno sits", [&] { return two.Other()->curClipname == "sitdown"; }, 15);
    two.Live(3);
    tour.Snap("sits");
    two.Meet("the end");
}
