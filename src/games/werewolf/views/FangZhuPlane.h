// FangZhuPlane: how the village has voted: whom it sends away, and who was for whom.
#pragma once

namespace engine {
class Label;
}
namespace Protos {
struct VoteResultPush;
}

// FangZhuUserItem: somebody's head, with seat and badge.
class FangZhuUserItem final : public Behaviour {
    DESCRIBED(FangZhuUserItem)

    void SetData(const std::string& userid);

private:
    Ref<engine::Label> sit; // from the template, as all below
    Ref<Node> jingzhangobj;
};

// FangZhuItem: all who were for the same one, or for nobody ("").
class FangZhuItem final : public Behaviour {
    DESCRIBED(FangZhuItem)

    void SetData(const std::string& targetid, const List<std::string>& voters);

private:
    Ref<FangZhuUserItem> leftitem, useritem;
    Ref<engine::Label> _name;
    Ref<Node> qipiao;
};

class FangZhuPlane final : public Behaviour {
    DESCRIBED(FangZhuPlane)

    void SetActive(bool show, const Shared<Protos::VoteResultPush>& result);
    void HidePlane() { SetActive(false, nullptr); }

private:
    void ShowVotes(const Protos::VoteResultPush& result);

    Ref<Node> plane;
    Ref<engine::Label> titletex;
    Ref<FangZhuItem> fangzhuitem;
    List<Ref<FangZhuItem>> itemlist;
};
