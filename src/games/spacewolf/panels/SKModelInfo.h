// SKModelInfo: who is shown in a Portrait: seat and name. SKModelPicture: the Portrait itself, which shows whomever
// SKModelRenderCtr was told to; the head of who has left the ship.
#pragma once

class SKUser;
namespace engine {
class Label;
}

class SKModelInfo final : public Behaviour {
    DESCRIBED(SKModelInfo)

    void SetInfo(const Shared<SKUser>& user); // none hides it

private:
    Ref<engine::Label> sit, _name;
};

class SKModelPicture final : public Behaviour {
    DESCRIBED(SKModelPicture)

protected:
    void Enabled() override;
    void Disabled() override;

private:
    void ShowHead();
};
