// One of two has switched people off in the room's settings. Meanwhile the other one changes clothes, puts the lantern
// down and takes the balloon. Then people are on again: what is there three seconds later counts.
#include "avatar/body/CombineSkinMesh.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "components/shopping/OwnLook.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Renderer.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

#include <map>

using VantaClient::ClothType;

// By the slots' numbers
static std::string Clothes(const Node& avatar) {
    // Inactive nodes are searched, too, so a wardrobe that is switched off is still found. The map
    // sorts by slot, so the text doesn't depend on the dictionary's order: garment a in slot 7 and
    // b in slot 2 give "2 b, 7 a, ".
    auto worn = avatar.GetBelow<VantaClient::CombineSkinMesh>(Inactive::Include);
    std::map<int, std::string> models;
    for (const auto& [slot, garment] : worn->EquipClothDic)
        if (garment)
            models[int(slot)] = garment->Name();
    std::string all;
    for (const auto& [slot, model] : models)
        all += Format("{0} {1}, ", slot, model);
    return all;
}

// What is held is a copy below the avatar, named after the thing: lamp is sought as lamp(Clone).
// It has to be active and have a renderer, so a copy with nothing to draw doesn't count.
static bool Holds(const Ref<RoleBase>& who, const Ref<SceneElement>& thing) {
    auto copy = who->ThisNode().FindDeep(thing->ThisNode().Name() + "(Clone)");
    return copy && copy->IsActive() && copy->GetBelow<engine::Renderer>();
}

// It taps a toggle without looking at its state, so a second call undoes the first.
static void ShowOthers(Tour& tour, Two& two) { // switches them on or off
    tour.Tap("AlotButton");
    tour.Arrive("ShowModel_toggle");
    two.Live(0.5);
    tour.Tap("ShowModel_toggle");
    tour.Tap("btn_close");
    two.Live(0.5);
}

void TourHidden(Tour& tour) {
    Two two(tour, "playground");
    two.isFirst ? StandAt({0, 0, 0}, 90) : StandAt({1.8f, 0, -1}, 270);
    auto lantern = FindThing(tour, ComponentClass::HoldObjectSave, 0),
         balloon = FindThing(tour, ComponentClass::HoldObjectSave, 1);
    if (!two.isFirst)
        lantern->Get<HoldObjectComponent>()->Play();
    else
        two.Expect("Milo has the lantern", [&] { return Holds(two.Other(), lantern); });
    two.Live(2);
    tour.Snap("before");
    two.Meet("before");

    if (two.isFirst)
        ShowOthers(tour, two);
    // He begins to change only now, so that none of it happens while she still shows people.
    two.Meet("people are hidden");
    if (!two.isFirst) {
        OwnLook::Wear(ClothType::Shangyi, {"fe_top025", ""});
        OwnLook::Wear(ClothType::Toushi, {"hat004", ""});
        two.Expect("wears the hat", [] {
            auto worn = OwnLook::Worn();
            return worn.contains(ClothType::Toushi);
        });
        two.Live(1);
        OwnLook::Save();
        // The lantern is put down first, so that he ends with the balloon alone.
        lantern->Get<HoldObjectComponent>()->Stop();
        balloon->Get<HoldObjectComponent>()->Play();
        // A short walk, so that he has to be seen standing again at the end.
        Go(0.7f, 0);
        two.Live(0.5);
        Go(0, 0);
    }
    two.Live(4);
    tour.Snap("hidden");
    two.Meet("all has changed");

    if (two.isFirst)
        ShowOthers(tour, two);
    // This wait is all the time his avatar gets: the checks below are given plain values and look
    // once.
    two.Live(3);
    tour.Snap("three-seconds-later");
    if (two.isFirst) {
        // The clothes become part of the message, so a failure tells what was there instead.
        std::string worn = Clothes(two.Other()->ThisNode());
        two.Expect("Milo wears what he has put on: " + worn,
                   worn.contains("fe_top025") && worn.contains("hat004"));
        two.Expect("Milo has the balloon", Holds(two.Other(), balloon));
        two.Expect("and no lantern", !Holds(two.Other(), lantern));
        two.Expect("and stands: " + two.Other()->curClipname, two.Other()->curClipname == "idle");
    } else {
        two.Say("wears " + Clothes(OwnPlayer()->ThisNode()));
    }
    two.Meet("the end");
}
