/*
 * Shows the component editor for whatever is chosen when the view becomes active. OnActive enters
 * the element into DecComponentTotal and then builds the groups, and hiding or destroying the view
 * exits it again.
 */
#include "editor/components/DECAddComponentView.h"

#include "building/HGObject.h"
#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/screen/EditorScreenManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "scene/document/ElementData.h"

DESCRIBE(DECAddComponentView, AddCanvasGroupBase)

void DECAddComponentView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    decComponentTotal = mFrameObj->Get<DecComponentTotal>();
    // The button only hides the view, which can then be shown again with another element.
    mFrameObj->Find("Panel/Top/Close")
        ->Get<engine::Button>()
        ->clicked.Add({this, &DECAddComponentView::Hide});
}

void DECAddComponentView::OnActive() {
    AddCanvasGroupBase::OnActive();
    const auto& chosen = *EditorScreenManager::currentHGObject;
    auto element = chosen ? chosen->Get<SceneElement>() : nullptr;
    // Returns before Enter, so the Exit in OnDeactive can come without one.
    if (!element)
        return;
    // An element without data gets an empty title, not the one of the element before.
    ShowTranslated(mFrameObj->Find("Panel/Top/Title")->Get<engine::Label>(),
                   element->elementData ? std::string(element->elementData->element_name) : "");
    decComponentTotal->Enter(element);
    CreateCompsAttrs(element);
}

void DECAddComponentView::OnDeactive() {
    AddCanvasGroupBase::OnDeactive();
    decComponentTotal->Exit();
}
void DECAddComponentView::OnDestroy() {
    AddCanvasGroupBase::OnDestroy();
    decComponentTotal->Exit();
}
