// PerformmanceTest: a panel over a room for those who measure what things cost: it switches whole kinds of them off
// and on, and chooses a graphics preset. The switch "closeBBB" of the room's page opens and closes it; users don't see
// that until the command "performance" of the console shows it.
#pragma once

namespace engine {
class Label;
class Material;
class Renderer;
class Toggle;
} // namespace engine

class PerformmanceTest final : public Behaviour {
    DESCRIBED(PerformmanceTest)

    static void Open();        // the command
    void SetActive(bool show); // the crowd goes when it closes

protected:
    void Created() override;

private:
    void SetInit();
    void SetUpdate(); // the switches of effects, as the room's volume has them
    void SetRoomid(const std::string& id);
    void When(const char* toggle, void (*change)(bool on));
    void ShowWater(bool on);
    Ref<engine::Toggle> Find(const char* toggle) const;

    Ref<engine::Label> roomid;
    struct Water {
        Ref<engine::Renderer> model;
        int surface;
        Ref<engine::Material> material;
    };
    std::vector<Water> hidden_;
};
