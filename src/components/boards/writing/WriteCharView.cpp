/*
 * Gives the page its input when it is created and passes the scale for the screen on to it.
 */
#include "components/boards/writing/WriteCharView.h"

#include "components/boards/writing/WriteCharMono.h"

DESCRIBE(WriteCharView, brask::uikit::BaseView)

void WriteCharView::OnCreate() {
    BaseView::OnCreate();
    drawmono = mFrameObj->GetOrAdd<WriteCharMono>();
}

void WriteCharView::Aspate(float scale) { drawmono->Fit(scale); }
