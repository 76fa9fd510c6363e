// BagToolPrefab: a tool from the bag in the hand of the user's avatar, or a spell on it. Its row in the table of things says
// what it does, as "speed,1.5|time,20000|idle,lantern_idle"; all that ends with it.
#pragma once

#include "ui/stack/RoomButtons.h"

struct CFG_Vantor_item;
namespace engine {
struct Clip;
}

class BagToolPrefab final : public Behaviour {
    DESCRIBED(BagToolPrefab)

    static bool IsTool(const CFG_Vantor_item& row);
    static bool MakesFaster(const CFG_Vantor_item& row); // as some cakes do
    void SetData(const Shared<CFG_Vantor_item>& row, const std::string& type);
    void ChangeType(const std::string& newType); // "1" lights a lamp
    std::string ItemId() const;

protected:
    void Destroyed() override;

private:
    void LoadModel();
    void Apply(const std::string& key, const std::string& value);
    void DownLoadAni(const std::string& name, const Callback<Shared<engine::Clip>>& came);

    Shared<CFG_Vantor_item> data;
    std::string type;
    Ref<Node> tran_light;
    RoomButtons away_;
};
