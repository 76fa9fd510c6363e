#include "core/world/CommonCoroutine.h"

DESCRIBE(CoroutineTask, Behaviour)

namespace brask::utils {

DESCRIBE(CommonCoroutineComponent, Behaviour)

Ref<Behaviour> CommonCoroutine::mCoroutineBinder;

void CommonCoroutine::Init(const Ref<Behaviour>& mb) {
    mCoroutineBinder =
        mb ? mb : Create<Node>("__CommonCoroutine__")->Add<CommonCoroutineComponent>();
}

Routine CommonCoroutine::StartCoroutine(Routine routine) {
    return mCoroutineBinder->StartRoutine(std::move(routine));
}
void CommonCoroutine::StopCoroutine(const Routine& routine) {
    mCoroutineBinder->StopRoutine(routine);
}
void CommonCoroutine::StopAllCoroutine() { mCoroutineBinder->StopAllRoutines(); }

Routine CommonCoroutine::DelayCall(float time, const Callback<>& cb) {
    return StartCoroutine(InternalDelayCall(time, cb));
}
Routine CommonCoroutine::FrameCall(const Callback<>& cb) {
    return StartCoroutine(InternalFrameCall(cb));
}

Routine CommonCoroutine::InternalDelayCall(float time, Callback<> cb) {
    if (time > 0)
        co_await Seconds(time);
    cb();
}
Routine CommonCoroutine::InternalFrameCall(Callback<> cb) {
    co_await EndOfFrame();
    cb();
}

} // namespace brask::utils
