// FollowBar: something on the screen that stays over a thing of the world: buttons, a price, a sign.
//
//   bar->Init(thing);
//   bar->SetFollow(40); // pixels above its middle
//
// Not in use yet: StopFollow, IsVisible.
#pragma once

class FollowBar : public Behaviour {
    DESCRIBED(FollowBar)

    void Init(const Ref<Node>& follower); // and shows it
    void SetFollow(float offesty);
    void SetFollow(float x, float y, float z); // in the world, from the next frame on
    void StopFollow() { canfollow = false; }   // it stays where it is
    bool IsVisible() const;
    void SetVisible(bool visible);
    Vector3 CurFollowPos() const;           // in the world
    virtual void SetFollowPos(bool update); // `update`: also while it doesn't follow
    void Clear();                           // removes it

protected:
    void PerFrame() override;
    virtual void OnInit(const Ref<Node>&) {}
    virtual void OnClear() {}
    virtual bool IsOffered() const { return true; } // one with a ScreenPart, which keeps off others

    Ref<Node> mfollowtargt;

private:
    bool canfollow = false;
    float offesty_ = 0;
    Vector3 followoffest;
};
