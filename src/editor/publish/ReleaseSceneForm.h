// ReleaseSceneForm: the last step of publishing a scene or the home: its pictures, its name, and who may enter. The editor
// behind it stays until the server has taken everything, and so does what was written here.
//
//   SendMessage(GameCustomEvent::OPEN_RELEASESCENE_VIEW);
//   auto form = ReleaseSceneForm::Instance();
//   form->SetReleaseData(sceneid, spawn, {}, ugcopen, entertime);
//   form->SetCloseBack({this, &DecorationForm::OnReleased}); // whether it was published
#pragma once

#include "core/module/MoxForm.h"
#include "net/http/UntilThere.h"
#include "proto/records/SceneListData.h"
#include "proto/records/savescenedata.h"
#include "room/Whereabouts.h"
#include "ui/stack/UILoading.h"

namespace engine {
class DropDown;
class InputField;
class Toggle;
} // namespace engine
class CaptureView;
class RawIconBtn;
class RefreshSceneSpawn;
class SceneHomeSpawn;
class gooddata;

class ReleaseSceneForm final : public MoxForm, public Whereabouts {
    DESCRIBED(ReleaseSceneForm)

    static Ref<ReleaseSceneForm> Instance() { return *instance; } // none while it is closed
    // What a scene is, for when its editor opens, and when that changes elsewhere. What is unset stays.
    static void Begin(const SceneListData& scene);
    static void Keep(const SceneListData& change);

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    // One of the two is none. `ugcopen`: it is built in the creation hub, since `entertime`.
    void SetReleaseData(const std::string& sceneid, const Ref<RefreshSceneSpawn>& scene,
                        const Ref<SceneHomeSpawn>& scenehome, bool ugcopen, double entertime);
    void SetGoodData(const Shared<gooddata>& goods) {
        curgooddata = goods;
    } // as what it was bought
    void SetCloseBack(const Callback<bool>& closed) { closecb = closed; }

    // While it publishes, whoever wants to go elsewhere leaves as soon as that is done.
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

    void OnClickNext(); // publishes
    void OnClickClose();
    void OnClickLocalRawIcon(); // one of the phone's pictures as the cover

private:
    void AskForTypes();
    void ShowTypes(const Json& reply);
    std::vector<Ref<RawIconBtn>> Pictures() const; // the cover first
    void OnClickRawIcon(const Ref<RawIconBtn>& button);
    void OnPicked(const std::string& path);

    void UploadNext();
    Routine Save();
    void OnSaved(bool worked);
    void TellAnalytics() const;
    savescenedata About() const;
    void AddChosen(savescenedata& about) const;

    static inline PerWorld<Ref<ReleaseSceneForm>> instance;
    struct Entries {
        SceneListData scene;  // as the server has it
        bool isPublic = true; // so the server has it, too
        savescenedata chosen; // who may enter, kind and style, if the user wants others
        std::string film;
    };
    static inline PerWorld<Map<std::string, Entries>> written; // by the scenes, for the next time
    static Entries& Written(const std::string& sceneid);
    std::string sceneid;
    Ref<RefreshSceneSpawn> mscene;
    Ref<SceneHomeSpawn> mscenehome;
    Shared<gooddata> curgooddata;
    bool ugcopen = false;
    double entertime = 0;
    bool selectrelease = false; // it was published
    Callback<bool> closecb;
    Callback<> leave_;
    UntilThere types_{this};
    Awaited saving_;
    List<Shared<SceneTypesData>> scenedatatypes; // as the options
    List<Shared<SceneStypleIDData>> scenedatastyles;
    // The pictures, and the addresses of those that are there.
    std::vector<std::string> uploaddatas, datakeys;

    // From the template.
    Ref<Node> viewpan, kinds, saveing;
    Ref<RawIconBtn> capture_icon; // the cover; there are more
    Ref<CaptureView> captureView;
    Ref<engine::InputField> nameinput, descinput, youtobeurl;
    Ref<engine::DropDown> typeswitch, styleswitch;
    Ref<engine::Toggle> publicswitch, privateswitch, reletoggle;
};
