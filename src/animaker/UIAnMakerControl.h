// UIAnMakerControl: opens the animation maker.
#pragma once

class UIAnMakerControl {
public:
    // `entered` is called at once, `left` when the user leaves it. Without an id it begins a new show.
    static void Load(const Callback<>& left, const Callback<>& entered, const std::string& showId,
                     const std::string& otherUserId);
};
