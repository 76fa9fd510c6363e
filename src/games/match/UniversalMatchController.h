// UniversalMatchController: opens and closes the page of a match. Whoever has opened it finds it here:
//
//   SendMessage(GameCustomEvent::UniversalMatchView_Open);
//   if (auto page = UniversalMatchController::Page())
//       page->OpenTimeParent(true, 30, {this, &Hoop::OnTimeOver});
#pragma once

#include "ui/mvc/BaseController.h"

class UniversalMatchMono;
class UniversalMatchView;

class UniversalMatchController final : public brask::uikit::BaseController {
    DESCRIBED(UniversalMatchController)

    static Ref<UniversalMatchMono> Page(); // none while it is closed

    void Init() override;
    void OnpnViewVIEW();
    void Close();

    static inline Ref<UniversalMatchController> Instance;
    Ref<UniversalMatchView> universalMatchView;
};
