// UniversityMapMaterialList: the materials that a thing can wear, and photos of one's own:
//
//   UniversityMapMaterialList::Open()->Enter(rows, {this, &Panel::Wear}, {thing, wearPhoto}, thing);
#pragma once

#include "components/album/MaterialAlbumITem.h"
#include "components/album/PhotosUnderWay.h"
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

    // Called for each choice: a row, or the name of a photo that the user has sent to the server. That one may come when
    // the album has closed, or is open for something else; what is chosen for `thing` meanwhile takes its place.
    void Enter(const List<Shared<PersonList>>& rows, const Callback<Shared<PersonList>>& row,
               const Callback<std::string>& photo, const Ref<Object>& thing = {});
    void Close();
    void OnPhoto(); // the phone's gallery
    void Choose(const Shared<PersonList>& row);

protected:
    void Created() override;
    void Destroyed() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    struct Wish { // a photo on its way
        engine::ObjectId thing;
        Callback<std::string> done;
        PhotosUnderWay::Mark mark;
    };
    void Send(const std::string& path, const Wish& wish);
    void Send(const Result<engine::Image>& photo, const Wish& wish);
    void OnSent(const std::string& name, const Wish& wish);
    void Fail(const Wish& wish, const char* why);
    static bool IsWanted(const Wish& wish);
    void SetBusy(bool busy);

    static inline PerWorld<Ref<UniversityMapMaterialList>> instance_;
    List<Shared<PersonList>> CommonList;
    Shared<PersonList> chosen_;
    Callback<Shared<PersonList>> callback;
    Callback<std::string> callback2;
    engine::ObjectId thing_;

    // From the template.
    Ref<engine::ListView> m_materialAlbumScroll;
    Ref<engine::Button> m_openPhotoAlbum_but;
    Ref<Node> Dots;
};
