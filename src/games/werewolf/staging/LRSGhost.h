// LRSGhost: the user's own ghost, which the joystick moves. LRSGhostOtherSync: somebody else's. LRSGhosts: all ghosts of a
// game, at the fire or on the starship. It shares where the user's own is, and shows the others'.
#pragma once

#include "games/framework/StepTimer.h"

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
    // Clients share places under `key`: "1002:1.5:-3", or with the height in the middle.
    enum class Shares { Ground, Height };
    LRSGhosts(const char* key, Shares what) : key_(key), what_(what) {}

    // -- The user's own ------------------------------------------------------------------------------------------------
    Ref<Node> Own() const { return own_ ? Ref<Node>(&own_->ThisNode()) : nullptr; }
    // The one that there is, or a new one, where the camera follows it. None: its template is missing.
    Ref<Node> MakeOwn(Vector3 place);
    void StartPush(); // goes on while it stands still, so that those who come later see it
    void StopPush() { pushing_.Close(); }
    void Push(); // once

    // -- The others' ---------------------------------------------------------------------------------------------------
    struct Place {
        std::string userId;
        Vector3 place;
    };
    std::optional<Place> Read(
        const std::string& values) const;                  // none, and a line in the log: damaged
    void Show(const std::string& userId, Vector3 place);   // does nothing if they have one
    void MoveTo(const std::string& userId, Vector3 place); // the first one is there at once

    void Clear(); // all of them; the camera follows the avatar again

private:
    static Ref<Node> Make();

    const char* const key_;
    const Shares what_;
    Ref<LRSGhost> own_;
    StepTimer pushing_;
    Map<std::string, Ref<LRSGhostOtherSync>> ghosts_;
};
