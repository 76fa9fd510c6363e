/*
 * Passes a button's tab number to the create hub, if there is one.
 */
#include "ugc/cloth/UICreateToOtherView.h"

#include "ugc/create/UgcCreateForm.h"

DESCRIBE(UICreateToOtherView, Behaviour, METHODS(ToOtherView))

void UICreateToOtherView::ToOtherView(int index) {
    if (auto hub = UgcCreateForm::instanceview)
        hub->InitIndex(index);
}
