// WriteCharComponent: a board on which anybody may write a text, which everybody in the room reads. The text is the
// label below its node "pm".
#pragma once

#include "components/boards/BoardComponent.h"
#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

struct SharedBy;
namespace Protos {
struct WriteCharClient;
}
namespace engine {
class Label;
}

namespace ObjComponentConfig {

class WriteCharSaveData final : public ComponentData {
    DESCRIBED(WriteCharSaveData)
    Vector3 pos, rot;                        // of the writer, beside the board
    Text actionName, actionDesc, actionIcon; // the second is the bundle of the clip
};

} // namespace ObjComponentConfig

class WriteCharComponent final
    : public ComponentUniBase<ObjComponentConfig::WriteCharSaveData, BoardComponent> {
    DESCRIBED(WriteCharComponent)

    static void Share(); // hears what others write
    static void NetSync(const Protos::WriteCharClient& message, const SharedBy& by);

    void Play() override;
    void ExcuteAnimator();
    void ExcuteHandleEvent(const std::string& text); // the user has written it
    void WriteText(const std::string& text);

protected:
    void Created() override;
    void OnLeft() override;

private:
    Ref<engine::Label> m_textpro; // hidden until somebody writes
};
