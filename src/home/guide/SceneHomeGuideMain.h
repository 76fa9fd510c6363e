// SceneHomeGuideMain: leads new users through furnishing their home, task by task, and then through it as a visitor. What
// it says is in SceneHomeNewGuideConfig, where a finger goes is shown by MaskGuideForm, and what each content does is in
// SceneHomeGuideSteps.cpp. Whoever leaves halfway begins next time with the task that they were at.
//
// Nobody is left standing: what can't be had is left out, and what came to nothing is asked for again.
#pragma once

#include "core/module/ManagerBase.h"
#include "core/util/Latest.h"
#include "home/guide/SceneHomeNewGuideConfig.h"

#include <functional>
#include <optional>

class BuildObject;
class HomeSceneObjListView;
class ItemData;

class SceneHomeGuideMain final : public ManagerBase {
    DESCRIBED(SceneHomeGuideMain)
    ~SceneHomeGuideMain() override;

    static Ref<SceneHomeGuideMain> Instance() { return *instance; } // none while nobody is guided
    static void InitEntity(); // makes it, for the home that opens
    void TryGuide();          // begins, once the room stands
    void CompleteContent();   // to the next one

protected:
    void OnInit() override;
    void Listen(bool on) override;
    void OnUpdate() override;
    void OnClear() override;

private:
    using HomeTaskType = Mox_SceneHome::HomeTaskType;
    struct Step;
    static const Step* StepOf(HomeTaskType task, int content);

    // -- From one to the next ------------------------------------------------------------------------------------------
    void OnRole();
    Routine Begin();
    void LookFromAbove() const;
    void NextGuideTask();
    void NextGuideContent();
    void ShowMessage();
    void OnCompleteAllContent();
    void CompleteGuide();
    void SendCompleteGuide() const;
    void OnClickMessage();
    void OnSetHomeTask(const Any& with);
    void OnMessageCancel();
    void OnPageCloses(const Ref<Node>& page);
    bool IsWaiting() const;
    void Again();
    void SetFree(bool free) const; // the buttons that aren't part of it

    // -- Pointing ------------------------------------------------------------------------------------------------------
    struct Hole {
        Vector2 size, pixel; // of its middle
    };
    using Where = std::function<std::optional<Hole>()>; // none: not there, or not yet
    void Point(const Where& where, bool dims, const Callback<>& tap);
    void PointAt(const Ref<Node>& control, bool dims, const Callback<>& tap);
    void PointAt(const Ref<BuildObject>& thing, const Callback<>& tap);
    void Follow();

    // -- What the contents do ------------------------------------------------------------------------------------------
    void PointAtRubbish();
    void PointAtDelete();
    void BeginWalls();
    void ShowWallSign();
    void PointAtWall();
    void OnWallpaper(const Any& with);
    void BeginFloor();
    void PointAtFloor();
    void OnFloor(const Any& with);
    void BeginPlacing();
    void PointAtKind();
    void OnKind(const Any& with);
    void PointAtThing();
    void OnThing(const Any& with);
    void PlaceThing();
    void Stands(const Ref<BuildObject>& build);
    void OnMisplaced();
    void PointAtFurniture();
    void PointAtMover();
    void SelectFurniture();
    void BeginVisit();
    void PointAtPlay();
    void OnRoom(const Any& with);
    void PointAtStop();
    void PointAtInvitation();
    void PointAtNews();
    void PointAtClose();
    void LookAtMusicBox();
    void LookAtBoard();
    void LookAtFrame();
    template <class T>
    void LookAt();

    void TakeRubbishAway() const;
    void QuickSave();
    void SetGuideFuraton(const Ref<BuildObject>& build);
    void TakeCopy();
    Routine ICheckGuideMove();

    static inline PerWorld<Ref<SceneHomeGuideMain>> instance;

    int guideindex = 0; // the task, and how far the server knows that they are
    int guidecontentindex = 0;
    const Mox_SceneHome::HometaskContent* curcontent = nullptr;
    Latest content_{this};

    Where where_;
    Callback<> tap_;
    bool dims_ = false, isPointing_ = false;
    float idle_ = 0; // how long nothing could be done
    int tries_ = 0;
    Callback<> leave_; // ends what the content has begun

    Ref<BuildObject> targetbuild; // to be moved
    Ref<Node> guidebox;           // to there
};
