// DoubleInteractActionUI: a button that floats over a point of the world.
//
//   auto button = DoubleInteractActionUI::Init("seat 3", point, {this, &Seat::OnTap});
//   button->Group_Show();
#pragma once

#include "components/icons/ScreenIcon.h"

class DoubleInteractActionUI final : public ScreenIcon {
    DESCRIBED(DoubleInteractActionUI)

    // The one of that name, made when there is none.
    static Ref<DoubleInteractActionUI> Init(const std::string& arg, const Ref<Node>& dataTrans,
                                            const Callback<bool>& Act);
    static void Clear();

protected:
    std::optional<Vector3> Place() const override;
    void OnTap() override { FingerEvent(true); }

private:
    static inline PerWorld<Map<std::string, Ref<DoubleInteractActionUI>>> SaveItem;
    Ref<Node> IconTrans;
    Callback<bool> FingerEvent;
};
