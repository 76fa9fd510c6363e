// SystemMouldController: a row of ready-made looks. The one in its middle is chosen: RoleCreateDataModel has it,
// and Cloth_RoleCreate_Role tells of it.
// Not in use yet: MoveToBefore.
#pragma once

namespace engine {
class ItemStops;
}
namespace VantaClient {
class UserMouldSystem;
}

class SystemMouldController final : public Behaviour {
    DESCRIBED(SystemMouldController)
    using Looks = List<Shared<VantaClient::UserMouldSystem>>;

    void InstantiateData(const Looks& datas); // begins with the one in the middle
    bool IsEmpty() const { return datas.empty(); }
    void MoveToPage(int targetIndex);
    void MoveToNext(int count);
    void MoveToBefore(int count) { MoveToNext(-count); }
    std::string GetVal() const; // the id of the chosen one; "" without any
    void UpdateItem();          // chooses the one in the middle again

protected:
    void Created() override;

private:
    Ref<Node> mouldItem;
    Ref<engine::ItemStops> stops_;
    Looks datas = Looks::Empty();
    std::string icon_; // of the chosen one, with ".png"
};
