// Taken: what a timeline takes from the user for a while, and the one place that gives it back. A node has one for
// each time it runs, a line one for as long as it plays, and all lines of a scene have one together; whatever way those
// end, all that is in it comes back.
//
//   taken.Take(Taken::Controls);
//   taken.Hide(statue);                        // shows again
//   taken.Own(effect);                         // is destroyed
//   taken.Until({this, &TalkNode::CloseView}); // anything else that has to be undone
//
// Two lines may take the same thing: it comes back with the last one.
#pragma once

class Taken {
public:
    enum What {
        Screen,   // what a room shows in front of its picture, but for the way out
        SceneUi,  // the same, as scenes switch it by themselves
        WayOut,   // the same while one can go on by a tap
        Controls, // joystick and jump, and the avatar's own life
        Buttons,  // for actions
        Camera    // it stays where it is put
    };

    Taken() = default;
    Taken(const Taken&) = delete;
    Taken& operator=(const Taken&) = delete;
    ~Taken() { GiveBack(); }

    void Take(What what); // once, however often it is said
    bool Has(What what) const;
    void GiveBack(What what);
    void Hide(const Ref<Node>& node); // one that is off already stays so
    void Own(const Ref<Node>& node);
    void Until(Callback<> undo);
    void GiveBack(); // all, the last first

    static bool IsScreenShown(); // nobody has taken it
    // Seats and friends' hands let go of the user. False: a game's chair doesn't.
    static bool FreeUser();
    // A vehicle's have come, maybe in the middle of a talk.
    static void OnWheel(const Ref<Node>& buttons);

private:
    struct Thing {
        std::optional<What> what;
        Callback<> undo;
    };
    std::vector<Thing> things_;
};
