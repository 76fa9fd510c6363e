// ElementData: an entry of the catalogue of things that rooms are made of.
#pragma once

class ElementData final : public Record {
    DESCRIBED(ElementData)

    Text model_prefab;  // the name of its model's bundle
    int model_size = 0; // bytes to download
};
