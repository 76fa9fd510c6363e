// TSCamera: films a fashion show. It stands beside its camera.
#pragma once

#include "engine/scene/Tween.h"

class TSCamera final : public Behaviour {
    DESCRIBED(TSCamera)
    using Frames =
        List<List<float>>; // each has a place, angles, a field of view and the seconds it takes

    void SetCameraEnable(bool enable);
    void SetStartPosition(const List<float>& frame);
    // Cuts to the first one, then glides to the next that takes its time.
    void SetMovePosition(const Frames& datas);

protected:
    void Created() override;

private:
    engine::Tween move_;
};
