// SeatPlace: where one person sits, or does something else, at a placed object: its icon, what the limbs hold on to,
// and the way there and back.
#pragma once

#include "components/animation/UniversityActionData.h"
#include "engine/scene/Tween.h"

class PlayerSet;
class RoleBase;
class ScreenUIIconSet2;
struct SharedBy;

class SeatPlace {
public:
    SeatPlace(const Shared<ObjComponentConfig::UniversityActionData>& action, Node& object,
              int number);

    void Offer();             // shows its icon
    static void HideOffers(); // of all seats, since one is taken

    // Two may take it at the same moment: all clients let the same one have it. Later it is taken, but the user, who
    // comes into a room or back, may still hear of those who were there before.
    bool IsFor(const SharedBy& by) const;
    static constexpr double AtOnce = 3; // seconds

    // A little hop, which takes as long as it is far, but no longer.
    void SitDown(RoleBase& role, float longest = 0.3f);
    // The avatar stands there at once, or where it is; what one sees of it comes after.
    void GetUp(RoleBase& role, std::optional<Vector3> where);
    void LetGo(); // somebody has moved the avatar already, or it leaves the room

    // The user's own avatar also does what one does there, and keeps its steps to itself.
    void SitUserDown(float longest);
    void PoseUser() const;
    void GetUserUp(std::optional<Vector3> where);

    Shared<ObjComponentConfig::UniversityActionData> action;
    Ref<Node> person;  // where one is there
    Ref<Node> targets; // of hands and feet
    Ref<ScreenUIIconSet2> icon;
    Ref<PlayerSet> who;
    Vector3 cameFrom; // where they stood

private:
    engine::Tween way_;
    double since_ = 0;
    static PerWorld<List<Ref<ScreenUIIconSet2>>> offered_;
};
