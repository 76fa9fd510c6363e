// UICreateClothController: leads the way to a garment of one's own: what to paint on, painting it, keeping or selling it.
// It begins with OPEN_CREATE_SELECTCLOTH_VIEW, or with a garment in UICreateClothDataModel::Cloth, and ends in the create
// hub.
#pragma once

#include "ugc/cloth/UICreateClothProxy.h"
#include "ui/mvc/BaseController.h"

class ClothUploadTempleData;
class ElementData;
class UICreateClothStyleView;
class UICreateClothUploadView;
class UICreateToEditClothView;
class UICreateToSelectClothView;
class UIEditAlbumView;
namespace engine {
class Texture;
}

class UICreateClothController final : public brask::uikit::BaseController {
    DESCRIBED(UICreateClothController)

    static Ref<UICreateClothController> Instance() { return instance; }
    void Init() override;

    void JumpToShopDetail(const std::string& goods_id);
    // What lacks is told to the user.
    bool CheckUpload(const Shared<ClothUploadTempleData>& data);
    void Upload(); // what passed the last check; nothing happens while one is under way
    bool IsUploading() const { return isUploading_; }
    // They are asked once more when nothing comes of it.
    void LeaveWhenUploaded(const Callback<>& leave) { leave_ = leave; }

private:
    void OpenSelectView();
    void OpenEditView();
    void OpenAlbumView();
    void OpenClothStyleView();
    void OpenClothUploadView();
    void OpenTipView();

    void ShowClothType(const Any& data);
    void ShowCloth(const Any& data);
    void RefreshSubType(const Any& data);
    void RefreshThirdType(const Any& data);
    void SelectCloth(const Any& data);
    using Times = ElementUGCTimeResponse;
    void FindBegun(const Shared<ElementData>& cloth, const Callback<bool>& found,
                   const Callback<Json>& refused);
    void OfferMore(const Shared<ElementData>& cloth, const Times& times);
    void EnterCloth(const Shared<ElementData>& cloth);
    void ChangeClothDir(const Any& data);
    void ChangeSelectType(const Any& data);
    void ChangePaintTexture(const Any& data);
    void UpdateUndoRedoBtn(const bool& undo, const bool& redo);
    void FileGetTex(const std::string& path);

    struct Work {
        Ref<UICreateToEditClothView> page; // where it was painted
        UICreateClothProxy::Piece piece;
    };
    void SendIcon(Work work, const std::string& name, const Ref<engine::Texture>& img);
    void Send(const Work& work);
    void EndUpload();
    void AskAgain(); // whoever is to leave
    void Finish(const Work& work);
    void Fail();

    void OnEditViewDestory();
    void Tell(const char* event, bool withDuration);

    static inline Ref<UICreateClothController> instance;
    Ref<UICreateToSelectClothView> mSelectView;
    Ref<UICreateToEditClothView> mEditView;
    Ref<UIEditAlbumView> mAlbumView;
    Ref<UICreateClothStyleView> mStyleView;
    Ref<UICreateClothUploadView> mUploadView;
    Shared<ClothUploadTempleData> uploadData;
    Shared<ElementData> sent_;   // not refused so far
    Ref<engine::Texture> photo_; // of the phone, that was chosen last
    int chosen_ = 0;             // counts what it is painted with
    double startTime = 0;
    bool isUploading_ = false;
    Callback<> leave_;
};
