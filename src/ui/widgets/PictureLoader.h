// PictureLoader: shows pictures of the content server as soon as they are there. Until then, and when
// they never come, the widget shows its fill; and a cell that is used again never shows what was meant
// for the record before.
//
//   PictureLoader::Show(mCover, post->album_url_show, DownType::Album, {this, &PostCell::FadeIn});
//   PictureLoader::ShowHead(mHead, user->avatar);
#pragma once

#include "assets/download/DownType.h"
#include "core/util/Latest.h"

namespace engine {
class Picture;
class Texture;
} // namespace engine

class PictureLoader final : public Behaviour {
    DESCRIBED(PictureLoader)

    // "" shows none. `shown` is called once, when the picture shows; at once if it does already.
    static void Show(const Ref<engine::Picture>& picture, const std::string& name, DownType type,
                     const Callback<>& shown = {});
    static void ShowHead(const Ref<engine::Picture>& picture, const std::string& address);
    // Their own colour stands behind it, and there until it comes.
    static void ShowHead(const Ref<engine::Picture>& picture, const std::string& address,
                         const std::string& userId);
    static void AskAgain(); // for all missing pictures, once the servers answer again

private:
    static Ref<PictureLoader> Of(const Ref<engine::Picture>& picture);
    // False when the picture shows already, or `name` is "".
    bool Want(const std::string& name, const Callback<>& shown);
    void Load();
    void Take(const Ref<engine::Texture>& texture);
    void AskLater();

    static inline PerWorld<std::vector<Ref<PictureLoader>>> missing_; // without their picture
    bool isMissing_ = false;
    Ref<engine::Picture> picture_;
    std::string wanted_;
    std::optional<DownType> type_; // none: a head
    Ref<engine::Texture> texture_; // that it shows
    Latest wish_{this};
    int timesAsked_ = 0;
    Callback<> shown_;
};
