/*
 * Supplies the kinds of action from the config tables and the actions of a kind from the server,
 * as entries for KindsListUI to keep and show.
 */
#include "editor/components/libraries/ActionListUI.h"

#include "config/tables/CfgManager.h"
#include "net/http/SharedCall.h"

DESCRIBE(ActionListUI, LibraryPanel)

// Those without a status are for things only: nobody sits down in the air.
void ActionListUI::LoadKinds(const Callback<std::optional<Kinds>>& done) {
    // The tables are at hand, so done is called before this returns and there is no failure to
    // report. An empty list still counts as an answer.
    Kinds kinds;
    for (const auto& [id, type] : CfgManager::Instance().dicActionType)
        if (engine::ToInt(type->action_type_status) != 1)
            kinds.push_back({.id = type->action_type_id, .name = type->action_type_name});
    done(kinds);
}

void ActionListUI::LoadPage(const std::string& kind, int,
                            const Callback<std::optional<Page>>& done) {
    auto take = [done](const Json& reply) {
        Page actions;
        for (const Json& one : reply["action_list"].Items()) {
            if (one["action_file"].AsText().empty()) // a face alone is no pose
                continue;
            auto action = Create<AnimatorEditor::PersonList>();
            action->info = one["action_name"].AsText();
            // The file travels in desc for whoever receives the chosen entry; the list itself
            // shows only info and pathUrl.
            action->desc = one["action_file"].AsText();
            action->pathUrl = one["action_icon"].AsText();
            actions.push_back(action);
        }
        done(actions);
    };
    SharedCall::Ask(
        PROTOCOLS::actionlist, {{"action_type_id", kind}}, Callback<Json>(take),
        [done](const Json&) { done({}); }, Asking::Quiet);
}
