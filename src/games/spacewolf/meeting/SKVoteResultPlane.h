// SKVoteResultPlane: whom the ship has sent away, and how many wolves are left.
#pragma once

class SKModelInfo;
class SKUser;
namespace engine {
class Label;
}
namespace Protos {
struct SVoteResultPush;
}

class SKVoteResultPlane final : public Behaviour {
    DESCRIBED(SKVoteResultPlane)

    void ShowPlane(const Shared<Protos::SVoteResultPush>& result);
    void SetActive(bool show);

protected:
    void Destroyed() override { LetGo(); }

private:
    void ShowIdentity(const Protos::SVoteResultPush& result, const std::string& userid);
    void LetGo(); // of the portrait

    // From the template.
    Ref<Node> plane, haveNode, noNode, good, bad, goodname, badname;
    Ref<SKModelInfo> modelinfo1;
    Ref<engine::Label> des;
};
