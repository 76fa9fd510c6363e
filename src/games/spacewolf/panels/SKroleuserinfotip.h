// SKroleuserinfotip: the name tags over the heads of the others on the ship. SKUserHandIconCtr tells where those are.
#pragma once

#include "games/spacewolf/panels/SKTipUserItem.h"

class SKroleuserinfotip final : public Behaviour {
    DESCRIBED(SKroleuserinfotip)

protected:
    void Created() override;

private:
    void MoveItem(const std::string& userId, Vector3 position); // 0: out of sight
    void CreateUseritem(const std::string& userId, bool create);
    void SetColor(const Shared<SKUser>& user);
    void SetUserSit(const Shared<SKUser>& user, bool seated);
    Ref<SKTipUserItem> Make(const std::string& userId);
    static void ShowWhatIsKnown(const std::string& userId, const Ref<SKTipUserItem>& tag);

    Ref<SKTipUserItem> orig; // from the template
    Map<std::string, Ref<SKTipUserItem>> sktipuserDic;
};
