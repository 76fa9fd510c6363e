// DecorationForm: the screen of the scene editor. It saves the scene, leads to its publishing, and out of it.
#pragma once

#include "editor/page/BuildingForm.h"
#include "ui/stack/UILoading.h"

class DecorationManager;
class saveitemview;
namespace engine {
class Picture;
}

class DecorationForm final : public BuildingForm {
    DESCRIBED(DecorationForm)

    static Ref<DecorationForm> Instance() { return *instance; }

    void ShowForm(const Any& args = {}) override;

    void ClickSaveDecoration();
    // `open`: it is closed to others, since its maker goes in to have a look.
    void SaveDecoration(const Callback<bool>& done, bool open = false);
    void TrySave(const Callback<bool>& done, bool open = false); // asks before it costs something
    void OnOpenSaveView();                                // out, and asks whether to save before
    void ClickStartCloseForm(const Callback<>& clearCom); // out, without saving
    void OnOpenReleaseView();
    void ShowCosts(); // of what the scene uses and the user doesn't own
    void ComponentView();
    void ShowRenderSetUI();

protected:
    void OnAwake() override;
    void Listen(bool on) override;

private:
    void OnSceneEditorUpdata(int faces);
    void CountFaces(); // also after something was undone
    void OnSaveSceneComplete(const Json&);
    void ShowSaving(bool on);
    void OnReleaseCapture() { ChangeNegative(0); }
    void StartSaveSceneDoor();
    void StartCloseForm(bool backview, const Callback<>& clearCom);
    void OnSeledSave(bool select);
    void ShowRelease(bool select);
    void OnReleased(bool isPublished);
    Ref<DecorationManager> Manager() const;
    void OpenAgain() override;

    static inline PerWorld<Ref<DecorationForm>> instance;
    Awaited saving_;
    // From the template.
    Ref<engine::Picture> fhpan; // whether phones can still show all of it
    Ref<Node> savepan;
    Ref<saveitemview> costs;
};
