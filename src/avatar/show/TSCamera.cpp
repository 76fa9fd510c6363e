/*
 * Places and moves the show's camera by frames of numbers. Shot turns a frame into a place, a turn
 * and a field of view, and a tween blends two of them.
 */
#include "avatar/show/TSCamera.h"

#include "engine/draw/Camera.h"

DESCRIBE(TSCamera, Behaviour)

struct Shot {
    explicit Shot(const List<float>& frame) {
        // Numbers a short frame lacks count as 0; a missing field of view is then raised to 1.
        auto number = [&](std::size_t i) { return i < frame.size() ? frame[i] : 0; };
        place = {number(0), number(1), number(2)};
        turned = Quaternion::FromAngles({number(3), number(4), number(5)});
        fieldOfView = std::clamp(number(6), 1.f, 170.f);
        seconds = number(7);
    }
    void Put(Node& camera) const {
        camera.SetPosition(place);
        camera.SetRotation(turned);
        camera.Get<engine::Camera>()->fieldOfView = fieldOfView;
    }
    Vector3 place;
    Quaternion turned;
    float fieldOfView, seconds;
};

void TSCamera::Created() {
    auto camera = ThisNode().GetOrAdd<engine::Camera>();
    camera->farthest = 250;
}

void TSCamera::SetCameraEnable(bool enable) { Get<engine::Camera>()->SetEnabled(enable); }

void TSCamera::SetStartPosition(const List<float>& frame) {
    // A glide still running would pull the camera away from the cut.
    move_.Kill();
    Shot(frame).Put(ThisNode());
}

void TSCamera::SetMovePosition(const Frames& datas) {
    if (datas.empty())
        return;
    SetStartPosition(datas[0]);
    const Shot from(datas[0]);
    for (std::size_t i = 1; i < datas.size(); ++i) {
        const Shot to(datas[i]);
        // With seconds of 0, 0 and 4 it cuts to the first, skips the second, and glides from the
        // first to the third in 4 seconds.
        if (to.seconds <= 0)
            continue;
        move_ = engine::StartTween(Ref<Object>(this), to.seconds, [=, this](float t) {
            Shot now = to;
            now.place = engine::Mix(from.place, to.place, t);
            now.turned = engine::Mix(from.turned, to.turned, t);
            now.fieldOfView = engine::Mix(from.fieldOfView, to.fieldOfView, t);
            now.Put(ThisNode());
        });
        return;
    }
}
