// Action_SysList: movements that avatars know.
#pragma once

// Holds shared entries whose fields are all texts, action_id and action_json too; nothing is
// parsed here.
struct Action_SysList final : Record {
    DESCRIBED(Action_SysList)

    struct Action_Sys final : Record {
        DESCRIBED(Action_Sys)
        Text action_id, action_name, action_desc, action_icon, action_file, action_trans,
            action_json;
    };
    List<Shared<Action_Sys>> action_list;
};
