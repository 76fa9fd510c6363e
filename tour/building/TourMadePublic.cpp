// The tour from a private scene's page, where it is made public, into its room.
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "room/RoomSync.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// Creates a scene named Pond by calls to the server, makes it private, then publishes it through
// the personal page and walks into its room. Ask makes a plain return value of a call that answers
// later: it waits until the callback has filled the reply, and since failures are ignored, a
// refused call ends as "no answer". HasRoom polls through it, and PictureOf finds the scene on the
// page by its label, so the name given at creation must be the one looked for.
static Json Ask(Tour& tour, const std::string& path, const SharedCall::Form& form) {
    std::optional<Json> reply;
    SharedCall::Ask(path, form, Callback<Json>([&](const Json& answer) { reply = answer; }),
                    &SharedCall::Ignore);
    tour.Until([&] { return reply.has_value(); }, "no answer from " + path);
    return *reply;
}

// Some servers look at a scene before it gets a room.
static bool HasRoom(Tour& tour, const std::string& sceneId) {
    // Asks for the whole list anew at each call, so that polling sees the room as soon as the
    // server has given one.
    const Json scenes = Ask(tour, PROTOCOLS::userScene, {})["scene_list"]["list"];
    return std::ranges::any_of(scenes.Items(), [&](const Json& scene) {
        return scene["scene_id"] == sceneId && !scene["room_id"].AsText().empty();
    });
}

constexpr const char* Page = "UGUI/UGUIRoot/PersonalCenterView/PersonCenterView";

static Ref<Node> PictureOf(const std::string& name) {
    // Goes by the text of the label, not by position. Cells that are inactive, or whose Work is,
    // are passed over before their label is read, and an empty reference means that it isn't
    // listed yet.
    auto list = Node::FindInWorld(Page)->Find("inforpan/Works/List");
    for (const auto& row : list->Get<engine::ListView>()->Rows())
        for (Node* cell : row->ThisNode().Children())
            if (cell->IsActive() && cell->Find("Work")->IsActive() &&
                cell->Find("Work")->FindDeep("Source")->GetBelow<engine::Label>()->Text() == name)
                return cell->Find("Work/Picture");
    return {};
}

void TourMadePublic(Tour& tour) {
    const std::string preview = std::string(Page) + "/Preview/";
    SignInAsJuno(tour);
    const Json made = Ask(tour, PROTOCOLS::sceneMineCreate,
                          {{"scene_name", "Pond"},
                           {"type_id", 1},
                           {"type_sub_id", 1},
                           {"scene_x", 20},
                           {"scene_y", 20}});
    // Made private explicitly, so that publishing it further down has something to change.
    Ask(tour, PROTOCOLS::sceneMineOpen, {{"scene_id", made["scene_id"].AsText()}, {"public", 0}});
    SendMessage(GameCustomEvent::OPEN_PERSONCENTER_VIEW);
    tour.Arrive(Page);
    tour.Until([] { return bool(PictureOf("Pond")); }, "it isn't listed");
    tour.Tap(PictureOf("Pond"));
    tour.Tap(preview + "Foot/releasebtn");
    tour.Arrive("Publish");
    tour.Tap(preview + "releaseview/Box/pubview/Publish");
    tour.Wait(2);
    tour.Picture("public");
    // The button to enter is tapped after the server lists a room id for this scene; tapped
    // earlier, it could have no room to lead to.
    tour.Until([&] { return HasRoom(tour, made["scene_id"].AsText()); }, "it gets no room");
    tour.Tap(preview + "Foot/enter");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "the way in leads elsewhere",
               40);
    tour.Arrive("UIRefreshScene");
    tour.Wait(2);
    tour.Picture("walked-in");
    LeaveRoom(tour);
}
