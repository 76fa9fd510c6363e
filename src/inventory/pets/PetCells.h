// What the card of a pet is made of: PetActionTypeCell, a tab, and PetActionCell, something to do.
#pragma once

#include "inventory/pets/PetActionData.h"

namespace engine {
class Icon;
class Label;
} // namespace engine

class PetActionTypeCell final : public Behaviour {
    DESCRIBED(PetActionTypeCell)
    void Show(const Shared<PetActionTypeUIData>& tab, bool on);

private:
    void OnChanged(bool on);
    Shared<PetActionTypeUIData> tab_;
    Ref<engine::Icon> mIcon;
    Ref<engine::Label> mName;
};

class PetActionCell final : public Behaviour {
    DESCRIBED(PetActionCell)
    void Show(const Shared<PetActionData>& action);

private:
    void OnTap();
    Shared<PetActionData> action_;
    Ref<engine::Icon> mIcon, mSelectIcon;
    Ref<engine::Label> mName, mSelectName;
    Ref<Node> mSelect; // over the rest while it goes on
};
