// GameObjFollow: has one thing follow another one softly, at the distance that they have when it begins.
//
//   follow_.Init(balloon, hand);
//   follow_.SetFollow();
//   ...
//   follow_.Loop(); // in each frame
#pragma once

class GameObjFollow {
public:
    void Init(const Ref<Node>& obj, const Ref<Node>& target);
    void SetFollow();
    void Stop() { follow = false; }
    void Pause() { follow = false; }
    void Loop();

    float lerpsize = 10; // how much of the way it would go in a second

private:
    Ref<Node> mobj, target;
    Vector3 followoffest;
    bool follow = false;
};
