// Juno throws a letter into the sea and walks off. Milo walks about meanwhile, finds it, and answers.
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "engine/files/Content.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/web/WebRequest.h"
#include "net/http/SharedCall.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "social/bottles/DriftBottleController.h"
#include "social/bottles/DriftBottleThrow.h"
#include "social/bottles/DriftBottleView.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

using engine::Touch;

namespace {

constexpr const char *Words = "What do you see from your window?", *Answer = "A goat on a bus";

// Hands out the controller's own list by reference, not a copy. The iterators found further down
// are compared with Bottles().end() and so hold good only while the controller leaves that list as
// it is.
const std::vector<DriftBottleController::Bottle>& Bottles() {
    return DriftBottleController::GetInstance()->Bottles();
}
// A bottle counts once it has both its thing in the world and its letter. all_of is also true for
// an empty list.
bool HaveCome() {
    return std::ranges::all_of(Bottles(), [](const auto& one) { return one.thing && one.letter; });
}
Ref<Node> Page() { return Node::FindInWorld("UIDriftBottle"); }

// With a thumb on the stick, back to the beach.
void WalkOff(Two& two, double seconds) {
    // The way is the straight line between where she or he stood before and after, so the place
    // has to be read before the stick is touched.
    Vector3 before = Place();
    HoldStick({0, -90});
    two.Live(seconds);
    // The thumb has to come off before the end is measured, and the half second after it lets the
    // walk run out.
    Touch::Up();
    two.Live(0.5);
    float way = (Place() - before).Length();
    two.Expect(Format("walks while the bottle flies, {0} m", way), way > 0.5f);
}

// Some are empty. Those may lie behind others, or beside the picture.
void LookForEmpty(Two& two) {
    // Turns the view a little every tenth of a second until a place to write shows up. With 60
    // turns at most this gives up after about six seconds.
    for (int i = 0; i < 60 && !Node::FindInWorld("BottleWrite"); ++i, two.Live(0.1))
        Watcher::Dispatch(MessageTypes::camerahandle, 13.f, 0.f);
    // Ends with a movement of zero and a short rest, so that the caller's tap on BottleWrite meets
    // a picture that stands still.
    Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
    two.Live(0.2);
}

// Serves both the first letter and the answer, since both are written in the same field. It sends
// nothing: the caller taps Throw or Send afterwards.
void Write(Tour& tour, Two& two, const char* words) {
    const std::string letter = "UGUI/UILayerPop/DriftBottleView/UIDriftBottle/Letters/Write/";
    two.Live(0.5);
    tour.Tap(letter + "Words");
    tour.Type(words);
    two.Live(0.5);
}

void AddPhoto(Tour& tour, Two& two) {
    bool isThere = false;
    // Puts a picture into the album first, so that there is one to choose. The reply sets isThere,
    // which the next line waits for.
    WebManager::GetInstance()->UploadFileImage(
        PROTOCOLS::uploaduploadAlbum, "lantern-lake",
        engine::Content::Read("pictures/rooms/lantern-lake.webp").value(),
        [&](const Json&) { isThere = true; }, {}, "image");
    two.Expect("a photo in the album", [&] { return isThere; });
    tour.Tap("UGUI/UILayerPop/DriftBottleView/UIDriftBottle/Letters/Write/Photo/Change");
    // Without the album there is nothing to tap. The letter then goes on its way without a photo,
    // and the tour continues.
    if (!two.Expect("the album", Arrives("Photo1")))
        return;
    two.Live(0.5);
    tour.Tap("Photo1");
    tour.Tap("UGUI/UILayerPop/PhotoVideoView/UIPhotoVideo/Foot/Done");
    two.Live(1);
}

} // namespace

void TourBottle(Tour& tour) {
    // Both clients run this same function and isFirst chooses the part: Juno is the first. Each
    // Meet is reached by both under the same words and in the same order, which keeps the two in
    // step.
    Two two(tour, "bottle-beach");
    const std::string letters = "UGUI/UILayerPop/DriftBottleView/UIDriftBottle/Letters/";
    constexpr Vector3 end{0, 0.1f, -4};
    two.isFirst ? StandAt(end, 180) : StandAt({1.7f, 0.1f, 1}, 210);
    two.Live(1);
    // Milo skips the waiting here because isFirst is asked first. If no bottles come, Juno leaves
    // out the writing but still gets to the Meet below.
    if (two.isFirst && two.Expect("bottles come", &HaveCome)) {
        two.Live(1.5);
        tour.Snap("ashore");
        LookForEmpty(two);
        tour.Tap("BottleWrite");
        Write(tour, two, Words);
        AddPhoto(tour, two);
        tour.Snap("writing");
    }
    two.Meet("it is written");
    if (two.isFirst) {
        // Asks the server to refuse the throw one time. SendAndWait makes sure that the request is
        // through before Throw is tapped.
        engine::WebRequest::Make("POST",
                                 engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") +
                                     PROTOCOLS::bottle_bottleThrow,
                                 "refuse=1&times=1", "application/x-www-form-urlencoded")
            ->SendAndWait();
        tour.Tap(letters + "Write/Throw");
        two.Live(1.5);
        tour.Snap("refused");
        // The same button once more: the one refusal is used up by the first tap, so this one
        // throws the letter.
        tour.Tap(letters + "Write/Throw");
        two.Live(1.5);
        tour.Snap("throwing");
        two.Live(2);
        WalkOff(two, 1.5);
        two.Expect("the bottles sink", [] { return !Page(); });
        StandAt({2, 0.1f, 1}, 0);
    } else {
        two.Expect("sees the throw", [] { return bool(Node::FindBehaviour<DriftBottleThrow>()); });
        two.Live(1.2);
        tour.Snap("sees-it");
        WalkOff(two, 1);
    }
    two.Meet("it is at sea");

    if (!two.isFirst) {
        StandAt(end, 180);
        two.Expect("bottles come", &HaveCome);
        two.Live(1.5);
        tour.Snap("found");
        // Milo knows Juno's letter by its words, which both clients share as a constant.
        auto mine = std::ranges::find_if(Bottles(), [](const auto& one) {
            return one.letter && std::string(one.letter->content) == Words;
        });
        // The list has been read already, so a tenth of a second is enough. The answer also guards
        // the use of mine below, which may be the end of the list.
        if (two.Expect("it is among them", [&] { return mine != Bottles().end(); }, 0.1)) {
            auto page = Page()->Get<UIDriftBottle>();
            page->Read(mine->letter);
            two.Live(1);
            tour.Snap("reading");
            tour.Tap(letters + "Read/Answer");
            Write(tour, two, Answer);
            tour.Snap("answering");
            tour.Tap(letters + "Write/Answer/Send");
            two.Live(1);
            tour.Snap("answered");
        }
    }
    two.Meet("it is answered");
    if (two.isFirst) {
        // Starts empty and is filled by the reply, so the check below waits for it. It looks for
        // the answer in the reply's plain text and needs no knowledge of how the list is built.
        std::string read;
        SharedCall::Ask(PROTOCOLS::message_messageStrangerList, {{"page", 1}, {"pageSize", 20}},
                        Callback<Json>([&](const Json& reply) { read = reply.Write(); }),
                        &SharedCall::Ignore);
        two.Expect("the answer came", [&] { return read.contains(Answer); });
    }
    two.Meet("it was read");

    auto other = std::ranges::find_if(
        Bottles(), [](const auto& one) { return one.letter && one.letter->HasLetter(); });
    // Answers in a chat, which leads out of the room.
    if (!two.isFirst && other != Bottles().end()) {
        Page()->Get<UIDriftBottle>()->Write(other->letter);
        two.Live(0.5);
        tour.Tap(letters + "Write/Answer/Chat");
        two.Expect("the chat", Arrives("UIMyMessHaoYou"), 15);
        two.Live(1);
        tour.Snap("chat");
    }
    two.Meet("the end");
}
