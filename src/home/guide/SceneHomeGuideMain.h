// SceneHomeGuideMain: leads new users through furnishing their home, task by task.
#pragma once

class SceneHomeGuideMain final : public Behaviour {
    DESCRIBED(SceneHomeGuideMain)

    static Ref<SceneHomeGuideMain> Instance() { return *instance; }
    static void InitEntity(); // makes it
    void TryGuide();          // to the next task

private:
    static inline PerWorld<Ref<SceneHomeGuideMain>> instance;
};
