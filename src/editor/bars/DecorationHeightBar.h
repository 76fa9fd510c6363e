// DecorationHeightBar: lifts and lowers a thing while one of its buttons is held, until it is close to something solid.
#pragma once

class BuildObject;
class HoldButton;

class DecorationHeightBar final : public Behaviour {
    DESCRIBED(DecorationHeightBar)

    void SetBar(const Ref<BuildObject>& build); // none: it hides
    void BottomBuild();                         // the thing falls onto what is below

    Listeners<bool> held; // one of them

protected:
    void Created() override;
    void PerFrame() override;

private:
    void Move(float way); // 1 is up

    Ref<BuildObject> curbuild;
    Ref<HoldButton> up, down;
    bool pointup = false, pointdown = false;
};
