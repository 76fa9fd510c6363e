// SKroleuserinfotip: the name tags over the heads of the others on the ship. SKUserHandIconCtr tells where those are.
#pragma once

#include "engine/math/Rect.h"
#include "games/spacewolf/panels/SKTipUserItem.h"

#include <optional>

class SKroleuserinfotip final : public Behaviour {
    DESCRIBED(SKroleuserinfotip)

protected:
    void Created() override { Listen(true); }
    void Destroyed() override { Listen(false); }
    void LateFrame() override { taken_.clear(); }

private:
    void Listen(bool on);
    void MoveItem(const std::string& userId, Vector3 position); // 0: out of sight
    void CreateUseritem(const std::string& userId, bool create);
    void SetColor(const Shared<SKUser>& user);
    void SetUserSit(const Shared<SKUser>& user, bool seated);
    std::optional<Vector2> FindRoom(Vector2 place, Vector2 size);
    void LookAtPage();
    Ref<SKTipUserItem> Make(const std::string& userId);
    static void ShowWhatIsKnown(const std::string& userId, const Ref<SKTipUserItem>& tag);

    Ref<SKTipUserItem> orig; // from the template
    List<Ref<Node>> plates;  // of the page, which lie over the tags
    Map<std::string, Ref<SKTipUserItem>> sktipuserDic;
    std::vector<engine::Rect> taken_;   // by tags, in this picture
    std::vector<engine::Rect> covered_; // by plates
};
