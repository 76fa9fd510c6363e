/*
 * Passes a caller's entries to the offered list and opens it, keeping the callback first because
 * Take hands it the chosen entry.
 */
#include "editor/components/libraries/UniversalSingleListUI.h"

DESCRIBE(UniversalSingleListUI, LibraryPanel)

void UniversalSingleListUI::Enter(const List<Entry>& lists, const Callback<Entry>& callback) {
    if (!lists.IsSet())
        return;
    callback_ = callback;
    Offer(lists);
    ButDefault();
}

Library::Look UniversalSingleListUI::LookOf(const AnimatorEditor::PersonList& entry) const {
    return {entry.info, entry.pathUrl};
}
