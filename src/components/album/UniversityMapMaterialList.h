// UniversityMapMaterialList: the materials that a thing can wear, and photos of one's own:
//
//   UniversityMapMaterialList::Open()->Enter(rows, {this, &Panel::Wear}, {this, &Panel::WearPhoto});
#pragma once

#include "components/album/MaterialAlbumITem.h"
#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Button;
class Image;
class ListRow;
class ListView;
} // namespace engine

class UniversityMapMaterialList final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(UniversityMapMaterialList)

    // The one there is, or a new one. None without its layer.
    static Ref<UniversityMapMaterialList> Open();
    static Ref<UniversityMapMaterialList> Instance() { return *instance_; }

    // Called for each choice: a row, or the name of a photo that the user has sent to the server.
    void Enter(const List<Shared<PersonList>>& rows, const Callback<Shared<PersonList>>& row,
               const Callback<std::string>& photo);
    void Close();
    void OnPhoto(); // the phone's gallery
    void Choose(const Shared<PersonList>& row);

protected:
    void Created() override;
    void Destroyed() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    // `entered` is that of when the photo was asked for: it doesn't go to who opens the album later, or chooses a row.
    void Send(const std::string& path, int entered);
    void Send(const Result<engine::Image>& photo, int entered);
    void OnSent(const std::string& name, int entered);
    void Fail(int entered);
    void SetBusy(bool busy);

    static inline PerWorld<Ref<UniversityMapMaterialList>> instance_;
    List<Shared<PersonList>> CommonList;
    Shared<PersonList> chosen_;
    Callback<Shared<PersonList>> callback;
    Callback<std::string> callback2;
    int entered_ = 0; // counts

    // From the template.
    Ref<engine::ListView> m_materialAlbumScroll;
    Ref<engine::Button> m_openPhotoAlbum_but;
    Ref<Node> Dots;
};
