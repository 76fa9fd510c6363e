// The tour through photos and films of a room: somebody looks at herself, poses and takes a photo; then a film, which gets
// a part of a song. The server refuses the upload once; it is posted once, with the song.
#include "config/account/MainAccountData.h"
#include "engine/controls/ListView.h"
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "engine/video/VideoPlayer.h"
#include "media/RecordSaveVideoView.h"
#include "media/YoutuBeController.h"
#include "media/photo/PhotoGraphItem.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/recording/RecordMusicView.h"
#include "media/recording/RecordVideoManager.h"
#include "net/http/SharedCall.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static const std::string Taken = "UGUI/UILayerPop/SaveScenePhotoView/SaveScenePhotoView/";

// Chooses a tab and then an item of the list it shows. Both numbers count the children from 0, so
// (1, 3) is the second tab and its fourth item.
static void Choose(Tour& tour, int tab, int item) {
    auto choose = [&](const std::string& list, int index) {
        auto content = Node::FindInWorld("animationpan")->Find(list + "/Viewport/Content");
        // The child at `index` exists once there are more than `index` children, so for item 3 it
        // waits for four.
        tour.Until([&] { return content->ChildCount() > index; }, "nothing to choose comes");
        tour.Wait(0.7);
        auto cell = content->Child(index);
        // Some cells hold a button named "Choose" and others are the button themselves; the tap
        // goes to whichever there is.
        if (auto button = cell->Find("Choose"))
            cell = button;
        // A cell may lie outside the visible part of its list, where a tap wouldn't reach it.
        cell->GetAbove<engine::ScrollView>()->ScrollTo(*cell, engine::ScrollView::Bring::ToCentre);
        tour.Tap(cell);
        tour.Wait(0.7);
    };
    choose("Tabs", tab);
    auto list = Node::FindInWorld("animationpan")->Find("List")->Get<engine::ScrollView>();
    // The same list serves the tabs, and an earlier choice may have scrolled it. It is checked
    // after the tab and before the item, because choosing the item scrolls it again.
    tour.Expect(list->Offset().y < 1, "what there is to choose doesn't begin at its top");
    choose("List", item);
}

static void TakePhotos(Tour& tour) {
    tour.Tap("zipaibtn");
    tour.Picture("turning-round");
    tour.Wait(1);
    Choose(tour, 1, 3);
    tour.Wait(3);
    // The child at 3 is the one Choose() has just tapped; three seconds later, with the dance
    // going on, it must still be marked.
    tour.Expect(Node::FindInWorld("animationpan")
                    ->Find("List/Viewport/Content")
                    ->Child(3)
                    ->Get<PhotoGraphItem>()
                    ->IsChosen(),
                "the dance that goes on isn't marked");
    tour.Picture("looking-at-oneself");
    tour.Drag("m_RecordTouch", {150, 0});
    Choose(tour, 3, 2);
    tour.Picture("filter");
    Choose(tour, 4, 2);
    tour.Picture("sticker");
    tour.Tap("takebtn");
    tour.Arrive("SaveScenePhotoView");
    tour.Wait(1.5);
    tour.Picture("photo");
    // The photo's view is closed again, since the film later opens a view at the same path and
    // waits for its own.
    tour.Tap(Taken + "Close");
    tour.Tap("zipaibtn");
    tour.Wait(1.5);
    tour.Tap("hidepersonbtn");
    tour.Picture("alone");
    tour.Tap("hidepersonbtn");
}

// Films for the given seconds and returns with the view for saving open, which AddSong() and
// Post() work in. Making the film takes time after the stop, so this wait has a limit of its own,
// 60.
static void Film(Tour& tour, double seconds) {
    tour.Tap("recordbtn");
    tour.Wait(seconds);
    tour.Picture("filming");
    tour.Tap("stopbtn");
    tour.Until([] { return bool(RecordSaveVideoView::Instance()); }, "there is no film", 60);
    tour.Wait(1);
}

// Needs the view for saving that Film() leaves open, and comes back to it with the song chosen.
static void AddSong(Tour& tour) {
    const std::string songs = Taken + "musicview/";
    tour.Tap(Taken + "Do/Song");
    tour.Wait(1.5);
    tour.Picture("songs");
    auto list = Node::FindInWorld(songs + "Rest/Songs/rectmain")->Get<engine::ListView>();
    // The second row is tapped next, so one song isn't enough.
    tour.Until([&] { return list->Count() > 1; }, "there are no songs");
    tour.Tap(&list->Row(1)->ThisNode());
    tour.Until([] { return YoutuBeController::GetInstance()->IsPlaying(); }, "it isn't heard");
    tour.Wait(0.5);
    // Pulls both ends inwards, the left one by 300 and the right one by 200, so that a part from
    // the middle remains.
    tour.Drag(songs + "Rest/musicvbar/musiceditor/leftbar", {300, 0});
    tour.Drag(songs + "Rest/musicvbar/musiceditor/rightbar", {-200, 0});
    tour.Picture("part-of-a-song");
    tour.Tap(songs + "Rest/Foot/Use");
    // The songs go away only when the choice is done, and the player is asked after that: the song
    // must not be heard on its own any more.
    tour.Vanish(songs + "Rest", 30);
    tour.Expect(!YoutuBeController::GetInstance()->IsPlaying(), "the song goes on beside it");
    tour.Picture("film-with-song");
}

// Gives the user's own films whose text is exactly `text`, out of the first 20. A refused request
// counts as an answer with no films, so the caller's check of the number fails rather than the
// wait.
static List<Json> FilmsThatSay(Tour& tour, const std::string& text) {
    // Empty means that no answer has come yet; an empty list inside it means that none of the
    // films match.
    std::optional<List<Json>> found;
    SharedCall::Ask(PROTOCOLS::circlecircleMine, {{"page", 1}, {"pageSize", 20}, {"type", 2}},
                    Callback<Json>([&](const Json& reply) {
                        found.emplace();
                        for (const Json& post : reply["post_list"]["list"].Items())
                            if (post["content"].AsText() == text)
                                found->push_back(post);
                    }),
                    [&](const Json&) { found.emplace(); });
    tour.Until([&] { return found.has_value(); }, "one's films don't come");
    return *found;
}

// Posts the film that lies in the view for saving. The first upload is refused, the form must
// stay, and the second tap sends it without typing the words again.
static void Post(Tour& tour) {
    const std::string words = "A very small concert";
    tour.Tap(Taken + "Do/Post");
    tour.Arrive("RelasePhotoView");
    tour.Tap("photodesc");
    tour.Type(words);
    MakeTrouble("upload/uploadAlbum", "refuse=1&times=1");
    tour.Tap("Post");
    tour.Wait(2);
    tour.Picture("refused");
    tour.Expect(bool(RelasePhotoForm::Instance()), "the film is lost");
    tour.Tap("Post");
    tour.Until([] { return !RelasePhotoForm::Instance(); }, "it isn't posted");
    tour.Picture("posted");

    auto posts = FilmsThatSay(tour, words);
    // One post exactly: a refused upload must not leave a second one. The check also stands before
    // front(), which needs a post to be there.
    tour.Expect(posts.size() == 1, "it doesn't stand there once");
    // Plays the file the server hands out, not the one on the phone, so it shows what others would
    // get. The player sits on a node made for this and taken away at the end.
    auto player = Create<Node>("Check")->Add<engine::VideoPlayer>();
    player->SetAddress(MainAccountData::Instance()->cdn_url + "/album/" +
                       posts.front()["album_url"].AsText());
    player->Prepare();
    tour.Until([&] { return player->IsPrepared(); }, "the film can't be played");
    // Sound and length are known once the film is prepared, so they are read after the wait.
    tour.Expect(player->Info().hasSound, "the song isn't in the film");
    tour.Expect(player->Info().length > 0.1, "the film is empty");
    Destroy(&player->ThisNode());
}

void TourRecording(Tour& tour) {
    SignInAsJuno(tour);
    // Mia is in the room before the user enters, and stays until her Leave() at the end, so she is
    // there during the photos and the film.
    auto mia = Invite("Mia", "lantern-lake", {1, 0, 1});
    EnterRoom(tour, "lantern-lake");
    tour.Tap("recorabtn");
    tour.Arrive("RecordVideoView");
    tour.Picture("room");
    TakePhotos(tour);
    Film(tour, 0.2); // each picture takes its time without a graphics card
    tour.Picture("film");
    AddSong(tour);
    tour.Tap(Taken + "Do/Keep");
    tour.Picture("saved");
    Post(tour);
    // Posting must close the studio by itself. It is then opened a second time to see that its own
    // Close button does so too.
    tour.Expect(!RecordVideoManager::HasInstance(), "the studio is still there");
    tour.Tap("recorabtn");
    tour.Arrive("RecordVideoView");
    tour.Tap(Node::FindInWorld("maskpan")->FindDeep("Close"));
    tour.Until([] { return !RecordVideoManager::HasInstance(); }, "the studio doesn't close");
    tour.Arrive("UIBagEnterView"); // the camera gives back what it took away
    tour.Picture("room-again");
    mia->Leave();
    LeaveRoom(tour);
}
