// ParkourTrack: a piece of a course along z, from its "track_start" to its "track_end", where the next one begins. Of what its
// author put below a node "random_..." one thing stands there. It tells its game by ParkourGameEvent how far the user is.
#pragma once

class ParkourTrack final : public Behaviour {
    DESCRIBED(ParkourTrack)

    void Begin(unsigned chance);            // who begins with the same gets the same ways
    void DoRandom();                        // other ways
    void Reset();                           // nobody has been here
    void SayAgain() { hasArrived = false; } // tells once more that the user is here

    void SetPosByStartPoint(Vector3 place);
    Vector3 StartPos() const { return startPoint->Position(); }
    Vector3 EndPos() const { return endPoint->Position(); }
    Vector3 BornPos() const; // where people begin, and begin again
    void SetPlayerToBornPos() const;

protected:
    void PerFrame() override;

private:
    void DoRandom(Node& group);
    int Draw(int count);
    void MoveAnew();

    Ref<Node> startPoint, endPoint;
    unsigned chance_ = 0;
    bool hasArrived = false, isOnTrack = false, isShownAnew_ = false;
};

// ParkourDeadLine: below it somebody has fallen. It follows the user from piece to piece.
class ParkourDeadLine final : public Behaviour {
    DESCRIBED(ParkourDeadLine)

    void PutBelow(const ParkourTrack& track);

protected:
    void PerFrame() override;
};
