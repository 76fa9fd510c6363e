/*
 * Shows rows of materials to choose from and lets the user send a photo instead. Enter sets the
 * callbacks and the thing they are for; a tapped row goes to the first callback at once. A photo
 * is picked, read, sent and downloaded again before its name goes to the second. Each of these
 * steps may end after the album has closed or moved on, so a Wish carries its own thing, callback
 * and mark, and is tested with IsWanted.
 */
#include "components/album/UniversityMapMaterialList.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/device/Device.h"
#include "engine/image/Image.h"
#include "engine/templates/Template.h"
#include "media/album/PhotoVideoProxy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(UniversityMapMaterialList, AnimatorEditor::AddGroupBase,
         FIELDS(m_materialAlbumScroll, m_openPhotoAlbum_but, Dots), METHODS(OnPhoto, Close))

static MultipleLanguage::MultipleLanguageManager& Language() {
    return *MultipleLanguage::MultipleLanguageManager::GetInstance();
}

// The new album is returned through instance_, which Created sets when the template is built.
Ref<UniversityMapMaterialList> UniversityMapMaterialList::Open() {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    if (!Instance() && layer)
        Language().EnterLanguageUIPrefab(
            engine::BuildTemplate("UI/PcEditorComponentUI/MaterialAlbum", layer));
    return Instance();
}
void UniversityMapMaterialList::Created() {
    AddGroupBase::Created();
    *instance_ = this;
    Watcher::On(MessageTypes::SceneQuit, {this, &UniversityMapMaterialList::Close});
    // It stays hidden until Enter has given it rows and callbacks.
    Group_Hide();
}
void UniversityMapMaterialList::Destroyed() { Language().ExitLanguageUIPrefab(&ThisNode()); }

void UniversityMapMaterialList::Enter(const List<Shared<PersonList>>& rows,
                                      const Callback<Shared<PersonList>>& row,
                                      const Callback<std::string>& photo,
                                      const Ref<Object>& thing) {
    callback = row;
    callback2 = photo;
    thing_ = thing.Id();
    // No row is marked at first: null rows are erased below, so none can equal an empty chosen_.
    chosen_ = nullptr;
    SetBusy(false);
    CommonList = rows;
    std::erase(CommonList, nullptr);
    int count = int(CommonList.size());
    // The list is started once and then reused with new counts, since the album outlives Close.
    if (!m_materialAlbumScroll->IsStarted())
        m_materialAlbumScroll->Start(count, this, &UniversityMapMaterialList::OnGetItemByIndex);
    m_materialAlbumScroll->SetCount(count, engine::ListView::Place::Start);
    m_materialAlbumScroll->Refresh();
    Group_Show();
}
void UniversityMapMaterialList::Close() {
    // Photos under way keep their own copy of callback2, so closing doesn't cancel them.
    callback = {};
    callback2 = {};
    Group_Hide();
}

Ref<engine::ListRow> UniversityMapMaterialList::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                                 int index) {
    if (index < 0 || index >= int(CommonList.size()))
        return {};
    auto cell = list->NewRow("item");
    const auto& row = CommonList[std::size_t(index)];
    cell->Get<MaterialAlbumITem>()->SetItemData(row, row == chosen_);
    return cell;
}
// Forget comes first: it makes IsWanted false for the thing's pending photo, which then can't
// replace this row when it arrives.
void UniversityMapMaterialList::Choose(const Shared<PersonList>& row) {
    PhotosUnderWay::Forget(thing_); // this choice replaces a photo that is still on its way
    SetBusy(false);
    chosen_ = row;
    m_materialAlbumScroll->Refresh();
    callback(row);
}

// -- A photo of one's own --------------------------------------------------------------------------------------------

void UniversityMapMaterialList::SetBusy(bool busy) {
    m_openPhotoAlbum_but->SetEnabled(!busy);
    Dots->SetActive(busy);
}

void UniversityMapMaterialList::OnPhoto() {
    // The thing and callback are those of the tap; by the time a picture is picked, Enter may have
    // changed the members. The mark begins only with a picked path, so a cancelled choice leaves
    // an earlier photo wanted.
    auto send = [this, thing = thing_, photo = callback2](const std::string& path) {
        if (!path.empty() && photo.IsAlive())
            Send(path, {thing, photo, PhotosUnderWay::Begin(thing)});
    };
    engine::Device::PickPicture(Translated("选择图片"), {this, send});
}

// False once the callback's owner is gone, another photo was begun for the same thing, or a row
// was chosen for it.
bool UniversityMapMaterialList::IsWanted(const Wish& wish) {
    return wish.done.IsAlive() && PhotosUnderWay::IsLast(wish.thing, wish.mark);
}

void UniversityMapMaterialList::Send(const std::string& path, const Wish& wish) {
    if (wish.thing == thing_) // the album may be open for another one by now
        SetBusy(true);
    // The lambda holds the Wish and with it the mark. When the last copy goes, PhotosUnderWay no
    // longer counts this photo.
    auto send = [=, this](const Result<engine::Image>& photo) {
        if (IsWanted(wish))
            Send(photo, wish);
    };
    engine::Image::ReadLater(path, engine::Image::ForScreens, {this, send});
}
void UniversityMapMaterialList::Send(const Result<engine::Image>& photo, const Wish& wish) {
    // A failure to read is passed on as a failed result, so reading and converting share one way
    // out.
    auto bytes = photo ? photo->ToJpeg() : engine::Failure(photo.error());
    if (!bytes)
        return Fail(wish, "打不开这张图片");
    // The two times are joined as text, not added: 12 and 34 would give "1234".
    std::string name =
        ToText(MainAccountData::Instance()->ServerTime()) + ToText(GameTool::GetTimeStamp());
    auto sent = [=, this](const Shared<UpLoad_Info>& stored) { OnSent(stored->mapping, wish); };
    PhotoVideoProxy::UploadElemen(name, *bytes, {this, sent},
                                  {this, [=, this] { Fail(wish, "上传失败"); }});
}
void UniversityMapMaterialList::Fail(const Wish& wish, const char* why) {
    // A photo that was replaced fails silently, without a toast.
    if (!IsWanted(wish))
        return;
    // The busy state belongs to the thing on show; another thing's photo must not end it.
    if (wish.thing == thing_)
        SetBusy(false);
    Toast(why);
}

void UniversityMapMaterialList::OnSent(const std::string& name, const Wish& wish) {
    if (name.empty())
        return Fail(wish, "上传失败");
    Log::Info("the photo is kept as " + name);
    // The bool isn't looked at, so the name is handed on with either value. The wish is tested
    // again, as a choice may have been made during the download.
    auto choose = [=, this](bool) {
        if (!IsWanted(wish))
            return;
        if (wish.thing == thing_) {
            SetBusy(false);
            // The photo takes the place of a chosen row, so the mark goes from the list.
            chosen_ = nullptr;
            m_materialAlbumScroll->Refresh();
        }
        wish.done(name);
    };
    DownLoadController::GetInstance()->TextureDown(name, {this, choose}, DownType::Album);
}
