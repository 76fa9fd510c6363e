/*
 * Offers the effects listed in the config tables and adds a new record to the thing for each one
 * taken.
 */
#include "editor/components/libraries/FXListUI.h"

#include "config/tables/CfgManager.h"

DESCRIBE(FXListUI, LibraryPanel)

using AnimatorEditor::PersonList;

const std::vector<Shared<PersonList>>& FXListUI::Offers() const {
    return CfgManager::Instance().ConfigFXs;
}

Library::Look FXListUI::LookOf(const PersonList& entry) const {
    return {entry.info.empty() ? entry.desc : entry.info, entry.pathUrl};
}

// Each has a place of its own.
void FXListUI::Take(const Entry& entry) {
    // A copy, because the entry belongs to the shared table: the same effect taken twice has to be
    // two records.
    auto effect = Create<PersonList>();
    effect->info = entry->info;
    effect->desc = entry->desc;
    effect->pathUrl = entry->pathUrl;
    AddDecType(effect);
}
