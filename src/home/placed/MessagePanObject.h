// MessagePanObject: a board on which the visitors of a place leave messages. It shows the first ones and how many there
// are; two buttons over it open the page to write one and to read them all.
#pragma once

#include "building/BuildObject.h"
#include "net/http/UntilThere.h"

namespace engine {
class Camera;
class Label;
} // namespace engine
namespace Mox_HL {
class PointBtnBar;
}

class MessagePanObject final : public BuildObject {
    DESCRIBED(MessagePanObject)

    void OnFirstInit() override;
    void OnHide(bool hide) override;
    void Adsorbent(const engine::PhysicsHit& hit) override { LeanOn(hit); }

    std::string SceneId() const;
    void ShowCamera(bool show); // a look at the board from near by
    void RefreshMessage();

protected:
    void Destroyed() override;

private:
    using Bar = Ref<Mox_HL::PointBtnBar>;
    void OnMessages(const Json& reply);
    void SetHomeMessageObj(bool show);
    void OnClickAddBuild(bool);
    void OnClickCheckBuild(bool);

    std::vector<Ref<engine::Label>> messages;
    Ref<engine::Label> mtext; // how many
    Bar addbtnbar, checkbtnbar;
    UntilThere list_{this};
    bool showsKeys_ = true; // unless it is hidden itself
    Ref<engine::Camera> viewcamera;
};
