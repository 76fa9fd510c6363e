// LRSGhost: the user's own ghost, which the joystick moves. LRSGhostOtherSync: somebody else's. At the fire and on the
// starship. LRSGhosts: all of the others', and how the user's own comes and goes.
#pragma once

namespace engine {
class CharacterController;
}

class LRSGhost final : public Behaviour {
    DESCRIBED(LRSGhost)

    void AddCharacter(); // from now on it moves
    void SetInputMove(float x, float y);
    void Reset();

protected:
    void PerFrame() override;
    void Destroyed() override { Reset(); }

private:
    Ref<engine::CharacterController> characterController;
    Ref<Node> cameraTran;
    Vector2 stick_;
};

class LRSGhostOtherSync final : public Behaviour {
    DESCRIBED(LRSGhostOtherSync)

    void BelongTo(const std::string& userId);     // the ghost goes when they leave the room
    void SetPosition(float x, float y, float z);  // glides there
    void SetPosition1(float x, float y, float z); // is there at once

protected:
    void PerFrame() override { Interpolate(); }
    void Destroyed() override;

private:
    void Interpolate();
    void OnLeave(const std::string& userId);

    std::string userId_;
    bool issync = false;
    double receiveTime = 0;
    Vector3 beforeReceivePos, receivePos;
};

class LRSGhosts {
public:
    static Ref<LRSGhost> MakeOwn();         // none: its template is missing
    static void EndOwn(Ref<LRSGhost>& own); // the camera follows the avatar again

    void Show(const std::string& userId, Vector3 place);   // does nothing if they have one
    void MoveTo(const std::string& userId, Vector3 place); // the first one is there at once
    void Clear();

private:
    static Ref<Node> Make();

    Map<std::string, Ref<LRSGhostOtherSync>> ghosts_;
};
