// SceneHomeGuideForm: a page over the home with what it can become: its rooms and scenes to build, friends to visit, and
// three steps that follow each other. OPEN_SCENEHOMEGUIDE_VIEW opens it.
// Not in use yet: GuideExtendPoint, OnSelectPointItem, ContinueGuide, SetClickComplete.
#pragma once

#include "core/module/MoxForm.h"
#include "home/guide/SceneHomeGuideConfig.h"
#include "ui/mvc/FormPages.h"

class SceneHomeExtendGuideItem;
class scenehomeguidecompletestepview;
class scenehomeguideobjlistview;
class scenehomeguidepriceview;
class scenehomeguidequitview;
class scenehomeguideroomlistview;
class scenehomeguidescoreview;

class SceneHomeGuideForm final : public MoxForm {
    DESCRIBED(SceneHomeGuideForm)
    using Point = Shared<Mox_SceneHome::SceneHomeGuideData>;

    static Ref<SceneHomeGuideForm> Instance() { return *instance; }

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    // Asks what can stand there, once while the page is open; `action` follows.
    void GuideExtendPoint(const Point& point, const Callback<>& action);
    void OnSelectPointItem(const Ref<SceneHomeExtendGuideItem>& item);
    void ContinueGuide();
    void ShowRelase(); // the button that keeps what was built
    void StartRelase();

    // -- The steps: done, how well, and what it brings -----------------------------------------------------------------
    void ShowComplete(const Callback<>& action);
    void ShowScroe();
    void ShowPrice();
    void ShowContinue(); // the home anew, with the places where it can grow

    // -- For the template ----------------------------------------------------------------------------------------------
    void ShowRooms();
    void ShowFriends();
    void SaveArea();       // that was built
    void EnterHomeScane(); // the home anew
    void BackToHomeView(); // out of it
    void ClearFamilyArea();
    void OnClickClose();

protected:
    void OnAwake() override;

private:
    static inline PerWorld<Ref<SceneHomeGuideForm>> instance;
    Map<std::string, Json> localdata; // by the points' ids

    // From the template.
    Ref<scenehomeguideroomlistview> roomlistview;
    Ref<scenehomeguideobjlistview> objlistview;
    Ref<scenehomeguidequitview> quitview;
    Ref<Node> topmenu, releasebtn;
};

class SceneHomeGuideView final : public FormView {
    DESCRIBED(SceneHomeGuideView)
    SceneHomeGuideView()
        : FormView({.mPrefabPath = "PersonCenter/SceneHomeGuideView",
                    .mRootNodeLayer = UILayer::Popup}) {}
};

class SceneHomeGuideController final : public PageController {
    DESCRIBED(SceneHomeGuideController)
    SceneHomeGuideController()
        : PageController({EnumUIView::SceneHomeGuideView, GameCustomEvent::OPEN_SCENEHOMEGUIDE_VIEW,
                          GameCustomEvent::CLOSE_SCENEHOMEGUIDE_VIEW}) {}

    void Init() override;
};

// -- The steps' panels -----------------------------------------------------------------------------------------------

class scenehomeguidecompletestepview final : public MoxForm {
    DESCRIBED(scenehomeguidecompletestepview)
    void SetClickComplete(const Callback<>& action) { clickcomplete = action; }
    void OnClickComplete();

private:
    Callback<> clickcomplete;
};

class scenehomeguidescoreview final : public MoxForm {
    DESCRIBED(scenehomeguidescoreview)
    void CompleteScore();
};

class scenehomeguidepriceview final : public MoxForm {
    DESCRIBED(scenehomeguidepriceview)
    void CompletePrice();
};
