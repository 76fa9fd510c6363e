// RandomRaceTrack: a piece of a course, from its "track_start" to its "track_end". Of what its author put below a node
// "random_..." one thing stands there, the same for everybody.
#pragma once

namespace Mox_HL {

class DANGameStage_RandomRace;

class RandomRaceTrack final : public Behaviour {
    DESCRIBED(RandomRaceTrack)

    void Begin(const Ref<DANGameStage_RandomRace>& stage, unsigned chance);
    void SetPosByStartPoint(Vector3 place);
    Vector3 StartPos() const { return startPoint->Position(); }
    Vector3 EndPos() const { return endPoint->Position(); }
    Vector3 BornPos() const; // where people begin, and begin again
    void SetPlayerToBornPos() const;

protected:
    void PerFrame() override;

private:
    static void DoRandom(Node& group, unsigned& chance);

    Ref<DANGameStage_RandomRace> game;
    Ref<Node> startPoint, endPoint;
    bool hasArrived = false, isOnTrack = false;
};

// RandomRaceDeadLine: below it somebody has fallen. It follows the user from piece to piece.
class RandomRaceDeadLine final : public Behaviour {
    DESCRIBED(RandomRaceDeadLine)

    Ref<DANGameStage_RandomRace> game;

protected:
    void PerFrame() override;
};

} // namespace Mox_HL
