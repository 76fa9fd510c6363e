// The tour through building together: three votes, a street that one paints, a paint that costs too much, and the way
// into the room that comes of it.
#include "components/framework/SceneElement.h"
#include "editor/cobuild/LabelDataList.h"
#include "editor/cobuild/MatsSubItem.h"
#include "engine/controls/Button.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/document/BuildsData.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

// Votes three times, accepts the offer to build, and paints three parts of a house, buying a paint
// on the way. The painted street is saved as a room, which is looked at by its painter and then by
// somebody else; opening the street again must show it unpainted. MarkOf is the link between a
// thing's part and its state: Paint taps the mark it finds and waits for its label to change.
// TourVotes uses the same votes for the other ways in.
constexpr const char* Question = "UGUI/UILayerPop/hintbillboard";
const std::string Page = "UGUI/UGUIRoot/CommonBuildSceneView/CommonBuildScene/";

// A part is known by the id of its thing and its index together. If there is no such mark it
// throws, so callers use the result without a check.
static Ref<LabelDataList> MarkOf(const std::string& thing, int part) {
    for (const auto& mark : Node::FindBehaviours<LabelDataList>())
        if (mark->index == part && mark->sceneElement->buildsData->id == thing)
            return mark;
    throw Error("nobody can paint that part of " + thing);
}

// Comes out at the votes, not at the street: the street opens after Vote and the answer to the
// question that follows.
static void Enter(Tour& tour, const std::string& roomId) {
    SetOut(roomId);
    tour.Arrive("CommonPk", 40);
}

static void Vote(Tour& tour) {
    for (const char* card : {"up", "down", "up"}) {
        const std::string photo =
            std::string("UGUI/UGUIRoot/CommonPkView/CommonPk/pair/") + card + "/Image/Photo";
        tour.Wait(2);
        // The next pair may still be coming in, so the photo must be within reach of a touch, and
        // not just exist, before it is tapped.
        tour.Until([&] { return engine::Touch::CanReach(Node::FindInWorld(photo)).has_value(); },
                   "there is nothing to vote on");
        tour.Picture("vote");
        tour.Tap(photo);
        tour.Picture("voted");
        tour.Wait(1.5);
    }
}

// Chooses a part and puts the paint of that set on it.
static void Paint(Tour& tour, const std::string& thing, int part, const std::string& set) {
    // Choosing the part comes first, because the paints on offer are the ones for the chosen part.
    MarkOf(thing, part)->Tap();
    // Looks among the offers for one whose text begins with the name of the set. It is called
    // again at each use, so that no cell is kept from before the list was filled, and an empty
    // reference means not yet.
    auto cell = [&] {
        for (const auto& offer : Node::FindBehaviours<MatsSubItem>())
            if (offer->ThisNode().Find("text")->Get<engine::Label>()->Text().starts_with(set))
                return Ref<Node>(&offer->ThisNode());
        return Ref<Node>();
    };
    tour.Until([&] { return bool(cell()); }, "nobody offers " + set);
    tour.Wait(0.4);
    cell()->Find("ig")->Get<engine::Button>()->Click();
    // The paint is put on some time after the click. Leaving "Unchanged" is the sign that it has
    // come, so the part has to be unpainted before.
    tour.Until([&] { return MarkOf(thing, part)->isLabel() != LabelDataList::Unchanged; },
               set + " doesn't come");
    tour.Wait(0.5);
}

// The first thing with that id decides. The material is searched for the name as a part of it, so
// "candy_wood" is found within a longer text.
static bool Wears(const std::string& thing, const std::string& material) {
    for (const auto& element : Node::FindBehaviours<SceneElement>())
        if (element->buildsData && element->buildsData->id == thing)
            return std::string_view(element->buildsData->material).contains(material);
    return false;
}

// First without enough money.
static void Buy(Tour& tour) {
    const std::string path = "scene/sceneElementMappingBuy";
    auto button = [] {
        // Takes the first offer whose price button is active; a paint that is already theirs has
        // that button hidden.
        for (const auto& offer : Node::FindBehaviours<MatsSubItem>())
            if (auto found = offer->ThisNode().Find("Buy_BG"); found->IsActive())
                return found->Get<engine::Button>();
        throw Error("no paint is for sale");
    };
    MakeTrouble(path, "refuse=888886&times=1");
    // Kept for both tries: once bought, this button is inactive, and a new search would find
    // another paint's or throw.
    auto first = button();
    first->Click();
    tour.Picture("too-little-money");
    // After the refusal the paint must still be for sale. The refusal was for one call, so the
    // second click can buy it.
    tour.Expect(first->ThisNode().IsActive(), "it is theirs without money");
    tour.Wait(2);
    first->Click();
    tour.Until([&] { return !first->ThisNode().IsActive(); }, "it can't be bought");
    tour.Picture("bought");
}

// Saves the street, and goes into its room.
static std::string Save(Tour& tour) {
    tour.Tap(Page + "up/sure");
    tour.Picture("bill");
    tour.Tap(Page + "down/ju_BG/jstj");
    tour.Arrive("RelasePhotoView");
    tour.Picture("for-the-feed");
    tour.Tap("UGUI/UILayerPop/RelasePhotoView/RelasePhotoView/Top/Back");
    tour.Arrive(Question);
    tour.Picture("saved");
    tour.Tap(std::string(Question) + "/GB/Sure");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 40);
    // The id is read from the room she has got into, which also shows that saving made one; Milo
    // enters by it later.
    return RoomSync::GetInstance()->GetRoomData()->room_id;
}

static void Look(Tour& tour, const std::string& who) {
    // The third part was painted from the "Candy" set, and its material on the house shows that
    // the paint was saved with the room.
    tour.Until([] { return Wears("lane_house", "candy_wood"); }, who + " sees no painted door");
    tour.Wait(4);
    tour.Picture("as-" + who + "-sees-it");
    LeaveRoom(tour);
}

void TourPainting(Tour& tour) {
    SignInAsJuno(tour);
    Enter(tour, "lemon-lane");
    Vote(tour);
    tour.Arrive(Question);
    tour.Picture("question");
    tour.Tap(std::string(Question) + "/GB/Sure");
    tour.Arrive("CommonBuildScene");
    tour.Picture("street");
    Paint(tour, "lane_house", 1, "Lemonade");
    tour.Picture("lemonade");
    Paint(tour, "lane_house", 2, "First frost");
    tour.Picture("frost");
    Buy(tour);
    Paint(tour, "lane_house", 3, "Candy");
    const std::string room = Save(tour);
    Look(tour, "juno");
    // Somebody else looks too, since the painter alone might see what her own side still
    // remembers.
    SignInAs(tour, "Milo");
    EnterRoom(tour, room);
    Look(tour, "milo");
    Enter(tour, "lemon-lane"); // the street itself is as before
    Vote(tour);
    tour.Arrive(Question);
    tour.Wait(0.5);
    // Part 1 was painted "Lemonade" in the first round. Here it must be unchanged, because the
    // paint belongs to the saved room and not to the street.
    tour.Expect(MarkOf("lane_house", 1)->isLabel() == LabelDataList::Unchanged,
                "somebody else's paint is there");
    tour.Tap(std::string(Question) + "/GB/Cancel");
    tour.Arrive("UIHome11", 30);
}

// On looks and on films, upright, as the rankings open them.
void TourVotes(Tour& tour) {
    SignInAsJuno(tour);
    // The three messages differ in their text alone. The first leads to a question after the
    // votes, the second straight home, and the third to a question that is accepted and opens the
    // street.
    SendMessage(GameCustomEvent::CommonPK_VIEW, "1+true");
    Vote(tour);
    tour.Arrive(Question);
    tour.Picture("photo");
    tour.Tap(std::string(Question) + "/GB/Cancel");
    tour.Arrive("UIHome11", 30);
    tour.Wait(1);
    SendMessage(GameCustomEvent::CommonPK_VIEW, "2+true");
    Vote(tour);
    tour.Arrive("UIHome11", 30);
    tour.Wait(1);
    SendMessage(GameCustomEvent::CommonPK_VIEW, "0+true+0"); // a scene that is far from the street
    Vote(tour);
    tour.Arrive(Question);
    tour.Tap(std::string(Question) + "/GB/Sure");
    tour.Arrive("CommonBuildScene", 40);
    tour.Picture("street");
    // Goes back from the street without saving, which has to end at home as well.
    tour.Tap(Page + "up/return");
    tour.Arrive("UIHome11", 30);
}
