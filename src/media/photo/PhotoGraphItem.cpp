/*
 * Fills one cell of photo mode's lists with a picture from the server, a texture already in memory
 * or a mark of the theme. Pictures from the server go through PictureLoader, while SetIocn puts
 * its texture in directly.
 */
#include "media/photo/PhotoGraphItem.h"

#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(PhotoGraphItem, Behaviour, FIELDS(Choose, Photograph, Mark, Name, Chosen))

void PhotoGraphItem::ShowPicture(const std::string& url) {
    // `url` is only the last part: "a.png" is looked for at cdn_url + "/photo/a.png".
    PictureLoader::ShowHead(Photograph, MainAccountData::Instance()->cdn_url + "/photo/" + url);
}
void PhotoGraphItem::ShowBackdrop(const std::string& url) {
    Photograph->SetFit(engine::PictureFit::Cover);
    ShowPicture(url);
}
void PhotoGraphItem::ShowIcon(const std::string& icon) {
    PictureLoader::Show(Photograph, icon, DownType::Texture);
}
void PhotoGraphItem::SetIocn(const Ref<engine::Texture>& texture) {
    Photograph->SetFit(engine::PictureFit::Cover);
    Photograph->SetTexture(texture);
    // The cell for the user's own photo shows a mark until one is picked; it has to go when the
    // photo comes.
    Mark->ThisNode().SetActive(false);
}
void PhotoGraphItem::ShowMark(const std::string& icon) {
    Mark->SetIcon(icon);
    Mark->ThisNode().SetActive(true);
}
void PhotoGraphItem::ShowName(const std::string& name) { Name->SetText(name); }
Ref<engine::Texture> PhotoGraphItem::Shown() const { return Photograph->Texture(); }
