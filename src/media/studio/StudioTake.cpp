/*
 * Records a performance and brings it step by step to a post with a film. During the take,
 * PerFrame moves the studio by the clock while the voice is collected in sound_; EndLuZhi then
 * calls Go. Go looks at saved_ for the first result still missing and starts that step, which
 * stores its result and calls Go again. A failed step stores nothing, so another Go repeats it.
 * The film is made only after the post: the show is played again from startKeyTime, one tick for
 * each picture.
 */
#include "media/studio/StudioTake.h"

#include "animaker/stage/ShowUpload.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Progress.h"
#include "engine/controls/TimeRing.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/ui/Label.h"
#include "engine/video/SoundWriter.h"
#include "media/RecordManager.h"
#include "media/studio/PTKViewScene.h"
#include "media/studio/StudioSong.h"
#include "media/studio/TakeSound.h"
#include "media/studio/UIPostVideoControl.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(StudioTake, Behaviour, FIELDS(Stop, SavePage, Buttons, LuZhiTime, saveProgress, Bar),
         METHODS(StartLuZhi, EndLuZhi, Go, GiveUp))

constexpr int Rate = ShowFilm::Rate; // ticks a second: each becomes a picture
static constexpr const char *Making = "快速保存中...", *Sending = "正在提交中...";

void StudioTake::Created() {
    studio_ = ThisNode().GetAbove<PTKViewScene>();
    upload_ = ThisNode().Add<ShowUpload>();
    upload_->progress.Add({this, [this](float part) { ShowProgress(Sending, part); }});
    studio_->Song()->heard.Add({this, &StudioTake::Hear});
    studio_->Song()->ended.Add({this, &StudioTake::EndLuZhi});
}

void StudioTake::Destroyed() {
    if (!filming_)
        return;
    // Ends the film before the recording is stopped, as EndFilm does. The callback holds no
    // `this`, because the file may arrive when this object is gone.
    filming_.reset(); // the film isn't finished: nobody needs it
    RecordManager::GetInstance()->StopRecording(
        Callback<std::string>([](const std::string& file) { engine::Files::RemoveFile(file); }));
}

// -- The take ------------------------------------------------------------------------------------------------------

void StudioTake::StartLuZhi() {
    // isAsking_ is set only if the first two are false, and stays set until Recording is called. A
    // second tap while the permission is being asked for does nothing, nor does one while a take
    // is still being saved.
    if (isSave || saved_ || std::exchange(isAsking_, true))
        return;
    studio_->Song()->Stop();
    studio_->Song()->OpenMicrophone({this, &StudioTake::Recording});
}

void StudioTake::Recording(const bool& sings) {
    isAsking_ = false;
    // The take goes on without a voice; the user is only told what will be heard instead.
    if (!sings)
        Toast(studio_->Song()->CanPlay() ? "麦克风没有打开，这次只录歌曲"
                                         : "麦克风没有打开，这次没有声音");
    studio_->ShowPanels(PTKTyple::Recording);
    Stop->SetActive(true);
    startKeyTime = studio_->keyMoveTime;
    ran_ = 0;
    recordingTime = 0;
    isSave = true;
    // An empty record makes Go begin at its first step.
    saved_.emplace();
    RecordManager::GetInstance()->StartScreenShoot(
        studio_->MainCamera(), Callback<std::string>(this, [this](const std::string& jpeg) {
            // The picture comes later, perhaps after GiveUp has thrown the take away.
            if (saved_)
                saved_->cover = jpeg;
        }));
    // The sound counts in seconds, the show in ticks: if Rate were 30, tick 90 would be second 3.
    sound_ = studio_->Song()->BeginTake(sings, startKeyTime / double(Rate), studio_->LastTick());
}

void StudioTake::Hear(const std::string& samples) {
    if (isSave)
        sound_->AddVoice(samples, ran_);
}

void StudioTake::SetEndLuZhiValue(float part) { LuZhiTime->SetValue(part); }

void StudioTake::PerFrame() {
    // While filming, the number of pictures sets the time, not the clock. A slow phone makes the
    // filming longer but leaves no gaps in the film.
    if (filming_)
        return studio_->KeyMove(studio_->TickAfter(startKeyTime, filming_->Pictures()));
    if (!isSave)
        return;
    ran_ += Clock::RealFrameTime();
    constexpr int Last = Longest * Rate;
    // Worked out anew from the whole time, so uneven frames don't add up to an error: 2.5 seconds
    // at a Rate of 30 are tick 75. The limit also lets the test for Last below hit exactly, even
    // when a long frame jumps past it.
    recordingTime = std::min(int(ran_ * Rate), Last);
    SetEndLuZhiValue(float(recordingTime) / Last);
    studio_->KeyMove(studio_->TickAfter(startKeyTime, recordingTime));
    if (recordingTime == Last)
        EndLuZhi();
}

void StudioTake::EndLuZhi() {
    // The stop button, the end of the song, the time limit and a pause of the app may all lead
    // here. Only the first ends the take, and a song that ends outside a take does nothing.
    if (!std::exchange(isSave, false))
        return;
    studio_->Song()->EndTake();
    Stop->SetActive(false);
    // Back to the tick where the take began, before the texts and then the poses are read for
    // saving.
    studio_->KeyMove(startKeyTime);
    saved_->texts = studio_->Texts();
    Go();
}

// A take ends when the phone is put away: what is said then is nobody's business.
void StudioTake::AppPaused(bool isPaused) {
    if (isPaused)
        EndLuZhi();
}

// -- Saving --------------------------------------------------------------------------------------------------------

void StudioTake::Go() {
    SavePage->SetActive(true);
    Buttons->SetActive(false);
    Bar->ThisNode().SetActive(true);
    // The order of the tests is the order of the steps: with moves, sound and image there but no
    // album, Save is next. The sound has a flag of its own because its name may stay empty when
    // the steps go on without it.
    const SavedTake& done = *saved_;
    if (done.move.Fields().empty())
        WriteMoves();
    else if (!done.hasSound)
        StartRoutine(WriteSound());
    else if (done.image.empty())
        SendFiles();
    else if (done.album.empty())
        Save();
    else if (done.post.empty())
        Post();
    else if (done.film.empty())
        Film();
    else if (done.video.empty())
        SendFilm();
    else
        Update();
}

void StudioTake::ShowProgress(const char* what, float part) {
    saveProgress->SetText(Translated(what) + ToText(int(std::lround(part * 100))) + "%");
    Bar->SetValue(part);
}

void StudioTake::Fail(const std::string& why) {
    // saved_ is left as it is, so the user can either call Go to try the same step again or give
    // up.
    saveProgress->SetText(Translated(why));
    Bar->ThisNode().SetActive(false);
    Buttons->SetActive(true);
}

void StudioTake::GiveUp() {
    // StartLuZhi refuses while saved_ is there, so this is what makes another take possible.
    saved_.reset();
    sound_.reset();
    SavePage->SetActive(false);
    studio_->KeyMove(0);
    studio_->ShowPanels(PTKTyple::None);
}

bool StudioTake::IsUnsaved() const {
    // Something can be lost at two times: until the show has its album, and again once there is a
    // post, whose film is then still to come. Between the two, on the form for the post, nothing
    // is.
    return saved_ && (saved_->album.empty() || !saved_->post.empty());
}

void StudioTake::WriteMoves() {
    ShowProgress(Making, 0);
    auto written = [this](const ShowTexts::Written& show) {
        // The poses wait for the form in Save; the moves are files that SendFiles uploads.
        saved_->poses = show.poses;
        saved_->move = show.move;
        Go();
    };
    ShowTexts::WriteAside(studio_->Poses(), studio_->FirstClips(), {this, written});
}

Routine StudioTake::WriteSound() {
    auto file =
        RecordManager::GetInstance()->StartRecordingWav(TakeSound::Rate, TakeSound::Channels);
    // Reading moves on through the sound, so each try has to begin at its start.
    sound_->Rewind();
    for (int tick = 0; tick < recordingTime; ++tick) {
        file->Add(sound_->Read(TakeSound::PerTick));
        // Lets a frame pass after each second of sound, so that the progress can be seen: 300
        // ticks at a Rate of 30 are spread over 10 frames.
        if (tick % Rate != 0)
            continue;
        ShowProgress(Making, float(tick) / float(recordingTime));
        co_await NextFrame();
    }
    file->Finish({this, [this](const Result<std::string>& written) {
                      const std::string path =
                          written ? RecordManager::MoveToAlbum(*written, ".wav") : "";
                      if (!path.empty())
                          return SendSound(path);
                      if (!written)
                          Log::Error(written.error());
                      saved_->hasSound = true; // goes on without it: the film has its own sound
                      Go();
                  }});
}

void StudioTake::SendSound(const std::string& file) {
    auto sent = [this](const Json& names) {
        saved_->sound = names["wav"].AsText();
        saved_->hasSound = true;
        Go();
    };
    // If this fails, hasSound is still false, and the next try writes the sound anew before
    // sending it.
    upload_->Send(engine::WebForm().AddFileAt("wav", file, "music.wav", "audio/x-wav"),
                  {this, sent}, {this, [this] { Fail("上传失败，请再试一次"); }});
}

void StudioTake::SendFiles() {
    auto sent = [this](const Json& names) {
        saved_->image = names["image"].AsText();
        saved_->show = names["show"].AsText();
        Go();
    };
    engine::WebForm files;
    // Cover and moves go up together, and their two names come back in one answer. Go tests only
    // the image for both.
    files.AddFile("image", saved_->cover, "pic.jpg", "image/jpg").Append(saved_->move);
    upload_->Send(files, {this, sent}, {this, [this] { Fail("上传失败，请再试一次"); }});
}

void StudioTake::Save() {
    // Works on a copy, so that a second try doesn't add the same fields to the poses twice.
    engine::WebForm form = saved_->poses;
    form.Add("show_file", saved_->show).Add("frame", ToText(startKeyTime));
    for (const auto& [field, text] : saved_->texts)
        form.Add(field, text);
    if (!saved_->sound.empty())
        form.Add("wav", saved_->sound);
    auto done = [this](const Json& reply) {
        saved_->album = reply["album_id"].AsText();
        if (!saved_->album.empty())
            return Go();
        Toast("保存成功"); // without its id it can't be posted
        Leave(Then::Back);
    };
    upload_->Save(saved_->image, form, {this, done}, {this, &StudioTake::Fail});
}

// -- The post, and its film ----------------------------------------------------------------------------------------

void StudioTake::Post() {
    // The form for the post takes over the screen. From there the user leaves the studio, returns
    // to it through GiveUp, or posts, and then Go shows this page again for the film.
    SavePage->SetActive(false);
    auto film = [this](const std::string& post) {
        if (post.empty()) // unknown: the film can't be added
            return Leave(Then::SeePosts);
        saved_->post = post;
        Go();
    };
    UIPostVideoControl2::Load({this, [this] { Leave(Then::Back); }}, {},
                              {this, &StudioTake::GiveUp}, saved_->album, saved_->cover,
                              Callback<std::string>(this, film));
}

void StudioTake::Film() {
    // WriteSound has already read the sound to its end, and the film needs it from the start
    // again.
    sound_->Rewind();
    studio_->KeyMove(startKeyTime);
    filming_.emplace(studio_->MainCamera());
}

void StudioTake::LateFrame() {
    if (!filming_)
        return;
    // A take stopped before its first tick still gives one picture, and the division below never
    // meets a zero.
    const int all = std::max(recordingTime, 1);
    if (filming_->Pictures() >= all)
        return EndFilm();
    // Each picture takes exactly one tick of sound, which keeps both together however long the
    // frame took. 90 ticks give the pictures 0 to 89, and the next call ends the film.
    filming_->AddPicture(sound_->Read(TakeSound::PerTick));
    ShowProgress(Making, float(filming_->Pictures()) / float(all));
}

void StudioTake::EndFilm() {
    // Also stops PerFrame and LateFrame from filming on while the file is being finished. If that
    // fails, film stays empty and Go films again from the start.
    filming_.reset();
    auto there = [this](const std::string& file) {
        saved_->film = RecordManager::MoveToAlbum(file, ".mp4");
        if (saved_->film.empty())
            return Fail("视频录制失败，手机空间够吗？");
        Go();
    };
    RecordManager::GetInstance()->StopRecording(
        Callback<std::string>(this, there),
        {this, [this] { Fail("视频录制失败，手机空间够吗？"); }});
}

void StudioTake::SendFilm() {
    auto sent = [this](const Json& names) {
        saved_->video = names["video"].AsText();
        Go();
    };
    // The film's path is kept, so a failure here repeats only the sending.
    upload_->Send(engine::WebForm().AddFileAt("video", saved_->film, "video.mp4", "video/mp4"),
                  {this, sent}, {this, [this] { Fail("上传失败，请再试一次"); }});
}

void StudioTake::Update() {
    // The post is already there; this only adds the video to it, by its id.
    SharedCall::Ask(PROTOCOLS::circleUpdate, {{"post_id", saved_->post}, {"video", saved_->video}},
                    Callback<Json>(this, [this](const Json&) { Leave(Then::SeePosts); }),
                    {this, [this](const Json&) { Fail("保存失败，请再试一次"); }}, Asking::Quiet);
}

void StudioTake::Leave(Then then) {
    // Copied first, because closing the view may take the studio and this object with it. After
    // CloseView only local values are used.
    auto back = studio_->backAction;
    auto onwards = LeaveQuestion::Close(); // the user may have been called away meanwhile
    studio_->CloseView();
    // Where the user was called to comes before the way back and before the posts.
    if (onwards)
        return onwards();
    back();
    if (then == Then::SeePosts)
        ShowUpload::SeePosts();
}
