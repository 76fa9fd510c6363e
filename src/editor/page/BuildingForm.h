// BuildingForm: the base of the screens of both editors: how one looks at the place, what is undone, the panels for the
// chosen thing and for what can be placed. BuildingManager does the work.
// Not in use yet: ChangeViewNext.
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/Latest.h"

class BuildObject;
class BuildingManager;
class DecorateView;
class HGObject;
class ObjListView;
class moxsavesceneview;
enum class Asking;
namespace engine {
class Button;
class ToggleGroup;
} // namespace engine

class BuildingForm : public MoxForm {
    DESCRIBED(BuildingForm)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    // -- How one looks: 0 from all sides, 1 from above, 2 as the avatar sees it -----------------------------------------
    virtual void ChangeNegative(int view);
    void ChangeViewNext();
    void OnClickSceneStyleData(int index); // in other light; from 3 on in its own

    // -- What can be done ------------------------------------------------------------------------------------------------
    void LeftUnble();  // undoes
    void RightUnble(); // does it again
    void Recovery();   // takes the chosen thing away
    void ShowEditorMaterialView();
    void ClearGizm(); // nothing is chosen
    void ShowVideo(); // the guide's films of this place

protected:
    void OnAwake() override;
    void Listen(bool on) override;
    virtual void RefresViewBtn(); // what shows in this view
    void ShowOwnLight();          // ends other light that is only tried out
    // Whoever closes the question goes on as before.
    void Ask(const std::string& question, const Callback<bool>& answer);
    // The server takes the money for new things and surfaces as it saves the place: they say so beside another question, or ask only
    // when there is some.
    void AskWithCosts(const std::string& question, const Callback<bool>& answer);
    void AgreeToCosts(const Callback<bool>& answer);
    // The phone may have ended the client before the last changes were saved.
    void OfferUnsaved();
    virtual void OpenAgain() = 0; // the place, as the server has it now

    Ref<BuildingManager> mmanager;
    Ref<BuildObject> curbuild; // the chosen one
    int negative = -1;

    // From the template.
    Ref<DecorateView> decorateview;
    Ref<ObjListView> sceneobjlistview;
    Ref<moxsavesceneview> savescene;
    Ref<engine::ToggleGroup> viewcontrol, lights; // one for each view and light, in order
    Ref<engine::Button> leftunblebtn, rightunblebtn;
    Ref<Node> topmenu, viewheightbar, jumpbtn, scbtn;

private:
    // "" for none. Things and surfaces are ids with commas.
    void FindCosts(const std::string& things, const std::string& surfaces,
                   const Callback<std::string>& told, Asking how);
    void SaveLast(const Json& work);
    Latest question_{this};
    Ref<Node> offering_; // the question about the last changes
    void OnRayClickDownHGObject(const Ref<HGObject>& object);
    void OnRefreshOperatingStep();
    void OnApplyBlurTool(bool apply) { SetVisible(!apply); }
};
