// UgcCreateForm: the page of the create hub: a bar of tabs, the one that is open, and in front of it the user's own
// scenes.
#pragma once

#include "core/module/MoxForm.h"

class DraftView;
namespace engine {
class ToggleGroup;
}

ENUM(UgcTab, Hot, Scenes, Clothing, Models, Photos, Videos, Mimic, Collection) // as in the template

class UgcCreateForm final : public MoxForm {
    DESCRIBED(UgcCreateForm)

    static inline Ref<UgcCreateForm> instanceview; // none while the hub is closed
    struct Place {
        int tab = 0;
        bool isAtOwnScenes = false, isAtPublished = false; // which are some of those
    };
    Place Where() const;
    void GoTo(const Place& place);
    static inline PerWorld<Place> left; // where they were as it closed last

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    void InitIndex(int index); // chooses that tab, also the one that is open: it loads anew
    void ShowDrafts();
    void ShowReleSceneView(); // what the user has published
    // Once, when the user closes the hub with its own button.
    void SetCloseCallBack(const Callback<>& closed) { closecb = closed; }
    void OnClickClose();
    void OpenSetting();

protected:
    void OnAwake() override;
    void Listen(bool on) override;

private:
    void OnClickIndex(int index);
    void ShowChosenTab(); // of those beside the screen's edge, too
    void OnTurned(const Any&) { ShowChosenTab(); }
    void EnterUGC(const std::string& goodsId);
    void OnOpenDeleDraft(const std::string& sceneId);

    Ref<engine::ToggleGroup> mswitch2;
    Ref<Node> childviews; // below it
    Ref<DraftView> draftview;
    Callback<> closecb;
};
