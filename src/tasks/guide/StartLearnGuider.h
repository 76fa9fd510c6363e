// StartLearnGuider: short lessons for newcomers, each with a reward. A lesson may be in another room, where the new
// room's panel goes on with it.
#pragma once

#include "ui/mvc/FormPages.h"

struct CFG_Vantor_Guide_newer;
class CreatGuiderLinerender;
class StartLearnGuider;
namespace engine {
class Button;
class CanvasGroup;
class Label;
class TexturePicture;
} // namespace engine

using Lesson = Shared<CFG_Vantor_Guide_newer>;

class RoomData;

class StartLearnGuiderItem final : public Behaviour {
    DESCRIBED(StartLearnGuiderItem)

    void SetData(const Lesson& lesson, const Ref<StartLearnGuider>& panel);
    void TaskEnd(); // shows whether it is done

    Ref<engine::Label> m_title_text, m_jb_text;
    Ref<engine::Button> m_onclick;
    Ref<engine::TexturePicture> m_guidicon_Image;
    Ref<Node> m_jb_game, m_zs_game;

private:
    Lesson itemData;
};

class StartLearnGuider final : public Behaviour {
    DESCRIBED(StartLearnGuider)

    static bool IsAnyLeft();     // that isn't done
    static bool BeginsHere();    // one that was chosen elsewhere
    void NewbieGuide_TitleFun(); // the list anew; its button goes once all lessons are done
    void OpenPlanCanvas(bool open);
    void OnOpen() { OpenPlanCanvas(true); }
    void OnClose();
    void TypeGuider(const Lesson& lesson); // here, or after a question in the lesson's room
    void TaskComplete();

    Ref<Node> m_clickOpen, m_openPlan, parentScroll;

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    void ShowEntry(const bool& show);
    static void MarkDone(const Lesson& lesson);
    void ShowDone();
    void GoToRoom(const Lesson& lesson);
    void StartHere(const Lesson& lesson);
    void StartFishing();
    void OnArrived();
    void OnPagesSeen();
    void PointAtBag();
    void OnBagOpened();
    static Routine PointAtRod(Ref<StartLearnGuider> panel);
    Routine OnBagClosed(Lesson lesson);
    void Leave();
    void PointAt(const Ref<Node>& control);

    Lesson guidCurrent; // what the user learns now
    std::unique_ptr<CreatGuiderLinerender> m_creatGuider;
    bool awaitsBag_ = false;                 // that somebody opens it
    static PerWorld<Lesson> StaitemData;     // to begin in the next room,
    static PerWorld<Shared<RoomData>> room_; // unless the way leads elsewhere
};

class StartLearnGuiderView final : public brask::uikit::BaseView {
    DESCRIBED(StartLearnGuiderView)
    StartLearnGuiderView()
        : BaseView({.mPrefabPath = "StartLearnGuider/startLearnGuider",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer4}) {}
};

class StartLearnGuiderController final : public PageController {
    DESCRIBED(StartLearnGuiderController)
    void Init() override;
    StartLearnGuiderController()
        : PageController({EnumUIView::StartLearnGuiderView,
                          GameCustomEvent::StartLearnGuiderViewOpen,
                          GameCustomEvent::StartLearnGuiderViewClose}) {}
};
