// NewMainController: the hub's newer home page, on which the user's avatar stands.
#pragma once

#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"

class NewMainButtonData;
class NewMainView;

class NewMainController final : public brask::uikit::BaseController {
    DESCRIBED(NewMainController)

    static Ref<NewMainController> GetInstance() { return instance; }

    void Init() override;
    bool IsShown() const;
    void ToRay(Vector2 pixel); // opens the avatar editor when the avatar is there
    void OpenFaceEdit();

private:
    void OnOpenMainView();
    void CloseNewMain(const Any& destroy);
    void OnViewDestroyed();
    void GetNewMainData();
    void SetUi();

    static inline Ref<NewMainController> instance;
    Ref<NewMainView> mainView;
    List<Shared<NewMainButtonData>> newMainButtonListDatas; // asked for once a run
    UntilThere buttons_{this};
};
