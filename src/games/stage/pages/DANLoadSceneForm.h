// DANLoadSceneForm: the page before each stage of a match: doors run past and stop at the one that is played next, which
// loads while the seconds count down. Then it tells the server that this client is ready.
#pragma once

#include "core/module/MoxForm.h"
#include "games/framework/StepTimer.h"

namespace engine {
class Label;
}
namespace DANGame {
class DANGameMapItem;
}

class DANLoadSceneForm final : public MoxForm {
    DESCRIBED(DANLoadSceneForm)

    void ShowForm(const Any& args = {}) override;
    void OnClickBack(); // out of the match

protected:
    void Listen(bool on) override;
    void OnUpdate() override;

private:
    void RefreshList();
    void OnStageLoadReady();
    void OnStageGenerateEnd();
    void Stop();
    void Place();
    void CountDown();
    void OnCounted();
    void TryToEnd();

    // From the template.
    Ref<Node> content, dots, dot, timeimg, loading;
    Ref<DANGame::DANGameMapItem> item;
    Ref<engine::Label> Round, timetext;
    float contentspacing = 440; // from door to door

    List<Ref<DANGame::DANGameMapItem>> showitems;
    int stages = 0;       // doors in one round; the same ones may come twice to fill the screen
    float way = 0;        // how far the doors have run
    float goal = 0;       // where the next one stands in the middle, once it is known
    int targetindex = -1; // of the next one; -1 until it is known
    bool rot = false, stagegenerate = false, isTold = false, hasCounted_ = false;
    StepTimer count_;
};
