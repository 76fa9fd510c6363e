// SpecaMeshData: a part of a thing that people may paint in scenes for building together. A thing's template lists them
// in SceneElement.specaMeshDatas, in the order of its renderers.
#pragma once

class SpecaMeshData final : public Record {
    DESCRIBED(SpecaMeshData)

    Text objectName;
    bool iSmesh = false; // it gets a mark, by which it is chosen
    bool isLine = false; // it is outlined while it is
    bool isIcon = false; // the mark shows
    Vector3 offoset;     // of the mark from the part's middle
    int MeshID = 0;
};
