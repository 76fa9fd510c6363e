// UILoading: the busy indicator, which keeps touches from the screen while something is awaited.
// It stays until everybody who showed it has hidden it.
//
//   UILoading::Instance()->Show();
//   ...
//   UILoading::Instance()->Hide(); // on every way out; once too often does no harm
#pragma once

#include "core/Singleton.h"
#include "core/events/LoadWatcher.h"

namespace engine {
class Label;
}

class UILoading final : public brask::MonoSingleton<UILoading> {
    DESCRIBED(UILoading)

    static constexpr Event<int> UILoadingProgress{"UILoadingProgress"}; // percent

    static inline PerWorld<bool> isshowloadui; // the loading view is open, and shows how far it is

    void Show(bool isshowprogress = false); // with the percentage that the event tells
    void Hide(bool ishideprogress = false);
    bool IsShown() const { return mIndexer > 0; }

    // For Awaited. The number stands for the present place: what began before the user left it doesn't count any more.
    int Await();
    void EndAwaiting(int place);
    void LeavePlace();

    // A percentage of its own, from 0 to 1, that never goes back. It shows while the screen is covered.
    void ShowProgress(float val);
    void HideProgress();

    // A small sign that leaves the screen usable and isn't counted.
    void ShowOnceNoMask();
    void HideOnceNoMask();

    void InitOnAwake() override { Hide(); }
    void PerFrame() override;

private:
    void Cover();
    void SetProgressValue(int percent);
    void DropProgress();

    Ref<Node> UIRoot;
    Ref<Node> ColliderMask;
    Ref<Node> rotate;
    Ref<engine::Label> provalue;
    Ref<engine::Label> loadingProgress;
    bool isprogress = false;
    int mIndexer = 0;
    int place_ = 0, awaited_ = 0; // the present place, and what is awaited there
    float curPro = 0;
};

// The busy sign for an answer that may never be heard: it ends with its owner, and when the user goes elsewhere.
class Awaited {
public:
    Awaited() = default;
    ~Awaited() { Set(false); }
    Awaited(const Awaited&) = delete;

    void Set(bool is) {
        auto sign = UILoading::Instance();
        if (std::exchange(is_, is) == is || !sign)
            return;
        if (is)
            place_ = sign->Await();
        else
            sign->EndAwaiting(place_);
    }

private:
    bool is_ = false;
    int place_ = 0;
};
