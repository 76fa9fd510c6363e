// PlazaStage: the plaza of friends itself: its ground, the camera over it, and who stands where. All of it goes with
// its node, and the camera of rooms, which rests meanwhile, is back.
#pragma once

#include "engine/draw/Environment.h"
#include "engine/scene/Tween.h"

class FruendList;
class PersonUserInfoItem;
namespace engine {
class Camera;
}

class PlazaStage final : public Behaviour {
    DESCRIBED(PlazaStage)

    // In this order from the middle outwards. What is over their heads comes to stand below `labels`.
    void Place(const List<Shared<FruendList>>& people, const Ref<Node>& labels);
    const std::vector<Ref<PersonUserInfoItem>>& personUserInfoItems() const { return people_; }

    void LookAt(const Ref<PersonUserInfoItem>& person); // shows only them, beside their card
    void LookAround();                                  // shows everybody again
    void GoToStart();
    void Close();

protected:
    void Created() override;
    void Destroyed() override;

private:
    struct View {
        Vector3 place;
        float size = 0;
    };
    std::vector<Vector3> Places(int count) const;
    void Glide(const View& view);
    float Size() const;
    void SetSize(float size);

    Ref<Node> land_;
    Ref<engine::Camera> camera_;
    View start_, before_; // how the camera begins, and how it stood before a card opened
    View goal_;           // where it glides
    std::vector<Ref<PersonUserInfoItem>> people_;
    engine::Environment world_; // around everything else
    engine::Tween gliding_, sizing_;
};
