// A_MT_Prefab: a bar on which a marker goes from each platform's moment in the song to its end. Levels show it as their
// effect "Timeline".
#pragma once

class A_MT_Prefab final : public Behaviour {
    DESCRIBED(A_MT_Prefab)

protected:
    void PerFrame() override;

private:
    Ref<Node> rect_now; // the marker, from the template
};
