/*
 * Turns three messages into opening, closing and hiding one view, whose reference is kept between
 * them. Opening depends on what is chosen in the editor at that moment; closing and hiding don't.
 */
#include "editor/components/DECAddComponentController.h"

#include "building/HGObject.h"
#include "components/framework/SceneElement.h"
#include "editor/components/DECAddComponentView.h"
#include "editor/screen/EditorScreenManager.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(DECAddComponentController, brask::uikit::BaseController)

void DECAddComponentController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::DECAddComponentViewOpen,
            {this, &DECAddComponentController::OnOpenVIEW});
    BindMsg(GameCustomEvent::DECAddComponentViewClose,
            {this, &DECAddComponentController::OnCloseVIEW});
    BindMsg(GameCustomEvent::DECAddComponentViewHide,
            {this, &DECAddComponentController::OnHideVIEW});
}

void DECAddComponentController::OnOpenVIEW() {
    // With nothing chosen, or a thing that has no SceneElement, the message is ignored, as there
    // would be no components to show.
    const auto& chosen = *EditorScreenManager::currentHGObject;
    if (!chosen || !chosen->Get<SceneElement>())
        return;
    brask::uikit::UIManager::Open(m_dECAddComponentView, EnumUIView::DECAddComponentView);
}

void DECAddComponentController::OnCloseVIEW() {
    // Either message may come before the view was ever opened.
    if (m_dECAddComponentView)
        m_dECAddComponentView->Close();
}
void DECAddComponentController::OnHideVIEW() {
    if (m_dECAddComponentView)
        m_dECAddComponentView->Hide();
}
