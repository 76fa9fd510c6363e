// FallStage: shows the user's avatar falling, in the picture on its node, for as long as that is there to be seen.
#pragma once

class FallStage final : public Behaviour {
    DESCRIBED(FallStage)

protected:
    void Enabled() override;
    void Disabled() override;

private:
    void Take(const Ref<Node>& avatar);

    Ref<Node> node_fallLoad;
};
