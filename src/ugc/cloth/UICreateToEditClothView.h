// UICreateToEditClothView: the page on which one paints a garment that somebody wears.
#pragma once

#include "room/Whereabouts.h"
#include "ui/mvc/BaseView.h"

// Declares the page for painting a garment, which is a view and a Whereabouts at once. The tool
// methods are public so that code outside the page can switch tools and set the undo buttons,
// while the page's own controls use the private ones. Ask settles whether the user may go, and
// Leave then closes the page.
class AvatarStage;
class PaintFingerController;
class UIDecalView;
namespace engine {
class Button;
class InputField;
class Toggle;
} // namespace engine

class UICreateToEditClothView final : public brask::uikit::BaseView, public Whereabouts {
    DESCRIBED(UICreateToEditClothView)
    UICreateToEditClothView() : BaseView({.mPrefabPath = "Create/Create_EditCloth"}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnDeactive() override;
    void OnDestroy() override;

    void TakeBrush();
    void OpenDecal();
    void OpenTextDecal();
    void HideTextDecal(); // and what else belongs to a tool
    void ShowUndoBtn(bool can);
    void ShowRedoBtn(bool can);
    // Calls agreed at once if nothing is painted; otherwise a question or a running upload comes
    // first.
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;

private:
    void BindFingers();
    void BindTools();
    void BuildPens();
    void OpenDynamicPaintPanel(bool show);
    void OpenSelectPhoto(bool show);
    void Choose(int source); // an EnumPaintClothResourceType
    bool IsPainted() const;
    void Back();
    void OnAnswer(bool isSure);
    void BackToSelectClothView();
    void StickOn(); // the picture that can still be moved
    void Undo();
    void TrySave();
    Ref<engine::Toggle> FindToggle(const char* name) const;

    Ref<AvatarStage> stage_;
    Ref<engine::Button> mUndoBtn, mRedoBtn;
    Ref<UIDecalView> mDecalView;
    Ref<engine::InputField> mTextInput;
    Ref<Node> mDynamicPaintPanel, mSelectPhotoPop, textHint_;
    // Holds only until BuildPens puts the first colour of the model's list here.
    Colour selectColor = Colour::White;
    float selectSize = 0.003f;
};
