// UIPTKEnterEffect: what the panel over a show in the hall hears, from whoever shows the show; see PTKEnterView.
#pragma once

#include "core/events/Watcher.h"

class MasterData;

class UIPTKEnterEffect {
public:
    // The author's id, the show's, the author's name and the address of their picture. All are empty between two shows.
    static constexpr Event<std::string, std::string, std::string, std::string> RefreshRole{
        "UIPTKENTERFRESH"};
    static constexpr Event<bool> Show{"UIPTKENTERSHOW"};
    // Called when the studio is left, entered, and left again.
    static constexpr Event<Callback<>, Callback<>, Callback<>> EnterAction{"UIPTKENTERACTION"};
    static constexpr Event<> CloseEnter{"UIPTKENTERClOSE"};
    static constexpr Event<Shared<MasterData>> RoleData{"UIPTK_ROLE_DATA"};
};
