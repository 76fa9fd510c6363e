/*
 * Wires the page's one button, when the page is created, to the action that mCallBtn holds at the
 * moment of a click.
 */
#include "scene/loading/LoadScenePagView.h"

#include "engine/controls/Button.h"

DESCRIBE(LoadScenePagView, brask::uikit::BaseView)

void LoadScenePagView::OnCreate() {
    BaseView::OnCreate();
    Frame()->Find("Image/Button")->Get<engine::Button>()->clicked.Add({this, [this] {
                                                                           mCallBtn();
                                                                       }});
}
