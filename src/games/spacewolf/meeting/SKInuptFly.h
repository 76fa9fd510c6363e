// SKInuptFly: what somebody wrote, on its way across the screen. Once it has left, it can be used again.
#pragma once

#include "engine/scene/Tween.h"

class SKInputData;
class SKTipUserItem;
namespace engine {
class Label;
}

class SKInuptFly final : public Behaviour {
    DESCRIBED(SKInuptFly)

    void StartInfo(const Shared<SKInputData>& data);
    void SetActive(bool show);
    bool GetEnable() const { return ThisNode().IsSwitchedOn(); } // still flies

private:
    bool LiesOnAnother() const;

    engine::Tween tween;
    Ref<SKTipUserItem> userItem; // from the template, as below
    Ref<engine::Label> contenttext;
};

// SKInputInfoItem: the same as a line of a list.
class SKInputInfoItem final : public Behaviour {
    DESCRIBED(SKInputInfoItem)

    void StartInfo(const Shared<SKInputData>& data);

private:
    Ref<SKTipUserItem> userItem;
    Ref<engine::Label> contenttext;
};
