// SKInputPlane: where people write to each other on the ship. In meetings it says which one it is, and the arrow beside that
// opens the list of all of them.
#pragma once

class SKInputData;
class SKInputInfoPlane;
class SKInuptFly;
namespace engine {
class InputField;
class Label;
} // namespace engine

class SKInputPlane final : public Behaviour {
    DESCRIBED(SKInputPlane)

    void JianTouClick(); // between the line and the list
    void SendClick();

protected:
    void Created() override;
    void LateFrame() override;

private:
    void Listen();
    void ShowInput(bool show);
    void ShowInputPlane(bool show);
    void ShowInputTopNode(bool show);
    void ShowFly(const Shared<SKInputData>& data);

    List<Ref<SKInuptFly>> sKInuptFlies; // some of them wait for the next text
    float foot_ = 0;                    // where the line stands without a keyboard
    // From the template.
    Ref<Node> topnode, inputnode;
    Ref<engine::Label> topdes;
    Ref<engine::InputField> inputField;
    Ref<SKInputInfoPlane> skinputinfoplane;
    Ref<SKInuptFly> flyitem;
};
