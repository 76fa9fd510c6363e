// The tour to the album of materials: a folding screen in a room puts on one after the other, and a photo.
#include "components/album/UniversityMapMaterialList.h"
#include "components/framework/SceneElement.h"
#include "components/lighting/MaterialBinderComponent.h"
#include "engine/device/Device.h"
#include "engine/draw/Renderer.h"
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "net/http/SharedCall.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Puts a material and then a photo on a thing in the show flat, by way of the album. Wearer waits
// until the room has such a thing, and OpenAlbum fills the album with the server's list. Both ways
// of choosing end in one function that changes the thing's data and then refreshes it. TourAlbum
// taps, and reads from the renderer or the data whether the choice arrived.
static Ref<MaterialBinderComponent> Wearer(Tour& tour) {
    Ref<MaterialBinderComponent> found;
    tour.Until(
        [&] {
            for (const auto& thing :
                 SceneElement::WithComponent(ComponentClass::MaterialBinderSave))
                found = thing->Get<MaterialBinderComponent>();
            return bool(found);
        },
        "nothing there can wear a material");
    return found;
}

// As the editor of components does.
static void OpenAlbum(Tour& tour, const Ref<MaterialBinderComponent>& thing) {
    // The reply sets this local by reference, so the function waits for it below.
    bool isOpen = false;
    auto open = [&](const Json& reply) {
        List<Shared<PersonList>> rows;
        for (const Json& entry : reply["mapping"].Items()) {
            auto row = Create<PersonList>();
            row->desc = entry["mapping_url"].AsText();
            row->info = entry["mapping_pkg_name"].AsText();
            row->pathUrl = entry["mapping_icon"].AsText();
            rows.push_back(row);
        }
        // Holds the thing by value, because the album calls it on taps long after OpenAlbum has
        // returned.
        auto wear = [thing](const std::string& name, bool isPhoto) {
            // UpdateMAtTexture takes no arguments, so kind and name have to be in the data before
            // it is called.
            thing->data->isPhoneAlbum = isPhoto;
            thing->data->texture2dDesc = name;
            thing->UpdateMAtTexture();
        };
        UniversityMapMaterialList::Open()->Enter(
            rows, [wear](const Shared<PersonList>& row) { wear(row->desc, false); },
            [wear](const std::string& photo) { wear(photo, true); });
        isOpen = true;
    };
    SharedCall::Ask(PROTOCOLS::sceneElementMapping,
                    {{"element_id", thing->selement()->guid}, {"index", 1}}, Callback<Json>(open),
                    {});
    tour.Until([&] { return isOpen; }, "there are no materials");
}

void TourAlbum(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "show-flat");
    auto thing = Wearer(tour);
    // Place and angle are counted from the thing, so the view stays the same if it is moved or
    // turned in the room.
    StandAt(thing->ThisNode().PointToWorld({1.5f, 0, 1.9f}), thing->ThisNode().Angles().y + 190);
    OpenAlbum(tour, thing);
    tour.Wait(1.5);
    tour.Snap("album");
    const std::string album = "UGUI/UILayerPop/MaterialAlbum/Box/";
    // Counts from zero: cell(2) is the third material.
    auto cell = [&](int index) {
        return Node::FindInWorld(album + "Things/Viewport/Content")->Child(index);
    };
    auto before = thing->ThisNode().GetBelow<engine::Renderer>()->Materials();
    tour.Tap(cell(2));
    tour.Until(
        [&] { return thing->ThisNode().GetBelow<engine::Renderer>()->Materials() != before; },
        "it doesn't put the material on");
    tour.Wait(0.5);
    tour.Snap("chosen");
    // Set before the tap, as this is the picture the pretended device hands over when asked.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/rooms/snow-village.webp";
    tour.Tap(album + "Photo");
    // The materials have differed from before since the first choice, so here the flag tells that
    // the photo came.
    tour.Until([&] { return thing->data->isPhoneAlbum; }, "the photo doesn't arrive");
    tour.Wait(1);
    tour.Snap("photo");
    tour.Tap(album + "Close");
    tour.Wait(0.5);
    LeaveRoom(tour);
}
