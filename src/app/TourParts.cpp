// Every area's walk through its screens, in the order of the tour.
#include "app/Tour.h"

// The functions are declared here and not in headers, so a wrong name shows up only when the
// program is linked. The order of these lines has no meaning.
void TourAccount(Tour& tour);
void TourActivities(Tour& tour);
void TourAlbum(Tour& tour);
void TourCharacter(Tour& tour);
void TourAvatar(Tour& tour);
void TourBoxes(Tour& tour);
void TourChat(Tour& tour);
void TourCopies(Tour& tour);
void TourDarts(Tour& tour);
void TourDebug(Tour& tour);
void TourDialogs(Tour& tour);
void TourDrawing(Tour& tour);
void TourFaces(Tour& tour);
void TourFireworks(Tour& tour);
void TourFishing(Tour& tour);
void TourFurniture(Tour& tour);
void TourHub(Tour& tour);
void TourHubPages(Tour& tour);
void TourLight(Tour& tour);
void TourLists(Tour& tour);
void TourMusicBox(Tour& tour);
void TourNeighbours(Tour& tour);
void TourParties(Tour& tour);
void TourPeople(Tour& tour);
void TourPictures(Tour& tour);
void TourPlaces(Tour& tour);
void TourClimbing(Tour& tour);
void TourPlayground(Tour& tour);
void TourPool(Tour& tour);
void TourRack(Tour& tour);
void TourRides(Tour& tour);
void TourRoom(Tour& tour);
void TourScenes(Tour& tour);
void TourScreens(Tour& tour);
void TourStart(Tour& tour);
void TourTeam(Tour& tour);
void TourTogether(Tour& tour);
void TourVoices(Tour& tour);
void TourWidgets(Tour& tour);
void TourWorld(Tour& tour);
void TourWriting(Tour& tour);

// Tour::Walk compares a name as a whole: asked for "hub", it runs that part and not "hubpages".
// Names have to differ, since two parts with the same one would both run.
const std::vector<TourPart>& TourParts() {
    // A part that is declared above but has no entry here never runs, and nothing complains about
    // it. Walk doesn't start the client anew between parts, so each begins with what the one
    // before left on the screen; think of that before moving an entry. Walk prints the names into
    // a column 20 characters wide.
    static const std::vector<TourPart> parts = {
        {"start", &TourStart},
        {"account", &TourAccount},
        {"pictures", &TourPictures},
        {"widgets", &TourWidgets},
        {"lists", &TourLists},
        {"dialogs", &TourDialogs},
        {"debug", &TourDebug},
        {"world", &TourWorld},
        {"character", &TourCharacter},
        {"avatar", &TourAvatar},
        {"hub", &TourHub},
        {"hubpages", &TourHubPages},
        {"copies", &TourCopies},
        {"room", &TourRoom},
        {"activities", &TourActivities},
        {"scenes", &TourScenes},
        {"light", &TourLight},
        {"faces", &TourFaces},
        {"places", &TourPlaces},
        {"screens", &TourScreens},
        {"team", &TourTeam},
        {"parties", &TourParties},
        {"together", &TourTogether},
        {"furniture", &TourFurniture},
        {"album", &TourAlbum},
        {"pool", &TourPool},
        {"playground", &TourPlayground},
        {"darts", &TourDarts},
        {"climbing", &TourClimbing},
        {"drawing", &TourDrawing},
        {"fishing", &TourFishing},
        {"fireworks", &TourFireworks},
        {"rides", &TourRides},
        {"rack", &TourRack},
        {"neighbours", &TourNeighbours},
        {"boxes", &TourBoxes},
        {"musicbox", &TourMusicBox},
        {"writing", &TourWriting},
        {"chat", &TourChat},
        {"people", &TourPeople},
        {"voices", &TourVoices},
    };
    // The list is made at the first call and lives until the program ends, so the reference stays
    // valid.
    return parts;
}
