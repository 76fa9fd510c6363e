// Juno and Milo pick songs at the same moment, and both are sung. One that isn't there is passed over.
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/SongQueue.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

#include <algorithm>

// Has two players queue a song each at the same moment, sing in turn and listen to one another,
// and then queues one that can't be loaded. Find gathers what a song needs into a Pick, Add puts
// it into the shared queue, and SingAll follows that queue on both sides until it is empty. Who
// sings first is read from the queue, not from two.isFirst.
static Ref<SongQueue> Songs() { return SongQueue::Of(ChatMusicPage::MusicA); }
static bool HasSongs(std::size_t count) { return Songs()->Songs().size() == count; }
// The empty queue is ruled out first, as front() needs an entry.
static bool Sings(const std::string& userId) {
    return !Songs()->Songs().empty() && Songs()->Songs().front().UserId == userId;
}

static bool Reads(std::string_view words) {
    return std::ranges::any_of(Node::FindBehaviours<engine::Label>(),
                               [&](const auto& label) { return label->Text().contains(words); });
}

static std::string WordsOnStage() {
    const auto& stage = *MusicSingMeshSet::currentMusicMeshSet;
    return stage->ThisNode().Parent()->FindDeep("middle")->Get<engine::Label>()->Text();
}

// Waits until the library exists and the voice has joined, because the return goes through the
// pointer.
static ZeGoSDKConfig& Library(Two& two) {
    auto voice = PersonalChatVoice::Instance();
    two.Expect("the voices of the room",
               [&] { return voice->zeGoSDKConfig && voice->zeGoSDKConfig->IsJoinVoice(); });
    return *voice->zeGoSDKConfig;
}

// Holds the three things that the queue takes for one song, so that a pick can be copied and
// altered before it is added.
struct Pick {
    Shared<SongDetailsStruct> song;
    Shared<PointSingInfo> info;
    std::string resource;
    void Add() const { Songs()->UpdataSingleData(song, info, resource); }
};
// Two answers follow one another: the search gives the song, and its song_id is needed to ask for
// the accompaniment.
static Pick Find(Two& two, const std::string& name) {
    Pick pick;
    auto& library = Library(two);
    library.CreatMusic({});
    library.SearchSong(name, 1, {3},
                       Callback<List<Shared<SongDetailsStruct>>>(
                           [&](const auto& songs) { pick.song = songs.front(); }));
    two.Expect(name + " is found", [&] { return bool(pick.song); });
    library.RequestAccompaniment(pick.song->song_id, SongQuality::Normal,
                                 Callback<Shared<PointSingInfo>, std::string, bool>(
                                     [&](const auto& info, const std::string& resource, bool) {
                                         pick.info = info;
                                         pick.resource = resource;
                                     }),
                                 true);
    two.Expect(name + " is here", [&] { return bool(pick.info); });
    return pick;
}

static void ToItsEnd(Two& two) {
    // Jumps to 3000 before the end, so nobody sits through the whole song: a duration of 200000
    // gives 197000. The subtraction is unsigned, so the song has to be longer than that. It must
    // also be playing already, which SingAll waits for.
    auto length = std::uint64_t(Songs()->Playing()->duration);
    PersonalChatVoice::Instance()->MediaPosition(length - 3000, {});
    two.Expect("its end", [] { return !Songs()->Playing(); }, 10);
}

// Both have picked one. Whoever isn't first listens to the other, and the other way round.
static void SingAll(Tour& tour, Two& two) {
    const std::string own = OwnId();
    two.Expect("both songs", [] { return HasSongs(2); });
    two.Live(2);
    // Both add at the same moment, so either may stand in front.
    const bool isFirst = Sings(own);
    two.Say(isFirst ? "sings first" : "is next");
    // The one in front goes through true, false and the other through false, true, so in each
    // round one sings and one listens.
    for (bool isTurn : {isFirst, !isFirst}) {
        if (isTurn) {
            two.Expect("is asked", Arrives("musicHnitSong"), 30);
            two.Live(1);
            tour.Tap("sureBt");
            two.Expect("the song plays", [] { return bool(Songs()->Playing()); });
            two.Live(8);
            tour.Snap("sings");
            ToItsEnd(two);
        } else {
            StandAt({two.isFirst ? 1.3f : -1.3f, 0, 0.6f}, 180);
            two.Expect("notes fly", Arrives("runsingfx"));
            two.Expect("words", [] { return !WordsOnStage().empty(); }, 30);
            two.Live(2);
            tour.Snap("listens");
            // After the first song the listener's own comes to the front; after the second the
            // queue is empty.
            two.Expect("it is over", [&] { return HasSongs(0) || Sings(own); }, 40);
        }
        // In the first round isTurn equals isFirst on both sides, true for the singer and false
        // for the listener, and in the second on neither. So both meet under the same name.
        two.Meet(isTurn == isFirst ? "the first song is over" : "the second song is over");
    }
}

void TourSingers(Tour& tour) {
    Two two(tour, "midnight-karaoke");
    const Pick pick = Find(two, two.isFirst ? "Lanterns" : "Raincoat");
    two.Meet("have chosen");
    pick.Add();
    SingAll(tour, two);

    if (!two.isFirst) {
        Pick lost = pick;
        // A new object, because pick and its copy share the old one, and a changed id would show
        // in both.
        lost.song = Create<SongDetailsStruct>();
        lost.song->song_id = "taken-down";
        lost.Add();
        two.Expect("the song isn't there", [] { return Reads("The music can't be loaded"); });
    }
    two.Expect("nobody waits for it", [] { return HasSongs(0); });
    two.Meet("without it");
}
