/*
 * Lists films from UgcCreateProxy in a grid, and opens the recording page for the one that is
 * chosen or for none.
 */
#include "ugc/create/UgcMimicView.h"

#include "ugc/create/ElementReplies.h"
#include "ugc/create/UgcCreateProxy.h"
#include "ugc/create/UgcGrid.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UgcMimicView, UgcTabPage, FIELDS(mUGCList), METHODS(Create))

void UgcMimicView::Load() {
    // Just the first page of ten. How() is not passed, since GetUgcMimic always asks quietly.
    UgcCreateProxy::Get()->GetUgcMimic({this, &UgcMimicView::ShowList}, 1, 10, Refused());
}

void UgcMimicView::ShowList(const List<Shared<UgcMimicData>>& templates) {
    std::vector<UgcWork> works;
    for (const auto& film : templates)
        works.push_back({.icon = film->icon, .name = film->name, .open = [film] {
                             SendMessage(GameCustomEvent::OPEN_ANIMRECORD_VIEW,
                                         std::string(film->template_id));
                         }});
    mUGCList->Show(std::move(works));
}

// The same event as for a film, but with an empty Any in place of the template_id.
void UgcMimicView::Create() { SendMessage(GameCustomEvent::OPEN_ANIMRECORD_VIEW, Any()); }
