// What is to stand behind users on their photos.
#include "config/language/MultipleLanguageManager.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "media/ShowModelScene.h"
#include "media/photo/PhotoGraphForm.h"
#include "media/photo/PhotoGraphItem.h"
#include "ui/dialogs/UniversalHnit.h"

// Relies on the order of photobgtype: whatever stands up to and including `color` is a backdrop,
// so the place of a new kind in the enum decides whether this class or StudioForm lists it.
static bool IsBackdrop(photobgtype kind) { return kind <= photobgtype::color; }

void PhotoGraphForm::AddNothing(photobgtype kind) {
    // Tested first because IsBackdrop holds for `color` too, which would then get the eye-off cell
    // instead of the user's own photo.
    if (kind == photobgtype::color)
        AddOwnPhoto();
    else if (IsBackdrop(kind))
        AddItem(Part::Backdrop, "", {})->ShowMark("eye-off");
    else
        StudioForm::AddNothing(kind);
}

void PhotoGraphForm::AddPicture(const Picture& picture) {
    const auto kind = KindOf(*picture);
    if (!IsBackdrop(kind))
        return StudioForm::AddPicture(picture);
    // Takes the backdrop away and then updates the marks, so that the list doesn't show a picture
    // as chosen which never reached the stage.
    auto lost = [this] {
        ClearEffect(Part::Backdrop);
        ShowChosen();
        Toast("图片加载失败");
    };
    // Keeps its own copy of the url, since it runs on a later tap.
    auto show = [=, this, url = std::string(picture->url)] {
        auto stage = ShowModelScene::instance();
        kind == photobgtype::space ? stage->showSpace(url, {this, lost})
                                   : stage->ShowBg(url, {this, lost});
    };
    AddItem(Part::Backdrop, picture->id, {this, show})->ShowBackdrop(IconOf(*picture));
}

// A second tap on the user's own photo asks for another one.
void PhotoGraphForm::AddOwnPhoto() {
    auto item = AddItem(Part::Backdrop, Own, {});
    // Set after AddItem because the callback needs the item itself, to put the picked photo into
    // its cell.
    item->put = {this, [=, this] {
                     if (!ownPhoto_ || Chosen(Part::Backdrop) == Own)
                         return ChooseOwnPhoto(item);
                     // A photo picked earlier comes back without the picker when something else is
                     // chosen now.
                     chosen_[Part::Backdrop] = Own;
                     ShowModelScene::instance()->ShowBg(ownPhoto_);
                 }};
    if (ownPhoto_)
        item->SetIocn(ownPhoto_);
    else
        item->ShowMark("image");
}

// Own becomes the choice only once a picture has been read, so leaving the picker or a file that
// can't be opened keeps the former backdrop.
void PhotoGraphForm::ChooseOwnPhoto(const Ref<PhotoGraphItem>& item) {
    auto show = [=, this](const Result<engine::Image>& picture) {
        if (!picture)
            return Toast("打不开这张图片");
        auto photo = engine::MakeTexture(*picture);
        ShowModelScene::instance()->ShowBg(photo);
        // The old texture goes only after the stage has been given the new one.
        Destroy(std::exchange(ownPhoto_, photo));
        chosen_[Part::Backdrop] = Own;
        if (item)
            item->SetIocn(photo);
        ShowChosen();
    };
    auto read = [=, this](const std::string& path) {
        if (path.empty())
            return;
        auto came = [=, this,
                     before = Chosen(Part::Backdrop)](const Result<engine::Image>& picture) {
            // They may have taken another one meanwhile, or closed the page.
            const std::string now = Chosen(Part::Backdrop);
            // If "a" was chosen when reading began, the photo is shown while the choice is still
            // "a" or the user's own, but not after a tap on "b".
            if (Visible() && (now == before || now == Own))
                show(picture);
        };
        engine::Image::ReadLater(path, engine::Image::ForScreens, {this, came});
    };
    engine::Device::PickPicture(Translated("选择图片"), {this, read});
}
