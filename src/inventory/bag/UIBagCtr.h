// UIBagCtr: opens the user's bag over the room, and closes it with the room.
//
//   SendMessage(GameCustomEvent::OPEN_BAG_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"

class UIBagView;
enum class UseInteractionState;

class UIBagCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIBagCtr)

    static Ref<UIBagCtr> GetInstance() { return instance; }

    void Init() override;
    // Nothing happens while it isn't open.
    void Close();
    void Refresh(); // what it shows may be used up by now, on another phone

private:
    void OnOpenView();
    void OnOpenView_Extra(const Any& payload);
    void OnInteraction(bool busy, UseInteractionState);
    void OnToolEnds();
    Ref<UIBagView> Push();

    static inline Ref<UIBagCtr> instance;
    Ref<UIBagView> uIBagView;
};
