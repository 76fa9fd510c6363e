// GifPrefab: a gift in the room. It stays with who gives it for a while, or flies over to who gets it.
#pragma once

class RoleBase;
struct CFG_Vantor_Gifts;
struct GiftMessage;

class GifPrefab final : public Behaviour {
    DESCRIBED(GifPrefab)

    void SetData(const Shared<CFG_Vantor_Gifts>& gift, const GiftMessage& message);
    void End(); // it rests until the next one is given

protected:
    void PerFrame() override;

private:
    enum class Way { Stands, Flies, Rises };

    void Place(const RoleBase& giver);
    void Fly(float time);
    void Arrive();

    Shared<CFG_Vantor_Gifts> cFG_Vantor_Gifts;
    Way way_ = Way::Stands;
    std::optional<float> time; // that is left; none: as long as it takes
    float moveSpeed = 0;
    Ref<RoleBase> whom_;
    Ref<Node> trans_obj; // their neck
    Vector3 place_;      // on the straight line, above which it flies in an arc
    float far_ = 0;      // from there to them at first
};
