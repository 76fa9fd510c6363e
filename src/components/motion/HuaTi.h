// HuaTi: a slide. Its children with box colliders are the markers of the way down; who touches one of the first
// three is carried from marker to marker, and on to another slide that begins where this one ends.
#pragma once

class HuaTiPathPoint;
class SceneElement;

class HuaTi final : public Behaviour {
    DESCRIBED(HuaTi)

    static void OnPlaced(SceneElement& element); // makes slides of those of the catalogue
    void Ride(const Ref<HuaTiPathPoint>& start);

protected:
    void Created() override;
    void Disabled() override { End(); }

private:
    struct Way {
        List<Ref<Node>> points;
        List<Ref<HuaTi>> slides; // the slides that the way leads over
    };
    Way FindWay(Ref<HuaTiPathPoint> start) const;
    Routine Play(Way way);
    void End();

    Way way_; // that the user rides, if they began here
    Routine ride_;
    bool isTaken_ = false; // by a ride that began here or above
};
