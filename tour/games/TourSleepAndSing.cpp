// Two friends sing, in turns and from a list, and the phone of one sleeps meanwhile.
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/SongQueue.h"
#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongView.h"
#include "tour/games/SleepingPhone.h"

using Sight = SleepingPhone::Sight;
constexpr auto SecondsIn = &SleepingPhone::SecondsIn;

static std::string TextOf(const Node& above, const char* name) {
    return above.FindDeep(name)->Get<engine::Label>()->Text();
}
// The line that is sung, while it shows.
static std::string WordsOn(const ReadKRCFile& words) {
    const bool isSeen = engine::CanvasGroup::At(words.ThisNode()).alpha > 0.9f;
    return isSeen ? TextOf(words.ThisNode(), "txtMid") : "";
}

// -- In turns ----------------------------------------------------------------------------------------------------------

static Ref<RobSongMono> Turns() { return RobSongController::Instance->robSongView->Page(); }

static Sight AtTurns() {
    std::string seats;
    for (int seat = 1; seat <= 6; ++seat)
        seats += Turns()->UserOn(seat) + " ";
    return {Format("{0}: {1}: {2}", TextOf(Turns()->ThisNode(), "DurationRpund"), seats,
                   WordsOn(*Turns()->readKRCFile)),
            SecondsIn({{"QcText", ""}, {"gameStartTimeTishi", ""}})};
}

void TourSleepInTurns(Tour& tour) {
    SleepingPhone phone(tour, "singing-in-turns");
    Two& two = phone.two;
    tour.Arrive("RobSongView", 60);
    two.Meet("inside");
    tour.Tap(two.isFirst ? "Seat1" : "Seat4");
    two.Expect(
        "the game begins", [] { return RobSongController::Instance->robSongView->IsGameOn(); }, 60);
    two.Expect("a song", [] { return !WordsOn(*Turns()->readKRCFile).empty(); }, 60);
    phone.Sleep("song", SleepingPhone::Short, &AtTurns);
    two.Expect("counts down", [] { return bool(Node::FindInWorld("QCCanvas")); }, 90);
    phone.Sleep("grab", SleepingPhone::Short, &AtTurns);
    phone.Sleep("later", SleepingPhone::Long, &AtTurns);
    phone.GoHome();
}

// -- Karaoke -----------------------------------------------------------------------------------------------------------

static Ref<SongQueue> Songs() { return SongQueue::Of(ChatMusicPage::MusicA); }

// Who sings reads the words on the page, the others over the stage.
static Sight AtBar() {
    std::string list;
    for (const auto& song : Songs()->Songs())
        list += song.UserId + " ";
    auto stage = *MusicSingMeshSet::currentMusicMeshSet;
    const std::string words = Songs()->Playing() ? WordsOn(*SingDataMono::Instance->readKRCFile)
                                                 : TextOf(*stage->ThisNode().Parent(), "middle");
    return {list + ": " + words, {}};
}

void TourSleepAndSing(Tour& tour) {
    SleepingPhone phone(tour, "midnight-karaoke");
    Two& two = phone.two;
    tour.Arrive("PointSing", 60);
    for (bool isFirstsTurn : {true, false}) {
        const std::string whose = isFirstsTurn ? "Juno's song" : "Milo's song";
        two.Meet(whose);
        if (two.isFirst == isFirstsTurn) {
            tour.Tap("PointSing");
            tour.Arrive("AddSing");
            tour.Tap("AddSing");
            tour.Arrive("musicHnitSong", 30);
            tour.Tap("sureBt");
            two.Expect("the song plays", [] { return bool(Songs()->Playing()); });
        }
        two.Expect("there are words", [] { return !AtBar().facts.ends_with(": "); }, 30);
        phone.Sleep(whose, SleepingPhone::Short, &AtBar);
        phone.Sleep(whose + " on", SleepingPhone::Long, &AtBar);
        if (two.isFirst == isFirstsTurn && Songs()->Playing())
            tour.Tap("nextSing");
        two.Expect("it is over", [] { return Songs()->Songs().empty(); }, 30);
    }
    phone.GoHome();
}
