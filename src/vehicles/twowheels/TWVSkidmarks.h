// TWVSkidmarks: the last dark marks that tyres have left on the ground, as one mesh.
#pragma once

namespace engine {
class Mesh;
}

namespace TwoWheelVehicle {

class TWVSkidmarks final : public Behaviour {
    DESCRIBED(TWVSkidmarks)

    static Ref<TWVSkidmarks> Make(); // in the world

    // Goes on from the mark of that number; -1 begins a new trail. The new one's number, or -1 when there is none.
    int AddSkidMark(Vector3 pos, Vector3 normal, float intensity, int lastIndex);

    int maxMarks = 8;
    float markWidth = 0.075f, groundOffset = 0.02f;

protected:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    struct markSection {
        Vector3 pos, normal, posl, posr;
        float intensity = 0;
        int lastIndex = -1;
    };
    markSection& At(int number) { return skidmarks[std::size_t(number % maxMarks)]; }

    std::vector<markSection> skidmarks; // a ring
    int numMarks = 0;
    bool updated = false;
    Ref<engine::Mesh> mesh_;
};

} // namespace TwoWheelVehicle
