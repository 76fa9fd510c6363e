// Juno tries another voice in the karaoke bar, looks for a song, sings it when it is her turn, and hears how well she did.
#include "chat/voice/PersonalChatVoice.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/input/Focus.h"
#include "engine/input/Touch.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/SongQueue.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/widgets/BackKey.h"

// Goes through an evening of karaoke: trying voices, browsing and searching songs, singing,
// changing the queue and reading the results. The queue is fetched anew at each call, so the waits
// see its present length and whether a song plays. The steps build on each other: the song added
// first is still playing while three more join it, and the counts expected later rest on that.
static Ref<SongQueue> Songs() { return SongQueue::Of(ChatMusicPage::MusicA); }

// The tap must come first, as it gives the field the focus that the next line relies on. Without
// the emptying, the second search would look for "xyzrain".
static void Search(Tour& tour, const char* words) {
    tour.Tap("SearchInput");
    engine::Focus::Current()->Get<engine::InputField>()->SetText("");
    tour.Type(words);
    tour.Tap("Nobody"); // a finger elsewhere ends the typing
}

// Rows count from 0. The button is looked up inside its row, because the other rows have buttons
// of the same name.
static void TapInRow(Tour& tour, const char* list, int index, const char* button) {
    auto row = Node::FindInWorld(list)->Get<engine::ListView>()->Row(index);
    tour.Tap(row->ThisNode().FindDeep(button));
    tour.Wait(0.3);
}

// A finger anywhere else closes the voices.
static void PressOn(Tour& tour, const char* name) {
    tour.Hold(name);
    tour.Wait(0.1);
    tour.Release();
}

void TourKaraoke(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "midnight-karaoke");
    tour.Arrive("PointSing");
    tour.Picture("room");
    tour.Tap("VoiceButton");
    tour.Tap("ParamAdjust");
    tour.Tap("Trybutton");
    tour.Picture("voice");
    PressOn(tour, "PointSing");
    tour.Arrive("AddSing");
    tour.Picture("songs");
    for (const char* kind : {"NewTop", "KTVButton"}) {
        tour.Tap(kind);
        tour.Arrive("AddSing");
    }
    tour.Picture("category");
    Search(tour, "xyz");
    tour.Arrive("Nothing");
    tour.Picture("nothing");
    Search(tour, "rain");
    tour.Arrive("AddSing");
    tour.Picture("found");

    tour.Tap("AddSing");
    tour.Arrive("musicHnitSong", 30);
    tour.Picture("turn");
    tour.Tap("sureBt");
    tour.Until([] { return bool(Songs()->Playing()); }, "nobody sings");
    // Moves the song on, instead of waiting through its beginning.
    PersonalChatVoice::Instance()->MediaPosition(15'000, {});
    tour.Wait(3);
    // Nobody really sings here, so three lines get their score straight through the callback.
    for (int line = 0; line < 3; ++line)
        SingDataMono::Instance->readKRCFile->callBackScore(75);
    tour.Wait(0.3);
    tour.Snap("sings");
    tour.Tap("VoiceButton");
    tour.Tap("PresetButton");
    tour.Picture("voices");
    BackKey::Button()->Click(); // a finger could meet somebody who dances there
    tour.Tap("PauseButton");
    tour.Picture("paused");
    tour.Tap("PointSing");
    tour.Arrive("AddSing");
    for (int i = 0; i < 3; ++i) {
        TapInRow(tour, "SongList", i, "AddSing");
        // The playing song counts too: after the first tap there are 2 songs, after the third 4.
        // Waiting each time keeps a slow answer from being mixed up with the next tap.
        tour.Until([&] { return Songs()->Songs().size() == std::size_t(i + 2); }, "it isn't added");
    }
    tour.Picture("queue");
    // Row 3 is the last of the four. Only the removal after it changes the count, from 4 to 3.
    TapInRow(tour, "SingList", 3, "StickButton");
    TapInRow(tour, "SingList", 2, "RemoveButton");
    tour.Until([] { return Songs()->Songs().size() == 3; }, "a song can't be taken back");
    tour.Picture("queue-changed");
    tour.Tap("CloseButton");
    tour.Tap("nextSing");
    tour.Arrive("musicProSettlementUI");
    tour.Picture("results");
    tour.Tap("Surebutton");
    LeaveRoom(tour);
    tour.Expect(!SingDataMono::Instance, "one could sing everywhere");
}
