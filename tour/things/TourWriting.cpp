// The tour to the boards of the workshop: a text that everybody reads, a picture to colour, and a wall with pictures of
// other rooms. Mia writes and colours, too, and leaves before the user comes back.
#include "assets/cache/ResourceManager.h"
#include "components/boards/colouring/PictureArea.h"
#include "components/boards/colouring/PictureColoringComponet.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/draw/Renderer.h"
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "home/placed/MessagePanObject.h"
#include "home/placed/PhotoWallObject.h"
#include "home/placed/PointBtnBar.h"
#include "net/http/PROTOCOLS.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

using engine::Touch;

// Steps before it and taps its icon.
static void Use(Tour& tour, const Ref<SceneElement>& board) {
    Node& node = board->ThisNode();
    // Before the board in its own space and turned towards it, so it works for a board at any
    // angle.
    StandAt(node.PointToWorld({0, 0, 1.6f}), node.Angles().y + 180);
    TapIcon(tour, board);
}

static std::string Text(const Ref<SceneElement>& board) {
    auto label = board->ThisNode().FindDeep("pm")->GetBelow<engine::Label>();
    // A board without a label reads as empty, so a wait for a certain text simply goes on.
    return label ? label->Text() : "";
}

// Somebody has coloured it: until then its surface shows the lines that belong to the model.
static bool HasPicture(const Ref<SceneElement>& easel) {
    auto surface = easel->ThisNode().FindDeep("pm")->GetBelow<engine::Renderer>();
    auto shown = surface->GetMaterial()->GetTexture("_BaseMap");
    // Looks for the texture among those the ResourceManager has loaded. The lines that come with
    // the model aren't there, so an easel nobody has coloured gives false.
    return std::ranges::any_of(ResourceManager::GetInstance()->texturedic(),
                               [&](const auto& known) { return known.second == shown; });
}

static void Write(Tour& tour, const std::string& text) {
    tour.Arrive("issue_but");
    tour.Tap("clearContent_but");
    // This first text is meant to be turned down. The page has to stay open after it, as the
    // second text is typed into the same field, which is cleared so that the two don't run
    // together.
    tour.Type("shit happens");
    tour.Tap("issue_but");
    tour.Wait(0.6);
    tour.Snap("refused");
    tour.Tap("clearContent_but");
    tour.Type(text);
    tour.Tap("issue_but");
}

static void TapPicture(const Ref<PictureColoringComponet>& page, float x, float y) {
    Node& picture = page->GetPictureColor()->ThisNode();
    Rect area = picture.Rectangle().Area();
    Vector2 pixel =
        engine::Canvas::ToPixel(picture, {area.x + x * area.width, area.y + y * area.height});
    Touch::Down(pixel);
    Touch::Up();
}

static void ColourPicture(Tour& tour) {
    Use(tour, FindThing(tour, ComponentClass::PictureColoringSave));
    Ref<PictureColoringComponet> page;
    tour.Until(
        [&] {
            page = PictureColoringComponet::Instance();
            // The page may be there before its picture is, and taps on it would then have nothing
            // to fill.
            return page && page->GetPictureColor()->Texture();
        },
        "there is nothing to colour");
    tour.Wait(0.6);
    const std::tuple<float, float, Colour> taps[] = {{0.4f, 0.5f, {0.31f, 0.53f, 0.94f, 1}},
                                                     {0.84f, 0.81f, {1, 0.8f, 0.3f, 1}},
                                                     {0.5f, 0.9f, {0.61f, 0.8f, 1, 1}},
                                                     {0.5f, 0.05f, {0.07f, 0.56f, 0.56f, 1}}};
    for (const auto& [x, y, colour] : taps) {
        // The colour has to be chosen first, since a tap fills with the one that is set.
        page->SetColor(colour);
        TapPicture(page, x, y);
    }
    // Four taps have to leave four coloured regions, so a tap that misses or does nothing is
    // noticed.
    tour.Expect(page->GetLevelSaveData(page->activeLevelData->id)->coloredRegions.size() == 4,
                "taps don't fill");
    tour.Snap("coloured");
    tour.Tap("m_SureButton");
    // The Ref turns empty when the page is closed, although it is still held here.
    tour.Until([&] { return !page; }, "the page stays");
    tour.Arrive("SaveScenePhotoView");
    tour.Wait(0.5);
    tour.Tap("UGUI/UILayerPop/SaveScenePhotoView/SaveScenePhotoView/Close");
    tour.Wait(0.5);
}

// A message for whoever comes by.
static void LeaveMessage(Tour& tour) {
    tour.Until([] { return bool(Node::FindBehaviour<MessagePanObject>()); }, "there is no board");
    Ref<Node> board = &Node::FindBehaviour<MessagePanObject>()->ThisNode();
    StandAt(board->PointToWorld({1, 0, 2}), board->Angles().y + 180);
    tour.Wait(0.5);
    auto bars = Node::FindInWorld("UGUI/UILayerPop")->GetAllBelow<Mox_HL::PointBtnBar>();
    // Two buttons, in this order: the first opens the field for a new message, the last one shows
    // all messages.
    tour.Expect(bars.size() == 2, "it has no buttons");
    tour.Tap(&bars.front()->ThisNode());
    tour.Arrive("inputpan");
    tour.Type("The tea here is very good");
    tour.Wait(0.3);
    tour.Snap("new-message");
    tour.Tap("editorbtn");
    tour.Until([] { return !Node::FindInWorld("inputpan"); }, "the message isn't taken");
    auto counts = [&] {
        // Counts on a board that had no message before. The label has to end in ": 1"; ": 2" or ":
        // 11" would not do.
        return board->FindDeep("message_count")->GetBelow<engine::Label>()->Text().ends_with(": 1");
    };
    tour.Until(counts, "the board doesn't show it");
    tour.Snap("message-left");
    tour.Tap(&bars.back()->ThisNode());
    tour.Arrive("messagepan");
    tour.Wait(0.6);
    tour.Snap("all-messages");
    tour.Tap("closebtn");
}

// In one's own place, a photo of one's own.
static void HangPhoto(Tour& tour) {
    EnterRoom(tour, "home-" + OwnId());
    tour.Until([] { return bool(Node::FindBehaviour<Mox_HL::PhotoWallObject>()); },
               "there is no wall");
    Ref<Node> wall = &Node::FindBehaviour<Mox_HL::PhotoWallObject>()->ThisNode();
    StandAt(wall->PointToWorld({1.6f, 0, 2}), wall->Angles().y + 180);
    tour.Wait(0.5);
    // Stands in for the choice of a picture on the device, and has to be set before the tap that
    // asks for one.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/scenes/rooftop.webp";
    tour.Tap(&Node::FindInWorld("UGUI/UILayerPop")->GetBelow<Mox_HL::PointBtnBar>()->ThisNode());
    tour.Arrive("finishbtn");
    tour.Wait(0.4);
    tour.Snap("fitting");
    tour.Tap("finishbtn");
    tour.Until([] { return !Node::FindInWorld("finishbtn"); }, "the photo isn't taken");
    tour.Wait(1);
    tour.Snap("hangs");
    LeaveRoom(tour);
}

void TourWriting(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "workshop");
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter("workshop");
    auto board = FindThing(tour, ComponentClass::WriteCharSave);
    Use(tour, board);
    Write(tour, "Painting class at five, bring a friend");
    tour.Expect(Text(board) == "Painting class at five, bring a friend", "the board is empty");
    tour.Expect(IsFree(), "the board holds on to the user");
    // Her own text doesn't close the board: its icon has to come back, so that it can be used
    // again.
    tour.Until([&] { return IsOffered(board); }, "one can't write again");
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    Protos::WriteCharClient answer;
    answer.Userid = mia->id;
    answer.Guid = board->guid;
    answer.Content = "See you there. Mia";
    mia->Share("WriteCharClient", answer);
    // The board holds one text, so Mia's has to take the place of the one the user has just
    // written.
    tour.Until([&] { return Text(board) == answer.Content; }, "Mia's text doesn't come");
    tour.Snap("answered");
    // The first easel is the user's and the second one Mia's, so neither picture covers the other
    // and both can be looked for later.
    auto easels = SceneElement::WithComponent(ComponentClass::PictureColoringSave);
    Protos::DrawPointClient picture; // hers, on the second easel
    picture.Userid = mia->id;
    picture.Guid = easels.at(1)->guid;
    picture.Type = 1;
    picture.Path = "rooms/treetop-cinema.webp";
    mia->Share("DrawPointClient", picture);
    tour.Until([&] { return HasPicture(easels.at(1)); }, "Mia's picture doesn't come");
    ColourPicture(tour);
    tour.Until([&] { return HasPicture(easels.at(0)); }, "the easel doesn't show the picture");
    // The other direction: what the user has coloured has to reach Mia, not just the user's own
    // easel.
    tour.Until([&] { return mia->heard.contains("DrawPointClient"); }, "Mia doesn't see it");
    LeaveRoom(tour);
    EnterRoom(tour, "workshop"); // where Mia is alone meanwhile
    // Board and easels are fetched again, because those from before belong to the visit that has
    // ended. What they show now has to come from the room, as nobody sends it a second time.
    board = FindThing(tour, ComponentClass::WriteCharSave);
    tour.Until([&] { return Text(board) == answer.Content; }, "the text is forgotten");
    easels = SceneElement::WithComponent(ComponentClass::PictureColoringSave);
    tour.Until([&] { return HasPicture(easels.at(0)) && HasPicture(easels.at(1)); },
               "the pictures are forgotten");
    Node& easel = easels.at(0)->ThisNode();
    StandAt(easel.PointToWorld({0.9f, 0, 2}), easel.Angles().y + 180);
    tour.Wait(0.5);
    tour.Snap("later");
    auto wall = FindThing(tour, ComponentClass::PictureCollectSave);
    StandAt(wall->ThisNode().PointToWorld({1.9f, 0, 2.5f}), wall->ThisNode().Angles().y + 180);
    tour.Wait(0.5);
    tour.Snap("photos");
    LeaveMessage(tour);
    // Mia goes before the photo is hung, as that happens in the user's own home. HangPhoto enters
    // it straight from here and leaves it at the end.
    mia->Leave();
    HangPhoto(tour);
}
