// MusicBoxView: the page where people choose the songs of a music box in their own place, beside a look at the box.
// MusicBoxForm is the behaviour on it, MusicBoxSong one row of its lists.
#pragma once

#include "core/module/MoxForm.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Icon;
class InputField;
class Label;
class ListRow;
class ListView;
class Picture;
class Toggle;
} // namespace engine
namespace Mox_HL {
class MusicBoxObject;
class MusicData;
} // namespace Mox_HL

class MusicBoxForm final : public MoxForm {
    DESCRIBED(MusicBoxForm)
    using MusicBoxObject = Mox_HL::MusicBoxObject;
    using MusicData = Mox_HL::MusicData;

    static Ref<MusicBoxForm> Instance() { return *instance_; } // none while it is closed
    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void SetBuildObject(const Ref<MusicBoxObject>& box);

    void Play();
    void LeftClick();
    void RightClick();
    void PlayStyleClick(); // the whole list again and again, or not
    void OnClickAudio();
    void OnClickClose();

    void ShowHere(bool isOn);
    void Choose(const Shared<MusicData>& song, bool isChosen); // to be added
    bool IsChosen(const Shared<MusicData>& song) const { return chosen_.Contains(song); }
    void OnLink(const std::string& link);
    void OnAddMusic();
    void OnAddYuToBe(); // the pasted link
    void DeleteMusic(const Shared<MusicData>& song);
    const Ref<MusicBoxObject>& Box() const { return mbuild; }

protected:
    void OnAwake() override;

private:
    void Refresh();
    void ShowChosen();
    void LoadSystemSongs();
    void Add(const List<Shared<MusicData>>& songs);
    void OnAdded(const List<Shared<MusicData>>& songs);
    Ref<engine::ListRow> OnGetSong(const Ref<engine::ListView>& list, int index);
    Ref<engine::ListRow> OnGetSystemSong(const Ref<engine::ListView>& list, int index);

    static inline PerWorld<Ref<MusicBoxForm>> instance_;
    Ref<MusicBoxObject> mbuild;
    List<Shared<MusicData>> systemmusic;
    List<Shared<MusicData>> chosen_;

    // From the template.
    Ref<engine::Label> songname, songplayer;
    Ref<engine::Icon> playicon, audioicon;
    Ref<engine::Picture> playstylebtn;
    Ref<Node> Here, More, Quiet, addyoutubebtn;
    Ref<engine::ListView> rectmain, systemrectmain;
    Ref<Node> waiting, failed; // for the songs that can be added
    Ref<engine::InputField> yrlinput;
    Ref<Node> addbtn;
    Ref<engine::Toggle> HereTab;
};

class MusicBoxSong final : public Behaviour {
    DESCRIBED(MusicBoxSong)

    // Of the box, by its place there, or one that can be added.
    void Show(const Ref<MusicBoxForm>& page, const Shared<Mox_HL::MusicData>& song, int index);
    void OnTap();
    void Tick(bool isOn);
    void OnDelete();

private:
    Ref<MusicBoxForm> page_;
    Shared<Mox_HL::MusicData> song_;
    int index_ = -1; // below 0: to be added
    Ref<engine::Picture> Disc;
    Ref<engine::Label> Name, Performer;
    Ref<Node> Plays, Remove; // in rows of the box
    Ref<engine::Toggle> Take;
};

class MusicBoxView final : public brask::uikit::BaseView {
    DESCRIBED(MusicBoxView)
    MusicBoxView()
        : BaseView(
              {.mPrefabPath = "PersonCenter/MusicBoxView", .mRootNodeLayer = UILayer::System}) {}

    void OnCreate() override;
    void OnActive() override { mview->ShowForm(); }
    void OnDestroy() override;

private:
    Ref<MusicBoxForm> mview;
};
