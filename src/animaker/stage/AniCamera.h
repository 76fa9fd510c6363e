// AniCamera: an older free camera of the maker: fingers move a guide round somebody, and the main camera glides after it.
#pragma once

class AniCamera final : public Behaviour {
    DESCRIBED(AniCamera)

    void Init(const Ref<Node>& target); // in front of them
    void TargetChange(const Ref<Node>& target, Vector3 offset);
    bool FingetMove() const { return fingerMove; }
    void SetFingetMove(bool on) { fingerMove = on; }

    void MoveRoX(float value);
    void MoveRoY(float value);
    void Move(float x, float y);
    void ScrollFun(float z);

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    Vector3 Middle() const;
    void Turn(Vector3 axis, float value);
    void TakeFingers();

    static constexpr float moveSpeed = 1, mixDistance = 2;
    Ref<Node> target, mCamera; // the guide
    Vector3 targetPos, distarget;
    bool fingerMove = true;
    std::vector<Vector2> fingers_;
    float pinch_ = 0;
};
