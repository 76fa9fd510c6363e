// UIPTKMusicCtr: opens the list of songs for a show: SendMessage(GameCustomEvent::OPEN_PTK_MUSIC, ...). The studio and
// the animation maker both hear what was chosen.
#pragma once

#include "chat/voice/SongRecords.h"
#include "core/util/Latest.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class InputField;
class Label;
class ListRow;
class ListView;
class Picture;
class Texture;
} // namespace engine

class UIPTKMusicCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIPTKMusicCtr)
    void Init() override;
};

class UIPTKMusicView final : public brask::uikit::BaseView {
    DESCRIBED(UIPTKMusicView)
    UIPTKMusicView()
        : BaseView({.mPrefabPath = "PTK/UIPTKMusic", .mRootNodeLayer = UILayer::Popup}) {}
};

// The songs that are heard most, or those that were looked for.
class PTKMusicView final : public Behaviour {
    DESCRIBED(PTKMusicView)

    void CloseView();
    void Use(const Shared<SongDetailsStruct>& song);
    void Again();                                 // asks again for what failed
    void Keep(const Ref<engine::Texture>& cover); // keeps a cover until the page closes

protected:
    void Created() override;
    void Destroyed() override;

private:
    void Search(const std::string& words);
    void MusicFresh(const List<Shared<SongDetailsStruct>>& songs);
    void Fail();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    List<Shared<SongDetailsStruct>> songs_;
    List<Ref<engine::Texture>> covers_;
    Latest asked_{this};

    // From the template.
    Ref<engine::ListView> Recommend;
    Ref<engine::InputField> Words;
    Ref<Node> Loading, Nothing, Failed;
};

class PTKMusicItem final : public Behaviour {
    DESCRIBED(PTKMusicItem)

    void SetItem(const Shared<SongDetailsStruct>& song);
    void UseBtnFun();

private:
    void ShowCover(const Ref<engine::Texture>& cover); // none: without a cover

    Shared<SongDetailsStruct> song_;
    Ref<engine::Label> Musicname, Musicsonger;
    Ref<engine::Picture> MusicPic;
};
