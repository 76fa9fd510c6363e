// UISugarLoadView: covers the obstacle race while a course loads: which one, in which room, and how far it is.
#pragma once

class SugarLoadData;
namespace engine {
class Label;
class Picture;
class Progress;
} // namespace engine

class UISugarLoadView final : public Behaviour {
    DESCRIBED(UISugarLoadView)

    void Show(const SugarLoadData& course);
    void jiazaijieshu() { iscomplete = true; } // the course is there: it ends soon
    void Hide();
    void Leave(); // the race

protected:
    void PerFrame() override;

private:
    void ShowNumber();

    // From the template.
    Ref<engine::Picture> MainBg, touxiang;
    Ref<engine::Label> jiazaitiao, roomName, checkPoint, round;
    Ref<engine::Progress> Bar;

    bool iscomplete = false;
    int startNum = 0; // per cent
    float Timer = 0;
};
