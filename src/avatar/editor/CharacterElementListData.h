// CharacterElementListData: a page of things to choose in the avatar editor, on its way to the screen.
#pragma once

#include "avatar/editor/ElementListData.h"

class CharacterElementListData final : public Record {
    DESCRIBED(CharacterElementListData)

    List<Shared<ElementListData>> listData;
    int page = 1;
    bool isZidingyi = false; // parts to shape instead
    VantaClient::ECustomStyple type{};
};
