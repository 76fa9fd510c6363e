// IconPositionComponent: where the icon of a thing is that people tap.
#pragma once

#include "components/framework/IconPositonSaveData.h"
#include "editor/components/DecComponentBase.h"

class ScreenUIIconSet;
class UniversityModelData;
namespace engine {
class Button;
}

class IconPositionComponent final : public DecComponentBase {
    DESCRIBED(IconPositionComponent)

    void DataSet() override;
    void Exit() override;

protected:
    void Created() override;

private:
    void OnMoved(Vector3 place);

    Shared<ObjComponentConfig::IconPositonSaveData> m_classData;
    Ref<UniversityModelData> modelData; // the mark there
    Ref<ScreenUIIconSet> screenUIIconSet;

    Ref<engine::Button> m_IconSpritSelect; // from the template
};
