// UIAdaptive: scales its canvas by the width of the screen when that is very tall, else by its height.
#pragma once

class UIAdaptive final : public Behaviour {
    DESCRIBED(UIAdaptive)
    void FirstRun() override;
};
