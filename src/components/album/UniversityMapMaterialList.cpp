#include "components/album/UniversityMapMaterialList.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/templates/Template.h"
#include "server/WebController.h"
#include "server/calls/Replies.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(UniversityMapMaterialList, AnimatorEditor::AddGroupBase,
         FIELDS(m_materialAlbumScroll, m_openPhotoAlbum_but, Dots), METHODS(OnPhoto, Close))

static MultipleLanguage::MultipleLanguageManager& Language() {
    return *MultipleLanguage::MultipleLanguageManager::GetInstance();
}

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
    Group_Hide();
}
void UniversityMapMaterialList::Destroyed() {
    Watcher::Off(MessageTypes::SceneQuit, {this, &UniversityMapMaterialList::Close});
    Language().ExitLanguageUIPrefab(&ThisNode());
}

void UniversityMapMaterialList::Enter(const List<Shared<PersonList>>& rows,
                                      const Callback<Shared<PersonList>>& row,
                                      const Callback<std::string>& photo) {
    callback = row;
    callback2 = photo;
    ++entered_;
    chosen_ = nullptr;
    SetBusy(false);
    CommonList = rows;
    std::erase(CommonList, nullptr);
    int count = int(CommonList.size());
    if (!m_materialAlbumScroll->IsStarted())
        m_materialAlbumScroll->Start(count, this, &UniversityMapMaterialList::OnGetItemByIndex);
    m_materialAlbumScroll->SetCount(count);
    m_materialAlbumScroll->Refresh();
    Group_Show();
}
void UniversityMapMaterialList::Close() {
    ++entered_;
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
void UniversityMapMaterialList::Choose(const Shared<PersonList>& row) {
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
    asked_ = entered_;
    engine::Device::PickPicture(Language().MultipleLanguageText_Get("选择图片"),
                                {this, &UniversityMapMaterialList::Send});
}

void UniversityMapMaterialList::Send(const std::string& path) {
    if (path.empty() || asked_ != entered_)
        return;
    auto photo = ConstantUtils::FileGetTexure(path);
    auto bytes = photo ? engine::ReadImage(*photo).ToJpeg() : engine::Failure("no picture");
    if (!bytes)
        return UniversalHnit::Show(2, "打不开这张图片");
    SetBusy(true);
    std::string name =
        ToText(MainAccountData::Instance()->ServerTime()) + ToText(GameTool::GetTimeStamp());
    WebController::Instance()->UploadElemen(name, *bytes,
                                            {this, &UniversityMapMaterialList::OnSent},
                                            {this, &UniversityMapMaterialList::Fail});
}
void UniversityMapMaterialList::Fail() {
    if (asked_ != entered_)
        return;
    SetBusy(false);
    UniversalHnit::Show(2, "上传失败");
}

void UniversityMapMaterialList::OnSent(const Shared<UpLoad_Info>& stored) {
    std::string name = stored->mapping;
    if (name.empty())
        return Fail();
    Log::Info("the photo is kept as " + name);
    DownLoadController::GetInstance()->TextureDown(name,
                                                   {this,
                                                    [=, this](bool) {
                                                        if (asked_ != entered_)
                                                            return;
                                                        SetBusy(false);
                                                        chosen_ = nullptr;
                                                        m_materialAlbumScroll->Refresh();
                                                        callback2(name);
                                                    }},
                                                   DownType::Album);
}
