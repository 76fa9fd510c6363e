/*
 * Shows a photo, or a film behind its still, and loads the film at the first tap. address_ is the
 * film that is wanted, while the player's own address is set only when its file is there; the play
 * button goes by both. Loading, failing and playing meet in OnLoaded, and PerFrame brings button,
 * slider and times in line with the player.
 */
#include "media/album/FilmScreen.h"

#include "assets/download/DownLoadController.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PageAbove.h"
#include "ui/widgets/PictureLoader.h"

#include <cmath>

DESCRIBE(FilmScreen, Behaviour, FIELDS(Photo, film, Play, Where, Now, Length, Loading),
         METHODS(Btn_VideoPlay, GoTo))

void FilmScreen::FirstRun() {
    PageAbove::Watch(ThisNode(), {this, &FilmScreen::OnCovered});
    film->prepared.Add({this, [this] {
                            // Drops the still, which would cover the film if it came late.
                            PictureLoader::Show(Photo, "", DownType::Album);
                            Photo->SetTexture(film->Picture());
                        }});
    film->failed.Add({this, [this](const std::string&) {
                          // Comes before OnLoaded, which empties the player's address. With the
                          // file dropped, the next tap loads it anew.
                          DownLoadController::DropVideo(film->Address());
                          OnLoaded(false);
                      }});
    // Stops the player and not this screen, whose Stop would clear address_; so a tap can play the
    // film again.
    film->ended.Add({film, [screen = film] {
                         if (!screen->loops)
                             screen->Stop();
                     }});
}

void FilmScreen::Show(const std::string& address) {
    Stop();
    address_ = address;
    film->SetAddress("");
}
void FilmScreen::ShowPhoto(const std::string& address, DownType type) {
    Show("");
    Loading->SetActive(true);
    // If a film has been shown by the time the photo comes, Loading belongs to that film and is
    // left alone.
    PictureLoader::Show(Photo, address, type, {this, [this] {
                                                   if (address_.empty())
                                                       Loading->SetActive(false);
                                               }});
}
void FilmScreen::ShowFilm(const std::string& address, const std::string& still) {
    Show(address);
    PictureLoader::Show(Photo, still, DownType::Album);
}
void FilmScreen::Stop() {
    address_.clear();
    StopLoading();
    film->Stop();
}
void FilmScreen::StopLoading() {
    load_.Next();
    Loading->SetActive(false);
}
void FilmScreen::Disabled() {
    if (Loading) // null when the whole page ends
        StopLoading();
}
void FilmScreen::OnCovered() {
    // Photos have nothing to pause. A film keeps its address_, so a tap can go on with it later.
    if (address_.empty())
        return;
    StopLoading();
    film->Pause();
}
void FilmScreen::Repeat() { film->loops = true; }

// A film that ends just before a full second lasts that long.
static int Whole(double seconds) { return int(std::round(seconds * 10) / 10); }

std::string FilmScreen::TimeText(double seconds) {
    // Tenths are rounded first: 59.96 seconds become 60 and give "01:00", while 59.94 give
    // "00:59". Whole hours are dropped, so 3665 seconds read "01:05".
    int whole = Whole(seconds);
    auto two = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
    return two(whole / 60 % 60) + ":" + two(whole % 60);
}

void FilmScreen::PerFrame() {
    bool isThere = film->IsPrepared();
    Play->ThisNode().SetActive(!address_.empty() && !Loading->IsSwitchedOn() && !film->IsPlaying());
    if (Where)
        Where->ThisNode().SetActive(isThere);
    if (Where && isThere && film->Info().length > 0 && !Where->IsHeld())
        Where->SetValueSilently(float(film->Time() / film->Info().length));
    // -1 stands for no prepared film, so the change to or from it rewrites the texts even at
    // second 0. Otherwise they are written once a second and not in every frame.
    int second = isThere ? Whole(film->Time()) : -1;
    if (!Now || std::exchange(second_, second) == second)
        return;
    Now->SetText(isThere ? TimeText(film->Time()) : "");
    Length->SetText(isThere ? TimeText(film->Info().length) : "");
}

void FilmScreen::GoTo(const float& part) { film->SetTime(part * film->Info().length); }

void FilmScreen::Btn_VideoPlay() {
    if (address_.empty() || Loading->IsSwitchedOn())
        return;
    if (film->IsPlaying())
        return film->Pause();
    // An address in the player means that the file was loaded before, so the film goes on without
    // another download.
    if (!film->Address().empty())
        return film->Play();
    Loading->SetActive(true);
    load_.Next();
    DownLoadController::GetInstance()->AlbunVideoDown(
        address_, load_.IfWanted(this, &FilmScreen::OnLoaded), DownType::Album);
}

void FilmScreen::OnLoaded(const bool& isThere) {
    Loading->SetActive(false);
    if (!isThere) {
        film->SetAddress(""); // so that the next tap tries again
        return Toast("当前视频播放错误");
    }
    film->SetAddress(DownLoadController::FilmFile(address_));
    film->Play();
}
