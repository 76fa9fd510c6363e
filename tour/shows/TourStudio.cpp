// The tour through the studio: somebody else's show is performed with a song, in spite of a broken upload and a lost answer
// a take of it becomes a post, and that gets its film.
#include "config/GameDefine.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/files/Files.h"
#include "engine/sound/Microphone.h"
#include "engine/video/VideoReader.h"
#include "media/studio/PTKViewScene.h"
#include "net/http/SharedCall.h"
#include "social/feed/CircleData.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ui/dialogs/HintBillboard.h"

#include <complex>
#include <numbers>

// Takes another user's show from the server into the hall and on into the studio, records a take
// there with a made-up voice, and posts it. The voice is a steady tone, put in as the microphone
// before anything is opened, so that it can be found again in the finished film by its pitch. The
// take's upload is made to break first and is then repeated from the saving page. After the film
// is checked, the same way in leads to the animation maker and back home. The studio is looked up
// at each use, and its absence is the sign that the film is done.
static Ref<PTKViewScene> Studio() { return Node::FindBehaviour<PTKViewScene>(); }
// The path starts at the studio's own node, so the studio must be open.
static void Tap(Tour& tour, const std::string& path) {
    Maker::Tap(tour, Studio()->ThisNode().Find(path), path);
}

// The reply fills a local variable, so the wait must come before the return. Without a matching
// show it stays empty and the wait fails; of several matches the last is taken.
static void EnterHall(Tour& tour, const std::string& show) {
    Shared<CircleData> post;
    SharedCall::Ask(PROTOCOLS::circleShow, {}, Callback<Json>([&](const Json& reply) {
                        for (const Json& row : reply["post_list"]["list"].Items())
                            if (row["show_id"] == show)
                                post = engine::FromJson<CircleData>(row);
                    }),
                    &SharedCall::Ignore);
    tour.Until([&] { return bool(post); }, "there is no such show");
    SendMessage(GameCustomEvent::OPEN_DDTC, post);
}

static void EnterStudio(Tour& tour) {
    tour.Arrive("UIPTKEnter", 60);
    tour.Wait(3);
    Maker::Tap(tour, Node::FindInWorld("UIPTKEnter")->Find("bg/PTK"), "the way into the studio");
    // More than one performer and a tick past 0 are asked for, so the show is there and has begun,
    // not just its page.
    tour.Until([] { return Studio() && Studio()->aniCtrs.size() > 1 && Studio()->LastTick() > 0; },
               "nobody comes into the studio", 60);
    tour.Wait(2);
}

// Expects an upload that is set to break. The buttons appear when it has failed, and the tap on
// one of them sends the take again.
static void Save(Tour& tour) {
    tour.Until([] { return Studio()->ThisNode().Find("SavePage/Box/Buttons")->IsActive(); },
               "a broken link doesn't end the saving", 60);
    tour.Picture("not-sent");
    Tap(tour, "SavePage/Box/Buttons/Again");
}

// The user's song.
class Whistle : public engine::MicrophoneDevice {
public:
    // A tone of 617 turns a second at 48000 samples a second: about 0.081 radians for each sample,
    // or a full turn in some 78 samples.
    static constexpr double Turn = 2 * std::numbers::pi * 617 / 48000; // radians for each sample

    // Adds as many samples as the clock has made due. Half a second after the start 24000 are due;
    // if 23000 were given before, 1000 are added. The count runs on over the calls, so the tone
    // has no jumps where two reads meet, which would blur its pitch.
    void Read(std::vector<float>& samples) override {
        for (auto due = long((Clock::SinceStart() - start_) * 48000); count_ < due; ++count_)
            samples.push_back(0.3f * float(std::sin(Turn * double(count_))));
    }

private:
    double start_ = Clock::SinceStart();
    long count_ = 0;
};

// The newest one in the album.
static void CheckFilm(Tour& tour) {
    const std::string album = GameDefine::SetDataPath() + "album/";
    // Each further film replaces the one before, so the last in the order of the listing is
    // checked. Without any, the name stays empty.
    std::string file;
    for (const std::string& name : engine::Files::List(album))
        if (name.ends_with(".mp4"))
            file = album + name;
    // The reader takes a flag for stopping; here it stays false, so the film is read to its end.
    const std::atomic<bool> isStopped = false;
    auto film = engine::VideoReader::Open(file, isStopped);
    tour.Expect(film.has_value(), "there is no film");
    tour.Expect((*film)->Info().length > 3, "the film is short");
    engine::VideoSound sound;
    float loudest = 0;
    double heard = 0;
    std::complex<double> whistle;
    long frames = 0;
    // The time is noted after each successful read, so at the end it is that of the last piece of
    // sound.
    for (; (*film)->Read(sound); heard = sound.time)
        for (std::size_t i = 0; i < sound.samples.size(); i += 2, ++frames) {
            loudest = std::max(loudest, sound.samples[i]);
            // Turning each sample along with the whistle makes its share add up, while other
            // pitches mostly cancel out. A tone of strength 0.3 sums to about 0.15 for each frame.
            // This holds if the film's sound has 48000 frames a second too.
            whistle += double(sound.samples[i]) * std::polar(1.0, Whistle::Turn * double(frames));
        }
    // Twice the sum's size by frames gives the tone's strength back, 0.3 if it were unchanged;
    // 0.05 leaves room for mixing and packing. The size doesn't depend on when the whistle began.
    tour.Expect(2 * std::abs(whistle) / double(frames) > 0.05, "the user isn't heard in the film");
    // The whistle peaks at 0.3 as it is read, so a louder sample points to the song beside it.
    tour.Expect(loudest > 0.4f, "the song isn't heard in the film");
    tour.Expect(std::abs(heard - (*film)->Info().length) < 0.1, "its sound is shorter");
}

void TourStudio(Tour& tour) {
    engine::Microphone::Use([](int) { return std::make_unique<Whistle>(); });
    SignInAsJuno(tour);
    EnterHall(tour, "pancake-serenade");
    EnterStudio(tour);
    tour.Picture("studio");
    // The number before the tap, as the show decides how many there are.
    const auto cast = Studio()->aniCtrs.size();
    Tap(tour, "top/List/PlayerAddItem");
    tour.Until([=] { return Studio()->aniCtrs.size() > cast; }, "nobody else comes");
    Tap(tour, "top/Play");
    tour.Wait(2);
    tour.Expect(Studio()->keyMoveTime > 0, "the show doesn't run");
    tour.Picture("plays");
    Tap(tour, "top/Pause");

    Tap(tour, "Bottom/middle/Tabs/AniChangeBtn");
    tour.Picture("moves");
    Tap(tour, "Bottom/Controls/Music");
    tour.Arrive("UIPTKMusic");
    tour.Wait(1.5);
    tour.Picture("songs");
    Maker::Tap(tour, Node::FindInWorld("UIPTKMusic")->FindDeep("UseBtn", Inactive::Skip), "a song");
    tour.Wait(3);
    Tap(tour, "top/Play");
    tour.Wait(6);
    tour.Picture("words");
    Tap(tour, "top/Pause");

    Tap(tour, "Bottom/middle/Tabs/TuiJianScene");
    tour.Wait(1);
    auto places = Studio()->ThisNode().Find("Bottom/middle/Lists/Places")->Get<engine::ListView>();
    Maker::Tap(tour, &places->Row(1)->ThisNode(), "a place");
    tour.Vanish("PTK/Set", 60);
    tour.Wait(3);
    tour.Picture("elsewhere");

    // Set before the recording starts, so it is in force when the take is sent.
    MakeTrouble("upload/uploadShow", "break=1&times=3");
    Tap(tour, "Bottom/Controls/StartLuZhi");
    // Four seconds of singing are why the check of the film can ask for more than three.
    tour.Wait(4);
    tour.Picture("take");
    Tap(tour, "Stop/EndLuZhi");
    Save(tour);
    tour.Arrive("PostVideoForm2", 60);
    tour.Picture("post");

    auto form = Node::FindInWorld("PostVideoForm2");
    form->GetBelow<engine::InputField>()->SetText("My first song");
    Maker::Tap(tour, form->Find("Foot/Post"), "Post");
    tour.Wait(2);
    tour.Picture("a-film");
    Maker::Tap(tour, Node::FindBehaviour<HintBillboard>()->ThisNode().FindDeep("Sure"), "Sure");
    tour.Wait(2);
    tour.Picture("filming");
    // The studio closes when the film is done, so the album is looked at after this and not
    // before.
    tour.Until([] { return !Studio(); }, "the film doesn't arrive", 200);
    tour.Wait(3);
    tour.Picture("posted");
    CheckFilm(tour);

    // On to the animation maker, and back to where the user was.
    EnterHall(tour, "pancake-serenade");
    EnterStudio(tour);
    Tap(tour, "Bottom/middle/Tabs/AniChangeBtn");
    tour.Wait(0.5);
    Tap(tour, "Bottom/middle/Lists/AniChangeView/Viewport/Content/EnterAniMaker");
    // The stage is tested first, as there is none until the maker opens; then both people of the
    // show must have come along.
    tour.Until([] { return Maker::Stage() && Maker::Stage()->aniManagerList.size() == 2; },
               "the maker doesn't open with the show", 60);
    tour.Wait(3);
    tour.Picture("in-the-maker");
    Maker::Tap(tour, "Panels/Top/BackBtn");
    Maker::Tap(tour, "SaveAndRelease/Box/Buttons/Leave");
    tour.Until([] { return !Maker::Stage(); }, "the stage stays");
    tour.Arrive("UIHome11");
    tour.Wait(2);
    tour.Picture("back");
}
