/*
 * Links the close button and the tab buttons of a library to its methods. A tab click marks that
 * tab in m_curlist_But and sets typtShow: 0 for List_But_Default, 1 for List_But_real.
 */
#include "editor/components/DECListBase.h"

#include "engine/controls/Button.h"

DESCRIBE(LibraryPanel, AnimatorEditor::AddGroupBase,
         FIELDS(CloseButton, List_But_Default, List_But_real))

void LibraryPanel::Created() {
    AddGroupBase::Created();
    CloseButton->clicked.Add({this, &LibraryPanel::Exit});
    // Either tab may be absent, CloseButton may not.
    if (List_But_Default)
        List_But_Default->clicked.Add({this, &LibraryPanel::ButDefault});
    if (List_But_real)
        List_But_real->clicked.Add({this, &LibraryPanel::ButReal});
}

void LibraryPanel::Exit() { Group_Hide(); }

void LibraryPanel::ButDefault() {
    m_curlist_But.Set(List_But_Default);
    typtShow = 0;
}
void LibraryPanel::ButReal() {
    m_curlist_But.Set(List_But_real);
    typtShow = 1;
}
