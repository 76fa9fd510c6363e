/*
 * Shows the picture of a url and passes its texture to the callback on a tap; before there is a
 * texture, a tap does nothing.
 */
#include "ugc/details/DetailImageItem.h"

#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(DetailImageItem, Behaviour, FIELDS(RawImage), METHODS(BtnClick))

void DetailImageItem::SetData(const std::string& url, const Callback<Ref<engine::Texture>>& open) {
    open_ = open;
    PictureLoader::Show(RawImage, url, DownType::Texture);
}

void DetailImageItem::BtnClick() {
    if (auto picture = RawImage->Texture())
        open_(picture);
}
