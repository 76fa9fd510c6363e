// CommonCoroutine: runs routines and delayed calls for those who are no behaviour themselves. They
// go on until they end or are stopped, whoever started them.
// Not in use yet: StopCoroutine, StopAllCoroutine, FrameCall.
#pragma once

namespace brask::utils {

// Keeps its node through scene loads.
class CommonCoroutineComponent final : public Behaviour {
    DESCRIBED(CommonCoroutineComponent)
    void Created() override { ThisNode().Persist(); }
};

class CommonCoroutine {
public:
    // None: on a node of its own, "__CommonCoroutine__".
    static void Init(const Ref<Behaviour>& mb = {});

    static Routine StartCoroutine(Routine routine);
    static void StopCoroutine(const Routine& routine);
    static void StopAllCoroutine();

    static Routine DelayCall(float time, const Callback<>& cb); // game time; 0 calls at once
    static Routine FrameCall(const Callback<>& cb);             // at the end of this frame

private:
    static Routine InternalDelayCall(float time, Callback<> cb);
    static Routine InternalFrameCall(Callback<> cb);
    static Ref<Behaviour> mCoroutineBinder;
};

} // namespace brask::utils

// Runs routines that must end with the node it is put on.
class CoroutineTask final : public Behaviour {
    DESCRIBED(CoroutineTask)
};
