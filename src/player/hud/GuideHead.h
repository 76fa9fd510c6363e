// GuideHead: the newbie guide's part of a room's buttons. It offers the page to the guides, says what to do
// next, and at the end that it is done. Beside it is the button of the room's own tasks.
//
//   if (GuideHead::Refuses("Npcpaizhao")) // says so
//       return;
#pragma once

#include "core/events/Watcher.h"

namespace engine {
class Label;
}

class GuideHead final : public Behaviour {
    DESCRIBED(GuideHead)

    // Asks for the page again, to show how one walks.
    static constexpr Event<> RefreshSceneSlider_Guide{"RefreshSceneSlider_Guide"};

    static bool IsGuided(); // by the newbie guide
    // While one is guided, only what the guide's step asks for works.
    static bool Refuses(const std::string& step = "");

    void UpdateSceneTask(); // the tasks have changed
    void ShowSceneTask(bool show);

    Listeners<> ended; // the guide, and its last words show

    // -- For the template ------------------------------------------------------------------------------------
    void OpenSceneTasks();

protected:
    void Created() override;
    void Destroyed() override;
    void Enabled() override { mGuideHeadEnd->SetActive(false); }

private:
    void Listen(bool on);
    void InitNewbieGuideConfig();
    void InitUserGuideConfig_MoveGuide();
    void OnSceneLoaded();
    void ShowTitle(const std::string& text);
    void OnGuideEnd();
    void OnLearnGuideClose();
    Routine ShowEnd();

    Ref<Node> mGuideHead, mGuideHeadEnd, SceneTaskBtn, SceneTaskBtn_tishiImg;
    Ref<engine::Label> mGuideHeadText;
    bool mmGuideHeadEndShow = false; // its last words are due
};
