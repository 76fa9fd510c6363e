// The tour to a DJ booth: its pads, a sound of the list for one of them, a song, and the record that a finger turns.
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/singing/BoothSongs.h"
#include "games/singing/booth/DJFuncMono.h"
#include "games/singing/booth/DJMeshUIMono.h"
#include "games/singing/booth/DJPads.h"
#include "games/singing/picker/TopRankSongItem.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using engine::Touch;

const std::string Panel = "UGUI/UGUIRoot/DJFuncView/DJFuncView/Over/BgParent_rect/";

static void TapKeyboard(Tour& tour, const char* name) {
    // The keyboard is a thing in the room and not a button on the canvas, so its place is turned
    // into a pixel for the finger. The point lies 0.05 above the node.
    const Vector3 pixel = engine::Camera::Main()->WorldToScreen(
        Node::FindInWorld(name)->Position() + Vector3::Up * 0.05f);
    // With a number of its own this finger stays down when Touch::Up() lifts the one that presses.
    // It is lifted after the panel has opened, so the press has to work with two fingers on the
    // screen.
    constexpr int thumb = 2;
    Touch::Down({300, 240}, thumb); // another thumb stays on the stick meanwhile
    Touch::Down({pixel.x, pixel.y});
    tour.Wait(0.2);
    tour.Snap(std::string("pressed-") + name);
    Touch::Up();
    tour.Until(&DJFuncMono::IsOpen, std::string("nothing opens at ") + name);
    Touch::Up(thumb);
    tour.Wait(0.6);
}
static void Close(Tour& tour) {
    DJFuncMono::Instance->OnBlockClick();
    // Waiting matters for the next TapKeyboard: while the old panel is open, its test for IsOpen
    // would be met at once.
    tour.Until([] { return !DJFuncMono::IsOpen(); }, "the panel stays");
}

static void SetPad(Tour& tour) {
    tour.Tap(Panel + "TiaoYin_Canvas/Pads/B");
    tour.Tap(Panel + "TiaoYin_Canvas/Tabs/customEffect_but");
    tour.Tap(Panel + "TiaoYin_Canvas/Tabs/openScroll");
    tour.Wait(0.3);
    tour.Tap(Panel + "TiaoYin_Canvas/Pads/C");
    const auto sounds = Node::FindBehaviours<PreviewItem>();
    tour.Expect(sounds.size() == 16, "the list is another one");
    // Brings later sounds of the list into sight, since those at its start are on the pads
    // already.
    tour.Drag(Panel + "TiaoYin_Canvas/m_PreviewScrollView", {-1200, 0});
    tour.Wait(1);
    // Looks the label up anew at each call, so it tells what the pad shows at that moment.
    auto pad = [] {
        return Node::FindInWorld(Panel + "TiaoYin_Canvas/Pads/C/Name")
            ->Get<engine::Label>()
            ->Text();
    };
    const std::string before = pad();
    // Starts behind the first DJPads::Count sounds and goes on until the name of pad C changes.
    // The result of a tap is dropped on purpose: a sound out of sight can't be reached, and the
    // next one is tried. There is no wait between the taps, so the name has to change at once, or
    // further sounds would be tapped as well.
    for (std::size_t i = DJPads::Count; i < sounds.size() && pad() == before; ++i)
        (void)Touch::Tap(&sounds[i]->ThisNode()); // one that is in sight and on no pad
    tour.Wait(0.5);
    tour.Snap("own-pads");
    tour.Expect(pad() != before, "the pad keeps its sound");
    // The same button that opened the list closes it again.
    tour.Tap(Panel + "TiaoYin_Canvas/Tabs/openScroll");
}

static void PlaySong(Tour& tour) {
    tour.Tap(Panel + "Song/Buttons/selectSong");
    tour.Until([] { return !Node::FindBehaviours<TopRankSongItem>().empty(); },
               "there are no songs", 20);
    tour.Wait(1);
    tour.Snap("songs");
    tour.Tap(Node::FindBehaviours<TopRankSongItem>()[1]->ThisNode().FindDeep("AddSing"));
    tour.Until([] { return bool(BoothSongs::Get()->Playing()); }, "no song plays", 30);
    tour.Wait(4);
    tour.Snap("plays");
}

void TourBooth(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "70001");
    tour.Until([] { return bool(Node::FindBehaviour<DJMeshUIMono>()); }, "there is no booth");
    tour.Wait(2);
    tour.Snap("party");
    // The point is given in the booth's own space, so it stays in the same place at the booth
    // however that is turned in the room.
    StandAt(Node::FindBehaviour<DJMeshUIMono>()->ThisNode().PointToWorld({0, -1, 0.3f}), 0);
    tour.Wait(1);
    TapKeyboard(tour, "DJkeyboard2");
    tour.Snap("pads");
    SetPad(tour);
    Close(tour);
    TapKeyboard(tour, "DJkeyboard1");
    tour.Snap("effects");
    PlaySong(tour);
    // Turning the record mustn't end the song, so Playing is asked again a second later. Next then
    // has to end it, as one song was added and none follows.
    tour.Drag(Panel + "DragRect", {160, 0});
    tour.Wait(1);
    tour.Expect(bool(BoothSongs::Get()->Playing()), "the song is gone");
    tour.Tap(Panel + "Song/Buttons/Next");
    tour.Until([] { return !BoothSongs::Get()->Playing(); }, "it goes on");
    tour.Snap("over");
    Close(tour);
}
