/*
 * Fills a strip with copies of one template node: a copy for each picture, or a single still whose
 * picture a film's texture later replaces. ShowVideo destroys the template when it is done, so it
 * is meant to run once for each instance. Films run on players shared with the rest of the
 * program, and plays_ remembers which of them was started so that Destroyed lets go of that one
 * alone.
 */
#include "ugc/details/ShowVideoImagePlane.h"

#include "assets/download/DownLoadController.h"
#include "engine/controls/ItemStops.h"
#include "engine/device/Device.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "media/YoutuBeController.h"
#include "media/video/VideoPlayerManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ShowVideoImagePlane, Behaviour, FIELDS(Pictures, par, origImage2))

void ShowVideoImagePlane::ShowVideo(int type, const List<engine::Text>& media,
                                    const std::string& showImage) {
    enum Kinds { Pictures_ = 1, File, Page };
    // Without media, pictures and films alike fall back to the still: type 1 with an empty list
    // goes to the else branch, adds showImage and starts no player.
    if (type == Pictures_ && !media.empty()) {
        for (const auto& picture : media)
            Add(picture);
    } else {
        auto still = Add(showImage);
        if (type == File && !media.empty())
            PlayFile(still, media.front());
        else if (type == Page && !media.empty())
            PlayPage(still, media.front());
    }
    Pictures->Get<engine::ItemStops>()->enough = 0.28f;
    DestroyNow(origImage2); // at once, since the stops would count it
}

// The returned picture is what PlayFile and PlayPage later draw the film onto, in place of its
// still.
Ref<engine::Picture> ShowVideoImagePlane::Add(const std::string& picture) {
    auto item = origImage2->Copy(par);
    item->SetActive(true);
    auto shown = item->GetBelow<engine::Picture>();
    PictureLoader::Show(shown, picture, DownType::Texture);
    return shown;
}

// -- Films -------------------------------------------------------------------------------------------------------

static void ShowFilm(const Ref<engine::Picture>& onto, const Ref<engine::Texture>& film) {
    PictureLoader::Show(onto, "", DownType::Texture); // stops the still, which may be on its way
    onto->SetTexture(film);
}

void ShowVideoImagePlane::PlayFile(const Ref<engine::Picture>& onto, const std::string& film) {
    auto play = [=, this](bool isThere) {
        if (!isThere)
            return;
        // Set only once the file is there: if this is destroyed during the download, Destroyed
        // must not release a player that somebody else may be using.
        plays_ = Plays::File;
        auto player = VideoPlayerManager::GetInstance();
        player->Play(onto, DownLoadController::FilmFile(film), {}, true, 0,
                     {onto, [=] { ShowFilm(onto, player->GetTexture()); }});
        player->FitFilm();
        player->Decorate();
    };
    DownLoadController::GetInstance()->AlbunVideoDown(film, {this, play}, DownType::Album);
}

void ShowVideoImagePlane::PlayPage(const Ref<engine::Picture>& onto, const std::string& page) {
    // Set before Play, not in its callback, so that Destroyed also stops a page that has not begun
    // to show.
    plays_ = Plays::Page;
    auto player = YoutuBeController::GetInstance();
    player->Play(page, {onto, [=] {
                            ShowFilm(onto, player->GetRenderTexture());
                            player->SetVolume(0);
                        }});
}

void ShowVideoImagePlane::Destroyed() {
    if (plays_ == Plays::File) {
        VideoPlayerManager::GetInstance()->Release();
    } else if (plays_ == Plays::Page) {
        YoutuBeController::GetInstance()->Stop();
        YoutuBeController::GetInstance()->GiveBack();
    }
}

// A mask cuts off backgrounds that would go on by themselves.
void ShowVideoImagePlane::LateFrame() {
    // Worked out anew in each frame, so a changed safe area or canvas scale is followed. With a
    // screen 2400 high, a safe top at 2300 and 2 pixels per unit, bar is 100 and the strip reaches
    // 50 units higher.
    float bar = engine::Device::ScreenSize().y - engine::Device::SafeArea().Top();
    float height = bar / engine::Canvas::Of(ThisNode())->PixelsPerUnit();
    Pictures->Rectangle().SetOffsetMax({0, height});
}
