// RewardUse: what the user can do at once with a single thing that they have got: call the pet, get into the vehicle,
// take the tool.
#pragma once

class RewardData;

struct RewardUse {
    std::string text; // of the button, not translated yet
    Callback<> action;

    static std::optional<RewardUse> Of(const RewardData& reward);
};
