// UIBagCtr: opens the user's bag over the room, and closes it with the room.
//
//   SendMessage(GameCustomEvent::OPEN_BAG_VIEW);
//   SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW, UIBagCtr::Opening{BagKind::Seed}); // at a tab
#pragma once

#include "ui/mvc/BaseController.h"

class UIBagView;
enum class UseInteractionState;

class UIBagCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIBagCtr)

    struct Opening {
        std::string bagType; // of the tab
        Callback<> closed = {};
    };

    static Ref<UIBagCtr> GetInstance() { return instance; }

    void Init() override;
    // Nothing happens while it isn't open.
    void Close();
    void Refresh(); // what it shows may be used up by now, on another phone

private:
    void OnOpenView();
    void OnOpenView_Extra(const Any& page);
    void OnInteraction(bool busy, UseInteractionState);
    void OnToolEnds();
    Ref<UIBagView> Push();

    static inline Ref<UIBagCtr> instance;
    Ref<UIBagView> uIBagView;
};
