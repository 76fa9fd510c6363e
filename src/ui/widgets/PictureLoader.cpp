/*
 * Brings a named texture to a picture and keeps late answers for earlier names away. Show and
 * ShowHead go through Want, which clears the old texture, to Load, which fetches at once or when
 * the node comes near in its list. Take shows the result or, if there is none, notes the loader as
 * missing and lets AskLater plan another try. A new wish outdates the callbacks of the one before.
 */
#include "ui/widgets/PictureLoader.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/download/Downloader.h"
#include "engine/base/Numbers.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/widgets/NearInList.h"

DESCRIBE(PictureLoader, Behaviour)

Ref<PictureLoader> PictureLoader::Of(const Ref<engine::Picture>& picture) {
    // One loader stays with each picture's node, so a later call finds what is shown and what is
    // under way.
    auto loader = picture->ThisNode().GetOrAdd<PictureLoader>();
    loader->picture_ = picture;
    return loader;
}

void PictureLoader::Show(const Ref<engine::Picture>& picture, const std::string& name,
                         DownType type, const Callback<>& shown) {
    auto loader = Of(picture);
    loader->type_ = type;
    if (loader->Want(name, shown))
        loader->Load();
}

void PictureLoader::ShowHead(const Ref<engine::Picture>& picture, const std::string& address) {
    auto loader = Of(picture);
    loader->type_ = std::nullopt;
    if (loader->Want(address, {}))
        loader->Load();
}

void PictureLoader::ShowHead(const Ref<engine::Picture>& picture, const std::string& address,
                             const std::string& userId) {
    // Set first, so the colour is there while the head is on its way.
    picture->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(userId)));
    ShowHead(picture, address);
}

void PictureLoader::AskAgain() {
    // The list is emptied before the loop, so loaders that fail again meanwhile can enter the new
    // one.
    for (const auto& loader : std::exchange(*missing_, {})) {
        if (!loader)
            continue;
        // Goes with leaving the list: the flag keeps a loader from being in it twice.
        loader->isMissing_ = false;
        loader->timesAsked_ = 0;
        // A loader stays listed when its picture came after all, so the texture is tested here.
        if (loader->wanted_.empty() || loader->picture_->Texture())
            continue;
        // Outdates a retry that still waits, or the picture would be asked for twice.
        loader->wish_.Next();
        loader->Load();
    }
}

void PictureLoader::Load() {
    auto fetch = wish_.IfWanted([this] {
        auto downloads = DownLoadController::GetInstance();
        // Heads arrive as textures; other kinds just tell whether they are there and are then read
        // through the ResourceManager.
        if (!type_)
            return downloads->HeadIconDown(wanted_, wish_.IfWanted(this, &PictureLoader::Take));
        auto came = [this](bool isThere) {
            Take(isThere ? ResourceManager::GetInstance()->LoadTexture2D(wanted_) : nullptr);
        };
        downloads->TextureDown(wanted_, wish_.IfWanted(came), *type_);
    });
    // What is already held needn't wait until somebody scrolls near.
    if (ResourceManager::GetInstance()->ContainsTexture(wanted_))
        fetch();
    else
        NearInList::Await(ThisNode(), fetch);
}

bool PictureLoader::Want(const std::string& name, const Callback<>& shown) {
    // Comes first, so that older downloads are outdated even when the picture needn't change.
    wish_.Next();
    shown_ = shown;
    // The name alone isn't enough: the last load may have failed, or the picture may have been
    // given another texture since.
    if (name == wanted_ && texture_ && picture_->Texture() == texture_) {
        shown();
        return false;
    }
    wanted_ = name;
    timesAsked_ = 0;
    // Takes the former record's picture away before the new one is there.
    picture_->SetTexture({});
    return !name.empty();
}

// A picture that was just uploaded isn't on every content server at once, and a server may be away for minutes. So it
// is asked for again later, or when another page gets it.
void PictureLoader::AskLater() {
    static PerWorld<bool> isHeard;
    // The first loader in a world that misses its picture subscribes for all of them.
    if (!std::exchange(*isHeard, true))
        TextureLoadComWatcher::On(DownLoadController::TextureLoadCom, [](const std::string& name) {
            // Walks a copy, as a Load may lead to calls that change the list.
            for (const auto& loader : std::vector(*missing_))
                if (loader && loader->wanted_ == name && !loader->picture_->Texture()) {
                    loader->wish_.Next();
                    loader->Load();
                }
        });
    // The first miss asks with 0, the next with 1. Once there is no further pause, a finished
    // download of that name or AskAgain can still start it.
    if (const auto pause = DownloadKind::PauseAfter(timesAsked_++))
        engine::CallLater(this, *pause, wish_.IfWanted(this, &PictureLoader::Load));
}

void PictureLoader::Take(const Ref<engine::Texture>& texture) {
    if (!texture) {
        if (!std::exchange(isMissing_, true))
            missing_->push_back(this);
        return AskLater();
    }
    texture_ = texture;
    picture_->SetTexture(texture);
    shown_();
}
