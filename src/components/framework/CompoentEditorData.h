// CompoentEditorData: one attribute of a component that the component editor can change.
#pragma once

namespace ObjComponentConfig {

ENUM(editortype, number, boolean, strIng, vector)

class CompoentEditorData final : public Record {
    DESCRIBED(CompoentEditorData)

    int editorid = 0;
    ObjComponentConfig::editortype editortype = ObjComponentConfig::editortype::number;
    Json editorvalue;
};

} // namespace ObjComponentConfig
