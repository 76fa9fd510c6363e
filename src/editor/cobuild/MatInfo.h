// MatInfo: a paint that the server offers for one part of a thing.
#pragma once

#include "proto/records/texturedata.h"

class MatInfo final : public texturedata {
    DESCRIBED(MatInfo)

    Text mapping_pkg_name; // as users read it
    int index = 0;         // of the part, from 1
    bool isSettle = false; // it is only shown: taps pass through

    // For what it costs. `failed` hears of a refusal after the user, also when no answer came.
    void Buy(const Callback<Json>& done, const Callback<Json>& failed) const;

    // In coins or, without a price in those, in diamonds.
    bool IsForCoins() const { return std::string_view(mapping_jb) != "0"; }
};
