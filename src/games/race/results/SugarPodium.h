// SugarPodium: where racers stand at the end of a stage or of the race, far above the course, with their names. It shows in
// place of the course for as long as it is there:
//
//   podium_ = SugarPodium::Build("scene/sugar/sugarstage");
//   podium_->Stand(SugarPodium::ModelOf(userId, race), place);
#pragma once

class SugarGameData;
namespace engine {
class Camera;
}

class SugarPodium final : public Behaviour {
    DESCRIBED(SugarPodium)

    static Ref<SugarPodium> Build(const std::string& path); // a template with this behaviour
    void Close();

    // Somebody as they look now, or as they did when they left. None: nobody knows.
    static Ref<Node> ModelOf(const std::string& userId, const SugarGameData& race);
    void Stand(const Ref<Node>& who, Vector3 place);              // facing the camera
    float StandInRow(const Ref<Node>& who, int index, int count); // gives the height for a name
    static void Cheer(const Node& who);
    void Ban(const Ref<Node>& who); // a sign takes their place
    // A copy of a label in a page, which stays so high above somebody's feet.
    Ref<Node> AddName(const Node& label, const Ref<Node>& who, float height);

protected:
    void Enabled() override;
    void Disabled() override;

private:
    // From the template.
    Ref<engine::Camera> Camera;
    Ref<Node> ban;

    List<Ref<Node>> names_;
};
