// SKInputInfoPlane: the list of this game's meetings: who called them, and how everybody voted.
#pragma once

class SKEvent;
namespace engine {
class Label;
class ScrollView;
} // namespace engine
namespace Protos {
struct SVoteResultPush;
}

// SKInfoItem1: who called a meeting, and what for.
class SKInfoItem1 final : public Behaviour {
    DESCRIBED(SKInfoItem1)

    void SetData(const Shared<SKEvent>& event);

private:
    Ref<engine::Label> toptext, des; // from the template, as all below
};

// SKInfoItem2: how a meeting ended. A row for each who got votes holds the seats of those who were for them.
class SKInfoItem2 final : public Behaviour {
    DESCRIBED(SKInfoItem2)

    void SetData(const Shared<SKEvent>& event);

private:
    void ShowResult(const Protos::SVoteResultPush& result);
    void AddRow(const std::string& target, const List<std::string>& voters); // "": for nobody

    Ref<Node> orig, _out, _noout;
    Ref<engine::Label> _outindex, voteresult;
};

class SKInputInfoPlane final : public Behaviour {
    DESCRIBED(SKInputInfoPlane)

    void SetActive(bool show);

private:
    void AddNew();

    Ref<engine::ScrollView> rect;
    Ref<SKInfoItem1> item1;
    Ref<SKInfoItem2> item2;
    List<Shared<SKEvent>> lRSEvents; // that it shows
};
