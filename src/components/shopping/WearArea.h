// WearArea: the racks of clothes in one part of a shop, and what they sell.
#pragma once

#include "components/shopping/WearClothComponent.h"

class WearArea final : public Record {
public:
    static constexpr const char* Everywhere = "None"; // of racks that are in no area

    void Show(bool show) const {
        for (const auto& rack : racks)
            if (rack)
                rack->ThisNode().SetActive(show);
    }

    std::vector<std::string> elementIds;
    List<Ref<WearClothComponent>> racks;
    bool isLoaded = false, isEntered = false;
};
