/*
 * Hands out the walks about building as two tables, one from BuildingParts and one from
 * MakingParts. Each entry pairs a key with the address of a function that takes the Tour, and a
 * few add ForTwo. The functions are declared by hand instead of through headers, so name and
 * signature must match a definition with external linkage, or the program doesn't link.
 */
#include "tour/Parts.h"

void TourAbilities(Tour& tour);
void TourAreas(Tour& tour);
void TourBundled(Tour& tour);
void TourCatalogue(Tour& tour);
void TourGarden(Tour& tour);
void TourHome(Tour& tour);
void TourHomeFloors(Tour& tour);
void TourHomeGuide(Tour& tour);
void TourHomeGuideAstray(Tour& tour);
void TourHomeKept(Tour& tour);
void TourHomeRooms(Tour& tour);
void TourHomeTasks(Tour& tour);
void TourLeftWhileSaving(Tour& tour);
void TourMadePublic(Tour& tour);
void TourModelLooks(Tour& tour);
void TourOwnModel(Tour& tour);
void TourModelBuilder(Tour& tour);
void TourModelParts(Tour& tour);
void TourPainting(Tour& tour);
void TourPanels(Tour& tour);
void TourPreview(Tour& tour);
void TourScene(Tour& tour);
void TourScenePreview(Tour& tour);
void TourPublished(Tour& tour);
void TourPublishing(Tour& tour);
void TourTools(Tour& tour);
void TourVotes(Tour& tour);

// Builds a fresh table at each call. An entry without a third value, such as "home", keeps the
// default of TourPart; "preview" and "published" set ForTwo.
TourParts BuildingParts() {
    return {
        {"hometasks", &TourHomeTasks},
        {"home", &TourHome},
        {"home-kept", &TourHomeKept},
        {"left-saving", &TourLeftWhileSaving},
        {"home-floors", &TourHomeFloors},
        {"home-guide", &TourHomeGuide},
        {"home-guide-astray", &TourHomeGuideAstray},
        {"areas", &TourAreas},
        {"home-rooms", &TourHomeRooms},
        {"garden", &TourGarden},
        {"preview", &TourPreview, TourPart::ForTwo},
        {"scenepreview", &TourScenePreview},
        {"catalogue", &TourCatalogue},
        {"tools", &TourTools},
        {"scene", &TourScene},
        {"publishing", &TourPublishing},
        {"made-public", &TourMadePublic},
        {"published", &TourPublished, TourPart::ForTwo},
        {"painting", &TourPainting},
        {"votes", &TourVotes},
        {"bundled", &TourBundled},
    };
}

// A new walk goes somewhere below model-builder, which can't give up its place at the top.
TourParts MakingParts() {
    return {
        {"model-builder", &TourModelBuilder}, // first: its guide opens by itself only once
        {"model-parts", &TourModelParts},
        {"abilities", &TourAbilities},
        {"panels", &TourPanels},
        {"model-looks", &TourModelLooks},
        {"ownmodel", &TourOwnModel, TourPart::ForTwo},
    };
}
