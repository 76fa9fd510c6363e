// DrawPointComponent: a board on which anybody may draw. Everybody in the room sees what is on its surface "pm", as soon
// as somebody shows it.
#pragma once

#include "components/boards/BoardComponent.h"
#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

struct SharedBy;
namespace Protos {
struct DrawPointClient;
}
namespace engine {
class Texture;
}

namespace ObjComponentConfig {

class DrawPaintSaveData final : public ComponentData {
    DESCRIBED(DrawPaintSaveData)

    int width = 1000, Height = 750;
    Vector3 pos, rot;                        // of who draws, beside the board
    Text actionName, actionDesc, actionIcon; // the second is the bundle of the clip
};

} // namespace ObjComponentConfig

class DrawPointComponent final
    : public ComponentUniBase<ObjComponentConfig::DrawPaintSaveData, BoardComponent> {
    DESCRIBED(DrawPointComponent)

    static void Share(); // hears what the others show, here and on pictures to colour
    static void NetSync(const Protos::DrawPointClient& message, const SharedBy& by);

    void Play() override;
    void GetDrawTexture(const std::string& path); // what the user has drawn
    void DownLoadTexture(const std::string& path, const Callback<>& callback = {});
    void SetMeshTexture(const Ref<engine::Texture>& texture);

protected:
    void OnLeft() override;
};
