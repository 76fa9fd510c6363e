// PetUnderName: on the node of a pet. While it sits on its owner's head, their name stands over it.
#pragma once

class PetUnderName final : public Behaviour {
    DESCRIBED(PetUnderName)
    void SetOwner(const Ref<Node>& avatar);
    bool IsOnHead() const;

protected:
    void LateFrame() override;
    void Destroyed() override { Destroy(nameNode_); }

private:
    Ref<Node> avatar_, head_, nameNode_;
};
